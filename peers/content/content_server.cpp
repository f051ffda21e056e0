/*
 * Answers content requests from several sources. The path's beginning decides: the server
 * information is packed anew for each request, portraits come from the database, workbook pictures
 * are drawn, and the rest is read from the published folder. What isn't found gives a 404, except
 * for web pages, which get a plain substitute. Each request is also counted by its path, and
 * askedAgain() reads these counts.
 */
#include "peers/content/content_server.h"

#include <optional>
#include <utility>

#include "engine/core/text.h"
#include "engine/data/zip.h"
#include "engine/files/files.h"
#include "net/web/url_define.h"
#include "peers/content/quiz_picture.h"
#include "peers/store/store.h"

namespace peers {
namespace {

using engine::HttpServer;

// The content maker writes this address wherever the client is told to turn to the web or the content server.
constexpr const char* kUsualHost = "127.0.0.1:8080";

void replaceValue(std::string& xml, const std::string& name, const std::string& value) {
  // The space in front keeps a longer name with the same ending from matching: "port" doesn't hit
  // webport="80". Only the first match changes, and without one the text stays as it is.
  const std::string start = " " + name + "=\"";
  const std::size_t from = xml.find(start);
  if (from == std::string::npos) return;
  const std::size_t begin = from + start.size();
  xml.replace(begin, xml.find('"', begin) - begin, value);
}

// Where nobody has written a page: one that only shows that it was found, with a link so that there is a way back.
std::string pageFor(std::string_view path) {
  std::string name;
  for (const char c : path) name += std::isalnum(static_cast<unsigned char>(c)) || c == '/' || c == '.' ? c : ' ';
  return "<!DOCTYPE html><html><head><meta charset=\"utf-8\"><title>Village</title></head><body><h1>" + name +
         "</h1><p><a href=\"next.html\">Next page</a></p></body></html>";
}

HttpServer::Reply found(std::optional<std::string> bytes) {
  // Only a missing value is a 404. An empty file is still found.
  if (!bytes) return {404, {}, {}, {}};
  return {200, std::move(*bytes), {}, {}};
}

}  // namespace

std::vector<std::string> ContentServer::askedAgain(std::string_view part, std::string_view without) const {
  std::vector<std::string> found;
  for (const auto& [path, times] : asked_) {
    const bool meant = path.find(part) != std::string::npos;
    // An empty text is part of every path, so without this check it would leave out all of them.
    const bool excepted = !without.empty() && path.find(without) != std::string::npos;
    if (times > 1 && meant && !excepted) found.push_back(path);
  }
  return found;
}

HttpServer::Reply ContentServer::answer(const HttpServer::Request& request) {
  // Counts before the look-up, so requests that end in a 404 count too. The key is the full path,
  // with "/cdn/".
  ++asked_[request.path];
  // Cuts off five characters without comparing them, so callers must pass only paths below
  // "/cdn/". A path shorter than that makes substr throw.
  const std::string_view path = std::string_view(request.path).substr(std::string_view("/cdn/").size());
  if (path == std::string(client::URLDefine::m_strCDNInfo) + ".zip") return found(serverInfo(request.header("Host")));
  if (path.starts_with("portrait/")) {
    // Uploads are stored under a capital P: "portrait/7.png" is looked up as "Portrait/7.png".
    const std::string name = "Portrait/" + std::string(path.substr(path.find('/') + 1));
    return found(store_.database.find<std::string>("SELECT bytes FROM upload WHERE name = ?", name));
  }
  if (path.starts_with("workbook/")) {
    // Takes what stands between the first slash and the first dot: "workbook/7.png" gives 7. No
    // number, 0 or 21 ends in a 404.
    const auto balls = engine::parseInt(path.substr(path.find('/') + 1, path.find('.') - path.find('/') - 1));
    return found(balls && *balls > 0 && *balls <= kMostBalls ? std::optional(drawQuizPicture(static_cast<int>(*balls)))
                                                             : std::nullopt);
  }
  const auto file = engine::safeJoin(published_, path);
  std::optional<std::string> bytes = file ? engine::readFile(*file) : std::nullopt;
  if (path.starts_with("page/") || path.starts_with("cafe/")) {
    if (path == "cafe/view") bytes = communityPage(request.query);
    return {200, bytes ? std::move(*bytes) : pageFor(path), {{"Content-Type", "text/html; charset=utf-8"}}, {}};
  }
  return found(std::move(bytes));
}

// One a tab, in the reader's language where it has been written in that.
std::optional<std::string> ContentServer::communityPage(std::string_view query) const {
  const auto valueOf = [query](std::string_view name) {
    // The name includes its "&", so a parameter at the very start of the query isn't found and
    // counts as 0. As the value passes through parseInt, only a number gets into the file name.
    const std::size_t at = query.find(name);
    const std::string_view rest = at == std::string_view::npos ? std::string_view() : query.substr(at + name.size());
    return std::to_string(engine::parseInt(rest.substr(0, rest.find('&'))).value_or(0));
  };
  const std::string start = published_ + "cafe/" + valueOf("&type=");
  // "&type=3&lang=2" tries cafe/3_2.html first and then cafe/3.html.
  auto page = engine::readFile(start + "_" + valueOf("&lang=") + ".html");
  return page ? page : engine::readFile(start + ".html");
}

std::string ContentServer::serverInfo(std::string_view host) const {
  const std::string file = std::string(client::URLDefine::m_strCDNInfo) + ".xml";
  engine::ZipArchive archive;
  archive.openFile(published_ + client::URLDefine::m_strCDNInfo + ".zip");
  std::string xml = archive.read(file).value_or("");
  // Whoever has found this server finds the others by the same name.
  if (!host.empty()) xml = engine::replaceAll(std::move(xml), kUsualHost, host);
  // Comes after the host's replacement, so a value that was set on purpose isn't rewritten.
  for (const auto& [name, value] : changes_) replaceValue(xml, name, value);
  return engine::writeZip({{empty_ ? "readme.txt" : file, xml}}).value_or("");
}

}  // namespace peers
