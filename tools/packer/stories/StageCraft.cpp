/*
 * Decides what a stage does around each line: who turns to whom, which feeling shows, where the
 * camera goes. It plays nothing itself but returns orders, and remembers what it ordered, so that
 * it can leave out what would change nothing. That memory has to follow what is really played, so
 * every change of marks, looks or camera must pass through here. Branches are handled by going
 * back to the memory from before the choice, and afterwards treating as unknown what they left
 * different.
 */
#include "StageCraft.h"

#include <algorithm>
#include <cmath>

#include "StoryMarks.h"
#include "core/text/IsOneOf.h"
#include "engine/text/Replace.h"

namespace {

// Where the marks lie, in metres to the right.
double PlaceOf(int mark) {
  // Mark 3 is the middle: mark 1 lies at -1.2, mark 5 at 1.2.
  return (mark - 3) * .6;
}

// Of somebody on one mark who looks at the other.
int AngleBetween(int from, int to) {
  const double distance = PlaceOf(to) - PlaceOf(from);
  // From 1 to 2 it is .6 metres, 32 + 9.6, so -42. From 5 to 1 it would be 70 and is held at 60.
  // Callers leave out equal marks, which have no direction.
  return (distance > 0 ? -1 : 1) * std::min(60, int(std::lrint(32 + 16 * std::abs(distance))));
}

// What shows beside the head, by the face, and by face and motion.
constexpr std::pair<std::string_view, std::string_view> feelings[] = {
    {"Shy 3", "sweat"},         {"Shy 5", "sweat"},         {"Shy 6", "sigh"},      {"Trouble 3", "sweat"},
    {"Trouble 5", "sweat"},     {"Laugh 4", "joy"},         {"Smile 4", "joy"},     {"Surprise 3", "surprise"},
    {"Normal_close 5", "sigh"}, {"Normal_close 6", "sigh"}, {"Scream", "shock"},    {"Pain", "sweat"},
    {"Angry", "anger"},         {"Cry", "tears"},           {"Special_4", "shine"},
};
// Only a whole match counts, so FeelingOf asks for face and motion first and then for the face
// alone.
std::string_view FeelingFor(std::string_view mood) {
  const auto found = std::ranges::find(feelings, mood, &std::pair<std::string_view, std::string_view>::first);
  return found == std::end(feelings) ? "" : found->second;
}

// How soon after another one it may show.
int ForceOf(std::string_view feeling) {
  // Feel takes this from its pause of 4: a force of 3 may show on the very next line, 2 needs a
  // count of two lines, 1 a count of three.
  if (feeling == "shock" || feeling == "idea" || feeling == "shine") return 3;
  constexpr std::string_view middle[] = {"surprise", "doubt", "silence", "tears"};
  return std::ranges::count(middle, feeling) > 0 ? 2 : 1;
}

bool Mentions(std::string_view text, std::initializer_list<std::string_view> words) {
  return std::ranges::any_of(words, [text](std::string_view word) { return text.find(word) != text.npos; });
}

void Append(StoryOrders& orders, StoryOrders more) {
  std::ranges::move(more, std::back_inserter(orders));
}

} // namespace

std::string StagePoint::Text() const {
  return "(" + engine::ToText(x) + "," + engine::ToText(y) + "," + engine::ToText(z) + ")";
}

// People

void StageCraft::Put(const std::string& who, int mark) {
  // Whoever is placed anew counts as looking ahead.
  looks_.erase(who);
  const auto known = std::ranges::find(marks_, who, &std::pair<std::string, int>::first);
  if (known != marks_.end()) {
    known->second = mark;
  } else {
    marks_.emplace_back(who, mark);
  }
}

std::optional<int> StageCraft::MarkOf(std::string_view who) const {
  const auto known = std::ranges::find(marks_, who, &std::pair<std::string, int>::first);
  return known == marks_.end() ? std::nullopt : std::optional(known->second);
}

bool StageCraft::HasSomebodyLeftOf(int mark) const {
  return std::ranges::any_of(marks_, [mark](const auto& each) { return each.second < mark; });
}

int StageCraft::LookOf(const std::string& who) const {
  const auto known = looks_.find(who);
  return known == looks_.end() ? 0 : known->second;
}

StoryOrders StageCraft::Turn(const std::string& who, int degrees) {
  constexpr int unseen = 5;
  // Small turns are dropped without being remembered, so several in a row are still measured from
  // the last angle that was ordered, and can't add up unnoticed.
  if (std::abs(LookOf(who) - degrees) < unseen) return {};
  looks_[who] = degrees;
  return {StoryOrder("CharaLookAt", who, "(" + std::to_string(degrees) + ",0)", .3)};
}

StoryOrders StageCraft::LookAhead() {
  StoryOrders orders;
  for (const auto& [who, _] : marks_) Append(orders, Turn(who, 0));
  return orders;
}

// All look at the speaker, who looks at whom they answer, or at the player.
StoryOrders StageCraft::Look(const std::string& speaker, const std::string& text, const std::string& before) {
  const std::optional<int> own = MarkOf(speaker);
  // The player has no mark, so all look ahead. For another voice that isn't seen, everybody stays
  // as they are.
  if (!own) return speaker == "*" ? LookAhead() : StoryOrders();
  StoryOrders orders;
  for (const auto& [who, mark] : marks_) {
    if (who != speaker && mark != *own) Append(orders, Turn(who, AngleBetween(mark, *own)));
  }
  const bool isToPlayer = before == "choice" || Mentions(text, {"<player>", "あなた", "あんた", "きみ"});
  // Who goes on speaking answers nobody new and keeps their look, unless the words turn to the
  // player.
  const std::optional<int> answered = before == speaker ? std::nullopt : MarkOf(before);
  if (isToPlayer || marks_.size() == 1) {
    Append(orders, Turn(speaker, 0));
  } else if (answered && *answered != *own) {
    constexpr double partly = .7; // the player is there, too
    // From mark 2 to mark 4 the full angle is -51, of which -36 is left.
    Append(orders, Turn(speaker, int(std::lrint(AngleBetween(*own, *answered) * partly))));
  }
  return orders;
}

std::string StageCraft::FeelingOf(const std::string& speaker, const std::string& face, const std::string& motion,
                                  std::string_view plain) const {
  // The more exact entry wins: "Shy 6" is a sigh, while "Shy" alone has no entry.
  std::string_view feeling = FeelingFor(face + " " + motion);
  if (feeling.empty()) feeling = FeelingFor(face);

  std::string words(plain);
  // If nothing is left without these signs, the line is a silence, unless the face already means
  // tears or shock.
  for (std::string_view stop : {"…", "。", "！", "？"}) words = engine::Replace(words, stop, "");
  std::string_view unquoted = plain;
  while (unquoted.ends_with("」")) unquoted.remove_suffix(std::string_view("」").size());
  if (words.empty()) {
    if (!IsOneOf(feeling, "tears", "shock")) feeling = "silence";
  } else if (face == "Surprise" && unquoted.ends_with("？")) {
    // A surprised question replaces the surprise found by the face. The order of these cases
    // matters, as only the first that fits is used.
    feeling = "doubt";
  } else if (motion == "5" && plain.ends_with("？") && IsOneOf(face, "Normal", "Trouble", "Serious", "Surprise")) {
    feeling = "question";
  } else if (plain.starts_with("♪")) {
    feeling = "joy";
  }
  // What is meant seriously stays without drops and steam.
  if (feeling == "tears" && !plain.ends_with("！")) return "";
  const StoryCast::Person* person = cast_.FindPerson(speaker);
  const bool isEnemy = person && person->IsEnemy();
  // Enemies show just these three; other feelings are dropped.
  return isEnemy && !IsOneOf(feeling, "silence", "surprise", "shine") ? "" : std::string(feeling);
}

StoryOrders StageCraft::Feel(const std::string& speaker, const std::string& face, const std::string& motion,
                             const std::string& text, const std::string& asked, size_t rowCount) {
  constexpr int longAgo = 40, pause = 4, always = 9;
  // A feeling written in the line replaces the one worked out, and "-" asks for none.
  const std::string feeling = asked.empty() ? FeelingOf(speaker, face, motion, WithoutMarks(text)) : asked;
  // Counted before any return, so lines without a feeling lengthen the pause, too.
  quiet_++;
  if (feeling.empty() || feeling == "-" || !MarkOf(speaker)) return {};
  const int force = asked.empty() ? ForceOf(feeling) : always;
  const auto last = felt_.find(speaker);
  const bool isAgain =
      last != felt_.end() && last->second.first == feeling && int(rowCount) - last->second.second < longAgo;
  // A feeling that was asked for has force 9, which makes the pause negative, and may repeat.
  // Others wait, and the same one doesn't come again within 40 rows of the script, which are more
  // than 40 lines when lines take several rows.
  if (quiet_ < pause - force || (isAgain && asked.empty())) return {};
  quiet_ = 0;
  felt_[speaker] = {feeling, int(rowCount)};
  return {StoryOrder("CharaEmotion", speaker, "ef_adv_" + feeling)};
}

// The camera

StoryOrders StageCraft::MoveCamera(const Point& to, double seconds) {
  // While the camera's place is unknown this comparison fails, so the order is given even for
  // home.
  if (camera_ == to) return {};
  camera_ = to;
  return {StoryOrder("CameraSlide", to.Text(), seconds)};
}

// The edge of the screen cuts nobody in half. Where many stand the camera stays farther away for that.
StageCraft::Point StageCraft::Near(const std::string& who, double closeness) const {
  constexpr double distance = 4.6, widthOfView = .321, body = .3; // as the camera begins, on a narrow phone
  constexpr double step = .05, most = .8, farthest = .3, up = .09;
  const double place = PlaceOf(MarkOf(who).value_or(3));
  // Half the visible width at the people's distance. The speaker must be inside by more than half
  // a body, and nobody else may stand within .3 of an edge.
  const auto showsWhole = [&](double x, double near) {
    const double half = (distance - near) * widthOfView;
    return half - std::abs(place - x) > body && std::ranges::none_of(marks_, [&](const auto& each) {
             return std::abs(half - std::abs(PlaceOf(each.second) - x)) < body;
           });
  };
  const double best = std::round(place * closeness * .75 / step) * step;
  // Tries to step aside before stepping back. For somebody on mark 3 with another on mark 1, half
  // the view at .8 is 1.22, and its edge would cut the one at -1.2. At x = -.3 that one is .9 from
  // the middle and wholly in view, so the camera goes there.
  for (double near = closeness; near > farthest; near -= step) {
    for (double aside = 0; aside <= most; aside += step) {
      for (const double x : {best - aside, best + aside}) {
        if (showsWhole(x, near)) return {std::round(x * 100) / 100, up, std::round(near * 100) / 100};
      }
    }
  }
  // Nothing fitted, or the closeness was .3 or less, for which no search is made.
  return {best, up, closeness};
}

StoryOrders StageCraft::FollowWithCamera(const std::string& speaker, const std::string& face, const std::string& before,
                                         bool isOrdered, bool isInBranch) {
  // The first line after the branches brings the camera back to where the choice found it. If that
  // line moves the camera itself, the old place is just forgotten.
  if (strayed_ && !isInBranch) {
    const Point back = *std::exchange(strayed_, std::nullopt);
    return isOrdered ? StoryOrders() : MoveCamera(back, .7);
  }
  if (isOrdered || !MarkOf(speaker)) return {};
  // After a choice the one before is "choice", so the camera goes back even if the same person
  // speaks on.
  if (isLent_ && before != speaker) {
    isLent_ = false;
    return MoveCamera(home, .7);
  }
  // Only from home, so a place that was ordered isn't given up for tears.
  if (IsOneOf(face, "Cry", "Special_4") && !isLent_ && camera_ == home) {
    isLent_ = true;
    return MoveCamera(Near(speaker), 1);
  }
  return {};
}

StoryOrders StageCraft::Lean(double degrees) {
  // The roll is relative, so only the difference is ordered: 5 and then 2 degrees gives 5 and then
  // -3.
  const double turn = degrees - std::exchange(tilt_, degrees);
  return {StoryOrder("CameraRoll", "(0,0," + engine::ToText(turn) + ")", .35)};
}

StoryOrders StageCraft::Reset() {
  // Jumps without time, which would be seen in a lit picture. People keep their marks.
  StoryOrders orders = MoveCamera(home, 0);
  if (tilt_ != 0) orders.emplace_back("CameraRoll", "(0,0," + engine::ToText(-tilt_) + ")", 0);
  tilt_ = 0;
  isLent_ = false;
  strayed_.reset();
  return orders;
}

// Branches

// Another one may have been played: who looks where isn't known, nor where the camera is.
void StageCraft::EndBranch(Branches& branches) {
  for (const auto& [who, _] : marks_) {
    const auto known = branches.looks.find(who);
    // Compared with the look at the choice, where a missing entry means straight ahead.
    if (LookOf(who) != (known == branches.looks.end() ? 0 : known->second)) branches.turned.push_back(who);
  }
  looks_ = branches.looks;
  // Set if this branch moved the camera, and kept if a later one doesn't.
  if (camera_ != branches.camera) strayed_ = branches.camera;
  camera_ = branches.camera;
  isLent_ = branches.isLent;
}

void StageCraft::EndBranches(const Branches& branches) {
  constexpr int anywhere = 99;
  // No angle goes beyond 60, so from 99 the next turn is too large to be dropped, whichever branch
  // was played.
  for (const std::string& who : branches.turned) looks_[who] = anywhere;
  if (strayed_) camera_.reset();
}
