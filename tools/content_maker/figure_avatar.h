#pragma once

#include <array>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "tools/content_maker/figure.h"
#include "tools/modeller/piece.h"
#include "tools/modeller/view_layout.h"

namespace content {

// The avatar's body as content writes it: besides what all figures have, its face and what is painted on its skin.
struct AvatarSource : FigureSource {
  enum class Ground { Body, Face };
  struct SkinPicture {
    static void describe(engine::Description& d);
    std::string name;
    Ground on{};
    bool half = false;  // painted once for both halves of the face
    std::vector<PaintLayer> paint;
  };
  struct PartEnd {
    static void describe(engine::Description& d);
    std::string part;
    engine::Vec3 at{0}, toward{0, 1, 0};  // on the right side; the left one is alike
  };
  static void describe(engine::Description& d);

  std::vector<PartEnd> ends;      // where parts of the body end, in straight lines
  std::vector<std::string> soft;  // bones that pull at the face
  float edge = 0.015f;
  std::vector<Decal> face;
  std::vector<SkinPicture> pictures;  // materials
  std::vector<SkinPicture> tattoos;   // masks for the face
};
const std::array<const char*, 2>& enumNames(AvatarSource::Ground);

// Makes the meshes, materials and pictures of the one figure that is dressed piece by piece.
class AvatarMaker {
 public:
  AvatarMaker(Workshop& workshop, const Figure& figure, const AvatarSource& source);

  void makeBody();
  void makePiece(const std::string& folder, const std::string& name);  // a cloth or a held thing

 private:
  void refineAtSoftBones(engine::MeshData& body) const;
  std::map<std::string, std::vector<std::uint32_t>> divideBody(const engine::MeshData& body) const;
  void makeHead(engine::MeshData skin);
  void makeSkinPictures();
  void writeFigure(const engine::MeshData& body);

  enum class Fit { Skinned, OnBone, Held };
  struct NamedPiece {
    std::string name;
    std::string file;  // without its ending
    Piece piece;
    Fit fit;
    MadePiece made;
  };
  NamedPiece readPiece(const std::string& folder, const std::string& name);
  void writePiece(NamedPiece& source);
  void writeItem(const NamedPiece& source, const std::string& look);
  void writeMesh(const std::string& name, engine::MeshData mesh, const std::vector<std::string>& materials, Fit fit);
  void writeMaterial(const std::string& name, const std::string& pictures, const Pictures& from,
                     const std::vector<engine::Color>& colors);
  void writePicture(const std::string& name, const engine::Image& image);

  Workshop& workshop_;
  const Figure& figure_;
  const AvatarSource& source_;
  ViewLayout bodyLayout_, faceLayout_;
};

}  // namespace content
