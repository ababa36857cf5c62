/*
 * Tests a ring of records that is kept in a file and written by a thread of its own. The file has
 * a header of 16 bytes and then slots of equal size; a record fills as many slots as it needs for
 * its text and a closing zero, and the oldest records make room for new ones. Because writing
 * happens later, the tests queue an action behind their records and wait for it before they look.
 * A file can be open in one queue at a time, so scopes and temporaries close it before it is
 * opened again.
 */
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <future>
#include <memory>

#include "assets/Files.h"
#include "base/Random.h"
#include "storage/FileRecordQueue.h"

using engine::Files;
using OVF::FileRecordQueue;
namespace fs = std::filesystem;
using Records = std::vector<std::string>;

namespace {

struct FileRecordQueueTest : testing::Test {
  // The process id keeps test programs that run at the same time out of each other's file.
  fs::path file = fs::path(testing::TempDir()) / ("records" + std::to_string(getpid()) + ".dat");

  void SetUp() override { fs::remove(file); }
  void TearDown() override { fs::remove(file); }

  static void Written(FileRecordQueue& queue) {
    // Shared with the action, because the writer may still be inside set_value when the waiting
    // thread wakes up and leaves.
    auto written = std::make_shared<std::promise<void>>();
    queue.DoAction([written](FileRecordQueue&) { written->set_value(); });
    written->get_future().wait();
  }
  static void Write(FileRecordQueue& queue, const Records& records) {
    for (auto& record : records) queue.WriteRecord(record);
    Written(queue);
  }
  void Change(size_t place, std::string_view bytes) {
    // For use while no queue has the file open. The bytes replace as many old ones, so the size
    // and the places of the other fields stay as they were.
    std::string text = *Files::ReadFile(file);
    text.replace(place, bytes.size(), bytes);
    Files::WriteFile(file, text);
  }
};
using namespace std::string_literals;

}  // namespace

TEST_F(FileRecordQueueTest, TheNewestPushOutTheOldest) {
  struct Case {
    Records written, left;
  };
  // Three slots of 4 bytes. "aaa" fits one slot, but "four" needs two because of its zero, so with
  // "b" they would take four and "aaa" has to go. An empty record is not stored, and a record ends
  // at its first zero byte.
  for (auto& [written, left] : std::vector<Case>{{{"aa", "bb", "cc"}, {"aa", "bb", "cc"}},
                                                 {{"aa", "bb", "cc", "dd"}, {"bb", "cc", "dd"}},
                                                 {{"aaa", "four", "b"}, {"four", "b"}},
                                                 {{"aa", "bb", "", "five5"}, {"bb", "five5"}},
                                                 {{"a", "b", "twelve byte"}, {"twelve byte"}},
                                                 {{"two slots", "a", "b", "c", "last four"}, {"last four"}},
                                                 {{"zero\0byte"s}, {"zero"}}}) {
    {
      FileRecordQueue queue(file, 4, 3);
      Write(queue, written);
      // With false the records are only read; with true they are also taken out.
      EXPECT_EQ(queue.FetchRecord(10, false), left);
      EXPECT_EQ(queue.RecordCount(), static_cast<int>(left.size()));
    }
    EXPECT_EQ(FileRecordQueue(file, 4, 3).FetchRecord(10, true), left) << "after a restart";
  }
}

TEST_F(FileRecordQueueTest, CanBeReadInAHexViewer) {
  FileRecordQueue queue(file, 4, 3);
  Write(queue, {"aa", "four"});
  // The header holds two-byte numbers, low byte first, among them slot size 4, slot count 3 and
  // record count 2. The s suffix is needed: without it the text would end at the first zero.
  EXPECT_EQ(*Files::ReadFile(file), "\1\0\4\0\3\0\2\0\0\0\0\0\0\0\0\0aa\0\0four\0\0\0\0"s);
  EXPECT_EQ(queue.Capacity(), 3);
  queue.ClearAll();
  // Clearing also cuts the slots off and leaves the bare header.
  EXPECT_EQ(*Files::ReadFile(file), "\1\0\4\0\3\0\0\0\0\0\0\0\0\0\0\0"s);
}

TEST_F(FileRecordQueueTest, RecordsLeaveFromTheFront) {
  FileRecordQueue queue(file, 4, 5);
  Write(queue, {"a", "b", "c", "d"});
  EXPECT_EQ(queue.FetchRecord(0, true), Records());
  EXPECT_EQ(queue.FetchRecord(2, true), (Records{"a", "b"}));
  queue.RemoveRecord(1);
  // "d" lies in slot 3. The new record needs four slots for 12 characters and a zero, so it takes
  // slot 4 and goes on in 0 to 2, which fills the ring without pushing "d" out.
  Write(queue, {"over the end"});
  EXPECT_EQ(queue.FetchRecord(10, true), (Records{"d", "over the end"}));
  EXPECT_EQ(queue.FetchRecord(1, true), Records());
  // Once the ring is empty its positions go back to 0 together with the count.
  EXPECT_EQ(Files::ReadFile(file)->substr(6, 6), "\0\0\0\0\0\0"s);
}

TEST_F(FileRecordQueueTest, RefusesWhatCannotBe) {
  auto error = [](auto call) -> std::string {
    try {
      call();
    } catch (const std::exception& e) {
      return e.what();
    }
    return "";
  };
  FileRecordQueue queue(file, 4, 3);
  // Twelve characters and the zero need 13 bytes, one more than the ring has. The caller gets the
  // exception at once, not the writer.
  EXPECT_EQ(error([&] { queue.WriteRecord("twelve bytes"); }),
            "FileRecordQueue::WriteRecord: record too long");
  EXPECT_NE(error([&] { FileRecordQueue(file, 4, 3); }), "") << "somebody else has the file";
  // Another path, so that the refusal comes from the slot size 0 and not from the file being
  // taken.
  EXPECT_NE(error([&] { FileRecordQueue(file.string() + "2", 0, 3); }), "");
  queue.RemoveFile();
  EXPECT_FALSE(fs::exists(file));
  EXPECT_EQ(error([&] { queue.WriteRecord("a"); }), "FileRecordQueue::WriteRecord: file not open");
  EXPECT_EQ(error([&] { queue.FetchRecord(1, true); }), "FileRecordQueue::FetchRecord: file not open");
  EXPECT_EQ(error([&] { queue.RemoveRecord(1); }), "FileRecordQueue::RemoveRecord: file not open");
  EXPECT_EQ(error([&] { queue.ClearAll(); }), "FileRecordQueue::ClearAll: file not open");
}

TEST_F(FileRecordQueueTest, ADamagedFileGivesWhatIsStillWhole) {
  // Byte positions in the file: three header fields and the place where the slots begin.
  constexpr size_t count = 6, first = 8, last = 10, firstSlot = 16;
  struct Case {
    const char* damage;
    size_t place;
    std::string bytes;
    Records left;
  };
  // "a" lies in slot 0, "five5" in 1 and 2, "b" in 3. A header that cannot be true gives an empty
  // queue, but a count that is one too high still gives the three whole records. "beef" covers "b"
  // and its zero at byte 28, so just the two records before it are left.
  for (auto& [damage, place, bytes, left] :
       std::vector<Case>{{"none", 0, "\1"s, {"a", "five5", "b"}},
                         {"first slot outside", first, "\5"s, {}},
                         {"last slot below zero", last, "\xff\xff"s, {}},
                         {"more records than slots", count, "\6"s, {}},
                         {"no records between first and last", count, "\0"s, {}},
                         {"a record too many", count, "\4"s, {"a", "five5", "b"}},
                         {"the last record never ends", firstSlot + 3 * 4, "beef"s, {"a", "five5"}},
                         {"no record ends", firstSlot, "the four slots ."s, {}}}) {
    fs::remove(file);
    {
      FileRecordQueue queue(file, 4, 5);
      Write(queue, {"a", "five5", "b"});
    }
    Change(place, bytes);
    FileRecordQueue queue(file, 4, 5);
    EXPECT_EQ(queue.FetchRecord(10, false), left) << damage;
    // A damaged ring must also take new records, behind those that survived.
    Write(queue, {"new"});
    Records after = left;
    after.push_back("new");
    EXPECT_EQ(queue.FetchRecord(10, true), after) << damage;
  }
  // Shorter than the header, so the queue begins anew and writes its 16 bytes again.
  fs::resize_file(file, 10);
  EXPECT_EQ(FileRecordQueue(file, 4, 5).RecordCount(), 0);
  EXPECT_EQ(fs::file_size(file), 16u);
  // Write needs an object it can refer to, and this one is gone at the end of the statement, which
  // closes the file for the next line.
  Write(*std::make_unique<FileRecordQueue>(file, 4, 5), {"a"});
  EXPECT_EQ(FileRecordQueue(file, 8, 5).RecordCount(), 0) << "other slots";
  EXPECT_EQ(fs::file_size(file), 16u);
}

TEST_F(FileRecordQueueTest, AFailingActionDoesNotStopTheWriter) {
  FileRecordQueue queue(file, 4, 3);
  // The exception stays with the writer, which goes on to the next record.
  queue.DoAction([](FileRecordQueue&) { throw std::runtime_error("no reason"); });
  Write(queue, {"a"});
  EXPECT_EQ(queue.RecordCount(), 1);
}

TEST_F(FileRecordQueueTest, ManyThreadsLoseNothing) {
  constexpr int each = 500;
  Records sent;
  {
    // 2000 slots for 1500 short records: nothing is pushed out, so a missing record would be a
    // real loss.
    FileRecordQueue queue(file, 16, 2000);
    // Declared after the queue, so the threads are joined before the queue is destroyed.
    std::vector<std::jthread> writers;
    for (char name : {'a', 'b', 'c'})
      writers.emplace_back([&queue, name] {
        for (int i = 0; i < each; ++i) queue.WriteRecord(name + std::to_string(i));
      });
    for (int i = 0; i < 100; ++i)
      for (auto& record : queue.FetchRecord(7, true)) sent.push_back(record);
  }  // the end writes what is still waiting
  for (auto& record : FileRecordQueue(file, 16, 2000).FetchRecord(2000, true)) sent.push_back(record);
  ASSERT_EQ(sent.size(), 3u * each);
  for (char name : {'a', 'b', 'c'}) {
    int next = 0;
    for (auto& record : sent)
      if (record[0] == name) {
        // Records of different threads may mix, but those of one thread keep their order.
        ASSERT_EQ(record, name + std::to_string(next++));
      }
  }
}

// The system may end the game while a report is being written. Each record here spans up to four slots, and
// the ring is full most of the time.
TEST_F(FileRecordQueueTest, AKillInMidWriteCostsNothingThatWasWritten) {
  engine::Random random(3);
  auto record = [](int number) {
    // The length follows from the number, so the whole text can be built again for the comparison.
    // Number 12 gives 12000 x and needs four slots of 4000.
    return std::to_string(number) + std::string(static_cast<size_t>(number % 13) * 1000, 'x');
  };
  int last = 0;
  for (int run = 0; run < 50; ++run) {
    int written[2];
    ASSERT_EQ(pipe(written), 0);
    pid_t game = fork();
    if (game == 0) {
      // The queue is made after the fork, because a fork copies just the calling thread and the
      // writer would be missing in the child.
      FileRecordQueue queue(file, 4000, 9);
      for (int number = last + 1;; ++number) {
        Write(queue, {record(number)});
        // The number goes into the pipe after the wait in Write, so a reported record is one that
        // was written.
        if (write(written[1], &number, sizeof number) != sizeof number) _exit(1);
      }
    }
    // While the parent held this end open, the reading loop below would never see the end of the
    // pipe.
    close(written[1]);
    int known = last;
    // Waits for the first report, so at least one record is written before the kill; the random
    // pause then moves the kill to different moments.
    ASSERT_EQ(read(written[0], &known, sizeof known), static_cast<ssize_t>(sizeof known));
    usleep(static_cast<useconds_t>(random.Int(0, 3000)));
    kill(game, SIGKILL);
    waitpid(game, nullptr, 0);
    while (read(written[0], &known, sizeof known) > 0) {
    }
    close(written[0]);

    Records left = FileRecordQueue(file, 4000, 9).FetchRecord(100, false);
    ASSERT_FALSE(left.empty());
    last = std::atoi(left.back().c_str());
    // The child may die between writing a record and reporting it, so the file can be ahead of the
    // pipe but not behind it.
    ASSERT_GE(last, known);
    // The records must be whole and without gaps up to the last: three left with 20 at the end are
    // 18, 19 and 20. The next run continues from there in the same file.
    for (size_t i = 0; i < left.size(); ++i)
      ASSERT_EQ(left[i], record(last - static_cast<int>(left.size() - 1 - i)));
  }
}

TEST_F(FileRecordQueueTest, AfterAFileWasCutOffNewRecordsArrive) {
  {
    FileRecordQueue queue(file, 4, 5);
    Write(queue, {"a", "b", "c", "d"});
    queue.RemoveRecord(3);
    Write(queue, {"e", "f"});  // the ring has come round: the oldest record is the last one in the file
  }
  // Three slots stay. The oldest record "d" was in slot 3, at byte 28, and is cut off; "f" is
  // still in slot 0 but is not given back, and the new record stands alone.
  fs::resize_file(file, 16 + 3 * 4);
  FileRecordQueue queue(file, 4, 5);
  Write(queue, {"new"});
  EXPECT_EQ(queue.FetchRecord(10, false), Records{"new"});
}
