using System.Collections;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>Stores the shadow data of a track, and assigns the data to the blocks.</summary>
public sealed class TrackShadowProbes : Engine.Component
{
    private const int LengthChords = 50;

    /// <summary>The light at the probes of all blocks, in the order of the blocks. Compressed by zlib.</summary>
    [Authored]
    internal byte[]? _probes;

    private readonly List<ShadowProbes> _shadowProbes = [];

    public byte[]? Probes
    {
        get => _probes;
        set => _probes = value;
    }

    /// <summary>The probes of each block; empty if there are none.</summary>
    public List<ShadowProbes> ShadowProbes => _shadowProbes;

    public static IEnumerator PostCreateBlocks(Track track, DeformContext context)
    {
        if (context.CalculateRuntimeLightmaps || track.GetComponent<TrackShadowProbes>() is not { } probes)
            yield break;
        yield return probes.Intialize(track, context);
    }

    /// <summary>Assigns the shadow data to the blocks, and selects the climate. The climate is needed even without shadow data.</summary>
    public IEnumerator Intialize(Track track, DeformContext context)
    {
        _shadowProbes.Clear();
        int size = 0;
        foreach (Block block in track.Blocks)
        {
            var probes = new ShadowProbes { ProbeOffset = size };
            Create(probes, block);
            size += probes.ProbeCount;
            _shadowProbes.Add(probes);
        }
        if (TrackNetwork.ShadowProbes.Unpack(_probes, size) is { } values)
            _shadowProbes.ForEach(block => block.Probes = values);
        else
        {
            Log.Info(TrackNetwork.TrackShadowProbes.OutdatedMessage);
            _shadowProbes.Clear();
        }
        yield return Climates.Create(track, context);
        if (context.Streaming)
            Climates.CurrentShadowProbeIndex = 0;
        SetShadowIndex(Climates.CurrentShadowProbeIndex);
    }

    /// <summary>Selects the sun position whose shadow data is used on the whole track.</summary>
    public void SetShadowIndex(int shadowIndex) => _shadowProbes.ForEach(block => block.ShadowIndex = shadowIndex);

    /// <summary>Creates the grid of probes across a block.</summary>
    public static void Create(ShadowProbes probes, Block block) =>
        probes.Create(ComputeBlockWidth(block), ComputeBlockLength(block), time => GetFrame(block, time));

    /// <summary>Returns the positions of a block's probes.</summary>
    /// <param name="offset">Added in the road's local space.</param>
    public static Vector3[] ComputeProbePositions(ShadowProbes probes, Block block, Vector3 offset) =>
        probes.ComputeProbePositions(ComputeBlockWidth(block), time => GetFrame(block, time), offset);

    /// <inheritdoc cref="ShadowProbes.CreateShadowProbes(int, float, float, Func{Vector3, Vector3[]}, Transform, Material, Mesh)"/>
    public static ShadowProbeBehaviour[] CreateShadowProbes(
        ShadowProbes probes,
        Block block,
        Transform parent,
        Material material,
        Mesh mesh
    ) =>
        probes.CreateShadowProbes(
            block.Index,
            ComputeBlockWidth(block),
            ComputeBlockLength(block),
            offset => ComputeProbePositions(probes, block, offset),
            parent,
            material,
            mesh
        );

    public static float ComputeBlockLength(Block block) =>
        !block.Deformable && block.GetSubSplines() is [var way, ..] ? way.ComputeLength(LengthChords) : block.LocalLength;

    /// <summary>Returns the width that the probes cover. Both halves are as wide as the wider half of the road.</summary>
    public static float ComputeBlockWidth(Block block)
    {
        return 2f * MathF.Max(WiderHalf(block.VertexIn), WiderHalf(block.VertexOut));

        static float WiderHalf(SplineVertex vertex) =>
            MathF.Max(vertex.LeftAbsoluteWidth + vertex.AbsoluteLeftSideWidth, vertex.RightAbsoluteWidth + vertex.AbsoluteRightSideWidth);
    }

    private static Matrix4x4 GetFrame(Block block, float time) =>
        block.GetSubSplines() is [var way]
            ? GetFrame(way, BlockSplineRequest.GetLocalIndexAndLocalTime(way, time, out float local), local)
            : GetFrame(block.Track, block.Index, time);

    private static Matrix4x4 GetFrame(Spline spline, int index, float time)
    {
        float roll = Utils.Lerp(spline.GetVertex(index).RollAngle, spline.GetVertex(index + 1).RollAngle, time) * Constants.RadToDeg;
        return spline.GetBezier(index).GetTransform(time)
            * Matrix4x4.Compose(Vector3.Zero, Quaternion.AngleAxis(roll, Vector3.Forward), Vector3.One);
    }
}
