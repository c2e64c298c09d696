#include "People.h"

#include <bit>

#include "data/player/PlayerFinders.h"
#include "data/tables/StoryId.h"
#include "records/player/Battles.h"
#include "records/player/Cards.h"
#include "records/player/Story.h"
#include "records/player/User.h"

namespace servers {
namespace {

const TableClass<PersonContainer> people("people");

} // namespace

Found<PersonRow> FindPerson(const SocialTurn& turn, int32_t userid) {
  return turn.Table<PersonContainer>().Get(-userid);
}

std::optional<SocialTurn> TurnOf(const SocialTurn& turn, int32_t userid) {
  SocialTurn theirs(turn.common);
  theirs.player = turn.common.state.Find(userid);
  if (!theirs.player || theirs.player->belongings.user.empty()) return std::nullopt;
  return theirs;
}

proto::CoopMemberInfo MemberOf(const Battle& battle, const Side& side) {
  proto::CoopMemberInfo member;
  member.userid = side.record.userid;
  member.user.name = side.record.name;
  member.user.rank = side.record.rank;
  member.user.profile_cardid = side.record.profile_cardid;
  for (const auto& title : side.record.select_user_titles) {
    member.user.select_user_titles.select_user_title_list.push_back({title.user_titleid, title.user_title_param});
  }
  for (const auto& card : battle.RecordOf(side).cards) member.deck_power += card.power;
  return member;
}

// They have done as much as their rank tells.
rocache::ReadOnlyUser ProfileOf(const SocialTurn& turn, const PersonRow& person) {
  const int32_t rank = person.rank;
  rocache::ReadOnlyUser user;
  user.name = person.name;
  user.comment = person.comment;
  user.rank = rank;
  user.profile_cardid = person.profile_cardid;
  user.user_inviteid = person.key;
  user.select_user_titles.select_user_title_list = {{person.title1, 0}, {person.title2, 0}};
  user.last_home_time = std::to_string(turn.Now() - int64_t(person.hours) * 3600);
  user.quest_complete_count_normal = rank * 5;
  user.quest_complete_count_hard = std::max(0, rank - 20) * 2;
  user.total_pve_win_count = rank * 31;
  user.total_pvp_win_count = rank * 4;
  user.max_damage = rank * rank * 13 + 400;
  user.total_rune_refine_count = rank * 3;
  user.total_office_work_count = rank * 2;
  user.total_cp_present_count = rank * 6;
  user.total_cp_level = rank;
  user.story_tower_clear_count = rank / 5;
  user.battle_card_num = std::min(8 + rank / 2, 36);
  user.assist_card_num = std::min(6 + rank / 2, 30);
  rocache::ReadOnlyUser_Arena arena;
  arena.arena_best_rank = std::max(1, 1000 - person.skill);
  arena.arena_all_time_best_rank = std::max(1, arena.arena_best_rank - rank);
  user.arena = {arena};
  return user;
}

rocache::ReadOnlyUser ProfileOf(const SocialTurn& turn) {
  const auto total = [&turn](RecordCountType type) {
    const auto record = turn.Find<proto::UserRecordInfo>(type, 0);
    return record ? record->record_total : 0;
  };
  const auto info = turn.Find<proto::UserInfo>().value_or(proto::UserInfo());
  const auto status = turn.Find<proto::UserStatusInfo>().value_or(proto::UserStatusInfo());
  rocache::ReadOnlyUser user;
  user.name = turn.Find<proto::UserNameInfo>().value_or(proto::UserNameInfo()).name;
  user.sex = info.sex;
  user.comment = info.comment;
  user.profile_cardid = info.profile_cardid;
  user.user_inviteid = turn.player->userid;
  user.rank = status.rank;
  user.select_user_titles = status.select_user_titles;
  user.max_damage = status.max_damage;
  user.quest_complete_num = status.quest_complete_num;
  user.battle_card_num = int32_t(turn.All<proto::UserBattleCardInfo>().size());
  user.assist_card_num = int32_t(turn.All<proto::UserAssistCardInfo>().size());
  user.total_pve_win_count = total(RecordCountType::PveWin);
  user.total_pvp_win_count = total(RecordCountType::ArenaWin);
  user.total_rune_refine_count = total(RecordCountType::RuneRefine);
  user.total_office_work_count = total(RecordCountType::OfficeWorkFinish);
  user.total_cp_present_count = total(RecordCountType::CpPresent);
  for (const auto& chara : turn.All<proto::UserCharaInfo>()) user.total_cp_level += chara.chara_rank;
  for (const auto& story : turn.All<proto::UserStoryInfo>()) {
    if (StoryId::IsTower(story.storyid)) user.story_tower_clear_count += UserStoryInfoEx::IsClear(story);
    if (!StoryId::IsMainStory(story.storyid)) continue;
    int32_t& goals =
        StoryId::IsStoryHard(story.storyid) ? user.quest_complete_count_hard : user.quest_complete_count_normal;
    goals += std::popcount(uint32_t(story.subgoal_flag) & 7);
  }
  if (const auto arena = turn.Find<proto::UserArenaInfo>(ArenaType::Normal)) {
    user.arena = {{.arena_best_rank = arena->arena_best_rank,
                   .seasonid = arena->seasonid,
                   .arena_all_time_best_rank = arena->arena_all_time_best_rank}};
  }
  return user;
}

} // namespace servers
