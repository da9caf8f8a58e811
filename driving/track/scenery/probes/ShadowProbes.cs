using System.IO.Compression;

namespace Zorvik.TrackNetwork;

/// <summary>A grid of probes on one arc of the road. Each probe stores the amount of light for each sun position, in four levels.</summary>
public sealed partial class ShadowProbes
{
    /// <summary>The number of probes per metre.</summary>
    public const float GridResolution = 0.5f;

    /// <summary>The height of the probes above the road, in metres.</summary>
    public const float OffsetY = 1.6f;

    private const int CodesPerByte = 4;
    private const float MaxCode = 3f;

    private int _gridWidth = 3;
    private int _gridHeight = 16;
    private int _probeOffset;
    private byte[]? _probes;
    private Vector3[]? _probePositions;
    private int _shadowIndex;

    /// <summary>The number of sun positions.</summary>
    public static int ShadowCount => Climates.SunRotationCount;

    public int GridWidth => _gridWidth;
    public int GridHeight => _gridHeight;

    /// <summary>The size of the arc's data in bytes.</summary>
    public int ProbeCount => _gridWidth * _gridHeight * ShadowCount / CodesPerByte;

    /// <summary>The data of the whole track.</summary>
    public byte[]? Probes
    {
        get => _probes;
        set => _probes = value;
    }

    /// <summary>The offset of this arc's data.</summary>
    public int ProbeOffset
    {
        get => _probeOffset;
        set => _probeOffset = value;
    }

    /// <summary>The index of the current sun position.</summary>
    public int ShadowIndex
    {
        get => _shadowIndex;
        set => _shadowIndex = value;
    }

    public void Create(RoadArc arc) => Create(ComputeBlockWidth(arc), ComputeBlockLength(arc), time => GetFrame(arc, time));

    /// <param name="getFrame">Returns the road's transform at a position along the arc or block, from 0 to 1.</param>
    public void Create(float width, float length, Func<float, Matrix4x4> getFrame)
    {
        _gridWidth = Math.Max(2, (int)(width * GridResolution));
        _gridHeight = Math.Max(2, (int)(length * GridResolution));
        _probePositions = ComputeProbePositions(width, getFrame, Vector3.Zero);
    }

    /// <summary>Returns the width that the probes cover. The road's wider half counts for both sides.</summary>
    public static float ComputeBlockWidth(RoadArc arc)
    {
        return 2f * MathF.Max(WiderHalf(arc.SourceNode), WiderHalf(arc.TargetNode));

        static float WiderHalf(RoadNode node) =>
            MathF.Max(
                node.LeftRoadAbsoluteWidth + node.LeftRoadSideAbsoluteWidth,
                node.RightRoadAbsoluteWidth + node.RightRoadSideAbsoluteWidth
            );
    }

    public static float ComputeBlockLength(RoadArc arc) => arc.Length;

    /// <summary>Returns the positions row by row along the arc, each row from left to right.</summary>
    /// <param name="offset">Added in the road's local space.</param>
    public Vector3[] ComputeProbePositions(RoadArc arc, Vector3 offset) =>
        ComputeProbePositions(ComputeBlockWidth(arc), time => GetFrame(arc, time), offset);

    public Vector3[] ComputeProbePositions(float width, Func<float, Matrix4x4> getFrame, Vector3 offset)
    {
        var positions = new Vector3[_gridWidth * _gridHeight];
        float strip = width / _gridWidth;
        for (int row = 0; row < _gridHeight; row++)
        {
            Matrix4x4 place = getFrame(row / (_gridHeight - 1f));
            for (int column = 0; column < _gridWidth; column++)
            {
                positions[GetGridIndex(column, row)] = place.MultiplyPoint3x4(
                    new Vector3((column + 0.5f) * strip - width * 0.5f, 0f, 0f) + offset
                );
            }
        }
        return positions;
    }

    private static Matrix4x4 GetFrame(RoadArc arc, float time) =>
        arc.GetBezier().GetTransform(time)
        * Matrix4x4.Compose(Vector3.Zero, Quaternion.AngleAxis(arc.GetRollAngle(time) * Constants.RadToDeg, Vector3.Forward), Vector3.One);

    /// <summary>Decompresses the stored data. Returns null if it is damaged or doesn't have exactly the expected size.</summary>
    /// <param name="packed">Compressed by zlib.</param>
    public static byte[]? Unpack(byte[]? packed, int size)
    {
        if (packed is not { Length: > 0 })
            return null;
        var values = new byte[size];
        try
        {
            using var zlib = new ZLibStream(new MemoryStream(packed), CompressionMode.Decompress);
            zlib.ReadExactly(values);
            return zlib.ReadByte() < 0 ? values : null;
        }
        catch (Exception damage) when (damage is InvalidDataException or EndOfStreamException)
        {
            return null;
        }
    }

    /// <summary>Sets the light of a probe for one sun position. The light can be set only once, because existing bits aren't cleared.</summary>
    public void SetIntensity(int probeIndex, float intensity, int shadowIndex)
    {
        int code = shadowIndex + probeIndex * ShadowCount;
        _probes![_probeOffset + code / CodesPerByte] |= (byte)(FloatToByte(Maths.Clamp01(intensity)) << (2 * (code % CodesPerByte)));
    }

    public float GetIntensity(int probeIndex, int shadowIndex)
    {
        int code = shadowIndex + probeIndex * ShadowCount;
        return ByteToFloat((byte)((_probes![_probeOffset + code / CodesPerByte] >> (2 * (code % CodesPerByte))) & 3));
    }

    public float GetIntensity(int probeIndex) => GetIntensity(probeIndex, _shadowIndex);

    public static byte FloatToByte(float intensity) =>
        intensity switch
        {
            < 0.078f => 0,
            < 0.5f => 1,
            < 0.833f => 2,
            _ => 3,
        };

    public static float ByteToFloat(byte code) => code / MaxCode;

    public void GetGridPosition(int index, out int x, out int y) => (y, x) = Math.DivRem(index, _gridWidth);

    /// <summary>Returns the index of the probe at a grid position. Positions outside the grid use the nearest probe.</summary>
    public int GetGridIndex(int x, int y) => Math.Clamp(x, 0, _gridWidth - 1) + Math.Clamp(y, 0, _gridHeight - 1) * _gridWidth;

    /// <summary>Returns the location of the probe at a grid position, with a height of 0.</summary>
    public Vector3 GetPosition(int x, int y) => GetFlatPosition(GetGridIndex(x, y));

    private Vector3 GetFlatPosition(int index) => _probePositions![index] with { Y = 0f };
}
