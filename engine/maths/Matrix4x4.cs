/*
 * Builds, combines, inverts and takes apart 4x4 transforms and projections. Vectors stand on the
 * right, so a * b applies b first and then a. Compose and the projection builders fill the fields;
 * Position, Rotation and LossyScale read a transform back from its columns. MultiplyPoint divides
 * by w and suits projections, while MultiplyPoint3x4 and MultiplyVector ignore the bottom row. The
 * indexer and the matrix product work on raw memory and depend on the order in which the fields
 * are declared.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>A transform for column vectors. Columns 0 to 2 are the right, up and forward axes, column 3 is the position.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Matrix4x4 : IEquatable<Matrix4x4>
{
    // Named by row, then column. Stored in column-major order, as shaders expect.
    public float M00;
    /// <summary>
    /// The declaration order is the memory layout. Cells and the vector loads in the matrix product
    /// take M00, M10, M20 and M30 as four adjacent floats, so moving a field would change results
    /// without a compile error.
    /// </summary>
    public float M10;
    public float M20;
    public float M30;

    public float M01;
    public float M11;
    public float M21;
    public float M31;
    public float M02;
    public float M12;
    public float M22;
    public float M32;
    /// <summary>
    /// Column 3 holds the translation. In a transform without projection the bottom row is 0, 0, 0,
    /// 1, which MultiplyPoint3x4 takes for granted.
    /// </summary>
    public float M03;
    public float M13;
    public float M23;
    public float M33;

    public static Matrix4x4 Identity =>
        new()
        {
            M00 = 1f,
            M11 = 1f,
            M22 = 1f,
            M33 = 1f,
        };
    /// <summary>
    /// M33 is 0 too, so this is no valid transform. Inverse returns it to signal failure, and
    /// callers can compare against it.
    /// </summary>
    public static Matrix4x4 Zero => default;

    public Matrix4x4(Vector4 column0, Vector4 column1, Vector4 column2, Vector4 column3)
    {
        M00 = column0.X;
        M10 = column0.Y;
        M20 = column0.Z;
        M30 = column0.W;
        M01 = column1.X;
        M11 = column1.Y;
        M21 = column1.Z;
        M31 = column1.W;
        M02 = column2.X;
        M12 = column2.Y;
        M22 = column2.Z;
        M32 = column2.W;
        M03 = column3.X;
        M13 = column3.Y;
        M23 = column3.Z;
        M33 = column3.W;
    }

    public float this[int row, int column]
    {
        // Cells needs a writable reference, so this getter is not readonly. Called through an in
        // parameter or a readonly field, it works on a copy of the whole matrix.
        get => Cells[Index(row, column)];
        set => Cells[Index(row, column)] = value;
    }

    /// <summary>
    /// CreateSpan checks neither length nor lifetime. The 16 must match the number of fields, and
    /// the span must not outlive the matrix; both accessors use it at once and drop it.
    /// </summary>
    private Span<float> Cells => MemoryMarshal.CreateSpan(ref M00, 16);

    /// <summary>
    /// The casts turn negative numbers into huge ones, so one comparison covers both ends. Row 1,
    /// column 3 gives 3 * 4 + 1 = 13, the place of M13. Without the check, row 4 of column 0 would
    /// silently reach M01.
    /// </summary>
    private static int Index(int row, int column) =>
        (uint)row < 4 && (uint)column < 4 ? column * 4 + row : throw new ArgumentOutOfRangeException(nameof(row));

    public readonly Vector4 GetColumn(int index) =>
        index switch
        {
            0 => new Vector4(M00, M10, M20, M30),
            1 => new Vector4(M01, M11, M21, M31),
            2 => new Vector4(M02, M12, M22, M32),
            3 => new Vector4(M03, M13, M23, M33),
            _ => throw new ArgumentOutOfRangeException(nameof(index)),
        };

    public readonly Vector4 GetRow(int index) =>
        index switch
        {
            0 => new Vector4(M00, M01, M02, M03),
            1 => new Vector4(M10, M11, M12, M13),
            2 => new Vector4(M20, M21, M22, M23),
            3 => new Vector4(M30, M31, M32, M33),
            _ => throw new ArgumentOutOfRangeException(nameof(index)),
        };

    public readonly float Determinant
    {
        get
        {
            // The six values are the 2x2 determinants of rows 2 and 3, one for each pair of
            // columns. The expansion along row 0 uses each of them twice. Scale(2, 3, 4) has a = 4
            // and gives 2 * (3 * 4) = 24.
            float a = M22 * M33 - M23 * M32;
            float b = M21 * M33 - M23 * M31;
            float c = M21 * M32 - M22 * M31;
            float d = M20 * M33 - M23 * M30;
            float e = M20 * M32 - M22 * M30;
            float f = M20 * M31 - M21 * M30;
            return M00 * (M11 * a - M12 * b + M13 * c)
                - M01 * (M10 * a - M12 * d + M13 * e)
                + M02 * (M10 * b - M11 * d + M13 * f)
                - M03 * (M10 * c - M11 * e + M12 * f);
        }
    }

    /// <summary>The inverse matrix, or zero if there is none.</summary>
    public readonly Matrix4x4 Inverse
    {
        get
        {
            // These are the same 2x2 determinants of rows 2 and 3 as in Determinant. They serve
            // columns 0 and 1 of the result.
            float a = M22 * M33 - M23 * M32;
            float b = M21 * M33 - M23 * M31;
            float c = M21 * M32 - M22 * M31;
            float d = M20 * M33 - M23 * M30;
            float e = M20 * M32 - M22 * M30;
            float f = M20 * M31 - M21 * M30;
            // The signed cofactors of row 0 do two jobs: with row 0 they give the determinant, and
            // scaled they become column 0 of the inverse. Rows turn into columns because the
            // inverse is the transposed cofactor matrix divided by the determinant.
            float c00 = M11 * a - M12 * b + M13 * c;
            float c01 = -(M10 * a - M12 * d + M13 * e);
            float c02 = M10 * b - M11 * d + M13 * f;
            float c03 = -(M10 * c - M11 * e + M12 * f);
            float determinant = M00 * c00 + M01 * c01 + M02 * c02 + M03 * c03;
            // Only an exact zero, NaN or infinity counts as having no inverse. A tolerance would
            // reject valid small transforms: a uniform scale of 0.001 has a determinant of only
            // about 1e-9.
            if (determinant == 0f || !float.IsFinite(determinant))
                return Zero;
            float s = 1f / determinant;
            // Determinants of rows 1 and 3, for column 2 of the result.
            float g = M12 * M33 - M13 * M32;
            float h = M11 * M33 - M13 * M31;
            float i = M11 * M32 - M12 * M31;
            float j = M10 * M33 - M13 * M30;
            float k = M10 * M32 - M12 * M30;
            float l = M10 * M31 - M11 * M30;
            // Determinants of rows 1 and 2, for column 3 of the result.
            float m = M12 * M23 - M13 * M22;
            float n = M11 * M23 - M13 * M21;
            float o = M11 * M22 - M12 * M21;
            float p = M10 * M23 - M13 * M20;
            float q = M10 * M22 - M12 * M20;
            float r = M10 * M21 - M11 * M20;
            return new Matrix4x4
            {
                M00 = c00 * s,
                M10 = c01 * s,
                M20 = c02 * s,
                M30 = c03 * s,
                M01 = -(M01 * a - M02 * b + M03 * c) * s,
                M11 = (M00 * a - M02 * d + M03 * e) * s,
                M21 = -(M00 * b - M01 * d + M03 * f) * s,
                M31 = (M00 * c - M01 * e + M02 * f) * s,
                M02 = (M01 * g - M02 * h + M03 * i) * s,
                M12 = -(M00 * g - M02 * j + M03 * k) * s,
                M22 = (M00 * h - M01 * j + M03 * l) * s,
                M32 = -(M00 * i - M01 * k + M02 * l) * s,
                M03 = -(M01 * m - M02 * n + M03 * o) * s,
                M13 = (M00 * m - M02 * p + M03 * q) * s,
                M23 = -(M00 * n - M01 * p + M03 * r) * s,
                M33 = (M00 * o - M01 * q + M02 * r) * s,
            };
        }
    }

    /// <summary>
    /// The constructor expects columns, so passing it the rows swaps the two.
    /// </summary>
    public readonly Matrix4x4 Transposed => new(GetRow(0), GetRow(1), GetRow(2), GetRow(3));

    public readonly Vector3 Position => new(M03, M13, M23);

    /// <summary>The rotation without the scale.</summary>
    public readonly Quaternion Rotation => Quaternion.LookRotation(new Vector3(M02, M12, M22), new Vector3(M01, M11, M21));

    /// <summary>The lengths of the axes. X is negative if the transform mirrors.</summary>
    public readonly Vector3 LossyScale
    {
        get
        {
            Vector3 x = GetColumn(0);
            Vector3 y = GetColumn(1);
            Vector3 z = GetColumn(2);
            // A negative triple product means that an odd number of axes is mirrored. The matrix
            // does not tell which, so the sign goes to X: Scale(1, -2, 3) reads back as (-1, 2,
            // 3), and two negative factors cancel out.
            return new Vector3(Vector3.Dot(Vector3.Cross(x, y), z) < 0f ? -x.Length : x.Length, y.Length, z.Length);
        }
    }

    public static Matrix4x4 Translate(Vector3 by) => Identity with { M03 = by.X, M13 = by.Y, M23 = by.Z };

    public static Matrix4x4 Scale(Vector3 by) =>
        new()
        {
            M00 = by.X,
            M11 = by.Y,
            M22 = by.Z,
            M33 = 1f,
        };

    public static Matrix4x4 Rotate(Quaternion q) => Compose(Vector3.Zero, q, Vector3.One);

    /// <summary>Creates a transform that scales first, then rotates, then translates.</summary>
    public static Matrix4x4 Compose(Vector3 position, Quaternion q, Vector3 scale)
    {
        // The products below give a pure rotation only for a quaternion of unit length, and
        // nothing here normalizes it. The operator that rotates a vector by a quaternion uses the
        // same terms, so change both together.
        float x2 = q.X * 2f;
        float y2 = q.Y * 2f;
        float z2 = q.Z * 2f;
        float xx = q.X * x2;
        float yy = q.Y * y2;
        float zz = q.Z * z2;
        float xy = q.X * y2;
        float xz = q.X * z2;
        float yz = q.Y * z2;
        float wx = q.W * x2;
        float wy = q.W * y2;
        float wz = q.W * z2;
        // Each rotation column is multiplied by one scale factor, which makes the scale act before
        // the rotation. For 90 degrees about z, zz and wz are 1, so column 0 is (0, 1, 0) *
        // scale.X: the x axis turns to y.
        return new Matrix4x4
        {
            M00 = (1f - (yy + zz)) * scale.X,
            M10 = (xy + wz) * scale.X,
            M20 = (xz - wy) * scale.X,
            M01 = (xy - wz) * scale.Y,
            M11 = (1f - (xx + zz)) * scale.Y,
            M21 = (yz + wx) * scale.Y,
            M02 = (xz + wy) * scale.Z,
            M12 = (yz - wx) * scale.Z,
            M22 = (1f - (xx + yy)) * scale.Z,
            M03 = position.X,
            M13 = position.Y,
            M23 = position.Z,
            M33 = 1f,
        };
    }

    /// <summary>Creates a projection for a view along -z, with clip depths from -1 to 1.</summary>
    public static Matrix4x4 Perspective(float fieldOfViewDegrees, float aspect, float near, float far)
    {
        // The angle is the full vertical one, hence the half: 90 degrees gives 1 / tan(45) = 1.
        // Only x is divided by the aspect, so it must be width over height.
        float scale = 1f / MathF.Tan(fieldOfViewDegrees * Maths.ToRadians * 0.5f);
        // M32 puts -z into w, so the later division shrinks distant points. With near 1 and far 3,
        // M22 is -2 and M23 is -3: z = -1 gives -1 / 1 = -1, and z = -3 gives 3 / 3 = 1. Near and
        // far must differ.
        return new Matrix4x4
        {
            M00 = scale / aspect,
            M11 = scale,
            M22 = (far + near) / (near - far),
            M23 = 2f * far * near / (near - far),
            M32 = -1f,
        };
    }

    /// <summary>
    /// Near and far are distances along -z, hence the minus in M22. With near 1 and far 3, z = -1
    /// maps to 1 - 2 = -1 and z = -3 to 3 - 2 = 1. Opposite limits must differ, or the division is
    /// by zero.
    /// </summary>
    public static Matrix4x4 Orthographic(float left, float right, float bottom, float top, float near, float far) =>
        new()
        {
            M00 = 2f / (right - left),
            M11 = 2f / (top - bottom),
            M22 = -2f / (far - near),
            M33 = 1f,
            M03 = -(right + left) / (right - left),
            M13 = -(top + bottom) / (top - bottom),
            M23 = -(far + near) / (far - near),
        };

    /// <summary>Transforms a point with the whole matrix, including the projection.</summary>
    public readonly Vector3 MultiplyPoint(Vector3 p)
    {
        // For a plain transform this is 1 and the result equals that of MultiplyPoint3x4. A point
        // whose w is 0, such as one level with the camera of a perspective view, gives no finite
        // result.
        float w = 1f / (M30 * p.X + M31 * p.Y + M32 * p.Z + M33);
        return MultiplyPoint3x4(p) * w;
    }

    public readonly Vector3 MultiplyPoint3x4(Vector3 p) =>
        new(M00 * p.X + M01 * p.Y + M02 * p.Z + M03, M10 * p.X + M11 * p.Y + M12 * p.Z + M13, M20 * p.X + M21 * p.Y + M22 * p.Z + M23);

    /// <summary>
    /// Leaves out column 3, so directions and offsets turn and scale but do not move.
    /// </summary>
    public readonly Vector3 MultiplyVector(Vector3 v) =>
        new(M00 * v.X + M01 * v.Y + M02 * v.Z, M10 * v.X + M11 * v.Y + M12 * v.Z, M20 * v.X + M21 * v.Y + M22 * v.Z);

    /// <summary>Multiplies column by column. The order of the additions is fixed, so that results are equal on all machines.</summary>
    public static Matrix4x4 operator *(in Matrix4x4 a, in Matrix4x4 b)
    {
        // Each product column is the sum of a's columns weighted by one column of b. For
        // Translate(1, 0, 0) * Translate(2, 0, 0), column 3 is x * 2 + w * 1 = (3, 0, 0, 1).
        Vector128<float> x = Column(in a.M00);
        Vector128<float> y = Column(in a.M01);
        Vector128<float> z = Column(in a.M02);
        Vector128<float> w = Column(in a.M03);
        // The product starts with undefined contents. The four stores must together write all 16
        // floats before it is returned.
        Unsafe.SkipInit(out Matrix4x4 product);
        (x * b.M00 + y * b.M10 + z * b.M20 + w * b.M30).StoreUnsafe(ref product.M00);
        (x * b.M01 + y * b.M11 + z * b.M21 + w * b.M31).StoreUnsafe(ref product.M01);
        (x * b.M02 + y * b.M12 + z * b.M22 + w * b.M32).StoreUnsafe(ref product.M02);
        (x * b.M03 + y * b.M13 + z * b.M23 + w * b.M33).StoreUnsafe(ref product.M03);
        return product;

        static Vector128<float> Column(in float first) => Vector128.LoadUnsafe(in first);
    }

    /// <summary>
    /// Returns w as it is, without dividing by it, so a projected result is still in clip space.
    /// </summary>
    public static Vector4 operator *(Matrix4x4 m, Vector4 v) =>
        new(
            m.M00 * v.X + m.M01 * v.Y + m.M02 * v.Z + m.M03 * v.W,
            m.M10 * v.X + m.M11 * v.Y + m.M12 * v.Z + m.M13 * v.W,
            m.M20 * v.X + m.M21 * v.Y + m.M22 * v.Z + m.M23 * v.W,
            m.M30 * v.X + m.M31 * v.Y + m.M32 * v.Z + m.M33 * v.W
        );

    public static bool operator ==(Matrix4x4 a, Matrix4x4 b) => a.Equals(b);

    public static bool operator !=(Matrix4x4 a, Matrix4x4 b) => !a.Equals(b);

    public readonly bool Equals(Matrix4x4 other) =>
        GetColumn(0).Equals(other.GetColumn(0))
        && GetColumn(1).Equals(other.GetColumn(1))
        && GetColumn(2).Equals(other.GetColumn(2))
        && GetColumn(3).Equals(other.GetColumn(3));

    public override readonly bool Equals(object? obj) => obj is Matrix4x4 other && Equals(other);

    public override readonly int GetHashCode() => HashCode.Combine(GetColumn(0), GetColumn(1), GetColumn(2), GetColumn(3));

    public override readonly string ToString() => $"{GetRow(0)} {GetRow(1)} {GetRow(2)} {GetRow(3)}";
}
