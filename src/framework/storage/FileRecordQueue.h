#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "base/Worker.h"

namespace OVF {

// Reports that wait for a connection. They lie in a file of a fixed size, arranged as a ring of slots: the
// newest push out the oldest, and what a restart or a crash finds there is still in order.
//
// The file opens with eight 16-bit numbers (Header, little-endian). A record takes one or more slots; the
// last byte of its last slot is zero, the last byte of the slots before it isn't.
//
// Every call may come from any thread. Misuse throws std::runtime_error.
class FileRecordQueue {
 public:
  // Only one queue at a time may hold a file. One with other slots, or damaged beyond use, is emptied.
  FileRecordQueue(std::filesystem::path file, int slotSize, int slotCount);
  ~FileRecordQueue();  // writes what is still waiting
  FileRecordQueue(const FileRecordQueue&) = delete;

  // Returns at once; a thread of the queue's own does the writing. Records are texts: nothing is kept of an
  // empty one, nor of what follows a zero byte.
  void WriteRecord(std::string_view record);
  // The same for those who have a thread of their own: the record is in the file when this returns. It
  // doesn't wait for what WriteRecord still has to do.
  void WriteNow(std::string_view record);
  // Calls back on that thread, when everything queued before has been written.
  void DoAction(std::function<void(FileRecordQueue&)> action);

  std::vector<std::string> FetchRecord(int count, bool remove);  // oldest first
  void RemoveRecord(int count);
  int RecordCount() const;
  int Capacity() const;  // slots that the file has room for now
  void ClearAll();
  void RebuildFile() { ClearAll(); }
  void RemoveFile();  // the queue is of no use afterwards

 private:
  struct Header {
    int16_t sign, recSize, recMax, recCount, recFirst, recLast, reserved1, reserved2;
  };

  std::filesystem::path _fileName;
  mutable std::mutex _fileLock;
  Header _header;
  int _file = -1;

  engine::Worker _writer{"FileRecordQueue"};

  void Do(const char* what, std::function<void()> job);
  void Add(std::string_view record);
  std::string_view Storable(std::string_view record) const;

  // With the file lock held.
  void Check(std::string_view operation) const;
  void InitFile();
  void Repair();
  void Clear();
  void SyncHeader(const Header& header);
  void RemoveOne(Header& header) const;
  int SlotsInFile() const;
  bool IsLastSlot(int slot) const;
  std::string ReadSlot(int slot) const;
  int SlotsFor(size_t length) const { return static_cast<int>((length + _header.recSize) / _header.recSize); }
  int After(int slot) const { return slot + 1 == _header.recMax ? 0 : slot + 1; }
  int64_t Place(int slot) const { return int64_t{sizeof(Header)} + int64_t{slot} * _header.recSize; }
};

}  // namespace OVF
