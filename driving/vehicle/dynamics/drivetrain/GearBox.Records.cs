/*
 * Stores and restores the gearbox in two binary records, and dumps its settings as text. The
 * description record holds the tuning values, the variables record the momentary state such as the
 * engaged gear and a shift in progress. Values carry no names in the binary records, so each
 * writer and its reader must handle the same fields in the same order and width. Every step ends
 * or begins with the output shaft, which continues the recursion down the drivetrain. After a
 * description is read, the post step engages a gear within the new limits.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

public sealed partial class GearBox
{
    public override void SerializeDescriptionRec(SerializationWriter writer)
    {
        writer.Write((byte)_type);
        writer.Write(_startEfficiency);
        writer.Write(_endEfficiency);
        writer.Write(_gearInertiaArray);
        writer.Write(_startRatioArray);
        writer.Write(_endRatioArray);
        writer.Write(_startShiftTimeDown);
        writer.Write(_endShiftTimeDown);
        writer.Write(_startShiftTimeUp);
        writer.Write(_endShiftTimeUp);
        writer.Write(_reverseTime);
        writer.Write(_autoShiftDownCoefficient);
        writer.Write(_autoShiftUpCoefficient);
        writer.Write((byte)_minRatioId);
        writer.Write((byte)_maxRatioId);
        _outputShaft.SerializeDescriptionRec(writer);
    }

    public override void DeserializeDescriptionRec(SerializationReader reader)
    {
        DeserializeDescription(reader);
        _outputShaft.DeserializeDescriptionRec(reader);
    }

    /// <summary>
    /// The gearbox's own fields are read exactly as in a current description; only the output shaft
    /// takes its separate path for outdated data.
    /// </summary>
    public override void DeserializeOutdatedDescriptionRec(SerializationReader reader)
    {
        DeserializeDescription(reader);
        _outputShaft.DeserializeOutdatedDescriptionRec(reader);
    }

    /// <summary>Selects first gear after a description was read.</summary>
    public override void PostDeserializeDescriptionRec()
    {
        // The limits must be loaded by now, because the request is clamped to them: with a range
        // of Second to Fifth, asking for First engages Second.
        _outputShaft.PostDeserializeDescriptionRec();
        TryApplyRatioId(GearBoxRatio.First);
    }

    public override void WriteDescriptionFileRec(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start GearBox -----");
        Utils.Write(fileWriter, "Type", _type);
        Utils.Write(fileWriter, "StartEfficiency", _startEfficiency);
        Utils.Write(fileWriter, "EndEfficiency", _endEfficiency);
        Utils.Write(fileWriter, "InputGearInertia", GetGearInertia(GearBoxGear.Input));
        Utils.Write(fileWriter, "IdlerGearInertia", GetGearInertia(GearBoxGear.Idler));
        Utils.Write(fileWriter, "OutputGearInertia", GetGearInertia(GearBoxGear.Output));
        // Relies on Reverse being the lowest id and on ids without gaps up to Count. The id's name
        // becomes part of the label, as in "FirstStartRatio", so renaming an enum member changes
        // the dump.
        for (GearBoxRatio ratioId = GearBoxRatio.Reverse; ratioId < GearBoxRatio.Count; ratioId++)
        {
            Utils.Write(fileWriter, $"{ratioId}StartRatio", GetStartRatio(ratioId));
            Utils.Write(fileWriter, $"{ratioId}EndRatio", GetEndRatio(ratioId));
        }
        Utils.Write(fileWriter, "StartShiftTimeDown", _startShiftTimeDown);
        Utils.Write(fileWriter, "EndShiftTimeDown", _endShiftTimeDown);
        Utils.Write(fileWriter, "StartShiftTimeUp", _startShiftTimeUp);
        Utils.Write(fileWriter, "EndShiftTimeUp", _endShiftTimeUp);
        Utils.Write(fileWriter, "ReverseTime", _reverseTime);
        Utils.Write(fileWriter, "AutoShiftDownCoefficient", _autoShiftDownCoefficient);
        Utils.Write(fileWriter, "AutoShiftUpCoefficient", _autoShiftUpCoefficient);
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
        writer.Write(InputOutputRatio);
        writer.Write(OutputInputRatio);
        _longitudinalVelocityAtRedLineArray.Serialize(writer);
        writer.Write(_elapsedTime);
        writer.Write((byte)_ratioId);
        writer.Write((byte)_shiftedRatioId);
        _outputShaft.SerializeVariablesRec(writer);
    }

    public override void DeserializeVariablesRec(SerializationReader reader)
    {
        base.DeserializeVariablesRec(reader);
        // Read rather than derived with UpdateState, which only knows Reverse, Neutral and Drive
        // and would lose a shift in progress.
        _state = (GearBoxState)reader.ReadId((int)GearBoxState.Count);
        _globalRatioArray[(int)GearBoxGlobalRatio.InputOutput] = reader.ReadSingle();
        _globalRatioArray[(int)GearBoxGlobalRatio.OutputInput] = reader.ReadSingle();
        _longitudinalVelocityAtRedLineArray.Deserialize(reader);
        _elapsedTime = reader.ReadSingle();
        // Both gears are assigned directly. TrySetRatioId would make them equal and end the shift,
        // whereas a record with Second engaged and Third requested must resume with its elapsed
        // time.
        _ratioId = ReadRatioId(reader);
        _shiftedRatioId = ReadRatioId(reader);
        _outputShaft.DeserializeVariablesRec(reader);
    }

    /// <summary>
    /// Selects no gear, unlike the description's post step, so the restored one stays engaged.
    /// </summary>
    public override void PostDeserializeVariablesRec() => _outputShaft.PostDeserializeVariablesRec();

    private static GearBoxRatio ReadRatioId(SerializationReader reader) => (GearBoxRatio)reader.ReadId((int)GearBoxRatio.Eighth);

    private void DeserializeDescription(SerializationReader reader)
    {
        _type = (GearBoxType)reader.ReadId((int)GearBoxType.Count);
        _startEfficiency = reader.ReadFinite();
        _endEfficiency = reader.ReadFinite();
        _gearInertiaArray = reader.ReadFiniteArray((int)GearBoxGear.Count);
        _startRatioArray = reader.ReadFiniteArray(RatioCount);
        _endRatioArray = reader.ReadFiniteArray(RatioCount);
        _startShiftTimeDown = reader.ReadFinite();
        _endShiftTimeDown = reader.ReadFinite();
        _startShiftTimeUp = reader.ReadFinite();
        _endShiftTimeUp = reader.ReadFinite();
        _reverseTime = reader.ReadFinite();
        _autoShiftDownCoefficient = reader.ReadFinite();
        _autoShiftUpCoefficient = reader.ReadFinite();
        _minRatioId = ReadRatioId(reader);
        _maxRatioId = ReadRatioId(reader);
        // TrySetShiftedRatioId clamps requests between these limits and needs them in order. Equal
        // limits pass and leave a single gear; Second to First is rejected.
        if (_minRatioId > _maxRatioId)
            throw new InvalidDataException($"Invalid range of gears: {_minRatioId} to {_maxRatioId}");
        // Reached only when all reads and the range check succeed. IsValidRec also asks the output
        // shaft, which the callers read next.
        IsValid = true;
    }
}
