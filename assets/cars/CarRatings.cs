using Vehicle;

namespace Zorvik.Assets.Cars;

/// <summary>Creates the settings by which cars are rated: the ranges of the bars, and the weights of the part groups.</summary>
internal static class CarRatings
{
    /// <summary>The performance index of the game's cars before scaling. It is similar for all of them.</summary>
    private const float MeasuredIndex = 1209f;

    public static VehicleStatisticsSettings Make(ContentOutput content) =>
        content.Data<VehicleStatisticsSettings>(nameof(VehicleStatisticsSettings), static settings =>
        {
            // Lower times and distances fill more of a bar.
            settings._gaugeSpeedMin = 150f;
            settings._gaugeSpeedMax = 375f;
            settings._gaugeAgilityMin = 0f;
            settings._gaugeAgilityMax = 4f;
            settings._gaugeAccelerationMin = 5f;
            settings._gaugeAccelerationMax = 2f;
            settings._gaugeBrakeMin = 35f;
            settings._gaugeBrakeMax = 17f;
            // Scale the performance index so that it matches the index that research and rivals use.
            settings._ipFinalFactor = Catalogs.ResearchRecords.BaseIndex / MeasuredIndex;
            Set(settings._agilityComputingFactors, (StatisticsParts.Tires, 2f), (StatisticsParts.Aero, 2f), (StatisticsParts.Weight, 1f));
            Set(settings._overpowerThrustComputingFactors, (StatisticsParts.Engine, 2f), (StatisticsParts.Gearbox, 1f));
            Set(settings._overpowerAdherenceComputingFactors, (StatisticsParts.Tires, 2f), (StatisticsParts.Aero, 1f));
            // With all parts at their maximum, the car reaches ten points of progress.
            Array.Fill(settings._partsProgressionComputingFactors, 10f / settings._partsProgressionComputingFactors.Length);
            Array.Fill(settings._partsProgressionSubClassFactors, 1f);
        });

    private static void Set(float[] factors, params ReadOnlySpan<(StatisticsParts Group, float Factor)> shares)
    {
        foreach ((StatisticsParts group, float factor) in shares)
            factors[(int)group] = factor;
    }
}
