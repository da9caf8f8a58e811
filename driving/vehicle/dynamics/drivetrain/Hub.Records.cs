/*
 * Saves and restores a hub in two binary records: the description, with its settings and
 * dimensions, and the variables, with its motion, contact and friction. Neither record written
 * here contains field names, so each reader must take the values in exactly the order and types of
 * its writer. The description readers share ReadFlags and ReadValues and only store what they
 * read, so PostDeserializeDescriptionRec has to run afterwards to update the derived values. The
 * variables include their derived values and need no such step here. WriteDescriptionFileRec
 * writes a labelled text version.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>The data of a hub in descriptions and in replays.</summary>
public abstract partial class Hub
{
    public override void SerializeDescriptionRec(SerializationWriter writer)
    {
        writer.Write(IsBrakingControlEnabled);
        writer.Write(IsAbsControlEnabled);
        writer.Write(IsHandBrakeEnabled);
        writer.Write(IsTractionControlEnabled);
        // The shaft's anchor sits between the flags and the numbers, which is why reading is split
        // into ReadFlags and ReadValues around it.
        _axleShaftAnchor.SerializeDescription(writer);
        writer.Write(_direction);
        writer.Write(_radius);
        writer.Write(_width);
        writer.Write(_mass);
        writer.Write(FrictionImpulsesCombination);
        writer.Write(_drivenCoefficient);
        writer.Write(_degreeOfFreedom);
    }

    public override void DeserializeDescriptionRec(SerializationReader reader)
    {
        ReadFlags(reader);
        _axleShaftAnchor.DeserializeDescription(reader);
        ReadValues(reader);
    }

    /// <summary>
    /// Differs from the current format only in how the anchor is read. A change to ReadFlags or
    /// ReadValues therefore affects both formats.
    /// </summary>
    public override void DeserializeOutdatedDescriptionRec(SerializationReader reader)
    {
        ReadFlags(reader);
        _axleShaftAnchor.DeserializeOutdatedDescription(reader);
        ReadValues(reader);
    }

    /// <summary>
    /// The slip ratio and the contact's velocity depend on the radius, which the readers set
    /// without recomputing anything. On the ground at 20 m/s and 40 rad/s, a radius of 0.5 m gives
    /// a slip ratio of 0, but 0.4 m gives -0.2 and a sliding velocity of 4 m/s.
    /// </summary>
    public override void PostDeserializeDescriptionRec()
    {
        UpdateRotorInertia();
        UpdateSlipRatio();
        UpdateSlipAngle();
        UpdateContactLongitudinalVelocity();
    }

    /// <summary>
    /// Uses the order of the binary description, but leaves out the degrees of freedom.
    /// </summary>
    public override void WriteDescriptionFileRec(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start Hub -----");
        Utils.Write(fileWriter, "IsBrakingControlEnabled", IsBrakingControlEnabled);
        Utils.Write(fileWriter, "IsAbsControlEnabled", IsAbsControlEnabled);
        Utils.Write(fileWriter, "IsHandBrakeEnabled", IsHandBrakeEnabled);
        Utils.Write(fileWriter, "IsTractionControlEnabled", IsTractionControlEnabled);
        fileWriter.WriteLine("----- Start AxleShaftAnchor -----");
        _axleShaftAnchor.WriteDescriptionFile(fileWriter);
        fileWriter.WriteLine("------ End AxleShaftAnchor ------");
        Utils.Write(fileWriter, "Direction", _direction);
        Utils.Write(fileWriter, "Radius", _radius);
        Utils.Write(fileWriter, "Width", _width);
        Utils.Write(fileWriter, "Mass", _mass);
        Utils.Write(fileWriter, "FrictionImpulsesCombination", FrictionImpulsesCombination);
        Utils.Write(fileWriter, "DrivenCoefficient", _drivenCoefficient);
        fileWriter.WriteLine("------ End Hub ------");
    }

    public override void SerializeVariablesRec(SerializationWriter writer)
    {
        // The base class's data comes first, here and in DeserializeVariablesRec.
        base.SerializeVariablesRec(writer);
        _axleShaftAnchor.SerializeVariables(writer);
        writer.Write(_lateralVelocity);
        writer.Write(_longitudinalVelocity);
        writer.Write(_angularVelocity);
        writer.Write(_slipRatio);
        writer.Write(_slipAngle);
        writer.Write(_deltaAngle);
        writer.Write(_angle);
        writer.Write(_loadImpulse);
        _contactLateral.Serialize(writer);
        _contactLocalLateral.Serialize(writer);
        _contactNormal.Serialize(writer);
        _contactLocalNormal.Serialize(writer);
        _contactLongitudinal.Serialize(writer);
        _contactLocalLongitudinal.Serialize(writer);
        _contactPosition.Serialize(writer);
        _contactLocalAnchor.Serialize(writer);
        writer.Write(_contactLongitudinalVelocity);
        writer.Write(_oneStepExtraLateralFrictionScale);
        // Writes the field because the LateralFriction property already includes the extra scale.
        // With a friction of 1.2 and a scale of 0.5, the property returns 1.8, and a restored hub
        // would apply the scale again and get 2.7.
        writer.Write(_lateralFriction);
        writer.Write(_oneStepExtraLongitudinalFrictionScale);
        writer.Write(_longitudinalFriction);
        writer.Write(_lateralFrictionImpulse);
        writer.Write(_longitudinalFrictionImpulse);
        writer.Write(_combinedLateralFrictionImpulse);
        writer.Write(_combinedLongitudinalFrictionImpulse);
        writer.Write(_lateralSlippingCoefficient);
        writer.Write(_longitudinalSlippingCoefficient);
    }

    public override void DeserializeVariablesRec(SerializationReader reader)
    {
        base.DeserializeVariablesRec(reader);
        _axleShaftAnchor.DeserializeVariables(reader);
        // Assigns fields instead of properties, whose setters have side effects: LateralVelocity
        // would recompute the slip angle, DeltaAngle would turn the hub once more, and
        // LateralFrictionImpulse would combine the impulses from partly restored data.
        _lateralVelocity = reader.ReadSingle();
        _longitudinalVelocity = reader.ReadSingle();
        _angularVelocity = reader.ReadSingle();
        _slipRatio = reader.ReadSingle();
        _slipAngle = reader.ReadSingle();
        _deltaAngle = reader.ReadSingle();
        _angle = reader.ReadSingle();
        _loadImpulse = reader.ReadSingle();
        _contactLateral.Deserialize(reader);
        _contactLocalLateral.Deserialize(reader);
        _contactNormal.Deserialize(reader);
        _contactLocalNormal.Deserialize(reader);
        _contactLongitudinal.Deserialize(reader);
        _contactLocalLongitudinal.Deserialize(reader);
        _contactPosition.Deserialize(reader);
        _contactLocalAnchor.Deserialize(reader);
        _contactLongitudinalVelocity = reader.ReadSingle();
        _oneStepExtraLateralFrictionScale = reader.ReadSingle();
        _lateralFriction = reader.ReadSingle();
        _oneStepExtraLongitudinalFrictionScale = reader.ReadSingle();
        _longitudinalFriction = reader.ReadSingle();
        _lateralFrictionImpulse = reader.ReadSingle();
        _longitudinalFrictionImpulse = reader.ReadSingle();
        _combinedLateralFrictionImpulse = reader.ReadSingle();
        _combinedLongitudinalFrictionImpulse = reader.ReadSingle();
        _lateralSlippingCoefficient = reader.ReadSingle();
        _longitudinalSlippingCoefficient = reader.ReadSingle();
    }

    private void ReadFlags(SerializationReader reader)
    {
        IsBrakingControlEnabled = reader.ReadBoolean();
        IsAbsControlEnabled = reader.ReadBoolean();
        IsHandBrakeEnabled = reader.ReadBoolean();
        IsTractionControlEnabled = reader.ReadBoolean();
    }

    private void ReadValues(SerializationReader reader)
    {
        _direction = reader.ReadFinite();
        // The lower limit keeps the radius above 0, because the conversion from slip ratio to
        // angular velocity divides by it.
        _radius = reader.ReadInRange(0.01f, 10f);
        _width = reader.ReadInRange(0f, 10f);
        _mass = reader.ReadInRange(0.01f, 10_000f);
        FrictionImpulsesCombination = reader.ReadFinite();
        _drivenCoefficient = reader.ReadFinite();
        _degreeOfFreedom = reader.ReadSingleArray();
    }
}
