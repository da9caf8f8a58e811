using Zorvik.Kivo.Event;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>A player on a leaderboard of grands prix.</summary>
public abstract class IKivoRankFieldGP : IKivoRankField
{
    /// <summary>Always white, because the services don't send it.</summary>
    public Color TeamColor { get; } = Color.White;
    public int CarUID { get; private set; }

    public override bool SetFromJSON(JSONNode? json)
    {
        if (!base.SetFromJSON(json))
            return false;
        CarUID = json![Keys.GPEvents.CarUID.Value].AsInt;
        return true;
    }
}

/// <summary>A player's result in a grand prix, and in each of its practices, qualifications and races.</summary>
public sealed class KivoRankFieldGPEvent : IKivoRankFieldGP
{
    private readonly List<LeaderboardGPEventResult> _leaderboardResults = [];

    public LeaderboardGPEventResult? FindResult(int serieId) => _leaderboardResults.Find(result => result.SerieId == serieId);

    public override bool SetFromJSON(JSONNode? json)
    {
        if (!base.SetFromJSON(json))
            return false;
        _leaderboardResults.Clear();
        foreach (JSONNode? entry in json![Keys.GPEvents.Series.Value] as JSONArray ?? [])
        {
            var result = new LeaderboardGPEventResult();
            if (result.SetFromJSON(entry))
                _leaderboardResults.Add(result);
        }
        return true;
    }
}

/// <summary>A player's result in a season of grands prix.</summary>
/// <param name="nbRounds">The number of grands prix in the season.</param>
public sealed class KivoRankFieldGPSeason(int nbRounds) : IKivoRankFieldGP
{
    public int NbRounds => nbRounds;

    /// <summary>The number of grands prix that the player has driven.</summary>
    public int Round { get; private set; }
    public int ExperiencePoints { get; private set; }

    public override bool SetFromJSON(JSONNode? json)
    {
        if (!base.SetFromJSON(json))
            return false;
        Round = json![Keys.Count.Value].AsInt;
        ExperiencePoints = json[Keys.Wallet.XP.Value].AsInt;
        return true;
    }
}

public sealed class KivoLeaderboardGPEvent : LeaderBoard<KivoRankFieldGPEvent>
{
    public override bool SetFromJSON(JSONNode? json)
    {
        if (!base.SetFromJSON(json))
            return false;
        if (json![Keys.GPEvents.Tier.Value] is { } tier)
            Tier = tier.AsInt;
        return true;
    }

    protected override KivoRankFieldGPEvent CreateRankField() => new();
}

public sealed class KivoLeaderBoardGPSeason : LeaderBoard<KivoRankFieldGPSeason>
{
    private readonly int _nbGPEvents;

    /// <param name="tier">The only reward tier whose players are listed, or -1 for all players.</param>
    public KivoLeaderBoardGPSeason(int seasonUID, int tier)
    {
        SeasonUID = seasonUID;
        Tier = tier;
        _nbGPEvents = GPEventManager.FindSeason(seasonUID)?.GPEventDescriptionUIDs.Count ?? 0;
    }

    /// <summary>Creates an empty leaderboard for the same season and tier.</summary>
    public KivoLeaderBoardGPSeason(KivoLeaderBoardGPSeason source)
        : this(source.SeasonUID, source.Tier) { }

    public int SeasonUID { get; }

    /// <summary>Returns the player's points, or -1 if the player has no rank.</summary>
    public int GetPlayerPoints()
    {
        if (Rows.FirstOrDefault(static row => row.IsPlayer) is { Rank: > 0 } player)
            return (int)player.Value;
        Logger.LogError(nameof(KivoLeaderBoardGPSeason), $"Invalid PLayerRank{PlayerRank}");
        return -1;
    }

    protected override KivoRankFieldGPSeason CreateRankField() => new(_nbGPEvents);
}

/// <summary>A player of the best league.</summary>
public sealed class EliteLeaderboardRankField : IKivoRankField
{
    public int DuelCount { get; private set; }
    public int CupsNumber => (int)Value;

    public override bool SetFromJSON(JSONNode? json)
    {
        if (!base.SetFromJSON(json))
            return false;
        DuelCount = json![Keys.DuelsCount.Value].AsInt;
        return true;
    }
}

public sealed class KivoLeaderboardElite : LeaderBoard<EliteLeaderboardRankField>
{
    public override bool SetFromJSON(JSONNode? json)
    {
        if (!base.SetFromJSON(json))
            return false;
        if (json![Keys.Ranking.EliteLeagueTier.Value] is { } tier)
            Tier = tier.AsInt;
        return true;
    }

    protected override EliteLeaderboardRankField CreateRankField() => new();
}
