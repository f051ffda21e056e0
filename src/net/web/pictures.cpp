// Pictures by their address. They need neither the transport nor a session.
#include <optional>
#include <utility>

#include "engine/core/log.h"
#include "engine/core/tasks.h"
#include "engine/graphics/texture.h"
#include "engine/net/http.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/web_body.h"
#include "net/web/web_packet_module.h"

namespace client {
namespace {

// Fetches a picture, decodes it in a task and hands the finished texture to the callback.
// LoadPortrait and LoadTexture start the same routine, which waits frame by frame, first for the
// transfer and then for the decoding. Portraits differ in being decompressed first and in that a
// missing one is not logged.
constexpr std::size_t kMostPixels = 512 * 512;  // others send these pictures, and many are there at once

// Portraits lie compressed on the server.
engine::DecodedImage ReadPicture(const std::string& strFile, bool bPortrait) {
  // A portrait that can't be decompressed becomes an empty string and goes on to the decoder, so
  // there is a single path for pictures that can't be read.
  return engine::decodeImage(bPortrait ? WebPacketModule::DecompressToByte(strFile).value_or("") : strFile,
                             kMostPixels);
}

}  // namespace

engine::RoutineHandle CommonWebPacketProcess::LoadPortrait(const std::string& strAddress, OnLoadTexture funcOnFinish) {
  return run(ProcessLoadTexture(strAddress, true, std::move(funcOnFinish)));
}

engine::RoutineHandle CommonWebPacketProcess::LoadTexture(const std::string& strAddress, OnLoadTexture funcOnFinish) {
  return run(ProcessLoadTexture(strAddress, false, std::move(funcOnFinish)));
}

// The address is taken by value because the routine runs on after its caller has returned, when a
// reference might point to nothing.
engine::Routine CommonWebPacketProcess::ProcessLoadTexture(std::string strAddress, bool bPortrait,
                                                           OnLoadTexture funcOnFinish) {
  std::shared_ptr<engine::Texture> texture;
  // An empty address sends no request and goes straight to the callback with no texture.
  if (!strAddress.empty()) {
    engine::HttpRequest request;
    request.url = strAddress;
    request.largestBody = kLargestPicture;
    request.kind = engine::HttpKind::Picture;
    request.connectTimeout = request.silence = engine::kLongestSilence;
    const engine::HttpTransferPtr transfer = engine::HttpClient::current().send(std::move(request));
    while (!transfer->done()) co_await engine::nextFrame();
    if (transfer->succeeded()) {
      // The result's place is shared with the task, so it still exists for a late answer even if
      // the routine is gone. It stays empty until the decoding ends, which is what the loop below
      // waits for.
      const auto picture = std::make_shared<std::optional<engine::DecodedImage>>();
      engine::Tasks::current().start(
          *this, [file = transfer->takeBody(), bPortrait] { return ReadPicture(file, bPortrait); },
          [picture](engine::DecodedImage kDecoded) { *picture = std::move(kDecoded); });
      while (!*picture) co_await engine::nextFrame();
      // The first star opens the optional, which is filled by now; the second reaches the decoded
      // image, which tells whether the decoding worked.
      if (**picture) {
        texture = std::make_shared<engine::Texture>(std::move((*picture)->image));
      } else {
        engine::logWarning("The picture at " + strAddress + " can't be read: " + (*picture)->error);
      }
    } else if (transfer->state() == engine::HttpState::Finished && !bPortrait) {  // not everybody has one
      engine::logWarning("There is no picture at " + strAddress);
    }
  }
  // Reached on success and failure alike. The callback must expect a null texture when no picture
  // could be made.
  Call(funcOnFinish, texture);
}

}  // namespace client
