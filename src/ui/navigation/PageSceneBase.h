#pragma once

#include <cstdint>
#include <memory>
#include <string_view>

#include "engine/tasks/Task.h"
#include "ui/navigation/PageEvent.h"

class PageContextBase;
struct PageSceneData;

// What pages of one scene share: made when a context comes to the scene, ended when it leaves. A hook that returns a
// task holds up the page change until that task has ended.
class PageSceneBase : public engine::Tracked {
 public:
  const PageSceneData* pageSceneData = nullptr;
  PageContextBase* context = nullptr;
  PageEvent::Var initEvent; // of the change that came here

  virtual void OnCreate() {}
  virtual void OnDelete() {}
  virtual engine::Task<> OnQueryFinal(PageEvent&) { return {}; } // may still cancel the change
  virtual engine::Task<> OnPretreat(PageEvent&) { return {}; }
  virtual engine::Task<> OnInitialize(PageEvent&) { return {}; }
  virtual engine::Task<> OnStartScene(PageEvent&) { return {}; }
  virtual engine::Task<> OnPostProcess(PageEvent&) { return {}; }
  virtual engine::Task<> OnFinalize(PageEvent&) { return {}; }
  // True when the event is consumed: the page doesn't hear of it.
  virtual bool OnEvent(PageEvent&) { return false; }
  virtual void OnQuery(PageEvent&) {}

  bool isBusy() const { return busyCount_ > 0; }
  void Busy();
  void Unbusy();
  void CancelTransition();

  void _Initialize(PageEvent& ev, const PageSceneData& scene_data, PageContextBase& page_context);
  void _Finalize();

  // Null when no class has that name.
  static std::unique_ptr<PageSceneBase> Create(std::string_view className);

 private:
  friend class PageSceneClass;
  int32_t busyCount_ = 0;
};

// Names a class that page scenes may ask for; stands in its .cpp file:
//   const PageSceneClass registered("BattleScene", [] { return std::make_unique<BattleScene>(); });
class PageSceneClass {
 public:
  using Make = std::unique_ptr<PageSceneBase> (*)();
  PageSceneClass(std::string_view name, Make make);
};
