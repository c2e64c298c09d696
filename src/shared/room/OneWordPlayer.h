#pragma once

#include <string>

#include "data/tables/CharaOneWordList.h"
#include "engine/base/Hold.h"
#include "engine/objects/Component.h"
#include "engine/tasks/Task.h"
#include "sound/OneVoice.h"

class CharaModel;
class CharaModelAdv;
class RichText;

// Lets one character say one line: its words in a bubble, its voice, and with a model a motion, a look and an effect.
// Afterwards the model stands as before. Whoever shows the character adds one to its object.
class OneWordPlayer : public engine::Component {
 public:
  struct Prms {
    int32_t motionID = 0;
    FaceType faceType = FaceType::Normal;
    std::string emotion; // an effect
    std::string text;
    std::string voice;
    bool isCutOutMotion = false; // breaks off what it does now

    void Setup(const CharaOneWordList::Access& row);
  };
  // Where the words appear.
  struct Message {
    engine::Ref<engine::SceneObject> object;
    engine::Ref<RichText> text;
    bool isInstant = false; // all letters at once
  };
  using Done = engine::Callback<void(OneWordPlayer& player)>;

  static constexpr int32_t KeepMotion = -99999;

  // To what it returns after a line; KeepMotion leaves it as it is.
  int32_t defaultMotionID = 100;
  FaceType defaultFaceType = FaceType::Normal;

  // Without a model it speaks for a picture.
  void Setup(CharaModel* model);

  // The line before it ends at once. One that keeps a page busy waits for taps: the first shows all words, the next
  // ends the line; with isAutoEnd so does the end of its voice, or of the time to read it. Any other goes by itself,
  // and counts as done when it shows.
  void Play(const Prms& prms, const Message& message, const engine::Hold& busy, bool isAutoEnd, const Done& done);
  // A bubble that the next line needs stays open.
  void Stop(const engine::SceneObject* keptMessage = nullptr);
  bool isPlaying() const; // its bubble is open

  // So much alpha a second; 0 for at once.
  engine::Task<> DoAlphaFade(float to_alpha, float speed);

  void OnLateFrame() override;
  void OnTeardown() override;

  COMPONENT(OneWordPlayer, Component)

 private:
  static bool IsTapped(); // the screen, anywhere, in this frame
  static bool IsSmartphoneMotion(int32_t motion);

  engine::Task<> DoPlay(Prms prms);
  engine::Task<> WaitForPlayer();
  engine::Task<> DoCheckSmartphone();
  void LoadAhead(const Prms& prms);
  void Act(const Prms& prms);
  void OnVoiceStarted();
  bool IsSpeaking() const;
  bool IsSeen() const; // a picture always is
  bool IsTextShown() const;
  void ShowTouchMark(bool isShown) const;
  void MoveMouth(bool isSpeaking);
  void StopVoice(bool isForgotten);
  void EndMsg(const engine::SceneObject* keptMessage = nullptr);
  void End();

  engine::Ref<CharaModel> charaModel_;
  Message message_;
  OneVoice voice_;
  bool hasVoice_ = false; // one was heard in this line
  bool isShown_ = false;  // the line is ready: its time runs
  bool isAutoEnd_ = false;
  bool isAdvAutoEnd_ = false;
  double waitTimer_ = 0; // until when it stays at least; 0 for no longer than its voice
  float afterWait_ = 0;
  engine::Hold busy_;
  Done onComplete_;
  engine::TaskHandle coPlay_, coCheckSmartphone_;
};
