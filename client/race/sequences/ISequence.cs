/// <summary>One phase of a race or of a visit to the car dealer, for example the countdown. Controlled by a <see cref="Sequencer"/>.</summary>
public abstract class ISequence : Component, IPausable
{
    protected Sequencer? _sequencer;

    private bool _running;

    /// <summary>Whether the sequence is running. Becomes false when the sequence is stopped or removed from the stack.</summary>
    public bool SequenceRunning
    {
        get => _running;
        set => _running = value;
    }

    public virtual void OnGamePaused() { }

    public virtual void OnGameResumed() { }

    public virtual bool CanStartSequence() => true;

    public virtual bool CanStopSequence() => true;

    /// <summary>Returns whether the sequence continues while the game is paused.</summary>
    public virtual bool CanUpdateOnPause() => false;

    public virtual void StartSequence() { }

    public virtual void StopSequence() { }

    public virtual void UpdateSequence() { }

    public virtual void LateUpdateSequence() { }

    public virtual void PauseSequence() { }

    public virtual void ResumeSequence() { }

    /// <summary>Called before the sequence starts. The previous sequence may still be running.</summary>
    public virtual void RequestStartSequence() { }

    /// <summary>Called when the sequence is to stop, because another one is to start.</summary>
    public virtual void RequestStopSequence() { }

    /// <summary>Called in each frame while this sequence is still ending and another one waits.</summary>
    public virtual void SequenceTransitionOut(ISequence nextSequence) { }

    /// <summary>Called in each frame while this sequence can't start yet.</summary>
    public virtual void SequenceTransitionIn(ISequence? previousSequence) { }

    public void SelfPushSequence(ISequence sequence) => _sequencer?.PushSequence(sequence);

    /// <summary>Removes this sequence from the stack. Does nothing if another sequence is on top.</summary>
    public void SelfPopSequence()
    {
        if (IsOnTop)
            _sequencer!.PopSequence();
    }

    /// <summary>Replaces this sequence with the given one. Does nothing if another sequence is on top of the stack.</summary>
    public void SelfReplaceSequence(ISequence sequence)
    {
        if (IsOnTop)
            _sequencer!.SetNextSequence(sequence);
    }

    internal void _InternalStartSequence(Sequencer owner)
    {
        _running = true;
        _sequencer = owner;
        StartSequence();
    }

    internal void _InternalStopSequence()
    {
        _running = false;
        _sequencer = null;
        StopSequence();
    }

    protected override void OnFirstFrame() => PauseManager.Instance.RegisterPausable(this);

    protected override void OnDestroy()
    {
        if (PauseManager.HasInstance)
            PauseManager.Instance.UnregisterPausable(this);
        _sequencer = null;
    }

    private bool IsOnTop => _sequencer != null && _sequencer.PeekSequence == this;
}
