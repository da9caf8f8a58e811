/*
 * Packs tangents into x and y, one sign bit for z and one for w, as bytes or as floats. Compress
 * normalises the xyz part, and Decompress derives z through Complete and restores w as 1 or -1.
 * The byte class maps x and y to 0..1 first, while the float class stores them directly, so the
 * two can't share their arrays. _XY gives the number of vectors, and both bit arrays must cover
 * all of them.
 */
using static CompressedMeshTools;

/// <summary>Tangents with two bytes and two bits each.</summary>
[Storable]
public sealed class TangentArrayCompressedToByte2Array
{
    [Authored]
    internal byte[] _XY = [];

    [Authored]
    internal uint[] _Z = [];

    [Authored]
    internal uint[] _W = [];

    public bool IsEmpty() => _XY.Length == 0 || _Z.Length == 0 || _W.Length == 0;

    public void Clear()
    {
        _XY = [];
        _Z = [];
        _W = [];
    }

    public void Compress(ReadOnlySpan<Vector4> vectors)
    {
        _XY = new byte[vectors.Length * 2];
        _Z = new uint[GetBitArrayLength(vectors.Length)];
        // W also takes one bit per vertex, so it needs as many words as z.
        _W = new uint[_Z.Length];
        for (int i = 0; i < vectors.Length; i++)
        {
            // W is left out of the normalisation, because it would change the length and Complete
            // relies on x, y and z forming a unit vector.
            Vector3 unit = new Vector3(vectors[i].X, vectors[i].Y, vectors[i].Z).Normalized;
            _XY[2 * i] = FloatToByte(unit.X * 0.5f + 0.5f);
            _XY[2 * i + 1] = FloatToByte(unit.Y * 0.5f + 0.5f);
            if (unit.Z > 0f)
                SetBit(i, _Z);
            // Only the sign of w survives: 0.5 returns as 1, and 0 returns as -1.
            if (vectors[i].W > 0f)
                SetBit(i, _W);
        }
    }

    public Vector4[] Decompress()
    {
        var vectors = new Vector4[_XY.Length / 2];
        for (int i = 0; i < vectors.Length; i++)
        {
            // Multiplying by 2 and subtracting 1 reverses the mapping in Compress, so byte 255
            // gives 1 and byte 0 gives -1.
            Vector3 unit = Complete(ByteToFloat(_XY[2 * i]) * 2f - 1f, ByteToFloat(_XY[2 * i + 1]) * 2f - 1f, GetBit(i, _Z));
            vectors[i] = new Vector4(unit.X, unit.Y, unit.Z, GetBit(i, _W) ? 1f : -1f);
        }
        return vectors;
    }
}

/// <summary>Tangents with two floats from -1 to 1 and two bits each.</summary>
[Storable]
public sealed class TangentArrayCompressedToFloat2Array
{
    [Authored]
    internal float[] _XY = [];

    [Authored]
    internal uint[] _Z = [];

    [Authored]
    internal uint[] _W = [];

    public bool IsEmpty() => _XY.Length == 0 || _Z.Length == 0 || _W.Length == 0;

    public void Clear()
    {
        _XY = [];
        _Z = [];
        _W = [];
    }

    public void Compress(ReadOnlySpan<Vector4> vectors)
    {
        _XY = new float[vectors.Length * 2];
        _Z = new uint[GetBitArrayLength(vectors.Length)];
        _W = new uint[_Z.Length];
        for (int i = 0; i < vectors.Length; i++)
        {
            Vector3 unit = new Vector3(vectors[i].X, vectors[i].Y, vectors[i].Z).Normalized;
            // Stored without mapping to 0..1. Decompress passes the values straight to Complete,
            // so both methods must change together.
            _XY[2 * i] = unit.X;
            _XY[2 * i + 1] = unit.Y;
            if (unit.Z > 0f)
                SetBit(i, _Z);
            if (vectors[i].W > 0f)
                SetBit(i, _W);
        }
    }

    public Vector4[] Decompress()
    {
        var vectors = new Vector4[_XY.Length / 2];
        for (int i = 0; i < vectors.Length; i++)
        {
            Vector3 unit = Complete(_XY[2 * i], _XY[2 * i + 1], GetBit(i, _Z));
            vectors[i] = new Vector4(unit.X, unit.Y, unit.Z, GetBit(i, _W) ? 1f : -1f);
        }
        return vectors;
    }
}
