/*
 * Stores and restores the engine, and through its drive shaft the rest of the drivetrain behind
 * it. The description holds curves, limits and times, while the variables hold the running state.
 * Both are plain sequences in which position alone tells one value from the next, so each writer
 * and its reader must list the same items in the same order. The engine's own items come first and
 * the drive shaft's follow. WriteDescriptionFileRec writes the description as labelled text, which
 * nothing here reads back.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

public sealed partial class Engine
{
    /// <summary>
    /// A new value has to be added here and at the same place in DeserializeDescription.
    /// Descriptions stored earlier lack it, so their reads would be shifted from that point on.
    /// </summary>
    public override void SerializeDescriptionRec(SerializationWriter writer)
    {
        writer.Write(IsStallingStateEnabled);
        writer.Write(HasTurboCompressor);
        _rumble.SerializeDescription(writer);
        writer.WriteObject(_starterTorqueCurve);
        writer.WriteObject(_noThrottleTorqueCurve);
        writer.WriteObject(_torqueCurve);
        writer.WriteObject(_lowRpmTorqueCurve);
        // The scales follow the curve they belong to, start before end. Swapping two neighbouring
        // floats would raise no error on reading and would just exchange their values.
        writer.Write(_startLowRpmTorqueCurveScale);
        writer.Write(_endLowRpmTorqueCurveScale);
        writer.WriteObject(_highRpmTorqueCurve);
        writer.Write(_startHighRpmTorqueCurveScale);
        writer.Write(_endHighRpmTorqueCurveScale);
        // Deceleration precedes acceleration, here and in the reader.
        writer.Write(_deceleration);
        writer.Write(_acceleration);
        _idleOscillator.SerializeDescription(writer);
        writer.Write(DescribedIdleVelocity);
        writer.Write(DescribedRedLine);
        writer.Write(DescribedMaxVelocity);
        writer.Write(_startRpmScale);
        writer.Write(_endRpmScale);
        // Written even if HasTurboCompressor is false, so the layout is the same for every engine
        // and the reader needs no branch.
        _turboCompressor.SerializeDescription(writer);
        writer.WriteObject(_pedalPressingTimeCurve);
        writer.Write(_startingTime);
        writer.Write(_stallingTime);
        writer.Write(_limiterTime);
        // Must be last, as the reader hands over to the drive shaft only after all the engine's
        // values.
        _driveShaft.SerializeDescriptionRec(writer);
    }

    public override void DeserializeDescriptionRec(SerializationReader reader)
    {
        DeserializeDescription(reader);
        _driveShaft.DeserializeDescriptionRec(reader);
    }

    /// <summary>
    /// Differs from DeserializeDescriptionRec only in the call to the drive shaft. The engine's
    /// part has one layout for both, so a change in DeserializeDescription affects outdated
    /// descriptions too.
    /// </summary>
    public override void DeserializeOutdatedDescriptionRec(SerializationReader reader)
    {
        DeserializeDescription(reader);
        _driveShaft.DeserializeOutdatedDescriptionRec(reader);
    }

    public override void PostDeserializeDescriptionRec() => _driveShaft.PostDeserializeDescriptionRec();

    /// <summary>
    /// Follows the order of SerializeDescriptionRec, which makes the text easy to compare with the
    /// binary record. Nested parts write their own lines between a start and an end line.
    /// </summary>
    public override void WriteDescriptionFileRec(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start Engine -----");
        Utils.Write(fileWriter, "IsStallingStateEnabled", IsStallingStateEnabled);
        Utils.Write(fileWriter, "HasTurboCompressor", HasTurboCompressor);
        fileWriter.WriteLine("----- Start Rumble -----");
        _rumble.WriteDescriptionFile(fileWriter);
        fileWriter.WriteLine("------ End Rumble ------");
        Utils.Write(fileWriter, "StarterTorqueCurve", _starterTorqueCurve);
        Utils.Write(fileWriter, "NoThrottleTorqueCurve", _noThrottleTorqueCurve);
        Utils.Write(fileWriter, "TorqueCurve", _torqueCurve);
        Utils.Write(fileWriter, "LowRpmTorqueCurve", _lowRpmTorqueCurve);
        Utils.Write(fileWriter, "StartLowRpmTorqueCurveScale", _startLowRpmTorqueCurveScale);
        Utils.Write(fileWriter, "EndLowRpmTorqueCurveScale", _endLowRpmTorqueCurveScale);
        Utils.Write(fileWriter, "HighRpmTorqueCurve", _highRpmTorqueCurve);
        Utils.Write(fileWriter, "StartHighRpmTorqueCurveScale", _startHighRpmTorqueCurveScale);
        Utils.Write(fileWriter, "EndHighRpmTorqueCurveScale", _endHighRpmTorqueCurveScale);
        Utils.Write(fileWriter, "Deceleration", _deceleration);
        Utils.Write(fileWriter, "Acceleration", _acceleration);
        fileWriter.WriteLine("----- Start IdleOscillator -----");
        _idleOscillator.WriteDescriptionFile(fileWriter);
        fileWriter.WriteLine("------ End IdleOscillator ------");
        // The labels of these three values omit the prefix of the properties they come from.
        Utils.Write(fileWriter, "IdleVelocity", DescribedIdleVelocity);
        Utils.Write(fileWriter, "RedLine", DescribedRedLine);
        Utils.Write(fileWriter, "MaxVelocity", DescribedMaxVelocity);
        Utils.Write(fileWriter, "StartRpmScale", _startRpmScale);
        Utils.Write(fileWriter, "EndRpmScale", _endRpmScale);
        fileWriter.WriteLine("----- Start TurboCompressor -----");
        _turboCompressor.WriteDescriptionFile(fileWriter);
        fileWriter.WriteLine("------ End TurboCompressor ------");
        Utils.Write(fileWriter, "PedalPressingTimeCurve", _pedalPressingTimeCurve);
        Utils.Write(fileWriter, "StartingTime", _startingTime);
        Utils.Write(fileWriter, "StallingTime", _stallingTime);
        Utils.Write(fileWriter, "LimiterTime", _limiterTime);
        fileWriter.WriteLine("----- Start DriveShaft -----");
        _driveShaft.WriteDescriptionFileRec(fileWriter);
        fileWriter.WriteLine("------ End DriveShaft ------");
        fileWriter.WriteLine("------ End Engine ------");
    }

    public override void SerializeVariablesRec(SerializationWriter writer)
    {
        // The base class's values lead the record, so the reader has to call its base method first
        // as well.
        base.SerializeVariablesRec(writer);
        // Each state takes one byte, so the enum values must stay below 256. Renumbering them
        // would change the meaning of records already stored.
        writer.Write((byte)_state);
        writer.Write((byte)_starterState);
        // Saved along with the states, so that the time already spent in the current state isn't
        // lost on loading.
        writer.Write(_stateTimer);
        _rumble.SerializeVariables(writer);
        _idleOscillator.SerializeVariables(writer);
        _turboCompressor.SerializeVariables(writer);
        // Four floats in a row with nothing to tell them apart: the pedal's maximum, the pedal,
        // the position and the idle position. The reader depends on this order.
        writer.Write(_maxPedalPosition);
        writer.Write(_pedalPosition);
        writer.Write(_position);
        writer.Write(_idlePosition);
        _driveShaft.SerializeVariablesRec(writer);
    }

    public override void DeserializeVariablesRec(SerializationReader reader)
    {
        base.DeserializeVariablesRec(reader);
        // The limit passed to ReadId is the enum's Count, so it grows with the enum as long as
        // Count stays last.
        _state = (EngineState)reader.ReadId((int)EngineState.Count);
        _starterState = (EngineStarterState)reader.ReadId((int)EngineStarterState.Count);
        // The values go straight into the fields, without any state change or recalculation at
        // this point. PostDeserializeVariablesRec is a separate pass for work that follows the
        // reading.
        _stateTimer = reader.ReadSingle();
        _rumble.DeserializeVariables(reader);
        _idleOscillator.DeserializeVariables(reader);
        _turboCompressor.DeserializeVariables(reader);
        _maxPedalPosition = reader.ReadSingle();
        _pedalPosition = reader.ReadSingle();
        _position = reader.ReadSingle();
        _idlePosition = reader.ReadSingle();
        _driveShaft.DeserializeVariablesRec(reader);
    }

    public override void PostDeserializeVariablesRec() => _driveShaft.PostDeserializeVariablesRec();

    /// <summary>
    /// Shared by the current and the outdated path. It stops before the drive shaft, because the
    /// two callers continue there with different methods.
    /// </summary>
    private void DeserializeDescription(SerializationReader reader)
    {
        IsStallingStateEnabled = reader.ReadBoolean();
        HasTurboCompressor = reader.ReadBoolean();
        // The rumble, idle oscillator and turbo compressor read their own parts from the same
        // reader. Each must consume exactly what it wrote, or everything after it is misread.
        _rumble.DeserializeDescription(reader);
        _starterTorqueCurve = reader.ReadCurve();
        _noThrottleTorqueCurve = reader.ReadCurve();
        _torqueCurve = reader.ReadCurve();
        _lowRpmTorqueCurve = reader.ReadCurve();
        _startLowRpmTorqueCurveScale = reader.ReadFinite();
        _endLowRpmTorqueCurveScale = reader.ReadFinite();
        _highRpmTorqueCurve = reader.ReadCurve();
        _startHighRpmTorqueCurveScale = reader.ReadFinite();
        _endHighRpmTorqueCurveScale = reader.ReadFinite();
        _deceleration = reader.ReadFinite();
        _acceleration = reader.ReadFinite();
        _idleOscillator.DeserializeDescription(reader);
        DescribedIdleVelocity = reader.ReadFinite();
        DescribedRedLine = reader.ReadFinite();
        DescribedMaxVelocity = reader.ReadFinite();
        _startRpmScale = reader.ReadFinite();
        _endRpmScale = reader.ReadFinite();
        // Read without looking at HasTurboCompressor, to match the writer.
        _turboCompressor.DeserializeDescription(reader);
        _pedalPressingTimeCurve = reader.ReadCurve();
        _startingTime = reader.ReadFinite();
        _stallingTime = reader.ReadFinite();
        _limiterTime = reader.ReadFinite();
        // Set only after the last read, so if one throws, the engine isn't marked as valid with
        // half of its values replaced.
        IsValid = true;
    }
}
