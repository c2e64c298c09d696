#pragma once

#include <string>
#include <vector>

#include "engine/draw/Camera.h"
#include "engine/math/Color.h"
#include "engine/math/Curve.h"
#include "engine/motion/Animator.h"
#include "engine/motion/AnimatorController.h"
#include "engine/objects/SceneObject.h"
#include "records/enums/Adventure.h"
#include "stage/model/CharaModel.h"
#include "stage/model/PosRot.h"

// What designers set for the presentation of a draw. Times are in seconds; curves go from 0 to 1 while something moves.
namespace gacha_cuts {

// A cover of the screen. It comes in its colour, and goes as it stands.
struct Fade {
  engine::Color color = engine::Color::White;
  float outDelay = 0;
  float outTime = 0;
  float inDelay = 0;
  float inTime = 0;
  DESCRIBE(Fade, color, outDelay, outTime, inDelay, inTime)
};

struct Se {
  engine::Ref<engine::Object> clip;
  float delay = 0;
  float volume = 1;
  DESCRIBE(Se, clip, delay, volume)
};

// Effects of the main camera: code that switches them on, and off again.
struct PP {
  std::string enableCode;
  float enableDelay = 0;
  float enableTime = 0;
  std::string disableCode;
  float disableDelay = 0;
  float disableTime = 0;

  void Disable() const; // at once; the stage then looks as it did
  DESCRIBE(PP, enableCode, enableDelay, enableTime, disableCode, disableDelay, disableTime)
};

// What is said before the register is opened, and how. The second clip cuts off the first.
struct Voice {
  FaceType faceType{};
  std::string charaState;
  std::string cameraState;
  std::string serifText;
  engine::Ref<engine::Object> clip;
  float delayTime = 0;
  engine::Ref<engine::Object> clip2;
  float delayTime2 = 0;
  DESCRIBE(Voice, faceType, charaState, cameraState, serifText, clip, delayTime, clip2, delayTime2)
};

// Somebody who presents it.
struct Chara {
  int32_t modelID = 0;
  bool needWeapon = false;
  PosRot posRot;
  engine::Ref<engine::AnimatorController> animCtrl;
  std::string playState;
  bool needFaceData = false;
  int32_t texFace = 0;
  bool disableSwinger = false;

  engine::Ref<CharaModel> instance;          // null for one that didn't come
  engine::Ref<engine::SceneObject> moveRoot; // motions move this one, and the model follows
  DESCRIBE(Chara, modelID, needWeapon, posRot, animCtrl, playState, needFaceData, texFace, disableSwinger)
};

// A part of the stage that plays along, or that one of the presenters holds.
struct BGObject {
  std::string path;
  PosRot posRot;
  int32_t modelIndex = 0;
  CharaModelTransformType attachTarget{};
  engine::Ref<engine::AnimatorController> animCtrl;

  engine::Ref<engine::Animator> animator;
  DESCRIBE(BGObject, path, posRot, modelIndex, attachTarget, animCtrl)
};

struct FirstCut {
  engine::Ref<engine::SceneObject> obj;
  engine::Ref<engine::Camera> camera;
  engine::Ref<engine::SceneObject> cameraTransform; // its scale along z is the angle of view
  engine::Ref<engine::Animator> cameraAnimator;
  Se lastSe;
  std::vector<Voice> voices; // by VoiceType
  std::vector<Chara> charas; // the first one speaks
  std::vector<BGObject> bgs;
  engine::Ref<engine::AnimatorController> cameraAnimCtrl;
  float rareTime = 0; // when the others see for themselves who comes, in shares of the first one's motion
  DESCRIBE(FirstCut, obj, camera, cameraTransform, cameraAnimator, lastSe, voices, charas, bgs, cameraAnimCtrl,
           rareTime)
};

// The register, which opens after a tap.
struct BinderCut {
  engine::Ref<engine::SceneObject> binderCutObject;
  engine::Ref<engine::SceneObject> binderTransform;
  engine::Ref<engine::Camera> binderCamera;
  engine::Ref<engine::SceneObject> binderCameraTransform;
  engine::Ref<engine::SceneObject> binderParent;
  engine::Ref<engine::Animator> binderAnimator;
  engine::Ref<engine::AnimatorController> binderAnimCtrl;
  std::vector<engine::Ref<engine::Material>> binderMaterials; // by BinderLogoType
  PP pp;
  DESCRIBE(BinderCut, binderCutObject, binderTransform, binderCamera, binderCameraTransform, binderParent,
           binderAnimator, binderAnimCtrl, binderMaterials, pp)
};

struct BinderTapFx {
  engine::Ref<engine::SceneObject> effectUI;
  engine::Ref<engine::SceneObject> effect3D;
  PP pp;
  DESCRIBE(BinderTapFx, effectUI, effect3D, pp)
};

// All letters land on the page.
struct FilesCut {
  engine::Vector2 filePlaceDistance{0, 0};
  float filePlaceTimeSpan = 0;
  engine::Vector2 filePlaceAnimStartPosScale{1, 1};
  float filePlaceAnimStartScale = 1;
  float filePlaceAnimTime = 0;
  engine::Curve filePlaceAnimCurve;
  float filesAnimTime = 0;
  float filesAnimStartScale = 1;
  float filesAnimEndScale = 1;
  engine::Curve filesAnimCurve;
  DESCRIBE(FilesCut, filePlaceDistance, filePlaceTimeSpan, filePlaceAnimStartPosScale, filePlaceAnimStartScale,
           filePlaceAnimTime, filePlaceAnimCurve, filesAnimTime, filesAnimStartScale, filesAnimEndScale, filesAnimCurve)
};

// One of them comes near.
struct FileCut {
  engine::Vector2 startPos{0, 0};
  engine::Vector2 endPos{0, 0};
  engine::Curve posCurve;
  float startRot = 0; // degrees
  float endRot = 0;
  engine::Curve rotCurve;
  float startScale = 1;
  float endScale = 1;
  engine::Curve scaleCurve;
  float time = 0;
  DESCRIBE(FileCut, startPos, endPos, posCurve, startRot, endRot, rotCurve, startScale, endScale, scaleCurve, time)
};

// It turns into a better one.
struct RarityupCut {
  float fileTargetScale = 1.5f;
  float fileScaleTime = 0.8f;
  engine::Curve fileScaleCurve = engine::Curve::EaseInOut(0, 0, 1, 1);
  float wait_N_R_Sr = 0;
  engine::Ref<engine::AnimatorController> animCtrlSR;
  DESCRIBE(RarityupCut, fileTargetScale, fileScaleTime, fileScaleCurve, wait_N_R_Sr, animCtrlSR)
};

} // namespace gacha_cuts
