using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Fades the sky's light while the camera is in a tunnel, and restores it afterwards.</summary>
public abstract class TunnelLight : Engine.Component
{
    [Authored]
    internal Color _upSkyColor = new(1f, 0f, 0f);

    [Authored]
    internal Color _downSkyColor = new(0f, 1f, 0f);

    [Authored]
    internal float _fadeLength = 1f;

    [Authored]
    internal float _specularFade;

    [Authored]
    internal string _blockNameFilter = "Tunnel";

    private readonly Fade _fadeRenderSettings = new();
    private Color _settingsUpSkyColor;
    private Color _settingsDownSkyColor;
    private bool _isInside;

    /// <summary>Passes values from 0 to 1 to a function over some seconds of game time. The last value is always 1.</summary>
    public sealed class Fade
    {
        private float _startTime;
        private float _length;
        private bool _fadeIn;
        private Action<float, bool>? _function;

        public bool Enabled { get; private set; }

        public void Start(float length, Action<float, bool> function, bool fadeIn)
        {
            _length = length;
            _function = function;
            _fadeIn = fadeIn;
            _startTime = Clock.GameTime;
            Enabled = true;
        }

        public void Update()
        {
            if (!Enabled)
                return;
            float elapsed = Clock.GameTime - _startTime;
            Enabled = elapsed < _length;
            _function!(Enabled ? elapsed / _length : 1f, _fadeIn);
        }
    }

    public Color UpSkyColor
    {
        get => _upSkyColor;
        set => _upSkyColor = value;
    }

    public Color DownSkyColor
    {
        get => _downSkyColor;
        set => _downSkyColor = value;
    }

    /// <summary>In seconds.</summary>
    public float FadeLength
    {
        get => _fadeLength;
        set => _fadeLength = value;
    }

    /// <summary>The factor for specular highlights inside the tunnel.</summary>
    public float SpecularFade
    {
        get => _specularFade;
        set => _specularFade = value;
    }

    /// <summary>Blocks are tunnels if the name of their model contains this text.</summary>
    public string BlockNameFilter
    {
        get => _blockNameFilter;
        set => _blockNameFilter = value;
    }

    public void EnterZone()
    {
        StartFade(true);
        OnInsideChanged(true);
    }

    public void LeaveZone()
    {
        StartFade(false);
        OnInsideChanged(false);
    }

    /// <summary>
    /// Starts to fade the sky's light when the camera enters or leaves a tunnel. The scene's own colours are stored on entry, unless the previous
    /// tunnel still affects them.
    /// </summary>
    public void StartFade(bool fadeIn)
    {
        bool shows = !_isInside && !_fadeRenderSettings.Enabled;
        if (fadeIn && shows && !TrackPlugin.Proxy.GetRenderSettingsSkyColor(ref _settingsDownSkyColor, ref _settingsUpSkyColor))
        {
            Log.Warning("[TrackRenderSettingsTrigger] There is no render settings in the scene.");
            _settingsUpSkyColor = new Color(0f, 1f, 1f);
            _settingsDownSkyColor = Color.Black;
        }
        TrackPlugin.Proxy.SetMainVehicleReverb(fadeIn ? ReverbPreset.StoneCorridor : ReverbPreset.Off);
        _isInside = fadeIn;
        _fadeRenderSettings.Start(_fadeLength, UpdateFade, fadeIn);
    }

    public void UpdateFade(float time, bool fadeIn)
    {
        float inside = fadeIn ? time : 1f - time;
        TrackPlugin.Proxy.SetRenderSettingsSkyColor(
            Color.Lerp(_settingsDownSkyColor, _downSkyColor, inside),
            Color.Lerp(_settingsUpSkyColor, _upSkyColor, inside),
            Maths.Lerp(1f, _specularFade, inside)
        );
    }

    /// <summary>Called when the camera enters or leaves a tunnel.</summary>
    protected abstract void OnInsideChanged(bool isInside);

    protected void UpdateFade() => _fadeRenderSettings.Update();

    protected bool IsTunnel(SceneObject? model) => model != null && model.Name.Contains(_blockNameFilter, StringComparison.Ordinal);

    /// <summary>Copies the settings of another tunnel.</summary>
    protected void CopyFrom(TunnelLight other)
    {
        _upSkyColor = other._upSkyColor;
        _downSkyColor = other._downSkyColor;
        _specularFade = other._specularFade;
        _fadeLength = other._fadeLength;
        _blockNameFilter = other._blockNameFilter;
    }
}
