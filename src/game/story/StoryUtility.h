#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/tables/StoryTables.h"

struct OpenConditionText;
namespace proto {
struct ServerConstInfo;
struct UserStoryInfo;
} // namespace proto

// What several screens ask about a story: what it costs, how far the player is in its book, and what its summary is
// called. Whether it is hard and released StoryTables.h tells.
namespace StoryUtility {

// Of a book's released stories: all, and those that the player has cleared without a battle, cleared, and completed.
void GetStoryNum(int32_t x, int32_t llll, int32_t mm, int32_t hard, int32_t& total, int32_t& story_num,
                 int32_t& clear_num, int32_t& comp_num);
int32_t GetBattleStoryNumIgnoreSchedule(int32_t x, int32_t llll, int32_t mm, int32_t hard);

// What a play takes now, while campaigns make some cheaper.
int32_t GetUseStamina(const StoryRow& item);
bool IsCutStaminaRate(const StoryRow& item);

// Of an event's boss, where the event says nothing else.
int32_t GetUsualBossTicketNum(const proto::ServerConstInfo& constants, BossType boss_type);

std::string GetSummaryTitle(int32_t story_id);

// 1, 2 or 4 for the books of guild raids, of their preliminaries and of their league; 0 for all others.
int32_t GetGuildRaidBookFlag(int32_t book_id);

// The lines that say what opens a story, at least one. False when nothing is said.
bool GetOpenConditionText(const OpenConditionText* item, std::vector<std::string>& texts);
bool GetOpenConditionText(int32_t story_id, std::vector<std::string>& texts);

} // namespace StoryUtility

// Whether the player may read a story, or read it again, with the lines that say what opens it; one empty line when
// it is open.
namespace UserStoryInfoEx {

bool IsOpen(const proto::UserStoryInfo& info, std::vector<std::string>& texts);
bool IsOpenMemories(const proto::UserStoryInfo& info, std::vector<std::string>& texts);
bool IsOpenExtra(const proto::UserStoryInfo& info, std::vector<std::string>& texts);

} // namespace UserStoryInfoEx

namespace StoryContainerItemEx {

// The wave begins with talk, which the player doesn't skip.
bool HasWaveScript(const StoryRow& item, int32_t index);

} // namespace StoryContainerItemEx
