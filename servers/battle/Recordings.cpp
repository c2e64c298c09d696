/*
 * Turns the messages of a battle into a text that holds each distinct message once plus the order
 * of play, and keeps such texts in memory by room.
 */
#include "Recordings.h"

#include <algorithm>

#include "engine/describe/MessagePack.h"
#include "net/action/messages/ActionsvMessages.h"
#include "net/crypt/Base64.h"

namespace servers {

Recorder::Recorder() : frames_(AllActionsvMessages()) {}

void Recorder::TakeMessage(const Pelmo::PacketHeader& header, Pelmo::PacketDataPtr data) {
  constexpr size_t lengthSize = 4; // recordings do without
  const std::string_view message = frames_.Pack(header, *data).substr(lengthSize);
  auto position = positions_.find(message);
  if (position == positions_.end()) {
    // The index is the size before the append below: messages A, B, A give the order 0, 1, 0.
    position = positions_.emplace(message, int32_t(replay_.pack_dict.size())).first;
    replay_.pack_dict.emplace_back(message.begin(), message.end());
  }
  replay_.play_order_for_pack_dict.push_back(position->second);
}

std::string Recorder::Text() const {
  return Base64::Encode(engine::ToMessagePack(replay_));
}

void Recordings::Keep(int64_t roomid, std::vector<std::string> games) {
  constexpr size_t most = 50; // as many as a player's histories list
  entries_.push_back({roomid, std::move(games)});
  if (entries_.size() > most) entries_.pop_front();
}

// The pointer leads into entries_ and holds only until Keep drops that battle.
const std::string* Recordings::Find(int64_t roomid, int32_t game) const {
  const auto entry = std::ranges::find(entries_, roomid, &Entry::roomid);
  // The lower bound is checked before the cast, which would make a negative number huge.
  const bool isKept = entry != entries_.end() && game >= 1 && size_t(game) <= entry->games.size();
  return isKept ? &entry->games[size_t(game) - 1] : nullptr;
}

} // namespace servers
