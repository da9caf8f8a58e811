using Zorvik.Kivo.Event;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.UI;

namespace Zorvik.Tests.Events;

public sealed class GrandPrixResultTests : GameTest
{
    [Theory]
    // The target time is 90 s. The slowest time brings the minimum of 10 points.
    [InlineData(90f, 100)]
    [InlineData(89.5f, 600)]
    [InlineData(90.05f, 50)]
    [InlineData(95f, 10)]
    public void QualifyingPointsGrowWithEachMillisecondSaved(float time, int points) =>
        Assert.Equal(
            points,
            GrandPrixPoints.ForQualifying(100, GrandPrixPoints.CountMilliseconds(90f - time), perMillisecond: 1, least: 10)
        );

    [Theory]
    [InlineData(2, 300f, 18)]
    [InlineData(2, 310f, 18)]
    [InlineData(1, 299.75f, 275)]
    [InlineData(4, 310f, 0)]
    [InlineData(0, 310f, 0)]
    public void RacePointsDependOnPositionAndSavedTime(int place, float time, int points) =>
        Assert.Equal(
            points,
            GrandPrixPoints.ForRace([25, 18, 15], place, GrandPrixPoints.CountMilliseconds(300f - time), perMillisecond: 1, least: 0)
        );

    [Theory]
    [InlineData(70f, 1)]
    [InlineData(85f, 3)]
    [InlineData(90f, 5)]
    [InlineData(95f, 13)]
    [InlineData(150f, 20)]
    public void QualifyingTimeDeterminesTheGridPosition(float time, int place)
    {
        var grid = new GrandPrixGridTimes(80f, 5, 90f, 20, 100f);
        Assert.Equal(place, grid.FindPosition(time));
        // The time for a position leads back to that position.
        Assert.Equal(place, grid.FindPosition(grid.FindTime(place)));
    }

    [Fact]
    public void ReachingTheObjectiveExactlyWins()
    {
        var result = new GrandPrixRewardsHolder();
        Assert.False(result.IsPlayerWinner);
        result.SetObjectiveScore(3f);
        result.SetPlayerScore(3f);
        Assert.True(result.IsPlayerWinner);
        result.SetPlayerScore(4f);
        Assert.False(result.IsPlayerWinner);

        result.SetPlayerSectorTime(3, 20f);
        ExpectError("Invalid sector index 3");
        result.SetPlayerSectorTime(2, 20f);
        Assert.True(result.TryGetPlayerSectorChrono(2, out float time) && time == 20f);
        int calls = 0;
        result.MainRewardsReceivedEvent += () => calls += result.AreAllRewardsReceived ? 10 : 1;
        result.AllRewardsReceived();
        Assert.Equal((1, true), (calls, result.AreAllRewardsReceived));
        result.Clear();
        Assert.False(result.TryGetPlayerSectorChrono(2, out _) || result.TryGetPlayerRaceScore(out _) || result.AreMainRewardsReceived);
    }

    [Fact]
    public void EndRaceRewardsAreShownOneAfterTheOther()
    {
        var result = new GrandPrixRewardsHolder();
        for (int i = 0; i < 3; i++)
        {
            result.SetPlayerSectorTime(i, i == 1 ? 31f : 30f);
            if (i < 2)
                result.SetObjectiveSectorTime(i, 30f);
        }
        GrandPrixEndRaceRewardPanel panel = MakePanel();
        Label[] sectors = [panel._sector1RewardText!, panel._sector2RewardText!, panel._sector3RewardText!];
        panel.SetRewards(result);
        panel.SetUpTicketsRewards(4);
        panel.SetUpBlueprintRewards(-1, isPlayerWinner: true);
        Assert.True(panel._blueprintFullSlotsHolder!.ActiveSelf && !panel._blueprintRewardHolder!.ActiveSelf);
        panel.SetUpBlueprintRewards(7, isPlayerWinner: true);
        Assert.True(panel._blueprintRewardHolder!.ActiveSelf);
        Assert.False(panel._fxToActivateRegular!.ActiveSelf);
        Assert.True(panel._fxToActivateEpic!.ActiveSelf);
        Assert.Equal(Color.Magenta, panel._blueprintElementsToColorize![0].Color);
        int closed = 0;
        panel.CloseEvent += () => closed++;
        Assert.Equal([true, false, true], sectors.Select(static label => label.Enabled));
        Assert.EndsWith(" +4", panel._ticketsValueText!.Text);
        panel.SkipTouchButton();
        Assert.True(panel._ticketsRewardHolder!.ActiveSelf && !panel._blueprintAnimationHolder!.ActiveSelf);
        panel.SkipTouchButton();
        Assert.True(!panel._ticketsRewardHolder.ActiveSelf && panel._blueprintAnimationHolder.ActiveSelf);
        panel.SkipTouchButton();
        StepFrames(295);
        Assert.Equal((0, true), (closed, panel.SceneObject.ActiveSelf));
        StepFrames(10);
        panel.Close();
        Assert.Equal((1, false), (closed, panel.SceneObject.ActiveSelf));
    }

    /// <summary>Makes the panel, and a catalog with the part 7.</summary>
    private static GrandPrixEndRaceRewardPanel MakePanel()
    {
        var panel = new SceneObject("Rewards").AddComponent<GrandPrixEndRaceRewardPanel>();
        panel._ticketsRewardHolder = new SceneObject("Tickets");
        panel._ticketsValueText = new SceneObject("Amount").AddComponent<Label>();
        panel._sector1RewardText = new SceneObject("Sector 1").AddComponent<Label>();
        panel._sector2RewardText = new SceneObject("Sector 2").AddComponent<Label>();
        panel._sector3RewardText = new SceneObject("Sector 3").AddComponent<Label>();
        panel._blueprintAnimationHolder = new SceneObject("Blueprint");
        panel._blueprintRewardHolder = new SceneObject("Part");
        panel._blueprintFullSlotsHolder = new SceneObject("Full");
        panel._fxToActivateRegular = new SceneObject("Plain");
        panel._fxToActivateEpic = new SceneObject("Shine");
        panel._blueprintElementsToColorize = [new SceneObject("Frame").AddComponent<Image>()];
        panel._palette = DataAsset.Create<RnDColorPalette>();
        panel._palette._epicRarity = Color.Magenta;
        KivoRnDCatalog parts = DataAsset.Create<KivoRnDCatalog>();
        parts.SetDescription(
            new KivoRnDDescription(1)
            {
                _performancePartDescs =
                {
                    [7] = new PerformancePartDescription { _uniqueID = 7, _rarity = PartRarity.Epic },
                },
            }
        );
        new SceneObject("Database").AddComponent<Database.DatabaseManager>().Catalogs.Add(parts);
        return panel;
    }

    [Theory]
    [InlineData(KivoEventObjectiveType.Time, 90f, 85.5f, 0f, "01:25.50", "- 04.50")]
    [InlineData(KivoEventObjectiveType.Time, 90f, 90f, 0f, "01:30.00", null)]
    [InlineData(KivoEventObjectiveType.Time, 90f, 152f, 0f, "02:32.00", "+ 1:02.00")]
    [InlineData(KivoEventObjectiveType.Rank, 3f, 3f, 301.25f, "3", "05:01.25")]
    [InlineData(KivoEventObjectiveType.Rank, 3f, 0f, 0f, "", null)]
    public void RecapShowsTheGapToTheObjective(
        KivoEventObjectiveType type,
        float objective,
        float score,
        float subScore,
        string main,
        string? gap
    )
    {
        var result = new GrandPrixRewardsHolder();
        result.SetObjectiveType(type);
        result.SetObjectiveScore(objective);
        result.SetPlayerScore(score);
        result.SetPlayerSubScore(subScore);
        var session = new SceneObject("Session").AddComponent<GrandPrixRaceMode>();
        session.SetRewardsHolder(result);
        var recap = new SceneObject("Recap").AddComponent<GrandPrixEndRaceRecapPanel>();
        recap._recapHolder = recap.Transform;
        recap._raceTimeText = new SceneObject("Time").AddComponent<Label>();
        recap._gapText = new SceneObject("Gap").AddComponent<Label>();
        recap._subTitleText = new SceneObject("Result").AddComponent<LocalizedRichText>();
        var end = new SceneObject("End").AddComponent<GrandPrixEndRacePanel>();
        recap.Initialize(end, session);
        ExpectError("Unknown serie type");
        // The errors are about texts, which this test doesn't load.
        ClearErrors();
        Assert.StartsWith(main, recap._raceTimeText.Text);
        Assert.Equal(gap, recap._gapText.Enabled ? recap._gapText.Text : null);
        Assert.Equal(result.IsPlayerWinner ? 1f : 0.8f, recap.Transform.LocalScale.X);
    }
}
