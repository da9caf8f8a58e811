/*
 * Saves and restores the engine in two separate sets: the description, which says how the engine
 * is built and tuned, and the variables, which hold its state at one moment. Each set is a bare
 * sequence of values without names or tags, so writer and reader must list the same fields in the
 * same order. Every method ends by handing over to the drive shaft, which carries the call further
 * along the drivetrain. After reading, the matching PostDeserialize method is passed on to the
 * shaft as well. A third output writes the description as labelled text.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

public sealed partial class Engine
{
    /// <summary>
    /// DeserializeDescription mirrors this list line by line. A field added, removed or moved here
    /// must change there in the same way, or all later values are read from the wrong place.
    /// </summary>
    public override void SerializeDescriptionRec(SerializationWriter writer)
    {
        writer.Write(IsStallingStateEnabled);
        writer.Write(HasTurboCompressor);
        _rumble.SerializeDescription(writer);
        writer.WriteObject(StarterTorqueCurve);
        writer.WriteObject(NoThrottleTorqueCurve);
        writer.WriteObject(TorqueCurve);
        writer.WriteObject(LowRpmTorqueCurve);
        writer.Write(StartLowRpmTorqueCurveScale);
        // Both ends of each tuning range are saved, but not the level chosen between them or the
        // factor that results.
        writer.Write(EndLowRpmTorqueCurveScale);
        writer.WriteObject(HighRpmTorqueCurve);
        writer.Write(StartHighRpmTorqueCurveScale);
        writer.Write(EndHighRpmTorqueCurveScale);
        writer.Write(Deceleration);
        writer.Write(Acceleration);
        _idleOscillator.SerializeDescription(writer);
        // The described velocities go out, not the ones in force, so the tuned rev scale does not
        // get baked into the description.
        writer.Write(DescribedIdleVelocity);
        writer.Write(DescribedRedLine);
        writer.Write(DescribedMaxVelocity);
        writer.Write(StartRpmScale);
        writer.Write(EndRpmScale);
        // Written even when HasTurboCompressor is false. The reader does not look at that flag
        // either, so skipping the block here would shift everything after it.
        _turboCompressor.SerializeDescription(writer);
        writer.WriteObject(PedalPressingTimeCurve);
        writer.Write(StartingTime);
        writer.Write(StallingTime);
        writer.Write(LimiterTime);
        // Has to stay last: both readers take the engine's own part first and then let the shaft
        // read the rest.
        _driveShaft.SerializeDescriptionRec(writer);
    }

    public override void DeserializeDescriptionRec(SerializationReader reader)
    {
        // The engine's own part is common to the current and the outdated form. The two readers
        // differ in which method of the drive shaft they call next.
        DeserializeDescription(reader);
        _driveShaft.DeserializeDescriptionRec(reader);
    }

    public override void DeserializeOutdatedDescriptionRec(SerializationReader reader)
    {
        // A change to the engine's own fields therefore affects the outdated form too, since both
        // go through the same helper.
        DeserializeDescription(reader);
        _driveShaft.DeserializeOutdatedDescriptionRec(reader);
    }

    public override void PostDeserializeDescriptionRec() => _driveShaft.PostDeserializeDescriptionRec();

    /// <summary>
    /// Follows the order of the binary description, which makes the two easy to compare. Nested
    /// parts are framed by start and end lines, because their own lines carry no hint here of whom
    /// they belong to.
    /// </summary>
    public override void WriteDescriptionFileRec(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start Engine -----");
        Utils.Write(fileWriter, "IsStallingStateEnabled", IsStallingStateEnabled);
        Utils.Write(fileWriter, "HasTurboCompressor", HasTurboCompressor);
        fileWriter.WriteLine("----- Start Rumble -----");
        _rumble.WriteDescriptionFile(fileWriter);
        fileWriter.WriteLine("------ End Rumble ------");
        Utils.Write(fileWriter, "StarterTorqueCurve", StarterTorqueCurve);
        Utils.Write(fileWriter, "NoThrottleTorqueCurve", NoThrottleTorqueCurve);
        Utils.Write(fileWriter, "TorqueCurve", TorqueCurve);
        Utils.Write(fileWriter, "LowRpmTorqueCurve", LowRpmTorqueCurve);
        Utils.Write(fileWriter, "StartLowRpmTorqueCurveScale", StartLowRpmTorqueCurveScale);
        Utils.Write(fileWriter, "EndLowRpmTorqueCurveScale", EndLowRpmTorqueCurveScale);
        Utils.Write(fileWriter, "HighRpmTorqueCurve", HighRpmTorqueCurve);
        Utils.Write(fileWriter, "StartHighRpmTorqueCurveScale", StartHighRpmTorqueCurveScale);
        Utils.Write(fileWriter, "EndHighRpmTorqueCurveScale", EndHighRpmTorqueCurveScale);
        Utils.Write(fileWriter, "Deceleration", Deceleration);
        Utils.Write(fileWriter, "Acceleration", Acceleration);
        fileWriter.WriteLine("----- Start IdleOscillator -----");
        _idleOscillator.WriteDescriptionFile(fileWriter);
        fileWriter.WriteLine("------ End IdleOscillator ------");
        // The label drops the word Described, here and in the next two lines; the number is still
        // the one before rev scaling.
        Utils.Write(fileWriter, "IdleVelocity", DescribedIdleVelocity);
        Utils.Write(fileWriter, "RedLine", DescribedRedLine);
        Utils.Write(fileWriter, "MaxVelocity", DescribedMaxVelocity);
        Utils.Write(fileWriter, "StartRpmScale", StartRpmScale);
        Utils.Write(fileWriter, "EndRpmScale", EndRpmScale);
        fileWriter.WriteLine("----- Start TurboCompressor -----");
        _turboCompressor.WriteDescriptionFile(fileWriter);
        fileWriter.WriteLine("------ End TurboCompressor ------");
        Utils.Write(fileWriter, "PedalPressingTimeCurve", PedalPressingTimeCurve);
        Utils.Write(fileWriter, "StartingTime", StartingTime);
        Utils.Write(fileWriter, "StallingTime", StallingTime);
        Utils.Write(fileWriter, "LimiterTime", LimiterTime);
        fileWriter.WriteLine("----- Start DriveShaft -----");
        _driveShaft.WriteDescriptionFileRec(fileWriter);
        fileWriter.WriteLine("------ End DriveShaft ------");
        fileWriter.WriteLine("------ End Engine ------");
    }

    public override void SerializeVariablesRec(SerializationWriter writer)
    {
        // The base class's variables come first in the stream, and the reader calls its base first
        // for the same reason.
        base.SerializeVariablesRec(writer);
        // One byte is enough, as the enum's values run from 0 to 5. Renumbering the states would
        // change the meaning of data already written.
        writer.Write((byte)_state);
        writer.Write((byte)_starterState);
        writer.Write(_stateTimer);
        _rumble.SerializeVariables(writer);
        _idleOscillator.SerializeVariables(writer);
        _turboCompressor.SerializeVariables(writer);
        // The pedal's limit, the pedal, the throttle and the idle throttle are four separate
        // values. All are saved, so that a restored engine goes on from the same throttle instead
        // of building it up again.
        writer.Write(_maxPedalPosition);
        writer.Write(_pedalPosition);
        writer.Write(_position);
        writer.Write(_idlePosition);
        _driveShaft.SerializeVariablesRec(writer);
    }

    public override void DeserializeVariablesRec(SerializationReader reader)
    {
        base.DeserializeVariablesRec(reader);
        // Count is handed over as the bound for the id, so a new state must be placed before Count
        // to be covered.
        _state = (EngineState)reader.ReadId((int)EngineState.Count);
        _starterState = (EngineStarterState)reader.ReadId((int)EngineStarterState.Count);
        // State values are read with ReadSingle, whereas the description's numbers go through
        // ReadFinite.
        _stateTimer = reader.ReadSingle();
        _rumble.DeserializeVariables(reader);
        _idleOscillator.DeserializeVariables(reader);
        _turboCompressor.DeserializeVariables(reader);
        _maxPedalPosition = reader.ReadSingle();
        _pedalPosition = reader.ReadSingle();
        _position = reader.ReadSingle();
        _idlePosition = reader.ReadSingle();
        // The shaft reads from where the engine stops, so the engine must have taken exactly what
        // it wrote.
        _driveShaft.DeserializeVariablesRec(reader);
    }

    public override void PostDeserializeVariablesRec() => _driveShaft.PostDeserializeVariablesRec();

    /// <summary>
    /// Fills the engine field by field as values arrive. If a read throws halfway, the fields
    /// before it already hold the new values and the rest still hold the old ones.
    /// </summary>
    private void DeserializeDescription(SerializationReader reader)
    {
        IsStallingStateEnabled = reader.ReadBoolean();
        HasTurboCompressor = reader.ReadBoolean();
        _rumble.DeserializeDescription(reader);
        StarterTorqueCurve = reader.ReadCurve();
        NoThrottleTorqueCurve = reader.ReadCurve();
        TorqueCurve = reader.ReadCurve();
        LowRpmTorqueCurve = reader.ReadCurve();
        // The start and end factors are stored as they are. The factor in use is computed in the
        // setter of the matching level, so set the level after reading to bring new ends into
        // effect.
        StartLowRpmTorqueCurveScale = reader.ReadFinite();
        EndLowRpmTorqueCurveScale = reader.ReadFinite();
        HighRpmTorqueCurve = reader.ReadCurve();
        StartHighRpmTorqueCurveScale = reader.ReadFinite();
        EndHighRpmTorqueCurveScale = reader.ReadFinite();
        Deceleration = reader.ReadFinite();
        Acceleration = reader.ReadFinite();
        _idleOscillator.DeserializeDescription(reader);
        DescribedIdleVelocity = reader.ReadFinite();
        DescribedRedLine = reader.ReadFinite();
        DescribedMaxVelocity = reader.ReadFinite();
        StartRpmScale = reader.ReadFinite();
        EndRpmScale = reader.ReadFinite();
        _turboCompressor.DeserializeDescription(reader);
        PedalPressingTimeCurve = reader.ReadCurve();
        StartingTime = reader.ReadFinite();
        StallingTime = reader.ReadFinite();
        LimiterTime = reader.ReadFinite();
        // Comes last so that an exception in any read above keeps this line from marking the
        // engine valid.
        IsValid = true;
    }
}
