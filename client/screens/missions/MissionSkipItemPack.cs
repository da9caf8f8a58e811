using Purchase;
using Store;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.Shop.UI;
using Zorvik.Missions;

namespace Zorvik.Kivo.Missions.UI;

/// <summary>Lets the player pay to skip a daily mission. Part of the mission's card.</summary>
public sealed class MissionSkipItemPack : IShopPack
{
    private MissionItemUI? _card;
    private Listeners<Action<MissionItemUI, PurchaseResult>> _purchaseIntentEvent;
    private Listeners<Action<MissionItemUI, bool>> _purchaseCompleteEvent;

    public event Action<MissionItemUI, PurchaseResult> PurchaseIntentEvent
    {
        add => _purchaseIntentEvent.Add(value);
        remove => _purchaseIntentEvent.Remove(value);
    }

    /// <summary>Raised when the services have confirmed or refused the purchase.</summary>
    public event Action<MissionItemUI, bool> PurchaseCompleteEvent
    {
        add => _purchaseCompleteEvent.Add(value);
        remove => _purchaseCompleteEvent.Remove(value);
    }

    public bool IsPurchaseOngoing { get; private set; }

    /// <summary>The mission that the player wants to skip. The card may show another mission by now.</summary>
    public IMission? SkippedMission { get; private set; }

    /// <summary>Whether to show a title. False, because the card only has space for the price.</summary>
    protected override bool HasTitle => false;

    public void Init(IQuorStoreItem storeItem, MissionItemUI card)
    {
        _card = card;
        Init(storeItem);
    }

    /// <summary>Bound to the card's button. Shows details before the purchase.</summary>
    public void OnInfoButtonClicked()
    {
        if (IsPurchaseOngoing || StoreItem is null)
            return;
        SkippedMission = _card?.Mission;
        if (ShopPopup.TryGetInstance is { } popup)
            popup.Show(ShopContentType.MissionSkip, StoreItem, this);
        else
            OnBuyButtonClicked();
    }

    /// <summary>Pays for skipping the mission. Does nothing if the mission has been completed or replaced in the meantime.</summary>
    public override void OnBuyButtonClicked()
    {
        if (
            Context is not { } thing
            || IsPurchaseOngoing
            || (SkippedMission ?? _card?.Mission) is not { } mission
            || mission.IsFinished()
            || KivoMissionsManager.Instance?.IsCurrentDailyMission(mission) != true
        )
            return;
        IsPurchaseOngoing = true;
        SkippedMission = mission;
        if (KivoPlayerProfile.Current is { } player)
            PendingSkip.Store(mission, player);
        ShopAnalytics.ReportPurchaseIntent(StoreItem);
        PurchaseHelper.SafePurchase(thing, OnResult, OnRewardsReceived, noPremiumConfirmation: true);
    }

    protected override void OnResult(PurchaseResult result)
    {
        base.OnResult(result);
        if (result == PurchaseResult.Success && _card is { } card)
            _purchaseIntentEvent.Alive?.Invoke(card, result);
    }

    protected override void OnRewardsReceived(bool success, List<RewardList>? rewards)
    {
        base.OnRewardsReceived(success, rewards);
        PendingSkip.Clear();
        IsPurchaseOngoing = false;
        if (_card is { } card)
            _purchaseCompleteEvent.Alive?.Invoke(card, success);
        SkippedMission = null;
    }

    protected override void OnDestroy()
    {
        _card = null;
        SkippedMission = null;
        _purchaseIntentEvent = default;
        _purchaseCompleteEvent = default;
        base.OnDestroy();
    }
}

/// <summary>Content of the shop popup for skipping a mission. Its text is always the same.</summary>
public sealed class MissionSkipPackContent : IShopPopupContent
{
    public override void Init(IQuorStoreItem item) { }
}
