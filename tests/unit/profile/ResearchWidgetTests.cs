/*
 * Builds widgets from bare scene objects, fills their fields by hand, feeds them stats or a player
 * level, and reads fills, labels and colours back. The stat tests call ApplyBaseStats before
 * ApplyBonusStats, because the bonus is shown relative to the base. A duration of 0 shows a change
 * at once, while the meter test animates its bonus and has to step the game loop before it
 * compares. The helpers and small subclasses at the end supply images, buttons and a meter with a
 * known scale.
 */
using Database;
using Zorvik.Assets.Catalogs;
using Zorvik.GameManagement;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.UI;

namespace Zorvik.Tests.Profile;

/// <summary>Tests the widgets that show decks and performance values.</summary>
public sealed class ResearchWidgetTests : ProfileTest
{
    /// <summary>
    /// An additive change goes on top of the points: 40 and 20 give fills of 0.4 and 0.6, while 90
    /// and 20 stop at 1, so the reported bonus shrinks to 10. A change that isn't additive is
    /// already contained in the points, so the base bar moves instead: 40 with 5 shows the base at
    /// 0.35 and the bonus bar at 0.4.
    /// </summary>
    [Theory]
    [InlineData(40, 20, true, 0.4f, 0.6f, 20)]
    [InlineData(90, 20, true, 0.9f, 1f, 10)]
    [InlineData(40, -5, true, 0.4f, 0.35f, -5)]
    [InlineData(40, 5, false, 0.35f, 0.4f, 5)]
    [InlineData(40, -5, false, 0.45f, 0.4f, -5)]
    public void StatMeterShowsBaseValueAndBonusSeparately(
        int points,
        int change,
        bool isAdditive,
        float baseFill,
        float bonusFill,
        int shownChange
    )
    {
        var meter = new SceneObject("meter").AddComponent<PowerMeter>();
        meter._baseMeter = AddImage(meter);
        meter._bonusMeter = AddImage(meter);
        meter.Init();
        meter.ApplyBaseStats(new RuntimePerformanceStats { Power = points }, duration: 0f);
        meter.ApplyBonusStats(new RuntimePerformanceStats { Power = change }, isAdditive, duration: 0.2f);
        // The 0.2 second animation must be over before the comparison, because the expected fills
        // are its end state.
        for (int i = 0; i < 30; i++)
            GameLoop.Step();
        Assert.Equal(baseFill, meter._baseMeter.FillAmount);
        Assert.Equal(bonusFill, meter._bonusMeter.FillAmount);
        Assert.Equal(shownChange, meter.Bonus);
        // The shorter bar must be the later sibling: the bonus bar after a loss, the base bar
        // after a gain. The base image was added first, so a gain has to swap the two.
        Assert.Equal(change < 0 ? 1 : 0, meter._bonusMeter.Transform.SiblingIndex);
        // Resetting must also undo the shift of the base bar in the cases that aren't additive,
        // for example from 0.35 back to 40 / 100.
        meter.ResetBonusStats(duration: 0f);
        Assert.Equal(points / 100f, meter._baseMeter.FillAmount);
        Assert.Equal(0f, meter._bonusMeter.FillAmount);
    }

    /// <summary>
    /// With this profile only the first deck is open, so the click on index 0 is reported and the
    /// click on index 1 raises no event.
    /// </summary>
    [Fact]
    public void LockedDeckCannotBeSelected()
    {
        var levels = DataAsset.Create<KivoExperienceCatalog>();
        levels.SetDescription(LeagueRecords.BuildLevels().Description!);
        DatabaseManager.Instance.Catalogs.Add(levels);
        new SceneObject("game").AddComponent<GameManager>().GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = Read(Describe());
        List<int> chosen = [];
        DeckButton[] buttons = [MakeButton(), MakeButton()];
        for (int i = 0; i < buttons.Length; i++)
        {
            buttons[i].Init(i);
            buttons[i].ButtonClickedEvent += chosen.Add;
            buttons[i].OnClick();
        }
        Assert.Equal([0], chosen);
        Assert.True(buttons[1]._lockedState.ActiveSelf);
        Assert.False(buttons[1]._unlockedState.ActiveSelf);
        // The level required for two decks is itself enough to unlock the second button, so the
        // limit is inclusive.
        buttons[1].UpdateLockedState(KivoExperienceHelpers.GetRequiredLevelForDeckCount(2));
        Assert.False(buttons[1]._lockedState.ActiveSelf);
        // Labels count from 1, so index 1 shows "2".
        Assert.Equal("2", buttons[1]._deckIndexLabel.Text);
    }

    /// <summary>
    /// A ratio is a stat's share of the five shown stats: 200 + 4 * 100 = 600, so 200 gives 2 / 6.
    /// The sixth value, 70, stays out of the sum. A maximized graph divides by the largest stat
    /// instead, which gives 1 and 0.5. The bonus is added before the division, so 100 with 100
    /// looks like 200.
    /// </summary>
    [Theory]
    [InlineData(false, 0, 0, 0.2f, 0.2f)]
    [InlineData(false, 200, 0, 2 / 6f, 1 / 6f)]
    [InlineData(true, 200, 0, 1f, 0.5f)]
    [InlineData(false, 100, 100, 2 / 6f, 1 / 6f)]
    public void SpiderGraphShowsTheProportionsOfStats(bool isMaximized, int power, int change, float powerRatio, float otherRatio)
    {
        var spider = new SceneObject("spider").AddComponent<RnDSpiderGraph>();
        spider._spiderGraph = new SceneObject("graph", typeof(UiRect)).AddComponent<SpiderGraph>();
        spider._maximizeSpiderArea = isMaximized;
        spider.Init();
        // The test adds no catalogue, so this message is expected in the log.
        ExpectError("catalog not loaded");
        // If all five stats are 0, there is no sum to divide by, and the graph must show equal
        // shares of 0.2.
        int other = power == 0 ? 0 : 100;
        spider.ApplyBaseStats(new RuntimePerformanceStats(power, other, other, other, other, 70), duration: 0f);
        spider.ApplyBonusStats(new RuntimePerformanceStats { Power = change }, additive: true, duration: 0f);
        Assert.Equal([powerRatio, otherRatio, otherRatio, otherRatio, otherRatio], spider.Ratios);
    }

    [Theory]
    [InlineData(5, "45", "+5")]
    [InlineData(-5, "35", "-5")]
    [InlineData(0, "40", "")]
    public void StatWidgetsShowTotalAndChange(int change, string total, string shownChange)
    {
        RnDColorPalette colors = DataAsset.Create<RnDColorPalette>();
        colors._good = Color.Green;
        colors._bad = Color.Red;
        colors._mediumGrey = Color.Grey;
        var counter = new SceneObject("counter").AddComponent<StatCounter>();
        counter._palette = colors;
        counter._stat = RnDPerformanceStat.Power;
        counter._statBaseText = AddText();
        counter._statBonusText = AddText();
        var bar = new SceneObject("bar").AddComponent<StatBar>();
        bar._palette = colors;
        bar._category = RnDPerformanceStat.Power;
        bar._totalValueText = AddText();
        bar._bonusValueText = AddText();
        bar._bonusValueContainer = AddImage(bar);
        bar._baseMeter = AddImage(bar);
        var gauge = new SceneObject("gauge").AddComponent<StatGauge>();
        gauge._palette = colors;
        gauge._value = AddText();
        // The three widgets share one interface, so the same stats go through the same two calls
        // and must lead to the same total.
        IStatUI[] displays = [counter, bar, gauge];
        foreach (IStatUI shown in displays)
        {
            shown.ApplyBaseStats(new RuntimePerformanceStats { Power = 40 }, duration: 0f);
            shown.ApplyBonusStats(new RuntimePerformanceStats { Power = change }, additive: true, duration: 0f);
        }
        Assert.Equal(total, counter._statBaseText.Text);
        Assert.Equal(total, bar._totalValueText.Text);
        Assert.Equal(total, gauge._value.Text);
        Label[] bonusTexts = [counter._statBonusText, bar._bonusValueText];
        foreach (Label bonus in bonusTexts)
        {
            // A change of 0 hides the bonus label instead of showing "+0", so its text is only
            // compared when it is visible.
            Assert.Equal(shownChange.Length > 0, bonus.SceneObject.ActiveSelf);
            if (shownChange.Length > 0)
                Assert.Equal(shownChange, bonus.Text);
        }
        Assert.Equal(
            change > 0 ? Color.Green
                : change < 0 ? Color.Red
                : Color.Grey,
            bar._bonusValueContainer.Color
        );
        // The fill is kept in the right anchor. It is 40 / 1000 for all three changes, so a bonus
        // must not move the base bar.
        Assert.Equal(0.04f, bar._baseMeter.UiRect.AnchorMax.X);
        // A fill below the range is clamped to 0 and doesn't turn the bar inside out.
        bar.SetFillAmount(bar._baseMeter, -1f);
        Assert.Equal(0f, bar.GetFillAmount(bar._baseMeter));

        static Label AddText() => new SceneObject("text").AddComponent<Label>();
    }

    /// <summary>
    /// The order of calls decides the sibling order that the meter starts with.
    /// </summary>
    private static Image AddImage(Component parent)
    {
        var image = new SceneObject("image").AddComponent<Image>();
        image.Transform.SetParent(parent.Transform);
        return image;
    }

    private static DeckButton MakeButton()
    {
        var button = new SceneObject("button").AddComponent<DeckButton>();
        button._lockedState = new SceneObject("locked");
        button._unlockedState = new SceneObject("unlocked");
        button._deckIndexLabel = new SceneObject("number").AddComponent<Label>();
        button._unlockLevel = new SceneObject("level").AddComponent<LocalizedRichText>();
        return button;
    }

    private sealed class DeckButton : IRnDDeckSelectorButton;

    /// <summary>
    /// Keeps fills directly in the images and has a maximum of 100, so the expected fills are
    /// simply points / 100.
    /// </summary>
    private sealed class PowerMeter : IStatMeter
    {
        public override float MaxValue => 100f;

        public override int GetStat(IPerformanceStats stats) => stats.Power;

        public override float GetFillAmount(Image image) => image.FillAmount;

        public override void SetFillAmount(Image image, float amount) => image.FillAmount = amount;

        /// <summary>
        /// There are no labels on this meter. The test reads the Bonus property instead.
        /// </summary>
        public override void UpdateTextValues() { }
    }
}
