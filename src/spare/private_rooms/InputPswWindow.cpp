#include "private_rooms/InputPswWindow.h"

#include "core/SceneLoader.h"
#include "data/Texts.h"
#include "ui/EditText.h"
#include "ui/Levels.h"

InputPswWindow::InputPswWindow() {
  hideOnLogout();
  setLevel(Levels::kCard);
  DrawingBase& view = *addChild(SceneLoader::load(layoutNamed("pswInputLayout")));
  swallowTouches(*view.need("bg"));
  auto* field = view.need<EditText>("inputBg/pswInput");
  field->setSecret();
  field->setMaxLength(kLongestPassword);
  field->setHintText("请输入密码", 150, 40, 40);
  view.need("cancel")->setOnAction(this, [this] { hide(); });
  view.need("confirm")->setOnAction(this, [this, field] {
    hide();
    m_confirm.call(publ_trim(field->getText()));
  });
  beginAt(*field);
}
