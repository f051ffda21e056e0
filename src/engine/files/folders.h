#pragma once

#include <string>
#include <utility>

#include "engine/core/current.h"

namespace engine {

// Where the client keeps its files. Several clients on one machine each get places of their own.
class Folders : public Current<Folders> {
 public:
  struct Places {
    std::string cache;    // may be emptied at any time
    std::string data;     // stays
    std::string content;  // read only, comes with the client
  };

  Folders();  // the user's usual places
  explicit Folders(Places places) : places_(std::move(places)) {}
  // Cache and data below one folder.
  static Places below(const std::string& folder);

  const std::string& cache() const { return places_.cache; }
  const std::string& data() const { return places_.data; }
  const std::string& content() const { return places_.content; }

 private:
  Places places_;
};

}  // namespace engine
