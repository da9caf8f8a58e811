/*
 * Fills the result screen from one RewardListEvent at a time and reports it to analytics. Init
 * keeps the rank template, ShowReward hands the list to ShowResult and then ReportEnd, and Skip
 * starts the animations, whose end calls OnRewardAnimationFinished. League, rank and points come
 * from the result itself, while the name, icon and podium need the event from the map catalog.
 * Display elements that aren't assigned are left out.
 */
using Analytics;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>Shows the player's results in finished competitions one after another, with the winners on a podium.</summary>
public sealed class LeagueCompetitionEndMenu : RewardStandaloneMenu
{
    [Authored]
    internal UILeagueInfo? _currentLeagueInfos;

    /// <summary>Text with the placeholder "%%championshipName%%".</summary>
    [Authored]
    internal LocalizedRichText? _competitionText;

    [Authored]
    internal Image? _competitionImage;

    /// <summary>Initially contains the template with "%%currentRanking%%" and "%%details%%".</summary>
    [Authored]
    internal Label? _rank;

    [Authored]
    internal Label? _deltaLeaguePoints;

    [Authored]
    internal ValueComparisonTextColorSwitcher? _deltaPointsColorSwitcher;

    [Authored]
    internal UIPodiumView? _podiumView;

    [Authored]
    internal PostEffectImage? _podiumImage;

    /// <summary>Whether to continue with the next competition automatically.</summary>
    [Authored]
    internal bool _nextRewardOnAnimFinished;

    private const string Ranking = "%%currentRanking%%";
    private const string Details = "%%details%%";
    /// <summary>
    /// Keeps the text with its placeholders, because ShowRank overwrites the label and later ranks
    /// couldn't be filled in from there.
    /// </summary>
    private string _originalRankText = "";

    public override void Init(List<RewardList> rewardLists)
    {
        // Only the first Init with a label reads the template. On a later one the label may
        // already hold a finished rank such as "3rd", which has no placeholders left. Reading
        // before base.Init has the template ready for whatever follows.
        if (_rank != null && _originalRankText.Length == 0)
            _originalRankText = _rank.Text;
        base.Init(rewardLists);
    }

    public override void ShowReward(RewardList rewardList)
    {
        base.ShowReward(rewardList);
        if (rewardList is RewardListEvent result)
            ShowResult(result);
        else
            Logger.LogError(nameof(LeagueCompetitionEndMenu), "Cannot cast reward list as an event reward list");
        // If the cast fails, this passes null, and ReportEnd still sends an event, with a delta of
        // 0 and an empty competition name.
        ReportEnd(rewardList as RewardListEvent);
    }

    /// <summary>Starts the animations, or skips them if they have been started. Bound to the continue button.</summary>
    public override void Skip()
    {
        // Until one of these flags is set, a press starts the animations and passes the callback
        // that may move on to the next competition. Otherwise the press is left to the base class.
        if (IsAnimating || AreRewardAnimsFinished)
            base.Skip();
        else
            StartAnimations(OnRewardAnimationFinished);
    }

    public void OnRewardAnimationFinished()
    {
        if (_nextRewardOnAnimFinished)
            NextReward();
    }

    /// <summary>Shows the player's rank. If the text is localized, it's updated when the language changes.</summary>
    internal void ShowRank(int rank)
    {
        if (_rank == null)
            return;
        string place = $"{rank}";
        string suffix = LocalizationTools.GetOrdinalSuffix(rank);
        // A localized text takes the values as replacement strings and fills in its own
        // placeholders, so the label mustn't be written directly in that case.
        if (_rank.GetComponent<LocalizedRichText>() is { } sentence)
        {
            sentence.AddReplacementString(Ranking, place);
            sentence.AddReplacementString(Details, suffix);
        }
        else
        {
            // Starts from the stored template for each rank. With the template
            // "%%currentRanking%%%%details%%", rank 3 and the suffix "rd", the label reads "3rd".
            _rank.Text = _originalRankText
                .Replace(Ranking, place, StringComparison.Ordinal)
                .Replace(Details, suffix, StringComparison.Ordinal);
        }
    }

    /// <summary>
    /// Asks ContainsEvent before the lookup and returns null for an unknown id or a missing
    /// catalog, so callers have to handle null.
    /// </summary>
    private static Event? FindEvent(int id) =>
        MapElementCatalog.Current is { } map && map.ContainsEvent(id) ? map.FindMapElementEvent(id) : null;

    private void ShowResult(RewardListEvent result)
    {
        if (_currentLeagueInfos != null)
            _currentLeagueInfos.Init(result.LeagueLevel, isHighlighted: false);
        ShowRank(result.Rank);
        if (_deltaLeaguePoints != null)
            _deltaLeaguePoints.Text = RankFieldLeagueCompetition.FormatDeltaLeaguePoints(result.DeltaLeaguePoints);
        if (_deltaPointsColorSwitcher != null)
            _deltaPointsColorSwitcher.CompareAndSwitch(FormatHelper.FormatLeaguePoints(result.DeltaLeaguePoints));
        // The league, rank and points above are shown even for an event that the catalog doesn't
        // know. Everything below needs the event.
        if (FindEvent(result.Event) is not { } competition)
            return;
        if (_competitionText != null)
            _competitionText.AddReplacementString("%%championshipName%%", competition.Name);
        if (_competitionImage != null && FindIcon(competition) is { } icon)
            _competitionImage.Sprite = icon;
        if (_podiumView != null)
            _podiumView.DisplayRacers(competition, result.Winners, _podiumImage.Alive);
    }

    /// <summary>Returns the icon of the competition, or the icon of its first car's class.</summary>
    private static Sprite? FindIcon(Event competition)
    {
        if (UIMapHelper.TryGetInstance?.DaridIconParameters is not { } icons)
            return null;
        DaridIconParameters.ChampSoloInfos? found = icons.GetChampSoloInfos(competition);
        // The list pattern matches only if there is at least one vehicle, so an empty list leaves
        // the icon null and ShowResult keeps the current sprite.
        if (found is null && competition.VehicleDescriptions is [var first, ..] && VehicleHelpers.Find(first) is { } car)
            found = icons.GetChampSoloInfos(car.GameplayDescription.SubClass);
        return found?.SpriteNormal;
    }

    private static void ReportEnd(RewardListEvent? result)
    {
        // Points and skill points are the profile's values at the time of the report, not those
        // stored with the result; only the delta comes from the result. Without a profile, both
        // are sent as 0.
        QuorLeagueProfile? own = QuorPlayerProgressionHelper.GetProfile()?.MapProfile.LeagueProfile;
        AnalyticsManager
            .TryGetInstance?.GetService<LeagueService>()
            ?.EndLeagueCompetition(
                IPlayerProfileGameContext.GetAnalyticsPlayerData(),
                new AnalyticsEndLeagueCompetitionParameters
                {
                    Points = own?.Points ?? 0.0,
                    SkillPoints = own?.SkillPoints ?? 0.0,
                    DeltaPoints = result?.DeltaLeaguePoints ?? 0.0,
                    CompetitionName = result is not null ? FindEvent(result.Event)?.Name ?? "" : "",
                }
            );
    }
}
