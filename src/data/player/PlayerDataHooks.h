/*
 * Passes the player's data to the managers through one static set of listeners per list of
 * argument types. A manager enters itself from the table rows that name it, and the row's number
 * becomes its place, which fixes the order of the calls. Telling a hook packs references to its
 * arguments into a tuple, sends the tuple's address as an untyped pointer and unpacks it again for
 * each listener. A manager hears only what is told after it has entered.
 */
#pragma once

#include <map>
#include <memory>
#include <tuple>
#include <type_traits>
#include <utility>
#include <vector>

#include "data/player/PlayerFinders.h"
#include "engine/base/Callback.h"
#include "records/player/Cards.h"
#include "records/player/Kinds.h"

// Names are enough here: a row's body depends on the type of `manager`, so it is compiled only
// when Enter is instantiated for that manager. The file that calls Enter needs the full class.
class CardManager;
class CoopManager;
class DeckManager;
class GuildManager;
class LimitedPvpManager;
class MaintenanceManager;
class MissionManager;
class OfficeWorkManager;
class ShopManager;
class SkillTagManager;
class StoryManager;
class TutorialManager;
class UserAccount;

namespace proto {
// Hooks pass replies on by reference, so these can stay incomplete too.
struct GetOnceDiffResultAllReceiveData;
struct InstantGuildJoinInfo;
struct UserRankMaxInfo;
} // namespace proto

// Who hears of the player's data while a reply is applied: a kind, a manager and what that is told. Managers that hear
// of the same kind are told in the order of their rows, whichever was created first.
//   RECEIVE  `diff` has been applied
//   MODIFY   `modify` is about to take the place of `old`, which is null when it is new
//   REPLY    the account has asked for something else and got `reply`
#define PLAYER_DATA_HOOKS(RECEIVE, MODIFY, REPLY)                                                               \
  RECEIVE(User, UserAccount, manager->OnDiffUserReceive(diff))                                                  \
  RECEIVE(UserName, UserAccount, manager->OnDiffUserNameReceive(diff))                                          \
  RECEIVE(UserAssistCard, CardManager, manager->OnDiffUserCardReceive(diff))                                    \
  RECEIVE(UserBattleCard, CardManager, manager->OnDiffUserCardReceive(diff))                                    \
  RECEIVE(EventTopCache, MissionManager, manager->OnDiffEventTopCacheReceive())                                 \
  RECEIVE(UserMission, MissionManager, manager->OnDiffUserMissionReceive(diff))                                 \
  RECEIVE(UserMoney, UserAccount, manager->OnDiffUserMoneyReceive(diff))                                        \
  RECEIVE(UserMoney, CardManager, manager->OnDiffUserMoneyReceive())                                            \
  RECEIVE(UserStatus, UserAccount, manager->OnDiffUserStatusReceive(diff))                                      \
  RECEIVE(UserStatus, CardManager, manager->OnDiffUserStatusReceive())                                          \
  RECEIVE(UserPresentBoxCountCache, UserAccount, manager->OnDiffUserPresentBoxCountCacheReceive(diff))          \
  RECEIVE(UserRecord, UserAccount, manager->OnDiffUserRecordReceive(diff))                                      \
  RECEIVE(UserPlayBattleContent, LimitedPvpManager, manager->OnDiffUserPlayBattleContentReceive(diff))          \
  RECEIVE(UserItem, CardManager, manager->OnDiffUserItemReceive(diff))                                          \
  RECEIVE(ContentMaintenanceCache, MaintenanceManager, manager->OnDiffContentMaintenanceCacheInfoReceive(diff)) \
  RECEIVE(UserCardUniqueSkilltag, SkillTagManager, manager->OnDiffUserCardUniqueSkilltagReceive(diff))          \
  RECEIVE(UserOfficeWork, OfficeWorkManager, manager->OnDiffUserOfficeWorkReceive(diff))                        \
  MODIFY(UserDeck, DeckManager, manager->OnModifyUserDeck(*modify))                                             \
  MODIFY(UserStatus, UserAccount, manager->OnModifyUserStatus(old, modify))                                     \
  MODIFY(UserTutorial, TutorialManager, manager->OnModifyUserTutorial(old, modify))                             \
  MODIFY(UserDevice, UserAccount, manager->OnModifyUserDevice(old, modify))                                     \
  MODIFY(UserStory, StoryManager, if (old) manager->OnUpdateUserStoryInfo(old, modify))                         \
  MODIFY(UserStory, StoryManager,                                                                               \
         if (!old && UserStoryInfoEx::IsOpen(*modify)) manager->OnAddUserStoryInfo(modify, false))              \
  MODIFY(UserChara, StoryManager, if (old) manager->prevCPDic.SetItem(old->charaid, old->chara_exp))            \
  MODIFY(UserChara, CardManager,                                                                                \
         if (old && old->chara_rank < modify->chara_rank) manager->OnDiffUserCharaReceive(modify))              \
  MODIFY(UserLimitedPoint, ShopManager, if (old) manager->OnUpdateUserLimitedPointInfoList(old, modify))        \
  MODIFY(UserLimitedPoint, CoopManager, if (old) manager->OnDiffUserLimitedPointReceive(old, modify))           \
  MODIFY(UserAssistCard, StoryManager,                                                                          \
         if (old) manager->prevAssistExpDic.SetItem(old->assist_card_uniqid, old->card_grow_exp))               \
  MODIFY(UserBattleCard, StoryManager,                                                                          \
         if (old) manager->prevBattleExpDic.SetItem(old->battle_card_uniqid, old->card_grow_exp))               \
  REPLY(proto::GetOnceDiffResultAllReceiveData, StoryManager, manager->ClearAddedStory())                       \
  REPLY(proto::UserRankMaxInfo, CardManager, manager->OnUserRankMaxInfoReceive())                               \
  REPLY(std::vector<proto::InstantGuildJoinInfo>, GuildManager, manager->SetInstantGuildJoinInfo(reply))

namespace PlayerDataHooks {

// Who hears the same, by places. One kind of callback serves all hooks: the store has some 140 of them.
class Listeners {
 public:
  using Listener = engine::Callback<void(const void* told)>;

  // Entering a place again replaces the listener there, so a manager that is created anew takes
  // over its predecessor's place and nothing is told twice.
  void Enter(int place, Listener listener) { listeners_[place] = std::move(listener); }
  // The map goes through the places in ascending order, which makes the order of the rows the
  // order of the calls. They run one after the other, and Tell returns after the last.
  void Tell(const void* told) const {
    for (const auto& [place, listener] : listeners_) listener(told);
  }

 private:
  std::map<int, Listener> listeners_;
};

// What they are told tells the hooks apart.
template <class... Told>
class Hook {
  using Arguments = std::tuple<const Told&...>;

 public:
  // The cast back from the untyped pointer holds because these listeners belong to this one
  // specialization, whose Tell sends no other tuple type. The owner goes along with the callback,
  // so a manager has to derive from engine::Tracked.
  static void Enter(int place, const engine::Tracked* owner, auto listener) {
    listeners_.Enter(
        place, {owner, [listener](const void* told) { std::apply(listener, *static_cast<const Arguments*>(told)); }});
  }
  static void Tell(const Told&... told) {
    // Holds references, not copies, and lives until the last listener has returned. A listener
    // that needs an argument later must copy it, or the shared pointer, for itself.
    const Arguments all(told...);
    listeners_.Tell(&all);
  }

 private:
  // One set for each list of argument types in the whole program. Two aliases that came to the
  // same list would share their listeners.
  static inline Listeners listeners_;
};

// The message's own type picks the hook, so two kinds of diff never reach each other's listeners.
template <class Message> // a diff or a reply
using Received = Hook<Message>;
// Both arguments have the same type, so the compiler won't notice a swap: the record to be
// replaced comes first, the new one second.
template <class Record>
using Modify = Hook<std::shared_ptr<Record>, std::shared_ptr<Record>>;
// One pointer instead of two is what keeps this apart from Modify for the same record.
template <class Record>
using Deleted = Hook<std::shared_ptr<Record>>;

// A manager takes its places in the table, in its OnCreated: PlayerDataHooks::Enter<CardManager>(this). It leaves them
// when it ends. Another class with the same functions can stand in for it.
template <class Manager>
void Enter(auto* manager) {
  // Counts all rows, also those of other managers, so that every manager arrives at the same
  // numbers. UserMoney has rows 7 and 8: the account hears of it before the card manager, even if
  // the card manager entered first.
  int place = 0;
// The count must go up outside the `if constexpr`, or the places would depend on the manager. The
// row's last part becomes the body of a lambda, which is why a row can hold a whole `if`
// statement, commas included. A manager with two rows for one kind, as StoryManager has for
// UserStory, gets two places and keeps both listeners.
#define ENTER(HookType, Who, arguments, ...)                               \
  place++;                                                                 \
  if constexpr (std::is_same_v<Manager, Who>) {                            \
    HookType::Enter(place, manager, [manager] arguments { __VA_ARGS__; }); \
  }
#define ENTER_RECEIVE(Name, Who, ...) \
  ENTER(Received<proto::Diff##Name>, Who, ([[maybe_unused]] const proto::Diff##Name& diff), __VA_ARGS__)
// The parameter names are part of the table's contract: rows refer to `old` and `modify`, and to
// `diff` or `reply` in the other two forms. Many rows use just some of them, hence the attribute.
#define ENTER_MODIFY(Name, Who, ...)                                         \
  ENTER(Modify<proto::Name##Info>, Who,                                      \
        ([[maybe_unused]] const std::shared_ptr<proto::Name##Info>& old,     \
         [[maybe_unused]] const std::shared_ptr<proto::Name##Info>& modify), \
        __VA_ARGS__)
#define ENTER_REPLY(Type, Who, ...) ENTER(Received<Type>, Who, ([[maybe_unused]] const Type& reply), __VA_ARGS__)
  // All three forms share one counter, so a new row shifts the places of those below it but not
  // their order. A Manager that no row names compiles and enters nothing.
  PLAYER_DATA_HOOKS(ENTER_RECEIVE, ENTER_MODIFY, ENTER_REPLY)
#undef ENTER_RECEIVE
#undef ENTER_MODIFY
#undef ENTER_REPLY
#undef ENTER
}

} // namespace PlayerDataHooks
