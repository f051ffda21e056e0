#pragma once

#include <array>
#include <cstddef>
#include <optional>
#include <type_traits>
#include <vector>

#include "net/socket/packet.h"

// A message names its fields once, in the order on the wire. Whoever builds it, handles it or
// serves it goes through that list:
//
//   struct MovePos {
//     std::int64_t idx = 0;
//     engine::Vec3 target{0};
//     bool run = false;
//     template <class Form>
//     void Fields(Form& form) { form(idx, target, run); }
//   };
//
// A field that depends on an earlier one stands behind an `if`; one that may be missing at the
// message's end is given to Optional. Texts are views into the packet that was read.
namespace client::message {

// A list with its count in front.
template <class Count, class T>
struct CountedList : std::vector<T> {
  using std::vector<T>::vector;
  using CountType = Count;
};

namespace detail {

template <class T>
inline constexpr bool kIsCountedList = false;
template <class Count, class T>
inline constexpr bool kIsCountedList<CountedList<Count, T>> = true;
template <class T>
inline constexpr bool kIsOptional = false;
template <class T>
inline constexpr bool kIsOptional<std::optional<T>> = true;
template <class T>
inline constexpr bool kIsArray = false;
template <class T, std::size_t N>
inline constexpr bool kIsArray<std::array<T, N>> = true;

}  // namespace detail

class MessageWriter {
 public:
  explicit MessageWriter(Packet& kPacket) : m_kPacket(kPacket) {}

  template <class... Field>
  void operator()(Field&... fields) {
    (WriteOne(fields), ...);
  }
  template <class T>
  void Optional(T& field, bool bSend, std::size_t = 0) {
    if (bSend) WriteOne(field);
  }

 private:
  template <class T>
  void WriteOne(T& field) {
    if constexpr (requires { field.Fields(*this); }) {
      field.Fields(*this);
    } else if constexpr (requires { field.WriteTo(m_kPacket); }) {
      field.WriteTo(m_kPacket);
    } else if constexpr (detail::kIsCountedList<T>) {
      m_kPacket.Write(static_cast<typename T::CountType>(field.size()));
      for (auto& item : field) WriteOne(item);
    } else if constexpr (detail::kIsArray<T>) {
      for (auto& item : field) WriteOne(item);
    } else if constexpr (detail::kIsOptional<T>) {
      WriteOne(*field);
    } else {
      m_kPacket.Write(field);
    }
  }

  Packet& m_kPacket;
};

class MessageReader {
 public:
  explicit MessageReader(Packet& kPacket) : m_kPacket(kPacket) {}

  template <class... Field>
  void operator()(Field&... fields) {
    (ReadOne(fields), ...);
  }
  // Whether it came shows in what is left of the message: the field alone, or with all that may
  // follow it. A missing one keeps its value.
  template <class T>
  void Optional(T& field, bool, std::size_t iMayFollow = 0) {
    const std::size_t left = m_kPacket.GetLeft();
    const std::size_t size = std::is_arithmetic_v<T> ? sizeof(T) : 1;
    if (left == size || left >= size + iMayFollow) ReadOne(field);
  }

 private:
  template <class T>
  void ReadOne(T& field) {
    if constexpr (requires { field.Fields(*this); }) {
      field.Fields(*this);
    } else if constexpr (requires { field.ReadFrom(m_kPacket); }) {
      field.ReadFrom(m_kPacket);
    } else if constexpr (detail::kIsCountedList<T>) {
      const auto count = m_kPacket.Read<typename T::CountType>();
      for (std::size_t i = 0; i < count && !m_kPacket.IsEnd(); ++i) ReadOne(field.emplace_back());
    } else if constexpr (detail::kIsArray<T>) {
      for (auto& item : field) ReadOne(item);
    } else if constexpr (detail::kIsOptional<T>) {
      ReadOne(field.emplace());
    } else {
      field = m_kPacket.Read<T>();
    }
  }

  Packet& m_kPacket;
};

struct Nothing {
  template <class Form>
  void Fields(Form&) {}
};

// A message of one field.
template <class T>
struct Single {
  T value{};
  template <class Form>
  void Fields(Form& form) {
    form(value);
  }
};
using UserIdx = Single<std::int64_t>;  // or a tent's, which is its owner's

template <class T>
struct MessageList {
  CountedList<std::uint16_t, T> items;
  template <class Form>
  void Fields(Form& form) {
    form(items);
  }
};

template <class Message>
void WriteMessage(Packet& kPacket, const Message& message) {
  MessageWriter writer(kPacket);
  const_cast<Message&>(message).Fields(writer);  // one list serves both ways; writing changes nothing
}

template <class Message>
Message ReadMessage(Packet& kPacket) {
  Message message;
  MessageReader reader(kPacket);
  message.Fields(reader);
  return message;
}

}  // namespace client::message
