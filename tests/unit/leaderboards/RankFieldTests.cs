/*
 * Checks the rows of a leaderboard from the service's JSON to the text on screen. The first tests
 * read rows with SetFromJSON and copy them between row types, where a rejected row or an
 * unsuitable source must leave the old values in place. The others sort rows with the comparers,
 * format ranks, times and point changes, and switch the objects that show a change of rank. Each
 * test builds its own rows, so they share no state.
 */
using Social;
using Zorvik.Assets.Ui;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Kivo.Leaderboards;
using Zorvik.UI;

namespace Zorvik.Tests.Leaderboards;

/// <summary>The services' data about a player on a board, and how rows display it.</summary>
public sealed class RankFieldTests : GameTest
{
    /// <summary>
    /// Single quotes become double quotes, which keeps the JSON in the tests free of escapes. A
    /// value therefore can't contain an apostrophe.
    /// </summary>
    private static JSONNode Parse(string json) => JSONNode.Parse(json.Replace('\'', '"'))!;

    [Fact]
    public void RankFieldKeepsValuesMissingFromTheData()
    {
        var row = new RankField { Login = "7", Nickname = "Ben" };
        // A row without a nickname is rejected as a whole: the 3 isn't stored either, and Value
        // stays 0.
        Assert.False(row.SetFromJSON(Parse("{'value': 3}")));
        Assert.Equal(("Ben", 0f), (row.Nickname, row.Value));
        Assert.True(row.SetFromJSON(Parse("{'value': 3.5, 'nickname': 'Ada', 'socialApi': 'facebook'}")));
        Assert.Equal("7", row.Login);
        Assert.Equal("Ada", row.Nickname);
        Assert.Equal(3.5f, row.Value);
        Assert.Equal(SocialType.Facebook, row.SocialType);
        // An unknown social network is read as Dunvik.
        row.SetFromJSON(Parse("{'value': 3.5, 'nickname': 'Ada', 'socialApi': '77'}"));
        Assert.Equal(SocialType.Dunvik, row.SocialType);
    }

    /// <summary>
    /// The league's name is read regardless of case, so "pro" gives Pro. If the league is unknown
    /// or the rank is missing, the valid fields aren't taken over either: maximum points stay 0
    /// instead of 900.5, and the rank stays -1.
    /// </summary>
    [Theory]
    [InlineData("'league': 'pro', 'maximumPoints': 900.5, 'rank': 12", true)]
    [InlineData("'league': 'Ultimate', 'maximumPoints': 900.5, 'rank': 12", false)]
    [InlineData("'league': 'pro', 'maximumPoints': 900.5", false)]
    public void LeagueRankFieldRequiresAValidLeague(string values, bool isRead)
    {
        var row = new RankFieldLeague();
        Assert.Equal(isRead, row.SetFromJSON(Parse($"{{'value': 3, 'nickname': 'Ada', {values}}}")));
        Assert.Equal(
            isRead ? (LeagueLevel.Pro, 900.5, 12) : (LeagueLevel.Starter, 0.0, -1),
            (row.League, row.MaximumPointsReached, row.Rank)
        );
    }

    [Fact]
    public void ClonedRankFieldKeepsItsTypeAndValues()
    {
        var race = new RankFieldLeagueCompetition();
        // The id of a car is replaced by the id of its first model.
        Assert.True(race.SetFromJSON(Parse("{'value': 61.5, 'nickname': 'Ada', 'vehicleID': 676, 'vehicleIP': 310.5, 'points': -12.5}")));
        // The cast only succeeds because Clone creates the type of the source and not the base
        // type.
        var copy = (RankFieldLeagueCompetition)race.Clone();
        Assert.Equal(10569, copy.VehicleID);
        Assert.Equal(310.5f, copy.VehicleIP);
        Assert.Equal(-12.5, copy.DeltaPoints);
        Assert.Equal("Ada", copy.Nickname);
        var other = new RankFieldRace { Nickname = "Ben" };
        // The lite copy takes the value and the car from a related row type but leaves the name
        // alone.
        other.CloneLiteFrom(race);
        Assert.Equal("Ben", other.Nickname);
        Assert.Equal(61.5f, other.Value);
        Assert.Equal(10569, other.VehicleID);
        // A league row isn't a valid source for a race row. This is reported as an error without
        // an exception, and the target keeps its values.
        other.CloneFrom(new RankFieldLeague { Nickname = "Cem" });
        ExpectError("Cannot clone from type RankFieldLeague");
        Assert.Equal("Ben", other.Nickname);
    }

    [Fact]
    public void LeaderboardRowsWithoutAResultAreSortedLast()
    {
        List<RankField> rows = [Row("B", 0f), Row("A", 12.5f), Row("C", -1f), Row("D", 9f)];
        // Values of 0 and below count as no result. Such rows come last in both directions, and
        // among them the row of the login given to the comparer comes first, so B precedes C both
        // times.
        rows.Sort(new RankFieldIncreaseComparer("B"));
        Assert.Equal("D A B C", Names());
        rows.Sort(new RankFieldDecreaseComparer("B"));
        Assert.Equal("A D B C", Names());
        // Ranks start at 1. A player without a result has no rank, just like one who isn't in the
        // list.
        Assert.Equal(2, RankFieldHelpers.GetPlayerRankInList(rows, "D"));
        Assert.Equal(-1, RankFieldHelpers.GetPlayerRankInList(rows, "B"));
        Assert.Equal(-1, RankFieldHelpers.GetPlayerRankInList(rows, "E"));
        // In long boards, sorting compares rows with themselves.
        rows = [.. Enumerable.Range(0, 200).Select(static i => Row(i % 3 == 0 ? "B" : "A", 0f))];
        rows.Sort(new RankFieldDecreaseComparer("B"));
        // 67 of the indexes from 0 to 199 are divisible by 3, so the first 67 rows must be B.
        Assert.True(rows.Take(67).All(static row => row.Login == "B"));

        static RankField Row(string login, float value) => new() { Login = login, Value = value };
        string Names() => string.Join(' ', rows.Select(static row => row.Login));
    }

    /// <summary>
    /// Halves are rounded to the even neighbour: 2.5 gives 2 and 3.5 gives 4. The sign is chosen
    /// after rounding, so -0.4 has none. The space at the end of the expected text keeps "+2" from
    /// matching "+25".
    /// </summary>
    [Theory]
    [InlineData(2.5, "+2 ")]
    [InlineData(3.5, "+4 ")]
    [InlineData(-0.4, "0 ")]
    [InlineData(-7.0, "-7 ")]
    public void LeaguePointChangeIsRounded(double points, string start) =>
        Assert.StartsWith(start, RankFieldLeagueCompetition.FormatDeltaLeaguePoints(points));

    [Fact]
    public void RanksAndTimesAreFormattedWithDashesIfMissing()
    {
        var label = new SceneObject("Label").AddComponent<Label>();
        label.FontSize = 40f;
        RankFieldHelpers.FormatRankWithTextSize(label, 3, emptyIfRankZero: true);
        // The text after the number is set at 65% of the label's size, which is 26 for 40.
        Assert.StartsWith("3<size=26>", label.Text);
        Assert.Equal("--", RankFieldHelpers.GetRankWithTextSize(label, 0, false));
        Assert.Equal("", RankFieldHelpers.GetRankWithTextSize(label, -5, true));
        Assert.Equal("", RankFieldHelpers.FormatRank(0));
        Assert.Equal("--:--:--", RankFieldHelpers.FormatTime(0f, 0f, false));
        // 75.5 seconds are written as minutes, seconds and hundredths.
        Assert.Equal("01:15:50", RankFieldHelpers.FormatTime(75.5f, 0f, false));
        RankFieldHelpers.FormatRankWithTextSize(null, 3, emptyIfRankZero: true);
        ExpectError("Cannot set text on a null text mesh.");
    }

    [Fact]
    public void RankDeltaSwitcherShowsRiseFallNoChangeOrNewPlayer()
    {
        var switcher = new SceneObject("Delta").AddComponent<RankDeltaSwitcher>();
        SceneObject[] shown = [new("greater"), new("lesser"), new("equal"), new("new")];
        Label[] texts = [.. shown.Take(3).Select(static each => each.AddComponent<Label>())];
        switcher._objectsToSwitch = [.. shown.Take(3)];
        switcher._rankDeltaTexts = texts;
        switcher._newPlayerObject = shown[3];
        (float Value, bool IsNew, string Expected)[] cases =
        [
            (4f, false, "greater"),
            (9f, true, "new"),
            (-2f, false, "lesser"),
            (0f, false, "equal"),
        ];
        // The order matters for the last assertion. The new player's 9 comes after the 4 and must
        // not overwrite it, and each direction writes to its own label only.
        foreach ((float value, bool isNew, string expected) in cases)
        {
            switcher.SetRank(value, isNew);
            Assert.Equal(expected, Assert.Single(shown, static each => each.ActiveSelf).Name);
        }
        Assert.Equal(["4", "-2", "0"], texts.Select(static text => text.Text));
    }
}
