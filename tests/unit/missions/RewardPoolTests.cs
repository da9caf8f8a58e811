/*
 * Checks how rewards are chosen and calculated: by rank in a `RewardPool`, and by newly won stars
 * in a `RewardStar`. `Make` builds pools whose amounts reveal which rule was used, and `Write`
 * reduces rewards to these amounts. The star tests load coefficients into a configuration, or
 * reach them through a `GameManager` that must exist before the race reward is calculated.
 */
using Purchase;
using Zorvik.Common;

namespace Zorvik.Tests.Missions;

/// <summary>The rewards for ranks and stars.</summary>
public sealed class RewardPoolTests : GameTest
{
    /// <summary>
    /// The rules end at ranks 1, 3 and 10. Rank 3 still belongs to the second rule, and rank 0 is
    /// treated like rank 1. Rank 11 is past the last rule, so it gets the default reward and index
    /// -1.
    /// </summary>
    [Theory]
    [InlineData(0, "10", 0)]
    [InlineData(1, "10", 0)]
    [InlineData(3, "30", 1)]
    [InlineData(10, "100", 2)]
    [InlineData(11, "7", -1)]
    public void RewardPoolFindsTheRewardRuleForARank(int rank, string expected, int index)
    {
        RewardPool pool = Make(1, 3, 10);
        Assert.Equal(expected, Write(pool.GetRewardsForRank(rank, 0f)));
        Assert.Equal(index, pool.GetRewardRuleIndexForRank(rank));
    }

    [Theory]
    [InlineData(20, "1-1 10, 2-3 30, 4-10 100, 11-20 7", "")]
    [InlineData(11, "1-1 10, 2-3 30, 4-10 100", "7")]
    public void RewardPoolListsRankRangesWithTheirRewards(int maxRank, string expected, string remaining)
    {
        List<List<Reward>> rewards = [];
        List<(int First, int Last)> ranges = [];
        List<Reward> rest = [];
        // The ranks after the last rule get the default reward. Up to rank 20 they form the range
        // 11-20, but if only rank 11 is left, its reward goes to `rest` and no range is added.
        Make(1, 3, 10).GetAllRewards(rewards, ranges, maxRank, fillRules: true, modifierInput: 0f, rest);
        Assert.Equal(expected, string.Join(", ", ranges.Zip(rewards, static (range, each) => $"{range.First}-{range.Last} {Write(each)}")));
        Assert.Equal(remaining, Write(rest));
    }

    [Theory]
    [InlineData(5f, 25, 10)]
    [InlineData(5f, 35, 20)]
    [InlineData(0f, 25, 12)]
    public void RewardCurveScalesAndRoundsAmounts(float step, int amount, int expected)
    {
        // A Bezier curve with four equal control points is flat, so the factor is 0.5 for any
        // input, including the 0.3 below. 25 becomes 12.5, which is 2.5 steps of 5 and rounds to
        // 10. 35 becomes 17.5, or 3.5 steps, and rounds to 20. Step 0 turns off the steps and
        // gives 12.
        var pool = new RewardPool
        {
            BezierModifier = new BezierModifier(BezierModifier.One)
            {
                _p1 = 0.5f,
                _p2 = 0.5f,
                _p3 = 0.5f,
                _p4 = 0.5f,
                _modulo = step,
            },
        };
        Assert.Equal(expected, pool.GetModifiedReward(new Reward(Consumable.XP, amount), 0.3f).Value);
        // The modifier is the only difference from an empty pool, so it must be both copied and
        // compared.
        Assert.Equal(pool, new RewardPool(pool));
        Assert.NotEqual(pool, new RewardPool());
    }

    [Fact]
    public void CollapsedRewardPoolsGetTheSameRankRanges()
    {
        RewardPool first = new();
        RewardPool second = new();
        // Both pools are split at each other's limits. At rank 2 the first pool is already in its
        // second rule (30), while the second is still in its first (20). The result ends at rank
        // 3, where the shorter pool ends.
        RewardPool.CollapseListRulers(Make(1, 3), Make(2, 5), first, second);
        Assert.Equal("1 10, 2 30, 3 30 | 1 20, 2 20, 3 50", $"{Describe(first)} | {Describe(second)}");

        static string Describe(RewardPool pool) =>
            string.Join(", ", pool.RewardRules.Select(static rule => $"{rule.MinRank} {Write(rule.Rewards)}"));
    }

    [Fact]
    public void RewardPoolReportsWhetherItHasAnyRewards()
    {
        var pool = new RewardPool();
        Assert.False(pool.HaveMinimumReward());
        // The default entries count as rewards here, although `RemoveEmptyRewards` then removes
        // them as empty.
        pool.SetRewardsByDefault();
        Assert.True(pool.HaveMinimumReward());
        pool.RemoveEmptyRewards();
        Assert.False(pool.HaveMinimumReward());
        pool.Clone(new RewardStar());
        Assert.Single(pool.RewardRules);
    }

    [Fact]
    public void DuplicateStarCoefficientOfACurrencyIsIgnored()
    {
        var rules = new RewardStarConfiguration();
        JSONNode? coefficients = JSONNode.Parse(
            """
            [{ "star": 1, "values": [{ "currency": "resourcepoint", "value": 0.5 }, { "currency": "ResourcePoint", "value": 9 }] },
                { "star": 4, "values": [{ "currency": "ResourcePoint", "value": 1 }] }]
            """
        );
        // Currency names ignore case, so the second entry is a duplicate and the first value, 0.5,
        // stays. Neither the duplicate nor the unknown star 4 makes the call fail; they are only
        // reported.
        Assert.True(rules.SetFromJSON(coefficients));
        Assert.Equal(0.5f, rules.OneStarCoefficients[Consumable.ResourcePoint]);
        Assert.Empty(rules.RepeatCoefficients);
        ExpectError("already contained in star 1");
        ExpectError("Cannot set reward coefficient for star 4");
        // Star 2 has no values, so the call fails, but star -1 before it has been stored. The
        // coefficients of the earlier call are gone.
        Assert.False(
            rules.SetFromJSON(JSONNode.Parse("""[{ "star": -1, "values": [{ "currency": "XP", "value": 2 }] }, { "star": 2 }]"""))
        );
        Assert.Equal(2f, rules.ChocolatCoefficients[Consumable.XP]);
        Assert.Empty(rules.OneStarCoefficients);
    }

    [Theory]
    [InlineData(0, "ResourcePoint : 1300, KivoTicket : 5")]
    [InlineData(1, "ResourcePoint : 750, KivoTicket : 5")]
    [InlineData(3, "ResourcePoint : 100")]
    public void AlreadyOwnedStarsReduceTheRaceReward(int ownedStars, string expected)
    {
        // `GetRewardsForFullStars` takes no configuration, so the coefficients have to be in the
        // game manager's settings.
        var game = new SceneObject("Game").AddComponent<GameManager>();
        game.ServerSettings = new ServerSettings();
        foreach ((int star, float coefficient) in new[] { (0, 0.1f), (1, 0.5f), (2, 0.3f), (3, 0.2f) })
            game.ServerSettings.RewardConfiguration.AddRewardCoefficient(star, Consumable.ResourcePoint, coefficient);
        // With no stars owned, 1000 × (0.5 + 0.3 + 0.2) plus the extra 100 and 200 gives 1300.
        // With one owned, its share is multiplied by star 0's coefficient: 1000 × (0.1 × 0.5 + 0.3
        // + 0.2) = 550, plus 200, gives 750. With three owned, only 1000 × 0.1 = 100 is left,
        // without extras.
        var race = new RewardStar { RewardBaseList = { Rewards = [new(Consumable.ResourcePoint, 1000)] } };
        race.AddRewardList(1, [new(Consumable.ResourcePoint, 100)]);
        race.AddRewardList(2, [new(Consumable.KivoTicket, 5)]);
        race.AddRewardList(3, [new(Consumable.ResourcePoint, 200)]);
        Assert.Equal(expected, string.Join(", ", race.GetRewardsForFullStars(ownedStars)));
        var copy = new RewardStar();
        copy.Clone(race);
        Assert.Equal(race, copy);
        Assert.True(copy.HaveMinimumReward());
        // The change must not reach the original, so the clone needs its own reward objects and
        // not just its own lists.
        copy.StarList[2].Rewards[0].Value = 1;
        Assert.NotEqual(race, copy);
    }

    /// <summary>
    /// Each number is the last rank of a rule and pays ten times as much XP. The default 7 isn't a
    /// multiple of ten, so it can't be confused with a rule.
    /// </summary>
    private static RewardPool Make(params int[] lastRanks) =>
        new()
        {
            RewardRules = [.. lastRanks.Select(static rank => new RewardRule(rank, [new Reward(Consumable.XP, rank * 10)]))],
            DefaultRewards = new RewardRule(1, [new Reward(Consumable.XP, 7)]),
        };

    /// <summary>
    /// Leaves out the currency. An empty list gives an empty text.
    /// </summary>
    private static string Write(List<Reward> rewards) => string.Join(' ', rewards.Select(static reward => reward.Value));
}
