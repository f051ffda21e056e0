#pragma once

#include <gtest/gtest.h>
#include <unistd.h>

#include <map>
#include <mutex>
#include <string>
#include <vector>

#include "engine/data/hash.h"
#include "engine/data/zip.h"
#include "engine/files/files.h"
#include "engine/files/folders.h"
#include "engine/files/preferences.h"
#include "engine/net/http.h"
#include "engine/net/http_server.h"
#include "engine/scene/world.h"
#include "foundation/client_front.h"
#include "shell/bundles/asset_bundle_manager.h"
#include "shell/bundles/bundle_manager.h"
#include "tests/until.h"

namespace client {

// A content server whose files a test sets, and a client with a disk and preferences of its own.
class ContentTest : public testing::Test, protected ClientFront {
 protected:
  ContentTest() {
    engine::removeFolder(folders.cache());
    startAgain();
  }
  ~ContentTest() override { engine::removeFolder(folders.cache()); }

  // As a new start of the client with what is on its disk.
  void startAgain() {
    BundleManager::Reset();
    BundleManager::ms_strURL = server.address();
    BundleManager::ms_strInfoPathGlobal = BundleManager::ms_strInfoPath = server.address() + "/info.xml";
  }

  // --- the server ---
  static constexpr const char* kFolder = "/AssetBundles/112/Android/";

  void serve(const std::string& path, std::string bytes) {
    const std::lock_guard lock(mutex);
    files[path] = std::move(bytes);
  }
  void serveBundle(const std::string& name, const std::string& file, const std::string& text) {
    const std::string archive = *engine::writeZip({{file, text}});
    manifest.dicHash[name] = engine::contentHash(archive);
    serve(kFolder + name, archive);
    serve(std::string(kFolder) + "Android", *engine::writeZip({{AssetBundleManifest::kFile, manifest.Write()}}));
  }
  void setDown(bool isDown) {
    const std::lock_guard lock(mutex);
    down = isDown;
  }
  // What was asked for since the last call, by its last name.
  std::string asked() {
    const std::lock_guard lock(mutex);
    return std::exchange(requests, {});
  }
  void answer(const engine::HttpServer::Request& request, const engine::HttpServer::Respond& respond) {
    const std::lock_guard lock(mutex);
    requests += request.path.substr(request.path.rfind('/') + 1) + " ";
    const auto file = files.find(request.path);
    const bool found = !down && file != files.end();
    respond({found ? 200 : down ? 503 : 404, found ? file->second : "", {}, {}});
  }

  // --- the client's frames ---
  template <class Condition>
  bool waitFor(Condition condition) {
    return happens(condition, [this] {
      engine::HttpClient::deliver();
      world.step(0.05f, 0);
    });
  }

  // --- what the player sees ---
  bool OpenDialogPopup(const std::string&, const std::string&, const CommonCallBack& ok) override {
    ++dialogs;
    press = ok;
    return true;
  }

  engine::Folders folders{engine::Folders::below(testing::TempDir() + "content_test_" + std::to_string(::getpid()))};
  engine::Preferences preferences;
  engine::World world{engine::Clock::Source::Manual};
  engine::HttpClient client;
  std::mutex mutex;
  std::map<std::string, std::string> files;
  AssetBundleManifest manifest;
  std::string requests;
  bool down = false;
  int dialogs = 0;
  CommonCallBack press;  // the button of the newest dialog
  engine::HttpServer server{0, [this](const auto& request, const auto& respond) { answer(request, respond); }};
};

}  // namespace client
