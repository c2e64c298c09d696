/*
 * Fills one list per tab of the options page, turns clicks and slider moves into changed options,
 * and passes on the outcome when the page closes. OnEvent and OnSliderValueChanged write into the
 * shared GlobalSettings::Option; Apply then stores it and redraws the visible list from it, so the
 * rows keep no values of their own. Initialize must run first, since it notes the quality that
 * Save later compares with. Save applies a changed quality to the scene and sends the notice flags
 * if they differ from the device's record.
 */
#include "pages/home/Option.h"

#include "data/player/DiffResultDataManagerGen.h"
#include "data/utility/Utility.h"
#include "engine/objects/MakeTemplate.h"
#include "engine/objects/World.h"
#include "net/social/SocialsvProtoGen.h"
#include "pages/home/OptionListItems.h"
#include "records/methods/Account.h"
#include "records/player/User.h"
#include "settings/GlobalSettings.h"
#include "settings/OutGameSettings.h"
#include "sound/SoundManagerEx.h"
#include "stage/model/CharaModel.h"
#include "stage/render/InGameQualitySettings.h"
#include "stage/render/RenderManager.h"
#include "stage/scene/StageGroundManager.h"
#include "stage/scene/StageGroundSettings.h"
#include "ui/Widgets.h"
#include "ui/lists/DynamicListEx.h"
#include "ui/widgets/SwitcherGroup.h"

COMPONENT_FIELDS(Option, swt_Tabs, lst_Contents, go_ResetButton)

namespace {

// As many as OptionDisplay has values. Needs reads lst_Contents up to this count, so at least four
// lists must be set, in the order of the enum.
constexpr int32_t displayCount = 4;

// The notices that the device wants, as the server keeps them; the other bits are the server's own.
int32_t GetLocalPushEnableFlag(int32_t flags) {
  const GlobalSettings::Option& option = GlobalSettings::Current().option;
  // Each pass of the loop takes the result of the one before, so the five wishes gather in one
  // number. Bits that are missing here, such as 1, are never named in a call.
  const std::pair<int32_t, bool> wishes[] = {{2, option.systemPushAdmin},
                                             {4, option.systemPushStamina},
                                             {8, option.systemPushOfficeWorkComplete},
                                             {16, option.systemPushRescueSignal},
                                             {32, option.systemPushTowerQuestPoint}};
  for (const auto& [flag, isOn] : wishes) flags = Utility::GetFlags(flags, flag, isOn);
  return flags;
}

// The scene behind the page, as well as the player wants it now.
void ApplyGraphicOption() {
  // The page can also be open with no scene drawn behind it. The isValid questions come before the
  // instance() calls, and a single no leaves everything untouched.
  const bool isStage = RenderManager::isValid() && RenderManager::instance()->renderTex();
  if (!isStage || !InGameQualitySettings::isValid() || !StageGroundManager::isValid()) return;
  InGameQualitySettings::instance()->ApplySetting();
  if (const auto ground = StageGroundManager::instance()->sceneSettings) {
    ground->ApplyPostProcess();
    ground->ApplyShadowLight();
  }
  for (CharaModel* model : engine::World::Current().GetAll<CharaModel>()) model->ApplyOption();
}

std::shared_ptr<proto::UserDeviceInfo> Device() {
  return DiffResultDataManagerGen::Current().user_device();
}

} // namespace

void Option::Needs(engine::TemplateNeeds& needs) {
  needs.List(lst_Contents, displayCount);
  for (int32_t i = 0; i < displayCount; i++) {
    engine::SceneObject& row = *lst_Contents[size_t(i)]->settings.itemTemplate;
    // The template must get the same kind of item that the callback in Set looks for: sliders in
    // the volume list, radio rows in the three others.
    if (Display(i) == Display::Volume) {
      needs.On<OptionSliderListItem>(row);
    } else {
      needs.On<OptionRadioListItem>(row);
    }
  }
}

engine::Task<> Option::OnInitialize(PageEvent&) {
  Initialize();
  return {};
}

void Option::Initialize() {
  // Taken before the player can change anything. Taken later, Save would miss a change of quality
  // and leave the scene as it was.
  initQuality_ = GlobalSettings::Current().option.quality();
  Set();
  ChangeDisplay(Display::InGame);
}

void Option::Set() {
  for (size_t i = 0; i < lst_Contents.size(); i++) {
    const auto tab = Display(i);
    // The tab is captured by value because the callback runs after this loop step is over. A radio
    // row needs it to find its option: left at its default, it would show the rows of InGame in
    // any list.
    lst_Contents[i]->OnCreateItemCallback = {this, [this, tab](DynamicListItemBase& item, int index, int, int) {
                                               if (auto* choice = item.As<OptionRadioListItem>()) {
                                                 choice->display = tab;
                                                 if (choice->swt_RadioGroup)
                                                   choice->swt_RadioGroup->ResetActiveSwitchers();
                                               } else if (auto* volume = item.As<OptionSliderListItem>()) {
                                                 // The place in the list serves as the kind of
                                                 // volume, so rows 0, 1 and 2 must stand in the order
                                                 // that SetVolume expects.
                                                 volume->Initialize(index, {this, &Option::OnSliderValueChanged});
                                               }
                                             }};
    DynamicListEx::Initialize(*lst_Contents[i], GetItemCount(tab));
  }
}

void Option::ChangeDisplay(Display newDisplay) {
  display = newDisplay;
  if (swt_Tabs) swt_Tabs->SetActiveSwitcherIndex(int(display));
  // Lists and tabs share their numbers: with Volume, which is 2, only lst_Contents[2] stays
  // active.
  for (size_t i = 0; i < lst_Contents.size(); i++) lst_Contents[i]->Object().SetActive(Display(i) == display);
  Show(go_ResetButton, display == Display::Volume);
}

// Resets only the tab that is showing; on InGame and Graphic nothing happens. It neither stores
// nor redraws, so the caller has to follow it with Apply, as OnEvent does.
void Option::SetDefault() {
  GlobalSettings& settings = *GlobalSettings::instance();
  GlobalSettings::Option& option = settings.option;
  const GlobalSettings::OptionDefault& usual = settings.optionDefault;
  if (display == Display::System) {
    option.systemVoiceDownload = usual.systemVoiceDownload;
    option.systemVoiceDelete = usual.systemVoiceDelete;
    option.systemPushStamina = usual.systemPushStamina;
    option.systemPushOfficeWorkComplete = usual.systemPushOfficeWorkComplete;
    option.systemNoticeCoopStamina = usual.systemNoticeCoopStamina;
    option.systemPushAdmin = usual.systemPushAdmin;
    option.systemPushRescueSignal = usual.systemPushRescueSignal;
    option.systemPushTowerQuestPoint = usual.systemPushTowerQuestPoint;
  } else if (display == Display::Volume) {
    option.SetVolumeBGM(usual.volumeBGM);
    option.SetVolumeSE(usual.volumeSE);
    option.SetVolumeVoice(usual.volumeVoice);
  }
}

void Option::SetVolume(int32_t kind, int32_t volume) {
  // A volume that arrives while another tab is showing is dropped. A kind other than 0, 1 or 2
  // changes nothing either.
  if (display != Display::Volume) return;
  GlobalSettings::Option& option = GlobalSettings::instance()->option;
  if (kind == 0) option.SetVolumeBGM(volume);
  if (kind == 1) option.SetVolumeSE(volume);
  if (kind == 2) option.SetVolumeVoice(volume);
}

void Option::OnSliderValueChanged(int32_t kind, float value) {
  constexpr int32_t voices = 2;
  // The volume is set before the sample is started, so that the voice is heard after the new value
  // is in place. A sample number of 0 means that there is none to play.
  SetVolume(kind, int32_t(value));
  const int64_t sample = OutGameSettings::Current().uiSettings.optionVoiceVolumeSampleID;
  if (kind == voices && sample != 0 && SoundManagerEx::isValid()) {
    SoundManagerEx::instance()->PlayVoiceChara(sample, SoundManagerEx::PlaySingleOn);
  }
  Apply();
}

void Option::Apply() {
  GlobalSettings::instance()->SaveOption(); // also from here the game can be quit or started anew
  // Only the visible list is redrawn. The display may come straight from the id of an event, hence
  // the bound; a negative one becomes a huge size_t and fails it as well.
  if (size_t(display) < lst_Contents.size()) lst_Contents[size_t(display)]->UpdateAllItem();
}

bool Option::OnEvent(PageEvent& ev) {
  constexpr int32_t idsOfRow = 100;
  // Changing the tab alters no option, so this branch returns before Apply and nothing is stored.
  if (ev.name == "Tab") {
    ChangeDisplay(Display(ev.id));
    return true;
  }
  if (ev.name == "Radio") {
    // The id holds the row and the button together, as OptionRadioListItem::UpdateItem wrote them:
    // 203 is row 2, button 3. This works for fewer than a hundred buttons in a row.
    OptionRadioListItem::Choose(display, ev.id / idsOfRow, ev.id % idsOfRow);
  } else if (ev.name == "Min" || ev.name == "Max") {
    SetVolume(ev.id, ev.name == "Min" ? VOL_MIN : VOL_MAX);
  } else if (ev.name == "[RESET]") {
    SetDefault();
  } else {
    return Page::OnEvent(ev);
  }
  Apply();
  return true;
}

engine::Task<> Option::OnFinalize(PageEvent&) {
  Save();
  return {};
}

void Option::Save() {
  const int32_t quality = GlobalSettings::Current().option.quality();
  // The exchange remembers the new quality while it compares with the old one, so a second Save
  // without another change doesn't set up the scene again.
  if (std::exchange(initQuality_, quality) != quality) ApplyGraphicOption();
  const auto device = Device();
  // Without a device record there are no old flags to start from or to compare with, so nothing is
  // sent.
  if (!device) return;
  proto::UpdPushOptionSendData request;
  request.option.enable_flag = GetLocalPushEnableFlag(device->push_enable_flag);
  // Where the flags come out as they were, the server is spared the request and the page needn't
  // wait.
  if (request.option.enable_flag == device->push_enable_flag) return;
  // The page stays until the server has answered.
  SocialsvProtoGen::Send(
      request, {this, [busy = HoldBusy()](const std::shared_ptr<proto::UpdPushOptionReceiveData>&) {}}, ShowRefusal());
}
