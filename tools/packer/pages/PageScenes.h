#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/ComponentClass.h"
#include "tools/packer/texts/ContentTexts.h"

// Which pages there are, and where their events lead. Files ".scenes.txt":
//   context Normal 5                      a context and the place of its canvases, in the order in which they are made
//   scene Home in Normal                  what follows belongs to it; a scene may go on in other files
//     + Create Header                     a command of what stands above, with its arguments
//     page HomeTop class=Home backPoint   page, popup or system (a dialog above all); then flags, or noWayBack
//       brings Badge                      a further template
//       ToMission -> MissionTop FadeOut   events, the page that they lead to, flags of the change
struct PageScenes {
  struct Command {
    std::string name;
    std::vector<std::string> args;
  };
  struct Route {
    std::vector<std::string> events;
    std::string target;
    std::vector<std::string> flags; // "FadeOut", "KeepFadeOut=0"
    std::string place;
  };
  struct Page {
    std::string name, className;
    std::vector<std::string> flags; // that are set
    std::vector<Command> commands;
    std::vector<std::string> templates;
    std::vector<Route> routes;
    std::string place;
    bool hasText = false;
    bool needsWayBack = true; // popups have one, and the code of some pages leads on

    // Null while the game has none for it.
    const engine::ComponentClass* FindOwnClass() const;
    // Until then a plain page shows its text.
    const engine::ComponentClass* FindClass() const;
  };
  struct Scene {
    std::string name, context;
    std::vector<Command> commands;
    std::vector<Page> pages;
  };
  struct Context {
    std::string name;
    int sortId = 0;
  };

  explicit PageScenes(const ContentTexts& texts);

  const Page* FindPage(std::string_view name) const;

  std::vector<Context> contexts;
  std::vector<Scene> scenes;
  std::vector<std::string> complaints;

 private:
  void ReadFile(const ContentTexts::File& file);
  void ReadTop(TextLine& line);
  void ReadPage(TextLine& line);
  void ReadBelowPage(TextLine& line);

  size_t scene_ = 0;                                       // that is being read, from 1 on
  std::map<std::string, std::string, std::less<>> places_; // of the pages
};
