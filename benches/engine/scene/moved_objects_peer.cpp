// Built as C++17: the peer's headers don't compile as C++20.
#include <benchmark/benchmark.h>
#include <irrlicht/irrlicht.h>

#include <vector>

namespace {

void movedObjects(benchmark::State& state) {
  using namespace irr;
  SIrrlichtCreationParameters parameters;
  parameters.DriverType = video::EDT_NULL;
  parameters.LoggingLevel = ELL_NONE;
  IrrlichtDevice* device = createDeviceEx(parameters);
  scene::ISceneManager* manager = device->getSceneManager();
  // Node n hangs under node (n - 1) / 10: nodes 1 to 10 under node 0, 11 to 20 under node 1. A
  // parent thus stands before its children.
  std::vector<scene::ISceneNode*> nodes{manager->addEmptySceneNode()};
  while (nodes.size() < 10000) nodes.push_back(manager->addEmptySceneNode(nodes[(nodes.size() - 1) / 10]));
  float x = 0;
  for (auto _ : state) {
    x += 0.01f;
    for (scene::ISceneNode* node : nodes) node->setPosition({x, 1, 2});
    // Works from the parent's absolute position, so parents must be updated first, which the order
    // of the vector ensures.
    for (scene::ISceneNode* node : nodes) node->updateAbsolutePosition();
  }
  device->drop();
}
BENCHMARK(movedObjects)->Name("10,000 moved objects/peer")->Unit(benchmark::kMicrosecond);

}  // namespace
