using Zorvik.TrackCommon;

/// <summary>An object that can be placed relative to the current track's road.</summary>
public class ISplineRelativeObject : Component
{
    public enum Mode
    {
        SplineRelative = 0,
        WorldRelative = 1,
    }

    [Authored]
    internal float _time;

    [Authored]
    internal Mode _mode;

    [Authored]
    internal Vector3 _offset;

    /// <summary>The position along the track, from 0 to 1.</summary>
    public float Time
    {
        get => _time;
        set => _time = value;
    }

    public Mode PositionMode => _mode;

    /// <summary>Moves the object to its place relative to the road. The sideways offset is a fraction of the road's width.</summary>
    public virtual void ComputeTransform()
    {
        if (!CurrentTrack.HasInstance || !CurrentTrack.Deformed || _mode == Mode.WorldRelative)
            return;
        Matrix4x4 road = CurrentTrack.GetTransformRoadCenter(_time);
        Transform.SetPositionAndRotation(road.Position + road.MultiplyVector(_offset), road.GetRotation());
        Transform.LocalScale = Vector3.One;
    }
}
