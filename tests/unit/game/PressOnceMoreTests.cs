using Zorvik.Kivo.Customization.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Missions;
using Zorvik.Kivo.Missions.UI;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.Shop.UI;
using Zorvik.Kivo.Shop.UI.Tile;
using Zorvik.Missions;
using Zorvik.UI;

namespace Zorvik.Tests.Game;

/// <summary>Extra presses don't buy anything that the player didn't mean to buy.</summary>
public sealed class PressOnceMoreTests : ShoppingTest
{
    private readonly OneDevice _hand = new("keys");

    [Fact]
    public void RepeatedPressesInTheShopBuyNothing()
    {
        OpenShop(tickets: 100, points: 5000);
        PressOften();
        Assert.IsType<ShopSectionTab>(OneDevice.Selected);

        IShopTile pack = Shop.Tabs[0].GetShopTilesByType(TileType.PartPack)[0];
        SceneObject about = pack.Transform.Find("About")!.SceneObject;
        EventSystem.Current!.Select(about);
        PressOften();
        if (ShopPopup.Instance._window.IsOpen)
            _hand.Press();
        Assert.Same(about, EventSystem.Current.Selected);

        var turning = (ShopTileSliderTile)((ShopTileSlot)Shop.Tabs[0].ShopTileSlots[0]).Tile!;
        StopOffersWithKeys(turning, about);
        StopOffersWithMouse(turning, pack);
        AssertHiddenOffersAreNotReached(turning);
        DeclinePurchase();
        Assert.Equal((100, 5000), Money);
    }

    /// <summary>Checks that rotating offers only change while none of them is selected and no window covers them.</summary>
    /// <param name="other">A control outside of these offers.</param>
    private void StopOffersWithKeys(ShopTileSliderTile turning, SceneObject other)
    {
        EventSystem.Current!.Select(turning.Footer!.SceneObject);
        int shown = turning.CurrentElementDisplayed;
        StepFrames(60 * 12);
        Assert.Equal(turning.Footer.SceneObject, EventSystem.Current.Selected);
        Assert.Equal(shown, turning.CurrentElementDisplayed);
        // After a window has covered the shop, the same offer is selected, but not its price button.
        EventSystem.Current.Select(turning.Footer.Button.SceneObject);
        _hand.GoBack();
        StepFrames(60 * 12);
        _hand.Press();
        Assert.True(OneDevice.Selected!.Transform.IsChildOf(turning.Transform));
        Assert.Equal(shown, turning.CurrentElementDisplayed);
        Assert.NotSame(turning.Footer.Button, OneDevice.Selected);
        EventSystem.Current.Select(other);
        StepFrames(60 * 12);
        Assert.NotEqual(shown, turning.CurrentElementDisplayed);
    }

    /// <summary>Checks that rotating offers stop while the mouse is over them, and for a while after it has closed a window.</summary>
    private static void StopOffersWithMouse(ShopTileSliderTile turning, IShopTile pack)
    {
        int shown = turning.CurrentElementDisplayed;
        InputDriver.MoveMouse(Vector2.Zero);
        StepFrames(2);
        InputDriver.MoveMouse(OneDevice.FindMiddle(turning));
        StepFrames(60 * 12);
        Assert.Equal(shown, turning.CurrentElementDisplayed);
        pack.OnInfoButtonClicked();
        InputDriver.MoveMouse(Vector2.Zero);
        StepFrames(60 * 12);
        ShopPopup.Instance.Hide();
        StepFrames(60);
        Assert.Equal(shown, turning.CurrentElementDisplayed);
        // A click on the dots shows the next offer.
        new OneDevice("mouse").Point(turning._dotAppearance);
        Assert.NotEqual(shown, turning.CurrentElementDisplayed);
        OneDevice.Tap(Key.LeftControl);
    }

    /// <summary>Checks that keys don't reach the offers that are hidden at the moment.</summary>
    private static void AssertHiddenOffersAreNotReached(ShopTileSliderTile turning)
    {
        IShopTile offer = turning.Tiles.First(static tile => tile.Transform.Find("About") is not null);
        for (int turn = 0; turn < turning.Tiles.Count; turn++)
        {
            int shown = turning.CurrentElementDisplayed;
            Await(() => turning.CurrentElementDisplayed != shown, "the next offer");
            StepFrames(120);
            bool isShown = ReferenceEquals(turning.Tiles[turning.CurrentElementDisplayed], offer);
            Assert.Equal(isShown, offer.Transform.Find("About")!.GetComponent<Selectable>()!.IsInteractable());
        }
    }

    /// <summary>Presses a price and then the same key again. The question before a purchase opens with the "Cancel" button selected.</summary>
    private void DeclinePurchase()
    {
        Shop.ShowSection(ShopSectionCategory.CurrencyTab);
        StepFrames(60);
        _hand.Choose(Shop.Tabs[2].GetShopTileById("kivo.offer.tickets.small")!.Footer!.Button);
        Await(static () => Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true }, "the question");
        Assert.Equal("A few tickets", Scenes.FindComponent<UIMessageBoard>()!.LocTextTitle!.GetLabel()!.Text);
        StepFrames(40);
        _hand.Press();
        Await(static () => Scenes.FindComponent<UIMessageBoard>() is null, "no question");
    }

    /// <summary>Each press is sent twice. The first one closes the window or pays. The second one must do nothing.</summary>
    [Theory]
    [InlineData("keys")]
    [InlineData("pad")]
    public void DoublePressInAWindowDoesNotPressThePriceBehindIt(string device)
    {
        OneDevice hand = new(device) { DoublesPresses = true };
        OpenShop(tickets: 100, points: 20000);
        hand.PlugIn();
        Shop.ShowSection(ShopSectionCategory.CurrencyTab);
        StepFrames(60);
        Selectable points = Shop.Tabs[2].GetShopTileById("kivo.points.small")!.Footer!.Button;
        AskBeside(points);
        hand.Choose(points);
        StepFrames(60);
        hand.Press();
        Assert.Equal((95, 20350), Money);
        if (ShopPopup.Instance._window.IsOpen)
            hand.GoBack();

        Scenes.FindComponent<UIMainMenu>()!.OpenPage(MainMenuPage.Custo);
        CustoPanelPreviewer garage = Scenes.FindComponent<CustoPanelPreviewer>()!;
        Await(() => garage._leftArrowButton.IsInteractable(), "the garage");
        garage.OnLeftScrollingClick();
        StepFrames(60);
        AskBeside(garage._buyButton!.GetComponent<Selectable>()!);

        void AskBeside(Selectable price)
        {
            (int, int) before = Money;
            hand.GoTo(control => ReferenceEquals(control, price), "the price");
            hand.GoBack();
            Assert.Equal("Cancel", OneDevice.Describe(OneDevice.Selected));
            hand.Press();
            StepFrames(60);
            Assert.Equal(before, Money);
            if (ShopPopup.Instance._window.IsOpen)
                hand.GoBack();
        }
    }

    /// <summary>An extra press must not skip the next mission, which appears in the same position.</summary>
    [Fact]
    public void ExtraPressDoesNotSkipTheNextMission()
    {
        OpenMenu(tickets: 100, points: 0);
        IMission[] missions = [.. KivoMissionsManager.Instance!.MissionsSettingsData!.EsportMissions.OfType<IMission>()];
        int once = KivoMissionsManager.Instance.MissionsSettingsData.OneTimeEsportMissionsCount;
        string done = string.Join(',', missions.Take(once).Select(static mission => $"\"{mission.UniqueID}\""));
        Change(
            $"'$.ranking.highestLeagueReached', 0, '$.eSportProfile.oneTimeMissions', json('[{done}]'), '$.eSportProfile.currentMissionUID', '{missions[once].UniqueID}'"
        );
        Scenes.FindComponent<UIMainMenu>()!.OpenPage(MainMenuPage.Challenges);
        StepFrames(60);
        EsportMissionItemUI card = Scenes.FindComponent<MissionsMenuPanel>()!._missionItems.OfType<EsportMissionItemUI>().Single();
        IMission first = card.Mission!;
        _hand.Choose(card._skipButton!.GetComponentInChildren<Button>()!);
        Await(() => card.Mission != first, "the next mission");
        StepFrames(90);
        (int, int) left = Money;
        _hand.Press();
        StepFrames(60);
        Assert.Equal(left, Money);
    }

    private void PressOften()
    {
        for (int i = 0; i < 5; i++)
            _hand.Press();
        StepFrames(60);
        Assert.Equal((100, 5000), Money);
    }
}
