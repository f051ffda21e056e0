/*
 * Opens the result window of the daily box: the reward and its text are set before the opening
 * starts, and the callback for the end is passed on.
 */
#include "screens/money/panel_treasure_box_result.h"

#include "engine/core/text.h"
#include "screens/money/string_ids.h"
#include "screens/money/treasure_box_item.h"
#include "tables/string_manager.h"

namespace client {

void Panel_TreasureBoxResult::OpenWindow(const WindowArguments& kArguments) {
  // Stays empty if the subject is no TreasureBoxItem.
  m_kWorldBoxItem = dynamic_cast<TreasureBoxItem*>(kArguments.kSubject.get());
  PlaceBox("TreasureBoxUI");
  SetReward(kArguments.lID, kArguments.iCount, engine::fill(StringManager::GetString(string_id::BoxFound), {""}));
  OpenBox(0, kArguments.funcCloseResult);
}

}  // namespace client
