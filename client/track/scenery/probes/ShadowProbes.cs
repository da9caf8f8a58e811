using System.IO.Compression;

namespace Zorvik.TrackNetwork;

/// <summary>
/// How much light reaches one arc of the road, on a grid from side to side and from start to end. For each place that the sun may have, a
/// probe keeps one of four steps from full shade to full light, in two bits of an array that all arcs share.
/// </summary>
public sealed partial class ShadowProbes
{
    /// <summary>How many probes there are for each metre.</summary>
    public const float GridResolution = 0.5f;

    /// <summary>How high over the road the probes are measured, in metres.</summary>
    public const float OffsetY = 1.6f;

    private const int CodesPerByte = 4;
    private const float MaxBrightness = 3f;

    private int _gridWidth = 3, _gridHeight = 16;
    private int _probeOffset;
    private byte[]? _probes;
    private Vector3[]? _probePositions;
    private int _shadowIndex;

    /// <summary>The number of the sun's places, for each of which light is kept.</summary>
    public static int ShadowCount => Climates.SunRotationCount;

    public int GridWidth => _gridWidth;
    public int GridHeight => _gridHeight;

    /// <summary>The size of the arc's part in bytes.</summary>
    public int ProbeCount => _gridWidth * _gridHeight * ShadowCount / CodesPerByte;

    /// <summary>The light that was measured on the whole track.</summary>
    public byte[]? Probes { get => _probes; set => _probes = value; }

    /// <summary>The place where this arc's part begins.</summary>
    public int ProbeOffset { get => _probeOffset; set => _probeOffset = value; }

    /// <summary>The place of the sun that counts now.</summary>
    public int ShadowIndex { get => _shadowIndex; set => _shadowIndex = value; }

    public void Create(RoadArc arc) => Create(ComputeBlockWidth(arc), ComputeBlockLength(arc), time => GetFrame(arc, time));

    /// <param name="getFrame">Gives the road's frame, from its start at 0 to its end at 1.</param>
    public void Create(float width, float length, Func<float, Matrix4x4> getFrame)
    {
        _gridWidth = Math.Max(2, (int)(width * GridResolution));
        _gridHeight = Math.Max(2, (int)(length * GridResolution));
        _probePositions = ComputeProbePositions(width, getFrame, Vector3.Zero);
    }

    /// <summary>The width that the probes cover: twice the wider half, road and side together.</summary>
    public static float ComputeBlockWidth(RoadArc arc)
    {
        return 2f * MathF.Max(WiderHalf(arc.SourceNode), WiderHalf(arc.TargetNode));

        static float WiderHalf(RoadNode node) => MathF.Max(
            node.LeftRoadAbsoluteWidth + node.LeftRoadSideAbsoluteWidth, node.RightRoadAbsoluteWidth + node.RightRoadSideAbsoluteWidth);
    }

    public static float ComputeBlockLength(RoadArc arc) => arc.Length;

    /// <summary>Row by row along the arc, each from left to right.</summary>
    /// <param name="offset">Is added in the road's own frame.</param>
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
                positions[GetGridIndex(column, row)] = place.MultiplyPoint3x4(new Vector3((column + 0.5f) * strip - width * 0.5f, 0f, 0f) + offset);
        }
        return positions;
    }

    private static Matrix4x4 GetFrame(RoadArc arc, float time) => arc.GetBezier().GetTransform(time)
        * Matrix4x4.Compose(Vector3.Zero, Quaternion.AngleAxis(arc.GetRollAngle(time) * Constants.RadToDeg, Vector3.Forward), Vector3.One);

    /// <summary>Unpacks what was stored, if it is whole and there are exactly as many values as needed.</summary>
    /// <param name="packed">By zlib.</param>
    public static byte[]? Unpack(byte[]? packed, int size)
    {
        if (packed is not { Length: > 0 }) return null;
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

    /// <summary>Stores the light, once for each probe and place of the sun, into an array that starts empty.</summary>
    public void SetIntensity(int probeIndex, float intensity, int shadowIndex)
    {
        int code = shadowIndex + probeIndex * ShadowCount;
        _probes![_probeOffset + code / CodesPerByte] |= (byte)(FloatToByte(Maths.Clamp01(intensity)) << (2 * (code % CodesPerByte)));
    }

    public float GetIntensity(int probeIndex, int shadowIndex)
    {
        int code = shadowIndex + probeIndex * ShadowCount;
        return ByteToFloat((byte)(_probes![_probeOffset + code / CodesPerByte] >> (2 * (code % CodesPerByte)) & 3));
    }

    public float GetIntensity(int probeIndex) => GetIntensity(probeIndex, _shadowIndex);

    public static byte FloatToByte(float intensity) => intensity switch { < 0.078f => 0, < 0.5f => 1, < 0.833f => 2, _ => 3 };
    public static float ByteToFloat(byte code) => code / MaxBrightness;

    public void GetGridPosition(int index, out int x, out int y) => (y, x) = Math.DivRem(index, _gridWidth);

    /// <summary>The number of the probe that is nearest to a place in the grid, which may lie outside.</summary>
    public int GetGridIndex(int x, int y) => Math.Clamp(x, 0, _gridWidth - 1) + Math.Clamp(y, 0, _gridHeight - 1) * _gridWidth;

    /// <summary>The place of a probe seen from above.</summary>
    public Vector3 GetPosition(int x, int y) => GetFlatPosition(GetGridIndex(x, y));

    private Vector3 GetFlatPosition(int index) => _probePositions![index] with { Y = 0f };
}
