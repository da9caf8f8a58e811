using System.Text.Json.Nodes;
using Database;
using Kivo.Catalogs.TargetingMessage;
using Kivo.TargetingMessage;
using MessageBoard;
using Microsoft.Data.Sqlite;
using Purchase;
using SeasonalContent;
using Store;
using Vehicle;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Series;
using Zorvik.Catalogs.TargetingMessage;
using Zorvik.Common.MainMenu;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Customization.UI;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Missions;
using Zorvik.Kivo.Missions.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Kivo.SeasonPass;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.Shop.UI;
using Zorvik.Kivo.Shop.UI.Tile;
using Zorvik.Kivo.TargetingMessage.UI;
using Zorvik.Kivo.UI;
using Zorvik.Kivo.VIP;
using Zorvik.Missions;
using Zorvik.Network;
using Zorvik.Servers;
using Zorvik.UI;
using static GameManager;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Tests.Game;

/// <summary>A player who spends their winnings in the shop.</summary>
public sealed class ShopPageTests : ShoppingTest
{
    [Fact]
    public void PlayerCanBuyCurrencyPartsAndTeamsInTheShop()
    {
        OpenShop(tickets: 100, points: 2000);
        Assert.All(Shop.Tabs, static tab => Assert.NotEmpty(tab.ShopTileSlots.Where(static slot => slot.HasTile)));
        RefreshOffers();
        // The player buys points with tickets, and then tickets with points, at a loss.
        Buy("kivo.points.medium", (85, 3200));
        Buy("kivo.offer.tickets.small", (90, 2450), isAsked: true);
        BuyParts();
        BuyLeaguePack();
        BuyCheapestTeam();
        (int Tickets, int Points) money = Money;
        var update = new GSUpdatePlayerProfileRequest(KivoPlayerProfile.Current!, null);
        GSManager.Instance.AddRequest(update);
        Await(() => update.IsOver, "the end of the update");
        Assert.Equal(money, Money);
    }

    /// <summary>
    /// Refreshes two pages. A listener that waits for a page is called once, when everything is on it. Details that are open get closed.
    /// </summary>
    private static void RefreshOffers()
    {
        List<int> tileCounts = [];
        int tiles = Count();
        Shop.Tabs[2].TabContentInitialized += () => tileCounts.Add(Count());
        Shop.Tabs[2].RefreshPacks();
        Assert.Equal([tiles], tileCounts);
        Shop.Tabs[0].GetShopTilesByType(TileType.PartPack)[0].OnInfoButtonClicked();
        StepFrames(30);
        Assert.True(ShopPopup.Instance._window.IsOpen);
        Shop.Tabs[0].RefreshPacks();
        StepFrames(30);
        Assert.False(ShopPopup.Instance._window.IsOpen);

        static int Count() => Shop.Tabs[2].ShopTileSlots.Count(static slot => slot.HasTile);
    }

    /// <summary>Buys a pack of parts with points, and the part of the day with tickets.</summary>
    private static void BuyParts()
    {
        IShopTile pack = Shop.Tabs[0].GetShopTilesByType(TileType.PartPack)[0];
        int price = (int)pack.StoreItem!.PriceInLocalCurrency;
        int before = CountParts();
        pack.OnBuyButtonClicked();
        Await(() => KivoRewardFeedbackManager.Instance.IsShowing, "the parts");
        Assert.Equal((90, 2450 - price), Money);
        Assert.True(CountParts() > before);
        IShopTile part = Shop.Tabs[0].GetShopTilesByType(TileType.DailyPart)[0];
        part.OnBuyButtonClicked();
        Await(static () => Money.Tickets < 90, "the part of the day");
    }

    /// <summary>Buys the pack of the player's league, which is sold once.</summary>
    private static void BuyLeaguePack()
    {
        Await(static () => Shop.Tabs[0].GetShopTilesByType(TileType.LeaguePack).Count > 0, "the league's pack");
        IShopTile league = Assert.Single(Shop.Tabs[0].GetShopTilesByType(TileType.LeaguePack));
        league.OnBuyButtonClicked();
        AnswerDialog("PURCHASE_PREMIUMPAYMENT");
        Await(static () => !ShopOffersManager.Instance.IsLeaguePackAvailable, "the league's pack");
        Await(
            static () =>
                MainMenuNavigator.Instance.GetButton(MainMenuPage.RnD)._notifyNumberText!.Text
                == $"{RnDHelpers.ComputeNewPartsCount(KivoPlayerProfile.Current!.RndProfile)}",
            "the number of new parts"
        );
    }

    /// <summary>Buys a team, which brings its car.</summary>
    private static void BuyCheapestTeam()
    {
        IShopTile team = Shop.Tabs[1].GetShopTilesByType(TileType.Team).MinBy(static tile => tile.StoreItem!.PriceInLocalCurrency)!;
        string car = ShopHelpers.RetrieveVehicleBundleFromStoreDesc(team.StoreDescription!)!.Items[0];
        team.OnBuyButtonClicked();
        AnswerDialog("PURCHASE_PREMIUMPAYMENT");
        Await(() => InventoryHelper.IsAlreadyPossessed(car, PurchaseType.Vehicle), "the car");
        Await(static () => MainMenuNavigator.Instance.GetButton(MainMenuPage.Custo)._notifyNumberObject!.ActiveSelf, "the garage's news");
    }

    /// <summary>Tickets have no details: pressing their tile buys them.</summary>
    [Fact]
    public void ShopTilesOpenTheDetailsOfTheirContents()
    {
        OpenShop(tickets: 0, points: 2000, day: new(2026, 12, 16));
        Assert.Equal(ShopContentType.ResourcePack, Ask(Shop.Tabs[2].GetShopTileById("kivo.points.medium")!));
        Assert.Null(Ask(Shop.Tabs[2].GetShopTileById("kivo.offer.tickets.medium")!));
        Await(static () => Shop.Tabs[0].GetShopTilesByType(TileType.LeaguePack).Count > 0, "the league's pack");
        var league = (LeaguePackTile)Shop.Tabs[0].GetShopTilesByType(TileType.LeaguePack)[0];
        Assert.Equal(ShopContentType.LeaguePack, Ask(league));
        // The tile shows the sum of the numbers on the cards.
        string mark = RewardUIList.MULTIPLY_MARK;
        Assert.Equal(
            league._partsAmount.Text,
            $"x{((ShopPopupLeaguePackContent)ShopPopup.Instance.GetPopup(ShopContentType.LeaguePack)!)._list.RewardUIItems
            .Where(static item => item.SceneObject.ActiveSelf && item.RewardUIType is >= RewardUIType.RandomParts and <= RewardUIType.GuaranteedLegendaryParts)
            .Sum(item => int.Parse(item._rewardTitle!.Text.Split(mark)[1], System.Globalization.CultureInfo.InvariantCulture))}"
        );
        Assert.Equal(
            ShopContentType.ChristmasPass,
            Ask(Shop.Tabs[0].GetShopTilesByType(TileType.Special).OfType<ChristmasOfferTile>().First())
        );

        static ShopContentType? Ask(IShopTile tile)
        {
            if (tile.Transform.Find("About") is not { SceneObject.ActiveSelf: true } sign)
                return null;
            sign.GetComponent<Button>()!.Clicked.Invoke();
            StepFrames(30);
            ShopContentType[] open =
            [
                .. Enum.GetValues<ShopContentType>()
                    .Where(static content => ShopPopup.Instance.GetPopup(content)?.SceneObject.ActiveInHierarchy == true),
            ];
            ShopPopup.Instance.Hide();
            StepFrames(30);
            return open[0];
        }
    }

    /// <summary>The key that turns the reward cards also buys packs. An extra press after the last card must not buy another pack.</summary>
    [Fact]
    public void ExtraPressAfterTheRewardCardsDoesNotBuyAnotherPack()
    {
        OpenShop(tickets: 0, points: 5000);
        IShopTile pack = Shop.Tabs[0].GetShopTilesByType(TileType.PartPack)[0];
        EventSystem.Current!.Select(pack.Footer!.SceneObject);
        StepFrames(30);
        Press();
        Await(static () => KivoRewardFeedbackManager.Instance.IsShowing, "the parts");
        int points = Money.Points;
        Assert.True(points < 5000);
        for (int i = 0; i < 200 && KivoRewardFeedbackManager.Instance.IsShowing; i++)
            Press();
        Press();
        // Press once more, and hold the key until the shop accepts input again.
        InputDriver.Press(Key.Return);
        StepFrames(60);
        InputDriver.Release(Key.Return);
        StepFrames(60);
        Assert.Equal((false, points), (KivoRewardFeedbackManager.Instance.IsShowing, Money.Points));
        // Later presses buy nothing, either: the offer that was paid is no longer selected.
        for (int i = 0; i < 3; i++)
            Press();
        Assert.Equal((false, points), (KivoRewardFeedbackManager.Instance.IsShowing, Money.Points));
    }

    [Fact]
    public void UnaffordablePurchaseOpensTheCashShop()
    {
        OpenShop(tickets: 0, points: 2000);
        IShopTile team = Shop.Tabs[1].GetShopTilesByType(TileType.Team)[0];
        team.OnBuyButtonClicked();
        AnswerDialog("PURCHASE_OUTOFPREMIUM");
        UICashShopMenu menu = AwaitCashShop();
        BuyTicketsUntilPointsRunOut(menu);
        ReducePriceInOpenCashShop(menu);
        CloseCashShop(menu);
        Assert.Same(Shop, Scenes.FindComponent<UIMainMenu>()!.CurrentPanel);

        PurchaseHelper.GoToCashShop(Consumable.ResourcePoint, null);
        AnswerDialog("PURCHASE_OUTOFRESOURCEPOINTS");
        menu = AwaitCashShop();
        Assert.True(menu.CashShopPanels[1] is { PanelContent.ActiveSelf: true, GridLayout.NbVirtualChildren: > 0 });
        CloseCashShop(menu);
        BuyCarWithOutdatedPrice();
        Assert.Equal(((5, 1250), null), (Money, ConfirmDialogManager.Instance.TopMessage?.DialogUID));
        ExpectError("Not enough currencies to perform purchase");
    }

    private static UICashShopMenu AwaitCashShop()
    {
        Await(static () => CashShopManager.Instance.CashShopMenuUIContainer!.ContainedMenu?.IsEnabled() == true, "the cash shop");
        StepFrames(5);
        return CashShopManager.Instance.CashShopMenuUIContainer!.ContainedMenu!;
    }

    private static void CloseCashShop(UICashShopMenu menu)
    {
        menu.OnBackPressed();
        Await(static () => !CashShopManager.Instance.CashShopMenuUIContainer!.ContainedMenuEnabled, "the end of the cash shop");
        StepFrames(5);
    }

    /// <summary>Buys tickets with points, and then tries to buy more. Tickets can't pay for the missing points.</summary>
    private static void BuyTicketsUntilPointsRunOut(UICashShopMenu menu)
    {
        CashShopPanel tickets = menu.CashShopPanels[0];
        Assert.Equal((true, 5), (tickets.PanelContent.ActiveSelf, tickets.GridLayout.NbVirtualChildren));
        // A pack that is pressed twice in a hurry is only bought once.
        ItemPack pack = tickets.GridLayout.GetActiveChildById(0)!.GetComponent<ItemPack>()!;
        pack.Clicked.Invoke();
        pack.Clicked.Invoke();
        AnswerDialog("PURCHASE_PREMIUMPAYMENT");
        Await(static () => Money == (5, 1250), "five tickets");
        StepFrames(60);
        Assert.Equal(((5, 1250), null), (Money, ConfirmDialogManager.Instance.TopMessage?.DialogUID));

        tickets.GridLayout.GetActiveChildById(1)!.GetComponent<ItemPack>()!.Clicked.Invoke();
        AnswerDialog("PURCHASE_OUTOFRESOURCEPOINTS");
        StepFrames(3);
        Assert.False(tickets.PanelContent.ActiveSelf);
        Assert.True(menu.CashShopPanels[1].PanelContent.ActiveSelf);
    }

    /// <summary>Makes a pack cheaper while the cash shop is open. The page of special offers opens.</summary>
    private static void ReducePriceInOpenCashShop(UICashShopMenu menu)
    {
        DiscountManager discounts = DiscountManager.Instance;
        discounts.WillDisplayDiscount = false;
        var cheaper = new DiscountContainer(
            DiscountType.InAppPurchase,
            QuorStoreManager.Instance.GetCashShopStoreItems()[0].Id,
            "",
            "",
            ZorvikTime.UtcNow.AddDays(1),
            20,
            ""
        );
        discounts.AddContainerToActive(cheaper);
        discounts.Announce(cheaper);
        StepFrames(3);
        CashShopPanel offers = menu.CashShopPanels.Find(static panel => panel.TabCategory == CashShopCategory.SpecialOffer)!;
        Assert.False(menu.CashShopPanels[1].PanelContent.ActiveSelf);
        Assert.True(offers.PanelContent.ActiveSelf);
        Assert.Equal(1, offers.GridLayout.NbVirtualChildren);
        DiscountManager.RemoveDiscount(cheaper);
        StepFrames(15);
    }

    /// <summary>
    /// Tries to buy a car whose price is higher than the shop shows. The services refuse it, and the message doesn't blame the connection.
    /// </summary>
    private static void BuyCarWithOutdatedPrice()
    {
        Shop.Tabs[1].GetShopTilesByType(TileType.Team)[2].OnInfoButtonClicked();
        var teams = (ShopPopupTeamSection)ShopPopup.Instance.GetPopup(ShopContentType.TeamPack)!;
        Await(() => teams.IsListInitialized, "the teams");
        ShopCarPack car = teams._parentTransform.GetComponentsInChildren<TeamShopSlide>()[teams._scrollRectStepped.Selected]._carPack;
        ((StoreDescription)car.StoreItem!.Purchasable!)._storePrices = new() { [Consumable.KivoTicket] = 1f };
        car.OnBuyButtonClicked();
        AnswerDialog("PURCHASE_PREMIUMPAYMENT");
        AnswerDialog("PURCHASE_UNKNOWNERROR");
        StepFrames(60);
    }

    private static void Press()
    {
        InputDriver.Press(Key.Return);
        StepFrames(3);
        InputDriver.Release(Key.Return);
        StepFrames(3);
    }

    [Fact]
    public void MouseWheelTurnsTheShopPages()
    {
        OpenShop(tickets: 0, points: 0);
        InputDriver.MoveMouse(new Vector2(Screen.Width * 0.5f, Screen.Height * 0.5f));
        StepFrames(2);
        foreach ((float notch, int page) in new[] { (-1f, 1), (-1f, 2), (-1f, 2), (1f, 1) })
        {
            InputDriver.Scroll(new Vector2(0f, notch));
            StepFrames(1);
            InputDriver.Scroll(Vector2.Zero);
            StepFrames(120);
            Assert.Equal(page, Shop._scrollRectStepped.Selected);
            Assert.Equal(page / 2f, Shop._scrollRectStepped.GetComponent<ScrollView>()!.HorizontalNormalizedPosition, 1e-3f);
        }
    }

    /// <summary>A different type of item is cheaper each weekend. The game and the services use the same price.</summary>
    [Fact]
    public void PointsCostFewerTicketsOnTheirPromotionWeekend()
    {
        OpenShop(tickets: 100, points: 0, day: new(2026, 11, 21));
        Assert.Null(Shop.Tabs[2].GetShopTileById("kivo.points.medium"));
        Buy("kivo.points.medium.promo", (87, 1200));
        IShopTile way = Assert.Single(Shop.Tabs[0].GetShopTilesByType(TileType.ShopNavigation));
        way.OnBuyButtonClicked();
        Assert.Equal((int)ShopSectionCategory.CurrencyTab, Shop._scrollRectStepped.Selected);
        Scenes.FindComponent<UIMainMenu>()!.OpenPage(MainMenuPage.Duel);
        StepFrames(2);
        var card = Scenes.FindComponent<PromoTimerButton>()!;
        // The league's pack is shown first.
        Assert.Equal("-30%", card._promoAmount.Text);
        // The card doesn't change while the pointer is on it.
        InputDriver.MoveMouse(Vector2.Zero);
        StepFrames(60);
        InputDriver.MoveMouse(OneDevice.FindMiddle(card));
        StepFrames(60 * 12);
        Assert.Equal(("-30%", 1f), (card._promoAmount.Text, card._transitionFader.Alpha));
        InputDriver.MoveMouse(Vector2.Zero);
        Await(() => card._promoAmount.Text != "-30%", "the next one");
        // The card also advertises the starter pack, which is the offer for a new season. A click opens the popup about the new season. Closing the
        // popup opens the shop.
        card.DisplayPromo(1);
        card._promoButton.Clicked.Invoke();
        StepFrames(5);
        var news = Scenes.FindComponent<NewSeasonCarConversionPopupWidget>()!;
        Assert.True(news._offers[0].SceneObject.ActiveInHierarchy);
        news.OnBack();
        StepFrames(5);
        Assert.True(news == null);
        Assert.Equal(MainMenuPage.Shop, MainMenuNavigator.Instance.FocusedButton!.Page);
        Scenes.FindComponent<UIMainMenu>()!.OpenPage(MainMenuPage.Duel);
        StepFrames(2);
        card.DisplayPromo(2);
        Assert.Equal("-15%", card._promoAmount.Text);
        card._promoButton.Clicked.Invoke();
        Assert.Same(Shop, Scenes.FindComponent<UIMainMenu>()!.CurrentPanel);
    }

    [Fact]
    public void ShopHasAFreeBoxADayAndAnotherForVIPs()
    {
        OpenShop(tickets: 100, points: 0);
        Assert.True(MainMenuNavigator.Instance.GetButton(MainMenuPage.Shop)._notifyNumberObject!.ActiveSelf);
        int parts = CountParts();
        var mission = new KivoOpenFreePackMission();
        mission.LoadData(null);
        mission.Activate();
        Shop.Tabs[0].GetShopTilesByType(TileType.FreeBox)[0].OnBuyButtonClicked();
        Await(() => CountParts() > parts && KivoRewardFeedbackManager.Instance.IsShowing, "the free part");
        Assert.Empty(Shop.Tabs[0].GetShopTilesByType(TileType.FreeBox));
        Assert.Equal(("-1", true), (ShopHelpers.GetFreePackUID(), mission.IsFinished()));
        EndReveal();

        // A second press has no effect while the services process the first one.
        parts = CountParts();
        Press(Shop.Tabs[0].GetShopTilesByType(TileType.DailyPart)[1]);
        EndReveal();
        Assert.Equal(parts + 1, CountParts());
        ShopPopup.Instance.Hide();

        Shop.Tabs[0].GetShopTilesByType(TileType.Special).First(static tile => tile is VIPOfferTile).OnBuyButtonClicked();
        AnswerDialog("PURCHASE_PREMIUMPAYMENT");
        Await(static () => Shop.Tabs[0].GetShopTilesByType(TileType.VIPBox).Count > 0, "the box for VIPs");
        Assert.DoesNotContain(Shop.Tabs[0].GetShopTilesByType(TileType.Special), static tile => tile is VIPOfferTile);
        parts = CountParts();
        Press(Shop.Tabs[0].GetShopTilesByType(TileType.VIPBox)[0]);
        Await(() => CountParts() > parts, "the parts for VIPs");
        StepFrames(60);

        void Press(IShopTile tile)
        {
            EventSystem.Current!.Select(tile.Footer!.Button.SceneObject);
            StepFrames(80);
            IsNetworkCut = true;
            for (int i = 0; i < 2; i++)
                OneDevice.Tap(Key.Return);
            IsNetworkCut = false;
        }
    }

    [Fact]
    public void HolidayCalendarGivesDailyGiftsAndLargerOnesWithItsPass()
    {
        OpenShop(tickets: 20, points: 0, day: new(2026, 12, 16));
        // The holiday packs are still sold if their background is missing.
        List<HolidaysCashShopTheme> themes = [];
        Assert.True(SeasonalManager.Instance.RetrieveOngoingSeasonalAgents(themes));
        themes[0]._backgroundBundlePath = "gone";
        CashShopManager.Instance.DisplayCashShop(themes[0].Category);
        Await(
            () =>
                CashShopManager
                    .Instance.CashShopMenuUIContainer!.ContainedMenu?.CashShopPanels.Find(page => page.TabCategory == themes[0].Category)!
                    .GridLayout.NbVirtualChildren > 0,
            "the packs"
        );
        ExpectError("gone");
        CashShopManager.Instance.HideCashShop();
        StepFrames(60);

        var calendar = Scenes.FindComponent<ChristmasCalendar>()!;
        Assert.True(calendar.IsRewardToCollect());
        calendar.Show();
        Assert.Equal(7, calendar._calendarSlotArray.Count(static door => door.SceneObject.ActiveSelf && door._button.Interactable));
        ChristmasCalendarSlots door = calendar._calendarSlotArray[6];
        door._button.Clicked.Invoke();
        Await(static () => Money.Tickets == 25, "the small gift");
        Assert.Equal((false, true), (door._claimContainer.ActiveSelf, door._passContainer.ActiveSelf));
        calendar.ShowSeeOfferPopUp();
        ShopPopup.Instance.OnButtonClicked();
        AnswerDialog("PURCHASE_PREMIUMPAYMENT");
        Await(() => !calendar._seeOfferButton.ActiveSelf, "the pass");
        Assert.Equal(10, Money.Tickets);
        Assert.True(door._claimContainer.ActiveSelf);
        Assert.False(door._passContainer.ActiveSelf);
        int parts = CountParts();
        door._button.Clicked.Invoke();
        EndReveal();
        Await(() => CountParts() == parts + 3, "the large gift");
        if (KivoRewardFeedbackManager.Instance.IsShowing)
            EndReveal();
        Assert.Equal((false, false), (door._button.Interactable, calendar._rayCastBlocker.ActiveSelf));
        // The calendar stays open past midnight.
        Assert.False(calendar._calendarSlotArray[7]._button.Interactable);
        MoveClock(new DateTime(2026, 12, 17, 0, 0, 1, DateTimeKind.Utc));
        StepFrames(2);
        Assert.True(calendar._calendarSlotArray[7]._button.Interactable);
    }

    /// <summary>The player has won a blueprint as a VIP, but isn't one any more.</summary>
    [Fact]
    public void FormerVIPCanResearchTheirBlueprint()
    {
        OpenMenu(tickets: 0, points: 0);
        ChangePlayer(static player =>
        {
            JsonObject last = Blueprints.SlotsOf(player)[^1];
            last[Keys.RnD.Rarity.Value] = 0;
            last[Keys.RnD.ResearchState.Value] = Blueprints.Waiting;
        });
        Common.MainMenu.MainMenu.UpdatePlayer();
        ResearchSlotUI slot = ResearchManagerUI.Instance._slotUIs[^1];
        Await(() => slot.State == ResearchSlotState.Waiting, "the blueprint");
        Assert.False(VIPHelper.IsPlayerVIP());
        Assert.True(slot.IsPremiumSlot);
        Assert.True(slot._button.Interactable);
        slot.OnButtonClicked();
        slot._researchPopup.OnStartResearchClicked();
        Await(() => slot.State == ResearchSlotState.Researching, "the research");
        MoveClock(ZorvikTime.UtcNow.AddDays(1));
        Await(() => slot.State == ResearchSlotState.Finished, "the end of the research");
        slot.OnButtonClicked();
        EndReveal();
        Assert.Equal((ResearchSlotState.Empty, 0f), (slot.State, slot._premiumCanvasGroups[0].Alpha));
    }

    /// <summary>The page stays open when the promotion ends.</summary>
    [Fact]
    public void TeamPacksHaveTheirUsualPriceAfterTheirPromotionWeekend()
    {
        OpenShop(tickets: 0, points: 0, day: new(2026, 11, 29));
        Shop.ShowSection(ShopSectionCategory.TeamTab);
        Assert.True(IsFirstCheaper());
        MoveClock(new DateTime(2026, 11, 30, 0, 0, 1, DateTimeKind.Utc));
        Await(static () => IsFirstCheaper() == false, "the usual packs");

        static bool? IsFirstCheaper() => Shop.Tabs[1].GetShopTilesByType(TileType.Team).FirstOrDefault()?.StoreDescription!.IsPromo;
    }

    /// <summary>The window with all teams stays open when the promotion ends.</summary>
    [Fact]
    public void CarsHaveTheirUsualPriceAfterTheirPromotionWeekend()
    {
        OpenShop(tickets: 0, points: 0, day: new(2026, 11, 8));
        Shop.Tabs[1].GetShopTilesByType(TileType.Team)[2].OnInfoButtonClicked();
        var teams = (ShopPopupTeamSection)ShopPopup.Instance.GetPopup(ShopContentType.TeamPack)!;
        Await(() => teams.IsListInitialized, "the teams");
        Assert.True(IsCheaper());
        MoveClock(new DateTime(2026, 11, 9, 0, 0, 1, DateTimeKind.Utc));
        Await(() => teams.IsListInitialized && !IsCheaper(), "the usual prices");

        bool IsCheaper() =>
            teams._parentTransform.GetComponentsInChildren<TeamShopSlide>()[teams._scrollRectStepped.Selected]._carPack.StoreDesc!.IsPromo;
    }

    /// <summary>The services refuse yesterday's price.</summary>
    [Fact]
    public void DetailsOfACarCloseWhenItsPromotionEnds()
    {
        OpenShop(tickets: 0, points: 0, day: new(2026, 11, 8));
        Shop.Tabs[1].GetShopTilesByType(TileType.Team)[2].OnInfoButtonClicked();
        var teams = (ShopPopupTeamSection)ShopPopup.Instance.GetPopup(ShopContentType.TeamPack)!;
        Await(() => teams.IsListInitialized, "the teams");
        teams._parentTransform.GetComponentInChildren<TeamShopSlide>()!._carPack.OnInfoButtonClicked();
        StepFrames(60);
        Assert.True(ShopPopup.Instance._buyButtonObject.ActiveInHierarchy);
        MoveClock(new DateTime(2026, 11, 9, 0, 0, 1, DateTimeKind.Utc));
        StepFrames(60);
        Assert.False(ShopPopup.Instance._window.IsOpen);
    }

    /// <summary>
    /// The promotion ends while the player confirms its price. The window with all teams shows the offers of the new day only after the purchase.
    /// </summary>
    [Fact]
    public void CarBoughtAtMidnightIsShownAsOwned()
    {
        OpenShop(tickets: 900, points: 0, day: new(2026, 11, 8));
        Shop.Tabs[1].GetShopTilesByType(TileType.Team)[2].OnInfoButtonClicked();
        var teams = (ShopPopupTeamSection)ShopPopup.Instance.GetPopup(ShopContentType.TeamPack)!;
        Await(() => teams.IsListInitialized, "the teams");
        teams.OnNextPressed();
        StepFrames(60);
        TeamShopSlide bought = FindShown();
        string team = bought.Team!.Name;
        bought._carPack.OnBuyButtonClicked();
        MoveClock(new DateTime(2026, 11, 9, 0, 0, 1, DateTimeKind.Utc));
        StepFrames(60);
        AnswerDialog("PURCHASE_PREMIUMPAYMENT");
        Await(() => bought == null && teams.IsListInitialized, "the offers of the new day");
        Assert.Equal((team, true), (FindShown().Team!.Name, FindShown()._carPack._ownedText.ActiveSelf));

        TeamShopSlide FindShown() => teams._parentTransform.GetComponentsInChildren<TeamShopSlide>()[teams._scrollRectStepped.Selected];
    }

    [Fact]
    public void DailyMissionCanBeSkippedForTickets()
    {
        OpenShop(tickets: 20, points: 0);
        KivoMissionsManager missions = KivoMissionsManager.Instance!;
        missions.Progression!.CompletedOneTimeMissions.AddRange(
            missions.MissionsSettingsData!.PredefinedMissions.Select(static mission => mission!.UniqueID)
        );
        missions.EndMission(1, skipped: false);
        Scenes.FindComponent<UIMainMenu>()!.OpenPage(MainMenuPage.Challenges);
        IMission unwanted = missions.DailyMissions[0];
        MissionItemUI card = Scenes.FindComponent<MissionsMenuPanel>()!._missionItems.First(item => item!.Mission == unwanted)!;
        card.SkipItemPack!.OnInfoButtonClicked();
        StepFrames(3);
        Assert.True(ShopPopup.Instance.GetPopup(ShopContentType.MissionSkip)!.SceneObject.ActiveInHierarchy);
        Assert.Equal(card.SkipItemPack.Price!.Text, ShopPopup.Instance.Price!.Label!.Text);
        Assert.Equal(20, Money.Tickets);
        ShopPopup.Instance.OnButtonClicked();
        Await(() => card.Mission != unwanted, "another mission");
        // The mission is replaced before the player confirms the skip. The new mission must stay.
        IMission next = card.Mission!;
        card.SkipItemPack.OnInfoButtonClicked();
        card.Init(missions.SkipMission(next));
        IMission stays = card.Mission!;
        ShopPopup.Instance.OnButtonClicked();
        StepFrames(60);
        Assert.Same(stays, card.Mission);
        Assert.Equal((18, false), (Money.Tickets, missions.DailyMissions.Contains(unwanted)));
    }

    /// <summary>The player can buy a team's car and helmets separately, and wears the new helmet immediately.</summary>
    [Fact]
    public void PlayerCanBuyATeamsCarAndHelmetsSeparately()
    {
        OpenShop(tickets: 400, points: 0);
        Shop.Tabs[1].GetShopTilesByType(TileType.Team)[2].OnInfoButtonClicked();
        var teams = (ShopPopupTeamSection)ShopPopup.Instance.GetPopup(ShopContentType.TeamPack)!;
        Await(() => teams.IsListInitialized, "the teams");
        TeamShopSlide[] slides = teams._parentTransform.GetComponentsInChildren<TeamShopSlide>();
        Assert.Equal(SeriesTeams.All.Length, slides.Length);
        TeamShopSlide slide = slides[teams._scrollRectStepped.Selected];
        var pack = (SingleTeamTile)Shop.Tabs[1].GetShopTilesByType(TileType.Team)[2];
        Assert.StartsWith("300 ", pack._currencyText.Text);
        slide._helmet1Pack.OnBuyButtonClicked();
        AnswerDialog("PURCHASE_PREMIUMPAYMENT");
        Await(() => slide._helmet1Pack._ownedText.ActiveSelf, "the first helmet");
        // The team's pack now gives the helmet's price instead.
        Assert.StartsWith("900 ", pack._currencyText.Text);
        slide._carPack.OnBuyButtonClicked();
        AnswerDialog("PURCHASE_PREMIUMPAYMENT");
        Await(() => slide._carPack._ownedText.ActiveSelf, "the car");
        Assert.True(InventoryHelper.IsAlreadyPossessed(slide._carPack.Bundle!.Items[0], PurchaseType.Vehicle));
        // The car isn't sold again with the rest of the team.
        Assert.True(pack._ownedLayer.ActiveSelf);
        slide._helmet2Pack.OnBuyButtonClicked();
        AnswerDialog("PURCHASE_PREMIUMPAYMENT");
        Await(() => slide._helmet2Pack._ownedText.ActiveSelf, "the helmet");
        int helmet = slide._helmet2Pack.PilotDesc!.HelmetUID;
        int car = int.Parse(slide._carPack.Bundle.Items[0]);
        Assert.Equal(helmet, KivoPlayerProfile.Current!.Helmet);
        DriveIt(car, helmet);
    }

    /// <summary>Selects the car in the garage, and drives it.</summary>
    private void DriveIt(int car, int helmet)
    {
        ShopPopup.Instance.Hide();
        Scenes.FindComponent<UIMainMenu>()!.OpenPage(MainMenuPage.Custo);
        CustoPanelPreviewer garage = Scenes.FindComponent<CustoPanelPreviewer>()!;
        Catalog cars = DatabaseManager.Instance.GetCatalog<Catalog>()!;
        for (int i = 0; i < 20 && cars.FindDescriptionFromModelId(garage.DisplayedModelDescUID)!.UniqueID != car; i++)
            garage.OnRightScrollingClick();
        Assert.False(garage._buyButton!.ActiveSelf);
        int model = garage.DisplayedModelDescUID;
        garage.OnSubmit();
        Await(() => KivoPlayerProfile.Current!.Car.ModelDescriptionUID == model, "the player's new car");
        Zorvik.Kivo.Race.SingleRaceMode race = BeginSingleRace("Larkmoor", Zorvik.Kivo.Race.SegmentType.RaceStart);
        Await(() => race.IsRaceStarted, "the start");
        Assert.Equal(model, race.MainRacer!.Pilot!.ModelDescriptionUID);
        Assert.Equal(helmet, race.MainRacer.Pilot.HelmetUID);
        Assert.Equal(model, race.MainRacer.Actor!.ModelDescription!.UniqueID);
    }

    /// <summary>After a purchase the offers are rebuilt, and their pictures load immediately.</summary>
    [Fact]
    public void SeasonPassOfferReappearsAfterAnotherPurchase()
    {
        OpenShop(tickets: 100, points: 100, new DateOnly(2026, 12, 20));
        AwaitPass();
        Shop.Tabs[0].GetShopTilesByType(TileType.LeaguePack)[0].OnBuyButtonClicked();
        AnswerDialog("PURCHASE_PREMIUMPAYMENT");
        Await(static () => Shop.Tabs[0].GetShopTilesByType(TileType.LeaguePack).Count == 0, "the other offers");
        AwaitPass();

        static void AwaitPass() =>
            Await(static () => Shop.Tabs[0].GetShopTilesByType(TileType.SeasonPass) is [{ IsLoaded: true }], "the season's pass");
    }

    /// <summary>The player can choose the car as soon as the pass is bought, or later.</summary>
    [Fact]
    public void YearPassLetsThePlayerChooseACarAndAHelmet()
    {
        OpenShop(tickets: 130, points: 0);
        YearPass().OnBuyButtonClicked();
        Assert.True(ShopPopup.Instance.GetPopup(ShopContentType.SeasonPass)!.SceneObject.ActiveInHierarchy);
        ShopPopup.Instance.OnButtonClicked();
        AnswerDialog("PURCHASE_PREMIUMPAYMENT");
        var teams = (ShopPopupTeamSection)ShopPopup.Instance.GetPopup(ShopContentType.TeamPack)!;
        Await(() => teams.IsListInitialized && teams.SceneObject.ActiveInHierarchy, "the cars");
        Assert.Equal(10, Money.Tickets);
        ShopPopup.Instance.Hide();
        Await(static () => YearPass()?.Footer!.FooterTextCentered.Label!.Text == "Choose", "the tile");
        AssertFreeCarsAreOffered(teams);

        YearPass().OnBuyButtonClicked();
        TeamShopSlide slide = teams._parentTransform.GetComponentsInChildren<TeamShopSlide>()[4];
        ChooseFreeCar(teams, slide);
        ChooseFreeHelmet(teams, slide._helmet1Pack);
        Assert.Equal(10, Money.Tickets);
        Assert.Equal(MainMenuPage.Duel, MainMenuNavigator.Instance.FocusedButton!.Page);
        Scenes.FindComponent<UIMainMenu>()!.OpenPage(MainMenuPage.Shop);
        Await(static () => YearPass() is null, "the end of the offer");

        static YearPassTile YearPass() => Shop.Tabs[0].GetShopTilesByType(TileType.Special).OfType<YearPassTile>().FirstOrDefault()!;
    }

    /// <summary>Checks that the shop and the garage don't ask for money while the player can choose a free car.</summary>
    private static void AssertFreeCarsAreOffered(ShopPopupTeamSection teams)
    {
        MainMenuNavigator.Instance.GetButton(MainMenuPage.Shop).Button!.Clicked.Invoke();
        AssertShownAndHide();
        Shop.Tabs[1].GetShopTilesByType(TileType.Team)[0].OnBuyButtonClicked();
        AssertShownAndHide();
        Scenes.FindComponent<UIMainMenu>()!.OpenPage(MainMenuPage.Custo);
        CustoPanelPreviewer garage = Scenes.FindComponent<CustoPanelPreviewer>()!;
        garage.OnLeftScrollingClick();
        Assert.True(garage._buyButton!.ActiveSelf);
        garage.OnBuyButtonClicked();
        AssertShownAndHide();

        void AssertShownAndHide()
        {
            Assert.True(teams.SceneObject.ActiveInHierarchy);
            ShopPopup.Instance.Hide();
            StepFrames(30);
        }
    }

    private static void ChooseFreeCar(ShopPopupTeamSection teams, TeamShopSlide slide)
    {
        Assert.True(slide._carPack._freeButton.ActiveSelf);
        Assert.False(slide._carPack._buyButton.ActiveSelf);
        Assert.False(slide._carPack._cardArea!.ActiveSelf);
        string car = slide._carPack.Bundle!.Items[0];
        slide._carPack.OnFreeButtonClicked();
        Assert.False(teams.SceneObject.ActiveInHierarchy);
        ShopPopup.Instance.OnFreeButtonClicked();
        Await(() => InventoryHelper.IsAlreadyPossessed(car, PurchaseType.Vehicle), "the car");
        Await(() => teams._overrideTitle!.Text == "Choose your helmet", "the helmets");
        Assert.True(slide._carPack._ownedText.ActiveSelf);
    }

    private static void ChooseFreeHelmet(ShopPopupTeamSection teams, ShopHelmetPack pack)
    {
        // Repeated presses only show other teams, and don't choose a helmet.
        for (int i = 0; i < 3; i++)
            OneDevice.Tap(Key.Return, pause: 56);
        Assert.True(OneDevice.Selected!.IsInteractable());
        Assert.All(teams._parentTransform.GetComponentsInChildren<ShopHelmetPack>(), static helmet =>
            Assert.True(helmet._freeButton.ActiveSelf)
        );
        pack.OnFreeButtonClicked();
        int helmet = pack.PilotDesc!.HelmetUID;
        Await(() => InventoryHelper.IsAlreadyPossessed($"{helmet}", PurchaseType.OfficialHelmet), "the helmet");
        Assert.Equal(helmet, KivoPlayerProfile.Current!.Helmet);
    }

    /// <summary>Players who have all cars get no offers for cars. Gifts that can no longer be chosen aren't offered, either.</summary>
    [Fact]
    public void PlayerWithAllCarsGetsNoCarOffers()
    {
        OpenShop(tickets: 130, points: 0, day: new(2026, 12, 12));
        Assert.NotEmpty(Shop.Tabs[0].GetShopTilesByType(TileType.Special).OfType<YearPassTile>());
        Scenes.FindComponent<UIMainMenu>()!.OpenPage(MainMenuPage.Duel);
        Assert.True(TellsOfCars());

        const string helmetOfOffer = """{ "UID": "70470", "type": "CarOwners", "helmetShortCode": -1 }""";
        string giftsOfPass = $$"""{ "UID": "{{PassGifts.Pass}}", "carShortCode": -1, "helmetShortCode": -1 }""";
        string cars = List(SeriesTeams.All.Select(static team => SeriesIds.SoldCars + team.Id));
        string helmets = List(
            SeasonRecords.Build().Helmets.Values.Where(static helmet => !helmet.IsDefault).Select(static helmet => helmet.UniqueID)
        );
        Change(
            $"'$.inventory.Vehicle', json('{cars}'), '$.inventory.OfficialHelmet', json('{helmets}'), '$.inventory.Store', json('[{{ \"{ShopHelpers.NewSeasonOffer}\": 1 }}]'), '$.seasonPassesData', json('[{helmetOfOffer}]')"
        );
        StepFrames(60);
        Assert.False(TellsOfCars());
        ComeBack();
        Assert.Empty(Shop.Tabs[0].GetShopTilesByType(TileType.Special).OfType<IGiftOfferTile>());

        // A player who bought the pass earlier can still choose a helmet.
        Change($"'$.inventory.OfficialHelmet', json('[]'), '$.seasonPassesData', json('[{giftsOfPass}]')");
        ComeBack();
        MainMenuNavigator.Instance.GetButton(MainMenuPage.Shop).Button!.Clicked.Invoke();
        Assert.Equal(
            "Choose your helmet",
            ((ShopPopupTeamSection)ShopPopup.Instance.GetPopup(ShopContentType.TeamPack)!)._overrideTitle!.Text
        );

        static void ComeBack()
        {
            Scenes.FindComponent<UIMainMenu>()!.OpenPage(MainMenuPage.Shop);
            Await(static () => Array.TrueForAll(Shop.Tabs, static tab => tab.IsReady), "the tiles");
        }

        static string List(IEnumerable<int> things)
        {
            IEnumerable<string> entries = things.Select(static thing => $"{{ \"{thing}\": 1 }}");
            return $"[{string.Join(',', entries)}]";
        }

        static bool TellsOfCars()
        {
            PromoTimerButton card = Scenes.FindComponent<PromoTimerButton>()!;
            SceneObject cars = card._promoDisplayers[(int)ShopContentType.CarPack]!;
            for (int i = 0; i < 60 * 20 && !cars.ActiveSelf; i++)
                StepFrames(1);
            // The message about cheaper cars must have the same condition as this card.
            Assert.Equal(
                cars.ActiveSelf,
                new ShopPromoCondition { _promoContentType = ShopContentType.CarPack }.Evaluate(
                    new TargetingMessageDescription(1),
                    new TargetingMessageConditionEvents()
                )
            );
            return cars.ActiveSelf;
        }
    }

    /// <summary>The starter pack and the holiday pack are each sold once.</summary>
    [Fact]
    public void StarterAndHolidayPacksCanBeBoughtOnlyOnce()
    {
        OpenShop(tickets: 40, points: 0, day: new(2026, 12, 16));
        int parts = CountParts();
        // The pack includes a helmet of last year's season, so add that season. Its teams are in reverse order, which the popup must use.
        KivoDataCatalog series = DatabaseManager.Instance.GetCatalog<KivoDataCatalog>()!;
        KivoSeasonData season = series.GetCurrentSeasonData()!;
        series.AddSeason(
            new KivoSeasonData(1)
            {
                _year = season.Year - 1,
                _teams = season._teams,
                _pilots = season._pilots,
                _helmets = season._helmets,
                _teamsOrder = [.. season.TeamsOrder.AsEnumerable().Reverse()],
            }
        );
        Find<NewSeasonOfferTile>().OnBuyButtonClicked();
        AnswerDialog("PURCHASE_PREMIUMPAYMENT");
        EndReveal();
        Assert.Equal((38, 900, parts + 4), (Money.Tickets, Money.Points, CountParts()));
        var teams = (ShopPopupTeamSection)ShopPopup.Instance.GetPopup(ShopContentType.NewSeasonOffer)!;
        Await(() => teams.IsListInitialized && teams.SceneObject.ActiveInHierarchy, "the helmets");
        ShopHelmetPack helmet = teams._parentTransform.GetComponentsInChildren<TeamShopSlide>()[0]._helmet2Pack;
        Assert.True(helmet._newSeasonOfferChooseButton.ActiveSelf);
        Assert.False(helmet._buyButton.ActiveSelf);
        Assert.Equal(season.TeamsOrder[^1], helmet.Team!.UniqueID);
        helmet.NewSeasonOfferChooseButtonClicked();
        Await(() => !teams.SceneObject.ActiveInHierarchy, "the end of the choice");
        Assert.True(InventoryHelper.IsAlreadyPossessed($"{helmet.PilotDesc!.HelmetUID}", PurchaseType.OfficialHelmet));
        Assert.Equal(helmet.PilotDesc.HelmetUID, KivoPlayerProfile.Current!.Helmet);

        Await(static () => Find<NewSeasonOfferTile>() is null, "other offers");
        Find<ChristmasPackTile>().OnInfoButtonClicked();
        ShopPopup.Instance.OnButtonClicked();
        AnswerDialog("PURCHASE_PREMIUMPAYMENT");
        EndReveal();
        string[] things = ((SpecialEventPackDescription)ShopHelpers.PurchaseDesc!.GetCustom("kivo.holiday.pack")!).Items.ToArray();
        Assert.Equal(23, Money.Tickets);
        Assert.Equal(1700, Money.Points);
        Assert.Equal(parts + 12, CountParts());
        Assert.True(Array.TrueForAll(things, static thing => InventoryHelper.IsAlreadyPossessed(thing)));
        Await(static () => Find<ChristmasPackTile>() is null, "other offers");

        static T Find<T>()
            where T : IShopTile => Shop.Tabs[0].GetShopTilesByType(TileType.Special).OfType<T>().FirstOrDefault()!;
    }

    /// <summary>The shop and the cash shop both show that tickets are sold out.</summary>
    [Fact]
    public void TicketsAreSoldOutAfterThreePurchasesUntilTheNextDay()
    {
        const string Tickets = "kivo.offer.tickets.small";
        OpenShop(tickets: 0, points: 3000);
        for (int bought = 1; bought <= 3; bought++)
        {
            Assert.True(Footer().IsInteractable);
            Buy(Tickets, (5 * bought, 3000 - 750 * bought), isAsked: true);
        }
        Assert.False(Footer().IsInteractable);
        Assert.Equal("SHOP_SOLD_OUT", Footer().FooterTextCentered.Identifier);
        Shop.Tabs[2].GetShopTileById(Tickets)!.OnInfoButtonClicked();
        StepFrames(30);
        Assert.Null(ConfirmDialogManager.Instance.TopMessage);
        CashShopManager.Instance.DisplayCashShop();
        Await(static () => FindPack() is { Interactable: false, _packPrice.Text: "Sold out for today" }, "the cash shop");

        // Both shops are still open at midnight.
        MoveClock(ZorvikTime.UtcNow.Date.AddDays(1).AddMinutes(1));
        Await(static () => FindPack()!.Interactable, "the packs of the new day");
        CashShopManager.Instance.CashShopMenuUIContainer!.ContainedMenu!.OnBackPressed();
        Await(static () => Footer().IsInteractable, "the tickets of the new day");
        Buy(Tickets, (20, 0), isAsked: true);

        static ShopTileFooter Footer() => Shop.Tabs[2].GetShopTileById(Tickets)!.Footer!;

        static ItemPack? FindPack() =>
            CashShopManager.Instance.CashShopMenuUIContainer!.ContainedMenu?.CashShopPanels[0].GridLayout
                is { NbVirtualChildren: > 0, ListId.Count: > 0 } grid
                ? grid.GetActiveChildById(0)?.GetComponent<ItemPack>()
                : null;
    }

    /// <summary>A holiday pack of tickets is sold once, for the price of the usual pack. Then the usual pack takes its place.</summary>
    [Fact]
    public void SoldHolidayTicketPackIsReplacedByTheUsualPack()
    {
        OpenShop(tickets: 0, points: 3000, new DateOnly(2026, 12, 26));
        CashShopManager.Instance.DisplayCashShop();
        Await(static () => FindFirst()?._packPrice.Text.Contains("750", StringComparison.Ordinal) == true, "the packs");
        Assert.True(FindFirst()!._discountPackContainer.SceneObject.ActiveSelf);
        FindFirst()!.OnPurchaseButtonPressed();
        AnswerDialog("PURCHASE_PREMIUMPAYMENT");
        Await(static () => Money == (10, 2250), "the tickets");
        StepFrames(30);
        Assert.Contains("750", FindFirst()!._packPrice.Text, StringComparison.Ordinal);
        Assert.False(FindFirst()!._discountPackContainer.SceneObject.ActiveSelf);
        Assert.Equal(Looks(1), Looks(0));

        static ItemPack? FindFirst() => Find(0);

        static ItemPack? Find(int place)
        {
            CashShopPanel? tickets = CashShopManager.Instance.CashShopMenuUIContainer!.ContainedMenu?.CashShopPanels[0];
            return tickets?.GridLayout is { NbVirtualChildren: > 0, ListId.Count: > 0 } grid
                ? grid.GetActiveChildById(place)?.GetComponent<ItemPack>()
                : null;
        }

        static (Color, float) Looks(int place) => (Find(place)!._packContent.Color, Find(place)!._packContent.FontSize);
    }

    /// <summary>Buys an item on the currency page, and waits until the player has this much money left.</summary>
    private static void Buy(string item, (int Tickets, int Points) left, bool isAsked = false)
    {
        Shop.Tabs[2].GetShopTileById(item)!.OnBuyButtonClicked();
        if (isAsked)
            AnswerDialog("PURCHASE_PREMIUMPAYMENT");
        Await(() => Money == left, item);
        StepFrames(3);
    }

    [Fact]
    public void DiscountMessageIsShownOnce()
    {
        OpenMenu(tickets: 10, points: 10, new DateOnly(2026, 11, 13));
        TargetingMessagePopup popup = TargetingMessagePopup.Instance;
        Await(() => popup._popup.IsOpen, "the message");
        Assert.Equal("PARTS", popup.CurrentTargetingMessageDescription!.Name);
        Assert.True(popup.PromoLayerUI._modalPanel.ActiveInHierarchy);
        popup.OnButtonClicked();
        Assert.False(popup._popup.IsOpen);
        Assert.Equal(MainMenuPage.Shop, MainMenuNavigator.Instance.FocusedButton!.Page);
        StepFrames(2);
        Assert.Null(popup.CurrentTargetingMessageDescription);
        Assert.Equal(0, popup._contentParent.Transform.ChildCount);

        TargetingMessageManager manager = TargetingMessageManager.Instance;
        KivoPlayerProfile.Current!.TargetingProfile.Clear();
        manager.OnGameModeStarted(MainMenu.Current!);
        StepFrames(30);
        Assert.False(popup._popup.IsOpen);
        Assert.Equal("2", Assert.Single(KivoPlayerProfile.Current!.TargetingProfile.MessagesReceived).MessageId);
        // The menu saves received messages that weren't saved before.
        KivoPlayerProfile.Current.TargetingProfile.AddNewMessageReceived("77");
        manager.OnGameModeStarted(MainMenu.Current!);
        Assert.NotNull(KivoPlayerProfile.Current.TargetingProfile.FindReceivedMessage("77"));
        Assert.False(KivoPlayerProfile.Current.TargetingProfile.IsDirty());
    }

    /// <summary>During the haunted races, a message advertises their pass.</summary>
    [Fact]
    public void MessageAdvertisesTheHauntedRacesAndTheirPass()
    {
        OpenMenu(tickets: 10, points: 10, new DateOnly(2027, 10, 20));
        TargetingMessagePopup popup = TargetingMessagePopup.Instance;
        Await(() => popup._popup.IsOpen, "the message");
        Assert.Equal("HAUNTED", popup.CurrentTargetingMessageDescription!.Name);
        var haunted = popup._contentParent.GetComponentInChildren<TargetingMessageHalloweenEvent>()!;
        Assert.True(haunted._seasonPassButton.ActiveInHierarchy);
        haunted.OnClick();
        Assert.False(popup._popup.IsOpen);
        Assert.Equal(MainMenuPage.Event, MainMenuNavigator.Instance.FocusedButton!.Page);
        Assert.Equal(SeasonPassHelper.EventPassOffer, ShopPopup.Instance.StoreItem?.Id);
        // The pass is advertised with the reward of the gold tier.
        GPEventSeasonDescription season = GPEventManager.FindSeason(HalloweenGyroButton.HALLOWEEN_SEASON_UID)!;
        var pass = (ShopPopupSeasonPassContent)ShopPopup.Instance.GetPopup(ShopContentType.SeasonPass)!;
        Assert.Contains(
            $"{MathF.Ceiling(season.GetRewardByTier(0)!.GetRewardForLeaguePool(GPEventHelper.GetLeaguePool(season))!.KivoCredits * season.SeasonPassFactor)}",
            pass._endRewardFactorSubText.Label!.Text
        );
        ShopPopup.Instance.Hide();

        // The button of an offer's message also shows the usual price.
        popup.Show(
            [
                new TargetingMessageDescription(99)
                {
                    _localizedTextTemplate = "messages/paint",
                    _retreiveDataFromStoreDescription = true,
                    _targetStoreItemUID = "kivo.offer.league.5",
                },
            ],
            static _ => { }
        );
        Await(() => popup._popup.IsOpen, "the offer");
        Assert.Matches("^<s>[1-9].+</s>    [1-9]", popup._localizedTextButton.Label!.Text);
        popup.HandleBackButton();
    }

    /// <summary>
    /// Each slot of rotating offers shows only one price button. The offers' own buttons are hidden, because keys could reach them.
    /// </summary>
    [Fact]
    public void RotatingOffersShowOnePriceButtonPerSlot()
    {
        OpenShop(tickets: 0, points: 0);
        foreach (MainMenuPage page in new[] { MainMenuPage.Duel, MainMenuPage.Shop })
        {
            Scenes.FindComponent<UIMainMenu>()!.OpenPage(page);
            StepFrames(30);
        }
        ShopTileSliderTile[] places = [.. Shop.Tabs.SelectMany(static tab => tab.GetComponentsInChildren<ShopTileSliderTile>())];
        Assert.NotEmpty(places);
        Assert.All(places, static place => Assert.Same(place.Footer, Assert.Single(place.GetComponentsInChildren<ShopTileFooter>())));
    }

    /// <summary>The slot's button shows that the player owns the team, because the offer's own button is hidden.</summary>
    [Fact]
    public void OwnedTeamShowsNoPrice()
    {
        OpenShop(tickets: 500, points: 0);
        Shop.ShowSection(ShopSectionCategory.TeamTab);
        StepFrames(30);
        TopTeamTile place = Shop.Tabs[1].GetComponentsInChildren<TopTeamTile>(includeInactive: true)[0];
        IShopTile team = place.Tiles[place.CurrentElementDisplayed];
        PurchaseHelper.SafePurchase(
            new QuorPurchaseContext(ShopHelpers.RetrieveVehicleBundleFromStoreDesc(team.StoreDescription!)),
            noPremiumConfirmation: true
        );
        Await(() => !place.Footer!.IsInteractable, "the player's car");
        Assert.Equal(team, place.Tiles[place.CurrentElementDisplayed]);
        Assert.Equal("Owned", place.Footer!.FooterTextCentered.Label!.Text);
    }

    [Fact]
    public void UnknownOfferDoesNotHideTheOthers()
    {
        OpenMenu(tickets: 5, points: 5, day: null);
        StepFrames(60);
        if (TargetingMessagePopup.Instance is { _popup.IsOpen: true } message)
            message.HandleBackButton();
        ShopOffersManager.Instance.CurrentOffers().Insert(0, new GenericShopOffer(null));
        Scenes.FindComponent<UIMainMenu>()!.OpenPage(MainMenuPage.Shop);
        Await(
            static () =>
                Shop.Tabs[0].GetShopTilesByType(TileType.PartPack).Count > 0
                && Shop.Tabs[0].GetShopTilesByType(TileType.LeaguePack).Count > 0,
            "all others"
        );
    }

    [Fact]
    public void TicketDiscountWeekendKeepsAllCurrencyPacksInTheShop()
    {
        OpenShop(tickets: 0, points: 2000, day: new(2026, 12, 5));
        string[] packs = [.. Shop.Tabs[2].GetShopTilesByType(TileType.ConsumablePack).Select(static tile => tile.StoreItem!.Id)];
        Assert.Equal(8, packs.Length);
        Assert.Contains("kivo.points.huge", packs);
        Assert.Contains("kivo.offer.tickets.medium.promo", packs);
    }

    [Fact]
    public void DoubleClickOnAPricePaysOnce()
    {
        OpenShop(tickets: 500, points: 0);
        new OneDevice("mouse").Choose("Exchange");
        StepFrames(60);
        IShopTile points = Shop.Tabs[2]
            .GetShopTilesByType(TileType.ConsumablePack)
            .First(static tile => tile.StoreItem!.Id == "kivo.points.small");
        Vector2 place = OneDevice.FindMiddle(points.Footer!.Button);
        Click();
        Await(static () => Money.Points > 0, "the points");
        (int, int) left = Money;
        Click();
        StepFrames(120);
        Assert.Equal(left, Money);

        // A double click on the back button doesn't press the price button below it.
        points.OnInfoButtonClicked();
        StepFrames(30);
        Assert.Equal("Back", OneDevice.Describe(OneDevice.Selected));
        place = OneDevice.FindMiddle(OneDevice.Selected!);
        for (int i = 0; i < 2; i++)
        {
            Click();
            StepFrames(4);
        }
        StepFrames(30);
        Assert.False(ShopPopup.Instance._window.IsOpen || ConfirmDialogManager.Instance.HaveCurrentMessage);

        // A double press of a key buys nothing, either. The selection can move on immediately.
        points.OnInfoButtonClicked();
        StepFrames(30);
        left = Money;
        for (int i = 0; i < 2; i++)
            OneDevice.Tap(Key.Return, pause: 2);
        Selectable? back = OneDevice.Selected;
        OneDevice.Tap(Key.RightArrow);
        Assert.Equal((left, false), (Money, ReferenceEquals(back, OneDevice.Selected)));

        void Click()
        {
            InputDriver.PressMouse(place);
            StepFrames(3);
            InputDriver.ReleaseMouse(place);
        }
    }

    /// <summary>A panel offers cheaper tickets at the weekend. Players who close the panel find the offer again in the cash shop.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TicketDiscountIsOfferedUntilItIsBought(bool waits)
    {
        OpenMenu(tickets: 0, points: 2000, new DateOnly(2026, 12, 5));
        Await(static () => Scenes.FindComponent<DiscountPanel>() is not null, "the offer");
        DiscountPanel panel = Scenes.FindComponent<DiscountPanel>()!;
        Assert.Equal("15%", panel._percentage.Text);
        Assert.StartsWith("1870 ", panel._price.Text, StringComparison.Ordinal);
        DiscountContainer discount = Assert.Single(DiscountManager.Instance.ActiveDiscounts);
        if (waits)
        {
            panel._closeButton.Clicked.Invoke();
            StepFrames(5);
            Assert.Null(Scenes.FindComponent<DiscountPanel>());
            Manager.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
            AwaitMode(DunvikGameModes.Map);
            Await(
                static () => Scenes.FindComponent<UIDiscountBanner>() is { } banner && banner.CanShowMenu() && banner.IsEnabled(),
                "the banner"
            );
            Scenes.FindComponent<UIDiscountBanner>()!.OnDiscountBannerPressed();
            Await(static () => Scenes.FindComponent<DiscountPanel>() is not null, "the offer in the cash shop");
            Scenes.FindComponent<DiscountPack>()!.Clicked.Invoke();
        }
        else
            panel._buyButton.Clicked.Invoke();
        AnswerDialog("PURCHASE_PREMIUMPAYMENT");
        Await(static () => Money == (15, 130), "the tickets");
        Await(
            static () => DiscountManager.Instance.ActiveDiscounts.Count == 0 && Scenes.FindComponent<DiscountPanel>() is null,
            "the end of the offer"
        );
        Assert.Null(FullscreenMessageManager.Instance.CurrentMessage);
        DiscountManager.Instance.RetrieveCurrentDiscounts();
        Assert.Empty(DiscountManager.Instance.ActiveDiscounts);
    }
}
