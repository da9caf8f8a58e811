using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Race.Sandbox;

namespace Zorvik.Kivo.Race.Sandbox;

public static class KivoSandboxRulesHelpers
{
    /// <summary>The performance index of the car as it is tuned now.</summary>
    public static int GetPi(Racer racer) => (int)MathF.Round(RnDHelpers.GetPi(racer.Actor!.Dynamics.CurrentDynamicSettings));

    /// <summary>The race's track; none when it is unknown.</summary>
    internal static KivoTrack? FindTrack(SandboxRaceMode raceMode) => raceMode.GetRace() is { } race
        ? DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()?.FindTrack(race.TrackUID) as KivoTrack : null;
}

/// <summary>The table of all drivers, with the index of their cars.</summary>
public sealed class KivoSaveSandboxRacersData : SaveSandboxRacersData
{
    protected override int GetPi(Racer racer) => KivoSandboxRulesHelpers.GetPi(racer);
}
