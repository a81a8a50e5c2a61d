#pragma once

// Matrices and vectors for the GL: columns one after the other, the element in row r and column c at mat[c * 4 + r].
// Functions return their output, or null where they say so.

struct kmMat4 {
    float mat[16];
};

struct kmVec3 {
    float x, y, z;
};

struct kmVec4 {
    float x, y, z, w;
};

kmMat4 *kmMat4Identity(kmMat4 *out);
kmMat4 *kmMat4Assign(kmMat4 *out, const kmMat4 *in); // two different matrices
// Applying the result applies m2 first. `out` may be either input.
kmMat4 *kmMat4Multiply(kmMat4 *out, const kmMat4 *m1, const kmMat4 *m2);
kmMat4 *kmMat4Inverse(kmMat4 *out, const kmMat4 *m); // null, and out as it was, when there is none
kmMat4 *kmMat4Translation(kmMat4 *out, float x, float y, float z);
// Null, and out as it was, without an angle, a width or a depth.
kmMat4 *kmMat4PerspectiveProjection(kmMat4 *out, float fovYDegrees, float aspect, float zNear, float zFar);
kmMat4 *kmMat4OrthographicProjection(kmMat4 *out, float left, float right, float bottom, float top, float nearVal,
                                     float farVal);
kmMat4 *kmMat4LookAt(kmMat4 *out, const kmVec3 *eye, const kmVec3 *centre, const kmVec3 *up);

kmVec3 *kmVec3Fill(kmVec3 *out, float x, float y, float z);
kmVec3 *kmVec3Assign(kmVec3 *out, const kmVec3 *in);
float kmVec3Length(const kmVec3 *v);
kmVec3 *kmVec3Normalize(kmVec3 *out, const kmVec3 *in); // a vector without length stays zero
kmVec3 *kmVec3Cross(kmVec3 *out, const kmVec3 *a, const kmVec3 *b);
kmVec3 *kmVec3Subtract(kmVec3 *out, const kmVec3 *a, const kmVec3 *b);
// The point v moved by m, divided by its w.
kmVec3 *kmVec3TransformCoord(kmVec3 *out, const kmVec3 *v, const kmMat4 *m);

kmVec4 *kmVec4Fill(kmVec4 *out, float x, float y, float z, float w);
kmVec4 *kmVec4Transform(kmVec4 *out, const kmVec4 *v, const kmMat4 *m); // out is not v

float kmSQR(float s);
float kmDegreesToRadians(float degrees);
