using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>Gives access to a leaderboard regardless of the type of its rows.</summary>
public interface ISeriesLeaderBoard
{
    int PlayerRank { get; }
    int Tier { get; }
    IReadOnlyList<IKivoRankField> Rows { get; }
}

/// <summary>A leaderboard whose order and ranks come from the services. Its base class, in `leagues/boards`, sorts the players itself.</summary>
public abstract class LeaderBoard<TRow> : LeaderBoard, ISeriesLeaderBoard
    where TRow : IKivoRankField
{
    public IReadOnlyList<TRow> Rows { get; private set; } = [];
    IReadOnlyList<IKivoRankField> ISeriesLeaderBoard.Rows => Rows;

    /// <summary>The tier whose players are listed; -1 if the leaderboard isn't limited to one tier.</summary>
    public int Tier { get; protected set; } = None;

    public override bool SetFromJSON(JSONNode? json)
    {
        if (!base.SetFromJSON(json))
            return false;
        Rows = [.. RankFields.Cast<TRow>()];
        UpdatePlayerRank(null);
        return true;
    }

    public override void UpdatePlayerRank(string? playerLogin) =>
        PlayerRank = Rows.FirstOrDefault(static row => row.IsPlayer)?.Rank ?? PlayerRank;
}

/// <summary>A player on a leaderboard, with the rank that the services sent.</summary>
public abstract class IKivoRankField : RankField
{
    /// <summary>The player's rank, which starts at 1. Several players can have the same rank.</summary>
    public int Rank { get; private set; }
    public int HelmetUID { get; private set; }

    public override bool SetFromJSON(JSONNode? json)
    {
        if (!base.SetFromJSON(json))
            return false;
        if (json![Keys.UID.Value] is { } id)
            Login = id.AsText;
        Value = json[Keys.Value.Value].AsInt;
        Rank = json[Keys.Player.Ranking.Value].AsInt;
        HelmetUID = json[Keys.Player.Helmet.Value].AsInt;
        return true;
    }
}
