#pragma once

#include "net/action/MessageGroup.h"

// The messages that keep a connection alive. Either side may send either: a Ping is answered with a Pong.
struct CommonMsgPackGen {
  using Header = Pelmo::PacketHeader;

  struct Ping : Pelmo::PoolableMsgPackData<Ping> {
    MESSAGE(Ping, 10, Request, Immediate, Force)
  };
  struct Pong : Pelmo::PoolableMsgPackData<Pong> {
    MESSAGE(Pong, 11, Response, Immediate, Force)
  };
};
MESSAGE_GROUP(Common, Ping, Pong)
