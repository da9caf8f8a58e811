/*
 * Records the race as sparse keyframes, between which readers interpolate. The base class handles
 * the countdown and counts the frames since the last record in _frameIntervalSize. TryWriteMotion
 * writes a first keyframe without interval or controls, then a complete one whenever
 * HasToWriteKeyframe finds it due. The controls of the last record help to decide when that is,
 * and are saved for rewinds.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Records a vehicle's motion when the driver's controls change, during collisions, and after a maximum interval.</summary>
public sealed class KeyframeReplayWriter(
    Dynamics dynamics,
    SerializationWriter writer,
    IReplayUserData[] userData,
    int rewinderBufferSize,
    IRewinderUserData[] rewinderUserData
) : BaseReplayWriter(dynamics, writer, userData, rewinderBufferSize, rewinderUserData)
{
    /// <summary>
    /// The 132 bytes of the base class plus the 6 that WriteRewindData adds: a bool, a byte and a
    /// float.
    /// </summary>
    public new const int RewinderBufferSize = 138;

    /// <summary>Maximum number of frames between two records.</summary>
    public const byte MaxFrameIntervalSize = 20;

    private readonly LiteMotion _motion = new();
    /// <summary>
    /// Whether the first keyframe of the race is written. The base class's field of the same name
    /// concerns the motion before the countdown.
    /// </summary>
    private bool _isInitialMotionWritten;

    // Controls at the last record.
    private bool _isBrakingControlActive;
    private GearBoxRatio _gearBoxRatioId = GearBoxRatio.Count;
    private float _steeringControlPosition;

    protected override bool TryInitialize()
    {
        if (!base.TryInitialize())
            return false;
        RecordControls();
        return true;
    }

    protected override bool TryWriteMotion(float deltaFrameCount)
    {
        if (!base.TryWriteMotion(deltaFrameCount))
            return false;
        if (!_isInitialMotionWritten)
            WriteFirstKeyframe();
        else if (HasToWriteKeyframe())
            WriteKeyframe();
        return true;
    }

    protected override void _Restart()
    {
        base._Restart();
        _isInitialMotionWritten = false;
    }

    protected override void _Stop(float duration, out byte[] content)
    {
        CompleteStart();
        if (!_isInitialMotionWritten)
            WriteFirstKeyframe();
        // Written even if no whole frame has passed, because ReadRacingLineDistances expects a
        // second keyframe after the first. It has to precede base._Stop, which takes the stream
        // position as the end of the motion.
        WriteKeyframe();
        base._Stop(duration, out content);
    }

    protected override void WriteRewindData()
    {
        base.WriteRewindData();
        SerializationWriter frame = Rewinder!.Writer;
        frame.Write(_isBrakingControlActive);
        frame.Write((byte)_gearBoxRatioId);
        frame.Write(_steeringControlPosition);
    }

    protected override void DeserializeRewindData(float timeOffset)
    {
        base.DeserializeRewindData(timeOffset);
        SerializationReader frame = Rewinder!.Reader;
        _isBrakingControlActive = frame.ReadBoolean();
        _gearBoxRatioId = (GearBoxRatio)frame.ReadByte();
        _steeringControlPosition = frame.ReadSingle();
        // The brake was stored only as on or off, so its position returns as 1 or 0.
        _dynamics.BrakingControl.Position = _isBrakingControlActive ? 1f : 0f;
        _dynamics.GearBox.TryApplyRatioId(_gearBoxRatioId);
        _dynamics.SteeringControl.PositionCommand = _steeringControlPosition;
    }

    /// <summary>Returns whether a keyframe is due. Each interval is at least one frame long.</summary>
    private bool HasToWriteKeyframe()
    {
        if (_frameIntervalSize >= MaxFrameIntervalSize)
            return true;
        // Below one whole frame, the interval would be written as 0. A lasting change of the
        // controls isn't missed by waiting, because the values it is compared with stay until the
        // next keyframe.
        return _frameIntervalSize >= 1f && (_dynamics.Collider.IsColliding || HasDriverActed());
    }

    private bool HasDriverActed() =>
        _dynamics.BrakingControl.IsActive != _isBrakingControlActive
        || _dynamics.GearBox.RatioId != _gearBoxRatioId
        || _dynamics.SteeringControl.Position != _steeringControlPosition;

    private void WriteFirstKeyframe()
    {
        // Drops the fraction left over from the countdown, so that WriteMotion doesn't move the
        // motion back.
        _frameIntervalSize = 0f;
        WriteMotion();
        _isBrakingControlActive = _dynamics.BrakingControl.IsActive;
        _gearBoxRatioId = _dynamics.GearBox.RatioId;
        _isInitialMotionWritten = true;
    }

    private void WriteKeyframe()
    {
        WriteMotion();
        WriteFrameInterval();
        RecordControls();
        _writer.Write(_isBrakingControlActive);
        _writer.Write((byte)_gearBoxRatioId);
        _writer.Write(_steeringControlPosition);
    }

    /// <summary>Writes the motion at the last whole frame of the recording. In slow motion, the simulation can be between two frames.</summary>
    private void WriteMotion()
    {
        // After 3.25 frames, the motion is moved back by a quarter of a frame. WriteFrameInterval
        // then writes 3 and keeps 0.25 for the next interval.
        float late = _frameIntervalSize % 1f * FixedDeltaTime;
        _writer.Write(_dynamics.RacingLineDistance - _dynamics.LongitudinalVelocity * late);
        _motion.Set(_dynamics.LiteMotion);
        if (late > 0f)
            _motion.Move(-late);
        _motion.Serialize(_writer);
    }

    private void RecordControls()
    {
        _isBrakingControlActive = _dynamics.BrakingControl.IsActive;
        _gearBoxRatioId = _dynamics.GearBox.RatioId;
        _steeringControlPosition = _dynamics.SteeringControl.Position;
    }
}
