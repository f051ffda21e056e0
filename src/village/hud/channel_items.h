/*
 * Declares two kinds of entry for choosing a channel, one for a range and one for a single
 * channel. Both are set up with a callback first and then told what is selected, and they keep
 * channels counted from 0 throughout.
 */
#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/scene/component.h"
#include "foundation/callbacks.h"

namespace engine {
class Description;
class Label;
class Toggle;
}  // namespace engine

namespace client {

// Channels count from 0, players from 1.
std::string ChannelNumber(std::int32_t iChannel);

// A range of channels to choose from.
class ChannelGroupItem : public engine::Component {
 public:
  using OnSelect = std::function<void(std::int32_t iLow, std::int32_t iHigh)>;
  static void describe(engine::Description& d);

  void SetChannelItem(std::int32_t iLow, std::int32_t iHigh, OnSelect funcOnSelect);
  // Both ends belong to the range: 10 to 19 holds 10 and 19 but not 20.
  bool CheckChannel(std::int32_t iChannel) const { return m_iChannelMin <= iChannel && iChannel <= m_iChannelMax; }
  void Selection(std::int32_t iLow, std::int32_t iHigh);
  void OnButtonChannelGroup();

 private:
  engine::Ref<engine::Toggle> m_toggle;
  engine::Ref<engine::Label> m_labelChannel;
  // Until SetChannelItem is called the range is 0 to 0, so CheckChannel already says yes to
  // channel 0.
  std::int32_t m_iChannelMin = 0, m_iChannelMax = 0;
  OnSelect m_funcOnSelect;
};

// One channel.
class ChannelItem : public engine::Component {
 public:
  static void describe(engine::Description& d);

  void SetChannelItem(std::int32_t iChannel, CommonCallBackInt funcOnSelect);
  void Selection(std::int32_t iTarget);
  void OnButtonChannel();

 private:
  engine::Ref<engine::Toggle> m_toggle;
  engine::Ref<engine::Label> m_labelChannel;
  std::int32_t m_iChannel = 0;
  CommonCallBackInt m_funcOnSelect;
};

}  // namespace client
