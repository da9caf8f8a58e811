using Zorvik.Kivo.Tools;

namespace Zorvik.Kivo.Catalogs;

// The teams of the series by where they start.
public sealed partial class KivoDataCatalog
{
    /// <summary>In the order of the season; teams that it lacks come first.</summary>
    public List<KivoTeam> GetCurrentSeasonOfficialTeamsByTier(int startGridtier)
    {
        if (startGridtier is < 0 or > KivoConstants.START_GRID_MAX_TIER)
            Logger.LogWarning(nameof(KivoDataCatalog), $"Provided start grid tier is invalid : {startGridtier}");
        if (GetCurrentSeasonData() is not { } season) return [];
        return [.. season.Teams.Where(team => !team.Value.IsGenericTeam && team.Value.StartGridTier == startGridtier)
            .OrderBy(team => season.TeamsOrder.IndexOf(team.Key)).Select(static team => team.Value)];
    }
}
