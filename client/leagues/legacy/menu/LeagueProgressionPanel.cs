/*
 * Shows the player's league, the time left in his season and the first reward of the next league.
 * Init fills everything from the profile and stops after the group switch if the player isn't
 * active. From then on OnFrame calls ShowSeasonEnd, which compares whole seconds with
 * _shownSeconds and rewrites the time only when they differ.
 */
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Localization;
using Zorvik.UI.Animation;

namespace Zorvik.UI;

/// <summary>The player's league, how his season goes, and what the next league brings.</summary>
public sealed class LeagueProgressionPanel : ILeagueUIBehaviour
{
    [Authored] internal LeagueImage _currentLeagueImage = null!, _nextLeagueImage = null!;

    /// <summary>For who takes part, and for who doesn't yet.</summary>
    [Authored] internal SceneObject _activeGroup = null!, _inactiveGroup = null!;
    [Authored] internal SceneObject _seasonOngoingGroup = null!, _seasonEndedGroup = null!, _nextLeagueGroup = null!;
    [Authored] internal LeagueBackgroundImage _backgroundImage = null!;

    /// <summary>The time holds "%%time%%".</summary>
    [Authored] internal LocalizedRichText _localizedLeagueText = null!, _seasonRemainingTimeText = null!, _nextLeagueText = null!;
    [Authored] internal TextCounter _nextLeagueRewardText = null!;
    [Authored] internal LeagueSeasonTimeProgressBar _timeProgressBar = null!;
    [Authored] internal LeagueSeasonPointsProgressBar _pointsProgressBar = null!;
    [Authored] internal LeagueSeasonTitle _seasonNameTitle = null!;

    private QuorLeagueProfile? _currentProfile;
    /// <summary>
    /// The seconds last written. Since the value shown is never below 0, -1 forces the next call to
    /// write.
    /// </summary>
    private long _shownSeconds = -1;

    public override void Init(QuorLeagueProfile? leagueProfile)
    {
        _currentProfile = leagueProfile;
        _currentLeagueImage.SetupLeagueImage(leagueProfile);
        _backgroundImage.SetupLeagueBackground(leagueProfile);
        bool isActive = leagueProfile is { Active: true };
        _activeGroup.SetActive(isActive);
        _inactiveGroup.SetActive(!isActive);
        // Past this point the profile is not null, which the code below relies on.
        if (!isActive) return;
        // Without the reset, a new profile with the same seconds left would keep the groups and
        // text of the old one.
        _shownSeconds = -1;
        ShowSeasonEnd();
        ShowName(_localizedLeagueText, leagueProfile!.LeagueLevel);
        ShowNextLeague(leagueProfile.LeagueLevel);
        _timeProgressBar.Init(leagueProfile);
        _pointsProgressBar.Init(leagueProfile);
        _seasonNameTitle.Init(leagueProfile);
    }

    protected override void OnFrame()
    {
        if (_currentProfile is { Active: true }) ShowSeasonEnd();
    }

    protected override void OnDestroy() => _currentProfile = null;

    private void ShowName(LocalizedRichText text, LeagueLevel level)
    {
        // Without a database or an entry for the level, the text keeps its former name.
        if (LeagueDatabase?.GetLeagueData(active: true, level) is { } look) text.SetUniqueId(look.LeagueLocalizedString.Identifier);
    }

    private void ShowNextLeague(LeagueLevel level)
    {
        // Legend is the last level and has no next one, so the null hides the group.
        League? next = level < LeagueLevel.Legend ? MapElementCatalog.Current?.FindLeague(level + 1) : null;
        _nextLeagueGroup.SetActive(next is { Active: true, Rewards.Count: > 0 });
        // Fills in the first reward only. A league that has rewards but isn't active is filled in
        // as well, though its group stays hidden.
        if (next is not { Rewards: [var first, ..] }) return;
        _nextLeagueImage.SetupLeagueImage(isActive: true, next.Level);
        ShowName(_nextLeagueText, next.Level);
        (_nextLeagueRewardText.CounterUnit, _nextLeagueRewardText.Value) = (first.Type, first.Value);
    }

    /// <summary>Written once a second.</summary>
    private void ShowSeasonEnd()
    {
        TimeSpan left = EventHelpers.GetDelayedLeagueEndDate(_currentProfile!) - ZorvikTime.UtcNow;
        // Cut to whole seconds and held at 0: 90.7 s and 90.2 s both give 90 and write once, 89.9
        // s gives 89 and writes again. Past the end it stays 0, so the ended group is set once.
        long seconds = Math.Max(0L, (long)left.TotalSeconds);
        if (seconds == _shownSeconds) return;
        _shownSeconds = seconds;
        // An EndDate of DateTime.MaxValue doesn't count as ongoing, however much time is left.
        bool isOngoing = seconds > 0 && _currentProfile!.EndDate < DateTime.MaxValue;
        _seasonOngoingGroup.SetActive(isOngoing);
        _seasonEndedGroup.SetActive(!isOngoing);
        if (isOngoing) _seasonRemainingTimeText.AddReplacementString("%%time%%", LocalizationTools.FormatDDHHMMSS(left, LocalizationTools.TimeSeparator.Space));
    }
}
