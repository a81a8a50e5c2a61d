#pragma once

#include "engine/base/CCObject.h"

#include <vector>

namespace orvel2d::extension {

// A copy of some bytes that can be counted and kept like any object.
class CCData : public CCObject {
public:
    CCData(const unsigned char *bytes, unsigned long size) : m_bytes(bytes, bytes + size) {}

    unsigned char *getBytes() { return m_bytes.data(); }
    unsigned long getSize() const { return m_bytes.size(); }

private:
    std::vector<unsigned char> m_bytes;
};

} // namespace orvel2d::extension
