using Purchase;
using QuorProfile;
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;

// The player's cars, and prices.
public static partial class VehicleHelpers
{
    /// <param name="includeExtra">Whether to include borrowed cars.</param>
    public static bool IsPlayerHaveCarWithSubClass(SubClass subClass, bool includeExtra) =>
        GetPlayerCars(includeExtra).Exists(car => FindDescription(car)?.GameplayDescription.SubClass == subClass);

    /// <inheritdoc cref="IsPlayerHaveCarWithSubClass"/>
    public static bool IsPlayerHaveCarNotSubClass(SubClass subClass, bool includeExtra) =>
        GetPlayerCars(includeExtra)
            .Exists(car => FindDescription(car) is { } description && description.GameplayDescription.SubClass != subClass);

    /// <inheritdoc cref="IsPlayerHaveCarWithSubClass"/>
    public static bool IsOneCarNotFullWear(bool includeExtra) =>
        GetPlayerCars(includeExtra).Exists(static car => car.Wear < WearHelper.MAX_WEAR);

    /// <summary>Returns the player's best car of a class for a type of road, or null if there is none.</summary>
    public static QuorVehicleProfile? GetPlayerVehicleWithHighestIP(Class vehicleClass, RoadType roadType, bool includeExtra) =>
        FindBestCar(model => model.GameplayDescription.Class == vehicleClass, roadType, includeExtra);

    /// <inheritdoc cref="GetPlayerVehicleWithHighestIP(Class, RoadType, bool)"/>
    public static QuorVehicleProfile? GetPlayerVehicleWithHighestIP(SubClass subClass, RoadType roadType, bool includeExtra) =>
        FindBestCar(model => model.GameplayDescription.SubClass == subClass, roadType, includeExtra);

    /// <summary>Returns the prices of a model. Empty if it isn't for sale.</summary>
    public static Dictionary<Consumable, float> GetVehiclePrice(int modelId)
    {
        if (FindModelDescription(modelId) is not { } model)
            return [];
        PurchaseDescription? purchases = DatabaseManager.Instance.GetCatalog<PurchaseCatalog>()?.Description;
        return purchases?.GetBundle(model.PurchasableBundleUniqueID)?._GetPrices(PurchaseArea.World) ?? [];
    }

    public static bool HaveEnoughMoneyForVehicle(int modelId) =>
        GetVehiclePrice(modelId).All(static price => GetBalance(price.Key) >= price.Value);

    /// <summary>Returns whether the car costs only dollars and the player has enough of them.</summary>
    /// <param name="missingDollars">0 if the car also costs another currency.</param>
    public static bool HaveEnoughMoneyForVehicleOnlyDollars(int modelId, out float missingDollars)
    {
        missingDollars = 0f;
        Dictionary<Consumable, float> prices = GetVehiclePrice(modelId);
        if (prices.Any(static price => price.Key != Consumable.ResourcePoint && price.Value > 0f))
            return false;
        missingDollars = MathF.Max(0f, prices.GetValueOrDefault(Consumable.ResourcePoint) - GetBalance(Consumable.ResourcePoint));
        return missingDollars == 0f;
    }

    public static bool HaveEnoughMoneyForVehicleOnlyDollars(int modelId) => HaveEnoughMoneyForVehicleOnlyDollars(modelId, out _);

    /// <summary>Returns the price of a part for one of the player's cars in a currency.</summary>
    public static float GetPartPrice(IJobsOwnerProfile? owner, QuorVehicleProfile vehicle, PartDescription part, Consumable consumable) =>
        PurchaseContextFactory
            .GenerateContextPart(vehicle, part, owner)
            .GetPrices(disregardPurchaseHistory: false)
            .GetValueOrDefault(consumable);

    /// <summary>Returns the ID of the cheapest model that is sold for dollars, or -1 if there is none.</summary>
    public static int GetCheapestCarModelId(List<int> modelIds) =>
        modelIds
            .Select(static id => (Id: id, Price: GetVehiclePrice(id).GetValueOrDefault(Consumable.ResourcePoint)))
            .Where(static car => car.Price > 0f)
            .OrderBy(static car => car.Price)
            .Select(static car => car.Id)
            .FirstOrDefault(-1);

    // Models at the dealers that the player has discovered. A model can be listed more than once.

    public static List<int> GetTotalVehicleInDiscoveredCarDealer(SubClass subClass) =>
        QuorPlayerProgressionHelper
            .GetCarDealers(unlocked: true, discovered: true)
            .SelectMany(dealer => dealer.GetTotalVehicleList(subClass))
            .ToList();

    public static List<int> GetTotalVehicleInDiscoveredCarDealer(Class vehicleClass) =>
        QuorPlayerProgressionHelper
            .GetCarDealers(unlocked: true, discovered: true)
            .SelectMany(dealer => dealer.GetTotalVehicleList(vehicleClass))
            .ToList();

    public static int GetCheapestAvailableCarModelId(SubClass subClass) =>
        GetCheapestCarModelId(GetTotalVehicleInDiscoveredCarDealer(subClass));

    public static int GetCheapestAvailableCarModelId(Class vehicleClass) =>
        GetCheapestCarModelId(GetTotalVehicleInDiscoveredCarDealer(vehicleClass));

    /// <summary>Returns the dealers that always sell the model.</summary>
    public static List<CarDealer> GetCarDealerListWithVehicleModel(int modelId, bool unlocked, bool discovered) =>
        QuorPlayerProgressionHelper.GetCarDealers(unlocked, discovered).FindAll(dealer => dealer.BaseVehicleList.Contains(modelId));

    private static List<QuorVehicleProfile> GetPlayerCars(bool includeExtra) =>
        GameManager.TryGetInstance?.PlayerProfile is null ? [] : QuorPlayerHelper.RetrievePlayerCars(includeExtra);

    private static QuorVehicleProfile? FindBestCar(Predicate<ModelDescription> isWanted, RoadType roadType, bool includeExtra) =>
        GetPlayerCars(includeExtra)
            .FindAll(car => FindModelDescription(car) is { } model && isWanted(model) && GetVehicleIP(car.UniqueID, roadType) >= 0)
            .MaxBy(car => GetVehicleIP(car.UniqueID, roadType));

    private static float GetBalance(Consumable currency) =>
        GameManager.TryGetInstance?.PlayerProfile?.WalletProfile.GetCurrency(currency) ?? 0f;
}
