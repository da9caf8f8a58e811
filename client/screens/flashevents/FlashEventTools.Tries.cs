using AutoLevel;
using Network;
using Purchase;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.UI;

// How daily events are entered, and what it costs to do so again. Who can't get it isn't asked to pay.
public static partial class FlashEventTools
{
    private const double SecondsPerTimeUnit = 60.0;

    /// <summary>Tries that were paid for, and of which the services haven't heard yet: the next attempt costs nothing.</summary>
    private static readonly HashSet<int> _paidTries = [];

    /// <summary>Events in whose place others were paid for that haven't come yet.</summary>
    private static readonly HashSet<int> _paidDraws = [];

    static FlashEventTools() => GameLoop.Ended += static () =>
    {
        _paidTries.Clear();
        _paidDraws.Clear();
    };

    private static PurchaseDescription? Purchases => DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description;

    /// <summary>Below zero when it is over.</summary>
    public static TimeSpan ComputeFlashEventCooldown(DailyEvent flashEvent) => flashEvent.EndCoolDown - ZorvikTime.UtcNow;
    public static float ComputeFlashEventCooldownFloat(DailyEvent flashEvent) => (float)ComputeFlashEventCooldown(flashEvent).TotalSeconds;

    /// <summary>Begun minutes count, and at least one does.</summary>
    public static int ComputeTimeUnits(TimeSpan cooldown) => Math.Max(1, (int)Math.Ceiling(cooldown.TotalSeconds / SecondsPerTimeUnit));
    public static int ComputeTimeUnits(DailyEvent flashEvent) => ComputeTimeUnits(ComputeFlashEventCooldown(flashEvent));

    /// <summary>Empty where nobody sells another try.</summary>
    public static string GetFormatedRetryPrice(DailyEvent flashEvent, TimeSpan remainingCooldown) => Purchases?.GetCustom<DailyEventRetryDescription>() is { } retry
        ? FormatHelper.FormatPrice(new QuorPurchaseContextDailyEvent(retry, flashEvent, ComputeTimeUnits(remainingCooldown)), FormatHelper.ConsumablesSeparator.LargeSpace,
            FormatHelper.ConsumablesFormatting.Default, setFreeTextifEmpty: false) : "";

    /// <summary>Other events in place of today's. Those of a new day cost nothing.</summary>
    /// <param name="confirmCallBack">They are paid for.</param>
    /// <param name="availableEventsCallback">They are there, or won't come.</param>
    public static void Reroll(DailyEvent flashEvent, Action? confirmCallBack, Action<bool>? availableEventsCallback)
    {
        if (FindPlayer() is not var (player, service) || Purchases?.GetCustom<DailyEventRerollDescription>() is not { } reroll)
        {
            availableEventsCallback.Alive?.Invoke(false);
            return;
        }
        if (_paidDraws.Contains(flashEvent.UniqueID) || flashEvent.EndDate <= ZorvikTime.UtcNow)
        {
            Draw();
            return;
        }
        PurchaseHelper.SafePurchase(new QuorPurchaseContextDailyEvent(reroll, flashEvent, 1), result =>
        {
            if (result != PurchaseResult.Success)
            {
                availableEventsCallback.Alive?.Invoke(false);
                return;
            }
            _paidDraws.Add(flashEvent.UniqueID);
            _paidDraws.UnionWith(MapElementCatalog.Current?.GetDailyEvents().Select(static each => each.UniqueID) ?? []);
            confirmCallBack.Alive?.Invoke();
            Draw();
        });

        void Draw() => service.PerformGetAvailableDailyEvents(player, success =>
        {
            if (success) _paidDraws.Clear();
            availableEventsCallback.Alive?.Invoke(success);
        });
    }

    /// <summary>The player needn't wait. Nobody pays for an event that is over.</summary>
    /// <param name="retryCallback">Whether he may drive.</param>
    public static void Retry(DailyEvent flashEvent, Action<bool>? retryCallback)
    {
        if (FindPlayer() is not var (player, service) || flashEvent.EndDate <= ZorvikTime.UtcNow || Purchases?.GetCustom<DailyEventRetryDescription>() is not { } retry)
        {
            retryCallback.Alive?.Invoke(false);
            return;
        }
        if (_paidTries.Contains(flashEvent.UniqueID))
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
            _paidTries.Add(flashEvent.UniqueID);
            UIHeaderFinder.TryGetInstance?.Header?.RefreshWalletInstant();
            Begin();
        });

        void Begin() => service.PerformRetryDailyEvent(flashEvent, player, success =>
        {
            if (success)
            {
                _paidTries.Remove(flashEvent.UniqueID);
                CountTry(flashEvent);
            }
            else Logger.LogError("FlashEvents", "Error while retrying flash event.");
            retryCallback.Alive?.Invoke(success);
        });
    }

    /// <summary>The first one costs nothing.</summary>
    public static void FreeTry(DailyEventSolo flashEvent, Action<bool>? flashEventStartedCallback)
    {
        if (FindPlayer() is not var (player, service))
        {
            flashEventStartedCallback.Alive?.Invoke(false);
            return;
        }
        service.PerformStartDailyEvent(flashEvent, player, success => flashEventStartedCallback.Alive?.Invoke(success));
        CountTry(flashEvent);
    }

    /// <param name="completeTryCallback">With what it has brought.</param>
    public static void CompleteTry(DailyEventSolo flashEvent, bool success, Action<bool, RewardList?>? completeTryCallback)
    {
        bool isWon = success && !(DailyEventDebugger.IsEnabled && DailyEventDebugger.Instance.DuelMode.DontEndDailyEvent);
        if (FindPlayer() is var (player, service)) service.PerformCompleteDailyEvent(flashEvent, isWon, player, (told, rewards) => completeTryCallback.Alive?.Invoke(told, rewards));
        else completeTryCallback.Alive?.Invoke(false, null);
    }

    /// <summary>Progress in one of a new player's first events.</summary>
    public static DailyEventProfile? FindProfileFromDailyEvent(DailyEvent daily) => MapElementCatalog.Current?.DailyEventsConfiguration.FindFirstDailyEventFromUniqueId(daily.UniqueID);

    /// <summary>None for who has no career on the map, or where nobody runs its events.</summary>
    private static (QuorPlayerProfile Player, QuorEventService Service)? FindPlayer() =>
        QuorPlayerProgressionHelper.GetProfile() is { } player && QuorEventService.Current is { } service ? (player, service) : null;

    private static void CountTry(DailyEvent flashEvent) => AIAutoLevelManager.TryGetInstance?.AddDailyEventRetry(flashEvent.UniqueID);
}
