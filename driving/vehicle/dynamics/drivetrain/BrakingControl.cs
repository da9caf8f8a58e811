/*
 * Turns the pedal, the handbrake command and the vehicle's speed into slip ratios for the wheels.
 * Callers set the inputs through properties that clamp them, then Update moves the handbrake
 * lever, evaluates the curves at the current speed and stores one ratio each for anti-lock
 * braking, handbrake and traction control. The ratios of the two aids are computed even while an
 * aid is switched off or the vehicle is too slow, so IsAbsControlActive and
 * IsTractionControlActive have to be asked separately. Settings and driving state are saved as two
 * records, description and variables.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>
/// Brake pedal, handbrake, anti-lock braking and traction control of a vehicle. The hubs apply the slip ratios that are determined here.
/// </summary>
public sealed class BrakingControl(Dynamics dynamics)
{
    // Recorded with the vehicle's variables, so don't change these masks.
    private const int TransmissionLocked = 1;
    /// <summary>
    /// Each mask is a single bit, so the flags can be combined in one field: with both aids enabled
    /// and nothing else set, it holds 2 + 8 = 10.
    /// </summary>
    private const int AbsControlEnabled = 2;
    private const int AbsControlApplied = 4;
    private const int TractionControlEnabled = 8;
    private const int TractionControlApplied = 16;

    // Speeds from which the aids are active, in m/s.
    internal float _absControlVelocityActivation;
    internal float _tractionControlVelocityActivation;

    // Slip ratios, depending on the vehicle's speed in km/h.
    internal AnimationCurve _absControlSlipRatioCurve = new();
    internal AnimationCurve _handBrakeSlipRatioCurve = new();
    internal AnimationCurve _startTractionControlSlipRatioCurve = new();
    internal AnimationCurve _endTractionControlSlipRatioCurve = new();

    /// <summary>
    /// Part of the exponent in UpdateHandBrakeSlipRatio. At 0, the share is exp(0) = 1 and the
    /// lever reaches its command in a single step.
    /// </summary>
    internal float _handBrakeDampingCoefficient;

    private readonly Dynamics _dynamics = dynamics;
    private readonly BitArray _flags = new();
    private float _absControlSlipRatio;
    /// <summary>
    /// The requested position, which changes at once. The lever position below follows it during
    /// Update, and the slip ratio depends on the lever alone.
    /// </summary>
    private float _handBrakePositionCommand;
    private float _handBrakePosition;
    private float _handBrakeSlipRatio;
    private float _tractionControlSlipRatio;
    private float _pedalPreviousPosition;
    private float _pedalPosition;
    private float _position;

    /// <summary>Whether the hubs are prevented from turning. Doesn't apply to hubs that the handbrake is braking.</summary>
    public bool IsTransmissionLocked => _flags.GetBit(TransmissionLocked);

    public bool IsAbsControlEnabled
    {
        get => _flags.GetBit(AbsControlEnabled);
        set => _flags.SetBit(AbsControlEnabled, value);
    }

    public bool IsTractionControlEnabled
    {
        get => _flags.GetBit(TractionControlEnabled);
        set => _flags.SetBit(TractionControlEnabled, value);
    }

    /// <summary>Whether the anti-lock braking has prevented a wheel from locking in this step.</summary>
    public bool IsAbsControlApplied
    {
        get => _flags.GetBit(AbsControlApplied);
        set => _flags.SetBit(AbsControlApplied, value);
    }

    /// <summary>
    /// Update leaves this mark and the one for anti-lock braking unchanged, so they keep their
    /// values until they are assigned again or variables are loaded.
    /// </summary>
    public bool IsTractionControlApplied
    {
        get => _flags.GetBit(TractionControlApplied);
        set => _flags.SetBit(TractionControlApplied, value);
    }

    /// <summary>Position between the two curves of the traction control.</summary>
    public float TractionControlLevel { get; set; }

    // Slip ratios: 0 for a wheel that rolls freely, -1 for a locked wheel, positive for a spinning wheel.
    public float AbsControlSlipRatio
    {
        get => _absControlSlipRatio;
        // Braking slip is never positive, so a curve value of 0.1 is stored as 0. There is no
        // lower limit here, unlike for the handbrake.
        set => _absControlSlipRatio = MathF.Min(value, 0f);
    }

    public float HandBrakeSlipRatio
    {
        get => _handBrakeSlipRatio;
        set => _handBrakeSlipRatio = Maths.Clamp(value, -1f, 0f);
    }

    public float TractionControlSlipRatio
    {
        get => _tractionControlSlipRatio;
        // Traction control deals with spinning wheels, so a negative curve value becomes 0.
        set => _tractionControlSlipRatio = MathF.Max(0f, value);
    }

    /// <summary>Position of the driver's brake pedal.</summary>
    public float PedalPosition
    {
        get => _pedalPosition;
        set
        {
            // The old position must be kept before it is overwritten. Every assignment shifts the
            // pair, so setting the pedal twice in one step makes the first of these values the
            // previous position.
            _pedalPreviousPosition = _pedalPosition;
            _pedalPosition = Maths.Clamp01(value);
        }
    }

    /// <summary>
    /// The exact comparison works because clamping turns negative input into exactly 0. Any
    /// position above that, however small, counts as pressed.
    /// </summary>
    public bool IsPedalPressed => _pedalPosition != 0f;
    public bool IsPedalReleased => _pedalPosition == 0f;

    /// <summary>Braking of the hubs, from 0 to 1. Can differ from the pedal: in reverse, an automatic gearbox swaps the pedals.</summary>
    public float Position
    {
        get => _position;
        set => _position = Maths.Clamp01(value);
    }

    /// <summary>
    /// Refers to the braking of the hubs, so it can be true while the driver's brake pedal is
    /// released.
    /// </summary>
    public bool IsActive => _position != 0f;

    public float HandBrakePositionCommand
    {
        get => _handBrakePositionCommand;
        set => _handBrakePositionCommand = Maths.Clamp01(value);
    }

    public float HandBrakePosition => _handBrakePosition;
    /// <summary>
    /// Follows the lever, not the command: after the command returns to 0, this stays true until
    /// the next update.
    /// </summary>
    public bool IsHandBrakeActive => _handBrakePosition != 0f;

    /// <summary>
    /// Without the sign, the thresholds and curves apply equally to driving forwards and in
    /// reverse.
    /// </summary>
    private float AbsVelocity => MathF.Abs(_dynamics.LongitudinalVelocity);

    /// <summary>
    /// The threshold itself is included, so with a threshold of 0 an enabled aid is active even at
    /// standstill.
    /// </summary>
    public bool IsAbsControlActive() => IsAbsControlEnabled && AbsVelocity >= _absControlVelocityActivation;

    public bool IsTractionControlActive() => IsTractionControlEnabled && AbsVelocity >= _tractionControlVelocityActivation;

    /// <summary>
    /// The Get methods for the curves return the value without storing or clamping it. The matching
    /// Set methods store it through the property, which applies the limits.
    /// </summary>
    public float GetAbsControlSlipRatioFromCurve(float absVelocityInKmph) => _absControlSlipRatioCurve.Evaluate(absVelocityInKmph);

    public void SetAbsControlSlipRatioFromCurve(float absVelocityInKmph) =>
        AbsControlSlipRatio = GetAbsControlSlipRatioFromCurve(absVelocityInKmph);

    /// <summary>
    /// The lever position scales the curve: half pulled, with a curve value of -0.8, the result is
    /// -0.4. With the lever released, the ratio is 0 whatever the curve contains.
    /// </summary>
    public float GetHandBrakeSlipRatioFromCurve(float absVelocityInKmph) =>
        _handBrakePosition == 0f ? 0f : _handBrakePosition * _handBrakeSlipRatioCurve.Evaluate(absVelocityInKmph);

    public void SetHandBrakeSlipRatioFromCurve(float absVelocityInKmph) =>
        HandBrakeSlipRatio = GetHandBrakeSlipRatioFromCurve(absVelocityInKmph);

    public float GetTractionControlSlipRatioFromCurve(float absVelocityInKmph)
    {
        float start = _startTractionControlSlipRatioCurve.Evaluate(absVelocityInKmph);
        // At level 0 only the start curve counts, so the end curve needn't be evaluated. At level
        // 0.25, values of 0.2 and 0.1 give 0.175.
        if (TractionControlLevel == 0f)
            return start;
        return Utils.Lerp(start, _endTractionControlSlipRatioCurve.Evaluate(absVelocityInKmph), TractionControlLevel);
    }

    public void SetTractionControlSlipRatioFromCurve(float absVelocityInKmph) =>
        TractionControlSlipRatio = GetTractionControlSlipRatioFromCurve(absVelocityInKmph);

    /// <summary>
    /// Sets the fields directly, because a single assignment to PedalPosition would keep the old
    /// position as the previous one.
    /// </summary>
    public void Start() => _pedalPosition = _pedalPreviousPosition = _position = 0f;

    /// <summary>
    /// Computes the slip ratios for the brakes and driving aids. Called once per simulation step, after the gearbox has set the braking position.
    /// </summary>
    public void Update(float deltaTime)
    {
        // The curves expect km/h while the activation thresholds are in m/s, so only the curve
        // input is converted: 10 m/s becomes 36.
        float absVelocityInKmph = AbsVelocity * Constants.MpsToKmph;
        SetAbsControlSlipRatioFromCurve(absVelocityInKmph);
        UpdateHandBrakeSlipRatio(absVelocityInKmph, deltaTime);
        SetTractionControlSlipRatioFromCurve(absVelocityInKmph);
    }

    public void UpdateHandBrakeSlipRatio(float absVelocityInKmph, float deltaTime)
    {
        // A released handbrake takes effect at once, without smoothing. The lever also jumps to
        // its command while HasDataExtracted is true.
        if (_handBrakePositionCommand == 0f || _dynamics.HasDataExtracted)
        {
            _handBrakePosition = _handBrakePositionCommand;
        }
        else
        {
            // Move the lever by a fraction of the remaining distance. The longer this distance, the smaller the fraction.
            float way = MathF.Abs(_handBrakePositionCommand - _handBrakePosition);
            float share = MathF.Exp(-way * _handBrakeDampingCoefficient * deltaTime);
            _handBrakePosition = Maths.Lerp(_handBrakePosition, _handBrakePositionCommand, share);
        }
        // Must come after the lever has moved, or the ratio would lag one step behind its
        // position.
        SetHandBrakeSlipRatioFromCurve(absVelocityInKmph);
    }

    /// <summary>
    /// The order of these writes is the format. A new setting has to be added at the same place in
    /// DeserializeDescription, or all values after it are misread.
    /// </summary>
    public void SerializeDescription(SerializationWriter writer)
    {
        writer.Write(IsAbsControlEnabled);
        writer.Write(IsTractionControlEnabled);
        writer.Write(_absControlVelocityActivation);
        writer.WriteObject(_absControlSlipRatioCurve);
        writer.WriteObject(_handBrakeSlipRatioCurve);
        writer.Write(_handBrakeDampingCoefficient);
        writer.Write(_tractionControlVelocityActivation);
        writer.WriteObject(_startTractionControlSlipRatioCurve);
        writer.WriteObject(_endTractionControlSlipRatioCurve);
    }

    public void DeserializeDescription(SerializationReader reader)
    {
        IsAbsControlEnabled = reader.ReadBoolean();
        IsTractionControlEnabled = reader.ReadBoolean();
        _absControlVelocityActivation = reader.ReadFinite();
        _absControlSlipRatioCurve = reader.ReadCurve();
        _handBrakeSlipRatioCurve = reader.ReadCurve();
        _handBrakeDampingCoefficient = reader.ReadFinite();
        _tractionControlVelocityActivation = reader.ReadFinite();
        _startTractionControlSlipRatioCurve = reader.ReadCurve();
        _endTractionControlSlipRatioCurve = reader.ReadCurve();
    }

    /// <summary>
    /// There is no conversion: older data must have exactly the layout that DeserializeDescription
    /// reads.
    /// </summary>
    public void DeserializeOutdatedDescription(SerializationReader reader) => DeserializeDescription(reader);

    public void PostDeserializeDescription() { }

    /// <summary>
    /// The labels and units are only text for a reader. The thresholds are written in m/s, as they
    /// are stored.
    /// </summary>
    public void WriteDescriptionFile(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start BrakingControl -----");
        Utils.Write(fileWriter, "IsAbsControlEnabled", IsAbsControlEnabled);
        Utils.Write(fileWriter, "IsTractionControlEnabled", IsTractionControlEnabled);
        Utils.Write(fileWriter, "AbsControlVelocityActivation", _absControlVelocityActivation, " m/s");
        Utils.Write(fileWriter, "AbsControlSlipRatioCurve", _absControlSlipRatioCurve);
        Utils.Write(fileWriter, "HandBrakeSlipRatioCurve", _handBrakeSlipRatioCurve);
        Utils.Write(fileWriter, "HandBrakeDampingCoefficient", _handBrakeDampingCoefficient);
        Utils.Write(fileWriter, "TractionControlVelocityActivation", _tractionControlVelocityActivation, " m/s");
        Utils.Write(fileWriter, "StartTractionControlSlipRatioCurve", _startTractionControlSlipRatioCurve);
        Utils.Write(fileWriter, "EndTractionControlSlipRatioCurve", _endTractionControlSlipRatioCurve);
        fileWriter.WriteLine("------ End BrakingControl ------");
    }

    /// <summary>
    /// Includes the computed slip ratios, so after loading they are available before the next
    /// update.
    /// </summary>
    public void SerializeVariables(SerializationWriter writer)
    {
        _flags.Serialize(writer);
        writer.Write(_absControlSlipRatio);
        writer.Write(_handBrakeSlipRatio);
        writer.Write(_tractionControlSlipRatio);
        writer.Write(_pedalPreviousPosition);
        writer.Write(_pedalPosition);
        writer.Write(_position);
    }

    public void DeserializeVariables(SerializationReader reader)
    {
        // The flags are read first, as they were written, and include the enabled switches that a
        // description sets. When both records are loaded, the later one determines these switches.
        _flags.Deserialize(reader);
        _absControlSlipRatio = reader.ReadSingle();
        _handBrakeSlipRatio = reader.ReadSingle();
        _tractionControlSlipRatio = reader.ReadSingle();
        _pedalPreviousPosition = reader.ReadSingle();
        _pedalPosition = reader.ReadSingle();
        _position = reader.ReadSingle();
    }
}
