namespace Engine;

/// <summary>Animates a value over some seconds of game time. Starts automatically when the animations are next updated.</summary>
public abstract partial class Tween : IWaitable
{
    /// <summary>Marks that no part of the current loop has been shown.</summary>
    private const float NotStarted = -1f;

    private float _delay;
    private int _loops = 1;
    private bool _isPingPong;
    private bool _usesRealTime;
    private bool _isKeptAfterEnd;
    private Ease _ease = Ease.OutQuad;
    private AnimationCurve? _curve;
    private Action? _done;

    private float _position;
    private float _shown = NotStarted;
    private int _loopIndex;
    private bool _hasBegun;
    private bool _isNew = true;

    private protected Tween(float seconds)
    {
        Length = MathF.Max(0f, seconds);
        Tweens.Add(this);
    }

    /// <summary>Identifies the tween for <see cref="FindAll"/>; any object will do.</summary>
    public object? Id { get; private set; }

    /// <summary>The component to which the tween belongs. The tween ends when the component is destroyed.</summary>
    public Component? Target { get; private protected set; }

    /// <summary>Duration of one loop in seconds, without the delay.</summary>
    public float Length { get; private protected set; }

    /// <summary>Duration of all loops with the delay, in seconds.</summary>
    public float TotalLength => _loops < 0 ? float.PositiveInfinity : _delay + Length * _loops;

    public bool IsPlaying { get; private set; } = true;
    public bool IsBackwards { get; private set; }

    /// <summary>Whether the tween was killed or has finished, in either direction.</summary>
    public bool IsDone { get; private set; }

    internal bool IsKilled { get; private set; }
    internal bool IsKeptAfterEnd => _isKeptAfterEnd;

    /// <summary>Whether the object that the tween animates was destroyed.</summary>
    internal virtual bool IsOrphaned => Target is { IsDestroyed: true };

    /// <summary>Whether the tween is in the list of active ones.</summary>
    internal bool IsRegistered { get; set; }

    /// <summary>Whether the tween is part of a sequence, which advances it.</summary>
    internal bool IsInSequence { get; private set; }

    public Tween With(Ease ease)
    {
        _ease = ease;
        _curve = null;
        return this;
    }

    /// <summary>Uses a curve for the easing, normally from (0, 0) to (1, 1).</summary>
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

    /// <summary>Runs the tween several times.</summary>
    /// <param name="times">Number of runs; -1 to repeat forever.</param>
    /// <param name="backAndForth">Whether every second run goes backwards.</param>
    public Tween Loop(int times = -1, bool backAndForth = false)
    {
        _loops = times < 0 ? -1 : Math.Max(1, times);
        _isPingPong = backAndForth;
        return this;
    }

    /// <summary>Runs the tween in real time, even while the game is paused.</summary>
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

    /// <summary>Ties the tween to a component. The tween ends when the component is destroyed.</summary>
    public Tween BoundTo(Component target)
    {
        Target = target;
        return this;
    }

    /// <summary>Keeps the tween after its end, so that it can be found and played again.</summary>
    public Tween KeepAfterEnd()
    {
        if (!_isKeptAfterEnd)
            Tweens.KeepAfterEnd(this);
        _isKeptAfterEnd = true;
        return this;
    }

    /// <summary>Adds a callback for each time that the tween reaches its end playing forwards.</summary>
    public Tween OnComplete(Action done)
    {
        _done += done;
        return this;
    }

    public void Play() => Play(backwards: false);

    public void PlayBackwards() => Play(backwards: true);

    public void Pause() => IsPlaying = false;

    /// <summary>Returns to the start and pauses there.</summary>
    public void Rewind()
    {
        if (IsKilled)
            return;
        Seek(0f);
        IsPlaying = false;
        IsBackwards = false;
        IsDone = false;
        _isNew = true;
        _shown = NotStarted;
    }

    public void Restart()
    {
        Rewind();
        Play();
    }

    /// <summary>Ends the tween for good.</summary>
    /// <param name="complete">Whether to jump to the end and invoke the callbacks. Otherwise, the value stays as it is.</param>
    public void Kill(bool complete = false)
    {
        if (IsKilled)
            return;
        if (complete && !IsDone)
        {
            IsBackwards = false;
            Seek(_loops < 0 ? _delay + Length * (_loopIndex + 1) : TotalLength);
            Finish();
        }
        IsKilled = true;
        IsDone = true;
        IsPlaying = false;
    }

    /// <summary>Reads the initial values. Called once, after the delay.</summary>
    private protected abstract void Begin();

    /// <summary>Applies the value at a time within one loop, in seconds.</summary>
    /// <param name="before">Time that was applied last. Negative at first, and after each jump back to the start.</param>
    private protected abstract void Show(float before, float now);

    private protected float Eased(float now)
    {
        float t = Length > 0f ? Maths.Clamp01(now / Length) : 1f;
        return _curve?.Evaluate(t) ?? _ease.Evaluate(t);
    }

    internal void Advance()
    {
        float seconds =
            _isNew ? 0f
            : _usesRealTime ? Clock.UnscaledFrameTime
            : Clock.FrameTime;
        _isNew = false;
        MoveTo(IsBackwards ? _position - seconds : _position + seconds);
    }

    /// <summary>Seeks to a time, and finishes if that is the end.</summary>
    internal void MoveTo(float position)
    {
        if (IsOrphaned)
        {
            Kill();
            return;
        }
        float total = TotalLength;
        Seek(Maths.Clamp(position, 0f, total));
        bool isAtEnd = IsBackwards ? _position <= 0f : _position >= total;
        if (isAtEnd)
            Finish();
    }

    /// <summary>Called when the tween is added to a sequence.</summary>
    internal void JoinSequence()
    {
        if (_loops < 0)
            throw new ArgumentException("An endless tween can't be part of a sequence");
        IsInSequence = true;
        IsPlaying = false;
    }

    /// <summary>Called when the sequence moves to a time, relative to this tween's start.</summary>
    internal void SeekInSequence(float position, bool backwards)
    {
        IsBackwards = backwards;
        IsDone = false;
        MoveTo(position);
    }

    private void Play(bool backwards)
    {
        if (IsKilled || IsInSequence)
            return;
        if (IsDone && backwards == IsBackwards)
        {
            // Playing forwards restarts a tween at its end. Playing backwards has no effect on a tween at its start.
            if (backwards)
                return;
            Seek(0f);
            _shown = NotStarted;
        }
        IsPlaying = true;
        IsDone = false;
        IsBackwards = backwards;
        Tweens.Add(this);
    }

    private void Finish()
    {
        if (IsDone)
            return;
        IsDone = true;
        IsPlaying = false;
        if (!IsBackwards)
            _done?.Invoke();
    }

    private void Seek(float position)
    {
        _position = position;
        float time = position - _delay;
        if (!_hasBegun)
        {
            if (time < 0f || (position == 0f && IsBackwards))
                return;
            _hasBegun = true;
            Begin();
        }
        time = MathF.Max(0f, time);
        int run = Length > 0f ? (int)(time / Length) : 0;
        if (_loops > 0)
            run = Math.Min(run, _loops - 1);
        if (run != _loopIndex)
            FinishLoop(run);
        float now = MathF.Min(time - run * Length, Length);
        if (_isPingPong && (run & 1) != 0)
            now = Length - now;
        Show(_shown, now);
        _shown = now;
    }

    /// <summary>Completes the current loop before the next loop begins, so that no final value or callback is skipped.</summary>
    private void FinishLoop(int run)
    {
        bool forwards = run > _loopIndex;
        float end = forwards != (_isPingPong && (_loopIndex & 1) != 0) ? Length : 0f;
        _loopIndex = run;
        Show(_shown, end);
        _shown = end;
        if (_isPingPong)
            return;
        Show(end, Length - end);
        _shown = forwards ? NotStarted : Length;
    }
}
