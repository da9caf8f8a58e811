/*
 * Saves and restores the braking control in two separate records: the description with its
 * settings, and the variables with its state during driving. Each serializing method has a
 * deserializing counterpart that must read the same values in the same order and with matching
 * types. The description can also be written as labelled text, which nothing here reads back.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

public sealed partial class BrakingControl
{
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

    /// <summary>
    /// The two switches come first and are stored through their properties, which change single
    /// bits of the flags. The other settings go straight into their fields, replacing the curve
    /// objects.
    /// </summary>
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
    /// Outdated descriptions are read with the current layout, so a value added to
    /// DeserializeDescription is expected in them as well.
    /// </summary>
    public void DeserializeOutdatedDescription(SerializationReader reader) => DeserializeDescription(reader);

    public void PostDeserializeDescription() { }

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
    /// The flags contain the two enabled switches too, so these are part of both records.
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
        _flags.Deserialize(reader);
        _absControlSlipRatio = reader.ReadSingle();
        _handBrakeSlipRatio = reader.ReadSingle();
        _tractionControlSlipRatio = reader.ReadSingle();
        _pedalPreviousPosition = reader.ReadSingle();
        // Assigned to the field, because the setter of PedalPosition would overwrite the previous
        // position that has just been read.
        _pedalPosition = reader.ReadSingle();
        _position = reader.ReadSingle();
    }
}
