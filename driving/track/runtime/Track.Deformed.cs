/*
 * Exposes a track through IDeformedTrack to code that knows only that interface. The members are
 * explicit implementations, so they can't be called on a Track reference. They forward to the
 * settings, the road graph and the track's part components, and some calls add a missing component
 * to the track.
 */
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

public partial class Track : IDeformedTrack
{
    BlockDeformers IDeformedTrack.BlockDeformers => Deformer.BlockDeformers;
    int IDeformedTrack.BlockCount => Blocks.Count;
    bool IDeformedTrack.ShowRoad => Settings.ShowRoad;
    bool IDeformedTrack.ShowSide => Settings.ShowSide;
    bool IDeformedTrack.ShowObjects => Settings.ShowObjects;
    bool IDeformedTrack.MergeMeshes => Settings.MergeMeshes;
    bool IDeformedTrack.DebugMeshColliders => MeshColliders.DebugMeshColliders;
    bool IDeformedTrack.StreamingEnabled => Streaming.Enabled;

    List<ShadowProbes>? IDeformedTrack.ShadowProbes => SceneObject!.GetComponent<TrackShadowProbes>()?.ShadowProbes;

    void IDeformedTrack.AddMeshCollider(MeshRendererData meshRenderer) => MeshColliders.AddMeshCollider(meshRenderer);

    /// <summary>
    /// The cast throws for an IDeformedBlock that isn't a Block, here and in AddSound.
    /// </summary>
    SceneObject? IDeformedTrack.AddAnimation(
        BlockModel model,
        IDeformedBlock block,
        Vector3 position,
        Quaternion rotation,
        Vector3 scale
    ) => GetOrAddComponent<TrackAnimationManager>().AddAnimation(model, (Block)block, position, rotation, scale);

    void IDeformedTrack.AddSound(BlockModel model, IDeformedBlock block, Vector3 position, Quaternion rotation, Vector3 scale) =>
        GetOrAddComponent<TrackAudioManager>().TryAddAudioSources((Block)block, model, position, rotation, scale);

    /// <summary>Returns the block's tile in the lightmap that merged blocks share.</summary>
    Vector4 IDeformedTrack.GetLightmapTilingOffset(IDeformedBlock block)
    {
        int row = (int)MathF.Sqrt(BlocksMerger.MergeBlocksCount);
        // Needs the groups from CreateTopology, because the index comes from a list filled there.
        int index = BlocksMerger.GetSubBlockIndex(block.Index);
        float size = 2f / row;
        return new Vector4(size, size, index % row * size, index / row * size);
    }

    bool IDeformedTrack.TryFindRoad(float time, out int probesIndex, out Vector3 position)
    {
        bool isFound = NearestBlock.ContiniousTimeToArcTime(this, time, out probesIndex, out float arcTime);
        // The position is the road's centre on the arc at probesIndex. Without a match it is the
        // zero vector, so callers must check the result.
        position = isFound ? RoadGraph.Arcs[probesIndex].GetTransformRoadCenter(arcTime).Position : default;
        return isFound;
    }
}
