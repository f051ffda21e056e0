#pragma once

#include <functional>
#include <map>
#include <mutex>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/log.h"
#include "tools/content_maker/trace.h"

namespace content {

// Where the makers of all kinds of content read their sources and put what they made. A fault is
// noted and the rest is made all the same, so that one run shows all of them. Several threads may make parts at once.
class Workshop {
 public:
  Workshop(std::string source, std::string target);

  // Makes a part of the content, unless all that was read and written for it the last time, without a fault, is still
  // the same. For work that takes long and looks at nothing but sources, all of which it reads here and on this thread.
  void renew(const std::string& part, const std::function<void()>& make);
  void removeLeftovers() const;  // of earlier runs, whose sources are gone

  std::optional<std::string> read(const std::string& file);  // a missing one is a fault
  std::vector<std::string> list(const std::string& folder, const std::string& pattern) const;
  std::vector<std::string> listBelow(const std::string& folder) const;  // with the folders between

  // Four kinds of places: what the client carries with it, what is packed into a bundle, what the
  // content server offers as it is, and what only the local servers read.
  void writeBuiltIn(const std::string& path, std::string_view bytes) { write("builtin/" + path, bytes); }
  void writeToBundle(const std::string& bundle, const std::string& file, std::string_view bytes) {
    write("bundles/" + bundle + "/" + file, bytes);
  }
  void writePublished(const std::string& path, std::string_view bytes) { write("published/" + path, bytes); }
  void writeForServers(const std::string& path, std::string_view bytes) { write("servers/" + path, bytes); }

  using Files = std::map<std::string, std::string>;  // by name
  const std::map<std::string, Files>& bundles() const { return bundles_; }
  const std::string& target() const { return target_; }

  // What other content may name: files by their path, "pictures/icons#coin", "text#20100001", "look#3", and rows as
  // "Data_Item#110001".
  void offer(const std::string& name);
  bool offers(const std::string& name) const { return offered_.contains(name); }

  void fault(const std::string& file, std::string_view what);
  std::vector<std::string> faults() const;  // with those that readers of values have told to the log

 private:
  void write(const std::string& path, std::string_view bytes);
  void enter(const std::string& path, std::string_view bytes);  // what lies in the target now
  bool takeOver(const std::string& part);                       // from an earlier run

  std::string source_;
  std::string target_;
  mutable std::mutex mutex_;  // for all below
  TraceList traces_;
  std::map<std::string, Files> bundles_;
  std::set<std::string> offered_;
  std::set<std::string> written_;
  std::vector<std::string> faults_;
  engine::LogCapture log_;
};

}  // namespace content
