/*
 * Builds the client's services as members of Parts, connects them in open() and then drives them
 * frame by frame. run() repeats frame() until the world quits or the time is over; a frame hands
 * the window's events to the input, shows the picture drawn before and steps the world. The usual
 * start opens the scene "Entry"; a start with a named scene loads tables from the folder and uses
 * a sample player instead. A manual clock also turns off random seeding, smooth edges and reading
 * by workers, so that runs repeat.
 */
#include "app/application.h"

#include <random>

#include "app/app_front.h"
#include "app/client_content.h"
#include "app/end_signal.h"
#include "app/sample_figure.h"
#include "app/sample_player.h"
#include "aquarium/classes.h"
#include "aquarium/window/classes.h"
#include "avatar/avatar_assets.h"
#include "avatar/classes.h"
#include "avatar/creation/classes.h"
#include "avatar/portrait/classes.h"
#include "avatar/preview/classes.h"
#include "avatar/viewer/classes.h"
#include "engine/animation/animated.h"
#include "engine/animation/classes.h"
#include "engine/audio/audio.h"
#include "engine/audio/classes.h"
#include "engine/core/frame_pace.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/tasks.h"
#include "engine/device/classes.h"
#include "engine/device/device.h"
#include "engine/device/stand_ins.h"
#include "engine/files/files.h"
#include "engine/files/folders.h"
#include "engine/files/preferences.h"
#include "engine/graphics/image.h"
#include "engine/graphics/window.h"
#include "engine/input/input.h"
#include "engine/navigation/classes.h"
#include "engine/net/http.h"
#include "engine/physics/classes.h"
#include "engine/physics2d/classes.h"
#include "engine/render/render_system.h"
#include "engine/render/scene_preparation.h"
#include "engine/scene/class_info.h"
#include "engine/scene/tree_reader.h"
#include "engine/scene/world.h"
#include "engine/ui/classes.h"
#include "engine/ui/event_system.h"
#include "engine/video/classes.h"
#include "fishing/classes.h"
#include "fishing/play/village_fishing.h"
#include "foundation/effects/classes.h"
#include "foundation/scene/classes.h"
#include "foundation/sound/classes.h"
#include "games/block/classes.h"
#include "games/common/classes.h"
#include "games/hideseek/classes.h"
#include "games/memory/classes.h"
#include "games/run/classes.h"
#include "games/shooting/classes.h"
#include "games/voxel/match/classes.h"
#include "lobby/classes.h"
#include "lockstep/actor/classes.h"
#include "lockstep/play/classes.h"
#include "net/socket/classes.h"
#include "net/web/classes.h"
#include "net/web/recv_global_data.h"
#include "options/stored_options.h"
#include "pets/classes.h"
#include "pets/windows/classes.h"
#include "screens/classes.h"
#include "shell/classes.h"
#include "shell/open_shell.h"
#include "shell/service_manager.h"
#include "tables/folder_table_source.h"
#include "tables/game_table_data_loader.h"
#include "tables/language.h"
#include "ui/classes.h"
#include "village/classes.h"
#include "village/village_front.h"

namespace client {
namespace {

// Chooses the folders before any service exists. The player's name is added below both the cache
// and the data folder, so "/c" becomes "/c/anna" and two named clients don't overwrite each
// other's files. The content folder stays shared, because it comes from the setup and gets no
// name.
engine::Folders::Places placesFor(const Application::Setup& setup) {
  engine::Folders::Places places;
  if (setup.files.empty()) {
    const engine::Folders usual;
    places = {usual.cache(), usual.data(), {}};
  } else {
    places = engine::Folders::below(setup.files);
  }
  if (!setup.options.player.empty()) {
    places.cache += "/" + setup.options.player;
    places.data += "/" + setup.options.player;
  }
  places.content = setup.content + "/builtin";
  return places;
}

// An id given in the script wins; otherwise the player's name serves as id, so named clients on
// one machine differ. Without either the id stays empty.
engine::DeviceScript deviceFor(const Application::Setup& setup) {
  engine::DeviceScript script = setup.device;
  if (script.id.empty()) script.id = setup.options.player;
  return script;
}

// Has to run before open() loads the first scene, whose objects are made from these classes. A new
// library's registration belongs in this list.
void RegisterAllClasses() {
  engine::RenderSystem::registerComponents();
  engine::registerAnimationClasses();
  engine::registerPhysicsClasses();
  engine::registerPhysics2dClasses();
  engine::registerNavigationClasses();
  engine::registerAudioClasses();
  engine::registerVideoClasses();
  engine::registerUiClasses();
  engine::registerDeviceClasses();
  RegisterSoundClasses();
  RegisterEffectClasses();
  RegisterSceneHelperClasses();
  RegisterNetWebClasses();
  RegisterNetSocketClasses();
  RegisterInterfaceClasses();
  RegisterShellClasses();
  RegisterAvatarClasses();
  RegisterAvatarPortraitClasses();
  RegisterAvatarPreviewClasses();
  RegisterAvatarCreationClasses();
  RegisterAvatarViewerClasses();
  RegisterVillageClasses();
  RegisterScreensClasses();
  RegisterPetClasses();
  RegisterPetsWindowsClasses();
  RegisterFishingClasses();
  RegisterAquariumClasses();
  RegisterAquariumWindowClasses();
  RegisterLockStepActorClasses();
  RegisterLockStepClasses();
  RegisterLobbyClasses();
  RegisterGameClasses();
  RegisterMemoryGame();
  RegisterVoxelClasses();
  RegisterHideSeekClasses();
  RegisterBlockGame();
  RegisterShootingGame();
  RegisterRunGame();
  engine::registerClasses<SampleFigure>();
}

// None before the login.
std::vector<std::string> filesOfPlayer() {
  // Passed to prepareScenes() as a function, not as a result, because the player's look is still
  // unknown when open() runs.
  const auto& look = RecvGlobalData::Instance().m_kUserCustomData;
  return look ? AvatarAssets::GetFiles(*look) : std::vector<std::string>();
}

// The device's events in the words of the input library.
engine::InputEvent translated(const engine::WindowEvent& event, engine::InputEvent::Type type) {
  const bool typed = type == engine::InputEvent::Type::Text;
  // Relies on the order of the enum: the finger types stand first, up to FingerCancel. A type
  // inserted before that one would get the finger's number instead of the button's.
  const bool finger = type <= engine::InputEvent::Type::FingerCancel;
  return {type, finger ? event.finger : event.button, event.position, event.delta, typed ? event.text : event.key};
}

}  // namespace

// The order of the fields matters, since they are made from top to bottom and destroyed from
// bottom to top. The folders need the setup, preferences and device need the folders, and render
// and content need the world. The content also goes before the world, which its bundle callback
// refers to.
struct Application::Parts {
  explicit Parts(const Setup& s)
      : setup(s),
        folders(placesFor(s)),
        preferences(folders.data() + "/preferences.json"),
        device(deviceFor(s), folders.data()),
        world(s.clock),
        content(world, s.content,
                startsAnywhere() ? ClientContent::Bundles::InFolder : ClientContent::Bundles::Downloaded) {}

  // A scene that is started by itself finds its content without servers.
  bool startsAnywhere() const { return !setup.options.scene.empty(); }
  // Tests step their frames faster than workers finish, so they read files on the main thread.
  engine::Preparation preparation() const {
    return setup.clock == engine::Clock::Source::Manual ? engine::Preparation::Alone : engine::Preparation::ByWorkers;
  }

  void open();
  void readEvents();
  void take(const engine::WindowEvent& event);

  Setup setup;
  engine::Folders folders;
  engine::Preferences preferences;
  engine::DeviceStandIns device;
  engine::HttpClient http;
  engine::Tasks tasks;
  std::unique_ptr<engine::Window> window;
  engine::Input input;
  engine::EventSystem events;
  engine::World world;
  engine::RenderSystem render{world};
  ClientContent content;
  engine::ReadAhead emoji{preparation()};  // kept loaded, since any text may show emoji
  AppFront front;
  VillageFront village;
  VillageFishing fishing;
  bool drawn = false;
};

// Runs after the constructor, when all fields exist. The steps build on each other: screen and
// classes first, then the services that hook into the world, and the first scene last.
void Application::Parts::open() {
  const LaunchOptions& options = setup.options;
  for (const std::string& folder : {folders.data(), folders.cache()}) engine::removeDrafts(folder);
  // Tests want the same run each time, players another avatar.
  if (setup.clock == engine::Clock::Source::System) engine::Random::shared().seed(std::random_device()());
  if (setup.window) {
    // No smooth edges in tests: without a graphics card they would take half of the time.
    const int samples = setup.clock == engine::Clock::Source::Manual ? 0 : 4;
    window = engine::Window::open({.title = "Village",
                                   .width = options.width,
                                   .height = options.height,
                                   .offscreen = options.offscreen,
                                   .samples = samples});
  } else {
    // No window will report a size, so the layout is told the one that was asked for.
    engine::setScreenSizeWithoutWindow(options.width, options.height);
  }
  RegisterAllClasses();
  engine::attachInterface(world);
  engine::installAnimation(world);
  if (setup.sound) engine::Audio::of(world).setDevice(engine::openSpeakers());
  DeviceLanguage::ms_iSystemNumber = engine::Device::current().language();
  RecvGlobalData::ms_strDeviceKey = engine::Device::current().id();
  // Answers from the network and the device are handed out in a phase of the world's step, not
  // whenever they arrive. Capturing this is sound because the world that holds the callback is
  // itself a field of Parts, and Parts stays at one place behind its pointer.
  world.addPhase(engine::Phase::Deliveries, [this] {
    engine::HttpClient::deliver();
    device.deliver();
  });
  emoji.read({"pictures/emoji"});
  engine::prepareScenes(world, preparation(), filesOfPlayer);
  openShell(setup.serverInfo);
  openInterface(world);
  // A scene started by itself skips the usual entry, so what it may read has to be there before
  // loadScene() below: tables, a player and the settings. The information on downloads is asked
  // for only where a server is named.
  if (startsAnywhere()) {
    GameTableDataLoader::ms_bDone = FolderTableSource(setup.content).LoadDataTables();
    useSamplePlayer();
    StoredOptions::LoadSetting();
    if (!setup.serverInfo.empty()) ServiceManager::Instance()->LoadCDNInfo();
  }
  world.loadScene(startsAnywhere() ? options.scene : "Entry");
}

void Application::Parts::readEvents() {
  if (!window) return;
  for (const engine::WindowEvent& event : window->pollEvents()) take(event);
  // Set after the events are taken, so that it follows what the input wants now.
  window->setTextInput(input.textWanted());
}

// Passes one window event on. Types with a row in the table become input events; Quit, Paused and
// Resumed have none and act on the world instead. Each window type stands in the table once, so an
// event is added at most once.
void Application::Parts::take(const engine::WindowEvent& event) {
  using From = engine::WindowEvent::Type;
  using To = engine::InputEvent::Type;
  constexpr std::pair<From, To> kTypes[] = {
      {From::FingerDown, To::FingerDown},
      {From::FingerMove, To::FingerMove},
      {From::FingerUp, To::FingerUp},
      {From::FingerCancel, To::FingerCancel},
      {From::MouseMove, To::MouseMove},
      {From::MouseDown, To::MouseDown},
      {From::MouseUp, To::MouseUp},
      {From::Wheel, To::Wheel},
      {From::KeyUp, To::KeyUp},
      {From::KeyDown, To::KeyDown},
      {From::Text, To::Text},
  };
  for (const auto& [from, to] : kTypes) {
    if (event.type == from) input.add(translated(event, to));
  }
  // A press made by a mouse also comes as a finger, so only a real finger turns the touch device
  // on, and a mouse click turns it off again.
  if (event.type == From::FingerDown) input.setTouchDevice(!event.byMouse);
  if (event.type == From::Quit) world.quit();
  if (event.type == From::Paused) {
    // Whatever is held down is let go, since its release may happen while the application is
    // paused and would then be missed.
    input.releaseAll();
    preferences.save();  // the system may end a paused application without notice
  }
  if (event.type == From::Paused || event.type == From::Resumed) world.pause(event.type == From::Paused);
}

// Made in two steps, because open() hands out pointers to the finished Parts.
Application::Application(const Setup& setup) : parts_(std::make_unique<Parts>(setup)) { parts_->open(); }

// Defined here, where Parts is complete; the header only declares it, and unique_ptr can't delete
// an incomplete type.
Application::~Application() = default;

bool Application::running() const { return !parts_->world.quitting(); }

void Application::frame() { frame(parts_->world.clock().measureFrame()); }

void Application::frame(float seconds) {
  // Shown at the start of the next frame, so that between frames the picture can still be read. The very first frame
  // only opens the scene.
  parts_->readEvents();
  // An event may just have asked the world to quit; then nothing more is shown or stepped.
  if (!running()) return;
  if (parts_->window && parts_->drawn) parts_->window->swap();
  // Taken before the step, so it tells whether this step has a scene to draw. With a window, frame
  // 1 opens the scene and leaves this false, frame 2 swaps nothing and draws, and frame 3 shows
  // the picture of frame 2.
  parts_->drawn = !parts_->world.activeScene().empty();
  parts_->world.step(seconds);
}

bool Application::run() {
  const LaunchOptions& options = parts_->setup.options;
  const engine::Clock& clock = parts_->world.clock();
  // Lives as long as this call; afterwards the signals have their default effect again.
  const EndSignal ending;
  engine::FramePace pace;
  // Zero seconds means no limit. With 5, the loop ends at the first check that finds a real time
  // of 5 or more, so the last frame may end a little later.
  while (running() && (options.seconds == 0 || clock.realTime() < options.seconds)) {
    if (ending.heard()) parts_->world.quit();
    frame();
    pace.wait();
  }
  // Without a file name the capture is skipped and the run counts as good. Otherwise the window
  // still holds the last picture drawn, because swapping waits for a next frame.
  if (options.screenshot.empty() || engine::writeFile(options.screenshot, engine::encodePng(capture()))) return true;
  engine::logError("The picture can't be written to " + options.screenshot);
  return false;
}

engine::World& Application::world() { return parts_->world; }
engine::Input& Application::input() { return parts_->input; }
engine::DeviceStage& Application::device() { return parts_->device.stage(); }
void Application::resize(int width, int height) {
  if (parts_->window) {
    parts_->window->resize(width, height);
  } else {
    engine::setScreenSizeWithoutWindow(width, height);
  }
}

engine::Image Application::capture() const { return parts_->window ? parts_->window->capture() : engine::Image(); }

}  // namespace client
