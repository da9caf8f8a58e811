/*
 * Checks calculations on drops, slots, parts and stats that need no player. Two tests fill small
 * settings objects by hand, one runs on the records that ResearchRecords builds, and the last
 * works on stats alone.
 */
using Zorvik.Assets.Catalogs;
using Zorvik.Kivo.ResearchAndDevelopment;
using static PartRarity;

namespace Zorvik.Tests.Profile;

/// <summary>Tests the game data about parts, and the arithmetic of performance stats.</summary>
public sealed class ResearchCatalogTests : ProfileTest
{
    /// <summary>
    /// Ten drops at a rare rate of 0.2 contain 2 rare ones, each at the end of a group of five.
    /// Higher rarities win over lower ones: in the last row 6 * 0.34 gives two epics at positions 3
    /// and 6, three places are rare, and the one left is regular.
    /// </summary>
    [Theory]
    [InlineData(10, 0f, 0.2f, 0f, 0f, "....R....R")]
    [InlineData(4, 0f, 0f, 0.5f, 0.5f, "ELEL")]
    [InlineData(5, 0f, 0f, 1f, 1f, "LLLLL")]
    [InlineData(6, 0.5f, 0.5f, 0.34f, 0f, ".RERRE")]
    public void BlueprintRaritiesAreSpreadEvenlyOverTheDropSequence(
        int count,
        float regular,
        float rare,
        float epic,
        float legendary,
        string expected
    )
    {
        var pool = new LeagueBlueprintPool
        {
            _sequenceCount = count,
            _averageDropRate = new()
            {
                [Regular] = regular,
                [Rare] = rare,
                [Epic] = epic,
                [Legendary] = legendary,
            },
        };
        pool.PopulateSequence();
        Assert.Equal(expected, string.Concat(pool.DropSequence.Select(static rarity => ".REL"[(int)rarity])));
    }

    /// <summary>
    /// A lower number is a higher league, and each league keeps what the ones before it unlocked:
    /// league 6 has 3 + 2 = 5 slots, league 3 still has 5, and league 0 has 6.
    /// </summary>
    [Theory]
    [InlineData(10, 0)]
    [InlineData(9, 3)]
    [InlineData(6, 5)]
    [InlineData(3, 5)]
    [InlineData(0, 6)]
    public void UnlockedSlotsAddUpInHigherLeagues(int league, int expected) =>
        Assert.Equal(
            expected,
            new RnDSlotsUnlockingSettings
            {
                _deckUnlocks =
                [
                    new() { _leagueTier = 9, _unlockedSlotsNb = 3 },
                    new() { _leagueTier = 6, _unlockedSlotsNb = 2 },
                    new() { _leagueTier = 2, _unlockedSlotsNb = 1 },
                ],
            }.ComputeUnlockedSlotsNb(league)
        );

    [Fact]
    public void EachCarPartIsUnlockedInExactlyOneLeague()
    {
        KivoRnDDescription research = ResearchRecords.Build().Description!;
        Assert.All(research.PerformancePartDescs.Keys, part => Assert.InRange(research.GetPerformancePartUnlockLeague(part), 0, 9));
        Assert.Equal("[-1,0,1,2,3,-1,-1,-1]", research.GetPartRarityCountsForUpgrade(Legendary));
        int first = research.PerformancePartDescs.Keys.First();
        // Puts a part into a second pool, which makes its league ambiguous. An ambiguous part and
        // an unknown one both give -1 and differ in the error.
        research.BlueprintDropsSettings._blueprintPools[2]._partDescUIDs.Add(first);
        Assert.Equal(-1, research.GetPerformancePartUnlockLeague(first));
        ExpectError("is set in multiple leagues !");
        Assert.Equal(-1, research.GetPerformancePartUnlockLeague(5));
        ExpectError("Unable to find part with UID = 5");
    }

    [Fact]
    public void PerformanceStatsAreRoundedAndClamped()
    {
        var high = new RuntimePerformanceStats(900, 5, 7, 25, 35, -900);
        Assert.Equal((1000, -1000), ((high + high).Power, (high + high).Starter));
        // Halves are rounded to the even neighbour: 2.5 gives 2, 3.5 gives 4, 12.5 gives 12 and
        // 17.5 gives 18.
        Assert.Equal(new RuntimePerformanceStats(450, 2, 4, 12, 18, -450), high * 0.5f);
        // Each value is a percentage of the same stat in high: 10 percent of 7 is 0.7 and becomes
        // 1, and -5 percent of 5 is -0.25 and becomes 0.
        RuntimePerformanceStats tenth = new RuntimePerformanceStats(0, -5, 10, 10, 10, 1).ComputeStatAsBonusPercentage(high);
        Assert.Equal(new RuntimePerformanceStats(0, 0, 1, 2, 4, -9), tenth);
        Assert.Equal(2, new RuntimePerformanceStats(0, 10, 0, 0, 3, 9).GetStatCount());
        Assert.Equal(550, new RuntimePerformanceStats(100, 100, 100, 100, 100, 50).VehiclePI);

        // The 1003 points are divided over five stats without loss, 2 * 200 + 3 * 201, and Starter
        // gets none. Sorting leaves open which stats get the extra point.
        var spread = new RuntimePerformanceStats(1003);
        Assert.Equal((1003, 0), (spread.VehiclePI, spread.Starter));
        Assert.Equal(
            [200, 200, 201, 201, 201],
            new[] { spread.Power, spread.Aero, spread.Lightweight, spread.Brakes, spread.Handling }.Order()
        );

        PerformanceStats copy = high;
        Assert.True(high.Equals(copy));
        var read = new PerformanceStats();
        Assert.True(read.LoadFromJSON(high.SaveToJSON(null), null));
        Assert.Equal(copy, read);
        Assert.False(read.LoadFromJSON(null, null));
        ExpectError("Error while loading : ");
    }
}
