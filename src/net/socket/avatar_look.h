#pragma once

#include <optional>
#include <string_view>

#include "records/mmo_user_custom_data.h"

namespace client {

class Packet;

// How a user looks: the server sends the bytes that it keeps, the client reads them into a record.
struct AvatarLook {
  std::string_view bytes{};
  std::optional<MMOUserCustomData> record{};  // none when the avatar can't be shown

  void WriteTo(Packet& kPacket) const;
  void ReadFrom(Packet& kPacket);
};

}  // namespace client
