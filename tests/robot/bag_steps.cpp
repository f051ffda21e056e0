/*
 * Sends the requests behind two things a player does with the bag. Pitching a tent is one message
 * over the village connection. Wearing an item is a chain: look up its part, fetch the bag, use
 * the item through the web server, and only then tell the village.
 */
#include "tests/robot/bag_steps.h"

#include "net/socket/client.h"
#include "net/socket/tcp_packet_send.h"
#include "net/socket/village_receiver.h"
#include "net/web/common_web_packet_process.h"
#include "net/web/recv_global_data.h"
#include "records/mmo_resource_table_manager.h"
#include "tables/game_table_data_util.h"

namespace robot {

using namespace client;

bool pitchTent(std::int32_t item, const std::string& title, const std::string& password) {
  const VillageActor* me = VillageReceiver::current().GetLocalPlayer();
  // True means that the request was sent, not that the tent stands.
  if (me == nullptr || !Client::m_RealTimeConnected) return false;
  TcpPacketSend::Send_CLIENT_TENT_USE_REQ(item, me->GetRenderPose().position, title, password);
  return true;
}

void wearItem(std::int32_t item, const std::function<void(bool)>& done) {
  const Data_Item* row = nullptr;
  // The item's row names its model, and the model's bone is the part it is worn on. An item
  // without either is refused at once, before any request.
  const MMOItemData* model = GameTableDataUtil::Get_Data_Item(item, row)
                                 ? MMOResourceTableManager::Instance().FindItemData(row->Resource)
                                 : nullptr;
  if (model == nullptr) return done(false);
  // Runs when the bag has arrived, after wearItem has returned, so everything it needs is captured
  // by value.
  const auto use = [item, done, part = model->parentBone] {
    const auto* stacks = RecvGlobalData::Instance().GetRecvMMOItemData().GetDataList(item);
    if (stacks == nullptr || stacks->empty()) return done(false);
    const auto worn = [item, done, part] {
      TcpPacketSend::Send_CLIENT_ITEM_EQUIP_REQ(RecvGlobalData::Instance().m_lIdx, static_cast<std::uint8_t>(part),
                                                item);
      // Reports success once the equip request is sent; the village's answer isn't awaited.
      done(true);
    };
    CommonWebPacketProcess::Instance()->Send_Packet_UseInvenItem(stacks->front()->m_IDX, item, part, worn,
                                                                 [done](int) { done(false); });
  };
  // The servers may have given it since the login.
  CommonWebPacketProcess::Instance()->Send_Packet_InvenItemList(use);
}

}  // namespace robot
