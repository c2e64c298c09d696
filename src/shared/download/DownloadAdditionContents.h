#pragma once

#include "shared/download/DownloadDialog.h"

// Asks before a story or a battle whether to fetch what it needs. Where the player's options leave it open, the player
// chooses about the voices, too. Its [YES] tells whether they come.
class DownloadAdditionContents : public DownloadDialog {
 public:
  // One of three parts is shown.
  engine::Ref<engine::RectTransform> rt_YesVoiceCheck;  // the player is asked about voices
  engine::Ref<engine::RectTransform> rt_NoVoiceCheck;   // voices come without a question
  engine::Ref<engine::RectTransform> rt_StorySkipCheck; // there are none
  engine::Ref<SwitcherGroup> swt_RadioGroup;            // its second one takes the voices
  engine::Ref<Switcher> swt_VoiceDownload;              // remembers the choice
  engine::Ref<engine::Text> txt_DataSize2;
  engine::Ref<engine::Text> txt_DataSize3;
  engine::Ref<ButtonEx> btn_Button3;                           // refuses; a tutorial must go on
  engine::Ref<engine::RectTransform> rt_YesVoiceBottomWarning; // voices are deleted at the next start
  engine::Ref<engine::RectTransform> rt_NoVoiceBottomWarning;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  bool OnEvent(PageEvent& ev) override;
  void OnQuery(PageEvent& ev) override;

 private:
  void AskForVoices();
  void SelectVoices(int index);
  void UpdateDataSize();

  int64_t dataSize_ = 0;
  int64_t dataSizeVoice_ = 0;
  bool isVoiceDownload_ = false;
  bool isConfirmVoice_ = false; // the player is asked
  bool isCheckVoiceDownload_ = false;

  COMPONENT_CLASS(DownloadAdditionContents, DownloadDialog)
};
