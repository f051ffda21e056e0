#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/current.h"

namespace engine {

struct StoreProduct {
  std::string id;
  std::string title;
  std::string description;
  std::string priceText;  // as the store writes it
  double price = 0;
  bool available = false;
  // Only with a purchase that hasn't been confirmed.
  std::string transaction;
  std::string receipt;  // JSON: "Store", "TransactionID", "Payload"
};

// Their numbers are the store's.
enum class PurchaseFailure : std::uint8_t {
  Unavailable,
  PurchasePending,
  UnknownProduct,
  BadSignature,
  Cancelled,
  Declined,
  Duplicate,
  Other
};
inline constexpr const char* kPurchaseFailureNames[] = {"Purchases are switched off",
                                                        "Another purchase is pending",
                                                        "The product isn't on sale",
                                                        "The receipt is damaged",
                                                        "Cancelled",
                                                        "The payment was declined",
                                                        "Bought already",
                                                        "The store gave no reason"};
inline const auto& enumNames(PurchaseFailure) { return kPurchaseFailureNames; }

// Complete: the player has what was paid for. Pending: the store keeps it and reports it again after the next opening.
enum class PurchaseAnswer : std::uint8_t { Complete, Pending };

class StoreListener {
 public:
  virtual void onStoreOpened(const std::vector<StoreProduct>& products) = 0;
  virtual void onStoreClosed() = 0;  // it couldn't be opened
  virtual PurchaseAnswer onPurchased(const StoreProduct* product) = 0;
  virtual void onPurchaseFailed(const StoreProduct& product, PurchaseFailure reason) = 0;

 protected:
  ~StoreListener() = default;
};

// Sells things that are used up and can be bought again.
class Store : public Current<Store> {
 public:
  virtual ~Store() = default;

  // The listener must be the part of a component or of another tracked object: it may go at any time.
  virtual void open(const std::vector<std::string>& /*products*/, StoreListener& listener) { listener.onStoreClosed(); }
  virtual void buy(const std::string& /*product*/) {}
  virtual void confirm(const std::string& /*product*/) {}  // a pending purchase
};

}  // namespace engine
