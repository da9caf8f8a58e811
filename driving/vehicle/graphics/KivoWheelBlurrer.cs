/*
 * Sets a blur value on the wheel materials of one car, derived from its speed. OnEnable collects
 * the wheel renderers and gives the car one of 20 time slices. OnFrame then recomputes the blur in
 * every twentieth frame and passes it to SetBlurred, which writes it to the renderers. A static
 * counter shared by the instances spreads the cars over the frames. UpdateGraphics is registered
 * with the actor, because the collected renderers are outdated once the car is rebuilt.
 */
using Zorvik.Common;
using Zorvik.Graphics;
using Zorvik.Racing.Rendering;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Rendering;

/// <summary>Blurs the spokes of a car's wheels depending on its speed. Only a few cars are updated in each frame.</summary>
public class KivoWheelBlurrer : LegacyGraphicsComponent, IPausable
{
    private const string _shaderName = "Vehicle/Wheel";
    private const int _timeSliceLength = 20;

    private static readonly PropertyId _wheelSpeed = "_WheelSpeed";
    private static int _currentIndex;

    [Authored]
    internal int _startBlurSpeedInKmH = 30;

    [Authored]
    internal int _endBlurSpeedInKmH = 50;

    private readonly PropertyBlock _propertyBlock = new();
    private Renderer[] _wheelRenderers = [];
    private Dynamics? _dynamics;
    private bool _isGamePaused;
    private int _timeSliceIndex;
    private float _shownBlur;

    /// <summary>Maximum speed with sharp spokes.</summary>
    public int StartBlurSpeedInKmH
    {
        get => _startBlurSpeedInKmH;
        set => _startBlurSpeedInKmH = value;
    }

    /// <summary>Minimum speed with fully blurred spokes.</summary>
    public int EndBlurSpeedInKmH
    {
        get => _endBlurSpeedInKmH;
        set => _endBlurSpeedInKmH = value;
    }

    /// <summary>Collects the wheels after the car was rebuilt. They aren't blurred at first.</summary>
    public virtual void UpdateGraphics()
    {
        _wheelRenderers = GetWheelRenderers(SceneObject);
        // No real coefficient is negative, so -1 forces the next write. If 0 were still stored
        // from a standing car, SetBlurred would return early and the new wheels would not receive
        // their value.
        _shownBlur = -1f;
        SetBlurred(0f);
    }

    public static Renderer[] GetWheelRenderers(SceneObject target) =>
        Array.FindAll(target.GetComponentsInChildren<Renderer>(includeInactive: true), static renderer =>
            Array.Exists(renderer.SharedMaterials, static material =>
                material != null && material.Shader.Name.Contains(_shaderName, StringComparison.Ordinal)
            )
        );

    /// <param name="coefficient">From 0 (sharp) to 1 (fully blurred).</param>
    public void SetBlurred(float coefficient)
    {
        // Clamping yields exactly 0 or 1 outside the two speed limits, so a standing or fast car
        // causes no further writes.
        if (coefficient == _shownBlur)
            return;
        _shownBlur = coefficient;
        foreach (Renderer wheel in _wheelRenderers)
        {
            if (wheel == null)
                continue;
            // The block is read first so that other properties set on this renderer survive the
            // write.
            wheel.GetPropertyBlock(_propertyBlock);
            _propertyBlock.SetFloat(_wheelSpeed, coefficient);
            wheel.SetPropertyBlock(_propertyBlock);
        }
    }

    /// <summary>Returns the absolute speed of the car in km/h.</summary>
    public float GetSpeed() => _dynamics is { } car ? MathF.Abs(car.DisplayedLongitudinalVelocity * Constants.MpsToKmph) : 0f;

    public void OnGamePaused() => _isGamePaused = true;

    public void OnGameResumed() => _isGamePaused = false;

    protected override void OnEnable()
    {
        if (!MatchParadigm())
        {
            DisableGraphicsComponent(this);
            return;
        }
        UpdateGraphics();
        this.RegisterToActor(UpdateGraphics);
        _dynamics = GetComponent<Dynamics>();
        // Cars take the slices 0 to 19 in turn, and the 21st shares slice 0 with the first.
        _timeSliceIndex = _currentIndex++ % _timeSliceLength;
    }

    protected override void OnDisable() => this.UnregisterToActor(UpdateGraphics);

    protected override void OnFirstFrame() => PauseManager.Instance.RegisterPausable(this);

    protected override void OnFrame()
    {
        // While the game is paused, the wheels keep their last blur.
        if (_isGamePaused || _dynamics is null || Clock.FrameCount % _timeSliceLength != _timeSliceIndex)
            return;
        // The end speed must be above the start speed. With the limits 30 and 50, 35 km/h gives
        // 0.25, which the smoothing below turns into 0.0625 * 2.5 = 0.156.
        float part = Maths.Clamp01((GetSpeed() - _startBlurSpeedInKmH) / (_endBlurSpeedInKmH - _startBlurSpeedInKmH));
        SetBlurred(part * part * (3f - 2f * part));
    }

    protected override void OnDestroy()
    {
        if (PauseManager.HasInstance)
            PauseManager.Instance.UnregisterPausable(this);
        _wheelRenderers = [];
        _dynamics = null;
    }
}
