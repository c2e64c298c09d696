// Boxes from which the points of an event draw: content/server/carnivals.json has what is in them.
#include <algorithm>
#include <vector>

#include "records/SvErr.h"
#include "records/methods/EventGachas.h"
#include "servers/ContentFiles.h"
#include "servers/rules/Events.h"
#include "servers/rules/Goods.h"

namespace servers {
namespace {

// Lets players look into the box of a running event and draw from it with that event's own money.
// GetBox, GetLineup and DrawFromBox all begin with OpenBox, which refuses when the event is not
// running or the content has no box for it, and otherwise hands out a copy. Rewards are drawn from
// the same lineups that GetLineup shows.
EventBox OpenBox(const SocialTurn& turn, int32_t event_topid) {
  const auto event = FindEvent(turn, event_topid);
  if (!event || !IsRunning(turn, event->schedule)) Refuse(SvErr::EventScheduleEndWarn);
  const auto boxes = turn.common.content.Read<EventBoxes>("carnivals").boxes;
  const auto box = std::ranges::find(boxes, event_topid, &EventBox::event_topid);
  if (box == boxes.end()) Refuse(SvErr::EventScheduleEndWarn);
  return *box;
}

proto::GetEventCarnivalGachaReceiveData GetBox(SocialTurn& turn, const proto::GetEventCarnivalGachaSendData& request) {
  return {OpenBox(turn, request.event_topid).gacha_info};
}

proto::GetEventCarnivalGachaLineupReceiveData GetLineup(SocialTurn& turn,
                                                        const proto::GetEventCarnivalGachaLineupSendData& request) {
  return {OpenBox(turn, request.event_topid).lineups};
}

proto::ExecuteEventCarnivalGachaReceiveData DrawFromBox(SocialTurn& turn,
                                                        const proto::ExecuteEventCarnivalGachaSendData& request) {
  const EventBox box = OpenBox(turn, request.event_topid);
  const int32_t times = request.exec_num;
  if (times < 1 || times > box.gacha_info.lot_max) throw ProtocolError("nobody draws so often at once");
  // The client sends the total it expects to pay: with a pay_num of 10 in the box and an exec_num
  // of 3, it has to be 30. A price that has changed meanwhile is thus refused before anything is
  // spent.
  if (request.pay_num != box.gacha_info.pay_num * times) Refuse(SvErr::Generic, "値段が変わりました。");
  Spend(turn, {{.type = RewardType::MoneyEventCarnival, .num = request.pay_num, .param1 = request.event_topid}});

  // rates keeps the order of lineups, so the place drawn is an index into both. Drawing does not
  // change the rates: one lot can come out several times in a request.
  std::vector<int32_t> rates;
  for (const cache::RewardCommon& lot : box.lineups) rates.push_back(lot.rate);
  std::vector<cache::RewardSimple> drawn;
  for (int32_t i = 0; i < times; i++) {
    const int place = turn.common.chance.Draw(rates);
    if (place < 0) throw std::runtime_error("the box of the event has nothing in it");
    drawn.push_back(Simple(box.lineups[size_t(place)]));
  }
  return {Grant(turn, std::move(drawn))};
}

const SocialMethods eventBoxes{answers<GetBox>, answers<GetLineup>, answers<DrawFromBox>};

} // namespace
} // namespace servers
