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
  return m_dicOrder.try_emplace(Describe(kPurchase), iNew).first->second;
}

void UnansweredPurchases::SetAnswered(const WebRequest& kPurchase) { m_dicOrder.erase(Describe(kPurchase)); }

}  // namespace client
