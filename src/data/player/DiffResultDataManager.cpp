#include "data/player/DiffResultDataManager.h"

#include "data/player/PlayerDataHooks.h"
#include "net/NetworkTmpl.h"
#include "net/social/SocialsvClient.h"
#include "records/methods/Account.h"

namespace {

// Lives as long as the callbacks of a sync, in whatever way that ends.
class Sync {
 public:
  explicit Sync(SocialsvClient* client) : client_(client), store_(client->DiffMgr) {}
  Sync(const Sync&) = delete;
  ~Sync() { GiveUpUnfinishedStore(); }

  void GiveUpUnfinishedStore() {
    SocialsvClient* client = client_.Get();
    const auto store = store_.lock();
    if (client && store && store == client->DiffMgr && !store->IsComplete()) client->DiffMgr = nullptr;
  }

 private:
  engine::Ref<SocialsvClient> client_;
  std::weak_ptr<DiffResultDataManagerGen> store_;
};

} // namespace

void DiffResultDataManager::EnableDiff(const RecvSuccessCallback& recv_success_cb, const Refused& recv_warning_cb) {
  SocialsvClient* client = NetworkTmpl::isoc();
  if (!client || client->DiffMgr) return;
  client->EnableDiff<DiffResultDataManager>({}, {});
  const auto sync = std::make_shared<Sync>(client);
  auto succeed = [sync, recv_success_cb](const std::shared_ptr<proto::GetOnceDiffResultAllReceiveData>& data) {
    recv_success_cb(data);
    PlayerDataHooks::Received<proto::GetOnceDiffResultAllReceiveData>::Tell(*data);
  };
  auto warn = [sync, recv_warning_cb](int64_t error_code, const std::string& error_string) {
    sync->GiveUpUnfinishedStore(); // whoever is warned may try again at once
    recv_warning_cb(error_code, error_string);
  };
  client->DiffMgr->SendGetOnceDiffResultAll({client, succeed}, {client, warn});
}
