/*
 * Picks the voice category for a moment of the battle and has it spoken. Most lines go through Say
 * to the character on the stage, while assist and enemy skills go straight to SoundManagerEx with
 * a card or a row's ids. The second job is a lookup: CheckVariationVoice fills recordedVariations
 * of the entities from the asset bundles, and ExistsVariationVoice answers from that set, so the
 * check has to run after the cards have been added.
 */
#include "battle/stage/InGameVoicePlayer.h"

#include "assets/files/AssetPath.h"
#include "assets/load/AssetLoadManager.h"
#include "battle/stage/InGameCardStageObjects.h"
#include "battle/state/InGameActionsvPackGenExtension.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameExtension.h"
#include "battle/state/InGameManager.h"
#include "data/tables/BattleTables.h"
#include "data/tables/CharaTables.h"
#include "engine/math/Random.h"
#include "engine/text/Format.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "stage/settings/InGameSettings.h"

namespace {

using Voice = int32_t SoundSettings::CharaVoiceID::*;
using Voices = SoundSettings::CharaVoiceID;

// The voice is a pointer to a member, so the number is read from the current settings at each call
// and not fixed at compile time.
int32_t CategoryOf(Voice voice) {
  return SoundSettings::Current().charaVoiceId.*voice;
}

void Say(const InGameCard* card, Voice voice) {
  InGameCharacterObject* character = card ? card->characterObject() : nullptr;
  if (character) character->PlayVoice(CategoryOf(voice));
}

constexpr bool IsBattleCategory(int32_t category) {
  return 4'000'000 <= category && category <= 4'999'999;
}

// Integer division drops the last four digits: 4,120,003 becomes 4,120,000. Filling and asking the
// set must both use this, or the keys would not meet.
constexpr int32_t LineOf(int32_t category) {
  return category / 10'000 * 10'000;
}

bool MayLackVariations() {
  return SoundSettings::Current().charaVoiceMissingVariation;
}

// The recordings of a line are counted from 1.
bool IsRecorded(int64_t dir_id, int64_t voice_id) {
  AsciiString bundle;
  AssetPath(engine::Format("xor/dir/voice_chara/{0:D10}/vc_chara_{1:D15}", dir_id, voice_id + 1))
      .ToAssetBundleName(bundle);
  return AssetLoadManager::instance()->CheckBundleExist(bundle);
}

} // namespace

namespace InGameVoicePlayer {

void PlayTurn(const InGameCard& card) {
  if (card.player.isSelf()) Say(&card, &Voices::ingameTurn);
}

void PlayNextWave(InGamePlayer& player) {
  std::vector<const InGameCard*> party;
  std::ranges::copy_if(player.party().datas, std::back_inserter(party), &InGameCard::isWorking);
  if (!party.empty()) Say(party[engine::Random::instance().Int(0, int32_t(party.size()))], &Voices::ingameNextWave);
}

void PlayTensionReady(const InGameCard& card) {
  // The same line may still be running from before; it is stopped first so that it starts afresh.
  // Other lines are not named here.
  if (auto* character = card.characterObject()) character->StopLastVoice(CategoryOf(&Voices::ingameTriggerOn));
  Say(&card, &Voices::ingameTriggerOn);
}

// Usually the motion has the line.
void PlaySpecialSkill(const InGameCard& card) {
  const InGameCharacterObject* character = card.characterObject();
  if (!character || InGameSettings::Current().feature.fixSpVoice) return;
  // Speaks only if the character is neither saying this line nor about to, so that it isn't heard
  // twice.
  if (!character->IsPlayingLastPlayVoice(CategoryOf(&Voices::ingameSpecialSkill1))) {
    Say(&card, &Voices::ingameSpecialSkill1);
  }
}

void PlayAssistSkill(const InGameCard& card, int32_t skill_idx) {
  if (card.isEnemy() || !SoundManagerEx::isValid()) return;
  const auto command = InGameActionsvPackGenExtension::ToSelectSkill(skill_idx);
  const int32_t category = CategoryOf(&Voices::ingameAssistSkill1);
  // For these two commands the card itself speaks. For others the assist card behind the command
  // does, and without one there is silence.
  if (command == GameCardSelectSkill::Attack || command == GameCardSelectSkill::Special) {
    SoundManagerEx::instance()->PlayVoiceCharaCard(&card.cardItem, category);
  } else if (const auto* assist = InGameSkillOrder::GetAssistCardFromCommand(&card, command)) {
    SoundManagerEx::instance()->PlayVoiceCharaCard(assist->assist_cardid, category);
  }
}

bool TryPlayEnemySkill(const InGameCard& card, const EnemySkillCutinRow* row) {
  if (!row) return false;
  // A disabled voice or a missing sound manager only mutes the line. The result still is true,
  // since it tells whether there is a row and not whether anything was heard.
  if (!card.cardItem.voiceDisabled && SoundManagerEx::isValid()) {
    SoundManagerEx::instance()->PlayVoiceChara(row->voiceCharaid, row->voiceCostumeid, row->voiceVariationid,
                                               row->voiceCategoryid);
  }
  return true;
}

void PlayCompleteOrderMission(const InGameManager& manager, GameSide side) {
  const InGamePlayer* self = manager.entities->self();
  const InGameCard* card = manager.entities->latestActionCard;
  // The player's own card must have acted last, and the mission must belong to the player's side;
  // otherwise the line would come from a card that had no part in it.
  const bool isOwn = self && self->side() == side && card && card->player.isSelf();
  if (!isOwn || manager.playerGame->hasActionOffer || InGameExtension::IsUltraSpeed(manager)) return;
  Say(card, &Voices::ingameOrderComplete1);
}

void OnEndGame(const InGameManager& manager) {
  for (const InGameCard* card : manager.entities->cards) {
    if (auto* character = card->characterObject()) character->StopLastVoice(CategoryOf(&Voices::ingameSpecialSkill2));
  }
}

void CheckVariationVoice(InGameEntities& entities) {
  // Emptied before the early return, so that nothing from an earlier lookup remains when this one
  // can't be made.
  entities.recordedVariations.clear();
  const CharaVoiceSettingsContainer* settings = CharaVoiceSettingsContainer::instance();
  if (!MayLackVariations() || !AssetLoadManager::isValid() || !settings) return;
  for (const InGameCard* card : entities.cards) {
    for (const CharaVoiceSettingsRow& line : settings->items) {
      if (!line.applyVariation || !IsBattleCategory(line.key)) continue;
      const int64_t voice = CharaVoiceIds::GetCharaVoiceIDFromCardID(card->cardItem.key, line.key);
      const int64_t directory = CharaVoiceIds::GetCharaVoiceDirectoryID(voice);
      // One recording is enough to enter its whole line: if 4,120,003 is found, a later question
      // about 4,120,007 in the same directory is answered with true as well.
      if (IsRecorded(directory, voice)) entities.recordedVariations.emplace(directory, LineOf(line.key));
    }
  }
}

bool ExistsVariationVoice(int64_t dir_id, int32_t voice_category_id, bool error) {
  // Here the caller's default is returned as it is: the category is outside the battle range, the
  // settings don't allow for missing variations, or no battle is running.
  if (!IsBattleCategory(voice_category_id) || !MayLackVariations() || !InGameManager::isValid()) return error;
  const InGameEntities& entities = *InGameManager::instance()->entities;
  if (entities.cards.Count() == 0) return error; // nobody has looked: the battle only shows a special skill
  return entities.recordedVariations.contains({dir_id, LineOf(voice_category_id)});
}

} // namespace InGameVoicePlayer
