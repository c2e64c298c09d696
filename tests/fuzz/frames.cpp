// Reads arbitrary bytes as frames of the action server. From the project's folder:
//
//   clang++-16 -std=c++20 -O1 -g -fwrapv -DMSGPACK_NO_BOOST -fsanitize=fuzzer,address,undefined \
//     -fno-sanitize-recover=all -Wno-invalid-offsetof -Isrc tests/fuzz/frames.cpp src/net/action/Message*.cpp \
//     src/net/crypt/AESCryptBase.cpp src/core/objects/ObjectPool.cpp src/engine/base/*.cpp src/engine/tasks/Task*.cpp \
//     src/engine/describe/{Description,MessagePack}.cpp src/engine/text/Utf.cpp -lcrypto -o build/fuzz-frames
//   build/fuzz-frames -max_total_time=600 -max_len=4000 -timeout=5
//
// What it finds belongs into tests/net/action/MessageFramesTest.cpp, as small as it gets.
#include <cstdint>
#include <cstdlib>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Log.h"
#include "net/action/MessageFrames.h"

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

void Require(bool holds) {
  if (!holds) std::abort();
}

struct Quiet : engine::LogSink {
  void Write(engine::LogLevel, std::string_view, std::string_view) override {}
};

// A message that was read can be sent, and reads the same.
void SendBack(MessageFrames& frames, Step& step) {
  const std::string sent(frames.Pack(step.header, *step.data));
  Step again = frames.Unpack(sent, true);
  Require(again.outcome == Step::Message && again.length == sent.size());
  if (!frames.crypt) Require(frames.Pack(again.header, *again.data) == sent);
  Pelmo::IPacketData::Release(again.data);
}

void ReadAll(MessageFrames& frames, std::string_view bytes, bool check_length) {
  while (!bytes.empty()) {
    Step step = frames.Unpack(bytes, check_length);
    Require(step.length <= bytes.size() && (step.length == 0) == (step.outcome == Step::Incomplete));
    Require((step.data != nullptr) == (step.outcome == Step::Message));
    if (step.outcome == Step::Incomplete) return;
    if (step.data) SendBack(frames, step);
    Pelmo::IPacketData::Release(step.data);
    bytes.remove_prefix(step.length);
  }
}

} // namespace

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  static Quiet quiet;
  static MessageFrames plain(catalogue);
  static MessageFrames enciphered(catalogue);
  static auto crypt = enciphered.crypt = std::make_shared<MsgPackAESCrypt>("key");
  if (size == 0) return 0;
  const std::string_view bytes(reinterpret_cast<const char*>(data) + 1, size - 1);
  switch (data[0] % 4) {
    case 0:
    case 1:
      ReadAll(plain, bytes, data[0] % 4 == 0);
      break;
    case 2:
      ReadAll(enciphered, bytes, true);
      break;
    default: { // well enciphered, whatever it is
      std::string closed;
      std::string body;
      Require(crypt->EncryptBytes(bytes, closed));
      engine::MessagePackWriter(body).WriteBytes(closed);
      ReadAll(enciphered, body, false);
    }
  }
  Require(FuzzMsgPackGen::All::GetInfo().useCount == 0);
  return 0;
}
