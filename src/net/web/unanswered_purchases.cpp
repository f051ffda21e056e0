/*
 * Remembers the order number of each unanswered purchase under a text made of its operation's name
 * and JSON body, so two presses are the same purchase exactly when these texts are equal.
 */
#include "net/web/unanswered_purchases.h"

#include "engine/data/json.h"
#include "net/web/web_request.h"

namespace client {
namespace {

std::string Describe(const WebRequest& kPurchase) {
  engine::JsonWriter body;
  WriteRequest(body, kPurchase);
  return std::string(kPurchase.kOperation.strName) + body.endObject().take();
}

}  // namespace

int UnansweredPurchases::GetOrder(const WebRequest& kPurchase, int iNew) {
  const Order order{iNew, GetGameOfReadyItems(kPurchase)};
  const std::string wish = Describe(kPurchase);
  if (const WebOperation& operation = kPurchase.kOperation; operation.kRules.bLastCounts) {
    // After wish A and then B of one operation, A's entry is gone, so asking for A again takes
    // iNew.
    std::erase_if(m_dicOrder,
                  [&](const auto& entry) { return entry.first != wish && entry.first.starts_with(operation.strName); });
  }
  // try_emplace leaves a known entry as it is: the earlier number comes back and iNew goes unused.
  return m_dicOrder.try_emplace(wish, order).first->second.iNumber;
}

bool UnansweredPurchases::Has(const WebRequest& kPurchase) const { return m_dicOrder.contains(Describe(kPurchase)); }

void UnansweredPurchases::SetAnswered(const WebRequest& kPurchase) { m_dicOrder.erase(Describe(kPurchase)); }

void UnansweredPurchases::ForgetReadyItems(std::int32_t iGameNum) {
  std::erase_if(m_dicOrder, [iGameNum](const auto& entry) { return entry.second.iGameOfReadyItems == iGameNum; });
}

}  // namespace client
