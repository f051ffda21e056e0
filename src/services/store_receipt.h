#pragma once

#include <optional>
#include <string>

namespace engine {
struct StoreProduct;
}

namespace client {

// What the game server needs to credit a purchase.
struct StoreReceipt {
  std::string m_strOrderID;
  std::string m_strSign;
};

// None where the store's receipt can't be read.
std::optional<StoreReceipt> ReadReceipt(const engine::StoreProduct& kProduct);

}  // namespace client
