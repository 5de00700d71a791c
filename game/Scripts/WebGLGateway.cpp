#include "game/Scripts/WebGLGateway.h"

#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/scene/Scene.h"
#include "game/Scripts/GUI/Windows/Friends/UISuperFriendly.h"
#include "game/Scripts/GUI/Windows/Progress/UIBank.h"
#include "sdk/Scripts/GUI/GUIManager.h"
#include "sdk/Scripts/Tools/Clocks.h"
#include "sdk/Scripts/User/Player.h"

namespace {

constexpr double secondsBetweenQuests = 180;

}  // namespace

void WebGLGateway::Fields(FieldVisitor& fields) {
    Component::Fields(fields);
    fields.Method("ExtMessage", this, &WebGLGateway::ExtMessage);
}

void WebGLGateway::OnWake() {
    Scenes::KeepForever(GetObject());
    lastRun = double(Clocks::time) - 60;
}

void WebGLGateway::ExtMessage(const std::string& pMsg) {
    Log::Info("message recieved " + pMsg);
    if (pMsg == "pause") {
        // Who looks at offers is left alone.
        if (GUIManager::IsWindowOpened<UISuperFriendly>() || GUIManager::IsWindowOpened<UIBank>()) return;
        if (!Player::FBAvailible()) return;
        Player::Current()->Save();
        if (double(Clocks::time) - lastRun > secondsBetweenQuests) {
            lastRun = double(Clocks::time);
            GUIManager::OpenWindow<UISuperFriendly>();
        }
    } else if (pMsg == "unpause") {
        Time::SetScale(1);
    }
}
