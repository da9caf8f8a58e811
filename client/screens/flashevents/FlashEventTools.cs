using AutoLevel;
using Network;
using Purchase;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.Kivo.Player;
using Zorvik.UI;

/// <summary>Finds and starts daily events for the screens that show them, and sells further attempts and new events.</summary>
public static class FlashEventTools
{
    private const double SecondsPerTimeUnit = 60.0;

    private static FlashEventRarityColors? _colors;

    /// <summary>Events with a paid attempt that the services haven't confirmed yet. The next attempt is free.</summary>
    private static readonly HashSet<int> _paidAttempts = [];

    /// <summary>Events whose replacement was paid for but hasn't arrived yet. Requesting it again is free.</summary>
    private static readonly HashSet<int> _paidRerolls = [];

    static FlashEventTools() =>
        GameLoop.Ended += static () =>
        {
            _paidAttempts.Clear();
            _paidRerolls.Clear();
        };

    private static PurchaseDescription? Purchases => DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description;

    /// <summary>Returns the daily events in the player's profile.</summary>
    public static List<DailyEvent> GetCurrentFlashEvents()
    {
        var events = new List<DailyEvent>();
        if (MapElementCatalog.Current is not { } map || QuorPlayerProgressionHelper.GetProfile() is not { } player)
            return events;
        foreach (QuorEventProfile profile in player.MapProfile.GetAllEvents())
            if (map.ContainsEvent(profile.UniqueID) && map.FindEvent(profile.UniqueID) is DailyEvent daily)
                events.Add(daily);
        return events;
    }

    /// <summary>Returns the data of a daily event from the fixed list for new players. Returns null if the event isn't in that list.</summary>
    public static DailyEventProfile? FindProfileFromDailyEvent(DailyEvent daily) =>
        MapElementCatalog.Current?.DailyEventsConfiguration.FindFirstDailyEventFromUniqueId(daily.UniqueID);

    /// <summary>
    /// Returns whether the reward is for completing a daily event. Any event that isn't a championship counts as one, because the catalog doesn't
    /// contain past daily events.
    /// </summary>
    public static bool IsDailyPrize(RewardList prize) =>
        prize is RewardListEvent { DeliveryType: RewardDeliveryType.Complete, Event: var id }
        && MapElementCatalog.Current?.IsChampionshipSolo(id) != true;

    /// <summary>Returns the opening tag for the colour of the rarity.</summary>
    public static string GetRarityColor(DailyEventRarity rarity)
    {
        if (_colors == null)
            _colors = DatabaseManager.Instance.GetDataAsset<FlashEventRarityColors>();
        return $"<color=#{_colors!.GetRarityColorHex(rarity)}>";
    }

    /// <summary>Returns the remaining cooldown. Negative if the cooldown is over.</summary>
    public static TimeSpan ComputeFlashEventCooldown(DailyEvent flashEvent) => flashEvent.EndCoolDown - ZorvikTime.UtcNow;

    public static float ComputeFlashEventCooldownFloat(DailyEvent flashEvent) => (float)ComputeFlashEventCooldown(flashEvent).TotalSeconds;

    /// <summary>Returns the number of minutes, rounded up and at least 1.</summary>
    public static int ComputeTimeUnits(TimeSpan cooldown) => Math.Max(1, (int)Math.Ceiling(cooldown.TotalSeconds / SecondsPerTimeUnit));

    public static int ComputeTimeUnits(DailyEvent flashEvent) => ComputeTimeUnits(ComputeFlashEventCooldown(flashEvent));

    /// <summary>Returns the price of another attempt, or an empty text if further attempts aren't sold.</summary>
    public static string GetFormatedRetryPrice(DailyEvent flashEvent, TimeSpan remainingCooldown)
    {
        if (Purchases?.GetCustom<DailyEventRetryDescription>() is not { } retry)
            return "";
        return FormatHelper.FormatPrice(
            new QuorPurchaseContextDailyEvent(retry, flashEvent, ComputeTimeUnits(remainingCooldown)),
            FormatHelper.ConsumablesSeparator.LargeSpace,
            FormatHelper.ConsumablesFormatting.Default,
            setFreeTextifEmpty: false
        );
    }

    /// <summary>Returns whether the player can replace the daily events. The services limit how often they are sold per day.</summary>
    public static bool CanReroll(DailyEvent flashEvent) =>
        Purchases?.GetCustom<DailyEventRerollDescription>() is { } reroll
        && (IsRerollFree(flashEvent) || KivoPlayerProfile.Current?.ShopProfile.IsSoldOut(reroll.UniqueID) != true);

    /// <summary>Replaces the daily events by new ones. This is free if `flashEvent` has ended.</summary>
    /// <param name="confirmCallBack">Called when the purchase has succeeded.</param>
    /// <param name="availableEventsCallback">Called with whether the new events have arrived.</param>
    public static void Reroll(DailyEvent flashEvent, Action? confirmCallBack, Action<bool>? availableEventsCallback)
    {
        if (FindPlayer() is not var (player, service) || Purchases?.GetCustom<DailyEventRerollDescription>() is not { } reroll)
        {
            availableEventsCallback.Alive?.Invoke(false);
            return;
        }
        if (IsRerollFree(flashEvent))
        {
            Draw();
            return;
        }
        PurchaseHelper.SafePurchase(new QuorPurchaseContextDailyEvent(reroll, flashEvent, 1), OnPurchased);

        void OnPurchased(PurchaseResult result)
        {
            if (result == PurchaseResult.Success)
            {
                _paidRerolls.Add(flashEvent.UniqueID);
                _paidRerolls.UnionWith(MapElementCatalog.Current?.GetDailyEvents().Select(static each => each.UniqueID) ?? []);
                confirmCallBack.Alive?.Invoke();
            }
            else if (flashEvent.EndDate > ZorvikTime.UtcNow)
            {
                availableEventsCallback.Alive?.Invoke(false);
                return;
            }
            Draw();
        }

        void Draw() => service.PerformGetAvailableDailyEvents(player, success =>
            {
                if (success)
                    _paidRerolls.Clear();
                availableEventsCallback.Alive?.Invoke(success);
            });
    }

    /// <summary>Sells another attempt before the cooldown is over. Fails if the event has ended.</summary>
    /// <param name="retryCallback">Called with whether the player may start.</param>
    public static void Retry(DailyEvent flashEvent, Action<bool>? retryCallback)
    {
        if (
            FindPlayer() is not var (player, service)
            || flashEvent.EndDate <= ZorvikTime.UtcNow
            || Purchases?.GetCustom<DailyEventRetryDescription>() is not { } retry
        )
        {
            retryCallback.Alive?.Invoke(false);
            return;
        }
        if (_paidAttempts.Contains(flashEvent.UniqueID))
        {
            Begin();
            return;
        }
        PurchaseHelper.SafePurchase(new QuorPurchaseContextDailyEvent(retry, flashEvent, ComputeTimeUnits(flashEvent)), result =>
        {
            if (result != PurchaseResult.Success)
            {
                retryCallback.Alive?.Invoke(false);
                return;
            }
            _paidAttempts.Add(flashEvent.UniqueID);
            UIHeaderFinder.TryGetInstance?.Header?.RefreshWalletInstant();
            Begin();
        });

        void Begin() => service.PerformRetryDailyEvent(flashEvent, player, success =>
            {
                if (success)
                {
                    _paidAttempts.Remove(flashEvent.UniqueID);
                    CountAttempt(flashEvent);
                }
                else
                    Logger.LogError("FlashEvents", "Error while retrying flash event.");
                retryCallback.Alive?.Invoke(success);
            });
    }

    /// <summary>Starts a free attempt. The event must have no remaining cooldown.</summary>
    public static void FreeTry(DailyEventSolo flashEvent, Action<bool>? flashEventStartedCallback)
    {
        if (FindPlayer() is not var (player, service))
        {
            flashEventStartedCallback.Alive?.Invoke(false);
            return;
        }
        service.PerformStartDailyEvent(flashEvent, player, success =>
        {
            // The services may have used the payment for this attempt. If not, they offer the next one without a cooldown.
            if (success)
                _paidAttempts.Remove(flashEvent.UniqueID);
            flashEventStartedCallback.Alive?.Invoke(success);
        });
        CountAttempt(flashEvent);
    }

    /// <param name="completeTryCallback">Called with whether the result could be reported, and with the reward or null.</param>
    public static void CompleteTry(DailyEventSolo flashEvent, bool success, Action<bool, RewardList?>? completeTryCallback)
    {
        bool isWon = success && !(DailyEventDebugger.IsEnabled && DailyEventDebugger.Instance.DuelMode.DontEndDailyEvent);
        if (FindPlayer() is var (player, service))
        {
            service.PerformCompleteDailyEvent(flashEvent, isWon, player, (isSuccess, rewards) =>
                completeTryCallback.Alive?.Invoke(isSuccess, rewards)
            );
        }
        else
        {
            completeTryCallback.Alive?.Invoke(false, null);
        }
    }

    private static bool IsRerollFree(DailyEvent flashEvent) =>
        _paidRerolls.Contains(flashEvent.UniqueID) || flashEvent.EndDate <= ZorvikTime.UtcNow;

    /// <summary>Returns the player and the event service, or null if one of them isn't available.</summary>
    private static (QuorPlayerProfile Player, QuorEventService Service)? FindPlayer() =>
        QuorPlayerProgressionHelper.GetProfile() is { } player && QuorEventService.Current is { } service ? (player, service) : null;

    private static void CountAttempt(DailyEvent flashEvent) => AIAutoLevelManager.TryGetInstance?.AddDailyEventRetry(flashEvent.UniqueID);
}
