/*
 * Shows the waiting login bonuses one after another, then leads to the notices or home.
 * OnInitialize starts DoAll without waiting for it, and DoAll runs DoOne as a task of its own for
 * each bonus it can show, so that a skip ends one bonus and not the whole row. Where a reward is
 * to be chosen, the selection page and the server answer through choice_ and answer_, which
 * ChooseReward waits on before the stamp and the reward follow.
 */
#include "pages/missions/LoginBonus.h"

#include <algorithm>

#include "data/tables/TextTables.h"
#include "engine/tasks/Answer.h"
#include "game/home/AdsNotices.h"
#include "game/home/UserManager.h"
#include "game/missions/ILoginBonusRoom.h"
#include "game/quests/CoopManager.h"
#include "game/rewards/RewardManager.h"
#include "game/session/GameManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/SvErr.h"
#include "records/methods/Home.h"
#include "shared/menus/MenuBars.h"
#include "shared/room/RoomCharaManager.h"
#include "sound/SoundManagerEx.h"
#include "ui/Widgets.h"
#include "ui/navigation/PageManager.h"
#include "ui/navigation/PageWays.h"
#include "ui/text/RichText.h"

COMPONENT_FIELDS(LoginBonus, go_SkipBtn, go_Notice, txt_NoticeText)

engine::Task<> LoginBonus::OnInitialize(PageEvent& ev) {
  isHomeLoginBonus_ = hierarchyData->name == "HomeLoginBonus";
  VisibleHeader(false, true);
  RewardManager::instance()->TmpOutRewards(); // the dialogs here are only about the bonuses
  if (CoopManager::isValid()) CoopManager::instance()->ClearCoopStaminaGetNotice();
  StartTask(DoAll());
  return LoginBonusBoardPage::OnInitialize(ev);
}

engine::Task<> LoginBonus::OnFinalize(PageEvent& ev) {
  VisibleHeader(true, true);
  // Has to match the TmpOutRewards call in OnInitialize, or rewards set aside there would stay out
  // after this page.
  RewardManager::instance()->UndoTmpOutRewards();
  return LoginBonusBoardPage::OnFinalize(ev);
}

bool LoginBonus::OnEvent(PageEvent& ev) {
  if (ev.name == "BACK_KEY") {
    GoOn();
  } else if (ev.name == "Skip") {
    // Stops only DoOne. DoAll is waiting for that task to end and then tidies up and takes the
    // next bonus.
    current_.Stop();
  } else {
    return LoginBonusBoardPage::OnEvent(ev);
  }
  return true;
}

LoginBonus::Bonus LoginBonus::GetBonusInfo() const {
  UserManager& user = *UserManager::instance();
  return isHomeLoginBonus_ ? user.GetHomeLoginBonuses() : user.GetOtherLoginBonuses();
}

engine::Task<> LoginBonus::DoAll() {
  const engine::Hold stays = GameManager::KeepFromHome(); // until all has been seen: this leads there anyway
  // Ends only when GetBonusInfo gives null. A bonus that CanShow turns down leads straight to the
  // next call, without any wait between.
  while (const Bonus bonus = GetBonusInfo()) {
    if (!CanShow(*bonus)) continue;
    current_ = StartTask(DoOne(bonus));
    co_await engine::Ended(current_);
    // Done here and not at the end of DoOne, because a skipped or abandoned bonus never gets that
    // far.
    bonusList_->Finish();
    Hide(bonusObj_);
    co_await ChangeRoom(false); // after a skip, too
  }
  const bool hasNotices = AdsNotices::IsExistLoginBonusAfterAds() && !UserManager::instance()->NeedLoginBonusView();
  PostEvent(hasNotices && IsThere(*this, "ToAds") ? "ToAds" : "ToHome");
}

engine::Task<> LoginBonus::DoOne(Bonus bonus) {
  using Layout = LoginBonusLayoutType;
  const bool isToChoose = bonus->layout_type == Layout::ScreenfulSelect;
  const bool isLong = isToChoose || bonus->layout_type == Layout::ScreenfulMultiple;
  Hide(go_SkipBtn);
  co_await Prepare(bonus, !isHomeLoginBonus_);
  bonusList_->Set(bonus->bonuses);
  // Marks the days before today as received while the skip button is still hidden. With
  // received_total 3, day 2 is passed here and day 3 is left for Stamp.
  bonusList_->DirectedGet(bonus->received_total - 1);
  // A bonus with a choice can't be skipped, as that would stop the task while it waits for the
  // player or the server.
  Show(go_SkipBtn, !isToChoose);
  co_await ChangeRoom(true);

  Show(bonusObj_);
  Speak();
  // The introduction is for the first day of a long layout with more than one bonus; on other days
  // the player's touch is awaited instead.
  if (isLong && bonus->received_total <= 1 && bonus->bonuses.size() > 1) {
    co_await bonusList_->DirectIntro();
  } else {
    co_await PlayerGoesOn();
  }
  // A choice already made gives no open choice, and the stamp follows directly. ChooseReward
  // returns false when the day has changed, and then neither stamp nor reward is shown.
  if (isToChoose && FindChoice() && !co_await ChooseReward()) co_return;
  co_await Stamp();
  co_await GiveReward();
  if (hasNextPage()) co_await bonusList_->DirectNext(bonusInfo_->next_page_bonuses);
  co_await bonusList_->DirectFocus(NextDay());
  bonusList_->DirectNotice(NextDay());
  co_await PlayerGoesOn();
}

// A touch doesn't wait for the end of the motion. Where there is no stamp, only the player goes on.
engine::Task<> LoginBonus::Stamp() {
  const int32_t today = bonusInfo_->received_total;
  co_await bonusList_->DirectFocus(today);
  WaitForPlayer();
  bonusList_->DirectGet(today);
  const bool isStamped = bonusList_->HasStamp(today);
  if (isStamped) SoundManagerEx::instance()->PlaySE("se_lamp");
  co_await engine::Until([this, isStamped] { return isGoingOn() || (isStamped && !bonusList_->isPlaying()); });
  bonusList_->DirectedGet(today);
}

engine::Task<> LoginBonus::GiveReward() {
  // Totals of 0 and 1 both give index 0, and 3 gives index 2. This goes by position, so the
  // bonuses have to be in order of their days.
  const auto today = size_t(std::max(bonusInfo_->received_total, 1)) - 1;
  if (today >= bonusInfo_->bonuses.size()) co_return;
  const proto::LoginBonusRewardInfo& day = bonusInfo_->bonuses[today];
  RewardManager& manager = *RewardManager::instance();
  if (day.select_rewards.empty()) manager.AddReward(day.rewards);
  // Of a day with choices only the one whose index matches the chosen index is added; while none
  // is chosen, nothing is.
  for (const proto::LoginBonusSelectRewardInfo& choice : day.select_rewards) {
    if (!day.select_idx.empty() && choice.select_idx == day.select_idx.front()) manager.AddReward(choice.rewards);
  }
  RewardManager::ResetSendPresentBoxFlag();
  const engine::Answer<bool> closed;
  const int32_t words = bonusInfo_->is_present_box.empty() ? 1 : 2;
  manager.ShowReward(Words("item_get", words), {this, closed.Closer()});
  co_await closed;
}

// Somebody has to be in the room to give it.
engine::Task<> LoginBonus::ChangeRoom(bool isBegin) {
  if (!isHomeLoginBonus_) co_return;
  PageBase* home = PageManager::instance()->mainContext->FindPage("HomeTop");
  // The cast gives null both when there is no home page and when it has no such room, and then the
  // change is left out.
  if (auto* room = dynamic_cast<ILoginBonusRoom*>(home)) co_await room->DoChangeCharaModeByLoginBonusNormal(isBegin);
}

void LoginBonus::Speak() const {
  if (!isHomeLoginBonus_ || !RoomCharaManager::isValid()) return;
  RoomCharaManager::instance()->React(RoomCharaReaction::ReactIDLoginBonus, RoomCharaManager::ReactType::NonBlock, {},
                                      {go_Notice, txt_NoticeText});
}

// The choice

engine::Task<bool> LoginBonus::ChooseReward() {
  co_await bonusList_->DirectFocus(bonusInfo_->received_total);
  do { // what the server refuses is asked again
    // Both are cleared before each round, since values left from a refused one would end the waits
    // below at once.
    choice_.reset();
    answer_ = Answer::None;
    OpenSelectReward(*FindChoice());
    co_await engine::Until([this] { return choice_.has_value(); });
    SendChoice(*choice_);
    co_await engine::Until([this] { return answer_ != Answer::None; });
  } while (answer_ == Answer::Refused);
  co_return answer_ == Answer::Taken;
}

// Gives null when today isn't listed, has nothing to choose or has been chosen already. The
// pointer leads into bonusInfo_, whose contents a successful reply replaces, so it is fetched anew
// for each round.
const proto::LoginBonusRewardInfo* LoginBonus::FindChoice() const {
  const auto today = std::ranges::find(bonusInfo_->bonuses, std::max(bonusInfo_->received_total, 1),
                                       &proto::LoginBonusRewardInfo::day);
  const bool isOpen = today != bonusInfo_->bonuses.end() && !today->select_rewards.empty() && today->select_idx.empty();
  return isOpen ? &*today : nullptr;
}

void LoginBonus::OpenSelectReward(const proto::LoginBonusRewardInfo& today) {
  const PageEvent::Var ev = PageEvent::Make();
  ev->Give(today);
  PageManager::instance()->mainContext->Change("LoginBonusItemSelection", ev.obj());
}

engine::Task<> LoginBonus::OnReturn(PageEvent& ev) {
  if (ev.page == "LoginBonusItemSelection" && ev.name == "[CLOSE]") choice_ = ev.id;
  return LoginBonusBoardPage::OnReturn(ev);
}

void LoginBonus::SendChoice(int32_t select_idx) {
  using Reply = proto::SelectLoginBonusReceiveData;
  SocialsvProtoGen::Send(proto::SelectLoginBonusSendData{bonusInfo_->login_bonus_id, select_idx},
                         {this,
                          [this](std::shared_ptr<Reply> reply) {
                            *bonusInfo_ = reply->login_bonus;
                            // The new list has to be sorted before it is shown and before
                            // GiveReward picks today by position.
                            Sort(*bonusInfo_);
                            bonusList_->Set(bonusInfo_->bonuses);
                            bonusList_->SetReceivedDay(bonusInfo_->received_total, int32_t(bonusInfo_->bonuses.size()));
                            answer_ = Answer::Taken;
                          }},
                         {this, [this](int64_t code, const std::string& text) {
                            // In both cases answer_ is set only in the dialog's callback, so
                            // ChooseReward keeps waiting until then. A changed day ends the
                            // choice, while other codes open the selection again.
                            if (code != int64_t(SvErr::LoginBonusSelectChangeDay)) {
                              return CommonWarningCallback(code, text, {this, [this] { answer_ = Answer::Refused; }});
                            }
                            GameManager::instance()->SetHomeReturnFlag(IsHomeReturnType::DateChange);
                            UserManager::instance()->getHomeData = nullptr; // home asks for that of today
                            PageManager::instance()->OpenSystemMessage(
                                Words("loginbonus", 41), {this, [this] { answer_ = Answer::DayChanged; }});
                          }});
}
