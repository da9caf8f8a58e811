using RaceData;
using Zorvik.Vehicle;

namespace Zorvik.UI.RaceHUD;

/// <summary>What a driver reads and presses while he races. The kind of race fills it.</summary>
public class IUIRaceHud : IRaceMenu, IRacerViewUI
{
    private const int NoCountdown = int.MaxValue;

    [Authored(Optional = true)] internal ISpecializedHud? _specializedHud;
    [Authored(Optional = true)] internal Button? _pauseButton;
    [Authored(Optional = true)] internal Button? _rewindButton;
    [Authored] internal bool _hideUIOnPause = true;

    private RacerView? _racerView;
    private bool _requirePause;

    public Button? PauseButton => _pauseButton;
    public ISpecializedHud? SpecializedHud => _specializedHud == null ? null : _specializedHud;
    public Dynamics? VehicleDynamics { get; set; }
    public bool HideUIOnPause { get => _hideUIOnPause; set => _hideUIOnPause = value; }

    /// <summary>Seconds until the race ends for the last one on the road.</summary>
    public int LastPlayerTimeLeft { get; private set; } = NoCountdown;

    public virtual void Init(RacerView racerView)
    {
        _racerView = racerView;
        RaceMode ??= racerView.Racer?.RaceMode;
        if (racerView.Racer is not { } racer) return;
        if (racer.Actor is { HasDynamics: true } car) VehicleDynamics = car.Dynamics;
        SpecializedHud?.Init(racer);
    }

    /// <summary>At the end of this frame.</summary>
    public void PauseGame() => _requirePause = true;
    public bool IsPauseActive() => _requirePause || GameManager.TryGetInstance?.IsPaused() == true;

    public virtual void ActivateRearView()
    {
        if (IsEnabled() && !IsPauseActive()) _racerView?.ToggleRearCamera();
    }

    public void ChangeCamera()
    {
        if (IsEnabled() && !IsPauseActive()) _racerView?.ChangeCamera();
    }

    /// <summary>Only the road is left to see.</summary>
    public virtual void ActivateFinish(bool activate)
    {
        if (!activate) return;
        SpecializedHud?.EnableUI(false);
        if (_pauseButton != null) _pauseButton!.SceneObject.SetActive(false);
    }

    public virtual void UpdateLastRacerTimer(bool activate, int timeLeft) => LastPlayerTimeLeft = timeLeft;

    public override void EnableUI(bool enable)
    {
        base.EnableUI(enable);
        SpecializedHud?.EnableUI(enable);
    }

    public virtual void UpdateValues() => SpecializedHud?.UpdateValues();

    protected virtual void OnRaceStarted() => ShowRunning();

    protected virtual void OnRaceFinished(FinishState state)
    {
        _requirePause = false;
        EnableUI(false);
        SpecializedHud?.EnableUI(false);
    }

    protected virtual void OnRaceRestarted()
    {
    }

    protected virtual void OnGameModeStopped(IGameMode mode) => EnableUI(false);

    protected override void OnEnable()
    {
        base.OnEnable();
        if (GameManager.TryGetInstance is { } game) game.GameModeStopped += OnGameModeStopped;
        if (RaceMode is { } race)
        {
            race.EnableUI += EnableUI;
            race.RaceStartedEvent += OnRaceStarted;
            race.RaceFinishedEvent += OnRaceFinished;
            race.RestartRaceEvent += OnRaceRestarted;
            if (_pauseButton != null) _pauseButton!.SceneObject.SetActive(race.GetPermissions()?.HasFlag(RaceModePermissions.AllowPause) != false);
            if (_rewindButton != null)
            {
                _rewindButton!.SceneObject.SetActive(race.RaceModeData?.GetParameterState(RaceModeDataParameters.NoRewind) != true);
                _rewindButton.Interactable = false;
            }
        }
        ShowRunning();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        if (GameManager.TryGetInstance is { } game) game.GameModeStopped -= OnGameModeStopped;
        if (RaceMode is not { } race) return;
        race.EnableUI -= EnableUI;
        race.RaceStartedEvent -= OnRaceStarted;
        race.RaceFinishedEvent -= OnRaceFinished;
        race.RestartRaceEvent -= OnRaceRestarted;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        (_racerView, VehicleDynamics) = (null, null);
    }

    protected override void OnFrame()
    {
        if (IsEnabled()) UpdateValues();
    }

    protected override void OnLateFrame()
    {
        if (!_requirePause) return;
        _requirePause = false;
        if (IsEnabled() && GameManager.TryGetInstance is { } game && !game.IsPaused()) game.PauseGame();
    }

    protected override void OnPause(bool paused)
    {
        if (RaceMode is not { IsFinished: false, Sequencer: { } sequencer } || VehicleManager.Instance.IsRewinding) return;
        if (sequencer.PeekSequence is ICinematicIntroSequence) return;
        if (_hideUIOnPause || !paused) EnableUI(!paused);
    }

    private void ShowRunning()
    {
        ActivateFinish(false);
        UpdateLastRacerTimer(false, NoCountdown);
    }
}
