/*
 * Fills the entries of a channel choice and passes presses on. SetChannelItem gives an entry its
 * channels, its callback and its label, and a press hands those channels back through the
 * callback. Selection then sets the toggle by comparing the chosen channels with its own.
 */
#include "village/hud/channel_items.h"

#include <utility>

#include "engine/core/text.h"
#include "engine/scene/description.h"
#include "engine/ui/label.h"
#include "engine/ui/toggle.h"
#include "ui/windows/label_text.h"

namespace client {

// Widened before the 1 is added, so the largest channel number can't overflow. Channel 0 reads as
// 1.
std::string ChannelNumber(std::int32_t iChannel) { return engine::grouped(std::int64_t{iChannel} + 1); }

void ChannelGroupItem::describe(engine::Description& d) {
  d.child("Toggle", &ChannelGroupItem::m_toggle).child("Label", &ChannelGroupItem::m_labelChannel);
  d.operation("OnButtonChannelGroup", &ChannelGroupItem::OnButtonChannelGroup);
}

void ChannelGroupItem::SetChannelItem(std::int32_t iLow, std::int32_t iHigh, OnSelect funcOnSelect) {
  m_iChannelMin = iLow;
  m_iChannelMax = iHigh;
  m_funcOnSelect = std::move(funcOnSelect);
  // The label shows players' numbers while the fields keep the inner ones: 0 and 9 read as "1 ~
  // 10".
  SetLabelText(m_labelChannel, ChannelNumber(iLow) + " ~ " + ChannelNumber(iHigh));
}

void ChannelGroupItem::Selection(std::int32_t iLow, std::int32_t iHigh) {
  // Both ends must match, so a range that merely overlaps this one turns the toggle off.
  if (m_toggle) m_toggle->setValue(iLow == m_iChannelMin && iHigh == m_iChannelMax);
}

void ChannelGroupItem::OnButtonChannelGroup() { Call(m_funcOnSelect, m_iChannelMin, m_iChannelMax); }

void ChannelItem::describe(engine::Description& d) {
  d.child("Toggle", &ChannelItem::m_toggle).child("Label", &ChannelItem::m_labelChannel);
  d.operation("OnButtonChannel", &ChannelItem::OnButtonChannel);
}

void ChannelItem::SetChannelItem(std::int32_t iChannel, CommonCallBackInt funcOnSelect) {
  m_iChannel = iChannel;
  m_funcOnSelect = std::move(funcOnSelect);
  SetLabelText(m_labelChannel, ChannelNumber(iChannel));
}

void ChannelItem::Selection(std::int32_t iTarget) {
  if (m_toggle) m_toggle->setValue(iTarget == m_iChannel);
}

void ChannelItem::OnButtonChannel() { Call(m_funcOnSelect, m_iChannel); }

}  // namespace client
