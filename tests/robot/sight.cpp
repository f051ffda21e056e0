/*
 * Turns the word of a step into the pixel where a finger should come down, or into nothing where
 * there is nothing to be seen. findPlace sorts words by their shape: a leading quote leads to
 * findText, two numbers or three parts between commas to a place, other words to findObject.
 * Widgets, things of the village and fish each have their own way to the screen, but these ways
 * end in onScreen, which drops what lies outside the picture. isCalm answers the other question,
 * whether the picture will hold still for a touch.
 */
#include "tests/robot/sight.h"

#include <algorithm>
#include <vector>

#include "aquarium/mmo_water_tank_fish.h"
#include "aquarium/water_tank_effects.h"
#include "engine/core/text.h"
#include "engine/graphics/window.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "engine/ui/tween.h"
#include "engine/ui/tween_player.h"
#include "engine/ui/ui_camera.h"
#include "net/web/web_packet_module.h"
#include "ui/data_loading_popup.h"
#include "ui/panel_base.h"
#include "ui/windows/window_base.h"
#include "village/actors/mmo_actor_local_player.h"
#include "village/actors/mmo_actor_manager.h"
#include "village/actors/mmo_actor_pet_base.h"
#include "village/actors/mmo_prop_button.h"

namespace robot {
namespace {

using engine::Vec2;

std::optional<Vec2> onScreen(engine::Vec3 place) {
  const Vec2 screen = engine::screenSize();
  // The upper bounds are excluded: on a screen 1280 wide, x = 1279.5 is inside and x = 1280 is
  // not. The depth in z is dropped here, so callers that need it test it first.
  const bool inside = place.x >= 0 && place.y >= 0 && place.x < screen.x && place.y < screen.y;
  return inside ? std::optional(Vec2(place)) : std::nullopt;
}

std::optional<Vec2> screenPlace(const engine::Widget& widget) {
  const engine::Camera* const flat = engine::UiCamera::forLayer(widget.object().layer());
  // A layer without an interface camera is taken to be drawn by the world's main camera. Only then
  // does the depth count in the last line, since a place behind that camera could be projected
  // onto the screen too.
  const engine::Camera* const camera = flat ? flat : engine::Camera::main(widget.object().world());  // signs of a place
  if (camera == nullptr || widget.visibleAlpha() < 0.05f) return {};
  const auto corners = widget.worldCorners();
  const engine::Vec3 middle = (corners[0] + corners[2]) * 0.5f;
  if (widget.panel() && !widget.panel()->shows(middle)) return {};
  const engine::Vec3 place = camera->worldToScreen(middle);
  return flat || place.z > 0 ? onScreen(place) : std::nullopt;
}

std::optional<Vec2> worldPlace(const engine::World& world, engine::Vec3 spot) {
  const engine::Camera* const camera = engine::Camera::main(world);
  if (camera == nullptr) return {};
  const engine::Vec3 place = camera->worldToScreen(spot);
  return place.z > 0 ? onScreen(place) : std::nullopt;
}

std::optional<Vec2> findWorldPlace(const engine::World& world, const std::vector<std::string_view>& numbers) {
  const auto x = engine::parseFloat(numbers[0]), y = engine::parseFloat(numbers[1]), z = engine::parseFloat(numbers[2]);
  return x && y && z ? worldPlace(world, {*x, *y, *z}) : std::nullopt;
}

// In the picture of the water tank.
std::optional<Vec2> tankPlace(const client::MMOWaterTankFish& fish, engine::Vec3 spot) {
  return onScreen(fish.GetScreenPoint(fish.object().toLocal(spot)));
}

// In the interface, or one of the things that can be touched in the village or in a water tank.
std::optional<Vec2> findObject(const engine::World& world, std::string_view path) {
  // The slash before both sides makes whole names match: "Button_Close" finds "Bag/Button_Close",
  // but not "Bag/BigButton_Close".
  const auto isNamed = [ending = "/" + std::string(path)](const engine::Component& component) {
    return ("/" + component.object().path()).ends_with(ending);
  };
  for (const engine::Widget* widget : world.findAll<engine::Widget>()) {
    // A hidden widget of the right name doesn't end the search, as another with the same path's
    // end may be visible. For village buttons and fish below, the first match decides, even where
    // it lies off the screen.
    if (!isNamed(*widget)) continue;
    if (const auto place = screenPlace(*widget)) return place;
  }
  constexpr engine::Vec3 kAboveGround{0, 0.3f, 0};
  for (const client::MMOPropButton* button : world.findAll<client::MMOPropButton>()) {
    if (isNamed(*button)) return worldPlace(world, button->object().position() + kAboveGround);
  }
  for (const client::MMOWaterTankHungryFX* marker : world.findAll<client::MMOWaterTankHungryFX>()) {
    if (isNamed(*marker) && marker->IsActive()) return tankPlace(*marker->GetFish(), marker->object().position());
  }
  for (const client::MMOWaterTankFish* fish : world.findAll<client::MMOWaterTankFish>()) {
    if (isNamed(*fish)) return tankPlace(*fish, fish->object().position());
  }
  const client::MMOActorPlayer* const player = client::MMOActorManager::ms_kLocalPlayer.get();
  const client::MMOActorPlayer* const pet = player ? player->GetPet() : nullptr;
  if (path == "OwnPet" && pet) return worldPlace(world, pet->GetCenter());
  return {};
}

// What leads a whole window or page in and out moves the object that it starts on; a picture may turn for ever in it.
bool movesWindow(const engine::Tween& tween) {
  const engine::SceneObject& object = tween.object();
  const bool leads = object.get<engine::TweenPlayer>() || object.get<client::WindowBase>();
  return leads && tween.enabled() && (object.getAbove<client::WindowBase>() || object.getAbove<client::PanelBase>());
}

}  // namespace

std::optional<Vec2> findPlace(const engine::World& world, const std::string& word) {
  if (word.starts_with('"')) return findText(world, word.substr(1));
  const std::vector<std::string_view> numbers = engine::split(word, ',');
  // Two numbers are returned as they are, without a look at the screen's bounds. Where one is no
  // number, as in "a,b", the word goes on to findObject; a word of three parts never does.
  if (numbers.size() == 2) {
    const auto x = engine::parseFloat(numbers[0]), y = engine::parseFloat(numbers[1]);
    if (x && y) return Vec2(*x, *y);
  }
  if (numbers.size() == 3) return findWorldPlace(world, numbers);
  return findObject(world, word);
}

// Where several say the same, a child reads what lies on top.
std::optional<Vec2> findText(const engine::World& world, std::string_view text) {
  std::optional<Vec2> found;
  int depth = 0;
  for (const engine::Label* label : world.findAll<engine::Label>()) {
    if (!label->enabled() || label->text().find(text) == std::string::npos) continue;
    const int own = label->panel() ? label->panel()->depth() : 0;
    // Only a greater depth replaces a find, so among equals the first stays: with depths 3, 7 and
    // 7 the second label wins. The depth is noted only once screenPlace has found the label
    // visible, so a hidden one on top can't displace a visible one below.
    if (found && own <= depth) continue;
    const auto place = screenPlace(*label);
    if (!place) continue;
    found = place;
    depth = own;
  }
  return found;
}

// Behind a request that nobody sees another may wait, which covers the screen in its turn.
bool isCalm(const engine::World& world) {
  const auto tweens = world.findAll<engine::Tween>();
  return !client::DataLoadingPopup::GetIsShowLoadingIcon() && client::WebPacketModule::ms_bCallCallback &&
         std::none_of(tweens.begin(), tweens.end(), [](const engine::Tween* tween) { return movesWindow(*tween); });
}

}  // namespace robot
