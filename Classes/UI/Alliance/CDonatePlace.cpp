/*
 * Shows the alliance's donation page with its three kinds of donation and three boxes, and sends
 * donations and claims. stateOf() decides for each box whether it is taken, ready or still on the
 * way; both the drawing and the taps go by it. A ready box is claimed from the server and its
 * index kept until onBoxOpened() marks it as taken, while another opens a popup with its rewards.
 * refreshDonateInfo() redraws the whole page, refreshBoxes() just the gauge and the boxes.
 */
#include "Classes/UI/Alliance/CDonatePlace.h"

#include "Classes/Common/TextTools.h"
#include "Classes/Common/say.h"
#include "Classes/Data/Tables/AllianceTables.h"
#include "Classes/Data/Tables/CGameDataManager.h"
#include "Classes/Game/CRootScene.h"
#include "Classes/Game/TouchPriorities.h"
#include "Classes/NetWork/MessageNames.h"
#include "Classes/UI/Shared/Affording.h"
#include "Classes/UI/Shared/Kinds.h"
#include "Classes/UI/Shared/PendingRequest.h"
#include "Classes/UI/Shared/RewardCell.h"
#include "Classes/UI/Social/People.h"
#include "extensions/Studio/GUI/LoadingBar.h"

#include <algorithm>

using namespace orvel2d;
using Dunmarrow::Data::CPlayer;

namespace Dunmarrow {

namespace {

enum Tag {
    Emblem = 5,
    Level,
    Name,
    Members = 10,
    Back,
    Experience = 14,
    ExperienceGauge,
    DonationsLeft = 19,
    PointsGauge = 26,
    FirstBox,
    FirstDonation = 30
};
enum DonationTag { Donate = 1, FirstGain, SecondGain, Cost, ThirdGain };

constexpr int kBoxes = 3, kDonationKinds = 3, kInGold = 0;

const InterfaceScreen<CDonatePlace> s_screen(DonateInterface);
// The index of the box asked for, kept outside the screen so that the answer can be booked after
// the page is gone.
PendingRequest<int> s_claimedBox;

ClaimState stateOf(int box) {
    const CPlayer &player = CPlayer::getInstance();
    // Taken is asked first, so a box already emptied isn't offered again even if the points would
    // still open it.
    return player.GetAllianceBoxFlag(box)   ? ClaimState::Taken
           : player.CanOpenAllianceBox(box) ? ClaimState::Ready
                                            : ClaimState::OnTheWay;
}

void openBox(int box) {
    if (stateOf(box) == ClaimState::Ready)
        s_claimedBox.send(box, kClaimAllianceBox, CPlayer::PointsForAllianceBox(box));
    else
        CAllianceJiFenBoxLayer::open(box);
}

void donate(int kind) {
    const SAllianceLvlData *level = ownAllianceLevel();
    // Kind 0 is paid in gold, kinds 1 and 2 in diamonds; the matching check is picked first and
    // then called with the cost. Without level data nothing is sent.
    if (level && (kind == kInGold ? canPayGold : canPayDiamonds)(level->donations[kind].cost))
        SendRequestAndWait(kDonateToAlliance, std::uint8_t(kind));
}

} // namespace

bool CDonatePlace::init() {
    if (!initPage("json/gonghui_layer06.json", BottomBarAndMoney))
        return false;
    onTap(Back, [] { OpenInterface(AllianceHomeInterface); });
    for (int kind = 0; kind < kDonationKinds; ++kind)
        onTap(find(Donate, find(FirstDonation + kind)), [kind] { donate(kind); });
    for (int box = 0; box < kBoxes; ++box)
        onTap(find(FirstBox + box), [box] { openBox(box); });
    return true;
}

void CDonatePlace::onEnter() {
    CAlliancePage::onEnter();
    refreshDonateInfo();
}

void CDonatePlace::refreshDonateInfo() {
    const SAllianceLvlData *level = ownAllianceLevel();
    if (!level)
        return;
    const GameNet::SSAllianceData &alliance = ownAlliance();
    showEmblem(find<ui::ImageView>(Emblem), alliance.icon);
    find<ui::Label>(Name)->setText(oneLine(fieldText(alliance.name)));
    find<ui::Label>(Level)->setText(std::to_string(alliance.level));
    find<ui::Label>(Members)->setText(membersText(*level));
    showAllianceExperience(find(ExperienceGauge), find<ui::Label>(Experience), *level);
    showDonations(*level);
    refreshBoxes();
}

// At its highest level an alliance needs nothing more once the last box is open.
void CDonatePlace::showDonations(const SAllianceLvlData &level) {
    const CPlayer &player = CPlayer::getInstance();
    // Kept from falling below zero: with 3 a day and 4 already made, the label reads 0/3.
    const int left = std::max(level.donationsPerDay - player.GetAllianceDonateTimes(), 0);
    // The last box has the index kBoxes - 1. Once this is false the buttons turn grey, even with
    // donations left.
    const bool isNeeded =
        !player.IsAllianceLvlLimt() || ownAlliance().points < CPlayer::PointsForAllianceBox(kBoxes - 1);
    find<ui::Label>(DonationsLeft)->setText(formatString("%d/%d", left, level.donationsPerDay));
    for (int kind = 0; kind < kDonationKinds; ++kind) {
        ui::Widget *row = find(FirstDonation + kind);
        const auto &[cost, gains] = level.donations[kind];
        find<ui::Label>(Cost, row)->setText(std::to_string(cost));
        // The tags are listed one by one because they don't follow each other: the gains are 2, 3
        // and 5, with Cost at 4 between them.
        for (const auto &[tag, gain] : {std::pair(FirstGain, gains[0]), {SecondGain, gains[1]}, {ThirdGain, gains[2]}})
            find<ui::Label>(tag, row)->setText(formatString("+%d", gain));
        setButtonLook(find<ui::Button>(Donate, row), left > 0 && isNeeded ? ButtonLook::Gold : ButtonLook::Grey);
    }
}

void CDonatePlace::refreshBoxes() {
    enum { Bar = 1, Points };
    constexpr int kFull = 400;
    const int points = ownAlliance().points;
    // Clamped before the division, so the bar stays within 0 to 100: 100 points give 25, and 450
    // give 100. The label below shows the points unclamped.
    find<ui::LoadingBar>(Bar, find(PointsGauge))->setPercent(std::clamp(points, 0, kFull) * 100 / kFull);
    find<ui::Label>(Points, find(PointsGauge))->setText(formatString("%d/%d", points, kFull));
    for (int box = 0; box < kBoxes; ++box) {
        showChest(find(FirstBox + box), stateOf(box), CPlayer::PointsForAllianceBox(box));
        // A box still on the way stays touchable too, since a tap on it opens the preview.
        find(FirstBox + box)->setTouchEnabled(stateOf(box) != ClaimState::Taken);
    }
}

void CDonatePlace::onBoxOpened() {
    // The flag is set before the redraw, so the box appears as taken at once. With no claim kept,
    // no flag changes.
    if (const std::optional<int> box = s_claimedBox.take())
        CPlayer::getInstance().SetAllianceBoxFlag(true, *box);
    if (CDonatePlace *place = instance())
        place->refreshBoxes();
}

void CAllianceJiFenBoxLayer::open(int box) {
    // With a preview open, nothing is created and the call ends below.
    auto *preview = isOpen() ? nullptr : createObject<CAllianceJiFenBoxLayer>();
    if (!preview)
        return;
    // Comes after the creation, as it writes into widgets of the layout that init() loads.
    preview->setBoxRewards(box);
    Game::CRootScene::getInstance()->Add2ndNodeChild(preview);
}

bool CAllianceJiFenBoxLayer::init() {
    constexpr int kClose = 5;
    if (!initializeFilterLayerFromJsonFile("json/AllianceJifenBox.json", kOfferPriority))
        return false;
    onTap(kClose, [this] { close(); });
    return true;
}

void CAllianceJiFenBoxLayer::setBoxRewards(int box) {
    constexpr std::uint32_t kOpensAtText = 1604;
    // The rewards depend on both the box's points and the alliance's level, which together make
    // the key.
    const SAllianceJiFenData *row = CGameDataManager::getInstance().GetAllianceJiFenData(
        int(SAllianceJiFenData::keyOf(CPlayer::PointsForAllianceBox(box), ownAlliance().level)));
    find<ui::Label>("need")->setText(say(kOpensAtText, CPlayer::PointsForAllianceBox(box)));
    int slot = 0;
    // If the table has no such row, a default one is walked instead of reading through null. The
    // slots' tags count from 1, hence the increment before use.
    for (const SRewardItem &reward : (row ? *row : SAllianceJiFenData{}).rewards)
        showReward(*this, find(++slot), reward);
}

} // namespace Dunmarrow
