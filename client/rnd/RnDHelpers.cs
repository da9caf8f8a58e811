using Zorvik.Kivo.Player;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.ResearchAndDevelopment;

public static class RnDHelpers
{
    /// <summary>The research of the player at this device; null while there is none.</summary>
    public static IRnDProfile? GetRnDProfile() => (GameManager.TryGetInstance?.PlayerProfile as KivoPlayerProfile)?.RndProfile;

    /// <summary>The strongest car, by its performance index, that all tuning levels are measured against.</summary>
    private const float FullTuningPI = 1500f;

    /// <summary>How a car with these points is tuned. Nothing says yet which point tunes what, so all levels are alike.</summary>
    public static DynamicSettings GenerateDynamicSettings(RuntimePerformanceStats stats) => new(Maths.Clamp01(stats.VehiclePI / FullTuningPI));
}
