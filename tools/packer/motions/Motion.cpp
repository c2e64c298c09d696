/*
 * Reads motions from text and tells the pose of a motion at a given time. MotionReader goes
 * through the lines in order: an unindented line finishes the motion before it and starts a pose,
 * clip or motion, and the indented ones add poses, events and blinks to it. A motion in three
 * parts is read whole and cut up when it is finished. Motion::At finds the keys around the time
 * with Surroundings and leads the numbers of the pose smoothly through them; it needs one key at
 * least.
 */
#include "Motion.h"

#include <algorithm>
#include <array>
#include <optional>
#include <set>

#include "engine/text/Numbers.h"
#include "stage/objects/PlayEffectEventFormat.h"
#include "stage/objects/ProceduralEventFormat.h"
#include "tools/packer/SmoothWay.h"
#include "tools/packer/texts/TextError.h"

namespace figures {
namespace {

// Times closer than this count as the same, because subtracting decimals isn't exact.
constexpr float sameTime = 1e-4f;

// The keys around a time: the two that it lies between, and their neighbours.
class Surroundings {
 public:
  // next_ becomes the first key from the second on that isn't before the time, or else the last
  // one. With keys at 0, 0.4 and 1, the time 0.5 gives next_ = 2 and a share of 0.1 / 0.6. Times
  // outside the keys are clamped to the nearest pose.
  Surroundings(const Motion& motion, float time) : motion_(motion) {
    while (next_ + 1 < int(motion.keys.size()) && motion.keys[size_t(next_)].time < time) next_++;
    share_ = std::clamp((time - TimeOf(0)) / Step(0), 0.0f, 1.0f);
  }

  template <class Get>
  float Follow(Get get) const {
    // The mean speed from a key to the one after it, per second.
    const auto speed = [&](int key) { return (get(PoseOf(key + 1)) - get(PoseOf(key))) / Step(key); };
    const float length = Step(0), from = get(PoseOf(0)), to = get(PoseOf(1));
    // The slope at a key is made of the speeds on both sides of it. Where one side is missing, it
    // is 0, so the motion starts and ends at rest.
    const float start = HasSlope(0) ? SmoothWay::SlopeAt(speed(-1), speed(0), Step(-1), Step(0)) : 0;
    const float end = HasSlope(1) ? SmoothWay::SlopeAt(speed(0), speed(1), Step(0), Step(1)) : 0;
    // The slopes are per second, but the share runs from 0 to 1, so they are multiplied by the
    // length of the step.
    return SmoothWay::Between(from, to, start * length, end * length, share_);
  }

  const MotionPose& PoseOf(int key) const { return motion_.keys[size_t(Find(key))].pose; }

 private:
  // 0 is the key before the time, 1 the one behind it. The last key of a loop is its first.
  int Find(int key) const {
    const int count = int(motion_.keys.size()), wanted = next_ - 1 + key;
    if (!motion_.loops) return std::clamp(wanted, 0, count - 1);
    // Going round skips the key that is there twice. With 4 keys, -1 becomes 2, not 3, and 4
    // becomes 1, not 0.
    return wanted < 0 ? wanted + count - 1 : wanted >= count ? wanted - count + 1 : wanted;
  }
  bool HasSlope(int key) const {
    const int wanted = next_ - 1 + key;
    return motion_.loops || (wanted > 0 && wanted + 1 < int(motion_.keys.size()));
  }
  float TimeOf(int key) const { return motion_.keys[size_t(Find(key))].time; }
  float Step(int key) const {
    const float step = TimeOf(key + 1) - TimeOf(key);
    // A negative step has gone round the end of a loop: in one of 1 s with keys at 0, 0.6 and 1,
    // that from 0.6 to 0 is -0.6 + 1 = 0.4. A step of nothing becomes 1, so that it can be divided
    // by.
    return step > sameTime ? step : step + (step < 0 ? motion_.length : 1);
  }

  const Motion& motion_;
  int next_ = 1;
  float share_ = 0;
};

std::string OtherSide(const std::string& bone) {
  if (bone.starts_with("L_")) return "R" + bone.substr(1);
  if (bone.starts_with("R_")) return "L" + bone.substr(1);
  return bone;
}

// forward and out mean the same on both sides and keep their signs; turn and lean change theirs.
// So 10, 20, 5 and 3 of an "L_" bone become 10, 20, -5 and -3 of the "R_" one. Bones without a
// side stay where they are but are turned the other way.
MotionPose Mirrored(const MotionPose& pose) {
  MotionPose other{{}, pose.air, pose.face};
  for (const auto& [bone, turns] : pose.bones) {
    other.bones[OtherSide(bone)] = {turns.forward, turns.out, -turns.turn, -turns.lean};
  }
  return other;
}

// Good for one Read, which gives away the motions it has gathered.
class MotionReader {
 public:
  MotionReader(const Rig& rig, const Faces& faces) : rig_(rig), faces_(faces) {}

  std::vector<Motion> Read(std::vector<TextLine> lines) {
    for (TextLine& line : lines) {
      if (line.indent > 0) {
        ReadKey(line);
        continue;
      }
      // This also empties now_, so an indented line behind a pose belongs to no motion and fails.
      Finish();
      if (line.Skips("pose")) {
        const std::string name = line.TakeWord();
        MotionPose pose;
        // The pose starts empty but may build on those named before it. "as" and "mirror" fail
        // here, as there is no motion whose keys they could look in.
        ReadPose(line, pose);
        poses_[name] = pose;
      } else if (line.Skips("clip")) {
        Begin(line);
        now_->loops = line.Skips("loop");
      } else if (line.Skips("motion")) { // three in one: in, loop, out
        Begin(line);
        if (!line.Skips("loop")) line.Fail("it should say from when to when it goes on: loop .4 1.6");
        // This has to come after Begin, which clears the marks of the motion before.
        loop_ = line.TakeTwoNumbers();
      } else {
        line.Fail("it begins with none of pose, clip and motion");
      }
    }
    // No line follows the last motion to finish it.
    Finish();
    return std::move(motions_);
  }

 private:
  void Begin(TextLine& line) {
    now_.emplace();
    now_->place = line.place;
    now_->name = line.TakeWord();
    now_->length = line.TakeNumber();
    // Written this way round, it turns away what is not a number too.
    if (!(now_->length > 0)) line.Fail("a motion takes some time");
    loop_.reset();
  }

  void Finish() {
    if (!now_) return;
    // Taking the motion out leaves now_ empty, so finishing twice adds it just once.
    const Motion whole = *std::exchange(now_, std::nullopt);
    if (whole.keys.size() < 2) throw TextError(whole.place, "a motion has two poses at least");
    if (!loop_) {
      motions_.push_back(whole);
      return;
    }
    // These are called "5_1", from 100 on "1001".
    const std::string start = whole.name + (whole.name.size() < 3 ? "_" : "");
    // A motion of 2 s with "loop .4 1.6" gives parts of 0.4, 1.2 and 0.4 s, of which the middle
    // one loops.
    const float marks[] = {0, loop_->x, loop_->y, whole.length};
    for (int step = 0; step < 3; step++) {
      Motion part = PartOf(whole, marks[step], marks[step + 1]);
      part.name = start + std::to_string(step);
      part.number = whole.name;
      part.loops = step == 1;
      if (part.keys.size() < 2) throw TextError(whole.place, "it needs a pose where its loop begins and where it ends");
      motions_.push_back(std::move(part));
    }
  }

  static Motion PartOf(const Motion& whole, float from, float to) {
    Motion part;
    part.place = whole.place;
    part.length = to - from;
    for (const Motion::Key& key : whole.keys) {
      // A pose on a mark goes into both parts that meet there, so that one ends as the next
      // begins.
      if (key.time > from - sameTime && key.time < to + sameTime) part.keys.push_back({key.time - from, key.pose});
    }
    for (engine::ClipEvent event : whole.events) {
      // Here the end is left out, unlike with poses: an event on a mark between two parts would
      // otherwise happen twice. It goes to the later part, and so do blinks.
      if (event.time < from || event.time >= to) continue;
      event.time -= from;
      part.events.push_back(std::move(event));
    }
    for (const float time : whole.blinks) {
      if (time >= from && time < to) part.blinks.push_back(time - from);
    }
    return part;
  }

  void ReadKey(TextLine& line) {
    if (!now_) line.Fail("it belongs to no motion");
    // "end" is whenever the motion ends, also when something breaks it off.
    const float time = line.Skips("end") ? ProceduralEventData::lastFrameTime : line.TakeNumber();
    if (line.Skips("play")) {
      now_->events.push_back({.time = time, .function = "FX_PLAY", .text = line.TakeWord()});
    } else if (line.Skips("stop")) {
      now_->events.push_back({.time = time, .function = "FX_STOP", .text = line.TakeWord()});
    } else if (line.Skips("blink")) {
      now_->blinks.push_back(time);
    } else if (line.Skips("cut")) {
      Motion::Cut& cut = now_->cuts.emplace_back(Motion::Cut{time, line.TakeWord(), false, line.place});
      cut.isOfTarget = line.Skips("target");
    } else if (line.Skips("effect")) {
      ReadEffect(line, time);
    } else if (engine::EnumValue<ProceduralEventFormat::ID>(line.HasMore() ? line.Peek().text : "")) {
      ReadHappening(line, time);
    } else {
      // Surroundings divides by the time between keys and searches them in order. Events and
      // blinks may stand anywhere.
      if (!now_->keys.empty() && time <= now_->keys.back().time) line.Fail("poses stand in the order of their times");
      MotionPose pose = now_->keys.empty() ? MotionPose() : now_->keys.back().pose; // what is left out stays
      ReadPose(line, pose);
      now_->keys.push_back({time, std::move(pose)});
    }
  }

  // "effect ef_btl_slash on R_Weapon_d follows": a PLAY_EFFECT without counting its flags and numbers.
  void ReadEffect(TextLine& line, float time) {
    using Flags = PlayEffectEventFormat::Flags;
    ProceduralEventData::EventInfo& info = now_->happenings.emplace_back();
    info.name = "PLAY_EFFECT";
    info.time = time;
    info.stringParams = {line.TakeWord(), ""};
    // Three numbers each for place, turn and size, 0 where nothing is told. The flags say which of
    // them count.
    info.floatParams.resize(9);
    // An effect plays once unless "lasts" takes this flag away again.
    Flags flags = Flags::OneShot;
    const auto take = [&](size_t first, Flags flag) {
      for (size_t i = 0; i < 3; i++) info.floatParams[first + i] = line.TakeNumber();
      flags = flags | flag;
    };
    while (line.HasMore()) {
      if (line.Skips("on")) {
        info.stringParams[1] = line.TakeWord();
      } else if (line.Skips("at")) {
        take(0, Flags::Position);
      } else if (line.Skips("turn")) {
        take(3, Flags::Rotation);
      } else if (line.Skips("size")) {
        const float size = line.TakeNumber();
        // One number serves for all three directions.
        for (size_t i = 6; i < 9; i++) info.floatParams[i] = size;
        flags = flags | Flags::Scale;
      } else if (line.Skips("follows")) {
        flags = flags | Flags::Attach;
      } else if (line.Skips("lasts")) { // until the action ends
        flags = Flags(int32_t(flags) & ~int32_t(Flags::OneShot));
      } else if (line.Skips("ahead")) { // turned as who it plays on
        flags = flags | Flags::UseRootRotation;
      } else if (line.Skips("camera")) {
        flags = flags | Flags::Camera;
      } else if (line.Skips("targets")) {
        flags = flags | Flags::Target;
      } else if (line.Skips("friends")) {
        flags = flags | Flags::Target | Flags::FriendSideOnly;
      } else if (line.Skips("enemies")) {
        flags = flags | Flags::Target | Flags::OpponentSideOnly;
      } else {
        line.Fail("there is no '" + line.Peek().text + "' here");
      }
    }
    // Stored last, when the words have set their flags.
    info.intParams = {int32_t(flags)};
  }

  // "PLAY_SE se_slash", "MOVE_TO_TARGET_START 1 0 .3 -1.1": each word goes among those of its kind.
  void ReadHappening(TextLine& line, float time) {
    ProceduralEventData::EventInfo& info = now_->happenings.emplace_back();
    info.name = line.TakeWord();
    info.time = time;
    for (const std::string& word : line.TakeRest()) {
      // Whole numbers are tried first, since they could be read as floats too: "1 0 .3 -1.1" gives
      // the ints 1 and 0 and the floats 0.3 and -1.1. Within a kind the order of the words stays.
      if (const std::optional<int> whole = engine::ParseInt(word)) {
        info.intParams.push_back(*whole);
      } else if (const std::optional<float> number = engine::ParseFloat(word)) {
        info.floatParams.push_back(*number);
      } else {
        info.stringParams.push_back(word);
      }
    }
  }

  // The words change the pose from left to right. A known pose, "as" and "mirror" replace it
  // entirely, so they belong before the changes to single bones. A bone stays the current one
  // until another is named, so several turns can follow it.
  void ReadPose(TextLine& line, MotionPose& pose) const {
    static const std::map<std::string, float Turns::*, std::less<>> ways = {
        {"forward", &Turns::forward}, {"out", &Turns::out}, {"turn", &Turns::turn}, {"lean", &Turns::lean}};
    std::string bone;
    while (line.HasMore()) {
      const std::string word = line.TakeWord();
      if (const auto way = ways.find(word); way != ways.end()) {
        if (bone.empty()) line.Fail("'" + word + "' belongs behind a bone");
        pose.bones[bone].*way->second = line.TakeNumber();
      } else if (word == "air") {
        pose.air = line.TakeNumber();
      } else if (word == "face") {
        pose.face = line.TakeWord();
        if (std::ranges::count(faces_.faces, pose.face, &Face::name) == 0)
          line.Fail("there is no face '" + pose.face + "'");
      } else if (word == "as") {
        pose = PoseAt(line);
      } else if (word == "mirror") {
        // The pose is mirrored as it stood in the earlier key, with what that key had taken over.
        pose = Mirrored(PoseAt(line));
      } else if (const auto known = poses_.find(word); known != poses_.end()) {
        // Poses are looked up before bones, so a pose named like a bone hides it.
        pose = known->second;
      } else if (rig_.Has(word)) {
        bone = word;
      } else {
        line.Fail("there is no pose or bone '" + word + "'");
      }
    }
  }

  // Finds just keys above the current line, as a key joins the list after its pose has been read.
  const MotionPose& PoseAt(TextLine& line) const {
    const float time = line.TakeNumber();
    if (now_) {
      for (const Motion::Key& key : now_->keys) {
        if (std::abs(key.time - time) < sameTime) return key.pose;
      }
    }
    line.Fail("there is no pose at that time before");
  }

  const Rig& rig_;
  const Faces& faces_;
  std::vector<Motion> motions_;
  std::optional<Motion> now_;
  // Where the loop begins and ends; empty for a clip, which Finish then leaves in one piece.
  std::optional<engine::Vector2> loop_;
  std::map<std::string, MotionPose, std::less<>> poses_;
};

} // namespace

MotionPose Motion::At(float time) const {
  const Surroundings around(*this, time);
  MotionPose pose;
  // Faces don't blend: the one of the last key reached holds until the next. Before the first key,
  // that key's face is taken.
  const auto reached =
      std::ranges::find_if(keys.rbegin(), keys.rend(), [&](const Key& key) { return key.time <= time + sameTime; });
  pose.face = reached == keys.rend() ? keys.front().pose.face : reached->pose.face;
  pose.air = around.Follow([](const MotionPose& key) { return key.air; });
  std::set<std::string_view> names;
  // Follow looks from one key before the two around the time to one behind them, so a bone in any
  // of these four can matter.
  for (const int key : {-1, 0, 1, 2}) {
    for (const auto& [bone, _] : around.PoseOf(key).bones) names.insert(bone);
  }
  for (const std::string_view name : names) {
    Turns& turns = pose.bones[std::string(name)];
    for (float Turns::*way : {&Turns::forward, &Turns::out, &Turns::turn, &Turns::lean}) {
      turns.*way = around.Follow([&](const MotionPose& key) {
        const auto bone = key.bones.find(name);
        // A bone that a key doesn't mention counts as not turned there, so it moves smoothly from
        // or to 0.
        return bone == key.bones.end() ? 0 : bone->second.*way;
      });
    }
  }
  return pose;
}

std::vector<Motion> ReadMotions(std::vector<TextLine> lines, const Rig& rig, const Faces& faces) {
  return MotionReader(rig, faces).Read(std::move(lines));
}

} // namespace figures
