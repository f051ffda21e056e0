#include "shell/tables/table_source.h"

namespace client {
namespace {

class NoSource final : public TableSource {
 public:
  std::optional<std::string> LoadBundleText(const std::string&, const std::string&) override { return {}; }
  std::optional<std::string> LoadBuiltInText(const std::string&) override { return {}; }
};

TableSource* g_kSource = nullptr;

}  // namespace

TableSource& TableSource::Current() {
  static NoSource none;
  return g_kSource != nullptr ? *g_kSource : none;
}

void TableSource::Use(TableSource* kSource) { g_kSource = kSource; }

}  // namespace client
