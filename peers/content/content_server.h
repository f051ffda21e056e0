#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/net/http_server.h"

namespace peers {

class Store;

// The content server: answers the requests below "/cdn/" with what the content maker has published,
// with uploaded portraits and with a few small pages.
class ContentServer {
 public:
  ContentServer(Store& store, std::string content) : store_(store), published_(std::move(content) + "/published/") {}

  engine::HttpServer::Reply answer(const engine::HttpServer::Request& request);

  // The files with the first text in their path, but without the second, that were asked for more than once.
  std::vector<std::string> askedAgain(std::string_view part, std::string_view without) const;

  // A value of the server information that isn't as the content maker wrote it: a port, or what a test wants.
  void setServerInfo(const std::string& name, const std::string& value) { changes_[name] = value; }
  void emptyServerInfo(bool empty) { empty_ = empty; }  // the archive comes without its file

 private:
  std::string serverInfo(std::string_view host) const;
  std::optional<std::string> communityPage(std::string_view query) const;

  Store& store_;
  std::string published_;
  std::map<std::string, std::string> changes_;
  std::map<std::string, int> asked_;  // by path
  bool empty_ = false;
};

}  // namespace peers
