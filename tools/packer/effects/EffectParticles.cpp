/*
 * Translates the lines of an effect into emitters for the engine's particle system. MakeEmitters
 * goes through them in order: a trail is passed over, a word becomes one emitter for each letter
 * found, and any other shape goes through an EmitterMaker. That one first settles how long its
 * particles live, since burst, curves and fades are all reckoned from it. Curves run over a
 * particle's life from 0 to 1, so whatever is meant in seconds is converted with the life.
 */
#include "EffectParticles.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <numbers>

#include "EffectShapes.h"
#include "engine/math/Rotations.h"
#include "engine/math/Scalars.h"
#include "engine/text/Utf.h"
#include "tools/packer/texts/TextError.h"

using engine::Curve;
using engine::ParticleArea;
using engine::ParticleEmitter;
using engine::ParticleNumber;

namespace effects {
namespace {

constexpr float turn = 2 * std::numbers::pi_v<float>;

// Samples the function at pieces + 1 even steps. Each key's slope is measured between 0.001 before
// and after it and used on both sides, which keeps the curve smooth. The function is therefore
// also called slightly below 0 and above 1 and must cope with that.
Curve CurveThrough(int pieces, const std::function<float(float)>& value) {
  std::vector<engine::CurveKey> keys;
  constexpr float near = 1e-3f;
  for (int i = 0; i <= pieces; i++) {
    const float time = float(i) / float(pieces), slope = (value(time + near) - value(time - near)) / (2 * near);
    keys.push_back({time, value(time), slope, slope});
  }
  return Curve(std::move(keys));
}

// From the first to the second in a particle's life, a little less for some of them.
ParticleNumber Going(const FromTo& range, float least) {
  // The end farther from 0 is the base, the curve a factor on it: 1 to 2 with least 0.6 gives 1.2
  // to 2, times 0.5 rising to 1. Unequal ends can't both be 0, so the division holds. Afterwards
  // "to" is 0 only if both ends are, which SetWay relies on.
  const float most = std::abs(range.from) > std::abs(range.to) ? range.from : range.to;
  ParticleNumber number(most * least, most);
  if (range.from != range.to) number.over = Curve::Linear(0, range.from / most, 1, range.to / most);
  return number;
}

class EmitterMaker {
 public:
  EmitterMaker(const EffectText& effect, const EmitterText& text) : effect_(effect), text_(text) {}

  ParticleEmitter Make() {
    life_ = text_.life;
    // What would outlast an effect of its own length goes with it.
    const bool isCut = !effect_.loops && text_.wait + life_ > effect_.time;
    // With a time of 2, a wait of 1.5 and a life of 1, half a second is left. The minimum keeps
    // the life above 0, as later steps divide by it.
    if (isCut) life_ = std::max(effect_.time - text_.wait, 0.05f);
    made_.life = {life_ - text_.lifeSpread, life_ + text_.lifeSpread};
    made_.bursts = {Burst()};
    SetPlace();
    SetWay();
    SetSize();
    SetColour(isCut);
    // The number exists: the reader lets no unknown shape through, and MakeEmitters keeps "trail"
    // and "word" away from here.
    made_.look = {float(*ShapeNumber(text_.shape)), text_.isGlowing ? 1.0f : 0.0f};
    return made_;
  }

 private:
  // A time of 3 and a life of 1 end the bursts at 2. The lower bound puts the end just behind the
  // first burst, so that this one still happens, but before a second one is due.
  engine::ParticleBurst Burst() const {
    engine::ParticleBurst burst{text_.wait, text_.count, text_.every};
    // The last ones end with the effect.
    if (!effect_.loops) burst.end = std::max(effect_.time - life_, text_.wait + text_.every / 2 + 1e-3f);
    return burst;
  }

  void SetPlace() {
    made_.position = text_.at;
    const float across = text_.extent.x, high = text_.extent.y;
    switch (text_.area) {
      case EmitterText::Area::Point:
        break;
      case EmitterText::Area::Sphere:
        made_.area = ParticleArea::Sphere;
        made_.extent = engine::Vector3(across);
        break;
      // A ring is a column whose height stayed 0, as its word takes a single number.
      case EmitterText::Area::Ring:
      case EmitterText::Area::Column:
        made_.area = ParticleArea::Ring;
        made_.extent = {across, high, across};
        made_.isHollow = true;
        break;
      case EmitterText::Area::Square:
        made_.area = ParticleArea::Box;
        made_.extent = {across, high, 0};
        break;
      case EmitterText::Area::Skin:
        made_.area = ParticleArea::Skin;
        break;
    }
  }

  void SetWay() {
    made_.speed = Going(text_.speed, 0.6f);
    made_.outward = Going(text_.out, 0.6f);
    made_.spread = text_.spread;
    made_.gravity = text_.up;
    made_.move = text_.move;
    // The speed is the derivative of bob * sin(turn * seconds), so the particle swings by bob to
    // either side once a second. The curve holds the whole speed, hence the 1 as its base; a speed
    // from the text would be overwritten.
    if (text_.bob != 0) {
      if (made_.speed.to != 0) Fail("what bobs has no speed");
      made_.speed = {
          1, 1, CurveThrough(Pieces(), [this](float age) { return text_.bob * turn * std::cos(turn * age * life_); })};
    }
    // Rings lie on the ground; on the screen they stand upright.
    if (effect_.isOnScreen && (text_.area == EmitterText::Area::Ring || made_.outward.to != 0)) {
      // What bobs fails here too, its speed having a base of 1.
      if (made_.speed.to != 0) Fail("on the screen, what leaves a ring or its middle has no speed besides");
      made_.rotation = {-90, 0, 0};
      // The emitter's rotation would turn the movement as well; the inverse makes up for that.
      made_.move = inverse(engine::FromEuler(made_.rotation)) * made_.move;
    }
  }

  void SetSize() {
    const bool isStill = IsStill();
    // The base is 1 because the curve holds the size itself.
    made_.size.from = made_.size.to = 1;
    // For what stands still, half of the life brings three quarters of the growth: from 1 to 3 it
    // is 2.5 by then. A beat swells and shrinks it once a second.
    made_.size.over = CurveThrough(Pieces(), [&](float age) {
      const float way = isStill ? 1 - (1 - age) * (1 - age) : age; // fast at first
      return engine::LerpUnclamped(text_.size.from, text_.size.to, way) *
             (1 + text_.beat * std::sin(turn * age * life_));
    });
    made_.aspect = text_.stretch;
    made_.turn = text_.turn;
    made_.spin = text_.spin;
    // Whatever spins starts at any angle, unless it stands still: then the angle of the text
    // holds.
    if (text_.spin != 0 && !isStill) made_.turn.to += 360;
    if (text_.isFlat) made_.facing = engine::ParticleFacing::Ground;
    // Comes after isFlat and wins when both are set.
    if (text_.isAhead) {
      made_.facing = engine::ParticleFacing::Ahead;
      made_.aspect *= 0.3f;
    }
  }

  // Everything comes and goes softly, but what is steady only where it is cut.
  void SetColour(bool isCut) {
    made_.color.colorKeys = ColourKeysOf(text_);
    // The share is a factor on the line's own alpha at that time: from 1 to 0.5 it is 0.6 at 0.8,
    // before the share.
    const auto add = [&](float time, float share) {
      made_.color.alphaKeys.push_back({engine::LerpUnclamped(text_.alpha.from, text_.alpha.to, time) * share, time});
    };
    if (text_.isSteady && !isCut) {
      add(0, 1);
      add(1, 1);
      return;
    }
    // Something steady takes 0.1 seconds to come and 0.25 to go, each at most 0.3 of its life, so
    // the keys stay in order. With a life of 0.5 that is 0.2 and 0.3.
    const float come = text_.isSteady ? std::min(0.1f / life_, 0.3f) : 1.0f / 15;
    const float go = text_.isSteady ? std::min(0.25f / life_, 0.3f) : 0.2f;
    add(0, text_.isSteady ? 0 : 0.2f);
    add(come, 1);
    add(1 - go, 1);
    add(1, 0);
  }

  bool IsStill() const { return text_.area == EmitterText::Area::Point && text_.speed.from == 0; }
  // Enough for a curve that goes up and down each second.
  int Pieces() const { return text_.beat != 0 || text_.bob != 0 ? std::clamp(int(life_ * 8), 4, 64) : 2; }
  [[noreturn]] void Fail(const char* problem) const { throw TextError(text_.place, problem); }

  const EffectText& effect_;
  const EmitterText& text_;
  float life_ = 1;
  ParticleEmitter made_;
};

// One after the other, each a little larger at first; they stay until the end.
void AddWord(const EffectText& effect, const EmitterText& text, const LetterSheet& letters,
             std::vector<ParticleEmitter>& emitters) {
  constexpr float blank = 0.3f, overlap = 0.05f, rhythm = 0.045f, coming = 0.16f, going = 0.25f;
  // A null letter is a gap: it takes up width and its turn in the rhythm, but gets no emitter.
  std::vector<std::pair<const LetterSheet::Letter*, float>> places; // and where each begins
  float width = 0;
  for (size_t i = 0; i < text.word.size();) {
    const LetterSheet::Letter* letter = letters.Find(text, engine::NextCharacter(text.word, i));
    places.emplace_back(letter, width);
    width += letter ? letter->right - letter->left - overlap : blank;
  }
  const float high = text.size.from, cells = float(letters.Columns() * letters.Rows());
  for (size_t i = 0; i < places.size(); i++) {
    const auto [letter, start] = places[i];
    if (!letter) continue;
    ParticleEmitter emitter;
    // The third character starts 0.09 seconds after the first. No life is shorter than coming and
    // going together, or the alpha keys below would cross.
    const float wait = text.wait + float(i) * rhythm, life = std::max(effect.time - wait, coming + going);
    emitter.bursts = {{wait, 1}};
    emitter.life = life;
    // Half the width centres the word on its place; taking off the letter's left lets it begin at
    // its start instead of its cell doing so.
    emitter.position = text.at + engine::Vector3((start - width / 2 - letter->left) * high, 0, 0);
    emitter.size = {high, high, Curve({{0, 2.1f, 0, -2.2f * life / coming}, {coming / life, 1, 0, 0}, {1, 1, 0, 0}})};
    emitter.aspect = letters.Aspect();
    emitter.color.alphaKeys = {{0, 0}, {1, coming / life}, {1, 1 - going / life}, {0, 1}};
    emitter.columns = letters.Columns();
    emitter.rows = letters.Rows();
    // The cell as a share of the sheet: cell 3 of 12 is 0.25.
    emitter.startFrame = float(letter->cell) / cells;
    emitter.look = {float(letterShape), 0};
    emitters.push_back(std::move(emitter));
  }
}

} // namespace

std::vector<engine::GradientColorKey> ColourKeysOf(const EmitterText& text) {
  std::vector<engine::GradientColorKey> keys;
  for (const std::string& colour : text.colours) {
    // Three colours stand at 0, 0.5 and 1. The max avoids a division by 0 for a single one, which
    // stands at 0.
    const float time = float(keys.size()) / float(std::max<size_t>(text.colours.size() - 1, 1));
    keys.push_back({ColorOfHex(colour).value_or(engine::Color()), time});
  }
  return keys;
}

std::vector<ParticleEmitter> MakeEmitters(const EffectText& effect, const LetterSheet& letters) {
  std::vector<ParticleEmitter> emitters;
  for (const EmitterText& text : effect.emitters) {
    if (text.shape == "trail") continue; // no particles
    if (text.shape == "word") {
      AddWord(effect, text, letters, emitters);
    } else {
      emitters.push_back(EmitterMaker(effect, text).Make());
    }
  }
  return emitters;
}

} // namespace effects
