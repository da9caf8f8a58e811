using System.Collections;
using RaceData;
using Zorvik.Network;
using Zorvik.Racing.Rendering;
using Zorvik.TrackCommon;
using Zorvik.UI;
using Zorvik.Vehicle;

// The race itself: from the film of the grid until somebody ends it.
public abstract partial class IRaceMode
{
    /// <summary>How fast the engine's clock goes while the simulation is paused: screens still move.</summary>
    private const float PausedTimeScale = 0.001f;

    private int _simulationPauseCounter;
    private bool _isSimulationPaused;

    /// <summary>The race has waited because another window took the keyboard. Whoever drives on all the same isn't held up again.</summary>
    private bool _hasWaited;

    /// <summary>Cameras, display and input follow it.</summary>
    public RaceModeGameStatus GameStatus
    {
        get => _gameStatus;
        set
        {
            RaiseReplayEvents(value);
            _gameStatus = value;
        }
    }

    /// <summary>Films the grid.</summary>
    /// <param name="specificIntroCamera">None takes one from the library.</param>
    public virtual void StartIntroductionCinematic(IntroCamera? specificIntroCamera)
    {
        if (DunvikDebugManager.Instance.DebugSettings.ForceRaceReplay)
        {
            foreach (Racer racer in _racers) racer.View?.ChooseCamera(RaceModeCameraType.Follow);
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
            film.Initialize(camera, MainRacer?.Actor, RaceModeData?.GetParameterState(RaceModeDataParameters.ShoudPlayCinematicMusic) == true);
            Sequencer!.PushSequence((ISequence)film);
        }
        else
        {
            // Nobody films the cars, but they come to life all the same.
            VehicleManager.Instance.TryLockMotion(true);
            VehicleManager.Instance.OnStartIntroSequence();
            VehicleManager.Instance.OnStopIntroSequence();
            StartFirstTimeSequence();
        }
        RaceGraphicsInitializer?.WarmUpBillboards(forceDirectUpdateMode: true);
    }

    public void StartFirstTimeSequence()
    {
        if (GetSequence(RaceModeSequence.FirstTime) is { } first) Sequencer!.PushSequence(first);
        else WaitForSync();
    }

    /// <summary>Starts the race as soon as nobody needs to be waited for.</summary>
    public void WaitForSync()
    {
        StartRoutine(Wait());

        IEnumerator Wait()
        {
            while (IsWaitingForSync()) yield return null;
            // Whoever has left meanwhile waits for nobody.
            if (Sequencer != null) StartRace();
        }
    }

    public virtual void StartRace()
    {
        _formerCameraType = PlayerSettings?.CameraType ?? RaceModeCameraType.Follow;
        foreach (Racer racer in _racers) racer.StartRace();
        PushIntro();
        RaceGraphicsInitializer?.WarmUpBillboards(forceDirectUpdateMode: false);
    }

    /// <summary>The countdown is over.</summary>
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

    /// <summary>Stops the simulation for heavy errors of the network and for lessons. Each pause needs its own end.</summary>
    public void PauseSimulation()
    {
        _simulationPauseCounter++;
        SetSimulationPause(true);
    }

    public void ResumeSimulation()
    {
        // An end without a pause still ends what may stand still.
        _simulationPauseCounter = Math.Max(_simulationPauseCounter - 1, 0);
        if (_simulationPauseCounter == 0) SetSimulationPause(false);
    }

    /// <summary>The next end counts for all pauses.</summary>
    public void ResetSimulationPauseCounter() => _simulationPauseCounter = 0;

    public void EnableAllRacingLines(bool enable)
    {
        if (RaceModeData?.RaceSettingsOverride is { } chosen) enable &= chosen.ShowRacingLine;
        foreach (Racer racer in _racers) racer.View?.EnableRacingLine(enable);
    }

    /// <summary>Cameras of replays stand far away, where cars have no shadow otherwise.</summary>
    public void EnableReplayCameraMode(bool enable)
    {
        foreach (Racer racer in _racers)
            if (racer.Actor?.GetComponent<ShadowBlob>() is { } shadow) shadow.ForceNoFade = enable;
    }

    public void EnableIntroTouchController()
    {
        foreach (Racer racer in _racers) racer.EnableIntroTouchController();
    }

    public void EnablePlayerTouchController()
    {
        foreach (Racer racer in _racers) racer.EnableTouchController();
    }

    public void ResetAllCameras(bool restart)
    {
        foreach (Racer racer in _racers) racer.View?.ResetCameras(restart);
    }

    public void ResetAllRacingLinesStartDelay()
    {
        foreach (Racer racer in _racers) racer.View?.ResetRacingLineStartDelay();
    }

    public override void OnGamePaused()
    {
        if (!SuspendInputsOnPause) return;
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

    /// <summary>Loads the track around the grid again, before a replay and after a retry.</summary>
    public IEnumerator PrestartStreamingRoutine()
    {
        if (!CurrentTrack.IsStreaming || StartingPlacer?.VehicleSpawnPoint is not { } start) yield break;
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
        if (CurrentState != State.Active) return;
        RequestMissingDevice();
        // After the film of the grid, or a long way to it, the countdown may begin behind a hidden window, or beside the one that has the keyboard.
        if (GameLoop.IsPaused) OnAppPause(true);
        if (GameLoop.IsFocused) _hasWaited = false;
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
        if (CurrentState != State.Active) return;
        DynamicsManager.Instance.FixedUpdate();
        AiManager?.FixedUpdate();
    }

    protected override void OnLateFrame() => AiManager?.LateUpdate();

    /// <summary>Pausing is the game's when it goes out of sight; going on is up to the player.</summary>
    protected override void OnAppPause(bool isPaused)
    {
        if (isPaused) WaitForPlayer();
    }

    protected override void OnAppFocus(bool hasFocus) => OnAppPause(!hasFocus);

    /// <summary>Whoever drives alone has time to take up another one, also in a lesson. Other duels wait for nobody.</summary>
    internal void OnDeviceLost()
    {
        if (SuspendInputsOnPause) WaitForPlayer();
    }

    private void WaitForPlayer()
    {
        if (_gameStatus == RaceModeGameStatus.Replay || Zorvik.Race.Rewind.TryGetInstance is { IsActive: true }) return;
        if (Sequencer == null || Sequencer.CurrentSequence is not (IRunSequence or IIntroSequence)) return;
        if (GameManager.TryGetInstance is { } game && !game.IsPaused()) game.PauseGame();
    }

    private void PushIntro()
    {
        if (GetSequence(RaceModeSequence.Intro) is not { } intro) return;
        ((IIntroSequence)intro).Initialize(RaceModeGameStatus.Game);
        Sequencer!.PushSequence(intro);
    }

    private IntroCamera? ChooseIntroCamera()
    {
        if (_introCameraLibrary == null) return null;
        if (_customCameraIndex < 0) return _introCameraLibrary.DefaultIntroCamera;
        if (_customCameraIndex < _introCameraLibrary.CustomIntroCameras.Length) return _introCameraLibrary.CustomIntroCameras[_customCameraIndex];
        Logger.LogError("[IRaceMode]", " Custom Camera Index out of bounds. Using default Camera instead");
        return _introCameraLibrary.DefaultIntroCamera;
    }

    private void SetSimulationPause(bool isPaused)
    {
        _isSimulationPaused = isPaused;
        if (GameManager.TryGetInstance is { } game) game.CanPause = !isPaused;
        foreach (Racer racer in _racers)
            // Behind the pause menu nobody drives on.
            if (racer.Actor is { HasDynamics: true } car) car.Dynamics.PauseSimulation(isPaused || IsGamePaused);
        Clock.TimeScale = isPaused ? PausedTimeScale : 1f;
        if (Sequencer != null && Sequencer.PeekSequence is IIntroSequence countdown) countdown.SetPauseCountdown(isPaused);
        if (AudioMixerManager.HasInstance)
            AudioMixerManager.Instance.SetAudioMixerVolume(AudioMixerManager.AudioMixerType.Sound,
                isPaused ? 0f : GameManager.TryGetInstance?.PlayerProfile?.PreferencesProfile.SoundVolume ?? 1f);
    }

    private void RaiseReplayEvents(RaceModeGameStatus next)
    {
        if (_replayStartedEvent.Alive is not { } told || next == _gameStatus) return;
        if (next == RaceModeGameStatus.Replay)
        {
            told(true);
            EnableAllRacingLines(false);
        }
        else if (_gameStatus == RaceModeGameStatus.Replay)
        {
            told(false);
            if (PlayerSettings?.ShowRacingLine == true || RaceModeData?.RaceSettingsOverride?.ShowRacingLine == true) EnableAllRacingLines(true);
        }
    }

    private static float MeasureAssistances() =>
        PlayerSettings is { } player ? (player.BrakingAssistance + player.SteeringAssistance + player.AntiSkiddingAssistance) / 3f : 0f;

    private void OnAssistanceChanged(Zorvik.Common.Player.ISettingsProfile.AssistanceType type, float value) => MaxAssistancesLevel = MathF.Max(MaxAssistancesLevel, MeasureAssistances());

    private void OnAnyAssistanceChanged()
    {
        if (MainRacer is { } racer) racer.ApplyAssistancesSettings();
        else Logger.Log(GetType().Name, "OnAnyAssistanceChanged Main Racer is Null");
    }

    private void OnNetworkMessage(SyncMultiplayerManager sender, ClientPlayerMessage message) => HandleClientPlayerMessage(message);
}
