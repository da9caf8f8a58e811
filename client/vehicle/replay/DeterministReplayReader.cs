using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Drives a vehicle again as its driver did; the vehicle itself works out where that leads.</summary>
public sealed class DeterministReplayReader : BaseReplayReader
{
    public const int RewinderBufferSize = 3000;

    private bool _areVariablesRead;

    internal DeterministReplayReader(Dynamics dynamics, SerializationReader reader, ReplayHeader header, int rewinderBufferSize,
        IRewinderUserData[] rewinderUserData) : base(dynamics, reader, header, rewinderBufferSize, rewinderUserData)
    {
    }

    public override ReplayMode Mode => ReplayMode.Determinist;

    protected override bool TryReadMotion(float deltaFrameCount)
    {
        if (!base.TryReadMotion(deltaFrameCount)) return false;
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
        return _areVariablesRead = true;
    }

    protected override void _Restart()
    {
        base._Restart();
        _areVariablesRead = false;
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

    /// <summary>
    /// Only the vehicle itself can read what it was like at the start. It tries, and is then again as it was.
    /// </summary>
    protected override void CheckMotion()
    {
        base.CheckMotion();
        // The race may have ended before the vehicle could go.
        if (BytesRemaining == 0) return;
        using SerializationWriter present = SerializationWriter.CreateInstance(RewinderBufferSize, allowUpdateHeader: false, length: 0);
        _dynamics.SerializeVariables(present);
        _reader.MostNumber = MessageReading.Most;
        try
        {
            _dynamics.DeserializeVariables(_reader);
        }
        finally
        {
            _dynamics.DeserializeVariables(new SerializationReader(((MemoryStream)present.BaseStream).ToArray()));
            _dynamics.PostDeserializeVariables(updateGround: false, timeOffset: 0f);
        }
        while (BytesRemaining > 0)
            if ((_reader.ReadUInt16() & Replay.CollidingMask) != 0) CheckFullMotion();
        if (BytesRemaining < 0) throw new InvalidDataException("A recording whose last frame has no end");
    }

    private void ReadControls()
    {
        int controls = _reader.ReadUInt16();
        _dynamics.Engine.PedalPosition = (controls & Replay.EnginePedalPositionMask) != 0 ? 1f : 0f;
        _dynamics.BrakingControl.PedalPosition = (controls & Replay.BrakingControlPedalPositionMask) != 0 ? 1f : 0f;
        _dynamics.ConvertedSteeringControlPosition =
            (controls & Replay.SteeringControlPositionMask) >> Replay.SteeringControlPositionShift;
        if ((controls & Replay.CollidingMask) != 0) _dynamics.DeserializeMotion(_reader);
    }
}
