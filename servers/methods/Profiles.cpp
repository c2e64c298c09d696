// What players tell of themselves, and see of others.
#include "engine/text/Utf.h"
#include "records/methods/Account.h"
#include "records/player/User.h"
#include "servers/rules/Guilds.h"
#include "servers/rules/People.h"

namespace servers {
namespace {

// Lets players change what others see of them and look at one another's profiles. Both changes
// follow one path: check the request, fetch the player's UserInfo, alter one field of that copy
// and put it back, so a refused request never reaches the record. The view tries two sources for
// the person, then adds the guild and the scout state.
proto::ChangeUserCommentReceiveData ChangeUserComment(SocialTurn& turn,
                                                      const proto::ChangeUserCommentSendData& request) {
  constexpr size_t longest = 40;
  if (request.comment.empty()) Refuse(SvErr::UserCommentNoCommentWarn);
  // The limit counts UTF-16 units, not characters or bytes. A character outside the basic plane
  // takes two: 20 such emoji make 40 and pass, 21 make 42 and are refused.
  if (engine::ToUtf16(request.comment).size() > longest) Refuse(SvErr::UserCommentToolongWarn);
  auto user = turn.Find<proto::UserInfo>().value();
  user.comment = request.comment;
  turn.Put(user);
  return {};
}

proto::ChangeUserProfileCardReceiveData ChangeUserProfileCard(SocialTurn& turn,
                                                              const proto::ChangeUserProfileCardSendData& request) {
  const int32_t id = request.profile_cardid;
  // Either kind of card will do, so the request is refused only when the id is in neither list.
  if (std::ranges::count(turn.All<proto::UserBattleCardInfo>(), id, &proto::UserBattleCardInfo::battle_cardid) == 0 &&
      std::ranges::count(turn.All<proto::UserAssistCardInfo>(), id, &proto::UserAssistCardInfo::assist_cardid) == 0) {
    Refuse(SvErr::Generic, "そのカードは持っていません。");
  }
  auto user = turn.Find<proto::UserInfo>().value();
  user.profile_cardid = id;
  turn.Put(user);
  return {};
}

proto::GetUserProfileReceiveData GetUserProfile(SocialTurn& turn, const proto::GetUserProfileSendData& request) {
  proto::GetUserProfileReceiveData profile;
  if (const auto person = FindPerson(turn, request.userid)) {
    profile.user = ProfileOf(turn, *person);
  } else {
    // Whoever FindPerson doesn't give may still have an account, and the profile is then made from
    // a turn of their own. Only when there is no such turn either is the account reported as
    // deleted.
    const auto theirs = TurnOf(turn, request.userid);
    if (!theirs) Refuse(SvErr::UserProfileAccountDeleteWarn);
    profile.user = ProfileOf(*theirs);
  }
  if (const Guild* guild = GuildOf(turn, request.userid)) profile.guild = {{guild->info.name}};
  profile.scout_state = ScoutStateOf(turn, request.userid);
  return profile;
}

const SocialMethods profiles{answers<ChangeUserComment>, answers<ChangeUserProfileCard>, answers<GetUserProfile>};

} // namespace
} // namespace servers
