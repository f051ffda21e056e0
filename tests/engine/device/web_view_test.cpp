/*
 * Loads pages from an HTTP server in the same process into a WebView, then scrolls them and
 * follows a link by touch. What the view shows is read from the labels below its object. Answers
 * come in while arriveAt waits, since it hands HttpClient::deliver to happens, so a test must wait
 * for a page before it looks for its words.
 */
#include "engine/device/web_view.h"

#include <gtest/gtest.h>

#include <string>

#include "engine/device/classes.h"
#include "engine/net/http.h"
#include "engine/net/http_server.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "tests/engine/ui/ui_scene.h"
#include "tests/until.h"

namespace engine {
namespace {

class WebViewTest : public UiScene {
 protected:
  WebViewTest() {
    registerDeviceClasses();
    view = add(R"({"Widget": {"size": [600, 300]}, "WebView": {}})")->get<WebView>();
    view->setVisible(true);
  }
  void arriveAt(const std::string& page) {
    ASSERT_TRUE(happens([&] { return sees("the end of " + page); }, HttpClient::deliver));
    step();
  }
  // Gives the first label that contains the words, or null, so a caller that uses the result at
  // once must have waited for the page.
  const Label* find(const std::string& words) const {
    for (const Label* label : view->object().allBelow<Label>()) {
      if (label->text().find(words) != std::string::npos) return label;
    }
    return nullptr;
  }
  bool sees(const std::string& words) const { return find(words) != nullptr; }
  // Its links stand below a page's words.
  bool showsLink() const {
    const Label* link = find("› ");
    return link && link->panel()->shows(link->object().position());
  }
  // The finger rests for 100 steps before it lets go, and 100 more steps follow, so checks come
  // after the movement has had time to end.
  void pull(float way) {
    press({0, 0});
    moveTo({0, way / 2});
    moveTo({0, way});
    for (int i = 0; i < 100; ++i) step();
    release({0, way});
    for (int i = 0; i < 100; ++i) step();
  }

  HttpClient client;
  HttpServer server{0, [](const HttpServer::Request& request, const HttpServer::Respond& respond) {
                      std::string lines;
                      // "/long" gets 40 lines and any other path one. The relative link leads from
                      // "/long" to "/short".
                      for (int i = request.path == "/long" ? 40 : 1; i > 0; --i) lines += "<p>A line.</p>";
                      lines += "<p>the end of " + request.path + "</p><a href=\"short\">On</a>";
                      respond({200, lines, {}, {}});
                    }};
  WebView* view = nullptr;
};

TEST_F(WebViewTest, AFingerPullsALongPageUpToItsEnd) {
  view->load(server.address() + "/long");
  arriveAt("/long");
  EXPECT_FALSE(showsLink());
  for (int i = 0; i < 6; ++i) pull(300);
  ASSERT_TRUE(showsLink());
  // The next page begins at its top.
  const Vec3 link = root->toLocal(find("› ")->object().position());
  tap({link.x + 5, link.y});
  arriveAt("/short");
  EXPECT_TRUE(showsLink());
  EXPECT_FALSE(sees("/long"));
  const Vec3 top = find("the end")->object().position();
  pull(300);
  EXPECT_EQ(find("the end")->object().position(), top) << "what fits stays";
}

}  // namespace
}  // namespace engine
