/*
 * Runs the arena page for three teams, filling its own widgets where the single-team page leaves
 * that to panels. UpdateDisplay goes through player, prize, opponents and the battle under way,
 * and ends with UpdateTimes, which can also run alone. isPlay() decides between the opponent list
 * and the battle overlay, so the two are not shown together. The attack teams are the ones whose
 * power is shown and that OpenTeams opens, while the event "ToDeckBuildTop" leads to the defending
 * ones.
 */
#include "pages/arena/ArenaTrinityTop.h"

#include "core/objects/TemplateLinker.h"
#include "data/tables/TextTables.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/ArenaManager.h"
#include "game/decks/DeckBuildStart.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "game/home/UserManager.h"
#include "game/rewards/RewardManager.h"
#include "pages/arena/ArenaOpponentInfo.h"
#include "pages/arena/ArenaOpponentRows.h"
#include "pages/arena/ArenaPlayerPanels.h"
#include "records/methods/Arena.h"
#include "records/player/Battles.h"
#include "records/player/Cards.h"
#include "records/player/User.h"
#include "shared/icons/ArenaRankPlate.h"
#include "shared/icons/UserTitles.h"
#include "shared/icons/WidgetPictures.h"
#include "shared/menus/MenuBars.h"
#include "ui/Widgets.h"
#include "ui/effects/Drumroll.h"
#include "ui/images/ImageEx.h"
#include "ui/lists/DynamicList.h"
#include "ui/navigation/PageManager.h"
#include "ui/text/WrittenText.h"
#include "ui/tweens/TweenGroup.h"
#include "ui/widgets/ButtonEx.h"

COMPONENT_FIELDS(ArenaTrinityTop, drm_CurrentRank, go_NewRecord, txt_BestRank, twn_PrizePoints, img_PrizeItemIcon,
                 txt_PlayerNameText, txt_PlayerLvNum, txt_PlayerTotalPowerNums, txt_BattleCoinNum, txt_TimeRewardNum,
                 txt_PlayCountNum, txt_CoolTimeText, colorCoolTimes, btn_MatchingBtn, btn_DetailBtn, lst_OpponentList,
                 go_Summary, go_OverlayBattle, img_Rankings, txt_Ranks, txt_VSNames, lnk_VSNickNames, rankingLabels)

void ArenaTrinityTop::OnPageStart() {
  SetHeaderHelp(HeaderHelp::Arena, HeaderSubTutorial::None);
  ArenaVisit::OnPageStart();
}

void ArenaTrinityTop::UpdateDisplay() {
  const ArenaManager& arena = Arena();
  ShowPlayer();
  const auto show = [this](const auto& reply) {
    // Without a reply the hourly pay and the prize keep what they showed before.
    if (!reply) return;
    SetNumber(txt_TimeRewardNum, reply->arena_time_reward_hourly_pay);
    ShowPrize(reply->arena_point_reward_info);
  };
  ArenaManager::isPlay() ? show(arena.arenaBattleUserData) : show(arena.targetUserListData);
  Show(lst_OpponentList, !arena.isSummary() && !ArenaManager::isPlay());
  // One local copy of the users feeds the list and decides on the detail button, which needs at
  // least one opponent. The list is filled even while it is hidden.
  const ArenaUsers opponents = arena.targetUserListData ? arena.targetUserListData->users : ArenaUsers();
  ShowUsers(lst_OpponentList, opponents);
  SetUsable(btn_DetailBtn, !opponents.empty());
  Show(go_Summary, arena.isSummary());
  ShowBattle();
  UpdateTimes();
}

void ArenaTrinityTop::ShowPlayer() {
  const UserManager& player = *UserManager::instance();
  // Not having entered is treated like having no record, so one null check covers both and the
  // ranks fall back to 0.
  const auto record = Arena().isEntry() ? ArenaManager::userArenaInfo() : nullptr;
  const int32_t rank = record ? record->arena_last_rank : 0;
  drm_CurrentRank->End();
  drm_CurrentRank->Set(rank);
  // Comes after Set, so that a dash replaces the 0.
  if (rank < 1) drm_CurrentRank->SetEmpty("-");
  SetText(txt_BestRank, ArenaRankPlate::TextOf(record ? record->arena_best_rank : 0));
  SetWritten(txt_PlayerNameText, player.username());
  if (player.status) SetNumber(txt_PlayerLvNum, player.status->rank);
  SetNumber(txt_BattleCoinNum, player.moneyArenaTrinity());

  constexpr DeckType type = DeckType::ArenaTrinityAttack;
  const auto deck = DeckUtility::GetDeckInfo(type, DeckUtility::GetDeckTypeSelectDeckID(type));
  // Text i takes the total of team i, counted from 0; without a deck each text reads 0.
  for (size_t i = 0; i < txt_PlayerTotalPowerNums.size(); i++) {
    SetNumber(txt_PlayerTotalPowerNums[i], deck ? UserDeckInfoEx::GetTotal(*deck, int32_t(i)) : 0);
  }
}

void ArenaTrinityTop::ShowPrize(const proto::ArenaPointRewardInfo& points) {
  // The lamps come before the check below, so the points are shown even when no prize is named, in
  // which case the picture stays as it was.
  Lamps().Show(points.now);
  if (points.reward_type == RewardType{}) return;
  ShowPicture(img_PrizeItemIcon, RewardManager::instance()->GetRewardIconAssetPath(points.reward_type, 0, 0));
}

void ArenaTrinityTop::ShowBattle() {
  Show(go_OverlayBattle, ArenaManager::isPlay());
  if (!ArenaManager::isPlay()) return;
  ArenaDuel{img_Rankings, txt_Ranks, txt_VSNames, rankingLabels}.Show();
  // The battle data may still be null here; the opponent then gets an empty list of titles.
  const auto fought = Arena().arenaBattleUserData;
  ShowTitlesOfBoth(lnk_VSNickNames, OwnTitles(),
                   fought ? fought->user.battle_user.select_user_titles : cache::SelectUserTitleCacheList());
}

void ArenaTrinityTop::UpdateTimes() {
  SetText(txt_PlayCountNum, ArenaManager::GetPlayCountText());
  SetText(txt_CoolTimeText, ArenaManager::GetCoolTimeText());
  SetColor(txt_CoolTimeText, colorCoolTimes, ArenaManager::coolTime() > 0);
  // Set here and not in UpdateDisplay, so that the button keeps in step with the rest when the
  // times alone are renewed.
  SetUsable(btn_MatchingBtn, Arena().isCanMatching());
}

ArenaLamps ArenaTrinityTop::Lamps() const {
  // Passed on explicitly, whereas ArenaPrizeMeter relies on the default of ArenaLamps.
  constexpr int32_t pointsEach = 3;
  return {twn_PrizePoints, pointsEach};
}

void ArenaTrinityTop::RollRank(bool isRolling) {
  RollPlace(drm_CurrentRank, go_NewRecord, isRolling);
}

void ArenaTrinityTop::OpenTeams() {
  const PageEvent::Var ev = PageEvent::Make();
  // The start data has to be in the event before Change takes its object.
  ev->Give(DeckBuildStart{WorkerType::ArenaTrinity, DeckType::ArenaTrinityAttack});
  PageManager::instance()->mainContext->Change("DeckBuildTop", ev.obj());
}

// The teams that defend them.
bool ArenaTrinityTop::OnEvent(PageEvent& ev) {
  // This adds the start data and nothing more; the event then goes on to ArenaVisit like the
  // others.
  if (ev.name == "ToDeckBuildTop") ev.Give(DeckBuildStart{WorkerType::ArenaTrinity, DeckType::ArenaTrinityDefence});
  return ArenaVisit::OnEvent(ev);
}
