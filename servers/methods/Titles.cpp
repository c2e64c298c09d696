// The titles that players show on their profile.
#include "records/methods/Account.h"
#include "records/player/User.h"
#include "servers/SocialTurn.h"

namespace servers {
namespace {

proto::UserUserTitleInfo OwnTitle(const SocialTurn& turn, int32_t id) {
  // A record alone doesn't make the title the player's: in state None it counts as not owned.
  const auto title = turn.Find<proto::UserUserTitleInfo>(id);
  if (!title || title->state == UserTitleState::None) Refuse(SvErr::Generic, "その称号は持っていません。");
  return *title;
}

// Two, 0 for none.
proto::SetUserTitleReceiveData SetUserTitle(SocialTurn& turn, const proto::SetUserTitleSendData& request) {
  auto status = turn.Find<proto::UserStatusInfo>().value();
  status.select_user_titles = request.select_user_titles;
  // This refers into the local copy of the status, so the loop below fills in what Put stores. Put
  // comes after the loop: if either title isn't owned, neither is changed.
  auto& titles = status.select_user_titles.select_user_title_list;
  if (titles.size() != 2) Refuse(SvErr::Generic, "称号は2つ選んでください。");
  for (cache::SelectUserTitleCache& title : titles) {
    // The parameter is taken from the player's own record and replaces whatever the request
    // carried. An empty place gets 0.
    title.select_user_title_param =
        title.select_user_title_id == 0 ? 0 : OwnTitle(turn, title.select_user_title_id).user_title_param;
  }
  turn.Put(status);
  return {};
}

// The player has seen them.
proto::CheckUserTitleReceiveData CheckUserTitle(SocialTurn& turn, const proto::CheckUserTitleSendData& request) {
  for (const int32_t id : request.user_titleids) {
    // OwnTitle returns a copy, so the new state counts only once it is put back. A title that was
    // already checked just gets the same state again.
    proto::UserUserTitleInfo title = OwnTitle(turn, id);
    title.state = UserTitleState::OpenChecked;
    turn.Put(title);
  }
  return {};
}

const SocialMethods titles{answers<SetUserTitle>, answers<CheckUserTitle>};

} // namespace
} // namespace servers
