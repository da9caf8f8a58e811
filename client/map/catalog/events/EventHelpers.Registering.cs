/*
 * Registers the player for multiplayer events and updates what depends on it: the waiting icon,
 * the stored event instance, notifications, analytics and the leaderboard. RegisterEventPvP starts
 * a purchase with two callbacks: OnPurchaseEventPvpResult handles the purchase result and shows
 * the icon, and OnPurchaseEventPvP finishes the registration once the rewards callback arrives.
 * OnPlayerRegisteredOnLeague is a shorter ending without the purchase check. A static flag blocks
 * further registrations in the meantime, so each way out of the process has to clear it.
 */
using System.Globalization;
using Analytics;
using MessageBoard;
using Network;
using Purchase;
using QuorProfile;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Notifications;
using Zorvik.UI;

namespace Zorvik.Brenik.Catalogs.MapElement;

// A registration is a purchase. The player can only start one registration at a time.
public static partial class EventHelpers
{
    private const string ChampionshipName = "%%championshipName%%";

    /// <summary>
    /// The waiting icons on screen by event ID, so that the final callback can find and remove the
    /// one that the purchase result created.
    /// </summary>
    private static readonly Dictionary<int, AsyncOperationWaiting> _registrationLoaders = [];
    /// <summary>
    /// While this is true, RegisterEventPvP returns without any feedback to its caller.
    /// </summary>
    private static bool _ongoingRegistration;
    private static Listeners<Action<EventPvP>> _eventRegisteredSuccess;

    /// <summary>
    /// Static state outlives a game loop, so it is reset here. Otherwise a registration cut off by
    /// the end of the loop would block all later ones, and old listeners would still be called.
    /// </summary>
    static EventHelpers() =>
        GameLoop.Ended += static () =>
        {
            _ongoingRegistration = false;
            _eventRegisteredSuccess = default;
            _registrationLoaders.Clear();
        };

    public static event Action<EventPvP> EventRegisteredSuccess
    {
        add => _eventRegisteredSuccess.Add(value);
        remove => _eventRegisteredSuccess.Remove(value);
    }

    public static void RegisterEventPvP(EventPvP eventPvP, bool showRegisterDialog, bool loadEventBoard)
    {
        if (_ongoingRegistration)
            return;
        // Set before the purchase starts, so that a callback that runs immediately can clear it
        // again.
        _ongoingRegistration = true;
        PurchaseHelper.SafePurchase(
            new QuorPurchaseContextEventPvP(eventPvP),
            result => OnPurchaseEventPvpResult(eventPvP, result == PurchaseResult.Success),
            (success, rewards) => OnPurchaseEventPvP(eventPvP, success, rewards, showRegisterDialog, loadEventBoard)
        );
    }

    /// <summary>
    /// Handles the first callback. On success the flag stays set, because the registration only
    /// ends with OnPurchaseEventPvP; on failure it is cleared here so that the player can try
    /// again.
    /// </summary>
    public static void OnPurchaseEventPvpResult(EventPvP eventPvP, bool success)
    {
        if (!success)
            _ongoingRegistration = false;
        else if (AsyncOperationWaitingManager.TryGetInstance is { } waiting)
        {
            // Removes an earlier icon of the same event first. The assignment below would
            // overwrite its entry, and nothing could then find it to take it off the screen.
            StopWaiting(eventPvP);
            _registrationLoaders[eventPvP.UniqueID] = waiting.CreateNewWaiter(
                IconPosition.BottomRight,
                useAlpha: true,
                isModal: true,
                buttonsToDisable: null
            );
        }
    }

    public static void OnPurchaseEventPvP(
        EventPvP eventPvP,
        bool success,
        List<RewardList>? rewards,
        bool showRegisterDialog,
        bool loadEventBoard
    )
    {
        // The flag and the icon are cleared before any check, so that the early returns below
        // can't leave the player blocked.
        _ongoingRegistration = false;
        StopWaiting(eventPvP);
        if (!success)
            return;
        string id = eventPvP.UniqueID.ToString(CultureInfo.InvariantCulture);
        // Success alone isn't enough: the profile must also hold a purchase context whose ID is
        // the event's ID as text, such as "42" for event 42. Without it, the registration counts
        // as failed and listeners aren't told.
        if (
            QuorPlayerProgressionHelper.GetProfile() is not { } player
            || !QuorPlayerHelper.IsContextAlreadyPossessed(id, onlyDoneContexts: false, player)
        )
        {
            Logger.LogError(
                eventPvP.GetType().Name,
                "The purchase of a registration to an EventPvP must have failed because I can't retrieve the instance id in contexts."
            );
            return;
        }
        if (showRegisterDialog)
            DisplayRegisterDialog(eventPvP);
        player.MapProfile.SetInstanceToEvent(
            eventPvP.UniqueID,
            player.GetPurchaseContext(id)?.ContextValue ?? "",
            createIfDoesNotExist: false
        );
        HandleRegisterPushes(eventPvP);
        // Listeners run after the instance is stored and the notifications are updated, so they
        // already see the new state.
        _eventRegisteredSuccess.Alive?.Invoke(eventPvP);
        SendRegistrationAnalytics(eventPvP);
        if (loadEventBoard)
            LoadEventBoard(eventPvP);
    }

    /// <summary>
    /// Ends a registration without a purchase context: it neither stores an instance nor touches
    /// notifications or analytics.
    /// </summary>
    public static void OnPlayerRegisteredOnLeague(EventPvP eventPvP, bool success)
    {
        _ongoingRegistration = false;
        if (!success)
            return;
        LoadEventBoard(eventPvP);
        _eventRegisteredSuccess.Alive?.Invoke(eventPvP);
    }

    /// <summary>Reports a registration to analytics, but only for league competitions.</summary>
    public static void SendRegistrationAnalytics(EventPvP eventPvP)
    {
        if (eventPvP is not EventRanked || QuorPlayerProgressionHelper.GetProfile() is not { MapProfile.LeagueProfile: { } own })
            return;
        AnalyticsManager
            .TryGetInstance?.GetService<LeagueService>()
            ?.EnrollLeagueCompetition(
                IPlayerProfileGameContext.GetAnalyticsPlayerData(),
                new AnalyticsEnrollLeagueCompetitionParameters
                {
                    CompetitionName = eventPvP.Name,
                    Points = own.Points,
                    SkillPoints = own.SkillPoints,
                }
            );
    }

    /// <summary>Preloads the leaderboard for the screens that follow.</summary>
    private static void LoadEventBoard(EventPvP eventPvP) =>
        LeaderBoardManager.TryGetInstance?.GetEventBoardAsync(
            eventPvP.UniqueID,
            nameof(GameManager.DunvikGameModes.TimeAttack),
            new IBoardAsyncCallback(null, null, null),
            LeaderBoardManager.GetEventBoardTypeFromEvent(eventPvP.UniqueID)
        );

    /// <summary>Shows a dialog that tells the player that they are registered for the event.</summary>
    public static void DisplayRegisterDialog(EventPvP eventPvP)
    {
        ConfirmDialogData? dialog = ConfirmDialogManager.TryGetInstance?.QueueDialog(
            eventPvP.TicketsNeeded ? "CHAMPIONSHIP_REGISTERTICKET" : "CHAMPIONSHIP_REGISTER",
            callback: null,
            removeCloseButton: false,
            removeDefaultButton: false,
            shouldCloseMessageBoardAfterClick: true
        );
        dialog?.AddReplacementString(DialogTextPart.Body, ChampionshipName, eventPvP.Name);
    }

    /// <summary>
    /// Does nothing without a profile or a push token. The end notifications are scheduled even if
    /// the event has already started, while the reminders to register are only cancelled before its
    /// start.
    /// </summary>
    public static void HandleRegisterPushes(EventPvP eventPvP)
    {
        if (
            QuorPlayerProgressionHelper.GetProfile() is not { MapProfile: { } career }
            || PushManager.TryGetInstance is not { IsTokenGenerated: true }
        )
            return;
        HandleEndOfEventPush(eventPvP, career);
        if (career.IsEventStarted(eventPvP.UniqueID))
            return;
        HandleUnstartedEvent(eventPvP, career);
        // Schedules the notifications again, because the player is now registered for the event.
        global::Map.Map.Current?.ManageChampionshipPushes();
    }

    /// <summary>
    /// Schedules up to two notifications, each a set number of hours before the end date in the
    /// player's own event profile. Without that profile there is no end date, so nothing is
    /// scheduled.
    /// </summary>
    public static void HandleEndOfEventPush(EventPvP eventPvP, QuorMapProfile career)
    {
        if (career.GetEvent(eventPvP.UniqueID) is not { } profile)
            return;
        PushManager pushes = PushManager.Instance;
        TimeSpan left = profile.EndDate - ZorvikTime.UtcNow;
        string id = eventPvP.UniqueID.ToString(CultureInfo.InvariantCulture);
        int soon = pushes.Settings.ChampionshipEndsSoonHoursDelta;
        // The delay from now. With 30 hours left and a setting of 24, it is 6 hours, or 21600
        // seconds. With 20 hours left it is negative, the moment has passed and the notification
        // is skipped.
        int seconds = (int)(left - TimeSpan.FromHours(soon)).TotalSeconds;
        if (seconds > 0)
        {
            pushes.Push(
                "CHAMPIONSHIPENDSSOON",
                seconds,
                "EndSoon",
                id,
                new PushReplacementStringContainer([ChampionshipName, "%%date%%"], [eventPvP.Name, $"{soon}"])
            );
        }
        // Checked separately, so this notification can still be scheduled when the earlier one is
        // already too late.
        seconds = (int)(left - TimeSpan.FromHours(pushes.Settings.ChampionshipEndsHoursDelta)).TotalSeconds;
        if (seconds > 0)
            pushes.Push("CHAMPIONSHIP", seconds, "End", id, new PushReplacementStringContainer(ChampionshipName, eventPvP.Name));
    }

    /// <summary>Cancels the reminders to register for this event.</summary>
    public static void HandleUnstartedEvent(EventPvP eventPvP, QuorMapProfile career)
    {
        if (career.GetEvent(eventPvP.UniqueID) is not { } own)
            return;
        // Finds the other unstarted events that begin in the same clock hour of the same day:
        // 14:05 and 14:50 belong together, 14:59 and 15:00 don't. The event itself is left out.
        List<QuorEventProfile> sameHour = career
            .GetAllEvents()
            .FindAll(profile =>
                profile.UniqueID != own.UniqueID
                && !career.IsEventStarted(profile.UniqueID)
                && profile.StartDate.Date == own.StartDate.Date
                && profile.StartDate.Hour == own.StartDate.Hour
            );
        int registered = sameHour.Count(static profile => IsRegisteredToEvent(profile.UniqueID));
        PushManager.Instance.CancelPush("NewChampionshipUnregistered", eventPvP.UniqueID.ToString(CultureInfo.InvariantCulture));
        // Counts the others that still lack a registration. With three others, two of them
        // registered, one remains and the reminder is cancelled; with only one registered, two
        // remain and it is kept.
        if (sameHour.Count - registered <= 1)
            PushManager.Instance.CancelPush("NewChampionshipsUnregistered", global::Map.Map.ComputePushHashValue(sameHour));
        // Cancel the shared reminder for this event and others in the same hour. Its ID consists of the IDs of these events.
        List<QuorEventProfile> others = sameHour.FindAll(static profile => !profile.IsRegistered && IsAnnounced(profile));
        // Filters the full list again instead of appending the event to the others, which keeps
        // the profiles in the order of GetAllEvents when the ID is computed.
        List<QuorEventProfile> reminded = career
            .GetAllEvents()
            .FindAll(profile => profile.UniqueID == own.UniqueID || others.Contains(profile));
        PushManager.Instance.CancelPush("NewChampionshipsUnregistered", global::Map.Map.ComputePushHashValue(reminded));
    }

    /// <summary>Returns whether notifications remind the player before the event starts. False for league competitions and daily events.</summary>
    internal static bool IsAnnounced(QuorEventProfile profile) =>
        MapElementCatalog.Current is { } catalog
        && catalog.ContainsEvent(profile.UniqueID)
        && catalog.FindMapElementEvent(profile.UniqueID)!.Type == MapElementType.EventPvP;

    /// <summary>
    /// Does nothing if the event has no icon. The entry is dropped even when the manager no longer
    /// exists.
    /// </summary>
    private static void StopWaiting(EventPvP eventPvP)
    {
        if (_registrationLoaders.Remove(eventPvP.UniqueID, out AsyncOperationWaiting? shown))
            AsyncOperationWaitingManager.TryGetInstance?.RemoveWaiter(shown);
    }
}
