/*
 * Makes the avatar's body and the things it wears or holds, and writes their meshes, materials and
 * pictures. makeBody shapes one skin, refines and cuts it, gives it weights and then divides it
 * into parts, of which the head also gets a face. makePiece takes one cloth or held thing from
 * readPiece to writePiece. Both end in writeMesh and writeMaterial, whose files are tied together
 * by names alone. The workshop, figure and source are kept by reference and must outlive the
 * maker.
 */
#include "tools/content_maker/figure_avatar.h"

#include <algorithm>
#include <cmath>

#include "engine/data/json.h"
#include "engine/graphics/material.h"
#include "engine/render/model.h"
#include "engine/scene/description.h"
#include "tools/content_maker/figure_material.h"
#include "tools/content_maker/json_source.h"
#include "tools/content_maker/workshop.h"
#include "tools/modeller/artists_model.h"
#include "tools/modeller/mesh_parts.h"
#include "tools/modeller/model_writer.h"
#include "tools/modeller/resize.h"
#include "tools/modeller/surface.h"

namespace content {

using engine::Color;
using engine::MeshData;
using engine::Vec2;
using engine::Vec3;

void AvatarSource::SkinPicture::describe(engine::Description& d) {
  d.field("name", &SkinPicture::name).field("on", &SkinPicture::on);
  d.field("half", &SkinPicture::half).field("paint", &SkinPicture::paint);
}

void AvatarSource::PartEnd::describe(engine::Description& d) {
  d.field("part", &PartEnd::part).field("at", &PartEnd::at).field("toward", &PartEnd::toward);
}

void AvatarSource::describe(engine::Description& d) {
  FigureSource::describe(d);
  d.field("ends", &AvatarSource::ends);
  d.field("soft", &AvatarSource::soft).field("edge", &AvatarSource::edge).field("face", &AvatarSource::face);
  d.field("pictures", &AvatarSource::pictures).field("tattoos", &AvatarSource::tattoos);
}

const std::array<const char*, 2>& enumNames(AvatarSource::Ground) {
  static constexpr std::array<const char*, 2> kNames{"Body", "Face"};
  return kNames;
}

namespace {

constexpr const char* kMeshes = "mmo/character/mesh";
constexpr const char* kMaterials = "mmo/character/material";
constexpr const char* kTextures = "mmo/character/texture";
constexpr Color kWhite{1, 1, 1, 1};
// The face's layout, the head's second set of coordinates and the half pictures all measure with
// this width, so that they cover the same stretch of the face.
constexpr float kHalfFace = 0.26f;    // width of one half of the face's picture
constexpr float kBelowEdges = 0.04f;  // a part's share of flesh that is its neighbour's

// Writes a key, so the caller must have an object open; what is opened here is closed again.
void addRenderer(engine::JsonWriter& json, const std::string& mesh, const std::string& material) {
  json.key("MeshRenderer").beginObject().member("mesh", std::string_view(kMeshes + ("/" + mesh)));
  json.key("materials").beginArray().value(kMaterials + ("/" + material)).endArray().endObject();
}

// Positive past the end's plane, counted along toward, and a true distance where toward has length
// 1. The abs mirrors the left side onto the right: with at.x 0.2 and toward {1, 0, 0}, points at x
// 0.5 and -0.5 both give 0.3.
float beyond(const AvatarSource::PartEnd& end, Vec3 point) {
  return glm::dot(Vec3(std::abs(point.x), point.y, point.z) - end.at, end.toward);
}

// Takes the layers by value, so the source keeps its colours.
std::vector<PaintLayer> inWhite(std::vector<PaintLayer> layers) {
  for (PaintLayer& layer : layers) layer.color = {};
  return layers;
}

}  // namespace

AvatarMaker::AvatarMaker(Workshop& workshop, const Figure& figure, const AvatarSource& source)
    : workshop_(workshop), figure_(figure), source_(source) {
  // Areas are in the figure's own units, before resize: the face's reaches from -0.26 to 0.26
  // across and from 0.77 to 1.27 in height.
  bodyLayout_.area = {-0.42f, 0, 0.84f, 0.9f};
  faceLayout_.area = {-kHalfFace, 0.77f, 2 * kHalfFace, 0.5f};
  // The rest of the texture, from 0.8 to 1, is the strip that makeHead gives to the decals. The
  // two must change together.
  faceLayout_.region = {0, 0, 1, 0.8f};
  faceLayout_.frontShare = 0.7f;
}

// --- the body ---

void AvatarMaker::makeBody() {
  // divideBody and makeHead use these shapes without a test, so nothing of the body is made unless
  // both are there.
  if (!figure_.shape("figure") || !figure_.shape("scalp")) return;
  MeshData body = surfaceOf(*figure_.shape("figure"), source_.edge);
  // All changes to the corners come before addWeights, so that the new corners get weights as
  // well.
  refineAtSoftBones(body);
  for (const AvatarSource::PartEnd& end : source_.ends) {
    // The cuts put edges along each end, so that divideBody, which sorts whole triangles by their
    // centres, gets a straight border there.
    splitAlong(body, [&end](Vec3 point) { return beyond(end, point); });
  }
  figure_.skeleton().addWeights(body, {{}, source_.soft});
  // The undivided skin is needed here, before the loop takes the parts out of it.
  writeFigure(body);
  for (const auto& [name, indices] : divideBody(body)) {
    MeshData part = partOf(body, indices);
    // Just this part gets the face's layout and decals. Body_Bald is laid out like the rest of the
    // body.
    if (name == "Body_Head") {
      makeHead(std::move(part));
    } else {
      bodyLayout_.addTo(part);
      writeMesh(name, std::move(part), {"InnerUpper_001"}, Fit::Skinned);
    }
  }
  makeSkinPictures();
}

// A small one needs corners enough to change the form of what it pulls at, and not just a single peak.
void AvatarMaker::refineAtSoftBones(MeshData& body) const {
  constexpr float kEdge = 0.15f, kReach = 0.5f;  // shares of how far it pulls
  for (const std::string& name : source_.soft) {
    const int bone = figure_.skeleton().find(name);
    if (bone < 0) continue;
    const Bone& soft = figure_.skeleton().bones()[static_cast<std::size_t>(bone)];
    const float reach = soft.thick * kReach;
    // Zero inside a ball around the bone, and the distance to that ball outside. A bone with thick
    // 0.04 has a ball of 0.02 and asks for edges of 0.006.
    const Border around = [&](Vec3 point) { return std::max(glm::distance(point, soft.at) - reach, 0.0f); };
    refineAlong(body, around, soft.thick * kEdge);
  }
}

// A triangle belongs to the part whose bones move it most. Those that move it, too, have it as well: clothes
// hide whole parts, and what shows beside them must reach below their edges, but not so far that it comes through.
std::map<std::string, std::vector<std::uint32_t>> AvatarMaker::divideBody(const MeshData& body) const {
  const auto endsBefore = [this](const std::string& part, Vec3 point) {
    // One end that the point has passed is enough; a part without ends goes on wherever its bones
    // move the skin.
    const auto isBefore = [&](const auto& end) { return end.part == part && beyond(end, point) > 0; };
    return std::ranges::any_of(source_.ends, isBefore);
  };
  std::map<std::string, std::vector<std::uint32_t>> parts;
  const std::vector<std::uint32_t>& indices = body.subMeshes[0];
  for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
    std::map<std::string, float> shares;
    Vec3 center(0);
    for (std::size_t k = i; k < i + 3; ++k) {
      const engine::BoneWeights& weights = body.weights[indices[k]];
      for (std::size_t n = 0; n < weights.bones.size(); ++n) {
        const std::string& part = figure_.skeleton().bones()[weights.bones[n]].part;
        const bool onlyPulls = part == "None";  // at what is another part's
        // Sums over the three corners, so a triangle that one part moves alone gives it 3 where
        // each corner's weights add up to 1. Bones without a part count for the head.
        shares[part.empty() ? "Body_Head" : part] += onlyPulls ? 0 : weights.weights[n];
      }
      center += body.positions[indices[k]] / 3.0f;
    }
    // Past its end a part loses its share however much its bones pull: with an arm at 1.8 and a
    // hand at 1.2, a triangle beyond the arm's end goes to the hand.
    for (auto& [part, share] : shares) {
      if (endsBefore(part, center)) share = 0;
    }
    // On a tie the first by name wins, also where all shares have become 0.
    const auto most = std::max_element(shares.begin(), shares.end(),
                                       [](const auto& a, const auto& b) { return a.second < b.second; });
    // A negative distance lies inside the scalp, so this skin becomes a part of its own, apart
    // from the face.
    const bool bald = most->first == "Body_Head" && figure_.shape("scalp")->distance(center) < 0;
    const auto add = [&](const std::string& name) {
      auto& part = parts[name];
      part.insert(part.end(), indices.begin() + static_cast<std::ptrdiff_t>(i),
                  indices.begin() + static_cast<std::ptrdiff_t>(i) + 3);
    };
    add(bald ? "Body_Bald" : most->first);
    // Triangles of the head and the bald part go to one part alone; the overlap below is between
    // the others.
    if (most->first == "Body_Head") continue;
    for (const auto& [name, share] : shares) {
      // The limit is 0.04 * 3 = 0.12, as the shares are sums over three corners. Weights of 0.05,
      // 0.05 and 0.03 make 0.13, and the triangle is added to this part too.
      if (name != most->first && name != "Body_Head" && share > kBelowEdges * 3) add(name);
    }
  }
  return parts;
}

void AvatarMaker::makeHead(MeshData skin) {
  // Comes before the decals are appended, since they bring coordinates for their own strip of the
  // texture.
  faceLayout_.addTo(skin);
  const DecalSheet face(source_.face, *figure_.shape("figure"), figure_.skeleton(), {0, 0.8f, 1, 0.2f});
  // Joined before the loop below, so that the decals' corners get a second set of coordinates too.
  append(skin, face.mesh, 1);
  // The second set lays both halves of the face over each other.
  for (std::size_t i = 0; i < skin.positions.size(); ++i) {
    const bool front = skin.normals[i].z > 0;
    // Corners 0.13 to the left or right of the middle both get 0.5; those that face sideways or
    // back get 0.
    const float across = front ? std::abs(skin.positions[i].x) / kHalfFace : 0;
    // Adds one entry for each corner, so the second set has to be empty before the loop.
    skin.uvs[1].emplace_back(across, (skin.positions[i].y - faceLayout_.area.y) / faceLayout_.area.height);
  }
  writeMesh("Head", std::move(skin), {"Face", "Face_Element"}, Fit::Skinned);
  const Pictures elements(
      128, face.paint,
      [](Vec2 uv) {
        // The decals' paint is placed by the picture's own coordinates and not by a view of the
        // body.
        return PaintPlace{uv, false, true};
      },
      figure_.finder());
  writeMaterial("Face_Element", "Face_Element", elements, {});
}

void AvatarMaker::makeSkinPictures() {
  constexpr int kSize = 512;
  const auto paint = [this](const AvatarSource::SkinPicture& picture, const std::vector<PaintLayer>& layers) {
    const ViewLayout& layout = picture.on == AvatarSource::Ground::Face ? faceLayout_ : bodyLayout_;
    const auto place = [&](Vec2 uv) {
      if (!picture.half) return layout.at(uv);
      // Covers one half of the face, as the head's second set of coordinates does: uv (0.5, 0.5)
      // is x 0.13 and, on the face, y 0.77 + 0.25 = 1.02.
      return PaintPlace{{uv.x * kHalfFace, layout.area.y + uv.y * layout.area.height}, false, true};
    };
    return Pictures(kSize, layers, place, figure_.finder());
  };
  for (const AvatarSource::SkinPicture& picture : source_.pictures) {
    writeMaterial(picture.name, picture.name, paint(picture, picture.paint), {kWhite, kWhite});  // until dressed
  }
  // Copies, because the ground is set to the face whatever the source says. Tattoos get a picture
  // but no material.
  for (AvatarSource::SkinPicture picture : source_.tattoos) {
    picture.on = AvatarSource::Ground::Face;
    writePicture(picture.name, paint(picture, inWhite(picture.paint)).details);
  }
}

// Bones, movements and states, with the bare figure to look at them.
void AvatarMaker::writeFigure(const MeshData& body) {
  engine::Model model;
  engine::ModelNode node;
  node.skin = figure_.skeleton().addTo(model);
  node.name = "Body";
  node.mesh = 0;
  model.nodes.push_back(node);
  model.materials.emplace_back();
  // A copy, as makeBody still divides the same mesh afterwards.
  model.meshes.push_back(std::make_shared<engine::Mesh>(body));
  model.clips = figure_.readClips(workshop_, figure_.folder() + "/movements");
  const std::string path = "models/" + figure_.name();
  workshop_.writeBuiltIn(path + ".animator.json", figure_.readAnimator(workshop_, model.clips));
  // Comes after bones, mesh and clips are all in the model, so that one call brings them to the
  // figure's size together.
  resize(model, figure_.size());
  workshop_.writeBuiltIn(path + ".glb", writeModel(model));
}

// --- what it wears and holds ---

void AvatarMaker::makePiece(const std::string& folder, const std::string& name) {
  NamedPiece source = readPiece(folder, name);
  const bool isMade = !source.made.mesh.positions.empty();
  // The qualifier is needed: inside the class the bare name would mean this method.
  if (!isMade) source.made = content::makePiece(source.piece, figure_.skeleton(), figure_.finder());
  writePiece(source);
}

// An artist's model takes the place of the shape; colours, looks and places can still be told beside it.
AvatarMaker::NamedPiece AvatarMaker::readPiece(const std::string& folder, const std::string& name) {
  NamedPiece result{name, figure_.folder() + "/" + folder + "/" + name, {}, Fit::Skinned, {}};
  if (hasSource(workshop_, result.file + ".json")) result.piece = readRecord<Piece>(workshop_, result.file + ".json");
  // Whatever its record says, a held thing doesn't bend with the bones.
  if (folder != "pieces") result.piece.rigid = true;
  if (hasSource(workshop_, result.file + ".glb")) {
    const std::string model = result.file + ".glb";
    ArtistsMesh read = readArtistsMesh(workshop_.read(model).value_or(""), figure_.skeleton(), figure_.size());
    if (!read.fault.empty()) workshop_.fault(model, read.fault);
    // A rigid piece drops the weights of its model, and a model without weights makes its piece
    // rigid even where the record doesn't say so.
    if (result.piece.rigid) read.mesh.weights.clear();
    result.piece.rigid = read.mesh.weights.empty();
    result.made = {std::move(read.mesh), {}};
    result.made.pictures.takeDetails(std::move(read.picture));
  }
  if (folder != "pieces") {
    // Tested first, because held things are rigid too and would otherwise count as OnBone.
    result.fit = Fit::Held;
  } else if (result.piece.rigid) {
    result.fit = Fit::OnBone;
  }
  return result;
}

void AvatarMaker::writePiece(NamedPiece& source) {
  auto& [name, file, piece, fit, made] = source;
  // Comes after the model's own picture, which readPiece has already handed over.
  made.pictures.takeDetails(artistsPicture(workshop_, file));
  // The mesh is moved away here, while the pictures are needed until the last look is written.
  writeMesh(name, std::move(made.mesh), {name}, fit);
  writeMaterial(name, name, made.pictures, piece.colors);
  // Worn pieces are done with a mesh and a material; held things also need an item for themselves
  // and for each look.
  if (fit != Fit::Held) return;
  writeItem(source, name);
  for (const Look& look : piece.looks) {
    // All looks name the same pictures and differ in their colours.
    writeMaterial(look.name, name, made.pictures, look.colors);
    writeItem(source, look.name);
  }
}

// The item has the look's name and material but the piece's mesh: "sword_red" shows the mesh
// "sword" with the material "sword_red".
void AvatarMaker::writeItem(const NamedPiece& source, const std::string& look) {
  engine::JsonWriter json;
  json.beginObject().member("name", std::string_view(look));
  if (!source.piece.tree.empty()) json.member("include", std::string_view(source.piece.tree));
  addRenderer(json, source.name, look);
  json.key("children").beginArray();
  for (const Spot& spot : source.piece.places) {
    // Scaled like the mesh in writeMesh, or the places would drift off it: 0.5 at size 1.8 is
    // written as 0.9.
    const Vec3 at = spot.at * figure_.size();
    json.beginObject().member("name", std::string_view(spot.name)).key("at");
    json.beginArray().value(at.x).value(at.y).value(at.z).endArray().endObject();
  }
  const std::string text = json.endArray().endObject().take();
  // The bag's previews look for them under the second name.
  for (const char* bundle : {"mmo/character/prefab", "mmo/character/template"}) {
    workshop_.writeToBundle(bundle, look + ".json", text);
  }
}

// --- files ---

void AvatarMaker::writeMesh(const std::string& name, MeshData mesh, const std::vector<std::string>& materials,
                            Fit fit) {
  if (const std::string fault = mesh.fault(); !fault.empty()) workshop_.fault(name, fault);
  engine::Model model;
  engine::ModelNode node;
  if (fit == Fit::Skinned || fit == Fit::OnBone) node.skin = figure_.skeleton().addTo(model);
  // The skeleton stays in the model, but the node isn't bound to it. A held thing gets no skeleton
  // at all.
  if (fit == Fit::OnBone) node.skin = -1;
  node.name = name;
  node.mesh = 0;
  auto& slots = model.materials.emplace_back();
  for (const std::string& material : materials) {
    // The slots carry nothing but names; what the materials look like is written by writeMaterial.
    slots.push_back(std::make_shared<engine::Material>());
    slots.back()->name = material;
  }
  model.meshes.push_back(std::make_shared<engine::Mesh>(std::move(mesh)));
  model.meshes[0]->name = name;
  model.nodes.push_back(node);
  resize(model, figure_.size());
  if (fit == Fit::OnBone) {
    // The client draws such meshes a hundred times as large as they are written.
    constexpr float kSmaller = 100;
    // The node's scale makes up for this within the file: a corner at 0.5 is stored as 0.005 and
    // drawn at 0.005 * 100.
    for (Vec3& position : model.meshes[0]->edit().positions) position /= kSmaller;
    model.nodes.back().scale = Vec3(kSmaller);
  }
  workshop_.writeToBundle(kMeshes, name + ".glb", writeModel(model));
}

void AvatarMaker::writeMaterial(const std::string& name, const std::string& pictures, const Pictures& from,
                                const std::vector<Color>& colors) {
  // Writes the picture and returns the path by which the material refers to it.
  const auto write = [this](const std::string& file, const engine::Image& image) {
    writePicture(file, image);
    return kTextures + ("/" + file);
  };
  // An empty path tells figureMaterial that there is no such picture, and no file is written for
  // it.
  const std::string details = from.hasDetails ? write(pictures, from.details) : "";
  const std::string channels = from.hasChannels ? write(pictures + "_Channels", from.channels) : "";
  workshop_.writeToBundle(kMaterials, name + ".json", figureMaterial(colors, details, channels));
}

void AvatarMaker::writePicture(const std::string& name, const engine::Image& image) {
  workshop_.writeToBundle(kTextures, name + ".png", engine::encodePng(image));
}

}  // namespace content
