/*
 * Does the matrix and vector arithmetic behind the matrix stacks and keeps no state between calls.
 * The larger functions rest on the small ones: a view matrix comes from vector steps, a
 * translation and one multiplication, and a point is transformed as a kmVec4 before it is divided
 * by its w. Callers own the structs they pass in.
 */
#include "engine/matrix/kmMat4.h"

#include <cassert>

static constexpr kmMat4 kIdentity{{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1}};

kmMat4 *kmMat4Identity(kmMat4 *out) {
    *out = kIdentity;
    return out;
}

kmMat4 *kmMat4Assign(kmMat4 *pOut, const kmMat4 *pIn) {
    assert(pOut != pIn && "You have tried to self-assign!!");
    *pOut = *pIn;
    return pOut;
}

// The product is gathered in a local, since kmGLMultMatrix passes one matrix as both out and m1.
// With a move by 5 in x as m1 and a scale by 2 as m2, mat[0] becomes 2 and mat[12] becomes 5, so x
// = 1 goes to 7.
kmMat4 *kmMat4Multiply(kmMat4 *out, const kmMat4 *m1, const kmMat4 *m2) {
    kmMat4 product;
    for (int column = 0; column < 16; column += 4)
        for (int row = 0; row < 4; ++row)
            product.mat[column + row] = m1->mat[row] * m2->mat[column] + m1->mat[4 + row] * m2->mat[column + 1] +
                                        m1->mat[8 + row] * m2->mat[column + 2] +
                                        m1->mat[12 + row] * m2->mat[column + 3];
    *out = product;
    return out;
}

// Elimination in place, each time around the largest element that is left.
static bool kmGaussJordan(kmMat4 &matrix) {
    const auto at = [&](int row, int column) -> float & { return matrix.mat[column * 4 + row]; };
    const auto swapRows = [&](int one, int other) {
        for (int column = 0; column < 4; ++column)
            std::swap(at(one, column), at(other, column));
    };
    const auto swapColumns = [&](int one, int other) {
        for (int row = 0; row < 4; ++row)
            std::swap(at(row, one), at(row, other));
    };

    bool done[4] = {};
    std::pair<int, int> swapped[4];
    for (auto &pivot : swapped) {
        float largest = 0;
        // Because of >=, a remainder of nothing but zeros still yields a pivot outside the
        // finished rows and columns, and the test for 0 below then ends the elimination.
        for (int row = 0; row < 4; ++row)
            for (int column = 0; column < 4; ++column)
                if (!done[row] && !done[column] && std::fabs(at(row, column)) >= largest) {
                    largest = std::fabs(at(row, column));
                    pivot = {row, column};
                }
        const int place = pivot.second;
        done[place] = true;
        swapRows(pivot.first, place);
        if (at(place, place) == 0)
            return false;

        const float reciprocal = 1 / at(place, place);
        // The 1 is the identity's element, so scaling the row leaves the inverse's value here: a
        // pivot of 4 becomes 0.25.
        at(place, place) = 1;
        for (int column = 0; column < 4; ++column)
            at(place, column) *= reciprocal;
        for (int row = 0; row < 4; ++row) {
            if (row == place)
                continue;
            // Zero replaces the factor for the same reason: from now on this column collects the
            // inverse.
            const float factor = std::exchange(at(row, place), 0.0f);
            for (int column = 0; column < 4; ++column)
                at(row, column) -= factor * at(place, column);
        }
    }
    // Row swaps come out of the inverse as column swaps, last one first. Take an identity whose
    // first two rows begin 0 2 and 4 0: pivot 4 swaps rows 1 and 0, the reduction leaves 0.25 and
    // 0.5 on the diagonal, and swapping columns 1 and 0 gives 0 0.25 and 0.5 0.
    for (int pass = 3; pass >= 0; --pass)
        swapColumns(swapped[pass].first, swapped[pass].second);
    return true;
}

kmMat4 *kmMat4Inverse(kmMat4 *out, const kmMat4 *m) {
    // A failed elimination leaves its matrix half reduced, so it works on a copy.
    kmMat4 inverse = *m;
    if (!kmGaussJordan(inverse))
        return nullptr;
    *out = inverse;
    return out;
}

kmMat4 *kmMat4Translation(kmMat4 *out, float x, float y, float z) {
    *out = {{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, x, y, z, 1}};
    return out;
}

// The view runs along -z, and mat[11] puts -z into w. With 90 degrees, aspect 2, zNear 1 and zFar
// 3, mat[0] is about 0.5, mat[5] about 1, mat[10] -2 and mat[14] -3, so after the division z = -1
// lands on -1 and z = -3 on 1.
kmMat4 *kmMat4PerspectiveProjection(kmMat4 *out, float fovYDegrees, float aspect, float zNear, float zFar) {
    const double angle = kmDegreesToRadians(fovYDegrees * 0.5f);
    const double sine = std::sin(angle);
    const float depth = zFar - zNear;
    if (aspect == 0 || depth == 0 || static_cast<float>(sine) == 0)
        return nullptr;

    const auto cotangent = static_cast<float>(std::cos(angle) / sine);
    *out = {};
    out->mat[0] = cotangent / aspect;
    out->mat[5] = cotangent;
    out->mat[10] = -(zNear + zFar) / depth;
    out->mat[11] = -1;
    out->mat[14] = -2 * zNear * zFar / depth;
    return out;
}

// Maps each range onto -1 to 1, so its two ends must differ. With left 0 and right 480, mat[12] is
// -1: x = 0 goes to -1 and x = 480 to 1.
kmMat4 *kmMat4OrthographicProjection(kmMat4 *out, float left, float right, float bottom, float top, float nearVal,
                                     float farVal) {
    *out = kIdentity;
    out->mat[0] = 2 / (right - left);
    out->mat[5] = 2 / (top - bottom);
    out->mat[10] = -2 / (farVal - nearVal);
    out->mat[12] = -(left + right) / (right - left);
    out->mat[13] = -(bottom + top) / (top - bottom);
    out->mat[14] = -(nearVal + farVal) / (farVal - nearVal);
    return out;
}

kmMat4 *kmMat4LookAt(kmMat4 *out, const kmVec3 *eye, const kmVec3 *centre, const kmVec3 *up) {
    kmVec3 forward, upward, side;
    kmVec3Subtract(&forward, centre, eye);
    kmVec3Normalize(&forward, &forward);
    kmVec3Normalize(&upward, up);
    kmVec3Cross(&side, &forward, &upward);
    kmVec3Normalize(&side, &side);
    // Taken anew from the other two, so that all three stand at right angles even when up leans.
    // An up along the view would leave side without length.
    kmVec3Cross(&upward, &side, &forward);

    const kmMat4 turn{{side.x, upward.x, -forward.x, 0, //
                       side.y, upward.y, -forward.y, 0, //
                       side.z, upward.z, -forward.z, 0, //
                       0, 0, 0, 1}};
    kmMat4 move;
    kmMat4Translation(&move, -eye->x, -eye->y, -eye->z);
    return kmMat4Multiply(out, &turn, &move);
}

kmVec3 *kmVec3Fill(kmVec3 *out, float x, float y, float z) {
    *out = {x, y, z};
    return out;
}

kmVec3 *kmVec3Assign(kmVec3 *out, const kmVec3 *in) {
    *out = *in;
    return out;
}

float kmVec3Length(const kmVec3 *v) {
    return std::sqrt(kmSQR(v->x) + kmSQR(v->y) + kmSQR(v->z));
}

kmVec3 *kmVec3Normalize(kmVec3 *out, const kmVec3 *in) {
    const float length = kmVec3Length(in);
    const float factor = length == 0 ? 0 : 1 / length;
    // The arguments are computed before out is written, so out may be in, as in kmMat4LookAt.
    return kmVec3Fill(out, in->x * factor, in->y * factor, in->z * factor);
}

kmVec3 *kmVec3Cross(kmVec3 *out, const kmVec3 *a, const kmVec3 *b) {
    return kmVec3Fill(out, a->y * b->z - a->z * b->y, a->z * b->x - a->x * b->z, a->x * b->y - a->y * b->x);
}

kmVec3 *kmVec3Subtract(kmVec3 *out, const kmVec3 *a, const kmVec3 *b) {
    return kmVec3Fill(out, a->x - b->x, a->y - b->y, a->z - b->z);
}

kmVec3 *kmVec3TransformCoord(kmVec3 *out, const kmVec3 *v, const kmMat4 *m) {
    const kmVec4 point{v->x, v->y, v->z, 1};
    kmVec4 moved;
    kmVec4Transform(&moved, &point, m);
    return kmVec3Fill(out, moved.x / moved.w, moved.y / moved.w, moved.z / moved.w);
}

kmVec4 *kmVec4Fill(kmVec4 *out, float x, float y, float z, float w) {
    *out = {x, y, z, w};
    return out;
}

kmVec4 *kmVec4Transform(kmVec4 *out, const kmVec4 *v, const kmMat4 *m) {
    const auto row = [&](int r) {
        return v->x * m->mat[r] + v->y * m->mat[4 + r] + v->z * m->mat[8 + r] + v->w * m->mat[12 + r];
    };
    return kmVec4Fill(out, row(0), row(1), row(2), row(3));
}

float kmSQR(float s) {
    return s * s;
}

float kmDegreesToRadians(float degrees) {
    return degrees * 0.017453f;
}
