#include "spare/controls/tree_view.h"

#include <gtest/gtest.h>

#include "spare/controls/tree_buttons.h"
#include "ui/edits/edit_ctrl2.h"
#include "ui/listener.h"
#include "ui/window_mgr.h"

namespace {

class TreeView : public testing::Test {
 protected:
  TreeView() { m_tree = m_window.MakeChild<UITreeView>(0, 0, 120, 100); }

  TVItem* Add(int id, TVItem* parent = nullptr, bool isContainer = false) {
    auto item = std::make_unique<TVItem>();
    item->m_id = id;
    item->m_name = "item " + std::to_string(id);
    item->m_parentItem = parent;
    item->m_draggable = true;
    item->m_isContainer = isContainer;
    return m_tree->InsertItem(std::move(item));
  }
  void Click(TVItem* item) {
    item->m_textButton->OnLBtnDown(1, 1);
    item->m_textButton->OnLBtnUp(1, 1);
  }
  void Drag(TVItem* from, TVItem* to) {
    from->m_textButton->OnLBtnDown(1, 1);
    for (TVItem* item : {from, to}) item->m_textButton->OnMouseMove(item == to ? 1 : -1, 1);
    to->m_textButton->OnLBtnUp(1, 1);
    to->m_textButton->OnMouseMove(-1, 1);
  }
  // The ids that can be seen, from above.
  std::vector<int> GetShown() {
    m_window.DrawChildren(false);
    std::map<int, int> shown;
    Collect(*m_tree->m_root, shown);
    std::vector<int> ids;
    for (const auto& [y, id] : shown) ids.push_back(id);
    return ids;
  }

  Listener m_window;
  UITreeView* m_tree;

 private:
  static void Collect(const TVItem& parent, std::map<int, int>& shown) {
    for (const auto& item : parent.m_childItems) {
      if (item->m_textButton->m_y >= 0) shown[item->m_textButton->m_y] = item->m_id;
      Collect(*item, shown);
    }
  }
};

using Ids = std::vector<int>;

}  // namespace

TEST_F(TreeView, OpensAndCloses) {
  TVItem* fruit = Add(1);
  Add(2);
  Add(11, fruit);
  Add(12, fruit);
  EXPECT_EQ(Add(12, fruit), nullptr) << "there is one already";
  EXPECT_EQ(GetShown(), Ids({1, 2}));
  Click(fruit);
  ASSERT_FALSE(m_window.Take().empty());
  EXPECT_EQ(GetShown(), Ids({1, 11, 12, 2}));
  EXPECT_FALSE(m_tree->m_isVScroll);
  Add(13, fruit);
  Add(14, fruit);
  EXPECT_EQ(GetShown(), Ids({1, 11, 12, 13, 14}));
  EXPECT_EQ(m_tree->SendMsg(nullptr, UM_VSCROLL, 5), 1);
  EXPECT_EQ(GetShown(), Ids({11, 12, 13, 14, 2}));
  m_tree->RemoveItem(fruit);
  EXPECT_EQ(GetShown(), Ids({2}));
  UIWindowMgr::GetInstance().RemoveAllWindows();
}

TEST_F(TreeView, ItemsGoWhereTheyAreDropped) {
  TVItem* box = Add(1, nullptr, true);
  TVItem* apple = Add(2);
  TVItem* pear = Add(3, box);
  Drag(apple, pear);
  EXPECT_EQ(apple->m_parentItem, box) << "what is no container hands on to its parent";
  const std::vector<Listener::Heard> heard = m_window.Take();
  ASSERT_FALSE(heard.empty());
  EXPECT_EQ(heard.back(), (Listener::Heard{UM_TV_DROP, ToMsgArg(apple), ToMsgArg(box)}));
  EXPECT_EQ(GetShown(), Ids({1, 3, 2})) << "and opens";
  Drag(box, pear);
  EXPECT_EQ(box->m_parentItem, m_tree->m_root.get()) << "not into itself";
  pear->m_textButton->OnLBtnDown(1, 1);
  m_tree->SendMsg(&m_window, UM_TV_DROP);
  EXPECT_EQ(GetShown(), Ids({1, 2, 3})) << "dropped beside the tree: to the top";
}

TEST_F(TreeView, RenamesInPlace) {
  TVItem* item = Add(1);
  for (const bool isTaken : {false, true}) {
    m_tree->SendMsg(&m_window, UM_TV_RENAME, ToMsgArg(item), 0, 20);
    EXPECT_EQ(GetShown(), Ids());
    m_tree->m_renameEdit->SetText("plum");
    m_tree->SendMsg(&m_window, UM_TV_RENAME, 0, 2, isTaken);
    EXPECT_EQ(item->m_name, isTaken ? "plum" : "item 1");
    EXPECT_EQ(item->m_textButton->m_fullText, item->m_name);
    EXPECT_EQ(GetShown(), Ids({1}));
  }
}
