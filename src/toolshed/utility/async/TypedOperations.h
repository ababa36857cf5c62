#pragma once
#include <memory>
#include <utility>

#include "utility/async/AwaitAble.h"

namespace game::Utility {

// One of the ready-made operations for those who expect a result.
template <class Kind, class T>
class TypedOperation : public Kind {
 public:
  T Result{};

  static std::shared_ptr<TypedOperation> With(T result) {
    auto operation = std::make_shared<TypedOperation>();
    operation->Result = std::move(result);
    operation->Complete(Kind::DefaultObject()->Error());
    return operation;
  }
  static const std::shared_ptr<TypedOperation>& DefaultObject() {  // with T's own
    static const auto shared = With({});
    return shared;
  }
};
template <class T>
using CompletedAsyncOperationOf = TypedOperation<CompletedAsyncOperation, T>;
template <class T>
using NullAsyncOperationOf = TypedOperation<NullAsyncOperation, T>;

}  // namespace game::Utility
