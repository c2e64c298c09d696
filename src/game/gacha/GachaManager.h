#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "engine/base/Callback.h"
#include "engine/base/Hold.h"
#include "engine/base/Signal.h"
#include "game/gacha/GachaPay.h"
#include "net/social/Refused.h"
#include "records/data/Gacha.h"
#include "records/methods/Gacha.h"

namespace proto {
struct CommonResultReceiveData;
}

// What the server offers to draw, what the player has chosen of it, and the last replies. All gacha pages share it, and
// it stays when they close. Start-up adds it to the main object.
class GachaManager : public ComponentSingleton<GachaManager> {
 public:
  using Gacha = std::shared_ptr<proto::GachaInfo>;
  template <class Reply>
  using Success = engine::Callback<void(std::shared_ptr<Reply> reply)>;
  using PayInfo = GachaPay::Info;
  using TicketKindFlag = GachaPay::TicketKindFlag;

  // What comes with a draw besides its cards.
  struct GachaBonusInfo {
    int32_t play_num = 0; // the cards of that draw; 0 where a step earns it
    int32_t step = 0;     // from 1 on
    bool is_pay = false;  // only for gems that were paid for
    std::vector<cache::RewardSimple> rewards;
  };

  // The gachas

  std::vector<Gacha> gachaInfos; // those that are listed; a draw changes them in place
  int32_t selectGachaIndex = 0;  // the one on the screen
  Gacha SelectedGacha() const;   // null where there is none
  Gacha GetGachaInfo(int32_t gachaid) const;
  void SelectGachaInfo(int32_t gachaid); // nothing changes when it isn't listed
  void TakeGachaList(const proto::GetGachaListReceiveData& reply);
  void UpdateGachaList();

  static bool IsNew(int32_t gacha_id); // the player hasn't seen it yet
  void CheckNew(int32_t gacha_id);     // now they have
  void UpdateNewBadge();               // for home: some gacha is new

  static bool IsEndTime(const proto::GachaInfo& gacha_info);
  static std::string EndTimeText(const proto::GachaInfo& gacha_info); // says when it was over
  // Tells the player that it is over, and leads home. False, and nothing happens, while it runs.
  static bool OpenEndTimePopup(const proto::GachaInfo& gacha_info);

  std::vector<GachaBonusInfo> gachaBonusInfos; // of the selected gacha
  void CreateGachaBonsuList();

  // The draw under way

  Gacha selectGachaInfo;         // whose button was pressed
  int32_t playIndex = 0;         // and which one
  std::vector<PayInfo> payInfos; // the ways to pay for it
  int32_t selectPayIndex = 0;    // the one that the player has chosen
  PayInfo payInfo() const;       // not valid where there is none
  void UpdatePayInfos(int32_t playIndex);

  GachaPayType prevPaytype{}; // how the last draw was paid: only one like it can follow
  int32_t prevPayId = 0;
  void RememberPayment();
  int32_t beforePoint = 0; // the medals before it
  std::shared_ptr<const proto::ExecuteGachaReceiveData> result;
  static std::shared_ptr<proto::ExecuteGachaReceiveData> TutorialResult(); // of the first draw of all
  bool reloadRequest = false; // a draw was refused: what is on the screen may be stale
  // Nobody is led home between the payment and the last look at what came: whoever shows that gives it back.
  engine::Hold drawing;

  // Requests. What a reply changes is in the records before the callback runs.

  void SendGetGachaList(const Success<proto::GetGachaListReceiveData>& success, const Refused& warning);
  void SendExecuteGacha2(int32_t gachaid, GachaPayType type, int32_t pay_typeid, int32_t index, int32_t exec_num,
                         const Success<proto::ExecuteGachaReceiveData>& success, const Refused& warning);
  void SendResetGachaBox(int32_t gachaid, const Success<proto::ResetGachaBoxReceiveData>& success,
                         const Refused& warning);
  void SendGetGachaHistory(int32_t gachaid, const Success<proto::GetGachaHistoryReceiveData>& success,
                           const Refused& warning);
  void SendGetGachaDetail(int32_t gachaid, const Success<proto::GetGachaDetailReceiveData>& success,
                          const Refused& warning);
  void SendExecuteGachaPointTrade(int64_t lineup_id, const Success<proto::ExecuteGachaPointTradeReceiveData>& success,
                                  const Refused& warning);
  void SendAskedReview();

  std::shared_ptr<const proto::GetGachaDetailReceiveData> detail; // null before it was asked for
  std::shared_ptr<const proto::GetGachaHistoryReceiveData> history;

  // What else the pages leave to each other

  enum class CharacterDetailType : int32_t { CharacterDetail, PointExchange };
  CharacterDetailType characterDetailType{}; // which of them the player saw last
  cache::RewardCommon pointExchangeReward;   // what the last medals brought
  bool isAskReview = true;                   // the server wants to know what the player thinks of the game

  void OnCreated() override;

  COMPONENT(GachaManager, ComponentSingleton<GachaManager>)

 private:
  void SetTutorialGacha();
  void ForgetPastGachas() const;
  void SetPoints(proto::GachaInfo& gacha, const std::vector<proto::GachaPointInfo>& points);
  void OnCommonResult(const proto::CommonResultReceiveData* data);

  std::vector<Gacha> gachas_; // all of the last reply
  engine::Connection results_;
};

inline GachaManager& Gachas() {
  return *GachaManager::instance();
}

// Medals: a gacha has its own, or shares those of another one.
namespace GachaInfoEx {

bool HasPoint(const proto::GachaInfo& gacha);
GachaManager::Gacha GetPointShareGachaInfo(const GachaManager::Gacha& gacha); // whose they are, or null
const proto::GachaPointInfo* GetPointInfo(const GachaManager::Gacha& gacha);
int32_t GetPointIconId(const GachaManager::Gacha& gacha); // 0 without one

} // namespace GachaInfoEx
