#include "engine/RegisterClasses.h"

#include "engine/content/DataAsset.h"
#include "engine/interface/Button.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/GraphicRaycaster.h"
#include "engine/interface/Image.h"
#include "engine/interface/InputField.h"
#include "engine/interface/Label.h"
#include "engine/interface/ModelPicture.h"
#include "engine/interface/ScrollView.h"
#include "engine/motion/AnimationClip.h"
#include "engine/motion/Animator.h"
#include "engine/motion/AnimatorController.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/MoveAlong.h"
#include "engine/motion/ParticleEffect.h"
#include "engine/motion/TweenAlpha.h"
#include "engine/motion/TweenColor.h"
#include "engine/motion/TweenPosition.h"
#include "engine/motion/TweenScale.h"
#include "engine/scene/Pool.h"
#include "engine/view/Camera.h"
#include "engine/view/LineRenderer.h"
#include "engine/view/Material.h"
#include "engine/view/MeshRenderer.h"
#include "engine/view/ParticleRenderer.h"
#include "engine/view/SortingGroup.h"
#include "engine/view/Sprite.h"
#include "engine/view/SpriteRenderer.h"
#include "engine/view/WorldText.h"
#include "engine/world/BoxCollider.h"

void RegisterEngineClasses() {
    Classes::Add<Pool, Component>("Pool");

    // Motion
    Classes::Add<AnimationClip, DataAsset>("AnimationClip");
    Classes::Add<AnimatorController, DataAsset>("AnimatorController");
    Classes::Add<Animator, Component>("Animator");
    Classes::Add<ClipPlayer, Component>("ClipPlayer");
    Classes::Add<ParticleEffect, Component>("ParticleEffect");
    Classes::Add<Tween, Component>("Tween");
    Classes::Add<TweenAlpha, Tween>("TweenAlpha");
    Classes::Add<TweenColor, Tween>("TweenColor");
    Classes::Add<TweenPosition, Tween>("TweenPosition");
    Classes::Add<TweenScale, Tween>("TweenScale");
    Classes::Add<MoveAlong, Tween>("MoveAlong");

    // View
    Classes::Add<Material, DataAsset>("Material");
    Classes::Add<Sprite, DataAsset>("Sprite");
    Classes::Add<Camera, Component>("Camera");
    Classes::Add<SortingGroup, Component>("SortingGroup");
    Classes::Add<Renderer, Component>("Renderer");
    Classes::Add<LineRenderer, Renderer>("LineRenderer");
    Classes::Add<MeshRenderer, Renderer>("MeshRenderer");
    Classes::Add<ParticleRenderer, Renderer>("ParticleRenderer");
    Classes::Add<SpriteRenderer, Renderer>("SpriteRenderer");
    Classes::Add<WorldText, Renderer>("WorldText");

    // Interface
    Classes::Add<RectangleNode, Component>("RectangleNode");
    Classes::Add<Canvas, Component>("Canvas");
    Classes::Add<WidgetGroup, Component>("WidgetGroup");
    Classes::Add<Mask, Component>("Mask");
    Classes::Add<GraphicRaycaster, Component>("GraphicRaycaster");
    Classes::Add<Graphic, Component>("Graphic");
    Classes::Add<ModelPicture, Graphic>("ModelPicture");
    Classes::Add<Image, Graphic>("Image");
    Classes::Add<Label, Graphic>("Label");
    Classes::Add<Pressable, Component>("Pressable");
    Classes::Add<Button, Pressable>("Button");
    Classes::Add<Toggle, Pressable>("Toggle");
    Classes::Add<InputField, Component>("InputField");
    Classes::Add<ScrollView, Component>("ScrollView");
    Classes::Add<LayoutElement, Component>("LayoutElement");
    Classes::Add<FitToContent, Component>("FitToContent");
    Classes::Add<LayoutGroup, Component>("LayoutGroup");
    Classes::Add<LineLayout, LayoutGroup>("LineLayout");
    Classes::Add<HorizontalLayout, LineLayout>("HorizontalLayout");
    Classes::Add<VerticalLayout, LineLayout>("VerticalLayout");
    Classes::Add<GridLayout, LayoutGroup>("GridLayout");

    // World
    Classes::Add<BoxCollider, Component>("BoxCollider");
}
