/*
 * Restarts a race through a reset operation. StartSequence launches the operation, and everything
 * else waits for its completion event: ResetEndEvent fades in, resumes a paused game, clears the
 * finished state, starts the race and finally informs the listeners. They are called last, so they
 * find a race that has already been restarted.
 */
using Vehicle;

/// <summary>Puts everything back to the start, and restarts the race.</summary>
public class GenericResetSequence<TMode, TSettings> : GenericRaceModeSequence<TMode, TSettings>, IResetSequence
    where TMode : IRaceMode
    where TSettings : IRaceModeSettings
{
    private const float FadeTime = 0.5f;

    [Authored]
    internal bool _useFade = true;

    private ResetOperation? _resetOperation;
    private Listeners<RetryLoaded> _retryLoadedEvent;

    /// <summary>Raised when the race has been reset. Listeners are then removed and have to subscribe again.</summary>
    public event RetryLoaded RetryLoadedEvent
    {
        add => _retryLoadedEvent.Add(value);
        remove => _retryLoadedEvent.Remove(value);
    }

    public override RaceModeSequence SequenceType => RaceModeSequence.Reset;
    public bool UseFade
    {
        get => _useFade;
        set => _useFade = value;
    }

    public override void StartSequence()
    {
        _resetOperation = new ResetOperation(RaceMode!, RaceModeSettings);
        // The handler is attached before Execute, in case the reset completes within that call.
        _resetOperation.RetryLoadedEvent += ResetEndEvent;
        _resetOperation.Execute();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _resetOperation = null;
    }

    private void ResetEndEvent()
    {
        _resetOperation!.RetryLoadedEvent -= ResetEndEvent;
        // The race mode may have gone while the reset was running, and then there is nothing to
        // restart.
        if (RaceMode is not { } mode)
            return;
        if (_useFade)
            FadeManager.TryFadeIn(Color.Black, FadeTime, null);
        if (GameManager.TryGetInstance is { } game && game.IsPaused())
            game.ResumeGame();
        // Both values still describe the finished race or its replay, so they are put back before
        // StartRace runs.
        mode.IsFinished = false;
        mode.GameStatus = RaceModeGameStatus.Game;
        if (mode.IsLocalMultiplayer)
            foreach (Racer player in mode.RetrieveRacers(ActorType.RacePlayer))
                player.TouchController?.ShutEngineDown(false, 0f);
        mode.StartRace();
        mode.EnableAllRacingLines(
            GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile.ShowRacingLine == true
                || mode.RaceModeData?.RaceSettingsOverride?.ShowRacingLine == true
        );
        // The list is copied and cleared before the call. A listener that subscribes again from
        // its callback is therefore kept for the next reset.
        RetryLoaded? retryLoaded = _retryLoadedEvent.Alive;
        _retryLoadedEvent = default;
        retryLoaded?.Invoke();
    }
}
