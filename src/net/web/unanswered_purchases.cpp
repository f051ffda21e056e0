#include "net/web/unanswered_purchases.h"

#include "engine/data/json.h"
#include "net/web/web_request.h"

namespace client {
namespace {

std::string Describe(const WebRequest& kPurchase) {
  const WebOperation& operation = kPurchase.kOperation;
  WebRequest wish{operation, kPurchase.listValue, {}, {}};
  for (std::size_t i = 0; i < operation.listKey.size(); ++i) {
    if (operation.listKey.begin()[i] == packet::Seed) wish.listValue[i] = {};
  }
  engine::JsonWriter body;
  WriteRequest(body, wish);
  return std::string(operation.strName) + body.endObject().take();
}

}  // namespace

int UnansweredPurchases::GetOrder(const WebRequest& kPurchase, int iNew) {
  const Order order{iNew, GetGameOfReadyItems(kPurchase)};
  return m_dicOrder.try_emplace(Describe(kPurchase), order).first->second.iNumber;
}

bool UnansweredPurchases::Has(const WebRequest& kPurchase) const { return m_dicOrder.contains(Describe(kPurchase)); }

void UnansweredPurchases::SetAnswered(const WebRequest& kPurchase) { m_dicOrder.erase(Describe(kPurchase)); }

void UnansweredPurchases::ForgetReadyItems(std::int32_t iGameNum) {
  std::erase_if(m_dicOrder, [iGameNum](const auto& entry) { return entry.second.iGameOfReadyItems == iGameNum; });
}

}  // namespace client
