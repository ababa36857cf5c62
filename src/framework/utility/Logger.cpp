/*
 * Passes a logger's messages on to its output, which by default writes them to the engine's log
 * with the channel in front.
 */
#include "utility/Logger.h"

#include "base/Log.h"

namespace game::Utility {

std::shared_ptr<ILogOutput> Logger::_defaultOutput = std::make_shared<EngineLogOutput>();

void EngineLogOutput::Write(LogLevel level, std::string_view channel, std::string_view message) {
  switch (level) {
    case LogLevel::Log:
      return engine::Log::Info("{}-{}", channel, message);
    case LogLevel::Warning:
      return engine::Log::Warning("{}-{}", channel, message);
    case LogLevel::Error:
      return engine::Log::Error("{}-{}", channel, message);
    case LogLevel::Exception:
      // Written as an error like the case above; the prefix tells the two apart.
      return engine::Log::Error("[Exception] {}-{}", channel, message);
    case LogLevel::None:
      return;
  }
}

Logger& Logger::GlobalLogger() {
  static Logger logger("GlobalLogger");
  return logger;
}

void Logger::Write(LogLevel level, std::string_view text) const {
  // Level is a threshold: a message passes when its own level is equal or higher.
  if (_logOutput && !text.empty() && Level <= level) _logOutput->Write(level, _channel, text);
}

}  // namespace game::Utility
