using Zorvik.Graphics;

namespace Zorvik.TrackNetwork;

/// <summary>Fades the sky's light when the camera is in a tunnel of the track, and notifies listeners.</summary>
public sealed class TrackRenderSettingsTrigger : TunnelLight
{
    public const string TemplateName = "TrackRenderSettingsTrigger";

    private static Action<bool>? _enterTunnelEvent;

    [Authored]
    internal float _startOffset = 0.5f;

    [Authored]
    internal float _endOffset = 0.5f;

    private bool _inTunnel;
    private bool[]? _tunnels;
    private SplineLocation _location;

    /// <summary>Raised with true when the camera enters a tunnel, and with false when it leaves. Each handler is stored only once.</summary>
    public static event Action<bool>? EnterTunnelEvent
    {
        add => _enterTunnelEvent = _enterTunnelEvent - value + value;
        remove => _enterTunnelEvent -= value;
    }

    /// <summary>Where a tunnel begins within its first block, from 0 to 1.</summary>
    public float StartOffset
    {
        get => _startOffset;
        set => _startOffset = value;
    }

    /// <summary>Where a tunnel ends within its last block, from 0 to 1.</summary>
    public float EndOffset
    {
        get => _endOffset;
        set => _endOffset = value;
    }

    /// <summary>Finds the tunnels of a track. Creates the component if needed.</summary>
    public static void TrackPostDeformBlocks(Track track, DeformContext context)
    {
        if (TrackTools.EditorMode)
            return;
        TrackRenderSettingsTrigger? trigger = Scenes.FindComponent<TrackRenderSettingsTrigger>();
        if (trigger == null)
        {
            if (!track.Blocks.Any(static block => block.Model != null))
                return;
            if (Resources.Load<SceneObject>(TemplateName) is not { } template)
                return;
            // Without a parent it would outlive the level.
            trigger = Clone(template, track.Transform!.Parent ?? track.Transform).GetComponent<TrackRenderSettingsTrigger>();
        }
        trigger?.ComputeTunnels(track);
    }

    public void ComputeTunnels(Track track)
    {
        _tunnels = [.. track.Blocks.Select(block => IsTunnel(block.Model))];
        _location = default;
    }

    protected override void OnInsideChanged(bool isInside) => _enterTunnelEvent?.Invoke(isInside);

    protected override void OnFrame()
    {
        if (Camera.Main is not { } camera || Track.Current is not { } track || _tunnels is null)
            return;
        _location = NearestSpline.GetNearest(track.RoadGraph, camera.Transform.Position, _location);
        // In split screen, all views share the light of the sky.
        bool isInside =
            !GraphicsQualityManager.IsScreenShared && IsInside(track.RoadGraph.Arcs[_location.ArcIndex].ParentBlock!, _location.BezierTime);
        if (isInside != _inTunnel)
        {
            if (isInside)
                EnterZone();
            else
                LeaveZone();
            _inTunnel = isInside;
        }
        UpdateFade();
    }

    private bool IsInside(Block block, float time)
    {
        if (!IsTunnel(block))
            return false;
        if (block.GetPreviousBlock() is { } previous && !IsTunnel(previous))
            return time >= _startOffset;
        return block.GetNextBlock() is not { } next || IsTunnel(next) || time <= _endOffset;
    }

    private bool IsTunnel(Block block) => block.Index < _tunnels!.Length && _tunnels[block.Index];
}
