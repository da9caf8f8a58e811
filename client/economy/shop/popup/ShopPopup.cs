using Store;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Shop.UI.Tile;
using Zorvik.Localization;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>Shows one offer of the shop, and what is in it. Whoever opens it says what happens when the player agrees: the popup sells nothing.</summary>
public sealed class ShopPopup : Singleton<ShopPopup>
{
    private const string TextPrefix = "CASHSHOP_";

    [Authored] internal Label _title = null!, _price = null!;

    /// <summary>By kind of offer. Kinds that nobody shows have none.</summary>
    [Authored(Optional = true)] internal IShopPopupContent?[] _contents = [];
    [Authored] internal SceneObject _buyButtonObject = null!, _freeButtonObject = null!, _noThanksButton = null!;

    /// <summary>The window, which takes the keys.</summary>
    [Authored] internal PopupWidget _window = null!;

    private IQuorStoreItem? _storeItem;
    private Action? _buttonClickTrigger;
    private Listeners<Action> _onHideEvent;

    public event Action OnHideEvent { add => _onHideEvent.Add(value); remove => _onHideEvent.Remove(value); }

    public Label Title => _title;
    public Label Price => _price;

    public IShopPopupContent? GetPopup(ShopContentType content) => _contents.ElementAtOrDefault((int)content);

    public void Show(ShopContentType content, IQuorStoreItem? item, IShopPack pack) => Show(content, item, pack.OnBuyButtonClicked);
    public void Show(ShopContentType content, IQuorStoreItem? item, IShopTile tile) => Show(content, item, tile.OnBuyButtonClicked);
    public void ShowForSeasonPass(ShopContentType content, IQuorStoreItem? item, Action? callback) => Show(content, item, callback, seasonPass: true);

    /// <param name="callback">The player agrees.</param>
    /// <param name="seasonPass">It is a gift of a season's pass.</param>
    /// <param name="eventUId">Of the season that the offer is for.</param>
    public void Show(ShopContentType content, IQuorStoreItem? item, Action? callback, bool seasonPass = false, int eventUId = -1)
    {
        Logger.Log(GetType().Name, $"Open the shop popup / content type : {content} / item : {item?.Id ?? "null"}");
        _buttonClickTrigger = callback;
        if (item is null)
        {
            Logger.LogError(GetType().Name, "Failed to open the shop popup: target store item is null");
            Hide();
            return;
        }
        _storeItem = item;
        InitTitle();
        InitPrice();
        _buyButtonObject.SetActive(!seasonPass);
        _freeButtonObject.SetActive(seasonPass);
        _noThanksButton.SetActive(content == ShopContentType.SeasonPass);
        _window.Show();
        for (int i = 0; i < _contents.Length; i++)
            if (_contents[i] is { } other) other.SceneObject.SetActive(i == (int)content);
        if (GetPopup(content) is not { } shown) return;
        if (seasonPass) shown.InitForSeasonPass(item);
        else shown.Init(item, eventUId);
    }

    // Bound to the buttons.

    public void OnButtonClicked()
    {
        Action? agreed = _buttonClickTrigger;
        _buttonClickTrigger = null;
        Hide();
        agreed.Alive?.Invoke();
    }

    public void OnFreeButtonClicked() => OnButtonClicked();

    public void Hide()
    {
        _window.Hide();
        _onHideEvent.Alive?.Invoke();
    }

    protected override void OnDestroy()
    {
        (_storeItem, _buttonClickTrigger, _onHideEvent) = (null, null, default);
        base.OnDestroy();
    }

    private void InitTitle()
    {
        string text = _storeItem!.StoreType == QuorStoreType.InGame ? LocalizationTools.GetText(TextPrefix + _storeItem.LocalizedTitle.Split('_')[0]) : "";
        _title.Text = text.Length > 0 ? text : _storeItem.LocalizedTitle;
    }

    private void InitPrice() => _price.Text = _storeItem!.StoreType == QuorStoreType.InGame
        ? FormatHelper.FormatPrice(_storeItem, FormatHelper.ConsumablesSeparator.LargeSpace, FormatHelper.ConsumablesFormatting.Default, setFreeTextifEmpty: true)
        : FormatHelper.FormatISOPrice(_storeItem.PriceInLocalCurrency, _storeItem.IsoCurrencySymbol, setFreeTextifEmpty: true);
}
