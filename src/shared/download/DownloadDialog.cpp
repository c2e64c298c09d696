/*
 * Fills the size text of a download question from the first long of the event that opens the page.
 */
#include "shared/download/DownloadDialog.h"

#include <algorithm>

#include "engine/ui/graphics/Text.h"

COMPONENT_FIELDS(DownloadDialog, txt_DataSize)

engine::Task<> DownloadDialog::OnInitialize(PageEvent& ev) {
  SetDataSizeText(txt_DataSize.Get(), ev.GetLong(0));
  return {};
}

void DownloadDialog::SetDataSizeText(engine::Text* ui_text, int64_t data_size) {
  if (!ui_text) return;
  const float size = float(data_size) / (1 << 20);
  // 10240 bytes are about 0.01 MB and show as 0.1, while 0 stays 0.
  ui_text->SetText(engine::Format("( {0:0.#} MB )", data_size > 0 ? std::max(size, 0.1f) : size));
}
