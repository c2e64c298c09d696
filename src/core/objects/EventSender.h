#pragma once

#include <utility>

#include "core/collections/List.h"
#include "core/objects/ObjectPool.h"
#include "engine/base/Callback.h"

template <class... Arguments>
class EventSender;

// Hears what the senders tell to which it is attached. The listener takes it with Create and gives it back with
// Release; senders notice that and drop it.
template <class... Arguments>
class EventReceiver : public PoolableObject<EventReceiver<Arguments...>> {
 public:
  using Action = engine::Callback<void(Arguments...)>;

  static EventReceiver* Create(Action action = nullptr) {
    EventReceiver* receiver = EventReceiver::Get();
    receiver->action = std::move(action);
    return receiver;
  }
  void OnPool() override { action = nullptr; }

  Action action;
};

// Tells its receivers in the order in which they were attached, without keeping them alive. Whoever attaches or
// detaches during an invoke takes effect when it ends, first the detached ones; a nested invoke does nothing.
template <class... Arguments>
class EventSender : public PoolableObject<EventSender<Arguments...>> {
 public:
  using Receiver = EventReceiver<Arguments...>;

  static EventSender* Create() { return EventSender::Get(); }

  EventSender& Attach(Receiver* receiver) {
    if (!receiver) return *this;
    if (invoking_) {
      attached_.Add(receiver);
    } else if (receivers_.IndexOf(receiver) < 0) {
      receivers_.Add(receiver);
    }
    return *this;
  }
  EventSender& Detach(Receiver* receiver) {
    if (receiver) Drop(receiver);
    return *this;
  }
  EventSender& operator+=(Receiver* receiver) { return Attach(receiver); }
  EventSender& operator-=(Receiver* receiver) { return Detach(receiver); }
  void DetachAll() { receivers_.Clear(); }

  void Invoke(Arguments... arguments) {
    if (invoking_) return;
    engine::RunningGuard running;
    engine::Ref<EventSender> self = this;
    invoking_ = true;
    for (int i = 0, count = receivers_.Count(); i < count && i < receivers_.Count(); i++) {
      engine::Ref<Receiver> receiver = receivers_.datas[i];
      if (receiver && receiver->action) {
        auto action = receiver->action;
        action(arguments...);
      } else {
        Drop(receiver);
      }
      if (!self) return; // released by one of its receivers: OnPool has cleared it for its next user
    }
    invoking_ = false;
    ApplyRequest();
  }

  void OnPool() override {
    invoking_ = false;
    DetachAll();
    attached_.Clear();
    detached_.Clear();
  }

 private:
  void Drop(const engine::Ref<Receiver>& receiver) {
    if (invoking_) {
      detached_.Add(receiver);
    } else {
      receivers_.Remove(receiver);
    }
  }

  void ApplyRequest() {
    for (const auto& receiver : std::exchange(detached_, {}).datas) receivers_.Remove(receiver);
    for (const auto& receiver : std::exchange(attached_, {}).datas) receivers_.Add(receiver);
  }

  Kavik::Collections::List<engine::Ref<Receiver>> receivers_;
  Kavik::Collections::List<engine::Ref<Receiver>> attached_;
  Kavik::Collections::List<engine::Ref<Receiver>> detached_;
  bool invoking_ = false;
};
