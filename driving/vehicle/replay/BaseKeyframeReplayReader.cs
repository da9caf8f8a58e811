using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Interpolates a vehicle's motion between recorded keyframes. The path between two keyframes is a curve.</summary>
public abstract class BaseKeyframeReplayReader<TMotion> : BaseReplayReader
    where TMotion : class
{
    /// <summary>
    /// Distance between a keyframe and the nearest control point of the Bézier curve, in seconds of travel at the keyframe's velocity.
    /// </summary>
    private const float CurvatureCoefficient = 0.1f;

    private bool _isPreviousMotionRead;
    private float _previousRacingLineDistance;
    private float _nextRacingLineDistance;
    private TMotion _previousMotion;
    private TMotion _nextMotion;
    private readonly TMotion _motion;

    // Frames from the previous keyframe to the next one, and frames played since the previous one.
    private float _nextMotionFrameIntervalSize;
    private float _nextMotionFrameCount;

    private Bezier _curve;

    private protected BaseKeyframeReplayReader(
        Dynamics dynamics,
        SerializationReader reader,
        ReplayHeader header,
        int rewinderBufferSize,
        IRewinderUserData[] rewinderUserData,
        Func<TMotion> createMotion
    )
        : base(dynamics, reader, header, rewinderBufferSize, rewinderUserData) =>
        (_previousMotion, _motion, _nextMotion) = (createMotion(), createMotion(), createMotion());

    public override ReplayMode Mode => ReplayMode.Keyframe;

    protected abstract void Serialize(TMotion motion, SerializationWriter writer);
    protected abstract void Deserialize(TMotion motion, SerializationReader reader);
    protected abstract void Lerp(TMotion motion, TMotion previous, TMotion next, float coefficient);
    protected abstract (Vector3 Position, Vector3 Velocity) GetPositionAndVelocity(TMotion motion);
    protected abstract void SetPosition(TMotion motion, Vector3 position);
    protected abstract void Apply(TMotion motion);
    protected abstract void CheckKeyframeMotion();

    protected override bool TryReadMotion(float deltaFrameCount)
    {
        if (!base.TryReadMotion(deltaFrameCount))
            return false;
        if (_isPreviousMotionRead)
        {
            _nextMotionFrameCount += deltaFrameCount;
            if (_nextMotionFrameCount >= _nextMotionFrameIntervalSize && !TryReachNextMotion())
                return false;
        }
        else
        {
            ReadFirstMotions();
        }
        Interpolate(_nextMotionFrameIntervalSize > 0f ? _nextMotionFrameCount / _nextMotionFrameIntervalSize : 0f);
        return true;
    }

    protected override void _Restart()
    {
        base._Restart();
        _isPreviousMotionRead = false;
    }

    protected override void CheckMotion()
    {
        base.CheckMotion();
        CheckNumbers(1);
        CheckKeyframeMotion();
        do
        {
            CheckNumbers(1);
            CheckKeyframeMotion();
            _reader.ReadByte();
            if (Version >= ReplayHeader.FirstWithKeyframeControls)
            {
                _reader.ReadByte();
                CheckGear();
            }
            if (Version >= ReplayHeader.FirstWithKeyframeSteering)
                CheckNumbers(1);
        } while (BytesRemaining > 0);
        if (BytesRemaining < 0)
            throw new InvalidDataException("The last keyframe of the recording is incomplete");
    }

    protected override void WriteRewindData()
    {
        base.WriteRewindData();
        if (!IsReading)
            return;
        SerializationWriter frame = Rewinder!.Writer;
        frame.Write(_previousRacingLineDistance);
        Serialize(_previousMotion, frame);
        Serialize(_motion, frame);
        frame.Write(_nextRacingLineDistance);
        Serialize(_nextMotion, frame);
        frame.Write(_nextMotionFrameIntervalSize);
        frame.Write(_nextMotionFrameCount);
    }

    protected override void DeserializeRewindData(float timeOffset)
    {
        base.DeserializeRewindData(timeOffset);
        if (!IsReading)
            return;
        SerializationReader frame = Rewinder!.Reader;
        _previousRacingLineDistance = frame.ReadSingle();
        Deserialize(_previousMotion, frame);
        Deserialize(_motion, frame);
        Apply(_motion);
        _nextRacingLineDistance = frame.ReadSingle();
        Deserialize(_nextMotion, frame);
        _nextMotionFrameIntervalSize = frame.ReadSingle();
        _nextMotionFrameCount = frame.ReadSingle();
    }

    protected override void PostDeserializeRewindData(bool updateGround, float timeOffset) => UpdateCurve();

    private void ReadFirstMotions()
    {
        _nextRacingLineDistance = _reader.ReadSingle();
        Deserialize(_nextMotion, _reader);
        _nextMotionFrameIntervalSize = 0f;
        _nextMotionFrameCount = 0f;
        _isPreviousMotionRead = true;
        ReadNextMotion();
        UpdateCurve();
    }

    /// <summary>Reads keyframes up to the current frame. Returns false at the end of the recording.</summary>
    private bool TryReachNextMotion()
    {
        while (_nextMotionFrameCount >= _nextMotionFrameIntervalSize)
        {
            if (BytesRemaining == 0)
            {
                RacingLineDistance = _nextRacingLineDistance;
                Apply(_nextMotion);
                Stop();
                return false;
            }
            ReadNextMotion();
        }
        UpdateCurve();
        return true;
    }

    private void ReadNextMotion()
    {
        _previousRacingLineDistance = _nextRacingLineDistance;
        (_previousMotion, _nextMotion) = (_nextMotion, _previousMotion);
        _nextRacingLineDistance = _reader.ReadSingle();
        Deserialize(_nextMotion, _reader);
        _nextMotionFrameCount -= _nextMotionFrameIntervalSize;
        _nextMotionFrameIntervalSize = _reader.ReadByte();
        if (Version >= ReplayHeader.FirstWithKeyframeControls)
        {
            _dynamics.BrakingControl.Position = _reader.ReadBoolean() ? 1f : 0f;
            _dynamics.GearBox.TryApplyRatioId((GearBoxRatio)_reader.ReadByte());
        }
        if (Version >= ReplayHeader.FirstWithKeyframeSteering)
            _dynamics.SteeringControl.PositionCommand = _reader.ReadSingle();
    }

    private void UpdateCurve()
    {
        (Vector3 from, Vector3 fromVelocity) = GetPositionAndVelocity(_previousMotion);
        (Vector3 to, Vector3 toVelocity) = GetPositionAndVelocity(_nextMotion);
        _curve = new Bezier(from, from + fromVelocity * CurvatureCoefficient, to - toVelocity * CurvatureCoefficient, to);
    }

    private void Interpolate(float coefficient)
    {
        RacingLineDistance = Utils.Lerp(_previousRacingLineDistance, _nextRacingLineDistance, coefficient);
        Lerp(_motion, _previousMotion, _nextMotion, coefficient);
        Vector3 forward = _dynamics.GetAxis(Axis.Longitudinal);
        Vector3 place = _curve.GetPosition(coefficient);
        SetPosition(_motion, place + forward * Vector3.Dot(GetPositionAndVelocity(_motion).Position - place, forward));
        Apply(_motion);
    }
}
