/*
 * Turns a motion into the name of its clip, with the enum's value as the index into a fixed table.
 * The names must therefore stand in the order of eActorAnimationDefine. Count gives the table its
 * size: a name too many doesn't compile, but missing ones silently become null at the end.
 */
#include "lockstep/actor/actor_motion.h"

#include <array>
#include <cstddef>

namespace client {
namespace {

// clang-format off
constexpr std::array<const char*, static_cast<std::size_t>(eActorAnimationDefine::Count)> kClips{
    nullptr, "fly", "fly_attack", "fly_l", "fly_r", "idle_01", "idle_02", "walk", "fly_attack_idle", "run", "spawn",
    "despawn", "happy", "love", "dance", "dead", "dead_02", "revive_step1", "revive_step2", "revive2_step1",
    "revive2_step2", "hi", "talk", "jump_start", "jump_loop", "jump_end", "jump_02_start", "jump_02_loop",
    "showingoff", "gunshot", "skill_casting", "skill_start", "skill_loop", "skill_end", "fly_skill_casting",
    "fly_skill_start", "fly_skill_loop", "fly_skill_end", "prepare", "fly_prepare", "jump2", "slide", "dash",
    "damage", "fly_start", "walk_b", "walk_f", "walk_l", "walk_r", "attack1", "attack2", "attack3", "attack4",
    "fly_attack1", "fly_attack2", "fly_attack3", "fly_attack4", "fly_dead", "fly_spawn", "fly_damage", "fly_dead2",
    "melee_attack_01", "melee_attack_02"};
// clang-format on

}  // namespace

// Null for the motion of value 0, and for values from Count upwards, so callers must be ready for
// it.
const char* GetRealMotionString(eActorAnimationDefine eMotion) {
  const auto index = static_cast<std::size_t>(eMotion);
  return index < kClips.size() ? kClips[index] : nullptr;
}

}  // namespace client
