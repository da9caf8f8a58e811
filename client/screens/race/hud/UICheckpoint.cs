using Zorvik.Common.Player;
using Zorvik.Localization;
using static RacerProgression;

namespace Zorvik.UI.RaceHUD;

/// <summary>Shows the speed and the difference to the player's best run after each checkpoint. Without a best run, shows the time instead.</summary>
public sealed class UICheckpoint : Component, IRacerViewUI
{
    [Authored]
    internal Label _deltaTime = null!;

    [Authored]
    internal Label? _speed;

    [Authored]
    internal Color _betterTimeColor = new(161f / 255f, 235f / 255f, 71f / 255f);

    [Authored]
    internal Color _worseTimeColor = new(223f / 255f, 67f / 255f, 47f / 255f);

    [Authored]
    internal Image _background = null!;

    // In seconds.
    [Authored]
    internal float _displayTime = 3f;

    [Authored]
    internal float _fadingTime = 1f;

    [Authored]
    internal CanvasGroup _canvasGroup = null!;

    private SpeedUnit _speedUnitType = SpeedUnit.MPH;
    private RacerView? _racerView;
    private bool _isDisplayed;
    private int _lastSpeed;

    /// <summary>Seconds since the panel was shown.</summary>
    private float _time;

    private static PreferencesProfile? Preferences => GameManager.TryGetInstance?.PlayerProfile?.PreferencesProfile;

    public void Init(RacerView racerView) => _racerView = racerView;

    /// <summary>Restarts the display, even if the previous checkpoint is still shown.</summary>
    public void Show()
    {
        _isDisplayed = true;
        _time = 0f;
        ShowParts(true);
    }

    public void SetBackgroundColor(bool better) => _background.Color = better ? _betterTimeColor : _worseTimeColor;

    public void OnCheckpointPassed(LapData data)
    {
        if (data.IsEnd || _racerView is null || data.Racer != _racerView.Racer)
            return;
        _lastSpeed = data.Speed;
        ReloadSpeedText();
        VehicleManager vehicles = VehicleManager.Instance;
        if (vehicles.TryGetRaceMarkerDeltaTime(_racerView.SplitIndex, data.MarkerIndex, out float lost))
        {
            SetBackgroundColor(lost <= 0f);
            _deltaTime.Text = StringFormattingTools.FormatTime(lost, noSign: false);
        }
        else if (vehicles.TryGetPlayerTotalTime(_racerView.SplitIndex, out float time))
        {
            SetBackgroundColor(true);
            _deltaTime.Text = StringFormattingTools.FormatTime(time, noSign: true);
        }
        if (!vehicles.IsRewinding && SceneObject.ActiveInHierarchy)
            Show();
    }

    protected override void OnEnable()
    {
        CheckpointEvent += OnCheckpointPassed;
        NewLapEvent += OnCheckpointPassed;
        _canvasGroup.Alpha = 0f;
        _canvasGroup.Interactable = false;
        _canvasGroup.BlocksRays = false;
        if (Preferences is { } preferences)
        {
            _speedUnitType = preferences.SpeedUnitValue;
            preferences.SpeedUnitChangedEvent += OnSpeedUnitChanged;
        }
        // If the panel was visible before a pause, keep it visible.
        if (!_isDisplayed)
            ShowParts(false);
    }

    protected override void OnDisable()
    {
        CheckpointEvent -= OnCheckpointPassed;
        NewLapEvent -= OnCheckpointPassed;
        if (Preferences is { } preferences)
            preferences.SpeedUnitChangedEvent -= OnSpeedUnitChanged;
    }

    protected override void OnFrame()
    {
        if (!_isDisplayed)
            return;
        _canvasGroup.Alpha = 1f - Maths.Clamp01((_time - _displayTime) / _fadingTime);
        _isDisplayed = _time < _displayTime + _fadingTime;
        _time += Clock.FrameTime;
        if (!_isDisplayed)
            ShowParts(false);
    }

    protected override void OnDestroy() => _racerView = null;

    private void OnSpeedUnitChanged(SpeedUnit unit)
    {
        _speedUnitType = unit;
        ReloadSpeedText();
    }

    private void ReloadSpeedText()
    {
        if (_speed is null)
            return;
        int speed = _speedUnitType == SpeedUnit.MPH ? (int)(_lastSpeed * Constants.KmphToMph) : _lastSpeed;
        _speed.Text = $"{speed} {LocalizationTools.GetSpeedUnit(_speedUnitType)}";
    }

    private void ShowParts(bool areShown)
    {
        for (int i = 0; i < Transform.ChildCount; i++)
            Transform.GetChild(i).SceneObject.SetActive(areShown);
    }
}
