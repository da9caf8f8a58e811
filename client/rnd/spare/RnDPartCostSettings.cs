using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>Research points per league, which have been replaced with points per player level.</summary>
public sealed class RnDPartCostSettings : StoredRecord
{
    [DtdSerializeField]
    internal List<int> _leagueRnDPoints = [];

    public IReadOnlyList<int> LeagueRnDPoints => _leagueRnDPoints;
}
