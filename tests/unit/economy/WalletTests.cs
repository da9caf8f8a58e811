/*
 * Checks the player's wallet, the events it raises, the balances it takes from the server and the
 * arithmetic of price dictionaries. The constructor subscribes OnWalletChanged, which writes each
 * wallet event as a line into _received, and tests compare that list to see both the values and
 * the number of events. The test framework creates a new instance per test, so wallet and list
 * start empty. One test replaces this list with Counter, an adapter that notes what analytics is
 * told.
 */
using Analytics;
using Purchase;
using Zorvik.Common;

namespace Zorvik.Tests.Economy;

public sealed class WalletTests : GameTest
{
    private readonly WalletProfile _wallet = new();
    private readonly List<string> _received = [];

    public WalletTests() => _wallet.PlayerWalletChangedEvent += OnWalletChanged;

    [Fact]
    public void WalletBalancesNeverBecomeNegative()
    {
        // Paying 50 out of 30 stops at 0. The two calls that change nothing add a single entry
        // between them, and the last call changes two currencies but raises one event.
        Pay(30f);
        Pay(-50f);
        _wallet.ApplyCurrency(Consumable.ResourcePoint, 0f, silent: false, raiseEvent: true);
        Dictionary<Consumable, float> nothing = [];
        Dictionary<Consumable, float> some = new() { [Consumable.XP] = 7f, [Consumable.KivoTicket] = 2f };
        _wallet.ApplyAdditiveCurrencies(nothing, CurrencyProvider.Debug, silent: false);
        _wallet.ApplyAdditiveCurrencies(some, CurrencyProvider.Debug, silent: true);
        Assert.Equal(["30 0 0 False", "0 0 0 False", "0 0 0 False", "0 2 7 True"], _received);

        // A currency that the wallet doesn't hold changes nothing and raises no event, so the list
        // keeps its 4 entries. This one call logs the error twice, hence the two expectations.
        _wallet.ApplyAdditiveCurrency(Consumable.CupPoint, 5f, CurrencyProvider.Debug, silent: false);
        Assert.Equal(4, _received.Count);
        ExpectError("Currency CupPoint is not handled by wallet profile.");
        ExpectError("Currency CupPoint is not handled by wallet profile.");

        void Pay(float amount) => _wallet.ApplyAdditiveCurrency(Consumable.ResourcePoint, amount, CurrencyProvider.Debug, silent: false);
    }

    [Fact]
    public void TicketBalanceFromTheServerIsAppliedOnceEnabled()
    {
        Assert.True(Read(resources: "12.5", tickets: "100"));
        // The switch is static, so it acts on wallets in general and is turned on again below.
        // While it is off, resource points from the server are still applied, but tickets stay at
        // 100.
        WalletProfile.EnableSetKivoTicketsFromServer(false);
        Assert.True(Read(resources: "40", tickets: "110"));
        Assert.True(Read(resources: "41", tickets: "120"));
        Assert.Equal((41f, 100f), (_wallet.ResourcePoints, _wallet.KivoTickets));
        WalletProfile.EnableSetKivoTicketsFromServer(true);
        // The wallet remembers the latest ticket balance it was sent, 120 and not 110, and applies
        // it here. The second call finds nothing new and raises no event.
        _wallet.RestoreLatestCurrenciesServerValues(triggerWalletChangedEvent: true);
        _wallet.RestoreLatestCurrenciesServerValues(triggerWalletChangedEvent: true);
        Assert.Equal(["12 100 1 False", "40 100 1 False", "41 100 1 False", "41 120 1 False"], _received);

        var copy = new WalletProfile();
        Assert.True(copy.LoadFromJSON(_wallet.SaveToJSON(null), null));
        Assert.Equal(_wallet.ToString(), copy.ToString());
        // Without resourcePoints the read fails as a whole: the 5 tickets in the same object
        // aren't applied, and the copy still has 120 at the end.
        Assert.False(copy.SetFromJSON(JSONNode.Parse("""{ "wallet": { "xp": 1, "kivoTickets": 5 } }""")));
        ExpectError("retrieve a currency from");
        Assert.False(copy.SetFromJSON(null));
        ExpectError("retrieve player currencies JSON");
        Assert.Equal(120f, copy.KivoTickets);

        // The resource points are passed as a JSON string and the tickets as a number, so both
        // notations are covered.
        bool Read(string resources, string tickets) =>
            _wallet.SetFromJSON(
                JSONNode.Parse($$"""{ "wallet": { "resourcePoints": "{{resources}}", "kivoTickets": {{tickets}}, "xp": 1 } }""")
            );
    }

    [Fact]
    public void WalletChangesAreReportedToAnalytics()
    {
        var analytics = new SceneObject("Analytics").AddComponent<AnalyticsManager>();
        analytics._debugMode = true;
        var counter = new Counter(analytics);
        analytics.GetService<ShopService>()!.AddAdapters(counter);
        // Amounts reach analytics as integers with the fraction cut off, so 10.9 becomes 10. The
        // second call reports the requested -50 although the wallet holds less. Silent changes are
        // reported too.
        _wallet.ApplyAdditiveCurrency(Consumable.KivoTicket, 10.9f, CurrencyProvider.RaceReward, silent: true);
        _wallet.ApplyAdditiveCurrency(Consumable.KivoTicket, -50f, CurrencyProvider.Purchase, silent: true);
        Assert.Equal(["RaceReward KivoTicket 10", "Purchase KivoTicket -50"], counter.Received);
    }

    [Fact]
    public void WalletEventsAreRaisedOncePerChange()
    {
        // The constructor has already added this handler. An ordinary C# event would now call it
        // twice, but the wallet notes it once, and the single removal below is enough to end the
        // calls.
        _wallet.PlayerWalletChangedEvent += OnWalletChanged;
        _wallet.PlayerLevelChanged += level => _received.Add($"level {level}");
        _wallet.PlayerXPChanged += experience => _received.Add($"xp {experience}");
        // Setting the same level again raises nothing, and neither does a silent change of
        // experience. XP set through ApplyCurrency raises the wallet event, but not
        // PlayerXPChanged.
        _wallet._Level = 3;
        _wallet._Level = 3;
        _wallet.SetExperiencePoints(8, silent: false);
        _wallet.SetExperiencePoints(9, silent: true);
        _wallet.ApplyCurrency(Consumable.XP, 5f, silent: false, raiseEvent: true);
        _wallet.PlayerWalletChangedEvent -= OnWalletChanged;
        _wallet.ApplyCurrency(Consumable.XP, 6f, silent: false, raiseEvent: true);
        Assert.Equal(["level 3", "xp 8", "0 0 5 False"], _received);
    }

    [Fact]
    public void PricesAreAddedAndCompared()
    {
        var points = new ConsumablesDictionary { [Consumable.ResourcePoint] = 100f };
        var tickets = new ConsumablesDictionary { [Consumable.KivoTicket] = 5f };
        // A currency missing on one side counts as 0, so the difference can hold negative amounts.
        // Entries that reach 0 by arithmetic are dropped, which is why adding the tickets back
        // equals the former points.
        ConsumablesDictionary difference = points - tickets;
        Assert.Equal("ResourcePoint 100, KivoTicket -5", Write(difference));
        Assert.Equal("ResourcePoint 100", Write(difference + tickets));
        Assert.True(difference + tickets == points && points != tickets);
        Assert.Equal("ResourcePoint 250", Write(points * 2.5f));
        // An entry set to 0 by hand stays in the dictionary: it counts as empty for IsEmpty but
        // isn't equal to a dictionary without entries.
        var zero = new ConsumablesDictionary { [Consumable.XP] = 0f };
        Assert.Empty(points * 0f);
        Assert.True(zero.IsEmpty());
        Assert.False(zero == []);
        // The missing amount loses its fraction, 30.7 becoming 30, and XP isn't listed although
        // the wallet has none.
        Assert.Equal(
            "ResourcePoint 30",
            Write(_wallet.ComputeMissingConsumables(new() { [Consumable.ResourcePoint] = 30.7f, [Consumable.XP] = 1f }))
        );

        ConsumablesDictionary both = points + tickets;
        ConsumablesDictionary more = new(points) { [Consumable.XP] = 1f };
        // Currencies have ranks, and a higher one decides before the amounts of a lower one. Five
        // tickets beat 900 points, and points added to equal tickets make no difference. XP on top
        // of equal points does count, and null sorts first.
        Assert.Equal(1, tickets.CompareTo(points * 9f));
        Assert.Equal(-1, points.CompareTo(tickets));
        Assert.Equal(0, both.CompareTo(tickets));
        Assert.Equal(1, more.CompareTo(points));
        Assert.Equal(1, points.CompareTo(null));
    }

    private static string Write(ConsumablesDictionary amounts) =>
        string.Join(", ", amounts.Select(static each => $"{each.Key} {each.Value}"));

    private void OnWalletChanged(float resourcePoints, float kivoTickets, float xp, float oldCurrency1, float oldCurrency2, bool silent) =>
        _received.Add($"{resourcePoints} {kivoTickets} {xp} {silent}");

    /// <summary>
    /// Added to the ShopService as an adapter, it receives the currency changes that the wallet
    /// reports.
    /// </summary>
    private sealed class Counter(AnalyticsManager analytics) : ApiService(analytics), IShopServiceAPI
    {
        public List<string> Received { get; } = [];

        public override AnalyticsAPI Provider => AnalyticsAPI.ProductAnalytics;

        public void CurrencyChanged(PlayerData player, string source, Consumable currency, int amount) =>
            Received.Add($"{source} {currency} {amount}");
    }
}
