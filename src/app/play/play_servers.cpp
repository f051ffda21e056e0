/*
 * Decides which servers a start plays on. A host from the options is used as it is; otherwise
 * startHere() tries to run servers in this process, and if all their ports are taken the client
 * joins those already running on this machine. The result is the address of the server information
 * and the relay's host, which tell() passes on.
 */
#include "app/play/play_servers.h"

#include <cstdlib>
#include <string>
#include <vector>

#include "app/launch_options.h"
#include "engine/core/log.h"
#include "engine/files/files.h"
#include "engine/files/folders.h"
#include "net/web/url_define.h"
#include "peers/server/local_servers.h"

namespace client {
namespace {

using peers::LocalServers;

std::string infoFolder(const std::string& host) {
  const bool hasPort = host.find(':') != std::string::npos;
  return "http://" + host + (hasPort ? "" : ":" + std::to_string(LocalServers::Ports().web)) + "/cdn/";
}

}  // namespace

PlayServers::PlayServers(const LaunchOptions& options, const std::string& content) {
  // Has to come before startHere(), which hands this key to the servers.
  if (const char* key = std::getenv("VILLAGE_CIPHER_KEY")) URLDefine::g_strKey = key;
  if (!options.server.empty()) {
    host_ = options.server.substr(0, options.server.find(':'));
    serverInfo_ = infoFolder(options.server);
  } else if (startHere(content)) {
    serverInfo_ = own_->serverInfo();
  } else {
    engine::logInfo("Another client's servers run on this machine: this one joins them");
    serverInfo_ = infoFolder(host_);
  }
}

PlayServers::~PlayServers() = default;

bool PlayServers::startHere(const std::string& content) {
  const std::string folder = engine::Folders().data();
  engine::createFolder(folder);
  LocalServers::Setup setup{.content = content, .file = folder + "/accounts.db", .cipherKey = URLDefine::g_strKey};
  own_ = std::make_unique<LocalServers>(setup);
  if (!own_->hasStore()) {
    engine::logError("Without " + setup.file + " new accounts are kept until the end only");
    setup.file = ":memory:";
    own_ = std::make_unique<LocalServers>(setup);
  }
  if (own_->running()) return true;
  const std::vector<int> taken = own_->takenPorts();
  own_.reset();
  // All ports taken counts as another client's servers; only some taken means a different program,
  // and free ports are used instead.
  if (taken.size() == LocalServers::kPortCount) return false;
  engine::logWarning("Another program has port " + std::to_string(taken.front()) +
                     ": other clients on this machine can't join this one");
  setup.ports = LocalServers::kFreePorts;
  own_ = std::make_unique<LocalServers>(setup);
  return true;
}

void PlayServers::tell(engine::RelayClient& relay) const {
  relay.settings.address = host_;
  // Without servers of its own, the client keeps the port already in the relay's settings.
  if (own_) relay.settings.port = own_->ports().relay;
}

}  // namespace client
