/*
 * Carries out the motions, faces and mouth movements that belong to a spoken line, each at its
 * time. Setup reads them and sets the clock back, Update runs those that fall into the present
 * frame, and Cleanup settles what is left when the line ends. What has run leaves cmds_, so
 * nothing runs twice.
 */
#include "game/story/script/AdventureTalkInCmds.h"

#include "core/text/CsvReader.h"
#include "engine/device/Clock.h"
#include "game/story/script/AdvCommand.h"
#include "stage/story/IAdventureFacade.h"

std::vector<AdventureTalkInCmds::Cmd> AdventureTalkInCmds::Parse(std::string_view commands) {
  std::vector<Cmd> cmds;
  // Each row has the kind, the time, the person and a field that is skipped, then what the kind
  // needs. A time that doesn't read is 0; a row of another kind is left out.
  for (CsvReader csv{std::string(commands)}; !csv.isAllEnd(); csv.NextLine()) {
    std::string name, time, unread;
    Cmd cmd;
    csv.Pop(name);
    csv.Pop(time);
    csv.Pop(cmd.charaName);
    csv.Pop(unread);
    cmd.time = engine::ParseFloat(time).value_or(0);
    if (name == "Motion") {
      Motion& motion = cmd.what.emplace<Motion>();
      csv.Pop(motion.motionID);
      csv.Pop(motion.param);
    } else if (name == "Face") {
      Face& face = cmd.what.emplace<Face>();
      std::string keepLookAt;
      csv.Pop(face.faceType);
      csv.Pop(keepLookAt);
      csv.Pop(face.speedScale);
      face.keepLookAt = keepLookAt == "True";
    } else if (name == "Lip") {
      std::string scale;
      csv.Pop(scale);
      cmd.what = Lip{engine::ParseFloat(scale).value_or(0)};
    } else {
      continue;
    }
    cmds.push_back(std::move(cmd));
  }
  return cmds;
}

void AdventureTalkInCmds::Setup(std::string_view commands) {
  constexpr float justBefore = -0.00001f; // so that those at 0 come with the first frame
  // What was left of the line before is replaced without being run, so Cleanup has to come first
  // if it matters.
  time_ = justBefore;
  cmds_ = Parse(commands);
}

void AdventureTalkInCmds::Update(IAdventureFacade* stage, ILipFacade* lips) {
  if (!stage || cmds_.empty()) return;
  const float before = time_;
  time_ += engine::Clock::Current().FrameTime();
  // Backwards, so that erasing one doesn't shift those still to be looked at.
  for (size_t i = cmds_.size(); i-- > 0;) {
    // Open below and closed above, so neighbouring frames share no moment: from 0.48 to 0.5 runs
    // one at 0.5, and the next frame passes it over.
    if (cmds_[i].time <= before || cmds_[i].time > time_) continue;
    Run(cmds_[i], *stage, lips);
    cmds_.erase(cmds_.begin() + std::ptrdiff_t(i));
  }
}

void AdventureTalkInCmds::Cleanup(IAdventureFacade* stage, ILipFacade* lips) {
  // The empty name puts all mouths back to 1, needed only if a Lip has run.
  if (std::exchange(executedLip_, false) && lips) lips->SetRandomMouthWeightScale("", 1);
  if (!stage) return;
  // Of each kind and person only the last one counts; mouths are shut now.
  for (size_t last = cmds_.size(); last-- > 0;) {
    const Cmd later = cmds_[last];
    const auto isOutdone = [&later](const Cmd& cmd) {
      const bool isSame = cmd.what.index() == later.what.index() && cmd.charaName == later.charaName;
      return std::holds_alternative<Lip>(cmd.what) || (isSame && cmd.time <= later.time);
    };
    const auto end = cmds_.begin() + std::ptrdiff_t(last);
    const auto gone = std::remove_if(cmds_.begin(), end, isOutdone);
    // Those kept have moved to the front, and the loop goes on with the last of them. With mira's
    // Face at 1 and at 2, the later one removes the earlier and last becomes 0.
    last = size_t(gone - cmds_.begin());
    cmds_.erase(gone, end);
  }
  for (size_t i = cmds_.size(); i-- > 0;) Run(cmds_[i], *stage, lips);
  cmds_.clear();
}

void AdventureTalkInCmds::Run(const Cmd& cmd, IAdventureFacade& stage, ILipFacade* lips) {
  if (const auto* motion = std::get_if<Motion>(&cmd.what)) {
    stage.PlayMotion(cmd.charaName, AdvCommand::ToMotionID(motion->motionID), AdvCommand::ToMotionParam(motion->param),
                     {});
  } else if (const auto* face = std::get_if<Face>(&cmd.what)) {
    FaceType type;
    // A face that isn't known leaves the person as they are.
    if (!AdvCommand::TryStringToEnum(face->faceType, type)) return;
    stage.SetCharacterFace(cmd.charaName, type, face->keepLookAt, engine::ParseFloat(face->speedScale).value_or(1));
  } else if (lips) {
    lips->SetRandomMouthWeightScale(cmd.charaName, std::get<Lip>(cmd.what).weightWcale);
    executedLip_ = true;
  }
}
