using Zorvik.Serialization;

/// <summary>Measures sudden changes in a car's acceleration and braking. The measured values then fade.</summary>
[Storable]
public sealed class AccelerationChangeScanner : IRewinderUserData, IDeletable
{
    // The time ranges are in seconds.
    private const float VEL_SMOOTH_TIME_RANGE = 0.5f;
    private const float ACCEL_DELTA_SMOOTH_TIME_RANGE = 0.3f;

    private const float ACCEL_GAIN_SMOOTH_TIME_RANGE = 0.1f;
    private const float BRAKE_GAIN_SMOOTH_TIME_RANGE = 0.1f;
    private const float DRAIN_SPEED_ATENUAITION_FACTOR = 0.5f;
    private const int REWIND_DATA_SIZE = 40;

    /// <summary>Seconds between two samples, at any frame rate.</summary>
    private const float SampleTime = 1f / 60f;

    // Smoothing time of the fading values, in seconds.
    [Authored]
    internal float _accelGainDrainTime = 0.5f;

    [Authored]
    internal float _brakeGainDrainTime = 0.5f;

    // Smaller changes of the acceleration are ignored.
    [Authored]
    internal float _deltaAccelThresholdForAccelGain = 0.5f;

    [Authored]
    internal float _deltaAccelThresholdForBrakeGain = -0.5f;

    private readonly TimeRangeMean _curVel = new(VEL_SMOOTH_TIME_RANGE);
    private readonly TimeRangeMean _oldVel = new(VEL_SMOOTH_TIME_RANGE);
    private readonly TimeRangeMean _smootherAccelDeltaOverTime = new(ACCEL_DELTA_SMOOTH_TIME_RANGE);
    private readonly TimeRangeMean _smoothedAccelGain = new(ACCEL_GAIN_SMOOTH_TIME_RANGE);
    private readonly TimeRangeMean _smoothedBrakeGain = new(BRAKE_GAIN_SMOOTH_TIME_RANGE);
    private float _timeSinceSample;
    private float _prevAccelMean;
    private float _accelGain;
    private float _accelGainDrainSpeed;
    private float _brakeGain;
    private float _brakeGainDrainSpeed;

    /// <summary>The average speed of the last half second minus that of the half second before, in m/s.</summary>
    public float Accel => _curVel.Mean - _oldVel.Mean;
    public float AccelGain => _smoothedAccelGain.Mean;

    /// <summary>Sudden increase in braking, as a negative value.</summary>
    public float BrakeGain => _smoothedBrakeGain.Mean;
    public float DeltaAccelOverTime => _smootherAccelDeltaOverTime.Mean;

    /// <summary>Adds the current speed, in m/s. Called once per frame.</summary>
    public void AddVelocityValue(float value)
    {
        // Tolerate half a sample, so that each frame of about 1/60 s adds exactly one.
        for (_timeSinceSample += Clock.FrameTime; _timeSinceSample > SampleTime * 0.5f; _timeSinceSample -= SampleTime)
            AddSample(value);
    }

    private void AddSample(float value)
    {
        _prevAccelMean = Accel;
        _oldVel.Add(_curVel[_curVel.Length - 1]);
        _curVel.Add(new TimeRangeMean.ValuePerFrame(value, SampleTime));
        float change = Accel - _prevAccelMean;
        _smootherAccelDeltaOverTime.Add(new TimeRangeMean.ValuePerFrame(change / SampleTime, SampleTime));
        UpdateGain(
            Accel > 0f && DeltaAccelOverTime > _deltaAccelThresholdForAccelGain,
            change,
            ref _accelGain,
            ref _accelGainDrainSpeed,
            _accelGainDrainTime
        );
        _smoothedAccelGain.Add(new TimeRangeMean.ValuePerFrame(_accelGain, SampleTime));
        UpdateGain(
            Accel < 0f && DeltaAccelOverTime < _deltaAccelThresholdForBrakeGain,
            change,
            ref _brakeGain,
            ref _brakeGainDrainSpeed,
            _brakeGainDrainTime
        );
        _smoothedBrakeGain.Add(new TimeRangeMean.ValuePerFrame(_brakeGain, SampleTime));
    }

    public void Reset(float velocity)
    {
        _curVel.Reset(velocity);
        _oldVel.Reset(velocity);
        _smootherAccelDeltaOverTime.Reset();
        _smoothedAccelGain.Reset();
        _smoothedBrakeGain.Reset();
    }

    public int GetRewindDataSize() => REWIND_DATA_SIZE;

    public bool TryWriteRewindData(SerializationWriter writer)
    {
        writer.Write(_curVel.Mean);
        writer.Write(_oldVel.Mean);
        writer.Write(_smootherAccelDeltaOverTime.Mean);
        writer.Write(_prevAccelMean);
        writer.Write(_accelGain);
        writer.Write(_accelGainDrainSpeed);
        writer.Write(_smoothedAccelGain.Mean);
        writer.Write(_brakeGain);
        writer.Write(_brakeGainDrainSpeed);
        writer.Write(_smoothedBrakeGain.Mean);
        return true;
    }

    public bool TryReadRewindData(SerializationReader reader, float timeOffset)
    {
        _curVel.Reset(reader.ReadSingle());
        _oldVel.Reset(reader.ReadSingle());
        _smootherAccelDeltaOverTime.Reset(reader.ReadSingle());
        _prevAccelMean = reader.ReadSingle();
        _accelGain = reader.ReadSingle();
        _accelGainDrainSpeed = reader.ReadSingle();
        _smoothedAccelGain.Reset(reader.ReadSingle());
        _brakeGain = reader.ReadSingle();
        _brakeGainDrainSpeed = reader.ReadSingle();
        _smoothedBrakeGain.Reset(reader.ReadSingle());
        return true;
    }

    public void StartRewinding() { }

    public void StopRewinding() { }

    public void DestroyRewindData() { }

    public void Delete() { }

    private static void UpdateGain(bool isGrowing, float change, ref float gain, ref float drainSpeed, float drainTime)
    {
        if (isGrowing)
        {
            gain += change;
            drainSpeed *= DRAIN_SPEED_ATENUAITION_FACTOR;
        }
        else
            gain = Maths.SmoothDamp(gain, 0f, ref drainSpeed, drainTime, float.PositiveInfinity, SampleTime);
    }
}
