#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/text/DateTime.h"

namespace proto {
struct GuildChatInfo;
}

// How a row of a chat looks; the same as its template's place in the list.
enum class GuildChatRow : int32_t {
  TextSelf,
  TextOther,
  StampSelf,
  StampOther,
  Line, // what stands below hasn't been read
  System,
  Time, // a new day
  DeleteSelf,
  DeleteOther,
};

struct ChatData {
  GuildChatRow modelType{};
  std::shared_ptr<proto::GuildChatInfo> info; // of Time and Line one that the client has made
};

// What has been said in one chat, as rows, oldest first. The device remembers the last one that was read.
class GuildChatLog {
 public:
  // The keys under which that is kept, and whose chat it was.
  GuildChatLog(std::string_view lastIdKey, std::string_view ownerKey) : lastIdKey_(lastIdKey), ownerKey_(ownerKey) {}

  std::vector<ChatData> rows;
  int64_t lastId = 0; // from which on to ask next; 0 for none

  // Where to go on for that guild. Another one's chat is forgotten.
  struct Question {
    int64_t since = 0;
    bool isFirstTime = false;
    bool isRead = false;    // no line parts the new ones
    int32_t generation = 0; // of the list for which it was asked
  };
  Question Ask(int64_t owner);
  bool IsWanted(const Question& question) const { return question.generation == generation_; }

  // Appends what the reply to that question brought. What stands here already isn't said twice.
  void Take(const std::vector<proto::GuildChatInfo>& chat, const Question& question);
  void UpdateLastId(int64_t id, int64_t owner);
  void ClearLastId();

  void Clear();
  void ClearLine();
  const ChatData* Find(int64_t chatid) const; // null without
  // The server has let the player delete it.
  void Delete(int64_t chatid);

  static bool IsOwn(const proto::GuildChatInfo& info); // the player said it

 private:
  std::string_view lastIdKey_, ownerKey_;
  int32_t generation_ = 0;
  engine::DateTime lastTime_; // of the last line
};
