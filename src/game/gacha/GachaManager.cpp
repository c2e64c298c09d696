/*
 * Holds the gacha offers, the player's choice among them and the latest replies, and sends the
 * requests that change them. A list reply is copied into shared records, from which the listed
 * ones are filtered; both lists point to the same records, so a later draw, box reset or medal
 * trade updates them in place. Ways to pay are worked out for the chosen button and read back
 * through the selected index. Replies are stored before the caller's callback runs, so pages can
 * read the new state from there. Marks for new gachas live in the player's preferences and outlast
 * the session.
 */
#include "game/gacha/GachaManager.h"

#include <algorithm>

#include "data/player/PlayerPrefsWrapper.h"
#include "data/player/ServerConstants.h"
#include "data/tables/GachaTables.h"
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "game/items/ItemManager.h"
#include "game/session/GameManager.h"
#include "game/tutorials/TutorialManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/Results.h"
#include "records/methods/Account.h"
#include "records/player/ServerConst.h"
#include "settings/OutGameSettings.h"
#include "ui/navigation/PageManager.h"

namespace {

constexpr std::string_view newBadgeKey = "gacha_new_badge";

std::string NewKey(int32_t gacha_id) {
  return "gacha_new_" + std::to_string(gacha_id);
}

// Tickets that the player lacks hide a gacha that is drawn with nothing else.
bool IsListed(const proto::GachaInfo& gacha) {
  // A play is payable if at least one of its replacement payments covers it once.
  const auto isPayable = [](const proto::GachaPlayInfo& play) {
    return std::ranges::any_of(play.pay_replace_infos, [&](const cache::GachaPayReplace_Info& other) {
      return GachaPay::CountExecutable(other.replace_pay_type, other.replace_pay_typeid, play) >= 1;
    });
  };
  const bool isOutOfTickets =
      GachaPay::IsPaidWithTickets(gacha) && ItemManager::GetHaveNum(gacha.gacha_base.def_pay_typeid, 0) < 1;
  // Missing tickets alone don't hide a gacha: one play with an affordable replacement keeps it in
  // the list.
  if (isOutOfTickets && std::ranges::none_of(gacha.play_infos, isPayable)) return false;
  // During the tutorial the sold-out check below is skipped.
  if (TutorialManager::isTutorial()) return true;
  return std::ranges::any_of(gacha.play_infos, [](const proto::GachaPlayInfo& play) {
    // A sold-out play still counts if it will be reset, so the gacha stays visible until then.
    return play.next_reset_time > 0 || !GachaPay::IsSoldOut(play);
  });
}

} // namespace

void GachaManager::OnCreated() {
  ComponentSingleton::OnCreated();
  // The connection is kept in a member, since it has to last as long as this object wants to hear
  // of results.
  results_ = SocialsvProtoGen::onCommonResultRecvCall.Connect({this, &GachaManager::OnCommonResult});
}

void GachaManager::OnCommonResult(const proto::CommonResultReceiveData* data) {
  // A result without result_info leaves the flag as it was; otherwise only the first entry counts.
  if (data && !data->result_info.empty()) isAskReview = !data->result_info.front().is_ask_review.empty();
}

// The gachas

GachaManager::Gacha GachaManager::SelectedGacha() const {
  // The index may point past the end after the list has shrunk, so readers get null instead of a
  // bad access. The sign is tested before the cast, which would turn -1 into a huge number.
  const bool isThere = selectGachaIndex >= 0 && size_t(selectGachaIndex) < gachaInfos.size();
  return isThere ? gachaInfos[size_t(selectGachaIndex)] : nullptr;
}

GachaManager::Gacha GachaManager::GetGachaInfo(int32_t gachaid) const {
  // Searches the listed gachas only; one that was filtered out gives null even though the last
  // reply had it.
  for (const Gacha& gacha : gachaInfos) {
    if (gacha->gacha_base.gachaid == gachaid) return gacha;
  }
  return nullptr;
}

void GachaManager::SelectGachaInfo(int32_t gachaid) {
  // An id that isn't listed gives null, which matches no entry, so the selection stays.
  const auto found = std::ranges::find(gachaInfos, GetGachaInfo(gachaid));
  if (found != gachaInfos.end()) selectGachaIndex = int32_t(found - gachaInfos.begin());
}

// The selected one stays, unless it is listed no more: then the next one takes its place.
void GachaManager::UpdateGachaList() {
  // Has to be taken before the list is cleared, because the selection is only an index into it.
  const Gacha selected = SelectedGacha();
  gachaInfos.clear();
  payInfos.clear();
  // The ways to pay are gone, so the choice among them starts over as well.
  selectPayIndex = 0;
  std::ranges::copy_if(gachas_, std::back_inserter(gachaInfos), [](const Gacha& gacha) { return IsListed(*gacha); });
  // Looks at the whole reply, not at the filtered list: the built-in gacha appears only when no
  // gachas have been received.
  if (gachas_.empty() && TutorialManager::isTutorial()) SetTutorialGacha();
  // Matches by id, because after a new reply the records are new objects. If the id is gone, the
  // old index stays and now points to what followed it.
  if (selected) SelectGachaInfo(selected->gacha_base.gachaid);
}

// The first draw of all costs nothing, and needs no server.
void GachaManager::SetTutorialGacha() {
  const TutorialSetting& setting = OutGameSettings::Current().tutorial;
  const auto gacha = std::make_shared<proto::GachaInfo>();
  gacha->gacha_base = {.gachaid = setting.GachaId,
                       .name = setting.GachaName,
                       .title_imageid = setting.GachaTitleImageId,
                       .movie_name = setting.GachaMovieName,
                       .imageid = setting.GachaBgId,
                       .def_pay_type = GachaPayType::PayPoint};
  // The three cards here match the three rewards that TutorialResult hands out.
  gacha->play_infos = {{.lot_num = 3, .out_num_max = 1}};
  gachaInfos = {gacha};
}

bool GachaManager::IsNew(int32_t gacha_id) {
  // 0 also stands for a key that was never written or has been deleted; CheckNew writes 1.
  return PlayerPrefsWrapper::GetInt(NewKey(gacha_id)) == 0;
}

void GachaManager::CheckNew(int32_t gacha_id) {
  PlayerPrefsWrapper::SetInt(NewKey(gacha_id), 1);
  const auto isNew = [](const Gacha& gacha) { return IsNew(gacha->gacha_base.gachaid); };
  // The badge goes out only when the last new gacha in the list has been seen; with gachas 1 and 2
  // new, seeing 1 leaves it on.
  if (std::ranges::none_of(gachaInfos, isNew)) PlayerPrefsWrapper::SetInt(newBadgeKey, 0);
}

void GachaManager::UpdateNewBadge() {
  const auto isNew = [](const Gacha& gacha) { return IsNew(gacha->gacha_base.gachaid); };
  // The bool is stored as 1 or 0, and it is taken from all gachas of the reply, listed or not.
  PlayerPrefsWrapper::SetInt(newBadgeKey, std::ranges::any_of(gachas_, isNew));
}

bool GachaManager::IsEndTime(const proto::GachaInfo& gacha_info) {
  return ScheduleSimpleEx::IsOver(gacha_info.schedule);
}

std::string GachaManager::EndTimeText(const proto::GachaInfo& gacha_info) {
  return ScheduleSimpleEx::ToEndString(gacha_info.schedule, "{0}", Words("gacha_disable", 3));
}

bool GachaManager::OpenEndTimePopup(const proto::GachaInfo& gacha_info) {
  // The result tells the caller whether to stop: true means that the message is open and the way
  // home is prepared.
  if (!IsEndTime(gacha_info)) return false;
  PageManager* pages = PageManager::instance().Get();
  pages->OpenSystemMessage(EndTimeText(gacha_info), {pages, [pages] { pages->mainContext->Change("HomeTop"); }},
                           gacha_info.gacha_base.name, std::string());
  return true;
}

void GachaManager::CreateGachaBonsuList() {
  gachaBonusInfos.clear();
  const Gacha gacha = SelectedGacha();
  if (!gacha) return;
  const auto add = [this](GachaBonusInfo info, const proto::GachaPlayInfo& play) {
    info.rewards = play.bonuses;
    // Entries of type None are blanks. Dropping them first lets a play that has nothing else be
    // left out altogether.
    std::erase_if(info.rewards, [](const auto& reward) { return reward.type == RewardType::None; });
    if (!info.rewards.empty()) gachaBonusInfos.push_back(std::move(info));
  };
  for (const proto::GachaPlayInfoList& steps : gacha->step_play_info_lists) {
    for (size_t i = 0; i < steps.play_infos.size(); i++) {
      // Steps count from 1 within each list, so the first play of every list is step 1.
      add({.step = int32_t(i) + 1, .rewards = {}}, steps.play_infos[i]);
    }
  }
  // A gacha with steps is described by them alone; its plain plays aren't added on top.
  if (!gacha->step_play_info_lists.empty()) return;
  for (const proto::GachaPlayInfo& play : gacha->play_infos) {
    // The cards of one press are those of a lot times the count of the first way to pay: lots of 1
    // with a count of 10 give 10. front() relies on there being at least one way.
    const int32_t count = GachaPay::WaysToPay(*gacha, play, false).front().count;
    add({.play_num = play.lot_num * count, .is_pay = play.is_pay > 0, .rewards = {}}, play);
  }
}

// The draw

GachaManager::PayInfo GachaManager::payInfo() const {
  const bool isThere = selectPayIndex >= 0 && size_t(selectPayIndex) < payInfos.size();
  return isThere ? payInfos[size_t(selectPayIndex)] : PayInfo();
}

void GachaManager::UpdatePayInfos(int32_t index) {
  payInfos.clear();
  // Works on the gacha whose button was pressed, which needn't be the one selected now. A null
  // gacha or an index out of range leaves no ways to pay, and payInfo then returns its default.
  const bool isThere = selectGachaInfo && index >= 0 && size_t(index) < selectGachaInfo->play_infos.size();
  if (isThere) payInfos = GachaPay::WaysToPay(*selectGachaInfo, selectGachaInfo->play_infos[size_t(index)], true);
}

void GachaManager::RememberPayment() {
  // Reads the current choice, so this must run before payInfos is emptied or rebuilt.
  prevPaytype = payInfo().type;
  prevPayId = payInfo().id;
}

std::shared_ptr<proto::ExecuteGachaReceiveData> GachaManager::TutorialResult() {
  const auto reply = std::make_shared<proto::ExecuteGachaReceiveData>();
  // Without the constants the reply is still valid, but brings no rewards.
  if (const auto constants = ServerConstants()) {
    reply->rewards = {{.type = RewardType::BattleCard, .id = constants->create_user_have_battle_cardid1, .num = 1},
                      {.type = RewardType::BattleCard, .id = constants->create_user_have_battle_cardid2, .num = 1},
                      {.type = RewardType::AssistCard, .id = constants->create_user_have_assist_cardid1, .num = 1}};
  }
  return reply;
}

// Requests

void GachaManager::SendGetGachaList(const Success<proto::GetGachaListReceiveData>& success, const Refused& warning) {
  // Lowered when the request leaves, so a reload asked for while it is under way isn't lost when
  // the reply comes.
  reloadRequest = false;
  SocialsvProtoGen::Send(proto::GetGachaListSendData(),
                         {this,
                          [this, success](std::shared_ptr<proto::GetGachaListReceiveData> reply) {
                            // The lists are rebuilt before the callback, which may therefore read
                            // them.
                            TakeGachaList(*reply);
                            success(std::move(reply));
                          }},
                         warning);
}

void GachaManager::TakeGachaList(const proto::GetGachaListReceiveData& reply) {
  gachas_.clear();
  // Every reply makes new records. A pointer taken earlier, such as selectGachaInfo, keeps its old
  // record alive but no longer sees updates.
  for (const proto::GachaInfo& gacha : reply.gacha_list) gachas_.push_back(std::make_shared<proto::GachaInfo>(gacha));
  // The steps below depend on gachas_ being filled: this one would otherwise delete the marks of
  // gachas that are still offered.
  ForgetPastGachas();
  UpdateGachaList();
  UpdateNewBadge();
}

// They are new when they come again.
void GachaManager::ForgetPastGachas() const {
  const auto all = GachaClientContainer::instance();
  if (!all) return;
  // The client's table supplies the ids, since a gacha that has ended is no longer in the reply to
  // be asked about.
  for (const GachaClientRow& row : all->items) {
    const auto isIt = [&row](const Gacha& gacha) { return gacha->gacha_base.gachaid == row.key; };
    if (std::ranges::none_of(gachas_, isIt)) PlayerPrefsWrapper::DeleteKey(NewKey(row.key));
  }
}

// The reply is for the gacha that was drawn, whichever the player looks at by then.
void GachaManager::SendExecuteGacha2(int32_t gachaid, GachaPayType type, int32_t pay_typeid, int32_t index,
                                     int32_t exec_num, const Success<proto::ExecuteGachaReceiveData>& success,
                                     const Refused& warning) {
  // Taken before sending, so that the player can't be led home while the reply is awaited. Success
  // keeps the hold; a refusal returns it below.
  drawing = GameManager::KeepFromHome();
  SocialsvProtoGen::Send(
      proto::ExecuteGachaSendData{gachaid, type, pay_typeid, index, exec_num},
      {this,
       [this, success, gacha = GetGachaInfo(gachaid), index](std::shared_ptr<proto::ExecuteGachaReceiveData> reply) {
         // Stored before the reply is moved into the callback at the end.
         result = reply;
         if (gacha) {
           // The index is checked again because it comes from the caller. The server's version of
           // the play replaces the old one, so its remaining draws are up to date without
           // reloading the list.
           if (index >= 0 && size_t(index) < gacha->play_infos.size()) {
             gacha->play_infos[size_t(index)] = reply->play_info;
           }
           gacha->box_info = reply->box_info;
           SetPoints(*gacha, reply->point_info);
         }
         success(std::move(reply));
       }},
      {this, [this, warning](int64_t code, const std::string& text) {
         // Given back first, so that the warning can already lead home.
         drawing.GiveBack();
         warning(code, text);
       }});
}

// Medals that belong to several gachas are the same on the pages of all.
void GachaManager::SetPoints(proto::GachaInfo& gacha, const std::vector<proto::GachaPointInfo>& points) {
  // A gacha that borrows medals keeps no copy. If gacha 5 borrows from gacha 3, its own point_info
  // stays as it is, and 3 is updated through share_infos below.
  if (gacha.gacha_base.point_gachaid < 1) gacha.point_info = points;
  if (points.empty()) return;
  for (const proto::GachaPointShareInfo& share : points.front().share_infos) {
    const Gacha other = GetGachaInfo(share.gachaid);
    // Gachas that aren't listed are skipped, as are those without an entry, since front() needs
    // one.
    if (!other || other->point_info.empty()) continue;
    // Only the amount and the lineups are shared; the other fields of that gacha's entry stay its
    // own.
    other->point_info.front().point = points.front().point;
    other->point_info.front().lineups = points.front().lineups;
  }
}

void GachaManager::SendResetGachaBox(int32_t gachaid, const Success<proto::ResetGachaBoxReceiveData>& success,
                                     const Refused& warning) {
  SocialsvProtoGen::Send(
      proto::ResetGachaBoxSendData{gachaid},
      {this,
       [success, gacha = GetGachaInfo(gachaid)](std::shared_ptr<proto::ResetGachaBoxReceiveData> reply) {
         // The record was looked up when the request was sent. If the gacha wasn't listed then,
         // nothing is updated, but the callback still runs.
         if (gacha) gacha->box_info = {reply->box_info};
         success(std::move(reply));
       }},
      warning);
}

void GachaManager::SendGetGachaHistory(int32_t gachaid, const Success<proto::GetGachaHistoryReceiveData>& success,
                                       const Refused& warning) {
  SocialsvProtoGen::Send(proto::GetGachaHistorySendData{gachaid},
                         {this,
                          [this, success](std::shared_ptr<proto::GetGachaHistoryReceiveData> reply) {
                            // Only the latest reply is kept, and it replaces the history of
                            // whichever gacha was asked about before.
                            history = reply;
                            success(std::move(reply));
                          }},
                         warning);
}

void GachaManager::SendGetGachaDetail(int32_t gachaid, const Success<proto::GetGachaDetailReceiveData>& success,
                                      const Refused& warning) {
  SocialsvProtoGen::Send(proto::GetGachaDetailSendData{gachaid},
                         {this,
                          [this, success](std::shared_ptr<proto::GetGachaDetailReceiveData> reply) {
                            // As with the history, one detail at a time: asking about another
                            // gacha replaces it.
                            detail = reply;
                            success(std::move(reply));
                          }},
                         warning);
}

void GachaManager::SendExecuteGachaPointTrade(int64_t lineup_id,
                                              const Success<proto::ExecuteGachaPointTradeReceiveData>& success,
                                              const Refused& warning) {
  SocialsvProtoGen::Send(
      proto::ExecuteGachaPointTradeSendData{lineup_id},
      {this,
       [this, success, gacha = SelectedGacha()](std::shared_ptr<proto::ExecuteGachaPointTradeReceiveData> reply) {
         pointExchangeReward = reply->reward;
         if (gacha) SetPoints(*gacha, reply->point_info);
         success(std::move(reply));
       }},
      warning);
}

void GachaManager::SendAskedReview() {
  SocialsvProtoGen::SendQuietly(proto::AskedReviewUserSendData());
}

// Medals

bool GachaInfoEx::HasPoint(const proto::GachaInfo& gacha) {
  // Borrowed medals count as well, even if the gacha that lends them isn't listed.
  return gacha.gacha_base.point_gachaid > 0 || !gacha.point_info.empty();
}

GachaManager::Gacha GachaInfoEx::GetPointShareGachaInfo(const GachaManager::Gacha& gacha) {
  if (!gacha) return nullptr;
  const int32_t other = gacha->gacha_base.point_gachaid;
  // A borrower has to go through the list, so the result is null while the lender isn't listed.
  // Without a lender the gacha is its own owner, provided that it has an entry.
  if (other > 0) return GachaManager::instance()->GetGachaInfo(other);
  return gacha->point_info.empty() ? nullptr : gacha;
}

const proto::GachaPointInfo* GachaInfoEx::GetPointInfo(const GachaManager::Gacha& gacha) {
  const GachaManager::Gacha owner = GetPointShareGachaInfo(gacha);
  // Points into the owner's record. SetPoints can replace that vector and a new list drops the
  // record, so ask again after a reply instead of keeping the pointer.
  return owner && !owner->point_info.empty() ? &owner->point_info.front() : nullptr;
}

int32_t GachaInfoEx::GetPointIconId(const GachaManager::Gacha& gacha) {
  const GachaManager::Gacha owner = GetPointShareGachaInfo(gacha);
  // The icon comes from the owner too, so borrowers show the same medal as the lender.
  return owner ? owner->gacha_base.point_iconid : 0;
}
