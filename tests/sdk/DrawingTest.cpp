/*
 * Checks components that turn, order and outline flat pictures in a scene with one tilted main
 * camera. Each case builds objects by hand, and the sorters are given frames to notice changes.
 * The expected numbers follow from the camera's angles, the depth of each object and the shape of
 * the rectangle.
 */
#include "sdk/Scripts/Drawing/Billboard.h"
#include "sdk/Scripts/Drawing/SortingGroupSorter.h"

#include <doctest/doctest.h>

#include "engine/interface/Image.h"
#include "engine/view/Camera.h"
#include "engine/view/SortingGroup.h"
#include "engine/view/Sprite.h"
#include "engine/view/SpriteRenderer.h"
#include "sdk/Scripts/Drawing/SpriteSorter.h"
#include "sdk/Scripts/Drawing/TightImage.h"
#include "tests/TestGame.h"
#include "tests/TestProfile.h"

namespace {

struct View : TestProfile, TestGame {
    SceneObject* camera = Scenes::Active()->AddObject("camera");
    View() {
        camera->AddComponent<Camera>();
        camera->tag = "MainCamera";
        // The roll of 10 degrees must not be passed on: the test below expects objects to stand
        // with a z angle of 0.
        camera->SetLocalRotation(Quaternion::Euler(45, 225, 10));
    }
};

}  // namespace

TEST_CASE_FIXTURE(View, "flat things face the camera, mirrored or not") {
    struct Case {
        float scale;
        bool flip, withScale;
        float scaleAfter, yAfter;
    };
    // 225 is the camera's own yaw, and 45 is the same turned by 180. A flip without withScale
    // turns the object and keeps its scale. With withScale the yaw stays, and x becomes negative
    // whether it was 2 or -2, so the sign is set and not toggled.
    for (Case c : {Case{-2, false, false, 2, 225},
                   {-2, true, false, -2, 45},
                   {2, true, true, -2, 225},
                   {-2, true, true, -2, 225}}) {
        SceneObject* object = Scenes::Active()->AddObject("sprite");
        object->SetLocalScale({c.scale, 1, 1});
        Billboard::ApplyBillboardRotation(object, nullptr, c.flip, c.withScale, true);
        CHECK(object->LocalScale().x == c.scaleAfter);
        Vector3 angles = object->Rotation().EulerAngles();
        // Turned about its own axis, the back leans the other way.
        CHECK(angles.y == doctest::Approx(c.yAfter));
        CHECK(std::abs(angles.z) < 0.01f);
    }
}

TEST_CASE_FIXTURE(View, "nearer things are drawn over farther ones, also those that come later") {
    // Without rotation the camera looks along z, so a child's local z is its depth.
    camera->SetLocalRotation({});
    SceneObject* root = Scenes::Active()->AddObject("root");
    auto add = [root](float depth) {
        SceneObject* child = Create<SceneObject>("sprite");
        child->SetParent(root, Keep::Local);
        child->SetLocalPosition({0, 0, depth});
        return child->AddComponent<SpriteRenderer>();
    };
    SpriteRenderer* near = add(0.0015f);
    root->AddComponent<SpriteSorter>();
    Frames(8);
    // The order is the depth times -1000, rounded: 0.0015 gives -1.5 and then -2, where cutting
    // off would give -1.
    CHECK(near->sortingOrder == -2);
    SpriteRenderer* far = add(3);
    Frames(8);
    CHECK(far->sortingOrder == -3000);

    root->AddComponent<SortingGroupSorter>();
    Frames(3);
    // The root has a group of its own just as long as something below it has one. It gets none at
    // first, one after the far child has a group, and loses it when that child is destroyed.
    CHECK_FALSE(root->GetComponent<SortingGroup>());
    far->GetObject()->AddComponent<SortingGroup>();
    Frames(1);
    add(1);
    Frames(40);
    CHECK(root->GetComponent<SortingGroup>());
    DestroyNow(far->GetObject());
    Frames(40);
    CHECK_FALSE(root->GetComponent<SortingGroup>());
}

TEST_CASE_FIXTURE(View, "a tight image draws its sprite's outline where the picture lies") {
    // The picture can't be loaded, and the error is announced so that it doesn't fail the test.
    // Area and outline are enough for the mesh.
    ExpectError("Can't read the picture none");
    auto* sprite = Create<Sprite>();
    Content::Add(sprite);
    sprite->file = "none";
    sprite->area = {0, 0, 100, 50};
    sprite->outline = {{50, 0}, {100, 50}, {0, 50}};
    SceneObject* object = Scenes::Active()->AddObject("image");
    auto* shape = object->AddComponent<RectangleNode>();
    auto* image = object->AddComponent<Image>();
    auto* tight = object->AddComponent<TightImage>();
    image->sprite = sprite;
    tight->spriteHolder = image;
    auto top = [&] {
        MeshEffect::Mesh mesh;
        tight->ModifyMesh(mesh);
        CHECK(mesh.triangles == std::vector<int>{0, 1, 2});
        // The first outline point, (50, 0), is the middle of the sprite's upper edge.
        return mesh.vertices.at(0).position;
    };
    // Stretched to 400 by 100 around a central pivot, x is 50 / 100 * 400 - 200 = 0. The outline's
    // y counts downwards and the mesh's upwards, so 0 becomes 50.
    shape->ownSize = {400, 100};
    CHECK(top() == Vector2(0, 50));
    // 200 wide in a room of 400: in the middle, or at the left with the pivot there.
    image->preserveAspect = true;
    CHECK(top() == Vector2(0, 50));
    shape->pivot = {0, 0.5f};
    // The picture now spans x from 0 to 200, and its middle is 100. Stretched over the whole width
    // it would be 200.
    CHECK(top() == Vector2(100, 50));
    // Without an outline nothing is drawn; there is no fallback to the full rectangle.
    sprite->outline.clear();
    MeshEffect::Mesh mesh;
    tight->ModifyMesh(mesh);
    CHECK(mesh.vertices.empty());
}
