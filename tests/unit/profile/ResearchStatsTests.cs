/*
 * Checks how the parts in a deck change a car's stats, and how stats become tuning settings. A
 * small research description made by hand keeps the sums easy: a car with 5 * 300 = 1500 points
 * and two parts. The constructor puts it into the database, where RnDHelpers finds it, and the
 * tuning test changes the bindings of that same object afterwards.
 */
using Database;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Vehicle;
using static Zorvik.Vehicle.DynamicSettingsLevelType;

namespace Zorvik.Tests.Profile;

/// <summary>The effect of fitted parts on a car.</summary>
public sealed class ResearchStatsTests : ProfileTest
{
    private const int Rare = 7;
    private const int Legendary = 8;

    private readonly KivoRnDDescription _research = new(1)
    {
        _generalSettings = new RnDGeneralSettings { _baseCarStats = new RuntimePerformanceStats(300, 300, 300, 300, 300, 0) },
        _performancePartDescs = new()
        {
            [Rare] = new PerformancePartDescription(Rare)
            {
                _performanceStats = new RuntimePerformanceStats(30, 0, 0, 0, 10, 0),
                _upgradeStats = [new RuntimePerformanceStats(4, 0, 0, 0, 0, 0), new RuntimePerformanceStats(6, 0, 0, 0, 0, 0)],
            },
            [Legendary] = new PerformancePartDescription(Legendary)
            {
                _rarity = PartRarity.Legendary,
                _performanceStats = new RuntimePerformanceStats(10, 10, 0, 0, 0, 0),
            },
        },
    };

    public ResearchStatsTests()
    {
        var catalog = DataAsset.Create<KivoRnDCatalog>();
        catalog.SetDescription(_research);
        DatabaseManager.Instance.Catalogs.Add(catalog);
    }

    // Each slot of the deck contains a rare or a legendary part of the given level. A slot can also be locked.
    [Theory]
    [InlineData("", 1500)]
    [InlineData("rare 2,legendary 1", 1554)]
    [InlineData("rare 1", 1544)]
    [InlineData("rare 2 locked,legendary 1", 1504)]
    [InlineData("legendary 1,legendary 1,rare 2", 1558)]
    public void FittedPartsImproveTheCarStats(string deck, int pi)
    {
        // Builds one slot in backend form for each entry: the kind of part, its level, and an
        // optional third word that locks the slot. An empty string gives an empty deck.
        string slots = string.Join(
            ",",
            deck.Split(',', StringSplitOptions.RemoveEmptyEntries)
                .Select(
                    static (text, i) =>
                    {
                        string[] words = text.Split(' ');
                        int part = words[0] == "rare" ? Rare : Legendary;
                        return $$"""
                            { "UID": {{i}}, "isPerformanceSlotLocked": {{(words.Length > 2 ? "true" : "false")}}, "performanceSlotPart":
                              { "UID": {{i + 10}}, "performancePartDescUID": {{part}}, "performancePartLevel": {{words[
                                1
                            ]}}, "performancePartCount": 1 } }
                            """;
                    }
                )
        );
        var profile = new RnDProfile();
        JSONNode? json = JSONNode.Parse(
            $$"""
            { "rndProfile": { "decks": [[{{slots}}]], "inventories": [[]], "researchSlotsList": [], "vipPartsChoices": [], "tracksDecksDictionary": [] } }
            """
        );
        Assert.True(profile.SetFromJSON(json));
        // The rare part gives 30 + 10 = 40, plus 4 at level 1 and another 6 at level 2. A
        // legendary part adds 10 percent of the power of the rare one, at level 2 a tenth of 30 +
        // 4 + 6, so 1500 + 50 + 4 = 1554. Two of them give 1558, even when they stand before the
        // rare part. A locked slot adds nothing itself but still counts for that bonus, hence
        // 1504.
        Assert.Equal(pi, RnDHelpers.ComputeCarStats(profile).VehiclePI);
    }

    /// <summary>The rival may choose another deck while the race loads.</summary>
    [Fact]
    public void RivalStatsChangeWhenTheRivalSelectsAnotherDeck()
    {
        JSONNode json = Describe();
        json["flagCountryCode"] = "DE";
        json["vip"] = false;
        json["helmet"] = 99;
        json["gamertagBanner"] = 99;
        json["rndProfile"] = JSONNode.Parse(
            $$"""
            { "decks": [[], [{ "UID": 1, "isPerformanceSlotLocked": false, "performanceSlotPart": { "UID": 10, "performancePartDescUID": {{Rare}}, "performancePartLevel": 1, "performancePartCount": 1 } }]],
              "inventories": [[], []], "researchSlotsList": [], "vipPartsChoices": [], "tracksDecksDictionary": [] }
            """
        );
        var rival = new KivoPublicPlayerProfile();
        Assert.True(rival.SetFromJSON(json));
        ClearErrors();
        // The first value belongs to the empty deck. The second is taken inside the event, so the
        // stats must already be those of the new deck when DeckSelected is raised.
        List<int?> values = [rival.PerformanceStats?.VehiclePI];
        rival.DeckSelected += () => values.Add(rival.PerformanceStats?.VehiclePI);
        rival.SelectDeck(1);
        Assert.Equal([1500, 1544], values);
    }

    [Fact]
    public void PerformancePointsTuneTheCarSettingsBoundToThem()
    {
        PerformanceStatsBindings usual = _research.DefaultPerformanceStatsBindings;
        // Power 600 gives EngineRpm 600 / 1000 = 0.6. Mass is bound to two stats and would get 0.6
        // + 0.5 = 1.1, which is cut to 1. AeroLoad is bound to nothing here, so 300 aero points
        // leave it at 0.
        usual._bindings = new() { [RnDPerformanceStat.Power] = [EngineRpm, Mass], [RnDPerformanceStat.Lightweight] = [Mass] };
        DynamicSettings tuning = RnDHelpers.GenerateDynamicSettings(new RuntimePerformanceStats(600, 300, 500, 0, 0, 0));
        Assert.Equal(0.6f, tuning[EngineRpm]);
        Assert.Equal(1f, tuning[Mass]);
        Assert.Equal(0f, tuning[AeroLoad]);
        // Counts back from the settings, with 1000 points for a full one, so what the cut took
        // from Mass stays lost.
        Assert.Equal(600f + 1000f, RnDHelpers.GetPi(tuning), 0.1f);

        _research._customPerformanceStatsBindings.Add(
            new()
            {
                _id = "old",
                _bindings = new() { [RnDPerformanceStat.Aero] = [AeroLoad] },
                _globalScale = 2f,
            }
        );
        RnDHelpers.CustomPerformanceStatsBindingID = "old";
        // The custom bindings apply while their id is set: 300 / 1000 * 2 = 0.6.
        Assert.Equal(0.6f, RnDHelpers.GenerateDynamicSettings(new RuntimePerformanceStats(600, 300, 0, 0, 0, 0))[AeroLoad], 0.0001f);
        // The id is static, so it would otherwise still apply in later tests.
        RnDHelpers.CustomPerformanceStatsBindingID = null;
    }

    /// <summary>
    /// A limit of -1 means none, and a sum equal to the limit stays as it is. For 200 each stat
    /// would be 66.67, and rounding each alone would give 201, so one gets 66 and the total is met.
    /// </summary>
    [Theory]
    [InlineData(-1, 100, 100, 100)]
    [InlineData(300, 100, 100, 100)]
    [InlineData(200, 66, 67, 67)]
    [InlineData(0, 0, 0, 0)]
    public void PerformanceLimitReducesStatsEvenly(int cap, int power, int aero, int lightweight) =>
        Assert.Equal(
            new RuntimePerformanceStats(power, aero, lightweight, 0, 0, 0),
            RnDHelpers.ApplyPiLimit(new RuntimePerformanceStats(100, 100, 100, 0, 0, 0), cap)
        );
}
