#include "engine/relay/relay_message.h"

#include "engine/data/bytes.h"

namespace engine {
namespace {

constexpr std::size_t kLongest = 1 << 16;

void writeText(ByteWriter& writer, std::string_view text) {
  writer.write<std::uint16_t>(static_cast<std::uint16_t>(text.size())).bytes(text);
}

std::string readText(ByteReader& reader) { return std::string(reader.bytes(reader.read<std::uint16_t>())); }

}  // namespace

std::string encode(const RelayMessage& message) {
  ByteWriter writer;
  writer.write<RelayMessage::Kind>(message.kind);
  writer.write<std::int32_t>(message.member).write<std::int32_t>(message.object);
  writer.write<std::int32_t>(message.number).write<bool>(message.flag);
  writeText(writer, message.name);
  writeText(writer, message.data);
  return writer.take();
}

std::optional<RelayMessage> decodeRelayMessage(std::string_view bytes) {
  ByteReader reader(bytes);
  RelayMessage message;
  message.kind = reader.read<RelayMessage::Kind>();
  message.member = reader.read<std::int32_t>();
  message.object = reader.read<std::int32_t>();
  message.number = reader.read<std::int32_t>();
  message.flag = reader.read<bool>();
  message.name = readText(reader);
  message.data = readText(reader);
  const bool whole = !reader.failed() && reader.remaining() == 0 && message.kind < RelayMessage::Kind::Count;
  return whole ? std::optional(std::move(message)) : std::nullopt;
}

std::string RelayStream::frame(std::string_view message) {
  return ByteWriter().write<std::uint32_t>(static_cast<std::uint32_t>(message.size())).bytes(message).take();
}

void RelayStream::add(std::string_view bytes) { bytes_ += bytes; }

std::optional<std::string> RelayStream::next() {
  ByteReader reader(bytes_);
  const auto size = reader.read<std::uint32_t>();
  broken_ |= size > kLongest;
  if (broken_ || reader.failed() || size > reader.remaining()) return std::nullopt;
  std::string message(reader.bytes(size));
  bytes_.erase(0, reader.position());
  return message;
}

}  // namespace engine
