#pragma once

#include "engine/motion/Animator.h"

class CharaModel;

// Now and then lets a waiting character do something else than stand there. Models whose motions have no second idle
// never do.
class CharaModelIdle2 {
 public:
  // What the animator's parameter "idl_02" asks for.
  enum Next : int32_t { NextIdl1, NextIdl2, NextForceIdl1 };
  static constexpr const char* DummyName = "DUMMY_idl_02";

  bool active = false;
  bool enabled = false;
  engine::Vector2 waitTime{0, 0}; // seconds, from and to
  float timer = 0;

  void Setup(const CharaModel& model);
  void SetActive(bool isActive);
  void Update(); // once a frame

 private:
  void SetWaitTime();

  engine::Ref<engine::Animator> animator_;
};
