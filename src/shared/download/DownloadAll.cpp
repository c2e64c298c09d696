/*
 * Runs the dialog for fetching everything. SetVoiceDownload is the one way to change the voice
 * choice, so that flag, switcher and total stay in step, and [YES] passes the choice on.
 */
#include "shared/download/DownloadAll.h"

#include "settings/GlobalSettings.h"
#include "ui/text/ZunUIUtility.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/Switcher.h"

COMPONENT_FIELDS(DownloadAll, swt_VoiceDownload, btn_Button1, enableVoiceDefault)

engine::Task<> DownloadAll::OnInitialize(PageEvent& ev) {
  dataSize_ = ev.GetLong(0);
  dataSizeVoice_ = ev.GetLong(1);
  engine::Task<> base = DownloadDialog::OnInitialize(ev);
  // Needs both sizes from above, since it works out the total at once.
  SetVoiceDownload(enableVoiceDefault);
  return base;
}

void DownloadAll::SetVoiceDownload(bool is_on) {
  isVoiceDownload_ = is_on;
  swt_VoiceDownload->SetCurrentIndex(is_on ? 1 : 0);
  UpdateDataSize();
}

void DownloadAll::UpdateDataSize() {
  const int64_t size = dataSize_ + (isVoiceDownload_ ? dataSizeVoice_ : 0);
  SetDataSizeText(txt_DataSize.Get(), size);
  // A total of 0 leaves nothing to accept, though switching the voices on can raise it again.
  ZunUIUtility::ShowButtonDisable(btn_Button1.Get(), size < 1);
  btn_Button1->SetInteractable(size > 0);
}

void DownloadAll::OnQuery(PageEvent& ev) {
  if (ev.name == "SelectVoice") SetVoiceDownload(!isVoiceDownload_);
  if (ev.name != "[YES]") return;
  ev.ints.Add(isVoiceDownload_ ? 1 : 0);
  if (!isVoiceDownload_) return;
  // Voices asked for now must not fall to the option that deletes them.
  GlobalSettings::instance()->option.systemVoiceDelete = false;
  GlobalSettings::instance()->SaveOption();
}
