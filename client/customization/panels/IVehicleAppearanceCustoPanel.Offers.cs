using System.Collections;
using System.Diagnostics.CodeAnalysis;
using Purchase;
using Store;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.Shop.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.Customization.UI;

// Determines which items the player owns, can buy, or can unlock in a higher league.
public abstract partial class IVehicleAppearanceCustoPanel
{
    public static int GetHighestLeagueReached() => KivoPlayerStats.HighestLeagueReached;

    /// <summary>Returns whether the player's highest league unlocks an item. Lower numbers are higher leagues.</summary>
    public static bool IsUnlockedWithLeague(int playerHighestLeague, int leagueToUnlock) => leagueToUnlock >= playerHighestLeague;

    public static bool IsCustoItemAvailable(KivoCustomizationTextureDescription item, int playerLeague, out bool isAvailableWithLeague)
    {
        isAvailableWithLeague =
            item.UnlockingType == UnlockingType.AlwaysUnlocked || IsUnlockedWithLeague(playerLeague, item.HighestLeagueToUnlock);
        if (item.UnlockingType is UnlockingType.AlwaysUnlocked)
            return true;
        if (!InventoryHelper.IsAlreadyPossessed(item.GetItemId(), item.GetPurchasableType()))
            return isAvailableWithLeague && item.UnlockingType == UnlockingType.HighestLeague;
        isAvailableWithLeague = true;
        return true;
    }

    /// <summary>Returns whether an item is listed. Unavailable items from rewards, bundles or the cash shop aren't listed.</summary>
    protected static bool CanDisplayCustoItem(KivoCustomizationTextureDescription item, ItemDescription? offer, bool isAvailable) =>
        isAvailable || (item.UnlockingType != UnlockingType.RewardOrBundle && offer is not { ShowInCashShop: true });

    protected static IEnumerable<CustoItemAvailability<T>> SortByAvailability<T>(IEnumerable<T> items)
        where T : KivoCustomizationTextureDescription
    {
        int league = GetHighestLeagueReached();
        return items
            .Select(item => new CustoItemAvailability<T>(item, IsCustoItemAvailable(item, league, out bool withLeague), withLeague))
            .SortByAvailability();
    }

    /// <summary>Finds the offer for an item. Returns false if the item isn't for sale.</summary>
    protected bool TryGetCustoItemStoreData(
        KivoCustomizationTextureDescription item,
        [NotNullWhen(true)] out QuorInGameStoreItem? storeItem
    )
    {
        if (_storeItems.TryGetValue(item.UniqueID, out storeItem))
            return true;
        if (item.UnlockingType != UnlockingType.Tickets)
            return false;
        if (DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.GetItemDescription(item) is not { } offer)
        {
            Logger.LogWarning(GetType().Name, $"{UnsoldText} : {item.UniqueID}");
            return false;
        }
        storeItem = new QuorInGameStoreItem(item, offer);
        _storeItems.Add(item.UniqueID, storeItem);
        return true;
    }

    /// <summary>Adds an item to the list. Returns null if the item isn't listed.</summary>
    protected CustoTextureScrollListItem? AddTexture<T>(CustoItemAvailability<T> entry, bool isVIP = false)
        where T : KivoCustomizationTextureDescription
    {
        T thing = entry.Item;
        TryGetCustoItemStoreData(thing, out QuorInGameStoreItem? storeItem);
        if (!CanDisplayCustoItem(thing, storeItem?.ItemDescription, entry.IsAvailable))
            return null;
        CustoTextureScrollListItem item = _textureList.AddItem(
            thing.IconPath.AssetPath,
            thing.IconPath.BundlePath,
            thing.UniqueID,
            entry.IsAvailable,
            isVIP
        );
        if (entry.IsAvailable)
            return item;
        if (!entry.IsAvailableWithLeague)
            item.DisplayAsUnlockedWithLeague(thing.HighestLeagueToUnlock);
        else if (storeItem?.ItemDescription?._GetPrices(PurchaseArea.World) is { Count: > 0 })
            item.DisplayAsPurchasable(storeItem);
        return item;
    }

    /// <summary>
    /// Offers an item for sale. Does nothing if the item requires a higher league, or while the stored selection is being restored.
    /// </summary>
    protected void TryPurchaseItem(CustoTextureScrollListItem item, ShopContentType content)
    {
        if (
            !DisplayCustomizationFromProfile
            && _storeItems.TryGetValue(item.ItemId, out QuorInGameStoreItem? storeItem)
            && storeItem.Purchasable is KivoCustomizationTextureDescription thing
            && IsUnlockedWithLeague(GetHighestLeagueReached(), thing.HighestLeagueToUnlock)
        )
            TryPurchaseItem(item.ItemPack, storeItem, content);
    }

    /// <summary>Shows a preview in which the player can buy the item.</summary>
    private static void TryPurchaseItem(CustoItemPack itemPack, QuorInGameStoreItem storeItem, ShopContentType content)
    {
        if (itemPack.IsPurchaseOngoing)
            return;
        itemPack.OnPurchaseIntentEvent -= OnPurchaseIntent;
        itemPack.OnPurchaseIntentEvent += OnPurchaseIntent;
        if (ShopPopup.TryGetInstance is { } popup)
            popup.Show(content, storeItem, itemPack);
        else
            itemPack.OnBuyButtonClicked();
    }

    private static void OnPurchaseIntent(CustoItemPack itemPack, PurchaseResult result)
    {
        if (result == PurchaseResult.Success)
            WaitingIndicator.TryGetInstance?.DisplayWaiting(AwaitRewards(itemPack), blockRaycasts: true);
    }

    private static IEnumerator AwaitRewards(CustoItemPack itemPack)
    {
        while (itemPack != null && itemPack.IsPurchaseOngoing)
            yield return null;
        if (itemPack != null)
            itemPack.OnPurchaseIntentEvent -= OnPurchaseIntent;
    }
}
