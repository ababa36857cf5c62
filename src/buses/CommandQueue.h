#pragma once
#include "buses/Commands.h"
#include "buses/Message.h"
#include "messaging/CommandQueue.h"

namespace game {

// From the screen to the round. What is sent waits until the round's loop asks for it, once a frame.
class CommandQueue {
 public:
  //   CommandQueue::Send<BlocksCommand>(BlocksCommand::BlocksMoveStart, move)
  template <class Names>
  static void Send(std::string_view name, std::any payload = {}) {
    Bus().Add(Names::Channel, Command{std::string(name), std::move(payload), nullptr});
  }
  static void Send(std::string_view channel, std::string_view name, std::any payload) {
    Bus().Add(channel, Command{std::string(name), std::move(payload), nullptr});
  }
  template <class Names>
  static void Register(engine::Action<const Command&> handler) {
    Bus().Register<Command>(Names::Channel, std::move(handler));
  }
  template <class Names>
  static void UnRegister(const engine::Action<const Command&>& handler) {
    Bus().Unregister<Command>(Names::Channel, handler);
  }
  static engine::Task<> Dispatch() { return Bus().Dispatch(); }
  static void DispatchNow() { Bus().DispatchNow(); }

  static OVF::CommandQueue& Bus();  // the root context's own
};

}  // namespace game
