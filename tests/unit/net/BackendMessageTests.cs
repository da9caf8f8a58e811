using Zorvik.Network;

namespace Zorvik.Tests.Net;

public sealed class BackendMessageTests : GameTest
{
    private const string LevelUp = """{"level":4,"rndPoints":"2","deckCount":1,"rewards":[""";

    /// <summary>What the game receives with each message, or the error.</summary>
    [Theory]
    [InlineData(
        "leagueChanged",
        """{"previousLeagueTier":9,"nextLeagueTier":8,"newHighestLeague":"true","shopProfile":{"a":1}}""",
        """league 9 8 True {"a":1}"""
    )]
    [InlineData(
        "leagueChanged",
        """{"previousLeagueTier":9,"nextLeagueTier":8,"newHighestLeague":true}""",
        "League changed data is incorrect"
    )]
    [InlineData("eliteLeagueChanged", """{"previousLeagueTier":1,"nextLeagueTier":0,"newHighestLeague":false}""", "elite 1 0 False")]
    [InlineData("eliteLeagueChanged", """{"previousLeagueTier":1,"nextLeagueTier":0}""", "League changed data is incorrect")]
    [InlineData("currencyBalanceChanged", """{"balance":120,"xp":5,"kivoTickets":20}""", "KivoTicket 20 120")]
    [InlineData("currencyBalanceChanged", """{"balance":120,"xp":0}""", "")]
    [InlineData("currencyBalanceChanged", """{"balance":120}""", "Currency balanced changed data is incorrect")]
    [InlineData("levelChanged", LevelUp + "]}", "level 4 2 1, 0 lists ")]
    [InlineData(
        "levelChanged",
        LevelUp
            + """
                {"deliveryType":"LevelUp","event":0,"rewards":[{"type":"XP","value":7},{"type":"xp","values":"3"}]},
                {"deliveryType":"LevelUp","event":0,"rewards":[{"type":"ResourcePoint","value":100}]},
                {"deliveryType":"LevelUp","event":0,"rewards":[{"type":"XP"}]}]}
                """,
        "level 4 2 1, 2 lists XP 10 ResourcePoint 100"
    )]
    [InlineData("levelChanged", """{"level":4}""", "Level changed data is incorrect")]
    [InlineData("weather", "{}", "not recognized")]
    public void BackendMessagesRaiseTheirEvents(string code, string data, string heard)
    {
        GSMessageHelper messages = GSMessageHelper.Instance;
        List<string> news = [];
        messages.LeagueChangedEvent += (previous, next, isHighest, shop) => news.Add($"league {previous} {next} {isHighest} {shop}");
        messages.EliteLeagueChangedEvent += (previous, next, isHighest) => news.Add($"elite {previous} {next} {isHighest}");
        messages.CurrencyBalanceChangedEvent += (currency, amount, balance) => news.Add($"{currency} {amount} {balance}");
        messages.LevelChangedEvent += (level, gained, currencies, rewards) =>
            news.Add(
                $"level {level} {gained.RndPointsGained} {gained.DecksCountGained}, {rewards.Count} lists "
                    + string.Join(' ', currencies.Select(static each => $"{each.Key} {each.Value}"))
            );
        messages.OnMessageReceived(code + "ExtensionCode", JSONNode.Parse(data)!);
        if (Errors.Count > 0)
            ExpectError(heard);
        else
            Assert.Equal(heard, string.Concat(news));
    }
}
