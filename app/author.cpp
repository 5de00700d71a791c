#include <cstdio>
#include <exception>
#include <filesystem>
#include <string>

#include "engine/content/Content.h"
#include "engine/content/ContentWriter.h"
#include "engine/device/WholeFile.h"
#include "engine/scene/Scene.h"
#include "engine/view/Camera.h"
#include "game/InitStatics.h"
#include "game/RegisterClasses.h"
#include "sdk/Scripts/Authoring/ContentTool.h"

namespace {

constexpr const char* usage =
    "Usage: ./author TEMPLATE FILE\n"
    "  Lets the content tools in TEMPLATE do their work, and writes what comes of it into\n"
    "  content/FILE, as the template of the file's name (docs/content.md).\n";

// Some tools ask how the town is seen.
void AddCamera() {
    SceneObject* camera = Scenes::Active()->AddObject("Camera");
    camera->SetLocalRotation(Quaternion::Euler(45, 225, 0));
    camera->AddComponent<Camera>();
}

// What comes of the template once its tools have worked.
std::string Worked(const SceneObject& plan, const std::string& name) {
    AddCamera();
    SceneObject* tree = Scenes::Active()->Add(plan.Copy());
    for (ContentTool* tool : tree->GetComponentsInChildren<ContentTool>()) {
        tool->Apply();
        DestroyNow(tool);
    }
    return ContentWriter::WriteTemplate(*tree, name);
}

}  // namespace

int main(int count, char** words) {
    if (count != 3) {
        std::fputs(usage, stderr);
        return 2;
    }
    RegisterGameClasses();
    InitGameStatics();
    if (!Content::Open("content")) return 1;
    const SceneObject* plan = Content::Template(words[1]);
    if (!plan) {
        std::fprintf(stderr, "There is no template \"%s\"\n", words[1]);
        return 1;
    }
    std::filesystem::path file = std::filesystem::path("content") / words[2];
    try {
        std::string note = std::string("# Made by ./author ") + words[1] + " " + words[2] + "\n";
        return WholeFile::Write(file, note + Worked(*plan, file.stem())) ? 0 : 1;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
