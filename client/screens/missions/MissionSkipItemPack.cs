using Purchase;
using Store;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.Shop.UI;
using Zorvik.Missions;

namespace Zorvik.Kivo.Missions.UI;

/// <summary>Sells the way out of a mission of the day, on its card.</summary>
public sealed class MissionSkipItemPack : IShopPack
{
    private MissionItemUI? _card;
    private Listeners<Action<MissionItemUI, PurchaseResult>> _purchaseIntentEvent;
    private Listeners<Action<MissionItemUI, bool>> _purchaseCompleteEvent;

    public event Action<MissionItemUI, PurchaseResult> PurchaseIntentEvent { add => _purchaseIntentEvent.Add(value); remove => _purchaseIntentEvent.Remove(value); }

    /// <summary>The services have said whether it was paid for.</summary>
    public event Action<MissionItemUI, bool> PurchaseCompleteEvent { add => _purchaseCompleteEvent.Add(value); remove => _purchaseCompleteEvent.Remove(value); }

    public bool IsPurchaseOngoing { get; private set; }

    /// <summary>What the player wanted to be rid of when he asked. Its card may show another one by now.</summary>
    public IMission? SkippedMission { get; private set; }

    /// <summary>The card has room for a price only.</summary>
    protected override bool HasTitle => false;

    public void Init(IQuorStoreItem storeItem, MissionItemUI card)
    {
        _card = card;
        Init(storeItem);
    }

    /// <summary>Bound to the card's button: the player sees first what he gets.</summary>
    public void OnInfoButtonClicked()
    {
        if (IsPurchaseOngoing || StoreItem is null) return;
        SkippedMission = _card?.Mission;
        if (ShopPopup.TryGetInstance is { } popup) popup.Show(ShopContentType.MissionSkip, StoreItem, this);
        else OnBuyButtonClicked();
    }

    /// <summary>Nothing is paid for a mission that is done or gone by now.</summary>
    public override void OnBuyButtonClicked()
    {
        if (Context is not { } thing || IsPurchaseOngoing || (SkippedMission ?? _card?.Mission) is not { } mission || mission.IsFinished()
            || KivoMissionsManager.Instance?.IsCurrentDailyMission(mission) != true) return;
        (IsPurchaseOngoing, SkippedMission) = (true, mission);
        if (KivoPlayerProfile.Current is { } player) PendingSkip.Store(mission, player);
        ShopAnalytics.ReportPurchaseIntent(StoreItem);
        PurchaseHelper.SafePurchase(thing, OnResult, OnRewardsReceived, noPremiumConfirmation: true);
    }

    protected override void OnResult(PurchaseResult result)
    {
        base.OnResult(result);
        if (result == PurchaseResult.Success && _card is { } card) _purchaseIntentEvent.Alive?.Invoke(card, result);
    }

    protected override void OnRewardsReceived(bool success, List<RewardList>? rewards)
    {
        base.OnRewardsReceived(success, rewards);
        PendingSkip.Clear();
        IsPurchaseOngoing = false;
        if (_card is { } card) _purchaseCompleteEvent.Alive?.Invoke(card, success);
        SkippedMission = null;
    }

    protected override void OnDestroy()
    {
        (_card, SkippedMission, _purchaseIntentEvent, _purchaseCompleteEvent) = (null, null, default, default);
        base.OnDestroy();
    }
}

/// <summary>A skipped mission needs no more words than those that the window always has for it.</summary>
public sealed class MissionSkipPackContent : IShopPopupContent
{
    public override void Init(IQuorStoreItem item)
    {
    }
}
