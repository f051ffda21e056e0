#include "engine/device/local_store.h"

#include <algorithm>
#include <cstddef>
#include <optional>

#include "engine/core/find.h"
#include "engine/core/log.h"
#include "engine/core/text.h"
#include "engine/data/json.h"
#include "engine/device/fresh_id.h"
#include "engine/device/stand_ins.h"
#include "engine/files/files.h"

namespace engine {
namespace {

// As stores write it: JSON whose payload is JSON as a text, in which the order is JSON as a text again.
std::string receiptFor(const std::string& store, const std::string& transaction) {
  const auto object = [](std::initializer_list<std::pair<const char*, std::string>> members) {
    JsonWriter writer;
    writer.beginObject();
    for (const auto& [name, text] : members) writer.member(name, text);
    return writer.endObject().take();
  };
  const std::string order = object({{"orderId", transaction}, {"purchaseToken", "token-" + transaction}});
  return object({{"Store", store},
                 {"TransactionID", transaction},
                 {"Payload", object({{"json", order}, {"signature", "local"}})}});
}

}  // namespace

LocalStore::LocalStore(DeviceStage& stage) : stage_(stage) {
  const std::optional<std::string> text = stage.folder.empty() ? std::nullopt : readFile(path());
  if (!text) return;
  JsonDocument file;
  if (!file.parse(*text)) logWarning("The list of open purchases can't be read: " + file.error());
  for (std::size_t i = 0; i < file.root().size(); ++i) {
    pending_.emplace(file.root().key(i), file.root().member(i).asText());
  }
}

std::string LocalStore::path() const { return stage_.folder + "/purchases.json"; }

void LocalStore::save() const {
  if (stage_.folder.empty()) return;
  JsonWriter writer;
  writer.beginObject();
  for (const auto& [product, transaction] : pending_) writer.member(product, transaction);
  writeFile(path(), writer.endObject().take(), Flush::Now);
}

void LocalStore::attach(StoreProduct& product, const std::string& transaction) const {
  product.transaction = transaction;
  product.receipt = receiptFor(stage_.script.store.name, transaction);
}

void LocalStore::open(const std::vector<std::string>& products, StoreListener& listener) {
  stage_.note("store open");
  listener_ = &listener;
  products_.clear();
  const std::vector<float>& prices = stage_.script.store.prices;
  for (const std::string& id : products) {
    const double price = prices.empty() ? 1 : prices[std::min(products_.size(), prices.size() - 1)];
    products_.push_back({id, id, id, "$" + fixedDecimals(price, 2), price, true, {}, {}});
    if (const auto open = pending_.find(id); open != pending_.end()) attach(products_.back(), open->second);
  }
  stage_.answer(stage_.script.store.opensAfter, [this] {
    if (!listener_) return;
    listener_->onStoreOpened(products_);
    const std::vector<StoreProduct> known = products_;
    for (const StoreProduct& product : known) {
      if (!product.transaction.empty()) report(product);
    }
  });
}

StoreProduct* LocalStore::find(const std::string& product) { return findBy(products_, product, &StoreProduct::id); }

void LocalStore::buy(const std::string& product) {
  stage_.note("store buy " + product);
  stage_.answer(stage_.script.store.buysAfter, [this, product] { sell(product); });
}

void LocalStore::sell(const std::string& id) {
  if (!listener_) return;
  StoreProduct* product = find(id);
  const int failure = stage_.script.store.failure;
  if (product == nullptr) {
    listener_->onPurchaseFailed({id, {}, {}, {}, 0, false, {}, {}}, PurchaseFailure::UnknownProduct);
  } else if (!product->transaction.empty()) {
    listener_->onPurchaseFailed(StoreProduct(*product), PurchaseFailure::PurchasePending);
  } else if (failure >= 0) {
    const int last = static_cast<int>(PurchaseFailure::Other);
    listener_->onPurchaseFailed(StoreProduct(*product), static_cast<PurchaseFailure>(std::min(failure, last)));
  } else {
    attach(*product, pending_[id] = freshId());
    save();
    report(*product);
  }
}

// By value: the listener may confirm at once.
void LocalStore::report(StoreProduct product) {
  if (listener_ && listener_->onPurchased(&product) == PurchaseAnswer::Complete) confirm(product.id);
}

void LocalStore::confirm(const std::string& product) {
  stage_.note("store confirm " + product);
  if (StoreProduct* known = find(product)) known->transaction = known->receipt = {};
  if (pending_.erase(product) > 0) save();
}

}  // namespace engine
