/*
 * Draws the reward bar of the first grand prix in the catalog five times, one below the other.
 * Each bar has its own profile, filled twice from JSON so that it holds previous and current
 * points. Four bars stand still, and the last one is set to zero and then animated.
 */
using SeasonalContent;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;
using Zorvik.Common;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Leaderboards;

namespace Zorvik.Visual;

/// <summary>Five progress bars of a grand prix. On the fifth bar, the points count up to the last tier.</summary>
internal sealed class PointsBands : GameScreen
{
    private const float Width = 1200f;

    public override string Shows => "grand prix points on their progress bar, with the rewards";

    protected override void Show()
    {
        GPEventManager events = GPEventManager.TryGetInstance ?? new SceneObject("Events").AddComponent<GPEventManager>();
        GPEventDescription prix = events.SeasonalContentCatalog.GetContentDescriptions<GPEventDescription>()[0];
        // Takes the highest threshold, whatever the order of the tiers. If it is 5000, the bars
        // that stand still show 0, 2000, 5000 and 10000 points.
        int last = (int)prix.GPEventRewardsWithCondition.Max(static tier => tier.MinValue);
        int[] points = [0, last * 2 / 5, last, last * 2];
        // Runs once more than there are values; that extra round makes the animated bar.
        for (int i = 0; i <= points.Length; i++)
        {
            GPEventRewardFrieze band = RewardBand
                .Add(Place, Width)
                .At(UiAnchor.TopLeft, 120f, -80f - i * 190f, Width, RewardBand.Height)
                .GetComponent<GPEventRewardFrieze>()!;
            var profile = new GPEventProfile();
            // Set the previous points, then the current ones.
            foreach (int value in i < points.Length ? [points[i], points[i]] : (int[])[0, last])
            {
                profile.SetFromJSON(
                    JSONNode.Parse($$"""{"seasonalContentDescriptionUID":{{prix.UniqueID}},"points":{{value}},"bestPoints":{{value}}}""")
                );
            }
            // The animated bar skips this and keeps 0 as its previous points, so that it has a
            // distance to count.
            if (i < points.Length)
                profile.SetPreviousPointToPoint();
            band.Init(prix, profile, i < points.Length ? points[i] : 0f);
            if (i < points.Length)
                continue;
            band.ChangeValue(last, GPEventRewardFrieze.SumCursor);
            band.StartAnimationPoints();
        }
    }
}
