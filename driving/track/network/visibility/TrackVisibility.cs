using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>Tracks the camera's position along the road and determines which blocks are visible.</summary>
public abstract class TrackVisibility : TrackPartComponent
{
    private SplineLocation _cameraLocation;
    private bool _enabled;
    private Listeners<Action<int, bool>> _visibilityChanged;

    /// <summary>Raised for each block that appears or disappears. Each handler is stored only once.</summary>
    public event Action<int, bool>? VisibilityChanged
    {
        add => _visibilityChanged.Add(value);
        remove => _visibilityChanged.Remove(value);
    }

    /// <summary>Whether the visibility depends on the camera. False until the track streams its blocks.</summary>
    public bool Enabled
    {
        get => _enabled;
        set => _enabled = value;
    }

    /// <summary>The position on the road that is nearest to the camera.</summary>
    public SplineLocation CameraLocation => _cameraLocation;
    public int CameraNearestBlockIndex => Track!.RoadGraph.Arcs[_cameraLocation.ArcIndex].ParentBlock!.Index;

    /// <summary>Called when the track has been built.</summary>
    public virtual void Initialize() { }

    public override void Update()
    {
        if (!_enabled || !TrackTools.IsPlaying || !Track!.Deformer.Deformed || Camera.Main is not { } camera)
            return;
        Update(camera.Transform.Position, camera.Transform.Forward);
    }

    public virtual void Update(Vector3 position, Vector3 forward) =>
        _cameraLocation = NearestSpline.GetNearest(Track!.RoadGraph, position, _cameraLocation);

    public void ForceUpdate() => Update();

    public override void OnDestroy()
    {
        base.OnDestroy();
        _visibilityChanged = default;
    }

    /// <summary>Raises <see cref="VisibilityChanged"/> for every block of a group. The blocks of a group appear and disappear together.</summary>
    protected void NotifyVisibilityChanged(int rootBlockIndex, bool visible)
    {
        if (_visibilityChanged.All is not { } changed)
            return;
        foreach (Block block in Track!.BlocksMerger.Topologies[rootBlockIndex])
            changed(block.Index, visible);
    }
}
