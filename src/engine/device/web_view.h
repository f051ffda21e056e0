#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/scene/component.h"

namespace engine {

class Description;
class Label;

// A web page on the screen. Where the device has no browser to put there, the page's words are shown in the place of
// the widget on this object, and its links below them; a finger scrolls them.
class WebView : public Component {
 public:
  // Distances from the screen's edges in pixels: left, top, right, bottom.
  void setMargins(const std::array<int, 4>& margins) { margins_ = margins; }
  const std::array<int, 4>& margins() const { return margins_; }

  void load(const std::string& address);  // "about:blank" for an empty page
  const std::string& address() const;
  bool canGoBack() const { return addresses_.size() > 1; }
  void goBack();

  void setVisible(bool visible);
  bool visible() const { return visible_; }

  static void describe(Description& d);
  void onDisable() override { setVisible(false); }

 private:
  void fetch();
  void print(const std::string& words);
  void addLinks(const std::string& page);

  std::array<int, 4> margins_{};
  std::vector<std::string> addresses_;
  bool visible_ = false;
  Ref<SceneObject> page_;
  Ref<Label> words_;
};

}  // namespace engine
