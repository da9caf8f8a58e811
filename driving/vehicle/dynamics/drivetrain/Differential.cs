/*
 * Splits one input shaft between two output shafts, and keeps inertias, ratios and speeds
 * consistent among the three. Setters and newly attached shafts raise HasSettingsOutdated, and
 * UpdateDataRec combines it with the flags on the far shaft ends to decide which shafts need new
 * values. It first refreshes the combined inertias in _gearInertiaArray, from which the three
 * shaft updates then read. Speeds travel separately: down to both outputs through
 * UpdateOutputVelocity, and back up as their mean through UpdateInputVelocity. The remaining
 * recursive methods forward their call to both output shafts.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>The gears of a differential. An underscore marks a gear with everything that is connected to it.</summary>
public enum DifferentialGear
{
    /// <summary>
    /// The values index _gearInertiaArray and Count gives its length, so they must run from 0
    /// without gaps and Count must stay last.
    /// </summary>
    Input = 0,
    Input_ = 1,
    Carrier = 2,
    Carrier_ = 3,
    Planet = 4,
    Planet_ = 5,
    FirstOutput = 6,
    FirstOutput_ = 7,
    SecondOutput = 8,
    SecondOutput_ = 9,
    Output_ = 10,
    Count = 11,
}

/// <summary>
/// The values index _gearRatioArray. Its initialiser lists the entries one by one, so a new ratio
/// also needs a new entry there.
/// </summary>
public enum DifferentialGearRatio
{
    InputCarrier = 0,
    FirstOutputPlanet = 1,
    SecondOutputPlanet = 2,
    Count = 3,
}

/// <summary>
/// The centre differential of a car with four-wheel drive. Connects one shaft to both axles, which turn at the same speed after each step.
/// </summary>
public sealed class Differential : BaseMechanism
{
    private readonly ShaftAnchor _inputShaftAnchor;
    private readonly Shaft _firstOutputShaft;
    private readonly Shaft _secondOutputShaft;
    private readonly float[] _gearInertiaArray = new float[(int)DifferentialGear.Count];
    private readonly float[] _gearRatioArray = [1f, 1f, 1f];
    /// <summary>
    /// Both ratios stay 0 until UpdateInputRec first runs. It derives them from the InputCarrier
    /// ratio, and the speed and output updates rely on them.
    /// </summary>
    private float _inputOutputRatio;
    private float _outputInputRatio;

    public Differential(Dynamics dynamics)
        : base(dynamics)
    {
        _inputShaftAnchor = new ShaftAnchor(this);
        _firstOutputShaft = new Shaft(this);
        _secondOutputShaft = new Shaft(this);
        // Makes the first UpdateDataRec on a complete drivetrain calculate all three shafts.
        HasSettingsOutdated = true;
    }

    public Shaft? InputShaft => _inputShaftAnchor.Shaft;
    public Shaft FirstOutputShaft => _firstOutputShaft;
    public Shaft SecondOutputShaft => _secondOutputShaft;
    public ShaftAnchor FirstOutputShaftAnchor => _firstOutputShaft.InputShaftAnchor;
    public ShaftAnchor SecondOutputShaftAnchor => _secondOutputShaft.InputShaftAnchor;

    /// <summary>The far ends of the three shafts. Available once the drivetrain is complete.</summary>
    public ShaftAnchor OtherInputShaftAnchor => _inputShaftAnchor.Shaft!.InputShaftAnchor;
    public ShaftAnchor OtherFirstOutputShaftAnchor => _firstOutputShaft.OutputShaftAnchor!;
    public ShaftAnchor OtherSecondOutputShaftAnchor => _secondOutputShaft.OutputShaftAnchor!;

    /// <summary>
    /// The gear's own inertia plus what the far end of the shaft reports. It needs an attached
    /// input shaft, as OtherInputShaftAnchor doesn't check for null.
    /// </summary>
    public float InputInertia => GetGearInertia(DifferentialGear.Input) + OtherInputShaftAnchor.Inertia;
    public float FirstOutputInertia => GetGearInertia(DifferentialGear.FirstOutput) + OtherFirstOutputShaftAnchor.Inertia;
    public float SecondOutputInertia => GetGearInertia(DifferentialGear.SecondOutput) + OtherSecondOutputShaftAnchor.Inertia;
    public bool IsFirstOutputVelocityControlled => _firstOutputShaft.IsOutputVelocityControlled;
    public bool IsSecondOutputVelocityControlled => _secondOutputShaft.IsOutputVelocityControlled;
    public bool IsOutputVelocityControlled => IsFirstOutputVelocityControlled || IsSecondOutputVelocityControlled;

    /// <summary>Revolutions of the input per revolution of the outputs, and the reverse.</summary>
    public float InputOutputRatio => _inputOutputRatio;
    public float OutputInputRatio => _outputInputRatio;

    public float GetGearInertia(DifferentialGear gear) => _gearInertiaArray[(int)gear];

    public float GetGearRatio(DifferentialGearRatio ratioId) => _gearRatioArray[(int)ratioId];

    public float GetSquareGearRatio(DifferentialGearRatio ratioId) => GetGearRatio(ratioId).Square();

    /// <summary>
    /// Negative ratios become 0. The new ratio only takes effect with the next UpdateDataRec,
    /// unlike an inertia, which SetGearInertia tries to apply at once.
    /// </summary>
    public void SetGearRatio(DifferentialGearRatio ratioId, float ratio)
    {
        _gearRatioArray[(int)ratioId] = MathF.Max(0f, ratio);
        HasSettingsOutdated = true;
    }

    public void SetGearInertia(DifferentialGear gear, float inertia)
    {
        // Only the input gear has a lower limit, which keeps its inertia above zero. Values set
        // for Input_, Carrier_, FirstOutput_ or SecondOutput_ are overwritten by
        // UpdateGearInertias.
        _gearInertiaArray[(int)gear] = gear == DifferentialGear.Input ? MathF.Max(Constants.Epsilon, inertia) : inertia;
        HasSettingsOutdated = true;
        // Returns early while the drivetrain is incomplete. The flag then stays set, and the
        // change is applied by a later call.
        UpdateDataRec();
    }

    /// <summary>Connects the input shaft. The inertias and ratios change with the next update of the drivetrain.</summary>
    public override void SetInputShaft(Shaft? shaft)
    {
        _inputShaftAnchor.Shaft = shaft;
        HasSettingsOutdated = true;
    }

    public override bool IsValidRec() => IsValid && _firstOutputShaft.IsValidRec() && _secondOutputShaft.IsValidRec();

    public override void Connect() { }

    public override void StartRec()
    {
        _firstOutputShaft.StartRec();
        _secondOutputShaft.StartRec();
    }

    /// <summary>Updates the inertia and ratio of each shaft after changes at the other two.</summary>
    public override void UpdateDataRec()
    {
        // HasShaft is checked because the input's far end is reached through that shaft. Nothing
        // has been consumed yet, so no pending change is lost.
        if (!IsDriveTrainValidRec() || !_inputShaftAnchor.HasShaft)
            return;
        bool isOutdated = HasSettingsOutdated;
        // The single | is deliberate: with ||, an outdated differential would skip the call and
        // leave the anchor's flag set, which would cause a needless update next time.
        bool isInputNew = isOutdated | ConsumeSettingsUpdate(OtherInputShaftAnchor);
        bool isFirstOutputNew = isOutdated | ConsumeSettingsUpdate(OtherFirstOutputShaftAnchor);
        bool isSecondOutputNew = isOutdated | ConsumeSettingsUpdate(OtherSecondOutputShaftAnchor);
        if (!isInputNew && !isFirstOutputNew && !isSecondOutputNew)
            return;
        HasSettingsOutdated = false;
        // Must precede the three updates, which all read the Carrier_ inertia written here.
        UpdateGearInertias();
        // A shaft is skipped if only its own far end has changed, since that end's inertia is
        // subtracted from the value it receives. A change at the first output thus updates the
        // input and the second output. If the differential itself is outdated, all three run, the
        // input first because it sets the ratios that the outputs use.
        if (isFirstOutputNew || isSecondOutputNew)
            UpdateInputRec();
        if (isInputNew || isSecondOutputNew)
            UpdateFirstOutputRec();
        if (isInputNew || isFirstOutputNew)
            UpdateSecondOutputRec();
    }

    public void UpdateGearInertias()
    {
        float input = InputInertia;
        float firstOutput = FirstOutputInertia;
        float secondOutput = SecondOutputInertia;
        _gearInertiaArray[(int)DifferentialGear.Input_] = input;
        _gearInertiaArray[(int)DifferentialGear.FirstOutput_] = firstOutput;
        _gearInertiaArray[(int)DifferentialGear.SecondOutput_] = secondOutput;
        // Sums everything as felt at the carrier. Inertia crosses a gear pair with the square of
        // the ratio: at ratio 2, an input of 0.5 counts as 2. With a carrier of 1 and outputs of 3
        // each, the total is 9.
        _gearInertiaArray[(int)DifferentialGear.Carrier_] =
            GetGearInertia(DifferentialGear.Carrier)
            + GetSquareGearRatio(DifferentialGearRatio.InputCarrier) * input
            + (firstOutput + secondOutput);
    }

    public void UpdateInputRec()
    {
        _inputOutputRatio = GetGearRatio(DifferentialGearRatio.InputCarrier);
        _outputInputRatio = _inputOutputRatio.GetFiniteInverse();
        // Converts the total to the input's side and takes off what already sits at the far end of
        // that shaft, so the shaft gets only the inertia behind it. For a total of 9, ratio 2 and
        // a far inertia of 0.4, that is 9 / 4 - 0.4 = 1.85.
        _inputShaftAnchor.UpdateRec(
            GetGearInertia(DifferentialGear.Carrier_) * _outputInputRatio.Square() - OtherInputShaftAnchor.Inertia,
            _outputInputRatio * 0.5f * (OtherFirstOutputShaftAnchor.Ratio + OtherSecondOutputShaftAnchor.Ratio)
        );
    }

    public void UpdateFirstOutputRec() => UpdateOutputRec(FirstOutputShaftAnchor, OtherFirstOutputShaftAnchor);

    public void UpdateSecondOutputRec() => UpdateOutputRec(SecondOutputShaftAnchor, OtherSecondOutputShaftAnchor);

    public void UpdateInputVelocity()
    {
        // The two axles may differ here, so the input follows their mean. Speeds of 90 and 110 at
        // ratio 3 give 300 at the input.
        float mean = 0.5f * (FirstOutputShaftAnchor.Velocity + SecondOutputShaftAnchor.Velocity);
        _inputShaftAnchor.SetVelocity(_inputOutputRatio * mean, IsOutputVelocityControlled);
    }

    public void UpdateOutputVelocity()
    {
        // The reverse of UpdateInputVelocity, but both outputs get the same speed, so a difference
        // between the axles is lost. An input of 300 at ratio 3 gives 100 to each.
        float velocity = _outputInputRatio * _inputShaftAnchor.Velocity;
        FirstOutputShaftAnchor.SetVelocity(velocity, false);
        SecondOutputShaftAnchor.SetVelocity(velocity, false);
    }

    public override void UpdateInputVelocityRec()
    {
        // Goes from the far ends towards the input: both output shafts must be up to date before
        // their mean is taken.
        _firstOutputShaft.UpdateInputVelocityRec();
        _secondOutputShaft.UpdateInputVelocityRec();
        UpdateInputVelocity();
    }

    public override void UpdateOutputVelocityRec()
    {
        // The opposite order to UpdateInputVelocityRec, as the shafts pass on the speed they have
        // just received.
        UpdateOutputVelocity();
        _firstOutputShaft.UpdateOutputVelocityRec();
        _secondOutputShaft.UpdateOutputVelocityRec();
    }

    public override void PostSetMotionRec()
    {
        // Sends no speed down first, so the outputs keep their own speeds and the input is derived
        // from them.
        _firstOutputShaft.PostSetMotionRec();
        _secondOutputShaft.PostSetMotionRec();
        UpdateInputVelocity();
    }

    public override void PostSetLiteMotionRec(float deltaTime)
    {
        // Hands the input's speed down before the recursive calls, then reads the mean back, so
        // that changes made further down reach the input.
        UpdateOutputVelocity();
        _firstOutputShaft.PostSetLiteMotionRec(deltaTime);
        _secondOutputShaft.PostSetLiteMotionRec(deltaTime);
        UpdateInputVelocity();
    }

    public override void UpdateRec(float deltaTime)
    {
        _firstOutputShaft.UpdateRec(deltaTime);
        _secondOutputShaft.UpdateRec(deltaTime);
    }

    public override void ClearVelocityRec()
    {
        _firstOutputShaft.ClearVelocityRec();
        _secondOutputShaft.ClearVelocityRec();
    }

    /// <summary>
    /// Both axles count equally: radii of 0.30 and 0.34 give 0.32.
    /// </summary>
    public override float GetHubRadiusRec() => 0.5f * (_firstOutputShaft.GetHubRadiusRec() + _secondOutputShaft.GetHubRadiusRec());

    public override void PreSimulate(float deltaTime) { }

    public override void Simulate(float deltaTime) { }

    public override void PreReadKeyframeReplay(float deltaTime) { }

    public override void DestroyRec()
    {
        base.DestroyRec();
        _firstOutputShaft.DestroyRec();
        _secondOutputShaft.DestroyRec();
    }

    public override void SerializeDescriptionRec(SerializationWriter writer)
    {
        // Only the shafts are stored, the first output before the second. Gear inertias and ratios
        // are not part of the description and keep their current values when one is read.
        _firstOutputShaft.SerializeDescriptionRec(writer);
        _secondOutputShaft.SerializeDescriptionRec(writer);
    }

    public override void DeserializeDescriptionRec(SerializationReader reader)
    {
        // The differential has no values of its own to read, so it can be marked first. IsValidRec
        // still depends on both shafts.
        IsValid = true;
        _firstOutputShaft.DeserializeDescriptionRec(reader);
        _secondOutputShaft.DeserializeDescriptionRec(reader);
    }

    public override void DeserializeOutdatedDescriptionRec(SerializationReader reader)
    {
        IsValid = true;
        _firstOutputShaft.DeserializeOutdatedDescriptionRec(reader);
        _secondOutputShaft.DeserializeOutdatedDescriptionRec(reader);
    }

    public override void PostDeserializeDescriptionRec()
    {
        _firstOutputShaft.PostDeserializeDescriptionRec();
        _secondOutputShaft.PostDeserializeDescriptionRec();
    }

    public override void WriteDescriptionFileRec(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start Differential -----");
        fileWriter.WriteLine("----- Start FirstOutputShaft -----");
        _firstOutputShaft.WriteDescriptionFileRec(fileWriter);
        fileWriter.WriteLine("------ End FirstOutputShaft ------");
        fileWriter.WriteLine("----- Start SecondOutputShaft -----");
        _secondOutputShaft.WriteDescriptionFileRec(fileWriter);
        fileWriter.WriteLine("------ End SecondOutputShaft ------");
        fileWriter.WriteLine("------ End Differential ------");
    }

    // Nothing to do: the axles are restored with the vehicle's motion.

    public override void PostDeserializeVariablesRec() { }

    /// <summary>
    /// Reads and clears the flag in one go, so a second call returns false until the flag is raised
    /// again. Call it once per anchor and keep the result.
    /// </summary>
    private static bool ConsumeSettingsUpdate(ShaftAnchor anchor)
    {
        bool isNew = anchor.HasSettingsUpdated;
        anchor.HasSettingsUpdated = false;
        return isNew;
    }

    /// <summary>
    /// Leaves out the inertia at this output's own far end, but keeps the other output and the
    /// input. _inputOutputRatio must already be set by UpdateInputRec.
    /// </summary>
    private void UpdateOutputRec(ShaftAnchor anchor, ShaftAnchor otherAnchor) =>
        anchor.UpdateRec(GetGearInertia(DifferentialGear.Carrier_) - otherAnchor.Inertia, _inputOutputRatio * OtherInputShaftAnchor.Ratio);
}
