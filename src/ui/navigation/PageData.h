#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/text/Int4.h"
#include "engine/objects/Asset.h"
#include "ui/navigation/CommandData.h"

// One page as designers define it: how it opens, what it loads, which event leads where. Its sources stand in
// content/pages.
struct PageData {
  struct TemplateData {
    std::string name; // the path of an object template; pages ask for it by what stands behind the last "/"

    DESCRIBE(TemplateData, name)
  };
  struct TransitionData {
    std::string eventName;
    Int4 nextPage; // its guid, or a small number for a special name: see PageSystemManager::specialNames
    std::vector<CommandData> commands;

    DESCRIBE(TransitionData, eventName, nextPage, commands)
  };
  struct StringData {
    std::string key;
    std::string text;

    DESCRIBE(StringData, key, text)
  };

  Int4 guid;
  std::string name;
  std::string className; // of its component; empty for that of its name
  bool entrance = false; // with ignoreSceneChange: opened from another page scene it doesn't change the scene
  bool backPoint = false;
  bool clearHistory = false;
  bool resetMemory = false;
  bool fadeOut = false;
  bool keepFadeOut = false;
  bool popup = false; // opens above the current page
  bool modalOrModeless = false;
  bool noHistory = false;
  bool alwaysDestroy = false; // removed when another page opens above it
  bool ignoreSceneChange = false;
  bool resetMemoryLight = false;
  bool resetMemoryOnLow = false;
  std::vector<CommandData> commands;
  std::vector<TemplateData> templates; // the first one is the page itself
  std::vector<TransitionData> transitions;
  std::vector<StringData> strings;

  // Null when there is none.
  const TransitionData* FindTransition(std::string_view event_name) const;
  const std::string* FindString(std::string_view key) const;
  const CommandData* FindCommand(std::string_view command) const { return CommandData::Find(commands, command); }

  DESCRIBE(PageData, guid, name, className, entrance, backPoint, clearHistory, resetMemory, fadeOut, keepFadeOut, popup,
           modalOrModeless, noHistory, alwaysDestroy, ignoreSceneChange, resetMemoryLight, resetMemoryOnLow, commands,
           templates, transitions, strings)
};

// Pages that belong together: they share a context, and an object with logic where the scene names a class.
struct PageSceneData {
  std::string name;
  std::string contextName;
  std::string className;
  std::vector<CommandData> commands;
  std::vector<PageData> pages;

  int contextID() const; // -1 when there is no such context
  const CommandData* FindCommand(std::string_view command) const { return CommandData::Find(commands, command); }

  DESCRIBE(PageSceneData, name, contextName, className, commands, pages)
};

// All contexts and page scenes of the game. Pages in the stack point into it, so it never changes once it is loaded.
class PageSceneContainer : public engine::Asset {
 public:
  struct ContextData {
    std::string name;
    int32_t uiSortID = 0;

    DESCRIBE(ContextData, name, uiSortID)
  };

  std::vector<ContextData> contexts; // in the order in which they are made
  std::vector<PageSceneData> scenes;

  // These give null when there is none.
  const PageSceneData* FindScene(std::string_view scene_name) const;
  const PageData* FindPage(std::string_view page_name, const PageSceneData*& scene_data) const;
  const PageData* FindPage(std::string_view page_name) const;
  const PageData* FindPage(const Int4& guid, const PageSceneData*& scene_data) const;
  const PageData* FindPage(const Int4& guid) const;

  DESCRIBE(PageSceneContainer, contexts, scenes)

 private:
  template <class Key>
  const PageData* Find(const Key& key, Key PageData::*field, const PageSceneData*& scene_data) const;
};
