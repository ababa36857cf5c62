#pragma once
#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "device/Http.h"
#include "network/files/ResumableFile.h"
#include "network/http/OVHttpResponse.h"
#include "utility/async/AsyncCompletionSource.h"

namespace OVNetwork {

// One attempt to get something from a server, from the queue to the finished data. A file arrives on the disk
// and may go on where an earlier attempt broke off; anything else stays in memory. Main thread only; just the
// bytes of a file are written beside the game.
class DataTransfer : public std::enable_shared_from_this<DataTransfer> {
 public:
  // Without a file name of its own a transfer is known by the digest of its address.
  DataTransfer(engine::HttpRequest request, std::string fileName, RequestType type, std::string_view topic);
  ~DataTransfer();

  game::Utility::IAwaiterOf<OVHttpResponse> SendAsync();
  void Send();  // at once, or when the queue lets it
  void Cancel();

  const std::string& Topic() const { return _topic; }  // "NULL" when it has none
  const std::string& FileName() const { return _fileName; }
  int64_t LastActionSeconds() const { return _lastActionSeconds; }
  bool IsOver() const { return _result->IsDone(); }
  std::string Text() const;

  bool OpenLog = true;
  int64_t longestFile = 0;  // bytes; 0: any length
  std::function<void(int64_t done, int64_t all)> onProgress;
  std::function<void(DataTransfer&)> onFinished;

 private:
  void Begin();
  void Ended(const engine::HttpResponse& response);
  void Complete(OVHttpResponse result);
  ReceivedData LoadData(const engine::HttpResponse& response);
  ReceivedData LoadPosted(const engine::HttpResponse& response);
  void CompleteWithBundle(OVHttpResponse result, const engine::HttpResponse& response);
  std::string ForbiddenText(const engine::HttpResponse& response) const;
  std::string RenameDetail() const;

  const engine::HttpRequest _request;
  const std::string _fileName;
  const RequestType _type;
  const std::string _topic;
  const bool _isPost, _localStorage;
  const game::Utility::IAwaiterOf<OVHttpResponse> _result =
      std::make_shared<game::Utility::AsyncCompletionSource<OVHttpResponse>>();
  std::shared_ptr<ResumableFile> _file;  // when it arrives on the disk
  std::shared_ptr<std::atomic<bool>> _diskFailed = std::make_shared<std::atomic<bool>>(false);
  int64_t _range = 0;  // the first byte asked for
  int64_t _lastActionSeconds = -1;
  int _number = 0;
  bool _isRestart = false;
};

// Decides when a transfer may begin: of each topic one at a time, in the order in which they came. One that
// has shown nothing for a minute no longer keeps the others waiting.
class JobQueue {
 public:
  static JobQueue& GetInstance();

  bool TryRunning(const std::shared_ptr<DataTransfer>& transfer);  // false: it has to wait
  void Finish(const DataTransfer& transfer);
  bool Limit(const DataTransfer& transfer, int64_t now) const;
  void SendNext();  // whoever needn't wait any more

  using Transfers = std::vector<std::shared_ptr<DataTransfer>>;
  const Transfers& GetCandidates() const { return _candidates; }
  const Transfers& GetRunning() const { return _running; }
  static int64_t Now();  // seconds since 1970

 private:
  void ClearTimeout(int64_t now);
  Transfers _candidates, _running;
};

}  // namespace OVNetwork
