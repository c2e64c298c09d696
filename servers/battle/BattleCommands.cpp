/*
 * Carries out typed commands that change a running battle directly. Obey splits the text, finds
 * the method for its first word and calls it with all the words, so arguments start at index 1.
 * The methods return false when the words name nobody or nothing that they can work on. They reuse
 * Change, Bring, GiveTp and the messages of normal play, so players see the outcome at once.
 */
#include <algorithm>

#include "Battle.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"

// What developers order while a battle waits for a player, to see what comes of it.
namespace servers {
namespace {

// -1 where there is none.
int32_t NumberAt(const Battle::Words& words, size_t i) {
  // Unreadable words give -1 as well, so callers can refuse all negative numbers in one check.
  return i < words.size() ? engine::ParseInt<int32_t>(words[i]).value_or(-1) : -1;
}

GameSide SideAt(const Battle::Words& words, size_t i) {
  const int32_t side = NumberAt(words, i);
  return side == 0 ? GameSide::A : side == 1 ? GameSide::B : GameSide::None;
}

} // namespace

bool Battle::Obey(std::string_view command) {
  struct Way {
    std::string_view name;
    bool (Battle::*obey)(const Words& words);
  };
  static const Way ways[] = {{"/buff_mode", &Battle::SwitchMode},
                             {"/full", &Battle::Restore},
                             {"/offer_complete", &Battle::CompleteOffer},
                             {"/hp", &Battle::SetHp},
                             {"/hp_per", &Battle::SetHpShare},
                             {"/buff", &Battle::BringChange}};
  Words words = engine::Split(command, ' ');
  // Repeated spaces would otherwise leave empty words and shift the arguments.
  std::erase(words, "");
  const auto way = std::ranges::find(ways, words.empty() ? "" : words[0], &Way::name);
  // The checks run before the call because some methods read actor_, as CompleteOffer does.
  return actor_ && !isOver_ && way != std::end(ways) && (this->*way->obey)(words);
}

// SIDE MODE on|off
bool Battle::SwitchMode(const Words& words) {
  // Anything but "on", or nothing at all, switches the mode off.
  const bool isOn = words.size() > 3 && words[3] == "on";
  const std::string_view name = words.size() > 2 ? words[2] : "";
  Fighter::Change change;
  if (name == "muteki") {
    change.mode = Fighter::Invincible;
  } else if (name == "tuyoi") {
    change = {.param = BattleParamType::Atk, .value = 9000, .mode = Fighter::Strong};
  } else {
    return false;
  }
  const Fighters fighters = Working(SideAt(words, 1));
  for (Fighter* fighter : fighters) {
    // The former change of this mode goes first, so switching on twice doesn't stack it.
    std::erase_if(fighter->changes, [&](const Fighter::Change& one) { return one.mode == change.mode; });
    change.order = ++changeCount_;
    change.fromObjid = fighter->Objid();
    if (isOn) fighter->changes.push_back(change);
    TellChanges(*fighter);
  }
  return !fighters.empty();
}

// SIDE
bool Battle::Restore(const Words& words) {
  // Only cards that still work are filled up. The values are set without Heal, so neither takenHp
  // nor the offer's count of healing moves.
  const Fighters fighters = Working(SideAt(words, 1));
  for (Fighter* fighter : fighters) {
    auto& param = fighter->record.param;
    param.hp_now = param.hp_max;
    param.sp_now = param.sp_max;
    messages_.UpdateHp(fighter->Objid(), param.hp_now, param.hp_max);
    messages_.UpdateSp(fighter->Objid(), param.sp_now, param.sp_max);
  }
  return !fighters.empty();
}

// SIDE; only that of the players has an offer
bool Battle::CompleteOffer(const Words& words) {
  if (SideAt(words, 1) != GameSide::A || !offer) return false;
  offer.CompleteAll(actor_->userid);
  // The points are given out before Renew starts the offer over.
  for (const auto& [userid, points] : offer.EarnedTp()) GiveTp(userid, points, false);
  offer.TellProgress(messages_);
  offer.Renew(messages_);
  return true;
}

// OBJID HP
bool Battle::SetHp(const Words& words) {
  Fighter* fighter = Changeable(Find(NumberAt(words, 1)));
  const int32_t hp = NumberAt(words, 2);
  if (!fighter || !fighter->IsWorking() || hp < 0) return false;
  auto& param = fighter->record.param;
  // An HP of 0 becomes 1, and one above the maximum becomes the maximum.
  param.hp_now = std::clamp(hp, 1, param.hp_max); // who falls does so by a blow
  messages_.UpdateHp(fighter->Objid(), param.hp_now, param.hp_max);
  return true;
}

// OBJID PERCENT
bool Battle::SetHpShare(const Words& words) {
  const Fighter* fighter = Find(NumberAt(words, 1));
  const int32_t percent = NumberAt(words, 2);
  if (!fighter || percent < 0) return false;
  // The product is taken in 64 bits, as a large maximum times 100 wouldn't fit into 32. Half of
  // 4500 gives 2250; 0 percent gives 0, which SetHp raises to 1.
  const std::string hp = std::to_string(int64_t{fighter->record.param.hp_max} * std::min(percent, 100) / 100);
  // A percent that isn't negative proves that there are three words, so words[1] exists.
  return SetHp({"", words[1], hp});
}

// OBJID NAME VALUE TURNS; the names are those that players see
bool Battle::BringChange(const Words& words) {
  Fighter* fighter = Changeable(Find(NumberAt(words, 1)));
  const auto kind = std::ranges::find(changeKinds, words.size() > 2 ? words[2] : "", &ChangeKind::name);
  if (!fighter || !fighter->IsWorking() || kind == changeKinds.end()) return false;
  const int32_t turns = std::max(NumberAt(words, 4), 1);
  if (kind->condition != BattleConditionType::None) {
    // The card counts as its own actor here, so Bring adds a turn: 3 typed turns become 4.
    Bring(*fighter, *fighter, {.condition = kind->condition, .value = std::max(NumberAt(words, 3), 0), .turns = turns});
  } else {
    const int32_t value = std::max(NumberAt(words, 3), 1);
    // The sign carries the meaning: Change shows a negative value as a debuff, and ClearBad later
    // removes it.
    Change(*fighter, *fighter, {.param = kind->param, .value = kind->IsBad() ? -value : value, .turns = turns});
  }
  return true;
}

} // namespace servers
