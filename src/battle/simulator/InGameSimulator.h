#pragma once

#include <cstdint>

#include "net/action/PacketHub.h"

// Plays the action server inside the client, for battles that a script decides.
class InGameSimulator final : public Pelmo::IPacketClient {
 public:
  struct Parameters {
    int32_t stageid = 0; // 0 for the usual one
    bool isSkipMajorDirection = false;
    bool isHideUI = false;
    bool isPauseRecvActionCanSelect = false; // the player may not choose yet
  };
  Parameters parameters;

  // Once a frame.
  void Update() { hub_.Poll(); }

  RoomSvType SvType() const override { return RoomSvType::None; }
  Pelmo::PacketHub& Hub() override { return hub_; }
  bool IsConnected() const override { return true; }
  void SendPacket(const Pelmo::PacketHandler& /*handler*/, Pelmo::IPacketData*& data) override {
    Pelmo::IPacketData::Release(data);
  }

 private:
  Pelmo::PacketHub hub_{*this};
};
