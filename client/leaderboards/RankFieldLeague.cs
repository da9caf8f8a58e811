using Social;
using Zorvik.Brenik.Catalogs.MapElement;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>A player in a league of the world map's career.</summary>
public sealed class RankFieldLeague : RankField
{
    public RankFieldLeague() { }

    public RankFieldLeague(string login, string nickname, float value, string countryCode, LeagueLevel league, double maximumPointsReach)
        : base(login, nickname, value, countryCode, "", SocialType.Dunvik) => (League, MaximumPointsReached) = (league, maximumPointsReach);

    public LeagueLevel League { get; set; }

    /// <summary>The player's highest number of points so far.</summary>
    public double MaximumPointsReached { get; set; }

    /// <summary>The player's rank, which starts at 1; -1 without a rank.</summary>
    public int Rank { get; set; } = -1;

    public override string ToString() => $"[{Rank}] {Login} - {Nickname} - {Value}({MaximumPointsReached}) - {League} - {FlagCountryCode}";

    public override RankField Clone()
    {
        var copy = new RankFieldLeague();
        copy.CloneFrom(this);
        return copy;
    }

    public override void CloneFrom(RankField source)
    {
        if (!CanCopy(source, out RankFieldLeague row))
            return;
        base.CloneFrom(row);
        CopyResult(row);
    }

    public override void CloneLiteFrom(RankField source)
    {
        if (!CanCopy(source, out RankFieldLeague row))
            return;
        base.CloneLiteFrom(row);
        CopyResult(row);
    }

    public override bool SetFromJSON(JSONNode? json)
    {
        if (
            !base.SetFromJSON(json)
            || json![Keys.League.Value] is not { } league
            || json[Keys.MaximumPoints.Value] is not { } most
            || json[Keys.Rank.Value] is not { } rank
            || !Enum.TryParse(league.AsText, ignoreCase: true, out LeagueLevel level)
            || !Enum.IsDefined(level)
        )
            return false;
        League = level;
        MaximumPointsReached = most.AsDouble;
        Rank = rank.AsInt;
        return true;
    }

    private void CopyResult(RankFieldLeague row)
    {
        League = row.League;
        MaximumPointsReached = row.MaximumPointsReached;
        Rank = row.Rank;
    }
}
