#pragma once

#include "engine/nodes/CCComponent.h"

#include <rapidjson/document.h>
#include <string>

namespace orvel2d::extension {

// Gives a node the attributes that a JSON file holds.
class CCComAttribute : public CCComponent {
public:
    CCComAttribute();

    static CCComAttribute *create();
    static CCObject *createInstance() { return create(); }

    bool serialize(void *description) override; // a ComSerializeData
    bool parse(const std::string &path);
    const rapidjson::Document &getAttributes() const { return m_attributes; } // null before a file is read

private:
    rapidjson::Document m_attributes;
};

} // namespace orvel2d::extension
