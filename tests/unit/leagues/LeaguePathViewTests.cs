using Zorvik.Assets.Screens;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Tests.Localization;

namespace Zorvik.Tests.Leagues;

/// <summary>Tests where numbers of cups lie on the league path, and which rewards can be collected.</summary>
public sealed class LeaguePathViewTests : GameTest
{
    private readonly LeaguePath _path;

    public LeaguePathViewTests()
    {
        TestTexts.Load(("MENU_LEAGUE", "League %%leagueTier%%"), ("LEAGUES_HELMET", "Helmet"));
        var screen = Zorvik.Assets.Ui.UiKit.Screen();
        var place = Zorvik.Assets.Ui.UiKit.Root("Place");
        place.SceneObject.SetActive(false);
        place.SetParent(screen.Transform, keepWorldPlace: false);
        LeagueInfosWidget leagues = LeagueScreen.Add(place);
        _path = leagues._leaguePath;
        // Only the view is tested here.
        leagues.Enabled = false;
        place.SceneObject.SetActive(true);
        leagues._panel.SetActive(true);
    }

    private void Build(params (int Start, int[] Rewards)[] leagues)
    {
        var data = new LeaguePathData(1000, leagues.Length);
        int index = 0;
        foreach ((int start, int[] rewards) in leagues)
        {
            var section = new LeaguePathSectionData(leagues.Length - data.LeagueSections.Count, false, start, start + 99);
            foreach (int cups in rewards)
            {
                section.AddStep(
                    new LeagueStepRewardData
                    {
                        RewardIndex = index++,
                        IsElite = false,
                        RewardUID = "5",
                        CupCost = cups,
                        ResourcePointsQuantity = 10,
                    }
                );
            }
            data.LeagueSections.Add(section);
        }
        _path.InitializeData(data, _path.SceneObject.AddComponent<LeaguePathAssetLoader>(), static _ => { });
        _path.BuildProgressionBar();
    }

    [Theory]
    [InlineData(0, 0f)]
    [InlineData(100, 0f)]
    [InlineData(165, 0.375f)]
    [InlineData(200, 0.75f)]
    [InlineData(250, 1f)]
    [InlineData(600, 1.1166667f)]
    public void CupPointsAreConvertedToPathPositions(int cups, float place)
    {
        Build((100, [150, 180]), (200, [250]));
        Assert.Equal(place, _path.CupPointsToNormalized(cups), 4);
        if (place is > 0f and <= 1f)
            Assert.Equal(cups, _path.NormalizedToCupPoints(place));
    }

    [Fact]
    public void LeaguePathAllowsEqualCupCostsAndAnEmptyLeagueList()
    {
        Build((100, [100, 100]), (200, []));
        Assert.True(float.IsFinite(_path.CupPointsToNormalized(100)));
        Build();
        Assert.Equal(0f, _path.CupPointsToNormalized(50));
        ExpectError("0 leagues or steps");
        ClearErrors();
    }

    [Fact]
    public void RewardsPassedByTheBarBecomeCollectable()
    {
        Build((100, [150, 180]), (200, [250]));
        _path.SetCupValue(120, 0.5f);
        _path.SetHighestCupValue(120, []);
        Assert.Equal("", Waiting());
        _path.SetCupValue(260, 2f);
        StepFrames(12);
        Assert.DoesNotContain("250", Waiting());
        _path.SkipAnimation();
        StepFrames(3);
        Assert.Equal("150 180 250", Waiting());
        // Players who lose cups can still collect the rewards that they have reached.
        _path.SetCupValue(140, 0f);
        _path.SetHighestCupValue(260, [1]);
        Assert.Equal("150 250", Waiting());
        _path.MakeCollectable(1);
        Assert.Equal("150 180 250", Waiting());

        string Waiting() =>
            string.Join(' ', _path.StepRewardMarkers.Where(static marker => marker.Collectable).Select(static marker => marker.CupPoints));
    }

    /// <summary>After a race, the progress bar starts to move before the path receives the list of collected rewards.</summary>
    [Fact]
    public void UncollectedRewardIsNotShownAsConsumed()
    {
        Build((100, [150, 180]), (200, [250]));
        _path.SetCupValueInstant(190);
        _path.SetCupValue(210, 0.5f);
        _path.SetHighestCupValue(210, [0]);
        Assert.Equal([true, false, false], _path.StepRewardMarkers.Select(static marker => marker.Consumed));
        Assert.Equal([false, true, false], _path.StepRewardMarkers.Select(static marker => marker.Collectable));
    }

    [Fact]
    public void RewardMarkersShowTheirQuantity()
    {
        Build((100, [150]));
        LeagueStepRewardMarker marker = _path.StepRewardMarkers[0];
        marker.SetCustomizationReward(Reward(static reward => reward.HelmetUIDs = ["none"]), _path.GetComponent<LeaguePathAssetLoader>()!);
        Assert.Equal("x1 Helmet", marker.GetComponentInChildren<CustomizationStepRewardItem>()!._text.Text);
        marker.SetPerfPartsReward(
            Reward(static reward => reward.PartsRewards = new PartsRewardData(RegularPartNumber: 7, EpicPartNumber: 1))
        );
        Assert.Equal(
            ["x7", "x1"],
            marker
                .GetComponentInChildren<PerfPartsStepRewardItem>()!
                ._packContent.GetComponentsInChildren<Label>()
                .Select(static count => count.Text)
        );

        static LeagueStepRewardData Reward(Action<LeagueStepRewardData> fill)
        {
            var reward = new LeagueStepRewardData
            {
                RewardIndex = 0,
                IsElite = false,
                RewardUID = "5",
                CupCost = 150,
            };
            fill(reward);
            return reward;
        }
    }
}
