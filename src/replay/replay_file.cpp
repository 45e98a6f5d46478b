// A replay's file: a banner, three words, a directory of chunks, the chunks, and then the records in their order.
#include <cstring>
#include <limits>

#include "base/clock.h"
#include "base/text.h"
#include "net/connection.h"
#include "net/packet.h"
#include "replay/replay_file_list.h"
#include "replay/replay_mgr.h"
#include "replay/section.h"

namespace {

constexpr std::uint32_t kClosedTag = 0x51525605, kUnclosedTag = 0x50515505;
constexpr std::uint32_t kTagOffset = 100, kDirOffset = 112, kBodyOffset = 362;
constexpr std::uint32_t kDirEntrySize = 10, kRecordHeadSize = 10;
constexpr std::uint16_t kDirEndMark = 111;
constexpr int kStepsOfRewrite = 1200;

Bytes MakeBanner() {
  constexpr int kVersion = 5;
  constexpr std::size_t kTextField = 95;
  const std::string text =
      FormatToString("<< Quorvane Replay File Version 0.%02d >>\r\n \xA1\xD8 Do not modify file! ", kVersion);
  return ByteWriter().Text(text, kTextField).Text("\r\n", kTagOffset - kTextField).Take();
}

Section DescribeHeader(CReplayMgr& replay) {
  return Section(950)
      .Words(961, replay.m_serviceType, replay.m_serverType, replay.m_sex)
      .Text(964, replay.m_charName, 64)
      .Text(965, replay.m_mapName, 20)
      .Words(966, replay.m_mapType, replay.m_cellX, replay.m_cellY, replay.m_startDir)
      .Words(970, replay.m_totalTime, replay.m_recordCount, replay.m_endOffset)
      .Field(
          973, [&] { return ByteWriter().Span(replay.m_options).Take(); },
          [&](const TaggedChunk& chunk) { replay.SetOptions(chunk.data); })
      .Words(960, replay.m_tagCopy);
}

}  // namespace

bool CReplayMgr::OpenFile(std::string_view path, OpenMode mode) {
  CloseFile();
  m_file = platform::File(path, mode == kWriting ? platform::File::Mode::Create : platform::File::Mode::Read);
  if (!m_file) return false;
  m_openMode = mode;
  m_dir = {};
  m_offset = kBodyOffset;
  m_recordIndex = 0;
  m_hasWriteFailed = m_isCutShort = m_seekPending = false;
  return true;
}

bool CReplayMgr::CloseFile() {
  const bool isRecording = m_openMode == kWriting;
  if (isRecording) WriteFileHeader(kLastHeader);
  const bool isKept = !m_file || m_file.Close();
  m_openMode = kClosed;
  return !isRecording || (isKept && !m_hasWriteFailed);
}

void CReplayMgr::ResetHeader() {
  CloseFile();
  static_cast<ReplayHeader&>(*this) = {};
  m_tag = m_tagCopy = kClosedTag;
  m_dir = {};
  m_offset = m_recordIndex = 0;
}

bool CReplayMgr::SetHeaderInfo(const ReplayHeader& facts) {
  if (facts.m_charName.empty() || facts.m_mapName.empty()) return false;
  static_cast<ReplayHeader&>(*this) = facts;
  m_tag = m_tagCopy = kClosedTag;
  return true;
}

bool CReplayMgr::ScrambleWords(std::span<std::uint8_t> bytes) const {
  constexpr int kDateShift = 5, kTimeShift = 3;
  const std::uint32_t a = m_dateWord >> kDateShift, b = m_timeWord >> kTimeShift;
  for (std::uint32_t i = 0; i < bytes.size() / 4; ++i) {
    std::uint32_t word;
    std::memcpy(&word, &bytes[4 * i], sizeof word);
    word ^= (i + 1 + a) * b;
    std::memcpy(&bytes[4 * i], &word, sizeof word);
  }
  return !bytes.empty();
}

// ---- Writing ----

bool CReplayMgr::WriteAt(std::uint32_t offset, ByteSpan bytes) {
  const bool fits = bytes.size() <= std::numeric_limits<std::uint32_t>::max() - offset;
  if (fits && m_file.Seek(offset, 0) && m_file.Write(bytes.data(), bytes.size())) return true;
  m_hasWriteFailed = true;
  return false;
}

bool CReplayMgr::WriteChunk(int type, ByteSpan data, ChunkMode mode) {
  if (m_openMode != kWriting || type < 1 || type >= kChunks || data.empty()) return false;
  DirEntry& entry = m_dir[type];
  if (mode == kNewChunk) {
    entry = {static_cast<std::uint16_t>(type), static_cast<std::uint32_t>(data.size()), m_offset};
    m_offset += entry.size;
  }
  if (entry.size != data.size()) return false;
  Bytes scrambled(data.begin(), data.end());
  ScrambleWords(scrambled);
  return WriteAt(entry.offset, scrambled);
}

// Until the last one, the header's copy of the tag tells readers that the recording was never closed.
int CReplayMgr::WriteFileHeader(int kind) {
  if (m_openMode != kWriting) return 0;
  if (kind == kRunningHeader) {
    if (++m_stepsSinceRewrite < kStepsOfRewrite) return 0;
    m_stepsSinceRewrite = 0;
  }
  m_dir.back().type = kDirEndMark;
  m_recordCount = m_recordIndex;
  m_endOffset = m_offset;
  m_tag = m_tagCopy = kind == kRunningHeader ? kUnclosedTag : kClosedTag;
  if (!WriteChunk(kHeader, DescribeHeader(*this).Write(), kind == kFirstHeader ? kNewChunk : kSameChunk)) return 0;
  ByteWriter out;
  if (kind == kFirstHeader) return WriteAt(0, out.Span(MakeBanner()).U32(m_tag).U32(m_dateWord).U32(m_timeWord).Data());
  for (const DirEntry& entry : m_dir) out.U16(entry.type).U32(entry.size).U32(entry.offset);
  return WriteAt(kDirOffset, out.Data());
}

void CReplayMgr::MarkRecordStart() {
  if (m_recordIndex == 0) m_dir[kRecords] = {kRecords, 0, m_offset};
}

bool CReplayMgr::AppendReplayRecord(ByteSpan record, Stamp stamp) {
  if (m_openMode != kWriting || m_hasWriteFailed) return false;
  if (record.empty() || record.size() > CQrvConnection::kMaxPacket || !FilterPacket(Packet(record).Id())) return false;
  ByteWriter head;
  head.I32(stamp == kStamped ? m_frameCount - m_startFrame : 0).U32(stamp == kStamped ? ElapsedMs(m_startTime) : 0);
  Bytes bytes = head.U16(static_cast<std::uint16_t>(record.size())).Span(record).Take();
  ScrambleWords(std::span(bytes).subspan(kRecordHeadSize));
  if (!WriteAt(m_offset, bytes)) return false;
  m_offset += static_cast<std::uint32_t>(bytes.size());
  ++m_recordIndex;
  return true;
}

bool CReplayMgr::FinishRecording() {
  if (m_state != kRecording && m_state != kRecordingMapChange) return true;
  SetState(kIdle);
  StopClock();
  if (CloseFile()) return true;
  // What was written before the disk was full may still play. Else nothing is left that looks like a replay.
  const std::string& path = CReplayFileList::GetInstance().m_path;
  if (!OpenFile(path, kReading) || !ReadFileHeader()) platform::RemoveFile(path);
  CloseFile();
  return false;
}

// ---- Reading ----

Bytes CReplayMgr::ReadAt(std::uint32_t offset, std::size_t length) const {
  if (m_openMode != kReading || (length > CQrvConnection::kMaxPacket && length > m_file.Size())) return {};
  Bytes bytes(length);
  return m_file.ReadAt(offset, bytes.data(), length) ? bytes : Bytes();
}

bool CReplayMgr::ReadFileHeader() {
  if (ParseFileHeader()) return true;
  ResetHeader();
  return false;
}

bool CReplayMgr::ParseFileHeader() {
  const Bytes head = ReadAt(kTagOffset, kBodyOffset - kTagOffset);
  ByteReader reader(head);
  static_cast<ReplayHeader&>(*this) = {};
  m_tag = m_tagCopy = reader.U32();
  m_dateWord = reader.U32();
  m_timeWord = reader.U32();
  if (m_tag != kClosedTag && m_tag != kUnclosedTag) return false;
  while (reader.Left() >= kDirEntrySize) {
    const DirEntry entry{reader.U16(), reader.U32(), reader.U32()};
    if (entry.type >= kChunks) break;
    m_dir[entry.type] = entry;
  }
  return DescribeHeader(*this).Read(ReadChunk(kHeader)) != -1 && m_tagCopy == m_tag && m_totalTime >= 0;
}

Bytes CReplayMgr::ReadChunk(int type) const {
  if (type < 1 || type >= kChunks || m_dir[type].offset == 0) return {};
  Bytes bytes = ReadAt(m_dir[type].offset, m_dir[type].size);
  ScrambleWords(bytes);
  return bytes;
}

void CReplayMgr::RewindRecords() {
  m_offset = m_dir[kRecords].offset;
  m_recordIndex = 0;
}

bool CReplayMgr::ReadRecordHead(std::uint32_t offset, RecordHead& head) const {
  const Bytes bytes = ReadAt(offset, kRecordHeadSize);
  head = {Packet(bytes).U32(4), Packet(bytes).U16(8)};
  return head.length != 0 && head.length <= CQrvConnection::kMaxPacket;
}

Bytes CReplayMgr::ReadPayload(std::uint32_t offset, const RecordHead& head) const {
  Bytes bytes = ReadAt(offset + kRecordHeadSize, head.length);
  ScrambleWords(bytes);
  return bytes;
}

// What no recorder writes is stepped over: among it are the packets that end the game.
bool CReplayMgr::ReadNextRecord(Bytes& packet) {
  while (m_state == kPlaying && m_recordIndex < m_recordCount) {
    RecordHead head;
    const bool hasHead = ReadRecordHead(m_offset, head);
    if (hasHead && head.time > static_cast<std::uint32_t>(m_playTime)) return false;
    packet = hasHead ? ReadPayload(m_offset, head) : Bytes();
    if (packet.empty()) {
      m_isCutShort = true;
      m_recordCount = m_recordIndex;
      m_totalTime = m_playTime;
      return false;
    }
    m_offset += kRecordHeadSize + head.length;
    ++m_recordIndex;
    m_recordTime = head.time;
    if (FilterPacket(Packet(packet).Id())) return true;
  }
  return false;
}

std::uint32_t CReplayMgr::Seek(int time) {
  constexpr int kMapChange = 0x0091, kZoneChange = 0x0092;
  if (time <= 0) return 0;
  std::uint32_t offset = m_offset, found = 0;
  RecordHead head;
  for (std::uint32_t index = m_recordIndex; index < m_recordCount && ReadRecordHead(offset, head); ++index) {
    if (head.time > static_cast<std::uint32_t>(time)) break;
    const Bytes payload = ReadPayload(offset, head);
    if (const int id = Packet(payload).Id(); id == kMapChange || id == kZoneChange) {
      m_offset = found = offset;
      m_recordIndex = index;
    }
    offset += kRecordHeadSize + head.length;
  }
  return found;
}
