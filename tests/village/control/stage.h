/*
 * Builds a small village in memory, with a flat ground and a finger to touch it, for tests that
 * step the world by themselves. The constructor registers the component classes, sets the static
 * switches and stores the avatar's template. A test then calls open(), which reads the scene, lays
 * the ground, bakes the navigation mesh and runs a few frames. After that it sends touches through
 * press(), lift() and tap(), and lets time pass with run().
 */
#pragma once

#include <bit>
#include <string>

#include "engine/graphics/window.h"
#include "engine/input/input.h"
#include "engine/navigation/nav_baker.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/classes.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/templates.h"
#include "engine/scene/tree_reader.h"
#include "engine/ui/classes.h"
#include "engine/ui/event_system.h"
#include "tables/game_table_data_loader.h"
#include "tests/net/socket/village_fixture.h"
#include "village/actors/mmo_actor_controller.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/target_attach_camera.h"
#include "village/classes.h"
#include "village/village_front.h"

namespace client {

// A lawn of 40 by 40 with a manager, a controller, the camera and a stick. The player is Ann, number 1.
class StageTest : public SocketVillageTest {
 protected:
  StageTest() {
    // Registered before anything is read, because scenes name their components as text.
    engine::registerClasses<engine::Camera>();
    engine::registerPhysicsClasses();
    engine::registerUiClasses();
    RegisterVillageClasses();
    // There is no window to ask, and finger() turns places of the world into points on this
    // screen.
    engine::setScreenSizeWithoutWindow(1280, 720);
    // Static switches outlast a fixture, so each test sets them itself.
    GameTableDataLoader::ms_bDone = true;
    VillageReceiver::ms_iNextScenePortal = 0;
    StoredOptions::ms_bTouchMoveMode = false;
    engine::attachInterface(world);
    // The scene in open() refers to this as "template:avatar", so it must be stored before open()
    // runs.
    engine::SceneObject* avatar = engine::readTemplate(world, R"({"children": [{"name": "Model"}]})", "avatar");
    world.templates().add("avatar", *avatar);
  }
  ~StageTest() override {
    GameTableDataLoader::ms_bDone = false;
    StoredOptions::ms_bTouchMoveMode = false;
  }

  // More things for the stage, each with a comma in front, and which of them are seats that all see alike.
  void open(const std::string& things = {}, const std::string& seats = "[]") {
    // The text is glued around the two arguments: seats becomes the value of listLocalProp, and
    // things follows the closed Actors object as further children of Stage. That is why it needs a
    // leading comma, as in , {"name": "Box"}.
    const std::string scene = R"({"children": [{"name": "Stage", "children": [
      {"name": "Camera", "at": [0, 8, -8], "turn": [45, 0, 0], "Camera": {"main": true},
        "TargetAttachCamera": {"m_bStartYawEffect": false}},
      {"name": "Control", "MMOActorController": {}},
      {"name": "Portal_School", "at": [0, 0, -4], "turn": [0, 90, 0], "children": [{"name": "Out", "at": [3, 0, 0]}]},
      {"name": "Gate", "at": [5, 0, 5]},
      {"name": "Actors", "MMOActorManager": {"viewerActorTemplate": "template:avatar", "IsCreateNameUI": false,
        "listPortalTarget": ["/Stage/Portal_School/Out", "/Stage/Gate"], "listLocalProp": )" +
                              seats + "}}" + things + "]}]}";
    ASSERT_TRUE(engine::readScene(world, scene, "stage"));
    // Has to come before the baking, which makes the walkable mesh from the world as it stands.
    // The middle at -0.1 and the height of 0.2 put the surface at exactly 0.
    ground({0, -0.1f, 0}, {40, 0.2f, 40});
    engine::Navigation::of(world).setMesh(engine::bakeNavMesh(world, CommonActorUnitValue::GroundArea, {}, "test"));
    run(0.2f);
  }

  engine::SceneObject& ground(engine::Vec3 middle, engine::Vec3 size,
                              std::uint32_t layer = CommonActorUnitValue::g_iGroundLayer) {
    engine::SceneObject* object = world.create("ground");
    object->setPosition(middle);
    // The layer comes as a mask with one bit, while the object wants its number: 256 becomes 8. Of
    // several bits only the lowest would count.
    object->setLayer(std::countr_zero(layer));
    object->add<engine::BoxCollider>()->setSize(size);
    return *object;
  }

  // Adding 0.5 rounds to the nearest number of frames, so that 0.06 / 0.02 gives 3 even if the
  // division ends just below it.
  void run(float seconds, float frame = 0.02f) {
    for (int i = 0; i < static_cast<int>(seconds / frame + 0.5f); ++i) world.step(frame);
  }

  // A finger on that place of the world.
  void press(engine::Vec3 place) { finger(engine::InputEvent::Type::FingerDown, place); }
  void lift(engine::Vec3 place) { finger(engine::InputEvent::Type::FingerUp, place); }
  // Takes five frames of 0.02 in all: one for the press, one for the lift and three for what
  // follows.
  void tap(engine::Vec3 place) {
    press(place);
    lift(place);
    run(0.06f);
  }
  // The place is projected with the camera as it is now, so it has to be in view. The step
  // afterwards lets the world handle the event.
  void finger(engine::InputEvent::Type type, engine::Vec3 place) {
    input.add({.type = type, .position = engine::Vec2(camera().worldToScreen(place))});
    world.step(0.02f);
  }

  static engine::Camera& camera() { return *engine::Camera::main(engine::World::current()); }
  static MMOActorController& controller() { return *MMOActorController::Instance(); }
  static MMOActorManager& manager() { return *MMOActorManager::Instance(); }
  // Can be used only once the manager has made the local player, so not before open().
  static MMOActorLocalPlayer& ann() { return *MMOActorManager::ms_kLocalPlayer; }

  // Members are built before the constructor's body, so these exist when it attaches the interface
  // to the world.
  engine::Input input;
  engine::EventSystem events;
  VillageFront front;
};

}  // namespace client
