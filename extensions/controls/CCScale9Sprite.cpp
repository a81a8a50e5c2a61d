/*
 * Cuts one rectangle of a texture into a grid of three by three sprites and scales them to the
 * size asked for. The init variants lead to updateWithBatchNode, which stores the rectangle and
 * the cap insets, has cutPieces fill the batch node and m_pieces, and then applies size, opacity
 * and colour. A size change only sets m_positionsAreDirty; the next visit lays the pieces out
 * before it draws them. New cap insets cut the same batch node again, so the rectangle and its
 * rotation are kept for that.
 */
#include "extensions/controls/CCScale9Sprite.h"

#include "engine/nodes/CCSprite.h"
#include "engine/nodes/CCSpriteBatchNode.h"
#include "engine/nodes/CCSpriteFrame.h"
#include "engine/nodes/CCSpriteFrameCache.h"
#include "engine/rendering/CCTexture2D.h"

namespace orvel2d::extension {

namespace {

constexpr unsigned kPieces = 9;

// By row and column, from the top left corner.
constexpr int kTags[3][3] = {{6, 1, 5}, {2, 0, 3}, {8, 4, 7}};

// The middle lies below the edges, and they below the corners.
int zOrderOf(int row, int column) {
    // The middle (1, 1) gives 0, the upper edge (0, 1) gives 1 and the corner (0, 0) gives 2.
    return (row != 1) + (column != 1);
}

} // namespace

CCScale9Sprite::CCScale9Sprite() = default;
CCScale9Sprite::~CCScale9Sprite() = default;

CCScale9Sprite *CCScale9Sprite::create() {
    return createObject<CCScale9Sprite>();
}

CCScale9Sprite *CCScale9Sprite::create(const char *file) {
    using Init = bool (CCScale9Sprite::*)(const char *);
    // Init picks the overload that takes only a file; the bare address of initWithFile would be
    // ambiguous.
    return createWith<CCScale9Sprite, Init>(&CCScale9Sprite::initWithFile, file);
}

CCScale9Sprite *CCScale9Sprite::createWithSpriteFrame(CCSpriteFrame *frame) {
    using Init = bool (CCScale9Sprite::*)(CCSpriteFrame *);
    return createWith<CCScale9Sprite, Init>(&CCScale9Sprite::initWithSpriteFrame, frame);
}

// Pictures

bool CCScale9Sprite::init() {
    // The null batch node takes the path without a picture, which still succeeds.
    return initWithBatchNode(nullptr, CCRectZero, CCRectZero);
}

bool CCScale9Sprite::initWithBatchNode(CCSpriteBatchNode *batchNode, const CCRect &rect, bool rotated,
                                       const CCRect &capInsets) {
    if (batchNode) {
        updateWithBatchNode(batchNode, rect, rotated, capInsets);
        setAnchorPoint(CCPoint(0.5f, 0.5f));
    }
    // Set without a picture too: updatePositions then returns early.
    m_positionsAreDirty = true;
    return true;
}

bool CCScale9Sprite::initWithBatchNode(CCSpriteBatchNode *batchNode, const CCRect &rect, const CCRect &capInsets) {
    return initWithBatchNode(batchNode, rect, false, capInsets);
}

bool CCScale9Sprite::initWithFile(const char *file, const CCRect &rect, const CCRect &capInsets) {
    return initWithBatchNode(CCSpriteBatchNode::create(file, kPieces), rect, capInsets);
}

bool CCScale9Sprite::initWithFile(const char *file, const CCRect &rect) {
    return initWithFile(file, rect, CCRectZero);
}

// The swapped parameters tell this overload from the one that takes a file and a texture
// rectangle.
bool CCScale9Sprite::initWithFile(const CCRect &capInsets, const char *file) {
    return initWithFile(file, CCRectZero, capInsets);
}

bool CCScale9Sprite::initWithFile(const char *file) {
    return initWithFile(file, CCRectZero);
}

bool CCScale9Sprite::initWithSpriteFrame(CCSpriteFrame *frame, const CCRect &capInsets) {
    CCTexture2D *texture = frame ? frame->getTexture() : nullptr;
    if (!texture)
        return initWithBatchNode(nullptr, CCRectZero, capInsets);
    // Width and height are those of the upright picture even when the frame is turned; cutPieces
    // swaps them in the texture.
    return initWithBatchNode(CCSpriteBatchNode::createWithTexture(texture, kPieces), frame->getRect(),
                             frame->isRotated(), capInsets);
}

bool CCScale9Sprite::initWithSpriteFrame(CCSpriteFrame *frame) {
    return initWithSpriteFrame(frame, CCRectZero);
}

bool CCScale9Sprite::initWithSpriteFrameName(const char *name, const CCRect &capInsets) {
    CCSpriteFrame *frame = CCSpriteFrameCache::sharedSpriteFrameCache()->spriteFrameByName(name);
    // An unknown name must fail here, since initWithSpriteFrame accepts a null frame and returns
    // true.
    return frame && initWithSpriteFrame(frame, capInsets);
}

bool CCScale9Sprite::initWithSpriteFrameName(const char *name) {
    return initWithSpriteFrameName(name, CCRectZero);
}

void CCScale9Sprite::setSpriteFrame(CCSpriteFrame *frame) {
    CCTexture2D *texture = frame ? frame->getTexture() : nullptr;
    if (!texture)
        return;
    updateWithBatchNode(CCSpriteBatchNode::createWithTexture(texture, kPieces), frame->getRect(), frame->isRotated(),
                        CCRectZero);
    // Written directly, because each setter would cut the picture again. Zeros agree with the
    // CCRectZero just passed.
    m_insetLeft = m_insetTop = m_insetRight = m_insetBottom = 0;
}

bool CCScale9Sprite::updateWithBatchNode(CCSpriteBatchNode *batchNode, const CCRect &rect, bool rotated,
                                         const CCRect &capInsets) {
    if (!batchNode)
        return true;
    // setCapInsets passes in m_batchNode itself. It loses its parent here, and the strong
    // reference in m_batchNode keeps it alive until addChild below.
    removeAllChildrenWithCleanup(true);
    m_batchNode = batchNode;
    // A batch node that is used again still has its nine old pieces, which would be drawn along
    // with the new ones.
    batchNode->removeAllChildrenWithCleanup(true);

    m_capInsets = capInsets;
    m_spriteFrameRotated = rotated;
    m_spriteRect = rect;
    // An all-zero rectangle stands for the whole texture; its origin (0, 0) is already right.
    if (rect.equals(CCRectZero))
        m_spriteRect.size = batchNode->getTexture()->getContentSize();
    m_originalSize = m_preferredSize = m_spriteRect.size;
    // Needs the batch node, rectangle, rotation, insets and original size set above. It must come
    // before setOpacity and setColor, which go through m_pieces.
    cutPieces();
    setContentSize(m_originalSize);
    addChild(batchNode);
    // The pieces are new sprites, so the opacity and colour kept from before have to be given to
    // them again.
    setOpacity(m_opacity);
    setColor(m_color);
    return true;
}

void CCScale9Sprite::cutPieces() {
    const auto [width, height] = m_originalSize;
    // A 90 x 60 picture with zero insets has the middle (30, 20, 30, 20), so columns of 30 and
    // rows of 20. Insets of (10, 5, 70, 50) give columns 10, 70, 10 and rows 5, 50, 5.
    const CCRect middle =
        m_capInsets.equals(CCRectZero) ? CCRect(width / 3, height / 3, width / 3, height / 3) : m_capInsets;
    m_columns = {middle.origin.x, middle.size.width, width - middle.getMaxX()};
    m_rows = {middle.origin.y, middle.size.height, height - middle.getMaxY()};

    // For a turned 90 x 60 picture at (100, 200), cut into thirds, the top left piece lies at x =
    // 100 + 60 - 0 - 20 = 140, y = 200. The next one to the right lies at (140, 230), and the
    // bottom left one at (100, 200).
    const CCPoint corner = m_spriteRect.origin;
    float top = 0;
    for (int row = 0; row < 3; ++row) {
        float left = 0;
        for (int column = 0; column < 3; ++column) {
            // A turned picture has its upper edge at the right of its place in the texture.
            const CCPoint place = m_spriteFrameRotated ? CCPoint(corner.x + height - top - m_rows[row], corner.y + left)
                                                       : CCPoint(corner.x + left, corner.y + top);
            const auto piece = StrongRef<CCSprite>::adopt(new CCSprite);
            // The size is given upright for a turned picture as well; the last argument makes the
            // sprite swap the sides when it reads the texture.
            piece->initWithTexture(m_batchNode->getTexture(), CCRect(place.x, place.y, m_columns[column], m_rows[row]),
                                   m_spriteFrameRotated);
            // With the anchor in the lower left corner, updatePositions can place a piece by that
            // corner, and scaling extends it to the right and upwards only.
            piece->setAnchorPoint(CCPointZero);
            m_batchNode->addChild(piece, zOrderOf(row, column), kTags[row][column]);
            m_pieces[row][column] = piece;
            left += m_columns[column];
        }
        top += m_rows[row];
    }
}

// Size

void CCScale9Sprite::setPreferredSize(const CCSize &size) {
    // A direct call of setContentSize leaves m_preferredSize as it was.
    setContentSize(size);
    m_preferredSize = size;
}

void CCScale9Sprite::setContentSize(const CCSize &size) {
    CCNodeRGBA::setContentSize(size);
    // Several changes before the next visit cost a single layout.
    m_positionsAreDirty = true;
}

void CCScale9Sprite::visit() {
    // The layout must precede the base visit, which draws the children. The exchange clears the
    // flag, so an unchanged size costs nothing.
    if (std::exchange(m_positionsAreDirty, false))
        updatePositions();
    CCNodeRGBA::visit();
}

void CCScale9Sprite::updatePositions() {
    if (!m_batchNode)
        return;
    // The caps keep their size and the middle takes the rest. A 90 x 60 picture in thirds, shown
    // at 200 x 100, has a middle of 140 x 60, so scaleX is 140 / 30 and scaleY is 3.
    const float middleWidth = m_contentSize.width - m_columns[0] - m_columns[2];
    const float middleHeight = m_contentSize.height - m_rows[0] - m_rows[2];
    const Lengths x{0, m_columns[0], m_columns[0] + middleWidth};
    // Rows count from the top but y grows upwards, so the first row gets the largest y: 80, 20, 0
    // in the same example.
    const Lengths y{m_rows[2] + middleHeight, m_rows[2], 0};
    // Insets may leave no middle column; the scale 0 then avoids a division by zero.
    const float scaleX = m_columns[1] != 0 ? middleWidth / m_columns[1] : 0;
    const float scaleY = m_rows[1] != 0 ? middleHeight / m_rows[1] : 0;
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            CCSprite *piece = m_pieces[row][column];
            piece->setPosition(CCPoint(x[column], y[row]));
            piece->setScale(column == 1 ? scaleX : 1, row == 1 ? scaleY : 1);
        }
    }
}

// Cap insets

void CCScale9Sprite::setCapInsets(const CCRect &capInsets) {
    if (!m_batchNode)
        return;
    // A copy, because updateWithBatchNode sets the content size to that of the picture; it is put
    // back afterwards.
    const CCSize size = m_contentSize;
    updateWithBatchNode(m_batchNode, m_spriteRect, m_spriteFrameRotated, capInsets);
    setContentSize(size);
}

// Each of the four inset setters cuts a shown picture again at once, so setting all four cuts it
// four times.
void CCScale9Sprite::setInsetLeft(float inset) {
    m_insetLeft = inset;
    updateCapInset();
}

void CCScale9Sprite::setInsetTop(float inset) {
    m_insetTop = inset;
    updateCapInset();
}

void CCScale9Sprite::setInsetRight(float inset) {
    m_insetRight = inset;
    updateCapInset();
}

void CCScale9Sprite::setInsetBottom(float inset) {
    m_insetBottom = inset;
    updateCapInset();
}

void CCScale9Sprite::updateCapInset() {
    // Four zeros go on as CCRectZero and so mean thirds, not a middle piece that covers the whole
    // picture.
    if (m_insetLeft == 0 && m_insetTop == 0 && m_insetRight == 0 && m_insetBottom == 0)
        return setCapInsets(CCRectZero);
    // A 90 x 60 picture with 10 at the left and right and 5 at the top and bottom leaves a middle
    // of 70 x 50.
    const float width = m_spriteRect.size.width - m_insetLeft - m_insetRight;
    const float height = m_spriteRect.size.height - m_insetTop - m_insetBottom;
    const CCPoint corner =
        m_spriteFrameRotated ? CCPoint(m_insetBottom, m_insetLeft) : CCPoint(m_insetLeft, m_insetTop);
    setCapInsets(CCRect(corner.x, corner.y, width, height));
}

// Colour

void CCScale9Sprite::setOpacity(std::uint8_t opacity) {
    // m_pieces holds only null references until a picture has been cut.
    if (!m_batchNode)
        return;
    m_opacity = opacity;
    for (const auto &row : m_pieces)
        for (const StrongRef<CCSprite> &piece : row)
            piece->setOpacity(opacity);
}

void CCScale9Sprite::updateDisplayedOpacity(std::uint8_t parentOpacity) {
    CCNodeRGBA::updateDisplayedOpacity(parentOpacity);
    // This overwrites m_opacity, so getOpacity returns the parent's value from now on and the
    // sprite's own is not kept.
    setOpacity(parentOpacity);
}

void CCScale9Sprite::setColor(const ccColor3B &color) {
    if (!m_batchNode)
        return;
    // Kept so that updateWithBatchNode can colour the pieces of the next picture.
    m_color = color;
    for (const auto &row : m_pieces)
        for (const StrongRef<CCSprite> &piece : row)
            piece->setColor(color);
}

void CCScale9Sprite::updateDisplayedColor(const ccColor3B &parentColor) {
    CCNodeRGBA::updateDisplayedColor(parentColor);
    setColor(parentColor);
}

void CCScale9Sprite::setOpacityModifyRGB(bool modify) {
    if (!m_batchNode)
        return;
    m_opacityModifyRGB = modify;
    // The pieces do the drawing, so the flag has an effect only on them.
    for (const auto &row : m_pieces)
        for (const StrongRef<CCSprite> &piece : row)
            piece->setOpacityModifyRGB(modify);
}

} // namespace orvel2d::extension
