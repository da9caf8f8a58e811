using System.Globalization;
using DeduzazovudIrad;
using Purchase;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Kivo.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI.Tile;

/// <summary>A daily part. Each further copy costs more, until none are left.</summary>
public sealed class DailyPartTile : IShopTile
{
    private const int None = -1;

    private static Listeners<Action> _refreshPerformancePartsTabEvent;

    [Authored]
    internal LocalizedRichText _partRarity = null!;

    [Authored]
    internal Label _partCount = null!;

    [Authored]
    internal RnDPartOverview _performancePartUI = null!;

    [Authored]
    internal SceneObject _lockGo = null!;

    private PriceGrid? _priceArray;
    private PerformancePartDescription? _part;
    private int _partIndex = None;
    private int _slotPosition = None;
    private int _partOwnedCounter = None;

    static DailyPartTile() => GameLoop.Ended += static () => _refreshPerformancePartsTabEvent = default;

    /// <summary>Raised when the shown parts may be those of the previous day.</summary>
    public static event Action RefreshPerformancePartsTabEvent
    {
        add => _refreshPerformancePartsTabEvent.Add(value);
        remove => _refreshPerformancePartsTabEvent.Remove(value);
    }

    public override TileType TileType => TileType.DailyPart;
    public override ShopContentType ShopPopupContent => ShopContentType.DailyPartsPack;

    private int Left => (_priceArray?.Count ?? 0) - _partIndex;

    /// <summary>Shows a daily part. Returns false if the game doesn't have the part.</summary>
    /// <param name="position">Index among the daily parts.</param>
    public bool InitialiseTile(ShopDailySlot? shopDailySlot, int position)
    {
        StartLoading();
        if (
            shopDailySlot is not { } slot
            || !int.TryParse(slot.ItemId, CultureInfo.InvariantCulture, out int uid)
            || RnDHelpers.FindPartDesc(uid) is not { } part
        )
        {
            Logger.LogError(GetType().Name, $"Failed to retrieve PerformancePartDescription for part id : {shopDailySlot?.ItemId}");
            return false;
        }
        _slotPosition = position;
        _partIndex = slot.Index;
        _part = part;
        ShowPart(part);
        if (Palette is { } colors)
            _partRarity.GetLabel()!.Color = colors.GetRarityColor(part.Rarity);
        RnDGeneralSettings? settings = RnDHelpers.Catalog?.Description?.GeneralSettings;
        _priceArray = part.Rarity switch
        {
            PartRarity.Regular => settings?.DailyPartRegularPrices,
            PartRarity.Rare => settings?.DailyPartRarePrices,
            PartRarity.Epic => settings?.DailyPartEpicPrices,
            PartRarity.Legendary => settings?.DailyPartLegendaryPrices,
            _ => null,
        };
        RefreshPartCounterAndPricing();
        StopLoading();
        return true;
    }

    public void RefreshPartCounterAndPricing()
    {
        if (_priceArray is not { Count: > 0 } prices)
        {
            Lock(true);
            Logger.Log(GetType().Name, "Failed to retrieve daily part prices");
            return;
        }
        _partCount.Text = string.Create(CultureInfo.InvariantCulture, $"{Math.Max(0, Left)}/{prices.Count}");
        SetupPricing(
            FormatHelper.FormatPrice(
                Consumable.KivoTicket,
                prices.Prices[Math.Min(_partIndex, prices.Count - 1)],
                setFreeTextifEmpty: true
            ),
            ""
        );
        Lock(Left <= 0);
        Footer?.SetInteractable(Left > 0);
    }

    public void Lock(bool lockSlot) => _lockGo.SetActive(lockSlot);

    /// <summary>Shows the details with the price of the next copy.</summary>
    public override void OnInfoButtonClicked()
    {
        if (_part is not { } part || _priceArray is not { Count: > 0 } prices || ShopPopup.TryGetInstance is not { } popup)
            return;
        base.OnInfoButtonClicked();
        if (popup.GetPopup(ShopPopupContent) is ShopPopupDailyPackContent content)
        {
            content.SetPartPreview(part.UniqueID);
            content.SetRemainingParts(Math.Max(0, Left), prices.Count);
        }
        popup.WritePrice(
            FormatHelper.FormatPrice(Consumable.KivoTicket, prices.Prices[Math.Min(_partIndex, prices.Count - 1)], setFreeTextifEmpty: true)
        );
    }

    /// <summary>Buys a copy of the part. The next price depends on how many copies were bought today.</summary>
    public override void OnBuyButtonClicked()
    {
        if (Left <= 0 || KivoPlayerProfile.Current is not { } player)
            return;
        // The new day's parts may be known before this tile is replaced.
        ShopDailySlot? slot = _slotPosition == 0 ? player.ShopProfile.FirstShopDailySlot : player.ShopProfile.SecondShopDailySlot;
        if (player.ShopProfile.NextUtcUpdate <= ZorvikTime.UtcNow || slot?.ItemId != $"{_part!.UniqueID}")
        {
            RaiseRefreshOfDay();
            return;
        }
        ResearchAnalytics.ReportPurchaseIntent(_part.WorkName, CurrencyType.KivoCredits, _priceArray!.Prices[_partIndex]);
        var cost = new ConsumablesDictionary { [Consumable.KivoTicket] = _priceArray.Prices[_partIndex] };
        if (!PurchaseHelper.HasEnoughInWallet(player.WalletProfile, cost))
        {
            PurchaseHelper.GoToCashShop(Consumable.KivoTicket, null);
            return;
        }
        ShopMenuPanel.Current?.ShowLocker("");
        ShopHelpers.ClaimDailyPart(player, _slotPosition, OnPurchaseFinished);
    }

    protected override void OnLanguageChanged(string languageCode)
    {
        if (_part is null)
            return;
        ShowPart(_part);
        CountUp(this);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (!IsLoaded)
        {
            OnTileContentLoaded += CountUp;
            return;
        }
        // Packs may also have added copies of the part.
        if (_part is { } part && CountOwned(part) != _partOwnedCounter)
            ShowPart(part);
        CountUp(this);
    }

    private static void RaiseRefreshOfDay() => _refreshPerformancePartsTabEvent.Alive?.Invoke();

    private static PerformancePart? FindOwned(PerformancePartDescription part) =>
        KivoPlayerProfile.Current?.RndProfile.FindPartByDesc(part);

    private static int CountOwned(PerformancePartDescription part) => FindOwned(part)?.PartCount ?? 0;

    private void ShowPart(PerformancePartDescription part)
    {
        PerformancePart? owned = FindOwned(part);
        _partOwnedCounter = CountOwned(part);
        if (owned is not null)
            _performancePartUI.Init(owned, 0, None, 0, None);
        else
            _performancePartUI.SetFront(part);
        _performancePartUI.OverridePartNumber(_partOwnedCounter, forceShowNumber: true);
        _partRarity.AddReplacementString("%%rarity%%", RnDHelpers.GetRarityLocalization(part.Rarity));
    }

    private void CountUp(IShopTile tile)
    {
        OnTileContentLoaded -= CountUp;
        _performancePartUI.AnimatePartCountUp(_partOwnedCounter + 1, loop: true);
    }

    private void OnPurchaseFinished(bool success, RnDProfile? rndProfile, KivoShopProfile? shopProfile, ShopDailySlot? dailySlot)
    {
        ShopMenuPanel.Current?.HideLocker();
        if (!success || dailySlot is null)
        {
            Logger.Log(GetType().Name, $"Purchase of the part from slot #{_slotPosition} failed");
            // The purchase may have failed because the shop already sells the next day's parts.
            RaiseRefreshOfDay();
            return;
        }
        // The response contains no balances, so the price is deducted here.
        KivoPlayerProfile player = KivoPlayerProfile.Current!;
        player.WalletProfile.ApplyAdditiveCurrency(
            Consumable.KivoTicket,
            -_priceArray!.Prices[_partIndex],
            CurrencyProvider.LevelUp,
            silent: false
        );
        ResearchAnalytics.Confirm(_part!.WorkName, CurrencyType.KivoCredits, _priceArray.Prices[_partIndex]);
        _partIndex = dailySlot.Index;
        player.ShopProfile.UpdateDailyPartSlot(_slotPosition, dailySlot);
        ShowPart(_part);
        CountUp(this);
        RefreshPartCounterAndPricing();
        if (KivoRewardFeedbackManager.TryGetInstance is not { } reveal)
            return;
        reveal.SetPartsFeedback([_part]);
        // Offer the next copy immediately.
        reveal.DisplayAllRewards(Left > 0 ? OnInfoButtonClicked : null, displayEquipButton: false);
        RnDHelpers.RefreshMainMenuPartNotifications();
    }
}
