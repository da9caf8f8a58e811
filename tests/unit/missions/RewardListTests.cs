/*
 * Checks how reward data in JSON becomes a list of the right class, how that list survives being
 * stored and loaded, and how it is paid into a player's wallet. The main theory passes fields to
 * the factory, fills the list it returns, prints it through `Describe` and then makes a stored
 * copy. The other tests cover damaged entries, equality, payment and the list built from a pack.
 * Payments are observed through the wallet's change event, so the number of events matters as much
 * as the amounts.
 */
using Purchase;
using Zorvik.Common;
using Zorvik.Kivo.Player;

namespace Zorvik.Tests.Missions;

/// <summary>Reads, stores and pays lists of rewards.</summary>
public sealed class RewardListTests : GameTest
{
    /// <summary>
    /// One complete winner entry. It replaces the word WINNER in a JSON text below, which keeps
    /// that text short.
    /// </summary>
    private const string Winner = """{"rank":1,"nickname":"Ada","authLogin":"a","image":false,"flagCountryCode":"de","points":2}""";

    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so the wallet starts fresh and
    /// no payment carries over.
    /// </summary>
    private readonly KivoPlayerProfile _player = new();

    /// <param name="fields">Fields of the list, in addition to 100 points and an item.</param>
    /// <param name="expected">The list's kind, currency provider and values. "Unknown" if no kind fits, and empty if the list can't be read.</param>
    [Theory]
    [InlineData("""'deliveryType':'Final','event':'12'""", "Event EventFinalReward 12 1 False")]
    [InlineData("""'deliveryType':'complete','event':12,'rank':3,'points':'1.5','league':'champion'""", "Event EventComplete 12 3 True")]
    [InlineData("""'deliveryType':'Daily'""", "")]
    [InlineData("""'deliveryType':'Daily','event':1,'Winners':[{}]""", "")]
    [InlineData(
        """'deliveryType':'Challenge','event':1,'opponentNickname':'Bo','difference':'0.25','races':[{'race':7},{'race':8}]""",
        "Challenge EventDailyReward Bo 0.25 7 8"
    )]
    [InlineData("""'deliveryType':'Challenge','event':1,'opponentNickname':'Bo','races':[]""", "")]
    [InlineData("""'deliveryType':'Instant','race':4,'star':2""", "Race RaceReward 4 2")]
    [InlineData("""'race':4,'star':2""", "Unknown")]
    [InlineData("""'deliveryType':'4','item':'hat','context':'shop'""", "Purchase Purchase hat shop")]
    [InlineData("""'deliveryType':'LevelUp','level':'5'""", "")]
    [InlineData("""'deliveryType':'LevelUp','level':'5','event':0""", "LevelUp LevelUp 5")]
    [InlineData("""'deliveryType':'Achievement'""", "Achievement Achievement")]
    [InlineData("""'deliveryType':'Tutorial'""", "Tutorial Tutorial")]
    [InlineData("""'deliveryType':'GPEvent'""", "GrandPrix GrandPrix")]
    [InlineData("""'deliveryType':'PreRegistration','Upgraded':'True'""", "PreRegistration PreRegistration True")]
    [InlineData(
        """'deliveryType':'League','league':'pro','previousLeague':'nowhere','points':5,'rank':9,'legendPoints':3,'previousSeasonPoints':4,'start':'31-12-2019 23:59:59.000'""",
        "League League Pro Starter 5 9 3 4 0 1"
    )]
    [InlineData(
        """'deliveryType':'League','league':'pro','previousLeague':'main','points':5,'rank':9,'start':'31-12-2019 23:59:59.000','end':'','earnedLegendPoints':2""",
        "League League Pro Main 5 9 0 0 2 2019"
    )]
    [InlineData(
        """'deliveryType':'LeagueLegend','league':'Legend','previousLeague':'Champion','points':5,'rank':9,'legendPoints':3""",
        "LeagueLegend League Legend Champion 5 3 9"
    )]
    [InlineData("""'deliveryType':'LeagueLegend','league':'Legend','previousLeague':'Champion','points':5,'rank':9""", "")]
    [InlineData("""'deliveryType':'Social'""", "Unknown")]
    public void DeliveryTypeDeterminesTheClassOfARewardList(string fields, string expected)
    {
        // Single quotes become double quotes, which lets the rows above stay readable. A field
        // value therefore can't contain an apostrophe.
        JSONNode json = JSONNode.Parse(
            ("{'rewards':[{'type':'ResourcePoint','value':100}],'items':[{'UID':'x'}]," + fields + "}").Replace('\'', '"')
        )!;
        // The class follows from `deliveryType`, not from the other fields: `race` and `star`
        // alone give no list, although the same fields with `Instant` give a race list. The number
        // 4, written as text, is accepted in place of a name.
        RewardList? list = RewardListFactory.InstantiateFromJson(json);
        if (list is null)
        {
            // Returning null isn't enough. The factory must also report the JSON that it couldn't
            // match.
            ExpectError("Cannot find an adequate reward list to parse the rewards : {");
            Assert.Equal("Unknown", expected);
            return;
        }
        // A list of a known kind that lacks a required field gives an empty text, which keeps it
        // apart from "Unknown". For example, `LevelUp` with only a level fails, and succeeds once
        // `event` is 0.
        Assert.Equal(expected, list.SetFromJSON(json) ? Describe(list) : "");
        if (expected.Length == 0)
            return;
        // These values come from the part of the JSON that all rows share, so this checks that
        // each kind also reads the common rewards and items.
        Assert.Equal((100, "x"), (list[0].Value, Assert.Single(list.Items)));
        // The round trip below covers the remaining kinds only.
        if (list is RewardListLeague or RewardListLeagueLegend or RewardListLevelUp)
            return;

        // A list that is stored and loaded again doesn't change.
        RewardList copy = RewardListFactory.InstantiateFromType(list.DeliveryType)!;
        // The saved JSON is turned into text and parsed again, so the copy shares no nodes with
        // the list it came from.
        Assert.True(copy.LoadFromJSON(JSONNode.Parse(list.SaveToJSON(null).ToString()), null));
        // Comparing texts also catches a changed order of fields or a changed number format.
        Assert.Equal(list.SaveToJSON(null).ToString(), copy.SaveToJSON(null).ToString());
    }

    [Fact]
    public void UnreadableRewardListEntriesAreSkipped()
    {
        var list = new RewardListAchievement();
        JSONNode? rewards = Parse(
            """{"deliveryType":"Achievement","UID":3,"rewards":[{"type":"xp","value":7,"values":9},{"type":"XP"},{"type":"XP","value":1}]}"""
        );
        // False means that something was unreadable, not that nothing was read. The first entry
        // stays with 7, because `value` wins over `values` and the case of the type is ignored.
        // The entry without an amount and the second XP entry are dropped.
        Assert.False(list.SetFromJSON(rewards));
        Assert.Equal((3, "XP : 7"), (list.UniqueId, Assert.Single(list.Rewards).ToString()));
        // The same list is filled again. The empty item is left out, and the items on both sides
        // of it keep their order.
        Assert.False(list.SetFromJSON(Parse("""{"rewards":[],"items":[{"UID":"a"},{},{"UID":"b"}]}""")));
        Assert.Equal(["a", "b"], list.Items);
        // A list without a `rewards` array is refused, whereas an empty array is a readable list.
        Assert.False(list.SetFromJSON(Parse("""{"deliveryType":"Achievement"}""")));

        // Only positive amounts are written, so of these three just the 100 points reach the JSON.
        // The amount is stored as text under `values`.
        list.Rewards = [new(Consumable.ResourcePoint, 100), new(Consumable.ResourcePoint, 0), new(Consumable.XP, -5)];
        Assert.Equal("""[{"type":"ResourcePoint","values":"100"}]""", list.ToJSONString(ignoreDirty: true)["rewards"]!.ToString());
        // The type argument makes the comparison go through the base class. Two lists of different
        // classes are unequal.
        Assert.NotEqual<RewardList>(list, new RewardListTutorial());
        // Neither the consumed flag nor the items count for equality, so the copy still equals the
        // list after both have changed.
        var copy = new RewardListAchievement(list) { AlreadyConsumed = true };
        copy.Items.Clear();
        Assert.Equal<RewardList>(list, copy);
        // The reward is found although it is another instance. The lists then differ, which also
        // shows that the copy has its own list of rewards.
        copy.Remove(new Reward(Consumable.XP, -5));
        Assert.NotEqual<RewardList>(list, copy);

        string lists = """
            [{"deliveryType":"Tutorial","rewards":[]},{"deliveryType":"Daily","event":1,"rewards":[],"Winners":[WINNER]}]
            """;
        // With several lists in the array, the last one is returned: the event list, not the
        // tutorial list. An object instead of an array is refused.
        Assert.True(RewardListFactory.TryReadReward(Parse(lists.Replace("WINNER", Winner)), out RewardList? last));
        Assert.Equal("Ada", Assert.Single(Assert.IsType<RewardListEvent>(last).Winners).Nickname);
        Assert.False(RewardListFactory.TryReadReward(Parse("{}"), out last));

        static JSONNode Parse(string text) => JSONNode.Parse(text)!;
    }

    [Fact]
    public void RewardListIsAppliedCompletelyOrNotAtAll()
    {
        List<string> heard = [];
        // Records the amounts of each change, so that a payment split into several changes would
        // show up as extra entries.
        _player.WalletProfile.PlayerWalletChangedEvent += (points, tickets, _, _, _, silent) => heard.Add($"{points} {tickets} {silent}");
        // Two entries have the same currency. They must arrive as one sum, 100 + 50 = 150,
        // together with the 3 tickets in a single event.
        var list = new RewardListRace
        {
            Rewards = [new(Consumable.ResourcePoint, 100), new(Consumable.ResourcePoint, 50), new(Consumable.KivoTicket, 3)],
        };
        list.ApplyRewardsToProfile(_player, silent: true);
        // The unsupported currency comes last, after entries that could be paid. The exception
        // must come before any of them reaches the wallet, or `heard` would contain another entry.
        list.Add(new Reward(Consumable.CupPoint, 1));
        Assert.EndsWith(
            "unhandled type : CupPoint",
            Assert.Throws<ArgumentException>(() => list.ApplyRewardsToProfile(_player, silent: true)).Message
        );
        // Taking 500 from 150 stops at 0 instead of going negative, and the tickets stay at 3.
        list.ApplyRewardToProfile(new Reward(Consumable.ResourcePoint, -500), _player, silent: false);
        Assert.Equal(["150 3 True", "0 3 False"], heard);
    }

    [Fact]
    public void EliteLeagueRewardListContainsItsPack()
    {
        // The pack's credits become tickets. Its points are 0, yet they remain in the list as an
        // entry.
        var list = new RewardListEliteLeague(new SpecialEventPackDescription { _kivoCredits = 5, _items = ["a", "b"] });
        Assert.Equal("ResourcePoint : 0, KivoTicket : 5, a, b", string.Join(", ", [.. list.Rewards, .. list.Items]));
    }

    private static string Describe(RewardList list)
    {
        // Adds the fields that only one class has. An event without a rank prints rank 1 and
        // False, so `HasRank` is needed to tell it from a real first place. The league's start
        // year shows whether the dates were read: it is 1, the default date, if `end` is absent,
        // and 2019 if `end` is there but empty.
        object[] own = list switch
        {
            RewardListChallenge challenge =>
            [
                challenge.OpponentNickname,
                challenge.TimesDifferenceInSeconds,
                .. challenge.Races.Cast<object>(),
            ],
            RewardListRace race => [race.Race, race.Star],
            RewardListEvent result => [result.Event, result.Rank, result.HasRank],
            RewardListPurchase purchase => [purchase.ItemId, purchase.Context],
            RewardListLevelUp levelUp => [levelUp.NewLevel],
            RewardListPreRegistration registration => [registration.Upgraded],
            RewardListLeague league =>
            [
                league.LeagueLevel,
                league.PreviousLeagueLevel,
                league.Points,
                league.RankInLeague,
                league.LegendPoints,
                league.PreviousSeasonPoints,
                league.EarnedLegendPoints,
                league.StartDate.Year,
            ],
            RewardListLeagueLegend legend =>
            [
                legend.LeagueLevel,
                legend.PreviousLeagueLevel,
                legend.Points,
                legend.LegendPoints,
                legend.RankInLeague,
            ],
            _ => [],
        };
        // The class name is cut after its common prefix, so `RewardListRace` prints as "Race".
        return string.Join(' ', [list.GetType().Name["RewardList".Length..], list.GetCurrencyProvider(), .. own]);
    }
}
