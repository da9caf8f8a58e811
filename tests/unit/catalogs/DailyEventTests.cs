/*
 * Covers the data behind daily events: weighted opponent draws, the configuration with its storage
 * and reset, and the curve that scales rewards. The objects are built in memory and need no scene.
 * Expected numbers rest partly on default values, so changing a default can break these tests.
 */
using Purchase;
using Zorvik.Serialization;

namespace Zorvik.Tests.Catalogs;

public sealed class DailyEventTests : GameTest
{
    [Fact]
    public void DailyEventOpponentsAreDrawnByTheirWeights()
    {
        var profile = new DailyEventRarityProfile(DailyEventRarity.Rare);
        // Without opponents there is nothing to draw, and the result is null.
        Assert.Null(profile.GetRandomOpponentProfile(1));
        foreach ((string name, float weight) in new[] { ("a", 1f), ("never", 0f), ("b", 1f), ("c", 2f) })
            profile.OpponentProfiles.Add(new() { Name = name, Weight = weight });

        SharedRandom.Seed(5);
        // Draws depend only on the seed passed in and must leave the shared generator as it was,
        // or they would change other random results.
        SharedRandom.State before = SharedRandom.Current;
        ILookup<string, int> drawn = Enumerable.Range(0, 4000).ToLookup(seed => profile.GetRandomOpponentProfile(seed)!.Name);
        Assert.Equal(before, SharedRandom.Current);
        // Each entry holds the sum of the weights up to and including itself. "never" adds nothing
        // to the 1 before it, so its range is empty and it can't be drawn.
        Assert.Equal([1f, 1f, 2f, 4f], profile.OpponentProfiles.Select(static each => each.CumulatedWeight));
        Assert.Empty(drawn["never"]);
        Assert.Equal(1000, Hundreds("a"));
        Assert.Equal(1000, Hundreds("b"));
        Assert.Equal(2000, Hundreds("c"));
        Assert.Equal(profile.GetRandomOpponentProfile(77), profile.GetRandomOpponentProfile(77));

        // Rounds a count to the nearest 200, which allows for chance: 1043 / 200 is about 5.2, so
        // it gives 1000. With a total weight of 4, a weight of 1 should get 1000 of the 4000
        // draws.
        int Hundreds(string name) => (int)MathF.Round(drawn[name].Count() / 200f) * 200;
    }

    [Fact]
    public void DailyEventsConfigurationKeepsItsValuesAndResetsToDefaults()
    {
        var settings = new DailyEventsConfiguration { UniqueID = 12, HubPosition = new Vector3(1f, 2f, 3f) };
        // Both events use race 7, so the search by race must return the first one.
        settings._firstDailyEvents.AddRange([new(1) { _raceId = 7 }, new(2) { _raceId = 7, _raceMode = RaceModeType.Derby }]);
        settings.RarityConfiguration[0].RewardsRandomizer.Rewards.Add(new() { Reward = new(Consumable.XP, 40) });
        Assert.True(settings.HasUniqueId());
        Assert.Equal(1, settings.FindFirstDailyEventFromRaceUID(7)!.UniqueId);
        Assert.Equal(2, settings.FindFirstDailyEventFromUniqueId(2)!.UniqueId);

        DailyEventsConfiguration read = DtdTools.Deserialize<DailyEventsConfiguration>(DtdTools.Serialize(settings))!;
        Assert.Equal(settings, read);
        // A new configuration already has rarity entries, so the stored ones must replace them and
        // not be added to them.
        Assert.Equal(5, read.RarityConfiguration.Count);
        Assert.Equal(
            "{'pickingCountMax':'1','pickingCountMin':'1','rewards':[{'pickingChance':'0.1','modifier':{'exponent':'1','p1':'0',"
                + "'p2':'0.33','p3':'0.66','p4':'1','inputMin':'0','inputMax':'1','outputMin':'0','outputMax':'1','modulo':'1'},"
                + "'reward':{'type':'XP','values':'40'}}]}",
            read.RarityConfiguration[0].RewardsRandomizer.ToJSONString().ToString()!.Replace('"', '\'')
        );
        Assert.Contains("\"dailyEventProfileRaceMode\":\"Derby\"", read.ToJSONString().ToString());

        // Clear doesn't reset everything: HubPosition keeps its value.
        read.Clear();
        Assert.False(read.HasUniqueId());
        Assert.Equal(15, read.StarsBeforeDailyEvents);
        Assert.Equal(360f, read.EventDuration);
        Assert.Equal(5, read.RarityConfiguration.Count);
        Assert.Empty(read.FirstDailyEvents);
        Assert.Equal(3f, read.HubPosition.Z);
    }

    [Fact]
    public void BezierModifierRoundsToItsModulo()
    {
        var curve = new BezierModifier
        {
            _inputMax = 10f,
            _outputMin = 1f,
            _outputMax = 3f,
            _modulo = 5f,
        };
        // Halfway, the default control points 0, 0.33, 0.66 and 1 give 0.49625, and 1 + 2 *
        // 0.49625 = 1.9925. Inputs outside 0 to 10 are limited to the ends of the curve.
        Assert.Equal(1.9925f, curve.Compute(5f), 5);
        Assert.Equal((3f, 1f), (curve.Compute(20f), curve.Compute(-3f)));
        Assert.Equal(200f, curve.Round(100f * curve.Compute(5f)));
        // Halves go to the even multiple: 12.5 / 5 = 2.5 becomes 2 and gives 10, while 17.5 / 5 =
        // 3.5 becomes 4 and gives 20.
        Assert.Equal(10f, curve.Round(12.5f));
        Assert.Equal(20f, curve.Round(17.5f));
        Assert.Equal(1f, BezierModifier.One.Compute(0.3f), 5);
    }
}
