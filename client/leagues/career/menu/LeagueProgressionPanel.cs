using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Localization;
using Zorvik.UI.Animation;

namespace Zorvik.UI;

/// <summary>The player's league, their progress in the season, and the reward for reaching the next league.</summary>
public sealed class LeagueProgressionPanel : ILeagueUIBehaviour
{
    [Authored]
    internal LeagueImage? _currentLeagueImage;

    [Authored]
    internal LeagueImage? _nextLeagueImage;

    // For players who are in the league, and for those who aren't.
    [Authored]
    internal SceneObject? _activeGroup;

    [Authored]
    internal SceneObject? _inactiveGroup;

    [Authored]
    internal SceneObject? _seasonOngoingGroup;

    [Authored]
    internal SceneObject? _seasonEndedGroup;

    [Authored]
    internal SceneObject? _nextLeagueGroup;

    [Authored]
    internal LeagueBackgroundImage? _backgroundImage;

    // The text for the remaining time contains "%%time%%".
    [Authored]
    internal LocalizedRichText? _localizedLeagueText;

    [Authored]
    internal LocalizedRichText? _seasonRemainingTimeText;

    [Authored]
    internal LocalizedRichText? _nextLeagueText;

    /// <summary>The first reward for reaching the next league.</summary>
    [Authored]
    internal TextCounter? _nextLeagueRewardText;

    [Authored]
    internal LeagueSeasonTimeProgressBar? _timeProgressBar;

    [Authored]
    internal LeagueSeasonPointsProgressBar? _pointsProgressBar;

    [Authored]
    internal LeagueSeasonTitle? _seasonNameTitle;

    private QuorLeagueProfile? _currentProfile;
    private long _shownSeconds = -1;

    public LeagueImage? CurrentLeagueImage => _currentLeagueImage;
    public LeagueImage? NextLeagueImage => _nextLeagueImage;
    public SceneObject? ActiveGroup => _activeGroup;
    public SceneObject? InactiveGroup => _inactiveGroup;
    public LocalizedRichText? LocalizedLeagueText => _localizedLeagueText;
    public LocalizedRichText? SeasonRemainingTimeText => _seasonRemainingTimeText;
    public LocalizedRichText? NextLeagueText => _nextLeagueText;

    public override void Init(QuorLeagueProfile? leagueProfile)
    {
        _currentProfile = leagueProfile;
        if (_currentLeagueImage != null)
            _currentLeagueImage.SetupLeagueImage(leagueProfile);
        if (_backgroundImage != null)
            _backgroundImage.SetupLeagueBackground(leagueProfile);
        if (leagueProfile is { Active: true })
            ShowSeason(leagueProfile);
        Show(_activeGroup, leagueProfile is { Active: true });
        Show(_inactiveGroup, leagueProfile is not { Active: true });
    }

    protected override void OnFrame()
    {
        if (_currentProfile is { Active: true } profile && _seasonRemainingTimeText != null)
            ShowSeasonEnd(profile);
    }

    protected override void OnDestroy() => _currentProfile = null;

    private static void Show(SceneObject? group, bool isShown)
    {
        if (group != null)
            group.SetActive(isShown);
    }

    private void ShowSeason(QuorLeagueProfile profile)
    {
        _shownSeconds = -1;
        if (_seasonRemainingTimeText != null)
            ShowSeasonEnd(profile);
        ShowName(_localizedLeagueText, profile.LeagueLevel);
        ShowNextLeague(profile.LeagueLevel);
        if (_timeProgressBar != null)
            _timeProgressBar.Init(profile);
        if (_pointsProgressBar != null)
            _pointsProgressBar.Init(profile);
        if (_seasonNameTitle != null)
            _seasonNameTitle.Init(profile);
    }

    private void ShowName(LocalizedRichText? text, LeagueLevel level)
    {
        if (text != null && LeagueDatabase?.GetLeagueData(active: true, level) is { } look)
            text.SetUniqueId(look.LeagueLocalizedString.Identifier);
    }

    /// <summary>Shows the next league and its first reward. Hides both in the top league.</summary>
    private void ShowNextLeague(LeagueLevel level)
    {
        League? next = level < LeagueLevel.Legend ? MapElementCatalog.Current?.FindLeague(level + 1) : null;
        Show(_nextLeagueGroup, next is { Active: true, Rewards.Count: > 0 });
        if (next is not { Rewards: [var first, ..] })
            return;
        if (_nextLeagueImage != null)
            _nextLeagueImage.SetupLeagueImage(isActive: true, next.Level);
        ShowName(_nextLeagueText, next.Level);
        if (_nextLeagueRewardText != null)
        {
            _nextLeagueRewardText.CounterUnit = first.Type;
            _nextLeagueRewardText.Value = first.Value;
        }
    }

    /// <summary>Shows the remaining time of the season. Only updates the text once a second.</summary>
    private void ShowSeasonEnd(QuorLeagueProfile profile)
    {
        TimeSpan left = EventHelpers.GetDelayedLeagueEndDate(profile) - ZorvikTime.UtcNow;
        bool isOngoing = left > TimeSpan.Zero && profile.EndDate < DateTime.MaxValue;
        long seconds = isOngoing ? (long)left.TotalSeconds : long.MaxValue;
        if (seconds == _shownSeconds)
            return;
        _shownSeconds = seconds;
        if (isOngoing)
        {
            _seasonRemainingTimeText!.AddReplacementString(
                "%%time%%",
                LocalizationTools.FormatDDHHMMSS(left, LocalizationTools.TimeSeparator.Space)
            );
        }
        Show(_seasonEndedGroup, !isOngoing);
        Show(_seasonOngoingGroup, isOngoing);
    }
}
