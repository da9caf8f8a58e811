/*
 * Forwards replay and rewind control to the car's simulation, and serializes the state that the
 * car itself adds to both. Replay data is the optional statistics behind a presence flag, while
 * rewind data is a fixed-size record of fade, rank and finish state. The write and read methods
 * form pairs that must agree on order and types. Members that go through Dynamics need a car with
 * a simulation.
 */
using Zorvik.Serialization;
using Zorvik.Vehicle;

namespace Vehicle;

/// <summary>The data that a car adds to its replay and to its rewind history.</summary>
public sealed partial class Actor : IReplayUserData, IRewinderUserData
{
    /// <summary>
    /// Three floats and the int rank take 4 bytes each and the two flags 1 each, so 18 bytes. Must
    /// change together with TryWriteRewindData and TryReadRewindData.
    /// </summary>
    private const int RewindDataSize = 4 * sizeof(float) + 2;

    /// <summary>The car's statistics from a replay, or null.</summary>
    public VehicleStatistics? Statistics => _statistics;

    public bool IsWritingReplay => Dynamics.IsWritingReplay;
    public bool IsReadingReplay => Dynamics.IsReadingReplay;
    public bool IsReadingDeterministReplay => Dynamics.IsReadingDeterministReplay;
    public bool IsReadingKeyframeReplay => Dynamics.IsReadingKeyframeReplay;
    public bool IsReplayWriterRewinding => Dynamics.IsReplayWriterRewinding;
    public bool IsReplayReaderRewinding => Dynamics.IsReplayReaderRewinding;
    public float ReplayReaderTimeScale
    {
        get => Dynamics.ReplayReaderTimeScale;
        set => Dynamics.ReplayReaderTimeScale = value;
    }

    public bool IsRewinding
    {
        get => Dynamics.IsRewinding;
        set => Dynamics.IsRewinding = value;
    }

    /// <summary>Position in the rewind history: 0 is its start, 1 is now. -1 while there is no rewind.</summary>
    public float RewindCoefficient
    {
        get => Dynamics.RewindCoefficient;
        set => Dynamics.RewindCoefficient = value;
    }

    public bool TryStartWritingReplay(ReplayMode replayMode, bool hasRewindMode)
    {
        TryStopSound();
        return Dynamics.TryStartWritingReplay(replayMode, hasRewindMode);
    }

    /// <summary>Stops the recording. If the car has finished its race, the race time is stored as the duration.</summary>
    public bool TryStopWritingReplay(out byte[]? replayContent, bool disposeReplayWriter) =>
        RaceTime > 0f
            ? Dynamics.TryStopWritingReplay(RaceTime, out replayContent, disposeReplayWriter)
            : Dynamics.TryStopWritingReplay(out replayContent, disposeReplayWriter);

    public bool TryStartReadingReplay(bool isMotionLocked, byte[]? replayContent, bool hasRewindMode)
    {
        TryStopSound();
        Dynamics.PauseSimulation(false);
        return Dynamics.TryStartReadingReplay(isMotionLocked, replayContent, hasRewindMode);
    }

    public bool TryStopReadingReplay(bool disposeReplayReader) => Dynamics.TryStopReadingReplay(disposeReplayReader);

    public bool TryRewind(float timeShift, bool updateGround) => Dynamics.TryRewind(timeShift, updateGround);

    /// <summary>
    /// The flag is written even without statistics, so a false result still leaves one value in the
    /// stream for TryReadReplayData to consume.
    /// </summary>
    public bool TryWriteReplayData(SerializationWriter writer)
    {
        writer.Write(_statistics is not null);
        _statistics?.Write(writer);
        return _statistics is not null;
    }

    public bool TryReadReplayData(SerializationReader reader)
    {
        // Without stored statistics, those already held by the car stay as they are.
        if (!reader.ReadBoolean())
            return false;
        (_statistics ??= new VehicleStatistics()).Read(reader);
        return true;
    }

    public int GetRewindDataSize() => RewindDataSize;

    public bool TryWriteRewindData(SerializationWriter writer)
    {
        writer.Write(_ghostitude);
        writer.Write(_fadeTimer);
        writer.Write(RaceTime);
        writer.Write(_raceRanking);
        writer.Write(IsRaceFinished);
        writer.Write(ForceInactive);
        return true;
    }

    public bool TryReadRewindData(SerializationReader reader, float timeOffset)
    {
        _ghostitude = reader.ReadSingle();
        _fadeTimer = reader.ReadSingle();
        RaceTime = reader.ReadSingle();
        _raceRanking = reader.ReadInt32();
        IsRaceFinished = reader.ReadBoolean();
        // Must come after IsRaceFinished, because the setter reads it. If a rival's removal is
        // rewound, the value goes from true to false, and an unfinished rival gets its collision
        // setting back and its simulation mode unlocked.
        ForceInactive = reader.ReadBoolean();
        return true;
    }

    /// <summary>
    /// Drifting isn't part of the rewind data, so restoring a record wouldn't end it.
    /// </summary>
    public void StartRewinding() => IsDrifting = false;

    public void StopRewinding() { }

    public void DestroyRewindData() { }
}
