using Zorvik.Kivo.Tools;

namespace Zorvik.Kivo.Catalogs;

// Selects the drivers on a grid. Both players of a duel must get the same drivers from the same seed, so keep the order of the random draws.
public sealed partial class KivoDataCatalog
{
    /// <summary>
    /// Returns the IDs of random drivers, in the order of their tiers on the grid. If too few drivers are free, the missing IDs are -1.
    /// </summary>
    /// <param name="alreadyUsedModelDescUIDs">The cars of the player and, in a duel, of the opponent. Each car takes a seat of its team.</param>
    public int[]? GetRandomPilotsUIDsFromDate(
        int pilotsNeededCount,
        int raceYear,
        IReadOnlyList<int> alreadyUsedModelDescUIDs,
        int randomSeed,
        IReadOnlyList<int>? pilotsUIDsToExclude
    )
    {
        if (pilotsNeededCount == 0)
            return [];
        if (GetKivoSeasonData(raceYear) is not { Pilots: { } pilots } season || pilots.Count < pilotsNeededCount)
        {
            Logger.LogError(nameof(KivoDataCatalog), $"Either your season data ({raceYear}) is empty or you don't have enough pilots.");
            return null;
        }
        SharedRandom.State state = SharedRandom.Current;
        try
        {
            SharedRandom.Seed(randomSeed);
            List<int>[] tiers = FillTiers(season, raceYear, alreadyUsedModelDescUIDs, pilotsUIDsToExclude);
            foreach (List<int> tier in tiers)
                tier.Shuffle();

            // The middle tier is shortened, or filled up with -1.
            int outside = tiers[0].Count + tiers[^1].Count;
            tiers[1].Resize(Math.Clamp(pilotsNeededCount - outside, 0, pilotsNeededCount), None);
            return [.. tiers.SelectMany(static tier => tier).Take(pilotsNeededCount)];
        }
        finally
        {
            SharedRandom.Current = state;
        }
    }

    private List<int>[] FillTiers(
        KivoSeasonData season,
        int raceYear,
        IReadOnlyList<int> alreadyUsedModelDescUIDs,
        IReadOnlyList<int>? pilotsUIDsToExclude
    )
    {
        var tiers = new List<int>[KivoConstants.START_GRID_MAX_TIER + 1];
        for (int i = 0; i < tiers.Length; i++)
            tiers[i] = [];
        List<int> usedTeams = alreadyUsedModelDescUIDs
            .Select(car => GetTeamByModelDescUID(car, raceYear))
            .Where(static team => team is { IsGenericTeam: false })
            .Select(static team => team!.UniqueID)
            .ToList();

        foreach (KivoTeam team in season.Teams.Values)
        {
            if (team.IsGenericTeam)
                continue;
            List<int> drivers = GetPilotsUIDsFromTeamUID(season, team.UniqueID);
            for (int i = 0; i < (pilotsUIDsToExclude?.Count ?? 0); i++)
            {
                if (!drivers.Remove(pilotsUIDsToExclude![i]))
                    continue;
                Logger.Log(nameof(KivoDataCatalog), $"Removing pilot with UID {pilotsUIDsToExclude[i]} at index {i}");
            }
            drivers.Shuffle();

            int seats = KivoConstants.MAX_CARS_ALLOWED_PER_TEAM - usedTeams.Count(used => used == team.UniqueID);
            if ((uint)team.StartGridTier < (uint)tiers.Length)
                tiers[team.StartGridTier].AddRange(drivers.Take(seats));
            else
                Logger.LogError(nameof(KivoDataCatalog), $"Team {team.UniqueID} has an invalid grid tier : {team.StartGridTier}");
        }
        return tiers;
    }
}
