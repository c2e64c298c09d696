#pragma once

#include <cstdint>
#include <memory>
#include <optional>

namespace proto {
struct GetEventGuildBattleRewardDetailReceiveData;
struct GetGuildDetailAndMemberGuildReceiveData;
struct GetGuildOfficeWorkSupportListReceiveData;
struct GetGuildTitleReceiveData;
struct GuildGetInfo;
} // namespace proto

// What pages of guilds are opened with, and what they answer. Write comes before the event opens the page.

// "GuildTop", which gets everything anew: the player's guild has changed.
void OpenGuildTopAnew();

// "GuildJoinConfirm": one guild, and what is to be confirmed about it.
struct GuildJoinConfirmStart {
  enum class ShowType : int32_t { Info, Join, ScoutRequest, JoinCancel, JoinCanceled };

  std::shared_ptr<const proto::GuildGetInfo> guild; // null for none
  ShowType showType{};
};

// "GuildMemberList": the player's own guild, or another one as it was fetched.
struct GuildMemberListStart {
  enum class Mode : int32_t { Mine, Log };

  std::shared_ptr<const proto::GetGuildDetailAndMemberGuildReceiveData> guild; // for Log
  Mode mode{};
};

// "GuildOfficeWorkSupportList"
struct GuildSupportListStart {
  std::shared_ptr<const proto::GetGuildOfficeWorkSupportListReceiveData> list;
};
// Its answer when the guild has to be fetched anew.
struct GuildSupportListChanged {};

// A title with the number in its words.
struct GuildTitleChoice {
  int32_t id = 0;
  int32_t param = 0;
};

// "GuildNickNameList": the guild's titles. For who leads, the event that closes the page has a GuildTitleChoice.
struct GuildTitleListStart {
  std::shared_ptr<const proto::GetGuildTitleReceiveData> titles;
  GuildTitleChoice now;
};

// "GuildBattleReward": what the fall of the chosen boss brings.
struct GuildBattleRewardStart {
  std::shared_ptr<const proto::GetEventGuildBattleRewardDetailReceiveData> fall;
};
