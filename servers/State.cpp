/*
 * Keeps players and world in memory and mirrors them to one JSON file, with the previous contents
 * beside it as a copy. The constructor takes hold of the file, then reads it or falls back on the
 * copy. Save compares the whole text with what was last written, and IsSaved repeats a write that
 * failed.
 */
#include "State.h"

#include <algorithm>
#include <filesystem>
#include <stdexcept>

#include <openssl/rand.h>

#include "ReadableJson.h"
#include "engine/base/Log.h"
#include "engine/files/Files.h"

namespace servers {

State::State(std::string path) : path_(std::move(path)) {
  // Set before anything is read, so a new or unkept state has a key too; a successful Read
  // replaces it with the stored one.
  stored_.cipher_key = NewKey();
  if (path_.empty()) return;
  engine::MakeFolder(std::filesystem::absolute(path_).parent_path());
  constexpr double untilTheLastOneHasEnded = 2;
  hold_.emplace(path_ + ".in_use", untilTheLastOneHasEnded);
  if (hold_->IsOthers()) throw std::runtime_error(path_ + ": other servers keep their players there. End them first.");
  if (engine::FileIsMissing(path_) && engine::FileIsMissing(CopyPath())) return;
  const std::string problem = Read(path_);
  if (problem.empty()) return;
  if (!Read(CopyPath()).empty()) throw std::runtime_error(path_ + ": " + problem);
  if (engine::FileExists(path_)) engine::MoveFile(path_, path_ + ".damaged"); // else the disk was full last time
  if (const auto copy = engine::ReadFile(CopyPath())) {
    engine::WriteFile(path_, *copy, {.userOnly = true}); // now, as the servers may end before anything changes
  }
  engine::LogWarning("servers", path_ + ": " + problem + ". The players are as they were before the last change; " +
                                    "the damaged file lies beside it.");
}

std::string State::Read(const std::string& path) {
  const std::optional<std::string> text = engine::ReadFile(path);
  if (!text && !engine::FileIsMissing(path)) throw std::runtime_error(path + ": the players there are out of reach.");
  Stored read;
  const engine::ReadResult result = engine::FromJson(text.value_or(""), read);
  if (!result) return result.error;
  stored_ = std::move(read);
  // The file holds last_change but not last, so this lets a reply be found again after a restart.
  for (Player& player : stored_.players) player.last = player.last_change;
  return "";
}

void State::Save(Player* player) {
  if (path_.empty()) return;
  std::string text = ToReadableJson(stored_);
  // Compared before last_change moves, so a request that altered nothing causes no write. After a
  // start written_ is empty, and the first Save writes in any case.
  isBehind_ = text != written_;
  if (!isBehind_) return;
  if (player) {
    player->last_change = player->last;
    text = ToReadableJson(stored_);
  }
  std::error_code problem; // without a copy it is saved all the same
  // Must come before the write, while path_ still has the former state.
  std::filesystem::copy_file(path_, CopyPath(), std::filesystem::copy_options::overwrite_existing, problem);
  if (!engine::WriteFile(path_, text, {.userOnly = true, .durable = false})) return;
  written_ = std::move(text);
  isBehind_ = false;
}

bool State::IsSaved() {
  if (isBehind_) Save();
  return !isBehind_;
}

// The reference holds until the next Add, which may move all players in memory. Ids go on from the
// last player: after 1000001 comes 1000002.
Player& State::Add(const std::string& uuid) {
  constexpr int32_t firstId = 1000001;
  const int32_t userid = stored_.players.empty() ? firstId : stored_.players.back().userid + 1;
  Player& player = stored_.players.emplace_back();
  player.uuid = uuid;
  player.userid = userid;
  return player;
}

Player* State::Find(std::string Player::*field, std::string_view text) {
  const auto found = std::ranges::find(stored_.players, text, field);
  return text.empty() || found == stored_.players.end() ? nullptr : &*found;
}

Player* State::Find(int32_t userid) {
  const auto found = std::ranges::find(stored_.players, userid, &Player::userid);
  return found == stored_.players.end() ? nullptr : &*found;
}

// Searches all players, so an order that one of them was paid for counts for everybody. Purchases
// begun but not done are passed over.
bool State::IsPaidOut(std::string_view orderid) const {
  return std::ranges::any_of(stored_.players, [orderid](const Player& player) {
    return std::ranges::any_of(player.store.transactions, [orderid](const StoreTransaction& transaction) {
      return transaction.is_done && transaction.orderid == orderid;
    });
  });
}

std::string State::NewKey() {
  unsigned char bytes[16];
  if (RAND_bytes(bytes, sizeof bytes) != 1) throw std::runtime_error("no random numbers can be had");
  std::string key;
  for (unsigned char byte : bytes) {
    // High half first: the byte 0xA7 becomes "a7", and 16 bytes make 32 digits.
    for (int digit : {byte >> 4, byte & 15}) key += "0123456789abcdef"[digit];
  }
  return key;
}

} // namespace servers
