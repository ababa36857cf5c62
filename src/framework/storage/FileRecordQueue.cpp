#include "storage/FileRecordQueue.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <bit>
#include <limits>
#include <stdexcept>
#include <system_error>
#include <utility>

#include "base/Log.h"

namespace OVF {

using engine::Log;

static_assert(std::endian::native == std::endian::little, "the header is written as it lies in memory");

namespace {

[[noreturn]] void Fail(std::string_view what) {
  throw std::system_error(errno, std::generic_category(), std::string(what));
}

void WriteAt(int file, int64_t place, const void* data, size_t size) {
  auto bytes = static_cast<const char*>(data);
  while (size > 0) {
    ssize_t done = ::pwrite(file, bytes, size, place);
    if (done <= 0) Fail("cannot write");
    bytes += done, place += done, size -= static_cast<size_t>(done);
  }
}

// False when the file is too short; whatever was in `data` is still there then.
bool ReadAt(int file, int64_t place, void* data, size_t size) {
  return ::pread(file, data, size, place) == static_cast<ssize_t>(size);
}

int64_t Length(int file) {
  struct stat facts {};
  if (::fstat(file, &facts) != 0) Fail("cannot measure");
  return facts.st_size;
}

}  // namespace

FileRecordQueue::FileRecordQueue(std::filesystem::path file, int slotSize, int slotCount)
    : _fileName(std::move(file)) {
  constexpr int most = std::numeric_limits<int16_t>::max();
  if (slotSize < 1 || slotSize > most || slotCount < 1 || slotCount > most)
    throw std::invalid_argument(fmt::format("{}: {} slots of {} bytes; both go from 1 to {}",
                                            _fileName.string(), slotCount, slotSize, most));
  _header = {.sign = 1, .recSize = static_cast<int16_t>(slotSize), .recMax = static_cast<int16_t>(slotCount)};
  _file = ::open(_fileName.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644);
  if (_file < 0) Fail(_fileName.string());
  try {
    if (::flock(_file, LOCK_EX | LOCK_NB) != 0) Fail(_fileName.string());
    InitFile();
  } catch (...) {
    ::close(_file);
    throw;
  }
}

FileRecordQueue::~FileRecordQueue() {
  _writer.Finish();
  if (_file >= 0) ::close(_file);
}

void FileRecordQueue::InitFile() {
  Header stored;
  if (!ReadAt(_file, 0, &stored, sizeof stored)) {
    SyncHeader(_header);
  } else if (stored.recSize != _header.recSize || stored.recMax != _header.recMax) {
    Clear();
  } else {
    _header = stored;
    Repair();
  }
}

// A crash or a bad disk may leave a header that doesn't fit the slots. Whatever stands whole from the first
// record on is kept.
void FileRecordQueue::Repair() {
  Header& header = _header;
  auto isSlot = [&](int slot) { return slot >= 0 && slot < header.recMax; };
  if (header.recCount < 0 || header.recCount > header.recMax || !isSlot(header.recFirst) ||
      !isSlot(header.recLast)) {
    Log::Error("{}: damaged; starting with an empty queue", _fileName.string());
    return Clear();
  }
  if (header.recCount == 0) {
    if (header.recFirst != header.recLast) Clear();  // else the next record would never be found
    return;
  }

  int left = header.recLast - header.recFirst;
  if (left <= 0) left += header.recMax;
  int whole = 0, end = header.recFirst;
  for (int slot = header.recFirst; left > 0 && slot < SlotsInFile(); --left) {
    bool isLast = IsLastSlot(slot);
    slot = After(slot);
    if (isLast) ++whole, end = slot;
  }
  if (whole == header.recCount && end == header.recLast) return;
  Log::Error("{}: damaged; {} of {} records are left", _fileName.string(), whole, header.recCount);
  if (whole == 0) return Clear();
  header.recCount = static_cast<int16_t>(whole);
  header.recLast = static_cast<int16_t>(end);
  SyncHeader(header);
}

void FileRecordQueue::Check(std::string_view operation) const {
  if (_file < 0) throw std::runtime_error(fmt::format("FileRecordQueue::{}: file not open", operation));
}

void FileRecordQueue::SyncHeader(const Header& header) {
  WriteAt(_file, 0, &header, sizeof header);
  _header = header;
}

bool FileRecordQueue::IsLastSlot(int slot) const {
  char last = 1;  // of a slot that the file doesn't reach
  ReadAt(_file, Place(slot) + _header.recSize - 1, &last, 1);
  return last == 0;
}

std::string FileRecordQueue::ReadSlot(int slot) const {
  std::string bytes(static_cast<size_t>(_header.recSize), '\0');
  if (!ReadAt(_file, Place(slot), bytes.data(), bytes.size()))
    throw std::runtime_error("a record has been cut off");
  return bytes;
}

// --- writing ---

void FileRecordQueue::WriteRecord(std::string_view record) {
  record = Storable(record);
  if (!record.empty()) Do("write", [this, text = std::string(record)] { Add(text); });
}

void FileRecordQueue::WriteNow(std::string_view record) {
  record = Storable(record);
  if (!record.empty()) Add(record);
}

std::string_view FileRecordQueue::Storable(std::string_view record) const {
  record = record.substr(0, record.find('\0'));
  std::lock_guard guard(_fileLock);
  Check("WriteRecord");
  if (SlotsFor(record.size()) > _header.recMax)
    throw std::runtime_error("FileRecordQueue::WriteRecord: record too long");
  return record;
}

void FileRecordQueue::DoAction(std::function<void(FileRecordQueue&)> action) {
  Do("action", [this, action = std::move(action)] { action(*this); });
}

void FileRecordQueue::Do(const char* what, std::function<void()> job) {
  _writer.Do([this, what, job = std::move(job)] {
    try {
      job();
    } catch (const std::exception& e) {
      Log::Error("FileRecordQueue: {} error: {}: {}", what, _fileName.string(), e.what());
    }
  });
}

void FileRecordQueue::Add(std::string_view record) {
  std::lock_guard guard(_fileLock);
  Check("WriteRecord");
  Header header = _header;
  int slots = SlotsFor(record.size());

  // The records that make room go first, on the disk too: a crash in the middle of the next step then costs
  // nothing else.
  for (int i = 0, slot = header.recLast; i < slots; ++i, slot = After(slot))
    if (slot == header.recFirst) RemoveOne(header);
  if (header.recCount != _header.recCount) SyncHeader(header);

  std::string bytes(record);
  bytes.resize(static_cast<size_t>(slots) * static_cast<size_t>(header.recSize));
  for (int i = 0; i < slots; ++i) {
    WriteAt(_file, Place(header.recLast), bytes.data() + i * header.recSize,
            static_cast<size_t>(header.recSize));
    header.recLast = static_cast<int16_t>(After(header.recLast));
  }
  ++header.recCount;
  SyncHeader(header);
}

// --- reading and removing ---

void FileRecordQueue::RemoveOne(Header& header) const {
  if (header.recCount <= 0) return;
  bool isLast = false;
  for (int i = 0; i < header.recMax && !isLast; ++i) {
    isLast = IsLastSlot(header.recFirst);
    header.recFirst = static_cast<int16_t>(After(header.recFirst));
  }
  --header.recCount;
}

std::vector<std::string> FileRecordQueue::FetchRecord(int count, bool remove) {
  std::lock_guard guard(_fileLock);
  Check("FetchRecord");
  std::vector<std::string> records;
  Header header = _header;
  int slot = header.recFirst;
  for (; count > 0 && header.recCount > 0; --count, --header.recCount) {
    std::string record = ReadSlot(slot);
    while (record.back() != 0) {
      slot = After(slot);
      if (slot == header.recLast) throw std::runtime_error("FileRecordQueue::FetchRecord: loop record");
      record += ReadSlot(slot);
    }
    slot = After(slot);
    size_t lastSlot = record.size() - static_cast<size_t>(header.recSize);
    record.resize(record.find('\0', lastSlot));
    records.push_back(std::move(record));
  }
  if (!remove || records.empty()) return records;
  header.recFirst = static_cast<int16_t>(slot);
  if (header.recCount == 0) header.recFirst = header.recLast = 0;
  SyncHeader(header);
  return records;
}

void FileRecordQueue::RemoveRecord(int count) {
  std::lock_guard guard(_fileLock);
  Check("RemoveRecord");
  Header header = _header;
  for (; count > 0 && header.recCount > 0; --count) RemoveOne(header);
  if (header.recCount == 0) header.recFirst = header.recLast = 0;
  SyncHeader(header);
}

int FileRecordQueue::RecordCount() const {
  std::lock_guard guard(_fileLock);
  return _header.recCount;
}

int FileRecordQueue::Capacity() const {
  std::lock_guard guard(_fileLock);
  Check("Capacity");
  return SlotsInFile();
}

int FileRecordQueue::SlotsInFile() const {
  return static_cast<int>((Length(_file) - int64_t{sizeof(Header)}) / _header.recSize);
}

void FileRecordQueue::ClearAll() {
  std::lock_guard guard(_fileLock);
  Check("ClearAll");
  Clear();
}

void FileRecordQueue::Clear() {
  Header header = _header;
  header.recCount = header.recFirst = header.recLast = 0;
  SyncHeader(header);
  if (::ftruncate(_file, sizeof header) != 0) Fail("cannot empty");
}

void FileRecordQueue::RemoveFile() {
  std::lock_guard guard(_fileLock);
  if (_file < 0) return;
  ::close(std::exchange(_file, -1));
  std::error_code error;
  std::filesystem::remove(_fileName, error);
}

}  // namespace OVF
