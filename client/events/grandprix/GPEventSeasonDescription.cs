using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Event;

/// <summary>Grands prix that belong together, and who meets whom in them.</summary>
public sealed class GPEventSeasonDescription(int uniqueID) : IKivoEventDescription(uniqueID)
{
    /// <summary>Its grands prix name it by this number.</summary>
    [DtdSerializeField] internal int _seasonUID;
    [DtdSerializeField] internal GPEventSeasonRestriction? _restriction = new();
    [DtdSerializeField] internal List<int> _gpEventDescriptionUIDs = [];
    [DtdSerializeField] internal GPEventLeagueIdToLeaguePoolId _gpEventLeagueIdToLeaguePoolID = new();

    public int SeasonUID => _seasonUID;
    public GPEventSeasonRestriction? Restriction => _restriction;
    public List<int> GPEventDescriptionUIDs => _gpEventDescriptionUIDs;

    /// <summary>Leagues that aren't listed share pool 0.</summary>
    public int GetLeaguePoolIdFromLeague(int leagueId) => _gpEventLeagueIdToLeaguePoolID.GetLeaguePoolId(leagueId);
}

/// <summary>What cars of a season may do.</summary>
public sealed class GPEventSeasonRestriction : StoredRecord
{
    [DtdSerializeField] internal bool _applyCappedPI;
    [DtdSerializeField] internal int _cappedPI = -1;

    public bool ApplyCappedPI => _applyCappedPI;

    /// <summary>No car has a higher performance index.</summary>
    public int CappedPI => _cappedPI;
}

public struct LeagueIdLeaguePoolId
{
    [DtdSerializeField] public int leagueId;
    [DtdSerializeField] public int leaguePoolId;
}

/// <summary>Leagues of one pool have the same objectives and rivals.</summary>
public sealed class GPEventLeagueIdToLeaguePoolId : StoredRecord
{
    [DtdSerializeField] internal List<LeagueIdLeaguePoolId> _leagueIdToLeaguePoolIds = [];

    public List<LeagueIdLeaguePoolId> LeagueIdToLeaguePoolIds => _leagueIdToLeaguePoolIds;

    public int GetLeaguePoolId(int leagueId) => _leagueIdToLeaguePoolIds.Find(entry => entry.leagueId == leagueId).leaguePoolId;
}
