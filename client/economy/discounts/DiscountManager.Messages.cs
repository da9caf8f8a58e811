using Analytics;
using Purchase;
using Zorvik.GameManagement;

// Shows new discounts in fullscreen messages. A message can contain several discounts.
public sealed partial class DiscountManager
{
    /// <summary>Game modes without advertising.</summary>
    [Authored]
    internal GameManager.DunvikGameModes[] _blacklistedGameModes = [];

    /// <summary>The discounts that haven't been shown yet. The last one is shown first.</summary>
    private readonly List<DiscountContainer> _pendingDiscounts = [];

    private PromotionalPackMessage? _message;
    private bool _isMessagePending;
    private bool _isPurchaseOngoing;
    private Listeners<Action> _onFullscreenMessageClosed;

    public event Action OnFullscreenMessageClosed
    {
        add => _onFullscreenMessageClosed.Add(value);
        remove => _onFullscreenMessageClosed.Remove(value);
    }

    public bool OngoingFullscreenMessage => _message is not null;

    /// <summary>Whether new discounts may be displayed. Becomes true again when a game mode with advertising starts.</summary>
    public bool WillDisplayDiscount { get; set; } = true;

    public void OnGameModeStarted(IGameMode mode)
    {
        if (_blacklistedGameModes.Contains(GameManager.Instance.CurrentGameModeType))
            return;
        RetrieveCurrentDiscounts();
        _isMessagePending = true;
        WillDisplayDiscount = true;
    }

    public void ShowDiscount()
    {
        _isMessagePending = false;
        if (!WillDisplayDiscount || OngoingFullscreenMessage)
            return;
        _pendingDiscounts.RemoveAll(discount => !_activeDiscounts.Contains(discount));
        if (_pendingDiscounts is not [.., var latest])
            return;
        // Discounts outside the cash shop are sold in the message itself. Such a message only has room for one discount.
        List<DiscountContainer> discounts = IsInCashShop(latest) ? _pendingDiscounts.FindAll(IsInCashShop) : [latest];
        _pendingDiscounts.RemoveAll(discounts.Contains);
        DisplayFullscreenDiscountMessage(discounts);
        discounts.ForEach(SendDiscountDisplayedAnalytics);
    }

    /// <summary>
    /// Shows a fullscreen message for the discount as soon as no other window covers the screen. If another discount message is already open, this
    /// discount isn't shown until a further discount is announced or a game mode starts.
    /// </summary>
    public void Announce(DiscountContainer discount)
    {
        _pendingDiscounts.Add(discount);
        _isMessagePending = true;
        _onNewDiscountAppeared.Alive?.Invoke(discount);
    }

    public void DisplayFullscreenDiscountMessage(List<DiscountContainer> discounts)
    {
        if (FullscreenMessageManager.TryGetInstance is not { } messages)
            return;
        _message = new PromotionalPackMessage(
            discounts.Count > 1
                ? FullscreenMessageManager.MessageType.PromotionalMultiplePacks
                : FullscreenMessageManager.MessageType.PromotionalSinglePack,
            discounts
        );
        messages.DisplayMessage(_message, OnMessageClosed);
    }

    private static bool IsInCashShop(DiscountContainer discount) =>
        CashShopManager.GetDescriptionFromDiscountContainer(discount) is not null;

    /// <summary>Keeps the message open until the purchase is complete, even if the discount ends. Returns the callback for the purchase.</summary>
    public Action<PurchaseResult> FollowPurchase(Action<PurchaseResult> callback)
    {
        _isPurchaseOngoing = true;
        return result =>
        {
            _isPurchaseOngoing = false;
            callback.Alive?.Invoke(result);
        };
    }

    public static void SendDiscountDisplayedAnalytics(DiscountContainer discount)
    {
        if (PurchaseAnalyticsHelper.TryGetShopService() is not { } service)
            return;
        service.DiscountDisplayed(IPlayerProfileGameContext.GetAnalyticsPlayerData(), CreateAnalyticsParameters(discount));
    }

    internal static AnalyticsDiscountDisplayedParameters CreateAnalyticsParameters(DiscountContainer discount)
    {
        var record = new AnalyticsDiscountDisplayedParameters
        {
            DiscountDuration = (float)(discount.EndDate - ZorvikTime.UtcNow).TotalSeconds,
        };
        if (discount.Type == DiscountType.InAppPurchase)
            FillInAppPurchaseParameters(discount, record);
        else
            FillInGameParameters(discount, record);
        return record;
    }

    private static void FillInAppPurchaseParameters(DiscountContainer discount, AnalyticsDiscountDisplayedParameters record)
    {
        record.IAPtier = discount.PackID;
        if (Purchases?.GetBundle(discount.ExtraPackID) is { } extra)
        {
            record.DiscountedItemName = extra.Name;
            record.DiscountedItemId = extra.UniqueID;
        }
        if (Purchases?.GetStore(discount.PackID) is { } offer)
        {
            record.RealCurrency = "USD";
            record.RealAmountUsd = offer.Price;
        }
    }

    private static void FillInGameParameters(DiscountContainer discount, AnalyticsDiscountDisplayedParameters record)
    {
        if (Purchases?.GetBundle(discount.PackID) is not { } bundle)
            return;
        record.DiscountedItemName = bundle.Name;
        record.DiscountedItemId = bundle.UniqueID;
        Dictionary<Consumable, float> prices = bundle._GetPrices(PurchaseArea.World) ?? [];
        if (prices.TryGetValue(Consumable.KivoTicket, out float tickets))
        {
            record.VirtualCurrency = "Gold";
            record.VirtualAmount = (int)tickets;
        }
        else if (prices.TryGetValue(Consumable.ResourcePoint, out float points))
        {
            record.VirtualCurrency = "Dollar";
            record.VirtualAmount = (int)points;
        }
        else
        {
            record.VirtualCurrency = "Error";
            record.VirtualAmount = 0f;
        }
    }

    private void OnMessageClosed()
    {
        _message = null;
        _onFullscreenMessageClosed.Alive?.Invoke();
    }

    private void OnDisconnection() => CloseMessage();

    /// <summary>Closes the message, unless another one is shown.</summary>
    private void CloseMessage()
    {
        if (
            _message is { } message
            && FullscreenMessageManager.TryGetInstance is { } messages
            && ReferenceEquals(messages.CurrentMessage, message)
        )
            messages.CloseMessage();
    }
}
