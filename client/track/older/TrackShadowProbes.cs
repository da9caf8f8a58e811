using System.Collections;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>
/// Holds what was measured of the shade on a track. When the blocks are there, it lays the measured values over them and has the climate
/// chosen.
/// </summary>
public sealed class TrackShadowProbes : Engine.Component
{
    private const int LengthChords = 50;

    /// <summary>All blocks in their order, packed by zlib.</summary>
    [Authored(Optional = true)] internal byte[]? _probes;

    private readonly List<ShadowProbes> _shadowProbes = [];

    public byte[]? Probes { get => _probes; set => _probes = value; }

    /// <summary>One for each block, or none.</summary>
    public List<ShadowProbes> ShadowProbes => _shadowProbes;

    public static IEnumerator PostCreateBlocks(Track track, DeformContext context)
    {
        if (context.CalculateRuntimeLightmaps || track.GetComponent<TrackShadowProbes>() is not { } probes) yield break;
        yield return probes.Intialize(track, context);
    }

    /// <summary>The climate comes in any case: without probes a race is lit all the same.</summary>
    public IEnumerator Intialize(Track track, DeformContext context)
    {
        _shadowProbes.Clear();
        int size = 0;
        foreach (Block block in track.Blocks)
        {
            ShadowProbes probes = Create(block);
            probes.ProbeOffset = size;
            size += probes.ProbeCount;
            _shadowProbes.Add(probes);
        }
        if (TrackNetwork.ShadowProbes.Unpack(_probes, size) is { } values) _shadowProbes.ForEach(block => block.Probes = values);
        else
        {
            Log.Info(TrackNetwork.TrackShadowProbes.Outdated);
            _shadowProbes.Clear();
        }
        yield return Climates.Create(track, context);
        if (context.Streaming) Climates.CurrentShadowProbeIndex = 0;
        SetShadowIndex(Climates.CurrentShadowProbeIndex);
    }

    /// <summary>The sun moves for the whole track.</summary>
    public void SetShadowIndex(int shadowIndex) => _shadowProbes.ForEach(block => block.ShadowIndex = shadowIndex);

    /// <summary>A grid over a block, from side to side.</summary>
    public static ShadowProbes Create(Block block)
    {
        var probes = new ShadowProbes();
        Spline[] ways = block.GetSubSplines();
        float width = 2f * MathF.Max(WiderHalf(block.VertexIn), WiderHalf(block.VertexOut));
        float length = !block.Deformable && ways.Length > 0 ? ways[0].ComputeLength(LengthChords) : block.LocalLength;
        probes.Create(width, length, time => ways is [var way] ? GetFrame(way, BlockSplineRequest.GetLocalIndexAndLocalTime(way, time, out float local), local)
            : GetFrame(block.Track, block.Index, time));
        return probes;

        static float WiderHalf(SplineVertex vertex) => MathF.Max(
            vertex.LeftAbsoluteWidth + vertex.AbsoluteLeftSideWidth, vertex.RightAbsoluteWidth + vertex.AbsoluteRightSideWidth);
    }

    private static Matrix4x4 GetFrame(Spline spline, int index, float time)
    {
        float roll = Utils.Lerp(spline.GetVertex(index).RollAngle, spline.GetVertex(index + 1).RollAngle, time) * Constants.RadToDeg;
        return spline.GetBezier(index).GetTransform(time) * Matrix4x4.Compose(Vector3.Zero, Quaternion.AngleAxis(roll, Vector3.Forward), Vector3.One);
    }
}
