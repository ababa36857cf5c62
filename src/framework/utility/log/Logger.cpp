#include "utility/log/Logger.h"

namespace game::Utility {

std::shared_ptr<ILogOutput> Logger::_defaultOutput = std::make_shared<EngineLogOutput>();

const Logger& Logger::GlobalLogger() {
  static const Logger logger("GlobalLogger");
  return logger;
}

const Logger& Logger::NativeLog() {
  static const Logger logger("Tideline", std::make_shared<AndroidNativeLog>());
  return logger;
}

void Logger::Write(LogLevel level, std::string_view text) const {
  if (_logOutput && !text.empty() && Level <= level) _logOutput->Write(level, _channel, text);
}

}  // namespace game::Utility
