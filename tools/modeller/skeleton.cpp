/*
 * Turns the bones and limbs that content lists into a two-sided rig and shares out a mesh's
 * corners among its bones. The constructor completes both lists and adds the left side; nothing
 * changes them afterwards. A bone's index in bones_ is its number in the weights, the bind poses
 * and the skin's list alike, so weights from addWeights only fit a skin from addTo if both were
 * made from the same list in the same order.
 */
#include "tools/modeller/skeleton.h"

#include <algorithm>
#include <cmath>

#include "engine/core/text.h"
#include "engine/scene/description.h"

namespace content {

using engine::Vec3;

void Bone::describe(engine::Description& d) {
  d.field("name", &Bone::name).field("parent", &Bone::parent).field("at", &Bone::at);
  d.field("from", &Bone::from).field("to", &Bone::to);
  d.field("thick", &Bone::thick)
      .field("above", &Bone::above)
      .field("forward", &Bone::forward)
      .field("up", &Bone::up)
      .field("part", &Bone::part);
}

void Limb::describe(engine::Description& d) {
  d.field("end", &Limb::end).field("with", &Limb::with).field("rest", &Limb::rest);
  d.field("bend", &Limb::bend).field("fold", &Limb::fold).field("level", &Limb::level);
}

std::string otherSide(std::string bone) {
  if (isRight(bone)) {
    bone.back() = 'l';
  } else if (isLeft(bone)) {
    bone.back() = 'r';
  }
  return bone;
}

namespace {

constexpr float kSoftness = 0.016f;  // how far two neighbours share the flesh between them
constexpr float kNoPull = 0.05f;     // beside the strongest; less doesn't show, but would widen the figure's box

Vec3 mirrored(Vec3 v) { return {-v.x, v.y, v.z}; }

// Measured to the outside of the flesh, so the result is negative within "thick". A "from" at zero
// counts as not given.
float distanceTo(const Bone& bone, Vec3 point) {
  const Vec3 from = bone.from == Vec3(0) ? bone.at : bone.from, along = bone.to - from;
  // Held between both ends. A bone without length gets share 0 through the tiny divisor instead of
  // a division by zero.
  const float share = engine::clamp01(glm::dot(point - from, along) / std::max(glm::dot(along, along), 1e-9f));
  return glm::distance(point, from + along * share) - bone.thick;
}

// How much of a place a soft bone takes from the others.
float shareOf(const Bone& soft, Vec3 point) {
  if (soft.above) return point.y > soft.at.y ? 1.0f : 0.0f;
  // 1 at the bone itself, 0 from "thick" on: a quarter of the way out it is smoothstep of 0.75,
  // about 0.84.
  return glm::smoothstep(0.0f, 1.0f, 1 - glm::distance(point, soft.at) / std::max(soft.thick, 1e-6f));
}

// Keeps the four strongest.
engine::BoneWeights strongest(const std::vector<std::pair<int, float>>& pulls) {
  auto sorted = pulls;
  std::sort(sorted.begin(), sorted.end(), [](const auto& a, const auto& b) { return a.second > b.second; });
  // Taken off all weights, so that a bone fades out instead of dropping away suddenly. Pulls of
  // 0.8, 0.17 and 0.03 lose 0.04 each, leaving 0.76, 0.13 and 0, which become about 0.85, 0.15 and
  // 0.
  const float least = sorted.empty() ? 0 : sorted[0].second * kNoPull;
  for (auto& [bone, weight] : sorted) weight = std::max(weight - least, 0.0f);
  sorted.resize(std::min<std::size_t>(sorted.size(), 4));
  float sum = 0;
  for (const auto& [bone, weight] : sorted) sum += weight;
  engine::BoneWeights result;
  for (std::size_t i = 0; i < sorted.size(); ++i) {
    result.bones[i] = static_cast<std::uint16_t>(sorted[i].first);
    result.weights[i] = sorted[i].second / sum;
  }
  return result;
}

}  // namespace

Skeleton::Skeleton(std::vector<Bone> bones, std::vector<Limb> limbs) {
  if (bones.empty()) bones.emplace_back().name = "root";
  for (Bone& bone : bones) {
    // Looks only among the bones added so far, so a parent has to be listed before its children;
    // otherwise the bone hangs on the first one. This also rules out circles, which path() would
    // follow forever.
    if (find(bone.parent) < 0) bone.parent = bones_.empty() ? "" : bones_[0].name;
    bones_.push_back(bone);
    if (!isRight(bone.name)) continue;
    bone.name = otherSide(bone.name);
    // The parent's left twin exists already, as it was added right behind the parent. A parent in
    // the middle keeps its name.
    bone.parent = otherSide(bone.parent);
    for (Vec3* v : {&bone.at, &bone.from, &bone.to, &bone.forward, &bone.up}) *v = mirrored(*v);
    bones_.push_back(std::move(bone));
  }
  for (Limb& limb : limbs) {
    // Has to be filled in before the mirroring below, so that the left limb gets the mirrored
    // place too.
    if (limb.rest == Vec3(0) && find(limb.end) >= 0) limb.rest = bones_[static_cast<std::size_t>(find(limb.end))].at;
    if (limb.fold == Vec3(0)) limb.fold = limb.bend;
    limbs_.push_back(limb);
    if (!isRight(limb.end)) continue;
    limb.end = otherSide(limb.end);
    limb.with = otherSide(limb.with);
    for (Vec3* v : {&limb.rest, &limb.bend, &limb.fold}) *v = mirrored(*v);
    limbs_.push_back(std::move(limb));
  }
}

int Skeleton::find(std::string_view name) const {
  for (std::size_t i = 0; i < bones_.size(); ++i) {
    if (bones_[i].name == name) return static_cast<int>(i);
  }
  return -1;
}

std::string Skeleton::path(int bone) const {
  const Bone& own = bones_[static_cast<std::size_t>(bone)];
  return own.parent.empty() ? own.name : path(find(own.parent)) + "/" + own.name;
}

engine::Mat4 Skeleton::place(int bone) const {
  const Bone& b = bones_[static_cast<std::size_t>(bone)];
  return engine::composeMatrix(b.at, engine::lookRotation(b.forward, b.up), Vec3(1));
}

std::vector<engine::Mat4> Skeleton::bindPoses() const {
  std::vector<engine::Mat4> poses;
  // Leads from the figure's space into the bone's own.
  for (std::size_t i = 0; i < bones_.size(); ++i) poses.push_back(glm::inverse(place(static_cast<int>(i))));
  return poses;
}

void Skeleton::addWeights(engine::MeshData& mesh, const Pull& pull) const {
  std::vector<int> firm, soft;
  for (const std::string& name : pull.bones) firm.push_back(find(name));
  for (const std::string& name : pull.soft) soft.push_back(find(name));
  // Only an empty list brings in the default; names that aren't found don't.
  for (std::size_t i = 0; pull.bones.empty() && i < bones_.size(); ++i) {
    if (bones_[i].thick > 0 && !engine::startsWith(bones_[i].name, "cc_")) firm.push_back(static_cast<int>(i));
  }
  std::erase(firm, -1);
  std::erase(soft, -1);

  mesh.weights.clear();
  for (const Vec3 position : mesh.positions) {
    std::vector<std::pair<int, float>> pulls;
    // Subtracting the nearest distance makes the largest pull exp(0) = 1, so the sum can't shrink
    // to zero far away from all bones. Of two bones, one that is 0.016 farther gets 0.37 against
    // 1, or 27 percent.
    float nearest = 1e9f;
    for (const int bone : firm) {
      pulls.emplace_back(bone, distanceTo(bones_[static_cast<std::size_t>(bone)], position));
      nearest = std::min(nearest, pulls.back().second);
    }
    float sum = 0;
    for (auto& [bone, weight] : pulls) sum += weight = std::exp((nearest - weight) / kSoftness);
    for (auto& [bone, weight] : pulls) weight /= sum;
    for (const int bone : soft) {
      const float share = shareOf(bones_[static_cast<std::size_t>(bone)], position);
      // Scaling the others down first keeps a sum of 1. Later soft bones also take from earlier
      // ones: two with share 0.5 each end at 0.25 and 0.5, with 0.25 left for the firm ones.
      for (auto& [other, weight] : pulls) weight *= 1 - share;
      pulls.emplace_back(bone, share);
    }
    mesh.weights.push_back(strongest(pulls));
  }
  mesh.bindPoses = bindPoses();
}

int Skeleton::addTo(engine::Model& model) const {
  const int first = static_cast<int>(model.nodes.size());
  engine::ModelSkin skin;
  for (std::size_t i = 0; i < bones_.size(); ++i) {
    const int parent = find(bones_[i].parent);
    const engine::Mat4 above = parent < 0 ? engine::Mat4(1) : place(parent);
    // Both places are in the figure's space, while a node's is relative to its parent. Neither has
    // a scale, so position and rotation are enough.
    const engine::Mat4 local = glm::inverse(above) * place(static_cast<int>(i));
    engine::ModelNode node;
    node.name = bones_[i].name;
    node.parent = parent < 0 ? -1 : first + parent;
    node.position = Vec3(local[3]);
    node.rotation = glm::normalize(glm::quat_cast(glm::mat3(local)));
    model.nodes.push_back(std::move(node));
    skin.bones.push_back(first + static_cast<int>(i));
  }
  // The first bone only holds the others.
  skin.root = first + std::min<int>(1, static_cast<int>(bones_.size()) - 1);
  // A lone bone is its own root, as min(1, 0) is 0; otherwise it is the second bone.
  model.skins.push_back(std::move(skin));
  return static_cast<int>(model.skins.size()) - 1;
}

}  // namespace content
