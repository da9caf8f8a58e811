using RaceData;
using Vehicle;
using Zorvik.AI;
using Zorvik.Common.Player;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;

namespace Zorvik.Kivo.Race;

/// <summary>Determines the strength of the rivals in a single race, by track, segment and difficulty.</summary>
public sealed class SingleRaceModeAiDifficultyComputer
{
    private const int DefaultBehaviour = 1;
    private const int DefaultExhaustion = 1;

    private static KivoSingleModeDifficultyDescription? Settings =>
        DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description?.SingleModeDifficultyDescription;

    private static KivoRaceDifficultyModifiersDescription? Modifiers =>
        DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description?.RaceDifficultyModifiers;

    public static KivoSingleModeTrackDifficultySettings? GetTrackDifficultySettings(int trackUID) =>
        Settings?.GetTrackDifficultySettings(trackUID, noDefault: false);

    public AiSetup? SelectAiSetup(KivoTrack? track, RaceModeData? raceData)
    {
        if (track is null || GetTrackDifficultySettings(track.UniqueID) is not { } settings)
            return null;
        Vector2 range = settings.GetAiProfileRange(raceData?.RaceDifficulty ?? GameDifficulty.Medium);
        return new AiSetup(range.X, range.Y, 1f, 1f, 1f, DefaultBehaviour, DefaultExhaustion);
    }

    /// <summary>Returns the performance indices of the weakest and the strongest rival.</summary>
    /// <param name="playerPi">The performance index of the player's car.</param>
    public Vector2 GetPiRange(KivoTrack? track, RaceModeData raceData, int playerPi)
    {
        Vector2 range =
            track is null || GetTrackDifficultySettings(track.UniqueID) is not { } settings
                ? Vector2.Zero
                : raceData.SegmentType switch
                {
                    SegmentType.Qualifying => settings.GetQualifyingPiRange(raceData.RaceDifficulty),
                    SegmentType.Overtaking => settings.GetOvertakingPiOffset(raceData.RaceDifficulty),
                    SegmentType.RaceStart => settings.GetRaceStartPiOffset(raceData.RaceDifficulty),
                    _ => Vector2.Zero,
                };
        range += new Vector2(playerPi, playerPi);
        if (track is null || Modifiers is not { } modifiers)
            return range;
        return range * (1f + modifiers.GetTrackPiCoefficient(track.UniqueID));
    }

    /// <summary>Sets the rivals' performance indices. The strongest rival is at the front of the grid, the weakest at the back.</summary>
    public static void SetAiPi(List<Racer> racers, Vector2 range)
    {
        float lowest = MathF.Max(0f, range.X);
        float highest = MathF.Max(0f, range.Y);
        int next = 0;
        foreach (Racer racer in Enumerable.Reverse(racers))
        {
            if (racer is not { Type: ActorType.RaceAI, Actor: { Controller: not null } car })
                continue;
            float place = racers.Count > 2 ? MathF.Min(1f, next / (racers.Count - 2f)) : 0f;
            int pi = (int)MathF.Round(lowest + (highest - lowest) * place);
            car.Dynamics.DynamicSettings = RnDHelpers.GenerateDynamicSettings(new RuntimePerformanceStats(pi));
            next++;
        }
    }

    /// <summary>Returns the player's position on the grid, from 0; -1 if it isn't defined.</summary>
    public int GetStartPosition(int trackUID, int lapCount, SegmentType segment) =>
        Settings?.GetStartPosition(trackUID, lapCount, segment) ?? -1;

    /// <summary>
    /// Returns a number by which the player's rival in qualifying is chosen: 0.5 without a best lap on the track, otherwise more than 1. It is the
    /// position of the best lap in a range of lap times that ends at 10 seconds, and every real lap takes longer.
    /// </summary>
    public float GetQualifyingRivalPiCoef(KivoTrack? track, GameDifficulty difficulty)
    {
        if (
            track is null
            || !KivoPlayerStats.ContainsTrackRecords(track.UniqueID)
            || GetTrackDifficultySettings(track.UniqueID) is not { } settings
        )
            return 0.5f;
        Vector2 range = settings.GetQualifyingLapTimeRange(difficulty);
        return (KivoPlayerStats.GetTrackRecords(track.UniqueID)!.LapTimeMS / 1000f - range.X) / (range.Y - range.X);
    }

    /// <summary>
    /// Returns the strength for the rival who should match the player. This is the middle of the range, or the strength of the player's car if the
    /// middle is negative.
    /// </summary>
    public static RuntimePerformanceStats? GetQualifyingClosestStats(Vector2 range)
    {
        float middle = (range.X + range.Y) / 2f;
        if (middle >= 0f)
            return new RuntimePerformanceStats((int)MathF.Round(middle));
        return RnDHelpers.GetRnDProfile() is { } research ? RnDHelpers.ComputeCarStats(research) : null;
    }

    public static void OverrideEvolvingRacerPi(List<Racer> racers, RuntimePerformanceStats stats)
    {
        if (GetEvolvingRacer(racers)?.Actor is { } car)
            car.Dynamics.DynamicSettings = RnDHelpers.GenerateDynamicSettings(stats);
    }

    /// <summary>Returns the rival whose strength is matched to the player's, or null. This is the second rival from the back.</summary>
    public static Racer? GetEvolvingRacer(List<Racer> racers) =>
        Enumerable
            .Reverse(racers)
            .Where(static racer => racer is { Type: ActorType.RaceAI, Actor.Controller: not null })
            .ElementAtOrDefault(1);
}
