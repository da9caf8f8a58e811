/*
 * Turns the gearbox settings into ratios and carries velocities and inertias between the clutch
 * side (input) and the wheel side (output). Assigning RatioLevel interpolates the ratios and marks
 * the settings as outdated; UpdateDataRec then rebuilds the combined ratios, the inertias at both
 * shaft anchors and the speeds at the red line. The velocity methods use these combined ratios in
 * each step, so they depend on that update. A ratio of 0 stands for neutral, in which neither side
 * drives the other.
 */
namespace Zorvik.Vehicle;

/// <summary>The gears, their settings, and the inertias and velocities that pass through them.</summary>
public sealed partial class GearBox
{
    /// <summary>
    /// Includes the final drive, which is stored in the same arrays as the gears and is therefore
    /// interpolated by RatioLevel as well.
    /// </summary>
    private const int RatioCount = (int)GearBoxRatio.Count;

    private readonly float[] _ratioArray = new float[RatioCount];
    /// <summary>
    /// Holds 0 for a ratio of 0, so products with it vanish in neutral instead of becoming
    /// infinite.
    /// </summary>
    private readonly float[] _invRatioArray = new float[RatioCount];

    /// <summary>The vehicle's speed in each gear with the engine at its red line, in m/s.</summary>
    private readonly float[] _longitudinalVelocityAtRedLineArray = new float[RatioCount];

    private float[] _startRatioArray = new float[RatioCount];
    private float[] _endRatioArray = new float[RatioCount];
    private float[] _gearInertiaArray = new float[(int)GearBoxGear.Count];
    private readonly float[] _globalRatioArray = new float[(int)GearBoxGlobalRatio.Count];
    private float _efficiency = 1f;
    private float _efficiencyLevel;
    private float _ratioLevel;
    private float _shiftingLevel;
    private float _shiftTimeDown;
    private float _shiftTimeUp;
    private GearBoxRatio _minRatioId = GearBoxRatio.Reverse;
    private GearBoxRatio _maxRatioId = GearBoxRatio.Eighth;

    // Values at the lowest and the highest level of the settings. Times are in seconds.
    internal float _startEfficiency = 1f;
    internal float _endEfficiency = 1f;
    internal float _startShiftTimeDown = 1f;
    internal float _endShiftTimeDown = 1f;
    internal float _startShiftTimeUp = 1f;
    internal float _endShiftTimeUp = 1f;

    /// <summary>The lowest and the highest gear of this gearbox.</summary>
    public GearBoxRatio MinRatioId
    {
        get => _minRatioId;
        internal set => _minRatioId = value;
    }

    public GearBoxRatio MaxRatioId
    {
        get => _maxRatioId;
        internal set => _maxRatioId = value;
    }

    public float Ratio => GetRatio(_ratioId);
    public float InvRatio => GetInvRatio(_ratioId);
    public float SquareRatio => GetSquareRatio(_ratioId);
    public float InvSquareRatio => GetInvSquareRatio(_ratioId);
    /// <summary>
    /// Stops at 0, so that the result remains a valid array index in the lowest position.
    /// </summary>
    public GearBoxRatio DownRatioId => (GearBoxRatio)Math.Max(0, (int)_ratioId - 1);
    public float DownRatio => GetRatio(DownRatioId);
    public float FinalRatio => GetRatio(GearBoxRatio.Final);
    public float InvFinalRatio => GetInvRatio(GearBoxRatio.Final);
    public float SquareFinalRatio => GetSquareRatio(GearBoxRatio.Final);
    public float InvSquareFinalRatio => GetInvSquareRatio(GearBoxRatio.Final);

    /// <summary>Returns the combined ratio of the current gear and the final drive.</summary>
    public float GetGlobalRatio(GearBoxGlobalRatio ratio) => _globalRatioArray[(int)ratio];

    public float InputOutputRatio => GetGlobalRatio(GearBoxGlobalRatio.InputOutput);
    public float OutputInputRatio => GetGlobalRatio(GearBoxGlobalRatio.OutputInput);

    /// <summary>Inertia of the input side's gear with everything connected to it, in kg m².</summary>
    public float InputInertia => GetGearInertia(GearBoxGear.Input) + OtherInputShaftAnchor.Inertia;
    public float OutputInertia => GetGearInertia(GearBoxGear.Output) + OtherOutputShaftAnchor.Inertia;

    /// <summary>
    /// Needs no update of the shafts, because the engine asks GetEfficiency each time it computes
    /// its full-throttle torque.
    /// </summary>
    public float EfficiencyLevel
    {
        get => _efficiencyLevel;
        set
        {
            _efficiencyLevel = Maths.Clamp01(value);
            _efficiency = Utils.Lerp(_startEfficiency, _endEfficiency, _efficiencyLevel);
        }
    }

    /// <summary>Level of the gear ratios, from 0 to 1. The shafts are updated when the clutch or the gear changes next.</summary>
    public float RatioLevel
    {
        get => _ratioLevel;
        set
        {
            _ratioLevel = Maths.Clamp01(value);
            // Runs even if the level is the same as before, so assigning it again applies ranges
            // changed by SetRatioRange.
            for (int i = 0; i < RatioCount; i++)
                SetRatio((GearBoxRatio)i, Utils.Lerp(_startRatioArray[i], _endRatioArray[i], _ratioLevel));
        }
    }

    public float ShiftingLevel
    {
        get => _shiftingLevel;
        set
        {
            _shiftingLevel = Maths.Clamp01(value);
            _shiftTimeDown = Utils.Lerp(_startShiftTimeDown, _endShiftTimeDown, _shiftingLevel);
            _shiftTimeUp = Utils.Lerp(_startShiftTimeUp, _endShiftTimeUp, _shiftingLevel);
        }
    }

    public float GetRatio(GearBoxRatio ratioId) => _ratioArray[(int)ratioId];

    /// <summary>Returns the inverse of a gear's ratio, or 0 if the ratio is 0.</summary>
    public float GetInvRatio(GearBoxRatio ratioId) => _invRatioArray[(int)ratioId];

    public float GetSquareRatio(GearBoxRatio ratioId) => GetRatio(ratioId).Square();

    public float GetInvSquareRatio(GearBoxRatio ratioId) => GetInvRatio(ratioId).Square();

    public float GetStartRatio(GearBoxRatio ratioId) => _startRatioArray[(int)ratioId];

    public float GetEndRatio(GearBoxRatio ratioId) => _endRatioArray[(int)ratioId];

    public float GetGearInertia(GearBoxGear gear) => _gearInertiaArray[(int)gear];

    internal void SetGearInertia(GearBoxGear gear, float inertia) => _gearInertiaArray[(int)gear] = inertia;

    /// <summary>Sets a gear's ratios at the lowest and the highest level of the settings.</summary>
    internal void SetRatioRange(GearBoxRatio ratioId, float startRatio, float endRatio)
    {
        // The ratio in use stays as it is until RatioLevel is assigned.
        _startRatioArray[(int)ratioId] = startRatio;
        _endRatioArray[(int)ratioId] = endRatio;
    }

    /// <summary>Returns the fraction of the engine's torque that is transmitted. 1 in neutral and with a disengaged clutch.</summary>
    public float GetEfficiency() => _clutch.IsDisengaged || Ratio == 0f ? 1f : _efficiency;

    public float LongitudinalVelocityAtRedLine => GetLongitudinalVelocityAtRedLine(_ratioId);

    public float GetLongitudinalVelocityAtRedLine(GearBoxRatio ratioId) => _longitudinalVelocityAtRedLineArray[(int)ratioId];

    /// <summary>
    /// The value lasts until UpdateData next recomputes the whole array.
    /// </summary>
    public void SetLongitudinalVelocityAtRedLine(GearBoxRatio ratioId, float longitudinalVelocity) =>
        _longitudinalVelocityAtRedLineArray[(int)ratioId] = longitudinalVelocity;

    /// <summary>Returns the lowest gear that can reach this speed, or the highest gear if none can.</summary>
    public GearBoxRatio GetRatioIdFromVelocity(float longitudinalVelocity)
    {
        GearBoxRatio ratioId = GearBoxRatio.Reverse;
        // Relies on the speeds rising in the order of the gears. If consecutive gears reach 15, 30
        // and 45 m/s, a speed of 20 passes the first and stops at the second; exactly 30 also
        // stays in the second. Until the array is filled its entries are 0, and any positive speed
        // leads to the highest gear.
        while (ratioId < _maxRatioId && GetLongitudinalVelocityAtRedLine(ratioId) < longitudinalVelocity)
            ratioId++;
        return ratioId;
    }

    public bool TryUpdateRatioIdFromVelocity() => TryApplyRatioId(GetRatioIdFromVelocity(_dynamics.LongitudinalVelocity));

    public void SetDynamicSettings(DynamicSettings settings)
    {
        EfficiencyLevel = settings[DynamicSettingsLevelType.GearBoxEfficiency];
        RatioLevel = settings[DynamicSettingsLevelType.GearBoxRatio];
        ShiftingLevel = settings[DynamicSettingsLevelType.GearBoxShifting];
    }

    public void UpdateLevelingDataRange(LevelingDataRange levelingDataRange)
    {
        levelingDataRange.StartGearBoxEfficiency = _startEfficiency;
        levelingDataRange.EndGearBoxEfficiency = _endEfficiency;
        levelingDataRange.StartGearBoxShifting = _startShiftTimeDown;
        levelingDataRange.EndGearBoxShifting = _endShiftTimeDown;
    }

    public override void UpdateDataRec()
    {
        // The neighbouring anchors are read below, so the drivetrain has to be complete.
        if (!IsDriveTrainValidRec())
            return;
        ShaftAnchor clutchAnchor = OtherInputShaftAnchor;
        ShaftAnchor lowerAnchor = OtherOutputShaftAnchor;
        // A change of the gearbox's own settings affects both directions, so it comes first and
        // clears the neighbours' flags too. Otherwise one neighbour is handled per call: if both
        // have changed, the clutch side goes first and the lower flag stays set for the next call.
        // The combined ratios have to be rebuilt before the anchors, which use them.
        if (HasSettingsOutdated)
        {
            lowerAnchor.HasSettingsUpdated = false;
            clutchAnchor.HasSettingsUpdated = false;
            HasSettingsOutdated = false;
            UpdateGlobalRatios();
            UpdateInputRec();
            UpdateOutputRec();
        }
        else if (clutchAnchor.HasSettingsUpdated)
        {
            clutchAnchor.HasSettingsUpdated = false;
            if (TryUpdateOutputVelocity())
                _outputShaft.UpdateOutputVelocity();
            UpdateGlobalRatios();
            // The input side's own inertia does not depend on what lies above the clutch anchor,
            // so only the output needs new values.
            UpdateOutputRec();
        }
        else if (lowerAnchor.HasSettingsUpdated)
        {
            lowerAnchor.HasSettingsUpdated = false;
            // In neutral the input side keeps its velocity, because the wheels are not connected
            // to it.
            if (Ratio != 0f)
            {
                _inputShaftAnchor.SetVelocity(InputOutputRatio * OutputShaftAnchor.Velocity, false);
                _inputShaftAnchor.Shaft!.UpdateInputVelocity();
            }
            UpdateGlobalRatios();
            UpdateInputRec();
        }
        else
        {
            // Without a change, the speeds at the red line remain valid.
            return;
        }
        UpdateData();
    }

    /// <summary>
    /// Returns false in neutral and leaves the input's velocity alone, so the engine can rev
    /// freely. With a gear ratio of 3 and a final ratio of 4, an output velocity of 50 rad/s gives
    /// 600 rad/s at the input.
    /// </summary>
    public bool TryUpdateInputVelocity()
    {
        if (Ratio == 0f)
            return false;
        _inputShaftAnchor.SetVelocity(InputOutputRatio * OutputShaftAnchor.Velocity, IsOutputVelocityControlled);
        return true;
    }

    public bool TryUpdateOutputVelocity()
    {
        if (Ratio == 0f)
            return false;
        OutputShaftAnchor.SetVelocity(OutputInputRatio * _inputShaftAnchor.Velocity, false);
        return true;
    }

    public override void UpdateInputVelocityRec()
    {
        // Velocities travel from the wheels up to the engine here, so the output shaft has to be
        // current before the input is derived from it. UpdateOutputVelocityRec goes the opposite
        // way and uses the opposite order.
        _outputShaft.UpdateInputVelocityRec();
        TryUpdateInputVelocity();
    }

    public override void UpdateOutputVelocityRec()
    {
        TryUpdateOutputVelocity();
        _outputShaft.UpdateOutputVelocityRec();
    }

    public override void PostSetMotionRec()
    {
        _outputShaft.PostSetMotionRec();
        TryUpdateInputVelocity();
    }

    public override void PostSetLiteMotionRec(float deltaTime)
    {
        // The gear is chosen before velocities are passed down, so that they use it if it is
        // accepted. While rewinding, the gear is not chosen from the speed.
        if (IsAutomatic && !_dynamics.IsRewinding)
            TryUpdateRatioIdFromVelocity();
        TryUpdateOutputVelocity();
        _outputShaft.PostSetLiteMotionRec(deltaTime);
        // Reads the velocity back, so that the input matches the output shaft after its own
        // update.
        TryUpdateInputVelocity();
    }

    private void SetRatio(GearBoxRatio ratioId, float ratio)
    {
        _ratioArray[(int)ratioId] = ratio;
        // Ratio and inverse are only written together here, which keeps them consistent.
        _invRatioArray[(int)ratioId] = ratio == 0f ? 0f : 1f / ratio;
        HasSettingsOutdated = true;
    }

    /// <summary>
    /// Covers the current gear only, so it has to run again after a gear change.
    /// </summary>
    private void UpdateGlobalRatios()
    {
        _globalRatioArray[(int)GearBoxGlobalRatio.InputOutput] = Ratio * FinalRatio;
        _globalRatioArray[(int)GearBoxGlobalRatio.OutputInput] = InvRatio * InvFinalRatio;
    }

    /// <summary>
    /// Inertia seen through a gear shrinks with the square of the ratio. With a gear ratio of 2, a
    /// final ratio of 4, gear inertias of 1 (input) and 2 (idler) and an output inertia of 32, the
    /// result is 1 + (2 + 32 / 16) / 4 = 2. In neutral only the input gear's 1 remains.
    /// </summary>
    private void UpdateInputRec() =>
        _inputShaftAnchor.UpdateRec(
            GetGearInertia(GearBoxGear.Input) + InvSquareRatio * (GetGearInertia(GearBoxGear.Idler) + InvSquareFinalRatio * OutputInertia),
            OutputInputRatio * OtherOutputShaftAnchor.Ratio
        );

    /// <summary>
    /// The reverse of UpdateInputRec: inertia grows with the square of the ratio. In neutral the
    /// input side drops out, but the idler still counts, because it stays connected through the
    /// final drive.
    /// </summary>
    private void UpdateOutputRec() =>
        OutputShaftAnchor.UpdateRec(
            GetGearInertia(GearBoxGear.Output) + SquareFinalRatio * (GetGearInertia(GearBoxGear.Idler) + SquareRatio * InputInertia),
            InputOutputRatio * OtherInputShaftAnchor.Ratio
        );

    private void UpdateData()
    {
        // With a red line of 800 rad/s, a final ratio of 4 and a hub radius of 0.3 m this is 60
        // m/s, and a gear with a ratio of 3 then reaches 20 m/s. Neutral gets 0.
        float hubVelocity = _engine.RedLine * InvFinalRatio * GetHubRadiusRec();
        for (int i = 0; i < RatioCount; i++)
            _longitudinalVelocityAtRedLineArray[i] = hubVelocity * _invRatioArray[i];
        // The range runs from idling in first gear to maximum revs in the highest gear, without
        // the final ratio. IdleRpm contains the idle oscillation, so the minimum reflects the
        // moment of this update.
        _eventArgs.MinOutputShaftRpm = GetInvRatio(GearBoxRatio.First) * _engine.IdleRpm;
        _eventArgs.MaxOutputShaftRpm = GetInvRatio(_maxRatioId) * _engine.MaxRpm;
    }
}
