namespace Zorvik.Inputs;

/// <summary>A vibration that plays on one motor, until it has run out or somebody ends it.</summary>
public class VibrationSource(VibrationController controller, int indexEngine, VibrationData data, float amplitudeFactor, bool isLoop)
{
    private const float NoStop = -1f;

    private bool _isKilled;
    private float _curTimeBeforeStop = NoStop;

    /// <summary>The controller that has asked for the shaking.</summary>
    public VibrationController Controller { get; } = controller;
    public VibrationData Data { get; } = data;
    public int IndexEngine { get; set; } = indexEngine;
    public float Priority { get; set; } = data.Priority;
    public float AmplitudeFactor { get; set; } = amplitudeFactor;
    public bool IsPaused { get; private set; }

    public virtual void Update(float deltaTime)
    {
        if (_curTimeBeforeStop < 0f) return;
        _curTimeBeforeStop -= deltaTime;
        if (_curTimeBeforeStop > 0f) return;
        _curTimeBeforeStop = NoStop;
        Kill();
    }

    public void Pause() => IsPaused = true;
    public void Resume() => IsPaused = false;
    public void Kill() => _isKilled = true;

    /// <summary>Goes on for so many seconds. Only the first word counts.</summary>
    public void Stop(float fadeOut)
    {
        if (IsPlay()) _curTimeBeforeStop = fadeOut;
    }

    public virtual bool IsAlive() => !_isKilled;

    /// <summary>Whether it shakes and nobody has ended it yet.</summary>
    public bool IsPlay() => IsAlive() && _curTimeBeforeStop < 0f;
    public virtual bool IsLoop() => isLoop || Data.IsLoop;
    public virtual void Reset() => _isKilled = false;

    /// <summary>Sets how much faster it plays than it was made; even shakes have no speed.</summary>
    public virtual void SetPitch(float pitch)
    {
    }

    /// <summary>What the source wants of its motor now.</summary>
    public virtual VibrationControlDesc GenerateDesc() => VibrationControlDesc.one;

    public override string ToString() => $"Name({Data.Name}), Engine({IndexEngine}), Priority({Priority}), Loop({IsLoop()})";
}

/// <summary>Plays an even vibration for its time.</summary>
public sealed class TimeVibrationSource(VibrationController controller, int indexEngine, TimeVibrationData data, float amplitudeFactor,
    bool isLoop)
    : VibrationSource(controller, indexEngine, data, amplitudeFactor, isLoop)
{
    public float Duration { get; set; } = data.Duration;
    public float CurrentDuration { get; set; }

    /// <summary>What the motor does at full strength.</summary>
    public VibrationControlDesc Desc { get; set; } = new(data.AmplitudeLow, data.FrequencyLow, data.AmplitudeHigh, data.FrequencyHigh);

    public override void Update(float deltaTime)
    {
        base.Update(deltaTime);
        CurrentDuration += deltaTime;
    }

    public override bool IsAlive() => CurrentDuration < Duration && base.IsAlive();
    public override void Reset() => CurrentDuration = 0f;

    /// <summary>A graze shakes less than a crash.</summary>
    public override VibrationControlDesc GenerateDesc() =>
        Desc with { AmplitudeLow = Desc.AmplitudeLow * AmplitudeFactor, AmplitudeHigh = Desc.AmplitudeHigh * AmplitudeFactor };
}
