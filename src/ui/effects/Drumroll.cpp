/*
 * Rolls a row of digits for a while and then shows the value it was given. OnCreated builds a
 * barrel of figures for each digit, Set stores the value, and Play lets OnFrame add up the time.
 * UpdateValue turns that time into a position on the barrels, until ShowEnd writes the real
 * figures and calls onComplete. Places count from the units, so the first widget in the list holds
 * the last figure of the number.
 */
#include "ui/effects/Drumroll.h"

#include <cmath>

#include "engine/device/Clock.h"
#include "engine/math/Random.h"
#include "engine/ui/RectTransform.h"
#include "sound/SoundManagerEx.h"
#include "sound/SoundSettings.h"
#include "ui/images/ImageText.h"
#include "ui/text/TextEx.h"

COMPONENT_FIELDS(Drumroll, duration, delay, rps, fixDigit, fixDigitAlpha, realTime, countSEType, countSEName, isRoll,
                 isReverse, isLooping, img_Numbers, txt_Numbers, barrelMin, barrelMax)

namespace {

// Negating after the cast keeps the lowest int64_t in range, whose positive counterpart doesn't
// fit into the signed type. -5 gives 5.
uint64_t Magnitude(int64_t value) {
  return value < 0 ? 0 - static_cast<uint64_t>(value) : static_cast<uint64_t>(value);
}

} // namespace

// The barrels

void Drumroll::OnCreated() {
  // A cell holds a single figure. With limits that don't allow this no barrels are built, and Play
  // returns false.
  if (barrelMax < barrelMin || barrelMax > 9) return;
  for (const auto& digit : img_Numbers) {
    if (digit) AddDigit(digit->Object());
  }
  // Text digits are used only when there isn't one image digit.
  if (digits_.empty()) {
    for (const auto& digit : txt_Numbers) {
      if (digit) AddDigit(digit->Object());
    }
  }
  if (isEnd()) UpdateDisplay(); // its page has filled it before it was there
}

void Drumroll::AddDigit(engine::SceneObject& shown) {
  auto* place = shown.Get<engine::RectTransform>();
  // Read before the anchors change: with stretched anchors SizeDelta isn't the size, but with both
  // anchors in the centre it is, so this value can be set below.
  const engine::Vector2 size = place->Size();
  // The holder takes over the digit's place in the layout, which leaves the digit free to move
  // inside it from zero.
  engine::SceneObject& holder = engine::SceneObject::Create("Connect" + std::to_string(digits_.size()), shown.Parent());
  holder.SetLayer(shown.Layer());
  holder.SetSiblingIndex(shown.SiblingIndex());
  auto& holding = holder.Add<engine::RectTransform>();
  holding.SetAnchors(place->AnchorMin(), place->AnchorMax());
  holding.SetPivot(place->Pivot());
  holding.SetSizeDelta(place->SizeDelta());
  holding.SetAnchoredPosition(place->AnchoredPosition());
  shown.SetParent(&holder, engine::KeepPlacement::Local);
  const engine::Vector2 centre{0.5f, 0.5f};
  place->SetAnchors(centre, centre);
  place->SetSizeDelta(size);
  // The copy sits one height above the digit and hangs on it, so moving the digit moves both.
  engine::SceneObject& next = engine::SceneObject::Clone(shown, &shown);
  next.SetLocalPosition({0, size.y, 0});
  shown.SetLocalPosition({0, 0, 0});

  Digit digit{.holder = &holder, .shown = &shown, .next = &next, .height = size.y};
  // Each barrel is the same ring from a random start, so the places don't all show the same
  // figure. From 1 to 6 with first = 4 it reads 5, 6, 1, 2, 3, 4.
  const int length = barrelMax - barrelMin + 1, first = engine::Random::instance().Int(0, length);
  for (int i = 0; i < length; i++) digit.barrel.push_back(static_cast<uint8_t>(barrelMin + (first + i) % length));
  digits_.push_back(std::move(digit));
}

// Playing

void Drumroll::Init() {
  Stop();
  time_ = GetTotalTime();
  Set(0);
}

void Drumroll::Set(int64_t value) {
  value_ = value;
  // The sign isn't counted: -305 has 3 digits, and 0 has 1.
  digit_ = static_cast<int>(std::to_string(Magnitude(value)).size());
  UpdateDisplay();
}

void Drumroll::SetCurrentTime(float time) {
  time_ = time;
  UpdateDisplay();
}

void Drumroll::SetEmpty(const std::string& text) {
  const auto write = [&text](const auto& digits) {
    for (const auto& digit : digits) {
      if (digit) digit->SetText(text);
    }
  };
  write(img_Numbers);
  write(txt_Numbers);
}

bool Drumroll::Play() {
  if (digits_.empty()) return false;
  isPlaying_ = true;
  UpdateDisplay();
  // May be false already: ShowEnd clears the flag when the time is up at the first display.
  return isPlaying_;
}

void Drumroll::End() {
  // This lasts beyond the call: a later Play doesn't loop unless isLooping is set again.
  isLooping = false;
  time_ = GetTotalTime();
  UpdateDisplay();
  Stop();
}

void Drumroll::OnFrame() {
  const engine::Clock& clock = engine::Clock::Current();
  if (isPlaying_) Advance(realTime ? clock.UnscaledFrameTime() : clock.FrameTime());
}

void Drumroll::Advance(float dt) {
  time_ += dt;
  UpdateValue(true);
}

void Drumroll::PlayCountSE() {
  const bool isNormal = countSEType == CountSEType::Normal;
  // An empty name means silence.
  const std::string& name = isNormal ? SoundSettings::Current().SE.counter_count : countSEName;
  if (!name.empty() && SoundManagerEx::isValid()) SoundManagerEx::instance()->PlaySE(name);
}

// What is seen

void Drumroll::UpdateValue(bool hasSound) {
  if (digits_.empty()) return;
  if (isEnd()) return ShowEnd(hasSound);
  // Past the delay the time wraps within one duration: with a delay of 0.5 and a duration of 2,
  // time 3 becomes 1. A duration of 0 is kept from fmod, which would give NaN.
  if (time_ >= delay) time_ = delay + (duration > 0 ? std::fmod(time_ - delay, duration) : 0);

  // All barrels have the same length, so the first one speaks for them.
  const auto cells = static_cast<int>(digits_.front().barrel.size());
  const float before = std::floor(rollPos_ * static_cast<float>(cells));
  // Counted in turns of the barrel. With rps 2 and 10 cells, 0.33 s after the delay gives 0.66
  // turns and position 6.6: cell 6 is shown, cell 7 follows, and the share is 0.6. The sound plays
  // only when the whole part has changed since the last update.
  rollPos_ = isDelayTime() ? 0 : (time_ - delay) * static_cast<float>(rps);
  const float position = rollPos_ * static_cast<float>(cells), whole = std::floor(position);
  if (hasSound && whole != before) PlayCountSE();

  int shown = static_cast<int>(whole) % cells, next = (shown + 1) % cells;
  float share = position - whole;
  if (isReverse) {
    shown = cells - 1 - shown;
    next = cells - 1 - next;
    share = 1 - share;
  }
  for (size_t i = 0; i < digits_.size(); i++) UpdateNum(i, digits_[i].barrel[shown], digits_[i].barrel[next], share);
}

void Drumroll::ShowEnd(bool hasSound) {
  // Cleared before onComplete runs, so that a callback can start another roll without it being
  // stopped here.
  isPlaying_ = false;
  time_ = GetTotalTime();
  if (hasSound) PlayCountSE();
  // The value is taken apart from the units: 305 in four places gives 5, 0, 3 and 0. Figures
  // beyond the last place aren't shown.
  uint64_t rest = Magnitude(value_);
  for (size_t i = 0; i < digits_.size(); i++, rest /= 10) {
    const int digit = static_cast<int>(rest % 10);
    UpdateNum(i, digit, digit, 0);
  }
  onComplete();
}

void Drumroll::UpdateNum(size_t place, int shown, int next, float share) {
  const Digit& digit = digits_[place];
  if (!digit.shown || !digit.holder) return;
  // For 305 the places 0 to 2 are its own. Place 3 is a leading zero, shown only with fixDigit and
  // then with fixDigitAlpha on a TextEx.
  const bool isOwn = static_cast<int>(place) < digit_;
  digit.shown->SetLocalPosition({0, isRoll ? -share * digit.height : 0, 0});
  digit.holder->SetActive(fixDigit || isOwn);
  if (!fixDigit && !isOwn) return;
  SetText(digit.shown, std::to_string(shown));
  if (auto* text = digit.shown->Get<TextEx>()) {
    engine::Color color = text->GetColor();
    color.a = isOwn ? 1 : fixDigitAlpha;
    text->SetColor(color);
  }
  if (!digit.next) return;
  // The copy is needed only while digits slide; without isRoll the figures change in place.
  digit.next->SetActive(isRoll);
  if (isRoll) SetText(digit.next, std::to_string(next));
}

// An object may carry either kind of text, so both are tried.
void Drumroll::SetText(const engine::Ref<engine::SceneObject>& digit, const std::string& text) const {
  if (auto* image = digit->Get<ImageText>()) image->SetText(text);
  if (auto* widget = digit->Get<TextEx>()) widget->SetText(text);
}
