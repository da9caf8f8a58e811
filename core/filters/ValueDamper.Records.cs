/*
 * Stores a damper in two groups: the switches and limits that configure it, and the state that
 * UpdateValue carries from step to step. The binary form has no names, so a change to the order or
 * types in a writer needs the same change in its reader. The three switches are in both groups, as
 * booleans in a description and within _flags in a frame.
 */
using Zorvik.Serialization;

namespace Zorvik.Common;

/// <summary>Serializes the damper for vehicle descriptions and rewind frames.</summary>
public partial class ValueDamper
{
    public void SerializeDescription(SerializationWriter writer)
    {
        writer.Write(IsVelocityControlled);
        writer.Write(IsAccelerationClamped);
        writer.Write(IsVelocityClamped);
        writer.Write(_maxAcceleration);
        writer.Write(_maxVelocity);
        writer.Write(_maxValue);
        writer.Write(_convergenceTime);
    }

    public void DeserializeDescription(SerializationReader reader)
    {
        IsVelocityControlled = reader.ReadBoolean();
        IsAccelerationClamped = reader.ReadBoolean();
        IsVelocityClamped = reader.ReadBoolean();
        _maxAcceleration = reader.ReadFinite();
        // This sets the field and not the MaxVelocity property, whose setter would turn velocity
        // control off and velocity clamping on, and so overwrite the switches read above.
        _maxVelocity = reader.ReadFinite();
        _maxValue = reader.ReadFinite();
        _convergenceTime = reader.ReadFinite();
    }

    /// <summary>Reads a description from an older version. The layout has never changed.</summary>
    public void DeserializeOutdatedDescription(SerializationReader reader) => DeserializeDescription(reader);

    public void SerializeVariables(SerializationWriter writer)
    {
        _flags.Serialize(writer);
        writer.Write(_acceleration);
        // UpdateValue limits acceleration relative to the last velocity, so a frame needs the
        // velocity as well as the value for the movement to resume unchanged.
        writer.Write(_velocity);
        writer.Write(_value);
        writer.Write(_valueCommand);
    }

    public void DeserializeVariables(SerializationReader reader)
    {
        _flags.Deserialize(reader);
        _acceleration = reader.ReadSingle();
        _velocity = reader.ReadSingle();
        _value = reader.ReadSingle();
        _valueCommand = reader.ReadSingle();
    }

    public void WriteDescriptionFile(TextWriter fileWriter)
    {
        Utils.Write(fileWriter, "IsVelocityControlled", IsVelocityControlled);
        Utils.Write(fileWriter, "IsAccelerationClamped", IsAccelerationClamped);
        Utils.Write(fileWriter, "IsVelocityClamped", IsVelocityClamped);
        Utils.Write(fileWriter, "MaxAcceleration", _maxAcceleration);
        Utils.Write(fileWriter, "MaxVelocity", _maxVelocity);
        Utils.Write(fileWriter, "MaxValue", _maxValue);
        Utils.Write(fileWriter, "ConvergenceTime", _convergenceTime);
    }
}
