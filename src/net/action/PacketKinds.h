#pragma once

#include <cstdint>

#include "engine/describe/Description.h"

// Whom a message is for; with an owner id it names one handler.
enum class PacketOwnerType : int32_t { Server, Game, User, Object, SizeofPacketOwnerType };
ENUM_NAMES(PacketOwnerType, Server, Game, User, Object, SizeofPacketOwnerType)

// What a message is. The delivery treats all alike.
enum class PacketType : int32_t { Notice, BroadcastCl, BroadcastSv, BroadcastClAll, BroadcastSvAll, Request, Response };
ENUM_NAMES(PacketType, Notice, BroadcastCl, BroadcastSv, BroadcastClAll, BroadcastSvAll, Request, Response)

// The queue in which a message waits for its handler. In each but Immediate, one that is not consumed holds back those
// behind it.
enum class PacketLine : int32_t { Immediate, Room, Battle, Talk };
ENUM_NAMES(PacketLine, Immediate, Room, Battle, Talk)

enum class PacketAttr : int32_t {
  Normal,
  Hurry,   // while it waits, handlers are asked to cut short what they present
  Instant, // skips the handler's queue; until it is consumed, every later message of every owner waits
  Force,   // handled while the stream is read, ahead of all queues
};
ENUM_NAMES(PacketAttr, Normal, Hurry, Instant, Force)

enum class RoomSvType : int32_t { None, Action, Arena };
ENUM_NAMES(RoomSvType, None, Action, Arena)
