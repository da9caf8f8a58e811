/// <summary>Replays the race. If replays aren't allowed, the cars drive on behind the results.</summary>
public class GenericReplaySequence<TMode, TSettings> : GenericRaceModeSequence<TMode, TSettings>, IReplaySequence
    where TMode : IRaceMode
    where TSettings : IRaceModeSettings
{
    [Authored]
    internal bool _useFade = true;

    public override RaceModeSequence SequenceType => RaceModeSequence.Replay;
    public ReplayOperation? ReplayOperation { get; private set; }
    public bool UseFade
    {
        get => _useFade;
        set => _useFade = value;
    }

    public override void StartSequence()
    {
        ReplayOperation = new ReplayOperation(RaceMode!, RaceModeSettings);
        // Subscribed before Execute, so the event isn't missed if loading finishes within that
        // call.
        ReplayOperation.ReplayLoadedEvent += OnReplayLoaded;
        ReplayOperation.Execute();
    }

    private void OnReplayLoaded()
    {
        // The handler serves one load only; StartSequence creates a new operation for the next.
        ReplayOperation!.ReplayLoadedEvent -= OnReplayLoaded;
        // Leaves before the status changes, so the race isn't marked as a replay when replays
        // aren't allowed.
        if (RaceMode is not { } mode || !IRaceMode.IsReplayAllowed())
            return;
        GameManager.Instance.CanPause = false;
        mode.GameStatus = RaceModeGameStatus.Replay;
        // The intro is initialized before it is pushed, because its StartSequence reads IsInReplay
        // to hide the racing line.
        if (mode.GetSequence(RaceModeSequence.Intro) is { } intro)
        {
            ((IIntroSequence)intro).Initialize(RaceModeGameStatus.Replay);
            SelfPushSequence(intro);
        }
        mode.ReplayLoadedHandler();
    }
}
