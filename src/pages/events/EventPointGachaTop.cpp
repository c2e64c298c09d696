/*
 * Lets the player spend an event's points on several draws at once. OnPretreat finds the event and
 * asks the server for its box, from which OnInitialize sets up slider and counter; if either
 * fails, Leave sends the player back. The chosen number lives in count_, and ShowCount carries
 * each change to the slider, the buttons and the price. A draw runs from Draw through Reveal to
 * "ToScoutResult", which takes the rewards along to the result.
 */
#include "pages/events/EventPointGachaTop.h"

#include <algorithm>

#include "assets/load/SingleAssetLoader.h"
#include "data/player/DiffResultDataManagerGen.h"
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "engine/ui/graphics/Text.h"
#include "game/home/UserManager.h"
#include "game/rewards/RewardManager.h"
#include "game/session/GameManager.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/events/EventPointGachaPopups.h"
#include "records/methods/EventGachas.h"
#include "records/player/Events.h"
#include "settings/OutGameSettings.h"
#include "shared/backgrounds/BackGroundManager.h"
#include "shared/dialogs/DungeonStageClear.h"
#include "shared/icons/WidgetPictures.h"
#include "shared/menus/MenuBars.h"
#include "ui/Widgets.h"
#include "ui/images/ImagePaths.h"
#include "ui/images/SplitAlphaImage.h"
#include "ui/navigation/PageActions.h"
#include "ui/navigation/PageManager.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SliderEx.h"

COMPONENT_FIELDS(EventPointGachaTop, img_EventBanner, txt_EventSchedule, txt_PointBefore, txt_PointAfter,
                 cmp_PlayNumSlider, txt_NowSliderValue, txt_PlayNumBtn, txt_PlayCostBtn, cmp_ScoutPlayEffect,
                 btn_PlusPlayBtn, btn_MinusPlayBtn, go_PlayBtnDisable, go_PlusPlayBtnDisable, go_MinusPlayBtnDisable,
                 img_PointImage, img_PointImageBtn, textColors)

namespace {

// Whoever comes back from another page finds the same event.
struct OpenedBox {
  int32_t event_topid = 0;
};

} // namespace

engine::Task<> EventPointGachaTop::OnPretreat(PageEvent& ev) {
  // Taken by reference, so the first id is written into the stored visit itself. On a return the
  // stored id wins, whatever ev.id holds.
  int32_t& event_topid = Visit<OpenedBox>().event_topid;
  if (event_topid == 0) event_topid = ev.id;
  eventTopCache_ = DiffResultDataManagerGen::Current().event_top_cache().Find(event_topid);
  if (eventTopCache_) {
    // Both callbacks keep a copy, so the hold outlives this method and lasts until the server has
    // answered.
    const engine::Hold busy = HoldBusy();
    SocialsvProtoGen::Send(proto::GetEventCarnivalGachaSendData{eventTopCache_->event_topid},
                           {this,
                            [this, busy](std::shared_ptr<proto::GetEventCarnivalGachaReceiveData> reply) {
                              eventGachaInfo_ = reply->gacha_info;
                            }},
                           {this, [this, busy](int64_t, const std::string& text) { Leave(text); }});
  } else {
    Leave(Words("event_deadline_caution", 0));
  }
  return {};
}

void EventPointGachaTop::Leave(const std::string& message) {
  // Dropped at once, since the page can still be set up behind the message: Points then gives 0,
  // and Draw and AskForLineup do nothing.
  eventTopCache_ = nullptr;
  PageManager::instance()->OpenSystemMessage(message, {this, [this] { PostEvent("[BACK]"); }});
}

engine::Task<> EventPointGachaTop::OnInitialize(PageEvent&) {
  Hide(cmp_ScoutPlayEffect);
  DungeonStageClear::Preload();
  if (eventTopCache_) SetupEventInfo();
  // At least 1, so that the slider's range can't end below its start when no box has come.
  const int32_t most = std::max(eventGachaInfo_.lot_max, 1);
  cmp_PlayNumSlider->SetInteractable(false); // what it shows first is nobody's touch
  cmp_PlayNumSlider->SetRange(1, float(most));
  cmp_PlayNumSlider->SetWholeNumbers(true);
  const auto choose = [this](float value) {
    // Breaks a circle: Set leads to ShowCount, which moves the slider, which may call this again
    // with the same number.
    if (int32_t(value) != count_.count()) count_.Set(int32_t(value));
  };
  sliding_ = cmp_PlayNumSlider->onValueChanged.Connect({this, choose});
  count_.Start(most, {this, &EventPointGachaTop::ShowCount});
  // Begins with as many draws as the points pay for: 250 points at 30 each give 8. The test keeps
  // a price of 0 out of the division.
  if (eventGachaInfo_.pay_num > 0) count_.Set(Points() / eventGachaInfo_.pay_num);
  return {};
}

void EventPointGachaTop::OnPageStart() {
  SetHeaderHelp(HeaderHelp::EventPointGacha, HeaderSubTutorial::EventPointGacha);
  cmp_PlayNumSlider->SetInteractable(true);
  // After a draw that went through, this is where the hold taken in Draw is given back.
  drawing_.GiveBack();
}

// What it shows

void EventPointGachaTop::SetupEventInfo() {
  ShowPicture(img_EventBanner, LoadSupportUtility::GetEventTopBigBannerAssetPath(eventTopCache_->home_iconid));
  SetText(txt_EventSchedule, ScheduleSimpleEx::GetTermString(eventTopCache_->main_schedule, true));
  BackGroundManager::instance()->LoadImage(
      OutGameSettings::Current().bgFadeTime,
      LoadSupportUtility::GetEventQuestBackGroundAssetPath(eventGachaInfo_.imageid));
  for (const auto& icon : {img_PointImage, img_PointImageBtn}) {
    if (!icon) continue;
    Hide(icon); // it comes with its picture
    LoadSupportUtility::LoadMoneySprite(icon->Object().GetOrAdd<SingleAssetLoader>(), *icon,
                                        RewardType::MoneyEventCarnival, {}, {}, eventTopCache_->event_topid);
  }
}

int64_t EventPointGachaTop::Points() const {
  // OnInitialize still shows the count after Leave has dropped the event, so this has to work
  // without one.
  if (!eventTopCache_) return 0;
  return UserManager::instance()->GetMoney(RewardType::MoneyEventCarnival, eventTopCache_->event_topid);
}

int64_t EventPointGachaTop::Cost() const {
  // One side is widened first, so the product is worked out in 64 bits.
  return int64_t{eventGachaInfo_.pay_num} * count_.count();
}

// Given to count_ as its callback, so slider and buttons end up in step whichever of them was
// used.
void EventPointGachaTop::ShowCount() {
  const std::string count = std::to_string(count_.count());
  SetText(txt_NowSliderValue, count);
  SetText(txt_PlayNumBtn, count);
  SetUsable(btn_MinusPlayBtn, go_MinusPlayBtnDisable, count_.CanLower());
  SetUsable(btn_PlusPlayBtn, go_PlusPlayBtnDisable, count_.CanRaise());
  cmp_PlayNumSlider->Slider::SetValue(float(count_.count())); // without the sound of a touch
  ShowPoints();
}

void EventPointGachaTop::ShowPoints() const {
  // May fall below zero, as the player can choose more draws than they can pay for. With 100
  // points and 4 draws at 30 it is -20, which takes the second of textColors and shows
  // go_PlayBtnDisable.
  const int64_t left = Points() - Cost();
  SetNumber(txt_PointBefore, Points());
  SetNumber(txt_PointAfter, left);
  SetColor(txt_PointAfter, textColors, left < 0);
  SetNumber(txt_PlayCostBtn, Cost());
  Show(go_PlayBtnDisable, left < 0);
}

// What the player does

bool EventPointGachaTop::OnEvent(PageEvent& ev) {
  static const PageActions<EventPointGachaTop> actions{{"ExecScout", &EventPointGachaTop::Draw},
                                                       {"Lineup", &EventPointGachaTop::AskForLineup},
                                                       {"ToLineup", &EventPointGachaTop::OpenLineup},
                                                       {"ToScoutResult", &EventPointGachaTop::OpenResult}};
  // The first to take the event ends the chain. OpenLineup and OpenResult put their data into it
  // and return false, so that it goes on to Page::OnEvent.
  return count_.Take(ev.name) || actions.Run(*this, ev) || Page::OnEvent(ev);
}

void EventPointGachaTop::Draw() {
  if (!eventTopCache_) return;
  const int32_t event = eventTopCache_->event_topid;
  // With too few points nothing is sent; the player is told which points are lacking, by the name
  // they have in this event.
  if (Points() < Cost()) {
    ShowBelt("event_point_gacha", 0,
             RewardManager::instance()->GetRewardName(
                 cache::RewardSimple{.type = RewardType::MoneyEventCarnival, .param1 = event}));
    return;
  }
  const engine::Hold busy = HoldBusy();
  drawing_ = GameManager::KeepFromHome();
  // The count has to stay as it was sent, because OpenResult later reports count_ as the number of
  // draws.
  cmp_PlayNumSlider->SetInteractable(false);
  const auto drawn = [this, busy](std::shared_ptr<proto::ExecuteEventCarnivalGachaReceiveData> reply) {
    rewards_ = reply->rewards;
    ShowPoints();
    Reveal();
  };
  const auto refused = [this, busy](int64_t code, const std::string& text) {
    // No result follows a refusal, so the hold and the slider's lock are undone here.
    drawing_.GiveBack();
    cmp_PlayNumSlider->SetInteractable(true);
    CommonWarningCallback(code, text);
  };
  // Here pay_num is the price of all draws together, unlike the one in eventGachaInfo_: 5 draws at
  // 30 send 150.
  SocialsvProtoGen::Send(
      proto::ExecuteEventCarnivalGachaSendData{
          .event_topid = event, .exec_num = count_.count(), .pay_num = int32_t(Cost())},
      {this, drawn}, {this, refused});
}

// As splendid as the rarest thing that came out.
void EventPointGachaTop::Reveal() {
  Rarity best = Rarity::None;
  for (const cache::RewardSimple& reward : rewards_) best = std::max(best, reward.rarity);
  // The page stays busy until seen() is called, which happens when the effect reports its end;
  // without that call it would remain so.
  const engine::Callback<void()> done(this, [this, seen = BusyUntilCalled()] {
    Hide(cmp_ScoutPlayEffect);
    seen();
    PostEvent("ToScoutResult");
  });
  Show(cmp_ScoutPlayEffect);
  cmp_ScoutPlayEffect->PlayPointGacha(best, done);
}

void EventPointGachaTop::AskForLineup() {
  if (!eventTopCache_) return;
  const engine::Hold busy = HoldBusy();
  SocialsvProtoGen::Send(proto::GetEventCarnivalGachaLineupSendData{eventTopCache_->event_topid},
                         {this,
                          [this, busy](std::shared_ptr<proto::GetEventCarnivalGachaLineupReceiveData> reply) {
                            // Kept in the page because the posted event carries only its name;
                            // OpenLineup puts the list into it.
                            lineup_ = reply->lineups;
                            PostEvent("ToLineup");
                          }},
                         ShowRefusal());
}

bool EventPointGachaTop::OpenLineup(PageEvent& ev) {
  // The exchange leaves lineup_ empty, so the page keeps no old list, and AskForLineup asks the
  // server anew each time.
  ev.Give(EventPointGachaLineup{std::exchange(lineup_, {})});
  return false;
}

bool EventPointGachaTop::OpenResult(PageEvent& ev) {
  ev.Give(EventPointGachaResult{count_.count(), std::exchange(rewards_, {})});
  return false;
}
