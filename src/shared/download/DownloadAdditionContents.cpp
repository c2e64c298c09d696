/*
 * Runs the dialog that asks about a download and, if the voice option is Confirm, about voices as
 * well. The event that opens it brings two sizes, from which OnInitialize picks the part to show.
 * Radio events change the choice and the total, and nothing is stored until the [YES] query, which
 * reports the choice and saves it.
 */
#include "shared/download/DownloadAdditionContents.h"

#include "data/player/PlayerPrefsWrapper.h"
#include "engine/ui/graphics/Text.h"
#include "game/tutorials/TutorialManager.h"
#include "settings/GlobalSettings.h"
#include "settings/OutGameSettings.h"
#include "ui/Widgets.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(DownloadAdditionContents, rt_YesVoiceCheck, rt_NoVoiceCheck, rt_StorySkipCheck, swt_RadioGroup,
                 swt_VoiceDownload, txt_DataSize2, txt_DataSize3, btn_Button3, rt_YesVoiceBottomWarning,
                 rt_NoVoiceBottomWarning)

namespace {

constexpr std::string_view radioKey = "DownloadAdditionContents_radio"; // the last choice

bool IsTutorial() {
  return TutorialManager::isValid() && TutorialManager::isTutorial();
}

} // namespace

engine::Task<> DownloadAdditionContents::OnInitialize(PageEvent& ev) {
  using enum SystemVoiceDownloadType;
  dataSize_ = ev.GetLong(0);
  dataSizeVoice_ = ev.GetLong(1);
  const GlobalSettings::Option& options = GlobalSettings::Current().option;
  // At most one of these two flags is set here, and neither when there are no voices to fetch.
  // With 50 bytes of voices, Confirm sets the first and AlwaysDownload the second.
  isConfirmVoice_ = dataSizeVoice_ > 0 && options.systemVoiceDownload == Confirm;
  isVoiceDownload_ = dataSizeVoice_ > 0 && options.systemVoiceDownload == AlwaysDownload;
  // This must come before the total is worked out, as it sets isVoiceDownload_ from the last
  // choice.
  if (isConfirmVoice_) AskForVoices();
  Show(rt_YesVoiceCheck, isConfirmVoice_);
  Show(rt_NoVoiceCheck, !isConfirmVoice_ && isVoiceDownload_);
  Show(rt_StorySkipCheck, !isConfirmVoice_ && !isVoiceDownload_);
  Show(btn_Button3, !IsTutorial());
  Show(rt_YesVoiceBottomWarning, options.systemVoiceDelete);
  Show(rt_NoVoiceBottomWarning, options.systemVoiceDelete);
  engine::Task<> base = DownloadDialog::OnInitialize(ev);
  UpdateDataSize();
  return base;
}

void DownloadAdditionContents::AskForVoices() {
  isCheckVoiceDownload_ = false;
  isVoiceDownload_ = true;
  const int usual = OutGameSettings::Current().uiSettings.downloadDialogVoiceDefaultIndex;
  SelectVoices(PlayerPrefsWrapper::GetInt(radioKey, usual));
}

void DownloadAdditionContents::SelectVoices(int index) {
  swt_RadioGroup->SetActiveSwitcherIndex(index);
  // Read back from the switcher, so that the flag agrees with the position it really took.
  isVoiceDownload_ = swt_RadioGroup->activeSwitcherIndex() == 1;
}

void DownloadAdditionContents::UpdateDataSize() {
  // With 300 for the data and 50 for the voices this gives 350 or 300. The texts of all three
  // parts are filled, whichever is shown.
  const int64_t size = dataSize_ + (isVoiceDownload_ ? dataSizeVoice_ : 0);
  for (const auto& text : {txt_DataSize, txt_DataSize2, txt_DataSize3}) SetDataSizeText(text.Get(), size);
}

bool DownloadAdditionContents::OnEvent(PageEvent& ev) {
  if (ev.name == "Radio") {
    SelectVoices(ev.id);
    UpdateDataSize();
    return true;
  }
  if (ev.name == "VoiceDownload") {
    // This is just a mark until [YES], where it decides whether the option is saved.
    isCheckVoiceDownload_ = !isCheckVoiceDownload_;
    swt_VoiceDownload->SetCurrentIndex(isCheckVoiceDownload_ ? 1 : 0);
    return true;
  }
  // Taken here, so that it doesn't reach the base dialog during a tutorial.
  if (ev.name == "BLOCKER" && IsTutorial()) return true;
  return DownloadDialog::OnEvent(ev);
}

void DownloadAdditionContents::OnQuery(PageEvent& ev) {
  if (ev.name != "[YES]") return;
  // The asker gets 1 or 0 even if the player wasn't asked about voices.
  ev.ints.Add(isVoiceDownload_ ? 1 : 0);
  if (!isConfirmVoice_) return;
  PlayerPrefsWrapper::SetInt(radioKey, swt_RadioGroup->activeSwitcherIndex());
  if (!isCheckVoiceDownload_) return;
  using enum SystemVoiceDownloadType;
  // From now on the option is no longer Confirm, so the next dialog won't ask about voices.
  GlobalSettings::instance()->option.systemVoiceDownload = isVoiceDownload_ ? AlwaysDownload : AlwaysNone;
  GlobalSettings::instance()->SaveOption();
}
