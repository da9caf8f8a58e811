using Zorvik.UI;

namespace Zorvik.Race.UI;

/// <summary>Shows the result of a time attack while the AI drives the car.</summary>
public sealed class TimeAttackModeUI : IRaceModeUI
{
    /// <summary>Seconds until the result is shown, so that the player sees the car cross the line.</summary>
    private const float Delay = 2.5f;

    [Authored]
    internal SceneObject _screen = null!;

    [Authored]
    internal Label _time = null!;

    [Authored]
    internal Label _difference = null!;

    [Authored]
    internal Label _bestLap = null!;

    [Authored]
    internal RunRewardsPanel _runRewards = null!;

    [Authored]
    internal Color _won = Color.White;

    [Authored]
    internal Color _lost = Color.White;

    private float _wait;

    // Bound to the buttons.

    public void DriveAgain() => RaceMode?.OnRetry();

    public void GoToMainMenu() => RaceMode?.OnQuit();

    public override void Hide()
    {
        base.Hide();
        _wait = 0f;
        _screen.SetActive(false);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        _screen.SetActive(false);
    }

    protected override void OnSequenceChanged(ISequence sequence, Sequencer.SequenceEventType eventType)
    {
        base.OnSequenceChanged(sequence, eventType);
        if (eventType != Sequencer.SequenceEventType.Started)
            return;
        if (sequence is IResetSequence)
            Hide();
        if (sequence is not IFinishSequence finish)
            return;
        _wait = finish.FinishState is FinishState.RaceComplete ? Delay : float.Epsilon;
        // Clear the previous attempt's rewards only now, because they may have arrived during this attempt.
        _runRewards.Clear();
    }

    protected override void OnFrame()
    {
        if (_wait <= 0f)
            return;
        bool hasResult = RaceMode is { FinishState: FinishState.RaceComplete };
        if (GameManager.TryGetInstance is { } game && game.IsPaused())
        {
            if (hasResult)
                return;
            game.ResumeGame();
        }
        _wait -= Clock.FrameTime;
        if (hasResult && _wait > 0f)
            return;
        _wait = 0f;
        // Players who have given up have no result.
        if (hasResult && RaceMode?.MainRacer?.Progression is { } progression)
            ShowTimes(progression);
        else
            GoToMainMenu();
    }

    private void ShowTimes(RacerProgression progression)
    {
        _screen.SetActive(true);
        _time.Text = Format(progression.FinalTimeInSeconds);
        _bestLap.Text = Format(progression.BestLapTime);
        float before = VehicleManager.Instance.GetPlayerPreviousBestTime(0);
        float best = VehicleManager.Instance.GetPlayerBestTime(0);
        float own = VehicleManager.Instance.GetPlayerRaceTime(0);
        float toBeat = own <= best ? before : best;
        _difference.Text = toBeat > 0f ? StringFormattingTools.FormatTimeToSmallest(own - toBeat, noSign: false, truncMinutes: true) : "-";
        _difference.Color = own > toBeat && toBeat > 0f ? _lost : _won;
    }

    private static string Format(float seconds) =>
        seconds is > 0f and < float.MaxValue ? StringFormattingTools.FormatLapTime((int)(seconds / 60f), seconds % 60f) : "-";
}
