#pragma once

#include "shared/download/DownloadDialog.h"

// Asks whether to fetch everything, with the voices of stories or without them. Its [YES] tells which.
class DownloadAll : public DownloadDialog {
 public:
  engine::Ref<Switcher> swt_VoiceDownload;
  engine::Ref<ButtonEx> btn_Button1; // accepts
  bool enableVoiceDefault = false;

  engine::Task<> OnInitialize(PageEvent& ev) override;
  void OnQuery(PageEvent& ev) override;

 private:
  void SetVoiceDownload(bool is_on);
  void UpdateDataSize();

  int64_t dataSize_ = 0;
  int64_t dataSizeVoice_ = 0;
  bool isVoiceDownload_ = false;

  COMPONENT_CLASS(DownloadAll, DownloadDialog)
};
