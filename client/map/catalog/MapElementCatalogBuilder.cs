/*
 * Connects the three kinds of map files to MapElementCatalog by giving a binder for each kind the
 * catalog's own methods to list, add and remove what the files hold.
 */
namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>Loads the map's elements and configurations from their files.</summary>
public sealed class MapElementCatalogBuilder : ICatalogBuilder<MapElementCatalog, MapElementCatalogBuilder>
{
    protected override string OperationName => "Load MapElement catalog";

    public override void PopulateHandledFileBinders(ICatalog catalog, Dictionary<IFileCategory, ICatalogBuilderFileBinder> handlers)
    {
        var own = (MapElementCatalog)catalog;
        handlers.Add(
            IFileCategory.MapElement,
            new CatalogBuilderGenericFileBinder<MapElementCatalog, Element>(own.ConstructElementsList, own.AddElement, own.RemoveElement)
        );
        // The catalog holds one such configuration, so the list has a single entry and removal
        // resets it instead.
        handlers.Add(
            IFileCategory.DailyEventsConfiguration,
            new CatalogBuilderGenericFileBinder<MapElementCatalog, DailyEventsConfiguration>(
                () => [own.DailyEventsConfiguration],
                own.SetDailyEventsConfiguration,
                own.ResetDailyEventsConfiguration
            )
        );
        // Uses LoadRewardConfiguration rather than SetRewardConfiguration, because the curves have
        // to be loaded as well.
        handlers.Add(
            IFileCategory.RewardConfiguration,
            new CatalogBuilderGenericFileBinder<MapElementCatalog, RewardConfiguration>(
                () => [own.RewardConfiguration],
                own.LoadRewardConfiguration,
                own.ResetRewardConfiguration
            )
        );
    }
}
