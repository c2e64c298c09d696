/*
 * Asks for the login bonuses and plays their boards one after another, each until the player goes
 * on, then posts [BACK]. A refused request ends with the same event.
 */
#include "pages/missions/LoginBonusView.h"

#include "game/session/GameManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Home.h"
#include "ui/Widgets.h"

engine::Task<> LoginBonusView::OnInitialize(PageEvent& ev) {
  using Reply = proto::GetLoginBonusInfoReceiveData;
  for (const auto& board : {go_Default, go_Campaign2}) Hide(board);
  SocialsvProtoGen::Send(proto::GetLoginBonusInfoSendData(),
                         {this, [this](std::shared_ptr<Reply> reply) { StartTask(DoAll(reply->login_bonuses)); }},
                         ShowRefusal({this, [this] { PostEvent("[BACK]"); }}));
  return LoginBonusBoardPage::OnInitialize(ev);
}

// Taken by value: the coroutine's frame owns the bonuses, so the loop's reference stays valid
// across each co_await.
engine::Task<> LoginBonusView::DoAll(std::vector<proto::LoginBonusInfo> bonuses) {
  for (const proto::LoginBonusInfo& bonus : bonuses) {
    if (!CanShow(bonus)) continue;
    co_await Prepare(std::make_shared<proto::LoginBonusInfo>(bonus), true);
    bonusList_->Set(hasNextPage() ? bonusInfo_->next_page_bonuses : bonusInfo_->bonuses);
    // With NextDay() at 4 this passes 3: the days before the next one.
    bonusList_->DirectedGet(NextDay() - 1);
    bonusList_->SetReceivedDay(bonus.received_total, int32_t(bonus.bonuses.size()));
    Show(bonusObj_);
    engine::TaskHandle pointing = StartTask(PointAtNextDay());
    co_await PlayerGoesOn(); // also while the list still moves
    // Stopped before Finish, or the task could start another movement on a board that has just
    // been brought to rest.
    pointing.Stop();
    bonusList_->Finish();
    Hide(bonusObj_);
  }
  PostEvent("[BACK]");
}

engine::Task<> LoginBonusView::PointAtNextDay() {
  if (GameManager::instance()->IsHomeReturn()) co_return;
  co_await engine::NextFrame(); // the board first stands at the last day
  co_await bonusList_->DirectFocus(NextDay());
  bonusList_->DirectNotice(NextDay());
}
