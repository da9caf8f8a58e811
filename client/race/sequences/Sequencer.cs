/// <summary>Runs the sequence on top of a stack. Changes to the stack take effect in the next frame.</summary>
public sealed class Sequencer : Component, IPausable
{
    public enum SequenceEventType
    {
        Started = 0,
        Stopped = 1,
        Pushed = 2,
        Popped = 3,
        Count = 4,
    }

    public delegate void SequenceChangedEvent(ISequence sequence, SequenceEventType eventType);

    [Authored]
    internal ISequence? _initialSequence;

    private readonly Stack<ISequence> _sequences = new();
    private ISequence? _nextSequence;
    private ISequence? _currentSequence;
    private bool _transiting;
    private bool _paused;
    private Listeners<SequenceChangedEvent> _sequenceChanged;

    /// <summary>
    /// Raised when a sequence is pushed, popped, started or stopped. A listener is called only once, even if it subscribed several times.
    /// </summary>
    public event SequenceChangedEvent SequenceChanged
    {
        add => _sequenceChanged.Add(value);
        remove => _sequenceChanged.Remove(value);
    }

    /// <summary>The sequence that starts in the first frame.</summary>
    public ISequence? InitialSequence
    {
        get => _initialSequence;
        set => _initialSequence = value;
    }

    /// <summary>The running sequence. A sequence that was popped stays here until another one starts.</summary>
    public ISequence? CurrentSequence => _currentSequence.Alive;

    /// <summary>The sequence on top of the stack.</summary>
    public ISequence? PeekSequence => _sequences.TryPeek(out ISequence? top) ? top : null;

    public void PushSequence(ISequence sequence)
    {
        _sequences.Push(sequence);
        RequestNext(sequence);
        _sequenceChanged.Alive?.Invoke(sequence, SequenceEventType.Pushed);
    }

    /// <summary>Removes the top sequence. The one below starts again.</summary>
    public void PopSequence()
    {
        ISequence popped = _sequences.Pop();
        popped.SequenceRunning = false;
        RequestNext(PeekSequence);
        _sequenceChanged.Alive?.Invoke(popped, SequenceEventType.Popped);
    }

    /// <summary>Replaces the top sequence.</summary>
    public void SetNextSequence(ISequence sequence)
    {
        if (_sequences.TryPop(out ISequence? popped))
        {
            popped.SequenceRunning = false;
            Utils.InvokeEach(_sequenceChanged.Alive, handler => handler(popped, SequenceEventType.Popped));
        }
        PushSequence(sequence);
    }

    /// <summary>Stops the current sequence immediately and removes all others, without raising an event.</summary>
    public void Stop()
    {
        if (CurrentSequence is not { } current)
            return;
        current._InternalStopSequence();
        _sequences.Clear();
        _nextSequence = null;
        _currentSequence = null;
    }

    public void OnGamePaused()
    {
        if (_paused)
            return;
        _paused = true;
        if (!_transiting)
            CurrentSequence?.PauseSequence();
    }

    public void OnGameResumed()
    {
        if (!_paused)
            return;
        _paused = false;
        if (!_transiting)
            CurrentSequence?.ResumeSequence();
    }

    protected override void OnFirstFrame()
    {
        _paused = false;
        if (_initialSequence != null)
            PushSequence(_initialSequence);
        PauseManager.Instance.RegisterPausable(this);
    }

    protected override void OnFrame()
    {
        ISequence? next = _nextSequence.Alive;
        ISequence? current = CurrentSequence;
        if (ReferenceEquals(next, current))
            return;
        if (next is not null)
            Change(current, next);
        current = CurrentSequence;
        if (!_transiting && current is not null && ReferenceEquals(current, PeekSequence) && CanUpdate(current))
            current.UpdateSequence();
    }

    protected override void OnLateFrame()
    {
        if (!_transiting && CurrentSequence is { } current && CanUpdate(current))
            current.LateUpdateSequence();
    }

    protected override void OnDestroy()
    {
        if (PauseManager.HasInstance)
            PauseManager.Instance.UnregisterPausable(this);
        _sequenceChanged = default;
        Stop();
    }

    private bool CanUpdate(ISequence sequence) => !_paused || sequence.CanUpdateOnPause();

    private void RequestNext(ISequence? sequence)
    {
        if (_transiting)
            Log.Error("Changing sequences during the transitions is not yet managed");
        _nextSequence = sequence;
    }

    /// <summary>Changes to the next sequence. Called in each frame until both sequences are ready.</summary>
    private void Change(ISequence? current, ISequence next)
    {
        if (current is not null)
            TryStop(current, next);
        if (_transiting)
            next.SequenceTransitionIn(current);
        else
            next.RequestStartSequence();
        _transiting = true;
        if (!next.CanStartSequence() || current is { SequenceRunning: true })
            return;
        _currentSequence = next;
        _nextSequence = null;
        _transiting = false;
        next._InternalStartSequence(this);
        Utils.InvokeEach(_sequenceChanged.Alive, handler => handler(next, SequenceEventType.Started));
        if (_paused)
            next.PauseSequence();
    }

    private void TryStop(ISequence current, ISequence next)
    {
        if (_transiting)
            current.SequenceTransitionOut(next);
        else
            current.RequestStopSequence();
        if (!current.CanStopSequence())
            return;
        if (_paused)
            current.ResumeSequence();
        current._InternalStopSequence();
        _sequenceChanged.Alive?.Invoke(current, SequenceEventType.Stopped);
    }
}
