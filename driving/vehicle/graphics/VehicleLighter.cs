/*
 * Lights a car's lamps by writing one colour mask to their materials, with a channel for each kind
 * of light. OnFrame derives the wanted state from the brake pedal, the gearbox, the tunnel, the
 * night setting and the forced lights. Switch passes changes on to ActivateLight, which updates
 * the mask and the materials. The state of the lights is kept in _lightFlag, and the lights to be
 * held on are in _forceLightFlag. UpdateGraphics collects the materials in OnEnable and after each
 * rebuild of the car.
 */
using Vehicle;
using Zorvik.Graphics;
using Zorvik.Rendering;
using Zorvik.TrackCommon;
using Zorvik.Vehicle;

namespace Zorvik.Racing.Rendering;

/// <summary>The lamps of a car, as bits.</summary>
[Flags]
public enum LightFlag
{
    Night = 1,
    Brake = 2,

    /// <summary>The reversing lights.</summary>
    Rear = 4,
}

/// <summary>Switches a car's lamps. They don't light the surroundings.</summary>
public sealed class VehicleLighter : GraphicsComponent
{
    /// <summary>
    /// Names are compared as a whole, so a variant of a lamp shader needs its own entry, as the
    /// ghost variant has.
    /// </summary>
    private static readonly string[] _lampShaders =
    [
        GameShaders.VehicleLightGlow,
        GameShaders.VehicleLight,
        GameShaders.VehicleLight + GameShaders.Ghost,
        "Zorvik/PBR/Vehicle/VehicleLight",
    ];

    [Authored]
    internal bool _lightsOnTunnel;

    private readonly List<Material> _lightMaterials = [];
    private IRebuildable? _actor;
    private Dynamics? _dynamics;
    private IRenderSettings? _renderSettings;
    private LightFlag _lightFlag;
    private LightFlag _forceLightFlag;
    /// <summary>
    /// Kept between calls because the materials receive all channels together. Braking at night
    /// gives red 1, green 1 and blue 0.
    /// </summary>
    private Color _lightMask = Color.Black;
    /// <summary>
    /// The last report from the track. It is stored even if LightsOnTunnel is off, so switching
    /// that option on inside a tunnel takes effect in the next frame.
    /// </summary>
    private bool _isInTunnel;

    public static class Uniforms
    {
        /// <summary>Red for the brake lights, green for the night lights, blue for the reversing lights.</summary>
        public static readonly PropertyId LightMaskProperty = "_lightMask";
    }

    /// <summary>Whether the night lights are switched on in tunnels.</summary>
    public bool LightsOnTunnel
    {
        get => _lightsOnTunnel;
        set => _lightsOnTunnel = value;
    }

    /// <summary>Whether the camera is in a tunnel and the lights react to tunnels.</summary>
    public bool IsInTunnel => _isInTunnel && _lightsOnTunnel;

    public bool IsNightLightOn
    {
        get => Has(_lightFlag, LightFlag.Night);
        set => SetFlag(ref _lightFlag, LightFlag.Night, value);
    }

    public bool IsBrakeLightOn
    {
        get => Has(_lightFlag, LightFlag.Brake);
        set => SetFlag(ref _lightFlag, LightFlag.Brake, value);
    }

    public bool IsRearLightOn
    {
        get => Has(_lightFlag, LightFlag.Rear);
        set
        {
            SetFlag(ref _lightFlag, LightFlag.Rear, value);
            ActivateLight(value, LightFlag.Rear);
        }
    }

    // These properties keep a light on, regardless of what the car does.
    public bool IsRearLightForce
    {
        // The setter just stores the bit, and the next OnFrame applies it.
        get => Has(_forceLightFlag, LightFlag.Rear);
        set => SetFlag(ref _forceLightFlag, LightFlag.Rear, value);
    }

    public bool IsNightLightForce
    {
        get => Has(_forceLightFlag, LightFlag.Night);
        set
        {
            SetFlag(ref _forceLightFlag, LightFlag.Night, value);
            ActivateLight(value, LightFlag.Night);
        }
    }

    public bool IsBrakeLightForce
    {
        get => Has(_forceLightFlag, LightFlag.Brake);
        set
        {
            SetFlag(ref _forceLightFlag, LightFlag.Brake, value);
            ActivateLight(value, LightFlag.Brake);
        }
    }

    public override GraphicParadigm GetParadigm() => GraphicParadigm.All;

    /// <summary>
    /// Expects a single flag: any value other than exactly Brake or Night, even a combination of
    /// flags, changes the blue channel. It leaves _lightFlag as it is.
    /// </summary>
    public void ActivateLight(bool activate, LightFlag lightFlag)
    {
        float shine = activate ? 1f : 0f;
        if (lightFlag == LightFlag.Brake)
            _lightMask.R = shine;
        else if (lightFlag == LightFlag.Night)
            _lightMask.G = shine;
        else
            _lightMask.B = shine;
        foreach (Material material in _lightMaterials)
            material.SetColor(Uniforms.LightMaskProperty, _lightMask);
    }

    /// <summary>Finds the car's lamps. Called again when the car is rebuilt.</summary>
    public void UpdateGraphics()
    {
        // Drops the materials collected before the rebuild, which would otherwise still be written
        // to.
        _lightMaterials.Clear();
        foreach (Renderer renderer in GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            // The test reads SharedMaterials because reading Materials would give renderers
            // without lamps separate materials too.
            if (!Array.Exists(renderer.SharedMaterials, IsLamp))
                continue;
            // Use separate materials, otherwise the lamps of all cars would be switched together.
            foreach (Material? material in renderer.Materials)
                if (IsLamp(material) && !_lightMaterials.Contains(material!))
                    _lightMaterials.Add(material!);
        }
        // The materials just found don't know the current state, and Switch would not tell them,
        // since it reacts to changes alone.
        ActivateLight(IsBrakeLightOn, LightFlag.Brake);
        ActivateLight(IsRearLightOn, LightFlag.Rear);
        ActivateLight(IsNightLightOn, LightFlag.Night);
    }

    protected override void OnEnable()
    {
        if (!MatchParadigm())
        {
            DisableGraphicsComponent(this);
            return;
        }
        UpdateGraphics();
        _actor = GetComponentInParent<IRebuildable>();
        if (_actor != null)
            _actor.UpdateGraphics += UpdateGraphics;
    }

    protected override void OnFirstFrame()
    {
        _dynamics = GetComponent<Dynamics>();
        // Stays subscribed until OnDestroy, so a disabled component still learns when a tunnel is
        // entered or left.
        CurrentTrack.EnterTunnelEvent += OnEnterTunnel;
    }

    protected override void OnFrame()
    {
        // Looked up again in every frame until there are settings.
        if (_renderSettings == null)
            _renderSettings = IRenderSettings.CurrentRenderSettings;
        if (_dynamics is { IsInstantiated: true })
        {
            bool isInReverse = _dynamics.GearBox.IsAtReverseState;
            // In reverse, the brake pedal doesn't light the brake lights, and the reversing lights
            // are on instead. Forced brake lights ignore the gear.
            Switch(LightFlag.Brake, IsBrakeLightForce || (_dynamics.BrakingControl.IsPedalPressed && !isInReverse));
            Switch(LightFlag.Rear, IsRearLightForce || isInReverse);
        }
        else
        {
            // Without usable dynamics, these two lights depend on the forced state alone.
            Switch(LightFlag.Rear, IsRearLightForce);
            Switch(LightFlag.Brake, IsBrakeLightForce);
        }
        // A forced light or a tunnel takes precedence over the time of day. If neither applies and
        // there are no settings yet, the night lights keep their state.
        if (IsNightLightForce || IsInTunnel)
            Switch(LightFlag.Night, true);
        else if (_renderSettings != null)
            Switch(LightFlag.Night, _renderSettings.OnNight);
    }

    protected override void OnDisable()
    {
        if (_actor != null)
            _actor.UpdateGraphics -= UpdateGraphics;
    }

    protected override void OnDestroy()
    {
        CurrentTrack.EnterTunnelEvent -= OnEnterTunnel;
        _lightMaterials.Clear();
        _renderSettings = null;
        _dynamics = null;
        _actor = null;
    }

    private static bool IsLamp(Material? material) => material != null && Array.IndexOf(_lampShaders, material.Shader.Name) >= 0;

    private static bool Has(LightFlag flags, LightFlag flag) => (flags & flag) != 0;

    /// <summary>
    /// Other bits are preserved: clearing Brake (2) in Night and Brake (3) leaves Night (1).
    /// </summary>
    private static void SetFlag(ref LightFlag flags, LightFlag flag, bool isOn) => flags = isOn ? flags | flag : flags & ~flag;

    private void OnEnterTunnel(bool entering) => _isInTunnel = entering;

    private void Switch(LightFlag flag, bool isOn)
    {
        // OnFrame repeats its requests in every frame, and without this test each of them would
        // write to all lamp materials.
        if (Has(_lightFlag, flag) == isOn)
            return;
        SetFlag(ref _lightFlag, flag, isOn);
        ActivateLight(isOn, flag);
    }
}
