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

    private void ReadControls()
    {
        int controls = _reader.ReadUInt16();
        _dynamics.Engine.PedalPosition = (controls & Replay.EnginePedalPositionMask) != 0 ? 1f : 0f;
        _dynamics.BrakingControl.PedalPosition = (controls & Replay.BrakingControlPedalPositionMask) != 0 ? 1f : 0f;
        _dynamics.ConvertedSteeringControlPosition =
            (controls & Replay.SteeringControlPositionMask) >> Replay.SteeringControlPositionShift;
        if ((controls & Replay.CollidingMask) == 0) return;
        // Nobody has read this far before.
        long position = _reader.BaseStream.Position;
        CheckFullMotion();
        _reader.BaseStream.Position = position;
        _dynamics.DeserializeMotion(_reader);
    }
}
