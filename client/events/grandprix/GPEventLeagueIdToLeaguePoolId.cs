using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Event;

public struct LeagueIdLeaguePoolId
{
    [DtdSerializeField]
    public int leagueId;

    [DtdSerializeField]
    public int leaguePoolId;
}

/// <summary>Assigns the leagues to pools. Leagues in the same pool have the same price, objectives, opponents and rewards.</summary>
public sealed class GPEventLeagueIdToLeaguePoolId : StoredRecord, IDeletable
{
    [DtdSerializeField]
    internal List<LeagueIdLeaguePoolId> _leagueIdToLeaguePoolIds = [];

    public List<LeagueIdLeaguePoolId> LeagueIdToLeaguePoolIds => _leagueIdToLeaguePoolIds;

    /// <summary>Returns the pool of a league, or 0 for a league that isn't listed.</summary>
    public int GetLeaguePoolId(int leagueId) => _leagueIdToLeaguePoolIds.Find(entry => entry.leagueId == leagueId).leaguePoolId;

    /// <summary>Returns each pool once.</summary>
    public List<int> GetLeaguePoolsIDs() => [.. _leagueIdToLeaguePoolIds.Select(static entry => entry.leaguePoolId).Distinct()];

    public JSONNode ToJSONString()
    {
        var json = new JSONClass();
        foreach (LeagueIdLeaguePoolId entry in _leagueIdToLeaguePoolIds)
            json[JSONNode.Text(entry.leagueId).AsText] = entry.leaguePoolId;
        return json;
    }

    public void Delete() { }
}
