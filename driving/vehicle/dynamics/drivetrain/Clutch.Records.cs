/*
 * Stores and restores the clutch in two records: the description with its fixed properties, and
 * the variables that change while driving. Each method handles the clutch's own values and then
 * passes the same writer or reader to the output shaft, so reads must follow the order of the
 * writes exactly.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

public sealed partial class Clutch
{
    public override void SerializeDescriptionRec(SerializationWriter writer)
    {
        // Unused since the first version of the format.
        writer.Write((byte)0);
        writer.Write(_inertiaArray);
        writer.Write(_engagingTime);
        writer.Write(_disengagingTime);
        _outputShaft.SerializeDescriptionRec(writer);
    }

    public override void DeserializeDescriptionRec(SerializationReader reader)
    {
        DeserializeDescription(reader);
        _outputShaft.DeserializeDescriptionRec(reader);
    }

    public override void DeserializeOutdatedDescriptionRec(SerializationReader reader)
    {
        DeserializeDescription(reader);
        _outputShaft.DeserializeOutdatedDescriptionRec(reader);
    }

    public override void PostDeserializeDescriptionRec() => _outputShaft.PostDeserializeDescriptionRec();

    public override void WriteDescriptionFileRec(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start Clutch -----");
        // Appears only in this text. The binary description leaves the type out, as StartRec
        // derives it from the gearbox.
        Utils.Write(fileWriter, "Type", _type);
        Utils.Write(fileWriter, "InputInertia", GetInertia(ClutchGear.Input));
        Utils.Write(fileWriter, "OutputInertia", GetInertia(ClutchGear.Output));
        Utils.Write(fileWriter, "EngagingTime", _engagingTime);
        Utils.Write(fileWriter, "DisengagingTime", _disengagingTime);
        fileWriter.WriteLine("----- Start OutputShaft -----");
        _outputShaft.WriteDescriptionFileRec(fileWriter);
        fileWriter.WriteLine("----- End OutputShaft -----");
        fileWriter.WriteLine("------ End Clutch ------");
    }

    public override void SerializeVariablesRec(SerializationWriter writer)
    {
        base.SerializeVariablesRec(writer);
        writer.Write((byte)_state);
        // Lets a half-finished movement go on where it was: AdvanceRamp computes the position from
        // this timer. With an engaging time of 0.2, a timer of 0.1 means exp(-3), about 0.05.
        writer.Write(_stateTimer);
        writer.Write(_position);
        _outputShaft.SerializeVariablesRec(writer);
    }

    public override void DeserializeVariablesRec(SerializationReader reader)
    {
        base.DeserializeVariablesRec(reader);
        // Set directly, because TrySetState would reset the timer and SetPosition would start a
        // shaft update in the middle of reading.
        _state = (ClutchState)reader.ReadId((int)ClutchState.Count);
        _stateTimer = reader.ReadSingle();
        _position = reader.ReadSingle();
        _outputShaft.DeserializeVariablesRec(reader);
    }

    public override void PostDeserializeVariablesRec() => _outputShaft.PostDeserializeVariablesRec();

    private void DeserializeDescription(SerializationReader reader)
    {
        // Skips the leading byte that SerializeDescriptionRec writes, to keep the following reads
        // aligned.
        reader.ReadByte();
        _inertiaArray = reader.ReadFiniteArray((int)ClutchGear.Count);
        _engagingTime = reader.ReadFinite();
        _disengagingTime = reader.ReadFinite();
        // Comes last, so a read that throws doesn't mark the clutch as valid.
        IsValid = true;
    }
}
