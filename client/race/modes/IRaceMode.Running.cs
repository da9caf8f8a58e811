using System.Collections;
using RaceData;
using Zorvik.Network;
using Zorvik.Racing.Rendering;
using Zorvik.TrackCommon;
using Zorvik.UI;
using Zorvik.Vehicle;

// The race itself, from the intro cinematic to the end.
public abstract partial class IRaceMode
{
    /// <summary>The time scale while the simulation is paused. It isn't 0, so that screens still move.</summary>
    private const float PausedTimeScale = 0.001f;

    private int _simulationPauseCounter;

    /// <summary>Whether the race was already paused because another window has the focus. A player who continues isn't interrupted again.</summary>
    private bool _hasWaited;

    /// <summary>Whether <see cref="PauseSimulation"/> has stopped the cars.</summary>
    public bool IsSimulationPaused { get; private set; }

    /// <summary>The state of the race. Cameras, display and input follow it.</summary>
    public RaceModeGameStatus GameStatus
    {
        get => _gameStatus;
        set
        {
            RaiseReplayEvents(value);
            _gameStatus = value;
        }
    }

    /// <summary>Starts the intro cinematic, which shows the grid.</summary>
    /// <param name="specificIntroCamera">Null uses one from the library.</param>
    public virtual void StartIntroductionCinematic(IntroCamera? specificIntroCamera)
    {
        if (DunvikDebugManager.Instance.DebugSettings.ForceRaceReplay)
        {
            foreach (Racer racer in _racers)
                racer.View?.ChooseCamera(RaceModeCameraType.Follow);
            PushIntro();
        }
        else if (GetSequence(RaceModeSequence.CinematicIntro) is ICinematicIntroSequence film)
        {
            IntroCamera? camera = specificIntroCamera ?? ChooseIntroCamera();
            if (RaceModeData?.GetParameterState(RaceModeDataParameters.MoveVehicleDuringCinematic) == true)
            {
                camera = _introCameraLibrary?.GetAdequateChasingCamera();
                film.SkipButtonEnable = false;
            }
            film.Initialize(
                camera,
                MainRacer?.Actor,
                RaceModeData?.GetParameterState(RaceModeDataParameters.ShoudPlayCinematicMusic) == true
            );
            Sequencer!.PushSequence((ISequence)film);
        }
        else
        {
            // Without a cinematic the cars still have to be activated.
            VehicleManager.Instance.TryLockMotion(true);
            VehicleManager.Instance.OnStartIntroSequence();
            VehicleManager.Instance.OnStopIntroSequence();
            StartFirstTimeSequence();
        }
        RaceGraphicsInitializer?.WarmUpBillboards(forceDirectUpdateMode: true);
    }

    public void StartFirstTimeSequence()
    {
        if (GetSequence(RaceModeSequence.FirstTime) is { } first)
            Sequencer!.PushSequence(first);
        else
            WaitForSync();
    }

    /// <summary>Starts the race as soon as it needn't wait for other machines.</summary>
    public void WaitForSync()
    {
        StartRoutine(Wait());

        IEnumerator Wait()
        {
            while (IsWaitingForSync())
                yield return null;
            // The player may have left the race in the meantime.
            if (Sequencer != null)
                StartRace();
        }
    }

    public virtual void StartRace()
    {
        _formerCameraType = PlayerSettings?.CameraType ?? RaceModeCameraType.Follow;
        foreach (Racer racer in _racers)
            racer.StartRace();
        PushIntro();
        RaceGraphicsInitializer?.WarmUpBillboards(forceDirectUpdateMode: false);
    }

    /// <summary>Called at the end of the countdown.</summary>
    public virtual void BeginRace()
    {
        VehicleManager.Instance.TryLockMotion(false);
        IsRaceStarted = true;
        _areRecordsSaved = false;
        Utils.InvokeEach(_raceStartedEvent.Alive, static handler => handler());
        MaxAssistancesLevel = MeasureAssistances();
        FinishState = FinishState.RaceComplete;
        AiManager?.RaiseEvent((int)Zorvik.Ai.IAiManager.EventType.RaceBegin, null);
    }

    /// <summary>Pauses the simulation. Each call needs a matching <see cref="ResumeSimulation"/>.</summary>
    public void PauseSimulation()
    {
        _simulationPauseCounter++;
        SetSimulationPause(true);
    }

    public void ResumeSimulation()
    {
        // After a reset of the counter, a single call ends all pauses.
        _simulationPauseCounter = Math.Max(_simulationPauseCounter - 1, 0);
        if (_simulationPauseCounter == 0)
            SetSimulationPause(false);
    }

    /// <summary>Lets the next <see cref="ResumeSimulation"/> end all pauses.</summary>
    public void ResetSimulationPauseCounter() => _simulationPauseCounter = 0;

    public void EnableAllRacingLines(bool enable)
    {
        if (RaceModeData?.RaceSettingsOverride is { } chosen)
            enable &= chosen.ShowRacingLine;
        foreach (Racer racer in _racers)
            racer.View?.EnableRacingLine(enable);
    }

    /// <summary>Keeps the cars' shadows visible for the distant cameras of replays.</summary>
    public void EnableReplayCameraMode(bool enable)
    {
        foreach (Racer racer in _racers)
            if (racer.Actor?.GetComponent<ShadowBlob>() is { } shadow)
                shadow.ForceNoFade = enable;
    }

    public void EnableIntroTouchController()
    {
        foreach (Racer racer in _racers)
            racer.EnableIntroTouchController();
    }

    public void EnablePlayerTouchController()
    {
        foreach (Racer racer in _racers)
            racer.EnableTouchController();
    }

    public void ResetAllCameras(bool restart)
    {
        foreach (Racer racer in _racers)
            racer.View?.ResetCameras(restart);
    }

    public void ResetAllRacingLinesStartDelay()
    {
        foreach (Racer racer in _racers)
            racer.View?.ResetRacingLineStartDelay();
    }

    public override void OnGamePaused()
    {
        if (!SuspendInputsOnPause)
            return;
        foreach (Racer racer in _racers)
        {
            racer.AddPreventerInputEngine(this);
            racer.AddPreventerInputBrake(this);
            racer.AddPreventerInputSteering(this);
            racer.AddPreventerInputGearBox(this);
            racer.AddPreventerInputCamera(this);
        }
    }

    public override void OnGameResumed()
    {
        foreach (Racer racer in _racers)
        {
            racer.RemovePreventerInputEngine(this);
            racer.RemovePreventerInputBrake(this);
            racer.RemovePreventerInputSteering(this);
            racer.RemovePreventerInputGearBox(this);
            racer.RemovePreventerInputCamera(this);
        }
        MainRacer?.TouchController?.ForceAccelerate();
    }

    /// <summary>Reloads the track around the grid, before a replay and after a retry.</summary>
    public IEnumerator PrestartStreamingRoutine()
    {
        if (!CurrentTrack.IsStreaming || StartingPlacer?.VehicleSpawnPoint is not { } start)
            yield break;
        CurrentTrack.VisibiltyEnabled = false;
        yield return null;
        CurrentTrack.TryStartStreaming(start.Position, start.Forward, synchroneStart: false);
        yield return null;
        while (CurrentTrack.IsStreamingLoadingOrUnloading)
        {
            CurrentTrack.TryStartStreaming(start.Position, start.Forward, synchroneStart: true);
            yield return null;
        }
    }

    protected override void OnFrame()
    {
        if (CurrentState != State.Active)
            return;
        UpdateMissingDeviceDialog();
        // OnAppPause does nothing before the countdown, so check here whether the window is still hidden or without the focus.
        if (GameLoop.IsPaused)
            OnAppPause(true);
        if (GameLoop.IsFocused)
            _hasWaited = false;
        else if (!_hasWaited && !IsGamePaused)
        {
            OnAppFocus(false);
            _hasWaited = IsGamePaused;
        }
        MenuContextContainer.Instance.MenuContextManager.Update();
        DynamicsManager vehicles = DynamicsManager.Instance;
        if (GameManager.TryGetInstance?.IsPaused() != true)
        {
            vehicles.Update();
            AiManager?.Update();
        }
        if (Ranking is { } ranking)
        {
            ranking.UpdateRanking();
            DynamicsLODSwitcher?.UpdateDynamicsLOD();
        }
        vehicles.IsBackOnTrackDisabled = DunvikDebugManager.Instance.DebugSettings.NoBackOnTrack;
    }

    protected override void OnPhysicsStep()
    {
        if (CurrentState != State.Active)
            return;
        DynamicsManager.Instance.FixedUpdate();
        AiManager?.FixedUpdate();
    }

    protected override void OnLateFrame() => AiManager?.LateUpdate();

    /// <summary>Pauses the game when the app goes to the background. Only the player ends the pause.</summary>
    protected override void OnAppPause(bool isPaused)
    {
        if (isPaused)
            WaitForPlayer();
    }

    protected override void OnAppFocus(bool hasFocus) => OnAppPause(!hasFocus);

    /// <summary>Pauses the race, so that the player can take another device. Duels continue, except in the tutorial.</summary>
    internal void OnDeviceLost()
    {
        if (SuspendInputsOnPause)
            WaitForPlayer();
    }

    private void WaitForPlayer()
    {
        if (_gameStatus == RaceModeGameStatus.Replay || Zorvik.Race.Rewind.TryGetInstance is { IsActive: true })
            return;
        if (Sequencer == null || Sequencer.CurrentSequence is not (IRunSequence or IIntroSequence))
            return;
        // In the frame in which the player resumes, a new pause would go unnoticed, and the pause menu would stay hidden.
        if (GameManager.TryGetInstance is { CurrentGameLoopState: GameManager.GameLoopState.Running } game && !game.IsPaused())
            game.PauseGame();
    }

    private void PushIntro()
    {
        if (GetSequence(RaceModeSequence.Intro) is not { } intro)
            return;
        ((IIntroSequence)intro).Initialize(RaceModeGameStatus.Game);
        Sequencer!.PushSequence(intro);
    }

    private IntroCamera? ChooseIntroCamera()
    {
        if (_introCameraLibrary == null)
            return null;
        if (_customCameraIndex < 0)
            return _introCameraLibrary.DefaultIntroCamera;
        if (_customCameraIndex < _introCameraLibrary.CustomIntroCameras.Length)
            return _introCameraLibrary.CustomIntroCameras[_customCameraIndex];
        Logger.LogError("[IRaceMode]", " Custom Camera Index out of bounds. Using default Camera instead");
        return _introCameraLibrary.DefaultIntroCamera;
    }

    private void SetSimulationPause(bool isPaused)
    {
        IsSimulationPaused = isPaused;
        if (GameManager.TryGetInstance is { } game)
            game.CanPause = !isPaused;
        foreach (Racer racer in _racers)
            // Cars also stay stopped while the pause menu is open.
            if (racer.Actor is { HasDynamics: true } car)
                car.Dynamics.PauseSimulation(isPaused || IsGamePaused);
        Clock.TimeScale = isPaused ? PausedTimeScale : 1f;
        if (Sequencer != null && Sequencer.PeekSequence is IIntroSequence countdown)
            countdown.SetPauseCountdown(isPaused);
        if (AudioMixerManager.HasInstance)
        {
            AudioMixerManager.Instance.SetAudioMixerVolume(
                AudioMixerManager.AudioMixerType.Sound,
                isPaused ? 0f : GameManager.TryGetInstance?.PlayerProfile?.PreferencesProfile.SoundVolume ?? 1f
            );
        }
    }

    private void RaiseReplayEvents(RaceModeGameStatus next)
    {
        if (_replayStartedEvent.Alive is not { } replayChanged || next == _gameStatus)
            return;
        if (next == RaceModeGameStatus.Replay)
        {
            replayChanged(true);
            EnableAllRacingLines(false);
        }
        else if (_gameStatus == RaceModeGameStatus.Replay)
        {
            replayChanged(false);
            if (PlayerSettings?.ShowRacingLine == true || RaceModeData?.RaceSettingsOverride?.ShowRacingLine == true)
                EnableAllRacingLines(true);
        }
    }

    private static float MeasureAssistances() =>
        PlayerSettings is { } player ? (player.BrakingAssistance + player.SteeringAssistance + player.AntiSkiddingAssistance) / 3f : 0f;

    private void OnAssistanceChanged(Zorvik.Common.Player.ISettingsProfile.AssistanceType type, float value) =>
        MaxAssistancesLevel = MathF.Max(MaxAssistancesLevel, MeasureAssistances());

    private void OnAnyAssistanceChanged()
    {
        if (MainRacer is { } racer)
            racer.ApplyAssistancesSettings();
        else
            Logger.Log(GetType().Name, "OnAnyAssistanceChanged Main Racer is Null");
    }

    private void OnNetworkMessage(SyncMultiplayerManager sender, ClientPlayerMessage message) => HandleClientPlayerMessage(message);
}
