using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Player;

/// <summary>The player's standing in the leagues, where a smaller tier is a better one.</summary>
public sealed class KivoPlayerRanking
{
    public int CupsPoints { get; private set; }
    public int LeagueTier { get; private set; }
    public int EliteLeagueTier { get; private set; }
    public int HighestLeagueReached { get; private set; }
    public int HighestEliteLeagueReached { get; private set; }

    /// <summary>From 0 to 1.</summary>
    public float SafetyRating { get; private set; }

    public void Clear()
    {
        CupsPoints = LeagueTier = EliteLeagueTier = HighestLeagueReached = HighestEliteLeagueReached = 0;
        SafetyRating = 0f;
    }

    public bool SetFromJSON(JSONNode playerJSON)
    {
        if (playerJSON[Keys.Player.Ranking.Value] is not JSONClass ranking) return false;
        CupsPoints = ranking[Keys.Ranking.CupsPoints.Value].AsInt;
        LeagueTier = ranking[Keys.Ranking.LeagueTier.Value].AsInt;
        EliteLeagueTier = ranking[Keys.Ranking.EliteLeagueTier.Value].AsInt;
        HighestLeagueReached = ranking[Keys.Ranking.HighestLeagueReached.Value].AsInt;
        HighestEliteLeagueReached = ranking[Keys.Ranking.HighestEliteLeagueReached.Value].AsInt;
        SafetyRating = ranking[Keys.Ranking.SafetyRating.Value].AsFloat;
        return true;
    }
}
