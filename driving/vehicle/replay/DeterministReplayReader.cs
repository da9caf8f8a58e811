/*
 * Replays a race by feeding recorded inputs to a live vehicle. CheckMotion walks the whole
 * recording to validate it and keeps a copy of the vehicle's own drivetrain. TryReadMotion loads
 * the recorded variables on its first race frame and one control word on each later call, until no
 * bytes remain and Stop puts the copy back. _areVariablesRead separates the two phases, so a
 * restart has to reset it.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Replays the driver's controls. The vehicle is simulated again.</summary>
public sealed class DeterministReplayReader : BaseReplayReader
{
    public const int RewinderBufferSize = 3000;

    private bool _areVariablesRead;

    /// <summary>State of the vehicle's own drivetrain when the recording was opened.</summary>
    private byte[]? _driveTrain;

    internal DeterministReplayReader(
        Dynamics dynamics,
        SerializationReader reader,
        ReplayHeader header,
        int rewinderBufferSize,
        IRewinderUserData[] rewinderUserData
    )
        : base(dynamics, reader, header, rewinderBufferSize, rewinderUserData) { }

    public override ReplayMode Mode => ReplayMode.Determinist;

    protected override bool TryReadMotion(float deltaFrameCount)
    {
        if (!base.TryReadMotion(deltaFrameCount))
            return false;
        // Checked before reading, so the last control word still takes effect and the recording
        // stops on the call after it.
        if (BytesRemaining <= 0)
        {
            Stop();
            return false;
        }
        if (_areVariablesRead)
        {
            ReadControls();
            return true;
        }
        _dynamics.DeserializeVariables(_reader);
        _dynamics.PostDeserializeVariables(updateGround: false, timeOffset: 0f);
        _areVariablesRead = true;
        return true;
    }

    protected override void _Restart()
    {
        base._Restart();
        _areVariablesRead = false;
    }

    /// <summary>Restores the vehicle's own drivetrain, which the recording has replaced.</summary>
    protected override void Stop()
    {
        base.Stop();
        // There is nothing to restore if the recorded variables were never loaded, for example
        // when the recording ends with the countdown.
        if (!_areVariablesRead || _driveTrain is null)
            return;
        // The current motion is kept across the swap of the drivetrain, so that the vehicle
        // continues from where the recording left it.
        BaseMotion motion = _dynamics.SaveMotion();
        if (!float.IsFinite(motion.EngineVelocity))
            motion.EngineVelocity = 0f;
        _dynamics.Engine.DeserializeVariablesRec(new SerializationReader(_driveTrain));
        _dynamics.Engine.PostDeserializeVariablesRec();
        _dynamics.ApplyMotion(motion);
    }

    protected override void WriteRewindData()
    {
        base.WriteRewindData();
        _dynamics.SerializeVariables(Rewinder!.Writer);
    }

    protected override void DeserializeRewindData(float timeOffset)
    {
        base.DeserializeRewindData(timeOffset);
        _dynamics.DeserializeVariables(Rewinder!.Reader);
    }

    protected override void PostDeserializeRewindData(bool updateGround, float timeOffset) =>
        _dynamics.PostDeserializeVariables(updateGround, timeOffset);

    /// <summary>Validates the recorded state by reading it into the vehicle, which is restored afterwards.</summary>
    protected override void CheckMotion()
    {
        base.CheckMotion();
        // If the race ended during the countdown, the recording contains only the countdown.
        if (BytesRemaining == 0)
            return;
        byte[] present = Save(_dynamics.SerializeVariables);
        // Has to be saved before the recorded variables are read below, because they replace it.
        _driveTrain = Save(_dynamics.Engine.SerializeVariablesRec);
        _reader.MaxNumber = MessageReading.MaxMagnitude;
        try
        {
            _dynamics.DeserializeVariables(_reader);
        }
        finally
        {
            // Runs after a failed read too, when the vehicle may be partly overwritten. The
            // exception still reaches the caller.
            _dynamics.DeserializeVariables(new SerializationReader(present));
            _dynamics.PostDeserializeVariables(updateGround: false, timeOffset: 0f);
        }
        // Each frame is a two-byte word, followed by a full motion if its colliding bit is set.
        // With one byte left, the word reads past the end and BytesRemaining becomes -1.
        while (BytesRemaining > 0)
            if ((_reader.ReadUInt16() & Replay.CollidingMask) != 0)
                CheckFullMotion();
        if (BytesRemaining < 0)
            throw new InvalidDataException("The last frame of the recording is incomplete");
    }

    private static byte[] Save(Action<SerializationWriter> serialize)
    {
        var stream = new MemoryStream(RewinderBufferSize);
        serialize(new SerializationWriter(stream, allowUpdateHeader: false, length: 0));
        return stream.ToArray();
    }

    private void ReadControls()
    {
        int controls = _reader.ReadUInt16();
        _dynamics.Engine.PedalPosition = (controls & Replay.EnginePedalPositionMask) != 0 ? 1f : 0f;
        _dynamics.BrakingControl.PedalPosition = (controls & Replay.BrakingControlPedalPositionMask) != 0 ? 1f : 0f;
        // The steering position takes bits 3 to 14. A word of 16386 is 16384 + 2: the engine pedal
        // is pressed, and 16384 >> 3 gives 2048, about the middle of the range.
        _dynamics.ConvertedSteeringControlPosition = (controls & Replay.SteeringControlPositionMask) >> Replay.SteeringControlPositionShift;
        if ((controls & Replay.CollidingMask) != 0)
            _dynamics.DeserializeMotion(_reader);
    }
}
