/*
 * Follows event data from its written form to the values that code asks for. The first test packs
 * a text asset and a settings asset into a bundle, opens it, loads the data and checks what
 * Initialize made of names, layers and times. The second one works on a bare EventInfo and checks
 * what its getters answer for parameters that are missing.
 */
#include <gtest/gtest.h>

#include "assets/files/AssetBundle.h"
#include "assets/files/AssetBundleWriter.h"
#include "core/events/AnimEventData.h"
#include "core/events/ProceduralEventFormatBase.h"
#include "stage/objects/ProceduralEventFormat.h"

namespace {

using EventInfo = ProceduralEventData::EventInfo;

TEST(ProceduralEventData, IsReadFromItsText) {
  ProceduralEventFormat::InitializeID();
  AssetBundleWriter writer;
  writer.Add(AssetType::Text, "effect", "a template");
  // The first line names the type and the rest is JSON. The object hit refers to the text asset
  // added above, so both have to be in the same bundle.
  writer.Add(AssetType::Settings, "anim_event", R"(AnimEventData
{"objectDatas": [{"name": "hit", "obj": "effect"}],
 "stateInfos": [
  {"name": "atk_atk", "eventInfos": [
    {"name": "PLAY_EFFECT_OBJ", "time": -3.4028235e38, "stringParams": ["hit"]},
    {"name": "MOVE_END", "time": 3.4028235e38, "loop": 2, "intParams": [1, 0], "floatParams": [0.5], "tagFlag": 3},
    {"name": "move_end"}, {}]},
  {"name": "Face.smile"}, {}],
 "clipInfos": [{"name": "wave"}]})");
  const auto bundle = AssetBundle::Open("off/one/events", SharedBytes(writer.Write()));
  const auto data = bundle->Load<AnimEventData>("anim_event");
  ASSERT_TRUE(data);
  EXPECT_EQ(data->Name(), "anim_event");
  data->Initialize();

  const auto& states = data->stateInfos;
  ASSERT_EQ(states.size(), 3u);
  // A name with a dot is split into layer and state, so Face.smile has the hash of smile. Without
  // a dot the layer is the base layer, and an entry without a name keeps 0 for both.
  EXPECT_EQ(states[0].nameHash, AnimEventData::StateInfo::GetHashCode("atk_atk"));
  EXPECT_EQ(states[0].layerHash, AnimEventData::baseLayerHash());
  EXPECT_EQ(states[1].nameHash, AnimEventData::StateInfo::GetHashCode("smile"));
  EXPECT_NE(states[1].layerHash, AnimEventData::baseLayerHash());
  EXPECT_EQ(states[2].nameHash, 0);
  EXPECT_EQ(states[2].layerHash, 0);
  EXPECT_NE(data->clipInfos.at(0).nameHash, 0);

  const auto& events = states[0].eventInfos;
  ASSERT_EQ(events.size(), 4u);
  // The lowest and the highest float in the text mark the first and the last frame and must come
  // through the decimal notation unchanged.
  EXPECT_EQ(events[0].time, ProceduralEventData::firstFrameTime);
  EXPECT_EQ(events[1].time, ProceduralEventData::lastFrameTime);
  EXPECT_EQ(events[0].enumValue, int(ProceduralEventFormat::ID::PLAY_EFFECT_OBJ));
  EXPECT_EQ(events[1].enumValue, 9);
  EXPECT_EQ(events[2].enumValue, -1); // names are matched exactly
  EXPECT_EQ(events[3].enumValue, -1);
  // Goes through two names: the string parameter hit finds the entry in objectDatas, and that
  // leads to the asset called effect.
  ASSERT_TRUE(events[0].GetObjectParamSafe(0, *data));
  EXPECT_EQ(events[0].GetObjectParamSafe(0, *data)->Name(), "effect");
  EXPECT_EQ(events[0].GetObjectParamSafe(1, *data), nullptr);
  EXPECT_EQ(int(ProceduralEventFormat::ID::SYNC_POSITION_SPX_SPXOUT), 80);
}

TEST(ProceduralEventData, ParametersThatArentThereHaveADefault) {
  EventInfo event;
  event.intParams = {2, 0};
  event.floatParams = {1.5f};
  event.stringParams = {"text"};
  // Booleans are read from the int parameters, where whatever isn't 0 is true. The default counts
  // only when the index lies outside, so the stored 0 at index 1 wins over the true passed with
  // it.
  EXPECT_TRUE(event.GetBoolParamSafe(0));
  EXPECT_FALSE(event.GetBoolParamSafe(1, true));
  EXPECT_TRUE(event.GetBoolParamSafe(2, true));
  EXPECT_EQ(event.GetIntParamSafe(-1), 0);
  EXPECT_EQ(event.GetFloatParamSafe(0), 1.5f);
  EXPECT_EQ(event.GetFloatParamSafe(3, 7), 7);
  EXPECT_EQ(event.GetStringParamSafe(0), "text");
  EXPECT_EQ(event.GetStringParamSafe(1), "");
  EXPECT_TRUE(event.IsValidParam<bool>(1));
  // Objects are looked up by way of a string parameter, so the one string makes index 0 valid. For
  // double there is no list to look in.
  EXPECT_TRUE(event.IsValidParam<engine::Object>(0));
  EXPECT_FALSE(event.IsValidParam<double>(0));

  EventInfo other;
  other.name = "other";
  other.floatParams = {9};
  // Takes over only what the other one has filled: its floats replace 1.5, while its empty int
  // list leaves 2 and 0 in place.
  event.Copy(other);
  EXPECT_EQ(event.name, "other");
  EXPECT_EQ(event.floatParams, std::vector<float>{9});
  EXPECT_EQ(event.intParams.size(), 2u); // the other has none
}

} // namespace
