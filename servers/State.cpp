#include "State.h"

#include <algorithm>
#include <stdexcept>

#include <openssl/rand.h>

#include "ReadableJson.h"
#include "engine/files/Files.h"

namespace servers {

State::State(std::string path) : path_(std::move(path)) {
  stored_.cipher_key = NewKey();
  if (path_.empty() || !engine::FileExists(path_)) return;
  const engine::ReadResult result = engine::FromJson(engine::ReadFile(path_).value_or(""), stored_);
  if (!result) throw std::runtime_error(path_ + ": " + result.error);
}

void State::Save() {
  if (path_.empty()) return;
  std::string text = ToReadableJson(stored_);
  if (text == written_) return;
  written_ = std::move(text);
  engine::WriteFile(path_, written_, {.userOnly = true, .durable = false});
}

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

std::string State::NewKey() {
  unsigned char bytes[16];
  if (RAND_bytes(bytes, sizeof bytes) != 1) throw std::runtime_error("no random numbers can be had");
  std::string key;
  for (unsigned char byte : bytes) {
    for (int digit : {byte >> 4, byte & 15}) key += "0123456789abcdef"[digit];
  }
  return key;
}

} // namespace servers
