#pragma once

#include <algorithm>
#include <string>

#include "engine/device/Screen.h"
#include "shared/dialogs/PageScreens.h"
#include "tests/data/player/PlayerDataTest.h"
#include "ui/navigation/Page.h"
#include "ui/navigation/PageManager.h"
#include "ui/root/UIManager.h"

// A page without anything on it, for all that a test opens.
class BlankPage : public Page {
  COMPONENT(BlankPage, Page)
};

// A player who has logged in, and the game's own page system with the pages that a test names.
struct GameDesk : PlayerDataTest {
  explicit GameDesk(std::initializer_list<const char*> mainPages) {
    screen.Resize(1136, 640);
    container->contexts = {{"Normal", 5},    {"Header", 6},     {"Skit", 10},
                           {"Download", 20}, {"SystemTop", 22}, {"System", 18}};
    container->scenes = {{.name = "Main", .contextName = "Normal"},
                         {.name = "System", .contextName = "System"},
                         {.name = "Download", .contextName = "Download"}};
    for (const char* name : mainPages) Define("Main", {.name = name, .className = "BlankPage"});
    for (const char* name :
         {"SystemMessage", "SystemYesNo", "SystemEditButtonMessage", "SystemMessageBelt", "SystemScrollMessage"}) {
      Define("System", {.name = name, .className = "BlankPage"});
    }
    engine::SceneObject& ui = engine::SceneObject::Create("ui");
    ui.Add<UIManager>();
    pages = &ui.Add<PageManager>();
    pages->Initialize(container, nullptr);
    PageScreens::Attach(*pages);
  }

  PageData& Define(std::string_view scene, PageData page) {
    page.guid = {++lastGuid_, 1};
    return std::ranges::find(container->scenes, scene, &PageSceneData::name)->pages.emplace_back(std::move(page));
  }
  void Settle(int frames = 40) {
    for (int i = 0; i < frames; i++) {
      clock.Pass(1 / 30.0);
      world.Frame();
    }
  }
  // The names of a context's pages, the top one last.
  std::string Open(PageContextBase* context) const {
    std::string names;
    for (const auto* data : context->hierarchy.dataList.datas) names += (names.empty() ? "" : " ") + data->name;
    return names;
  }
  std::string Main() const { return Open(pages->mainContext); }
  std::string System() const { return Open(pages->systemContext); }
  // Answers the dialog that is open.
  void Close(std::string_view event) {
    pages->systemContext->SendEvent(event);
    Settle();
  }

  engine::Screen screen;
  engine::ScopedValue<engine::Screen*> usedScreen{engine::Screen::replacement, &screen};
  PageManager* pages;
  std::shared_ptr<PageSceneContainer> container = std::make_shared<PageSceneContainer>(); // a test may change its pages

 private:
  int lastGuid_ = 100;
};
