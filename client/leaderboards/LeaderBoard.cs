using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>Any board of the series, as lists show it.</summary>
public interface ISeriesLeaderBoard
{
    int PlayerRank { get; }
    int Tier { get; }
    IReadOnlyList<IKivoRankField> Rows { get; }
}

/// <summary>Players in the order in which the services rank them. Nothing is sorted or counted here. It is built on the one in `leagues/boards`.</summary>
public abstract class LeaderBoard<TRow> : LeaderBoard, ISeriesLeaderBoard where TRow : IKivoRankField
{
    public IReadOnlyList<TRow> Rows { get; private set; } = [];
    IReadOnlyList<IKivoRankField> ISeriesLeaderBoard.Rows => Rows;

    /// <summary>The tier of players who compete with each other; -1 for the player's neighbourhood.</summary>
    public int Tier { get; protected set; } = None;

    public override bool SetFromJSON(JSONNode? json)
    {
        if (!base.SetFromJSON(json)) return false;
        Rows = [.. RankFields.Cast<TRow>()];
        UpdatePlayerRank(null);
        return true;
    }

    public override void UpdatePlayerRank(string? playerLogin) => PlayerRank = Rows.FirstOrDefault(static row => row.IsPlayer)?.Rank ?? PlayerRank;
}

/// <summary>One player on a leaderboard of the series.</summary>
public abstract class IKivoRankField : RankField
{
    /// <summary>Rank from 1; several may share one.</summary>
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
