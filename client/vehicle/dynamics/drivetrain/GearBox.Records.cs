/*
 * Saves and restores the gearbox in the same two sets as the engine: the description with ratios,
 * efficiencies and shift times, and the variables with the present gear and shift progress. The
 * streams carry no names, so each reader must follow its writer's order exactly. The gearbox
 * handles its own fields first and then passes the call to its output shaft. Once a description is
 * read, PostDeserializeDescriptionRec must follow to put the box in first gear.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

public sealed partial class GearBox
{
    public override void SerializeDescriptionRec(SerializationWriter writer)
    {
        writer.Write((byte)_type);
        writer.Write(StartEfficiency);
        writer.Write(EndEfficiency);
        // Three arrays in a row: one inertia per gear wheel, then a start and an end ratio per
        // selectable ratio. The reader asks for them with fixed lengths, so their sizes are part
        // of the format.
        writer.Write(_gearInertiaArray);
        writer.Write(_startRatioArray);
        writer.Write(_endRatioArray);
        writer.Write(StartShiftTimeDown);
        writer.Write(EndShiftTimeDown);
        writer.Write(StartShiftTimeUp);
        writer.Write(EndShiftTimeUp);
        writer.Write(ReverseTime);
        writer.Write(AutoShiftDownCoefficient);
        writer.Write(AutoShiftUpCoefficient);
        writer.Write((byte)_minRatioId);
        writer.Write((byte)_maxRatioId);
        // Last, because both description readers turn to the shaft after the gearbox's own part.
        _outputShaft.SerializeDescriptionRec(writer);
    }

    public override void DeserializeDescriptionRec(SerializationReader reader)
    {
        DeserializeDescription(reader);
        _outputShaft.DeserializeDescriptionRec(reader);
    }

    public override void DeserializeOutdatedDescriptionRec(SerializationReader reader)
    {
        // The same helper as in the current form; what differs is the shaft's reader on the next
        // line.
        DeserializeDescription(reader);
        _outputShaft.DeserializeOutdatedDescriptionRec(reader);
    }

    /// <summary>A freshly described gearbox stands in first gear.</summary>
    public override void PostDeserializeDescriptionRec()
    {
        // The shaft finishes its own setup before a ratio is applied to the gearbox in front of
        // it.
        _outputShaft.PostDeserializeDescriptionRec();
        // The result is ignored, so a refusal here passes without notice.
        TryApplyRatioId(GearBoxRatio.First);
    }

    public override void WriteDescriptionFileRec(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start GearBox -----");
        Utils.Write(fileWriter, "Type", _type);
        Utils.Write(fileWriter, "StartEfficiency", StartEfficiency);
        Utils.Write(fileWriter, "EndEfficiency", EndEfficiency);
        Utils.Write(fileWriter, "InputGearInertia", GetGearInertia(GearBoxGear.Input));
        Utils.Write(fileWriter, "IdlerGearInertia", GetGearInertia(GearBoxGear.Idler));
        Utils.Write(fileWriter, "OutputGearInertia", GetGearInertia(GearBoxGear.Output));
        // Runs from reverse up to the last ratio before Count, so a ratio added to the enum
        // between them shows up without a change here. The enum's names become the labels.
        for (GearBoxRatio ratioId = GearBoxRatio.Reverse; ratioId < GearBoxRatio.Count; ratioId++)
        {
            Utils.Write(fileWriter, $"{ratioId}StartRatio", GetStartRatio(ratioId));
            Utils.Write(fileWriter, $"{ratioId}EndRatio", GetEndRatio(ratioId));
        }
        Utils.Write(fileWriter, "StartShiftTimeDown", StartShiftTimeDown);
        Utils.Write(fileWriter, "EndShiftTimeDown", EndShiftTimeDown);
        Utils.Write(fileWriter, "StartShiftTimeUp", StartShiftTimeUp);
        Utils.Write(fileWriter, "EndShiftTimeUp", EndShiftTimeUp);
        Utils.Write(fileWriter, "ReverseTime", ReverseTime);
        Utils.Write(fileWriter, "AutoShiftDownCoefficient", AutoShiftDownCoefficient);
        Utils.Write(fileWriter, "AutoShiftUpCoefficient", AutoShiftUpCoefficient);
        Utils.Write(fileWriter, "MinRatioId", _minRatioId);
        Utils.Write(fileWriter, "MaxRatioId", _maxRatioId);
        fileWriter.WriteLine("----- Start OutputShaft -----");
        _outputShaft.WriteDescriptionFileRec(fileWriter);
        fileWriter.WriteLine("------ End OutputShaft ------");
        fileWriter.WriteLine("------ End GearBox ------");
    }

    public override void SerializeVariablesRec(SerializationWriter writer)
    {
        base.SerializeVariablesRec(writer);
        writer.Write((byte)_state);
        // Both directions of the ratio are saved, so a restored box has the values in force at
        // that moment and need not derive them again.
        writer.Write(_inputOutputRatio);
        writer.Write(_outputInputRatio);
        _longitudinalVelocityAtRedLineArray.Serialize(writer);
        writer.Write(_elapsedTime);
        // The present ratio and the one being shifted to are kept apart. Together with the elapsed
        // time they let a shift that was under way go on after loading.
        writer.Write((byte)_ratioId);
        writer.Write((byte)_shiftedRatioId);
        _outputShaft.SerializeVariablesRec(writer);
    }

    public override void DeserializeVariablesRec(SerializationReader reader)
    {
        base.DeserializeVariablesRec(reader);
        _state = (GearBoxState)reader.ReadId((int)GearBoxState.Count);
        _inputOutputRatio = reader.ReadSingle();
        _outputInputRatio = reader.ReadSingle();
        _longitudinalVelocityAtRedLineArray.Deserialize(reader);
        _elapsedTime = reader.ReadSingle();
        // Read in the order they were written, present ratio first. Both have the same type, so
        // swapping the lines would go unnoticed by the compiler.
        _ratioId = ReadRatioId(reader);
        _shiftedRatioId = ReadRatioId(reader);
        _outputShaft.DeserializeVariablesRec(reader);
    }

    public override void PostDeserializeVariablesRec() => _outputShaft.PostDeserializeVariablesRec();

    /// <summary>
    /// One place for the bound of all ratio ids, in the description and in the variables. It is
    /// Eighth here, where the other ids pass their Count.
    /// </summary>
    private static GearBoxRatio ReadRatioId(SerializationReader reader) => (GearBoxRatio)reader.ReadId((int)GearBoxRatio.Eighth);

    private void DeserializeDescription(SerializationReader reader)
    {
        _type = (GearBoxType)reader.ReadId((int)GearBoxType.Count);
        StartEfficiency = reader.ReadFinite();
        EndEfficiency = reader.ReadFinite();
        // The length is given by the enum, so adding a gear wheel changes how much is read and
        // breaks older data.
        _gearInertiaArray = reader.ReadFiniteArray((int)GearBoxGear.Count);
        _startRatioArray = reader.ReadFiniteArray(RatioCount);
        _endRatioArray = reader.ReadFiniteArray(RatioCount);
        StartShiftTimeDown = reader.ReadFinite();
        EndShiftTimeDown = reader.ReadFinite();
        StartShiftTimeUp = reader.ReadFinite();
        EndShiftTimeUp = reader.ReadFinite();
        ReverseTime = reader.ReadFinite();
        AutoShiftDownCoefficient = reader.ReadFinite();
        AutoShiftUpCoefficient = reader.ReadFinite();
        _minRatioId = ReadRatioId(reader);
        _maxRatioId = ReadRatioId(reader);
        // Equal bounds pass, giving a box with a single ratio. A reversed range throws before
        // IsValid is set, though the fields above already hold the values just read.
        if (_minRatioId > _maxRatioId) throw new InvalidDataException($"A gearbox from {_minRatioId} to {_maxRatioId}");
        IsValid = true;
    }
}
