/*
 * Records how far a player has come through the explanations of the game. Steps of the main
 * tutorial are passed on to LeaveTutorialStep, together with the kind of request that came, so
 * that the rules for their order stay in one place. Explanations of pages and events are written
 * here directly, as a bit in a flag record or as the mere presence of an event record. Reporting
 * one of these again changes nothing.
 */
#include "servers/rules/Tutorials.h"

#include "records/methods/Account.h"
#include "records/methods/EventGachas.h"
#include "records/player/Events.h"
#include "records/player/User.h"

namespace servers {
namespace {

proto::NextTutorialReceiveData NextTutorial(SocialTurn& turn, const proto::NextTutorialSendData&) {
  LeaveTutorialStep(turn, TutorialNextProtoType::NextTutorial);
  return {};
}

proto::DownloadTutorialReceiveData DownloadTutorial(SocialTurn& turn, const proto::DownloadTutorialSendData&) {
  LeaveTutorialStep(turn, TutorialNextProtoType::DownloadTutorial);
  return {};
}

// The explanation of a page was seen. Each record has the flags of 64.
proto::CompleteSubTutorialReceiveData CompleteSubTutorial(SocialTurn& turn,
                                                          const proto::CompleteSubTutorialSendData& request) {
  constexpr int32_t flags = 64;
  const int32_t idx = request.sub_tutorial_idx;
  // Only numbers that the table knows get a flag, so a wrong one can't create a record.
  if (!turn.Table<SubTutorialContainer>().Get(idx)) Refuse(SvErr::Generic, "その説明はありません。");
  auto seen = turn.Find<proto::UserFlagInfo>(FlagType::SubTutorial, idx / flags)
                  .value_or(proto::UserFlagInfo{FlagType::SubTutorial, idx / flags, 0});
  // Number 130 is bit 2 of record 2, as 130 = 2 * 64 + 2. The shift is unsigned because bit 63 is
  // the sign of the stored flag.
  seen.flag |= int64_t(uint64_t{1} << idx % flags);
  turn.Put(seen);
  return {};
}

// An event of its kind was explained, or its film was shown. That is told once for all its turns.
proto::CompleteEventSubTutorialReceiveData CompleteEventSubTutorial(
    SocialTurn& turn, const proto::CompleteEventSubTutorialSendData& request) {
  constexpr int32_t partsOfEvent = 100;
  const auto& events = turn.Everybody().event_top_cache.at(0).modify;
  // The last two digits tell the parts of an event apart: 20345 belongs to event 203. That event
  // must be in the list that everybody gets.
  const int32_t topid = request.eventid / partsOfEvent;
  if (std::ranges::count(events, topid, &proto::EventTopCacheInfo::event_topid) == 0) {
    Refuse(SvErr::EventScheduleEndWarn);
  }
  // The record itself is the mark. One that exists is put back as it was, so its other fields
  // aren't lost.
  turn.Put(turn.Find<proto::UserEventInfo>(request.eventid).value_or(proto::UserEventInfo{.eventid = request.eventid}));
  return {};
}

const SocialMethods tutorials{answers<NextTutorial>, answers<DownloadTutorial>, answers<CompleteSubTutorial>,
                              answers<CompleteEventSubTutorial>};

} // namespace
} // namespace servers
