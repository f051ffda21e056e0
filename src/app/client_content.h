#pragma once

#include <optional>
#include <string>

#include "engine/core/callbacks.h"
#include "tables/table_source.h"

namespace engine {
class World;
}

namespace client {

// Everything that scenes, pictures, sounds, texts and tables are read from: what comes with the client, and the bundles
// that it has loaded.
class ClientContent final : public TableSource {
 public:
  enum class Bundles { Downloaded, InFolder };  // in the folder: all there are, at once

  // The folder is the one that the content maker filled.
  ClientContent(engine::World& world, const std::string& folder, Bundles bundles);
  ~ClientContent() override;
  ClientContent(const ClientContent&) = delete;
  ClientContent& operator=(const ClientContent&) = delete;

  std::optional<std::string> LoadBundleText(const std::string& strBundle, const std::string& strAsset) override;
  std::optional<std::string> LoadBuiltInText(const std::string& strPath) override;

 private:
  // Copied by those who read: some of them outlive this object.
  struct Files {
    std::string folder;
    Bundles bundles;

    std::optional<std::string> readBuiltIn(const std::string& path) const;
    std::optional<std::string> readBundled(const std::string& path) const;
    std::optional<std::string> read(const std::string& path) const;
  };

  Files files_;
  engine::CallbackList<>::Id onLoaded_;
};

}  // namespace client
