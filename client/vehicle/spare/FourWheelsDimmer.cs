/*
 * Writes a shadow value into the wheel materials according to the direction of the sun relative to
 * the car. UpdateGraphics collects the materials of each wheel, and OnFrame looks for the sun
 * until there is one. A routine started in OnFirstFrame computes one value for each side, then
 * writes to one wheel per frame, so a full round takes five frames.
 */
using System.Collections;
using Zorvik.Common;
using Zorvik.Graphics;
using Zorvik.Rendering;
using Zorvik.Vehicle;

namespace Zorvik.Racing.Rendering;

/// <summary>Darkens the wheels on the side of a car that faces the sun. Updates one wheel per frame.</summary>
public sealed class FourWheelsDimmer : LegacyGraphicsComponent
{
    private static readonly PropertyId _selfShadow = "_selfShadow";

    /// <summary>Lateral part of the light's direction at which the wheels are darkest, from 0 to 1.</summary>
    [Authored]
    internal float _transitionBound = 0.2f;

    /// <summary>
    /// Indexed by the number of the FourWheel value.
    /// </summary>
    private readonly List<Material>[] _wheels =
    [
        [],
        [],
        [],
        [],
    ];
    private RoutineEx? _updateRoutine;
    private Light? _light;

    public float TransitionBound
    {
        get => _transitionBound;
        set => _transitionBound = value;
    }

    /// <summary>Direction of the light. Straight down without a sun.</summary>
    public Vector3 LightForward => _light != null ? _light.Transform.Forward : Vector3.Down;

    /// <summary>Finds the wheels after the car was rebuilt.</summary>
    public void UpdateGraphics()
    {
        for (int i = 0; i < _wheels.Length; i++)
        {
            // Emptied first, so that materials of replaced parts are no longer written to. A wheel
            // that isn't found keeps an empty list. Renderers often share a material, so each is
            // listed once per wheel.
            _wheels[i].Clear();
            foreach (Renderer renderer in Transform.FindWheel((FourWheel)i)?.GetComponentsInChildren<Renderer>(includeInactive: true) ?? [])
                if (renderer.SharedMaterial is { } look && look.HasProperty(_selfShadow) && !_wheels[i].Contains(look))
                    _wheels[i].Add(look);
        }
    }

    /// <summary>Returns how far the light points to the car's right and left, from 0 to 1.</summary>
    public void GetDeformation(out float eastCoefficient, out float westCoefficient)
    {
        // In the car's own space X is its lateral axis, so the result turns with the car.
        Vector3 light = Transform.InverseTransformDirection(LightForward);
        // Without the height only the heading counts: a light of (0.6, -0.8, 0) becomes (1, 0, 0),
        // which gives 1 for east and 0 for west.
        light = (light with { Y = 0f }).Normalized;
        eastCoefficient = MathF.Max(0f, light.X);
        westCoefficient = MathF.Max(0f, -light.X);
    }

    protected override void OnEnable()
    {
        if (!MatchParadigm())
        {
            DisableGraphicsComponent(this);
            return;
        }
        this.RegisterToActor(UpdateGraphics);
    }

    protected override void OnDisable() => this.UnregisterToActor(UpdateGraphics);

    protected override void OnFirstFrame()
    {
        UpdateGraphics();
        // The routine belongs to the manager and goes on while this component is disabled, which
        // is why it checks the state in each round. Only OnDestroy stops it.
        _updateRoutine ??= RoutineManager.Start(UpdateWheels());
    }

    protected override void OnFrame()
    {
        if (_light == null)
            _light = (IRenderSettings.CurrentRenderSettings as RenderSettings)?.SunLight;
    }

    protected override void OnDestroy() => RoutineManager.Stop(_updateRoutine);

    private IEnumerator UpdateWheels()
    {
        while (true)
        {
            if (IsActiveAndEnabled)
            {
                GetDeformation(out float east, out float west);
                east = Smooth(east);
                west = Smooth(west);
                yield return null;
                // Light that points to the left comes from the right, so the right wheels take the
                // west value.
                Dim(FourWheel.FrontRight, west);
                yield return null;
                Dim(FourWheel.RearRight, west);
                yield return null;
                Dim(FourWheel.FrontLeft, east);
                yield return null;
                Dim(FourWheel.RearLeft, east);
            }
            yield return null;
        }
    }

    /// <summary>
    /// Rises from 0 to 1 and stays there from the bound on. With a bound of 0.2, a coefficient of
    /// 0.1 lies halfway and 0.5 counts like 0.2. The bound is a divisor and must be above 0.
    /// </summary>
    private float Smooth(float coefficient) =>
        Easing.EaseInOut(Maths.SmoothStep(0f, 1f, Maths.Clamp(coefficient, 0f, _transitionBound) / _transitionBound), EasingType.Cubic);

    private void Dim(FourWheel wheel, float selfShadow)
    {
        foreach (Material look in _wheels[(int)wheel])
            if (look.GetFloat(_selfShadow) != selfShadow)
                look.SetFloat(_selfShadow, selfShadow);
    }
}
