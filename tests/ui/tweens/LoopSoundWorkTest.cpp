/*
 * Hands timed events to LoopSoundWork and checks, by the manager's list and the recorded sound,
 * that a loop starts once and stops. A name it does not know must return false.
 */
#include <gtest/gtest.h>

#include "tests/sound/SoundStage.h"
#include "ui/tweens/LoopSoundWork.h"
#include "ui/tweens/TweenEvent.h"

TEST(LoopSoundWork, TimedEventsStartAndStopLoops) {
  SoundStage stage;
  TextAsset loop = Bank(440, 1, true);
  TweenEvent::handler = std::make_unique<TweenEvent::BasicHandler>();
  LoopSoundWork work;
  TweenEvent event;
  event.data.strings = {"PlayLoopSE", "50", "0"};
  event.data.objects = {&loop};
  EXPECT_TRUE(work.OnTweenEvent(event));
  // A second start of the same loop is accepted but must not add another sound.
  EXPECT_TRUE(work.OnTweenEvent(event));
  stage.Pass(1.5);
  EXPECT_EQ(stage.manager->playSound.size(), 1);
  EXPECT_NEAR(stage.heard.Strength(440, 1.2, 1.5), 0.25, 0.03);
  event.data.strings = {"StopLoopSE"};
  EXPECT_TRUE(work.OnTweenEvent(event));
  stage.Pass(0.1);
  EXPECT_EQ(stage.manager->playSound.size(), 0);
  event.data.strings = {"Shine"};
  EXPECT_FALSE(work.OnTweenEvent(event));
  // The handler is static and would outlive this test.
  TweenEvent::handler.reset();
}
