#include "core/objects/EventSender.h"

namespace {

class Listener : public engine::Tracked {};

} // namespace

TEST(EventSender, ChangesDuringAnInvokeCountWhenItEnds) {
  using Sender = EventSender<int>;
  using Receiver = EventReceiver<int>;
  Sender* sender = Sender::Create();
  Listener owner;
  std::string heard;
  Receiver *a, *b, *late = nullptr;
  auto hears = [&](auto action) { return Receiver::Create({&owner, action}); };

  b = hears([&](int number) { heard += "b" + std::to_string(number); });
  a = hears([&](int) {
    heard += "a";
    sender->Invoke(9); // nested: nothing
    *sender -= b;      // is still called this time
    if (!late) *sender += late = hears([&](int) { heard += "l"; });
  });
  (*sender += a) += b;
  *sender += a; // already attached
  sender->Invoke(1);
  EXPECT_EQ(heard, "ab1");
  sender->Invoke(2);
  EXPECT_EQ(heard, "ab1al");

  Receiver::Release(late);
  Receiver* reused = hears([&](int) { heard += "!"; }); // takes over the returned one
  sender->Invoke(3);
  EXPECT_EQ(heard, "ab1ala");

  for (Receiver* receiver : {a, b, reused}) Receiver::Release(receiver);
  Sender::Release(sender);
  ObjectPoolBase::DeleteAllPools();
}

TEST(EventSender, MayBeReleasedByWhoHearsIt) {
  auto* sender = EventSender<>::Create();
  Listener owner;
  int heard = 0;
  auto* receiver = EventReceiver<>::Create({&owner, [&] {
                                              heard++;
                                              EventSender<>::Release(sender);
                                            }});
  auto* second = EventReceiver<>::Create({&owner, [&] { heard++; }});
  sender->Attach(receiver).Attach(second).Invoke();
  EXPECT_EQ(heard, 1);
  auto* next = EventSender<>::Create();
  next->Invoke();
  EXPECT_EQ(heard, 1);
  EventSender<>::Release(next);
  EventReceiver<>::Release(receiver);
  EventReceiver<>::Release(second);
  ObjectPoolBase::DeleteAllPools();
}
