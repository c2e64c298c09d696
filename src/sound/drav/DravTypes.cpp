/*
 * Turns records into labelled text with a line for each value, except Timing, which goes on one
 * line, as in "2, 1, 0".
 */
#include "sound/drav/DravTypes.h"

#include "engine/text/Format.h"

using engine::Format;

namespace DRAV {

std::string Timing::ToString() const {
  return Format("{0}, {1}, {2}", bar, beat, unit);
}

std::string SABSoundInfo::ToString() const {
  // isLoop is a whole int32_t, so it is compared with 0 and any other value counts as set. The
  // name ends at its first zero byte.
  return Format(
      "name : {0}\nnumber : {1}\nvolume : {2}\nplayLength : {3}\ninnnerRange : {4}\naudiobleRange : {5}\n"
      "isLoop : {6}\n",
      name.Text(), number, volume, playLength, innnerRange, audiobleRange, isLoop != 0);
}

std::string MABMusicInfo::ToString() const {
  return Format(
      "name : {0}\nvolume: {1}\naudiobleRange: {2}\nnumber: {3}\ninnerRange: {4}\nuseGranular: {5}\n"
      "sampleRate: {6}\nnumSection: {7}\nnumMode: {8}\n",
      name.Text(), volume, audiobleRange, number, innerRange, useGranular != 0, sampleRate, numSection, numMode);
}

std::string MABInstrumentInfo::ToString() const {
  // The two ranges are printed in the opposite order to the record's fields, so the arguments
  // follow the placeholders and not the layout.
  return Format("name : {0}\nnumber : {1}\nplayLength : {2}\nvolume : {3}\naudiobleRange : {4}\ninnerRange : {5}\n",
                name.Text(), number, playLength, volume, audiobleRange, innerRange);
}

std::string MABMaterialInfo::ToString() const {
  return Format("number : {0}\nformat : {1}\nchannel : {2}\nsampleRate : {3}\nloopStart : {4}\nloopEnd : {5}\n", number,
                sampleFormat, channel, sampleRate, loopStart, loopEnd);
}

} // namespace DRAV
