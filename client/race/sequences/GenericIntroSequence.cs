/*
 * Runs the countdown between the preparation of the cars and the run sequence. Initialize sets the
 * clock and, in a real game, readies the cars, controllers and ghosts; in a replay it mainly hides
 * the race UI. StartSequence then blocks steering and opens the start mini-game if the race uses
 * it. UpdateSequence lowers the value until it reaches zero and pushes the run sequence, and
 * StopSequence undoes the steering block and the mini-game.
 */
using Zorvik.Racing.Rendering;

/// <summary>Counts down to the start. Steering is blocked meanwhile, and players may rev their engines.</summary>
public class GenericIntroSequence<TMode, TSettings> : GenericRaceModeSequence<TMode, TSettings>, IIntroSequence
    where TMode : IRaceMode
    where TSettings : IRaceModeSettings
{
    private const int DefaultCountDown = 6;

    /// <summary>
    /// Read only in online races, where the countdown is measured against real time.
    /// </summary>
    private float _countdownRealStartTime;
    private bool _isPaused;
    private Listeners<Action<bool>> _startMinigameEnabledEvent;

    public virtual event Action<bool> StartMinigameEnabledEvent
    {
        add => _startMinigameEnabledEvent.Add(value);
        remove => _startMinigameEnabledEvent.Remove(value);
    }

    public override RaceModeSequence SequenceType => RaceModeSequence.Intro;
    public virtual int CountDown { get; private set; } = DefaultCountDown;
    public virtual bool IsCountDownStarted { get; private set; }
    public virtual float CurrentCountDownValue { get; protected set; } = -1f;
    public virtual bool StartMinigameEnabled { get; private set; }
    public virtual bool IsInReplay { get; private set; }

    private bool ShowsRacingLine =>
        GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile.ShowRacingLine == true
        || RaceMode!.RaceModeData?.RaceSettingsOverride?.ShowRacingLine == true;

    public virtual void Initialize(RaceModeGameStatus gameStatus)
    {
        CurrentCountDownValue = CountDown;
        IsCountDownStarted = true;
        IsInReplay = gameStatus == RaceModeGameStatus.Replay;
        _countdownRealStartTime = Clock.RealTime;
        GhostRenderManager.TryGetInstance?.RestartAndShowGhosts();
        if (gameStatus == RaceModeGameStatus.Replay)
            RaceMode!.EnableUIRace(false);
        // A replay needs none of the preparation below, which would enable the controllers and
        // start new ghost recordings.
        if (gameStatus != RaceModeGameStatus.Game)
            return;
        VehicleManager vehicles = VehicleManager.Instance;
        vehicles.TryShowVehicles();
        vehicles.TryLockMotion(true);
        foreach (Racer racer in RaceMode!.Racers)
            racer.CurrentGameController?.EnableController(true);
        RaceMode.ResetAllCameras(false);
        // If the game is paused, the race UI isn't switched on here.
        if (GameManager.TryGetInstance?.IsPaused() != true)
            RaceMode.EnableUIRace(true);
        vehicles.TryStartGhostReaders(isMotionLocked: true, hasRewindMode: true);
        vehicles.StartGhostWriters(Zorvik.Vehicle.ReplayMode.Empty, Zorvik.Vehicle.ReplayMode.Empty, RaceMode.IsRewindAllowed());
    }

    public override void StartSequence()
    {
        foreach (Racer racer in RaceMode!.Racers)
            racer.CurrentGameController?.AddPreventerInputSteering(this);
        // Starts from the full length again, whatever has passed since Initialize. Online, the
        // next update replaces this with a value measured from Initialize.
        CurrentCountDownValue = CountDown;
        if (RaceMode.StartMiniGameEnabled)
            SetMiniGame(true);
        // The line stays hidden in a replay even if the player or the race asks for it.
        bool showsLine = !IsInReplay && ShowsRacingLine;
        if (showsLine)
        {
            VehicleManager.Instance.TryLockMotion(true);
            RaceMode.ResetAllRacingLinesStartDelay();
        }
        RaceMode.EnableAllRacingLines(showsLine);
    }

    public override void UpdateSequence()
    {
        if (!IsCountDownStarted || _isPaused)
            return;
        UpdateCountdown();
        // Without a run sequence nothing is pushed, and the value goes on falling below zero.
        if (CurrentCountDownValue <= 0f && RaceMode!.GetSequence(RaceModeSequence.Run) is { } run)
            SelfPushSequence(run);
    }

    public override void StopSequence()
    {
        // The race may be over already, and its mode destroyed.
        if (RaceMode is not { } mode)
            return;
        if (mode.StartMiniGameEnabled)
            SetMiniGame(false);
        foreach (Racer racer in mode.Racers)
        {
            // The block was put on whichever controller was current at the start, and the
            // mini-game switches controllers, so it is removed from both.
            racer.TouchController?.RemovePreventerInputSteering(this);
            racer.IntroTouchController?.RemovePreventerInputSteering(this);
        }
        // Drops the effect of OverrideCountdown, so the next countdown has the default length.
        CountDown = DefaultCountDown;
    }

    /// <summary>
    /// Online, the value is derived from the start time, so frame times don't add up to an error:
    /// with a length of 6, 2.5 seconds after the start it is 3.5. Otherwise each update subtracts
    /// the time of its frame.
    /// </summary>
    public virtual void UpdateCountdown() =>
        CurrentCountDownValue =
            RaceMode!.MultiplayerType == MultiplayerType.Online
                ? CountDown - (Clock.RealTime - _countdownRealStartTime)
                : CurrentCountDownValue - Clock.FrameTime;

    /// <summary>Changes the length of the countdown. The time that has already passed still counts.</summary>
    public virtual void OverrideCountdown(int countdownValue)
    {
        // The elapsed time has to be worked out before CountDown changes. With a length of 6 and 4
        // left, 2 seconds have passed, so a new length of 10 leaves 8.
        CurrentCountDownValue = countdownValue - (CountDown - CurrentCountDownValue);
        CountDown = countdownValue;
    }

    public virtual void SetPauseCountdown(bool isPaused) => _isPaused = isPaused;

    private void SetMiniGame(bool isEnabled)
    {
        if (isEnabled)
            RaceMode!.EnableIntroTouchController();
        else
            RaceMode!.EnablePlayerTouchController();
        // Set before the event, so that listeners who read the property see the new value.
        StartMinigameEnabled = isEnabled;
        _startMinigameEnabledEvent.Alive?.Invoke(isEnabled);
    }
}
