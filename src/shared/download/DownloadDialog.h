#pragma once

#include "ui/navigation/Page.h"

// Asks whether to fetch so much data.
class DownloadDialog : public Page {
 public:
  engine::Ref<engine::Text> txt_DataSize;

  engine::Task<> OnInitialize(PageEvent& ev) override;

 protected:
  // In megabytes; nothing without a text. What is there never shows as 0.
  static void SetDataSizeText(engine::Text* ui_text, int64_t data_size);

 private:
  COMPONENT_CLASS(DownloadDialog, Page)
};
