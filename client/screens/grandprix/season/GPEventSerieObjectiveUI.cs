using Zorvik.Kivo.Catalogs;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>Shows the objective of a qualifying or race series, and the player's progress.</summary>
public sealed class GPEventSerieObjectiveUI : Component
{
    private const string Ranking = "%%currentRanking%%";
    private const int None = -1;

    [Authored]
    internal Label _serieObjectiveTitleText = null!;

    [Authored]
    internal Label _serieObjectiveBestScoreText = null!;

    [Authored]
    internal Label _currentSessionText = null!;

    [Authored]
    internal Label _currentSessionPointValueText = null!;

    [Authored]
    internal Label _currentSessionObjectiveText = null!;

    [Authored]
    internal LocalizedRichText _serieObjectiveSubTitleLocalizedText = null!;

    // Contain "%%currentRanking%%": the position on the grid that results from qualifying.
    [Authored]
    internal LocalizedRichText _gridPositionText = null!;

    [Authored]
    internal LocalizedRichText _estimatedGridPositionText = null!;

    [Authored]
    internal LocalizedRichText _serieObjectiveImproveLocalizedText = null!;

    /// <summary>Explains how the player can improve the score.</summary>
    [Authored]
    internal Label _reachNextGridPositionText = null!;

    [Authored]
    internal CanvasGroup _canvasGroup = null!;

    [Authored]
    internal Color _onGoingColor = Color.White;

    [Authored]
    internal Color _completedColor = Color.Green;

    /// <param name="serieProfile">null if the player hasn't joined yet.</param>
    /// <param name="matchingSerieProfile">Profile of the race, which contains the position on the grid.</param>
    public void Initialize(
        GPEventSerie serie,
        GPEventSessionDescription sessionDescr,
        GPEventSerieProfile? serieProfile,
        int poolId,
        GPEventSerieProfile? matchingSerieProfile
    )
    {
        bool isQualif = serie.SerieType == GPEventSerieType.Qualification;
        string key = isQualif ? "QUALIF" : "RACE";
        string name = LocalizationTools.GetText($"GPEVENTS_SERIES_TYPE_{key}");
        int session = Math.Max(serie.SessionUIDs.IndexOf(serieProfile?.CurSessionUID ?? None), 0);
        SetupLayout(serieProfile, isQualif, session > 0);

        KivoEventObjectiveType type = sessionDescr.Objectives?.ObjectiveType ?? KivoEventObjectiveType.Time;
        _serieObjectiveTitleText.Text = LocalizationTools.GetText($"GPEVENTS_{key}_BEST_TITLE");
        _serieObjectiveSubTitleLocalizedText.SetUniqueId($"GPEVENTS_{key}_OBJECTIVE_SUBTITLE");
        SetBestScore(serieProfile, type);
        _currentSessionText.Text = $"{name} {session + 1}";
        _currentSessionPointValueText.Text = GPEventHelper.ComputePointsLocalizedText(serieProfile?.Points ?? 0);
        float objective = sessionDescr.Objectives?.GetObjectiveValuesForPoolId(poolId)?.Value ?? 0f;
        _currentSessionObjectiveText.Text =
            $"{LocalizationTools.GetText("GPEVENTS_SERIE_OBJECTIF")} {Format(type, objective, truncMinutes: true)}";
        ReadOnlySpan<LocalizedRichText> positionTexts = [_gridPositionText, _estimatedGridPositionText];
        foreach (LocalizedRichText place in positionTexts)
            place.AddReplacementString(Ranking, $"{matchingSerieProfile?.Position ?? None}");
        _reachNextGridPositionText.Text = GPEventHelper.GetSerieImprovementExplanationLocalized(serie);
    }

    private void SetupLayout(GPEventSerieProfile? profile, bool isQualif, bool hasMovedOn)
    {
        bool isLocked = profile is { Locked: true, Completed: false };
        bool isOngoing = !isLocked && profile?.HasScored() == true;
        bool isDone = isOngoing && profile!.Completed;
        Show(_serieObjectiveSubTitleLocalizedText, !isOngoing);
        Show(_serieObjectiveBestScoreText, isOngoing);
        Show(_currentSessionText, !isLocked && !isDone);
        Show(_currentSessionPointValueText, isDone);
        Show(_currentSessionObjectiveText, !isLocked && !isDone);
        Show(_gridPositionText, isDone && isQualif);
        Show(_estimatedGridPositionText, isOngoing && !isDone && isQualif && hasMovedOn);
        Show(_serieObjectiveImproveLocalizedText, isDone);
        Show(_reachNextGridPositionText, isDone);
        _canvasGroup.Alpha = isLocked ? 0.5f : 1f;

        static void Show(Component part, bool isShown) => part.SceneObject.SetActive(isShown);
    }

    private void SetBestScore(GPEventSerieProfile? profile, KivoEventObjectiveType type)
    {
        if (profile?.HasScored() != true)
            return;
        float best = profile.GetBestScore();
        _serieObjectiveBestScoreText.Text =
            best == None
                ? ""
                : $"{Format(type, best, truncMinutes: false)}{(type == KivoEventObjectiveType.Rank ? NameSession(profile, best) : "")}";
        _serieObjectiveBestScoreText.Color = profile.Completed ? _completedColor : _onGoingColor;
    }

    /// <summary>Returns the name of the session with the best result. A race has two sessions.</summary>
    private static string NameSession(GPEventSerieProfile profile, float best) =>
        $" <size=30>{LocalizationTools.GetText(profile.SessionProfiles.FindIndex(session => session.BestScore == best) == 0 ? "GP_SESSION_RACE_START" : "GP_SESSION_RACE_END")}</size>";

    private static string Format(KivoEventObjectiveType type, float value, bool truncMinutes) =>
        type switch
        {
            KivoEventObjectiveType.Rank => LocalizationTools.FormatOrdinal((int)MathF.Floor(value)),
            KivoEventObjectiveType.Time => StringFormattingTools.FormatTimeToSmallest(value, noSign: true, truncMinutes),
            _ => "",
        };
}

/// <summary>Shows the player's points in a grand prix. The background has the colour of the resulting tier.</summary>
public sealed class GPEventScoreTierUI : Component
{
    private const int None = -1;

    [Authored]
    internal Label _currentScoreValue = null!;

    [Authored]
    internal Image _currentScoreBackgroundImage = null!;

    [Authored]
    internal List<RewardQualityInfo> _rewardQualityInfos = [];

    public void Initialize(GPEventDescription eventDescription, GPEventProfile? eventProfile)
    {
        int points = eventProfile?.Points ?? None;
        SetCurrentScore(points, eventDescription.GetRewardQualityByTier(points > 0 ? eventDescription.GetRewardTier(points) : None));
    }

    public void SetCurrentScore(int score, RewardQuality quality)
    {
        _currentScoreValue.Text = GPEventHelper.ComputePointsLocalizedText(score);
        _currentScoreBackgroundImage.Color = FindRewardQualityInfo(quality)?.Color ?? Color.Black;
    }

    public RewardQualityInfo? FindRewardQualityInfo(RewardQuality quality) =>
        _rewardQualityInfos.Find(info => info.RewardQuality == quality);
}
