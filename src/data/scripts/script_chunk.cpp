#include "data/scripts/script_chunk.h"

#include <lua.hpp>

#include "base/byte_reader.h"

namespace {

// Everything before the size of a text's length is the same on all machines that the scripts are compiled for.
constexpr std::string_view kHeader("\x1BLua\x51\x00\x01\x04", 8);
constexpr std::size_t kHeaderSize = 12;
constexpr int kDeepest = 200;  // functions inside functions; Lua's own compiler stops there too

enum ConstantType { kNil = 0, kBoolean = 1, kNumber = 3, kText = 4 };

// Copies a compiled script and gives the lengths of its texts 8 bytes, if they have 4. Lua itself would believe every
// length and count, and make room for it.
class Copier {
 public:
  explicit Copier(std::string_view script) : in_(script.data(), script.size()) {}

  bool Run() {
    in_.Magic(kHeader);
    out_.Raw(kHeader);
    lengthSize_ = in_.U8();
    if (lengthSize_ != sizeof(std::uint32_t) && lengthSize_ != sizeof(std::uint64_t)) return false;
    out_.U8(sizeof(std::size_t));
    Copy(kHeaderSize - kHeader.size() - 1);
    CopyFunction(0);
    return in_.Ok();
  }
  std::string_view Result() const { return {reinterpret_cast<const char*>(out_.Data().data()), out_.Size()}; }

 private:
  void Copy(std::size_t length) { out_.Span(in_.Span(length)); }

  void CopyText() {
    const auto length = lengthSize_ == sizeof(std::uint32_t) ? in_.U32() : in_.Get<std::size_t>();
    out_.Put<std::size_t>(length);
    Copy(length);
  }

  std::size_t CopyCount(std::size_t recordSize) {
    const std::int32_t count = in_.I32();
    out_.I32(count);
    return in_.Count(count, recordSize);
  }

  void CopyWords() { Copy(CopyCount(4) * 4); }

  void CopyConstant() {
    const std::uint8_t type = in_.U8();
    out_.U8(type);
    switch (type) {
      case kNil:
        return;
      case kBoolean:
        return Copy(1);
      case kNumber:
        return Copy(8);
      case kText:
        return CopyText();
      default:
        in_.Fail();
    }
  }

  void CopyFunction(int depth) {
    if (depth > kDeepest) return in_.Fail();
    CopyText();   // source
    Copy(2 * 4);  // lines
    Copy(4);      // upvalues, parameters, stack
    CopyWords();  // instructions
    for (std::size_t count = CopyCount(1); count > 0; --count) CopyConstant();
    for (std::size_t count = CopyCount(1); count > 0 && in_.Ok(); --count) CopyFunction(depth + 1);
    CopyWords();  // line of each instruction
    for (std::size_t count = CopyCount(12); count > 0; --count) {
      CopyText();  // local variable
      Copy(2 * 4);
    }
    for (std::size_t count = CopyCount(4); count > 0; --count) CopyText();  // upvalue
  }

  ByteReader in_;
  ByteWriter out_;
  std::size_t lengthSize_ = 0;
};

}  // namespace

int LoadChunk(lua_State* state, std::string_view script, const char* name, ScriptForm form) {
  if (!script.starts_with(kCompiledMark)) return luaL_loadbuffer(state, script.data(), script.size(), name);
  Copier copier(script);
  const bool isTaken = form == ScriptForm::kSourceOrCompiled;
  if (isTaken && copier.Run()) return luaL_loadbuffer(state, copier.Result().data(), copier.Result().size(), name);
  lua_pushfstring(state, "%s: %s", name, isTaken ? "the compiled script is damaged" : "a compiled script may not run");
  return LUA_ERRSYNTAX;
}
