/*
 * Six small pooled messages with the indices 100 to 105, which differ in the line and the urgency
 * given to MESSAGE. Together with the common messages they form testCatalogue, from which the
 * frame and hub tests create their records.
 */
#pragma once

#include <string>
#include <vector>

#include "net/action/MessageCatalogue.h"
#include "net/action/messages/CommonMsgPackGen.h"

// One message for each way of delivery.
struct TestMsgPackGen {
  struct Note : Pelmo::PoolableMsgPackData<Note> {
    std::string text;
    MESSAGE(Note, 100, Notice, Immediate, Normal, text)
  };
  struct Room : Pelmo::PoolableMsgPackData<Room> {
    std::string text;
    MESSAGE(Room, 101, Notice, Room, Normal, text)
  };
  struct Battle : Pelmo::PoolableMsgPackData<Battle> {
    std::string text;
    std::vector<int32_t> cards;
    // Fields are packed in this order; the frame tests write a broken Battle by hand as an empty
    // text, then the list.
    MESSAGE(Battle, 102, Notice, Battle, Normal, text, cards)
  };
  struct Hurry : Pelmo::PoolableMsgPackData<Hurry> {
    std::string text;
    MESSAGE(Hurry, 103, Notice, Battle, Hurry, text)
  };
  struct Instant : Pelmo::PoolableMsgPackData<Instant> {
    std::string text;
    MESSAGE(Instant, 104, Notice, Battle, Instant, text)
  };
  struct Force : Pelmo::PoolableMsgPackData<Force> {
    std::string text;
    MESSAGE(Force, 105, Notice, Battle, Force, text)
  };
};
MESSAGE_GROUP(Test, Note, Room, Battle, Hurry, Instant, Force)

inline const Pelmo::MessageCatalogue testCatalogue{CommonMessages, TestMessages};

// A message of type T with that text.
template <class T>
T* Make(const std::string& text) {
  // The caller owns the record until a packet or a send takes it.
  T* data = T::Get();
  data->text = text;
  return data;
}
