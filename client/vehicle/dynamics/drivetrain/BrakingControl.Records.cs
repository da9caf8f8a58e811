using Zorvik.Serialization;

namespace Zorvik.Vehicle;

public sealed partial class BrakingControl
{
    public void SerializeDescription(SerializationWriter writer)
    {
        writer.Write(IsAbsControlEnabled);
        writer.Write(IsTractionControlEnabled);
        writer.Write(AbsControlVelocityActivation);
        writer.WriteObject(AbsControlSlipRatioCurve);
        writer.WriteObject(HandBrakeSlipRatioCurve);
        writer.Write(HandBrakeDampingCoefficient);
        writer.Write(TractionControlVelocityActivation);
        writer.WriteObject(StartTractionControlSlipRatioCurve);
        writer.WriteObject(EndTractionControlSlipRatioCurve);
    }

    public void DeserializeDescription(SerializationReader reader)
    {
        IsAbsControlEnabled = reader.ReadBoolean();
        IsTractionControlEnabled = reader.ReadBoolean();
        AbsControlVelocityActivation = reader.ReadFinite();
        AbsControlSlipRatioCurve = reader.ReadCurve();
        HandBrakeSlipRatioCurve = reader.ReadCurve();
        HandBrakeDampingCoefficient = reader.ReadFinite();
        TractionControlVelocityActivation = reader.ReadFinite();
        StartTractionControlSlipRatioCurve = reader.ReadCurve();
        EndTractionControlSlipRatioCurve = reader.ReadCurve();
    }

    public void DeserializeOutdatedDescription(SerializationReader reader) => DeserializeDescription(reader);

    public void PostDeserializeDescription()
    {
    }

    public void WriteDescriptionFile(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start BrakingControl -----");
        Utils.Write(fileWriter, "IsAbsControlEnabled", IsAbsControlEnabled);
        Utils.Write(fileWriter, "IsTractionControlEnabled", IsTractionControlEnabled);
        Utils.Write(fileWriter, "AbsControlVelocityActivation", AbsControlVelocityActivation, " m/s");
        Utils.Write(fileWriter, "AbsControlSlipRatioCurve", AbsControlSlipRatioCurve);
        Utils.Write(fileWriter, "HandBrakeSlipRatioCurve", HandBrakeSlipRatioCurve);
        Utils.Write(fileWriter, "HandBrakeDampingCoefficient", HandBrakeDampingCoefficient);
        Utils.Write(fileWriter, "TractionControlVelocityActivation", TractionControlVelocityActivation, " m/s");
        Utils.Write(fileWriter, "StartTractionControlSlipRatioCurve", StartTractionControlSlipRatioCurve);
        Utils.Write(fileWriter, "EndTractionControlSlipRatioCurve", EndTractionControlSlipRatioCurve);
        fileWriter.WriteLine("------ End BrakingControl ------");
    }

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
        _pedalPosition = reader.ReadSingle();
        _position = reader.ReadSingle();
    }
}
