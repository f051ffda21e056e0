// figure_sheet CONTENT TEMPLATE TARGET [MOVEMENT...]: a picture of one body from all sides, then a row for each of its
// movements. Where some are named: only these, on a clear ground, as films take them.
//
//   figure_sheet build/default/content_out mmo/pet/template/Cat cat.png
#include <iostream>
#include <span>
#include <string_view>

#include "engine/animation/animator.h"
#include "engine/animation/clip_player.h"
#include "engine/files/files.h"
#include "engine/graphics/window.h"
#include "engine/render/renderer.h"
#include "engine/scene/templates.h"
#include "tools/avatar_studio/avatar_studio.h"
#include "tools/avatar_studio/photo_booth.h"

namespace {

constexpr int kPixels = 192, kColumns = 8;
// In degrees. Every movement is taken from this one side, while the first row of a full sheet goes
// all the way round.
constexpr float kAside = 35;
const engine::Color32 kGround{214, 230, 240, 255};

// Lays the picture over the ground by its alpha and makes it opaque. A black pixel with alpha 128
// gets a red of 214 * 127 / 255 = 106.
engine::Image onGround(engine::Image picture) {
  for (engine::Color32& pixel : picture.pixels) {
    const auto mix = [&pixel](int own, int ground) {
      return static_cast<std::uint8_t>((own * pixel.a + ground * (255 - pixel.a)) / 255);
    };
    pixel = {mix(pixel.r, kGround.r), mix(pixel.g, kGround.g), mix(pixel.b, kGround.b), 255};
  }
  return picture;
}

// A grid of square pictures that grows by rows as they are taken. Middle and size are measured
// once, so the figure has the same scale in all cells and its movement within a cell can be seen.
class Sheet {
 public:
  Sheet(engine::World& world, const engine::SceneObject& figure, bool clear) : booth_(world, kPixels), clear_(clear) {
    engine::Bounds bounds;
    for (const engine::Renderer* renderer : figure.allBelow<engine::Renderer>()) {
      bounds.add(renderer->bounds().min);
      bounds.add(renderer->bounds().max);
    }
    middle_ = bounds.center();
    // Half the diagonal of the box reaches each corner from the middle, so the measured figure
    // fits from whichever side it is taken. A box of 3 x 4 x 12 gives 6.5.
    halfSize_ = glm::length(bounds.size()) * 0.5f;
  }

  void take(int row, int column, float angle) {
    // With a height of 384 there are rows 0 and 1, so row 2 calls for a picture 576 high, into
    // which the old one is copied.
    if (row >= picture_.height / kPixels) {
      engine::Image higher(kColumns * kPixels, (row + 1) * kPixels, clear_ ? engine::Color32{} : kGround);
      higher.paste(picture_, 0, 0);
      picture_ = std::move(higher);
    }
    engine::Image own = booth_.take(middle_, halfSize_, angle);
    picture_.paste(clear_ ? own : onGround(std::move(own)), column * kPixels, row * kPixels);
  }
  const engine::Image& picture() const { return picture_; }

 private:
  client::PhotoBooth booth_;
  bool clear_;
  engine::Vec3 middle_{0};
  float halfSize_ = 1;
  engine::Image picture_;
};

// All movements of the figure, to be shown by hand.
engine::ClipPlayer& playerOf(engine::SceneObject& figure) {
  // A player that the figure already has is used with its own clips.
  auto* player = figure.getBelow<engine::ClipPlayer>();
  if (player == nullptr) {
    player = figure.add<engine::ClipPlayer>();
    for (engine::Animator* animator : figure.allBelow<engine::Animator>()) {
      player->clips.insert(player->clips.end(), animator->clips.begin(), animator->clips.end());
      // Switched off, so that the animators don't set poses against the player that now has their
      // clips.
      animator->setEnabled(false);
    }
  }
  player->setAutomatic(false);
  return *player;
}

// Fills one row with steps of a movement. The state is on only meanwhile, so that it doesn't mix
// with the next movement.
void drawMovement(client::AvatarStudio& studio, engine::ClipPlayer& player, engine::ClipState& state, Sheet& sheet,
                  int row) {
  state.enabled = true;
  state.weight = 1;
  for (int column = 0; column < kColumns; ++column) {
    // Dividing by the number of columns leaves out the end, which in a loop looks like the start:
    // a clip of 2 seconds is taken at 0, 0.25 and so on up to 1.75.
    state.time = state.length() * static_cast<float>(column) / kColumns;
    // The order matters: the pose is set, the world takes it up without time passing, and only
    // then is the picture taken.
    player.sample();
    studio.world().step(0);
    sheet.take(row, column, kAside);
  }
  state.enabled = false;
}

engine::Image draw(client::AvatarStudio& studio, engine::SceneObject& figure, std::span<char* const> movements) {
  // Before the sheet, whose constructor measures the figure's renderers.
  studio.world().step(0);
  Sheet sheet(studio.world(), figure, !movements.empty());
  engine::ClipPlayer& player = playerOf(figure);
  int row = 0;
  for (const std::string_view movement : movements) {
    for (const auto& state : player.states()) {
      // The row advances only for a movement that was found, so an unknown name leaves no gap.
      // Rows follow the order of the arguments.
      if (state->name == movement) drawMovement(studio, player, *state, sheet, row++);
    }
  }
  if (!movements.empty()) return sheet.picture();
  for (int column = 0; column < kColumns; ++column) {
    sheet.take(row, column, 360.0f * static_cast<float>(column) / kColumns);
  }
  for (const auto& state : player.states()) {
    // Row 0 holds the views from all sides, so the number told here is the movement's row counted
    // from 0.
    std::cout << "row " << ++row << ": " << state->name << "\n";
    drawMovement(studio, player, *state, sheet, row);
  }
  return sheet.picture();
}

}  // namespace

int main(int argc, char** argv) {
  if (argc < 4) {
    std::cerr << "Usage: figure_sheet CONTENT TEMPLATE TARGET [MOVEMENT...]\n";
    return 2;
  }
  const auto window = engine::Window::open({.width = 64, .height = 64, .offscreen = true});
  if (window == nullptr) return 1;
  client::AvatarStudio studio(argv[1]);
  const engine::SceneObject* original = studio.world().templates().find(argv[2]);
  if (original == nullptr) {
    std::cerr << "There is no template " << argv[2] << "\n";
    return 1;
  }
  engine::SceneObject& figure = *studio.world().clone(*original, engine::Vec3(0), engine::fromEuler({0, 180, 0}));
  // The check of argc above makes sure of four arguments to skip. With no more than these the span
  // is empty, and draw() makes the full sheet.
  const engine::Image picture = draw(studio, figure, std::span(argv, static_cast<std::size_t>(argc)).subspan(4));
  return engine::writeFile(argv[3], engine::encodePng(picture)) ? 0 : 1;
}
