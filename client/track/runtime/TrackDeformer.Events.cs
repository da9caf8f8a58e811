using System.Collections;

namespace Zorvik.TrackNetwork;

// Who hears what while a track is built, in this order.
public sealed partial class TrackDeformer
{
    public delegate void TrackDelegate(Track track);
    public delegate void TrackContextDelegate(Track track, DeformContext context);

    /// <summary>Work that the build waits for.</summary>
    public delegate IEnumerator TrackContextAsyncDelegate(Track track, DeformContext context);

    /// <summary>This track is about to be built.</summary>
    public TrackDelegate? PreDeformEvent { get; set; }

    /// <summary>A track is about to be built.</summary>
    public static TrackContextDelegate? StaticPreDeformEvent { get; set; }
    public static TrackContextAsyncDelegate? PreDeformBlocksAsyncEvent { get; set; }

    /// <summary>The blocks know their models.</summary>
    public static TrackContextAsyncDelegate? PostCreateBlocksAsyncEvent { get; set; } = TrackShadowProbes.PostCreateBlocks;

    /// <summary>All blocks stand, but the track doesn't count as built yet.</summary>
    public static TrackContextDelegate? PostDeformBlocksEvent { get; set; } = TrackRenderSettingsTrigger.TrackPostDeformBlocks;
    public static TrackContextAsyncDelegate? PostDeformBlocksAsyncEvent { get; set; } = TrackShadowProbes.PostDeformBlocks;

    /// <summary>This track is complete.</summary>
    public TrackDelegate? PostDeformEvent { get; set; }

    /// <summary>A track is complete.</summary>
    public static TrackContextDelegate? StaticPostDeformEvent { get; set; }

    /// <summary>Tells listeners one after the other: each begins when the one before it has ended.</summary>
    private IEnumerator InvokeEventRoutine(TrackContextAsyncDelegate? listeners)
    {
        if (listeners is null) yield break;
        foreach (Delegate listener in listeners.GetInvocationList())
            yield return ((TrackContextAsyncDelegate)listener)(Track!, _context);
    }
}
