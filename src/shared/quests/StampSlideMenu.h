#pragma once

#include "engine/objects/Component.h"
#include "net/action/messages/ActionsvUserMsgPackGen.h"

class InGameUserHandler;

// Where players of a co-op battle send each other stamps.
class StampSlideMenu : public engine::Component {
 public:
  void RecvStamp(InGameUserHandler& /*sender*/, const ActionsvUserMsgPackGen::Stamp& /*data*/) {}
  void OnAddStampLog() {}
  void OnPopOrOutPlayer() {}

  COMPONENT(StampSlideMenu, Component)
};
