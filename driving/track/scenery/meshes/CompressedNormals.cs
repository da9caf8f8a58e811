/*
 * Packs normals into x and y plus one sign bit for z, as bytes or as floats. Compress normalises
 * each vector and maps x and y from -1..1 to 0..1. Decompress reverses the mapping and lets
 * Complete derive z from the unit length, so the original length is lost. Both arrays belong
 * together: _XY gives the number of vectors, and _Z must have a bit for each of them.
 */
using static CompressedMeshTools;

/// <summary>Normals with two bytes and one bit each.</summary>
[Storable]
public sealed class NormalArrayCompressedToByte2Array
{
    [Authored]
    internal byte[] _XY = [];

    [Authored]
    internal uint[] _Z = [];

    public bool IsEmpty() => _XY.Length == 0 || _Z.Length == 0;

    public void Clear()
    {
        _XY = [];
        _Z = [];
    }

    public void Compress(ReadOnlySpan<Vector3> vectors)
    {
        _XY = new byte[vectors.Length * 2];
        // 33 normals need (33 + 31) >> 5 = 2 words. The last normal, with index 32, uses the
        // lowest bit of the second word.
        _Z = new uint[GetBitArrayLength(vectors.Length)];
        for (int i = 0; i < vectors.Length; i++)
        {
            Vector3 unit = vectors[i].Normalized;
            // Rounding down shifts values slightly: x = 0 becomes 127.5, is stored as 127 and
            // returns as about -0.004.
            _XY[2 * i] = FloatToByte(unit.X * 0.5f + 0.5f);
            _XY[2 * i + 1] = FloatToByte(unit.Y * 0.5f + 0.5f);
            if (unit.Z > 0f)
                SetBit(i, _Z);
        }
    }

    public Vector3[] Decompress()
    {
        var vectors = new Vector3[_XY.Length / 2];
        for (int i = 0; i < vectors.Length; i++)
            vectors[i] = Complete(ByteToFloat(_XY[2 * i]) * 2f - 1f, ByteToFloat(_XY[2 * i + 1]) * 2f - 1f, GetBit(i, _Z));
        return vectors;
    }
}

/// <summary>Normals with two floats from 0 to 1 and one bit each.</summary>
[Storable]
public sealed class NormalArrayCompressedToFloat2Array
{
    [Authored]
    internal float[] _XY = [];

    [Authored]
    internal uint[] _Z = [];

    public bool IsEmpty() => _XY.Length == 0 || _Z.Length == 0;

    public void Clear()
    {
        _XY = [];
        _Z = [];
    }

    public void Compress(ReadOnlySpan<Vector3> vectors)
    {
        _XY = new float[vectors.Length * 2];
        _Z = new uint[GetBitArrayLength(vectors.Length)];
        for (int i = 0; i < vectors.Length; i++)
        {
            Vector3 unit = vectors[i].Normalized;
            // The clamp catches rounding errors in the normalised vector that would leave the
            // range 0..1.
            _XY[2 * i] = Maths.Clamp01(unit.X * 0.5f + 0.5f);
            _XY[2 * i + 1] = Maths.Clamp01(unit.Y * 0.5f + 0.5f);
            if (unit.Z > 0f)
                SetBit(i, _Z);
        }
    }

    public Vector3[] Decompress()
    {
        var vectors = new Vector3[_XY.Length / 2];
        for (int i = 0; i < vectors.Length; i++)
            vectors[i] = Complete(_XY[2 * i] * 2f - 1f, _XY[2 * i + 1] * 2f - 1f, GetBit(i, _Z));
        return vectors;
    }
}
