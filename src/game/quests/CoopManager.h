#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "data/tables/CoopId.h"
#include "engine/base/Callback.h"
#include "engine/base/Hold.h"
#include "game/quests/ToPlay.h"
#include "net/social/Refused.h"
#include "records/data/Arena.h"
#include "records/enums/Battle.h"
#include "records/enums/Users.h"

namespace proto {
struct GetCoopListReceiveData;
struct UserBattleInfo;
struct UserLimitedPointInfo;
} // namespace proto

// The tabs of co-op quests.
enum class CoopModeTab : int32_t { None, Create, Matching };

// The quests that are played with others, usual ones and those of floods, and the stamina that they take. Start-up adds
// it to the main object. CoopRooms brings the player into their rooms.
class CoopManager : public ComponentSingleton<CoopManager> {
 public:
  using Done = engine::Callback<void()>;

  using CoopId = ::CoopId;
  static constexpr CoopId ParseCoopId(int32_t coopid) { return CoopId::Parse(coopid); }

  // The choice: a part of what StoryManager knows to be played.

  static const ToPlay::Coop& chosen();
  static std::shared_ptr<proto::CoopInfo> currentCoopInfo() { return chosen().info; }
  static int32_t coopId();      // of the chosen one, or else of the one being played
  CoopModeTab selectTab{};      // where it was chosen
  int32_t recent_deckid = 0;    // with which the last one was started; 0 for none
  int32_t recentDeckId() const; // or else the selected one

  int32_t recentRoomNumber = 0;     // of the last room; 0 for none
  bool isWaitingRejoinRoom = false; // it is looked for, to play there once more
  // The battle that is taken up, and the number of its room.
  void SetComebackInfo(const proto::UserBattleInfo& battle, int32_t room_number);

  // What the server told last of all co-op quests, and of those that were played.

  std::vector<proto::CoopInfo> recvCoopInfoList;
  std::vector<proto::CoopHistoryInfo> recvCoopHistoryInfo;
  const proto::CoopHistoryInfo* GetCoopHistoryInfo(int32_t coopid) const; // null when there is none
  void CheckGetFirstReward(int32_t coopid, GameResult result);            // a quest that was won is no longer new

  using CoopList = proto::GetCoopListReceiveData;
  void ReceiveCoopList(const engine::Callback<void(const CoopList& list)>& cb, const Refused& warning);

  // Requests, for either kind of quest.

  void StartSendCoop(WorkerType type, int32_t coopid, int32_t deck_id, const Done& cb, const Refused& warning);
  void EndCoop(WorkerType type, const Done& cb, const Refused& warning);
  using Rooms = std::vector<proto::CoopRoomInfo>;
  void SearchRoomByNumber(WorkerType type, int32_t room_number, const engine::Callback<void(const Rooms& rooms)>& cb,
                          const Refused& warning);
  // The server counts one as under way.
  static bool IsPlaying(WorkerType type);

  // Stamina. Players see units of 300 points. What was bought is kept apart, and each of the two is rounded down.

  static constexpr int32_t StaminaUnit = 300;
  using Point = std::shared_ptr<proto::UserLimitedPointInfo>;
  static Point GetLimitedPointInfo(LimitedPointType type); // null where there is none
  static Point coopStaminaInfo() { return GetLimitedPointInfo(LimitedPointType::CoopStamina); }
  static Point coopStaminaBuyCountInfo() { return GetLimitedPointInfo(LimitedPointType::CoopStaminaBuyCount); }
  static Point coopStaminaPurchaseInfo() { return GetLimitedPointInfo(LimitedPointType::CoopStaminaPurchase); }
  static int32_t coopStaminaPointPurchase();
  static int32_t coopStaminaPointTotal();
  static int32_t coopStaminaPointMax();
  static int32_t coopStaminaPurchase() { return coopStaminaPointPurchase() / StaminaUnit; }
  static int32_t coopStaminaTotal();
  static int32_t coopStaminaMax() { return coopStaminaPointMax() / StaminaUnit; }
  static int32_t getCoopStaminaBuyRemain(); // how many units still fit
  static int32_t StaminaPrice();            // of the next unit, in gems: it gets dearer with each one of a day

  // The notice that stamina has come back.

  static constexpr std::string_view KeyCheckDailyCoopStaminaGet = "coop_stamina_check_daily";
  bool isNeedNotice = false;
  bool isNeedNoticeForce = false; // whatever the player has chosen: it is nearly full
  // For who buys some: while it is held, the next change needs none.
  [[nodiscard]] engine::Hold AddMoneyLimitedPoint();
  static bool GetCheckDailyCoopStaminaGet(); // not again today
  static void SetCheckDailyCoopStaminaGet(bool on);
  bool IsSkipOpenCommonCoopStaminaGet() const;
  void OpenCommonCoopStaminaGet(const Done& on_complete);
  void ClearCoopStaminaGetNotice();

  // Called by PlayerDataHooks.
  void OnDiffUserLimitedPointReceive(const Point& old, const Point& point);

  void OnCreated() override;

  COMPONENT(CoopManager, ComponentSingleton<CoopManager>)

 private:
  bool isAddMoneyLimitedPoint_ = false; // the next change was bought
};
