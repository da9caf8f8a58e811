namespace Zorvik.Vehicle;

/// <summary>
/// What the air does to a car: it holds it back, keeps it straight and presses it down. Amounts are in kilograms: as much as such a mass
/// weighs. They come from curves over the speed in km/h.
/// </summary>
public sealed partial class FourWheelElement
{
    private float _aeroDampingInKg, _aeroDampingScale = 1f, _aeroDampingLevel, _extraAeroDampingScale;
    private float _aeroLateralDampingInKg, _aeroLateralDampingScale = 1f, _aeroLateralDampingScaleLevel;
    private float _aeroLoadInKg, _aeroLoadScale = 1f, _aeroLoadScaleLevel, _extraAeroLoadScale;
    private float _aeroGroundLoadInKg, _aeroGroundLoadScale = 1f, _aeroGroundLoadScaleLevel;
    private float _draftingEffectCoefficient;

    // The description sets these. Scales, and the curve of the drag, go from start to end with the car's tuning.

    internal AnimationCurve _startAeroDampingInKgCurve = new();
    internal AnimationCurve _endAeroDampingInKgCurve = new();
    internal float _startAeroDampingScale = 1f;
    internal float _endAeroDampingScale = 1f;
    internal AnimationCurve _aeroLateralDampingInKgCurve = new();
    internal float _startAeroLateralDampingScale = 1f;
    internal float _endAeroLateralDampingScale = 1f;
    internal AnimationCurve _aeroLoadInKgCurve = new();
    internal float _startAeroLoadScale = 1f;
    internal float _endAeroLoadScale = 1f;

    /// <summary>The share of the load on the front axle.</summary>
    internal float _aeroLoadBalance;
    internal AnimationCurve _aeroGroundLoadInKgCurve = new();
    internal float _startAeroGroundLoadScale = 1f;
    internal float _endAeroGroundLoadScale = 1f;

    /// <summary>Slipstream: how much of the drag the car ahead takes, over the distance to it and over how far beside it the car drives, in metres.</summary>
    internal AnimationCurve _draftingEffectFrontCoefficientCurve = new();
    internal AnimationCurve _draftingEffectLateralCoefficientCurve = new();

    /// <summary>Drag.</summary>
    public float AeroDampingInKg { get => _aeroDampingInKg; set => _aeroDampingInKg = MathF.Max(0f, value); }
    public float AeroLateralDampingInKg { get => _aeroLateralDampingInKg; set => _aeroLateralDampingInKg = MathF.Max(0f, value); }

    /// <summary>Downforce.</summary>
    public float AeroLoadInKg { get => _aeroLoadInKg; set => _aeroLoadInKg = MathF.Max(0f, value); }

    /// <summary>More downforce while the car is close to the ground.</summary>
    public float AeroGroundLoadInKg { get => _aeroGroundLoadInKg; set => _aeroGroundLoadInKg = MathF.Max(0f, value); }

    /// <summary>What race rules add to drag and downforce, as a share; -1 takes all away.</summary>
    public float ExtraAeroDampingScale { get => _extraAeroDampingScale; set => _extraAeroDampingScale = MathF.Max(-1f, value); }
    public float ExtraAeroLoadScale { get => _extraAeroLoadScale; set => _extraAeroLoadScale = MathF.Max(-1f, value); }

    /// <summary>Slipstream: the share of the drag that the car ahead takes now.</summary>
    public float DraftingEffectCoefficient { get => _draftingEffectCoefficient; set => _draftingEffectCoefficient = MathF.Max(0f, value); }

    // Tuning levels between 0 and 1.

    public float AeroDampingLevel
    {
        get => _aeroDampingLevel;
        set => _aeroDampingScale = GetScale(_aeroDampingLevel = Maths.Clamp01(value), _startAeroDampingScale, _endAeroDampingScale);
    }

    public float AeroLateralDampingScaleLevel
    {
        get => _aeroLateralDampingScaleLevel;
        set => _aeroLateralDampingScale =
            GetScale(_aeroLateralDampingScaleLevel = Maths.Clamp01(value), _startAeroLateralDampingScale, _endAeroLateralDampingScale);
    }

    public float AeroLoadScaleLevel
    {
        get => _aeroLoadScaleLevel;
        set => _aeroLoadScale = GetScale(_aeroLoadScaleLevel = Maths.Clamp01(value), _startAeroLoadScale, _endAeroLoadScale);
    }

    public float AeroGroundLoadScaleLevel
    {
        get => _aeroGroundLoadScaleLevel;
        set => _aeroGroundLoadScale =
            GetScale(_aeroGroundLoadScaleLevel = Maths.Clamp01(value), _startAeroGroundLoadScale, _endAeroGroundLoadScale);
    }

    public float GetAeroDampingInKgFromCurve(float absVelocityInKmph) => Utils.Lerp(
        _startAeroDampingInKgCurve.Evaluate(absVelocityInKmph), _endAeroDampingInKgCurve.Evaluate(absVelocityInKmph), _aeroDampingLevel);

    public float GetAeroLateralDampingInKgFromCurve(float absVelocityInKmph) => _aeroLateralDampingInKgCurve.Evaluate(absVelocityInKmph);
    public float GetAeroLoadInKgFromCurve(float absVelocityInKmph) => _aeroLoadInKgCurve.Evaluate(absVelocityInKmph);
    public float GetAeroGroundLoadInKgFromCurve(float absVelocityInKmph) => _aeroGroundLoadInKgCurve.Evaluate(absVelocityInKmph);

    public float ComputeAeroLoadInKg(float velocityInKmph) =>
        _aeroLoadScale * GetAeroLoadInKgFromCurve(velocityInKmph) + _aeroGroundLoadScale * GetAeroGroundLoadInKgFromCurve(velocityInKmph);

    public void SetAeroFromCurves(float absVelocityInKmph)
    {
        AeroDampingInKg = GetAeroDampingInKgFromCurve(absVelocityInKmph);
        AeroLateralDampingInKg = GetAeroLateralDampingInKgFromCurve(absVelocityInKmph);
        AeroLoadInKg = GetAeroLoadInKgFromCurve(absVelocityInKmph);
        AeroGroundLoadInKg = GetAeroGroundLoadInKgFromCurve(absVelocityInKmph);
    }

    /// <summary>Holds the car back, but never pushes it round. False for a slow car, which is left alone.</summary>
    /// <param name="timeStep">In seconds.</param>
    /// <param name="longitudinalVelocity">In m/s, with its sign.</param>
    /// <param name="massToImpulse">What one kilogram weighs during the step.</param>
    /// <param name="extraDampingCoefficient">What the ground adds, in N s/m; likewise the next.</param>
    /// <param name="extraLateralDampingCoefficient">Sideways.</param>
    public bool TryApplyAeroDampingImpulse(float timeStep, float longitudinalVelocity, float massToImpulse, float extraDampingCoefficient,
        float extraLateralDampingCoefficient)
    {
        if (_dynamics.IsMovingSlowly) return false;
        float speed = MathF.Abs(longitudinalVelocity), momentum = speed * _dynamics.Mass;
        float air = MathF.Min(_aeroDampingInKg * massToImpulse, momentum) * _aeroDampingScale;
        float drag = air * (1f + _extraAeroDampingScale) + MathF.Min(speed * extraDampingCoefficient * timeStep, momentum);
        drag *= 1f - UpdateDraftingEffect();
        // A car that is simulated simply gathers speed by tables, which know its drag but no slipstream.
        if (!_dynamics.IsSimulationModeNormal) drag -= air;

        float lateralVelocity = _dynamics.LateralVelocity, lateralSpeed = MathF.Abs(lateralVelocity);
        float lateralDrag = MathF.Min(_aeroLateralDampingInKg * massToImpulse, _dynamics.Mass * lateralSpeed) * _aeroLateralDampingScale
            + MathF.Min(lateralSpeed * extraLateralDampingCoefficient * timeStep, momentum);

        _dynamics.AddImpulse(-Maths.Sign(longitudinalVelocity) * drag * _dynamics.ForwardVector
            - Maths.Sign(lateralVelocity) * lateralDrag * _dynamics.RightVector);
        return true;
    }

    /// <summary>Presses the axles down. The ground helps only while both are on it.</summary>
    public void ApplyAeroLoad(float timeStep, float massToImpulse)
    {
        float load = _aeroLoadInKg * _aeroLoadScale;
        if (IsOnGround) load += _aeroGroundLoadInKg * _aeroGroundLoadScale;
        load *= (1f + _extraAeroLoadScale) * massToImpulse;
        FrontAxle.AeroLoadImpulse = _aeroLoadBalance * load;
        RearAxle.AeroLoadImpulse = (1f - _aeroLoadBalance) * load;
    }

    private float UpdateDraftingEffect()
    {
        float effect = 0f;
        if (!_dynamics.HasDataExtracted && _dynamics.Analyzer.FrontOpponentRaceData is { IsValid: true } opponent)
        {
            Vector3 offset = opponent.LocalOffset;
            effect = _draftingEffectFrontCoefficientCurve.Evaluate(offset.Z)
                * _draftingEffectLateralCoefficientCurve.Evaluate(MathF.Abs(offset.X));
        }
        DraftingEffectCoefficient = effect;
        return effect;
    }

    private static float GetScale(float level, float start, float end) => Utils.Lerp(start, end, level);
}
