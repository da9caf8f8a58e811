using Zorvik.Kivo.Leaderboards;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Race.UI;

/// <summary>The result of a race: the position compared to the objective, and the times of all drivers.</summary>
public sealed class GrandPrixEndRaceResultPanelRace : GrandPrixEndRaceResultPanel
{
    private const string NoValue = "-";

    [Authored]
    internal Label _rankText = null!;

    [Authored]
    internal Label _objectiveText = null!;

    [Authored]
    internal SceneObject _leaderboardPart = null!;

    [Authored]
    internal KivoUISingleModeLeaderboard _leaderboard = null!;

    public override void Initialize(GrandPrixEndRacePanel grandPrixEndRacePanel, GrandPrixRaceMode gpRaceMode)
    {
        base.Initialize(grandPrixEndRacePanel, gpRaceMode);
        float objective = 0f;
        gpRaceMode.GrandPrixRewardsHolder?.TryGetObjectiveRaceScore(out objective);
        _rankText.Text = Format(GetAttempts(gpRaceMode).Counted.Score);
        _objectiveText.Text = Format(objective);
        _leaderboardPart.SetActive(true);
        _leaderboard.InitializeLeaderboard();
        ActivateButtons(false);

        static string Format(float place) => place > 0f ? LocalizationTools.FormatOrdinal((int)place) : NoValue;
    }
}
