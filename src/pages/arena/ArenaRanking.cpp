/*
 * Shows the leading users of the current arena beside the player's own rank, level and team power.
 * OnInitialize reads the arena mode once and passes it down as isTrinity, which picks between the
 * widgets for one team and those for three. The rows come from rankingData in ArenaManager;
 * without it the list is empty. OnEvent looks a held row up in that same data, so rows and users
 * have to keep the same order.
 */
#include "pages/arena/ArenaRanking.h"

#include "engine/draw/Sprite.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Text.h"
#include "game/arena/ArenaManager.h"
#include "game/decks/DeckUtility.h"
#include "game/decks/UserDeckCards.h"
#include "game/guild/GuildManager.h"
#include "game/home/UserManager.h"
#include "pages/arena/ArenaOpponentRows.h"
#include "records/methods/Arena.h"
#include "records/player/Battles.h"
#include "records/player/Cards.h"
#include "records/player/User.h"
#include "shared/icons/ArenaRankPlate.h"
#include "ui/Widgets.h"
#include "ui/effects/Drumroll.h"
#include "ui/lists/DynamicList.h"
#include "ui/text/WrittenText.h"

COMPONENT_FIELDS(ArenaRanking, txt_GroupID, go_Details, drm_CurrentRank, go_EmptyRank, txt_BestRank, txt_PlayerNameText,
                 txt_PlayerLvNum, txt_PlayerTotalPowerNum, drm_TrinityCurrentRank, txt_TrinityBestRank,
                 txt_TrinityPlayerNameText, txt_TrinityPlayerLvNum, txt_TrinityPlayerTotalPowerNums, lst_PlayerList,
                 lst_TrinityPlayerList, go_NewRecord, img_NewRecord, newRecordSprite)

engine::Task<> ArenaRanking::OnInitialize(PageEvent&) {
  const ArenaManager& arena = *ArenaManager::instance();
  const bool isTrinity = arena.mode == ArenaType::Trinity;
  // Detail 0 shows for one team, detail 1 for three. A further entry would show along with detail
  // 0.
  for (size_t i = 0; i < go_Details.size(); i++) Show(go_Details[i], (i == 1) == isTrinity);
  ShowPlayer(isTrinity);
  ShowPowers(isTrinity);
  Show(lst_PlayerList, !isTrinity);
  Show(lst_TrinityPlayerList, isTrinity);
  ShowUsers(isTrinity ? lst_TrinityPlayerList : lst_PlayerList,
            arena.rankingData ? arena.rankingData->users : ArenaUsers());
  return {};
}

void ArenaRanking::ShowPlayer(bool isTrinity) {
  const UserManager& player = *UserManager::instance();
  const auto record = ArenaManager::userArenaInfo();
  const bool isEntry = record && ArenaManager::instance()->isEntry();
  const int32_t rank = isEntry ? record->arena_last_rank : 0, best = isEntry ? record->arena_best_rank : 0;
  SetNumber(txt_GroupID, record ? record->arena_groupid : 0);
  const auto& counter = isTrinity ? drm_TrinityCurrentRank : drm_CurrentRank;
  counter->End();
  counter->Set(rank);
  // This has to follow Set, so that the dash takes the place of the 0.
  if (rank < 1) counter->SetEmpty("-");
  SetText(isTrinity ? txt_TrinityBestRank : txt_BestRank, ArenaRankPlate::TextOf(best));
  SetWritten(isTrinity ? txt_TrinityPlayerNameText : txt_PlayerNameText, player.username());
  if (player.status) {
    SetNumber(isTrinity ? txt_TrinityPlayerLvNum : txt_PlayerLvNum, player.status->rank);
  }
  Show(drm_CurrentRank, rank > 0);
  Show(go_EmptyRank, rank < 1);
  // A lower number is better: rank 4 with an all-time best of 4 gives 1, with 2 it gives 0. If
  // that sprite is absent the image stays as it is.
  const size_t kind = isEntry && record->arena_all_time_best_rank >= rank ? 1 : 0;
  if (kind < newRecordSprite.size()) SetSprite(img_NewRecord, newRecordSprite[kind]);
  Show(go_NewRecord, rank != 0 && best >= rank);
}

void ArenaRanking::ShowPowers(bool isTrinity) {
  const DeckType type = isTrinity ? DeckType::ArenaTrinityAttack : DeckType::Common;
  const auto deck = DeckUtility::GetDeckInfo(type, DeckUtility::GetDeckTypeSelectDeckID(type));
  const auto power = [&deck](int32_t team) { return std::to_string(deck ? UserDeckInfoEx::GetTotal(*deck, team) : 0); };
  SetText(txt_PlayerTotalPowerNum, power(-1));
  // The mode is part of the loop condition, so with one team these texts are left alone. Text 0
  // takes team 0, and without a deck the power reads 0.
  for (size_t i = 0; isTrinity && i < txt_TrinityPlayerTotalPowerNums.size(); i++) {
    SetText(txt_TrinityPlayerTotalPowerNums[i], power(int32_t(i)));
  }
}

// Of a row that was held long: its index stands in the upper half of the id. Not everybody has a profile.
bool ArenaRanking::OnEvent(PageEvent& ev) {
  if (ev.name != "ToOtherProfile") return Page::OnEvent(ev);
  const auto list = ArenaManager::instance()->rankingData;
  // For id 0x00030005 the index is 3. The unsigned cast keeps a set top bit from spreading in the
  // shift.
  const size_t index = uint32_t(ev.id) >> 16;
  // An index without a user is dropped here and not passed on to Page.
  if (!list || index >= list->users.size()) return true;
  const int32_t userid = list->users[index].battle_user.userid;
  // A negative userid opens nothing, while 0 still counts as a user.
  if (userid >= 0) GuildManager::OpenUserProfile(userid, ShowRefusal());
  return true;
}
