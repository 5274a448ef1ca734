#pragma once

#include <optional>
#include <vector>

#include "ui/Image.h"

class GroupNode;

// Two pictures, unchecked and checked. A touch on a child, such as its label, is a touch on the item.
class GroupItem : public Images {
 public:
  bool isChecked() const { return getImageIndex() == 1; }
  // Calls no listener.
  virtual void setChecked(bool checked) { setImageIndex(checked); }
  // A disabled item looks like an enabled one, but neither finger nor remote can change it.
  void setEnable(bool enable) { m_enable = enable; }
  void click();
  // `func` is called on every click, in a group or alone.
  void setOnAction(const Object* owner, std::function<void()> func) override {
    m_clicked = {owner, std::move(func)};
  }

  bool isUsable() const override { return m_enable; }
  void onOk() override { click(); }
  std::optional<Rect> highlightArea() const override;

 protected:
  GroupItem(const std::vector<PictureSource>& files, std::optional<ImageFormat> fmt, ImageFilter filter,
            std::optional<NinePatch> grid9);
  GroupNode* group() const;
  virtual void onClickAlone() {}
  void attach(Own<DrawingBase> child) override;
  void describeMore(nlohmann::json& node) const override;

 private:
  void takeTouchesOf(DrawingBase& drawing);

  bool m_enable = true;
  Handler<void()> m_clicked;
};

// Its children are GroupItems, numbered from 1 in the order they were added. Other children are refused.
class GroupNode : public Node {
 public:
  GroupItem* getItem(int index) const;
  std::optional<int> getItemIndex(const GroupItem* item) const;
  Own<DrawingBase> removeItemByIndex(int index) { return removeChild(getItem(index)); }
  void clear();  // unchecks all
  void setEnable(bool enable);

 protected:
  friend class GroupItem;
  virtual void onItemClick(GroupItem& item) = 0;
  std::vector<GroupItem*> items() const;
  void attach(Own<DrawingBase> child) override;
};

class CheckBox : public GroupItem {
 public:
  // Without pictures it uses the default ones.
  explicit CheckBox(const std::vector<PictureSource>& files = {}, std::optional<ImageFormat> fmt = {},
                    ImageFilter filter = kFilterLinear, std::optional<NinePatch> grid9 = {});

  // Only for a box that is in no group.
  void setOnChange(const Object* owner, std::function<void(bool checked)> func) {
    m_changeCallback = {owner, std::move(func)};
  }

 protected:
  void onClickAlone() override;

 private:
  Handler<void(bool)> m_changeCallback;
};

class CheckBoxGroup : public GroupNode {
 public:
  void setChecked(int index, bool checked);  // calls no listener
  std::optional<bool> isChecked(int index) const;
  std::vector<int> getResult() const;  // the numbers of the checked boxes
  std::vector<bool> getResultPairs() const;

  void setOnChange(const Object* owner, std::function<void(int index, bool checked)> func) {
    m_eventCallback = {owner, std::move(func)};
  }
  void setOnAction(const Object* owner, std::function<void()> func) override {
    setOnChange(owner, [func = std::move(func)](int, bool) { func(); });
  }

 protected:
  void onItemClick(GroupItem& item) override;

 private:
  Handler<void(int, bool)> m_eventCallback;
};

class RadioButton : public GroupItem {
 public:
  // Without pictures it uses the default ones.
  explicit RadioButton(const std::vector<PictureSource>& files = {}, std::optional<ImageFormat> fmt = {},
                       ImageFilter filter = kFilterLinear, std::optional<NinePatch> grid9 = {});

  // Checking it unchecks the others of its group.
  void setChecked(bool checked) override;
};

// At most one of its buttons is checked: the selection. If that button is removed, nothing is selected.
class RadioButtonGroup : public GroupNode {
 public:
  // Calls no listener. Returns false if there is no such button or it is selected already.
  bool setSelected(int index);
  std::optional<bool> isSelected(int index) const;
  std::optional<int> getResult() const;

  void setOnChange(const Object* owner, std::function<void(int index, std::optional<int> previous)> func) {
    m_eventCallback = {owner, std::move(func)};
  }
  void setOnAction(const Object* owner, std::function<void()> func) override {
    setOnChange(owner, [func = std::move(func)](int, std::optional<int>) { func(); });
  }

 protected:
  void onItemClick(GroupItem& item) override;
  void attach(Own<DrawingBase> child) override;

 private:
  Handler<void(int, std::optional<int>)> m_eventCallback;
};
