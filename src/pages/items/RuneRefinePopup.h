#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "ui/navigation/Page.h"

class RuneRefineChoose;
class RuneRefineExecute;
class RuneRefineResult;
struct RuneData;

// Refines a rune: the player pays for some results, looks at them, and takes one or none. The server keeps them until
// then, so that home can lead back here by "ToRuneRefineSelect" after an interruption.
class RuneRefinePopup : public Page {
 public:
  enum class State : int32_t { Execute = 1, Choose, Result, NoChosse };

  engine::Ref<engine::Text> txt_Title;
  engine::Ref<RuneRefineExecute> cmp_RuneRefineExecute;
  engine::Ref<RuneRefineChoose> cmp_RuneRefineChoose;
  engine::Ref<RuneRefineResult> cmp_RuneRefineResult;
  engine::Ref<ButtonEx> btn_Ok;
  engine::Ref<engine::SceneObject> go_OkDisable;
  engine::Ref<engine::Text> txt_Ok;
  engine::Ref<engine::Text> txt_Cancel;
  engine::Ref<engine::SceneObject> go_Blocker;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  engine::Task<> OnReturn(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  BackKey OnBackKey() override { return BackKey::Back; }

  COMPONENT_CLASS(RuneRefinePopup, Page)

 private:
  void SetState(State state);
  bool Confirm();
  bool GoBack(PageEvent& ev);
  void Refine();
  void Decide();
  void Send(const auto& request, auto onSuccess);

  State state_ = State::Execute;
  std::shared_ptr<RuneData> rune_;
  bool isDecided_ = false;
};
