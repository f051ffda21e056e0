#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/core/ref.h"
#include "engine/device/store.h"

namespace engine {

class DeviceStage;

// A store that takes no money. What was bought and not confirmed stands in a file and is reported at the next opening.
class LocalStore : public Store {
 public:
  explicit LocalStore(DeviceStage& stage);

  void open(const std::vector<std::string>& products, StoreListener& listener) override;
  void buy(const std::string& product) override;
  void confirm(const std::string& product) override;

 private:
  StoreProduct* find(const std::string& product);
  void sell(const std::string& product);
  void report(StoreProduct product);
  void attach(StoreProduct& product, const std::string& transaction) const;
  std::string path() const;
  void save() const;

  DeviceStage& stage_;
  Ref<StoreListener> listener_;
  std::vector<StoreProduct> products_;
  std::map<std::string, std::string> pending_;  // transactions by product
};

}  // namespace engine
