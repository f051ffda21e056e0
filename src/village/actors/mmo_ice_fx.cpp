/*
 * Clones the ice onto an avatar, plays one clip as it forms and another as it breaks, and removes
 * itself afterwards. Create settles place and size once and starts nothing, so Play has to follow.
 * After Stop, onFrame destroys the object as soon as no particles are alive.
 */
#include "village/actors/mmo_ice_fx.h"

#include <algorithm>

#include "engine/animation/clip_player.h"
#include "engine/render/particle_system.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "foundation/bundle_asset.h"

namespace client {
namespace {

constexpr std::string_view ANIMATION_PLAY = "FXAnim_IceCrystalCreate";
constexpr std::string_view ANIMATION_STOP = "FXAnim_IceCrystalDestroy";
constexpr float NAMECARD_POS_DEFAULT = 1.2f;  // the height of the name plate over whom the ice fits as it is
constexpr float SCALE_MIN = 0.8f;
constexpr engine::Vec3 POSITION_OFFSET{0, 0, 0.12f};

}  // namespace

void MMOIceFX::describe(engine::Description& d) {
  d.field("m_kAnimation", &MMOIceFX::m_kAnimation).field("m_kParticle", &MMOIceFX::m_kParticle);
}

MMOIceFX* MMOIceFX::Create(engine::SceneObject& transAvatar) {
  const engine::SceneObject* const model = LoadTemplate("mmo/character/prefab", "FX_Ice");
  if (model == nullptr) return nullptr;
  engine::SceneObject* figure = transAvatar.find("Body");
  if (figure == nullptr) figure = transAvatar.find("Model");
  engine::SceneObject& anchor = figure != nullptr ? *figure : transAvatar;
  engine::Vec3 position = anchor.position();
  if (const engine::SceneObject* hip = anchor.find("root/root.x")) {
    // A movement can carry the hips away from the anchor, so x and z come from them. The height
    // stays the anchor's, or the ice would start at the hips.
    position = {hip->position().x, position.y, hip->position().z};
  }
  const engine::SceneObject* const signs = transAvatar.find("UnitUI");
  // Signs at 1.8 give a scale of 1.5; at 0.6 they would give 0.5, which is raised to 0.8.
  const float scale = signs != nullptr ? std::max(signs->localPosition().y / NAMECARD_POS_DEFAULT, SCALE_MIN) : 1.0f;
  engine::SceneObject* const ice = transAvatar.world().clone(*model, engine::Vec3(0), engine::kNoRotation, &anchor);
  ice->setPosition(position);
  ice->setLocalScale(engine::Vec3(scale));
  // Added after the world position is set and in the anchor's own axes, so the offset turns with
  // the avatar.
  ice->setLocalPosition(ice->localPosition() + POSITION_OFFSET);
  return ice->get<MMOIceFX>();
}

void MMOIceFX::Play() {
  // Playing again before the object is gone calls off its removal.
  m_bStopped = false;
  if (m_kAnimation) m_kAnimation->play(ANIMATION_PLAY);
}

void MMOIceFX::Stop() {
  m_bStopped = true;
  if (m_kAnimation) m_kAnimation->play(ANIMATION_STOP);
  if (m_kParticle) m_kParticle->stop();
}

void MMOIceFX::onFrame() {
  if (m_bStopped && !(m_kParticle && m_kParticle->alive())) object().destroy();
}

}  // namespace client
