/*
 * Turns values from battle and skill data into the texts that screens show. formatValueText does
 * the number work for properties and skill descriptions alike; dateText stands apart.
 */
#include "Classes/UI/Shared/ValueTexts.h"

#include "Classes/Common/GameLog.h"
#include "Classes/Common/GameTexts.h"
#include "Classes/Common/TextTools.h"
#include "Classes/Common/fit.h"
#include "Classes/Data/Player/BattleProps.h"
#include "Classes/Data/Tables/SkillTables.h"
#include "extensions/Studio/GUI/Label.h"

#include <array>

using namespace Dunmarrow;

std::string formatValueText(float value, bool percent) {
    std::string text = formatString("%.2f", double(percent ? value * 100 : value));
    // "12.50" loses its zero, and "7.00" first becomes "7." and then "7". Without a point nothing
    // is cut, so zeros of a whole number stay.
    if (text.find('.') != std::string::npos) {
        text.erase(text.find_last_not_of('0') + 1);
        if (text.back() == '.')
            text.pop_back();
    }
    return percent ? text + "%" : text;
}

const char *battlePropName(int prop) {
    constexpr int kNone = 10;
    return GetWord(BattlePropName[prop >= 0 && prop < kNone ? prop : kNone]);
}

// Relies on the whole amounts lying side by side in the enum, from MaxHp to Defence. Any other
// property is a fraction: 0.125 becomes "12.5%".
std::string battlePropText(int prop, float value) {
    return prop >= MaxHp && prop <= Defence ? std::to_string(wholeOf(value)) : formatValueText(value, true);
}

void setBattlePropText(orvel2d::ui::Label *label, int prop, const char *prefix, float value) {
    if (prop != AttackInterval)
        label->setText((prefix ? prefix : "") + battlePropText(prop, value));
}

const char *GetSkillDescription(const SKillBaseData *skill, int level) {
    std::array<std::string, 3> values;
    if (!skill)
        return nullptr;
    if (skill->valueCount < 1 || skill->valueCount > std::ssize(values)) {
        logAssertInfo("error skill description num");
        return nullptr;
    }
    // Values past valueCount stay empty strings, so formatString gets three arguments however many
    // the skill has.
    for (int i = 0; i < skill->valueCount; ++i) {
        const int effect = skill->valueKinds[i];
        values[i] = formatValueText(skill->GetSkillValueForShow(effect, fit<std::uint16_t>(level)),
                                    skill->IsPercentValue(effect));
    }
    return formatString(skill->description, values[0].c_str(), values[1].c_str(), values[2].c_str());
}

std::string dateText(const std::tm &date) {
    constexpr int kFirstYear = 1900;
    // std::tm counts years from 1900 and months from 0: 126 is 2026, and month 0 is written as 1.
    return formatString("%d.%d.%d", date.tm_year + kFirstYear, date.tm_mon + 1, date.tm_mday);
}
