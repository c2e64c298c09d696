/*
 * Declares the connection-wide messages as pooled structs, each handing its own type to the base
 * and its number, kind and fields to MESSAGE. MESSAGE_GROUP then gathers them into the group that
 * AllActionsvMessages() puts in its catalogue.
 */
#pragma once

#include <cstdint>
#include <string>

#include "net/action/messages/CommonMsgPackGen.h"

// Messages about the connection as a whole. Developers send an AdminCmd; the game uses none of the others.
struct ActionsvMsgPackGen {
  struct DebugCommand : Pelmo::PoolableMsgPackData<DebugCommand> {
    MESSAGE(DebugCommand, 1, Notice, Immediate, Normal)
  };

  struct Scream : Pelmo::PoolableMsgPackData<Scream> {
    std::string msg;
    MESSAGE(Scream, 2, BroadcastCl, Immediate, Normal, msg)
  };

  // Pos, PelmoPos and IntPos differ only in number and vector type; the receiver tells the types
  // apart by the message.
  struct Pos : Pelmo::PoolableMsgPackData<Pos> {
    CommonMsgPackGen::Vector3 pos;
    MESSAGE(Pos, 3, BroadcastClAll, Immediate, Normal, pos)
  };

  struct PelmoPos : Pelmo::PoolableMsgPackData<PelmoPos> {
    CommonMsgPackGen::PelmoVector3 pos;
    MESSAGE(PelmoPos, 4, BroadcastClAll, Immediate, Normal, pos)
  };

  struct IntPos : Pelmo::PoolableMsgPackData<IntPos> {
    CommonMsgPackGen::IntVector3 pos;
    MESSAGE(IntPos, 5, BroadcastClAll, Immediate, Normal, pos)
  };

  struct AdminCmd : Pelmo::PoolableMsgPackData<AdminCmd> {
    std::string str;
    MESSAGE(AdminCmd, 12, Request, Immediate, Normal, str)
  };

  // Carries the Res for an AdminCmd; request and response take neighbouring numbers, 12 and 13.
  struct AdminCmdRes : Pelmo::PoolableMsgPackData<AdminCmdRes> {
    CommonMsgPackGen::Res res;
    MESSAGE(AdminCmdRes, 13, Response, Immediate, Normal, res)
  };
};
MESSAGE_GROUP(Actionsv, DebugCommand, Scream, Pos, PelmoPos, IntPos, AdminCmd, AdminCmdRes)
