#pragma once

// The special direction of a gacha, which plays a battle scene.
class GachaDirectionSp {
 public:
  // One plays, and the scene's own sounds are not to be heard.
  static bool isSilent() { return false; }
  static bool isValid() { return false; } // one plays

  // The motions of its characters tell it what they did.
  static void OnDeleteSpecialBG() {}
};
