using RaceData;
using Zorvik.Catalogs;
using Zorvik.Inputs;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Zorvik.UI;

// The finish, retries and leaving the race.
public abstract partial class IRaceMode
{
    private bool _areRecordsSaved;

    /// <summary>Starts the finish sequence, which ends the race as completed. Doesn't wait for players who are still driving.</summary>
    internal void Complete()
    {
        IsFinished = true;
        EnableAllRacingLines(false);
        if (GetSequence(RaceModeSequence.Finish) is not { } finish)
            return;
        ((IFinishSequence)finish).Initialize(FinishState.RaceComplete);
        Sequencer!.PushSequence(finish);
    }

    /// <summary>Ends the race. Called when the finish sequence knows the result.</summary>
    public virtual void FinishRace(FinishState state)
    {
        CountForChampionship(state);
        foreach (Racer racer in _racers)
            if (racer.Type == Vehicle.ActorType.RacePlayer)
                racer.FinishRace(state);
        // The cars drive on while the results are shown, so the game mustn't stay paused.
        if ((state is FinishState.RaceComplete or FinishState.CarBroken) && IsGamePaused)
            GameManager.Instance.ResumeGame();
        IsRaceStarted = false;
        if (MainRacer?.View?.RaceHud?.MenuContext is { } display)
            MenuContextContainer.Instance.MenuContextManager.GoToBranchContainingContext(display, ignoreModal: true);
        if (state == FinishState.RaceComplete)
            PlayLeaderboardMusic();
        Utils.InvokeEach(_raceFinishedEvent.Alive, handler => handler(state));
        StoredPrefsHelper.Save();
    }

    /// <summary>Saves the player's records on this circuit, once for each run. Races on a shared screen don't count.</summary>
    protected virtual void SaveRecords()
    {
        if (
            _areRecordsSaved
            || IsLocalMultiplayer
            || GetRace() is not { } race
            || !GameManager.HasInstance
            || MainRacer is not { Actor: { HasDynamics: true } car, Progression: { } progression }
        )
            return;
        _areRecordsSaved = true;
        float best = progression.BestLapTime;
        KivoPlayerStats.UpdateTrackRecords(
            race.TrackUID,
            best is > 0f and < float.MaxValue ? (int)(best * 1000f) : 0,
            progression.TopSpeed,
            (long)MathF.Ceiling(car.Dynamics.Distance)
        );
    }

    /// <summary>Puts all cars back on the grid. The race then starts again.</summary>
    public virtual void Retry()
    {
        IsRaceStarted = false;
        if (GameManager.TryGetInstance is { } game)
            game.CanPause = true;
        foreach (Racer racer in _racers)
            racer.Retry();
        if (GetSequence(RaceModeSequence.Reset) is { } reset)
        {
            ((IResetSequence)reset).RetryLoadedEvent += RetryEndedHandler;
            Sequencer!.PushSequence(reset);
        }
        PlayOwnMusic();
        _restartRaceEvent.Alive?.Invoke();
        DunvikTrackProxy.Instance.RaiseRestartRaceEvent();
    }

    public virtual void RetryEndedHandler()
    {
        RaceGraphicsInitializer?.WarmUpBillboards(forceDirectUpdateMode: false);
        AiManager?.RaiseEvent((int)Zorvik.Ai.IAiManager.EventType.RaceRetried, null);
        AiManager?.RaiseEvent((int)Zorvik.Ai.IAiManager.EventType.VehiclesPlaced, null);
    }

    // Called when the player chooses the action in a menu. Race modes override these methods to save results and to restart or leave the race.

    public virtual void OnResume() => GameManager.Instance.ResumeGame();

    public virtual void OnRetry()
    {
        AiManager?.RaiseEvent((int)Zorvik.Ai.IAiManager.EventType.RaceRetryIntent, null);
        IsRaceStarted = false;
        _actionEvent.Alive?.Invoke(RaceModeAction.Retry);
    }

    public virtual void OnQuit() => _actionEvent.Alive?.Invoke(RaceModeAction.Quit);

    public virtual void OnCompete()
    {
        RaceModeData?.SetParameterState(RaceModeDataParameters.PracticeMode, false);
        OnRetry();
    }

    public virtual void OnPractice()
    {
        RaceModeData?.SetParameterState(RaceModeDataParameters.PracticeMode, true);
        OnRetry();
    }

    public virtual void OnGoToMainMenu() => ReturnToMainMenu();

    /// <summary>Opens the menu for the players' next race, or the podium after the last race of a championship.</summary>
    public virtual void OnLocalMultiplayerContinue() =>
        ReturnToMainMenu(
            IsLocalChampionship && SharedScreenData!.IsChampionshipOver
                ? MainMenuData.DefaultPanel.ChampionshipPodium
                : MainMenuData.DefaultPanel.RaceSelection
        );

    /// <summary>Called when the download of another race has ended. The downloaded race replaces this race.</summary>
    public virtual void OnDownloadRaceElementsFinished(bool cancelDownload, IRace race, string sceneName, IGameModeData gameModeData)
    {
        if (!cancelDownload)
            GameManager.Instance.ReplaceGameMode(sceneName, race.GetGameMode(RaceModeModifier.None), gameModeData);
    }

    public virtual void OnRetryError() => _retryErrorEvent.Alive?.Invoke();

    public virtual void ReplayStartedHandler() => RaceGraphicsInitializer?.WarmUpBillboards(forceDirectUpdateMode: false);

    public virtual void ReplayLoadedHandler() => RaceGraphicsInitializer?.WarmUpBillboards(forceDirectUpdateMode: false);

    /// <summary>Whether the player came from the world map or its dealer, and returns there.</summary>
    private protected static bool IsChosenOnMap =>
        GameManager.Instance.StackedGameModes
            is [_, { ModeType: GameManager.DunvikGameModes.Map or GameManager.DunvikGameModes.VehicleDealer }, ..];

    /// <summary>The text for the place to which <see cref="OnQuit"/> leads in a single-player race.</summary>
    public static string QuitTextId
    {
        get
        {
            if (!IsChosenOnMap)
                return "PAUSE_MAIN_MENU";
            bool isOnMap = GameManager.Instance.StackedGameModes[1].ModeType == GameManager.DunvikGameModes.Map;
            return isOnMap ? "MAP_TITLE" : "PAUSE_DEALER";
        }
    }

    protected void ReturnToMainMenu() => ReturnToMainMenu(MainMenuData.DefaultPanel.CampaignChoice);

    /// <summary>Saves the records if the player closes the game during the race.</summary>
    protected override void OnAppQuit()
    {
        base.OnAppQuit();
        if (IsRaceStarted && CurrentState == State.Active)
            SaveRecords();
    }

    protected override void OnGameModeStop()
    {
        // The player may leave without the pause menu, for example after a lost connection.
        if (IsRaceStarted)
            SaveRecords();
        base.OnGameModeStop();
        PlayOwnMusic();
        if (RaceModeUI is { } display)
            Destroy(display.SceneObject);
        RaceModeUI = null;
        if (DunvikDebugManager.Instance.DebugSettings.ForceRaceReplay)
            foreach (Racer racer in RetrieveRacers(Vehicle.ActorType.RacePlayer))
                racer.Actor!.IsAutomatic = false;
        if (Zorvik.Race.Rewind.TryGetInstance is { } rewind)
            rewind.RewindStartEndEvent -= OnRewindStarted;
        UIResumeLogic.ResumeLogicStartedEvent -= OnResumeLogicStarted;
        NextRace?.Delete();
        NextRace = null;
        SaveCameraChoice();
        MissingDeviceDialog.Close();
        if (PlayerSettings is { } player)
        {
            player.AssistanceChangedEvent -= OnAssistanceChanged;
            player.AnyAssistanceChangedEvent -= OnAnyAssistanceChanged;
        }
        if (GameManager.TryGetInstance is { } game)
            game.CanPause = true;
        _simulationPauseCounter = 0;
        if (IsSimulationPaused)
            SetSimulationPause(false);
        foreach (Racer racer in _racers)
            racer.OnGameModeStop();
        if (Sequencer != null)
        {
            Sequencer.Stop();
            Sequencer.SequenceChanged -= OnSequenceChanged;
        }
        Sequencer = null;
        Ranking?.Delete();
        DynamicsLODSwitcher?.Delete();
        _rewindInitializer?.Delete();
        RaceGraphicsInitializer?.Delete();
        StartingPlacer?.Delete();
        Ranking = null;
        DynamicsLODSwitcher = null;
        _rewindInitializer = null;
        RaceGraphicsInitializer = null;
        StartingPlacer = null;
        SyncMultiplayerManager.Instance.EventHandler -= OnNetworkMessage;
        AiManager?.RaiseEvent((int)Zorvik.Ai.IAiManager.EventType.RaceStopped, null);
    }

    protected override void UndoPreparation()
    {
        base.UndoPreparation();
        (RaceModeData as CarEventRaceData)?.ClearRaceModeOverrides();
        _noRacerView?.Delete();
        _noRacerView = null;
        if (Zorvik.AI.AiManager.TryGetInstance is { } strengths)
            strengths.RaceDifficulty = null;
    }

    protected override void OnGameModeAbandoned()
    {
        base.OnGameModeAbandoned();
        VehicleManager.Instance.Clear();
        ClearRacers();
    }

    protected override void OnGameModePostStop()
    {
        base.OnGameModePostStop();
        _sequences = null;
        Sequencer = null;
        VehicleManager.Instance.SetPlayerVehicles();
        if (GameManager.TryGetInstance is { } game && game.IsPaused())
            game.ResumeGame();
        ClearRacers();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        AiManager?.Delete();
        AiManager = null;
    }

    private void ClearRacers()
    {
        foreach (Racer racer in _racers)
            racer.Delete();
        DropRewindData();
        _racers = [];
        MainRacer = null;
        ClearListeners();
    }

    /// <summary>Releases the data for rewinds. The cars write this data on worker threads, so they must have stopped before.</summary>
    private void DropRewindData()
    {
        CameraRewindUserData?.DestroyRewindData();
        IRewinderUserData[] records =
        [
            .. AnimationRewindUserData ?? [],
            .. AnimatorRewindUserData ?? [],
            .. ParticleSystemRewindUserData ?? [],
        ];
        foreach (IRewinderUserData record in records)
            record.DestroyRewindData();
        CameraRewindUserData = null;
        AnimationRewindUserData = null;
        AnimatorRewindUserData = null;
        ParticleSystemRewindUserData = null;
    }

    /// <summary>Saves the player's camera, unless it is only the rear view.</summary>
    private void SaveCameraChoice()
    {
        if (Data is null || IsLocalMultiplayer || MainRacer?.View is not { } view || PlayerSettings is not { } player)
            return;
        if (view.CameraType is RaceModeCameraType.Rear or RaceModeCameraType.Count || view.CameraType == _formerCameraType)
            return;
        player.CameraType = _formerCameraType = view.CameraType;
    }
}
