#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "tools/modeller/piece.h"
#include "tools/modeller/view_layout.h"

namespace engine {
struct Clip;
}

namespace content {

class Workshop;
struct Movement;

// The avatar's body as content writes it: what it is made of, its bones, its face and what is painted on it.
struct FigureSource {
  struct NamedShape {
    static void describe(engine::Description& d);
    std::string name;
    std::vector<ShapeStep> steps;
  };
  enum class Ground { Body, Face };
  struct SkinPicture {
    static void describe(engine::Description& d);
    std::string name;
    Ground on{};
    bool half = false;  // painted once for both halves of the face
    std::vector<PaintLayer> paint;
  };
  static void describe(engine::Description& d);

  float size = 1;
  std::vector<NamedShape> shapes;
  std::vector<Bone> bones;
  std::vector<std::string> soft;  // bones that pull at the face
  float edge = 0.015f;
  std::vector<Decal> face;
  std::vector<SkinPicture> pictures;  // materials
  std::vector<SkinPicture> tattoos;   // masks for the face
};
const std::array<const char*, 2>& enumNames(FigureSource::Ground);

// Makes the avatar's meshes, materials and pictures.
class FigureMaker {
 public:
  FigureMaker(Workshop& workshop, const FigureSource& source);

  void makeBody(const std::vector<Movement>& movements);
  void addCloth(const std::string& name, Piece piece);
  void addItem(const std::string& name, Piece piece);
  void addFish(const std::string& name, Piece piece);  // its nose to the right
  void makePieces();  // all that were added, at the same time

 private:
  FindShape finder() const;
  std::map<std::string, std::vector<std::uint32_t>> divideBody(const engine::MeshData& body) const;
  void makeHead(engine::MeshData skin);
  void makeSkinPictures();
  void writeFigure(const engine::MeshData& body, const std::vector<Movement>& movements);

  enum class Fit { Skinned, OnBone, Held, Fish };
  struct NamedPiece {
    std::string name;
    Piece piece;
    Fit fit;
  };
  void writePiece(const NamedPiece& source, MadePiece made);
  void writeItem(const NamedPiece& source, const std::string& look);
  void writeFish(const std::string& name, float belly);
  void writeMesh(const std::string& name, engine::MeshData mesh, const std::vector<std::string>& materials, Fit fit);
  void writeMaterial(const std::string& name, const std::string& pictures, const Pictures& from,
                     const std::vector<engine::Color>& colors);
  void writePicture(const std::string& name, const engine::Image& image);

  Workshop& workshop_;
  const FigureSource& source_;
  Skeleton skeleton_;
  std::map<std::string, std::shared_ptr<const Shape>> shapes_;
  ViewLayout bodyLayout_, faceLayout_;
  std::vector<NamedPiece> pieces_;
};

}  // namespace content
