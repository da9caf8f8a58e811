using Zorvik.Race;
using Zorvik.UI.EventSystems;
using Zorvik.Vehicle;

namespace Zorvik.UI.RaceHUD;

/// <summary>The HUD of a driver. The content of <see cref="SpecializedHud"/> depends on the type of race.</summary>
public class IUIRaceHud : IRaceMenu, IRacerViewUI, IPauseHandler
{
    private const int NoCountdown = int.MaxValue;

    [Authored]
    internal ISpecializedHud? _specializedHud;

    [Authored]
    internal Button? _pauseButton;

    [Authored]
    internal Button? _rewindButton;

    [Authored]
    internal MiniMapRenderer? _map;

    [Authored]
    internal bool _hideUIOnPause = true;

    private RacerView? _racerView;
    private bool _requirePause;

    public Button? PauseButton => _pauseButton;
    public ISpecializedHud? SpecializedHud => _specializedHud.Alive;
    public Dynamics? VehicleDynamics { get; set; }
    public bool HideUIOnPause
    {
        get => _hideUIOnPause;
        set => _hideUIOnPause = value;
    }

    /// <summary>
    /// Seconds left for this driver to finish the race, once all other players have finished. int.MaxValue if there is no countdown.
    /// </summary>
    public int LastPlayerTimeLeft { get; private set; } = NoCountdown;

    public virtual void Init(RacerView racerView)
    {
        _racerView = racerView;
        RaceMode ??= racerView.Racer?.RaceMode;
        if (racerView.Racer is not { } racer)
            return;
        if (racer.Actor is { HasDynamics: true } car)
            VehicleDynamics = car.Dynamics;
        SpecializedHud?.Init(racer);
    }

    /// <summary>Pauses the game at the end of this frame.</summary>
    public void PauseGame() => _requirePause = true;

    /// <summary>Handles the pause control that the player has configured.</summary>
    public void OnPause(EventData data) => base.OnMenu(data);

    /// <summary>Does nothing, because the menu control may be used for driving.</summary>
    public override void OnMenu(EventData? data) { }

    public bool IsPauseActive() => _requirePause || GameManager.TryGetInstance?.IsPaused() == true;

    public virtual void ActivateRearView()
    {
        if (IsEnabled() && !IsPauseActive())
            _racerView?.ToggleRearCamera();
    }

    public void ChangeCamera()
    {
        if (IsEnabled() && !IsPauseActive())
            _racerView?.ChangeCamera();
    }

    public void EnableRewindUIInteraction(bool enable)
    {
        if (_rewindButton != null)
            _rewindButton.Interactable = enable;
    }

    public void ActivateRewindUI(bool activate)
    {
        if (_rewindButton != null)
            _rewindButton.SceneObject.SetActive(activate);
    }

    /// <summary>Starts a rewind if the race allows it.</summary>
    public virtual void StartRewind()
    {
        if (IsEnabled() && !IsPauseActive() && Rewind.TryGetInstance is { IsActive: false } rewind)
            rewind.StartRewind();
    }

    public virtual bool IsRewindActive() => Rewind.TryGetInstance is { IsActive: true };

    /// <summary>Hides the HUD after the finish.</summary>
    public virtual void ActivateFinish(bool activate)
    {
        if (!activate)
            return;
        SpecializedHud?.EnableUI(false);
        if (_pauseButton != null)
            _pauseButton.SceneObject.SetActive(false);
        if (_map != null)
            _map.SceneObject.SetActive(false);
    }

    public virtual void UpdateLastRacerTimer(bool activate, int timeLeft) => LastPlayerTimeLeft = timeLeft;

    public override void EnableUI(bool enable)
    {
        base.EnableUI(enable);
        if (_map != null)
            _map.SceneObject.SetActive(enable);
        SpecializedHud?.EnableUI(enable);
    }

    public virtual void UpdateValues() => SpecializedHud?.UpdateValues();

    protected virtual void OnRaceStarted()
    {
        ShowRunning();
        EnableRewindUIInteraction(true);
    }

    protected virtual void OnRaceFinished(FinishState state)
    {
        _requirePause = false;
        EnableRewindUIInteraction(false);
        EnableUI(false);
        SpecializedHud?.EnableUI(false);
    }

    protected virtual void OnRaceRestarted() { }

    protected virtual void OnGameModeStopped(IGameMode mode) => EnableUI(false);

    protected virtual void OnBadDriving() { }

    protected virtual void OnSpeedUnitChanged(SpeedUnit unit) { }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameModeStopped += OnGameModeStopped;
            if (game.PlayerProfile is { } player)
                player.PreferencesProfile.SpeedUnitChangedEvent += OnSpeedUnitChanged;
        }
        if (RaceMode is { } race)
        {
            race.EnableUI += EnableUI;
            race.RaceStartedEvent += OnRaceStarted;
            race.RaceFinishedEvent += OnRaceFinished;
            race.RestartRaceEvent += OnRaceRestarted;
            if (_pauseButton != null)
                _pauseButton.SceneObject.SetActive(race.GetPermissions()?.HasFlag(RaceModePermissions.AllowPause) != false);
            ActivateRewindUI(race.CanRewind);
            // There is nothing to rewind before the start.
            EnableRewindUIInteraction(race is { IsRaceStarted: true, IsFinished: false });
        }
        ShowRunning();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameModeStopped -= OnGameModeStopped;
            if (game.PlayerProfile is { } player)
                player.PreferencesProfile.SpeedUnitChangedEvent -= OnSpeedUnitChanged;
        }
        if (RaceMode is not { } race)
            return;
        race.EnableUI -= EnableUI;
        race.RaceStartedEvent -= OnRaceStarted;
        race.RaceFinishedEvent -= OnRaceFinished;
        race.RestartRaceEvent -= OnRaceRestarted;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _racerView = null;
        VehicleDynamics = null;
    }

    protected override void OnFrame()
    {
        if (IsEnabled())
            UpdateValues();
    }

    protected override void OnLateFrame()
    {
        if (!_requirePause)
            return;
        _requirePause = false;
        if (IsEnabled() && GameManager.TryGetInstance is { } game && !game.IsPaused() && !IsRewindActive())
            game.PauseGame();
    }

    protected override void OnPause(bool paused)
    {
        if (RaceMode is not { IsOver: false, Sequencer: { } sequencer } || VehicleManager.Instance.IsRewinding)
            return;
        if (sequencer.PeekSequence is ICinematicIntroSequence || _racerView?.Racer?.TouchController is { IsEngineRunning: false })
            return;
        if (_hideUIOnPause || !paused)
            EnableUI(!paused);
    }

    private void ShowRunning()
    {
        ActivateFinish(false);
        UpdateLastRacerTimer(false, NoCountdown);
    }
}
