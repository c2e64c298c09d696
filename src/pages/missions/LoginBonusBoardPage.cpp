/*
 * Sets up the board of one bonus for the pages that derive from it and takes in the player's wish
 * to go on. Prepare keeps the bonus, sorts it, picks one of two boards by the layout, lets its
 * list lay itself out and then waits for the title picture. It has to run before hasNextPage and
 * NextDay, which read the bonus it keeps. Going on rests on the flag isGoingOn_: the event Next
 * sets it, and PlayerGoesOn clears it and waits until it is set again.
 */
#include "pages/missions/LoginBonusBoardPage.h"

#include <algorithm>

#include "assets/load/AssetLoader.h"
#include "assets/load/LoadSupportUtility.h"
#include "data/tables/TextTables.h"
#include "data/time/ScheduleSimpleEx.h"
#include "data/time/UnixTime.h"
#include "engine/tasks/Answer.h"
#include "engine/text/Format.h"
#include "engine/ui/graphics/Text.h"
#include "settings/OutGameSettings.h"
#include "shared/backgrounds/BackGroundManager.h"
#include "ui/Widgets.h"
#include "ui/images/SplitAlphaImage.h"

COMPONENT_FIELDS(LoginBonusBoardPage, go_Daily, go_Default, cmp_bonusListDefault, img_TitleDefault, go_Campaign2,
                 cmp_bonusListC2, img_Title, go_TimePeriod, txt_TermText, go_Caution, txt_Caution, go_SelectMessage)

bool LoginBonusBoardPage::CanShow(const proto::LoginBonusInfo& bonus) {
  return bonus.layout_type != LoginBonusLayoutType::None && bonus.layout_type != LoginBonusLayoutType::Script &&
         !bonus.bonuses.empty();
}

// The list numbers days by their place, so the order must be right before Initialize copies the
// bonus. Days with equal numbers keep the order they came in.
void LoginBonusBoardPage::Sort(proto::LoginBonusInfo& bonus) {
  std::ranges::stable_sort(bonus.bonuses, {}, &proto::LoginBonusRewardInfo::day);
  std::ranges::stable_sort(bonus.next_page_bonuses, {}, &proto::LoginBonusRewardInfo::day);
  for (proto::LoginBonusRewardInfo& day : bonus.bonuses) {
    std::ranges::stable_sort(day.select_rewards, {}, &proto::LoginBonusSelectRewardInfo::select_idx);
  }
}

engine::Task<> LoginBonusBoardPage::Prepare(Bonus bonus, bool hasBackground) {
  using Layout = LoginBonusLayoutType;
  bonusInfo_ = bonus;
  Sort(*bonus);
  const bool isDefault = bonus->layout_type == Layout::Normal || bonus->layout_type == Layout::Screenful;
  bonusObj_ = isDefault ? go_Default : go_Campaign2;
  bonusList_ = isDefault ? cmp_bonusListDefault : cmp_bonusListC2;
  const engine::Ref<SplitAlphaImage> title = isDefault ? img_TitleDefault : img_Title;
  for (const auto& board : {go_Daily, go_Default, go_Campaign2}) Hide(board);
  if (hasBackground && BackGroundManager::isValid()) {
    BackGroundManager::instance()->LoadImage(OutGameSettings::Current().bgFadeTime,
                                             engine::Format("campaign_{0:D9}", bonus->imageid));
  }
  // The list lays itself out while its board is shown; the board is hidden again before the first
  // wait.
  Show(bonusObj_);
  bonusList_->Initialize(*bonus);
  Hide(bonusObj_);
  ShowTerm();
  Show(go_SelectMessage, bonus->layout_type == Layout::ScreenfulSelect);
  const bool mustComeDaily =
      bonus->count_type == LoginBonusCountType::Continuous || bonus->count_type == LoginBonusCountType::ContinuousReset;
  Show(go_Caution, mustComeDaily);
  // Text 20 plus the value of the count type, so each of the two has words of its own.
  if (mustComeDaily) SetText(txt_Caution, Words("loginbonus", int32_t(bonus->count_type) + 20));

  const engine::Answer<bool> loaded;
  const AssetPath picture(engine::Format("xor/one/loginbonus/title_{0:D9}", bonus->imageid));
  LoadSupportUtility::LoadSprite(Object().GetOrAdd<AssetLoader>(), picture, AssetLoadFlag::LoadAllAssets,
                                 {this, [title, end = loaded.Closer()](engine::Sprite* sprite, engine::Texture* alpha) {
                                    // Ends the wait before the lambda can return, so a picture
                                    // that failed to load leaves the title as it was but doesn't
                                    // hold up Prepare.
                                    end();
                                    if (!sprite || !title) return;
                                    title->SetSprite(sprite);
                                    title->SetAlphaTexture(alpha);
                                  }});
  co_await loaded;
}

void LoginBonusBoardPage::ShowTerm() {
  const cache::ScheduleSimple& schedule = bonusInfo_->schedule;
  // An end time of 0 counts as no end, and then the whole term is hidden.
  const bool ends = ScheduleSimpleEx::HasPeriod(schedule) && schedule.end_time > 0;
  Show(go_TimePeriod, ends);
  if (!ends) return;
  const engine::DateTime start = UnixTime::FromUnixTime(schedule.start_time);
  const engine::DateTime end = UnixTime::FromUnixTime(schedule.end_time);
  SetText(txt_TermText, Words("loginbonus", 11, start.Month(), start.Day(), start.Hour(), start.Minute(), end.Month(),
                              end.Day(), end.Hour(), end.Minute()));
}

engine::Task<> LoginBonusBoardPage::PlayerGoesOn() {
  // Clears the flag first, so a Next from before this call doesn't end the wait.
  WaitForPlayer();
  co_await engine::Until([this] { return isGoingOn_; });
}

bool LoginBonusBoardPage::OnEvent(PageEvent& ev) {
  if (ev.name == "Next") {
    GoOn();
  } else if (ev.name == "Left" || ev.name == "Right") {
    // The list is null until Prepare has picked one; the event counts as handled all the same.
    if (bonusList_) bonusList_->Scroll(ev.name == "Left" ? -1 : 1);
  } else {
    return Page::OnEvent(ev);
  }
  return true;
}
