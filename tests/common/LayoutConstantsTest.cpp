/*
 * Checks that ZeroMargin adds no space around a widget in a vertical layout.
 */
#include "Classes/Common/LayoutConstants.h"

#include "extensions/Studio/GUI/Layout.h"
#include "tests/support/Stage.h"

#include <gtest/gtest.h>

using namespace orvel2d;

TEST(LayoutConstants, aZeroMarginLeavesAWidgetAtTheEdge) {
    const Stage stage;
    // Positions count from the bottom: a row 20 high at the top of a column of 100 sits at 80, and
    // a top margin of 10 lowers it to 70.
    for (const auto &[margin, bottom] : {std::pair(ui::Margin(0, 10, 0, 0), 70), std::pair(ZeroMargin, 80)}) {
        ui::Layout *column = ui::Layout::create(), *row = ui::Layout::create();
        column->setSize(CCSize(100, 100));
        column->setLayoutType(ui::LayoutType::linearVertical);
        row->setSize(CCSize(100, 20));
        column->addChild(row);
        row->getLayoutParameter<ui::LinearLayoutParameter>()->setMargin(margin);
        column->doLayout();
        EXPECT_EQ(row->getPositionY(), bottom);
    }
}
