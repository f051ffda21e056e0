// Pictures by their address. They need neither the transport nor a session.
#include <optional>
#include <utility>

#include "engine/core/log.h"
#include "engine/graphics/texture.h"
#include "engine/net/http.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/web_body.h"
#include "net/web/web_packet_module.h"

namespace client {
namespace {

// Portraits lie compressed on the server.
std::shared_ptr<engine::Texture> ReadPicture(const std::string& strAddress, std::string strFile, bool bPortrait) {
  const auto file = bPortrait ? WebPacketModule::DecompressToByte(strFile) : std::optional(std::move(strFile));
  engine::DecodedImage picture = engine::decodeImage(file.value_or(""));
  if (picture) return std::make_shared<engine::Texture>(std::move(picture.image));
  engine::logWarning("The picture at " + strAddress + " can't be read: " + picture.error);
  return nullptr;
}

}  // namespace

engine::RoutineHandle CommonWebPacketProcess::LoadPortrait(const std::string& strAddress, OnLoadTexture funcOnFinish) {
  return run(ProcessLoadTexture(strAddress, true, std::move(funcOnFinish)));
}

engine::RoutineHandle CommonWebPacketProcess::LoadTexture(const std::string& strAddress, OnLoadTexture funcOnFinish) {
  return run(ProcessLoadTexture(strAddress, false, std::move(funcOnFinish)));
}

engine::Routine CommonWebPacketProcess::ProcessLoadTexture(std::string strAddress, bool bPortrait,
                                                           OnLoadTexture funcOnFinish) {
  std::shared_ptr<engine::Texture> texture;
  if (!strAddress.empty()) {
    engine::HttpRequest request;
    request.url = strAddress;
    request.largestBody = kLargestPicture;
    const engine::HttpTransferPtr transfer = engine::HttpClient::current().send(std::move(request));
    while (!transfer->done()) co_await engine::nextFrame();
    if (transfer->succeeded()) {
      texture = ReadPicture(strAddress, transfer->takeBody(), bPortrait);
    } else {
      engine::logWarning("There is no picture at " + strAddress + ". " + transfer->error());
    }
  }
  Call(funcOnFinish, texture);
}

}  // namespace client
