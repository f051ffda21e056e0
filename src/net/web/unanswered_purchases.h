#pragma once

#include <cstdint>
#include <map>
#include <string>

namespace client {

struct WebRequest;

// Purchases that have got no answer: they may have been paid for. Who presses for the same again, however much later,
// asks under the same order number, and the server charges it once.
class UnansweredPurchases {
 public:
  int GetOrder(const WebRequest& kPurchase, int iNew);  // the new number for one that isn't known
  bool Has(const WebRequest& kPurchase) const;
  void SetAnswered(const WebRequest& kPurchase);
  // What the player has of a game's ready items has been read: who presses now wants another one.
  void ForgetReadyItems(std::int32_t iGameNum);

 private:
  struct Order {
    int iNumber;
    std::int32_t iGameOfReadyItems;
  };
  std::map<std::string, Order> m_dicOrder;  // by all that is asked for, by whom and in which session
};

}  // namespace client
