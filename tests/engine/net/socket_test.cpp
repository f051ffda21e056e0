/*
 * Tests TcpSocket, TcpListener, Event and IpAddress over real loopback connections. The fixture's
 * listener runs on its own IoThread, where each accepted socket replaces the last one and keeps
 * receiving into a shared text. Test threads wait for that work through events, and take the mutex
 * before they read the text.
 */
#include "engine/net/socket.h"

#include <gtest/gtest.h>

#include <array>
#include <atomic>
#include <mutex>
#include <utility>
#include <vector>

#include "engine/net/event.h"
#include "engine/net/io_thread.h"

namespace engine {
namespace {

// Only a limit for things that go wrong; a working test is woken much sooner.
constexpr int kPatience = 5000;

// Keeps the last connection that came in, and everything it sends.
class SocketTest : public testing::Test {
 protected:
  SocketTest()
      : listener_(server_, 0, [this](std::unique_ptr<TcpSocket> socket) {
          accepted_ = std::move(socket);
          // Receiving starts before arrived_ is set, so a test that has waited for it finds
          // accepted_ in place and listening.
          receiveNext();
          arrived_.set();
        }) {}

  ~SocketTest() override {
    // The thread stops first, as its callbacks use accepted_ and the other members that go now.
    server_->stop();
    accepted_.reset();
  }

  // Asks for one piece and, from the callback, for the next, so at most one receive is pending.
  // The chain ends with the first result that is not Done, which also sets complete_.
  void receiveNext() {
    accepted_->receive(piece_, [this](SocketResult result, std::size_t count) {
      std::lock_guard lock(mutex_);
      received_.append(reinterpret_cast<const char*>(piece_.data()), count);
      if (result != SocketResult::Done || received_.size() >= wanted_) complete_.set();
      if (result == SocketResult::Done) receiveNext();
    });
  }

  SocketResult connect(TcpSocket& socket, int port) {
    // The callback writes to these locals, so the function waits for it before it returns.
    Event done;
    SocketResult result{};
    socket.connect(IpAddress::loopback(), port, [&](SocketResult outcome) {
      result = outcome;
      done.set();
    });
    EXPECT_TRUE(done.wait(kPatience));
    return result;
  }

  std::shared_ptr<IoThread> server_ = std::make_shared<IoThread>();
  std::unique_ptr<TcpSocket> accepted_;
  std::array<std::byte, 1000> piece_;
  std::mutex mutex_;
  std::string received_;
  // Set by the test and read on the server's thread. At this start value, complete_ is set only by
  // the end of a connection.
  std::atomic<std::size_t> wanted_ = SIZE_MAX;
  Event arrived_;
  Event complete_;
  // Last, because its callback uses the members above as soon as a connection comes in.
  TcpListener listener_;
};

TEST_F(SocketTest, TextsLeaveWholeAndInOrder) {
  Event sent;
  TcpSocket socket;
  std::string expected;
  std::vector<std::string> texts;
  for (int i = 0; i < 300; ++i) {
    // Lengths run from 0 to 11063, so there is an empty text, and many that need several pieces of
    // 1000 bytes. Letters change from text to text, which shows any mix-up of their order.
    texts.push_back(std::string(static_cast<std::size_t>(i * 37), static_cast<char>('a' + i % 26)));
    expected += texts.back();
  }
  // Set before the connection, so the server's side cannot miss the moment the last byte arrives.
  wanted_ = expected.size();
  ASSERT_EQ(connect(socket, listener_.port()), SocketResult::Done);
  EXPECT_TRUE(socket.connected());
  for (std::string& text : texts) socket.send(std::move(text));
  // An empty text works as a marker: its callback comes once all texts before it have left.
  socket.send("", [&](SocketResult result) {
    EXPECT_EQ(result, SocketResult::Done);
    sent.set();
  });
  ASSERT_TRUE(complete_.wait(kPatience));
  EXPECT_TRUE(sent.wait(kPatience));
  std::lock_guard lock(mutex_);
  EXPECT_EQ(received_, expected);
}

TEST_F(SocketTest, ALastTextLeavesBeforeTheSocketGoes) {
  wanted_ = 4;
  {
    TcpSocket socket;
    ASSERT_EQ(connect(socket, listener_.port()), SocketResult::Done);
    // The socket is destroyed right after this, without waiting; what was sent must still go out.
    socket.send("last");
  }
  ASSERT_TRUE(complete_.wait(kPatience));
  std::lock_guard lock(mutex_);
  EXPECT_EQ(received_, "last");
}

TEST_F(SocketTest, EndOfAPendingReceiveTellsWhoEndedIt) {
  for (bool peerCloses : {true, false}) {
    TcpSocket socket;
    // The event stays set from the first round, so without this the second would not wait for its
    // own connection.
    arrived_.reset();
    ASSERT_EQ(connect(socket, listener_.port()), SocketResult::Done);
    ASSERT_TRUE(arrived_.wait(kPatience));
    std::array<std::byte, 8> buffer;
    Event ended;
    SocketResult result = SocketResult::Done;
    socket.receive(buffer, [&](SocketResult outcome, std::size_t) {
      result = outcome;
      ended.set();
    });
    if (peerCloses) {
      // accepted_ belongs to the server's thread, so it is closed there.
      server_->post([this] { accepted_->close(); });
    } else {
      socket.close();
      EXPECT_FALSE(socket.connected());
    }
    ASSERT_TRUE(ended.wait(kPatience));
    // The same pending receive ends in both rounds, and its result tells the other side's close
    // from one's own.
    EXPECT_EQ(result, peerCloses ? SocketResult::PeerClosed : SocketResult::Disposed);
    EXPECT_FALSE(socket.connected());
  }
}

TEST_F(SocketTest, ARefusedConnectFailsAndSoDoesWhatFollows) {
  int freePort = 0;
  {
    const auto thread = std::make_shared<IoThread>();
    const TcpListener gone(thread, 0, [](std::unique_ptr<TcpSocket>) {});
    // A listener that is gone again leaves a port where nobody listens, so the connect is refused.
    freePort = gone.port();
    thread->stop();
  }
  TcpSocket socket;
  EXPECT_EQ(connect(socket, freePort), SocketResult::Failed);
  EXPECT_FALSE(socket.connected());
  std::array<std::byte, 8> buffer;
  Event ended;
  socket.receive(buffer, [&](SocketResult outcome, std::size_t) {
    EXPECT_NE(outcome, SocketResult::Done);
    ended.set();
  });
  EXPECT_TRUE(ended.wait(kPatience));
}

TEST_F(SocketTest, MayGoInsideItsOwnCallback) {
  auto socket = std::make_shared<TcpSocket>();
  Event done;
  // Taken before the move below, which leaves socket empty while the call still needs the object.
  TcpSocket* raw = socket.get();
  // The callback is the sole owner, so reset destroys the socket while its own callback runs. The
  // event comes after that, to show that the callback got through.
  raw->connect(IpAddress::loopback(), listener_.port(), [owner = std::move(socket), &done](SocketResult) mutable {
    owner.reset();
    done.set();
  });
  EXPECT_TRUE(done.wait(kPatience));
}

TEST(Event, StaysSetUntilReset) {
  Event event;
  EXPECT_FALSE(event.wait(1));
  event.set();
  EXPECT_TRUE(event.wait(0));
  // Waiting does not use the event up; only reset clears it.
  EXPECT_TRUE(event.wait(0));
  event.reset();
  EXPECT_FALSE(event.wait(1));
}

TEST(IpAddress, ReadsNumbersOnly) {
  for (const char* text : {"127.0.0.1", "255.1.2.3", "::1", "2001:db8::5"}) {
    const auto address = IpAddress::parse(text);
    ASSERT_TRUE(address) << text;
    EXPECT_EQ(address->text(), text);
  }
  for (const char* text : {"", "localhost", "1.2.3", "1.2.3.256", "1.2.3.4 ", ":::"}) {
    // Names, missing parts, a number above 255 and a trailing space are all refused.
    EXPECT_FALSE(IpAddress::parse(text)) << text;
  }
  EXPECT_EQ(lookUpHost("127.0.0.1"), IpAddress::loopback());
  EXPECT_EQ(lookUpHost("localhost"), IpAddress::loopback());
  EXPECT_FALSE(lookUpHost(""));
}

}  // namespace
}  // namespace engine
