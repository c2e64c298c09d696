#pragma once

class InGameManager;

namespace engine {
class Camera;
}

// Keeps in sight whom a battle shows: those who act and those at whom they aim, or the opponents while nobody acts.
namespace InGameSight {

// Each frame, when the camera has moved. Whoever stands before them can be seen through, as a whole.
void Clear(const InGameManager& battle, const engine::Camera& camera);

} // namespace InGameSight
