#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/objects/ComponentSingleton.h"
#include "engine/base/Callback.h"
#include "engine/base/Hold.h"
#include "engine/tasks/Task.h"
#include "game/guild/GuildChatLog.h"
#include "net/social/Refused.h"
#include "records/enums/GuildProhibitType.h"
#include "records/enums/Guilds.h"
#include "records/enums/Rewards.h"

class PageEvent;
namespace cache {
struct GuildTitleSimple;
struct RewardCommon;
} // namespace cache
namespace proto {
struct AddExpGuildReceiveData;
struct ChangeInnerCommentGuildReceiveData;
struct ChangeOptionGuildBySubLeaderSendData;
struct ChangeOptionGuildSendData;
struct CreateGuildSendData;
struct GetGuildDetailAndMemberGuildReceiveData;
struct GetGuildOfficeWorkSupportListReceiveData;
struct GetGuildTitleReceiveData;
struct GetRankingInstantGuildInGuildReceiveData;
struct GetTopGuildReceiveData;
struct GuildGetInfo;
struct GuildInfo;
struct GuildJoinRequestInfo;
struct GuildLoginInfo;
struct GuildMemberInfo;
struct GuildMyInfo;
struct GuildOfficeWorkSupportInfo;
struct GuildOfficeWorkSupportRequestInfo;
struct GuildRecaptureBattleResult;
struct GuildRecruitInfo;
struct GuildScoutInfo;
struct GuildStaminaTradeInfo;
struct GuildStaminaTradeMyInfo;
struct GuildUserInfo;
struct InstantGuildInfo;
struct InstantGuildJoinInfo;
struct InstantGuildMemberInfo;
struct LeaderChangePopupInfo;
struct ReportGuildChatReceiveData;
struct SearchGuildSendData;
struct SupportGuildOfficeWorkReceiveData;
struct UserGuildInfo;
} // namespace proto
struct StampRow;
enum class RankingType : int32_t;

// What is shown of a guild: see CommonGuildTitle. With Instant, the pages of guilds are about the player's instant one.
enum class GuildTitleMode : int32_t { None, Default, ExpOnly, ShowButtons, Instant };

// The lists of the page on which a guild looks for members.
enum class GuildRecruitType : int32_t { Scouting, JoinRequest, Scout, Introduction };

// What "GuildJoinSelect" and "GuildCreate" are opened with: the page where the player wants to go once they are in a
// guild. Without a name that is the guild's hall.
struct GuildJoinStart {
  std::string page;
};

// The player's guild as the server last told of it, and all that is asked of the server there. Nothing is decided here.
// Start-up adds it to the main object.
//
// A request that the server refuses because somebody else is just changing the guild goes out again by itself. While
// the game is on its way home nothing is sent, and nobody hears of an answer. Then, as after any end of a request, its
// callbacks are dropped, with all that they hold.
class GuildManager : public ComponentSingleton<GuildManager> {
 public:
  using Done = engine::Callback<void()>;
  template <class Reply>
  using Taker = engine::Callback<void(const std::shared_ptr<Reply>& reply)>;
  // Rows may show an entry after the list has got others.
  template <class Entry>
  using List = std::vector<std::shared_ptr<const Entry>>;

  enum class TopUpdateFlag : int32_t { None, All, Chat };

  TopUpdateFlag topUpdateFlag = TopUpdateFlag::None; // what the guild's top page gets anew when it is shown again
  bool scoutUpdateFlag = false;                      // pages that list whom one may ask to join get their list anew
  GuildTitleMode guildInfoDrawMode = GuildTitleMode::ShowButtons;
  bool IsInstantMode() const { return guildInfoDrawMode == GuildTitleMode::Instant; }

  // The player's membership, as the mirror has it now; null before the first one.
  static std::shared_ptr<const proto::UserGuildInfo> guild();
  static bool isGuildJoined();
  static GuildPostType guildPost(); // None without a guild
  static bool Leads(GuildPostType post) { return post == GuildPostType::Leader || post == GuildPostType::SubLeader; }

  // The top page's data. It may be older than the membership.

  std::shared_ptr<const proto::GetTopGuildReceiveData> topData; // the whole last reply
  std::shared_ptr<const proto::GuildMyInfo> myGuild;            // null while it is asked for, and without a guild
  const proto::GuildInfo* myGuildInfo() const;                  // of that; null without
  std::shared_ptr<const proto::GuildRecruitInfo> recruit;       // the player's own wish to join, and who asks them
  std::vector<cache::RewardCommon> TakeRemainRewards();         // those that are still to be shown
  std::shared_ptr<const proto::GuildRecaptureBattleResult> recaptureBattleResult; // to be shown
  void ResetRecaptureBattleResult() { recaptureBattleResult = nullptr; }
  // A result waits to be played. The player isn't led home until EndResult.
  bool isPlayeResult() const { return bool(resultStays_); }
  void EndResult() { resultStays_.GiveBack(); }
  int32_t oldRank = 0; // before the guild rose; 0 when that has been shown
  int32_t oldExp = 0;  // before the player's last gift
  void ClearOldRank() { oldRank = oldExp = 0; }
  // The leader hasn't been here for long, or is gone. Told once; null otherwise.
  std::shared_ptr<const proto::LeaderChangePopupInfo> TakeLeaderChange();
  std::string innerComment;    // for members only
  bool isScoutRequest() const; // somebody wants to join
  std::shared_ptr<const proto::GuildLoginInfo> guildLoginInfo() const;

  // cb_back_home runs instead when the game is on its way home.
  void SendGetGuildParam(const Taker<const proto::GetTopGuildReceiveData>& cb, const Refused& cb_warning,
                         const Done& cb_back_home = {});
  // The same while nobody waits: until then pages have what was told before.
  void RefreshGuildParam(const Taker<const proto::GetTopGuildReceiveData>& cb) { RefreshTop(cb, 1); }
  void SendAddExpGuildSendData(const Taker<const proto::AddExpGuildReceiveData>& cb, const Refused& cb_warning);
  void SendGetInnerCommentGuild(const Done& cb, const Refused& cb_warning);
  void SendChangeInnerCommentGuild(const std::string& inner_comment,
                                   const Taker<const proto::ChangeInnerCommentGuildReceiveData>& cb,
                                   const Refused& cb_warning);
  void SendForceLeaderChange(const Done& cb, const Refused& cb_warning);

  // Members, who was last at home first; with memberSortReverse last. The lists by posts are without the player.

  bool memberSortReverse = false;
  List<proto::GuildMemberInfo> normalGuildMembersAll;
  List<proto::InstantGuildMemberInfo> instantGuildMembersAll;
  List<proto::GuildMemberInfo> guildMembers, generalMembers, subLeaders;
  List<proto::GuildMemberInfo> notLeaders; // both of these
  void SendGetMemberGuild(const Done& cb, const Refused& cb_warning);
  void SortGuildMembersAll();
  void SortMembers(List<proto::GuildMemberInfo>& members) const; // those of any guild
  // Whom one could ask for help; nobody answers that yet.
  const List<proto::GuildMemberInfo>& requests() const { return guildMembers; }
  void SendGetScroungeList(const Done& cb, const Refused& cb_warning) { SendGetMemberGuild(cb, cb_warning); }

  void SendGetGuildDetailAndMemberGuild(int64_t guild_id,
                                        const Taker<const proto::GetGuildDetailAndMemberGuildReceiveData>& cb,
                                        const Refused& cb_warning);
  void SendLeaveGuild(const Done& cb, const Refused& cb_warning);
  void SendGuildMemberExile(int32_t userid, const Done& cb, const Refused& cb_warning);
  void SendGuildChangeLeader(int32_t userid, const Done& cb, const Refused& cb_warning);
  void SendRemoveSubLeader(int32_t userid, const Done& cb, const Refused& cb_warning);
  void SendAppendSubLeader(int32_t userid, const Done& cb, const Refused& cb_warning);

  // Other guilds

  List<proto::GuildGetInfo> guildSearchInfos;
  List<proto::GuildScoutInfo> guildScoutInfos; // that ask the player
  void RemoveGuildScoutInfosList(int64_t guildid);
  void SendGuildSearchInfo(const proto::SearchGuildSendData& search, const Done& cb, const Refused& cb_warning);
  void SendCreateGuild(const proto::CreateGuildSendData& guild, const Done& cb, const Refused& cb_warning);
  void SendJoinRequestGuild(int64_t guildid, const Done& cb, const Refused& cb_warning);
  void SendDropGuildJoinRequest(const Done& cb, const Refused& cb_warning);
  void SendGetScoutOfferListGuild(const Done& cb, const Refused& cb_warning);
  void SendApprovalScoutOfferGuild(int64_t guildid, const Done& cb, const Refused& cb_warning);
  void SendDenialScoutOfferGuild(int64_t guildid, const Done& cb, const Refused& cb_warning);
  // Answer at once when nothing is different from the player's guild.
  void SendChangeOptionGuild(const proto::ChangeOptionGuildSendData& options, const Done& cb,
                             const Refused& cb_warning);
  void SendChangeOptionGuildBySubLeader(const proto::ChangeOptionGuildBySubLeaderSendData& options, const Done& cb,
                                        const Refused& cb_warning);

  // People who may join, who was last at home first; with recruitSortReverse last.

  bool recruitSortReverse = false;
  List<proto::GuildJoinRequestInfo> guildJoinRequests; // want to
  List<proto::GuildUserInfo> searchScoutUsers;         // look for a guild
  List<proto::GuildUserInfo> scoutUserList;            // have been asked,
  List<proto::GuildUserInfo> inviteUserList;           // or introduced, and haven't answered
  int32_t scoutRemain() const;                         // so many can still be asked
  void AddScoutUserList(const std::shared_ptr<const proto::GuildUserInfo>& user) { scoutUserList.push_back(user); }
  void RemoveRecruitList(GuildRecruitType list, int32_t userid);
  void SortScoutUserList();
  void SortInviteUserList();
  void SortJoinRequest();
  void SendGetJoinRequestList(const Done& cb, const Refused& cb_warning);
  void SendScoutUserSearchGuild(const Done& cb, const Refused& cb_warning);
  void SendGetScoutUserListGuild(const Done& cb, const Refused& cb_warning);
  void SendGetInviteUserListGuild(const Done& cb, const Refused& cb_warning);
  // Those who lead ask, all others introduce somebody to them; either can be taken back.
  static void SendScoutRequestGuild(int32_t userid, const Done& cb, const Refused& cb_warning);
  static void SendDropScoutRequestGuild(int32_t userid, const Done& cb, const Refused& cb_warning);
  static void SendRequestInviteGuild(int32_t userid, const Done& cb, const Refused& cb_warning);
  static void SendRemoveInviteGuild(int32_t userid, const Done& cb, const Refused& cb_warning);
  // The player may join, as they want to, or may not.
  static void SendApprovalJoinRequest(int32_t userid, const Done& cb, const Refused& cb_warning);
  static void SendDenialJoinRequest(int32_t userid, const Done& cb, const Refused& cb_warning);
  // Opens the profile of another player.
  static void OpenUserProfile(int32_t userid, const Refused& cb_warning, bool isJoinRequest = false);

  // Instant guilds, for events. The server names the types that the player is due to join.

  enum class InstantJoin : int32_t { None, Joined, Closed }; // None: it ended otherwise, and the player was told
  List<proto::InstantGuildInfo> joinInstantGuilds;           // the player is in these
  std::vector<int64_t> instantGuildJoinList;                 // the types
  Done onEndGuildJoinSelect;                                 // what the join selection runs when the player has joined
  void SetInstantGuildJoinInfo(const std::vector<proto::InstantGuildJoinInfo>& list);
  bool isJoinInstantGuild() const { return !joinInstantGuilds.empty(); }
  bool isRecInstantGuildJoinRequest() const { return !instantGuildJoinList.empty(); }
  bool isCanJoinRecaptureBattle() const { return isGuildJoined() || isJoinInstantGuild(); }
  int64_t InstantGuildType() const; // of the one that pages show; 0 without one
  void GetInstantGuildJoin(const Done& cb, const Refused& cb_warning);
  void SendJoinInstantGuild(int64_t instant_guild_typeid, const Done& cb, const Refused& cb_warning);
  // Joins the first one that lets the player in. Joined also when there is none to join. For Closed the caller tells
  // the player: TellEventIsOver().
  engine::Task<InstantJoin> RequestInstantGuildJoin();
  // The message that leads home; a join selection that is still open closes.
  static void TellEventIsOver();
  engine::Task<> RequestInstantGuildJoinAndChangeEventPage();
  // From outside of the guild's pages. Who has to join a guild first runs onJoined then.
  void ChangeRecaptureBattleTop(const Done& onJoined = {});
  void SendGetRankingInstantGuildInGuild(RankingType type, int64_t guild_id,
                                         const Taker<const proto::GetRankingInstantGuildInGuildReceiveData>& cb,
                                         const Refused& cb_warning);

  // The machine, which sells stamina once a day

  List<proto::GuildStaminaTradeInfo> staminaTradeInfos; // by rank, from 1 on
  std::shared_ptr<const proto::GuildStaminaTradeMyInfo> myStaminaTrade;
  std::shared_ptr<const proto::GuildStaminaTradeInfo> nowStaminaTradeInfo() const; // of the guild's rank, or null
  bool isOpenStaminaTrade() const;
  bool isCanStaminaTrade() const;
  void ForgetOldTradeRank();               // the change has been shown
  bool isStaminaTradeOver() const;         // the player hasn't room for so much
  int64_t GetStaminaNextTradeTime() const; // 0 when the day has changed
  struct Price {
    int64_t held = 0;
    int64_t needed = 0;
  };
  Price GetStaminaTradeMoneyInfo(RewardType type) const;
  void SendTradeGuildStamina(RewardType use_reward_type, const Done& cb, const Refused& cb_warning);

  // Help with office work

  List<proto::GuildOfficeWorkSupportRequestInfo> officeWorkSupportEequestList;
  int32_t rewardReceiveRremain = 0;      // helps that still bring something; may fall below 0
  bool isCompletSendSupportList = false; // somebody was helped on another page
  bool isOfficeWorkSupportRequest() const;
  void SendGetGuildOfficeWorkSupportList(const Taker<const proto::GetGuildOfficeWorkSupportListReceiveData>& cb,
                                         const Refused& cb_warning);
  void SendSupportGuildOfficeWork(const std::vector<proto::GuildOfficeWorkSupportInfo>& supports,
                                  const Taker<const proto::SupportGuildOfficeWorkReceiveData>& cb,
                                  const Refused& cb_warning);

  // Titles

  void SendGetGuildTitle(const Taker<const proto::GetGuildTitleReceiveData>& cb, const Refused& cb_warning);
  bool isRecivNewGuildTitle() const;
  std::vector<cache::GuildTitleSimple> TakeNewGuildTitles(); // to be announced; their marks stay
  void CheckNewGuildTitle();                                 // they have been seen
  // What the icon of a title sends: "ToDetail" where the line has a higher one, else "ToSingleDetail".
  static std::string GetTitleIconDetailEvent(int32_t titleId);

  // The chat: of the guild, or of the instant one while pages show that.

  GuildChatLog chat{"GuildChatLastId", "LastGuildId"};
  GuildChatLog instantChat{"InstantGuildChatLastId", "LastInstantGuildId"};
  GuildChatLog& currentChat() { return IsInstantMode() ? instantChat : chat; }
  const GuildChatLog& currentChat() const { return IsInstantMode() ? instantChat : chat; }
  const std::vector<ChatData>& chatList() const { return currentChat().rows; }
  bool isChatManageMode = false;
  std::vector<int32_t> stampHistory;          // ids, the last one sent first
  std::vector<const StampRow*> stampViewList; // what the palette shows now
  void ClearChatData() { currentChat().Clear(); }
  const ChatData* GetChatData(int64_t chat_id) const { return currentChat().Find(chat_id); }
  void ClearChatLine() { currentChat().ClearLine(); }
  void LoadStampHistory();
  void SaveStampHistory() const;
  // Appends what is new: for who comes in and waits for it, or while nobody does. Then the next one asks again.
  void SendGuildGetChatList(const Done& cb, const Refused& cb_warning) { GetChat(cb, cb_warning, 1); }
  void PollChatList(const Done& cb, const Refused& cb_failure) { AskForChat(cb, cb_failure, false); }
  void ReloadChatList(const Done& cb);
  void SendChatMessage(const std::string& message, const Done& cb, const Refused& cb_warning);
  // Thanks for help always go to the guild's own chat.
  void SendSubmitStampGuildChat(int32_t id, const Done& cb, const Refused& cb_warning,
                                GuildChatSubmitType submit_type = GuildChatSubmitType::None);
  void SendGuildChatDelete(int64_t chatid, const Done& cb, const Refused& cb_warning);
  void SendGuildReportGuildChat(int64_t chatid, GuildChatReportType report_type,
                                const Taker<const proto::ReportGuildChatReceiveData>& cb, const Refused& cb_warning);
  static bool isOfficeWorkStampFilterEnabled();
  static void SetOfficeWorkStampFilterEnabled(bool isEnabled);

  // Whether an event forbids it now, and the message that says which one, and for how long.
  bool IsGuildProhibit(GuildProhibitType type) const;
  void OpenGuildLockMessage() const;

  static std::string GetTimeString(int64_t unixTime); // "3 hours ago"

  // Tells what the server has refused to a page of the guild, and leads to where the player stands now.
  static void WarningCallback(int64_t error_code, const std::string& error_string);
  // The same for an event that waits for the answer: then it leads nowhere.
  static Refused OrStay(PageEvent& ev);

  // Their names there.
  using DynamicElementModel = GuildChatRow;
  using ChatData = ::ChatData;

  void OnCreated() override;

  COMPONENT(GuildManager, ComponentSingleton<GuildManager>)

 private:
  void GetTop(const Taker<const proto::GetTopGuildReceiveData>& cb, const Refused& cb_warning, int32_t sendCount);
  void RefreshTop(const Taker<const proto::GetTopGuildReceiveData>& cb, int32_t sendCount);
  engine::Callback<void(std::shared_ptr<proto::GetTopGuildReceiveData> reply)> TopTaker(
      const Taker<const proto::GetTopGuildReceiveData>& cb);
  void KeepUntold(proto::GetTopGuildReceiveData& reply) const;
  void TakeTop(const std::shared_ptr<const proto::GetTopGuildReceiveData>& reply);
  engine::Task<InstantJoin> RequestJoinInstantGuild();
  void AskForChat(const Done& cb, const Refused& refused, bool isAwaited);
  void GetChat(const Done& cb, const Refused& cb_warning, int32_t sendCount);
  engine::Task<> DoChatResend(Done cb, Refused cb_warning, int32_t sendCount);
  void RememberStamp(int32_t id);

  engine::Hold resultStays_;
  std::shared_ptr<const proto::GetTopGuildReceiveData> rewarding_; // whose rewards are still to be shown
  // Of the last reply
  bool areTitlesSeen_ = false;
  bool areTitlesTold_ = false;
  bool isTradeRankTold_ = false;
  bool isLeaderChangeTold_ = false;
};

inline GuildManager& Guilds() {
  return *GuildManager::instance();
}
