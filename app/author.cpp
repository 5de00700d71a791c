#include <cstdio>
#include <filesystem>
#include <fstream>

#include "engine/content/Content.h"
#include "engine/content/ContentWriter.h"
#include "engine/scene/Scene.h"
#include "engine/view/Camera.h"
#include "game/InitStatics.h"
#include "game/RegisterClasses.h"
#include "sdk/Scripts/Authoring/ContentTool.h"

namespace {

constexpr const char* usage =
    "Usage: ./author TEMPLATE FILE\n"
    "  Lets the content tools in TEMPLATE do their work, and writes what comes of it into content/FILE, as "
    "the\n"
    "  template of the file's name (docs/content.md).\n";

// Some tools ask how the town is seen.
void AddCamera() {
    SceneObject* camera = Scenes::Active()->AddObject("Camera");
    camera->SetLocalRotation(Quaternion::Euler(45, 225, 0));
    camera->AddComponent<Camera>();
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
    SceneObject* source = Content::Template(words[1]);
    if (!source) {
        std::fprintf(stderr, "There is no template \"%s\"\n", words[1]);
        return 1;
    }
    AddCamera();
    SceneObject* tree = Scenes::Active()->Add(source->Copy());
    for (ContentTool* tool : tree->GetComponentsInChildren<ContentTool>()) {
        tool->Apply();
        DestroyNow(tool);
    }
    std::filesystem::path file = std::filesystem::path("content") / words[2];
    std::ofstream out(file);
    out << "# Made by ./author " << words[1] << " " << words[2] << "\n"
        << ContentWriter::WriteTemplate(*tree, file.stem().string());
    out.close();
    if (!out) std::fprintf(stderr, "%s can't be written\n", file.c_str());
    return out ? 0 : 1;
}
