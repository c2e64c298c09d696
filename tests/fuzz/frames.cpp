// Reads arbitrary bytes as frames of the action server.
#include <optional>
#include <string>
#include <vector>

#include "net/action/MessageFrames.h"
#include "tests/fuzz/Fuzzer.h"

// Messages made for this test: one with a field of many kinds, nested and repeated ones included,
// and one without fields.
struct FuzzMsgPackGen {
  struct Part {
    int16_t number = 0;
    std::vector<std::string> texts;
    DESCRIBE(Part, number, texts)
  };
  struct All : Pelmo::PoolableMsgPackData<All> {
    int8_t small = 0;
    uint32_t large = 0;
    int64_t huge = 0;
    float real = 0;
    bool truth = false;
    std::string text;
    PacketAttr choice = PacketAttr::Normal;
    Part part;
    std::vector<Part> parts;
    std::vector<uint8_t> bytes;
    std::optional<int32_t> maybe;
    MESSAGE(All, 1, Notice, Room, Normal, small, large, huge, real, truth, text, choice, part, parts, bytes, maybe)
  };
  struct Nothing : Pelmo::PoolableMsgPackData<Nothing> {
    MESSAGE(Nothing, 2, Notice, Room, Normal)
  };
};

namespace {

using Pelmo::MessageFrames;
using Step = MessageFrames::Step;

constexpr Pelmo::MessageType messages[] = {Pelmo::messageTypeOf<FuzzMsgPackGen::All>,
                                           Pelmo::messageTypeOf<FuzzMsgPackGen::Nothing>};
const Pelmo::MessageCatalogue catalogue{messages};

// A message that was read can be sent, and reads the same.
void SendBack(MessageFrames& frames, Step& step) {
  const std::string sent(frames.Pack(step.header, *step.data));
  Step again = frames.Unpack(sent, true);
  // The frame must be read to its last byte, with nothing left over.
  Fuzzer::Demand(again.outcome == Step::Message && again.length == sent.size());
  // With a crypt set, only reading the frame back is demanded, not the same bytes.
  if (!frames.crypt) Fuzzer::Demand(frames.Pack(again.header, *again.data) == sent);
}

void ReadAll(MessageFrames& frames, std::string_view bytes, bool check_length) {
  while (!bytes.empty()) {
    Step step = frames.Unpack(bytes, check_length);
    // A length of 0 goes with Incomplete and nothing else, so each further pass takes at least one
    // byte and the loop ends.
    Fuzzer::Demand(step.length <= bytes.size() && (step.length == 0) == (step.outcome == Step::Incomplete));
    Fuzzer::Demand((step.data != nullptr) == (step.outcome == Step::Message));
    if (step.outcome == Step::Incomplete) return;
    // Other outcomes bring no data; their bytes are skipped and reading goes on behind them.
    if (step.data) SendBack(frames, step);
    bytes.remove_prefix(step.length);
  }
}

void ReadFrames(std::string_view input) {
  static MessageFrames plain(catalogue);
  static MessageFrames enciphered(catalogue);
  // Runs once, on the first input, and gives the same crypt to the frames and to the default case
  // below. All three statics last from one input to the next.
  static auto crypt = enciphered.crypt = std::make_shared<MsgPackAESCrypt>("key");
  if (input.empty()) return;
  // The lowest two bits of the first byte choose the way, and the rest is the content: 6 & 3 is 2,
  // so a first byte of 6 goes to the enciphered frames.
  const int kind = input[0] & 3;
  const std::string_view bytes = input.substr(1);
  switch (kind) {
    case 0:
    case 1:
      ReadAll(plain, bytes, kind == 0);
      break;
    case 2:
      ReadAll(enciphered, bytes, true);
      break;
    default: { // well enciphered, whatever it is
      std::string closed;
      std::string body;
      // Random bytes would hardly ever decipher, so they are enciphered here first; that way they
      // reach the code behind the deciphering.
      Fuzzer::Demand(crypt->EncryptBytes(bytes, closed));
      engine::MessagePackWriter(body).WriteBytes(closed);
      ReadAll(enciphered, body, false);
    }
  }
  // Every Step is gone once ReadAll returns, so a message still counted as in use was not given
  // back.
  Fuzzer::Demand(FuzzMsgPackGen::All::GetInfo().useCount == 0);
}

const Fuzzer framed("frames", {.run = &ReadFrames, .longest = 4000});

} // namespace
