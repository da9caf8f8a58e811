namespace SeasonalContent;

/// <summary>What a car event is about.</summary>
public static class CarEventHelpers
{
    /// <summary>-1 where the phase lends no car, or any.</summary>
    public static int GetVehicleModelId(CarEventDescription carEventDescription, SeasonalContentPhase phase) => phase switch
    {
        SeasonalContentPhase.Preview => FindModel(carEventDescription.AgentPreview.VehicleSettings),
        SeasonalContentPhase.Ongoing => FindModel(carEventDescription.AgentOngoing.VehicleSettings),
        _ => -1,
    };

    public static string GetVehicleName(CarEventDescription carEventDescription, SeasonalContentPhase phase) =>
        GetVehicleModelId(carEventDescription, phase) is >= 1 and var model ? VehicleHelpers.GetModelName(model) : "";

    private static int FindModel(VehicleProfileGeneratorSettings settings) =>
        settings.VehicleDescriptionChoice == DescriptionChoiceType.SpecificModel ? settings.SpecificVehicle : -1;
}
