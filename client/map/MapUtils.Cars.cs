/*
 * Answers which cars the player has, which can be bought and where, and uses that to pick the next
 * championship to suggest. The dealer methods filter places or the catalog's zones, and
 * CreateVehicleDealerData lets the zone's unlock state decide how a dealer opens. The championship
 * methods share the tests IsOpen and HaveCarForChampionship.
 * GetIdealDoableNextChampionshipOrThatWeCanBuyCar tries three sources in order and moves on when
 * one gives null.
 */
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.UI;

namespace Map;

// The cars that the player owns, needs and can buy.
public static partial class MapUtils
{
    public static List<MapInfo> GetAvailablesCarDealers(List<MapInfo> mapInfolist) =>
        mapInfolist.FindAll(static place => place is { Type: MapInfo.MapInfoType.CarDealer, IsLocked: false });

    /// <summary>
    /// OfType drops places whose UsedElement is null or something other than a CarDealer. The list
    /// is empty if no unlocked dealer has the vehicle.
    /// </summary>
    public static List<CarDealer> GetAvailableCarDealderWithVehicleDescription(List<MapInfo> mapInfolist, int vehicleDescId) =>
        GetAvailablesCarDealers(mapInfolist)
            .Select(static place => place.UsedElement)
            .OfType<CarDealer>()
            .Where(dealer => dealer.GetTotalVehicleList().Contains(vehicleDescId))
            .ToList();

    /// <summary>Returns a zone that sells cars of this sub-class, or null. Prefers zones that require fewer stars.</summary>
    public static Zone? GetNeededZoneToBuyVehicleSubClass(SubClass subClass)
    {
        // The catalog must be loaded before this call: the ! only silences the compiler, and a
        // null catalog throws below.
        MapElementCatalog catalog = MapElementCatalog.Current!;
        // OrderBy is stable, so zones with equal star counts keep the catalog's order. If zones
        // need 30, 10 and 20 stars and the last two sell the sub-class, the one with 10 is
        // returned. Whether the player has unlocked it isn't checked.
        return catalog
            .ConstructZonesArray()
            .OrderBy(static zone => zone.StarCountToUnlock)
            .FirstOrDefault(zone => Array.Exists(zone.LevelList, SellsSubClass));

        bool SellsSubClass(int levelId) =>
            catalog.ContainsLevel(levelId)
            && catalog.FindLevel(levelId) is CarDealer dealer
            && dealer.GetSubClassList(checkVehicleExist: true).Contains(subClass);
    }

    /// <summary>
    /// Also false if there is no catalog or no zone holds the level, so CreateVehicleDealerData
    /// treats such a dealer as locked.
    /// </summary>
    public static bool IsLevelZoneUnlocked(int dealerId) =>
        MapElementCatalog.Current?.FindZoneFromLevel(dealerId) is { } zone
        && QuorPlayerProgressionHelper.IsZoneUnlockedInProfile(zone.UniqueID);

    /// <summary>Creates the data for opening a car dealer. In a locked zone the player can see the cars but not buy them.</summary>
    public static VehicleDealerData CreateVehicleDealerData(CarDealer carDealer)
    {
        var data = new VehicleDealerData(carDealer, DealerPurchaseState.Default);
        if (IsLevelZoneUnlocked(carDealer.UniqueID))
            return data;
        data.ForcedPurchaseState = DealerPurchaseState.Locked;
        data.AddCustomData(
            new VehiclePurchaseInterceptor(static _ =>
            {
                MapTipsHelper.Queue("CARDEALER_ZONELOCKED");
                return true;
            })
        );
        return data;
    }

    /// <summary>Returns the player's cars that the race menu lists for this event.</summary>
    public static List<QuorProfile.QuorVehicleProfile> GetFilteredAvailableVehiclesForEvent(Event mapEvent) =>
        UIVehicleSelector.FilterDisplayedVehicles(
            QuorPlayerHelper.RetrievePlayerCars(includeExtraVehicles: true),
            UIVehicleSelectorFilter.FromMapEvent(mapEvent)
        );

    /// <summary>
    /// Uses the race menu's own filter, so the answer agrees with the cars that menu lists.
    /// </summary>
    public static bool HaveCarForChampionship(Event mapEvent) => GetFilteredAvailableVehiclesForEvent(mapEvent).Count > 0;

    /// <summary>Returns the best next championship. Prefers championships for which the player already has a car.</summary>
    public static MapInfo? GetIdealDoableNextChampionshipOrThatWeCanBuyCar(Map map) =>
        GetChampionshipWithBestCarChampIpRatio(GetUnfinishedChampLeafWeCanDo(map))
        ?? map.ChampSoloList.Find(static place => IsOpen(place) && HaveCarForChampionship(place.UsedEvent!))
        ?? GetChampionshipCanAndMustBuyCarSortByLowerClass(map, out _);

    /// <summary>
    /// IsOpen has to come first: it rules out a null UsedEvent, which the ! relies on.
    /// </summary>
    public static List<MapInfo> GetUnfinishedChampLeafWeCanDo(Map map) =>
        map.MapInfoList.FindAll(static place => place.IsCurrentPathBegin && IsOpen(place) && HaveCarForChampionship(place.UsedEvent!));

    public static MapInfo? GetChampionshipWithBestCarChampIpRatio(List<MapInfo> championships)
    {
        List<(float Ratio, MapInfo Place)> ratios = [];
        foreach (MapInfo place in championships)
        {
            // Skips championships that ask for particular vehicles, and events of other types.
            if (place.UsedEvent is not ChampionshipSolo { VehicleDescriptions.Count: 0 } championship)
                continue;
            RoadType road = championship.RoadType;
            // Classes take priority over sub-classes, and only the first entry of either counts.
            // With neither, there is no car to compare and the championship drops out.
            QuorProfile.QuorVehicleProfile? best = championship switch
            {
                { VehicleClasses.Count: > 0 } => VehicleHelpers.GetPlayerVehicleWithHighestIP(
                    championship.VehicleClasses.GetByte(0),
                    road,
                    false
                ),
                { VehicleSubClasses.Count: > 0 } => VehicleHelpers.GetPlayerVehicleWithHighestIP(
                    championship.VehicleSubClasses.GetByte(0),
                    road,
                    false
                ),
                _ => null,
            };
            // A strength of 0, from a missing car or a rating of 0, is kept out of the division
            // below. A suggested IP of 600 gives a ratio of 0.75 for a car of 800 and 1.2 for a
            // car of 500.
            int strength = best is null ? 0 : VehicleHelpers.GetVehicleIP(best.UniqueID, road);
            if (strength > 0)
                ratios.Add(((float)championship.SuggestedIP / strength, place));
        }
        // The comparer alone decides which ratio is best, since the first entry after sorting
        // wins. An empty list gives null.
        ratios.Sort(new FloatMapInfoComparer());
        return ratios is [var first, ..] ? first.Place : null;
    }

    /// <summary>
    /// Finds an open championship for which the player has no car but can afford one.
    /// cheapestModelId is the model to buy, or -1 when the result is null.
    /// </summary>
    public static MapInfo? GetChampionshipCanAndMustBuyCarSortByLowerClass(Map map, out int cheapestModelId)
    {
        List<MapInfo> championships = map.ChampSoloList.FindAll(static place => IsOpen(place) && !HaveCarForChampionship(place.UsedEvent!));
        // Sorts the new list made by FindAll, so map.ChampSoloList keeps its order.
        championships.Sort(new MapInfoClassComparer());
        foreach (MapInfo place in championships)
        {
            cheapestModelId = place.UsedEvent switch
            {
                ChampionshipSolo { VehicleClasses.Count: > 0 } byClass => VehicleHelpers.GetCheapestAvailableCarModelId(
                    byClass.VehicleClasses.GetByte(0)
                ),
                ChampionshipSolo { VehicleSubClasses.Count: > 0 } bySubClass => VehicleHelpers.GetCheapestAvailableCarModelId(
                    bySubClass.VehicleSubClasses.GetByte(0)
                ),
                _ => -1,
            };
            // Stops at the first affordable model, so the order of MapInfoClassComparer sets the
            // priority.
            if (cheapestModelId > 0 && VehicleHelpers.HaveEnoughMoneyForVehicleOnlyDollars(cheapestModelId))
                return place;
        }
        // The loop may have left the id of a model that the player can't afford.
        cheapestModelId = -1;
        return null;
    }

    private static bool IsOpen(MapInfo place) =>
        !place.IsLocked && place.UsedEvent is not null && !QuorPlayerProgressionHelper.IsChampionshipSoloFinished(place.UniqueID);
}
