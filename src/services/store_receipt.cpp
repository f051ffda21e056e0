#include "services/store_receipt.h"

#include "engine/core/text.h"
#include "engine/data/json.h"
#include "engine/device/store.h"

namespace client {
namespace {

// Receipts are texts within texts. Some versions of the store escape the inner quotes more often than they should.
bool ParseLevel(engine::JsonDocument& kDocument, std::string strText) {
  for (int spare = 2;; --spare) {
    if (kDocument.parse(strText) && kDocument.root().isObject()) return true;
    if (spare == 0) return false;
    strText = engine::replaceAll(std::move(strText), "\\\"", "\"");
  }
}

std::optional<StoreReceipt> ReadOrder(const std::string& strPayload) {
  engine::JsonDocument payload, order;
  if (!ParseLevel(payload, strPayload)) return std::nullopt;
  const engine::Json json = payload.root()["json"];
  // Where the quotes were lost altogether, the order stands there as an object.
  if (!ParseLevel(order, json.isObject() ? json.write() : std::string(json.asText()))) return std::nullopt;
  return StoreReceipt{std::string(order.root()["orderId"].asText()),
                      std::string(order.root()["purchaseToken"].asText())};
}

}  // namespace

std::optional<StoreReceipt> ReadReceipt(const engine::StoreProduct& kProduct) {
  engine::JsonDocument receipt;
  if (!receipt.parse(kProduct.receipt) || !receipt.root().isObject()) return std::nullopt;
  const std::string store(receipt.root()["Store"].asText());
  const std::string payload(receipt.root()["Payload"].asText());
  if (store == "AppleAppStore") return StoreReceipt{kProduct.transaction, payload};
  if (store == "GooglePlay") return ReadOrder(payload);
  return StoreReceipt{};
}

}  // namespace client
