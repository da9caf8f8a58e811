using Social;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>A race result with the points gained or lost in the league.</summary>
public sealed class RankFieldLeagueCompetition : RankFieldRace
{
    public RankFieldLeagueCompetition() { }

    public RankFieldLeagueCompetition(
        string login,
        string nickname,
        float value,
        int vehicleID,
        float vehicleIP,
        string countryCode,
        string socialID,
        SocialType socialType,
        int vehicleProfileId
    )
        : base(login, nickname, value, vehicleID, vehicleIP, countryCode, socialID, socialType, vehicleProfileId) { }

    public double DeltaPoints { get; private set; }

    public static string FormatDeltaLeaguePoints(double deltaPoints)
    {
        // A small loss may be rounded to -0. Adding 0 removes the sign.
        float points = FormatHelper.FormatLeaguePoints(deltaPoints) + 0f;
        return $"{(points > 0f ? "+" : "")}{points} {FormatHelper.GetConsumableIcon(Consumable.CupPoint)}";
    }

    public string GetFormattedDeltaLeaguePoints() => FormatDeltaLeaguePoints(DeltaPoints);

    public override string ToString() => $"{base.ToString()} - DeltaPoint = {DeltaPoints}";

    public override RankField Clone()
    {
        var copy = new RankFieldLeagueCompetition();
        copy.CloneFrom(this);
        return copy;
    }

    public override void CloneFrom(RankField source)
    {
        base.CloneFrom(source);
        if (source is RankFieldLeagueCompetition row)
            DeltaPoints = row.DeltaPoints;
    }

    public override void CloneLiteFrom(RankField source)
    {
        if (!CanCopy(source, out RankFieldLeagueCompetition row))
            return;
        base.CloneLiteFrom(row);
        DeltaPoints = row.DeltaPoints;
    }

    public override bool SetFromJSON(JSONNode? json)
    {
        if (!base.SetFromJSON(json) || json![Keys.Points.Value] is not { } points)
            return false;
        DeltaPoints = points.AsDouble;
        return true;
    }
}
