#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace content {

// Where the makers of all kinds of content read their sources and put what they made. A fault is
// noted and the rest is made all the same, so that one run shows all of them.
class Workshop {
 public:
  Workshop(std::string source, std::string target);

  std::optional<std::string> read(const std::string& file);  // a missing one is a fault
  std::vector<std::string> list(const std::string& folder, const std::string& pattern) const;

  // Four kinds of places: what the client carries with it, what is packed into a bundle, what the
  // content server offers as it is, and what only the local servers read.
  void writeBuiltIn(const std::string& path, std::string_view bytes) { write("builtin/" + path, bytes); }
  void writeToBundle(const std::string& bundle, const std::string& file, std::string_view bytes) {
    bundles_[bundle][file] = bytes;
    write("bundles/" + bundle + "/" + file, bytes);
  }
  void writePublished(const std::string& path, std::string_view bytes) { write("published/" + path, bytes); }
  void writeForServers(const std::string& path, std::string_view bytes) { write("servers/" + path, bytes); }

  using Files = std::map<std::string, std::string>;  // by name
  const std::map<std::string, Files>& bundles() const { return bundles_; }
  const std::string& target() const { return target_; }

  void fault(const std::string& file, std::string_view what);
  const std::vector<std::string>& faults() const { return faults_; }

 private:
  void write(const std::string& path, std::string_view bytes);

  std::string source_;
  std::string target_;
  std::map<std::string, Files> bundles_;
  std::vector<std::string> faults_;
};

}  // namespace content
