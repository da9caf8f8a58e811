using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>The research points of each league, before they came with the player's level.</summary>
public sealed class RnDPartCostSettings : StoredRecord
{
    [DtdSerializeField] internal List<int> _leagueRnDPoints = [];

    public IReadOnlyList<int> LeagueRnDPoints => _leagueRnDPoints;
}
