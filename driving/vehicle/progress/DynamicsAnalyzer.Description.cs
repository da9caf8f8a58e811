/*
 * Holds the tuning values of the analyser and moves them to and from the vehicle's description.
 * The property setters limit what code assigns, while `DeserializeDescription` fills most fields
 * directly. The binary form has no names or markers, so `SerializeDescription` and
 * `DeserializeDescription` must list the values in the same order. `WriteDescriptionFile` writes
 * the same values as labelled text.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Driving values that the vehicle's description stores. Only <see cref="VelocityCautionCoefficient"/> has an effect.</summary>
public partial class DynamicsAnalyzer
{
    // Limits for a turn, in metres and degrees.
    private float _turnMinLength = 20f;
    /// <summary>
    /// `DeserializeDescription` replaces the defaults of all three turn limits.
    /// </summary>
    private float _turnMinAngleInDeg = 15f;
    private float _turnMaxCurvatureRadius = 150f;

    private float _anticipationTime = 1f;
    /// <summary>
    /// The default lies inside the range from 0 to 1 that the property enforces.
    /// </summary>
    private float _velocityCautionCoefficient = 0.85f;
    private float _jumpCautionCoefficient = 1f;
    private float _maxLateralDeviationCoefficient = 0.6f;

    // In metres.
    private float _lateralCautionDistanceAgainstHero = 0.5f;
    private float _frontCautionDistanceAgainstHero = 10f;

    private float _lateralCautionDistanceAgainstOpponent = 0.5f;
    private float _frontCautionDistanceAgainstOpponent = 10f;

    /// <summary>In seconds.</summary>
    public float AnticipationTime
    {
        get => _anticipationTime;
        // Keeps the time above zero: assigning 0 or -1 stores 0.01.
        set => _anticipationTime = MathF.Max(0.01f, value);
    }

    /// <summary>How early the drawn racing line tells the player to brake, from 0 (late) to 1 (early).</summary>
    public float VelocityCautionCoefficient
    {
        get => _velocityCautionCoefficient;
        set => _velocityCautionCoefficient = Maths.Clamp01(value);
    }

    public float JumpCautionCoefficient
    {
        // Limits the value to the range from 0 to 1, so 1.4 is stored as 1. `SerializeDescription`
        // and `WriteDescriptionFile` output the limited value.
        set => _jumpCautionCoefficient = Maths.Clamp01(value);
    }

    public float MaxLateralDeviationCoefficient
    {
        get => _maxLateralDeviationCoefficient;
        set => _maxLateralDeviationCoefficient = Maths.Clamp01(value);
    }

    public float LateralCautionDistanceAgainstHero
    {
        // A negative distance becomes 0. The other three caution distances follow the same rule.
        set => _lateralCautionDistanceAgainstHero = MathF.Max(0f, value);
    }

    public float FrontCautionDistanceAgainstHero
    {
        set => _frontCautionDistanceAgainstHero = MathF.Max(0f, value);
    }

    public float LateralCautionDistanceAgainstOpponent
    {
        set => _lateralCautionDistanceAgainstOpponent = MathF.Max(0f, value);
    }

    public float FrontCautionDistanceAgainstOpponent
    {
        set => _frontCautionDistanceAgainstOpponent = MathF.Max(0f, value);
    }

    // Random deviation from the racing line, and its period in seconds. Set by the race; nothing reads these values.

    public float MaxRandomLateralDeviationCoefficient
    {
        get;
        // The initial value below goes straight to the backing field and doesn't pass through this
        // setter, so a new default has to be within 0 to 1 by itself.
        set => field = Maths.Clamp01(value);
    } = 0.1f;

    public float RandomLateralDeviationCoefficientRangeSize
    {
        get;
        // Has only a lower limit, unlike the coefficient above: -0.5 becomes 0, but 3 stays 3.
        set => field = MathF.Max(0f, value);
    } = 0.02f;

    /// <summary>
    /// Not part of the description: neither the binary nor the text output contains the three
    /// random deviation values, so they keep their defaults until they are assigned.
    /// </summary>
    public float RandomLateralDeviationUpdatePeriod
    {
        get;
        set => field = MathF.Max(0f, value);
    } = 1f;

    /// <summary>
    /// Writes eleven floats without names or a version. A subclass that adds values should call
    /// this method first and read them back in the same order.
    /// </summary>
    public virtual void SerializeDescription(SerializationWriter writer)
    {
        writer.Write(_turnMinLength);
        writer.Write(_turnMinAngleInDeg);
        writer.Write(_turnMaxCurvatureRadius);
        writer.Write(_anticipationTime);
        writer.Write(_velocityCautionCoefficient);
        writer.Write(_jumpCautionCoefficient);
        writer.Write(_maxLateralDeviationCoefficient);
        writer.Write(_lateralCautionDistanceAgainstHero);
        writer.Write(_frontCautionDistanceAgainstHero);
        writer.Write(_lateralCautionDistanceAgainstOpponent);
        writer.Write(_frontCautionDistanceAgainstOpponent);
    }

    /// <summary>
    /// Since all values are floats, two swapped reads would cause no error and just load each value
    /// into the wrong field.
    /// </summary>
    public virtual void DeserializeDescription(SerializationReader reader)
    {
        _turnMinLength = reader.ReadFinite();
        _turnMinAngleInDeg = reader.ReadFinite();
        _turnMaxCurvatureRadius = reader.ReadFinite();
        _anticipationTime = reader.ReadFinite();
        // Goes through the property, so a stored 1.4 becomes 1. The other values are put into
        // their fields as read, without the limits of their setters.
        VelocityCautionCoefficient = reader.ReadFinite();
        _jumpCautionCoefficient = reader.ReadFinite();
        _maxLateralDeviationCoefficient = reader.ReadFinite();
        _lateralCautionDistanceAgainstHero = reader.ReadFinite();
        _frontCautionDistanceAgainstHero = reader.ReadFinite();
        _lateralCautionDistanceAgainstOpponent = reader.ReadFinite();
        _frontCautionDistanceAgainstOpponent = reader.ReadFinite();
    }

    /// <summary>
    /// Treats the outdated layout as identical to the current one. If `DeserializeDescription`
    /// changes, this method needs its own copy of the old order to keep reading old data.
    /// </summary>
    public virtual void DeserializeOutdatedDescription(SerializationReader reader) => DeserializeDescription(reader);

    /// <summary>
    /// Does nothing here and can be overridden for work that needs the loaded values.
    /// `DeserializeDescription` doesn't call it.
    /// </summary>
    public virtual void PostDeserializeDescription() { }

    /// <summary>
    /// Takes the values from the fields, in the order of `SerializeDescription`. The labels are
    /// plain strings, so renaming a field doesn't change the text.
    /// </summary>
    public virtual void WriteDescriptionFile(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start DynamicsAnalyzer -----");
        Utils.Write(fileWriter, "TurnMinLength", _turnMinLength);
        Utils.Write(fileWriter, "TurnMinAngleInDeg", _turnMinAngleInDeg);
        Utils.Write(fileWriter, "TurnMaxCurvatureRadius", _turnMaxCurvatureRadius);
        Utils.Write(fileWriter, "AnticipationTime", _anticipationTime);
        Utils.Write(fileWriter, "VelocityCautionCoefficient", _velocityCautionCoefficient);
        Utils.Write(fileWriter, "JumpCautionCoefficient", _jumpCautionCoefficient);
        Utils.Write(fileWriter, "MaxLateralDeviationCoefficient", _maxLateralDeviationCoefficient);
        Utils.Write(fileWriter, "LateralCautionDistanceAgainstHero", _lateralCautionDistanceAgainstHero);
        Utils.Write(fileWriter, "FrontCautionDistanceAgainstHero", _frontCautionDistanceAgainstHero);
        Utils.Write(fileWriter, "LateralCautionDistanceAgainstOpponent", _lateralCautionDistanceAgainstOpponent);
        Utils.Write(fileWriter, "FrontCautionDistanceAgainstOpponent", _frontCautionDistanceAgainstOpponent);
        fileWriter.WriteLine("------ End DynamicsAnalyzer ------");
    }
}
