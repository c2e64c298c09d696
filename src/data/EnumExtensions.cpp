#include "data/EnumExtensions.h"

#include "data/tables/TextTables.h"

namespace EnumExtensions {

std::string ToNameString(StatusType type) {
  return Words("status_type", type);
}

std::string ToNameString(FavoritePlace place) {
  return Words("favorite_place", place);
}

std::string ToNameString(CardSortType type) {
  return Words("card_sort_type", type);
}

std::string ToNameString(CardFilterType type) {
  return Words("card_filter_type", type);
}

std::string ToNameString(SkillTrigger trigger) {
  const std::string_view name = engine::EnumName(trigger);
  return name.empty() ? std::to_string(static_cast<int32_t>(trigger)) : std::string(name);
}

bool IsStory(WorkerType type) {
  return type == WorkerType::Story || type == WorkerType::EventBoss;
}

bool IsCompetition(WorkerType type) {
  return type == WorkerType::EventCompetition || type == WorkerType::TrainingCompetition;
}

bool IsCoop(WorkerType type) {
  return type == WorkerType::Coop || type == WorkerType::EventFloodCoop;
}

bool IsRecaptureBattle(WorkerType type) {
  return type == WorkerType::RecaptureBattle;
}

bool IsPvP(WorkerType type) {
  return type == WorkerType::Arena || type == WorkerType::EventLimitedPvp;
}

ContentType ToContentType(WorkerType type) {
  if (type == WorkerType::EventCompetition) return ContentType::EventCompetition;
  if (type == WorkerType::TrainingCompetition) return ContentType::TrainingCompetition;
  return ContentType(-1);
}

BattleType ToBattleType(WorkerType type) {
  if (type == WorkerType::Coop) return BattleType::Coop;
  if (type == WorkerType::EventFloodCoop) return BattleType::EventFloodCoop;
  return BattleType::None;
}

BattleType ToBattleType(CoopType type) {
  if (type == CoopType::Normal) return BattleType::Coop;
  if (type == CoopType::EventFlood || type == CoopType::EventFloodInfinity) return BattleType::EventFloodCoop;
  return BattleType::None;
}

bool IsDefence(DeckType type) {
  return type == DeckType::ArenaDefence || type == DeckType::EventLimitedPvpDefence;
}

bool IsSupportedShareCommon(DeckType type) {
  return IsDefence(type) || type == DeckType::RecaptureBattle;
}

bool IsBattleCharaType(CardType type) {
  return type == CardType::BattleChara || type == CardType::BattleFestivalChara;
}

bool IsAssistCharaType(CardType type) {
  return type == CardType::AssistChara || type == CardType::AssistFestivalChara;
}

bool IsShopMoneyNeedParam(RewardType type) {
  return type == RewardType::MoneyEventPoint || type == RewardType::MoneyEventCarnival;
}

} // namespace EnumExtensions
