#include <doctest/doctest.h>

#include "engine/content/ContentWriter.h"
#include "engine/interface/Label.h"
#include "engine/view/Camera.h"
#include "engine/view/Material.h"
#include "engine/view/MeshRenderer.h"
#include "engine/view/SpriteRenderer.h"
#include "sdk/Scripts/Authoring/MeshCombiner.h"
#include "sdk/Scripts/Authoring/MeshDivider.h"
#include "sdk/Scripts/Authoring/MeshMerger.h"
#include "sdk/Scripts/Authoring/MeshSorter.h"
#include "sdk/Scripts/Authoring/ProjectObjects.h"
#include "sdk/Scripts/Authoring/RemoveEmptyRenderers.h"
#include "sdk/Scripts/Authoring/SetMaterialText.h"
#include "tests/TestGame.h"

namespace {

using Triangles = std::vector<std::vector<int>>;

struct Workshop : TestGame {
    SceneObject* root = Scenes::Active()->AddObject("Root");

    // Two triangles side by side, each a part of its own.
    MeshRenderer* AddTile(const std::string& name, const Vector3& position) {
        auto* object = Create<SceneObject>(name);
        object->SetParent(root, Keep::Local);
        object->SetLocalPosition(position);
        auto* tile = object->AddComponent<MeshRenderer>();
        tile->mesh = std::make_shared<Mesh>();
        tile->mesh->vertices = {{0, 0, 0}, {0, 0, 1}, {1, 0, 0}, {1, 0, 1}};
        tile->mesh->parts = {{0, 1, 2}, {1, 3, 2}};
        return tile;
    }
};

}  // namespace

TEST_CASE_FIXTURE(Workshop, "A divided mesh has an object for each part") {
    MeshRenderer* rock = AddTile("Rock", {});
    root->AddComponent<MeshDivider>()->Apply();
    CHECK_FALSE(rock->IsEnabled());
    REQUIRE(rock->GetObject()->ChildCount() == 2);
    SceneObject* second = rock->GetObject()->GetChild(1);
    CHECK(second->name == "Rock[1]");
    Mesh& part = *second->GetComponent<MeshRenderer>()->mesh;
    CHECK(part.parts == Triangles{{0, 1, 2}});
    CHECK(part.vertices[1] == Vector3(1, 0, 1));
}

TEST_CASE_FIXTURE(Workshop, "Joined meshes stay where they were seen") {
    root->SetPosition({5, 0, 0});
    MeshRenderer* first = AddTile("First", {1, 0, 0});
    MeshRenderer* second = AddTile("Second", {2, 0, 0});
    SceneObject* whole = Create<SceneObject>("Whole");
    whole->SetParent(root, Keep::Local);
    auto* shown = whole->AddComponent<MeshRenderer>();
    auto* combiner = whole->AddComponent<MeshCombiner>();
    combiner->Meshes = {first, second};
    combiner->Apply();
    CHECK(shown->mesh->parts == Triangles{{0, 1, 2, 1, 3, 2, 4, 5, 6, 5, 7, 6}});
    CHECK(shown->WorldBounds().Min() == Vector3(6, 0, 0));
    CHECK(shown->WorldBounds().Max() == Vector3(8, 0, 1));
    // The same ones in another order are no change.
    Mesh* before = shown->mesh.get();
    combiner->Meshes = {second, first};
    combiner->Apply();
    CHECK(shown->mesh.get() == before);

    auto* merged = root->AddComponent<MeshRenderer>();
    root->AddComponent<MeshMerger>()->Apply();
    CHECK(merged->WorldBounds().Max() == Vector3(8, 0, 1));
    CHECK_FALSE(first->GetObject()->IsActive());
}

TEST_CASE_FIXTURE(Workshop, "What is farthest from the viewer is drawn first") {
    SceneObject* camera = Scenes::Active()->AddObject("Camera");
    camera->SetLocalRotation(Quaternion::Euler(0, 180, 0));
    camera->AddComponent<Camera>();
    MeshRenderer* tile = AddTile("Tile", {});
    tile->mesh->vertices = {{0, 3, 5}, {1, 3, 5}, {0, 4, 5}, {0, 1, 2}, {1, 1, 2}, {0, 2, 2}};
    tile->mesh->parts = {{0, 1, 2, 3, 4, 5}};
    auto* sorter = tile->GetObject()->AddComponent<MeshSorter>();
    sorter->Apply();
    CHECK(tile->mesh->parts == Triangles{{3, 4, 5, 0, 1, 2}});
    tile->mesh->parts = {{0, 1, 2, 3, 4, 5}};
    sorter->SortMethod = MeshSorter::Method::ByHeight;
    sorter->Apply();
    CHECK(tile->mesh->parts == Triangles{{3, 4, 5, 0, 1, 2}});
}

TEST_CASE_FIXTURE(Workshop, "Things fall on the surface that they look at, or stay") {
    AddTile("Ground", {})->GetObject()->SetParent(nullptr);
    auto add = [&](const Vector3& position) {
        auto* thing = Create<SceneObject>("Thing");
        thing->SetParent(root, Keep::Local);
        thing->SetLocalPosition(position);
        thing->SetLocalRotation(Quaternion::Euler(90, 0, 0));
        return thing;
    };
    SceneObject* above = add({0.25f, 7, 0.25f});
    SceneObject* beside = add({4, 7, 0.25f});
    root->AddComponent<ProjectObjects>()->Execute();
    CHECK(above->Position() == Vector3(0.25f, 0, 0.25f));
    CHECK(beside->Position() == Vector3(4, 7, 0.25f));
}

TEST_CASE_FIXTURE(Workshop, "Empty pictures go, and each text gets the material of its font") {
    Content::Read("Material plain\nMaterial bold", "test");
    root->AddComponent<SpriteRenderer>();
    auto* text = root->AddComponent<Label>();
    auto* other = Create<SceneObject>("Other");
    other->SetParent(root);
    auto* second = other->AddComponent<Label>();
    second->font = "thick";
    root->AddComponent<RemoveEmptyRenderers>()->Apply();
    CHECK_FALSE(root->GetComponent<SpriteRenderer>());
    auto* fonts = root->AddComponent<SetMaterialText>();
    fonts->DefaultMaterial = Content::Find<Material>("plain");
    fonts->Materials = {{"thick", Content::Find<Material>("bold")}};
    fonts->DoApply();
    CHECK(text->material->name == "plain");
    CHECK(second->material->name == "bold");
}

TEST_CASE_FIXTURE(Workshop, "A written template reads as it was") {
    MeshRenderer* tile = AddTile("Big \"tile\"", {1.5f, 0, -2});
    tile->GetObject()->SetLocalRotation(Quaternion::Euler(0, 90, 0));
    tile->color = {1, 0.5f, 0, 1};
    tile->mesh->uv = {{0, 0}, {0, 1}, {1, 0}, {1, 1}};
    auto* label = root->AddComponent<Label>();
    label->text = "two\nlines # and more";
    label->alignment = TextAlignment::Left;
    auto* combiner = root->AddComponent<MeshCombiner>();
    combiner->Meshes = {tile, nullptr};
    std::string text = ContentWriter::WriteTemplate(*root, "written");
    CAPTURE(text);
    REQUIRE(Content::Read(text, "test"));
    SceneObject* read = Content::Template("written");
    CHECK(ContentWriter::WriteTemplate(*read, "written") == text);
    CHECK(read->GetComponent<Label>()->text == label->text);
    CHECK(read->GetComponent<MeshCombiner>()->Meshes[0]->mesh->parts == tile->mesh->parts);
    // What nobody set isn't written.
    CHECK(text.find("fontSize") == std::string::npos);
}
