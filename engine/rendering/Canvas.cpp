/*
 * Collects what is drawn during a frame and repaints only the pixels that differ from the frame
 * before. Between startFrame and paintFrame, draw places the corners with the current matrix, cuts
 * them at the openings under way and stores them with a copy of the GL state they need. paintFrame
 * compares this record with the last one, marks squares of the picture where they differ, and
 * clears and repaints those squares, or everything when they are many. The record then becomes the
 * last frame. Outside a recording, or within an Aside, draw goes through the same steps but paints
 * at once.
 */
#include "engine/rendering/Canvas.h"

#include "engine/matrix/matrixStack.h"
#include "engine/rendering/CCGLProgram.h"
#include "engine/rendering/ccGLStateCache.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cstddef>
#include <cstring>
#include <utility>
#include <vector>

namespace orvel2d {

namespace {

using Canvas::Box;

struct Corner {
    kmVec4 place; // as a vertex program gives it to the GL
    ccColor4B color;
    ccTex2F texCoord;
};
using Quad = std::array<Corner, 4>; // the triangles 0-1-2 and 3-2-1
static_assert(sizeof(Quad) == 112); // without gaps: quads are compared byte by byte

// Stands for a deleted texture in the last frame's record; applyLook skips it on the units from 1
// on.
constexpr GLuint kNoTexture = ~0u;

// All that a drawing is beside its quads.
struct Look {
    StrongRef<CCGLProgram> program;
    std::vector<UniformValue> uniforms;
    GLuint texture = 0;
    std::vector<GLuint> moreTextures; // on the units from 1 on, for programs that mix several
    ccBlendFunc blendFunc{};
    std::optional<Box> clip;
    bool operator==(const Look &) const = default;
};

struct Drawing {
    // Two drawings may go to the GL together, or be compared quad by quad, only if their looks are
    // equal.
    Look look;
    std::size_t first, count; // quads
    Box box{};                // the pixels that it may colour
};

struct Frame {
    std::vector<Drawing> drawings;
    std::vector<Quad> quads;

    std::span<const Quad> quadsOf(const Drawing &drawing) const {
        return std::span(quads).subspan(drawing.first, drawing.count);
    }
    void clear() {
        drawings.clear();
        quads.clear();
    }
};

// Swapped after each painted frame and then cleared, so their vectors keep their memory.
Frame s_frame, s_lastFrame;
bool s_isRecording = false;
bool s_isForgotten = true; // the last frame
Box s_picture;
std::vector<Box> s_parts;             // that the last frame has painted
std::vector<GLuint> s_doomedTextures; // deleted while the frame is recorded

Box intersection(const Box &one, const Box &other) {
    return {std::max(one.left, other.left), std::max(one.bottom, other.bottom), std::min(one.right, other.right),
            std::min(one.top, other.top)};
}

bool isEmpty(const Box &box) {
    return box.left >= box.right || box.bottom >= box.top;
}

// The pixels that the quads may touch, cut to the clip and the picture. No quads give an empty box
// in a picture of more than a few pixels, because left starts at the right edge and right at the
// left one; markDifferences counts on this.
Box boxOf(std::span<const Quad> quads, const std::optional<Box> &clip) {
    float left = 1, bottom = 1, right = -1, top = -1; // which are the picture's edges
    for (const Quad &quad : quads) {
        for (const Corner &corner : quad) {
            const auto &[x, y, z, w] = corner.place;
            // Dividing by such a w would turn the place round or have no result, so the whole
            // picture is assumed.
            if (w <= 0)
                return s_picture; // it reaches behind the eye
            left = std::min(left, x / w);
            right = std::max(right, x / w);
            bottom = std::min(bottom, y / w);
            top = std::max(top, y / w);
        }
    }
    // Maps -1..1 to pixels. The clamp keeps far corners within what an int can hold. In a picture
    // 800 wide, a quad from -0.5 to 0.5 spans 200 to 600, which becomes 199 to 602 with the margin
    // and the open right end.
    const auto pixel = [](float place, int from, int to) {
        return from + int((std::clamp(place, -1.0f, 1.0f) + 1) / 2 * float(to - from));
    };
    constexpr int kMargin = 1;
    const Box box{pixel(left, s_picture.left, s_picture.right) - kMargin,
                  pixel(bottom, s_picture.bottom, s_picture.top) - kMargin,
                  pixel(right, s_picture.left, s_picture.right) + 1 + kMargin,
                  pixel(top, s_picture.bottom, s_picture.top) + 1 + kMargin};
    return intersection(clip ? intersection(box, *clip) : box, s_picture);
}

// The picture cut into squares, some of them marked. The last column and row reach to its edges.
class Squares {
public:
    void mark(const Box &box) {
        if (isEmpty(box))
            return;
        const std::uint64_t columns = bits(squareAt(box.left), squareAt(box.right - 1));
        // A row is a 64-bit word with one bit for each column, so a box marks a whole row at once.
        // Just the bits that are new are counted, which lets boxes overlap.
        for (int row = squareAt(box.bottom); row <= squareAt(box.top - 1); ++row) {
            m_count += std::popcount(columns & ~m_rows[row]);
            m_rows[row] |= columns;
        }
    }

    // Whether painting the whole picture costs hardly more.
    bool areMany() const {
        // 800 x 600 pixels are 25 x 19 = 475 squares, and more than 356 marked ones are many.
        const int all = (squareAt(s_picture.right - 1) + 1) * (squareAt(s_picture.top - 1) + 1);
        return m_count > all * 3 / 4;
    }

    // Takes all marks away, and gives the places where they were as few boxes.
    void takeBoxes(std::vector<Box> &boxes) {
        for (int bottom = 0; bottom < kCount; ++bottom) {
            while (m_rows[bottom] != 0) {
                // Takes the lowest run of marked columns and stretches it upwards while the rows
                // above have all of them marked. Columns 2 and 3 marked in rows 0 and 1 give one
                // box from 64, 0 to 128, 64. Marks are wiped as they are taken, so the boxes don't
                // overlap.
                const int left = std::countr_zero(m_rows[bottom]);
                const int right = left + std::countr_one(m_rows[bottom] >> left);
                const std::uint64_t columns = bits(left, right - 1);
                int top = bottom;
                for (; top < kCount && (m_rows[top] & columns) == columns; ++top)
                    m_rows[top] &= ~columns;
                boxes.push_back({left * kSide, bottom * kSide, right == kCount ? s_picture.right : right * kSide,
                                 top == kCount ? s_picture.top : top * kSide});
            }
        }
    }

private:
    static constexpr int kSide = 32, kCount = 64;

    static int squareAt(int pixel) { return std::clamp(pixel / kSide, 0, kCount - 1); }
    // The bits first to last: 2 and 3 give 16 - 4 = 12. For last = 63 the left term wraps to 0 and
    // the result is still right, where 1 << (last + 1) would be an undefined shift.
    static std::uint64_t bits(int first, int last) { return (std::uint64_t{2} << last) - (std::uint64_t{1} << first); }

    std::array<std::uint64_t, kCount> m_rows{};
    int m_count = 0;
};

bool areSame(std::span<const Quad> quads, std::span<const Quad> others) {
    return quads.size() == others.size() && std::memcmp(quads.data(), others.data(), quads.size_bytes()) == 0;
}

bool isAsBefore(const Drawing &drawing, const Drawing &before) {
    return drawing.look == before.look && areSame(s_frame.quadsOf(drawing), s_lastFrame.quadsOf(before));
}

// The first argument must be from s_frame and the second from s_lastFrame, as their quads are
// looked up there. Both the new and the old place are marked, since what was covered before has to
// be painted again.
void markDifferences(Squares &squares, const Drawing &drawing, const Drawing &before) {
    const std::span<const Quad> quads = s_frame.quadsOf(drawing), quadsBefore = s_lastFrame.quadsOf(before);
    // With different looks no quad can count as unchanged, so both drawings are marked whole. With
    // equal looks and 10 quads before but 12 now, the first 10 are compared in pairs and the last
    // 2 marked together.
    const std::size_t shared = drawing.look == before.look ? std::min(quads.size(), quadsBefore.size()) : 0;
    for (std::size_t i = 0; i < shared && !squares.areMany(); ++i) {
        if (areSame(quads.subspan(i, 1), quadsBefore.subspan(i, 1)))
            continue;
        squares.mark(boxOf(quads.subspan(i, 1), drawing.look.clip));
        squares.mark(boxOf(quadsBefore.subspan(i, 1), before.look.clip));
    }
    squares.mark(boxOf(quads.subspan(shared), drawing.look.clip));
    squares.mark(boxOf(quadsBefore.subspan(shared), before.look.clip));
}

// Where this frame differs from the last.
Squares differences() {
    std::span<const Drawing> now = s_frame.drawings, before = s_lastFrame.drawings;
    // What has come or gone moves all that follows it, which is found by counting from the end.
    while (!now.empty() && !before.empty() && isAsBefore(now.back(), before.back())) {
        // From A B C to A X B C, the equal ends C and B fall away, then A is paired with A, and X
        // with nothing: only the place of X is marked.
        now = now.first(now.size() - 1);
        before = before.first(before.size() - 1);
    }
    Squares squares;
    // Its quads are none, so its partner is marked whole and it marks nothing itself.
    const Drawing kNothing{};
    for (std::size_t i = 0; i < std::max(now.size(), before.size()) && !squares.areMany(); ++i)
        markDifferences(squares, i < now.size() ? now[i] : kNothing, i < before.size() ? before[i] : kNothing);
    return squares;
}

// Painting

constexpr std::size_t kQuadsInOneCall = 16384; // as many as 16-bit indices reach

// Six indices for each quad, made once. The last quad of a call ends at corner 65535, the largest
// 16-bit index. They are read from this memory, so no index buffer may be bound, and no array
// buffer either when pointAt hands over the corners.
const std::uint16_t *indices() {
    static const std::vector<std::uint16_t> indices = [] {
        std::vector<std::uint16_t> all;
        all.reserve(kQuadsInOneCall * 6);
        for (std::size_t first = 0; first < kQuadsInOneCall * 4; first += 4)
            for (const std::size_t corner : {0, 1, 2, 3, 2, 1})
                all.push_back(std::uint16_t(first + corner));
        return all;
    }();
    return indices.data();
}

void pointAt(const Quad *quads) {
    const auto point = [quads](GLuint input, GLint size, GLenum type, GLboolean normalized, std::size_t offset) {
        glVertexAttribPointer(input, size, type, normalized, sizeof(Corner),
                              reinterpret_cast<const std::byte *>(quads) + offset);
    };
    point(kCCVertexAttrib_Position, 4, GL_FLOAT, GL_FALSE, offsetof(Corner, place));
    point(kCCVertexAttrib_Color, 4, GL_UNSIGNED_BYTE, GL_TRUE, offsetof(Corner, color));
    point(kCCVertexAttrib_TexCoords, 2, GL_FLOAT, GL_FALSE, offsetof(Corner, texCoord));
}

// As the caller has set it. Painting borrows it, and puts it back.
class CallersScissor {
public:
    CallersScissor() { glGetIntegerv(GL_SCISSOR_BOX, m_box.data()); }
    CallersScissor(const CallersScissor &) = delete;
    CallersScissor &operator=(const CallersScissor &) = delete;
    ~CallersScissor() {
        glScissor(m_box[0], m_box[1], m_box[2], m_box[3]);
        (m_isOn ? glEnable : glDisable)(GL_SCISSOR_TEST);
    }

private:
    const bool m_isOn = glIsEnabled(GL_SCISSOR_TEST);
    std::array<GLint, 4> m_box{};
};

// The scissor as corners rather than sizes; nothing when the test is off, which means no limit.
std::optional<Box> callersClip() {
    if (!glIsEnabled(GL_SCISSOR_TEST))
        return std::nullopt;
    GLint box[4];
    glGetIntegerv(GL_SCISSOR_BOX, box);
    return Box{box[0], box[1], box[0] + box[2], box[1] + box[3]};
}

void applyScissor(const std::optional<Box> &box) {
    if (!box)
        return glDisable(GL_SCISSOR_TEST);
    glEnable(GL_SCISSOR_TEST);
    // Boxes that don't meet have a negative size as their intersection. The GL refuses one and
    // would keep the old scissor, so it becomes 0 and nothing is painted.
    glScissor(box->left, box->bottom, std::max(box->right - box->left, 0), std::max(box->top - box->bottom, 0));
}

void applyLook(const Look &look, const std::optional<Box> &part) {
    // The GL sends uniforms to the program in use, so this comes first.
    look.program->use();
    look.program->setMatrices();
    look.program->send(look.uniforms);
    ccGLBindTexture2D(look.texture);
    for (std::size_t i = 0; i < look.moreTextures.size(); ++i)
        if (look.moreTextures[i] != kNoTexture)
            ccGLBindTexture2DN(GLuint(i + 1), look.moreTextures[i]);
    ccGLBlendFunc(look.blendFunc.src, look.blendFunc.dst);
    const std::optional<Box> &clip = look.clip;
    // The part and the drawing's own clip both hold; where one is missing, the other holds alone.
    applyScissor(part && clip ? intersection(*part, *clip) : clip ? clip : part);
}

bool shows(const Drawing &drawing, const std::optional<Box> &part) {
    // The box is read only when there is a part, so paintFrame has to set the boxes before it
    // paints parts.
    return !part || !isEmpty(intersection(drawing.box, *part));
}

// Neighbours that look the same go to the GL together.
void paint(const Frame &frame, const std::optional<Box> &part) {
    const kmGLIdentity identity; // the corners are in place already
    ccGLEnableVertexAttribs(kCCVertexAttribFlag_PosColorTex);
    // Not the start of any batch, so the first quad painted always sets the pointers.
    std::size_t pointedAt = frame.quads.size();
    for (auto next = frame.drawings.begin(); next != frame.drawings.end();) {
        const Drawing &drawing = *next++;
        if (!shows(drawing, part))
            continue;
        std::size_t first = drawing.first, end = first + drawing.count;
        // The quads of neighbours follow each other in the frame, so a longer end is enough to
        // join them. A drawing outside the part ends the run.
        for (; next != frame.drawings.end() && next->look == drawing.look && shows(*next, part); ++next)
            end += next->count;
        applyLook(drawing.look, part);
        while (first < end) {
            // Batches start at multiples of 16384, and a run across the border is split: quads
            // 16380 to 16389 go as 4 from the first batch and 6 from the second.
            const std::size_t base = first / kQuadsInOneCall * kQuadsInOneCall;
            if (std::exchange(pointedAt, base) != base)
                pointAt(&frame.quads[base]);
            const std::size_t count = std::min(end, base + kQuadsInOneCall) - first;
            glDrawElements(GL_TRIANGLES, GLsizei(count * 6), GL_UNSIGNED_SHORT, indices() + (first - base) * 6);
            first += count;
        }
    }
}

void paintPart(const std::optional<Box> &part) {
    applyScissor(part);
    // The clear obeys the scissor. Without it, translucent quads would be blended onto the last
    // frame's pixels.
    glClear(GL_COLOR_BUFFER_BIT);
    paint(s_frame, part);
}

// Openings

// The side of an opening, as a line across the picture.
struct Edge {
    float x, y, w;

    float depth(const kmVec4 &place) const { return x * place.x + y * place.y + w * place.w; } // below 0: outside
};
constexpr std::size_t kEdges = 4;
std::vector<Edge> s_edges;   // of all openings under way
std::size_t s_firstEdge = 0; // that cuts what is drawn now

Edge edgeThrough(const kmVec4 &from, const kmVec4 &to, const kmVec4 &inside) {
    // The cross product of both points gives a line on which depth is 0. Through (-1, -1) and (1,
    // -1) with w = 1 it is 0, 2, 2: y = 1 has depth 4 and y = -2 has depth -2. The sign is then
    // turned so that the given inside point is positive, whichever way the corners run.
    const Edge edge{from.y * to.w - from.w * to.y, from.w * to.x - from.x * to.w, from.x * to.y - from.y * to.x};
    const float depth = edge.depth(inside);
    if (depth == 0)
        return {0, 0, -1}; // an opening without area shows nothing
    return depth < 0 ? Edge{-edge.x, -edge.y, -edge.w} : edge;
}

Corner between(const Corner &from, const Corner &to, float part) {
    // Mixed before the division by w, with w mixed as well, so that colours and texture places
    // stay right in perspective. The cast turns colours back into whole bytes.
    const auto mix = [part](auto one, auto other) {
        return decltype(one)(float(one) + (float(other) - float(one)) * part);
    };
    const auto &[place, color, texCoord] = to;
    return {{mix(from.place.x, place.x), mix(from.place.y, place.y), mix(from.place.z, place.z),
             mix(from.place.w, place.w)},
            {mix(from.color.r, color.r), mix(from.color.g, color.g), mix(from.color.b, color.b),
             mix(from.color.a, color.a)},
            {mix(from.texCoord.u, texCoord.u), mix(from.texCoord.v, texCoord.v)}};
}

using Outline = std::vector<Corner>; // of a convex shape, from corner to corner

void cut(Outline &outline, const Edge &edge) {
    // Walks the outline once, keeps the corners that are inside and adds one where a side crosses
    // the edge. With depths -1 and 3 the crossing is a quarter of the way, -1 / (-1 - 3). A corner
    // exactly on the edge is kept and adds no crossing, so it doesn't come twice. An outline with
    // nothing inside ends up empty.
    static Outline s_inside;
    s_inside.clear();
    for (std::size_t i = 0; i < outline.size(); ++i) {
        const Corner &corner = outline[i], &next = outline[(i + 1) % outline.size()];
        const float depth = edge.depth(corner.place), nextDepth = edge.depth(next.place);
        if (depth >= 0)
            s_inside.push_back(corner);
        if (depth < 0 && nextDepth > 0) // always from the outside, so that what is upright stays exactly so
            s_inside.push_back(between(corner, next, depth / (depth - nextDepth)));
        else if (depth > 0 && nextDepth < 0)
            s_inside.push_back(between(next, corner, nextDepth / (nextDepth - depth)));
    }
    std::swap(outline, s_inside);
}

void addInsideOpenings(std::vector<Quad> &quads, const Quad &quad) {
    static Outline s_outline;
    // Corners 2 and 3 change places, as a quad is stored in zigzag and an outline runs around.
    s_outline = {quad[0], quad[1], quad[3], quad[2]};
    for (const Edge &edge : std::span(s_edges).subspan(s_firstEdge))
        cut(s_outline, edge);
    // A fan from the first corner, two triangles to a quad. Four corners give back the quad as it
    // was; with five, the second quad repeats the last corner and its other triangle has no area.
    // Fewer than three corners add nothing.
    for (std::size_t i = 1; i + 1 < s_outline.size(); i += 2)
        quads.push_back(
            {s_outline[0], s_outline[i], s_outline[std::min(i + 2, s_outline.size() - 1)], s_outline[i + 1]});
}

// Placing

kmMat4 currentMatrix() {
    kmMat4 matrix, modelView;
    kmGLGetMatrix(KM_GL_PROJECTION, &matrix);
    kmGLGetMatrix(KM_GL_MODELVIEW, &modelView);
    kmMat4Multiply(&matrix, &matrix, &modelView);
    return matrix;
}

kmVec4 placed(const ccVertex3F &vertex, const kmMat4 &matrix) {
    const auto &[x, y, z] = vertex;
    // The matrix lies column by column, so a shift along x is in m[12]. The result isn't divided
    // by w, which the GL does later.
    const float *m = matrix.mat;
    return {m[0] * x + m[4] * y + m[8] * z + m[12], m[1] * x + m[5] * y + m[9] * z + m[13],
            m[2] * x + m[6] * y + m[10] * z + m[14], m[3] * x + m[7] * y + m[11] * z + m[15]};
}

Corner placed(const ccV3F_C4B_T2F &corner, const kmMat4 &matrix) {
    return {placed(corner.vertices, matrix), corner.colors, corner.texCoords};
}

} // namespace

void Canvas::draw(std::span<const ccV3F_C4B_T2F_Quad> quads) {
    if (quads.empty())
        return;
    static Frame s_outside;
    Frame &frame = s_isRecording ? s_frame : s_outside;
    // Applied now, because the matrix stack will have moved on by the time the frame is painted.
    const kmMat4 matrix = currentMatrix();
    constexpr ccColor4B kWhite = ccc4(255, 255, 255, 255);
    bool isTinted = false;
    const std::size_t first = frame.quads.size();
    for (const auto &[tl, bl, tr, br] : quads) {
        const Quad quad{placed(tl, matrix), placed(bl, matrix), placed(tr, matrix), placed(br, matrix)};
        if (s_edges.size() > s_firstEdge)
            addInsideOpenings(frame.quads, quad);
        else
            frame.quads.push_back(quad);
        isTinted = isTinted || tl.colors != kWhite || bl.colors != kWhite || tr.colors != kWhite || br.colors != kWhite;
    }
    // Where all corners are white the untinted program is recorded. This is judged from the quads
    // as given, before any cutting.
    CCGLProgram *const current = CCGLProgram::current(), *const program = isTinted ? current : current->untinted();
    program->setMoment();
    const std::span<const GLuint> textures = ccGLBoundTextures();
    // Everything is copied, since the caller may change the GL state before the frame is painted.
    // A program without textures records 0, so that a texture that merely happens to be bound
    // doesn't make two looks differ.
    Look look{.program = program,
              .uniforms = program->uniforms(),
              .texture = program->textures() > 0 ? textures[0] : 0,
              .blendFunc = ccGLCurrentBlendFunc(),
              .clip = callersClip()};
    if (program->textures() > 1)
        look.moreTextures.assign(textures.begin() + 1, textures.end());
    // The count is taken after cutting, so it may differ from the number of quads given, and may
    // be 0.
    frame.drawings.push_back({std::move(look), first, frame.quads.size() - first});
    ++g_drawCalls;
    if (s_isRecording)
        return;
    const CallersScissor scissor;
    paint(frame, std::nullopt);
    frame.clear();
    // Painting may have put the untinted program in use; the caller gets its own back.
    current->use();
}

Canvas::Opening::Opening(const CCSize &size) {
    const kmMat4 matrix = currentMatrix();
    const auto corner = [&](float x, float y) { return placed(ccVertex3F{x, y, 0}, matrix); };
    const kmVec4 corners[kEdges] = {corner(0, 0), corner(size.width, 0), corner(size.width, size.height),
                                    corner(0, size.height)};
    for (std::size_t i = 0; i < kEdges; ++i)
        s_edges.push_back(edgeThrough(corners[i], corners[(i + 1) % kEdges], corners[(i + 2) % kEdges]));
}

Canvas::Opening::~Opening() {
    // Removes the last four edges, so openings must end in the reverse order of their start.
    s_edges.resize(s_edges.size() - kEdges);
}

// While it lives, drawings are painted at once and the openings started before it don't cut them;
// those started within it do. Both settings are put back at its end, so one Aside may stand inside
// another.
Canvas::Aside::Aside()
    : m_wasRecording(std::exchange(s_isRecording, false)), m_firstEdge(std::exchange(s_firstEdge, s_edges.size())) {}

Canvas::Aside::~Aside() {
    s_isRecording = m_wasRecording;
    s_firstEdge = m_firstEdge;
}

void Canvas::startFrame() {
    GLint viewport[4];
    glGetIntegerv(GL_VIEWPORT, viewport);
    const Box picture{viewport[0], viewport[1], viewport[0] + viewport[2], viewport[1] + viewport[3]};
    // s_picture also serves boxOf and Squares, so it has to be set before anything is compared.
    if (std::exchange(s_picture, picture) != picture)
        forget(); // the same places are other pixels now
    s_isRecording = true;
}

bool Canvas::paintFrame() {
    constexpr std::size_t kMostParts = 32; // beyond, all at once is quicker
    const CallersScissor scissor;
    s_isRecording = false;
    s_parts.clear();
    // After forget() there is nothing to compare with, and the whole picture is painted once.
    bool isWhole = std::exchange(s_isForgotten, false);
    if (!isWhole) {
        Squares changed = differences();
        isWhole = changed.areMany();
        changed.takeBoxes(s_parts);
        isWhole |= s_parts.size() > kMostParts;
    }
    if (isWhole) {
        s_parts.clear();
        paintPart(std::nullopt);
    } else if (!s_parts.empty()) {
        // Worked out only here, since painting the whole picture doesn't ask for them.
        for (Drawing &drawing : s_frame.drawings)
            drawing.box = boxOf(s_frame.quadsOf(drawing), drawing.look.clip);
        for (const Box &part : s_parts)
            paintPart(part);
    }
    std::swap(s_frame, s_lastFrame);
    s_frame.clear();
    // Only now, as the recorded drawings still needed these textures. The frame is empty by this
    // point, so deleteTextureLater answers false again.
    for (const GLuint texture : s_doomedTextures)
        ccGLDeleteTexture(texture);
    s_doomedTextures.clear();
    return isWhole || !s_parts.empty();
}

std::span<const Box> Canvas::changedParts() {
    // Empty both after a whole repaint and when nothing changed; the result of paintFrame tells
    // the two apart.
    return s_parts;
}

void Canvas::forget() {
    s_isForgotten = true;
    s_lastFrame.clear();
    s_parts.clear();
}

void Canvas::forgetTexture(GLuint texture) {
    // The GL may give the name of a deleted texture to a new one. Without this, a drawing with the
    // new texture could pass for unchanged and not be painted.
    for (auto &[look, first, count, box] : s_lastFrame.drawings) {
        std::ranges::replace(look.moreTextures, texture, kNoTexture);
        if (look.texture == texture)
            look.texture = kNoTexture;
    }
}

bool Canvas::deleteTextureLater(GLuint texture) {
    // False when nothing recorded can need the texture; it is then not put off, and deleting it is
    // left to the caller.
    if (s_frame.drawings.empty())
        return false;
    s_doomedTextures.push_back(texture);
    return true;
}

} // namespace orvel2d
