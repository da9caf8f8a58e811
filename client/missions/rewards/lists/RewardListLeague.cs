/*
 * Holds the rewards of a league season along with the player's result: points, rank, and the
 * present and previous league level. One class serves ordinary leagues and the other the top
 * league; the factory picks between them by delivery type, and both report the same currency
 * provider. SetFromJSON is the only place that sets the season's data, since the setters are
 * private and the copy constructors pass only the base part on. Both classes read levels through
 * RewardListLeague.ReadLevel.
 */
using System.Globalization;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>The rewards of a league's season.</summary>
public sealed class RewardListLeague : RewardList
{
    public RewardListLeague() { }

    /// <summary>Copies the rewards without the season's data.</summary>
    public RewardListLeague(RewardListLeague other)
        : base(other) { }

    public LeagueLevel LeagueLevel { get; private set; }
    public LeagueLevel PreviousLeagueLevel { get; private set; }
    public double Points { get; private set; }
    /// <summary>
    /// Stays at -1 until SetFromJSON has succeeded in reading the required keys, so a list without
    /// a result can be told from one with a rank.
    /// </summary>
    public int RankInLeague { get; private set; } = -1;
    /// <summary>
    /// Together with EndDate, the defaults span all of time, so a season without dates has no
    /// limits.
    /// </summary>
    public DateTime StartDate { get; private set; } = DateTime.MinValue;
    public DateTime EndDate { get; private set; } = DateTime.MaxValue;
    public double LegendPoints { get; private set; }
    public double PreviousSeasonPoints { get; private set; }
    public double EarnedLegendPoints { get; private set; }

    public static bool CanInstantiate(RewardDeliveryType deliveryType) => deliveryType == RewardDeliveryType.League;

    public static bool CanParseJSON(JSONNode json) => CanInstantiate(GetDeliveryType(json));

    public override CurrencyProvider GetCurrencyProvider() => CurrencyProvider.League;

    public override bool SetFromJSON(JSONNode json)
    {
        // The required keys are checked before any season data is assigned, so a missing one
        // leaves all properties of this class as they were.
        if (!base.SetFromJSON(json) || !HasKeys(json, Keys.Points, Keys.League, Keys.PreviousLeague, Keys.Rank))
            return false;
        // The current value is passed as the fallback, because Enum.TryParse sets its result to
        // the enum's default when it fails. An unknown league name thus keeps the level instead of
        // resetting it.
        LeagueLevel = ReadLevel(json[Keys.League.Value], LeagueLevel);
        PreviousLeagueLevel = ReadLevel(json[Keys.PreviousLeague.Value], PreviousLeagueLevel);
        Points = json[Keys.Points.Value].AsDouble;
        RankInLeague = json[Keys.Rank.Value].AsInt;
        // The dates are only taken as a pair. If the JSON has a start date but no end date, both
        // keep their earlier values, which are DateTime.MinValue and DateTime.MaxValue in a new
        // list.
        if (HasKeys(json, Keys.StartDate, Keys.EndDate))
        {
            StartDate = ReadDate(json[Keys.StartDate.Value]);
            EndDate = ReadDate(json[Keys.EndDate.Value]);
        }
        // The legend and previous season values are optional here. Each one that is absent keeps
        // its present value and doesn't make the read fail.
        if (json[Keys.LegendPoints.Value] is { } legend)
            LegendPoints = legend.AsDouble;
        if (json[Keys.PreviousSeasonPoints.Value] is { } previous)
            PreviousSeasonPoints = previous.AsDouble;
        if (json[Keys.EarnedLegendPoints.Value] is { } earned)
            EarnedLegendPoints = earned.AsDouble;
        return true;
    }

    /// <summary>
    /// The invariant culture keeps decimal points and the order of month and day the same on all
    /// devices; the default start date prints as 01/01/0001.
    /// </summary>
    public override string ToString() =>
        string.Create(
            CultureInfo.InvariantCulture,
            $" Points = {Points}\n Rank = {RankInLeague}\n Legend Points = {LegendPoints}\n Start Date = {StartDate:d}\n End Date = {EndDate:d}\nRewards [{base.ToString()}"
        );

    /// <summary>Reads a league level. Returns `present` if the JSON contains no known level.</summary>
    internal static LeagueLevel ReadLevel(JSONNode? json, LeagueLevel present) =>
        Enum.TryParse(json.AsText, ignoreCase: true, out LeagueLevel level) ? level : present;

    private static DateTime ReadDate(JSONNode? json) =>
        Utils.TryParseDateUTC(json.AsText, INetworkManager.DateFormat, CultureInfo.InvariantCulture);
}

/// <summary>The rewards of the top league.</summary>
public sealed class RewardListLeagueLegend : RewardList
{
    public RewardListLeagueLegend() { }

    /// <summary>Copies the rewards without the season's data.</summary>
    public RewardListLeagueLegend(RewardListLeagueLegend other)
        : base(other) { }

    public LeagueLevel LeagueLevel { get; private set; }
    public LeagueLevel PreviousLeagueLevel { get; private set; }
    public double Points { get; private set; }
    public double LegendPoints { get; private set; }
    public int RankInLeague { get; private set; } = -1;

    public static bool CanInstantiate(RewardDeliveryType deliveryType) => deliveryType == RewardDeliveryType.LeagueLegend;

    public static bool CanParseJSON(JSONNode json) => CanInstantiate(GetDeliveryType(json));

    public override CurrencyProvider GetCurrencyProvider() => CurrencyProvider.League;

    public override bool SetFromJSON(JSONNode json)
    {
        // Legend points are required here, while RewardListLeague treats them as optional. JSON
        // without them is rejected before any property of this class changes.
        if (!base.SetFromJSON(json) || !HasKeys(json, Keys.Points, Keys.LegendPoints, Keys.League, Keys.PreviousLeague, Keys.Rank))
            return false;
        LeagueLevel = RewardListLeague.ReadLevel(json[Keys.League.Value], LeagueLevel);
        PreviousLeagueLevel = RewardListLeague.ReadLevel(json[Keys.PreviousLeague.Value], PreviousLeagueLevel);
        Points = json[Keys.Points.Value].AsDouble;
        LegendPoints = json[Keys.LegendPoints.Value].AsDouble;
        RankInLeague = json[Keys.Rank.Value].AsInt;
        return true;
    }

    public override string ToString() =>
        $" Points = {Points}\n Rank = {RankInLeague}\n Legend Points = {LegendPoints}\nRewards [{base.ToString()}";
}
