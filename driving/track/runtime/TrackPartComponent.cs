using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>A part of a track. It is notified before and after its track is built.</summary>
public abstract class TrackPartComponent : Component
{
    [DtdSerializeField]
    private Track? _track;

    /// <summary>The track to which the part belongs. Set by the track when the part is added.</summary>
    public Track? Track
    {
        get => _track;
        set => _track = value;
    }

    public override void OnCreate()
    {
        TrackDeformer.StaticPreDeformEvent -= PreDeform;
        TrackDeformer.StaticPreDeformEvent += PreDeform;
        TrackDeformer.StaticPostDeformEvent -= PostDeform;
        TrackDeformer.StaticPostDeformEvent += PostDeform;
    }

    public override void OnDestroy()
    {
        TrackDeformer.StaticPreDeformEvent -= PreDeform;
        TrackDeformer.StaticPostDeformEvent -= PostDeform;
        _track = null;
    }

    protected virtual void OnTrackPreDeform(DeformContext context) { }

    protected virtual void OnTrackPostDeform(DeformContext context) { }

    private void PreDeform(Track track, DeformContext context)
    {
        if (ReferenceEquals(track, _track))
            OnTrackPreDeform(context);
    }

    private void PostDeform(Track track, DeformContext context)
    {
        if (ReferenceEquals(track, _track))
            OnTrackPostDeform(context);
    }
}
