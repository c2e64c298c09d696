#pragma once

#include <gtest/gtest.h>

#include "engine/device/Input.h"
#include "engine/device/ManualClock.h"
#include "engine/device/Screen.h"
#include "engine/objects/MakeTemplate.h"
#include "engine/objects/World.h"
#include "ui/navigation/SystemDialogs.h"
#include "ui/root/UISystemManager.h"

// Notes every hook that runs on it. A test may add to one by `script`.
class NotingPage : public PageBase {
 public:
  static inline std::string notes;
  static inline std::function<void(NotingPage& page, const std::string& hook, PageEvent& ev)> script;

  engine::Task<> OnQueryFinal(PageEvent& ev) override { return Note("QueryFinal", ev); }
  engine::Task<> OnPretreat(PageEvent& ev) override { return Note("Pretreat", ev); }
  engine::Task<> OnInitialize(PageEvent& ev) override { return Note("Initialize", ev); }
  engine::Task<> OnPostProcess(PageEvent& ev) override { return Note("PostProcess", ev); }
  engine::Task<> OnFinalize(PageEvent& ev) override { return Note("Finalize", ev); }
  engine::Task<> OnLeave(PageEvent& ev) override { return Note("Leave", ev); }
  engine::Task<> OnReturn(PageEvent& ev) override { return Note("Return", ev); }
  engine::Task<> OnBeforeFadeIn(PageEvent& ev) override { return Note("BeforeFadeIn", ev); }
  void OnPageStart() override { notes += hierarchyData->name + ".Start "; }
  bool OnEvent(PageEvent& ev) override {
    static_cast<void>(Note("Event:" + ev.name, ev));
    return false;
  }

  COMPONENT(NotingPage, PageBase)

 private:
  engine::Task<> Note(const std::string& hook, PageEvent& ev) {
    const std::string& name = hierarchyData->name;
    notes += name + "." + hook + " ";
    if (script) script(*this, name + "." + hook, ev);
    return {};
  }
};

// Pages that nobody designed: each field of their class has its widget.
class PlainContext : public PageContextBase {
 public:
  void LoadPageTemplates(PageHierarchy::Data&) override {}
  bool IsLoadingPageTemplates(PageHierarchy::Data&) override { return false; }
  engine::SceneObject* GetMainObject(PageHierarchy::Data& data) override {
    const auto draft = engine::MakeTemplate(*engine::ComponentClass::Find(data.pageData->className));
    return &engine::SceneObject::Clone(*draft);
  }
  bool IsNetworkBusy() override { return false; }
};

class PlainPages : public SystemDialogs {
 public:
  std::unique_ptr<PageContextBase> CreateContext(int, const PageSceneContainer::ContextData&) override {
    return std::make_unique<PlainContext>();
  }
  COMPONENT(PlainPages, SystemDialogs)
};

// A page system with the contexts "Main", "Extra" and "System", and pages that a test defines.
struct PageDesk : testing::Test {
  PageDesk() {
    screen.Resize(1136, 640);
    container->contexts = {{"Main", 5}, {"Extra", 7}, {"System", 18}};
    Scene("Town", "Main");
    Scene("Field", "Main");
    Scene("Extra", "Extra");
    Scene("System", "System");
    NotingPage::notes.clear();
    NotingPage::script = nullptr;
    engine::SceneObject::Create("ui").Add<UISystemManager>();
    pages = &engine::SceneObject::Create("pages").Add<PlainPages>();
    pages->Initialize(container);
  }
  ~PageDesk() override { NotingPage::script = nullptr; }

  void Scene(const std::string& name, const std::string& context) {
    container->scenes.push_back({.name = name, .contextName = context});
  }
  PageData& Define(const std::string& scene, PageData page) {
    if (page.className.empty()) page.className = "NotingPage";
    page.guid = {++lastGuid, 1};
    auto& found = *std::ranges::find(container->scenes, scene, &PageSceneData::name);
    return found.pages.emplace_back(std::move(page));
  }

  PageContextBase& Main() { return *pages->contexts[0]; }
  PageContextBase& Context(const char* name) { return *pages->GetContext(name); }

  // Steps frames until nothing changes any more.
  void Settle(int frames = 60) {
    for (int i = 0; i < frames; i++) {
      clock.Pass(1 / 30.0);
      world.Frame();
    }
  }
  void Go(const std::string& page, PageEvent* ev = nullptr) {
    Main().Change(page, ev);
    Settle();
  }
  std::string Notes() { return std::exchange(NotingPage::notes, ""); }
  std::string Stack(const char* context = "Main") {
    std::string names;
    for (auto* data : Context(context).hierarchy.dataList.datas) names += data->name + " ";
    return names;
  }
  std::string History() {
    std::string names;
    for (const std::string& name : Main().history.GetList().datas) names += name + " ";
    return names;
  }

  engine::Screen screen;
  engine::ScopedValue<engine::Screen*> usedScreen{engine::Screen::replacement, &screen};
  engine::Input input;
  engine::ScopedValue<engine::Input*> usedInput{engine::Input::replacement, &input};
  engine::ManualClock clock;
  engine::World world;
  std::shared_ptr<PageSceneContainer> container = std::make_shared<PageSceneContainer>();
  PlainPages* pages;
  int lastGuid = 100;
};
