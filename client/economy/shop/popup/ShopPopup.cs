using Purchase;
using Store;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Missions;
using Zorvik.Kivo.PendingReward;
using Zorvik.Kivo.Shop.UI.Tile;
using Zorvik.Kivo.UI;
using Zorvik.Localization;
using Zorvik.Missions;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>Shows one offer in detail, or several offers side by side. The caller handles the purchase.</summary>
public sealed class ShopPopup : Singleton<ShopPopup>, IBackButtonUser
{
    /// <summary>Contains everything that is displayed.</summary>
    [Authored]
    internal PopupWidget _window = null!;

    [Authored]
    internal Label _title = null!;

    /// <summary>Puts the price into a sentence. Disabled while the label shows only the price.</summary>
    [Authored]
    internal LocalizedRichText? _price;

    /// <summary>Contents by kind of offer; null for kinds that are never displayed.</summary>
    [Authored(isOptional: true)]
    internal IShopPopupContent?[] _contents = [];

    [Authored]
    internal SceneObject _buyButtonObject = null!;

    [Authored]
    internal SceneObject? _freeButtonObject;

    [Authored]
    internal SceneObject? _noThanksButton;

    [Authored]
    internal LocalizedString _stickerPurchaseTitle = new();

    [Authored]
    internal LocalizedString _liveryPurchaseTitle = new();

    [Authored]
    internal LocalizedString _missionSkipPurchaseTitle = new();

    [Authored]
    internal LocalizedString _helmetPurchaseTitle = new();

    // Layers for one offer, and for several side by side.
    [Authored]
    internal SceneObject? _singlePackLayer;

    [Authored]
    internal SceneObject? _sectionLayer;

    /// <summary>The date of the displayed price, in UTC.</summary>
    private DateTime _shownDate;
    private Action? _buttonClickTrigger;
    private Listeners<Action> _onHideEvent;

    public event Action OnHideEvent
    {
        add => _onHideEvent.Add(value);
        remove => _onHideEvent.Remove(value);
    }

    public Label Title => _title;
    public LocalizedRichText? Price => _price;
    public LocalizedString MissionSkipPurchaseTitle => _missionSkipPurchaseTitle;
    public IQuorStoreItem? StoreItem { get; private set; }

    /// <summary>Whether the popup still shows yesterday's price. Several offers side by side have their own buttons, and replace their prices.</summary>
    private bool IsPriceOutdated => _buyButtonObject.ActiveInHierarchy && _shownDate != ShopHelpers.UtcNow.Date;

    /// <param name="seasonPass">Whether the item is free, because it is a gift of a pass that the player owns.</param>
    /// <param name="eventUId">-1 for items without an event.</param>
    public void Show(ShopContentType content, IQuorStoreItem? item, Action? callback, bool seasonPass = false, int eventUId = -1)
    {
        Logger.Log(nameof(ShopPopup), $"Open the shop popup / content type : {content} / item : {item?.Id ?? "null"}");
        _buttonClickTrigger = callback;
        Init(item);
        if (item is null)
            return;
        // Use a general title, because the view names the driver.
        if (content == ShopContentType.HelmetPack)
            _title.Text = _helmetPurchaseTitle.Text;
        // A gift has no price.
        if (seasonPass)
            WritePrice("");
        bool isSection = content is ShopContentType.TeamPack or ShopContentType.NewSeasonOffer;
        SetActive(_sectionLayer, isSection);
        SetActive(_singlePackLayer, !isSection);
        IShopPopupContent? shown = GetPopup(content);
        foreach (IShopPopupContent? view in _contents)
            if (view != null)
                view.SceneObject.SetActive(ReferenceEquals(view, shown));
        // A view resets the buttons when it is hidden, so set them afterwards.
        _buyButtonObject.SetActive(!seasonPass);
        SetActive(_freeButtonObject, seasonPass);
        SetActive(_noThanksButton, content == ShopContentType.SeasonPass);
        if (shown == null)
            Logger.LogError(nameof(ShopPopup), $"There is no view for {content}");
        else if (seasonPass)
            shown.InitForSeasonPass(item);
        else
            shown.Init(item, eventUId);
        _window.Show();
    }

    public void Show(ShopContentType content, IQuorStoreItem? item, IShopPack pack) => Show(content, item, pack.OnBuyButtonClicked);

    public void Show(ShopContentType content, IQuorStoreItem? item, IShopTile tile) => Show(content, item, tile.OnBuyButtonClicked);

    public void ShowForSeasonPass(ShopContentType content, IQuorStoreItem? item, Action? callback) =>
        Show(content, item, callback, seasonPass: true);

    public void Hide() => _window.Hide();

    public void WritePrice(string price)
    {
        if (_price == null)
            return;
        _price.Enabled = false;
        _price.GetLabel()!.Text = price;
    }

    /// <summary>Returns the content for a kind of offer; null if there is none.</summary>
    public IShopPopupContent? GetPopup(ShopContentType content) => _contents.ElementAtOrDefault((int)content);

    /// <summary>Replaces all listeners of `OnHideEvent` by one.</summary>
    public void overrideShopHideEvent(Action callBack)
    {
        _onHideEvent = default;
        _onHideEvent.Add(callBack);
    }

    // Bound to the buttons.

    public void OnButtonClicked()
    {
        Action? agreed = _buttonClickTrigger;
        _buttonClickTrigger = null;
        // Close first, so that a dialog that follows is on top.
        Hide();
        agreed.Alive?.Invoke();
    }

    public void OnFreeButtonClicked() => OnButtonClicked();

    /// <summary>Closes the popup. The screen below stays open.</summary>
    public void OnBackButtonClicked() => Hide();

    protected override void Initialize()
    {
        _window.ShowPopupEvent += OnShown;
        _window.HidePopupEvent += OnHidden;
        PendingRewardHelper.Shop = new PassGifts(this);
    }

    /// <summary>Closes the popup if the object that opened it was destroyed, and at midnight, when prices change.</summary>
    protected override void OnFrame()
    {
        bool isOpenerDestroyed = _buttonClickTrigger is not null && _buttonClickTrigger.Alive is null;
        if (!isOpenerDestroyed && !IsPriceOutdated)
            return;
        _buttonClickTrigger = null;
        if (_window.IsOpen)
            Hide();
    }

    protected override void OnDestroy()
    {
        PendingRewardHelper.Shop = null;
        _contents = [];
        _buttonClickTrigger = null;
        _onHideEvent = default;
        StoreItem = null;
        base.OnDestroy();
    }

    private static void SetActive(SceneObject? part, bool isShown)
    {
        if (part != null)
            part.SetActive(isShown);
    }

    private void OnShown()
    {
        BackButton.TryGetInstance?.UnregisterUser(this);
        BackButton.TryGetInstance?.RegisterUser(this);
    }

    private void OnHidden()
    {
        BackButton.TryGetInstance?.UnregisterUser(this);
        // Ignore clicks briefly: the buttons below the popup buy without a confirmation.
        ModalWindowQueue.Instance.IgnoreClicksBriefly();
        _onHideEvent.Alive?.Invoke();
    }

    private void Init(IQuorStoreItem? item)
    {
        StoreItem = item;
        _shownDate = ShopHelpers.UtcNow.Date;
        if (item is null)
        {
            Logger.LogError(nameof(ShopPopup), "Failed to open the shop popup: target store item is null");
            Hide();
            return;
        }
        _title.Text = FindTitle(item);
        WritePrice(ShopHelpers.FormatPrice(item));
    }

    private string FindTitle(IQuorStoreItem item)
    {
        if (item.InGamePurchaseType == PurchaseType.Livery)
            return _liveryPurchaseTitle.Text;
        if (item.InGamePurchaseType == PurchaseType.KivoSticker)
            return _stickerPurchaseTitle.Text;
        if (
            item.InGamePurchaseType == PurchaseType.Consumable
            && item.Id == (IMissionsManager.TryGetInstance as KivoMissionsManager)?.DailyMissionSkipItemId
        )
            return _missionSkipPurchaseTitle.Text;
        if (
            item.StoreType != QuorStoreType.InGame
            && ShopHelpers.GetModelDescriptionFromStoreItem(item) is { } model
            && DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>()?.GetCurrentSeasonTeamByModelDescUID(model.UniqueID) is { } team
        )
            return team.Name;
        return ShopHelpers.FindTitle(item);
    }
}
