/*
 * Keeps the line-ups in the player prefs, with one entry for each card. Load and Save find their
 * keys through the same ForEachPlace, whose overload follows from the type of the line-up, so both
 * use the same key for the same place. Line-ups, members and pairs count from 1 in the keys but
 * from 0 in the code. A change to a key's format would cut the link to what is already saved.
 */
#include "game/decks/CopyDecks.h"

#include "data/player/PlayerPrefsWrapper.h"
#include "data/player/UserDeckInfoEx.h"
#include "data/tables/TextTables.h"
#include "engine/text/Format.h"
#include "engine/text/Numbers.h"
#include "game/decks/UserLegionInfoEx.h"

namespace {

constexpr std::string_view nameKey = "copydeck{0}_name", optionKey = "copydeck_name_copyandpaste";
constexpr int32_t legionPairs = 15;

// Both visit all cards in the order in which they must be set: visit(key, place, is_battle).
void ForEachPlace(const proto::UserDeckInfo& /*deck*/, int32_t number, auto visit) {
  for (int32_t member = 0; member < UserDeckInfoEx::memberCount; member++) {
    visit(engine::Format("copydeck{0}_battlecard{1}", number, member + 1), member, true);
    for (int32_t i = 0; i < UserDeckInfoEx::assistCount; i++) {
      // The place runs through the first assist cards of all members and then through the second
      // ones, while the key names the member first. With four members, the second card (i = 1) of
      // member 2 is at place 1 * 4 + 2 = 6, and its key ends in 10 * 3 + 1 + 1 = 32.
      const int32_t place = i * UserDeckInfoEx::memberCount + member;
      visit(engine::Format("copydeck{0}_assistcard{1}", number, 10 * (member + 1) + i + 1), place, false);
    }
  }
}
void ForEachPlace(const proto::UserLegionInfo& /*legion*/, int32_t number, auto visit) {
  for (int32_t pair = 0; pair < legionPairs; pair++) {
    visit(engine::Format("copylegion{0}_battlecard{1}", number, pair + 1), pair, true);
    visit(engine::Format("copylegion{0}_assistcard{1}", number, pair + 1), pair, false);
  }
}

void LoadCards(auto& lineUp, int32_t number) {
  using namespace UserDeckInfoEx;
  using namespace UserLegionInfoEx;
  ForEachPlace(lineUp, number, [&](const std::string& key, int32_t place, bool is_battle) {
    // The 64-bit ids are kept as decimal text. Text that can't be read as a number gives 0, the
    // same as an empty place.
    const int64_t card = engine::ParseInt<int64_t>(PlayerPrefsWrapper::GetString(key)).value_or(0);
    is_battle ? SetBattleCardUniqID(lineUp, place, card) : SetAssistCardUniqID(lineUp, place, card);
  });
}

void SaveCards(const auto& lineUp, int32_t number) {
  using namespace UserDeckInfoEx;
  using namespace UserLegionInfoEx;
  ForEachPlace(lineUp, number, [&](const std::string& key, int32_t place, bool is_battle) {
    const int64_t card = is_battle ? GetBattleCardUniqID(lineUp, place) : GetAssistCardUniqID(lineUp, place);
    PlayerPrefsWrapper::SetString(key, std::to_string(card));
  });
}

} // namespace

CopyDecks CopyDecks::Load() {
  CopyDecks copies;
  // The option counts as switched on until it has been saved otherwise.
  copies.isNameAndPaste = PlayerPrefsWrapper::GetInt(optionKey, 1) == 1;
  for (int32_t number = 1; proto::UserDeckInfo & deck : copies.decks) {
    const std::string name = Words("deck_menu_copyandpaste", 1, number);
    deck = UserDeckInfoEx::Make(DeckType::None, 0);
    deck.name = PlayerPrefsWrapper::GetString(engine::Format(nameKey, number), name);
    // The number moves on only here, after the default name and the name's key have used it, so
    // that all entries of a deck share one number.
    LoadCards(deck, number++);
  }
  for (int32_t number = 1; proto::UserLegionInfo & legion : copies.legions) {
    // LoadCards sets just the first 15 pairs, so the rest of the legion is what Clear leaves
    // there.
    UserLegionInfoEx::Clear(legion);
    legion.legion_type = LegionType::Dungeon;
    LoadCards(legion, number++);
  }
  return copies;
}

void CopyDecks::Save() const {
  PlayerPrefsWrapper::SetInt(optionKey, isNameAndPaste);
  for (int32_t number = 1; const proto::UserDeckInfo& deck : decks) {
    PlayerPrefsWrapper::SetString(engine::Format(nameKey, number), deck.name);
    SaveCards(deck, number++);
  }
  for (int32_t number = 1; const proto::UserLegionInfo& legion : legions) SaveCards(legion, number++);
}
