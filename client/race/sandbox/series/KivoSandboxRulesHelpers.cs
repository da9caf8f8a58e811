using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Race.Sandbox;

namespace Zorvik.Kivo.Race.Sandbox;

public static class KivoSandboxRulesHelpers
{
    /// <summary>Returns the performance index of the car with its current tuning.</summary>
    public static int GetPi(Racer racer) => (int)MathF.Round(RnDHelpers.GetPi(racer.Actor!.Dynamics.CurrentDynamicSettings));

    /// <summary>Returns the race's track; null if it is unknown.</summary>
    internal static KivoTrack? FindTrack(SandboxRaceMode raceMode) =>
        raceMode.GetRace() is { } race
            ? DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()?.FindTrack(race.TrackUID) as KivoTrack
            : null;
}

/// <summary>Saves the rivals' results, which can include the performance index of each car.</summary>
public sealed class KivoSaveSandboxRacersData : SaveSandboxRacersData
{
    protected override int GetPi(Racer racer) => KivoSandboxRulesHelpers.GetPi(racer);
}
