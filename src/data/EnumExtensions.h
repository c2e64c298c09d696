#pragma once

#include <string>

#include "records/enums/Battle.h"
#include "records/enums/CardLists.h"
#include "records/enums/Cards.h"
#include "records/enums/Coop.h"
#include "records/enums/Home.h"
#include "records/enums/Rewards.h"
#include "records/enums/Skills.h"

// What the members of enumerations are called on the screens, and to which kinds they belong.
namespace EnumExtensions {

std::string ToNameString(StatusType type);
std::string ToNameString(FavoritePlace place);
std::string ToNameString(CardSortType type);
std::string ToNameString(CardFilterType type);
std::string ToNameString(SkillTrigger trigger); // the member's own name, or its number

bool IsStory(WorkerType type);
bool IsCompetition(WorkerType type);
bool IsCoop(WorkerType type);
bool IsRecaptureBattle(WorkerType type);
bool IsPvP(WorkerType type);
ContentType ToContentType(WorkerType type); // of competitions; -1 for all others
BattleType ToBattleType(WorkerType type);   // of co-op battles; None for all others
BattleType ToBattleType(CoopType type);

bool IsDefence(DeckType type);
bool IsSupportedShareCommon(DeckType type);

bool IsBattleCharaType(CardType type);
bool IsAssistCharaType(CardType type);

// Whether this money is counted for each event apart.
bool IsShopMoneyNeedParam(RewardType type);

} // namespace EnumExtensions
