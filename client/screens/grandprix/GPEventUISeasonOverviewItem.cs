/*
 * Shows one season as a card: a status is computed from the season's dates and the player's
 * overview profile, and it decides the buttons and the date of the countdown. Initialize works out
 * the restrictions and hands over to RefreshUIWithProfile, which stores the profile and redraws
 * the card through UpdateInfos. The action button computes the status again, then enters the
 * season or opens the car selection, whose choice is sent as a request that answers through
 * OnEventJoin. The card holds at most one countdown routine, which has to be stopped before the
 * card goes away.
 */
using System.Collections;
using SeasonalContent;
using Zorvik.Common;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.SeasonPass;
using Zorvik.Localization;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>The card of a season, with the player's standing and the button to enter it.</summary>
public sealed partial class GPEventUISeasonOverviewItem : GPEventUIItem
{
    private const string TimePlaceholder = "%%time%%";

    /// <summary>The time before a season's start during which its card shows a countdown.</summary>
    private static readonly TimeSpan _comingSoonPeriod = TimeSpan.FromDays(20);

    private GPEventSeasonOverviewProfile? _gpEventSeasonOverviewProfile;
    /// <summary>
    /// Null until a season with a mission restriction is initialized. Initialize tests this, so
    /// that initializing the card again doesn't clone a second set of trophies.
    /// </summary>
    private KivoUIMissionConditionItem[]? _missionConditionItem;
    private RoutineEx? _beginInDurationRoutine;
    private PopupType? _popupToOpen;

    // Whether the season is restricted to certain cars, and whether it requires missions.
    private bool _isRestrictedCar;
    private bool _isRestrictedMissions;

    private static KivoPlayerProfile? Player => KivoPlayerProfile.Current;
    private KivoRankFieldGPSeason? Rank => _gpEventSeasonOverviewProfile?.KivoRankFieldGPSeason;

    public override void Initialize(IEventUISubPanel parentSubPanel, IKivoEventDescription? eventDescription)
    {
        base.Initialize(parentSubPanel, eventDescription);
        if (GpEventSeasonDescription is not { } season)
            return;
        GPEventSeasonRestriction? rules = season.Restriction;
        // A season without rules or with an empty car list is unrestricted, and so is one whose
        // list covers all teams.
        _isRestrictedCar = rules is { CarsUIDs.Count: > 0 } && !rules.AreAllTeamsIncluded();
        // All three conditions must hold. The last one also ensures that the range of trophies
        // below has at least one entry.
        _isRestrictedMissions = rules is { ApplyMinimumEsportMissionsCompleted: true, MissionsType: not -1, MissionsCompletedCount: > 0 };
        if (_isRestrictedMissions && _missionConditionItem is null && _missionConditionTemplate != null)
        {
            // Creates one trophy for each required mission, so a count of 3 gives three clones.
            // ToArray runs the lazy query once; without it, each enumeration would clone the
            // trophies again.
            _missionConditionItem = Enumerable
                .Range(0, rules!.MissionsCompletedCount)
                .Select(_ =>
                {
                    SceneObject trophy = EngineObject.Clone(_missionConditionTemplate!, _missionConditionRoot);
                    trophy.SetActive(true);
                    return trophy.GetComponent<KivoUIMissionConditionItem>()!;
                })
                .ToArray();
        }
        // Passes on the profile that the card already has, so a card that is initialized again
        // keeps the player's last known standing until a new response arrives.
        RefreshUIWithProfile(_gpEventSeasonOverviewProfile);
    }

    public override void RefreshUIWithProfile(IKivoEventProfile? eventProfile)
    {
        // A profile of another type becomes null here, which leads to the status Requesting.
        _gpEventSeasonOverviewProfile = eventProfile as GPEventSeasonOverviewProfile;
        UpdateInfos(ComputeEventStatus(GpEventSeasonDescription, _gpEventSeasonOverviewProfile));
    }

    /// <summary>
    /// Checks the Ongoing phase before the Preview phase. For a season that hasn't started, the
    /// time to the end of its preview decides: 25 days left gives Teasing, 19 days gives
    /// ComingSoon, and exactly 20 days is still Teasing.
    /// </summary>
    public override EventStatus ComputeEventStatus(IKivoEventDescription? eventDescription, IKivoEventProfile? profile)
    {
        if (eventDescription is null || profile is not GPEventSeasonOverviewProfile overview)
            return EventStatus.Requesting;
        DateTime now = SeasonalManager.GetSeasonalUTCNow();
        if (eventDescription.GetCatalogUTCdate(SeasonalContentPhase.Ongoing, SeasonalPhaseEvent.Start) < now)
        {
            // The end itself already counts as finished, whereas the start has to lie strictly in
            // the past.
            if (eventDescription.GetCatalogUTCdate(SeasonalContentPhase.Ongoing, SeasonalPhaseEvent.End) <= now)
                return EventStatus.Finished;
            // A player without a rank field in this season hasn't joined it yet.
            return overview.KivoRankFieldGPSeason is null ? EventStatus.ToJoin : EventStatus.ToResume;
        }
        DateTime start = eventDescription.GetUtcDate(SeasonalContentPhase.Preview, SeasonalPhaseEvent.Start);
        DateTime end = eventDescription.GetUtcDate(SeasonalContentPhase.Preview, SeasonalPhaseEvent.End);
        // Between or outside the two phases the card gets the same status as a card without a
        // profile.
        if (now < start || end < now)
            return EventStatus.Requesting;
        return end - now < _comingSoonPeriod ? EventStatus.ComingSoon : EventStatus.Teasing;
    }

    public override void UpdateInfos(EventStatus status)
    {
        base.UpdateInfos(status);
        if (GpEventSeasonDescription is not { } season)
        {
            Logger.LogWarning(GetType().Name, "Season Description is null - SHOULD HANDLE THAT");
            return;
        }
        ShowSeason(season, status);
        InitButtons(status);
        ShowPass(season);
        // An open season counts down to its end and an announced one to its start date. Finished
        // and Teasing take the default, so their cards have no running countdown.
        CountDownTo(
            status switch
            {
                EventStatus.Requesting or EventStatus.ToJoin or EventStatus.ToResume => EventEndDate,
                EventStatus.ComingSoon => EventDate,
                _ => DateTime.MaxValue,
            }
        );
    }

    /// <summary>Enters the season. Updates the status first, because the season may have ended since it was shown.</summary>
    public override void OnActionButtonClick()
    {
        // If the season can't be entered at this moment, the click only redraws the card with the
        // new status.
        EventStatus status = ComputeEventStatus(GpEventSeasonDescription, _gpEventSeasonOverviewProfile);
        if (status is not (EventStatus.ToJoin or EventStatus.ToResume))
            UpdateInfos(status);
        else if (!JoinEvent())
        {
            if (GPEventSeasonCarSelectionPopUp.TryGetInstance is not { } cars)
                LogError("GPEventSeasonCarSelectionPopUp has no instance");
            else if (GpEventSeasonDescription?.Restriction is { } rules)
                cars.Show([.. rules.CarsUIDs], OnSelectCar, _isRestrictedCar);
        }
    }

    /// <summary>
    /// Called with the answer to the request from OnSelectCar. JoinEvent checks the car in the
    /// card's own overview profile again, and its result is ignored here, so the car selection
    /// doesn't open a second time.
    /// </summary>
    public override void OnEventJoin(bool success, GPEventProfile? gpEventProfile)
    {
        if (success)
            JoinEvent();
    }

    public void OnStandingsClick()
    {
        if (GpEventSeasonDescription is { } season)
            _parentSubPanel?.OpenSeasonLeaderboardSubPanel(season.UniqueID, GPEventHelper.GetLeaguePool(season));
    }

    public void OnRewardButtonClick()
    {
        if (GpEventSeasonDescription is { } season)
            _parentSubPanel?.OpenSeasonRewardsSubPanel(season.UniqueID, GPEventHelper.GetLeaguePool(season));
    }

    public void OnFindOutMoreButtonClicked()
    {
        if (_popupToOpen is { } popup)
            PopupManager.TryGetInstance?.ShowPopup(popup);
    }

    public void OnSeasonPassButtonClick()
    {
        if (GpEventSeasonDescription is { } season)
            SeasonPassHelper.OpenShopPopUpForSeasonPass(season.UniqueID);
    }

    /// <summary>
    /// The overview page also calls this on cards that it prepares in advance, to keep them from
    /// counting down while the page is closed.
    /// </summary>
    public override void OnParentDestroyed() => StopCountdown();

    protected override void OnDestroy()
    {
        StopCountdown();
        base.OnDestroy();
    }

    /// <summary>Enters the season. Returns false if the player has to select a car first.</summary>
    private bool JoinEvent()
    {
        if (GpEventSeasonDescription is not { } season)
            return false;
        // Only a season that applies its car list needs a car; others are entered straight away.
        if (season.Restriction is { ApplyCarsUIDs: true } rules)
        {
            // A missing profile counts as no car, because -1 fails the check below.
            int car = _gpEventSeasonOverviewProfile?.CarUID ?? -1;
            // With the list 3 and 5, car 7 is refused if the season is restricted, but accepted if
            // the list covers all teams. A car below 1 is refused in both cases.
            if (car < 1 || (_isRestrictedCar && !rules.CarsUIDs.Contains(car)))
                return false;
        }
        _parentSubPanel?.OpenSeasonGetProfilesSubPanel(season.UniqueID);
        MarkAsJoined();
        GPEventManager.TryGetInstance?.UpdatePushSeasonGetRewards(season);
        return true;
    }

    private void OnSelectCar(int carId)
    {
        // The request needs the manager, the profile and the season; if one is missing, the choice
        // is only logged as an error and nothing is sent.
        if (GSManager.TryGetInstance is not { } services)
            LogError("GSManager has no instance");
        else if (_gpEventSeasonOverviewProfile is not { } profile || GpEventSeasonDescription is not { } season)
            LogError("GPEvent Season Profile is null");
        else
            services.AddRequest(new GSEnterSeasonRequest(season.UniqueID, carId, profile, OnEventJoin));
    }

    /// <summary>Restarts the countdown with this date. <see cref="DateTime.MaxValue"/> only stops it.</summary>
    private void CountDownTo(DateTime date)
    {
        StopCountdown();
        if (date < DateTime.MaxValue)
            _beginInDurationRoutine = RoutineManager.Start(CountDown(date));
    }

    private IEnumerator CountDown(DateTime date)
    {
        // Boxed once and reused for each wait, instead of boxing the number again on every pass.
        object second = 1f;
        TimeSpan remaining = date - SeasonalManager.GetSeasonalUTCNow();
        // A late response may start the countdown of a card that has already been destroyed.
        while (remaining > TimeSpan.Zero && this != null)
        {
            // Computed from the clock on each pass rather than reduced by one second, so late
            // passes don't add up to a wrong time.
            remaining = date - SeasonalManager.GetSeasonalUTCNow();
            _remainingTime.AddReplacementString(
                TimePlaceholder,
                LocalizationTools.WriteDDHHMMSS(remaining, LocalizationTools.TimeSeparator.NonBreakingSpace)
            );
            yield return second;
        }
    }

    private void StopCountdown()
    {
        RoutineManager.Stop(_beginInDurationRoutine);
        _beginInDurationRoutine = null;
    }

    private void LogError(string message) => Logger.LogError(GetType().Name, message);
}
