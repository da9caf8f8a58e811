/*
 * Values are stored by position, without names, so each read must follow the order of its write
 * exactly. Descriptions hold the axle's settings, and ReadValues reads them for both the current
 * and the outdated form. Variables are a smaller set that changes a loaded axle. The
 * PostDeserialize methods run after reading and derive what isn't stored. WriteDescriptionFileRec
 * writes the settings as labelled text.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>
/// Stores an axle in descriptions and replays. The data of the base class comes first, then the axle's own data, the left wheel and the right wheel.
/// </summary>
public sealed partial class Axle
{
    /// <summary>Not used. Only kept for the description.</summary>
    private Vector3 _localEulerAngles;

    /// <summary>
    /// A new setting must be written here and read in ReadValues at the same place, or all values
    /// after it, including both wheels, are read from the wrong position.
    /// </summary>
    public override void SerializeDescriptionRec(SerializationWriter writer)
    {
        base.SerializeDescriptionRec(writer);
        writer.Write(IsSimulated);
        writer.Write(_localPosition);
        writer.WriteObject(_localEulerAngles);
        writer.WriteObject(_lateralFrictionCurve);
        writer.Write(_startLateralFrictionScale);
        writer.Write(_endLateralFrictionScale);
        writer.WriteObject(_longitudinalFrictionCurve);
        writer.Write(_startLongitudinalFrictionScale);
        writer.Write(_endLongitudinalFrictionScale);
        writer.WriteObject(_frictionScaleAgainstVelocityInKmphCurve);
        writer.WriteObject(_brakingSlipRatioCurve);
        writer.Write(_brakingSlipRatioCurveMinVelocityInKmph);
        writer.Write(_startBrakingSlipRatioScale);
        writer.Write(_endBrakingSlipRatioScale);
        LeftWheel.SerializeDescriptionRec(writer);
        RightWheel.SerializeDescriptionRec(writer);
    }

    public override void DeserializeDescriptionRec(SerializationReader reader)
    {
        base.DeserializeDescriptionRec(reader);
        ReadValues(reader);
        LeftWheel.DeserializeDescriptionRec(reader);
        RightWheel.DeserializeDescriptionRec(reader);
    }

    /// <summary>
    /// Only the base class and the wheels have their own way to read outdated data. The axle's own
    /// values have the same layout in both forms, so a change to ReadValues affects old
    /// descriptions too.
    /// </summary>
    public override void DeserializeOutdatedDescriptionRec(SerializationReader reader)
    {
        base.DeserializeOutdatedDescriptionRec(reader);
        ReadValues(reader);
        LeftWheel.DeserializeOutdatedDescriptionRec(reader);
        RightWheel.DeserializeOutdatedDescriptionRec(reader);
    }

    public override void PostDeserializeDescriptionRec()
    {
        base.PostDeserializeDescriptionRec();
        LeftWheel.PostDeserializeDescriptionRec();
        RightWheel.PostDeserializeDescriptionRec();
        // The peak isn't stored, so it has to be taken from the curve once that has been read.
        // Replacing the curve later without this step would leave the old peak in use.
        _maxLateralFriction = _lateralFrictionCurve.GetMaxValue();
    }

    /// <summary>
    /// Follows the order of SerializeDescriptionRec, so the text can be compared with the stored
    /// data value by value. The start and end lines show which wheel a value belongs to, as both
    /// wheels write through the same method.
    /// </summary>
    public override void WriteDescriptionFileRec(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start Axle -----");
        base.WriteDescriptionFileRec(fileWriter);
        Utils.Write(fileWriter, "IsSimulated", IsSimulated);
        Utils.Write(fileWriter, "LocalPosition", _localPosition);
        Utils.Write(fileWriter, "LocalEulerAngles", _localEulerAngles);
        Utils.Write(fileWriter, "LateralFrictionCurve", _lateralFrictionCurve);
        Utils.Write(fileWriter, "StartLateralFrictionScale", _startLateralFrictionScale);
        Utils.Write(fileWriter, "EndLateralFrictionScale", _endLateralFrictionScale);
        Utils.Write(fileWriter, "LongitudinalFrictionCurve", _longitudinalFrictionCurve);
        Utils.Write(fileWriter, "StartLongitudinalFrictionScale", _startLongitudinalFrictionScale);
        Utils.Write(fileWriter, "EndLongitudinalFrictionScale", _endLongitudinalFrictionScale);
        Utils.Write(fileWriter, "FrictionScaleAgainstVelocityInKmphCurve", _frictionScaleAgainstVelocityInKmphCurve);
        Utils.Write(fileWriter, "BrakingSlipRatioCurve", _brakingSlipRatioCurve);
        Utils.Write(fileWriter, "BrakingSlipRatioCurveMinVelocityInKmph", _brakingSlipRatioCurveMinVelocityInKmph);
        Utils.Write(fileWriter, "StartBrakingSlipRatioScale", _startBrakingSlipRatioScale);
        Utils.Write(fileWriter, "EndBrakingSlipRatioScale", _endBrakingSlipRatioScale);
        fileWriter.WriteLine("----- Start LeftWheel -----");
        LeftWheel.WriteDescriptionFileRec(fileWriter);
        fileWriter.WriteLine("------ End LeftWheel ------");
        fileWriter.WriteLine("----- Start RightWheel -----");
        RightWheel.WriteDescriptionFileRec(fileWriter);
        fileWriter.WriteLine("------ End RightWheel ------");
        fileWriter.WriteLine("------ End Axle ------");
    }

    public override void SerializeVariablesRec(SerializationWriter writer)
    {
        base.SerializeVariablesRec(writer);
        writer.Write(_localPosition);
        // This and the aero load are totals for the axle, twice the left wheel's value, and not
        // the values of one wheel.
        writer.Write(SpringForceAtRest);
        writer.Write(AeroLoadImpulse);
        writer.Write(LateralFriction);
        writer.Write(LongitudinalFriction);
        LeftWheel.SerializeVariablesRec(writer);
        RightWheel.SerializeVariablesRec(writer);
    }

    public override void DeserializeVariablesRec(SerializationReader reader)
    {
        base.DeserializeVariablesRec(reader);
        _localPosition = reader.ReadSingle();
        // The setter splits the total between the wheels: 6000 N gives each 3000 N. It runs before
        // the wheels read their own data, so a value that a wheel restores itself replaces this
        // share.
        SpringForceAtRest = reader.ReadSingle();
        AeroLoadImpulse = reader.ReadSingle();
        LateralFriction = reader.ReadSingle();
        LongitudinalFriction = reader.ReadSingle();
        LeftWheel.DeserializeVariablesRec(reader);
        RightWheel.DeserializeVariablesRec(reader);
    }

    /// <summary>
    /// The friction peak isn't computed again here, because the variables don't contain the curve
    /// it comes from.
    /// </summary>
    public override void PostDeserializeVariablesRec()
    {
        LeftWheel.PostDeserializeVariablesRec();
        RightWheel.PostDeserializeVariablesRec();
    }

    /// <summary>
    /// Reads just the axle's own part. The caller must have read the base class before, and must
    /// read the left and then the right wheel afterwards.
    /// </summary>
    private void ReadValues(SerializationReader reader)
    {
        IsSimulated = reader.ReadBoolean();
        _localPosition = reader.ReadFinite();
        // Has to be read even though nothing uses it, because skipping it would shift all the
        // values that follow.
        _localEulerAngles = reader.ReadFiniteVector3();
        _lateralFrictionCurve = reader.ReadCurve();
        _startLateralFrictionScale = reader.ReadFinite();
        _endLateralFrictionScale = reader.ReadFinite();
        _longitudinalFrictionCurve = reader.ReadCurve();
        _startLongitudinalFrictionScale = reader.ReadFinite();
        _endLongitudinalFrictionScale = reader.ReadFinite();
        _frictionScaleAgainstVelocityInKmphCurve = reader.ReadCurve();
        _brakingSlipRatioCurve = reader.ReadCurve();
        _brakingSlipRatioCurveMinVelocityInKmph = reader.ReadFinite();
        _startBrakingSlipRatioScale = reader.ReadFinite();
        _endBrakingSlipRatioScale = reader.ReadFinite();
        // Reached only if none of the reads above has thrown. The wheels are read later, so this
        // says nothing about their data.
        IsValid = true;
    }
}
