namespace Zorvik.Inputs;

/// <summary>A vibration on one motor, until it has ended or is stopped.</summary>
public class VibrationSource(VibrationController controller, int indexEngine, VibrationData data, float amplitudeFactor, bool isLoop)
{
    private const float NoStop = -1f;

    private bool _isKilled;
    private float _curTimeBeforeStop = NoStop;

    /// <summary>The controller that started the vibration.</summary>
    public VibrationController Controller { get; } = controller;
    public VibrationData Data { get; } = data;
    public int IndexEngine { get; set; } = indexEngine;
    public float Priority { get; set; } = data.Priority;
    public float AmplitudeFactor { get; set; } = amplitudeFactor;
    public bool IsPaused { get; private set; }

    public virtual void Update(float deltaTime)
    {
        if (_curTimeBeforeStop < 0f)
            return;
        _curTimeBeforeStop -= deltaTime;
        if (_curTimeBeforeStop > 0f)
            return;
        _curTimeBeforeStop = NoStop;
        Kill();
    }

    public void Pause() => IsPaused = true;

    public void Resume() => IsPaused = false;

    public void Kill() => _isKilled = true;

    /// <summary>Stops the vibration after this many seconds. Later calls have no effect.</summary>
    public void Stop(float fadeOut)
    {
        if (IsPlay())
            _curTimeBeforeStop = fadeOut;
    }

    public virtual bool IsAlive() => !_isKilled;

    /// <summary>Returns whether the vibration is playing and <see cref="Stop"/> hasn't been called. A paused vibration counts as playing.</summary>
    public bool IsPlay() => IsAlive() && _curTimeBeforeStop < 0f;

    public virtual bool IsLoop() => isLoop || Data.IsLoop;

    public virtual void Reset() => _isKilled = false;

    /// <summary>Sets the playback speed. Constant vibrations ignore it.</summary>
    public virtual void SetPitch(float pitch) { }

    /// <summary>Returns the state that the vibration requests for its motor.</summary>
    public virtual VibrationControlDesc GenerateDesc() => VibrationControlDesc.one;

    public override string ToString() => $"Name({Data.Name}), Engine({IndexEngine}), Priority({Priority}), Loop({IsLoop()})";
}

/// <summary>Plays a constant vibration for its duration.</summary>
public sealed class TimeVibrationSource(
    VibrationController controller,
    int indexEngine,
    TimeVibrationData data,
    float amplitudeFactor,
    bool isLoop
) : VibrationSource(controller, indexEngine, data, amplitudeFactor, isLoop)
{
    public float Duration { get; set; } = data.Duration;
    public float CurrentDuration { get; set; }

    /// <summary>State of the motor at full strength.</summary>
    public VibrationControlDesc Desc { get; set; } = new(data.AmplitudeLow, data.FrequencyLow, data.AmplitudeHigh, data.FrequencyHigh);

    public override void Update(float deltaTime)
    {
        base.Update(deltaTime);
        CurrentDuration += deltaTime;
    }

    public override bool IsAlive() => CurrentDuration < Duration && base.IsAlive();

    public override void Reset() => CurrentDuration = 0f;

    public override VibrationControlDesc GenerateDesc() =>
        Desc with
        {
            AmplitudeLow = Desc.AmplitudeLow * AmplitudeFactor,
            AmplitudeHigh = Desc.AmplitudeHigh * AmplitudeFactor,
        };
}
