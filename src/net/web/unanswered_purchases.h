#pragma once

#include <map>
#include <string>

namespace client {

struct WebRequest;

// Purchases that have got no answer: they may have been paid for. Who presses for the same again, however much later,
// asks under the same order number, and the server charges it once.
class UnansweredPurchases {
 public:
  int GetOrder(const WebRequest& kPurchase, int iNew);  // the new number for one that isn't known
  void SetAnswered(const WebRequest& kPurchase);

 private:
  std::map<std::string, int> m_dicOrder;  // by all that is asked for, by whom and in which session
};

}  // namespace client
