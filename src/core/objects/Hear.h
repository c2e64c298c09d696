#pragma once

#include <utility>

#include "core/objects/EventSender.h"
#include "engine/base/Hold.h"

// Attaches a receiver to the sender for as long as the hold lives.
template <class... Arguments>
[[nodiscard]] engine::Hold Hear(EventSender<Arguments...>& sender,
                                typename EventReceiver<Arguments...>::Action action) {
  EventReceiver<Arguments...>* receiver = EventReceiver<Arguments...>::Create(std::move(action));
  sender += receiver;
  return engine::Hold([receiver]() mutable { EventReceiver<Arguments...>::Release(receiver); });
}
