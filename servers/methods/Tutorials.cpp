#include "servers/rules/Tutorials.h"

#include "records/methods/Account.h"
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
  if (!turn.Table<SubTutorialContainer>().Get(idx)) Refuse(SvErr::Generic, "その説明はありません。");
  auto seen = turn.Find<proto::UserFlagInfo>(FlagType::SubTutorial, idx / flags)
                  .value_or(proto::UserFlagInfo{FlagType::SubTutorial, idx / flags, 0});
  seen.flag |= int64_t(uint64_t{1} << idx % flags);
  turn.Put(seen);
  return {};
}

const SocialMethods tutorials{answers<NextTutorial>, answers<DownloadTutorial>, answers<CompleteSubTutorial>};

} // namespace
} // namespace servers
