/*
 * Holds the choice of a card's skill, made of command, trigger and targets, and translates between
 * commands, skill ids, list indexes and assist cards. SetSkillTargetSelects stores what the server
 * allows as targets; SetupSkillTarget finds the entry for the command there and fills targets,
 * preferring whom the player aimed at last. IsValidSkillTargetChoose later checks the choice
 * against the same lists. The setup methods do not clear targets, so ResetSelection belongs before
 * a new choice, and command and trigger must be set before SetupSkillTarget is called without
 * arguments.
 */
#include "battle/state/InGameSkillOrder.h"

#include <algorithm>

#include "battle/state/InGameActionsvPackGenExtension.h"
#include "battle/state/InGameCard.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameManager.h"
#include "battle/state/InGamePlayer.h"
#include "data/tables/SkillTables.h"
#include "engine/text/Format.h"

namespace Protocol = InGameActionsvPackGenExtension;

namespace {

// A missing card is treated like an enemy, so that callers may use the pointer once this has
// returned false.
bool IsEnemyOrMissing(const InGameCard* card) {
  return !card || card->isEnemy();
}

int32_t FirstOrNone(const std::vector<int16_t>& ranks) {
  return ranks.empty() ? 0 : ranks.front();
}

} // namespace

void InGameSkillOrder::ResetSelection() {
  // The server's lists in selects_ and the player's target cache stay as they are; only the choice
  // itself is dropped.
  targets.Clear();
  command = GameCardSelectSkill::Unknown;
  trigger = false;
}

void InGameSkillOrder::SetSkillTargetSelects(const std::vector<SkillTargetInfo>& skills,
                                             const std::vector<SkillTargetInfo>& tension) {
  std::vector<SkillTargetInfo> selects = skills;
  // The tension entries must come last: GetSkillTargetInfoFromCommand tells them from the normal
  // ones by their place alone. Replacing the list also invalidates the pointers that it has given
  // out.
  selects.insert(selects.end(), tension.begin(), tension.end());
  selects_ = std::move(selects);
}

void InGameSkillOrder::CacheChooseTarget(SkillTargetSide side, const InGameObjectInterface* target) {
  // The cache belongs to the player, so the cards of a party share it: what one card aimed at is
  // offered to the next.
  owner.player.chooseTargetCache.Cache(target, side);
}

InGameCard* InGameSkillOrder::GetChooseTargetCacheCard(SkillTargetSide side) const {
  return owner.player.chooseTargetCache.GetCacheCard(side, *owner.manager.entities);
}

InGamePlayer* InGameSkillOrder::GetChooseTargetCachePlayer(SkillTargetSide side) const {
  return owner.player.chooseTargetCache.GetCachePlayer(side, *owner.manager.entities);
}

void InGameSkillOrder::ClearChooseTargetCache() {
  owner.player.chooseTargetCache.Clear();
}

std::string& InGameSkillOrder::AppendTo(std::string& text) const {
  if (!Protocol::IsValid(command)) return text;
  const int32_t skillid = GetSkillIdFromCommand(&owner, command);
  const auto row = SkillContainer::Find(skillid);
  // The name comes first although it is the second argument: skill 5 named X, aimed at objects 12
  // and 13, gives "X(Id:5) Target:(12, 13)".
  text += engine::Format("{1}(Id:{0}) ", skillid, row ? row->name : "-");
  if (trigger) text += "Trigger ";
  const auto appendIds = [&text](const auto& chosen) {
    std::string ids;
    for (const auto* target : chosen) ids += (ids.empty() ? "" : ", ") + std::to_string(target->objid());
    text += ids;
  };
  text += "Target:(";
  appendIds(targets.objects);
  appendIds(targets.players);
  return text += ")";
}

void InGameSkillOrder::CopyTo(InGameSkillOrder& other) const {
  // The server's lists are not copied, so the other order goes on checking its targets against its
  // own.
  other.command = command;
  other.trigger = trigger;
  targets.CopyTo(other.targets);
}

bool InGameSkillOrder::IsSameChoice(const InGameSkillOrder& other) const {
  return command == other.command && trigger == other.trigger && targets == other.targets;
}

const InGameSkillOrder::SkillTargetInfo* InGameSkillOrder::GetSkillTargetInfoFromCommand(GameCardSelectSkill command,
                                                                                         bool isTension) const {
  // Target lists are used for the own player's cards alone, and there are none before
  // SetSkillTargetSelects was called.
  if (!owner.player.isSelf() || !selects_) return nullptr;
  const SkillTargetInfo* found = nullptr;
  for (const SkillTargetInfo& info : *selects_) {
    if (info.skill_idx != Protocol::ToIndex(command)) continue;
    found = &info;
    // A normal skill takes the first match, a tension skill the last. With entries for the indexes
    // 0, 1 and 0, command index 0 gives the first entry normally and the third with tension; a
    // single match serves both.
    if (!isTension) break;
  }
  return found;
}

bool InGameSkillOrder::IsValidSkillTargetChoose(bool error) const {
  // The caller picks the answer for what cannot be judged: no valid command here, or no target
  // entry below. A skill that cannot be used now is false regardless.
  if (!Protocol::IsValid(command)) return error;
  if (!IsActiveSkillFromCommand(command)) return false;
  const SkillTargetSelect* select = FindSelect(GetSkillTargetInfoFromCommand(command, trigger));
  if (!select) return error;
  if (select->select_type != SkillTargetSelectType::Choose) return true;
  if (select->target_type == SkillTargetType::Party && targets.hasPlayers()) {
    // Just the first target is compared, since a choice aims at one; parties are matched by user
    // id, objects by object id.
    return std::ranges::count(select->parties, targets.players.Front()->userid(),
                              &CommonMsgPackGen::SkillTargetSelectParty::userid) > 0;
  }
  if (select->target_type == SkillTargetType::Object && targets.hasObjects()) {
    return std::ranges::count(select->objs, targets.objects.Front()->objid(),
                              &CommonMsgPackGen::SkillTargetSelectObject::objid) > 0;
  }
  // Also reached when no target of the wanted kind is set: what is turned down is a chosen target
  // that the server did not list.
  return true;
}

bool InGameSkillOrder::SetupSkillTarget() {
  const SkillTargetInfo* info = GetSkillTargetInfoFromCommand(command, trigger);
  if (!info) return false;
  if (const SkillTargetSelect* select = FindSelect(info)) {
    if (select->target_type == SkillTargetType::Party) SetupParties(*select);
    if (select->target_type == SkillTargetType::Object) SetupObjects(*select);
  }
  // True also when the entry holds no selects, as there is then nothing to fill in. False means
  // that no entry was found for the command.
  return true;
}

void InGameSkillOrder::SetupObjects(const SkillTargetSelect& select) {
  const InGameEntities& entities = *owner.manager.entities;
  if (select.select_type == SkillTargetSelectType::Self) targets.Add(owner);
  if (select.select_type == SkillTargetSelectType::All) {
    for (const auto& obj : select.objs) {
      // An id that no longer leads to a card is skipped, so targets can hold fewer than the server
      // listed.
      if (InGameCard* card = entities.GetCardFromObjid(obj.objid)) targets.Add(*card);
    }
  }
  if (select.select_type != SkillTargetSelectType::Choose || select.objs.empty()) return;
  InGameCard* last = GetChooseTargetCacheCard(select.side);
  // The last target is reused while it is still allowed, else the first listed one takes its place
  // and is remembered. With 21 and 22 listed, a last target of 22 stays, while 30 is replaced by
  // 21.
  if (last && std::ranges::count(select.objs, last->objid(), &CommonMsgPackGen::SkillTargetSelectObject::objid) > 0) {
    // A target that is already set wins over the remembered one.
    if (targets.Count() == 0) targets.Add(*last);
  } else if (InGameCard* card = entities.GetCardFromObjid(select.objs.front().objid)) {
    targets.Add(*card);
    CacheChooseTarget(select.side, card);
  }
}

void InGameSkillOrder::SetupParties(const SkillTargetSelect& select) {
  const InGameEntities& entities = *owner.manager.entities;
  if (select.select_type == SkillTargetSelectType::Self) targets.Add(owner.player);
  if (select.select_type == SkillTargetSelectType::All) {
    for (const auto& party : select.parties) {
      if (InGamePlayer* player = entities.GetPlayersFromUserid(party.userid)) targets.Add(*player);
    }
  }
  if (select.select_type != SkillTargetSelectType::Choose || select.parties.empty()) return;
  InGamePlayer* last = GetChooseTargetCachePlayer(select.side);
  if (last &&
      std::ranges::count(select.parties, last->userid(), &CommonMsgPackGen::SkillTargetSelectParty::userid) > 0) {
    if (targets.Count() == 0) targets.Add(*last);
  } else if (InGamePlayer* player = entities.GetPlayersFromUserid(select.parties.front().userid)) {
    targets.Add(*player);
    CacheChooseTarget(select.side, player);
  }
}

bool InGameSkillOrder::SetupSkillTarget(int32_t skillid, bool isTension,
                                        const CommonMsgPackGen::SkillTarget* prediction) {
  GameCardSelectSkill predicted;
  // Each way to false leaves the order untouched: the predicted command goes into a local first,
  // and command and trigger are set only at the end, once the targets are in.
  if (!TryGetCommandFromSkillId(&owner, skillid, predicted) || !prediction) return false;
  const SkillTargetSelect* select = FindSelect(GetSkillTargetInfoFromCommand(predicted, isTension));
  if (!select) return false;
  const bool isObject = select->target_type == SkillTargetType::Object;
  if (!isObject && select->target_type != SkillTargetType::Party) return false;

  switch (select->select_type) {
    case SkillTargetSelectType::All:
    case SkillTargetSelectType::Self:
      isObject ? SetupObjects(*select) : SetupParties(*select);
      break;
    // Takes the first predicted id. Unlike SetupObjects and SetupParties it does not write to the
    // cache, so a prediction does not change what the player is offered next.
    case SkillTargetSelectType::Choose: {
      const InGameEntities& entities = *owner.manager.entities;
      const auto& userids = prediction->party_userids;
      const auto& ids = isObject || userids.empty() ? prediction->objids : userids;
      if (ids.empty()) return false;
      InGameCard* card = isObject ? entities.GetCardFromObjid(ids.front()) : nullptr;
      InGamePlayer* player = isObject ? nullptr : entities.GetPlayersFromUserid(ids.front());
      if (card) targets.Add(*card);
      if (player) targets.Add(*player);
      if (!card && !player) return false;
      break;
    }
    default:
      return false;
  }
  command = predicted;
  trigger = isTension;
  return true;
}

int32_t InGameSkillOrder::GetSkillIdFromSkillIndex(const InGameCard* card, int32_t skill_idx) {
  if (!card) return 0;
  // Enemies have no commands, and GetSkillIdFromCommand would give 0 for them, so their index goes
  // straight to the table.
  if (card->isEnemy()) return BattleCardContainerEx::activeSkillID(card->cardItem, skill_idx);
  return GetSkillIdFromCommand(card, Protocol::ToSelectSkill(skill_idx));
}

int32_t InGameSkillOrder::GetSkillIdFromCommand(const InGameCard* card, GameCardSelectSkill command) {
  if (IsEnemyOrMissing(card)) return 0;
  if (command == GameCardSelectSkill::Attack) return card->cardItem.attackSkillid;
  if (command == GameCardSelectSkill::Special) return card->cardItem.skillid1;
  const AssistCard* assist = GetAssistCardFromCommand(card, command);
  // The row needs no check of its own: GetAssistCardFromCommand returns a card only if the table
  // knows it.
  return assist ? AssistCardContainer::Find(assist->assist_cardid)->skillid1 : 0;
}

int32_t InGameSkillOrder::GetSkillRankFromCommand(const InGameCard* card, GameCardSelectSkill command) {
  if (IsEnemyOrMissing(card)) return 0;
  const auto& record = card->cache;
  // These ranks come from the card's record and not from the skill tables; an empty list of ranks
  // gives 0.
  if (command == GameCardSelectSkill::Attack) return FirstOrNone(record.card_grow.attack_skill_ranks);
  if (command == GameCardSelectSkill::Special) return FirstOrNone(record.card_grow.powerful_skill_ranks);
  const auto index = size_t(ToAssistCardsIndexFromCommand(command)); // none is out of bounds
  if (index >= record.assist_cards.size()) return 0;
  return FirstOrNone(record.assist_cards[index].card_grow.powerful_skill_ranks);
}

SkillType InGameSkillOrder::GetSkillTensionTypeFromCommand(const InGameCard* card, GameCardSelectSkill command) {
  if (IsEnemyOrMissing(card)) return SkillType::None;
  // Assist skills end up as None, so they never match a card's tension type in IsActive.
  return command == GameCardSelectSkill::Attack    ? SkillType::Normal
         : command == GameCardSelectSkill::Special ? SkillType::Special
                                                   : SkillType::None;
}

std::string InGameSkillOrder::GetSkillTensionNameFromCommand(const InGameCard* card, GameCardSelectSkill command) {
  const SkillType type = GetSkillTensionTypeFromCommand(card, command);
  // The test for None must come first: it also catches a null card, which the second test would
  // dereference.
  if (type == SkillType::None || card->cardItem.skillTensionType != type) return "";
  return card->cardItem.skillTensionName;
}

const InGameSkillOrder::SkillParam* InGameSkillOrder::GetSkillParamFromCommand(const InGameCard* card,
                                                                               GameCardSelectSkill command) {
  // For cards of other players this is null, and so IsActive is false for them whatever their
  // state. The pointer leads into the card's list of skills, so do not keep it across an update.
  if (!card || !Protocol::IsValid(command) || !card->player.isSelf()) return nullptr;
  const auto& skills = card->param().skills;
  const auto index = size_t(Protocol::ToIndex(command));
  return index < skills.size() ? &skills[index] : nullptr;
}

const InGameSkillOrder::SkillTargetInfo* InGameSkillOrder::GetSkillTargetInfoFromCommand(const InGameCard* card) {
  return card ? GetSkillTargetInfoFromCommand(card, card->skillOrder.command, card->skillOrder.trigger) : nullptr;
}

const InGameSkillOrder::SkillTargetInfo* InGameSkillOrder::GetSkillTargetInfoFromCommand(const InGameCard* card,
                                                                                         GameCardSelectSkill command,
                                                                                         bool isTension) {
  return card ? card->skillOrder.GetSkillTargetInfoFromCommand(command, isTension) : nullptr;
}

const InGameSkillOrder::SkillTargetSelect* InGameSkillOrder::FindSelect(const SkillTargetInfo* info) {
  if (!info || info->selects.empty()) return nullptr;
  // A select that leaves a choice goes before the others, wherever it stands: All and Choose give
  // Choose, while All and Self give All, the first.
  const auto found = std::ranges::find(info->selects, SkillTargetSelectType::Choose, &SkillTargetSelect::select_type);
  return found != info->selects.end() ? &*found : &info->selects.front();
}

const InGameSkillOrder::AssistCard* InGameSkillOrder::GetAssistCardFromCommand(const InGameCard* card,
                                                                               GameCardSelectSkill command) {
  if (IsEnemyOrMissing(card)) return nullptr;
  const auto index = size_t(ToAssistCardsIndexFromCommand(command)); // none is out of bounds
  if (index >= card->cache.assist_cards.size()) return nullptr;
  const AssistCard& assist = card->cache.assist_cards[index];
  // An empty slot with id 0 and an id that the table does not know both count as no assist card.
  return assist.assist_cardid != 0 && AssistCardContainer::Find(assist.assist_cardid) ? &assist : nullptr;
}

GameCardSelectSkill InGameSkillOrder::GetCommandFromAssistCardId(const InGameCard* card, int32_t assist_cardid) {
  if (!card) return GameCardSelectSkill::Unknown;
  const auto& cards = card->cache.assist_cards;
  const auto found = std::ranges::find(cards, assist_cardid, &AssistCard::assist_cardid);
  return found != cards.end() ? ToCommandFromAssistCardIndex(int32_t(found - cards.begin()))
                              : GameCardSelectSkill::Unknown;
}

InGameCardImageLoadData InGameSkillOrder::GetImageLoadDataFromCommand(const InGameCard* card, int32_t skill_idx) {
  if (!card) return {};
  const GameCardSelectSkill command = Protocol::ToSelectSkill(skill_idx);
  // An enemy shows its own picture for every index; for other cards that holds for the attack and
  // special commands, while the rest show the assist card.
  if (card->isEnemy() || command == GameCardSelectSkill::Attack || command == GameCardSelectSkill::Special) {
    return card->imageLoadData();
  }
  return Protocol::GetImageLoadData(GetAssistCardFromCommand(card, command));
}

bool InGameSkillOrder::TryGetCommandFromSkillId(const InGameCard* card, int32_t skillid, GameCardSelectSkill& command) {
  command = GameCardSelectSkill::Unknown;
  // Id 0 has to be refused, because GetSkillIdFromCommand gives 0 for an empty assist slot and the
  // search would take that slot for a match.
  if (IsEnemyOrMissing(card) || skillid == 0) return false;
  // If two commands share a skill, the one that stands first in Commands is found.
  const auto found = std::ranges::find_if(
      Commands, [&](GameCardSelectSkill one) { return GetSkillIdFromCommand(card, one) == skillid; });
  if (found == Commands.end()) return false;
  command = *found;
  return true;
}

InGameSkillOrder::CanUse InGameSkillOrder::GetCanUseSkill(GameCardSelectSkill command, const SkillParam& skill,
                                                          const CardParam& card, const SkillRow& row) {
  // With a cost of 100 and 80 points at hand, canUseSp is false. A negative remain_use_count still
  // passes, as only 0 means used up.
  return {.canUseSp = row.spGauge <= card.sp_now,
          .remainTurn = skill.remain_turn < 1,
          .remainCount = skill.remain_use_count != 0,
          .unSeal = !HasConditionTo(card, GetSealConditionFromCommand(command)),
          .unParalysis = !HasConditionTo(card, BattleConditionType::Paralysis)};
}

bool InGameSkillOrder::IsActive(GameCardSelectSkill command, bool isTension) const {
  const auto row = SkillContainer::Find(GetSkillIdFromCommand(&owner, command));
  const SkillParam* skill = GetSkillParamFromCommand(&owner, command);
  if (!row || !skill) return false;
  // Tension works on one kind of skill per card: if the card's type is Special, the attack with
  // trigger set is not active.
  if (isTension && owner.cardItem.skillTensionType != GetSkillTensionTypeFromCommand(&owner, command)) return false;
  return bool(GetCanUseSkill(command, *skill, owner.param(), *row));
}

bool InGameSkillOrder::IsActiveSkillFromCommand(GameCardSelectSkill command) const {
  // The current trigger counts too, so the same command can be active without tension and inactive
  // with it.
  return IsActive(command, trigger);
}

bool InGameSkillOrder::IsActiveSkillFromCommand(const InGameCard* card, GameCardSelectSkill command) {
  return card && card->skillOrder.IsActiveSkillFromCommand(command);
}

bool InGameSkillOrder::HasConditionTo(const CardParam& card, BattleConditionType type) {
  // None stands for a command that no condition seals, so it must not be looked for among the
  // card's conditions.
  return type != BattleConditionType::None &&
         std::ranges::count(card.battle_conditions, type, &CommonMsgPackGen::BattleCondition::battle_condition) > 0;
}

bool InGameSkillOrder::TryGetTensionSkillCommand(const InGameCard* card, bool isCheckTp, GameCardSelectSkill& command) {
  command = GameCardSelectSkill::Unknown;
  if (!card || !card->player.isFriendSide() || !BattleCardContainerEx::IsValidSkillTension(&card->cardItem)) {
    return false;
  }
  // Compares the points that the player has now with the price: 2 points against a price of 3
  // fail. Without isCheckTp the command is found whatever the points are.
  if (isCheckTp &&
      card->player.tensionPoint().first < BattleCardContainerEx::GetSkillTensionUseTp(&card->cardItem, 0)) {
    return false;
  }
  command = BattleCardContainerEx::GetSkillTensionCommand(&card->cardItem, command);
  return true;
}

bool InGameSkillOrder::CanUseTrigger(const InGameCard* card) {
  GameCardSelectSkill command;
  // The points are checked first, then the skill itself with its cost, waiting turns, remaining
  // uses and conditions.
  return TryGetTensionSkillCommand(card, true, command) && IsActiveSkillFromCommand(card, command);
}

int32_t InGameSkillOrder::GetUseTp(const InGameCard* card) {
  GameCardSelectSkill command;
  // Asks without checking the points, so that the price is known even while the player cannot pay
  // it. A card without a tension skill costs 0.
  if (!TryGetTensionSkillCommand(card, false, command)) return 0;
  return BattleCardContainerEx::GetSkillTensionUseTp(&card->cardItem, 0);
}

bool InGameSkillOrder::IsMatchTargetSideFromSkillTargetSelect(const InGameCard& card, const SkillTargetSelect& select,
                                                              const InGameCard& target) {
  const bool isSameSide = card.side() == target.side();
  if (select.select_type == SkillTargetSelectType::Self) {
    // Self means the whole side if the skill aims at a party, but just the card itself if it aims
    // at objects.
    if (select.target_type == SkillTargetType::Party) return isSameSide;
    if (select.target_type == SkillTargetType::Object) return &card == &target;
  }
  // Rival matches the other side and Ally the same side, both as seen from the card; a select with
  // another side matches nobody.
  return select.side == SkillTargetSide::Rival ? !isSameSide : select.side == SkillTargetSide::Ally && isSameSide;
}

bool InGameSkillOrder::IsMatchTargetSideFromCommand(const InGameCard& card, GameCardSelectSkill command, bool isTension,
                                                    const InGameCard& target) {
  const SkillTargetSelect* select = FindSelect(GetSkillTargetInfoFromCommand(&card, command, isTension));
  return select && IsMatchTargetSideFromSkillTargetSelect(card, *select, target);
}

bool InGameSkillOrder::IsMatchTargetSide(const InGameCard& card, const InGameCard& target) {
  // One usable command that may aim at the target is enough. If the attack aims at rivals and a
  // ready assist skill at allies, cards of both sides match; once the assist skill is sealed, only
  // rivals do.
  return std::ranges::any_of(Commands, [&](GameCardSelectSkill command) {
    return IsActiveSkillFromCommand(&card, command) &&
           IsMatchTargetSideFromCommand(card, command, card.skillOrder.trigger, target);
  });
}
