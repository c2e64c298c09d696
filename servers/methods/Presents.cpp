// The present box.
#include "records/methods/Shops.h"
#include "servers/rules/Goods.h"
#include "servers/rules/HomeNews.h"

namespace servers {
namespace {

using proto::PresentInfo;

// The last one first, in pages.
template <class Reply>
Reply PageOf(std::vector<PresentInfo> presents, int32_t page) {
  constexpr size_t pageSize = 100;
  if (page < 0) throw ProtocolError("there is no such page");
  const auto count = int32_t((presents.size() + pageSize - 1) / pageSize);
  const size_t first = std::min(size_t(page) * pageSize, presents.size());
  const size_t end = std::min(first + pageSize, presents.size());
  std::ranges::reverse(presents);
  return {.page_now = page,
          .page_max = std::max(count, 1),
          .presents = std::vector(presents.begin() + ptrdiff_t(first), presents.begin() + ptrdiff_t(end))};
}

proto::GetPresentListReceiveData GetPresentList(SocialTurn& turn, const proto::GetPresentListSendData& request) {
  std::vector<PresentInfo> waiting = turn.player->presents;
  std::erase_if(waiting, [&](const PresentInfo& present) { return !IsWaiting(turn, present); });
  // Clients receive the first page at once: what runs out soonest lies there, and behind it the newest. Without a limit
  // it is 0, which wraps to the greatest.
  std::ranges::stable_sort(waiting, std::greater(), [](const PresentInfo& present) { return present.limit_tm - 1; });
  return PageOf<proto::GetPresentListReceiveData>(std::move(waiting), request.page);
}

proto::GetPresentHistoryReceiveData GetPresentHistory(SocialTurn& turn,
                                                      const proto::GetPresentHistorySendData& request) {
  std::vector<PresentInfo> received = turn.player->presents;
  std::erase_if(received, [](const PresentInfo& present) { return present.state != PresentBoxState::Already; });
  std::ranges::stable_sort(received, {}, &PresentInfo::receive_tm);
  return PageOf<proto::GetPresentHistoryReceiveData>(std::move(received), request.page);
}

SvErr Receive(SocialTurn& turn, int64_t id) {
  std::vector<PresentInfo>& all = turn.player->presents;
  const auto place = size_t(std::ranges::find(all, id, &PresentInfo::presentid) - all.begin());
  if (place == all.size() || !IsWaiting(turn, all[place])) return SvErr::PresentBoxGetExpired;
  cache::RewardSimple reward = Simple(all[place].reward);
  if (const SvErr problem = Give(turn, reward); problem != SvErr::None) return problem; // this may send more presents
  all[place].state = PresentBoxState::Already;
  all[place].receive_tm = uint32_t(turn.Now());
  return SvErr::None;
}

// The player's file, which is written before each reply, would grow for ever.
void ForgetLongReceived(std::vector<PresentInfo>& all) {
  constexpr ptrdiff_t kept = 300;
  std::ranges::stable_sort(all, {}, &PresentInfo::receive_tm); // 0 for the others
  const auto received = std::ranges::upper_bound(all, 0u, {}, &PresentInfo::receive_tm);
  if (all.end() - received > kept) all.erase(received, all.end() - kept);
}

proto::GetPresentReceiveData GetPresent(SocialTurn& turn, const proto::GetPresentSendData& request) {
  proto::GetPresentReceiveData reply;
  for (const int64_t id : request.presentids) {
    const SvErr problem = Receive(turn, id);
    if (problem == SvErr::None) {
      reply.received_presentids.push_back(id);
    } else {
      reply.received_error_codes.push_back(int32_t(problem));
    }
  }
  ForgetLongReceived(turn.player->presents);
  CountPresents(turn);
  return reply;
}

// Some may have run out since the player last heard of them.
const HomeNews<proto::GetHomeReceiveData> counted([](SocialTurn& turn, proto::GetHomeReceiveData&) {
  CountPresents(turn);
});

const SocialMethods presents{answers<GetPresentList>, answers<GetPresentHistory>, answers<GetPresent>};

} // namespace
} // namespace servers
