#pragma once

#include <ctime>
#include <string>

namespace orvel2d::ui {
class Label;
}
namespace Dunmarrow {
struct SKillBaseData;
}

// How screens write what heroes, skills and pieces are worth. Life, attack and defence are whole amounts; the
// properties behind them are fractions, shown in percent.

// With two decimals at most, and no zeros at their end: "12.5%", "7".
std::string formatValueText(float value, bool percent);

const char *battlePropName(int prop);              // in the package's language; "none" for what is no property
std::string battlePropText(int prop, float value); // "1234", "12.5%"
// The attack speed has its own text, so its label stays as it is. The prefix may be null.
void setBattlePropText(orvel2d::ui::Label *label, int prop, const char *prefix, float value);

// With its values at that level; the text is formatString's. Null for a skill that is missing or names no value,
// which leaves a label empty.
const char *GetSkillDescription(const Dunmarrow::SKillBaseData *skill, int level);

std::string dateText(const std::tm &date); // "2026.12.24"
