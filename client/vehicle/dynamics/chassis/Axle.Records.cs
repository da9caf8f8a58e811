/*
 * Writes an axle to a stream and reads it back as two kinds of record: the description, which
 * holds its setup, and the variables, which hold its changing state. The values carry no names
 * there, so writer and reader must go through them in the same order and with matching types. Each
 * method deals with the axle's part and passes the call on to both wheels, which must already be
 * set, since nothing here creates them. The Post methods belong after the matching read. The
 * description can also be written out as labelled text.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>
/// An axle's part of descriptions and of the state that replays bring back: the hub's, its own, then the left and the right wheel's.
/// </summary>
public sealed partial class Axle
{
    /// <summary>Only carried along with the description.</summary>
    private Vector3 _localEulerAngles;

    /// <summary>
    /// ReadValues mirrors the fourteen values between the hub and the wheels one for one. A new
    /// value has to go into both methods at the same place, or everything after it, the wheels
    /// included, is read from the wrong spot.
    /// </summary>
    public override void SerializeDescriptionRec(SerializationWriter writer)
    {
        base.SerializeDescriptionRec(writer);
        writer.Write(IsSimulated);
        writer.Write(_localPosition);
        writer.WriteObject(_localEulerAngles);
        writer.WriteObject(LateralFrictionCurve);
        writer.Write(StartLateralFrictionScale);
        writer.Write(EndLateralFrictionScale);
        writer.WriteObject(LongitudinalFrictionCurve);
        writer.Write(StartLongitudinalFrictionScale);
        writer.Write(EndLongitudinalFrictionScale);
        writer.WriteObject(FrictionScaleAgainstVelocityInKmphCurve);
        writer.WriteObject(BrakingSlipRatioCurve);
        writer.Write(BrakingSlipRatioCurveMinVelocityInKmph);
        writer.Write(StartBrakingSlipRatioScale);
        writer.Write(EndBrakingSlipRatioScale);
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
    /// Only the hub and the wheels get a different call here. The axle's own values go through the
    /// same ReadValues, so changing that method also changes how outdated descriptions are read.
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
        // The peak is not in the stream but worked out from the curve, so this has to run after
        // each read of a description. With a curve that tops out at 1.2 the field becomes 1.2.
        _maxLateralFriction = LateralFrictionCurve.GetMaxValue();
    }

    /// <summary>
    /// The hub's and the wheels' lines end up inside the axle's markers. Nothing here reads this
    /// text back, so its labels and order don't bind the stream's.
    /// </summary>
    public override void WriteDescriptionFileRec(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start Axle -----");
        base.WriteDescriptionFileRec(fileWriter);
        Utils.Write(fileWriter, "IsSimulated", IsSimulated);
        Utils.Write(fileWriter, "LocalPosition", _localPosition);
        Utils.Write(fileWriter, "LocalEulerAngles", _localEulerAngles);
        Utils.Write(fileWriter, "LateralFrictionCurve", LateralFrictionCurve);
        Utils.Write(fileWriter, "StartLateralFrictionScale", StartLateralFrictionScale);
        Utils.Write(fileWriter, "EndLateralFrictionScale", EndLateralFrictionScale);
        Utils.Write(fileWriter, "LongitudinalFrictionCurve", LongitudinalFrictionCurve);
        Utils.Write(fileWriter, "StartLongitudinalFrictionScale", StartLongitudinalFrictionScale);
        Utils.Write(fileWriter, "EndLongitudinalFrictionScale", EndLongitudinalFrictionScale);
        Utils.Write(fileWriter, "FrictionScaleAgainstVelocityInKmphCurve", FrictionScaleAgainstVelocityInKmphCurve);
        Utils.Write(fileWriter, "BrakingSlipRatioCurve", BrakingSlipRatioCurve);
        Utils.Write(fileWriter, "BrakingSlipRatioCurveMinVelocityInKmph", BrakingSlipRatioCurveMinVelocityInKmph);
        Utils.Write(fileWriter, "StartBrakingSlipRatioScale", StartBrakingSlipRatioScale);
        Utils.Write(fileWriter, "EndBrakingSlipRatioScale", EndBrakingSlipRatioScale);
        fileWriter.WriteLine("----- Start LeftWheel -----");
        LeftWheel.WriteDescriptionFileRec(fileWriter);
        fileWriter.WriteLine("------ End LeftWheel ------");
        fileWriter.WriteLine("----- Start RightWheel -----");
        RightWheel.WriteDescriptionFileRec(fileWriter);
        fileWriter.WriteLine("------ End RightWheel ------");
        fileWriter.WriteLine("------ End Axle ------");
    }

    /// <summary>
    /// Curves, scales and IsSimulated are left out, so the state has to be restored onto an axle
    /// that already has its description. The local position is in both records, and the state's
    /// value replaces the description's.
    /// </summary>
    public override void SerializeVariablesRec(SerializationWriter writer)
    {
        base.SerializeVariablesRec(writer);
        writer.Write(_localPosition);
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
        SpringForceAtRest = reader.ReadSingle();
        // Holds until FourWheelElement.ApplyAeroLoad next works out the load for the front and
        // rear axles.
        AeroLoadImpulse = reader.ReadSingle();
        LateralFriction = reader.ReadSingle();
        LongitudinalFriction = reader.ReadSingle();
        LeftWheel.DeserializeVariablesRec(reader);
        RightWheel.DeserializeVariablesRec(reader);
    }

    /// <summary>
    /// The axle's own variables are used just as they were read; only the wheels are called on.
    /// </summary>
    public override void PostDeserializeVariablesRec()
    {
        LeftWheel.PostDeserializeVariablesRec();
        RightWheel.PostDeserializeVariablesRec();
    }

    /// <summary>
    /// Both description readers call this between the hub's part and the wheels', which is where
    /// the writer puts these values.
    /// </summary>
    private void ReadValues(SerializationReader reader)
    {
        IsSimulated = reader.ReadBoolean();
        _localPosition = reader.ReadFinite();
        _localEulerAngles = reader.ReadFiniteVector3();
        LateralFrictionCurve = reader.ReadCurve();
        StartLateralFrictionScale = reader.ReadFinite();
        EndLateralFrictionScale = reader.ReadFinite();
        LongitudinalFrictionCurve = reader.ReadCurve();
        StartLongitudinalFrictionScale = reader.ReadFinite();
        EndLongitudinalFrictionScale = reader.ReadFinite();
        FrictionScaleAgainstVelocityInKmphCurve = reader.ReadCurve();
        BrakingSlipRatioCurve = reader.ReadCurve();
        BrakingSlipRatioCurveMinVelocityInKmph = reader.ReadFinite();
        StartBrakingSlipRatioScale = reader.ReadFinite();
        EndBrakingSlipRatioScale = reader.ReadFinite();
        // Set last, so that an exception from a read above leaves the flag as it was.
        IsValid = true;
    }
}
