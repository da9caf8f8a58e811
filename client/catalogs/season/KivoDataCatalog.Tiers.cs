using SeasonalContent;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Tools;

namespace Zorvik.Kivo.Catalogs;

// The teams of the series by their tier on the grid.
public sealed partial class KivoDataCatalog
{
    /// <summary>Returns the teams of a tier in the season's order. Teams without a position come first.</summary>
    public List<KivoTeam> GetCurrentSeasonOfficialTeamsByTier(int startGridtier)
    {
        if (startGridtier is < 0 or > KivoConstants.START_GRID_MAX_TIER)
            Logger.LogWarning(nameof(KivoDataCatalog), $"Provided start grid tier is invalid : {startGridtier}");
        if (GetCurrentSeasonData() is not { } season)
            return [];
        return season
            .Teams.Where(team => !team.Value.IsGenericTeam && team.Value.StartGridTier == startGridtier)
            .OrderBy(team => season.TeamsOrder.IndexOf(team.Key))
            .Select(static team => team.Value)
            .ToList();
    }

    /// <summary>Returns the team whose cars are currently on offer, or null. The team changes at a regular interval.</summary>
    public KivoTeam? GetCurrentRotationTeamByTier(int startGridtier)
    {
        List<KivoTeam> teams = GetCurrentSeasonOfficialTeamsByTier(startGridtier);
        int duration = DatabaseManager
            .Instance.GetCatalog<KivoGameSettingsCatalog>()
            ?.Description?.ShopPromoSettings.MediumTierTeamBundleRotationDuration
            ?? 0;
        if (teams.Count > 0 && duration > 0)
            return teams[(int)((long)(SeasonalManager.GetSeasonalUTCNow() - DateTime.MinValue).TotalHours / duration % teams.Count)];
        Logger.LogError(nameof(KivoDataCatalog), $"No team to offer in tier {startGridtier} : {teams.Count} teams, {duration} hours each");
        return null;
    }
}
