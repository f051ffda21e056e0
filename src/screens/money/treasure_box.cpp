/*
 * Keeps one daily box standing at one of the child spots while the mission is enabled. onCreate
 * gathers the spots, onStart switches the check on, and onFrame then looks every three seconds
 * until a box stands. OnComplete removes the box, forgets its spot and switches the check on
 * again.
 */
#include "screens/money/treasure_box.h"

#include "engine/core/random.h"
#include "engine/scene/description.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"
#include "foundation/bundle_asset.h"
#include "foundation/callbacks.h"
#include "foundation/client_front.h"
#include "foundation/kept.h"
#include "net/web/recv_global_data.h"
#include "screens/money/string_ids.h"
#include "screens/money/treasure_box_item.h"
#include "tables/string_manager.h"
#include "village/signs/mmo_toast.h"

namespace client {
namespace {

constexpr float kCheckSeconds = 3;
constexpr float kToastSeconds = 5;

// Part of the key for the kept spot, so that each player has a spot of their own.
std::string GetUser() { return std::to_string(RecvGlobalData::Instance().m_lIdx); }

}  // namespace

void TreasureBox::describe(engine::Description&) {}

void TreasureBox::onCreate() {
  for (const auto& spot : object().children()) {
    for (const auto& mark : spot->children()) mark->destroy();  // only shows the place to authors
    m_listPosition.emplace_back(spot.get());
  }
}

void TreasureBox::onStart() {
  m_kCheckTimer.Reset();
  // Without spots the check stays off, so onFrame never has GetPosition choose from an empty list.
  m_bCheck = !m_listPosition.empty();
}

void TreasureBox::onFrame() {
  if (!m_bCheck || !Every(kCheckSeconds, m_kCheckTimer)) return;
  CheckTreasureBox();
}

void TreasureBox::CheckTreasureBox() {
  if (!m_kTreasureBoxItem && RecvGlobalData::Instance().EnableMission()) CreateTreasureBox();
}

void TreasureBox::CreateTreasureBox() {
  const engine::SceneObject* model = LoadTemplate("mmo/camping", "TreasureBox");
  // m_bCheck is still on here, so a template that can't be loaded yet is tried again at the next
  // check.
  if (model == nullptr) return;
  engine::SceneObject& spot = *m_listPosition[GetPosition()];
  engine::SceneObject* box = world().clone(*model, &spot);
  box->setLocalPose(engine::Vec3(0), engine::kNoRotation, engine::Vec3(1));
  box->setLayer(spot.layer());  // what a finger touches has a layer of its own
  m_kTreasureBoxItem = box->get<TreasureBoxItem>();
  if (!m_kTreasureBoxItem) return;
  m_kTreasureBoxItem->SetTreasureBoxItem(true, IfAlive(this, &TreasureBox::OnComplete));
  TellOfBox();
  m_bCheck = false;
}

std::size_t TreasureBox::GetPosition() const {
  const auto spots = static_cast<std::int32_t>(m_listPosition.size());
  std::int32_t spot = kept::TreasurePlace.Get(GetUser());
  // A kept spot is used only if it fits the present list: with 4 spots a kept 2 stands, while 4 or
  // a negative number is drawn anew and stored.
  if (spot < 0 || spot >= spots) {
    spot = engine::Random::shared().range(0, spots);
    kept::TreasurePlace.Set(spot, GetUser());
  }
  return static_cast<std::size_t>(spot);
}

void TreasureBox::TellOfBox() {
  const std::string today = RecvGlobalData::Instance().GetNowTime().format("yyyy-MM-dd");
  // Compared as a date text, so the toast comes again as soon as GetNowTime gives another day.
  if (kept::TreasureTold.Get() == today) return;
  kept::TreasureTold.Set(today);
  const engine::SceneObject* model = LoadTemplate("mmo/camping", "TreasureBoxUI");
  // Without the template the toast still comes, only without its picture.
  MMOToast::Toast(StringManager::GetString(string_id::BoxWaits), kToastSeconds,
                  model ? world().clone(*model, nullptr) : nullptr);
}

void TreasureBox::OnComplete(int iState) {
  if (iState == TreasureBoxItem::Coins) ClientFront::current().RefreshMoney(eMoneyDisplay::All);
  if (iState == TreasureBoxItem::Item) ClientFront::current().ReloadShownBag();
  // Forgotten with the box, so that the next one draws a new spot. This also happens for Nothing,
  // which refreshes neither money nor bag.
  kept::TreasurePlace.Remove(GetUser());
  if (m_kTreasureBoxItem) m_kTreasureBoxItem->object().destroy();
  m_kTreasureBoxItem.reset();
  m_kCheckTimer.Reset();
  m_bCheck = true;
}

}  // namespace client
