#pragma once

#include "ui/navigation/PageContextBase.h"

// One layer of the game's pages. It loads their templates, waits for what they load, carries out the commands of their
// definitions, and keeps what surrounds them in step.
class PageContext : public PageContextBase {
 public:
  int lastBGMCommand_ID = 0; // the music that a page asked for; home chooses its own by it
  float lastBGMCommand_Volume = 0;
  int32_t transitionType = 0; // of the next cover: see Transitions

  // The name to load in place of that one, as the version of the application wants it.
  static std::string PageTemplatesConvertName(const std::string& name);

  bool IsNormal() const { return name == "Normal"; }
  void CallFadeIn() { FadeIn(); }
  engine::Task<> CallDoClearMemory() { return DoClearMemory(); }

  void LoadPageTemplates(PageHierarchy::Data& hierarchy_data) override;
  bool IsLoadingPageTemplates(PageHierarchy::Data& hierarchy_data) override;
  engine::SceneObject* GetMainObject(PageHierarchy::Data& hierarchy_data) override;
  bool IsNetworkBusy() override { return false; }
  int32_t TakeFadeType() override { return std::exchange(transitionType, 0); }
  bool IsLoadingBusy() override;
  // Clears `waitLoadingNext_` when it first answers false.
  bool isWait() override;
  bool isSystemContextActive() override;
  bool IsLowMemoryDevice() override;

  void OnBeforeChangeCancel(PageHierarchy::Data* now_page, int next_page_index, const PageData* next_page_data,
                            const PageSceneData* next_scene_data) override;
  void OnChangeCancel() override;
  void OnNewWay() override;
  void OnSceneChange(std::unique_ptr<PageSceneBase>& new_scene) override;
  void OnBeforeFadeOut(PageHierarchy::Data* prev_page, const PageSceneData* new_scene_data,
                       const PageData* new_page_data) override;
  void OnAfterFadeOut(bool is_scene_change, bool is_fade_out_now) override;
  void OnPageInitialize(PageHierarchy::Data& new_page) override;
  void OnBeforeClearMemory(bool is_memory_cleared, bool is_scene_change, bool is_fade_out_now,
                           PageHierarchy::Data* new_page) override;
  void OnAfterClearMemory(bool is_memory_cleared, bool is_scene_change, bool is_fade_out_now,
                          PageHierarchy::Data* new_page) override;
  void OnPagePretreat(PageHierarchy::Data&) override { waitLoadingNext_ = true; }
  void OnChangeEnd() override;
  engine::Task<> DoClearMemory() override;
  engine::Task<> DoClearMemoryLight() override;
  engine::Task<> OnClearMemory() override;

  static void ClearEffects(); // all but the ripple where the screen is touched

  // For the music commands.
  void DoBGMCommand(int32_t bgm_id, float volume, const PageData* target_page);

 private:
  void TrimHistory();

  bool waitLoadingNext_ = false;
  bool isDownloadCompletePage_ = false;
};
