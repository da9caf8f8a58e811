using System.Collections;

namespace Zorvik.TrackNetwork;

// Events raised while a track is built, in this order.
public sealed partial class TrackDeformer
{
    public delegate void TrackDelegate(Track track);
    public delegate void TrackContextDelegate(Track track, DeformContext context);

    /// <summary>An operation for which the construction waits.</summary>
    public delegate IEnumerator TrackContextAsyncDelegate(Track track, DeformContext context);

    /// <summary>Raised before this track is built.</summary>
    public TrackDelegate? PreDeformEvent { get; set; }

    /// <summary>Raised before each track is built.</summary>
    public static TrackContextDelegate? StaticPreDeformEvent { get; set; }
    public static TrackContextAsyncDelegate? PreDeformBlocksAsyncEvent { get; set; }

    /// <summary>Raised when the models of all blocks have been determined.</summary>
    public static TrackContextAsyncDelegate? PostCreateBlocksAsyncEvent { get; set; } = TrackShadowProbes.PostCreateBlocks;

    /// <summary>
    /// Raised just before the track counts as built. The meshes of its blocks exist by then, except on a streamed track, which builds them when they
    /// become visible.
    /// </summary>
    public static TrackContextDelegate? PostDeformBlocksEvent { get; set; } = TrackRenderSettingsTrigger.TrackPostDeformBlocks;
    public static TrackContextAsyncDelegate? PostDeformBlocksAsyncEvent { get; set; } = TrackShadowProbes.PostDeformBlocks;

    /// <summary>Raised when this track has been built.</summary>
    public TrackDelegate? PostDeformEvent { get; set; }

    /// <summary>Raised whenever a track has been built.</summary>
    public static TrackContextDelegate? StaticPostDeformEvent { get; set; }

    /// <summary>Calls the listeners one after the other. Each starts when the previous one has ended.</summary>
    private IEnumerator InvokeEventRoutine(TrackContextAsyncDelegate? listeners)
    {
        if (listeners is null)
            yield break;
        foreach (Delegate listener in listeners.GetInvocationList())
            yield return ((TrackContextAsyncDelegate)listener)(Track!, _context);
    }
}
