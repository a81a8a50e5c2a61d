#pragma once

#include "Classes/Data/Tables/Rewards.h"
#include "Classes/UI/Shared/CShapeLayer.h"

#include <cstdint>
#include <optional>
#include <vector>

namespace Dunmarrow {

// A screen that is a poster: a picture, the rules in a sentence or two, a few facts and one thing to do. It says what
// it shows now, and is asked again each second:
//
//     CEntryShape::Poster CKillBossShowLayer::poster() {
//         return {.title = GetString(kBossText),
//                 .picture = "json/texture/trials/boss.png",
//                 .rules = GetString(kRulesText),
//                 .facts = {{GetString(kRankText), std::to_string(boss.rank)}},
//                 .verb = {GetString(kChallengeText), [] { OpenInterface(KillBossChallengeInterface); }},
//                 .ways = {{Way::Ranking, [] { askForRanking(); }}}};
//     }
class CEntryShape : public CShapeLayer {
protected:
    // The lesser ways of a page, as arched buttons.
    struct Way {
        enum Kind { Ranking, Shop, Rules, Rewards } kind;
        std::function<void()> act;
    };
    struct Price {
        Currency currency;
        std::int64_t amount;
    };
    struct Poster {
        std::string title;
        std::string picture; // it is scaled into its place: 460x450 on a page, else about 100x100
        std::string rules;
        std::vector<Fact> facts;          // up to five
        std::vector<SRewardItem> rewards; // up to four, in place of the facts
        Verb verb;
        std::optional<Price> price; // of the verb
        std::vector<Way> ways;      // up to three
    };

    [[nodiscard]] bool initEntry(const ShapeFrame &frame);
    virtual Poster poster() = 0;

    void fill() override;
    void everySecond() override { fill(); }

private:
    void showPicture(const std::string &file);
    void showFacts(const std::vector<Fact> &facts);
    void showRewards(const std::vector<SRewardItem> &rewards);
    void showWays(const std::vector<Way> &ways);

    orvel2d::CCRect m_picturePlace;
};

} // namespace Dunmarrow
