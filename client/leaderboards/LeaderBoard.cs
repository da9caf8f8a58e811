using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>Any board of the series, as lists show it.</summary>
public interface ISeriesLeaderBoard
{
    int PlayerRank { get; }
    int Tier { get; }
    IReadOnlyList<IKivoRankField> Rows { get; }
}

/// <summary>Players in the order in which the services rank them.</summary>
public abstract class LeaderBoard<TRow> : IBoard, ISeriesLeaderBoard where TRow : IKivoRankField
{
    private const int None = -1;

    /// <summary>-1 for who isn't on it.</summary>
    public int PlayerRank { get; private set; } = None;
    public List<TRow> RankFields { get; } = [];
    IReadOnlyList<IKivoRankField> ISeriesLeaderBoard.Rows => RankFields;

    /// <summary>Of players who compete with each other; -1 for the player's neighbourhood.</summary>
    public int Tier { get; protected set; } = None;

    public virtual bool SetFromJSON(JSONNode? json)
    {
        if (json?[Keys.Leaderboard.Value] is not JSONArray rows) return false;
        RankFields.Clear();
        foreach (JSONNode? entry in rows)
        {
            TRow row = CreateRankField();
            if (!row.SetFromJSON(entry))
            {
                Logger.LogError(GetType().Name, $"Invalid JSON : {entry}");
                return false;
            }
            RankFields.Add(row);
        }
        PlayerRank = RankFields.Find(static row => row.IsPlayer)?.Rank ?? PlayerRank;
        return true;
    }

    protected abstract TRow CreateRankField();
}

/// <summary>One player on a leaderboard of the series.</summary>
public abstract class IKivoRankField : RankField
{
    /// <summary>From 1; several may share one.</summary>
    public int Rank { get; private set; }
    public int HelmetUID { get; private set; }

    public override bool SetFromJSON(JSONNode? json)
    {
        if (!base.SetFromJSON(json)) return false;
        if (json![Keys.UID.Value] is { } id) Login = id.AsText;
        Value = json[Keys.Value.Value].AsInt;
        (Rank, HelmetUID) = (json[Keys.Player.Ranking.Value].AsInt, json[Keys.Player.Helmet.Value].AsInt);
        return true;
    }
}
