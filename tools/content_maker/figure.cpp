#include <map>

#include "engine/graphics/image.h"
#include "engine/graphics/material.h"
#include "engine/render/model.h"
#include "engine/scene/description.h"
#include "tools/content_maker/content_maker.h"
#include "tools/content_maker/json_source.h"
#include "tools/content_maker/workshop.h"
#include "tools/modeller/mesh_parts.h"
#include "tools/modeller/model_writer.h"
#include "tools/modeller/piece.h"
#include "tools/modeller/surface.h"
#include "tools/modeller/view_layout.h"

namespace content {
namespace {

using engine::MeshData;
using engine::Vec3;

constexpr const char* kMeshes = "mmo/character/mesh";
constexpr const char* kMaterials = "mmo/character/material";
constexpr const char* kTextures = "mmo/character/texture";

struct NamedShape {
  static void describe(engine::Description& d) { d.field("name", &NamedShape::name).field("steps", &NamedShape::steps); }

  std::string name;
  std::vector<ShapeStep> steps;
};

// The avatar's body: what it is made of, its bones and its face.
struct FigureSource {
  static void describe(engine::Description& d) {
    d.field("shapes", &FigureSource::shapes).field("bones", &FigureSource::bones).field("soft", &FigureSource::soft);
    d.field("edge", &FigureSource::edge).field("face", &FigureSource::face).field("skin", &FigureSource::skin);
  }

  std::vector<NamedShape> shapes;
  std::vector<Bone> bones;
  std::vector<std::string> soft;  // bones that pull at the face
  float edge = 0.015f;
  std::vector<Decal> face;
  std::vector<PaintLayer> skin;
};

template <class Record>
Record readSource(Workshop& workshop, const std::string& file) {
  Record record;
  const engine::JsonDocument document = readJsonSource(workshop, file);
  checkNames(workshop, file, document.root(), engine::descriptionOf<Record>());
  if (document.root().exists()) engine::readJson(record, document.root(), file);
  return record;
}

class FigureMaker {
 public:
  FigureMaker(Workshop& workshop, const FigureSource& source)
      : workshop_(workshop), source_(source), skeleton_(source.bones) {
    const FindShape findShape = finder();
    for (const NamedShape& shape : source.shapes) {
      shapes_[shape.name] = std::make_shared<Shape>(shape.steps, findShape);
    }
  }

  void makeBody();
  void makePieces();

 private:
  FindShape finder() const {
    return [this](const std::string& name) {
      const auto found = shapes_.find(name);
      return found != shapes_.end() ? found->second : nullptr;
    };
  }

  void writeMesh(const std::string& name, MeshData mesh, const std::vector<std::string>& materials, bool rigid) {
    engine::Model model;
    const int skin = skeleton_.addTo(model);
    engine::ModelNode node;
    node.name = name;
    node.mesh = 0;
    node.skin = rigid ? -1 : skin;
    model.nodes.push_back(node);
    auto& slots = model.materials.emplace_back();
    for (const std::string& material : materials) {
      slots.push_back(std::make_shared<engine::Material>());
      slots.back()->name = material;
    }
    model.meshes.push_back(std::make_shared<engine::Mesh>(std::move(mesh)));
    model.meshes[0]->name = name;
    workshop_.writeToBundle(kMeshes, name + ".glb", writeModel(model));
  }

  // Bones and movements, with the bare figure to look at them.
  void writeFigure(const MeshData& body) {
    engine::Model model;
    engine::ModelNode node;
    node.skin = skeleton_.addTo(model);
    node.name = "Body";
    node.mesh = 0;
    model.nodes.push_back(node);
    model.materials.emplace_back();
    model.meshes.push_back(std::make_shared<engine::Mesh>(body));
    workshop_.writeBuiltIn("models/avatar.glb", writeModel(model));
  }

  void writeMaterial(const std::string& name, const Pictures* pictures) {
    engine::JsonWriter json;
    json.beginObject().member("shader", "MMO/Character/Part");
    const auto addTexture = [&](bool wanted, const char* property, const std::string& file, const engine::Image& image) {
      if (!wanted) return;
      json.member(property, std::string_view(std::string(kTextures) + "/" + file));
      workshop_.writeToBundle(kTextures, file + ".png", engine::encodePng(image));
    };
    if (pictures != nullptr) {
      addTexture(pictures->hasDetails, "_MainTex", name, pictures->details);
      addTexture(pictures->hasChannels, "_ChannelTex", name + "_Channels", pictures->channels);
    }
    workshop_.writeToBundle(kMaterials, name + ".json", json.endObject().take());
  }

  Workshop& workshop_;
  const FigureSource& source_;
  Skeleton skeleton_;
  std::map<std::string, std::shared_ptr<const Shape>> shapes_;
};

void FigureMaker::makeBody() {
  MeshData all = surfaceOf(*shapes_.at("figure"), source_.edge);
  skeleton_.addWeights(all, {{}, source_.soft});
  std::map<std::string, std::vector<std::uint32_t>> parts;
  const std::vector<std::uint32_t>& indices = all.subMeshes[0];
  for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
    std::map<std::string, float> shares;
    Vec3 center(0);
    for (std::size_t k = i; k < i + 3; ++k) {
      const engine::BoneWeights& weights = all.weights[indices[k]];
      for (std::size_t n = 0; n < 4; ++n) {
        const std::string& part = skeleton_.bones()[weights.bones[n]].part;
        shares[part.empty() ? "Body_Head" : part] += weights.weights[n];
      }
      center += all.positions[indices[k]] / 3.0f;
    }
    std::string part = std::max_element(shares.begin(), shares.end(), [](const auto& a, const auto& b) {
                         return a.second < b.second;
                       })->first;
    if (part == "Body_Head" && shapes_.at("scalp")->distance(center) < 0) part = "Body_Bald";
    for (std::size_t k = i; k < i + 3; ++k) parts[part].push_back(indices[k]);
  }

  writeFigure(all);
  ViewLayout bodyLayout, headLayout;
  bodyLayout.area = {-0.42f, 0, 0.84f, 1.3f};
  headLayout.area = {-0.26f, 0.78f, 0.52f, 0.5f};
  headLayout.region = {0, 0, 1, 0.8f};
  headLayout.frontShare = 0.7f;
  for (const auto& [name, own] : parts) {
    MeshData mesh = partOf(all, own);
    if (name != "Body_Head") {
      bodyLayout.addTo(mesh);
      writeMesh(name, std::move(mesh), {"Skin"}, false);
      continue;
    }
    headLayout.addTo(mesh);
    DecalSheet face(source_.face, *shapes_.at("figure"), skeleton_, {0, 0.8f, 1, 0.2f});
    append(mesh, face.mesh, 1);
    writeMesh("Head", std::move(mesh), {"Face", "Face_Element"}, false);
    const Pictures skin(256, source_.skin, [&](engine::Vec2 uv) { return headLayout.at(uv); }, finder());
    const Pictures elements(128, face.paint, [](engine::Vec2 uv) { return PaintPlace{uv, false, true}; }, finder());
    writeMaterial("Face", &skin);
    writeMaterial("Face_Element", &elements);
  }
  writeMaterial("InnerUpper_001", nullptr);
  writeMaterial("InnerLower_001", nullptr);
}

void FigureMaker::makePieces() {
  for (const std::string& file : workshop_.list("figure/pieces", "*.json")) {
    const std::string name = file.substr(0, file.rfind('.'));
    const Piece piece = readSource<Piece>(workshop_, "figure/pieces/" + file);
    MadePiece made = makePiece(piece, skeleton_, finder());
    writeMesh(name, std::move(made.mesh), {name}, piece.rigid);
    writeMaterial(name, &made.pictures);
  }
}

}  // namespace

void makeFigure(Workshop& workshop) {
  const auto source = readSource<FigureSource>(workshop, "figure/figure.json");
  FigureMaker maker(workshop, source);
  maker.makeBody();
  maker.makePieces();
}

}  // namespace content
