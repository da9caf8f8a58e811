using Vehicle;
using Zorvik.Kivo.Tools;
using Zorvik.UI.RaceHUD;
using Zorvik.Vehicle;
using static RacerProgression;
using static Sequencer;

namespace Zorvik.Kivo.Race.UI;

/// <summary>The HUD of single races, duels and grand prix sessions. Connects its parts to the race.</summary>
public partial class UIKivoHUD : ISpecializedHud
{
    /// <summary>Part of the names of cameras that see the display on the steering wheel.</summary>
    internal const string InternalCamera = "Internal";

    [Authored]
    internal UIKivoSpeedometer? _speedometer;

    [Authored]
    internal UIKivoSpeedometer3D? _speedometer3D;

    [Authored]
    internal UIKivoSpecialCommand? _specialCommand;

    [Authored]
    internal UIKivoPositionPanel _positionPanel = null!;

    [Authored]
    internal UIKivoSectorPanel _sectorPanel = null!;

    [Authored]
    internal LapCounterWidget? _lapCounterWidget;

    [Authored]
    internal SceneObject? _pauseButton;

    [Authored]
    internal UIKivoStartMiniGame? _startMiniGame;

    [Authored]
    internal UIKivoMessagePanel? _bestLapPanel;

    [Authored]
    internal bool _isDRSEnabled = true;

    /// <summary>How far the clutch and DRS buttons move in the cockpit view, which has no speedometer beside them.</summary>
    [Authored]
    internal float _commandShift;

    /// <summary>Frames between updates of the panels.</summary>
    [Authored]
    internal int _refreshTime = 2;

    private IKivoRaceMode? _kivoRaceMode;
    private Sequencer? _sequencer;
    private DRS? _drs;
    private int _nextRefreshTime;
    private bool _raceOver;
    private bool _isCockpitView;

    public UIKivoSpeedometer? Speedometer => _speedometer;
    public UIKivoSpeedometer3D? Speedometer3D => _speedometer3D;
    public UIKivoSpecialCommand? SpecialCommand => _specialCommand;
    public UIKivoPositionPanel PositionPanel => _positionPanel;
    public UIKivoSectorPanel SectorPanel => _sectorPanel;
    public LapCounterWidget? LapCounterWidget => _lapCounterWidget;
    public DRS? DRS => _drs;
    public new IKivoRaceMode? RaceMode => _kivoRaceMode ??= base.RaceMode as IKivoRaceMode;

    public override void Init(Racer racer)
    {
        base.Init(racer);
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GameModeStarted += OnGameModeStarted;
        game.GameModeStopped += OnGameModeStopped;
    }

    /// <summary>Shows or hides the HUD. In the cockpit view the speedometer stays hidden.</summary>
    public override void EnableUI(bool enable)
    {
        base.EnableUI(enable);
        if (enable && CameraManager.MainFrameCurrentCamera is { } camera)
            OnCameraChange(camera);
    }

    public void EnablePause() => SetPauseActive(true);

    public void DisablePause() => SetPauseActive(false);

    public void SetPauseActive(bool enabled)
    {
        if (_pauseButton == null)
            return;
        _pauseButton.SetActive(enabled);
        if (GameManager.TryGetInstance is { } game)
            game.CanPause = enabled;
    }

    public void Reset()
    {
        if (RaceMode is { } race)
        {
            _nextRefreshTime = _refreshTime;
            if (_specialCommand is { } command)
            {
                _startMiniGame?.Initialize(race, command, race.StartMiniGameEnabled);
                PrepareDRS(race, command);
                command.Reset();
            }
            _sectorPanel.Reset();
            SetDriverTags(race);
        }
        _positionPanel.Reset();
        _speedometer?.Reset();
        _speedometer3D?.Reset();
        _lapCounterWidget?.Reset();
        _bestLapPanel?.Reset();
    }

    protected virtual void OnGameModeStarted(IGameMode mode)
    {
        if (mode is not IKivoRaceMode race)
            return;
        GameManager.Instance.GameModeStarted -= OnGameModeStarted;
        _kivoRaceMode = race;
        InitHUD();
        race.RaceFinishedEvent += OnRaceFinished;
        DisablePause();
    }

    protected virtual void OnGameModeStopped(IGameMode mode)
    {
        if (mode is IKivoRaceMode race)
            race.RaceFinishedEvent -= OnRaceFinished;
    }

    protected virtual void InitHUD()
    {
        Reset();
        _sequencer = RaceMode!.Sequencer;
        if (_sequencer is not null)
            _sequencer.SequenceChanged += OnSequenceChanged;
        StartLineCrossedEvent += OnStartLineCrossed;
        CheckpointEvent += OnCheckpointPassed;
        NewLapEvent += OnNewLapPassed;
        CameraManager.Instance.MainCameraChanged += OnCameraChange;
        if (RaceMode is DuelRaceMode duel)
            duel.DuelResultsUpdated += OnResultsUpdated;
        if (Zorvik.Race.Rewind.TryGetInstance is { } rewind)
            rewind.RewindStartEndEvent += OnRewind;
        SubscribeToDRS();
    }

    protected virtual void OnSequenceChanged(ISequence sequence, SequenceEventType type)
    {
        if (type != SequenceEventType.Started)
            return;
        if (sequence is ICinematicIntroSequence)
        {
            _speedometer3D?.Show();
            InitializePanels();
        }
        else if (sequence is IIntroSequence)
            HandleIntroSequence();
        else if (sequence is IFinishSequence)
            HandleFinishSequence();
        else if (sequence is IResetSequence)
            Reset();
    }

    protected virtual void HandleIntroSequence()
    {
        Reset();
        _raceOver = false;
        if (Racer?.Actor is { HasDynamics: true, Dynamics.StartContext: { } start })
            start.EventHandler += OnStartContextChanged;
        InitializePanels();
        // Allow pausing during the countdown, because minimising the window should pause the game.
        EnablePause();
    }

    protected override void OnFrame()
    {
        if (RaceMode is null || _raceOver || GameManager.TryGetInstance?.IsPaused() != false)
            return;
        bool isDue = --_nextRefreshTime < 0;
        if (isDue)
            _nextRefreshTime = _refreshTime;
        _positionPanel.UpdatePositionPanel(isDue);
        _sectorPanel.UpdateSectorPanel(isDue);
    }

    protected override void OnDestroy()
    {
        if (CameraManager.TryGetInstance is { } cameras)
            cameras.MainCameraChanged -= OnCameraChange;
        StartLineCrossedEvent -= OnStartLineCrossed;
        CheckpointEvent -= OnCheckpointPassed;
        NewLapEvent -= OnNewLapPassed;
        UnsubscribeFromDRS();
        if (_kivoRaceMode is DuelRaceMode duel)
            duel.DuelResultsUpdated -= OnResultsUpdated;
        if (Zorvik.Race.Rewind.TryGetInstance is { } rewind)
            rewind.RewindStartEndEvent -= OnRewind;
        if (Racer?.Actor is { HasDynamics: true, Dynamics.StartContext: { } start })
            start.EventHandler -= OnStartContextChanged;
        if (_sequencer != null)
            _sequencer.SequenceChanged -= OnSequenceChanged;
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameModeStarted -= OnGameModeStarted;
            game.GameModeStopped -= OnGameModeStopped;
        }
        _drs?.Destroy();
        _drs = null;
        _sequencer = null;
        _kivoRaceMode = null;
        base.OnDestroy();
    }

    /// <summary>
    /// Initializes the panels. This happens before the countdown, because the HUD is already visible while a duel waits for its start time.
    /// </summary>
    private void InitializePanels()
    {
        _positionPanel.InitializePanel(RaceMode!);
        _lapCounterWidget?.InitializeWidget(RaceMode!);
        _sectorPanel.InitializePanel(RaceMode!);
        SetDriverTags(RaceMode!);
    }

    private void SetDriverTags(IKivoRaceMode race)
    {
        if (race.MainRacer?.Pilot is { } pilot)
            _sectorPanel.SetPlayerTagAndColor(pilot.Tag, pilot.TeamColor);
        if (!_sectorPanel.DisplayPlayerBestSectors && race.RivalRacer?.Pilot is { } rival)
            _sectorPanel.SetRivalTagAndColor(rival.Tag, rival.TeamColor);
    }

    private void HandleFinishSequence()
    {
        _raceOver = true;
        if (RaceMode?.MainRacer?.Actor is { } car)
            OnDisableDRS(car);
    }

    /// <summary>Replaces the sector times with those from the server, so that both players see the same times.</summary>
    private void OnResultsUpdated()
    {
        if (RaceMode is not DuelRaceMode { DuelRewards: { } rewards } duel)
        {
            Logger.LogError(nameof(UIKivoHUD), "Duel Rewards Holder sould not be null");
            return;
        }
        for (int i = 0; i < KivoConstants.DUEL_SECTORS_COUNT; i++)
        {
            if (rewards.GetPlayerSectorChrono(i, out float time))
                _sectorPanel.OverrideSectorTime(i, time, isPlayer: true);
            if (rewards.GetOpponentSectorChrono(i, out time))
                _sectorPanel.OverrideSectorTime(i, time, isPlayer: false);
        }
        if (duel.ActiveRival is null)
            _sectorPanel.StopRivalChrono();
    }

    private void OnRaceFinished(FinishState state) => DisablePause();

    private void OnStartContextChanged(object? sender, StartContextEventArgs start)
    {
        ((BaseStartContext)sender!).EventHandler -= OnStartContextChanged;
        _specialCommand?.EngageClutch();
    }

    private void OnStartLineCrossed(Racer racer)
    {
        bool isMain = racer == RaceMode?.MainRacer;
        if (isMain)
            _positionPanel.HandleStartLineCrossed(racer);
        if (isMain || racer == RaceMode?.RivalRacer)
            _sectorPanel.HandleStartLineCrossed(racer);
    }

    private void OnCheckpointPassed(LapData data) => _sectorPanel.HandleCheckpointPassed(data);

    private void OnNewLapPassed(LapData data)
    {
        _sectorPanel.HandleCheckpointPassed(data);
        _lapCounterWidget?.HandleNewLap(data);
        _bestLapPanel?.HandleCheckpointPassed(data);
    }

    private void OnRewind(bool started, int rewindsLeft, bool rewindConsumed)
    {
        if (!rewindConsumed || RaceMode?.MainRacer?.Progression is not { } progression)
            return;
        _lapCounterWidget?.ShowLap(progression.CurrentLap);
        _sectorPanel.HandleRewind();
    }

    /// <summary>Hides the speedometer in the cockpit view, which has its own display.</summary>
    private void OnCameraChange(Camera camera)
    {
        bool isWithin = camera.Name.Contains(InternalCamera, StringComparison.Ordinal);
        if (isWithin)
            _speedometer?.Hide();
        else
            _speedometer?.Show();
        _speedometer3D?.Show();
        if (isWithin == _isCockpitView || _specialCommand is not { Transform: UiRect command })
            return;
        _isCockpitView = isWithin;
        command.AnchoredPosition += new Vector2(isWithin ? _commandShift : -_commandShift, 0f);
    }
}
