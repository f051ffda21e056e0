#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "app/application.h"
#include "tests/robot/ball_player.h"
#include "tests/robot/card_player.h"
#include "tests/robot/fish_player.h"
#include "tests/robot/foe_player.h"
#include "tests/robot/hands.h"
#include "tests/robot/land_player.h"
#include "tests/robot/sight.h"
#include "tests/robot/track_player.h"

namespace robot {

// Plays the client as a person does: it looks for what can be seen and touches it there.
//
//   wait scene Lobby          until that scene runs (20 seconds at most, as all waits)
//   wait "Play as guest"      until the text can be seen
//   gone "Loading"            until it can't be seen any more
//   tap "Play as guest"       where the text stands
//   tap Bag/Button_Close      the middle of the object with that path's end, also of things in the village
//   tap Camera/Hunger         of the water tank's picture: a marker, or a fish such as Fish_Koi
//   tap OwnPet                the pet that walks with the player
//   tap 640,360               a place on the screen, from its lower left corner
//   tap 2.5,0.3,-4            a place of the world
//   tap "Yes" "No"            with a finger for each, in one frame
//   poke "Yes" "No"           the same with what can be seen of them, in whatever state; a fault where none can
//   reach "Start!" "OK" Play  taps the first of the others that can be seen, again and again for 90 seconds, until that
//                             can be seen and touched; also until "scene Lobby" runs, or "gone Window"
//   in Lobby "Start!"         a fault in another scene, or where that can't be seen
//   drag 640,300 640,500      from here to there in a third of a second
//   pinch 640,360 100 300     two fingers around a place, first 100 pixels from each other, then 300
//   hold Pad/Stick Jump       a finger for each comes down there and stays
//   slide Pad/Stick 200,120   the finger that came down there moves to this place and stays
//   release Pad/Stick Jump    they leave the screen
//   type "Anna"               into the field that was tapped
//   key Escape                the back key
//   keydown Left              held until "keyup Left"
//   pitch 140001 "Camp" "key" pitches that tent of the item table here, with title and password
//   wear 140003               takes such a thing out of the bag, into the hand for example
//   screen 960 720            makes the window as large
//   show windows/okPopup      puts that template on the screen, or one from a file: show docs/example/greeting.json
//   walk 2.5,-4               leads the avatar there with the stick, straight ahead; seen from above
//   walk Place/Swing          or to an object; a gate that asks stops it
//   at "Anna" 2.5,-4          until who has that name stands there
//   at Place/Boat Docks/West  the same for objects; a number behind it tells how near, else it is 0.5
//   go 12,-4                  in a land of blocks to that column, x and z, with jumps and round what is in the way
//   go "Anna"                 or to who has that name
//   look 3,8,-2               turns the camera there until that place or player is in the middle of the picture
//   dig 3,8,-2                looks at that block and digs until it is gone; of "3,-2" the highest one near him
//   build 3,8,-2              puts a block of the chosen kind there, beside another one; or on top of "3,-2"
//   block 3,8,-2 Water        until such a block is there
//   seek "Anna"               runs after her and catches her
//   stage 2                   to that stage of the village; from outside it "stage 0" goes in
//   window itemshop 3         opens a window without the way to it (tests/robot/window_steps.cpp lists them)
//   cards on                  plays the card battle by itself from now on, beside other steps, until "cards off"
//   balls on                  the same for the block game; "balls badly" loses it soon
//   foes on                   the same for the shooting game; "foes tirelessly" buys every continue
//   runs on                   the same for the run game; "runs tirelessly" buys every continue
//   fish on                   the same for fishing, once the line is out
//   run 1.5                   lets so many seconds pass
//   run 300 quickly           the same where only the game needs them, no server
//   aside 4000                the device is put aside for so many seconds; the game stands still meanwhile
//   device {"online":false}   changes how the phone's services behave (JSON without blanks)
//   opened update             the device was asked to open an address with that in it
//   shot lobby                writes lobby.png into the folder for pictures
//   # a remark
//
// "tap", "key" and "window" wait until nothing loads and no window is on its way in or out.
class Robot {
 public:
  // An empty folder: shots are skipped.
  Robot(client::Application& application, std::string pictures);
  virtual ~Robot() = default;

  // Empty where every step could be done; else the line and what was missing.
  std::string play(std::string_view script);
  // The same for one step, without its line.
  std::string perform(std::string_view step);
  // Frames until the condition holds; false when it didn't within the time.
  template <class Condition>
  bool waitFor(Condition&& condition, float seconds = kPatience) {
    for (float passed = 0; passed < seconds; passed += kFrame) {
      if (condition()) return true;
      frame();
      giveTime(passed);
    }
    return condition();
  }
  bool sees(std::string_view text) const { return findText(application_.world(), text).has_value(); }
  // Until all of these are seen for a moment while nothing loads: a window that has just opened may be about to ask its
  // server, which covers the screen.
  bool waitForCalm(const std::vector<std::string>& words = {}, float seconds = kPatience);
  static constexpr float kFrame = 1.0f / 30;  // seconds
  int screenFrames = 1;                       // that the device draws in this time
  virtual void frame();

 private:
  static constexpr float kPatience = 30;

  using Words = std::vector<std::string>;
  struct Step;
  static const Step kSteps[];

  bool wait(const Words& words);
  bool gone(const Words& words);
  bool tap(const Words& words);
  bool poke(const Words& words);
  bool reach(const Words& words);
  bool in(const Words& words);
  bool drag(const Words& words);
  bool pinch(const Words& words);
  bool hold(const Words& words);
  bool slide(const Words& words);
  bool release(const Words& words);
  bool type(const Words& words);
  bool key(const Words& words);
  bool keyDown(const Words& words);
  bool keyUp(const Words& words);
  bool pitch(const Words& words);
  bool wear(const Words& words);
  bool screen(const Words& words);
  bool show(const Words& words);
  bool walk(const Words& words);
  bool at(const Words& words);
  bool go(const Words& words);
  bool look(const Words& words);
  bool dig(const Words& words);
  bool build(const Words& words);
  bool block(const Words& words);
  bool seek(const Words& words);
  bool stage(const Words& words);
  bool window(const Words& words);
  bool cards(const Words& words);
  bool balls(const Words& words);
  bool foes(const Words& words);
  bool runs(const Words& words);
  bool fish(const Words& words);
  bool run(const Words& words);
  bool aside(const Words& words);
  bool device(const Words& words);
  bool opened(const Words& words);
  bool shot(const Words& words);

  std::optional<engine::Vec2> place(const std::string& word) const { return findPlace(application_.world(), word); }
  bool inLand(bool (LandPlayer::*act)(const std::string& goal), const Words& words);
  bool seesAll(const Words& words) const;
  static void giveTime(float passed);  // to servers on a busy machine

  client::Application& application_;
  std::string pictures_;
  Hands hands_;
  LandPlayer land_;
  std::optional<CardPlayer> cards_;
  std::optional<BallPlayer> balls_;
  std::optional<FoePlayer> foes_;
  std::optional<TrackPlayer> runs_;
  std::optional<FishPlayer> fish_;
};

}  // namespace robot
