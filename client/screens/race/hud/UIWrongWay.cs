/*
 * Blinks a set of visuals from the moment the racer view reports the wrong way until it reports
 * the right one. OnWrongWay starts the blinking, and OnFrame counts _time down and has
 * ShowHideVisuals switch the visuals. Pause, restart and reactivation go through EnableUI, which
 * shows or hides everything directly.
 */
namespace Zorvik.UI.RaceHUD;

/// <summary>Blinks while the player drives in the wrong direction.</summary>
public sealed class UIWrongWay : Component, IRacerViewUI
{
    [Authored]
    internal SceneObject[] _wrongWayVisuals = [];

    /// <summary>Seconds between on and off.</summary>
    [Authored]
    internal float _frequency = 0.8f;

    private bool _paused;
    /// <summary>
    /// The last reported state. It outlasts a pause or deactivation, so that OnEnable and
    /// OnGamePaused know whether to show the warning again.
    /// </summary>
    private bool _wrongWay;
    private bool _isBlinking;
    /// <summary>
    /// What the next switch will apply, not what is visible now.
    /// </summary>
    private bool _isShown;
    private float _time;
    private IRaceMode? _raceMode;
    private RacerView? _racerView;

    public void Init(RacerView view)
    {
        _racerView = view;
        view.WrongWay += OnWrongWay;
        _raceMode = view.Racer?.RaceMode;
        if (_raceMode is not null)
            _raceMode.RestartRaceEvent += Reset;
    }

    public void Reset()
    {
        _paused = false;
        _wrongWay = false;
        EnableUI(false);
    }

    public void EnableUI(bool enable)
    {
        foreach (SceneObject visual in _wrongWayVisuals)
            visual.SetActive(enable);
        // Only hiding touches the blinking. Showing leaves it as it is, so after a pause the
        // visuals stay on until OnWrongWay reports the wrong way again.
        if (!enable)
            _isBlinking = false;
    }

    public void OnWrongWay(bool wrongWay)
    {
        if (wrongWay)
        {
            _isBlinking = true;
            _isShown = true;
            // Makes the visuals appear in the next frame instead of after a full interval. With
            // 0.8 s they go off 0.8 s later.
            _time = 0f;
        }
        else
            EnableUI(false);
        _wrongWay = wrongWay;
    }

    protected override void OnEnable()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GamePausedEvent += OnGamePaused;
        // The HUD was inactive during the pause and therefore didn't notice its end.
        _paused = false;
        EnableUI(_wrongWay);
    }

    protected override void OnDisable()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GamePausedEvent -= OnGamePaused;
    }

    protected override void OnFrame()
    {
        if (_isBlinking && (_time -= Clock.FrameTime) <= 0f)
            ShowHideVisuals();
    }

    private void ShowHideVisuals()
    {
        _time = _frequency;
        // While rewinding, the visuals keep their state. The timer has already been set again, so
        // the next attempt follows after one interval.
        if (_paused || VehicleManager.Instance.IsRewinding)
            return;
        foreach (SceneObject visual in _wrongWayVisuals)
            visual.SetActive(_isShown);
        _isShown = !_isShown;
    }

    protected override void OnDestroy()
    {
        if (_racerView is not null)
            _racerView.WrongWay -= OnWrongWay;
        if (_raceMode != null)
            _raceMode.RestartRaceEvent -= Reset;
        _raceMode = null;
        _racerView = null;
    }

    /// <summary>Hides the warning during a pause. After the pause it's shown again without blinking.</summary>
    private void OnGamePaused(bool paused)
    {
        _paused = paused;
        if (paused)
            EnableUI(false);
        else if (_wrongWay)
            EnableUI(true);
    }
}
