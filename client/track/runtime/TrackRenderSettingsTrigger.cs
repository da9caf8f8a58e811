using Zorvik.Graphics;

namespace Zorvik.TrackNetwork;

/// <summary>Follows the camera into the track's tunnels: the sky's light fades there, and whoever wants to know is told.</summary>
public sealed class TrackRenderSettingsTrigger : TunnelLight
{
    public const string TemplateName = "TrackRenderSettingsTrigger";

    private static Action<bool>? _enterTunnelEvent;

    [Authored] internal float _startOffset = 0.5f;
    [Authored] internal float _endOffset = 0.5f;

    private bool _inTunnel;
    private bool[]? _tunnels;
    private SplineLocation _location;

    /// <summary>The camera passes the end of a tunnel: true on the way in. Holds no handler twice.</summary>
    public static event Action<bool>? EnterTunnelEvent
    {
        add => _enterTunnelEvent = _enterTunnelEvent - value + value;
        remove => _enterTunnelEvent -= value;
    }

    /// <summary>How far through its first block a tunnel begins.</summary>
    public float StartOffset { get => _startOffset; set => _startOffset = value; }

    /// <summary>How far through its last block a tunnel ends.</summary>
    public float EndOffset { get => _endOffset; set => _endOffset = value; }

    /// <summary>Levels without a tunnel do without.</summary>
    public static void TrackPostDeformBlocks(Track track, DeformContext context)
    {
        if (TrackTools.EditorMode) return;
        TrackRenderSettingsTrigger? trigger = Scenes.FindComponent<TrackRenderSettingsTrigger>();
        if (trigger == null)
        {
            if (!track.Blocks.Any(static block => block.Model != null)) return;
            if (Resources.Load<SceneObject>(TemplateName) is not { } template) return;
            // Without a parent it would outlive the level.
            trigger = Clone(template, track.Transform!.Parent ?? track.Transform).GetComponent<TrackRenderSettingsTrigger>();
        }
        trigger?.ComputeTunnels(track);
    }

    public void ComputeTunnels(Track track) =>
        (_tunnels, _location) = ([.. track.Blocks.Select(block => IsTunnel(block.Model))], default);

    protected override void OnInsideChanged(bool isInside) => _enterTunnelEvent?.Invoke(isInside);

    protected override void OnFrame()
    {
        if (Camera.Main is not { } camera || Track.Current is not { } track || _tunnels is null) return;
        _location = NearestSpline.GetNearest(track.RoadGraph, camera.Transform.Position, _location);
        // The sky's light is the same in all views.
        bool isInside = !GraphicsQualityManager.IsScreenShared && IsInside(track.RoadGraph.Arcs[_location.ArcIndex].ParentBlock!, _location.BezierTime);
        if (isInside != _inTunnel)
        {
            if (isInside) EnterZone();
            else LeaveZone();
            _inTunnel = isInside;
        }
        UpdateFade();
    }

    private bool IsInside(Block block, float time)
    {
        if (!IsTunnel(block)) return false;
        if (block.GetPreviousBlock() is { } previous && !IsTunnel(previous)) return time >= _startOffset;
        return block.GetNextBlock() is not { } next || IsTunnel(next) || time <= _endOffset;
    }

    private bool IsTunnel(Block block) => block.Index < _tunnels!.Length && _tunnels[block.Index];
}
