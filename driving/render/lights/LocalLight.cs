/*
 * Holds the values of a point or spot lamp and writes them to the global shader properties. The
 * lamp registers with LocalLightManager and measures its squared distance to the main camera in
 * each frame. The manager sorts its lamps by that distance and calls _SendToGPU on the first one.
 * The setters keep the widths of the soft edges within the range and the angle, which the
 * calculations in _SendToGPU build on.
 */
namespace Zorvik.Graphics;

/// <summary>A lamp that lights the scenery. Only the lamp nearest to the main camera is active.</summary>
public sealed class LocalLight : Component
{
    /// <summary>
    /// Keeps the soft edge above zero, so that the inner cone is narrower than the outer one.
    /// </summary>
    private const float MinFallOff = 0.001f;

    [Authored]
    internal LightType _type = LightType.Point;

    /// <summary>
    /// Stored in linear space, as the shaders get it; the Color property converts from and to gamma
    /// space.
    /// </summary>
    [Authored]
    internal Color _linearColor = Color.White;

    [Authored]
    internal float _intensity = 1f;

    [Authored]
    internal float _waxiness;

    [Authored]
    internal float _range = 10f;

    [Authored]
    internal float _quadraticFallOff = 2f;

    [Authored]
    internal float _angle = 90f;

    [Authored]
    internal float _angleFallOff = 5f;

    private LocalLightManager? _manager;
    private bool _registeredToManager;

    public LightType LightType
    {
        get => _type;
        set
        {
            // Another type is logged and the old one stays.
            if (value is LightType.Spot or LightType.Point)
                _type = value;
            else
                Logger.LogError(nameof(LocalLight), "Only Point or Spot are available.", this);
        }
    }

    public Color Color
    {
        get => ColorHelper.LinearToGamma(_linearColor);
        set => _linearColor = ColorHelper.GammaToLinear(value);
    }

    public float Intensity
    {
        get => _intensity;
        set => _intensity = value;
    }

    /// <summary>How much light passes through translucent surfaces, from 0 to 1. No shader uses it.</summary>
    public float Waxiness
    {
        get => _waxiness;
        set => _waxiness = value;
    }

    /// <summary>In metres.</summary>
    public float Range
    {
        get => _range;
        set
        {
            _range = value;
            // Assigned again to clamp it to the new range: with a fall-off of 2, a range of 1.5
            // lowers it to 1.5. A larger range later doesn't bring the 2 back.
            QuadraticFallOff = _quadraticFallOff;
        }
    }

    /// <summary>The distance in metres over which the light fades before its range ends.</summary>
    public float QuadraticFallOff
    {
        get => _quadraticFallOff;
        set => _quadraticFallOff = Maths.Clamp(value, 0f, _range);
    }

    /// <summary>The full angle of the cone, in degrees.</summary>
    public float Angle
    {
        get => _angle;
        set
        {
            _angle = value;
            // Clamps the soft edge to the new angle in the same way.
            AngleFallOff = _angleFallOff;
        }
    }

    /// <summary>The soft edge of the cone, in degrees.</summary>
    public float AngleFallOff
    {
        get => _angleFallOff;
        set => _angleFallOff = Maths.Clamp(value, MinFallOff, _angle);
    }

    /// <summary>
    /// The initial value sorts a lamp that hasn't been measured yet behind the measured ones.
    /// </summary>
    public float SqrDistanceToMainCamera { get; set; } = float.MaxValue;

    /// <summary>Sets this light for all shaders.</summary>
    public void _SendToGPU()
    {
        if (_manager == null)
        {
            Logger.LogError(nameof(LocalLight), "Cannot send light to GPU as there is no local light manager.", this);
            return;
        }
        PropertyBlock globals = Shader.Globals;
        // The distance at which fading starts. A range of 10 and a fall-off of 2 give 8, so the
        // vector ends with the squares 100 and 64. Its first two values are the cosines of the
        // half angles: 90 and 5 degrees give cos 45 = 0.707 at the outer edge and cos 42.5 = 0.737
        // at the inner one.
        float bright = _range - _quadraticFallOff;
        globals.SetVector(
            _manager.LocalLightFallOff0PropertyID,
            new Vector4(
                MathF.Cos(_angle * 0.5f * Maths.ToRadians),
                MathF.Cos((_angle - _angleFallOff) * 0.5f * Maths.ToRadians),
                _range * _range,
                bright * bright
            )
        );
        // Intensity scales the three colour channels only; alpha carries the waxiness unchanged.
        globals.SetColor(
            _manager.LocalLightColorPropertyID,
            new Color(_linearColor.R * _intensity, _linearColor.G * _intensity, _linearColor.B * _intensity, _waxiness)
        );
        // Negated, so it points from the lit scene back towards the lamp.
        globals.SetVector(_manager.LocalLightDirectionPropertyID, -Transform.Forward);
        globals.SetVector(_manager.LocalLightPositionPropertyID, Transform.Position);
    }

    protected override void OnEnable() => Register();

    /// <summary>
    /// A second attempt, in case the manager didn't exist yet in OnEnable. Register does nothing if
    /// the first one succeeded.
    /// </summary>
    protected override void OnFirstFrame() => Register();

    protected override void OnFrame() =>
        SqrDistanceToMainCamera =
            GraphicsManager.TryGetInstance?.GetMainCamera() is { } camera && camera != null
                ? (camera.Transform.Position - Transform.Position).SquareLength
                : float.MaxValue;

    protected override void OnDisable()
    {
        if (_manager != null && _registeredToManager)
            _manager.Unregister(this);
        // Cleared even if the manager is gone, so that the next OnEnable registers again.
        _registeredToManager = false;
    }

    protected override void OnDestroy() => _manager = null;

    private void Register()
    {
        if (_manager == null)
            _manager = LocalLightManager.TryGetInstance;
        if (_registeredToManager || _manager == null)
            return;
        _manager.Register(this);
        _registeredToManager = true;
    }
}
