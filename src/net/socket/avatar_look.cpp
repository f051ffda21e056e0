/*
 * Writes an avatar's look as raw bytes and keeps a received one only when it parses completely.
 */
#include "net/socket/avatar_look.h"

#include "net/socket/packet.h"
#include "records/user_custom_packet.h"

namespace client {

void AvatarLook::WriteTo(Packet& kPacket) const { kPacket.WriteBytes(bytes); }

void AvatarLook::ReadFrom(Packet& kPacket) {
  PacketRecordReader reader(kPacket);
  const eUserCustomResult result = ParseUserCustomPacket(reader, record.emplace());
  if (result != eUserCustomResult::Complete) record.reset();
  // Where a broken record ends is unknown, so nothing after it could be read.
  if (result == eUserCustomResult::Broken) kPacket.SkipToEnd();
}

}  // namespace client
