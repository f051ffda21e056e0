/*
 * Compares the money in the store before and after each request that carries an order number. When
 * money went but the answer is to be lost, the deed is remembered with its number. If the same
 * deed then costs money again under another number, a line is added to what paidTwice() tells.
 */
#include "peers/server/order_book.h"

#include <tuple>

#include "net/web/web_body.h"
#include "net/web/web_operations.h"
#include "peers/store/store.h"

namespace peers {
namespace {

using engine::HttpServer;

// The sum over all accounts, so it shows a payment without knowing who pays. That holds as long as
// nothing else changes money while the request is carried out.
auto money(Store& store) {
  return store.database.find<std::int64_t, std::int64_t>("SELECT sum(coin), sum(jewel) FROM account").value();
}

}  // namespace

HttpServer::Reply OrderBook::watch(const HttpServer::Request& request, bool isHeard, const CarryOut& carryOut) {
  const std::string order(request.header("order"));
  if (order.empty()) return carryOut(request);
  const auto [coins, jewels] = money(store_);
  HttpServer::Reply reply = carryOut(request);
  const auto [coinsLeft, jewelsLeft] = money(store_);
  // One kind that shrinks is enough, even if the other grows, as when jewels are changed into
  // coins.
  const bool isPaid = coinsLeft < coins || jewelsLeft < jewels;
  const std::string deed = wanted(request);
  const auto before = unheard_.find(deed);
  // The same number again is a repetition of the same order and not a second one.
  if (isPaid && before != unheard_.end() && before->second != order) {
    paidTwice_ += deed + " as " + before->second + " and " + order + "\n";
  }
  if (isHeard) {
    // The player knows the outcome now, so doing the same again is a new wish.
    unheard_.erase(deed);
    forgetSeen(deed);
  } else if (isPaid) {
    unheard_[deed] = order;
  }
  return reply;
}

// Who has read what there is of a game's ready items, and then buys, wants another one.
void OrderBook::forgetSeen(std::string deed) {
  const std::string_view list = client::packet::UserParamListDetail.strName;
  const std::size_t place = deed.find(list);
  if (place == std::string::npos) return;
  // The comma ends the last value of the list's request, so that a 1 there doesn't also fit a 12.
  deed.replace(place, list.size(), client::packet::BuyParam.strName) += ",";
  std::erase_if(unheard_, [&deed](const auto& order) { return order.first.starts_with(deed); });
}

// Without the running number at its end, which no repetition shares.
std::string OrderBook::wanted(const HttpServer::Request& request) const {
  const client::WebBodyForm form{request.header("ori") != "1", request.header("enc") == "1", key_};
  const std::string body = client::UnpackWebBody(request.body, form).value_or("");
  // {"id":5,"send_index":9} is cut to {"id":5. Without that field rfind() gives npos and the whole
  // body stays.
  return request.path + " " + body.substr(0, body.rfind(",\"send_index\""));
}

}  // namespace peers
