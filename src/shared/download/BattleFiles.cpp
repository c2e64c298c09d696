/*
 * Turns stages, cards, decks and enemies into entries of the file list that the caller owns. The
 * deck and enemy methods break their input down to card ids, which go through AddBattleCard and
 * AddAssistCard. An id of 0 or one without a table row is passed over there, so callers needn't
 * check first.
 */
#include "shared/download/BattleFiles.h"

#include "assets/files/AssetBundleFiles.h"
#include "cards/info/CardInfos.h"
#include "data/tables/CardTables.h"
#include "game/decks/DeckMembers.h"
#include "game/decks/DeckUtility.h"
#include "records/data/Battle.h"
#include "records/data/Users.h"
#include "sound/SoundManagerEx.h"
#include "stage/model/BattleCharacterFiles.h"
#include "stage/model/QuorinResourceUtility.h"

void BattleFiles::AddStage(int32_t stageId) {
  if (stageId == 0) return;
  files_.Add("xor/one/stage/" + QuorinResourceUtility::ToStageName(stageId));
}

void BattleFiles::AddBasics() {
  BattleCharacterFiles::CheckAddFiles(files_);
}

void BattleFiles::AddBattleCard(int32_t cardId) {
  const auto card = cardId != 0 ? BattleCardContainer::Find(cardId) : nullptr;
  if (!card) return;
  BattleCharacterFiles::CheckAddFilesCard(files_, card);
  SoundManagerEx::CheckAddFilesCard(files_, card);
}

// Unlike a battle card, an assist card adds sounds but no character files.
void BattleFiles::AddAssistCard(int32_t cardId) {
  const auto card = cardId != 0 ? AssistCardContainer::Find(cardId) : nullptr;
  if (card) SoundManagerEx::CheckAddFilesCard(files_, card);
}

void BattleFiles::AddSelectDeckData() {
  const auto deck = DeckUtility::GetDeckInfo();
  if (!deck) return;
  for (const DeckMemberCards& member : MembersOf(*deck)) {
    if (member.battle) AddBattleCard(member.battle->cardId());
    // Assists are added even where the member has no battle card.
    for (const auto& assist : member.assists) {
      if (assist) AddAssistCard(assist->cardId());
    }
  }
}

void BattleFiles::CheckDeckCacheAddFiles(const cache::BattleUserCache& user, int32_t deck) {
  const auto& decks = user.player.decks;
  // The test for less than 1 keeps 0 from wrapping round in the index below. With three decks, 3
  // reads decks[2], while 0 and 4 add nothing.
  if (deck < 1 || size_t(deck) > decks.size()) return;
  for (const cache::BattleDeckCardCache& card : decks[size_t(deck) - 1].cards) {
    // Without a battle card the whole place is skipped, its assists too.
    if (card.battle_card.battle_cardid == 0) continue;
    AddBattleCard(card.battle_card.battle_cardid);
    for (const cache::UserAssistCard& assist : card.assist_card) AddAssistCard(assist.assist_cardid);
  }
}

void BattleFiles::CheckAndFilesEnemies(const std::vector<proto::EnemyInfo>& enemies) {
  for (const proto::EnemyInfo& enemy : enemies) {
    AddBattleCard(enemy.battle_cardid);
    AddAssistCard(enemy.assist_cardid);
  }
}
