#pragma once

#include "ui/navigation/Page.h"

// Stands above widgets that belong to another page than the one they lie in, and hands their events on to it. Without a
// page they go to the nearest receiver but itself.
class PageEventRelay : public engine::Component, public PageEvent::IReceiver {
 public:
  engine::Ref<Page> receiver;

  void OnReceive(PageEvent& ev) override;

  COMPONENT(PageEventRelay, Component, receiver)
};

// Only tells people who read a template that the events of this object are sent by themselves.
class PageEventAutoSender : public engine::Component {
  COMPONENT(PageEventAutoSender, Component)
};
