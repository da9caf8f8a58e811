using QuorProfile;
using Vehicle;
using Zorvik.Catalogs;
using Zorvik.Common.Player;
using Zorvik.Kivo.Catalogs;
using Zorvik.TrackCommon;

/// <summary>Creates two equally good cars for a race between the player and one rival.</summary>
public static class DuelModeTools
{
    public static Catalog VehicleCatalog => DatabaseManager.Instance.GetCatalog<Catalog>()!;

    /// <param name="seed">Equal seeds give the same car.</param>
    /// <param name="canUsePlayerCars">Whether a car that the player owns is preferred.</param>
    /// <param name="targetIP">The wanted performance index; below 1 for the car's standard parts.</param>
    public static QuorVehicleProfile GeneratePlayerVehicleProfile(
        IPlayerProfile playerProfile,
        IRace race,
        int modelDescUniqueId,
        int? seed,
        bool canUsePlayerCars,
        int targetIP
    )
    {
        if (seed is { } value)
            SharedRandom.Seed(value);
        try
        {
            if (canUsePlayerCars)
            {
                List<QuorVehicleProfile> own = QuorPlayerHelper
                    .RetrievePlayerCars(includeExtraVehicles: true, playerProfile)
                    .FindAll(car => car.ModelDescUniqueID == modelDescUniqueId);
                if (own.Count > 0)
                    return VehicleUtils.PickRandom(own);
            }
            ModelDescription model = FindModel(modelDescUniqueId);
            QuorVehicleProfile? nearest = targetIP < 1 ? null : FindNearestProfile(race, model, targetIP);
            QuorVehicleProfile profile = nearest ?? CreateDefaultProfile(model);
            VehicleUtils.RandomizePaints(ref profile, onlyOfficialPaints: true);
            return profile;
        }
        finally
        {
            // Later random numbers mustn't depend on the seed.
            if (seed is not null)
                SharedRandom.Seed((int)DateTime.Now.Ticks);
        }
    }

    /// <param name="useSameCar">Whether the rival gets the player's model. Otherwise, any model of the same class is used.</param>
    public static QuorVehicleProfile GenerateOpponentVehicleProfile(QuorVehicleProfile playerVehicleProfile, bool useSameCar)
    {
        ModelDescription model = FindModel(playerVehicleProfile.ModelDescUniqueID);
        if (!useSameCar)
            model = VehicleUtils.PickRandom(VehicleCatalog.FindAllModelDescriptionsForGivenClass(model.GameplayDescription.Class));
        QuorVehicleProfile profile = model.CreateDefaultProfile(randomPaint: true);
        VehicleUtils.RandomizePaints(ref profile, onlyOfficialPaints: true);
        SelectPartLevels(profile, playerVehicleProfile, model);
        return profile;
    }

    /// <summary>
    /// Installs parts in the rival's car. Their levels are the same as in the player's car, or the highest available if that is lower.
    /// </summary>
    public static void SelectPartLevels(QuorVehicleProfile opponentProfile, QuorVehicleProfile playerProfile, ModelDescription opponentDesc)
    {
        Description? playerDesc = VehicleCatalog.FindDescription(playerProfile.DescUniqueID);
        List<PartDescription> parts = [];
        foreach (QuorVehicleTypedPartProfile slot in opponentProfile.TypedPartProfiles)
        {
            opponentDesc.RetrieveInstallableParts(slot.TypeUniqueID, parts);
            if (
                parts.Count == 0
                || playerDesc?.PartDescriptionsByType.GetValueOrDefault(slot.TypeUniqueID) is not { } playerParts
                || playerParts.GetValueOrDefault(slot.CurrentPartUniqueID) is null
                || playerProfile.FindCurrentPartDescriptionByType(slot.TypeUniqueID) is not { } playerPart
            )
                continue;
            Install(slot, parts, Math.Min(parts[^1].Level, playerPart.Level));
        }
    }

    /// <summary>Installs random parts of similar levels in the car.</summary>
    public static void RandomizeParts(QuorVehicleProfile vehicleProfile, ModelDescription desc)
    {
        float strength = SharedRandom.Value;
        List<PartDescription> parts = [];
        foreach (QuorVehicleTypedPartProfile slot in vehicleProfile.TypedPartProfiles)
        {
            desc.RetrieveInstallableParts(slot.TypeUniqueID, parts);
            if (parts.Count == 0)
                continue;
            int best = parts[^1].Level;
            Install(slot, parts, Math.Clamp((int)MathF.Round(strength * best) + GenerateLevelModifier(), 0, best));
        }
    }

    /// <summary>Returns -1, 0 or 1 with equal probability.</summary>
    public static int GenerateLevelModifier() =>
        SharedRandom.Value switch
        {
            < 1f / 3f => -1,
            < 2f / 3f => 0,
            _ => 1,
        };

    public static void Log(string log) => Engine.Log.Info(log);

    private static ModelDescription FindModel(int id)
    {
        if (VehicleCatalog.FindModelDescription(id) is { } model)
            return model;
        Logger.LogError(nameof(DuelModeTools), $"Given vehicle model desc UID ({id}) is not in the catalog");
        return VehicleCatalog.FindModelDescription(CatalogUIDHelper.ModelsByVehicle[CatalogVehiclesUID.Car1618][0])
            ?? VehicleCatalog.Models.First();
    }

    private static QuorVehicleProfile CreateDefaultProfile(ModelDescription model)
    {
        QuorVehicleProfile profile = model.CreateDefaultProfile(randomPaint: true);
        VehicleUtils.RandomizeCosmeticParts(ref profile);
        return profile;
    }

    private static QuorVehicleProfile? FindNearestProfile(IRace race, ModelDescription model, int targetIP)
    {
        RoadType road = GetRoadType(((IUnique)race).UniqueID);
        if (VehicleProfileDatabaseNavigator.GetDatabaseForRoadType(road) is not { } container)
            return null;
        container.Load();
        QuorVehicleProfile? nearest = container.Database.TryFindNearestProfile(targetIP, model.UniqueID);
        container.Unload();
        return nearest;
    }

    private static void Install(QuorVehicleTypedPartProfile slot, List<PartDescription> parts, int level)
    {
        if (parts.Find(part => part.Level == level) is { } part)
            slot.CurrentPartUniqueID = part.UniqueID;
        else
            Logger.LogWarning(nameof(DuelModeTools), $"Could not find level {level} in the {GetTypeName(parts[0])} parts.");
    }

    private static string GetTypeName(PartDescription part) =>
        VehicleCatalog.ContainsPartType(part.PartTypeUID) ? VehicleCatalog.FindPartType(part.PartTypeUID).Name : "";

    /// <summary>Returns the type of road of a race, without loading its track.</summary>
    private static RoadType GetRoadType(int raceUID)
    {
        KivoRacesCatalog? races = DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>();
        return races is not null && races.ContainsRace(raceUID) && races.FindTrack(races.FindRace(raceUID).TrackUID) is { } track
            ? track.RoadType
            : RoadType.Normal;
    }
}
