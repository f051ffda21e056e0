#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/graphics/image.h"
#include "engine/render/assets.h"
#include "engine/render/model_draft.h"
#include "engine/render/picture_description.h"

namespace engine {

// What any thread can do of reading a picture.
struct PictureDraft {
  Image image;
  PictureDescription description;
  std::string fault;  // empty where all is well
  std::vector<Image> smaller;

  void makeSmaller();  // of a large picture: the device would take long
};
PictureDraft readPicture(const std::string& file, const std::string& bytes, const AssetSource& files);

// Enters what workers have read, under the name by which content asks for it. The rest is for the main thread only.
std::shared_ptr<const void> keepPicture(const std::string& path, PictureDraft picture);
std::shared_ptr<const void> keepModel(const std::string& path, ModelDraft model);
std::shared_ptr<const void> keptAsset(const std::string& path);  // a picture or model that has been read

// Once a frame: the device gets a share of the large pictures that workers have read. The first emoji, which stands on
// one page with all others, is then drawn without delay.
void sendKeptPictures();

struct AssetFiles {
  AssetSource ofAnyThread;
  AssetFinder ofMainThread;

  std::optional<std::string> read(const std::string& path) const;
};
const AssetFiles& assetFiles();

}  // namespace engine
