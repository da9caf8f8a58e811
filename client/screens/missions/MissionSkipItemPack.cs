using Purchase;
using Zorvik.Missions;

namespace Zorvik.Kivo.Missions.UI;

/// <summary>Sells the way out of a mission of the day, on its card.</summary>
public sealed class MissionSkipItemPack : Component
{
    [Authored(Optional = true)] internal Label? _priceText;

    private MissionItemUI? _card;
    private ItemDescription? _storeItem;
    private Listeners<Action<MissionItemUI, PurchaseResult>> _purchaseIntentEvent;
    private Listeners<Action<MissionItemUI, bool>> _purchaseCompleteEvent;

    public event Action<MissionItemUI, PurchaseResult> PurchaseIntentEvent { add => _purchaseIntentEvent.Add(value); remove => _purchaseIntentEvent.Remove(value); }

    /// <summary>The services have said whether it was paid for.</summary>
    public event Action<MissionItemUI, bool> PurchaseCompleteEvent { add => _purchaseCompleteEvent.Add(value); remove => _purchaseCompleteEvent.Remove(value); }

    public bool IsPurchaseOngoing { get; private set; }

    /// <summary>What the player wanted to be rid of when he paid. Its card may show another one by now.</summary>
    public IMission? SkippedMission { get; private set; }

    public void Init(ItemDescription storeItem, MissionItemUI card)
    {
        (_storeItem, _card) = (storeItem, card);
        if (_priceText == null) return;
        (Consumable currency, float price) = new QuorPurchaseContext(storeItem).GetPrices(disregardPurchaseHistory: true).FirstOrDefault();
        _priceText!.Text = FormatHelper.FormatPrice(currency, price, setFreeTextifEmpty: true);
    }

    /// <summary>Bound to the button.</summary>
    public void OnBuyButtonClicked()
    {
        if (_storeItem is not { } item || IsPurchaseOngoing) return;
        (IsPurchaseOngoing, SkippedMission) = (true, _card?.Mission);
        PurchaseHelper.SafePurchase(new QuorPurchaseContext(item), OnResult, OnRewardsReceived, noPremiumConfirmation: true);
    }

    protected override void OnDestroy()
    {
        (_card, _purchaseIntentEvent, _purchaseCompleteEvent) = (null, default, default);
        base.OnDestroy();
    }

    private void OnResult(PurchaseResult result)
    {
        if (result == PurchaseResult.Success && _card is { } card) _purchaseIntentEvent.Alive?.Invoke(card, result);
    }

    private void OnRewardsReceived(bool success, List<RewardList>? rewards)
    {
        IsPurchaseOngoing = false;
        if (_card is { } card) _purchaseCompleteEvent.Alive?.Invoke(card, success);
    }
}
