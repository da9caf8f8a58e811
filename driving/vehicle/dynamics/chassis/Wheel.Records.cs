/*
 * Saves and loads a wheel in two separate sets: the description, which holds its setup, and the
 * variables, which hold its state while driving. Both are written as bare values without names or
 * tags, so the position in the stream alone tells what a value means. Each method lets the base
 * class handle its share first, then adds the wheel's own values. After a description is read, its
 * post step derives the spring's empty length again from the loaded values.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Stores a wheel in descriptions and replays. The data that wheels and axles have in common comes first.</summary>
public sealed partial class Wheel
{
    /// <summary>
    /// The order here must match ReadValues exactly. A value added, dropped or moved on one side
    /// only shifts every later value into the wrong field.
    /// </summary>
    public override void SerializeDescriptionRec(SerializationWriter writer)
    {
        base.SerializeDescriptionRec(writer);
        writer.WriteObject(_hotspotLocalPosition);
        writer.Write(_groundClearance);
        writer.Write(BumpDamping);
        writer.Write(ReboundDamping);
        writer.Write(MaxDamperForce);
        writer.Write(MaxNormalVelocity);
        writer.Write(_springForceAtRest);
        writer.Write(SpringStiffnessBias);
        writer.Write(SpringStiffnessAtRest);
        writer.Write(_springEmptyLength);
        writer.Write(LowerStop);
        writer.Write(UpperStop);
        writer.Write(MinAngularVelocityToSlip);
        writer.Write(MinDriftCoefficientToSlipLaterally);
        writer.Write(MinSlipRatioToSlipLongitudinally);
    }

    public override void DeserializeDescriptionRec(SerializationReader reader)
    {
        base.DeserializeDescriptionRec(reader);
        ReadValues(reader);
    }

    /// <summary>
    /// Only the base part is read differently here. The wheel's own values go through the same
    /// ReadValues, so a change of layout there affects outdated descriptions too.
    /// </summary>
    public override void DeserializeOutdatedDescriptionRec(SerializationReader reader)
    {
        base.DeserializeOutdatedDescriptionRec(reader);
        ReadValues(reader);
    }

    public override void PostDeserializeDescriptionRec()
    {
        base.PostDeserializeDescriptionRec();
        // Replaces the stored length with one that fits the loaded stiffness, bias, upper stop and
        // load. With no bias, 3000 N at rest and 20000 N/m give -3000 / 20000 = -0.15 m.
        UpdateSpringEmptyLength();
    }

    public override void WriteDescriptionFileRec(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start Wheel -----");
        base.WriteDescriptionFileRec(fileWriter);
        Utils.Write(fileWriter, "HotspotLocalPosition", _hotspotLocalPosition);
        Utils.Write(fileWriter, "GroundClearance", _groundClearance);
        Utils.Write(fileWriter, "BumpDamping", BumpDamping);
        Utils.Write(fileWriter, "ReboundDamping", ReboundDamping);
        Utils.Write(fileWriter, "MaxDamperForce", MaxDamperForce);
        Utils.Write(fileWriter, "MaxNormalVelocity", MaxNormalVelocity);
        Utils.Write(fileWriter, "SpringForceAtRest", _springForceAtRest);
        Utils.Write(fileWriter, "SpringStiffnessBias", SpringStiffnessBias);
        Utils.Write(fileWriter, "SpringStiffnessAtRest", SpringStiffnessAtRest);
        Utils.Write(fileWriter, "SpringEmptyLength", _springEmptyLength);
        Utils.Write(fileWriter, "LowerStop", LowerStop);
        Utils.Write(fileWriter, "UpperStop", UpperStop);
        Utils.Write(fileWriter, "MinAngularVelocityToSlip", MinAngularVelocityToSlip);
        Utils.Write(fileWriter, "MinDriftCoefficientToSlipLaterally", MinDriftCoefficientToSlipLaterally);
        Utils.Write(fileWriter, "MinSlipRatioToSlipLongitudinally", MinSlipRatioToSlipLongitudinally);
        fileWriter.WriteLine("------ End Wheel ------");
    }

    public override void SerializeVariablesRec(SerializationWriter writer)
    {
        base.SerializeVariablesRec(writer);
        writer.Write(_lateralLeanAngle);
        _localToWorld.Serialize(writer);
        _localPosition.Serialize(writer);
        _localRotation.Serialize(writer);
        writer.Write(_damperVelocity);
        writer.Write(_contactNormalOffset);
        // Needed beside the contact offset because it stops at the lower stop: with the ground at
        // -0.3 and the stop at -0.15, it settles at -0.15. The next step derives the suspension
        // velocity from its change.
        writer.Write(_normalOffset);
        writer.Write(_aeroLoadImpulse);
    }

    public override void DeserializeVariablesRec(SerializationReader reader)
    {
        base.DeserializeVariablesRec(reader);
        _lateralLeanAngle = reader.ReadSingle();
        _localToWorld.Deserialize(reader);
        _localPosition.Deserialize(reader);
        _localRotation.Deserialize(reader);
        _damperVelocity = reader.ReadSingle();
        _contactNormalOffset = reader.ReadSingle();
        _normalOffset = reader.ReadSingle();
        _aeroLoadImpulse = reader.ReadSingle();
    }

    public override void PostDeserializeVariablesRec() { }

    private void ReadValues(SerializationReader reader)
    {
        // Sets the field, not the property, so the hotspot node is not moved here.
        _hotspotLocalPosition = reader.ReadFiniteVector3();
        _groundClearance = reader.ReadFinite();
        BumpDamping = reader.ReadFinite();
        ReboundDamping = reader.ReadFinite();
        // Must not be negative, because the damper force is clamped between -MaxDamperForce and
        // MaxDamperForce.
        MaxDamperForce = reader.ReadInRange(0f, float.MaxValue);
        MaxNormalVelocity = reader.ReadFinite();
        // Bypasses the property's setter, which would compute the empty length before the
        // stiffness and stops below are read.
        _springForceAtRest = reader.ReadFinite();
        SpringStiffnessBias = reader.ReadFinite();
        SpringStiffnessAtRest = reader.ReadFinite();
        _springEmptyLength = reader.ReadFinite();
        LowerStop = reader.ReadFinite();
        UpperStop = reader.ReadFinite();
        MinAngularVelocityToSlip = reader.ReadFinite();
        MinDriftCoefficientToSlipLaterally = reader.ReadFinite();
        MinSlipRatioToSlipLongitudinally = reader.ReadFinite();
        IsValid = true;
    }
}
