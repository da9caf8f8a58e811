using Zorvik.Kivo.Catalogs.Customization;

namespace Zorvik.Kivo.Customization.UI;

/// <summary>Whether the player has something, and whether his league lets him have it.</summary>
public readonly record struct CustoItemAvailability<T>(T Item, bool IsAvailable, bool IsAvailableWithLeague) where T : KivoCustomizationTextureDescription;

/// <summary>The order of the paint shop's lists.</summary>
public static class CustoItemOrder
{
    /// <summary>What he has comes first, then what he can buy, then what better leagues bring: the next one before the others.</summary>
    public static IEnumerable<CustoItemAvailability<T>> SortByAvailability<T>(this IEnumerable<CustoItemAvailability<T>> items) where T : KivoCustomizationTextureDescription => items
        .OrderBy(static item => item.IsAvailable ? 0 : 1)
        .ThenBy(static item => item.Item.UnlockingType switch
        {
            UnlockingType.AlwaysUnlocked => 0,
            UnlockingType.RewardOrBundle => 1,
            UnlockingType.Tickets when item.IsAvailableWithLeague => 2,
            _ => 3,
        })
        .ThenBy(static item => item.IsAvailable || item.IsAvailableWithLeague ? 0 : -item.Item.HighestLeagueToUnlock)
        .ThenBy(static item => item.Item.UniqueID);
}
