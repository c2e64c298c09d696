#pragma once

class InGameCharacterObject;

// The weight of blows: who strikes and who is hit stand still for a moment, and whoever is hit flashes and is thrown
// back a little. Only the model moves, not the character. A part of InGameCharacterObject.
class InGameCharacterBlow {
 public:
  explicit InGameCharacterBlow(InGameCharacterObject& character) : character_(character) {}

  // Its own blow has met somebody.
  void Feel(bool isHard);

  void Take(bool isHard);
  void Update();
  void End(); // as if there had been none

 private:
  void Show(float thrown, float flash) const; // metres, and how white it is

  InGameCharacterObject& character_;
  float still_ = 0;  // seconds in which it doesn't move yet
  float way_ = 0;    // metres; 0 while it feels none
  float passed_ = 0; // seconds since it was hit
};
