#pragma once

#include <gtest/gtest.h>

#include "engine/net/http.h"
#include "net/web/web_packet_module.h"
#include "tests/until.h"

namespace client {

// Frames until no request and no file is on its way or waits for its turn. One's answer may call for the next.
template <class Frame>
void requestsEnd(Frame frame) {
  int idle = 0;
  const auto step = [&] {
    engine::HttpClient::deliver();
    frame();
    idle = WebPacketModule::ms_bCallCallback && !WebPacketModule::ms_bFileUpload ? idle + 1 : 0;
  };
  EXPECT_TRUE(happens([&idle] { return idle == 5; }, step));
}

}  // namespace client
