/*
 * Checks how a grand prix turns points into a reward tier, how a tier chooses its reward for a
 * league pool, how rewards are written as JSON, and how ranks are turned into tiers. Most cases
 * read the shared grand prix, whose three tiers come from the Tier helper. xUnit creates a new
 * instance of the class for each case, so no case sees another's changes.
 */
using Zorvik.Kivo.Event;

namespace Zorvik.Tests.Events;

public sealed class RewardTierTests : GameTest
{
    /// <summary>
    /// The order of the list matters. The second and third range overlap between 150 and 200
    /// points, so swapping them would change the tier for 170 points from 2 to 1.
    /// </summary>
    private readonly GPEventDescription _grandPrix = new(1)
    {
        _gpEventRewardsWithCondition =
        [
            Tier(3, 0, 100, RewardQuality.BRONZE),
            Tier(2, 100, 200, RewardQuality.SILVER),
            Tier(1, 150, 300, RewardQuality.GOLD, 2),
        ],
    };

    /// <summary>
    /// The lower limit of a tier is exclusive and the upper one inclusive: 0 points give no tier
    /// (-1), and 300 still give tier 1.
    /// </summary>
    [Theory]
    [InlineData(0, -1)]
    [InlineData(100, 3)]
    [InlineData(100.5, 2)]
    // Two tiers match; the first one is used.
    [InlineData(170, 2)]
    [InlineData(300, 1)]
    [InlineData(301, -1)]
    [InlineData(double.NaN, -1)]
    public void PointsDetermineTheRewardTier(double points, int tier) => Assert.Equal(tier, _grandPrix.GetRewardTier(points));

    [Fact]
    public void GrandPrixTierRewardDependsOnTheLeaguePool()
    {
        new SceneObject("database").AddComponent<Database.DatabaseManager>();
        Assert.Equal(150, _grandPrix.GetMinScoreForRewardTier(1));
        Assert.Equal(-1, _grandPrix.GetMinScoreForRewardTier(7));
        Assert.Equal(RewardQuality.GOLD, _grandPrix.GetRewardQualityByTier(1));
        Assert.Equal(RewardQuality.NONE, _grandPrix.GetRewardQualityByTier(7));
        GPEventRewardsWithCondition gold = _grandPrix.GetRewardByTier(1)!;
        // The pool is an index into the three rewards, limited to their range: -5 gives the first
        // one, and 9 the last.
        Assert.Equal([1, 2, 3, 3], new[] { -5, 1, 3, 9 }.Select(pool => gold.GetRewardForLeaguePool(pool)!.KivoCredits));
        Assert.Same(gold.Rewards[2], Assert.Single(_grandPrix.GetEventReward(1, 2)!.Rewards));
        // Unlike above, a pool past the end isn't limited to the last reward here.
        Assert.Null(_grandPrix.GetEventReward(1, 3));
        Assert.Null(_grandPrix.GetEventReward(7, 0));
        Assert.EndsWith(" 2", gold.ComputeLocalizedRewardQuality());
        // Tier 2 has the default number 0, which gives an empty text instead of "0".
        Assert.Equal("", _grandPrix.GetRewardByTier(2)!.ComputeRewardQualityNumberText());
    }

    [Fact]
    public void RewardTierJsonContainsItsRewards()
    {
        var badge = new GPEventReward { _gamertagBadgeRewardIDs = ["7"] };
        Assert.True(badge.HasSomethingToReward());
        Assert.False(new GPEventReward().HasSomethingToReward());
        var special = new GPEventRewardWithCondition { _tier = 2, _reward = badge };
        JSONNode json = special.ToJSONString();
        Assert.Equal("Percent", json["type"].AsText);
        Assert.Equal("7", json["rewards"]!["gamertagBadge"]!.AsArray[0].AsText);
        Assert.Equal(3, _grandPrix.GetRewardByTier(1)!.ToJSONString()["rewards"]!.AsArray.Count);
        Assert.NotEqual(special, new GPEventRewardWithCondition { _tier = 2 });
    }

    [Fact]
    public void RankIsAssignedToTheNarrowestTierThatContainsIt()
    {
        var tiers = new GPEventTiers();
        tiers.SetFromJSON(
            JSONNode.Parse(
                """{"tiers":[{"tier":1,"bottomRank":100},{"tier":3,"bottomRank":10,"topScore":900},{"tier":2,"bottomRank":50}]}"""
            )
        );
        // JSON without tiers keeps those read before. If it cleared them, the lookups below would
        // find nothing.
        tiers.SetFromJSON(JSONNode.Parse("{}"));
        Assert.Equal([3, 3, 2, 1, null], new[] { 1, 10, 11, 100, 101 }.Select(rank => tiers.GetTierDescByRank(rank)?.Tier));
        Assert.Equal(900, tiers.GetTierDescByTier(3)!.TopPoints);
    }

    private static GPEventRewardsWithCondition Tier(int tier, int above, int upTo, RewardQuality quality, int number = 0) =>
        new()
        {
            _tier = tier,
            _rewardQuality = quality,
            _rewardQualityNumber = number,
            _gpEventValueCondition = new GPEventValueCondition { _minValue = above, _maxValue = upTo },
            _rewards = [.. Enumerable.Range(1, 3).Select(static pool => new GPEventReward { _kivoCredits = pool })],
        };
}
