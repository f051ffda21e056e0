#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/graphics/image.h"
#include "engine/graphics/mesh.h"

namespace engine {
struct Clip;
}

namespace content {

class Skeleton;

// What an artist drew in a program of their own, for a figure of ours: its bones may stand in another order and
// below objects of that program, as long as they have our names.

struct ArtistsMesh {
  engine::MeshData mesh;  // one sub-mesh in the figure's space; without weights where no bones move it
  engine::Image picture;  // of the first material that has one
  std::string fault;
};
ArtistsMesh readArtistsMesh(std::string_view file, const Skeleton& skeleton, float figureSize);

struct ArtistsClips {
  std::vector<std::shared_ptr<const engine::Clip>> clips;
  std::string fault;
};
ArtistsClips readArtistsClips(std::string_view file, const Skeleton& skeleton, float figureSize);

}  // namespace content
