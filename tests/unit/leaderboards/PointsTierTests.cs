/*
 * Checks how a grand prix tier shows a reward as locked or taken, and which heap icon goes with an
 * amount. The first test puts a catalog, a database and an event manager in the scene, then calls
 * Show again after each change to the season's end or to the player's profile. The second test
 * works on a plain list of thresholds that has to be sorted before the lookup.
 */
using Database;
using SeasonalContent;
using Zorvik.Assets.Catalogs;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Network;
using Zorvik.Tests.Ui;
using Zorvik.UI;

namespace Zorvik.Tests.Leaderboards;

/// <summary>The rewards that a tier of a grand prix shows.</summary>
public sealed class PointsTierTests : UiTest
{
    [Fact]
    public void PassRewardsAreLockedWhileThePassCanStillBeBought()
    {
        SeasonalContentCatalog catalog = DataAsset.Create<SeasonalContentCatalog>();
        catalog.SetDatabaseData(GrandPrixRecords.Build());
        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.Add(catalog);
        GPEventManager events = new SceneObject("Events").AddComponent<GPEventManager>();
        GPEventSeasonDescription season = events
            .SeasonalContentCatalog.GetContentDescriptions<GPEventSeasonDescription>()
            .First(static each => each.UseSeasonPass);
        // The clock is read once, so that SetEnd measures each season length from the same moment.
        DateTime now = SeasonalManager.GetSeasonalUTCNow();
        SetEnd(60);
        events.SetCurSeason(season);
        GPEventLevelReward tier = Child(Canvas.Transform, 10f, 10f).SceneObject.AddComponent<GPEventLevelReward>();
        tier._rewardCollected = Child(tier.Transform, 1f, 1f).SceneObject;
        tier._lockLayer = Child(tier.Transform, 1f, 1f).SceneObject;
        tier.Collect(GPEventRewardFrieze.ACTUAL_SCORE_INDEX_CURSOR, useAnimation: false);

        Assert.Equal((false, true), Show(isForPass: false));
        Assert.Equal((true, false), Show(isForPass: true));
        // With half a day left, the pass reward has the taken mark instead of the lock, like the
        // free one.
        SetEnd(0.5);
        Assert.Equal((false, true), Show(isForPass: true));
        SetEnd(60);
        // The season has 60 days left again, so it is the profile with the pass that lifts the
        // lock here.
        var own = new GPEventSeasonProfile();
        own.SetFromJSON(JSONNode.Parse($$"""{"seasonalContentDescriptionUID":{{season.UniqueID}},"seasonPassFactor":true}"""));
        events.AddSeasonalContentProfile(own);
        Assert.Equal((false, true), Show(isForPass: true));

        void SetEnd(double days)
        {
            season.AgentsOngoing._utcStart = now.AddDays(-1);
            season.AgentsOngoing._utcEnd = now.AddDays(days);
        }

        (bool IsLocked, bool IsTaken) Show(bool isForPass)
        {
            tier.InitSeasonPassLock(isForPass);
            return (tier._lockLayer.ActiveSelf, tier._rewardCollected.ActiveSelf);
        }
    }

    /// <summary>
    /// A threshold is the amount at which its icon no longer applies: 500 is below 1000 and gets
    /// "small", but 1000 itself moves on to the next threshold, 5000, and gets "middle". Amounts
    /// above the last threshold keep the last icon.
    /// </summary>
    [Theory]
    [InlineData(500, "small")]
    [InlineData(1000, "middle")]
    [InlineData(7000, "large")]
    [InlineData(20000, "large")]
    public void LargerRewardAmountHasALargerIcon(int amount, string heap)
    {
        List<ThresholdSprite> heaps = [Heap(10000, "large"), Heap(1000, "small"), Heap(5000, "middle")];
        heaps.Sort(ThresholdSprite.comparison);
        Assert.Equal(heap, GPEventLevelRewardDescriptionContainer.GetSpriteFrom(heaps, amount)!.Name);

        static ThresholdSprite Heap(int threshold, string name) =>
            new()
            {
                _threshold = threshold,
                _sprite = new Sprite(new Texture(1, 1), new Rect(0f, 0f, 1f, 1f), Vector2.Zero) { Name = name },
            };
    }
}
