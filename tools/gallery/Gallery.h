#pragma once

#include "EffectsPage.h"
#include "focus/TVTransiver.h"
#include "ui/EditText.h"
#include "ui/ScrollView.h"
#include "ui/Slider.h"
#include "ui/TableView.h"

// A screen full of widgets, a popup over it, and two more pages: the effects and the choices.
class Gallery : public Node {
 public:
  Gallery();
  void key(Key key);

 private:
  void showButtons();
  void showFields();
  void showPages();
  void showLists();
  void giveList();
  void showPage(size_t page);
  void openPopup();
  void closePopup();
  Button* plate(double x, double y, double width, double height);

  template <class T>
  T* place(Own<T> widget, double x, double y) {
    T* placed = m_wall->addChild(std::move(widget));
    placed->setPos(x, y);
    return placed;
  }

  Node* m_wall;  // the 1280 × 800 units that every screen shows
  Text* m_said;
  Button *m_head, *m_open, *m_disabled, *m_effects, *m_choices, *m_close;
  Slider* m_slider;
  Button *m_name, *m_note;
  std::array<Button*, 2> m_tabs;
  std::array<ScrollView*, 2> m_pages;
  ListView* m_list;
  Own<TVFocusList> m_lists;

  Own<Node> m_popup;  // the popup, EffectsPage or ChoicesPage
  Own<TVFocusList> m_popupLists;
};
