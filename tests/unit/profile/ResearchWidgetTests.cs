using Database;
using Zorvik.Assets.Catalogs;
using Zorvik.GameManagement;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.UI;

namespace Zorvik.Tests.Profile;

/// <summary>The bases of what screens show of parts and decks.</summary>
public sealed class ResearchWidgetTests : ProfileTest
{
    [Theory]
    [InlineData(40, 20, true, 0.4f, 0.6f, 20)]
    [InlineData(90, 20, true, 0.9f, 1f, 10)]
    [InlineData(40, -5, true, 0.4f, 0.35f, -5)]
    [InlineData(40, 5, false, 0.35f, 0.4f, 5)]
    [InlineData(40, -5, false, 0.45f, 0.4f, -5)]
    public void AMeterShowsWhatAChangeBrings(int points, int change, bool isAdditive, float baseFill, float bonusFill, int shownChange)
    {
        var meter = new SceneObject("meter").AddComponent<PowerMeter>();
        (meter._baseMeter, meter._bonusMeter) = (AddImage(meter), AddImage(meter));
        meter.Init();
        meter.ApplyBaseStats(new RuntimePerformanceStats { Power = points }, duration: 0f);
        meter.ApplyBonusStats(new RuntimePerformanceStats { Power = change }, isAdditive, duration: 0.2f);
        for (int i = 0; i < 30; i++) GameLoop.Step();
        Assert.Equal((baseFill, bonusFill, shownChange), (meter._baseMeter.FillAmount, meter._bonusMeter.FillAmount, meter.Bonus));
        Assert.Equal(change < 0 ? 1 : 0, meter._bonusMeter.Transform.SiblingIndex);
        meter.ResetBonusStats(duration: 0f);
        Assert.Equal((points / 100f, 0f), (meter._baseMeter.FillAmount, meter._bonusMeter.FillAmount));
    }

    [Fact]
    public void ALockedDeckCantBeChosen()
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
        Assert.Equal((true, false), (buttons[1]._lockedState.ActiveSelf, buttons[1]._unlockedState.ActiveSelf));
        buttons[1].UpdateLockedState(KivoExperienceHelpers.GetRequiredLevelForDeckCount(2));
        Assert.Equal((false, "2"), (buttons[1]._lockedState.ActiveSelf, buttons[1]._deckIndexLabel.Text));
    }

    private static Image AddImage(Component parent)
    {
        var image = new SceneObject("image").AddComponent<Image>();
        image.Transform.SetParent(parent.Transform);
        return image;
    }

    private static DeckButton MakeButton()
    {
        var button = new SceneObject("button").AddComponent<DeckButton>();
        (button._lockedState, button._unlockedState) = (new SceneObject("locked"), new SceneObject("unlocked"));
        button._deckIndexLabel = new SceneObject("number").AddComponent<Label>();
        button._unlockLevel = new SceneObject("level").AddComponent<LocalizedRichText>();
        return button;
    }

    private sealed class DeckButton : IRnDDeckSelectorButton;

    private sealed class PowerMeter : IStatMeter
    {
        public override float MaxValue => 100f;

        public override int GetStat(IPerformanceStats stats) => stats.Power;
        public override float GetFillAmount(Image image) => image.FillAmount;
        public override void SetFillAmount(Image image, float amount) => image.FillAmount = amount;

        public override void UpdateTextValues()
        {
        }
    }
}
