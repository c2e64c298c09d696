/*
 * Collects the lines of one character and costume, and decides for each whether it is shown,
 * locked or left out. The constructor gathers the cards and the lines once; MakeTabs then goes
 * through the tabs of the settings and has LinesOf pick the lines of each category. For each line
 * IsLockVoice first looks for a card that brings it and then, if it is open so far, checks the
 * friendship rank. The helpers share one Lock, in which they leave the message and the hidden mark
 * as they go.
 */
#include "game/room/CharaVoices.h"

#include <algorithm>
#include <set>

#include "cards/CardManager.h"
#include "cards/CardUtility.h"
#include "data/EnumExtensions.h"
#include "data/tables/CharaTables.h"
#include "data/tables/TextTables.h"
#include "engine/text/Numbers.h"
#include "settings/OutGameSettings.h"
#include "sound/SoundSettings.h"

namespace {

// Both parts must match, so a card with the right costume but another variation doesn't count.
bool Sounds(const ICardInfo& card, const CharaVoiceIds::Voice& voice) {
  return card.data()->voiceCostumeid == voice.costume && card.data()->voiceVariationid == voice.variation;
}

// Returns the first match in the order of the array, or null.
std::shared_ptr<ICardInfo> FindCardOf(const CardArray& cards, const auto& fits) {
  const auto card = std::ranges::find_if(cards, [&](const auto& one) { return fits(*one); });
  return card == cards.end() ? nullptr : *card;
}

// Which cards bring a line: any of a kind, those of one rarity, or of two.
std::string CardsThatOpen(const CharaVoiceCardTypeLockCategory& rule) {
  // The text is chosen by card type and by how many rarities the rule names; of a longer list only
  // the first two are told.
  const bool isBattle = EnumExtensions::IsBattleCharaType(rule.cardType);
  const auto& rarities = rule.rarity;
  if (rarities.empty()) return Words("voice_lock", isBattle ? 1 : 2);
  if (rarities.size() == 1) return Words("voice_lock", isBattle ? 8 : 10, int32_t(rarities[0]));
  return Words("voice_lock", isBattle ? 7 : 9, int32_t(rarities[0]), int32_t(rarities[1]));
}

} // namespace

CharaVoices::CharaVoices(int32_t charaId, int32_t costumeId) {
  CardManager::instance()->GetHaveAllCharacterCardArray(charaId, owned_, false, false);
  CardManager::instance()->GetUnownedAllCharacterCardArray(charaId, unowned_, false, false);
  const auto table = CharaVoiceSerifContainer::instance();
  if (!table) return;
  // The lines keep pointers to the texts in the table, so the table must stay loaded and unchanged
  // as long as this object is used.
  for (const CharaVoiceSerifRow& row : table->items) {
    const int64_t id = engine::ParseInt<int64_t>(row.key).value_or(0);
    const Voice voice = CharaVoiceIds::TieCharaVoiceID(id);
    if (voice.chara == charaId && voice.costume == costumeId) lines_.emplace_back(id, &row.serif);
  }
  // Sorted by voice id, an order that LinesOf keeps within each category.
  std::ranges::sort(lines_);
}

bool CharaVoices::IsSetCostumeID(int32_t card_id, int32_t voice_category_id) {
  const int64_t id = CharaVoiceIds::GetCharaVoiceIDFromCardID(card_id, voice_category_id);
  const Voice voice = CharaVoiceIds::TieCharaVoiceID(id);
  // A positive id alone isn't enough: with costume and variation both 0 it is the usual voice, not
  // one of the card's own.
  return id > 0 && (voice.costume != 0 || voice.variation != 0);
}

// Says no to just two pairs: the assist skill in battle and the dispatch line in Live2D. Whatever
// else is asked gets a yes.
bool CharaVoices::IsPlayBattleCharaVoice(int32_t voice_category_id, Kind category) {
  const auto& lines = SoundSettings::Current().charaVoiceId;
  return !(category == Kind::Battle && voice_category_id == lines.ingameAssistSkill1) &&
         !(category == Kind::Live2D && voice_category_id == lines.systemDispatch);
}

// In battle this is the exact opposite of IsPlayBattleCharaVoice: only the assist skill passes. In
// Live2D three lines are refused, and other kinds always pass.
bool CharaVoices::IsPlayAssistCharaVoice(int32_t voice_category_id, Kind category) {
  const auto& lines = SoundSettings::Current().charaVoiceId;
  if (category == Kind::Battle) return voice_category_id == lines.ingameAssistSkill1;
  const int32_t onlyFighters[] = {lines.systemCpGet, lines.systemADV, lines.systemADVUnique};
  return category != Kind::Live2D || std::ranges::count(onlyFighters, voice_category_id) == 0;
}

// The lines

CharaVoices::Tabs CharaVoices::MakeTabs() const {
  std::set<std::pair<int32_t, int32_t>> known; // kinds of lines that the game has
  for (const CharaVoiceSettingsRow& row : CharaVoiceSettingsContainer::instance()->items) {
    const auto category = CharaVoiceIds::TieCharaVoiceCategoryID(row.key);
    if (category.kind > 0) known.emplace(category.kind, category.group);
  }
  Tabs tabs;
  for (const CharaVoiceTabCategory& tab : OutGameSettings::Current().voiceTabCategory) {
    // A tab type without a place in the array is passed over, which keeps the index below in
    // range.
    if (size_t(tab.tabType) >= tabs.size()) continue;
    for (const auto& [large, middle] : tab.voiceTabCategories) {
      // The settings may name categories for which the game has no voice settings; those add
      // nothing.
      if (!known.contains({large, middle})) continue;
      // Appends, so a tab lists its categories in the order of the settings.
      std::ranges::move(LinesOf(large, middle), std::back_inserter(tabs[size_t(tab.tabType)]));
    }
  }
  return tabs;
}

std::vector<CharaVoiceData> CharaVoices::LinesOf(int32_t largeId, int32_t middleId) const {
  std::vector<CharaVoiceData> lines;
  for (const auto& [id, words] : lines_) {
    const Voice voice = CharaVoiceIds::TieCharaVoiceID(id);
    const auto category = CharaVoiceIds::TieCharaVoiceCategoryID(voice.category);
    if (category.kind != largeId || category.group != middleId) continue;
    const Lock lock = IsLockVoice(voice);
    // A hidden line is dropped altogether, while a locked one stays in the list with its message.
    if (lock.isHidden) continue;
    const std::string serif =
        voice.variation == 0 ? Words("voice_list", 1, *words) : Words("voice_list", 2, GetSecoundName(voice), *words);
    lines.push_back({id, voice.category, serif, lock.isLocked, lock.message});
  }
  return lines;
}

std::string CharaVoices::GetSecoundName(const Voice& voice) const {
  // Owned cards are searched first, and cards that IsValidCardInfo refuses are passed over, so
  // their names don't show up in the text.
  for (const CardArray* cards : {&owned_, &unowned_}) {
    const auto card = FindCardOf(
        *cards, [&](const ICardInfo& one) { return Sounds(one, voice) && CardUtility::IsValidCardInfo(one); });
    if (card) return card->data()->secondName;
  }
  return "";
}

// Who may hear them

CharaVoices::Lock CharaVoices::IsLockVoice(const Voice& voice) const {
  Lock lock;
  const bool hasCard = voice.costume != 0 ? HasCostumeFor(voice, lock) : HasCardFor(voice, lock);
  int32_t cp = 0;
  // Only HasCardFor can have left a message here. It names the missing kind of card, and
  // CheckVariation isn't asked any more.
  if (!hasCard && !lock.message.empty()) {
    lock.isLocked = true;
  } else if (voice.variation != 0) {
    // Reached even when hasCard is false for a costume, since CheckVariation searches for the
    // exact card itself and can name it.
    lock.isLocked = !CheckVariation(voice, lock, cp);
  } else {
    lock.isLocked = !hasCard;
    if (hasCard) cp = FriendshipRank(lock);
  }
  // Friendship matters only for a line that is open so far; a missing card keeps its own message.
  if (!lock.isLocked) CheckFriendship(voice, cp, lock);
  if (!lock.message.empty()) lock.message += Words("voice_lock", 6);
  return lock;
}

bool CharaVoices::HasCostumeFor(const Voice& voice, Lock& lock) const {
  const auto card = FindCardOf(owned_, [&](const ICardInfo& one) {
    return one.data()->voiceCostumeid == voice.costume &&
           (voice.variation == 0 || one.data()->voiceVariationid == voice.variation);
  });
  // The card still counts as found, but the hidden mark makes LinesOf leave the line out.
  if (card && !CardUtility::IsValidCardInfo(*card)) lock.isHidden = true;
  return card != nullptr;
}

// Some lines of the usual voice come with a kind of card.
bool CharaVoices::HasCardFor(const Voice& voice, Lock& lock) const {
  const auto category = CharaVoiceIds::TieCharaVoiceCategoryID(voice.category);
  const CharaVoiceCardTypeLockCategory* unmet = nullptr;
  // The rules for a category are alternatives: the first one met is enough, whatever failed before
  // it. If none is met, the message comes from the last. A category without rules is open even to
  // a player without cards.
  for (const auto& rule : OutGameSettings::Current().voiceCardTypeLockCategory) {
    if (rule.largeID != category.kind || rule.middleID != category.group) continue;
    const auto card = FindCardOf(owned_, [&](const ICardInfo& one) {
      // For a line of a variation any rarity will do here, as CheckVariation asks for the exact
      // card afterwards.
      const bool isAnyRarity = rule.rarity.empty() || voice.variation != 0;
      return one.cardType() == rule.cardType &&
             (isAnyRarity || std::ranges::count(rule.rarity, one.data()->rarity) > 0);
    });
    if (card) {
      if (!CardUtility::IsValidCardInfo(*card)) lock.isHidden = true;
      return true;
    }
    unmet = &rule;
  }
  if (unmet) lock.message = voice.variation != 0 ? Words("voice_lock", voice.variation) : CardsThatOpen(*unmet);
  return !unmet;
}

// Lines of a variation come with its card. Without it the lock tells which one that is.
bool CharaVoices::CheckVariation(const Voice& voice, Lock& lock, int32_t& cp) const {
  const auto sounds = [&](const ICardInfo& card) { return Sounds(card, voice); };
  if (const auto card = FindCardOf(owned_, sounds)) {
    if (!CardUtility::IsValidCardInfo(*card)) lock.isHidden = true;
    // The friendship rank comes from the card that brings the line. When none is owned cp stays as
    // it was, which does no harm because the line is then locked and cp isn't read.
    cp = card->GetCP();
    return true;
  }
  // A line that is already hidden needs no message, so the search is skipped.
  const auto missing = lock.isHidden ? nullptr : FindCardOf(unowned_, sounds);
  if (missing) {
    lock.isHidden = !CardUtility::IsValidCardInfo(*missing);
    lock.message = Words("voice_lock", 3, missing->data()->secondName);
  }
  return false;
}

// Takes the rank from the first owned card that IsValidCardInfo accepts. Without one it is 0, and
// then a rule that asks for rank 1 locks the line.
int32_t CharaVoices::FriendshipRank(Lock& lock) const {
  for (const auto& card : owned_) {
    if (CardUtility::IsValidCardInfo(*card)) return card->GetCP();
    lock.isHidden = true;
  }
  return 0;
}

void CharaVoices::CheckFriendship(const Voice& voice, int32_t cp, Lock& lock) const {
  const auto category = CharaVoiceIds::TieCharaVoiceCategoryID(voice.category);
  for (const auto& rule : OutGameSettings::Current().voiceCPLockCategory) {
    if (rule.largeID != category.kind || rule.middleID != category.group) continue;
    for (const auto& [index, rank] : rule.checkCPStatus) {
      // A rank equal to the rule's is enough. With cp 6 and rules of 5 and 10 for this index, 5 is
      // passed and 10 locks the line and is the number told.
      if (index != category.index || rank <= cp) continue;
      lock.isLocked = true;
      lock.message = lock.message.empty() ? Words("voice_lock", 4, rank) : lock.message + Words("voice_lock", 5, rank);
      return;
    }
  }
}
