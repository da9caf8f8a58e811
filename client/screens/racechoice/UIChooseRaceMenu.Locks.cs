using Map;
using Purchase;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common;
using Zorvik.Common.Player;
using Zorvik.Localization;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.UI;

// Shows the unlock conditions and costs of a race.
public sealed partial class UIChooseRaceMenu
{
    [Authored]
    internal Label _textNeededStarToUnlock = null!;

    [Authored]
    internal Label _textInscriptionCost = null!;

    [Authored]
    internal Label _textTicketCost = null!;

    // The explanation of the registration, and the time until the event starts.
    [Authored]
    internal Label? _textLocInscription;

    [Authored]
    internal Label? _textPvpStartTimeRemaining;

    [Authored]
    internal SceneObject _panelLockByRace = null!;

    [Authored]
    internal SceneObject _panelLockByStars = null!;

    [Authored]
    internal SceneObject? _panelLockPvpCompleted;

    [Authored]
    internal SceneObject? _panelLockPvpNotStarted;

    private long _shownSecondsToStart = -1;

    public void UpdateStartRemainingTime(string text)
    {
        if (_textPvpStartTimeRemaining != null)
            _textPvpStartTimeRemaining.Text = text;
    }

    /// <summary>Shows the time until the event starts, and then unlocks the race.</summary>
    private void UpdateStart()
    {
        if (_panelLockPvpNotStarted == null || !_panelLockPvpNotStarted.ActiveInHierarchy)
            return;
        TimeSpan left = _startDate - ZorvikTime.UtcNow;
        if (left < TimeSpan.Zero)
        {
            // The start time was the only condition.
            _isLocked = false;
            RefreshUI();
        }
        else if ((long)left.TotalSeconds != _shownSecondsToStart)
        {
            _shownSecondsToStart = (long)left.TotalSeconds;
            UpdateStartRemainingTime(LocalizationTools.FormatDDHHMMSS(left, LocalizationTools.TimeSeparator.Space));
        }
    }

    private static QuorPlayerProfile? FindPlayer()
    {
        if (QuorPlayerProgressionHelper.GetProfile() is { } player)
            return player;
        Logger.LogError(nameof(UIChooseRaceMenu), "Player profile cast failed");
        return null;
    }

    private void ShowSolo(Event championship, MapRace race)
    {
        int total = (int)(FindPlayer()?.GetTotalStars() ?? 0);
        int won = QuorPlayerProgressionHelper.GetRaceStars(championship.UniqueID, race.UniqueID);
        _panelStars.SetActive(true);
        for (int i = 0; i < _starList.Count; i++)
        {
            _starList[i].SetActive(i < won);
            if (i < _starDisabledList.Count)
                _starDisabledList[i].SetActive(i >= won);
        }
        Show(_ipDifficultyGauge, !_isLocked && _carSelectorMenu is { DisplayedVehicles.Count: > 0 });
        _ipDifficultyGauge.SetEmpty();
        _ipDifficultyGauge.TextChampionshipIp.Text = $"{EventHelpers.GetSuggestedIP(race)}";
        _panelSuggestedIp.SetActive(true);
        ShowFriends(championship, race);
        if (!_isLocked)
            return;
        if (total < championship.StarCountToUnlock)
            ShowNeededStars(total, championship.StarCountToUnlock);
        else
            _panelLockByRace.SetActive(true);
    }

    private void ShowPvP(EventPvP pvp, MapRace race)
    {
        bool isFinished = IsRaceFinished();
        bool hasBegun = HasRaceBegun();
        bool isRegistered = EventHelpers.IsRegisteredToEvent(pvp);
        bool isRanked = pvp is EventRanked;
        int stars = (int)(FindPlayer()?.GetTotalStars() ?? 0);
        int needed = pvp.StarCountToUnlock;
        Show(_buttonToggleReward, true);
        if (stars >= needed && hasBegun && isRegistered)
        {
            ShowBoard(true);
            ClearLeaderboard();
            AllowFillLeaderboard = true;
        }
        if (hasBegun && !isFinished && stars >= needed)
        {
            if ((isRegistered || isRanked) && pvp.TicketsNeeded)
                _textTicketCost.Text = FormatPrice(PurchaseContextFactory.GenerateContextRace(race));
            else if (!isRegistered && !isRanked && _haveRightVehicleClasses)
            {
                Show(_buttonInscription, true);
                Show(_textLocInscription, true);
                EventHelpers.EventRegisteredSuccess -= OnEventRegisteredSuccess;
                EventHelpers.EventRegisteredSuccess += OnEventRegisteredSuccess;
                _textInscriptionCost.Text = FormatPrice(PurchaseContextFactory.GenerateContextEvent(pvp));
            }
        }
        else if (stars < needed)
            ShowNeededStars(stars, needed);
        else if (isFinished)
            Show(_panelLockPvpCompleted, true);
        else if (!hasBegun)
            Show(_panelLockPvpNotStarted, true);

        if (
            global::Map.Map.Current is { ChampionshipMenu: { } menu } map
            && !MenuContext.MenuContextManager.ContainType(typeof(MenuContextChampionship), searchInAllbranchs: false)
            && MapUtils.GetMapInfoChampionshipById(map, pvp.UniqueID) is { } place
            && EventHelpers.IsRegisteredToEvent(place.UniqueID)
        )
            menu.LoadEventBoardAsync(place);
    }

    private void ShowNeededStars(int stars, int needed)
    {
        _textNeededStarToUnlock.Text = $"{stars}/{needed}{TextIcon.STAR}";
        _panelLockByStars.SetActive(true);
    }

    private static string FormatPrice(QuorPurchaseContext price) =>
        FormatHelper.FormatPrice(
            price,
            FormatHelper.ConsumablesSeparator.LargeSpace,
            FormatHelper.ConsumablesFormatting.Default,
            setFreeTextifEmpty: true
        );

    private void OnEventRegisteredSuccess(EventPvP registered)
    {
        EventHelpers.EventRegisteredSuccess -= OnEventRegisteredSuccess;
        if (global::Map.Map.Current is { } map)
            map.RefreshEventUI();
        else
            RefreshUI();
    }
}
