/*
 * Feeds time to TweenEvent and counts how often its handler is called, then checks how parameters
 * are read and how a sender plays sounds. The counting test calls Update directly. The sound test
 * goes through a TweenEventSender in a world, with Loudspeaker as the sound manager that writes
 * down what it is told to play.
 */
#include "engine/objects/Asset.h"
#include "engine/objects/World.h"
#include "sound/SoundManagerBase.h"
#include "ui/tweens/TweenEventSender.h"

using engine::SceneObject;
using AnimType = TweenEvent::AnimType;

namespace {

struct Counter : engine::Tracked, TweenEvent::IHandler {
  void OnTweenEvent(TweenEvent&) override { count++; }
  int count = 0;
};

class Loudspeaker : public SoundManagerBase {
 public:
  void OneShot(engine::Object* clip, float volume) override { played += clip->Name() + " " + std::to_string(volume); }
  std::string played;
  COMPONENT(Loudspeaker, SoundManagerBase)
};

} // namespace

TEST(TweenEvent, HappensOnceAPassAndOnceEachWay) {
  // Loops return to loopTime, not to 0: "up and down" climbs to 1 and after 1.8 s is back at 0.2,
  // having met 0.5 twice. One step of 2.6 s meets 0.5, 1.5 and 2.5.
  const struct {
    const char* what;
    AnimType animType;
    float eventTime, loopTime, totalTime;
    std::vector<float> steps;
    int count;
    float nowTime;
  } cases[] = {
      {"once", AnimType::Once, 0.3f, 0, 0, {0.25f, 0.25f, 0.25f}, 1, 0.5f},
      {"at the start", AnimType::Once, 0, 0, 0, {0}, 1, 0},
      {"each pass of a long step", AnimType::Loop, 0.5f, 0, 1, {2.6f}, 3, 0.6f},
      {"up and down", AnimType::PingPong, 0.5f, 0.2f, 1, {0.6f, 0.6f, 0.6f}, 2, 0.2f},
      {"beyond the pass", AnimType::Loop, 2, 0, 1, {1.5f, 1.5f, 1.5f}, 1, 3},
      {"turning after the end", AnimType::PingPong, 0.5f, 1, 1, {5, 5}, 1, 5},
      {"hardly any pass", AnimType::Loop, 0, 0, 1e-9f, {1}, 100, 0},
  };
  for (const auto& [what, animType, eventTime, loopTime, totalTime, steps, count, nowTime] : cases) {
    Counter counter;
    TweenEvent event(true, true, nullptr, eventTime);
    event.animType = animType;
    event.loopTime = loopTime;
    event.totalTime = totalTime;
    event.data.handler = &counter;
    for (const float step : steps) event.Update(step);
    EXPECT_EQ(counter.count, count) << what;
    EXPECT_NEAR(event.nowTime, nowTime, 1e-5f) << what;
  }
}

TEST(TweenEvent, ReadsItsParameters) {
  TweenEvent::Data data;
  data.strings = {"7", "80", "x", "3"};
  // The first string is the name, so even a "7" there gives the fallback, as do words and places
  // past the end.
  EXPECT_EQ(data.GetInt(0, -1), -1); // its name
  EXPECT_EQ(data.GetInt(1), 80);
  EXPECT_EQ(data.GetInt(2, -1), -1);
  EXPECT_EQ(data.GetInt(4, -1), -1);
  EXPECT_EQ(data.GetObject(0), nullptr);
  EXPECT_EQ(data.GetObject(-1), nullptr);
}

TEST(TweenEvent, PlaysSounds) {
  engine::World world;
  TweenEvent::Initialize();
  auto& sounds = SceneObject::Create("sounds").Add<Loudspeaker>();
  engine::Asset bell;
  bell.SetName("bell");

  auto& sender = SceneObject::Create("clock").Add<TweenEventSender>();
  sender.resetOnDisable = false;
  TweenEvent ring(true);
  ring.data.strings = {"OneShotSE", "50"};
  ring.data.objects = {&bell};
  TweenEvent loop(true);
  // This one brings no object, and it adds nothing to what was played.
  loop.data.strings = {"PlayLoopSE", "50", "1"};
  sender.tweenEvents.events = {ring, loop};
  world.Frame();
  EXPECT_EQ(sounds.played, "bell 0.500000");
  EXPECT_FALSE(sender.IsEnabled()); // there is nothing left to play
  sender.PlayEvents();
  world.Frame();
  // The second frame shows that an event sounds once for each PlayEvents.
  world.Frame();
  EXPECT_EQ(sounds.played, "bell 0.500000bell 0.500000");
}
