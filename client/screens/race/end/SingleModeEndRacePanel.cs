/*
 * Takes the player from the finish of a single race to the result table. Show starts a countdown,
 * OnFrame runs it down, and ShowResult then fills the leaderboard and the player's times. Hide
 * cancels a countdown that is still running. A finish without a result skips all this and leaves
 * through the quit method of KivoRaceModeUI. The panel's own object and _panelParent are switched
 * separately, so that the countdown can run while the content is still hidden.
 */
using System.Collections;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Transition.UI;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Race.UI;

/// <summary>The result of a single race: the times of all drivers, and the player's best lap, sectors and top speed.</summary>
public sealed class SingleModeEndRacePanel : GenericEndRacePanel
{
    /// <summary>Seconds until the result is shown, so that the player sees the car cross the line.</summary>
    private const float Delay = 2.5f;

    private const string NoValue = "-";

    [Authored]
    internal SceneObject _panelParent = null!;

    [Authored]
    internal SceneObject _leaderboardPart = null!;

    [Authored]
    internal KivoUISingleModeLeaderboard _leaderboard = null!;

    [Authored]
    internal LocalizedRichText _leaderboardHeaderText = null!;

    [Authored]
    internal LocalizedRichText _gaveUpText = null!;

    [Authored]
    internal LoadingScreenPlayerPresentation? _playerPresentation;

    [Authored]
    internal Label _bestLapTimeText = null!;

    [Authored]
    internal Label _topSpeedText = null!;

    [Authored]
    internal Label[] _sectorTimesTexts = [];

    [Authored]
    internal SceneObject? _missionCompleteFeedback;

    [Authored]
    internal SceneObject? _missionFailedFeedback;

    /// <summary>
    /// Seconds left until ShowResult runs. Zero or less means that no result is due.
    /// </summary>
    private float _wait;

    /// <summary>
    /// Shows the result after a finished race or a breakdown. In all other cases, for example if the player has given up, leaves the race.
    /// </summary>
    public override void Show(FinishState state)
    {
        bool hasResult = state is FinishState.RaceComplete or FinishState.CarBroken;
        _panelParent.SetActive(false);
        if (!hasResult)
        {
            DelayQuit();
            return;
        }
        base.Show(state);
        _wait = Delay;
        _leaderboardHeaderText.SceneObject.SetActive(state == FinishState.RaceComplete);
        _gaveUpText.SceneObject.SetActive(state == FinishState.CarBroken);
    }

    public override void Hide()
    {
        _wait = 0f;
        if (_missionCompleteFeedback != null)
            _missionCompleteFeedback.SetActive(false);
        if (_missionFailedFeedback != null)
            _missionFailedFeedback.SetActive(false);
        _panelParent.SetActive(false);
        base.Hide();
    }

    public void DisplayRaceInfo(KivoPlayerProfile? playerProfile, RacerProgression progression)
    {
        _bestLapTimeText.Text = Format(progression.BestLapTime);
        SpeedUnit unit = playerProfile?.PreferencesProfile.SpeedUnitValue ?? SpeedUnit.KMH;
        // The top speed is kept in km/h, which is also the unit shown without a profile. The cast
        // drops the fraction, so 200 km/h are shown as 124 mph, and anything below 1 becomes a
        // dash.
        int speed = (int)(progression.TopSpeed * (unit == SpeedUnit.MPH ? Constants.KmphToMph : 1f));
        _topSpeedText.Text = speed < 1 ? NoValue : $"{speed} {LocalizationTools.GetSpeedUnit(unit)}";
        // A sector without data gets a dash, so that no text keeps the value of an earlier race.
        for (int i = 0; i < _sectorTimesTexts.Length; i++)
            _sectorTimesTexts[i].Text = progression.GetSectorById(i) is { } sector ? Format(sector.BestTime) : NoValue;
    }

    public void DisplayESportMissionResultFeedback(bool result)
    {
        // Turns on one of the two objects and leaves the other as it is. Hide turns off both.
        SceneObject? feedback = result ? _missionCompleteFeedback : _missionFailedFeedback;
        if (feedback != null)
            feedback.SetActive(true);
    }

    protected override void OnFrame()
    {
        // The delay stands still while the game is paused.
        if (_wait <= 0f || GameManager.TryGetInstance?.IsPaused() == true)
            return;
        _wait -= Clock.FrameTime;
        if (_wait <= 0f)
            ShowResult();
    }

    private void ShowResult()
    {
        _panelParent.SetActive(true);
        _leaderboardPart.SetActive(true);
        _leaderboard.InitializeLeaderboard();
        // PlayerIndex counts from 0, so index 0 is shown as rank 1. It is read only after the
        // leaderboard has been initialized for this race.
        _leaderboardHeaderText.AddReplacementString("%%currentRanking%%", LocalizationTools.FormatOrdinal(_leaderboard.PlayerIndex + 1));
        var player = KivoPlayerProfile.Current;
        if (_playerPresentation != null)
            _playerPresentation.Initialize(player);
        if (RaceMode?.MainRacer?.Progression is { } progression)
            DisplayRaceInfo(player, progression);
    }

    /// <summary>Leaves the race one frame later, because other listeners must handle the end of the race first.</summary>
    private void DelayQuit()
    {
        // The routine runs on the display and not on this panel, whose object KivoRaceModeUI hides
        // beforehand and Show does not activate in this case. An inactive object can't run
        // routines.
        if (RaceMode is { RaceModeUI: KivoRaceModeUI display })
            display.StartRoutine(DelayQuitRoutine(display));
    }

    private static IEnumerator DelayQuitRoutine(KivoRaceModeUI display)
    {
        yield return null;
        display.OnQuitButtonPressed();
    }

    /// <summary>
    /// Zero, negative values and float.MaxValue are not usable times, so they become a dash.
    /// </summary>
    private static string Format(float seconds) =>
        seconds is <= 0f or float.MaxValue
            ? NoValue
            : StringFormattingTools.FormatTimeToSmallest(seconds, noSign: true, truncMinutes: true);
}
