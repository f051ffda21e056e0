#pragma once

#include <string>
#include <vector>

#include "engine/scene/description.h"

namespace content {

// What was read and written to make a part of the content. While both are as they were, it needn't be made again.
struct Trace {
  struct Entry {
    static void describe(engine::Description& d) {
      d.field("path", &Entry::path).field("pattern", &Entry::pattern).field("hash", &Entry::hash);
    }
    std::string path, pattern;  // with a pattern: the names of the folder's files that fit it
    std::string hash;
  };
  static void describe(engine::Description& d) {
    d.field("part", &Trace::part).field("read", &Trace::read);
    d.field("written", &Trace::written).field("offered", &Trace::offered);
  }

  std::string part;
  std::vector<Entry> read, written;
  std::vector<std::string> offered;
};

struct TraceList {
  static void describe(engine::Description& d) {
    d.field("program", &TraceList::program).field("parts", &TraceList::parts);
  }
  std::string program;  // another one may make something else of the same sources
  std::vector<Trace> parts;
};

}  // namespace content
