#pragma once

#include <string>

#include "engine/scene/Component.h"

// Hears from the web page that hosts the game when it pauses and resumes it.
class WebGLGateway : public Component {
public:
    void Fields(FieldVisitor& fields) override;
    void OnWake() override;

    void ExtMessage(const std::string& pMsg);
    // Pages listen to nothing.
    static void SendMsg(const std::string&, const std::string&) {}

private:
    // On the game clock: when the social quest window last opened.
    double lastRun = 0;
};
