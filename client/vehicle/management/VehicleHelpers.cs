using Analytics;
using Purchase;
using QuorProfile;
using RaceSettings;
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Catalogs;
using Zorvik.Common.Player;

/// <summary>Returns information about cars, their prices and their dealers. Unknown cars get a neutral result.</summary>
public static class VehicleHelpers
{
    /// <summary>Errors that were already logged. Each one is only logged once.</summary>
    private static readonly HashSet<(string Operation, int Id)> _reported = [];

    static VehicleHelpers() => GameLoop.Ended += _reported.Clear;

    private static Catalog? Catalog => DatabaseManager.TryGetInstance?.GetCatalog<Catalog>();
    private static IPDifficultySettings? Difficulties =>
        DatabaseManager.TryGetInstance?.GetCatalog<RaceSettingsCatalog>()?.Description?.IPDifficultySettings;

    public static ModelDescription? FindModelDescription(QuorVehicleProfile profile) => FindModelDescription(profile.ModelDescUniqueID);

    public static ModelDescription? FindModelDescription(int modelId) => Catalog?.FindModelDescription(modelId);

    public static string GetModelName(QuorVehicleProfile profile) => GetModelName(profile.ModelDescUniqueID);

    public static string GetModelName(int modelId) => FindModelDescription(modelId)?.GetLocalizedName() ?? "";

    public static string GetDescriptionName(int descriptionId) => Find(descriptionId)?.Name ?? "";

    public static Description? FindDescription(QuorVehicleProfile profile) => Find(profile.DescUniqueID);

    public static Description? FindDescriptionFromModelId(int modelId) => Catalog?.FindDescriptionFromModelId(modelId);

    /// <summary>Returns the ID of a model's manufacturer, or -1 if the model is unknown.</summary>
    public static int GetVehicleModelConstructorId(int modelDescriptionId)
    {
        ModelDescription? found = FindModelDescription(modelDescriptionId);
        return GetReported(found, modelDescriptionId, nameof(GetVehicleModelConstructorId))?.GameplayDescription.ConstructorUID ?? -1;
    }

    public static string GetVehicleModelConstructorName(int modelDescriptionId) =>
        Catalog?.FindConstructorDescription(GetVehicleModelConstructorId(modelDescriptionId))?.Name ?? "";

    public static SubClass GetVehicleSubClass(int descriptionId) =>
        GetReported(Find(descriptionId), descriptionId, nameof(GetVehicleSubClass))?.GameplayDescription.SubClass ?? SubClass.A1;

    public static Class GetVehicleClass(int descriptionId) => Vehicle.Catalog.ClassesBySubClass[GetVehicleSubClass(descriptionId)];

    public static SubClass GetVehicleModelSubClass(int modelDescriptionId)
    {
        ModelDescription? found = FindModelDescription(modelDescriptionId);
        return GetReported(found, modelDescriptionId, nameof(GetVehicleModelSubClass))?.GameplayDescription.SubClass ?? SubClass.A1;
    }

    public static Class GetVehicleModelClass(int modelDescriptionId) =>
        Vehicle.Catalog.ClassesBySubClass[GetVehicleModelSubClass(modelDescriptionId)];

    /// <summary>Returns the better subclasses of the same class.</summary>
    public static List<SubClass> GetBettersSubClasses(SubClass subClass) =>
        [.. Vehicle.Catalog.ClassSubClasses[Vehicle.Catalog.ClassesBySubClass[subClass]].Where(other => other > subClass)];

    /// <summary>Returns the part one level above the car's current one.</summary>
    public static PartDescription? GetNextPartDescription(int typeUID, QuorVehicleProfile profile) =>
        profile.FindCurrentPartDescriptionByType(typeUID) is { } part
            ? profile.FindModelDescription()?.GetPartDescriptionByLevel(typeUID, part.Level + 1)
            : null;

    /// <summary>Returns the event's first class, or its first subclass if it has no classes.</summary>
    public static string GetEventClassOrSubClassString(IRaceEvent raceEvent) =>
        raceEvent.VehicleClasses.Count > 0 ? raceEvent.VehicleClasses.GetString(0)
        : raceEvent.VehicleSubClasses.Count > 0 ? raceEvent.VehicleSubClasses.GetString(0)
        : "";

    public static ModelInstallableStatus GetPartStatusForModel(PartDescription part, ModelDescription model)
    {
        if (part.VehicleUniqueID != model.VehicleDescription.UniqueID)
            return ModelInstallableStatus.WrongModel;
        if (model.CustomRepartitionByPartType.TryGetValue(part.PartTypeUID, out ModelPartTypeCustomRepartition? rules))
            return GetStatus(rules.InstallablePartRepartitions.GetValueOrDefault(part.UniqueID)?.InstallableRule);
        return GetStatus(part.Level);
    }

    public static ModelInstallableStatus GetPaintStatusForModel(PaintDescription paint, ModelDescription model)
    {
        if (paint.VehicleUniqueID != model.VehicleDescription.UniqueID)
            return ModelInstallableStatus.WrongModel;
        if (model.CustomRepartitionByPaintTarget.TryGetValue(paint.Target, out ModelPaintTargetCustomRepartition? rules))
            return GetStatus(rules.InstallablePaintRules.GetValueOrDefault(paint.UniqueID));
        return GetStatus(paint.Level);
    }

    /// <summary>Returns the performance index of one of the player's cars, or 0 before it was computed.</summary>
    public static int GetVehicleIP(int playerVehicleID, RoadType roadType) =>
        AnalyticsManager.TryGetInstance?.GetService<GameService>()?.VehicleStatistics.GetVehicleIP(playerVehicleID, roadType) ?? 0;

    /// <summary>Returns the difficulty of a championship, from 1, for a car with this performance index.</summary>
    public static int GetChampionshipIpDifficulty(int vehicleIp, int championshipIp) =>
        Difficulties?.GetDifficulty(vehicleIp, championshipIp) ?? 1;

    public static int GetMaxDifficulty() => Difficulties?.GetMaxDifficulty() ?? 1;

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

    /// <summary>Returns the models at the dealers that the player has discovered. A model can be listed more than once.</summary>
    public static List<int> GetTotalVehicleInDiscoveredCarDealer(SubClass subClass) =>
        QuorPlayerProgressionHelper
            .GetCarDealers(unlocked: true, discovered: true)
            .SelectMany(dealer => dealer.GetTotalVehicleList(subClass))
            .ToList();

    /// <inheritdoc cref="GetTotalVehicleInDiscoveredCarDealer(SubClass)"/>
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

    internal static Description? Find(int descriptionId) =>
        Catalog is { } catalog && catalog.ContainsDescriptionId(descriptionId) ? catalog.FindDescription(descriptionId) : null;

    private static T? GetReported<T>(T? found, int id, string operation)
        where T : class
    {
        if (found is null && _reported.Add((operation, id)))
            Logger.LogError(operation, $"Cant find vehicle description {id}");
        return found;
    }

    private static ModelInstallableStatus GetStatus(int level) =>
        level == 0 ? ModelInstallableStatus.Default : ModelInstallableStatus.Installable;

    private static ModelInstallableStatus GetStatus(ModelInstallableRule? rule) =>
        rule switch
        {
            { PotentialDefault: true } => ModelInstallableStatus.Default,
            { Installable: true } => ModelInstallableStatus.Installable,
            _ => ModelInstallableStatus.NonInstallable,
        };

    private static List<QuorVehicleProfile> GetPlayerCars(bool includeExtra) =>
        GameManager.TryGetInstance?.PlayerProfile is null ? [] : QuorPlayerHelper.RetrievePlayerCars(includeExtra);

    private static QuorVehicleProfile? FindBestCar(Predicate<ModelDescription> isWanted, RoadType roadType, bool includeExtra) =>
        GetPlayerCars(includeExtra)
            .FindAll(car => FindModelDescription(car) is { } model && isWanted(model) && GetVehicleIP(car.UniqueID, roadType) >= 0)
            .MaxBy(car => GetVehicleIP(car.UniqueID, roadType));

    private static float GetBalance(Consumable currency) =>
        GameManager.TryGetInstance?.PlayerProfile?.WalletProfile.GetCurrency(currency) ?? 0f;
}
