#pragma once

#include <array>
#include <cstdint>
#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "foundation/singleton.h"
#include "net/web/recv_feed_data.h"
#include "net/web/recv_friend_data.h"
#include "net/web/unanswered_purchases.h"
#include "net/web/web_callbacks.h"

namespace engine {
class Json;
}

namespace client {

enum class eHeroDefine : std::int32_t;
enum class eMMOAttachableBone : std::int32_t;
enum class eSiteType : std::int32_t;
struct MMOUserClothData;
struct MMOUserCustomData;
struct WebOperation;
struct WebRequest;

struct FileUploadInfo {
  std::string m_strDir;
  std::string m_strFileName;
  std::string m_data;
  CommonCallBack m_funcOnSuccess;
};

// The web API: one method an operation. A reply goes into RecvGlobalData before the success callback
// runs; a failure callback gets the server's result, or -1 when the request couldn't be delivered.
// While another request is on its way, a new one is dropped without a trace (methods that tell whether
// they sent then give false); those that say so wait for their turn instead, and WhenFree() lets any wait.
class CommonWebPacketProcess : public SingletonMonoDontDestroy<CommonWebPacketProcess> {
 public:
  // The running play's score has been reported, or is waiting to be.
  inline static bool g_bSendScore = false;

  void onFrame() override;

  // Lets any operation wait for its turn: funcSend runs once no other request is on its way. funcEnded runs when all
  // that it sent has ended, whatever came of it, also where the operation itself calls nobody back.
  void WhenFree(CommonCallBack funcSend, CommonCallBack funcEnded = {});

  // --- account ---
  void Send_Packet_Login(const std::string& strID, eSiteType eType, CommonCallBackBool funcSuccess,
                         CommonCallBackInt funcFail);  // success tells whether a character must be made first
  void Send_Packet_IDChange(const std::string& strLoginID, const std::string& strOldIdx, eSiteType eType,
                            CommonCallBack funcSuccess, CommonCallBackInt funcFail);
  void Send_Packet_Name(const std::string& strName, CommonCallBackBool funcSuccess,
                        CommonCallBack funcFail);  // success tells whether the name is free
  void Send_Packet_SignUp(const std::string& strName, const MMOUserCustomData& kData, CommonCallBack funcSuccess,
                          CommonCallBack funcFail);
  void Send_Packet_CharacterInfo(std::int64_t lUserIDX, CommonCallBack funcSuccess, CommonCallBackInt funcFail);
  void Send_Packet_MyMessage(const std::string& strMessage, CommonCallBack funcSuccess, CommonCallBackInt funcFail);
  bool Send_Packet_ChangeBaseBody(std::int64_t lIDX, std::int32_t iItemID, const MMOUserCustomData& kData,
                                  CommonCallBack funcSuccess, CommonCallBackInt funcFail);
  bool Send_Packet_ChangeFashionColor(std::int64_t lIDX, std::int32_t iItemID, const MMOUserClothData& kData,
                                      CommonCallBack funcSuccess, CommonCallBackInt funcFail);

  // --- feeds ---
  void Send_Packet_Feed(const std::string& strContent, CommonCallBack funcSuccess, CommonCallBackInt funcFail);
  void Send_Packet_Feed_Like(std::int64_t lFeedIDX, CommonCallBack funcSuccess, CommonCallBackInt funcFail);
  void Send_Packet_Feed_Delete(std::int64_t lFeedIDX, CommonCallBack funcSuccess, CommonCallBackInt funcFail);
  void Send_Packet_FeedList(eFeedType eType, std::int32_t iPage, CommonCallBack funcSuccess,
                            CommonCallBackInt funcFail);
  void Send_Packet_UserFeedList(std::int64_t lUserIDX, std::int32_t iPage, CommonCallBack funcSuccess,
                                CommonCallBackInt funcFail);
  void Send_Packet_Feed_Comment(std::int64_t lFeedIDX, const std::string& strContent, CommonCallBack funcSuccess,
                                CommonCallBackInt funcFail);
  void Send_Packet_Feed_Comment_Delete(std::int64_t lFeedIDX, std::int64_t lCommentIDX, CommonCallBack funcSuccess,
                                       CommonCallBackInt funcFail);
  void Send_Packet_Feed_CommentList(std::int64_t lFeedIDX, CommonCallBack funcSuccess, CommonCallBackInt funcFail);
  void Send_Packet_Feed_Report(std::int64_t lFeedIDX, CommonCallBack funcSuccess, CommonCallBackInt funcFail);

  // --- friends ---
  void Send_Packet_Friend(std::int64_t lFriendIDX, std::int32_t iGameNum);
  void Send_Packet_FriendByName(const std::string& strNick, std::int32_t iGameNum, CommonCallBackString funcSuccess,
                                CommonCallBack funcFail);
  bool Send_Packet_FriendList(std::int32_t iGameNum, eFriendListType eType, CommonCallBack funcSuccess,
                              CommonCallBack funcFail, bool bSilent = false);
  bool Send_Packet_GiftToFriend(const std::string& strNick, std::int64_t lItemIDX, std::int32_t iCount,
                                CommonCallBack funcSuccess, CommonCallBackInt funcFail);  // without an item: coins
  bool Send_Packet_FriendDel(std::int64_t lFriendIDX, CommonCallBack funcSuccess, CommonCallBackInt funcFail);

  // --- mail and push messages ---
  void Send_Packet_PostChoice(std::int64_t lPostIDX, CommonCallBack funcSuccess, CommonCallBack funcFail);
  void Send_Packet_PostChoiceAll(CommonCallBack funcSuccess, CommonCallBack funcFail);
  bool Send_Packet_PostList(CommonCallBack funcSuccess, CommonCallBack funcFail, bool bSilent = false);
  void Send_Packet_Push(const std::string& strTargetName, const std::string& strTitle, const std::string& strBody,
                        CommonCallBack funcSuccess, CommonCallBackInt funcFail);  // without a target: to all
  bool Send_Packet_PushOnOff(bool bOn, CommonCallBackBool funcSuccess, CommonCallBack funcFail);

  // --- pets ---
  void Send_Packet_PetList(CommonCallBack funcFinish);
  void Send_Packet_PetBuy(std::int32_t iPetID, const std::string& strName, CommonCallBack funcSuccess,
                          CommonCallBackInt funcFail);
  void Send_Packet_PetSell(std::int64_t lPetIDX, CommonCallBack funcSuccess, CommonCallBackInt funcFail);
  void Send_Packet_PetEquip(std::int64_t lPetIDX, bool bEquip, CommonCallBack funcSuccess, CommonCallBackInt funcFail);
  void Send_Packet_PetFeed(std::int64_t lPetIDX, CommonCallBack funcSuccess, CommonCallBackInt funcFail);
  void Send_Packet_PetGrow(std::int64_t lPetIDX, CommonCallBack funcSuccess, CommonCallBackInt funcFail);
  void Send_Packet_PetFriendship(std::int64_t lPetIDX, CommonCallBack funcSuccess, CommonCallBackInt funcFail);
  void Send_Packet_PetReward(std::int64_t lPetIDX, CommonCallBack funcSuccess, CommonCallBackInt funcFail);

  // --- quiz ---
  void Send_Packet_Workbook_List(std::int32_t iGrade, std::int32_t iLanguage, std::int32_t iType,
                                 OnLoadedWorkbookList funcSuccess, CommonCallBackInt funcFail);
  void Send_Packet_Workbook_Add(std::int32_t iGrade, std::int32_t iLanguage, std::int32_t iType,
                                const std::array<std::string, 5>& strExam, std::int32_t iRightAnswer,
                                CommonCallBack funcSuccess, CommonCallBackInt funcFail);
  void Send_Packet_Workbook_Answer(const std::vector<std::int64_t>& lIDXs, const std::vector<std::int32_t>& iAnswers,
                                   bool bInSchool, OnWorkbookSolvingComplete funcSuccess, CommonCallBackInt funcFail);

  // --- mini-games ---
  void Send_Packet_GameStart(CommonCallBack funcSuccess, CommonCallBackInt funcFail);
  // It was asked for, and no answer came. The server may have taken the heart, and allows it without another one.
  bool IsGameStartUnanswered() const;
  void Send_Packet_GameRestart(CommonCallBack funcSuccess, CommonCallBackInt funcFail);
  // Once a play; waits for its turn. The card battle reports only whether it was won (1 or 0), all others -1.
  void Send_Packet_Score(std::int64_t lScore, eHeroDefine eCharNum, CommonCallBack funcSuccess, CommonCallBack funcFail,
                         std::int32_t iMemoryGameWin = -1);
  bool Send_Packet_MyRank(std::int32_t iGameNum, CommonCallBack funcSuccess, CommonCallBack funcFail);
  bool Send_Packet_Rank(std::int32_t iGameNum, CommonCallBack funcSuccess, CommonCallBack funcFail);
  bool Send_Packet_CheckHeart(CommonCallBack funcSuccess, CommonCallBack funcFail);
  void Send_Packet_GameTargetIDX(std::int32_t iPlayerID, std::int64_t lTargetIDX, OnGameTarget funcSuccess,
                                 CommonCallBackInt funcFail);
  void Send_Packet_MMOGame_Result(std::int32_t iKillCount, CommonCallBackInt funcSuccess, CommonCallBackInt funcFail);

  // --- game items, the daily mission and fishing ---
  bool Send_Packet_UserParamListDetail(std::int32_t iGameNum, CommonCallBack funcSuccess, CommonCallBack funcFail);
  void Send_Packet_BuyParam(std::int32_t iParamID, std::int32_t iShift, CommonCallBack funcSuccess,
                            CommonCallBackInt funcFail);
  bool IsBuyParamUnanswered(std::int32_t iParamID, std::int32_t iShift) const;  // it may have been paid for
  void Send_Packet_UseParam(std::int32_t iParamType, CommonCallBack funcSuccess, CommonCallBack funcFail,
                            bool bNeedLoadingIcon = true);
  void Send_Packet_UserAdParam(std::int32_t iType, CommonCallBack funcSuccess,
                               CommonCallBack funcFail);  // 1 gained, 2 spent; waits for its turn
  void Send_Packet_DailyMission(OnDailyMissionSuccess funcSuccess, CommonCallBackInt funcFail);
  void Send_Packet_FishingStart(std::int32_t iSkillID, CommonCallBack funcSuccess, CommonCallBackInt funcFail);
  void Send_Packet_FishingResult(std::int32_t iSkillID, bool bSuccess, CommonCallBack funcSuccess,
                                 CommonCallBackInt funcFail);  // waits for its turn

  // --- bag and water tank ---
  void Send_Packet_InvenItemList(CommonCallBack funcFinish, bool bSilent = false);
  void Send_Packet_BuyInvenItem(std::int32_t iItemID, std::int32_t iCount, CommonCallBack funcSuccess,
                                CommonCallBackInt funcFail);
  void Send_Packet_SellInvenItem(std::int64_t lItemIDX, std::int32_t iCount, CommonCallBack funcSuccess,
                                 CommonCallBackInt funcFail);
  void Send_Packet_UseInvenItem(std::int64_t lItemIDX, std::int32_t iItemID, eMMOAttachableBone eParts,
                                CommonCallBack funcSuccess, CommonCallBackInt funcFail);
  void Send_Packet_EquipBait(std::int64_t lItemIDX, std::int32_t iItemID, bool bEquip, CommonCallBack funcSuccess,
                             CommonCallBackInt funcFail);
  void Send_Packet_RegWarehouseItem(std::int64_t lItemIDX, std::int32_t iItemID, CommonCallBack funcSuccess,
                                    CommonCallBackInt funcFail);
  void Send_Packet_OutWarehouseItem(std::int64_t lWarehouseIDX, CommonCallBack funcSuccess, CommonCallBackInt funcFail);
  void Send_Packet_WarehouseItemList(std::int64_t lUserIDX, CommonCallBack funcSuccess, CommonCallBackInt funcFail);
  void Send_Packet_WarehouseItemFeed(std::int64_t lWarehouseIDX, CommonCallBack funcSuccess,
                                     CommonCallBackInt funcFail);
  void Send_Packet_UseNameItem(std::int64_t lItemIDX, std::int32_t iItemID, const std::string& strName,
                               OnNameChanged funcSuccess, CommonCallBackInt funcFail);

  // --- money and clothes ---
  bool Send_Packet_ShopCoinList(CommonCallBack funcSuccess, CommonCallBack funcFail);
  bool Send_Packet_ShopHeartList(CommonCallBack funcSuccess, CommonCallBack funcFail);
  bool Send_Packet_ShopJewelList(CommonCallBack funcSuccess, CommonCallBack funcFail);
  bool Send_Packet_BuyCoin(std::int64_t lShopIdx, OnBuySuccess funcSuccess, CommonCallBackInt funcFail);
  bool Send_Packet_BuyHeart(std::int64_t lShopIdx, OnBuySuccess funcSuccess, CommonCallBackInt funcFail);
  void Send_Packet_BuyJewel(const std::string& strProductID, const std::string& strSign, const std::string& strOrderID,
                            OnBuySuccess funcSuccess, CommonCallBackInt funcFail);  // waits for its turn
  bool Send_Packet_BuyFashion(const std::vector<std::int64_t>& listFashionIDs, CommonCallBack funcSuccess,
                              CommonCallBackInt funcFail);
  bool Send_Packet_EquipFashion(const std::vector<std::int64_t>& listFashionIDs, CommonCallBack funcSuccess,
                                CommonCallBackInt funcFail);

  // --- files and pictures: any number beside the requests ---
  void Send_Packet_FileUpload(const FileUploadInfo& kFileInfo);  // waits for its turn
  engine::RoutineHandle LoadPortrait(const std::string& strAddress, OnLoadTexture funcOnFinish);
  engine::RoutineHandle LoadTexture(const std::string& strAddress, OnLoadTexture funcOnFinish);
  // Into a widget, if it still exists by then. A picture that can't be had clears it only where that is wanted.
  template <class Widget>
  engine::RoutineHandle LoadTexture(Widget* kTarget, const std::string& strAddress, bool bNeedNull) {
    if (kTarget == nullptr) return {};
    return LoadTexture(strAddress, [target = engine::Ref(kTarget), bNeedNull](const auto& kTexture) {
      if (target && (kTexture != nullptr || bNeedNull)) target->setTexture(kTexture);
    });
  }

  // --- dialogs ---
  // Without a message the general one. Result -1 shows no code; a code of its own is shown in place of the result.
  // Where another dialog is open, the button's function runs at once.
  static void ShowError(const std::string& strMessage, int iResult, const CommonCallBack& funcOk = {},
                        const std::string& strCustomCode = {});
  static void EndSession();  // tells the player that the server has ended it
  static void CommonSessionError();

 private:
  static std::string GetUndeliveredText();
  bool Send(WebRequest kRequest);
  bool SendShopList(const WebOperation& kOperation, eShopCategory eCategory, const CommonCallBack& funcSuccess,
                    const CommonCallBack& funcFail);
  bool Post(const std::shared_ptr<const WebRequest>& kRequest);
  void Repeat(const std::shared_ptr<const WebRequest>& kRequest);
  void Receive(const std::shared_ptr<const WebRequest>& kRequest, const std::string& strPacket);
  void Fail(const std::shared_ptr<const WebRequest>& kRequest, const std::string& strError, int iFailCount,
            int iMaxFailCount);
  void GiveUp(const std::shared_ptr<const WebRequest>& kRequest);
  // While another request is on its way: calls later, and true.
  bool Waits(CommonCallBack funcSend);
  engine::Routine ProcessLoadTexture(std::string strAddress, bool bPortrait, OnLoadTexture funcOnFinish);

  struct Watch;

  inline static int ms_iLastOrder = 0;  // of all that were sent since the program's start
  std::deque<CommonCallBack> m_queWaiting;
  std::shared_ptr<void> m_kWatch;           // of what is being sent
  int m_iRepeated = 0;                      // the order that is made up anew
  std::vector<CommonCallBack> m_listEnded;  // to be told in the next frame
  UnansweredPurchases m_kUnanswered;
  std::deque<FileUploadInfo> m_queFileUploadPacket;
};

}  // namespace client
