using Zorvik.Kivo.Catalogs.Customization;

namespace Zorvik.Kivo.Customization.UI;

/// <summary>An item, whether the player can use it, and whether their league allows it.</summary>
public readonly record struct CustoItemAvailability<T>(T Item, bool IsAvailable, bool IsAvailableWithLeague)
    where T : KivoCustomizationTextureDescription;

/// <summary>Sorts the lists of the customization menu.</summary>
public static class CustoItemOrder
{
    /// <summary>Sorts the items in this order: available, from rewards or bundles, for sale, locked until a higher league.</summary>
    public static IEnumerable<CustoItemAvailability<T>> SortByAvailability<T>(this IEnumerable<CustoItemAvailability<T>> items)
        where T : KivoCustomizationTextureDescription
    {
        return items
            .OrderBy(static item => item.IsAvailable ? 0 : 1)
            .ThenBy(static item =>
                item.Item.UnlockingType switch
                {
                    UnlockingType.AlwaysUnlocked => 0,
                    UnlockingType.RewardOrBundle => 1,
                    UnlockingType.Tickets when item.IsAvailableWithLeague => 2,
                    _ => 3,
                }
            )
            .ThenBy(static item => item.IsAvailable || item.IsAvailableWithLeague ? 0 : -item.Item.HighestLeagueToUnlock)
            .ThenBy(static item => item.Item.UniqueID);
    }
}
