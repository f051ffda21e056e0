/*
 * Turns the shapes and bones of a figure's source into meshes, materials, pictures and the JSON
 * files of items and fish. The constructor builds the named shapes, which later steps look up
 * through finder(). makeBody() makes one weighted surface, writes it whole with the movements, and
 * only then cuts it into parts. Pieces take another way: the add methods just queue them with a
 * kind of fit, and makePieces() computes them in threads and writes them in turn. Until a file is
 * written, everything is in the units of the source; source_.size is applied last.
 */
#include "tools/content_maker/figure_maker.h"

#include <algorithm>
#include <cmath>
#include <future>

#include "engine/data/json.h"
#include "engine/graphics/material.h"
#include "engine/render/model.h"
#include "engine/scene/description.h"
#include "tools/content_maker/workshop.h"
#include "tools/modeller/mesh_parts.h"
#include "tools/modeller/model_writer.h"
#include "tools/modeller/movement.h"
#include "tools/modeller/resize.h"
#include "tools/modeller/surface.h"

namespace content {

using engine::Color;
using engine::MeshData;
using engine::Vec2;
using engine::Vec3;

void FigureSource::NamedShape::describe(engine::Description& d) {
  d.field("name", &NamedShape::name).field("steps", &NamedShape::steps);
}

void FigureSource::SkinPicture::describe(engine::Description& d) {
  d.field("name", &SkinPicture::name).field("on", &SkinPicture::on);
  d.field("half", &SkinPicture::half).field("paint", &SkinPicture::paint);
}

void FigureSource::describe(engine::Description& d) {
  d.field("size", &FigureSource::size).field("shapes", &FigureSource::shapes).field("bones", &FigureSource::bones);
  d.field("soft", &FigureSource::soft).field("edge", &FigureSource::edge).field("face", &FigureSource::face);
  d.field("pictures", &FigureSource::pictures).field("tattoos", &FigureSource::tattoos);
}

// The order follows the enumerators of Ground, so index 0 is Body and index 1 is Face.
const std::array<const char*, 2>& enumNames(FigureSource::Ground) {
  static constexpr std::array<const char*, 2> kNames{"Body", "Face"};
  return kNames;
}

namespace {

constexpr const char* kMeshes = "mmo/character/mesh";
constexpr const char* kMaterials = "mmo/character/material";
constexpr const char* kTextures = "mmo/character/texture";
constexpr const char* kFish = "mmo/fish";
constexpr Color kWhite{1, 1, 1, 1};
constexpr float kHalfFace = 0.26f;  // width of one half of the face's picture

// The tone of a colour that lies in the shade: darker, and a little warmer.
Color shadeOf(const Color& color) { return {color.r * 0.8f, color.g * 0.72f, color.b * 0.76f, color.a}; }

// Expects an open JSON object and leaves it open, so the caller can add members and has to close
// it.
void addRenderer(engine::JsonWriter& json, const std::string& mesh, const std::string& material) {
  json.key("MeshRenderer").beginObject().member("mesh", std::string_view(kMeshes + ("/" + mesh)));
  json.key("materials").beginArray().value(kMaterials + ("/" + material)).endArray().endObject();
}

// Takes the layers by value, so resetting their colours leaves the source's own layers as they
// are.
std::vector<PaintLayer> inWhite(std::vector<PaintLayer> layers) {
  for (PaintLayer& layer : layers) layer.color = {};
  return layers;
}

}  // namespace

// Keeps references to the workshop and the source, so both must outlive the maker.
FigureMaker::FigureMaker(Workshop& workshop, const FigureSource& source)
    : workshop_(workshop), source_(source), skeleton_(source.bones) {
  // Shapes are stored one by one, so while one is being built, finder() knows only those listed
  // before it. A shape with a missing part is reported and stored all the same, and of two with
  // one name the later replaces the earlier.
  for (const FigureSource::NamedShape& shape : source.shapes) {
    auto made = std::make_shared<Shape>(shape.steps, finder());
    if (!made->missing().empty()) workshop.fault("figure.json " + shape.name, "there is no shape " + made->missing());
    shapes_[shape.name] = std::move(made);
  }
  bodyLayout_.area = {-0.42f, 0, 0.84f, 0.9f};
  // The face's area spans -0.26 to 0.26 across and 0.77 to 1.27 in height. makeHead() and
  // makeSkinPictures() both reckon with these values.
  faceLayout_.area = {-kHalfFace, 0.77f, 2 * kHalfFace, 0.5f};
  // The skin takes 0 to 0.8 of the picture's height. makeHead() gives the rest, 0.8 to 1, to the
  // decals, so the two numbers belong together.
  faceLayout_.region = {0, 0, 1, 0.8f};
  faceLayout_.frontShare = 0.7f;
}

FindShape FigureMaker::finder() const {
  // The lookup happens when the function is called and goes through this maker, so it must not
  // outlive it. An unknown name gives null. Threads of makePieces() call it at the same time,
  // which works because shapes_ is only read after the constructor.
  return [this](const std::string& name) {
    const auto found = shapes_.find(name);
    return found != shapes_.end() ? found->second : nullptr;
  };
}

// --- the body ---

void FigureMaker::makeBody(const std::vector<Movement>& movements) {
  // Without both shapes no body is made: the first gives the surface, and divideBody() tests
  // against the second with at(), which throws for a missing name.
  if (!shapes_.contains("figure") || !shapes_.contains("scalp")) return;
  MeshData body = surfaceOf(*shapes_.at("figure"), source_.edge);
  // The weights are set before the body is cut, because divideBody() chooses parts by them and
  // both sides of a cut should move alike.
  skeleton_.addWeights(body, {{}, source_.soft});
  writeFigure(body, movements);
  for (const auto& [name, indices] : divideBody(body)) {
    MeshData part = partOf(body, indices);
    if (name == "Body_Head") {
      makeHead(std::move(part));
    } else {
      // All parts but the head, the bald one included, take their texture coordinates from one
      // layout and share one material.
      bodyLayout_.addTo(part);
      writeMesh(name, std::move(part), {"InnerUpper_001"}, Fit::Skinned);
    }
  }
  makeSkinPictures();
}

// A triangle belongs to the part whose bones move it most.
std::map<std::string, std::vector<std::uint32_t>> FigureMaker::divideBody(const MeshData& body) const {
  std::map<std::string, std::vector<std::uint32_t>> parts;
  const std::vector<std::uint32_t>& indices = body.subMeshes[0];
  for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
    // Adds up the weights of the three corners for each part. Corners with 0.6, 0.5 and 0.3 for an
    // arm and 0.4, 0.5 and 0.7 for the chest give 1.4 against 1.6, so the chest gets the triangle.
    // Bones without a part count towards the head.
    std::map<std::string, float> shares;
    Vec3 center(0);
    for (std::size_t k = i; k < i + 3; ++k) {
      const engine::BoneWeights& weights = body.weights[indices[k]];
      for (std::size_t n = 0; n < weights.bones.size(); ++n) {
        const std::string& part = skeleton_.bones()[weights.bones[n]].part;
        shares[part.empty() ? "Body_Head" : part] += weights.weights[n];
      }
      center += body.positions[indices[k]] / 3.0f;
    }
    // On a tie the part whose name sorts first wins, since max_element keeps the first of equals
    // and the map is sorted.
    const auto most = std::max_element(shares.begin(), shares.end(),
                                       [](const auto& a, const auto& b) { return a.second < b.second; });
    // A distance below zero means that the middle of the triangle lies inside the scalp. Whole
    // triangles change sides, so the border runs along their edges.
    const bool bald = most->first == "Body_Head" && shapes_.at("scalp")->distance(center) < 0;
    auto& part = parts[bald ? "Body_Bald" : most->first];
    part.insert(part.end(), indices.begin() + static_cast<std::ptrdiff_t>(i),
                indices.begin() + static_cast<std::ptrdiff_t>(i) + 3);
  }
  return parts;
}

void FigureMaker::makeHead(MeshData skin) {
  // The skin is laid out before the decals are appended, so this layout doesn't touch the decals'
  // own coordinates.
  faceLayout_.addTo(skin);
  const DecalSheet face(source_.face, *shapes_.at("figure"), skeleton_, {0, 0.8f, 1, 0.2f});
  // Index 1 matches Face_Element, the second material named for the mesh below.
  append(skin, face.mesh, 1);
  // The second set lays both halves of the face over each other.
  for (std::size_t i = 0; i < skin.positions.size(); ++i) {
    // Left and right share coordinates because of abs(): x of -0.13 and 0.13 both give 0.5 across,
    // and a height of 1.02 gives 0.5 upwards. Vertices that face backwards all get 0 across. One
    // entry is added per vertex, decals included, so the set has to be empty before.
    const bool front = skin.normals[i].z > 0;
    const float across = front ? std::abs(skin.positions[i].x) / kHalfFace : 0;
    skin.uvs[1].emplace_back(across, (skin.positions[i].y - faceLayout_.area.y) / faceLayout_.area.height);
  }
  writeMesh("Head", std::move(skin), {"Face", "Face_Element"}, Fit::Skinned);
  const Pictures elements(128, face.paint, [](Vec2 uv) { return PaintPlace{uv, false, true}; }, finder());
  writeMaterial("Face_Element", "Face_Element", elements, {});
}

void FigureMaker::makeSkinPictures() {
  constexpr int kSize = 512;
  const auto paint = [this](const FigureSource::SkinPicture& picture, const std::vector<PaintLayer>& layers) {
    const ViewLayout& layout = picture.on == FigureSource::Ground::Face ? faceLayout_ : bodyLayout_;
    const auto place = [&](Vec2 uv) {
      if (!picture.half) return layout.at(uv);
      // The reverse of the second texture set in makeHead(): 0.5, 0.5 in the picture becomes x
      // 0.13 and height 1.02 on the figure.
      return PaintPlace{{uv.x * kHalfFace, layout.area.y + uv.y * layout.area.height}, false, true};
    };
    return Pictures(kSize, layers, place, finder());
  };
  for (const FigureSource::SkinPicture& picture : source_.pictures) {
    writeMaterial(picture.name, picture.name, paint(picture, picture.paint), {kWhite, kWhite});  // until dressed
  }
  // Copied, not referenced, because the ground is set to the face whatever the source says.
  // Tattoos get a picture but no material.
  for (FigureSource::SkinPicture picture : source_.tattoos) {
    picture.on = FigureSource::Ground::Face;
    writePicture(picture.name, paint(picture, inWhite(picture.paint)).details);
  }
}

// Bones and movements, with the bare figure to look at them.
void FigureMaker::writeFigure(const MeshData& body, const std::vector<Movement>& movements) {
  engine::Model model;
  engine::ModelNode node;
  node.skin = skeleton_.addTo(model);
  node.name = "Body";
  node.mesh = 0;
  model.nodes.push_back(node);
  model.materials.emplace_back();
  // The mesh gets a copy, since makeBody() still has to divide this body.
  model.meshes.push_back(std::make_shared<engine::Mesh>(body));
  for (const Movement& movement : movements) model.clips.push_back(clipOf(movement, skeleton_));
  // Comes after mesh, bones and clips are in the model, so that they are resized together.
  resize(model, source_.size);
  workshop_.writeBuiltIn("models/avatar.glb", writeModel(model));
}

// --- what it wears and holds ---

void FigureMaker::addCloth(const std::string& name, Piece piece) {
  const Fit fit = piece.rigid ? Fit::OnBone : Fit::Skinned;
  pieces_.push_back({name, std::move(piece), fit});
}

// Held things and fish are made rigid whatever their source says; only cloth may be either.
void FigureMaker::addItem(const std::string& name, Piece piece) {
  piece.rigid = true;
  pieces_.push_back({name, std::move(piece), Fit::Held});
}

void FigureMaker::addFish(const std::string& name, Piece piece) {
  piece.rigid = true;
  pieces_.push_back({name, std::move(piece), Fit::Fish});
}

void FigureMaker::makePieces() {
  std::vector<std::future<MadePiece>> making;
  for (const NamedPiece& source : pieces_) {
    // Each thread refers to its element of pieces_, so nothing may be added to the list until all
    // results are in.
    making.push_back(std::async(std::launch::async, [&] { return makePiece(source.piece, skeleton_, finder()); }));
  }
  // Results are collected in the order of adding, and only this thread writes files. An exception
  // from a piece comes out of get() here.
  for (std::size_t i = 0; i < pieces_.size(); ++i) writePiece(pieces_[i], making[i].get());
}

void FigureMaker::writePiece(const NamedPiece& source, MadePiece made) {
  const auto& [name, piece, fit] = source;
  // Measured now, because the mesh is moved away in the next step.
  const float lowest = made.mesh.bounds().min.y;
  writeMesh(name, std::move(made.mesh), {name}, fit);
  writeMaterial(name, name, made.pictures, piece.colors);
  // The bounds are in the source's units, hence the factor. A lowest point of -0.1 at size 2 lifts
  // the fish by 0.2, so that its belly rests at zero.
  if (fit == Fit::Fish) return writeFish(name, -lowest * source_.size);
  if (fit != Fit::Held) return;
  writeItem(source, name);
  // Looks differ in colours only: each gets its own material and item file but uses the mesh and
  // pictures of the first.
  for (const Look& look : piece.looks) {
    writeMaterial(look.name, name, made.pictures, look.colors);
    writeItem(source, look.name);
  }
}

void FigureMaker::writeItem(const NamedPiece& source, const std::string& look) {
  engine::JsonWriter json;
  json.beginObject().member("name", std::string_view(look));
  addRenderer(json, source.name, look);
  json.key("children").beginArray();
  for (const Spot& spot : source.piece.places) {
    // Spots are written as plain numbers that no resize() reaches, so they are scaled by hand.
    const Vec3 at = spot.at * source_.size;
    json.beginObject().member("name", std::string_view(spot.name)).key("at");
    json.beginArray().value(at.x).value(at.y).value(at.z).endArray().endObject();
  }
  const std::string text = json.endArray().endObject().take();
  // The bag's previews look for them under the second name.
  for (const char* bundle : {"mmo/character/prefab", "mmo/character/template"}) {
    workshop_.writeToBundle(bundle, look + ".json", text);
  }
}

// Lies on the hand that holds it, which sizes the first child; that one moves the body below it.
void FigureMaker::writeFish(const std::string& name, float belly) {
  engine::JsonWriter json;
  json.beginObject().member("name", std::string_view(name)).key("children").beginArray();
  json.beginObject().member("name", "Fish").key("ClipPlayer").beginObject();
  // The player sits on the child named Fish, above the body, so the clips don't overwrite the lift
  // and turn given to the body below.
  json.key("clips").beginArray().value(kFish + std::string("/moves")).endArray().member("playsAtStart", false).endObject();
  json.key("children").beginArray().beginObject().member("name", "Body");
  json.key("at").beginArray().value(0).value(belly).value(0).endArray();
  // Fish are modelled with the nose to the right; a quarter turn about the upright axis lines them
  // up with z.
  json.key("turn").beginArray().value(0).value(-90).value(0).endArray();
  addRenderer(json, name, name);
  json.endObject().endArray().endObject().endArray().endObject();
  workshop_.writeToBundle(kFish, name + ".json", json.take());
}

// --- files ---

void FigureMaker::writeMesh(const std::string& name, MeshData mesh, const std::vector<std::string>& materials,
                            Fit fit) {
  // A faulty mesh is reported, and is written nevertheless.
  if (const std::string fault = mesh.fault(); !fault.empty()) workshop_.fault(name, fault);
  engine::Model model;
  engine::ModelNode node;
  // Cloth that hangs on a bone still needs the skeleton in its file, but its mesh must not be bent
  // by it, so the skin is taken off again. Held things and fish carry no bones.
  if (fit == Fit::Skinned || fit == Fit::OnBone) node.skin = skeleton_.addTo(model);
  if (fit == Fit::OnBone) node.skin = -1;
  node.name = name;
  node.mesh = 0;
  auto& slots = model.materials.emplace_back();
  // These materials carry names only; their contents come from writeMaterial(). The order of names
  // is the order of the mesh's parts.
  for (const std::string& material : materials) {
    slots.push_back(std::make_shared<engine::Material>());
    slots.back()->name = material;
  }
  model.meshes.push_back(std::make_shared<engine::Mesh>(std::move(mesh)));
  model.meshes[0]->name = name;
  model.nodes.push_back(node);
  resize(model, source_.size);
  if (fit == Fit::OnBone) {
    // The client draws such meshes a hundred times as large as they are written.
    constexpr float kSmaller = 100;
    // The node's scale makes up for the division: 0.5 is written as 0.005 and drawn at 100 times
    // that.
    for (Vec3& position : model.meshes[0]->edit().positions) position /= kSmaller;
    model.nodes.back().scale = Vec3(kSmaller);
  }
  workshop_.writeToBundle(kMeshes, name + ".glb", writeModel(model));
}

void FigureMaker::writeMaterial(const std::string& name, const std::string& pictures, const Pictures& from,
                                const std::vector<Color>& colors) {
  engine::JsonWriter json;
  json.beginObject().member("shader", "MMO/Character/Part");
  const auto addPicture = [&](const char* property, const std::string& file, const engine::Image& image) {
    json.member(property, std::string_view(kTextures + ("/" + file)));
    writePicture(file, image);
  };
  // The pictures have a name of their own, because several looks may share them. A kind that the
  // painting didn't use gets neither an entry nor a file.
  if (from.hasDetails) addPicture("_MainTex", pictures, from.details);
  if (from.hasChannels) addPicture("_ChannelTex", pictures + "_Channels", from.channels);
  for (std::size_t i = 0; i < colors.size(); ++i) {
    const std::string property = "_Color" + std::to_string(i);
    json.member(property + "Base", std::string_view("#" + engine::colorText(colors[i])));
    json.member(property + "Shadow", std::string_view("#" + engine::colorText(shadeOf(colors[i]))));
  }
  workshop_.writeToBundle(kMaterials, name + ".json", json.endObject().take());
}

void FigureMaker::writePicture(const std::string& name, const engine::Image& image) {
  workshop_.writeToBundle(kTextures, name + ".png", engine::encodePng(image));
}

}  // namespace content
