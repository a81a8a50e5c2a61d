/*
 * Shows one VIP level at a time, with its privileges as wrapped lines and its gift for sale.
 * Opening and the arrows both go through turnTo, which keeps the level in range, rebuilds the
 * lines and then refreshes the rest. RefreshVipPage can also be called alone when only the gift's
 * state may have changed. A purchase leaves its level in s_gift until OnVipGiftReceived sets the
 * player's flag. bind has to come before everything else, as it supplies the panel.
 */
#include "Classes/UI/Shops/VipPage.h"

#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Tables/PaymentTables.h"
#include "Classes/Data/shorthands.h"
#include "Classes/Game/TipsMessage.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/PendingRequest.h"
#include "Classes/UI/Shared/RewardCell.h"
#include "extensions/Studio/GUI/RichText.h"
#include "extensions/Studio/GUI/ScrollView.h"

#include <algorithm>
#include <cmath>
#include <span>

using namespace Dunmarrow;
using namespace orvel2d;
using Dunmarrow::Data::CPlayer;

namespace {

enum Tag : int { kGiftTitle = 2, kReceived, kTitle, kFirstGift = 6, kBuy = 10, kLines = 15, kPrevious = 20, kNext };
enum Text : std::uint32_t { kTooFewDiamondsText = 35, kGiftText = 207, kLevelText = 212, kLevelTooLowText };

PendingRequest<int> s_gift; // of which level

// One that is too long for the width gets the height of as many lines as it takes.
ui::RichText *privilegeLine(const std::vector<std::string> &segments, float width) {
    constexpr float kFontSize = 26, kLostAtABreak = 15;
    constexpr int kOpaque = 255;
    constexpr ccColor3B kStressed{0, 255, 0};
    auto *line = ui::RichText::create();
    line->pushBackElement(ui::RichElementImage::create(0, ccWHITE, kOpaque, "json/texture/pic/pic_vip_003.png"));
    for (const std::string &segment : segments) {
        // A leading 'c' marks a stressed segment and isn't shown: "c+10%" becomes a green "+10%".
        // The bool counts as 0 or 1 in the pointer sum below, and a segment that is empty after
        // that adds no element.
        const bool isStressed = segment.starts_with('c');
        if (const char *text = segment.c_str() + isStressed; *text)
            line->pushBackElement(
                ui::RichElementText::create(0, false, isStressed ? kStressed : ccWHITE, kOpaque, text, "", kFontSize));
    }
    line->formatText();
    // The size is still that of a single unwrapped line. At a width of 400, a line of 790 would
    // seem to fit in two, but breaks waste some room: 790 / 385 is just over 2, so it gets the
    // height of three.
    if (const CCSize size = line->getSize(); size.width > width) {
        line->ignoreContentAdaptWithSize(false);
        line->setSize(CCSize(width, size.height * std::ceil(size.width / (width - kLostAtABreak))));
    }
    // Hung by its upper left corner, which showPrivileges relies on when it places lines from the
    // top down.
    line->setAnchorPoint(CCPoint(0, 1));
    return line;
}

} // namespace

void OnVipGiftReceived() {
    // The level comes from the request, since the player may have turned to another page while he
    // waited.
    if (const std::optional<int> level = s_gift.take())
        CPlayer::getInstance().SetVipGiftFlag(*level, true);
}

namespace Dunmarrow {

void VipPage::bind(CGameBaseLayer &screen, ui::Widget *panel) {
    m_screen = &screen;
    m_panel = panel;
    screen.onTap(findWidget(panel, kPrevious), [this] { turnTo(m_level - 1); });
    screen.onTap(findWidget(panel, kNext), [this] { turnTo(m_level + 1); });
    screen.onTap(findWidget(panel, kBuy), [this] { buyGift(); });
}

void VipPage::open() {
    // Shown first, because RefreshVipPage does nothing on a closed page.
    setShown(m_panel, true);
    turnTo(CPlayer::getInstance().GetVipLvl());
}

void VipPage::close() {
    setShown(m_panel, false);
}

void VipPage::turnTo(int level) {
    // A player at level 0 sees page 1. The lower bound is applied last, so the level is at least 1
    // whatever the highest level in the tables is.
    m_level = std::max(std::min(level, tables().GetMaxVipLvl()), 1);
    if (const SVipBaseData *row = tables().GetVipBaseDataByVipLvl(m_level))
        showPrivileges(*row);
    RefreshVipPage();
}

void VipPage::RefreshVipPage() {
    const SVipBaseData *row = tables().GetVipBaseDataByVipLvl(m_level);
    if (!row || !isOpen())
        return;
    setShown(findWidget(m_panel, kPrevious), m_level > 1);
    setShown(findWidget(m_panel, kNext), m_level < tables().GetMaxVipLvl());
    findWidget<ui::Label>(m_panel, kTitle)->setText(say(kLevelText, m_level));
    findWidget<ui::Label>(m_panel, kGiftTitle)->setText(say(kGiftText, m_level));
    // Goes over all the cells, not just the filled ones: an empty reward has to replace what the
    // level shown before has left there.
    for (int i = 0; i < std::ssize(row->gifts); ++i)
        showReward(*m_screen, findWidget(m_panel, kFirstGift + i), i < row->giftCount ? row->gifts[i] : SRewardItem{});

    const bool isReceived = CPlayer::getInstance().GetVipGiftFlag(m_level);
    setPrice(findWidget(m_panel, kBuy), Currency::Diamonds, row->giftPrice);
    setShown(findWidget(m_panel, kBuy), !isReceived);
    setShown(findWidget(m_panel, kReceived), isReceived);
}

void VipPage::showPrivileges(const SVipBaseData &row) {
    constexpr float kGap = 6;
    auto *view = findWidget<ui::ScrollView>(m_panel, kLines);
    const float width = view->getSize().width;
    view->removeAllChildrenWithCleanup(true);
    std::vector<ui::RichText *> lines;
    float height = 0;
    // The heights are needed before any line can be placed, as places count from the bottom. Lines
    // of 30 and 60 make 102 with their gaps; the first then hangs at 102 and the second at 66.
    for (const std::vector<std::string> &segments : row.lines)
        height += lines.emplace_back(privilegeLine(segments, width))->getSize().height + kGap;
    view->setInnerContainerSize(CCSize(width, height));
    // Read back from the view, which may keep its container larger than was asked; a short list
    // then still begins at the top.
    for (float y = view->getInnerContainerSize().height; ui::RichText * line : lines) {
        line->setPosition(CCPoint(0, y));
        view->addChild(line);
        y -= line->getSize().height + kGap;
    }
    view->jumpToTop();
}

void VipPage::buyGift() const {
    const SVipBaseData *row = tables().GetVipBaseDataByVipLvl(m_level);
    if (!row)
        return;
    const CPlayer &player = CPlayer::getInstance();
    // Only the first giftCount places hold gifts, and the rest mustn't take part in the test for
    // room.
    const auto gifts = std::span(row->gifts).first(row->giftCount);
    if (player.GetVipLvl() < m_level)
        ShowTipsMessage(GetString(kLevelTooLowText));
    else if (player.GetCurDiamond() < row->giftPrice)
        ShowTipsMessage(GetString(kTooFewDiamondsText));
    else if (std::ranges::all_of(gifts, hasRoomFor))
        s_gift.send(m_level, kBuyVipGift, std::uint16_t(m_level));
}

} // namespace Dunmarrow
