/*
 * Measures how fast a million village messages are cut, checked and dispatched, next to a peer
 * that merely copies the same bytes. Both walk one stream that is built on first use. In Receive
 * each piece is put into the connection's room, the messages found in it go to the client's queue,
 * and two calls of PacketParsing take them on from there.
 */
#include <benchmark/benchmark.h>

#include <cstring>
#include <memory>
#include <string>

#include "engine/scene/world.h"
#include "net/socket/client.h"
#include "net/socket/packet_process.h"
#include "net/socket/packet_stream.h"
#include "net/socket/protocol.h"
#include "net/socket/village_receiver.h"
#include "tests/counted_memory/counted_memory.h"

using namespace client;

namespace {

constexpr int kMessages = 1'000'000;

// What a full village sends most: walks, actions and stops.
const std::string& stream() {
  static const std::string bytes = [] {
    std::string all;
    const auto add = [&all](Protocol id, const auto& message) {
      Packet packet(id);
      WriteMessage(packet, message);
      all += packet.Seal();
    };
    // Each round adds four messages, so 250,000 rounds make the million.
    for (int i = 0; i < kMessages / 4; ++i) {
      add(Protocol::CLIENT_MOVE_POS_ACK, message::MovePos{i, {1.5f, 0, 2.5f}, true});
      add(Protocol::CLIENT_ACTION_ACK, message::ActionEcho{{i, 1, {}, {}, 0}, 0});
      add(Protocol::CLIENT_MOVE_POS_ACK, message::MovePos{i, {3.5f, 0, 4.5f}, false});
      add(Protocol::CLIENT_TARGETMOVE_STOP_ACK, message::UserIdx{i});
    }
    return all;
  }();
  return bytes;
}

// Hands the bytes on in the pieces that a connection delivers.
template <class Take>
void forPieces(Take take) {
  const std::string& bytes = stream();
  // The cuts ignore where messages end, so one message can be spread over two pieces. substr
  // shortens the last piece to what is left.
  for (std::size_t at = 0; at < bytes.size(); at += 1400) take(std::string_view(bytes).substr(at, 1400));
}

void Receive(benchmark::State& state) {
  const engine::World world(engine::Clock::Source::Manual);
  PacketProcess::Register(eConnectTarget::Village);
  const auto connection = std::make_unique<PacketStream>();
  const auto receive = [&connection](std::string_view piece) {
    // The bytes must lie in the room before Receive is told how many came.
    std::memcpy(connection->GetRoom().data(), piece.data(), piece.size());
    connection->Receive(piece.size(), [](std::string_view message) { Client::GetQueue().Add(message); });
    for (int frame = 0; frame < 2; ++frame) PacketProcess::PacketParsing();
  };
  forPieces(receive);  // the pool and the lists reach their size
  startCountingAllocations();
  for (auto _ : state) forPieces(receive);
  // The limit holds for all timed iterations together, not for each one.
  if (stopCountingAllocations() > 100) state.SkipWithError("memory was taken while receiving");
}
BENCHMARK(Receive)->Name("1M socket messages cut, checked and dispatched")->Unit(benchmark::kMillisecond);

void Copy(benchmark::State& state) {
  std::string buffer(1400, '\0');
  for (auto _ : state) {
    forPieces([&buffer](std::string_view piece) {
      std::memcpy(buffer.data(), piece.data(), piece.size());
      benchmark::DoNotOptimize(buffer.data());
      // Makes the compiler take the buffer as read, so that the copy is not dropped.
      benchmark::ClobberMemory();
    });
  }
}
BENCHMARK(Copy)->Name("1M socket messages cut, checked and dispatched/peer")->Unit(benchmark::kMillisecond);

}  // namespace
