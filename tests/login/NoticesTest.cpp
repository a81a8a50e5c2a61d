/*
 * Puts each of the two notice layers on the scene, presses their titles or button, and judges what
 * is open by the texts that can be read.
 */
#include "Classes/UI/Social/CImageNoticeLayer.h"
#include "Classes/UI/Social/CNoticeLayer.h"
#include "tests/login/LoginStage.h"

using Notices = LoginStage;

TEST_F(Notices, oneNoticeIsUnfoldedAtATime) {
    constexpr const char *kTitles[] = {"Welcome to Dunmarrow", "The second half is being rehearsed",
                                       "Please keep your monsters on a lead"};
    constexpr const char *kTexts[] = {"The house is open, and the moon hangs where it should.",
                                      "Behind the last hill stands another hill.",
                                      "Lately something has eaten the prompter's lamp."};
    scene->Add2ndNodeChild(Dunmarrow::CNoticeLayer::create());
    stage.frames(2);
    // Strings together the numbers of the notices whose text can be read: two open at once would
    // give "12", which no touch below expects.
    const auto unfolded = [&] {
        std::string numbers;
        for (int i = 0; i < 3; ++i)
            numbers += reads(kTexts[i]) ? std::to_string(i + 1) : "";
        return numbers;
    };
    EXPECT_EQ(unfolded(), "1");
    constexpr struct {
        int title;
        const char *unfolded;
    } kTouches[] = {{3, "3"}, {1, "1"}, {2, "2"}, {2, ""}, {2, "2"}};
    for (const auto &[title, expected] : kTouches) {
        press(kTitles[title - 1]);
        stage.frame();
        EXPECT_EQ(unfolded(), expected);
    }
}

TEST_F(Notices, threePicturesTellWhatThereIs) {
    scene->Add2ndNodeChild(Dunmarrow::CImageNoticeLayer::create());
    for (int page = 1; page <= 3; ++page) {
        stage.frames(2);
        stage.savePicture("notice-" + std::to_string(page));
        press("Go on");
    }
    // The third press takes the last picture away and the button with it.
    EXPECT_FALSE(reads("Go on"));
}
