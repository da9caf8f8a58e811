namespace Zorvik.UI.Animation;

/// <summary>One block of a longer animation. The block consists of numbered steps.</summary>
public abstract class AnimBloc(AnimBlocSequencer blocSequencer)
{
    private AnimBlocSequencer? _blocSequencer = blocSequencer;

    /// <summary>The current step.</summary>
    protected int _sequence;
    protected bool _isSkipable;

    /// <summary>Seconds until the next step begins; 0 if the step doesn't begin by itself.</summary>
    protected float _timer;

    public virtual void Destroy() => _blocSequencer = null;

    public virtual void Reset()
    {
        _sequence = 0;
        _timer = 0f;
    }

    /// <summary>Called when a step begins.</summary>
    public virtual void OnSequenceChanged() { }

    public virtual void ForceEnd()
    {
        _sequence = 0;
        _timer = 0f;
    }

    public void Play() => OnSequenceChanged();

    public bool IsSkipable() => _isSkipable;

    public void EndBloc() => _blocSequencer?.OnBlocEnded();

    public void RestartSequences() => JumpToSequence(0);

    public void JumpToNextSequence() => JumpToSequence(_sequence + 1);

    public void JumpToSequence(int seq)
    {
        _sequence = seq;
        OnSequenceChanged();
    }

    /// <summary>Begins the next step after a delay in seconds, or immediately if the delay is 0.</summary>
    public void AddTimer(float timer)
    {
        _timer = timer;
        if (timer <= 0f)
            JumpToNextSequence();
    }

    public void Update()
    {
        if (_timer <= 0f)
            return;
        _timer -= Clock.FrameTime;
        if (_timer > 0f)
            return;
        _timer = 0f;
        JumpToNextSequence();
    }
}
