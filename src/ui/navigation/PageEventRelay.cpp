/*
 * Forwards an event to the set receiver, else climbs from its own object; unanswered events end
 * here.
 */
#include "ui/navigation/PageEventRelay.h"

void PageEventRelay::OnReceive(PageEvent& ev) {
  if (receiver) return receiver->OnReceive(ev);
  for (const engine::SceneObject* object = &Object(); object; object = object->Parent()) {
    for (PageEvent::IReceiver* other : object->GetAll<PageEvent::IReceiver>()) {
      if (other != this) return other->OnReceive(ev);
    }
  }
}
