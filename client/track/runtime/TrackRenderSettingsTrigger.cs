using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Follows the camera into the track's tunnels: the sky's light fades there, and whoever wants to know is told.</summary>
public sealed class TrackRenderSettingsTrigger : Engine.Component
{
    public const string TemplateName = "TrackRenderSettingsTrigger";

    private static Action<bool>? _enterTunnelEvent;

    [Authored] internal float _startOffset = 0.5f;
    [Authored] internal float _endOffset = 0.5f;
    [Authored] internal Color _upSkyColor = new(1f, 0f, 0f);
    [Authored] internal Color _downSkyColor = new(0f, 1f, 0f);
    [Authored] internal float _fadeLength = 1f;
    [Authored] internal float _specularFade;
    [Authored] internal string _blockNameFilter = "Tunnel";

    private readonly Fade _fadeRenderSettings = new();
    private Color _settingsUpSkyColor, _settingsDownSkyColor;
    private bool _inTunnel;
    private bool[]? _tunnels;
    private SplineLocation _location;

    /// <summary>Runs from 0 to 1 over some seconds of the game, and always ends with 1.</summary>
    public sealed class Fade
    {
        private float _startTime, _length;
        private bool _fadeIn;
        private Action<float, bool>? _function;

        public bool Enabled { get; private set; }

        public void Start(float length, Action<float, bool> function, bool fadeIn) =>
            (_length, _function, _fadeIn, _startTime, Enabled) = (length, function, fadeIn, Clock.GameTime, true);

        public void Update()
        {
            if (!Enabled) return;
            float elapsed = Clock.GameTime - _startTime;
            Enabled = elapsed < _length;
            _function!(Enabled ? elapsed / _length : 1f, _fadeIn);
        }
    }

    /// <summary>True on the way in. Holds no handler twice.</summary>
    public static event Action<bool>? EnterTunnelEvent
    {
        add => _enterTunnelEvent = _enterTunnelEvent - value + value;
        remove => _enterTunnelEvent -= value;
    }

    /// <summary>On the first block of a tunnel, the way through it at which the tunnel begins.</summary>
    public float StartOffset { get => _startOffset; set => _startOffset = value; }

    /// <summary>On the last block, where it ends.</summary>
    public float EndOffset { get => _endOffset; set => _endOffset = value; }
    public Color UpSkyColor { get => _upSkyColor; set => _upSkyColor = value; }
    public Color DownSkyColor { get => _downSkyColor; set => _downSkyColor = value; }

    /// <summary>In seconds.</summary>
    public float FadeLength { get => _fadeLength; set => _fadeLength = value; }

    /// <summary>How much things shine inside.</summary>
    public float SpecularFade { get => _specularFade; set => _specularFade = value; }

    /// <summary>Blocks with this in the name of their model are tunnels.</summary>
    public string BlockNameFilter { get => _blockNameFilter; set => _blockNameFilter = value; }

    /// <summary>Levels without a tunnel do without.</summary>
    public static void TrackPostDeformBlocks(Track track, DeformContext context)
    {
        if (TrackTools.EditorMode) return;
        TrackRenderSettingsTrigger? trigger = Scenes.FindComponent<TrackRenderSettingsTrigger>();
        if (trigger == null)
        {
            if (!track.Blocks.Any(static block => block.Model != null)) return;
            if (Resources.Load<SceneObject>(TemplateName) is not { } template) return;
            trigger = Clone(template, track.Transform!.Parent).GetComponent<TrackRenderSettingsTrigger>();
        }
        trigger?.ComputeTunnels(track);
    }

    public void ComputeTunnels(Track track) =>
        _tunnels = [.. track.Blocks.Select(block => block.Model is { } model && model != null && model.Name.Contains(_blockNameFilter, StringComparison.Ordinal))];

    public void EnterZone()
    {
        StartFade(true);
        _enterTunnelEvent?.Invoke(true);
    }

    public void LeaveZone()
    {
        StartFade(false);
        _enterTunnelEvent?.Invoke(false);
    }

    /// <summary>The scene's own colours are read while they show, since its light may have come late, or changed.</summary>
    public void StartFade(bool fadeIn)
    {
        if (fadeIn && !_fadeRenderSettings.Enabled && !TrackPlugin.Proxy.GetRenderSettingsSkyColor(ref _settingsDownSkyColor, ref _settingsUpSkyColor))
        {
            Log.Warning("[TrackRenderSettingsTrigger] There is no render settings in the scene.");
            (_settingsUpSkyColor, _settingsDownSkyColor) = (new Color(0f, 1f, 1f), Color.Black);
        }
        _fadeRenderSettings.Start(_fadeLength, UpdateFade, fadeIn);
    }

    public void UpdateFade(float time, bool fadeIn)
    {
        float inside = fadeIn ? time : 1f - time;
        TrackPlugin.Proxy.SetRenderSettingsSkyColor(Color.Lerp(_settingsDownSkyColor, _downSkyColor, inside),
            Color.Lerp(_settingsUpSkyColor, _upSkyColor, inside), Maths.Lerp(1f, _specularFade, inside));
    }

    protected override void OnFrame()
    {
        if (Camera.Main is not { } camera || Track.Current is not { } track || _tunnels is null) return;
        _location = NearestSpline.GetNearest(track.RoadGraph, camera.Transform.Position, _location);
        bool isInside = IsInside(track.RoadGraph.Arcs[_location.ArcIndex].ParentBlock!, _location.BezierTime);
        if (isInside != _inTunnel)
        {
            if (isInside) EnterZone();
            else LeaveZone();
            _inTunnel = isInside;
        }
        _fadeRenderSettings.Update();
    }

    private bool IsInside(Block block, float time)
    {
        if (!IsTunnel(block)) return false;
        if (block.GetPreviousBlock() is { } previous && !IsTunnel(previous)) return time >= _startOffset;
        return block.GetNextBlock() is not { } next || IsTunnel(next) || time <= _endOffset;
    }

    private bool IsTunnel(Block block) => block.Index < _tunnels!.Length && _tunnels[block.Index];
}
