using Analytics;
using Map;
using MessageBoard;
using RaceData;
using Social;
using SocialGameplay;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Localization;
using Zorvik.Network;

namespace Zorvik.UI;

// Handles the buttons and what they start.
public sealed partial class UIChooseRaceMenu
{
    private const string Duration = "%%duration%%";

    [Authored]
    internal ButtonClassic _buttonGo = null!;

    [Authored]
    internal ButtonClassic _buttonPractice = null!;

    [Authored]
    internal ButtonClassic _buttonCompete = null!;

    [Authored]
    internal ButtonClassic _buttonInscription = null!;

    // `_buttonReroll` replaces the daily event by another event. `_buttonVsFriends` starts a race against friends.
    [Authored]
    internal ButtonClassic? _buttonReroll;

    [Authored]
    internal ButtonClassic? _buttonVsFriends;

    [Authored]
    internal Button? _buttonDefault;

    /// <summary>The time until the daily event can be tried again for free.</summary>
    [Authored]
    internal Label? _textCooldown;

    private LocalizedRichText? _localizedCooldownSkipText;

    public ButtonClassic ButtonGo => _buttonGo;
    public ButtonClassic ButtonInscription => _buttonInscription;
    public ButtonClassic ButtonCompete => _buttonCompete;

    private static SocialGameplayManager? Friends => SocialGameplayManager.TryGetInstance;

    public void SetButtonGoVisible(bool enable) => Show(_buttonGo, enable);

    public void SetButtonPracticeVisible(bool enable) => Show(_buttonPractice, enable);

    public void SetButtonCompeteVisible(bool enable) => Show(_buttonCompete, enable);

    public void SetButtonRerollVisible(bool enable) => Show(_buttonReroll, enable);

    public void SetButtonVsFriendsVisible(bool enable) => Show(_buttonVsFriends, enable);

    // Bound to the buttons.

    /// <summary>Starts the race. Registers the player first if it's a league competition.</summary>
    public void ButtonGoPressed()
    {
        if (!_lockButtons && _currentEvent is EventRanked competition)
            LeagueManager.TryGetInstance?.RegisterEvent(competition);
        Launch(practice: false, RaceModeModifier.None);
    }

    public void ButtonPracticePressed() => Launch(practice: true, RaceModeModifier.None);

    public void ButtonCompetePressed() => Launch(practice: false, RaceModeModifier.None);

    public void ButtonInscriptionPressed()
    {
        if (!_lockButtons && _currentEvent?.AsEventPvP() is { } pvp)
            EventHelpers.RegisterEventPvP(pvp, showRegisterDialog: true, loadEventBoard: false);
    }

    /// <summary>Starts a race against friends. Requires all stars of the race.</summary>
    public void ButtonVsFriendPressed()
    {
        if (_lockButtons || FindPlayer() is not { } player)
            return;
        if (_currentRace is not { } race || player.GetRemainingStars(race.UniqueID) != 0)
            ShowDialog("CHOOSERACE_NOSTAR", null);
        else if (Friends is { } friends && (friends.IsConnected(SocialType.Facebook) || friends.IsConnectedToOSDependantSocialNetwork()))
            Launch(practice: false, RaceModeModifier.VsFriends);
        else
            ShowDialog("CHOOSERACE_NOSOCIAL", OnConfirmDialogButtonPressed);
    }

    /// <summary>Replaces the daily event and closes this menu, because its event no longer exists.</summary>
    public void ButtonRerollPressed()
    {
        if (_lockButtons || _currentEvent is not DailyEvent today)
            return;
        FlashEventTools.Reroll(today, confirmCallBack: null, areNew =>
        {
            if (!areNew || this == null || global::Map.Map.Current is not { } map)
                return;
            if (ReferenceEquals(_currentEvent, today) && MenuContext is MenuContextDailyEvent { IsRemoved: false })
                map.CloseCurrentMenu();
            map.RefreshDailyEvents();
        });
    }

    public void OnBackButtonPressed() => OnCancel(null);

    /// <summary>Updates which buttons are visible. Also called when another car is selected.</summary>
    private void UpdateButtonsVisibility()
    {
        if (_currentEvent is not { } contest)
            return;
        bool canDrive = !_isLocked && _carSelectorMenu is { DisplayedVehicles.Count: > 0 };
        SetButtonVsFriendsVisible(canDrive && IsSolo && UIFriendLeaderboard.CanShow);
        if (contest is { Type: MapElementType.ChampionshipSolo or MapElementType.Tuto or MapElementType.DailyEventSolo } or EventRanked)
            SetButtonGoVisible(canDrive);
        else if (contest.AsEventPvP() is { } pvp && EventHelpers.IsRegisteredToEvent(pvp))
        {
            SetButtonPracticeVisible(pvp.TicketsNeeded && pvp.CanPractice && canDrive);
            SetButtonCompeteVisible(pvp.TicketsNeeded && canDrive);
            SetButtonGoVisible(!pvp.TicketsNeeded && canDrive);
        }
        if (!IsDailyEvent())
            return;
        SetButtonRerollVisible(true);
        if (_buttonReroll != null)
            _buttonReroll.Interactable = contest is DailyEvent today && FlashEventTools.CanReroll(today);
        // Further attempts are only sold until the player has won.
        if (contest is DailyEvent { Complete: false } daily && FlashEventTools.ComputeFlashEventCooldownFloat(daily) > 0f)
            ShowCooldown(daily, isRunning: true);
    }

    private void ShowCooldown(DailyEvent daily, bool isRunning)
    {
        Show(_textCooldown, isRunning);
        SetButtonCompeteVisible(isRunning);
        SetButtonGoVisible(!isRunning);
        _textTicketCost.Text = FlashEventTools.GetFormatedRetryPrice(daily, FlashEventTools.ComputeFlashEventCooldown(daily));
    }

    private void UpdateCooldown()
    {
        if (_textCooldown is not { } text || text == null || !text.SceneObject.ActiveInHierarchy || _currentEvent is not DailyEvent daily)
            return;
        TimeSpan left = FlashEventTools.ComputeFlashEventCooldown(daily);
        if (left < TimeSpan.Zero)
            ShowCooldown(daily, isRunning: false);
        else
        {
            _localizedCooldownSkipText ??= text.GetComponent<LocalizedRichText>();
            _localizedCooldownSkipText?.AddReplacementString(
                Duration,
                LocalizationTools.FormatDDHHMMSS(left, LocalizationTools.TimeSeparator.Space)
            );
            string price = FlashEventTools.GetFormatedRetryPrice(daily, left);
            if (_textTicketCost.Text != price)
                _textTicketCost.Text = price;
        }
    }

    private void Launch(bool practice, RaceModeModifier modifier)
    {
        if (_lockButtons || FindPlayer() is null || _currentEvent is not { } contest || _currentRace is not { } race)
            return;
        if (contest is DailyEvent)
            global::Map.Map.Current?.OnStartDailyEventButtonClicked(_carSelectorMenu?.SelectedProfile, callback: null);
        else
            global::Map.Map.Current?.OnStartRaceButtonClicked(_carSelectorMenu?.SelectedProfile, contest, race, practice, modifier);
    }

    private static void ShowDialog(string dialog, Action<MessageBoardButton>? answered) =>
        ConfirmDialogManager.TryGetInstance?.QueueDialog(
            dialog,
            answered,
            removeCloseButton: false,
            removeDefaultButton: false,
            shouldCloseMessageBoardAfterClick: true
        );

    private void OnConfirmDialogButtonPressed(MessageBoardButton button)
    {
        if (Friends is not { } friends)
            return;
        if (button.Result == DialogButtonResult.Confirm)
            friends.Connect(SocialType.Facebook, OnSocialAPIConnected);
        else if (button.Result == DialogButtonResult.Other)
            friends.Connect(friends.GetOSDependentSocialType(), OnSocialAPIConnected);
    }

    /// <summary>Starts the race against friends, after the reward for connecting the account has been shown.</summary>
    private void OnSocialAPIConnected(SocialType network, Result result)
    {
        if (result == Result.Failed)
            GSSocialTools.ShowConnectionError(network);
        if (result != Result.Success || this == null)
            return;
        Friends?.SendConnectionAnalytics(network, SocialConnectionContext.VsFriends);
        if (SocialRewardsManager.TryGetInstance is { WaitingForSocialReward: true } rewards)
            rewards.SocialRewardsRetrieved += OnSocialRewardsRetrieved;
        else
            ButtonVsFriendPressed();
    }

    private void OnSocialRewardsRetrieved()
    {
        if (SocialRewardsManager.TryGetInstance is { } rewards)
            rewards.SocialRewardsRetrieved -= OnSocialRewardsRetrieved;
        // The player may have closed the menu in the meantime.
        if (this != null && IsEnabled())
            ButtonVsFriendPressed();
    }
}
