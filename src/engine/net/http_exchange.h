#pragma once

#include <curl/curl.h>

#include <memory>
#include <string>

#include "engine/net/http.h"

namespace engine {

// A request with all that belongs to it, on its way through the worker. Inner part of the client.
class HttpExchange {
 public:
  HttpExchange(HttpRequest request, HttpTransferPtr transfer, HttpClient::Done done);
  HttpExchange(const HttpExchange&) = delete;
  HttpExchange& operator=(const HttpExchange&) = delete;

  // The request as curl runs it; none, and the outcome set, when it can't be sent.
  CURL* start();
  CURL* handle() const { return handle_.get(); }
  void finish(CURLcode code);
  HttpKind kind() const { return request_.kind; }
  std::string server() const;  // the address without the path
  void stop() { handle_.reset(); }

  const HttpTransferPtr transfer;
  const HttpClient::Done done;
  HttpState outcome = HttpState::Running;
  HttpResponse response;
  std::string error;

 private:
  struct FreeHandle {
    void operator()(CURL* handle) const { curl_easy_cleanup(handle); }
  };
  struct FreeList {
    void operator()(curl_slist* list) const { curl_slist_free_all(list); }
  };
  using ListPtr = std::unique_ptr<curl_slist, FreeList>;

  static std::size_t onHeader(char* data, std::size_t size, std::size_t count, void* exchange);
  static std::size_t onBody(char* data, std::size_t size, std::size_t count, void* exchange);
  static int onConnected(void* exchange, char*, char*, int, int);
  static int onProgress(void* exchange, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t);

  bool setAddress();
  bool setHeaders();
  void setMethod();
  CURL* fail(std::string reason);
  HttpState timeoutKind() const;

  HttpRequest request_;
  std::unique_ptr<CURL, FreeHandle> handle_;
  ListPtr headers_;
  char errorText_[CURL_ERROR_SIZE] = "";
};

}  // namespace engine
