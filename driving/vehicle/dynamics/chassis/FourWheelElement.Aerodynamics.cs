namespace Zorvik.Vehicle;

/// <summary>Forces of the air on a car: drag, lateral damping and downforce. They are given in kilograms: 1 is the weight of 1 kg.</summary>
public sealed partial class FourWheelElement
{
    private float _aeroDampingInKg;
    private float _aeroDampingScale = 1f;
    private float _aeroDampingLevel;
    private float _extraAeroDampingScale;
    private float _aeroLateralDampingInKg;
    private float _aeroLateralDampingScale = 1f;
    private float _aeroLateralDampingScaleLevel;
    private float _aeroLoadInKg;
    private float _aeroLoadScale = 1f;
    private float _aeroLoadScaleLevel;
    private float _extraAeroLoadScale;
    private float _aeroGroundLoadInKg;
    private float _aeroGroundLoadScale = 1f;
    private float _aeroGroundLoadScaleLevel;
    private float _draftingEffectCoefficient;

    // These values come from the car's description. Where there is a start and an end value, the car's settings choose a value between them.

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

    /// <summary>Fraction of the downforce on the front axle.</summary>
    internal float _aeroLoadBalance;
    internal AnimationCurve _aeroGroundLoadInKgCurve = new();
    internal float _startAeroGroundLoadScale = 1f;
    internal float _endAeroGroundLoadScale = 1f;

    /// <summary>
    /// Slipstream: the fraction of the drag that the car ahead removes. The first curve depends on the distance to this car, the second on the
    /// lateral offset, both in metres. Their values are multiplied.
    /// </summary>
    internal AnimationCurve _draftingEffectFrontCoefficientCurve = new();
    internal AnimationCurve _draftingEffectLateralCoefficientCurve = new();

    /// <summary>Drag.</summary>
    public float AeroDampingInKg
    {
        get => _aeroDampingInKg;
        set => _aeroDampingInKg = MathF.Max(0f, value);
    }

    public float AeroLateralDampingInKg
    {
        get => _aeroLateralDampingInKg;
        set => _aeroLateralDampingInKg = MathF.Max(0f, value);
    }

    /// <summary>Downforce.</summary>
    public float AeroLoadInKg
    {
        get => _aeroLoadInKg;
        set => _aeroLoadInKg = MathF.Max(0f, value);
    }

    /// <summary>Additional downforce while both axles are on the ground.</summary>
    public float AeroGroundLoadInKg
    {
        get => _aeroGroundLoadInKg;
        set => _aeroGroundLoadInKg = MathF.Max(0f, value);
    }

    /// <summary>Changes of drag and downforce, for example by DRS, as fractions. -1 removes them completely.</summary>
    public float ExtraAeroDampingScale
    {
        get => _extraAeroDampingScale;
        set => _extraAeroDampingScale = MathF.Max(-1f, value);
    }

    public float ExtraAeroLoadScale
    {
        get => _extraAeroLoadScale;
        set => _extraAeroLoadScale = MathF.Max(-1f, value);
    }

    /// <summary>Slipstream: fraction of the drag that the car ahead currently removes.</summary>
    public float DraftingEffectCoefficient
    {
        get => _draftingEffectCoefficient;
        set => _draftingEffectCoefficient = MathF.Max(0f, value);
    }

    // Levels of the car's settings, from 0 to 1.

    public float AeroDampingLevel
    {
        get => _aeroDampingLevel;
        set
        {
            _aeroDampingLevel = Maths.Clamp01(value);
            _aeroDampingScale = GetScale(_aeroDampingLevel, _startAeroDampingScale, _endAeroDampingScale);
        }
    }

    public float AeroLateralDampingScaleLevel
    {
        get => _aeroLateralDampingScaleLevel;
        set
        {
            _aeroLateralDampingScaleLevel = Maths.Clamp01(value);
            _aeroLateralDampingScale = GetScale(_aeroLateralDampingScaleLevel, _startAeroLateralDampingScale, _endAeroLateralDampingScale);
        }
    }

    public float AeroLoadScaleLevel
    {
        get => _aeroLoadScaleLevel;
        set
        {
            _aeroLoadScaleLevel = Maths.Clamp01(value);
            _aeroLoadScale = GetScale(_aeroLoadScaleLevel, _startAeroLoadScale, _endAeroLoadScale);
        }
    }

    public float AeroGroundLoadScaleLevel
    {
        get => _aeroGroundLoadScaleLevel;
        set
        {
            _aeroGroundLoadScaleLevel = Maths.Clamp01(value);
            _aeroGroundLoadScale = GetScale(_aeroGroundLoadScaleLevel, _startAeroGroundLoadScale, _endAeroGroundLoadScale);
        }
    }

    public float GetAeroDampingInKgFromCurve(float absVelocityInKmph) =>
        Utils.Lerp(
            _startAeroDampingInKgCurve.Evaluate(absVelocityInKmph),
            _endAeroDampingInKgCurve.Evaluate(absVelocityInKmph),
            _aeroDampingLevel
        );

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

    /// <summary>Slows the car down by the drag of the air and the ground. Has no effect at low speed.</summary>
    /// <param name="timeStep">In seconds.</param>
    /// <param name="longitudinalVelocity">In m/s, with its sign.</param>
    /// <param name="massToImpulse">Impulse of the weight of 1 kg during the step, in N s.</param>
    /// <param name="extraDampingCoefficient">Additional longitudinal damping by the ground, in N s/m.</param>
    /// <param name="extraLateralDampingCoefficient">Additional lateral damping by the ground, in N s/m.</param>
    public bool TryApplyAeroDampingImpulse(
        float timeStep,
        float longitudinalVelocity,
        float massToImpulse,
        float extraDampingCoefficient,
        float extraLateralDampingCoefficient
    )
    {
        if (_dynamics.IsMovingSlowly)
            return false;
        float speed = MathF.Abs(longitudinalVelocity);
        float momentum = speed * _dynamics.Mass;
        float air = MathF.Min(_aeroDampingInKg * massToImpulse, momentum) * _aeroDampingScale;
        float drag = air * (1f + _extraAeroDampingScale) + MathF.Min(speed * extraDampingCoefficient * timeStep, momentum);
        drag *= 1f - UpdateDraftingEffect();
        // In a simplified simulation, the acceleration comes from tables. They already include the drag of the air, but no slipstream.
        if (!_dynamics.IsSimulationModeNormal)
            drag -= air;

        float lateralVelocity = _dynamics.LateralVelocity;
        float lateralSpeed = MathF.Abs(lateralVelocity);
        float lateralDrag =
            MathF.Min(_aeroLateralDampingInKg * massToImpulse, _dynamics.Mass * lateralSpeed) * _aeroLateralDampingScale
            + MathF.Min(lateralSpeed * extraLateralDampingCoefficient * timeStep, momentum);

        _dynamics.AddImpulse(
            -Maths.Sign(longitudinalVelocity) * drag * _dynamics.ForwardVector
                - Maths.Sign(lateralVelocity) * lateralDrag * _dynamics.RightVector
        );
        return true;
    }

    /// <summary>Presses the axles down. The ground effect only applies while both are on the ground.</summary>
    public void ApplyAeroLoad(float timeStep, float massToImpulse)
    {
        float load = _aeroLoadInKg * _aeroLoadScale;
        if (IsOnGround)
            load += _aeroGroundLoadInKg * _aeroGroundLoadScale;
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
            effect =
                _draftingEffectFrontCoefficientCurve.Evaluate(offset.Z)
                * _draftingEffectLateralCoefficientCurve.Evaluate(MathF.Abs(offset.X));
        }
        DraftingEffectCoefficient = effect;
        return effect;
    }

    private static float GetScale(float level, float start, float end) => Utils.Lerp(start, end, level);
}
