/*
 * Carries one request through libcurl, from its settings to its outcome. start() prepares a
 * handle, or ends the exchange at once and returns null. While the transfer runs, libcurl calls
 * the static functions at the end, which collect the answer, enforce its size and pass progress
 * and aborts between the exchange and its transfer. finish() then turns libcurl's code into an
 * outcome. The handle points back to this object and into its request, headers and error text, so
 * these must stay in place as long as it is in use.
 */
#include "engine/net/http_exchange.h"

#include <algorithm>
#include <utility>

#include "engine/core/text.h"

namespace engine {
namespace {

struct FreeUrl {
  void operator()(CURLU* url) const { curl_url_cleanup(url); }
};

// Empty when the address lacks the part. libcurl allocates the text, so it is copied and given
// back with curl_free().
std::string urlPart(CURLU* url, CURLUPart part) {
  char* text = nullptr;
  if (curl_url_get(url, part, &text, 0) != CURLUE_OK) return {};
  std::string result(text);
  curl_free(text);
  return result;
}

bool isThisMachine(std::string_view host) { return host == "localhost" || host == "[::1]" || host.starts_with("127."); }

// The cap of 1e6 seconds makes 1e9 milliseconds, which still fits a long of 32 bits. Negative
// times become 0.
long milliseconds(double seconds) { return static_cast<long>(std::clamp(seconds, 0.0, 1e6) * 1000.0); }

// The length of 3 is given because the zero byte would otherwise end the set of characters.
bool breaksLine(std::string_view text) { return text.find_first_of(std::string_view("\r\n\0", 3)) != text.npos; }

}  // namespace

HttpExchange::HttpExchange(HttpRequest request, HttpTransferPtr transfer, HttpClient::Done done)
    : transfer(std::move(transfer)), done(std::move(done)), request_(std::move(request)) {}

CURL* HttpExchange::start() {
  handle_.reset(curl_easy_init());
  CURL* curl = handle();
  if (curl == nullptr) return fail("no memory");
  if (!setAddress()) return fail("no http address");
  if (!setHeaders()) return fail("a header holds a line break");
  setMethod();
  // Keeps libcurl from using signals for its time limits, which doesn't go together with threads.
  curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(curl, CURLOPT_ERRORBUFFER, errorText_);
  curl_easy_setopt(curl, CURLOPT_CONNECTTIMEOUT_MS, milliseconds(request_.connectTimeout));
  curl_easy_setopt(curl, CURLOPT_TIMEOUT_MS, milliseconds(request_.timeout));
  if (request_.silence > 0) {
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_LIMIT, 1L);
    // libcurl counts whole seconds here and takes 0 as no limit, so 0.4 becomes 1, while 2.9
    // becomes 2.
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_TIME, std::max(1L, static_cast<long>(request_.silence)));
  }
  curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
  // A redirect mustn't lead to another protocol, such as a local file.
  curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, 1L);
  curl_easy_setopt(curl, CURLOPT_MAXREDIRS, 10L);
  curl_easy_setopt(curl, CURLOPT_HEADERFUNCTION, &HttpExchange::onHeader);
  curl_easy_setopt(curl, CURLOPT_HEADERDATA, this);
  curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, &HttpExchange::onBody);
  curl_easy_setopt(curl, CURLOPT_WRITEDATA, this);
  curl_easy_setopt(curl, CURLOPT_PREREQFUNCTION, &HttpExchange::onConnected);
  curl_easy_setopt(curl, CURLOPT_PREREQDATA, this);
  curl_easy_setopt(curl, CURLOPT_XFERINFOFUNCTION, &HttpExchange::onProgress);
  curl_easy_setopt(curl, CURLOPT_XFERINFODATA, this);
  // Progress calls are off by default, and without them onProgress() could neither report nor
  // abort.
  curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
  curl_easy_setopt(curl, CURLOPT_PRIVATE, this);
  return curl;
}

std::string HttpExchange::server() const {
  const std::size_t scheme = request_.url.find("://");
  if (scheme == std::string::npos) return "an unknown server";
  // The search begins behind the two slashes, so it stops where the path starts and keeps scheme,
  // host and port. An address without a path is returned whole.
  return request_.url.substr(0, request_.url.find('/', scheme + 3));
}

void HttpExchange::finish(CURLcode code) {
  // An answer with a bad status, such as 404, is finished too: only its absence is an error.
  if (code == CURLE_OK) {
    long status = 0;
    curl_easy_getinfo(handle(), CURLINFO_RESPONSE_CODE, &status);
    response.status = static_cast<int>(status);
    outcome = HttpState::Finished;
  } else {
    // The reason may have been found by one of the callbacks.
    if (error.empty()) error = errorText_[0] != '\0' ? errorText_ : curl_easy_strerror(code);
    // The abort is asked first, since libcurl reports it as just another failure.
    outcome = transfer->aborted_                 ? HttpState::Aborted
              : code == CURLE_OPERATION_TIMEDOUT ? timeoutKind()
                                                 : HttpState::Error;
  }
  stop();
}

// libcurl has one code for all time limits, so the cause is worked out. With 5 seconds to connect
// and 30 in all, a request that never became ready hit the connect limit; with 30 and 10, the
// whole limit struck first.
HttpState HttpExchange::timeoutKind() const {
  curl_off_t ready = 0;  // when the connection stood and the request could go out
  curl_easy_getinfo(handle(), CURLINFO_PRETRANSFER_TIME_T, &ready);
  const bool connectLimit =
      request_.connectTimeout > 0 && (request_.timeout <= 0 || request_.connectTimeout <= request_.timeout);
  return ready == 0 && connectLimit ? HttpState::ConnectTimedOut : HttpState::RequestTimedOut;
}

CURL* HttpExchange::fail(std::string reason) {
  error = std::move(reason);
  outcome = HttpState::Error;
  stop();
  return nullptr;
}

bool HttpExchange::setAddress() {
  const std::unique_ptr<CURLU, FreeUrl> url(curl_url());
  // An address without a scheme is refused here, as no default is asked for.
  if (curl_url_set(url.get(), CURLUPART_URL, request_.url.c_str(), CURLU_URLENCODE) != CURLUE_OK) return false;
  const std::string scheme = urlPart(url.get(), CURLUPART_SCHEME);
  if (scheme != "http" && scheme != "https") return false;
  // A proxy that the machine is set to can't reach servers on it.
  if (isThisMachine(urlPart(url.get(), CURLUPART_HOST))) curl_easy_setopt(handle(), CURLOPT_PROXY, "");
  return curl_easy_setopt(handle(), CURLOPT_URL, urlPart(url.get(), CURLUPART_URL).c_str()) == CURLE_OK;
}

bool HttpExchange::setHeaders() {
  const auto add = [this](const std::string& line) {
    curl_slist* longer = curl_slist_append(headers_.get(), line.c_str());
    // Appending usually returns the same head, so the old pointer is let go first: reset() alone
    // would free the list it has just taken.
    static_cast<void>(headers_.release());
    headers_.reset(longer);
  };
  for (const auto& [name, value] : request_.headers) {
    if (breaksLine(name) || breaksLine(value)) return false;
    // libcurl sends a header without a value only when written with a semicolon; a bare colon
    // would remove it.
    add(value.empty() ? name + ";" : name + ": " + value);
  }
  add("Expect:");  // else a large body waits for a second before it leaves
  // Removes the form type that libcurl would add to a POST by itself.
  if (findHeader(request_.headers, "Content-Type").empty()) add("Content-Type:");
  // The list isn't copied, which is why headers_ keeps it.
  curl_easy_setopt(handle(), CURLOPT_HTTPHEADER, headers_.get());
  return true;
}

void HttpExchange::setMethod() {
  CURL* curl = handle();
  if (request_.method == "HEAD") {
    // Tells libcurl as well that no body will follow the headers, so it doesn't wait for one.
    curl_easy_setopt(curl, CURLOPT_NOBODY, 1L);
  } else if (request_.method != "GET") {
    // The explicit size lets a body contain zero bytes. The body itself isn't copied, so request_
    // must not change during the transfer.
    curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request_.body.size()));
    curl_easy_setopt(curl, CURLOPT_POSTFIELDS, request_.body.c_str());
    // The fields above make it a POST; other methods only replace the word.
    if (request_.method != "POST") curl_easy_setopt(curl, CURLOPT_CUSTOMREQUEST, request_.method.c_str());
  }
}

std::size_t HttpExchange::onHeader(char* data, std::size_t size, std::size_t count, void* exchange) {
  HttpResponse& response = static_cast<HttpExchange*>(exchange)->response;
  const std::string_view line = trim(std::string_view(data, size * count));
  if (line.starts_with("HTTP/")) {
    // Starts anew with every answer on the way to the last one.
    const std::size_t words = line.find(' ', std::min(line.find(' '), line.size() - 1) + 1);
    // In "HTTP/1.1 404 Not Found" the second space is at 12, and the message starts at 13. "HTTP/2
    // 200" has no second space and leaves it empty.
    response = {};
    if (words != std::string_view::npos) response.message = line.substr(words + 1);
  } else {
    addHeaderLine(response.headers, line);
  }
  return size * count;
}

std::size_t HttpExchange::onBody(char* data, std::size_t size, std::size_t count, void* exchange) {
  auto& self = *static_cast<HttpExchange*>(exchange);
  // Tested before appending, so the body never exceeds the limit: with 90 of 100 bytes held, 10
  // more fit and 11 don't. Returning 0 makes libcurl stop.
  if (self.response.body.size() + size * count > self.request_.largestBody) {
    self.error = "the answer is larger than allowed";
    return 0;
  }
  self.response.body.append(data, size * count);
  return size * count;
}

// Right before the request leaves: from here on the server may have it.
int HttpExchange::onConnected(void* exchange, char*, char*, int, int) {
  using Leaving = HttpTransfer::Leaving;
  Leaving expected = Leaving::NotYet;
  std::atomic<Leaving>& leaving = static_cast<HttpExchange*>(exchange)->transfer->leaving_;
  // A redirect comes through here again and finds Sent, which the failed swap puts into expected.
  // Only Never stops the request.
  const bool goes = leaving.compare_exchange_strong(expected, Leaving::Sent) || expected == Leaving::Sent;
  return goes ? CURL_PREREQFUNC_OK : CURL_PREREQFUNC_ABORT;
}

int HttpExchange::onProgress(void* exchange, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t) {
  HttpTransfer& transfer = *static_cast<HttpExchange*>(exchange)->transfer;
  transfer.expected_ = total;
  transfer.received_ = now;
  // Anything but 0 makes libcurl end the transfer.
  return transfer.aborted_ ? 1 : 0;
}

}  // namespace engine
