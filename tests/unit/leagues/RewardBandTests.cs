using Zorvik.Kivo.Leaderboards;

namespace Zorvik.Tests.Leagues;

/// <summary>Values on a band of rewards, and what a cursor collects along the way.</summary>
public sealed class RewardBandTests : EngineTest
{
    private sealed class Band : FriezeWidget
    {
        public float[] Values = [];

        protected override void InitReward()
        {
            foreach (float value in Values)
                AddReward(value, Values.Length);
        }

        protected override void InitCursorValue() { }
    }

    private readonly Band _band;

    public RewardBandTests()
    {
        _band = Make<Band>("Band", null);
        _band._friezeTransform = Make<UiRect>("Line", _band.Transform);
        _band._containerLayout = Make<HorizontalLayout>("Rewards", _band.Transform);
        _band._LevelRewardTemplate = Make<FriezeLevelReward>("Template", _band.Transform);
        _band._LevelRewardTemplate.SceneObject.SetActive(false);
        _band._LevelRewardTemplate.Width = 100f;
        _band._isFixeSize = false;
        _band._cursorArray = [new CursorContainer(), new CursorContainer { _triggerRewards = true }];
    }

    private static T Make<T>(string name, Transform? parent)
        where T : Component, new()
    {
        var place = new SceneObject(name).AddComponent<UiRect>();
        if (parent is not null)
            place.SetParent(parent, keepWorldPlace: false);
        return place as T ?? place.SceneObject.AddComponent<T>();
    }

    [Theory]
    [InlineData(0, 30f, 5f, 1f / 6f)]
    [InlineData(0, 30f, 15f, 0.5f)]
    [InlineData(0, 30f, 40f, 1f)]
    [InlineData(0, 60f, 30f, 0.5f)]
    [InlineData(20, 30f, 10f, 100f / 340f)]
    [InlineData(20, 30f, 20f, 220f / 340f)]
    public void BandPositionFollowsTheValueOrAFixedRewardSpacing(int spacing, float most, float value, float place)
    {
        _band._spacing = spacing;
        _band._maxValue = most;
        _band.Values = [20f, 30f, 10f];
        _band.Init();
        Assert.Equal([10f, 20f, 30f], _band.RewardList.Select(static reward => reward.ThresholdValue));
        Assert.Equal(place, _band.GetNormalizedValue(value), 4);
    }

    [Fact]
    public void CursorCollectsEveryRewardThatItPasses()
    {
        _band._maxValue = 3f;
        _band.Values = [1f, 2f, 3f];
        _band.Init();
        int arrived = 0;
        int overtaken = 0;
        _band.InitValue(1.5f, 0);
        _band.CursorArray[1].AddThresholdCursorEvent(0, _ => overtaken++);
        _band.AddOnValueJoinNext(1, () => arrived++);
        _band.ChangeValue(2f, 1);
        StepFrames(3);
        Assert.Equal((0f, 0), (_band.GetValueCursor(1), Collected()));
        // The cursor passes two rewards in one frame.
        _band.NbValueIncrementSec = 10_000f;
        _band.StartAnimationPoints();
        StepFrames(5);
        Assert.Equal(2f, _band.GetValueCursor(1));
        Assert.Equal(2, Collected());
        Assert.Equal(1, arrived);
        Assert.Equal(1, overtaken);
        _band.InitValue(0f, 7);
        ExpectError("Index cursor is not in range");

        int Collected() => _band.RewardList.Count(static reward => reward.IsCollected);
    }

    [Fact]
    public void RunningCursorAllocatesNoMemory()
    {
        _band._maxValue = 1000f;
        _band.Values = [500f, 1000f];
        _band.Init();
        _band.ChangeValue(400f, 1);
        _band.NbValueIncrementSec = 10f;
        _band.StartAnimationPoints();
        StepFrames(300);
        Assert.Equal(0, Allocations.Of(() => StepFrames(300)));
        Assert.Equal(100f, _band.GetValueCursor(1), 1f);
    }
}
