namespace Zorvik.Race.UI;

/// <summary>The user interface of a race. Each mode has its own.</summary>
public class IRaceModeUI : Component
{
    private IRaceMode? _raceMode;

    public IRaceMode? RaceMode => _raceMode;
    public bool IsVisible { get; private set; } = true;

    public virtual void Init(IRaceMode raceMode)
    {
        _raceMode = raceMode;
        if (IsActiveAndEnabled)
            Listen();
    }

    public virtual void Hide() => IsVisible = false;

    public virtual void Show() => IsVisible = true;

    /// <summary>Covers the screen with black immediately if no replay follows the race.</summary>
    public void FadeTransition()
    {
        if (!IRaceMode.IsReplayAllowed())
            FadeManager.CoverImmediately(Color.Black);
    }

    protected virtual void OnSequenceChanged(ISequence sequence, Sequencer.SequenceEventType eventType) { }

    protected virtual void OnGameModeStateChanged(IGameMode.State state) { }

    protected override void OnEnable()
    {
        if (_raceMode != null)
            Listen();
    }

    protected override void OnDisable()
    {
        if (_raceMode is not { Sequencer: { } sequencer })
            return;
        _raceMode.GameModeStateChanged -= OnGameModeStateChanged;
        sequencer.SequenceChanged -= OnSequenceChanged;
    }

    protected override void OnDestroy() => _raceMode = null;

    private void Listen()
    {
        _raceMode!.GameModeStateChanged += OnGameModeStateChanged;
        if (_raceMode.Sequencer is { } sequencer)
            sequencer.SequenceChanged += OnSequenceChanged;
    }
}
