using Zorvik.UI;

namespace Zorvik.Kivo.Race.UI;

/// <summary>The current lap, the number of laps and the flags.</summary>
public sealed class LapCounterWidget : Component
{
    [Authored]
    internal LocalizedRichText _lapText = null!;

    [Authored]
    internal SceneObject? _lightFlagPanel;

    [Authored]
    internal SceneObject? _checkeredFlagPanel;

    [Authored]
    internal SceneObject? _safetyCarPanel;

    [Authored]
    internal Image? _leftLightFlagImage;

    [Authored]
    internal Image? _rightLightFlagImage;

    [Authored]
    internal Color _blueFlagColor = new(0.46f, 0.9f, 1f);

    [Authored]
    internal Color _yellowFlagColor = new(0.95f, 0.95f, 0.12f);

    private IRaceMode? _raceMode;
    private int _lapNumber;
    private int _playerLap;

    public void InitializeWidget(IRaceMode raceMode)
    {
        _raceMode = raceMode;
        _playerLap = 1;
        _lapNumber = raceMode.RaceModeSettings?.LapCount ?? 1;
        SetLapText(_playerLap, _lapNumber);
        HideAllFlags();
    }

    public void Reset()
    {
        _playerLap = 0;
        _lapNumber = 0;
        SetLapText(0, 0);
        HideAllFlags();
    }

    public void HandleNewLap(RacerProgression.LapData data)
    {
        if (data.Racer == _raceMode?.MainRacer)
            ShowLap(data.LapNumber);
    }

    /// <summary>Shows the lap after the completed ones. Also called after a rewind, which may lead back into an earlier lap.</summary>
    internal void ShowLap(int completedLaps)
    {
        // Don't count beyond the last lap.
        _playerLap = Math.Min(completedLaps + 1, _lapNumber);
        SetLapText(_playerLap, _lapNumber);
        if (completedLaps > 0 && completedLaps >= _lapNumber - 1)
            ShowCheckeredFlagPanel();
        else
            HideCheckeredFlagPanel();
    }

    public void SetLapText(int currentLap, int lapNumber) => _lapText.AddReplacementString("%%lapNumber%%", $"{currentLap}/{lapNumber}");

    public void RaiseBlueFlag() => RaiseLightFlag(_blueFlagColor);

    public void RaiseYellowFlag() => RaiseLightFlag(_yellowFlagColor);

    public void ShowLightFlagPanel()
    {
        Show(_lightFlagPanel, true);
        HideCheckeredFlagPanel();
    }

    public void HideLightFlagPanel() => Show(_lightFlagPanel, false);

    /// <summary>Called at the end of the second-to-last lap, and at the finish.</summary>
    public void ShowCheckeredFlagPanel()
    {
        Show(_checkeredFlagPanel, true);
        HideLightFlagPanel();
    }

    public void HideCheckeredFlagPanel() => Show(_checkeredFlagPanel, false);

    public void ShowSafetyCarPanel() => Show(_safetyCarPanel, true);

    public void HideSafetyCarPanel() => Show(_safetyCarPanel, false);

    private static void Show(SceneObject? panel, bool isShown)
    {
        if (panel != null)
            panel.SetActive(isShown);
    }

    private void RaiseLightFlag(Color color)
    {
        if (_leftLightFlagImage is null || _rightLightFlagImage is null)
            return;
        _leftLightFlagImage.Color = color;
        _rightLightFlagImage.Color = color;
        ShowLightFlagPanel();
    }

    private void HideAllFlags()
    {
        HideLightFlagPanel();
        HideCheckeredFlagPanel();
        HideSafetyCarPanel();
    }
}
