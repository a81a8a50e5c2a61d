/*
 * Paints three sheets with the look in resources/look: pictures by their number, the widgets of
 * the screens, and a home screen put together from them. A test makes a Page and adds to it from
 * back to front, since what comes later is painted over what is there. The helpers of Page build
 * texts, bars and buttons out of add(), which hands one kind at a time to the painter, and save()
 * writes the PNG. The one expectation is about the size of that PNG, so a page that merely looks
 * wrong still passes.
 */
#include "tools/pack/drawing/kinds.h"
#include "tools/pack/files.h"

#include <gtest/gtest.h>

// Draws the look's own pages from the kinds that pictures can be of, for people to look at: build/shots/look-….png.
namespace {

using namespace pack;

std::string number(int value) {
    return std::to_string(value);
}

class Page {
public:
    Page(int width, int height, const std::string &ground) : m_painter(look(), width, height) {
        // Painted first, so that the ground lies beneath everything that is added later.
        add("flat", {0, 0, double(width), double(height)}, {ground});
    }

    // Each argument becomes a cell, in the order given. Empty ones are passed on too: callers give
    // "" for a word that doesn't apply.
    void add(const std::string &kind, const Box &box, const std::vector<std::string> &arguments = {}) {
        Row row;
        for (const std::string &argument : arguments)
            row.push_back({argument, {kind}});
        drawKind(m_painter, {kind, {"page"}}, box, row);
    }

    void text(double x, double baseline, const std::string &text, double size, const std::string &colour,
              const std::string &align = "", const std::string &outlined = "") {
        // Callers give the baseline, but the kind "text" is placed by its middle, which lies
        // higher by a share of the size. Were that share 0.36, a text of size 20 on baseline 100
        // would have its middle at 92.8.
        double middle = baseline - size * look().measure("text.baseline");
        add("text", {x, middle}, {text, "size=" + std::to_string(size), "colour=" + colour, align, outlined});
    }

    // Parts that several widgets make up, as the screens will set them.

    void framed(const Box &box, int hero, int quality) {
        // The frame sticks out by 12 on each side of a picture 100 wide, which makes it 124, and
        // grows with the picture: at 92 it sticks out by 11.04.
        double scale = box.width / 100;
        add("hero", box, {number(hero)});
        add("frame", box.inset(-12 * scale), {number(quality)});
    }

    void bar(const Box &box, double part, const std::string &colour, const std::string &label) {
        add("groove", box);
        Box fill = box.inset(3);
        // The fill never gets narrower than it is high. A bar of 300 x 24 leaves 294 x 18 inside
        // the groove: 0.65 of it is 191.1 wide, but 0.02 would be 5.9 and is drawn 18 wide.
        fill.width = std::max(fill.height, fill.width * part);
        add("fill", fill, {colour});
        Point middle = box.middle();
        // The baseline is set 7.2 below the middle, 0.36 of the size 20, because text() moves it
        // up again. Another size needs another distance.
        text(middle.x, middle.y + 7.2, label, 20, "cut", "", "outlined");
    }

    void money(const Box &box, const std::string &icon, const std::string &amount) {
        // Two flats, one inside the other, make a rim 3 wide. The inner radius is smaller by the
        // same 3, 21 for 24, which keeps the rim even round the corners.
        add("flat", box, {"cut", "radius=24", "opacity=0.9"});
        add("flat", box.inset(3), {"ink", "radius=21"});
        add("icon", {box.x - 5, box.y - 2, 52, 52}, {icon});
        text(box.middle().x + 2, box.y + 33, amount, 26, "cut");
        add("icon", {box.x + box.width - 46, box.y + 2, 44, 44}, {"plus"});
    }

    void topBar(double x, double y) {
        // Three flats of one width but of heights 152, 146 and 142 lie on each other, so 4 of the
        // edge and 6 of the faint shadow show below the bar.
        add("flat", {x, y, 768, 152}, {"ink", "opacity=0.3"});
        add("flat", {x, y, 768, 146}, {"cut"});
        add("flat", {x, y, 768, 142}, {"dusk"});
        framed({x + 20, y + 18, 100, 100}, 17, 4);
        add("flat", {x + 92, y + 90, 44, 44}, {"cut", "radius=22"});
        add("flat", {x + 95.5, y + 93.5, 37, 37}, {"pine", "radius=22"});
        text(x + 114, y + 120, "48", 22, "cut");
        text(x + 150, y + 44, "Ailsa", 30, "cut", "left");
        add("flat", {x + 238, y + 18, 80, 32}, {"gold", "radius=16"});
        text(x + 278, y + 42, "VIP 7", 22, "ink");
        bar({x + 150, y + 57, 300, 24}, 0.65, "sky", "312 / 480");
        add("icon", {x + 553, y + 19, 52, 52}, {"sword"});
        add("digits", {x + 604, y + 24, 145, 44}, {"86240", "colour=gold"});
        money({x + 150, y + 88, 194, 48}, "bolt", "86/120");
        money({x + 353, y + 88, 194, 48}, "coins", "98200");
        money({x + 556, y + 88, 194, 48}, "diamond", "3480");
    }

    void bottomBar(double x, double y) {
        // Accent stands before ground here, while round() takes the ground first. As they are
        // plain strings, a mix-up would compile.
        struct Place {
            const char *icon, *name, *accent, *ground;
        };
        const Place places[] = {{"map", "Adventure", "coral", "gold"}, {"glass", "Trials", "gold", "pine"},
                                {"shield", "Team", "coral", "pine"},   {"horn", "Summon", "coral", "pine"},
                                {"gate", "Home", "coral", "sand"},     {"sword", "Arena", "coral", "pine"}};
        // The reverse of the top bar: shadow and edge show above it, 6 and 4 high, so the painting
        // begins at y - 6.
        add("flat", {x, y - 6, 768, 152}, {"ink", "opacity=0.3"});
        add("flat", {x, y, 768, 146}, {"cut"});
        add("flat", {x, y + 4, 768, 142}, {"dusk"});
        for (int i = 0; const auto &[icon, name, accent, ground] : places) {
            // Six places 128 apart fill the width of 768, with middles at 64, 192 and so on up to
            // 704.
            round(x + 64 + i * 128, y + 60, icon, name, ground, accent);
            if (i == 2 || i == 3)
                news(x + 95 + i * 128, y + 29);
            ++i;
        }
    }

    // x is the middle of the box, but y lies 43 below its top, not halfway down its 120.
    void round(double x, double y, const std::string &icon, const std::string &name, const std::string &ground,
               const std::string &accent = "coral") {
        // A ground of sand marks the place where the player is, and brings the word "here" with
        // it.
        add("round", {x - 60, y - 43, 120, 120},
            {ground, "icon=" + icon, "accent=" + accent, "text=" + name, ground == "sand" ? "here" : ""});
    }

    // Unlike in round(), y is the top. The box is 34 higher than the height given: 126 for the
    // usual 92.
    void arched(double x, double y, const std::string &icon, const std::string &name, const std::string &ground,
                const std::string &accent, double height = 92) {
        add("arched", {x - 60, y, 120, height + 34}, {ground, "icon=" + icon, "accent=" + accent, "text=" + name});
    }

    // Life and energy are shares from 0 to 1 and aren't clamped. A life of 0.8 is 59.2 of 74 wide,
    // an energy of 0.5 is 35 of 70. Energy turns from sky to gold once it is full.
    void fighterBar(double x, double y, int race, double life, double energy, const std::string &colour) {
        add("flat", {x - 42, y - 10, 86, 20}, {"cut", "radius=10"});
        add("flat", {x - 40, y - 8, 82, 16}, {"ink", "radius=8"});
        add("flat", {x - 34, y - 6, 74 * life, 7}, {colour, "radius=3.5"});
        add("flat", {x - 34, y + 3, 70 * energy, 3}, {energy < 1 ? "sky" : "gold", "radius=1.5"});
        add("icon", {x - 64.5, y - 17.5, 35, 35}, {"race" + number(race)});
    }

    void news(double x, double y) { add("news", {x - 14, y - 14, 28, 28}); }

    void stars(double x, double y, int count) {
        // The row is centred on x: four stars stand at -30, -10, 10 and 30 from it. The 2.0 keeps
        // the half step that an even count needs. Each star is 29 wide, so neighbours overlap by
        // 9.
        for (int i = 0; i < count; ++i)
            add("star", {x + (i - (count - 1) / 2.0) * 20 - 14.5, y - 14.5, 29, 29});
    }

    void save(const std::string &name) {
        std::string png = m_painter.bitmap().png();
        writeFile("build/shots/" + name, png);
        // PNG packs an even ground into very few bytes, so a small file hints that nothing was
        // painted on it.
        EXPECT_GT(png.size(), 10'000u) << "an empty page?";
    }

private:
    static const Look &look() {
        // Read once, at the first call, and kept until the program ends, so it outlives each
        // painter that is given it.
        static const Look look("resources/look");
        return look;
    }

    Painter m_painter;
};

TEST(Pages, Portraits) {
    Page page(1264, 1290, "card");
    // The name starts 26 from the left edge, and the remark ends 26 from the right one: 1264 - 26
    // = 1238.
    auto title = [&](double y, const char *name, const char *remark) {
        page.text(26, y, name, 32, "ink", "left");
        page.text(1238, y, remark, 22, "soft", "right");
    };
    auto cell = [&](int index, double y, const char *kind, const std::vector<std::string> &arguments) {
        // Ten to a row, 122 apart, with rows 134 apart. Index 13 is column 3 of the second row, at
        // x 398. The first argument also serves as the label, so there must be one.
        Box box{32.0 + index % 10 * 122, y + double(index / 10) * 134, 100, 100};
        page.add(kind, box, arguments);
        page.text(box.x + 50, box.y + 123, arguments[0], 22, "soft");
    };
    // Thirty heroes make three rows, and the last labels stand at 461. A fourth row would begin at
    // 472 and run into the next title at 520.
    title(50, "Heroes 1 – 30", "race by ground and ears · headgear, eyes, mouth, colours by number");
    for (int i = 0; i < 30; ++i)
        cell(i, 70, "hero", {number(i + 1)});
    title(520, "Monsters 1 – 20", "head, crest and colours by number");
    for (int i = 0; i < 20; ++i)
        cell(i, 540, "monster", {number(i + 1)});
    title(856, "Equipment and items", "the accent colour is free");
    const std::pair<const char *, const char *> things[] = {
        {"sword", "gold"},   {"staff", "sky"},    {"crossbow", "gold"}, {"spear", "coral"},  {"daggers", "leaf"},
        {"axe", "gold"},     {"mace", "coral"},   {"hammer", "gold"},   {"helm", "gold"},    {"mail", "sky"},
        {"shield", "coral"}, {"boots", "leaf"},   {"ring", "gold"},     {"amulet", "coral"}, {"coins", "gold"},
        {"diamond", "gold"}, {"potion", "coral"}, {"scroll", "sky"},    {"key", "gold"},     {"chest", "gold"},
        {"book", "violet"},  {"bone", "gold"},    {"bread", "gold"},    {"feather", "leaf"}, {"soul", "violet"},
        {"horn", "coral"},   {"lantern", "gold"}, {"ticket", "coral"},  {"bag", "coral"},    {"bolt", "gold"}};
    for (int i = 0; const auto &[name, accent] : things) {
        // The first 14 things, sword to amulet, are equipment and get the armoury's ground; from
        // the coins on they are items. The split goes by position, so a thing put in earlier moves
        // it.
        cell(i, 876, "thing", {name, std::string("accent=") + accent, i < 14 ? "ground=armoury" : ""});
        ++i;
    }
    page.save("look-portraits.png");
}

TEST(Pages, Components) {
    Page page(1536, 1916, "card");
    auto caption = [&](double x, double y, const char *text, const char *colour = "soft") {
        page.text(x, y, text, 22, colour, "left");
    };

    // The name and the colours
    page.add("flat", {0, 0, 1536, 196}, {"dusk"});
    page.add("logo", {47.2, 53.2, 409.6, 60});
    // These values are written out and drawn as they stand, not looked up by name. A colour that
    // changes in the look has to be changed here as well.
    const std::pair<const char *, const char *> colours[] = {
        {"Ink", "14242E"},   {"Dusk", "1B3A47"},  {"Pine", "28646B"}, {"Teal", "2A8087"}, {"Mist", "5E9F96"},
        {"Plum", "4A4169"},  {"Slab", "C9B68C"},  {"Sand", "F3E8D0"}, {"Card", "FFFBF1"}, {"Gold", "FFB526"},
        {"Brass", "B9781A"}, {"Coral", "E2503C"}, {"Sky", "3F8FDB"},  {"Leaf", "58AE6C"}};
    for (double x = 500; const auto &[name, colour] : colours) {
        page.add("flat", {x, 40, 62, 72}, {"cut", "radius=14"});
        page.add("flat", {x + 3, 43, 56, 66}, {std::string("#") + colour, "radius=11"});
        page.text(x + 31, 144, name, 22, "cut");
        page.text(x + 31, 168, colour, 16, "haze");
        x += 72;
    }

    // Buttons
    page.add("flat", {0, 196, 1536, 496}, {"sand"});
    const std::pair<const char *, const char *> buttons[] = {
        {"gold", "Fight"}, {"teal", "Train"}, {"coral", "Sell"}, {"card", "Cancel"}};
    for (double x = 40; const char *state : {"normal", "pressed", "disabled"}) {
        page.text(x + 110, 256, state, 22, "soft");
        for (double y = 274; const auto &[colour, text] : buttons) {
            // "normal" is only the heading of the first column, at x 40; the button itself gets an
            // empty word there.
            page.add("button", {x, y, 220, 86}, {colour, x > 40 ? state : "", std::string("text=") + text});
            y += 100;
        }
        x += 236;
    }

    // Small controls
    caption(792, 256, "check box");
    for (double x : {792, 864, 936}) {
        // Three states from left to right: ticked, empty, and ticked but disabled. The tick is a
        // picture of its own, laid over the box.
        page.add("checkbox", {x, 274, 52, 52}, {x > 900 ? "disabled" : ""});
        if (x != 864)
            page.add("tick", {x, 274, 52, 52}, {x > 900 ? "disabled" : ""});
    }
    caption(1042, 256, "slider");
    page.add("flat", {1052, 292, 180, 16}, {"slab", "radius=8"});
    // The fill ends at 1052 + 111.6 = 1163.6, and the middle of the knob, 1141.6 + 22, is the
    // same. The two have to move together.
    page.add("flat", {1052, 292, 111.6, 16}, {"gold", "radius=8"});
    page.add("knob", {1141.6, 278, 44, 48});
    caption(1282, 256, "page dots");
    // The second dot is the larger pin. Its middle, 1311 + 9, is where the small dot's would be,
    // 1314 + 6, so the dots stay 30 apart.
    for (int i = 0; i < 5; ++i)
        if (i == 1)
            page.add("pin", {1311, 291, 18, 18});
        else
            page.add("flat", {1284.0 + i * 30, 294, 12, 12}, {"slab", "radius=6"});
    caption(1442, 256, "news");
    page.news(1468, 300);
    caption(792, 372, "progress");
    page.bar({792, 386, 330, 26}, 0.65, "sky", "312 / 480");
    page.bar({792, 426, 330, 26}, 0.9, "leaf", "90%");
    page.bar({792, 466, 330, 26}, 0.3, "coral", " ");
    caption(1164, 372, "tabs");
    page.add("flat", {1164, 386, 332, 82}, {"dusk", "radius=16"});
    page.add("flat", {1164, 462, 332, 6}, {"cut"});
    page.add("tab", {1336, 400, 144, 70}, {"text=Souls"});
    page.add("tab", {1180, 400, 144, 70}, {"open", "text=Heroes"});
    page.news(1462, 414);
    caption(792, 540, "text field: empty, focused, filled");
    page.add("field", {792, 558, 224, 76});
    page.add("field", {1032, 558, 224, 76}, {"focused"});
    page.add("field", {1272, 558, 224, 76});
    page.text(816, 606, "Account", 26, "hint", "left");
    page.text(1056, 606, "ails|", 26, "ink", "left");
    page.text(1296, 606, "ailsa", 26, "ink", "left");

    // Rows and a popup
    page.add("flat", {0, 692, 768, 490}, {"sand"});
    page.add("flat", {40, 692, 688, 2}, {"slab"});
    caption(64, 734, "list row 640 x 135 on a panel");
    struct Hero {
        int picture;
        const char *name, *colour, *level, *power;
        int quality, stars;
    };
    const Hero heroes[] = {{4, "Sir Calder +1", "#FF7800", "Lv 46", "18320", 5, 4},
                           {3, "Merrin +2", "#005CFF", "Lv 44", "15960", 3, 4},
                           {8, "King Orrin", "#C40004", "Lv 45", "15210", 6, 6}};
    // Rows are 128 high and follow each other at 135, which leaves a gap of 7.
    for (double y = 756; const Hero &hero : heroes) {
        page.add("row", {64, y, 640, 128});
        page.framed({81, y + 15, 92, 92}, hero.picture, hero.quality);
        // The race follows from the number of the picture and repeats after three: 4 gives 0, 3
        // gives 2 and 8 gives 1.
        page.add("icon", {149, y + 74, 44, 44}, {"race" + number((hero.picture - 1) % 3)});
        page.text(206, y + 38, hero.name, 30, hero.colour, "left");
        // stars() centres its row, so the middle moves on by 10 for each further star to keep the
        // first one at 217. Four stars have their middle at 247, and 247 - 30 is 217.
        page.stars(217 + (hero.stars - 1) * 10, y + 60, hero.stars);
        page.text(206, y + 106, hero.level, 26, "soft", "left");
        page.add("icon", {289, y + 76, 40, 40}, {"sword"});
        page.text(336, y + 106, hero.power, 26, "ink", "left");
        page.add("flat", {432, y + 81, 84, 32}, {"#DCEBE4", "radius=16"});
        page.text(474, y + 105, "Team", 22, "pine");
        page.add("button", {544, y + 26, 142, 72}, {hero.picture == 8 ? "gold" : "teal", "text=Train", "size=26"});
        if (hero.picture == 8)
            page.news(678, y + 30);
        y += 135;
    }
    page.add("flat", {768, 692, 768, 490}, {"mist"});
    page.add("flat", {768, 692, 768, 490}, {"ink", "opacity=0.62"});
    caption(800, 734, "popup: the screen behind under 62% ink", "haze");
    page.add("panel", {828, 806, 648, 348});
    // Added after the panel, since it lies across the panel's upper edge: it runs from 776 to 851,
    // and the panel starts at 806. Both have their middle at x 1152.
    page.add("title", {942, 776, 420, 75}, {"text=Leave the battle?"});
    page.text(1152, 922, "The chests of this wave", 26, "ink");
    page.text(1152, 958, "stay in the hill.", 26, "ink");
    page.add("button", {884, 1018, 250, 86}, {"card", "text=Leave"});
    page.add("button", {1170, 1018, 250, 86}, {"gold", "text=Fight on"});

    // Bars
    page.add("flat", {0, 1182, 1536, 734}, {"pine"});
    page.topBar(0, 1182);
    page.bottomBar(768, 1182);
    // Paints the ground anew from 1328, where the bars end, and so covers the last 6 of the shadow
    // below the top bar.
    page.add("flat", {0, 1328, 1536, 588}, {"pine"});
    caption(40, 1374, "arched buttons: places, events", "haze");
    page.arched(86, 1394, "helm", "Heroes", "pine", "coral");
    page.arched(204, 1394, "mail", "Armoury", "pine", "sky");
    page.arched(322, 1394, "friends", "Friends", "pine", "gold");
    page.arched(440, 1394, "lantern", "Events", "rust", "coral");
    page.arched(558, 1394, "ticket", "Carnival", "rust", "gold");
    page.news(470, 1406);
    caption(668, 1374, "round: next, here, other", "haze");
    page.round(716, 1442, "map", "Adventure", "gold");
    page.round(844, 1442, "gate", "Home", "sand");
    page.round(972, 1442, "horn", "Summon", "pine");

    caption(1072, 1374, "bars under fighters and over a boss", "haze");
    page.fighterBar(1130, 1434, 0, 0.8, 0.5, "leaf");
    page.fighterBar(1262, 1434, 1, 0.5, 1, "leaf");
    page.fighterBar(1394, 1434, 2, 0.35, 0.3, "coral");
    page.add("flat", {1078, 1497, 412, 34}, {"cut", "radius=17"});
    page.add("flat", {1081, 1500, 406, 28}, {"ink", "radius=14"});
    // The glint strip is 48.9 longer than the coral one laid over it, so that much of it shows at
    // the end.
    page.add("flat", {1100, 1504, 255.7, 13}, {"glint", "radius=6"});
    page.add("flat", {1100, 1504, 206.8, 13}, {"coral", "radius=6"});
    page.add("flat", {1102, 1520, 148.8, 5}, {"sky", "radius=2.5"});
    page.add("icon", {1062, 1486, 52, 52}, {"race1"});
    page.text(1274, 1488, "Old Marrowjaw", 22, "cut", "", "outlined");

    // Digits, stars, frames, badges
    caption(40, 1584, "digits 28 x 40", "haze");
    page.add("digits", {40, 1600, 280, 40}, {"0123456789"});
    caption(380, 1584, "digits 37 x 52: hit, critical, hurt, healed", "haze");
    // Four digits, each 37 wide, make up the 148.
    page.add("digits", {380, 1596, 148, 52}, {"0123"});
    page.add("digits", {550, 1596, 148, 52}, {"4567", "colour=gold"});
    page.add("digits", {720, 1596, 148, 52}, {"8901", "colour=hurt"});
    page.add("digits", {890, 1596, 148, 52}, {"2345", "colour=healed"});
    caption(1072, 1584, "stars, 20 apart", "haze");
    page.stars(1132, 1624, 6);
    page.stars(1254, 1624, 3);
    page.add("star", {1333, 1593, 54, 54});
    page.add("star", {1393, 1593, 54, 54}, {"unlit"});
    caption(40, 1692, "quality frames 1 to 6: colour, photo corners, pins", "haze");
    // A picture with its frame is 124 wide, so steps of 136 leave 12 between two of them. The
    // position in this list, plus one, is the quality.
    for (int i = 0; int hero : {14, 5, 3, 17, 13, 8}) {
        page.framed({50.0 + i * 136, 1722, 100, 100}, hero, i + 1);
        page.text(100 + i * 136, 1868, number(i + 1), 26, "cut");
        ++i;
    }
    caption(900, 1692, "race badges: drop, flame, grain", "haze");
    const struct {
        double x, apart, size;
    } badges[] = {{952, 112, 100}, {1260, 56, 46}, {1420, 40, 29}};
    // Each badge starts as a box without size at its middle, and the negative inset widens it by
    // half the size and 3 more on each side: a size of 100 gives 106.
    for (const auto &[x, apart, size] : badges)
        for (int race = 0; race < 3; ++race)
            page.add("icon", Box{x + race * apart, 1772, 0, 0}.inset(-size / 2 - 3), {"race" + number(race)});
    page.add("flat", {900, 1840, 596, 52}, {"card", "radius=14"});
    const std::pair<double, const char *> names[] = {{954, "Gilt"},   {1030, "Osk"},    {1122, "Merrin"},
                                                     {1224, "Ailsa"}, {1326, "Calder"}, {1434, "Orrin"}};
    for (int i = 0; const auto &[x, name] : names) {
        // Names and colours are paired by position, so there may be no more names than colours.
        constexpr const char *kGrades[] = {"#6B6B6B", "#00A151", "#005CFF", "#C900FF", "#FF7800", "#C40004"};
        page.text(x, 1877, name, 30, kGrades[i++]);
    }
    page.save("look-components.png");
}

TEST(Pages, Home) {
    Page page(768, 1280, "dusk");
    page.add("sky", {0, 0, 768, 900}, {"#14323F", "#4C9490", "#F9DC9A"});
    page.add("nightstars", {0, 0, 768, 420}, {"40"});
    page.add("moon", {182, 292, 236, 236});
    // The box is the whole page, so the numbers are places on it, in pairs of x and y. They run
    // from -20 to 790, past both edges of the 768, so that the ridge has no visible end.
    page.add("hills", {0, 0, 768, 1280}, {"mist", "-20 600 120 540 260 590 440 520 610 570 790 500"});
    page.add("hills", {0, 0, 768, 1280}, {"lake", "-20 760 60 720 290 470 520 720 790 690", "light=0.38"});
    page.add("stone", {250, 424, 24, 62}, {"turn=-2"});
    page.add("stone", {308, 424, 24, 62}, {"turn=2"});
    // Reaches down to 432, over the tops of the two stones that begin at 424.
    page.add("capstone", {236, 402, 110, 30});
    page.add("stone", {195, 486, 22, 42}, {"turn=-10"});
    page.add("stone", {377, 492, 22, 50}, {"turn=9"});
    page.add("glow", {100, 500, 380, 380});
    page.add("hills", {0, 0, 768, 1280}, {"pine", "-20 800 100 772 290 786 500 772 790 800"});
    page.add("gate", {202, 582, 176, 210});
    page.add("gatelight", {85, 792, 410, 168});
    // Pairs of x and height. The feet all stand at 814, so a tree 116 high begins at 698.
    const std::pair<double, double> trees[] = {{32, 116}, {84, 88}, {150, 70}, {452, 74}, {736, 130}};
    for (const auto &[x, height] : trees)
        page.add("tree", {x, 814 - height, 0, height}, {"night"});
    page.add("hills", {0, 0, 768, 1280}, {"dusk", "-20 918 180 940 470 912 790 900", "light=0.22"});
    // The same hero, 17, whose portrait the top bar shows.
    page.add("herofigure", {380, 554, 412, 399}, {"17"});

    page.add("flat", {410, 462, 236, 88}, {"cut", "radius=24"});
    // The tail begins at 547, while the bubble ends at 550; the overlap of 3 leaves no gap between
    // them.
    page.add("icon", {559, 547, 38, 38}, {"tail"});
    page.text(528, 499, "The gate is lit.", 26, "ink");
    page.text(528, 532, "Shall we go in?", 26, "ink");
    page.arched(64, 172, "lantern", "Events", "rust", "coral");
    page.arched(64, 308, "ticket", "Carnival", "rust", "gold");
    page.arched(64, 444, "chest", "Gift", "rust", "gold");
    page.arched(704, 172, "scroll", "Tasks", "pine", "sky");
    page.arched(704, 308, "cup", "Ranks", "pine", "coral");
    page.arched(704, 444, "gear", "Menu", "pine", "coral");
    page.add("flat", {16, 948, 736, 44}, {"ink", "radius=22", "opacity=0.6"});
    page.add("icon", {25, 951, 40, 40}, {"bubble"});
    page.text(76, 978, "World", 22, "glint", "left");
    page.text(148, 978, "Bran: two places left in our alliance", 22, "cut", "left");
    // This row is 84 high, not the usual 92. With the 34 below it ends at 1124, just clear of the
    // bottom bar's shadow at 1128; at 92 it would reach 1132.
    page.arched(64, 1006, "helm", "Heroes", "pine", "coral", 84);
    page.arched(192, 1006, "mail", "Armoury", "pine", "sky", 84);
    page.arched(320, 1006, "bag", "Bag", "pine", "coral", 84);
    page.arched(448, 1006, "stall", "Shop", "pine", "coral", 84);
    page.arched(576, 1006, "banner", "Alliance", "pine", "leaf", 84);
    page.arched(704, 1006, "friends", "Friends", "pine", "gold", 84);
    // Each dot lies 30 to the right of an arched button's middle and 12 below its top, as 94, 184
    // does for Events at 64, 172. A button that moves has to take its dot along.
    const Point newsAt[] = {{94, 184}, {94, 456}, {734, 184}, {94, 1018}, {734, 1018}};
    for (auto [x, y] : newsAt)
        page.news(x, y);
    page.topBar(0, 0);
    // The bar is 146 high, so it starts at 1280 - 146 = 1134 to end with the page.
    page.bottomBar(0, 1134);
    page.save("look-home.png");
}

} // namespace
