#include "data/player/DiffResultDataManagerGen.h"

#include "data/player/PlayerDataHooks.h"
#include "engine/base/Log.h"
#include "net/NetworkTmpl.h"
#include "net/social/SocialsvClient.h"
#include "net/social/SocialsvProtoGen.h"
#include "records/methods/Account.h"
#include "records/player/DiffResult.h"

namespace {

// Far more than any player's data fills.
constexpr int MostPages = 1000;

template <class Record>
using Diff = typename proto::PlayerKind<Record>::Diff;

template <class Record>
void Apply(const Diff<Record>& diff, std::shared_ptr<Record>& current) {
  if (!diff.modify.empty()) {
    const auto modify = std::make_shared<Record>(diff.modify.front());
    PlayerDataHooks::Modify<Record>::Tell(current, modify);
    current = modify;
  }
  PlayerDataHooks::Received<Diff<Record>>::Tell(diff);
}

template <class Record>
void Apply(const Diff<Record>& diff, PlayerList<Record>& list) {
  if (list.Count() == 0) list.Reserve(diff.modify.size());
  for (const Record& record : diff.modify) {
    const auto modify = std::make_shared<Record>(record);
    const int index = list.IndexOfSame(record);
    PlayerDataHooks::Modify<Record>::Tell(index < 0 ? nullptr : list[index], modify);
    if (index < 0) {
      list.Add(modify);
    } else {
      list.Replace(index, modify);
    }
  }
  for (const auto& key : diff.del) {
    const int index = list.IndexOfSame(key);
    if (index >= 0) PlayerDataHooks::Deleted<Record>::Tell(list.RemoveAt(index));
  }
  PlayerDataHooks::Received<Diff<Record>>::Tell(diff);
}

} // namespace

struct DiffResultDataManagerGen::Records {
#define ONE(member, Name) std::shared_ptr<proto::Name##Info> member;
#define MANY(member, Name, ...) PlayerList<proto::Name##Info> member;
  PLAYER_KINDS(ONE, MANY)
#undef ONE
#undef MANY
  std::vector<engine::Connection> changes;
};

#define ONE(member, Name)                                                              \
  const std::shared_ptr<proto::Name##Info>& DiffResultDataManagerGen::member() const { \
    return records_->member;                                                           \
  }
#define MANY(member, Name, ...)                                                   \
  const PlayerList<proto::Name##Info>& DiffResultDataManagerGen::member() const { \
    return records_->member;                                                      \
  }
PLAYER_KINDS(ONE, MANY)
#undef ONE
#undef MANY

DiffResultDataManagerGen::DiffResultDataManagerGen() : records_(std::make_shared<Records>()) {
#define LISTEN(member, Name, ...)                                                                              \
  records_->changes.push_back(                                                                                 \
      SocialsvProtoGen::AddDiffResultReceiver<proto::Diff##Name>(this, [this](const proto::Diff##Name& diff) { \
        const std::shared_ptr<Records> held = records_;                                                        \
        Apply<proto::Name##Info>(diff, held->member);                                                          \
      }));
  PLAYER_KINDS(LISTEN, LISTEN)
#undef LISTEN
}

DiffResultDataManagerGen::~DiffResultDataManagerGen() = default;

DiffResultDataManagerGen::DiffResultDataManagerGen(Nobody) : records_(std::make_shared<Records>()) {}

const DiffResultDataManagerGen& DiffResultDataManagerGen::Current() {
  static const DiffResultDataManagerGen empty{Nobody()};
  return isValid() ? *NetworkTmpl::isoc()->DiffMgr : empty;
}

bool DiffResultDataManagerGen::isValid() {
  const SocialsvClient* client = NetworkTmpl::isoc();
  return client && client->DiffMgr;
}

void DiffResultDataManagerGen::SendGetOnceDiffResultAll(const RecvSuccessCallback& recv_success_cb,
                                                        const Refused& recv_warning_cb) {
  if (requestedPages_ > 0) return recv_warning_cb(-1, "get once executed!");
  RequestPage(0, recv_success_cb, recv_warning_cb);
}

void DiffResultDataManagerGen::RequestPage(int32_t idx, const RecvSuccessCallback& recv_success_cb,
                                           const Refused& recv_warning_cb) {
  if (++requestedPages_ > MostPages) {
    constexpr const char* problem = "The player's data doesn't end.";
    engine::LogError("player", problem);
    return recv_warning_cb(-1, problem); // this store may be gone now
  }
  proto::GetOnceDiffResultAllSendData request;
  request.idx = idx;
  auto receive = [=, this](const std::shared_ptr<proto::GetOnceDiffResultAllReceiveData>& page) {
    if (page->next_idx >= 0) return RequestPage(page->next_idx, recv_success_cb, recv_warning_cb);
    isComplete_ = true;
    recv_success_cb(page);
  };
  SocialsvProtoGen::Send(request, {this, receive}, recv_warning_cb);
}
