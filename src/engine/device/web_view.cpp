#include "engine/device/web_view.h"

#include <utility>

#include "engine/device/page_words.h"
#include "engine/net/http.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/label.h"

namespace engine {
namespace {

constexpr const char* kBlank = "about:blank";

}  // namespace

void WebView::describe(Description& d) {
  d.operation("load", &WebView::load).operation("goBack", &WebView::goBack).operation("show", &WebView::setVisible);
}

const std::string& WebView::address() const {
  static const std::string blank = kBlank;
  return addresses_.empty() ? blank : addresses_.back();
}

void WebView::load(const std::string& address) {
  if (address == kBlank) {
    addresses_.clear();
    return print({});
  }
  if (this->address() != address) addresses_.push_back(address);
  fetch();
}

void WebView::goBack() {
  if (!canGoBack()) return;
  addresses_.pop_back();
  fetch();
}

void WebView::setVisible(bool visible) {
  visible_ = visible;
  if (words_) words_->object().setActive(visible);
}

void WebView::fetch() {
  HttpRequest request;
  request.url = address();
  request.timeout = 10;
  request.largestBody = 1u << 20;
  HttpClient::current().send(std::move(request), [self = Ref(this), asked = address()](HttpTransfer& page) {
    if (!self || self->address() != asked) return;
    self->print(page.succeeded() ? wordsOfPage(page.response().body) : asked);
  });
}

void WebView::print(const std::string& words) {
  const Widget* frame = object().get<Widget>();
  if (frame == nullptr) return;
  if (!words_) {
    words_ = world().create("Words", &object())->add<Label>();
    words_->object().setLayer(object().layer());
    words_->setMarkup(false);
    words_->setOverflow(Overflow::Clamp);
    words_->setAlign(LabelAlign::Left);
    words_->setPivot({0, 1});
    words_->setDepth(frame->depth() + 1);
  }
  constexpr float kEdge = 16;
  const Rect area = frame->area();
  words_->object().setLocalPosition({area.x + kEdge, area.y + area.height - kEdge, 0});
  words_->setSize({area.width - 2 * kEdge, area.height - 2 * kEdge});
  words_->object().setActive(visible_);
  words_->setText(words);
}

}  // namespace engine
