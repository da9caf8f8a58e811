using Analytics;
using QuorProfile;
using RaceSettings;
using Vehicle;
using Zorvik.Catalogs;

/// <summary>Returns information about cars by their ID. Unknown cars get a neutral result.</summary>
public static partial class VehicleHelpers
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

    internal static Description? Find(int descriptionId) =>
        Catalog is { } catalog && catalog.ContainsDescriptionId(descriptionId) ? catalog.FindDescription(descriptionId) : null;

    private static ModelInstallableStatus GetStatus(int level) =>
        level == 0 ? ModelInstallableStatus.Default : ModelInstallableStatus.Installable;

    private static ModelInstallableStatus GetStatus(ModelInstallableRule? rule) =>
        rule switch
        {
            { PotentialDefault: true } => ModelInstallableStatus.Default,
            { Installable: true } => ModelInstallableStatus.Installable,
            _ => ModelInstallableStatus.NonInstallable,
        };

    private static T? GetReported<T>(T? found, int id, string operation)
        where T : class
    {
        if (found is null && _reported.Add((operation, id)))
            Logger.LogError(operation, $"Cant find vehicle description {id}");
        return found;
    }
}
