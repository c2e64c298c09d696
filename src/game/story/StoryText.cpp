/*
 * Fetches a story's lines from a CSV table and keeps them in items by number. Both forms of Load
 * build the table's name and pass it to LoadTable, whose loader is there once OnCreated has run.
 * The text is parsed when it comes, before on_complate is called, and the task ends after the
 * loader's wait.
 */
#include "game/story/StoryText.h"

#include "assets/load/AssetLoader.h"
#include "assets/load/TextLoads.h"
#include "engine/text/Format.h"
#include "engine/text/Numbers.h"
#include "stage/effect/EffectManager.h"

void StoryText::OnCreated() {
  loader_ = &Object().Add<AssetLoader>();
  ComponentSingleton::OnCreated();
}

engine::Task<> StoryText::Load(int32_t storyid, const Done& on_complate) {
  // Story 1234567 gives story_text_001234567.
  return LoadTable(engine::Format("story_text_{0:D9}", storyid), on_complate);
}

engine::Task<> StoryText::Load(int32_t storyid, int32_t scene, const Done& on_complate) {
  return LoadTable(engine::Format("story_text_{0:D9}_{1:D2}", storyid, scene), on_complate);
}

// Takes its parameters by value, since a coroutine that waits can outlive what its caller passed
// by reference.
engine::Task<> StoryText::LoadTable(std::string name, Done on_complate) {
  LoadSupportUtility::LoadCsv(*loader_, "story_text", name, {this, [this, on_complate](const TextAsset* text) {
                                                               if (!text) return;
                                                               ParseStoryText(std::string(text->text()));
                                                               on_complate();
                                                             }});
  co_await loader_->Wait();
}

// A line whose first field is no number is a heading. Of two with one key the first counts.
void StoryText::ParseStoryText(const std::string& text) {
  items.Clear();
  CsvReader csv(text);
  do {
    std::string key;
    csv.Read(key);
    const auto number = engine::ParseInt(key);
    if (!number) continue;
    Item item{.key = *number};
    csv.Pop(item.name);
    csv.Pop(item.charaid, -1);
    csv.Pop(item.message);
    csv.Pop(item.voice);
    csv.Pop(item.facial, -1);
    csv.Pop(item.effect);
    // Tables can be parsed without an EffectManager; then nothing is loaded ahead.
    if (!item.effect.empty() && EffectManager::isValid()) EffectManager::instance()->LoadAhead(item.effect);
    items.Add(item.key, item);
  } while (csv.NextLine());
}
