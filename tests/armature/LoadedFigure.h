/*
 * Keeps the data of a Figure loaded for as long as an object lives, and writes down the events of
 * the armatures made from it. Tests make a LoadedFigure, take armatures from it and let an
 * ArmatureEars listen to them.
 */
#pragma once

#include "extensions/Studio/Armature/CCArmature.h"
#include "extensions/Studio/Armature/reader/CCArmatureDataManager.h"
#include "extensions/Studio/Armature/reader/CCDataReaderHelper.h"
#include "tests/armature/Figure.h"

// A figure whose data are loaded while this lives. Needs a Stage.
class LoadedFigure {
public:
    explicit LoadedFigure(const Figure &figure) : m_name(figure.name) {
        const std::string json = figure.json();
        // The figure's name takes the place of a file path; the destructor removes the data by the
        // same name.
        orvel2d::extension::DataInfo info{.filePath = m_name, .basePath = "", .spriteSheets = {}};
        orvel2d::extension::CCDataReaderHelper::addDataFromJson(
            {reinterpret_cast<const unsigned char *>(json.data()), json.size()}, info);
    }
    // A copy would remove the data while the other object still counts on them.
    LoadedFigure(const LoadedFigure &) = delete;
    LoadedFigure &operator=(const LoadedFigure &) = delete;
    ~LoadedFigure() {
        orvel2d::extension::CCArmatureDataManager::sharedArmatureDataManager()->removeArmatureFileInfo(m_name);
    }

    // Null if the data make no armature, as with a figure that has no movements.
    orvel2d::StrongRef<orvel2d::extension::CCArmature> make() const {
        return orvel2d::extension::CCArmature::create(m_name.c_str());
    }

private:
    std::string m_name;
};

// Writes down what an armature tells, as "start NAME", "end NAME", "again NAME" and "EVENT at FRAME".
class ArmatureEars : public orvel2d::CCObject {
public:
    void listenTo(orvel2d::extension::CCArmature &armature) {
        armature.getAnimation()->setMovementEventCallFunc(this, movementevent_selector(ArmatureEars::onMovement));
        armature.getAnimation()->setFrameEventCallFunc(this, frameevent_selector(ArmatureEars::onFrame));
    }
    // Empties the list, so each call gives what was heard since the one before.
    std::vector<std::string> take() { return std::exchange(m_heard, {}); }

    std::function<void(const std::string &)> whenHeard; // of each line, once it is written

private:
    void onMovement(orvel2d::extension::CCArmature *, int type, const std::string &movement) {
        constexpr const char *kTypes[] = {"start ", "end ", "again "};
        // The type is the index, so it has to be 0, 1 or 2, in this order.
        hear(kTypes[type] + movement);
    }
    void onFrame(orvel2d::extension::CCBone *, const std::string &event, int originFrame, int) {
        hear(event + " at " + std::to_string(originFrame));
    }
    void hear(const std::string &line) {
        m_heard.push_back(line);
        // The line passed on isn't the stored one, so whenHeard may call take() and go on using
        // it.
        if (whenHeard)
            whenHeard(line);
    }

    std::vector<std::string> m_heard;
};
