#include "app/debug/PlayingPanels.h"

#include "app/debug/GUIScreenSizeFitter.h"
#include "engine/text/Format.h"
#include "sound/drav/DravInstrument.h"

using DRAV::DRAV_SOUND_STATE;
using engine::Format;

COMPONENT_FIELDS(DravSoundGUIController, UIPosition)
COMPONENT_FIELDS(DravMusicGUIController)
COMPONENT_FIELDS(DravInstrumentGUIController)

// A sound

void DravSoundGUIController::OnFirstFrame() {
  sound_ = Object().Get<DravSound>();
}

engine::Vector2 DravSoundGUIController::Corner() const {
  return trunc(UIPosition);
}

void DravSoundGUIController::DrawStopButtons(PanelControls& controls) {
  const auto [x, y] = std::pair(Corner().x + UI_MARGIN, Corner().y + 28);
  constexpr float step = UI_WIDTH + UI_MARGIN;
  if (controls.Button({x, y, UI_WIDTH, UI_HEIGHT}, "Stop")) sound_->Stop();
  if (controls.Button({x + step, y, UI_WIDTH, UI_HEIGHT}, "Suspend")) sound_->Suspend();
  if (controls.Button({x + 2 * step, y, UI_WIDTH, UI_HEIGHT}, "Resume")) sound_->Resume();
}

bool DravSoundGUIController::DrawValue(PanelControls& controls, float top, const char* label, float& value,
                                       float least) {
  const engine::Vector2 corner = Corner();
  const bool isMoved = controls.HorizontalSlider(
      {corner.x + UI_MARGIN + UI_WIDTH, corner.y + top + 4, SLIDER_WIDTH, UI_HEIGHT}, value, least, 1);
  controls.Label({corner.x + UI_MARGIN, corner.y + top, UI_WIDTH, UI_HEIGHT}, Format("{0}{1:F2}", label, value));
  return isMoved;
}

void DravSoundGUIController::OnDrawControls(PanelControls& controls) {
  if (!sound_) return;
  GUIScreenSizeFitter::BeginGUI();
  const engine::Vector2 corner = Corner();
  controls.Box({corner.x, corner.y, BOX_SIZE.x, BOX_SIZE.y}, sound_->AssetName());
  if (sound_->State() == DRAV_SOUND_STATE::INVALID) {
    if (controls.Button({corner.x + UI_MARGIN, corner.y + 28, UI_WIDTH, UI_HEIGHT}, "Play")) {
      volume_ = pitch_ = 1;
      pan_ = zeroone_[0] = zeroone_[1] = 0;
      sound_->SetSwitchValue(switchValue_);
      sound_->Play();
    }
    controls.Label({corner.x + UI_MARGIN, corner.y + 68, UI_WIDTH, UI_HEIGHT},
                   Format("  Switch | {0:F2}", switchValue_));
    if (controls.HorizontalSlider({corner.x + 112, corner.y + 72, SLIDER_WIDTH, UI_HEIGHT}, switchValue_, 0, 1)) {
      sound_->SetSwitchValue(switchValue_);
    }
  } else {
    DrawStopButtons(controls);
    if (DrawValue(controls, 68, " Volume | ", volume_)) sound_->SetVolume(volume_);
    if (DrawValue(controls, 108, "    Pitch | ", pitch_)) sound_->SetPitch(pitch_);
    if (DrawValue(controls, 148, "    Pan | ", pan_, -1)) sound_->SetPanning(pan_);
    if (DrawValue(controls, 188, "Zeroone | ", zeroone_[0])) sound_->SetZeroone(0, zeroone_[0]);
    if (DrawValue(controls, 228, "Zeroone | ", zeroone_[1])) sound_->SetZeroone(1, zeroone_[1]);
    controls.Label({corner.x + UI_MARGIN, corner.y + 268, LONG_TEXT_UI_WIDTH, UI_HEIGHT},
                   Format("ElapsedTime {0:F2} / PlayLength {1:F2} / SourceVolume {2:F2}", sound_->ElapsedTime(),
                          sound_->PlayLength(), sound_->NowSourceVolume()));
  }
  GUIScreenSizeFitter::EndGUI();
}

// Music

void DravMusicGUIController::OnFirstFrame() {
  DravSoundGUIController::OnFirstFrame();
  music_ = Object().Get<DravMusic>();
  if (music_ && music_->PlayOnStart) ReadNames();
}

void DravMusicGUIController::ReadNames() {
  sectionName_ = music_->GetSectionName(sectionIndex_);
  modeName_ = music_->GetModeName(modeIndex_);
}

namespace {

// Round and round through all that there are.
int32_t Wrapped(int32_t asked, int32_t count) {
  return count > 0 ? asked % count : count < 0 ? 0 : asked;
}

} // namespace

void DravMusicGUIController::SetSection(int32_t asked) {
  sectionIndex_ = Wrapped(asked, music_->NumSections());
  ReadNames();
  music_->SetNextSecton(sectionIndex_);
}

void DravMusicGUIController::SetMode(int32_t asked) {
  modeIndex_ = Wrapped(asked, music_->NumModes());
  ReadNames();
  music_->SetMode(modeIndex_);
}

int32_t DravMusicGUIController::DrawIndex(PanelControls& controls, float top, const std::string& text, int32_t count) {
  const auto [x, y] = std::pair(Corner().x, Corner().y + top);
  const bool isBack = controls.Button({x + UI_MARGIN, y, MINI_UI_WIDTH, UI_HEIGHT}, "<");
  controls.Label({x + 40, y + 8, TEXT_UI_WIDTH, UI_HEIGHT}, text);
  const bool isOn = controls.Button({x + 228, y, MINI_UI_WIDTH, UI_HEIGHT}, ">");
  return isBack ? count - 1 : isOn ? 1 : 0;
}

void DravMusicGUIController::OnDrawControls(PanelControls& controls) {
  if (!music_) return;
  GUIScreenSizeFitter::BeginGUI();
  const engine::Vector2 corner = Corner();
  controls.Box({corner.x, corner.y, BOX_SIZE.x, BOX_SIZE.y}, music_->AssetName());
  if (music_->State() == DRAV_SOUND_STATE::INVALID) {
    if (controls.Button({corner.x + UI_MARGIN, corner.y + 28, UI_WIDTH, UI_HEIGHT}, "Play")) {
      music_->Play();
      volume_ = pitch_ = 1;
      sectionIndex_ = modeIndex_ = 0;
      ReadNames();
    }
  } else {
    DrawStopButtons(controls);
    if (DrawValue(controls, 68, "Volume | ", volume_)) music_->SetVolume(volume_);
    if (DrawValue(controls, 108, "   Pitch | ", pitch_)) music_->SetPitch(pitch_);
    const std::string section = Format("section : {0} {1}", sectionIndex_, sectionName_),
                      mode = Format("  mode : {0} {1}", modeIndex_, modeName_);
    if (const int32_t step = DrawIndex(controls, 148, section, music_->NumSections())) SetSection(sectionIndex_ + step);
    if (const int32_t step = DrawIndex(controls, 188, mode, music_->NumModes())) SetMode(modeIndex_ + step);
    const std::string lines[] = {
        Format("TransitionState : {0}", engine::EnumName(music_->TransitionState())),
        Format("ModeState : {0}", engine::EnumName(music_->ModeState())),
        "Timing :  " + music_->Just().ToString(),
        Format("ElapsedTime {0:F2} / PlayLength {1:F2}", music_->ElapsedTime(), music_->PlayLength()),
        Format("TransitionPlaySec :  {0:F2}", music_->TransitionPlaySec()),
    };
    float top = corner.y + 228;
    for (const std::string& line : lines) {
      controls.Label({corner.x + UI_MARGIN, top, LONG_TEXT_UI_WIDTH, UI_HEIGHT}, line);
      top += UI_HEIGHT;
    }
  }
  GUIScreenSizeFitter::EndGUI();
}

// An instrument

void DravInstrumentGUIController::OnFirstFrame() {
  DravSoundGUIController::OnFirstFrame();
  instrument_ = Object().Get<DravInstrument>();
}

void DravInstrumentGUIController::OnDrawControls(PanelControls& controls) {
  if (!instrument_) return;
  const engine::Vector2 corner = Corner();
  controls.Box({corner.x, corner.y, BOX_SIZE.x, BOX_SIZE.y}, instrument_->AssetName());
  const float left = corner.x + (BOX_SIZE.x - UI_WIDTH) / 2;
  if (controls.Button({left, corner.y + 20, UI_WIDTH, UI_HEIGHT}, "Play")) {
    volume_ = 1;
    instrument_->Play();
  }
  if (instrument_->State() == DRAV_SOUND_STATE::PLAYING) {
    controls.Label({left, corner.y + 52, UI_WIDTH, UI_HEIGHT}, instrument_->QuantizedTiming().ToString());
  }
}
