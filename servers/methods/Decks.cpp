// The player's decks. Nothing counts that a client says besides what is in them: what cards are owned, how worn they
// are and which are lent stands here.
#include "servers/rules/Decks.h"

#include <set>

#include "data/player/UserDeckInfoEx.h"
#include "data/tables/CardTables.h"
#include "engine/text/LineBreaks.h"
#include "engine/text/Utf.h"
#include "records/data/EventTops.h"
#include "records/methods/Cards.h"
#include "records/player/Cards.h"
#include "records/player/Items.h"
#include "records/player/ServerConst.h"
#include "records/player/User.h"
#include "servers/ContentFiles.h"
#include "servers/rules/Events.h"
#include "servers/rules/Tutorials.h"

namespace servers {
namespace {

constexpr size_t longestName = 10;

void CheckId(DeckType type, int32_t id) {
  // A ProtocolError is for requests that don't fit the protocol, such as an id outside DeckIdsOf.
  // Refuse is for what a player can be told in words. The checks below keep to this split.
  if (std::ranges::count(DeckIdsOf(type), id) == 0) throw ProtocolError("there is no deck " + std::to_string(id));
}

void CheckName(const std::string& name) {
  // The length is counted in UTF-16 units, not bytes, so ten Japanese letters fit. A character
  // that needs a surrogate pair, as many emoji do, counts as two.
  if (engine::ToUtf16(name).size() > longestName) Refuse(SvErr::Generic, "名前は10文字までです。");
}

// Each thing the player has is in one place of a deck, and no card fights beside its like.
class PlaceCheck {
 public:
  explicit PlaceCheck(const SocialTurn& turn) : turn_(turn) {}

  // Only the kinds are forgotten between teams. Two copies of a card may stand in different teams,
  // but one and the same copy, helper or rune may not be used again in another team.
  void CheckTeam(const cache::CardDeckCache& team) {
    kinds_.clear();
    for (const cache::CardDeckSlot& slot : team.slots) Check(slot);
  }

  // SetRunePreset calls this too, without a team. Runes are noted in runes_ for as long as the
  // PlaceCheck lives.
  void CheckRunes(const proto::UserBattleCardInfo& card, const std::vector<int64_t>& runes) {
    constexpr size_t openFromTheStart = 3;
    for (size_t i = 0; i < runes.size(); i++) {
      if (runes[i] == 0) continue;
      Take<proto::UserRuneInfo>(runes[i], runes_);
      // With one more slot grown open, indexes 0 to 3 can be used and a rune at index 4 is
      // refused. A 0 in a closed slot does no harm, as it was skipped above.
      if (i >= openFromTheStart + size_t(card.card_grow_open_rune_slot_count)) {
        Refuse(SvErr::Generic, "このルーンの枠は、まだあいていません。");
      }
    }
  }

 private:
  void Check(const cache::CardDeckSlot& slot) {
    const bool hasHelpers = Any(slot.assist_card_uniqids) || Any(slot.rune_uniqids);
    if (slot.battle_card_uniqid == 0) {
      // A place without a battle card must be wholly empty, or its helpers would be taken up
      // without serving anyone.
      if (hasHelpers) Refuse(SvErr::Generic, "アシストとルーンには、バトルカードが必要です。");
      return;
    }
    const auto card = Take<proto::UserBattleCardInfo>(slot.battle_card_uniqid, cards_);
    // Take has already stopped the same copy from coming twice. This stops two copies with
    // different uniqids but the same battle_cardid.
    if (!kinds_.insert(card.battle_cardid).second) Refuse(SvErr::Generic, "同じカードが二枚入っています。");
    for (const int64_t id : slot.assist_card_uniqids) {
      if (id != 0) Take<proto::UserAssistCardInfo>(id, helpers_);
    }
    CheckRunes(card, slot.rune_uniqids);
  }

  static bool Any(const std::vector<int64_t>& ids) {
    return std::ranges::any_of(ids, [](int64_t id) { return id != 0; });
  }

  template <class Record>
  Record Take(int64_t uniqid, std::set<int64_t>& taken) {
    const auto record = turn_.Find<Record>(uniqid);
    if (!record) Refuse(SvErr::Generic, "持っていないものが入っています。");
    if (!taken.insert(uniqid).second) Refuse(SvErr::Generic, "同じものが二度入っています。");
    return *record;
  }

  // This is a reference, so a PlaceCheck must not outlive the turn it was made with.
  const SocialTurn& turn_;
  std::set<int64_t> cards_, helpers_, runes_; // those that have their place
  std::set<int32_t> kinds_;                   // of the team's battle cards
};

bool IsEmpty(const proto::UserDeckInfo& deck) {
  // A deck without teams or places counts as empty too. Looking at battle cards is enough for
  // PutDeck, since CheckCards has by then refused helpers without one.
  return std::ranges::all_of(deck.decks, [](const cache::CardDeckCache& team) {
    return std::ranges::all_of(team.slots, [](const auto& slot) { return slot.battle_card_uniqid == 0; });
  });
}

void CheckCards(const SocialTurn& turn, const proto::UserDeckInfo& deck) {
  constexpr size_t places = 4, helpers = 2, runes = 5;
  const size_t teams = UserDeckInfoEx::IsTrinityDeck(deck.deck_type) ? 3 : 1;
  // One check serves the whole deck, so the three teams of a trinity deck can't share a card.
  // Decks are not compared with each other, and a card may be in several of them.
  PlaceCheck check(turn);
  if (deck.decks.size() > teams) throw ProtocolError("a deck has too many teams");
  for (const cache::CardDeckCache& team : deck.decks) {
    if (team.slots.size() > places) throw ProtocolError("a team has too many places");
    for (const cache::CardDeckSlot& slot : team.slots) {
      // The sizes are upper limits: shorter lists are accepted as they come.
      if (slot.assist_card_uniqids.size() > helpers || slot.rune_uniqids.size() > runes) {
        throw ProtocolError("a card has too many helpers");
      }
    }
    check.CheckTeam(team);
  }
}

// The teams of a limited battle are chosen before it begins.
void CheckPeriod(const SocialTurn& turn, DeckType type) {
  // Other types of deck can be changed at any time.
  if (type != DeckType::EventLimitedPvpDefence) return;
  for (const proto::EventTopCacheInfo& event : Events(turn)) {
    for (const cache::EventLimitedPvpCache& pvp : event.limited_pvps) {
      for (const auto& phase : pvp.schedules) {
        for (const auto& period : phase.type_schedules) {
          // The start belongs to the period and the end does not, so of two periods that touch
          // just one is current.
          const bool isNow = turn.Now() >= period.start_time && turn.Now() < period.end_time;
          if (isNow && !period.is_edit_deck.empty() && period.is_edit_deck[0]) return;
        }
      }
    }
  }
  // This is reached when no period in any event allows a change now, which includes having no such
  // event at all.
  Refuse(SvErr::LimitedPvpNotDeckEditPeriodWarn);
}

// As it is, or a new one.
proto::UserDeckInfo DeckOf(const SocialTurn& turn, DeckType type, int16_t id) {
  // A new deck has its type and id set and the rest at default values.
  return turn.Find<proto::UserDeckInfo>(type, id).value_or(proto::UserDeckInfo{.deck_type = type, .deckid = id});
}

void PutDeck(SocialTurn& turn, const proto::UserDeckInfo& sent) {
  CheckId(sent.deck_type, sent.deckid);
  CheckName(sent.name);
  CheckCards(turn, sent);
  // Name, teams and selected team are copied onto the stored deck. Whatever else the client sent
  // is dropped, so it can't lend itself a team by filling in rental_decks.
  proto::UserDeckInfo deck = DeckOf(turn, sent.deck_type, sent.deckid);
  deck.name = sent.name;
  deck.decks = sent.decks;
  deck.select_deck_idx = sent.select_deck_idx;
  // The loan stays only if the client still names one and sends no battle card. Putting a single
  // card in, or leaving the loan out, ends it.
  if (sent.rental_decks.empty() || !IsEmpty(sent)) deck.rental_decks.clear(); // it was given back
  turn.Put(deck);
}

proto::UpdateDeckReceiveData UpdateDeck(SocialTurn& turn, const proto::UpdateDeckSendData& request) {
  // This comes first, so outside the period neither the decks nor the selection change.
  CheckPeriod(turn, request.deck_type);
  CheckId(request.deck_type, request.select_deckid);
  for (const proto::UserDeckInfo& deck : request.user_deck_info_list) {
    if (deck.deck_type == DeckType::None) continue; // the client leaves entries empty
    if (deck.deck_type != request.deck_type) throw ProtocolError("a deck is of another type");
    PutDeck(turn, deck);
  }
  // The selection is stored after the decks have passed their checks. It may name a deck that was
  // not among those sent, as CheckId asks only for a valid id.
  turn.Put(proto::UserDeckTypeInfo{request.deck_type, request.select_deckid});
  const bool isTrinity = UserDeckInfoEx::IsTrinityDeck(request.deck_type);
  LeaveTutorialStep(turn, isTrinity ? TutorialNextProtoType::UpdateDeckTrinity : TutorialNextProtoType::UpdateDeck);
  return {};
}

proto::RenameDeckGroupReceiveData RenameDeckGroup(SocialTurn& turn, const proto::RenameDeckGroupSendData& request) {
  // Only common decks have groups, numbered from 0 to deckGroups - 1.
  if (request.deck_type != DeckType::Common || request.group_idx < 0 || request.group_idx >= deckGroups) {
    throw ProtocolError("there is no such group of decks");
  }
  const std::u16string name = engine::ToUtf16(request.name);
  // all_of is true for an empty text, so a name without letters is refused like one of spaces.
  // Decks are less strict: PutDeck lets their names be blank.
  const bool isBlank = std::ranges::all_of(name, [](char16_t letter) { return engine::IsBlank(char32_t(letter)); });
  if (isBlank) Refuse(SvErr::Generic, "名前を入力してください。");
  CheckName(request.name);
  turn.Put(proto::UserDeckGroupInfo{request.deck_type, request.group_idx, request.name});
  return {};
}

// The event offers a few teams that one may fight with.
proto::SetRentalDeckReceiveData SetRentalDeck(SocialTurn& turn, const proto::SetRentalDeckSendData& request) {
  CheckId(request.deck_type, request.deckid);
  const std::vector<proto::EventTopCacheInfo> events = Events(turn);
  const bool isOffered = std::ranges::any_of(events, [&](const proto::EventTopCacheInfo& event) {
    // rental_decks is a list used for an optional value, so it must be tested before its first
    // entry is read.
    if (!IsRunning(turn, event.main_schedule) || event.rental_decks.empty()) return false;
    const auto& offered = event.rental_decks[0].rental_deck_infos;
    return std::ranges::count(offered, request.rental_deckid, &cache::EventRentalDeckOneCache::rental_deckid) > 0;
  });
  if (!isOffered || request.deck_type != DeckType::RecaptureBattle) Refuse(SvErr::EventScheduleEndWarn);

  int32_t lent = 0;
  for (const proto::UserDeckInfo& deck : turn.All<proto::UserDeckInfo>()) {
    // The deck being changed is skipped, so swapping its loan for another isn't counted twice.
    // With a limit of 2 and loans in decks 1 and 2, deck 1 may change its team (1 counted), but
    // deck 3 gets none (2 counted).
    if (deck.deck_type != request.deck_type || deck.deckid == request.deckid || deck.rental_decks.empty()) continue;
    if (deck.rental_decks[0].rental_deckid == request.rental_deckid) {
      Refuse(SvErr::Generic, "この隊は、もうほかのパーティにいます。");
    }
    lent++;
  }
  if (lent >= turn.Constants().recapture_battle_rental_deck_set_max) {
    Refuse(SvErr::Generic, "これ以上は借りられません。");
  }
  const auto teams = turn.common.content.Read<RentalDecks>("rentaldecks").rental_decks;
  const auto team = std::ranges::find(teams, request.rental_deckid, &cache::RentalDeckDetailCache::rental_deckid);
  // An event offers this team but the content file doesn't have it. That is an error in the
  // server's data and not the player's doing, so it is no refusal.
  if (team == teams.end()) throw std::runtime_error("rentaldecks.json lacks " + std::to_string(request.rental_deckid));
  proto::UserDeckInfo deck = DeckOf(turn, request.deck_type, request.deckid);
  // The deck's own cards make way for the lent team. PutDeck relies on this, as it takes a deck
  // with battle cards for one whose loan was given back.
  deck.decks = {{}};
  deck.rental_decks = {*team};
  turn.Put(deck);
  return {};
}

proto::SetRunePresetReceiveData SetRunePreset(SocialTurn& turn, const proto::SetRunePresetSendData& request) {
  constexpr size_t presets = 1, runes = 5;
  auto card = turn.Find<proto::UserBattleCardInfo>(request.battle_card_uniqid);
  if (!card) Refuse(SvErr::Generic, "そのカードは持っていません。");
  if (request.rune_presets.rune_presets.size() > presets) throw ProtocolError("a card has too many presets");
  for (const cache::RunePreset& preset : request.rune_presets.rune_presets) {
    if (preset.rune_uniqids.size() > runes) throw ProtocolError("a card has too many runes");
    // Each preset gets a PlaceCheck of its own, so a rune can't be twice in one preset, but may
    // well be in a deck or in another card's preset.
    PlaceCheck(turn).CheckRunes(*card, preset.rune_uniqids);
  }
  // The presets are replaced as a whole, so an empty list clears them.
  card->rune_presets = request.rune_presets;
  turn.Put(*card);
  return {};
}

const SocialMethods decks{answers<UpdateDeck>, answers<RenameDeckGroup>, answers<SetRentalDeck>,
                          answers<SetRunePreset>};

} // namespace
} // namespace servers
