using Purchase;
using QuorProfile;
using Zorvik.Common.Player;

namespace SeasonalContent;

/// <summary>Helper methods for car events, the player's progress in them, and their cars.</summary>
public static class CarEventHelpers
{
    // Return the agent for the event's current phase (preview, races or results), or null outside these phases.

    public static CarEventAgent? GetCarEventAgent(QuorCarEventProfile carEventProfile) =>
        Find(contest => contest.UniqueID == carEventProfile.DescriptionUID);

    public static CarEventAgent? GetCarEventAgent(CarEventDescription carEventDescription) =>
        Find(contest => contest.UniqueID == carEventDescription.UniqueID);

    /// <param name="eventId">The event's ID on the map.</param>
    public static CarEventAgent? GetCarEventAgentFromEventId(int eventId) => Find(contest => contest.MapElementEventId == eventId);

    /// <summary>Returns the agent of the event to which this car belongs.</summary>
    public static CarEventAgent? GetVehicleCarEventAgent(QuorVehicleProfile vehicleProfile) =>
        GetPlayerCarEventProfiles().Find(progress => progress.Vehicles.Exists(car => ReferenceEquals(car, vehicleProfile))) is { } lender
            ? GetCarEventAgent(lender)
            : null;

    /// <summary>Returns the player's progress in all events that were entered.</summary>
    public static List<QuorCarEventProfile> GetPlayerCarEventProfiles() => [.. QuorPlayerProgressionHelper.GetProfile()?.CarEvents ?? []];

    /// <summary>Returns the player's progress in events that have just ended.</summary>
    public static List<QuorCarEventProfile> GetResultCarEventProfiles() =>
        GetPlayerCarEventProfiles().FindAll(static progress => GetCarEventAgent(progress) is CarEventAgentResults);

    /// <summary>Grants the rewards of finished tiers that the player hadn't received when the event ended.</summary>
    public static void GrantFinishedTiers()
    {
        foreach (QuorCarEventProfile progress in GetPlayerCarEventProfiles())
        {
            if (FindDescription(progress) is not { } description || SeasonalManager.GetSeasonalUTCNow() < description.AgentOngoing.UtcEnd)
                continue;
            int finishedTiers = description.ComputeTierIndexFromRaceIndex(progress.CurrentRaceIndex);
            foreach (CarEventTierDescription tier in description.RacingTiers.Take(finishedTiers))
            {
                if (tier.GetPurchasableTierDescription() is not { } prize)
                    continue;
                var purchase = new QuorPurchaseContext(prize, 1, true, progress) { IsAutomatic = true };
                if (!purchase.IsOwned)
                    PurchaseHelper.SafePurchase(purchase);
            }
        }
    }

    /// <summary>Returns whether the player has bought the car of an event whose races are over.</summary>
    public static bool HaveBoughtCarEventVehicle(QuorCarEventProfile careventProfile) =>
        GetCarEventAgent(careventProfile) is CarEventAgentResults { CarEventProfile.AlreadyPurchasedVehicles.Count: > 0 };

    /// <summary>Returns the cars that the player may drive in open events, without duplicates.</summary>
    public static List<QuorVehicleProfile> RetrieveCarEventPlayerCars(IPlayerProfile? playerProfile) =>
        RetrieveAgents()
            .Where(static agent => agent is not CarEventAgentResults)
            .SelectMany(static agent => agent.CarEventProfile?.Vehicles.ToArray() ?? [])
            .DistinctBy(static car => car.UniqueID)
            .ToList();

    /// <summary>Returns the model ID of the car that the event lends in a phase, or -1 if the phase has no fixed model.</summary>
    public static int GetVehicleModelId(CarEventDescription carEventDescription, SeasonalContentPhase phase) =>
        phase switch
        {
            SeasonalContentPhase.Preview => FindModel(carEventDescription.AgentPreview.VehicleSettings),
            SeasonalContentPhase.Ongoing => FindModel(carEventDescription.AgentOngoing.VehicleSettings),
            _ => -1,
        };

    // Return an empty text for unknown cars.

    public static string GetVehicleName(CarEventDescription carEventDescription, SeasonalContentPhase phase)
    {
        int model = GetVehicleModelId(carEventDescription, phase);
        return model >= 1 ? VehicleHelpers.GetModelName(model) : "";
    }

    public static string GetVehicleManufacturerName(CarEventDescription carEventDescription, SeasonalContentPhase phase)
    {
        int model = GetVehicleModelId(carEventDescription, phase);
        return model >= 1 ? VehicleHelpers.GetVehicleModelConstructorName(model) : "";
    }

    public static string GetVehicleName(QuorCarEventProfile carEventProfile, SeasonalContentPhase phase) =>
        FindDescription(carEventProfile) is { } description ? GetVehicleName(description, phase) : "";

    public static string GetVehicleManufacturerName(QuorCarEventProfile carEventProfile, SeasonalContentPhase phase) =>
        FindDescription(carEventProfile) is { } description ? GetVehicleManufacturerName(description, phase) : "";

    public static string GetCurrentPhaseVehicleName(QuorCarEventProfile carEventProfile) =>
        GetVehicleName(carEventProfile, carEventProfile.Phase);

    public static string GetCurrentPhaseVehicleManufacturerName(QuorCarEventProfile carEventProfile) =>
        GetVehicleManufacturerName(carEventProfile, carEventProfile.Phase);

    internal static CarEventDescription? FindDescription(QuorCarEventProfile progress) =>
        DatabaseManager.TryGetInstance?.GetCatalog<SeasonalContentCatalog>()?.FindSeasonalContent(progress.DescriptionUID)
        as CarEventDescription;

    private static List<CarEventAgent> RetrieveAgents()
    {
        List<CarEventAgent> agents = [];
        SeasonalManager.TryGetInstance?.RetrieveOngoingSeasonalAgents(agents);
        return agents;
    }

    private static CarEventAgent? Find(Predicate<CarEventDescription> isWanted) =>
        RetrieveAgents().Find(agent => agent.CarEventDescription is { } description && isWanted(description));

    private static int FindModel(VehicleProfileGeneratorSettings settings) =>
        settings.VehicleDescriptionChoice == DescriptionChoiceType.SpecificModel ? settings.SpecificVehicle : -1;
}
