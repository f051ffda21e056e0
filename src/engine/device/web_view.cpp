#include "engine/device/web_view.h"

#include <utility>

#include "engine/device/page_words.h"
#include "engine/net/http.h"
#include "engine/scene/description.h"
#include "engine/scene/world.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "engine/ui/pointer.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/touch_area.h"

namespace engine {
namespace {

constexpr const char* kBlank = "about:blank";

class TouchedLink : public Component, public PointerHandler {
 public:
  void onClick(const Pointer&) override {
    if (view) view->load(address);
  }

  Ref<WebView> view;
  std::string address;
};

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
    if (page_) page_->destroy();
    return;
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
  if (page_) page_->setActive(visible);
}

void WebView::fetch() {
  HttpRequest request;
  request.url = address();
  request.timeout = 10;
  request.largestBody = 1u << 20;
  HttpClient::current().send(std::move(request), [self = Ref(this), asked = address()](HttpTransfer& page) {
    if (!self || self->address() != asked) return;
    self->print(page.succeeded() ? wordsOfPage(page.response().body) : asked.substr(0, asked.find('?')));
    if (page.succeeded()) self->addLinks(page.response().body);
  });
}

void WebView::print(const std::string& words) {
  const Widget* frame = object().get<Widget>();
  if (frame == nullptr) return;
  if (page_) page_->destroy();
  constexpr float kEdge = 16;
  const Rect area = frame->area();
  const Vec2 size{area.width - 2 * kEdge, area.height - 2 * kEdge};
  SceneObject* page = world().create("Page", &object());
  page_ = page;
  page->setLayer(object().layer());
  page->setLocalPosition({area.x + kEdge, area.y + area.height - kEdge, 0});
  page->add<Panel>()->setClip(size * Vec2(0.5f, -0.5f), size);
  page->add<TouchArea>()->setBox(size * Vec2(0.5f, -0.5f), size);
  page->add<ScrollView>();
  words_ = world().create("Words", page)->add<Label>();
  words_->object().setLayer(object().layer());
  words_->setMarkup(false);
  words_->setOverflow(Overflow::ResizeHeight);
  words_->setAlign(LabelAlign::Left);
  words_->setPivot({0, 1});
  words_->setSize(size);
  words_->setText(words);
  page->setActive(visible_);
}

void WebView::addLinks(const std::string& page) {
  if (!words_) return;
  constexpr float kLine = 52;
  float down = words_->printedSize().y + kLine;
  for (const PageLink& link : linksOfPage(page, address())) {
    auto* label = world().create("Link", &words_->object())->add<Label>();
    label->object().setLayer(object().layer());
    label->object().setLocalPosition({0, -down, 0});
    label->setPivot({0, 0.5f});
    label->setOverflow(Overflow::ResizeFreely);
    label->setMarkup(false);
    label->setColor({0.10f, 0.45f, 0.85f, 1});
    label->setText("› " + link.words);
    label->object().add<TouchArea>();
    auto* touched = label->object().add<TouchedLink>();
    touched->view = this;
    touched->address = link.address;
    down += kLine;
  }
}

}  // namespace engine
