/*
 * Reads the rows and boards of grands prix and of the elite league from the services' JSON. Every
 * SetFromJSON here lets its base read first and adds its own values only after that has succeeded,
 * so a false from the base ends the reading. A board supplies its kind of row through
 * CreateRankField. The season board also gives each new row the number of grands prix, which it
 * looks up once, at its own creation.
 */
using Zorvik.Kivo.Event;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>One player in grands prix.</summary>
public abstract class IKivoRankFieldGP : IKivoRankField
{
    /// <summary>White as long as nobody tells it.</summary>
    public Color TeamColor { get; } = Color.White;
    public int CarUID { get; private set; }

    public override bool SetFromJSON(JSONNode? json)
    {
        // The base has to refuse a null node, because json is used below without another test.
        if (!base.SetFromJSON(json)) return false;
        CarUID = json![Keys.GPEvents.CarUID.Value].AsInt;
        return true;
    }
}

/// <summary>One player in a grand prix, with what each of its parts has brought him.</summary>
public sealed class KivoRankFieldGPEvent : IKivoRankFieldGP
{
    private readonly List<LeaderboardGPEventResult> _leaderboardResults = [];

    /// <summary>
    /// If several results have the same SerieId, the first one is returned. Null means that the
    /// player has no result for it.
    /// </summary>
    public LeaderboardGPEventResult? FindResult(int serieId) => _leaderboardResults.Find(result => result.SerieId == serieId);

    public override bool SetFromJSON(JSONNode? json)
    {
        if (!base.SetFromJSON(json)) return false;
        // A row can be read more than once. Without this, new results would come after the old
        // ones, and FindResult would keep returning the old.
        _leaderboardResults.Clear();
        // A missing list, or a node that isn't an array, counts as no results and doesn't make the
        // row fail.
        foreach (JSONNode? entry in json![Keys.GPEvents.Series.Value] as JSONArray ?? [])
        {
            var result = new LeaderboardGPEventResult();
            // An entry that can't be read is left out, and the rest of the row stays valid.
            if (result.SetFromJSON(entry)) _leaderboardResults.Add(result);
        }
        return true;
    }
}

/// <summary>One player in a season of grands prix.</summary>
/// <param name="nbRounds">The season's grands prix.</param>
public sealed class KivoRankFieldGPSeason(int nbRounds) : IKivoRankFieldGP
{
    /// <summary>
    /// Comes from the board that creates the row, not from the row's JSON.
    /// </summary>
    public int NbRounds => nbRounds;

    /// <summary>So many has the player driven.</summary>
    public int Round { get; private set; }
    public int ExperiencePoints { get; private set; }

    public override bool SetFromJSON(JSONNode? json)
    {
        if (!base.SetFromJSON(json)) return false;
        (Round, ExperiencePoints) = (json![Keys.Count.Value].AsInt, json[Keys.Wallet.XP.Value].AsInt);
        return true;
    }
}

public sealed class KivoLeaderboardGPEvent : LeaderBoard<KivoRankFieldGPEvent>
{
    public override bool SetFromJSON(JSONNode? json)
    {
        if (!base.SetFromJSON(json)) return false;
        // If the answer has no tier, the board keeps the one it had.
        if (json![Keys.GPEvents.Tier.Value] is { } tier) Tier = tier.AsInt;
        return true;
    }

    protected override KivoRankFieldGPEvent CreateRankField() => new();
}

public sealed class KivoLeaderBoardGPSeason : LeaderBoard<KivoRankFieldGPSeason>
{
    private readonly int _nbGPEvents;

    /// <param name="tier">-1 for the player's neighbourhood.</param>
    public KivoLeaderBoardGPSeason(int seasonUID, int tier)
    {
        (SeasonUID, Tier) = (seasonUID, tier);
        // Stays 0 if the season can't be found at this moment; it isn't looked up again later.
        _nbGPEvents = GPEventManager.FindSeason(seasonUID)?.GPEventDescriptionUIDs.Count ?? 0;
    }

    /// <summary>An empty board for the same players.</summary>
    public KivoLeaderBoardGPSeason(KivoLeaderBoardGPSeason source) : this(source.SeasonUID, source.Tier)
    {
    }

    public int SeasonUID { get; }

    /// <summary>-1, with an error, for who isn't on it.</summary>
    public int GetPlayerPoints()
    {
        // A row of the player with rank 0 counts as not being on the board. The cast drops any
        // fraction of the value.
        if (Rows.FirstOrDefault(static row => row.IsPlayer) is { Rank: > 0 } player) return (int)player.Value;
        Logger.LogError(nameof(KivoLeaderBoardGPSeason), $"Invalid PLayerRank{PlayerRank}");
        return -1;
    }

    protected override KivoRankFieldGPSeason CreateRankField() => new(_nbGPEvents);
}

/// <summary>One player of the best league.</summary>
public sealed class EliteLeaderboardRankField : IKivoRankField
{
    public int DuelCount { get; private set; }
    public int CupsNumber => (int)Value;

    public override bool SetFromJSON(JSONNode? json)
    {
        if (!base.SetFromJSON(json)) return false;
        DuelCount = json![Keys.DuelsCount.Value].AsInt;
        return true;
    }
}

public sealed class KivoLeaderboardElite : LeaderBoard<EliteLeaderboardRankField>
{
    public override bool SetFromJSON(JSONNode? json)
    {
        if (!base.SetFromJSON(json)) return false;
        if (json![Keys.Ranking.EliteLeagueTier.Value] is { } tier) Tier = tier.AsInt;
        return true;
    }

    protected override EliteLeaderboardRankField CreateRankField() => new();
}
