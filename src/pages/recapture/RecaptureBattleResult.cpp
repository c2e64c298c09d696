/*
 * Presents the outcome of a battle as a sequence of steps that wait for taps. OnInitialize takes
 * the end data from the manager, picks the boss or the enemy panel and fills it while it is
 * hidden. OnPageStart then starts Tell, which reveals the parts in turn and lets the gauge grow.
 * OnEvent feeds that sequence: a tap sets the flag that Tapped waits for, and the leaving buttons
 * do nothing until Tell has set isOver_. Without end data panel_ stays null, and Tell goes
 * straight on to Next.
 */
#include "pages/recapture/RecaptureBattleResult.h"

#include <algorithm>

#include "data/tables/CardTables.h"
#include "data/tables/TextTables.h"
#include "engine/device/Clock.h"
#include "engine/ui/graphics/Text.h"
#include "game/decks/DeckManager.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "game/quests/ToPlay.h"
#include "game/recapture/RecaptureBattleInfoEx.h"
#include "game/recapture/RecaptureBattleManager.h"
#include "game/rewards/RewardManager.h"
#include "game/session/GameManager.h"
#include "pages/recapture/RecaptureBattleBG.h"
#include "pages/recapture/RecaptureBattleObjectStage.h"
#include "pages/recapture/RecaptureBattleResultObjectStage.h"
#include "records/methods/RecaptureBattle.h"
#include "shared/icons/RewardIcons.h"
#include "shared/icons/WidgetPictures.h"
#include "shared/menus/MenuBars.h"
#include "sound/SoundManagerEx.h"
#include "ui/Widgets.h"
#include "ui/images/ImageEx.h"
#include "ui/images/ImagePaths.h"
#include "ui/lists/DynamicList.h"
#include "ui/tweens/PlayToEnd.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/SliderEx.h"

DESCRIPTION_OF(RecaptureBattleResult::TitleInfo, go_Root, twn_Title, txt_LocationInfo)
DESCRIPTION_OF(RecaptureBattleResult::HpInfo, go_HpGroup, txt_Label, txt_HPAmount, sld_HPAmountGauge, twn_SmashIcon)
DESCRIPTION_OF(RecaptureBattleResult::ResultInfo, go_Root, go_EnemyImage, go_ResultUI_1, go_ResultUI_2, go_ResultUI_3,
               txt_LocationNumText, txt_LocationRateText, txt_TotalDamageText, txt_TotalScore, txt_TotalBonusPer,
               txt_BaseScore, txt_CharacterBonusScore, txt_CharacterBonusPer, txt_ActBonusScore, txt_ActBonusPer,
               txt_RankBonusScore, txt_RankBonusPer, txt_RankNum, lst_DropRewardList, go_Buttons, go_NextBtn,
               go_ChallengeAgainBtn, txt_ChallengeAgainTeamNum, stage, marker, img_BossImage, txt_DamageRatio, hpInfo,
               txt_EnemyAmount)
COMPONENT_FIELDS(RecaptureBattleResult, go_Frame, go_Title, go_Overlay, completeTitleInfo, finishTitleInfo,
                 bossResultInfo, enemyResultInfo, recaptureBattleBG, gaugeTweenSec)

namespace {

constexpr int32_t full = 1000;

// Places that are taken already can be fought for again: whoever is beaten there has won nothing back.
bool IsWonBack(const proto::EndEventRecaptureBattleReceiveData& end) {
  // A full gauge after a lost battle gives false: Tell then takes finishTitleInfo, and FillGauge
  // plays no sound.
  return end.game_result == GameResult::Win && end.location_base.gauge >= full;
}

std::string ResultWords(int32_t id, auto... arguments) {
  return Words("recapture_battle_result", id, arguments...);
}

} // namespace

engine::Task<> RecaptureBattleResult::OnInitialize(PageEvent&) {
  // The hold is a member because it has to last beyond this method; OnEvent gives it back when the
  // player leaves.
  barsHidden_ = HideMenuBars();
  RecaptureBattleManager& recapture = *RecaptureBattleManager::instance();
  if (!recapture.recaptureBattleCache) recapture.UpdateCache();
  // This comes before FillPlace, which counts the teams that are still unused.
  DeckManager::instance()->InitDeck(RecaptureBattleManager::deckType);
  end_ = recapture.endData;
  for (const Part& part : {go_Frame, go_Title, completeTitleInfo.go_Root, finishTitleInfo.go_Root}) Hide(part);
  for (ResultInfo* panel : {&bossResultInfo, &enemyResultInfo}) {
    for (const Part& part :
         {panel->go_Root, panel->go_ResultUI_1, panel->go_ResultUI_2, panel->go_ResultUI_3, panel->go_Buttons}) {
      Hide(part);
    }
  }
  if (end_) {
    // Whatever is not RaidEnemy gets the boss panel, so a last boss is covered as well.
    const bool isBoss = end_->location_base.location_type != RecaptureBattleLocationType::RaidEnemy;
    panel_ = isBoss ? &bossResultInfo : &enemyResultInfo;
    for (const cache::RewardCommon& reward : end_->drop_rewards) {
      rewards_.push_back(RewardManager::ConvertSimple(reward));
    }
    FillPlace();
    if (isBoss) FillEnemies();
    FillScore();
  }
  if (recaptureBattleBG) recaptureBattleBG->SetLayer(RecaptureBattleBG::Normal, 0);
  return {};
}

void RecaptureBattleResult::OnPageStart() {
  // The exchange returns the old value: the first start sets the flag and goes on, a later one
  // ends here, so Tell never runs twice on one page.
  if (std::exchange(isTold_, true)) return;       // back from the details of a find
  if (!barsHidden_) barsHidden_ = HideMenuBars(); // the header may be here only now
  StartTask(Tell());
}

// Whatever has no motion goes on at once.
engine::Task<> RecaptureBattleResult::Tell() {
  // Held across all the waits below and given back only when the sequence is over.
  engine::Hold stays = GameManager::KeepFromHome();
  if (panel_) {
    const TitleInfo& title = IsWonBack(*end_) ? completeTitleInfo : finishTitleInfo;
    Show(go_Title);
    Show(title.go_Root);
    SetText(title.txt_LocationInfo, ResultWords(1, end_->location_base.number, end_->location_base.name));
    Show(title.twn_Title);
    co_await PlayToEnd(title.twn_Title);

    Show(go_Frame);
    Show(panel_->go_Root);
    co_await PlayPanel(panel_->go_ResultUI_1);
    co_await MarkBeaten();
    co_await FillGauge();
    co_await Tapped();
    Hide(panel_->go_ResultUI_1);
    co_await PlayPanel(panel_->go_ResultUI_2);
    co_await Tapped();
    Hide(panel_->go_ResultUI_2);
    Show(panel_->go_ResultUI_3);
    ShowRewardIcons(panel_->lst_DropRewardList, rewards_, IconDetails::Touch::Long);
    co_await PlayPanel(panel_->go_ResultUI_3);
    Show(panel_->go_Buttons);
    Show(panel_->go_NextBtn);
    // The same is_retry decides in GoOnWithAnotherTeam, so the button is offered only when its
    // event will be accepted.
    Show(panel_->go_ChallengeAgainBtn, !end_->is_retry.empty());
    Show(panel_->txt_ChallengeAgainTeamNum, !end_->is_retry.empty());
  }
  // Must be set before Next is posted below: OnEvent swallows that event while isOver_ is false,
  // and a page without a battle would never be left.
  isOver_ = true;
  Hide(go_Overlay);
  if (!panel_) PostEvent("Next"); // nobody knows of a battle
  stays.GiveBack();
}

engine::Task<> RecaptureBattleResult::PlayPanel(Part panel) {
  Show(panel);
  co_await PlayToEnd(TweenGroup::Find(panel.Get(), "FinishAnim"));
}

engine::Task<> RecaptureBattleResult::Tapped() {
  // Cleared at the start of each wait, so that a tap made during the animation before it does not
  // skip the step.
  isTapped_ = false;
  co_await engine::Until([this] { return isTapped_; });
}

// Only a boss's panel has rows for them. The server says 0 for the strength of who has fallen.
engine::Task<> RecaptureBattleResult::MarkBeaten() {
  if (panel_ != &bossResultInfo) co_return;
  engine::Ref<TweenGroup> last;
  const auto& enemies = end_->location_base.enemies;
  // The shorter list sets the limit: with five enemies and three rows, only the first three can be
  // marked.
  for (size_t i = 0; i < std::min(enemies.size(), panel_->hpInfo.size()); i++) {
    const auto& mark = panel_->hpInfo[i].twn_SmashIcon;
    if (!mark || enemies[i].keep.empty() || enemies[i].keep[0].maxhp > 0) continue;
    Show(mark);
    mark->PlayTweens();
    last = mark;
  }
  // The marks play side by side, and only the one started last is waited for. With nobody beaten
  // there is no wait at all.
  if (last) co_await engine::Until([=] { return !last || !last->isUnderWay(); });
}

engine::Task<> RecaptureBattleResult::FillGauge() {
  if (!panel_->stage) co_return;
  // The server's gauge already includes the gain, so it is taken off to find the start: 850 with
  // 120 won begins at 730.
  const int32_t before = end_->location_base.gauge - end_->get_gauge;
  if (panel_->marker && end_->get_gauge > 0) panel_->marker->PlayJumpTween();
  // With 3 seconds and a gain of 120, the bar that began at 730 stands at 790 after 1.5 seconds. A
  // duration of 0 skips the loop, and with it the division.
  for (float passed = 0; passed < gaugeTweenSec;) {
    panel_->stage->SetupIcon(end_->location_base, before + int32_t(float(end_->get_gauge) * passed / gaugeTweenSec),
                             true);
    co_await engine::NextFrame();
    passed += engine::Clock::Current().FrameTime();
  }
  // The loop ends without drawing the full time, as a frame rarely falls exactly on it, so the
  // final value is set here.
  panel_->stage->SetupIcon(end_->location_base, end_->location_base.gauge, true);
  const bool isTaken = end_->location_base.gauge >= full;
  if (IsWonBack(*end_) && SoundManagerEx::isValid()) SoundManagerEx::instance()->PlaySE("se_60400005");
  ShowMarker(isTaken);
  // Comes after ShowMarker, because SetUp hides the lock again. A place that was full before the
  // battle is not locked a second time.
  if (isTaken && before < full && panel_->marker) panel_->marker->PlayLockTween();
}

// What is seen

void RecaptureBattleResult::FillPlace() {
  const auto& place = end_->location_base;
  SetText(panel_->txt_LocationNumText, ResultWords(2, place.number));
  const float rate = RecaptureBattleLocationBaseInfoEx::GetRate(place);
  SetText(panel_->txt_LocationRateText, ::Words("recapture_battle", 1, engine::Format("{0:F1}", rate)));
  SetNumber(panel_->txt_TotalDamageText, end_->total_damage);
  // Widened before the multiplication, since a damage of 3,000,000 times 1000 is beyond 32 bits. A
  // damage of 456,000 out of 1,000,000 gives 456, which the text gets as 45 and 6. A total of 0
  // gives 0 instead of a division by zero.
  const int64_t perMille = place.total_max_hp > 0 ? int64_t{end_->total_damage} * 1000 / place.total_max_hp : 0;
  SetText(panel_->txt_DamageRatio, ResultWords(4, int32_t(perMille / 10), int32_t(perMille % 10)));
  SetText(panel_->txt_EnemyAmount, ResultWords(5, end_->enemy_num, end_->enemy_max));
  const int32_t teams = DeckUtility::GetDeckLength();
  int32_t fresh = teams;
  for (int32_t i = 0; i < teams; i++) {
    const auto deck = DeckUtility::GetDeckInfoFromIndex(i);
    // The condition counts as 1 or 0, so each used deck takes one off: two used out of five leave
    // 3. An index without a deck still counts as unused.
    fresh -= deck && UserDeckInfoEx::IsUsed(*deck);
  }
  SetText(panel_->txt_ChallengeAgainTeamNum, ResultWords(6, fresh, teams));
  // Gauge and marker first show the state before the battle; FillGauge starts from the same value
  // and later calls ShowMarker with the new state.
  if (panel_->stage) panel_->stage->SetupIcon(place, place.gauge - end_->get_gauge, true);
  ShowMarker(place.gauge - end_->get_gauge >= full);
}

void RecaptureBattleResult::ShowMarker(bool isTaken) {
  if (!panel_->marker) return;
  const auto& place = end_->location_base;
  const auto boss = std::ranges::find(place.enemies, 1, &proto::EnemyInfo::is_boss);
  // Without a boss or its card the charaid below becomes 0, and SetUp then shows no character
  // icon.
  const auto card = boss != place.enemies.end() ? BattleCardContainer::Find(boss->battle_cardid) : nullptr;
  panel_->marker->SetUp({.type = place.location_type,
                         .enemy_rank = place.enemy_rank,
                         .number = place.number,
                         .map_layoutid = end_->recapture_battle.map_layoutid,
                         .charaid = card ? card->charaid : 0,
                         .is_recapture = isTaken,
                         .is_resmash = place.is_defeat_again != 0});
}

void RecaptureBattleResult::FillEnemies() {
  const auto& enemies = end_->location_base.enemies;
  for (size_t i = 0; i < panel_->hpInfo.size(); i++) {
    const HpInfo& row = panel_->hpInfo[i];
    // A row needs both an enemy at its index and a first keep entry, which is read below;
    // otherwise it is hidden.
    const bool isThere = i < enemies.size() && !enemies[i].keep.empty();
    Show(row.go_HpGroup, isThere);
    // Stays off until MarkBeaten turns it on for those who have fallen.
    if (row.twn_SmashIcon) row.twn_SmashIcon->Object().SetActive(false);
    if (!isThere) continue;
    const cache::BattleKeepEnemyCache& left = enemies[i].keep[0];
    constexpr int32_t boss = 8, other = 9;
    SetText(row.txt_Label, ResultWords(enemies[i].is_boss == 1 ? boss : other));
    SetNumber(row.txt_HPAmount, left.bprm.nowhp);
    // 2,500 of 10,000 gives 0.25. The fallen have a maximum of 0 and get an empty bar without a
    // division.
    const float share = left.maxhp > 0 ? float(left.bprm.nowhp) / float(left.maxhp) : 0;
    if (row.sld_HPAmountGauge) row.sld_HPAmountGauge->SetValue(std::clamp(share, 0.0f, 1.0f));
  }
  if (!panel_->img_BossImage || enemies.empty()) return;
  const auto boss = std::ranges::find(enemies, 1, &proto::EnemyInfo::is_boss);
  // If nobody is flagged as boss the first enemy is pictured; the check above makes sure that
  // there is one.
  const proto::EnemyInfo& shown = boss != enemies.end() ? *boss : enemies[0];
  ShowPicture(panel_->img_BossImage, LoadSupportUtility::GetCardAlphaImageAssetPath(shown.imageid));
}

void RecaptureBattleResult::FillScore() {
  // The references point to texts of the panel, so a line only pairs a score type with the two
  // texts it fills.
  struct Line {
    BattleScoreType type;
    const Words &score, &percent;
  };
  int32_t total = 0;
  for (const Line& line :
       {Line{BattleScoreType::EventBoost, panel_->txt_CharacterBonusScore, panel_->txt_CharacterBonusPer},
        Line{BattleScoreType::Control, panel_->txt_ActBonusScore, panel_->txt_ActBonusPer},
        Line{BattleScoreType::BossLevel, panel_->txt_RankBonusScore, panel_->txt_RankBonusPer}}) {
    const auto found = std::ranges::find(end_->score_detail, line.type, &cache::BattleScoreCache::score_type);
    // A bonus that the server did not send is written from a default record, so its texts are
    // filled all the same.
    const auto detail = found != end_->score_detail.end() ? *found : cache::BattleScoreCache();
    // Tenths are dropped in each row before adding, so the total matches the rows on screen: 125
    // and 38 give 12 and 3, together 15, although 163 by itself would give 16.
    const int32_t percent = detail.per / 10;
    SetText(line.score, ResultWords(11, detail.score_point));
    SetText(line.percent, ResultWords(12, percent));
    total += percent;
  }
  // The entry of type None carries the base score; it has no percentage and stays out of the
  // total.
  const auto base = std::ranges::find(end_->score_detail, BattleScoreType::None, &cache::BattleScoreCache::score_type);
  SetNumber(panel_->txt_BaseScore, base != end_->score_detail.end() ? base->score_point : 0);
  SetNumber(panel_->txt_TotalScore, end_->score);
  SetText(panel_->txt_TotalBonusPer, ResultWords(10, total));
  SetText(panel_->txt_RankNum, ResultWords(13, end_->location_base.enemy_rank));
}

// Events

bool RecaptureBattleResult::OnEvent(PageEvent& ev) {
  // Accepted at any time, even when no step is waiting, because Tapped clears the flag before it
  // waits.
  if (ev.name == "BLOCKER") {
    isTapped_ = true;
    return true;
  }
  const bool leaves = ev.name == "Next" || ev.name == "ToDeckBuildTop";
  if (!leaves) return Page::OnEvent(ev);
  // GoOnWithAnotherTeam runs only once isOver_ is set, since it also writes into the event. When
  // it refuses, the event ends here and the page stays.
  if (!isOver_ || (ev.name == "ToDeckBuildTop" && !GoOnWithAnotherTeam(ev))) return true;
  barsHidden_.GiveBack();
  ev.SetChangeControlFlag(PageEvent::ChangeControlType::FadeOut, true);
  // ToDeckBuildTop goes without this flag and carries the way back that GoOnWithAnotherTeam has
  // set.
  if (ev.name == "Next") ev.SetChangeControlFlag(PageEvent::ChangeControlType::DestroyAllPage, true);
  return Page::OnEvent(ev);
}

// The way back from the choice of the team then leads to the map.
bool RecaptureBattleResult::GoOnWithAnotherTeam(PageEvent& ev) {
  // Checked here as well, so that the event cannot lead on without a battle or a retry.
  if (!end_ || end_->is_retry.empty()) return false;
  ev.Give(ToPlay{WorkerType::RecaptureBattle});
  ev.wayBack = {"HomeTop", std::string(RecaptureBattleManager::RecaptureBattleTopPage)};
  return true;
}
