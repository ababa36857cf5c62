#include "services/ServiceKinds.h"

#include "scene/Kinds.h"
#include "services/dialogs/AdLoadingDialog.h"
#include "services/dialogs/HintIntroductionDialog.h"
#include "services/dialogs/Hover.h"
#include "services/dialogs/LoadingDialog.h"
#include "services/dialogs/NoInternetConnectionDialog.h"
#include "services/dialogs/ShakeNoticeDialog.h"

namespace game {

using engine::ComponentKind;

void AddServiceKinds() {
  ComponentKind::Add<AdLoadingDialog>("AdLoadingDialog");
  ComponentKind::Add<BaseDialog>("BaseDialog");
  ComponentKind::Add<HintIntroductionDialog>("HintIntroductionDialog");
  ComponentKind::Add<Hover>("Hover");
  ComponentKind::Add<LoadingDialog>("LoadingDialog");
  ComponentKind::Add<NamedDialog>("NamedDialog");
  ComponentKind::Add<NoInternetConnectionDialog>("NoInternetConnectionDialog");
  ComponentKind::Add<ShakeNoticeDialog>("ShakeNoticeDialog");
}

}  // namespace game
