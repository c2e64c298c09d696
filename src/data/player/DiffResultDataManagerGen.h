#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "data/player/PlayerList.h"
#include "engine/base/Callback.h"
#include "net/social/Refused.h"

namespace proto {
struct GetOnceDiffResultAllReceiveData;
}

// The client's mirror of the player's state on the social server, kept up by the changes that come with every reply:
//
//   const auto& player = DiffResultDataManagerGen::Current();
//   if (auto money = player.user_money().Find(RewardType::Money, 0)) Show(money->num);
//
// A kind that the player has once is a record, null until it first arrives; all others are lists. A reply's kinds are
// applied in the order of their names, all of them before its callback runs; PlayerDataHooks tells who hears of it.
// The social client makes the store after a login and ends it with itself.
class DiffResultDataManagerGen : public engine::Tracked {
 public:
  using RecvSuccessCallback = engine::Callback<void(std::shared_ptr<proto::GetOnceDiffResultAllReceiveData> data)>;
  using RecvWarningCallback = Refused;

  DiffResultDataManagerGen();
  ~DiffResultDataManagerGen() override;

  // The one of the social client; before there is one, an empty mirror.
  static const DiffResultDataManagerGen& Current();
  static bool isValid(); // the player has logged in

  // Asks for the whole state, page by page, once in the life of a store. The callback gets the last page's reply.
  void SendGetOnceDiffResultAll(const RecvSuccessCallback& recv_success_cb, const RecvWarningCallback& recv_warning_cb);
  // The last page has arrived.
  bool IsComplete() const { return isComplete_; }

#define PLAYER_ONE(member, Name) const std::shared_ptr<proto::Name##Info>& member() const;
#define PLAYER_MANY(member, Name, ...)                  \
  using Name##InfoList = PlayerList<proto::Name##Info>; \
  const Name##InfoList& member() const;
  PLAYER_KINDS(PLAYER_ONE, PLAYER_MANY)
#undef PLAYER_ONE
#undef PLAYER_MANY

 private:
  struct Records;
  struct Nobody {};

  explicit DiffResultDataManagerGen(Nobody); // hears of nothing

  void RequestPage(int32_t idx, const RecvSuccessCallback& recv_success_cb, const RecvWarningCallback& recv_warning_cb);

  std::shared_ptr<Records> records_; // a hook that ends the store leaves them until it returns
  int requestedPages_ = 0;
  bool isComplete_ = false;
};
