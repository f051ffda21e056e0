/*
 * Fills one GameInfo or IAPContents from one XML element: attributes go into the fields, child
 * elements become the ready items or the product's values. Season dates are kept as the table
 * gives them, and the two getters shift them to the device's zone at each call. The order matters
 * in ReadGameInfo, since the ready items build on the resid that is read before them.
 */
#include "tables/game_info.h"

#include "engine/core/clock.h"
#include "engine/data/xml.h"
#include "tables/game_data_util.h"
#include "tables/string_ids.h"

namespace client {
namespace {

// Takes the table's offset off and puts the device's on: at UTC+1 the shift is 1 - 9 = -8 hours,
// so 12:00 in the table becomes 04:00.
engine::DateTime ToLocal(engine::DateTime date) {
  return date.addHours(engine::Clock::current().utcOffsetHours() - GameInfo::kTableUtcOffset);
}

// Only 1 switches a flag on; 2 or -1 read as off, just as 0 does.
bool IsOne(const engine::Xml& kNode, std::string_view strName) { return kNode.number(strName) == 1; }

// Texts that a row doesn't name follow the item's place, as its picture does.
GameReadyItem ReadReadyItem(const engine::Xml& kNode, std::int32_t iPlace) {
  // Kept in two forms: a 2 gives IsShift false and iShiftType 2.
  const std::int32_t shift = kNode.number("shift");
  // An attribute that is present wins even when it is 0; the usual text plus the place is taken
  // only where it is absent.
  const auto text = [&](std::string_view strName, std::int64_t lUsual) {
    return kNode.attribute(strName) ? kNode.number(strName) : static_cast<std::int32_t>(lUsual) + iPlace;
  };
  return {.ID = kNode.number("id"),
          .IsConsume = IsOne(kNode, "consume"),
          .IsShift = shift == 1,
          .iShiftType = shift,
          .IsIconDiff = IsOne(kNode, "icondiff"),
          .iIconID = kNode.number("iconid"),
          .iNameID = text("nameid", string_id::ReadyItemName),
          .iDescID = text("descid", string_id::ReadyItemDesc)};
}

}  // namespace

engine::DateTime GameInfo::GetSeasonStartLocalTime() const { return ToLocal(m_dateSeasonStart); }
engine::DateTime GameInfo::GetSeasonEndLocalTime() const { return ToLocal(m_dateSeasonEnd); }

GameInfo ReadGameInfo(const engine::Xml& kNode) {
  GameInfo game;
  game.m_iIndex = kNode.number("id");
  game.m_strIcon = kNode.text("icon");
  game.m_strIconBG = kNode.text("bg");
  game.m_iSeasonCount = kNode.number("season");
  // Derived from the count, so a season of 0 or less means none.
  game.m_bIsSeason = game.m_iSeasonCount > 0;
  game.m_bIsOpen = IsOne(kNode, "open");
  game.m_bNeedReady = IsOne(kNode, "ready");
  game.m_bTransVideo = IsOne(kNode, "transvideo");
  game.m_bNeedDifficulty = IsOne(kNode, "difficulty");
  game.m_iTitleID = kNode.number("titleid");
  game.m_iPlayerDescID = kNode.number("playerdescid");
  game.m_iResID = kNode.number("resid");
  game.m_iMaxDifficulty = kNode.number("max_difficulty");
  game.m_iDefaultDifficulty = kNode.number("def_difficulty");
  game.m_iLockedDifficulty = kNode.number("locked_difficulty");
  game.m_iMaxStageID = kNode.number("max_stageid");
  game.m_fScoreFactor1 = GameDataUtil::GetIFloat(kNode, "scorefactor1");
  game.m_fScoreFactor2 = GameDataUtil::GetIFloat(kNode, "scorefactor2");
  game.m_iContinueTime = kNode.number("continue_time");
  game.m_iContinueJewel = kNode.number("continue_jewel");
  game.m_fHPFactor = GameDataUtil::GetIFloat(kNode, "hpfactor");
  game.m_fDamageFactor = GameDataUtil::GetIFloat(kNode, "damagefactor");
  game.m_fDefenceFactor = GameDataUtil::GetIFloat(kNode, "defencefactor");
  game.m_iMaxLife = kNode.number("maxlife");
  game.m_iPatchSize = kNode.number("patchsize");
  game.m_bBattle = IsOne(kNode, "battle");
  game.m_iUIOrder = kNode.number("uiorder");
  game.m_bPlayMovie = IsOne(kNode, "playmovie");
  game.m_strSeasonStart = kNode.text("seasonstart");
  game.m_strSeasonEnd = kNode.text("seasonend");
  // A date that can't be parsed becomes the default DateTime and doesn't stop the read; its text
  // stays as it was written.
  game.m_dateSeasonStart = engine::DateTime::parse(game.m_strSeasonStart).value_or(engine::DateTime{});
  game.m_dateSeasonEnd = engine::DateTime::parse(game.m_strSeasonEnd).value_or(engine::DateTime{});
  game.m_iSeasonTotalJewel = kNode.number("seasontotaljewel");
  for (std::size_t i = 0; i < game.m_iDifficultScore.size(); ++i) {
    // Reads diffscore0 to diffscore4, as the array's size sets the end. GetLong is used because
    // the scores are 64 bits wide.
    game.m_iDifficultScore[i] = GameDataUtil::GetLong(kNode, "diffscore" + std::to_string(i));
  }
  for (const engine::Xml child : kNode) {
    if (!child.isElement()) continue;
    // The size before the push counts the items from 0: with a resid of 20 the third element gets
    // place 22. Putting an element in between therefore shifts the usual texts of all that follow
    // it.
    const std::int32_t place = game.m_iResID + static_cast<std::int32_t>(game.m_listReadyItemInfo.size());
    game.m_listReadyItemInfo.push_back(ReadReadyItem(child, place));
  }
  return game;
}

IAPContents ReadIAPContents(const engine::Xml& kNode) {
  IAPContents product;
  product.m_iIdx = kNode.number("id");
  product.m_strProductID = kNode.text("android_pid");
  // Any positive number counts here, unlike the flags of the game table, which need exactly 1.
  product.m_bUseMeta = kNode.number("usemeta") > 0;
  product.m_iNameStringID = kNode.number("nameid");
  product.m_iDescriptionID = kNode.number("descid");
  product.m_strIconName = kNode.text("icon");
  // Summed in 64 bits so that the additions can't overflow on the way; values 30 and 70 give a
  // total of 100.
  std::int64_t total = 0;
  for (const engine::Xml child : kNode) {
    if (!child.isElement()) continue;
    product.m_iValues.push_back(child.number("value"));
    total += product.m_iValues.back();
  }
  product.m_iTotalValue = static_cast<std::int32_t>(total);
  return product;
}

}  // namespace client
