#pragma once

#include <cstdint>
#include <string>

#include "core/collections/Dictionary.h"
#include "core/objects/ComponentSingleton.h"
#include "engine/tasks/Task.h"

class AssetLoader;

// The lines of one story from a table of its own, for those that are told without a script. Start-up adds it to the
// main object, empty. Effects that the lines name are loaded ahead.
class StoryText : public ComponentSingleton<StoryText> {
 public:
  struct Item {
    int32_t key = 0;
    std::string name; // of who speaks
    int32_t charaid = -1;
    std::string message;
    int64_t voice = 0;
    int32_t facial = -1;
    std::string effect;
  };
  using Done = engine::Callback<void()>;

  // Replaces what was there once the table has come; without one everything stays, and nobody is called.
  engine::Task<> Load(int32_t storyid, const Done& on_complate);
  engine::Task<> Load(int32_t storyid, int32_t scene, const Done& on_complate);
  void ParseStoryText(const std::string& text);
  const Item* Get(int32_t messageId) { return items.Find(messageId); } // null for none

  Kavik::Collections::IntKeyDictionary<Item> items;

  void OnCreated() override;
  COMPONENT(StoryText, ComponentSingleton<StoryText>)

 private:
  engine::Task<> LoadTable(std::string name, Done on_complate);

  engine::Ref<AssetLoader> loader_;
};
