/*
 * Checks what references, callbacks, signals, values and holds do once the object they depend on
 * has ended. Dog is that object, reached as itself and as a Speaker. The tests end it by resetting
 * its pointer, or only end its work with EndWork, and then use the handles that are left.
 */
#include <memory>

#include "engine/base/Callback.h"
#include "engine/base/Hold.h"
#include "engine/base/Ref.h"
#include "engine/base/Signal.h"
#include "engine/base/Value.h"
#include "tests/LogCapture.h"

using namespace engine;

namespace {

struct Speaker {
  virtual ~Speaker() = default;
  virtual std::string Speak() = 0;
};

class Dog : public Tracked, public Speaker {
 public:
  std::string Speak() override { return "wuff"; }
  int Count(int by) { return count += by; }
  int count = 0;
};

} // namespace

TEST(Ref, ReadsNullOnceItsObjectIsGoneAlsoThroughAnInterface) {
  auto dog = std::make_unique<Dog>();
  Ref<Dog> ref = dog.get();
  Ref<Speaker> speaker = dog.get();
  // Speaker has no Tracked base, so the tracked object must be found from the interface at run
  // time.
  Ref<Speaker> fromInterface = static_cast<Speaker*>(dog.get());
  EXPECT_EQ(speaker->Speak(), "wuff");
  EXPECT_TRUE(fromInterface.As<Dog>() == ref);

  dog.reset();
  auto next = std::make_unique<Dog>(); // may take over the slot of the first
  Ref<Dog> other = next.get();
  EXPECT_TRUE(other);
  EXPECT_FALSE(ref);
  EXPECT_FALSE(speaker);
  EXPECT_THROW(speaker->Speak(), NullReference);
  try {
    ref->Speak();
    ADD_FAILURE();
  } catch (const NullReference& error) {
    EXPECT_THAT(error.what(), testing::HasSubstr("Dog: used, but there is none"));
  }
}

TEST(Callback, FallsSilentWithItsOwner) {
  auto dog = std::make_unique<Dog>();
  Callback<int(int)> count(dog.get(), &Dog::Count);
  Callback<int(int)> copy = count;
  EXPECT_EQ(count(3), 3);
  EXPECT_TRUE(copy == count);
  // A copy equals its source, but two callbacks made separately differ, even with the same owner
  // and function.
  EXPECT_FALSE(copy == (Callback<int(int)>(dog.get(), &Dog::Count)));

  // Silences the callbacks made so far, though the dog lives on. Its count stays 3, so a callback
  // made afterwards answers 3 + 1 = 4.
  dog->EndWork();
  EXPECT_EQ(count(1), 0);
  Callback<int(int)> again(dog.get(), &Dog::Count);
  EXPECT_EQ(again(1), 4);
  dog.reset();
  EXPECT_EQ(again(1), 0);
}

TEST(Callback, AFailureIsLoggedAndAnswersTheDefault) {
  LogCapture log;
  Callback<int()> fails([]() -> int { throw std::runtime_error("no such row"); });
  EXPECT_EQ(fails(), 0);
  EXPECT_TRUE(log.Has("no such row"));
}

TEST(Tracked, ThatEndsInsideItsOwnFunctionStaysReadableUntilThatIsOver) {
  struct Suicide : Tracked {
    std::string text = "still here";
    std::unique_ptr<Suicide>* holder = nullptr;
    std::string End() {
      // This destroys the object whose function is running, and text is read only afterwards. It
      // works because the call comes through a Callback; the next call finds no owner and answers
      // an empty string.
      holder->reset();
      return text;
    }
  };
  auto thing = std::make_unique<Suicide>();
  thing->holder = &thing;
  Callback<std::string()> end(thing.get(), &Suicide::End);
  EXPECT_EQ(end(), "still here");
  EXPECT_FALSE(thing);
  EXPECT_EQ(end(), "");
}

TEST(Signal, TellsASnapshotOfItsListeners) {
  Signal<void()> signal;
  std::string heard;
  Dog owner;
  Connection late, second;
  auto hear = [&](auto action) { return Callback<void()>(&owner, action); };

  Connection first = signal.Connect(hear([&] {
    heard += "1";
    // The second listener is cut off before its turn, and the late one is not in the snapshot, so
    // the first round gives "13". In the next round heard is "131" here, so no further listener is
    // added, and "3" and "L" follow.
    second.Disconnect();
    if (heard == "1") late = signal.Connect(hear([&] { heard += "L"; }));
  }));
  second = signal.Connect(hear([&] { heard += "2"; }));
  Connection third = signal.Connect(hear([&] { heard += "3"; }));

  signal.Emit();
  EXPECT_EQ(heard, "13");
  signal.Emit();
  EXPECT_EQ(heard, "1313L");
  owner.EndWork();
  signal.Emit();
  EXPECT_EQ(heard, "1313L");

  Signal<int(int)> asks;
  // A signal with a result gathers the answers in the order of connecting: 5 + 1 = 6, then 5 * 2 =
  // 10.
  Connection a = asks.Connect([](int x) { return x + 1; }), b = asks.Connect([](int x) { return x * 2; });
  EXPECT_THAT(asks.Emit(5), testing::ElementsAre(6, 10));
}

TEST(Signal, MayEndWithItsOwnerWhileItIsEmitted) {
  struct Door : Tracked {
    Signal<void()> opened;
  };
  auto door = std::make_unique<Door>();
  Dog dog;
  int heard = 0;
  Connection first = door->opened.Connect({&dog, [&] {
                                             heard++;
                                             // Ends the signal too while Emit is still going
                                             // through its listeners; the second is called all the
                                             // same, as its owner is the dog and not the door.
                                             door.reset();
                                           }});
  Connection second = door->opened.Connect({&dog, [&] { heard++; }});
  door->opened.Emit();
  EXPECT_FALSE(door);
  EXPECT_EQ(heard, 2);
}

TEST(Value, IsReadBackOnlyAsWhatItIs) {
  struct Row {
    int id;
  };
  Dog dog;
  auto row = std::make_shared<Row>(Row{7});
  auto sharedDog = std::shared_ptr<Dog>(new Dog);

  EXPECT_EQ(Value(5).Get<int>(), 5);
  // Nothing is converted: an int asked for as a float gives the fallback, and so does a bool asked
  // for as an int.
  EXPECT_EQ(Value(5).Get<float>(1.5f), 1.5f);
  EXPECT_EQ(Value(2.5f).Get<float>(), 2.5f);
  EXPECT_EQ(Value("x").Get<std::string>(), "x");
  EXPECT_EQ(Value(true).Get<int>(-1), -1);
  EXPECT_EQ(Value(&dog).GetRef<Speaker>()->Speak(), "wuff");
  EXPECT_EQ(Value(row).GetShared<Row>()->id, 7);
  EXPECT_EQ(Value(row).GetShared<Dog>(), nullptr);
  EXPECT_EQ(Value(sharedDog).GetShared<Speaker>()->Speak(), "wuff");
  EXPECT_EQ(Value(Callback<int(int)>(&dog, &Dog::Count)).Get<Callback<int(int)>>()(2), 2);
  EXPECT_TRUE(Value().IsNull());
  EXPECT_FALSE(Value(&dog).Is<std::string>());
}

TEST(Hold, GivesBackOnceWhenTheLastHolderEnds) {
  int busy = 1;
  {
    Hold hold([&] { busy--; });
    Callback<void()> request(nullptr, [hold] {}); // never called: its end gives back
    // Now the copy inside request is the last holder, so busy falls to 0 only when the block ends.
    hold = Hold();
    EXPECT_EQ(busy, 1);
  }
  EXPECT_EQ(busy, 0);

  LogCapture log;
  // The null reference throws inside the action; the exception ends up in the log and does not
  // reach the caller.
  Hold([] { Ref<Dog>()->Speak(); }).GiveBack();
  EXPECT_TRUE(log.Has("hold: "));
}
