/*
 * Fades the figures that stand between the camera and the faces worth seeing. Each call first
 * collects the cards to be seen, then tests every other present card against the lines from the
 * eye to their faces, and moves its presence a step towards the wanted value. The presence of the
 * last call feeds back into the test, which keeps figures from flickering.
 */
#include "battle/stage/InGameSight.h"

#include <algorithm>
#include <vector>

#include "battle/stage/InGameCardStageObjects.h"
#include "battle/state/InGameCard.h"
#include "battle/state/InGameEntities.h"
#include "battle/state/InGameManager.h"
#include "engine/device/Clock.h"
#include "engine/draw/Camera.h"
#include "engine/math/Scalars.h"

using engine::Vector2;
using engine::Vector3;

namespace {

bool IsThere(const InGameCard* card) {
  const InGameCharacterObject* character = card ? card->characterObject() : nullptr;
  return character && character->isInitialized && character->Object().IsActive() && card->isWorking();
}

Vector3 FaceOf(const InGameCard& card) {
  return card.stageObjects->GetFacePosition();
}

std::vector<const InGameCard*> CardsToSee(const InGameManager& battle) {
  std::vector<const InGameCard*> shown;
  for (const InGamePlayer* player : battle.entities->players) {
    const InGameCard* actor = player->actionCard;
    // An actor who is not there is skipped together with the targets.
    if (!IsThere(actor)) continue;
    shown.push_back(actor);
    std::ranges::copy_if(actor->actionTargetList, std::back_inserter(shown), &IsThere);
  }
  if (!shown.empty()) return shown;
  std::ranges::copy_if(battle.entities->cards, std::back_inserter(shown),
                       [](const InGameCard* card) { return IsThere(card) && !card->player.isFriendSide(); });
  return shown;
}

// Whether that card's figure covers the face, seen from the eye. All breathe, so whoever has given way does so until
// the face is clearly free.
bool Covers(const InGameCard& card, const Vector3& eye, const Vector3& face) {
  // With the eye at (0, 0) and the face at (0, 10) on the ground, a card at (0.5, 5) is 0.5 off
  // the line: too far to start covering at 0.4, but near enough to go on at 0.55.
  const float margin = card.characterObject()->presence() < 1 ? 0.15f : 0;
  const float halfWidth = 0.4f + margin, hair = 0.5f + margin; // metres, with a hat
  const Vector3 place = card.characterObject()->_position();
  const Vector2 way(face.x - eye.x, face.z - eye.z), aside(place.x - eye.x, place.z - eye.z);
  // The lower bound avoids a division by zero when the eye is straight above the face.
  const float along = dot(aside, way) / std::max(dot(way, way), 0.01f); // 0 at the eye, 1 at the face
  return along > 0 && along < 0.9f && length(aside - way * along) < halfWidth &&
         engine::Lerp(eye.y, face.y, along) < FaceOf(card).y + hair;
}

} // namespace

void InGameSight::Clear(const InGameManager& battle, const engine::Camera& camera) {
  constexpr float least = 0.3f, leastOfChooser = 0.6f, speed = 4; // a second
  const std::vector<const InGameCard*> shown = CardsToSee(battle);
  const Vector3 eye = camera.Object().Position();
  const float step = speed * engine::Clock::Current().FrameTime();
  for (const InGameCard* card : battle.entities->cards) {
    if (!IsThere(card)) continue;
    const bool isInTheWay =
        !std::ranges::count(shown, card) &&
        std::ranges::any_of(shown, [&](const InGameCard* other) { return Covers(*card, eye, FaceOf(*other)); });
    InGameCharacterObject& character = *card->characterObject();
    // A card that its player has selected stays more visible than others in the way.
    const float wanted = !isInTheWay ? 1 : card->player.selectCard == card ? leastOfChooser : least;
    // Presence changes by at most one step: at 4 a second, going from 1 to 0.3 takes 0.175
    // seconds.
    character.SetPresence(std::clamp(wanted, character.presence() - step, character.presence() + step));
  }
}
