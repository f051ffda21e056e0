/*
 * Checks how the renderers below one object share copies of their materials, and how a model's
 * render queue is kept next to that of a widget's draw call. MaterialsTest builds unlit materials
 * and models in a world with a manual clock. QueueTest adds a window, a render system and an
 * interface, so that stepping the world can draw the widget. Comparing material pointers tells a
 * shared material from a copy.
 */
#include <gtest/gtest.h>

#include "engine/graphics/material.h"
#include "engine/graphics/shader.h"
#include "engine/graphics/window.h"
#include "engine/input/input.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/render_system.h"
#include "engine/scene/world.h"
#include "engine/ui/classes.h"
#include "engine/ui/sprite_widget.h"
#include "engine/ui/ui_camera.h"
#include "engine/ui/ui_root.h"
#include "foundation/scene/material_collection.h"
#include "foundation/scene/render_queue_modifier.h"

using namespace client;
using engine::Material;
using engine::MeshRenderer;
using engine::SceneObject;

namespace {

struct MaterialsTest : testing::Test {
  std::shared_ptr<Material> make(const char* name) {
    auto material = std::make_shared<Material>("Unlit");
    material->name = name;
    return material;
  }
  MeshRenderer* addModel(SceneObject* parent, std::vector<std::shared_ptr<Material>> materials) {
    auto* renderer = world.create("model", parent)->add<MeshRenderer>();
    renderer->setSharedMaterials(std::move(materials));
    return renderer;
  }
  // Stands before root because members are initialised in this order and root is created from it.
  engine::World world{engine::Clock::Source::Manual};
  SceneObject* root = world.create("root");
};

TEST_F(MaterialsTest, OneMaterialAName) {
  const auto skin = make("skin"), hair = make("hair");
  MeshRenderer* a = addModel(root, {skin, hair});
  MeshRenderer* b = addModel(root, {skin});
  auto* all = root->add<MaterialCollection>();
  EXPECT_EQ(a->sharedMaterial(0), b->sharedMaterial(0));
  EXPECT_NE(a->sharedMaterial(0), skin) << "what others use stays as it is";
  // One entry for each slot, 2 + 1, although the two skins are one material.
  EXPECT_EQ(all->GetMaterialList().size(), 3u);

  all->SetMatAlpha(0.5f);
  for (const auto& material : all->GetMaterialList()) EXPECT_EQ(material->getColor("_Color").a, 0.5f);
  // Taken after the alpha change, so RestoreMaterial brings back the alpha of 0.5 and undoes only
  // the red and the shader set from here on.
  all->KeepMaterial();
  all->SetMatColor("_Color", {1, 0, 0, 1});
  all->ChangeShader("UnlitTransparent");
  all->ChangeShader("there is none of this name");
  EXPECT_EQ(b->sharedMaterial()->shader()->name(), "UnlitTransparent");
  all->RestoreMaterial();
  EXPECT_EQ(b->sharedMaterial()->shader()->name(), "Unlit");
  EXPECT_EQ(b->sharedMaterial()->getColor("_Color"), (engine::Color{1, 1, 1, 0.5f}));
}

// A widget that is drawn, and a model to go with it.
struct QueueTest : MaterialsTest {
  QueueTest() {
    engine::attachInterface(world);
    root->add<engine::UiRoot>();
    root->add<engine::UiCamera>();
    widget = world.create("widget", root)->add<engine::SpriteWidget>();
    root->setLayerBelow(engine::UiCamera::kLayer);
    shared = make("ball");
    model = addModel(holder, {shared, shared});
  }
  // Asks the renderer anew each time, since the modifier may have put another material into the
  // slot.
  int queue() const { return model->sharedMaterial(1)->renderQueue(); }
  std::unique_ptr<engine::Window> window = engine::Window::open({.width = 64, .height = 64, .offscreen = true});
  engine::Input input;
  engine::RenderSystem render{world};
  SceneObject* holder = world.create("holder");
  engine::Widget* widget;
  std::shared_ptr<Material> shared;
  MeshRenderer* model;
};

TEST_F(QueueTest, ModelsFollowTheWidget) {
  auto* follower = holder->add<RenderQueueModifier>();
  follower->m_target = widget;
  const int before = queue();
  follower->Reset();
  EXPECT_EQ(queue(), before) << "the widget hasn't been drawn";
  // No further Reset is called: the follower has to pick up the draw call by itself once there is
  // one.
  for (int i = 0; i < 3; ++i) world.step(0.1f, 0);
  ASSERT_TRUE(widget->drawCall());
  EXPECT_EQ(queue(), widget->drawCall()->renderQueue + 1);
  EXPECT_EQ(shared->renderQueue(), before);

  follower->m_type = RenderQueueModifier::BACK;
  follower->m_bCloneMaterial = true;
  const auto own = model->sharedMaterial(1);
  holder->setActive(false);
  follower->Reset();
  EXPECT_EQ(model->sharedMaterial(1), own) << "waits until it is switched on";
  // Switching on carries out the Reset that was asked for meanwhile. BACK puts the queue one below
  // the widget's instead of one above, and each slot now has its own copy.
  holder->setActive(true);
  EXPECT_NE(model->sharedMaterial(1), own);
  EXPECT_NE(model->sharedMaterial(0), model->sharedMaterial(1));
  EXPECT_EQ(queue(), widget->drawCall()->renderQueue - 1);
}

}  // namespace
