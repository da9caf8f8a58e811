namespace Engine;

/// <summary>
/// Leads a value to another in some seconds of game time. It begins by itself in the frame that made it, and a routine can wait for it.
/// When what it moves is destroyed, it ends.
/// </summary>
public abstract partial class Tween : IWaitable
{
    /// <summary>No run was shown yet, or the next one begins.</summary>
    private const float NotStarted = -1f;

    private float _delay;
    private int _loops = 1;
    private bool _isPingPong, _usesRealTime, _isKeptAfterEnd;
    private Ease _ease = Ease.OutQuad;
    private AnimationCurve? _curve;
    private Action? _done;

    private float _position, _shown = NotStarted;
    private int _loopIndex;
    private bool _hasBegun, _isNew = true;

    private protected Tween(float seconds)
    {
        Length = MathF.Max(0f, seconds);
        Tweens.Add(this);
    }

    /// <summary>The name by which others find the tween: a text, a number, anything.</summary>
    public object? Id { get; private set; }

    /// <summary>The component that it belongs to. It ends with it.</summary>
    public Component? Target { get; private protected set; }

    /// <summary>Seconds of one run, without the delay.</summary>
    public float Length { get; private protected set; }

    /// <summary>Seconds of all runs with the delay.</summary>
    public float TotalLength => _loops < 0 ? float.PositiveInfinity : _delay + Length * _loops;

    public bool IsPlaying { get; private set; } = true;
    public bool IsBackwards { get; private set; }

    /// <summary>The tween reached its end, or its start when played backwards, or was killed.</summary>
    public bool IsDone { get; private set; }

    internal bool IsKilled { get; private set; }
    internal bool IsKeptAfterEnd => _isKeptAfterEnd;

    /// <summary>The thing that the tween moved is gone.</summary>
    internal virtual bool IsOrphaned => Target is { IsDestroyed: true };

    /// <summary>The tween stands among those at work.</summary>
    internal bool IsRegistered { get; set; }

    /// <summary>Part of a sequence, which moves it.</summary>
    internal bool IsInSequence { get; private set; }

    public Tween With(Ease ease)
    {
        (_ease, _curve) = (ease, null);
        return this;
    }

    /// <summary>Follows a curve from (0, 0) to (1, 1), or wherever it leads.</summary>
    public Tween With(AnimationCurve? curve)
    {
        _curve = curve;
        return this;
    }

    public Tween WithDelay(float seconds)
    {
        _delay = MathF.Max(0f, seconds);
        return this;
    }

    /// <summary>Runs several times, or for ever with -1; back and forth, or each time from the start.</summary>
    public Tween Loop(int times = -1, bool backAndForth = false)
    {
        (_loops, _isPingPong) = (times < 0 ? -1 : Math.Max(1, times), backAndForth);
        return this;
    }

    /// <summary>Goes on in real time, also while the game is paused.</summary>
    public Tween InRealTime()
    {
        _usesRealTime = true;
        return this;
    }

    public Tween WithId(object id)
    {
        Id = id;
        return this;
    }

    /// <summary>Ties a tween of plain values to a component: it ends with it, and can be found by it.</summary>
    public Tween BoundTo(Component target)
    {
        Target = target;
        return this;
    }

    /// <summary>Can be found by its name after its end too, to be played again.</summary>
    public Tween KeepAfterEnd()
    {
        if (!_isKeptAfterEnd) Tweens.KeepAfterEnd(this);
        _isKeptAfterEnd = true;
        return this;
    }

    /// <summary>Calls back each time it has come to its end forwards.</summary>
    public Tween OnComplete(Action done)
    {
        _done += done;
        return this;
    }

    public void Play() => Play(backwards: false);
    public void PlayBackwards() => Play(backwards: true);
    public void Pause() => IsPlaying = false;

    /// <summary>Shows the start again and stands there.</summary>
    public void Rewind()
    {
        if (IsKilled) return;
        Seek(0f);
        (IsPlaying, IsBackwards, IsDone, _isNew, _shown) = (false, false, false, true, NotStarted);
    }

    public void Restart()
    {
        Rewind();
        Play();
    }

    /// <summary>Ends it for good, where it is or at its end, which calls back.</summary>
    public void Kill(bool complete = false)
    {
        if (IsKilled) return;
        if (complete && !IsDone)
        {
            IsBackwards = false;
            Seek(_loops < 0 ? _delay + Length * (_loopIndex + 1) : TotalLength);
            Finish();
        }
        (IsKilled, IsDone, IsPlaying) = (true, true, false);
    }

    /// <summary>Takes the values to set out from. Called once, after the delay.</summary>
    private protected abstract void Begin();

    /// <summary>Shows a moment of one run, in seconds; the one shown before is less than 0 at the first.</summary>
    private protected abstract void Show(float before, float now);

    private protected float Eased(float now)
    {
        float t = Length > 0f ? Maths.Clamp01(now / Length) : 1f;
        return _curve?.Evaluate(t) ?? _ease.Evaluate(t);
    }

    internal void Advance()
    {
        float seconds = _isNew ? 0f : _usesRealTime ? Clock.UnscaledFrameTime : Clock.FrameTime;
        _isNew = false;
        MoveTo(IsBackwards ? _position - seconds : _position + seconds);
    }

    /// <summary>Goes to a moment and calls back when that is the end.</summary>
    internal void MoveTo(float position)
    {
        if (IsOrphaned)
        {
            Kill();
            return;
        }
        float total = TotalLength;
        Seek(Maths.Clamp(position, 0f, total));
        if (IsBackwards ? _position <= 0f : _position >= total) Finish();
    }

    /// <summary>A sequence takes it over.</summary>
    internal void JoinSequence()
    {
        if (_loops < 0) throw new ArgumentException("What never ends can't be part of a sequence");
        (IsInSequence, IsPlaying) = (true, false);
    }

    /// <summary>The sequence stands at a moment, counted from this tween's start.</summary>
    internal void SeekInSequence(float position, bool backwards)
    {
        (IsBackwards, IsDone) = (backwards, false);
        MoveTo(position);
    }

    private void Play(bool backwards)
    {
        if (IsKilled || IsInSequence) return;
        if (IsDone && backwards == IsBackwards)
        {
            // Already there. Forwards that means once more from the start.
            if (backwards) return;
            Seek(0f);
            _shown = NotStarted;
        }
        (IsPlaying, IsDone, IsBackwards) = (true, false, backwards);
        Tweens.Add(this);
    }

    private void Finish()
    {
        if (IsDone) return;
        (IsDone, IsPlaying) = (true, false);
        if (!IsBackwards) _done?.Invoke();
    }

    private void Seek(float position)
    {
        _position = position;
        float time = position - _delay;
        if (!_hasBegun)
        {
            if (time < 0f || (position == 0f && IsBackwards)) return;
            _hasBegun = true;
            Begin();
        }
        time = MathF.Max(0f, time);
        int run = Length > 0f ? (int)(time / Length) : 0;
        if (_loops > 0) run = Math.Min(run, _loops - 1);
        if (run != _loopIndex) FinishLoop(run);
        float now = MathF.Min(time - run * Length, Length);
        if (_isPingPong && (run & 1) != 0) now = Length - now;
        Show(_shown, now);
        _shown = now;
    }

    /// <summary>Leads one run to its end before another begins, so that nothing on the way is left out.</summary>
    private void FinishLoop(int run)
    {
        bool forwards = run > _loopIndex;
        float end = forwards != (_isPingPong && (_loopIndex & 1) != 0) ? Length : 0f;
        _loopIndex = run;
        Show(_shown, end);
        _shown = end;
        if (_isPingPong) return;
        Show(end, Length - end);
        _shown = forwards ? NotStarted : Length;
    }
}
