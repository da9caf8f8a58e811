using Database;
using MessageBoard;
using Purchase;
using Zorvik.Kivo.Customization.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.Shop.UI;
using Zorvik.Kivo.Shop.UI.Tile;
using Zorvik.Kivo.UI;
using Zorvik.Network;
using Zorvik.Race;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>Whole purchases: with one device, over midnight, with too little money, and when something breaks.</summary>
public sealed class ShoppingWaysTests : ShoppingTest
{
    private static DailyPartTile? PartOfTheDay =>
        Shop.Tabs[0]
            .GetShopTilesByType(TileType.DailyPart)
            .OfType<DailyPartTile>()
            .FirstOrDefault(static tile => tile.SceneObject.ActiveInHierarchy);

    /// <summary>Buys all copies of a part with a single device, and finds them among the player's parts.</summary>
    [Theory]
    [InlineData("pad")]
    [InlineData("keys")]
    [InlineData("mouse")]
    public void DailyPartIsBoughtWithAnySingleDevice(string device)
    {
        OpenMenu(tickets: 500, points: 0);
        OneDevice hand = new(device);
        hand.PlugIn();
        StepFrames(90);
        hand.Choose(MainMenuNavigator.Instance.GetButton(MainMenuPage.Shop)._button);
        Await(static () => PartOfTheDay is { IsLoaded: true }, "the tiles");
        StepFrames(30);
        if (!hand.IsPointer)
            hand.Press();
        int parts = CountParts();
        int bought = 0;
        string price = "";
        for (; PartOfTheDay is { _lockGo.ActiveSelf: false } tile; bought++)
        {
            int tickets = Money.Tickets;
            string next = tile.Footer!.FooterTextCentered.Label!.Text;
            Assert.NotEqual(price, next);
            price = next;
            hand.Choose(tile.Footer.Button);
            Await(static () => KivoRewardFeedbackManager.Instance.IsShowing, "the part");
            Assert.Equal((parts + bought + 1, true), (CountParts(), Money.Tickets < tickets));
            for (int i = 0; i < 20 && KivoRewardFeedbackManager.Instance.IsShowing; i++)
            {
                if (hand.IsPointer)
                    hand.Point(KivoRewardFeedbackManager.Instance._closeClicker);
                else
                    hand.Press();
            }
            // If the shop offers the next copy immediately, go back to the tiles first.
            StepFrames(30);
            if (ShopPopup.Instance._window.IsOpen)
                hand.GoBack();
            StepFrames(30);
        }
        Assert.True(bought > 1);
        int part = KivoPlayerProfile.Current!.RndProfile.GenerateOwnedPartsList().MaxBy(static part => part.PartCount)!.PartDescUID;
        (int Tickets, int Points) money = Money;
        hand.Choose(MainMenuNavigator.Instance.GetButton(MainMenuPage.RnD)._button!);
        StepFrames(30);
        if (!hand.IsPointer)
            hand.Press();
        StepFrames(30);
        hand.Choose("All parts");
        StepFrames(30);
        Assert.Contains(Scenes.FindComponents<PerformancePartUI>(), card => card.Part?.PartDescUID == part);
        Kill();
        Launch();
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.Equal((money, parts + bought), (Money, CountParts()));
        Scenes.FindComponent<UIMainMenu>()!.OpenPage(MainMenuPage.Shop);
        Await(static () => PartOfTheDay is { IsLoaded: true }, "the tiles");
        Assert.True(PartOfTheDay!._lockGo.ActiveSelf);
    }

    [Fact]
    public void PlusButtonInTheHeaderLeadsToBuyingTickets()
    {
        OpenMenu(tickets: 0, points: 1000);
        OneDevice hand = new("mouse");
        StepFrames(90);
        MainMenuHeader header = Scenes.FindComponent<MainMenuHeader>()!;
        hand.Point(header.GetComponentsInChildren<Button>().First(static button => button.Name == "More"));
        Await(static () => Shop.Tabs[2].IsReady && Shop.Tabs[2].GetShopTileById("kivo.offer.tickets.small") is not null, "the packs");
        StepFrames(60);
        hand.Point(Shop.Tabs[2].GetShopTileById("kivo.offer.tickets.small")!.Footer!.Button);
        Await(static () => Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true }, "the question");
        StepFrames(40);
        // Pressing the dialog's text neither confirms nor cancels the purchase.
        hand.Point(Scenes.FindComponent<UIMessageBoard>()!.LocTextBody!);
        StepFrames(40);
        hand.Point(Scenes.FindComponent<UIMessageBoard>()!.DialogButtons[1].Button);
        Await(static () => Money == (5, 250), "five tickets");
        StepFrames(60);
        Kill();
        Launch();
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.Equal((5, 250), Money);
    }

    /// <summary>Tickets pay for the missing points, and the car can be driven immediately.</summary>
    [Fact]
    public void TicketsReplaceMissingPointsWhenBuyingACar()
    {
        OpenMenu(tickets: 10, points: 2100);
        Scenes.FindComponent<UIMainMenu>()!.OpenPage(MainMenuPage.Custo);
        StepFrames(30);
        var page = Scenes.FindComponent<CustoPanelPreviewer>()!;
        for (int i = 0; i < 40 && page._buyButtonText!.Label!.Text.Contains("2400", StringComparison.Ordinal) != true; i++)
        {
            page.OnRightScrollingClick();
            StepFrames(3);
        }
        int car = page.DisplayedModelDescUID;
        page.OnBuyButtonClicked();
        AnswerDialog("PURCHASE_SOFTCONVERSION");
        Await(() => page._selectButton.ActiveSelf, "the car");
        Assert.Equal((4, 0), Money);
        page.OnSubmit();
        Await(() => KivoPlayerProfile.Current!.Car.ModelDescriptionUID == car, "the services' answer");
        OpenSingleRacePage().OnPlayButtonClicked();
        AwaitMode(DunvikGameModes.Single);
        Assert.Equal(car, ((IRaceMode)Manager.CurrentGameMode!).MainRacer!.Actor!.ModelDescription!.UniqueID);
    }

    /// <summary>Buying a pack of parts only needs a confirmation if tickets pay for missing points.</summary>
    [Fact]
    public void PartPackNeedsAConfirmationIfTicketsPayForIt()
    {
        OpenShop(tickets: 500, points: 0);
        int parts = CountParts();
        Shop.Tabs[0].GetShopTilesByType(TileType.PartPack)[0].OnBuyButtonClicked();
        AnswerDialog("PURCHASE_SOFTCONVERSION");
        Await(() => CountParts() > parts, "the parts");
    }

    /// <summary>The player needn't leave the shop to see the new day's offers.</summary>
    [Fact]
    public void ShopOffersChangeAtMidnight()
    {
        OpenShop(tickets: 50, points: 0, day: new(2026, 11, 22));
        Assert.NotNull(Shop.Tabs[2].GetShopTileById("kivo.points.medium.promo"));
        Shop.Tabs[0].GetShopTilesByType(TileType.FreeBox)[0].OnBuyButtonClicked();
        EndReveal();
        string[] before = ReadParts();
        MoveClock(new DateTime(2026, 11, 22, 23, 59, 59, DateTimeKind.Utc));
        StepFrames(30);
        Assert.Equal(before, ReadParts());
        // A purchase that is under way at midnight is completed before the offers change.
        DailyPartTile bought = PartOfTheDay!;
        Shop.ShowLocker("");
        MoveClock(new DateTime(2026, 11, 23, 0, 0, 0, DateTimeKind.Utc));
        StepFrames(125);
        Assert.Same(bought, PartOfTheDay);
        Shop.HideLocker();
        StepFrames(5);
        Assert.NotEqual(before, ReadParts());
        Assert.Single(Shop.Tabs[0].GetShopTilesByType(TileType.FreeBox));
        Assert.Null(Shop.Tabs[2].GetShopTileById("kivo.points.medium.promo"));
        Assert.NotNull(Shop.Tabs[2].GetShopTileById("kivo.points.medium"));

        static string[] ReadParts() =>
            [
                KivoPlayerProfile.Current!.ShopProfile.FirstShopDailySlot!.ItemId,
                KivoPlayerProfile.Current.ShopProfile.SecondShopDailySlot!.ItemId,
                .. Shop.Tabs[0].GetShopTilesByType(TileType.DailyPart).OfType<DailyPartTile>().Select(static tile => tile._partCount.Text),
            ];
    }

    /// <summary>The player has looked at a part, and the services sell another one by now.</summary>
    [Fact]
    public void YesterdaysPartIsNotSoldAfterMidnight()
    {
        OpenShop(tickets: 50, points: 0, day: new(2026, 11, 22));
        int parts = CountParts();
        PartOfTheDay!.OnInfoButtonClicked();
        StepFrames(30);
        MoveClock(new DateTime(2026, 11, 23, 0, 0, 1, DateTimeKind.Utc));
        Await(static () => KivoPlayerProfile.Current!.ShopProfile.NextUtcUpdate > ZorvikTime.UtcNow, "the new day");
        ShopPopup.Instance.OnButtonClicked();
        StepFrames(60);
        Assert.Equal((50, parts), (Money.Tickets, CountParts()));
        PartOfTheDay!.OnBuyButtonClicked();
        Await(() => CountParts() > parts, "a part of the new day");
    }

    /// <summary>The holiday calendar lasts until the end of 4 January, and returns in December with new doors.</summary>
    [Fact]
    public void HolidayCalendarEndsInJanuaryAndReturnsInDecember()
    {
        OpenMenu(tickets: 0, points: 0, day: new(2026, 12, 24));
        Assert.Equal(15, CountDoors());
        ChristmasCalendarSlots door = Scenes.FindComponent<ChristmasCalendar>()!._calendarSlotArray[0];
        door._button.Clicked.Invoke();
        Await(static () => Money != (0, 0), "the small gift");
        (int, int) money = Money;
        // The large gift requires the pass.
        door._button.Clicked.Invoke();
        StepFrames(60);
        Assert.Equal((money, 0), (Money, CountParts()));
        var calendar = Scenes.FindComponent<ChristmasCalendar>()!;
        Assert.Equal((true, true), (calendar.IsOpen, IsPassSold()));
        // The holidays end while the player looks at the calendar.
        MoveClock(new DateTime(2027, 1, 5, 0, 0, 1, DateTimeKind.Utc));
        StepFrames(150);
        Assert.Null(Scenes.FindComponent<KivoChristmasPassActivator>());
        // Another popup may have covered the calendar.
        PopupManager.Instance.CurrentPopupWidget?.Hide();
        Assert.Equal((false, false), (calendar.IsOpen, IsPassSold()));
        foreach ((DateTime day, int doors) in new[] { (new DateTime(2027, 1, 5, 1, 0, 0), 0), (new DateTime(2027, 12, 12, 1, 0, 0), 3) })
        {
            MoveClock(DateTime.SpecifyKind(day, DateTimeKind.Utc));
            Launch();
            AwaitMode(DunvikGameModes.MainMenu);
            // The services send the new doors with the next update of the player.
            StepFrames(150);
            Assert.Equal(doors > 0, Scenes.FindComponent<KivoChristmasPassActivator>() is not null);
            Assert.Equal(doors, doors == 0 ? 0 : CountDoors());
        }

        static bool IsPassSold() =>
            CashShopManager.Instance.RetrievePacks(CashShopCategory.Item).Any(static pack => pack.PurchasableItem?.Id == "HOLIDAYPASS");

        static int CountDoors()
        {
            var calendar = Scenes.FindComponent<ChristmasCalendar>()!;
            calendar.Show();
            return calendar._calendarSlotArray.Count(static door => door.SceneObject.ActiveSelf && door._button.Interactable);
        }
    }

    /// <summary>
    /// When the holidays end, the main menu can't close the open calendar, because the menu is inactive behind it. The calendar has to close by
    /// itself.
    /// </summary>
    /// <param name="isAsked">Whether the holidays end while the player looks at a gift that requires the pass.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OpenHolidayCalendarClosesWhenTheHolidaysEnd(bool isAsked)
    {
        OpenMenu(tickets: 15, points: 0, day: new(2027, 1, 4));
        StepFrames(60);
        Scenes.FindComponent<ChristmasButtonUpdate>()!.OnClick();
        StepFrames(30);
        var calendar = Scenes.FindComponent<ChristmasCalendar>()!;
        ChristmasCalendarSlots door = calendar._calendarSlotArray[0];
        Assert.True(calendar._modalPanel.ActiveInHierarchy);
        Assert.Equal(door._button.SceneObject, calendar.GetFirstSelectable());
        if (isAsked)
        {
            door.Claim();
            Await(() => door._passContainer.ActiveSelf, "the small gift");
            Assert.Same(calendar._calendarSlotArray[1]._button.SceneObject, calendar.GetFirstSelectable());
            door.Claim();
            StepFrames(30);
        }
        MoveClock(new DateTime(2027, 1, 5, 0, 0, 1, DateTimeKind.Utc));
        if (isAsked)
            EndReveal();
        StepFrames(60);
        // The pass is no longer offered, because it would be useless until next December.
        Assert.Equal((false, false), (calendar.IsOpen, ShopPopup.Instance._window.IsOpen));
    }

    /// <summary>Another version of the game may have stored unknown items. The rest of the shop still works.</summary>
    [Fact]
    public void UnknownStoredItemsDoNotHideTheOtherOffers()
    {
        OpenMenu(tickets: 10, points: 0);
        const string offer = """json('[{ "kivo.offer.unknown": 1 }]')""";
        const string pass = """json('[{ "UID": "1999", "carShortCode": 5, "helmetShortCode": 7 }]')""";
        Change(
            $"'$.{Shelf}.dailyPartSlots[0].item', '987654', '$.{Shelf}.freeDailySlot.item', 'kivo.pack.unknown', '$.inventory.Store', {offer}, '$.seasonPassesData', {pass}"
        );
        Scenes.FindComponent<UIMainMenu>()!.OpenPage(MainMenuPage.Shop);
        Await(static () => PartOfTheDay is { IsLoaded: true } && Array.TrueForAll(Shop.Tabs, static tab => tab.IsReady), "the tiles");
        StepFrames(200);
        Assert.Equal(2, Errors.Count);
        Assert.Single(Shop.Tabs[0].GetShopTilesByType(TileType.DailyPart));
        Assert.Equal(3, Shop.Tabs[0].GetShopTilesByType(TileType.PartPack).Count);
        ClearErrors();
    }

    /// <summary>The player has either the purchase or the money, and can continue.</summary>
    /// <param name="fault">How the purchase fails: by a refusal, a lost connection or the end of the game.</param>
    [Theory]
    [InlineData("refused")]
    [InlineData("cut")]
    [InlineData("killed")]
    public void PlayerKeepsTheMoneyOrGetsTheItemIfAPurchaseFails(string fault)
    {
        bool isRefused = fault == "refused";
        bool isKilled = fault == "killed";
        OpenShop(tickets: isRefused ? 0 : 400, points: isRefused ? 0 : 20000);
        (string Name, Action Buy)[] purchases =
        [
            ("a part of the day", static () => Shop.Tabs[0].GetShopTilesByType(TileType.DailyPart)[1].OnBuyButtonClicked()),
            ("parts", static () => Shop.Tabs[0].GetShopTilesByType(TileType.PartPack)[0].OnBuyButtonClicked()),
            ("the league's pack", static () => Shop.Tabs[0].GetShopTilesByType(TileType.LeaguePack)[0].OnBuyButtonClicked()),
            ("points", static () => Shop.Tabs[2].GetShopTileById("kivo.points.small")!.OnBuyButtonClicked()),
            ("tickets", static () => Shop.Tabs[2].GetShopTileById("kivo.offer.tickets.small")!.OnBuyButtonClicked()),
            ("a team", static () =>
                Shop.Tabs[1]
                    .GetShopTilesByType(TileType.Team)
                    .MinBy(static tile => tile.StoreItem!.PriceInLocalCurrency)!
                    .OnBuyButtonClicked()
            ),
            ("a week as VIP", static () =>
                Shop.Tabs[0].GetShopTilesByType(TileType.Special).OfType<VIPOfferTile>().First().OnBuyButtonClicked()
            ),
        ];
        foreach ((string name, Action buy) in purchases.Take(isKilled ? 2 : int.MaxValue))
        {
            // The services don't know about this money, so they refuse the purchase.
            if (isRefused)
            {
                Wallet.ApplyCurrency(Consumable.KivoTicket, 400f, silent: true, raiseEvent: false);
                Wallet.ApplyCurrency(Consumable.ResourcePoint, 20000f, silent: true, raiseEvent: false);
            }
            var before = Count();
            IsNetworkCut = fault == "cut";
            AreResponsesLost = isKilled;
            buy();
            for (int i = 0; i < 150; i++)
            {
                if (ConfirmDialogManager.Instance.TopMessage?.DialogUID == "PURCHASE_PREMIUMPAYMENT")
                    AnswerDialog("PURCHASE_PREMIUMPAYMENT");
                StepFrames(1);
            }
            if (isKilled)
            {
                Kill();
                AreResponsesLost = false;
                Launch();
                AwaitMode(DunvikGameModes.MainMenu);
                Scenes.FindComponent<UIMainMenu>()!.OpenPage(MainMenuPage.Shop);
                Await(
                    static () => PartOfTheDay is { IsLoaded: true } && Array.TrueForAll(Shop.Tabs, static tab => tab.IsReady),
                    "the tiles"
                );
            }
            IsNetworkCut = false;
            DismissRewards(name);
            var after = Count();
            var update = new GSUpdatePlayerProfileRequest(KivoPlayerProfile.Current!, null);
            GSManager.Instance.AddRequest(update);
            Await(() => update.IsOver, "the end of the update");
            if (isRefused)
                Assert.Equal(((0, 0), 0, 0), Count());
            else
            {
                string story = $"{name}: {before}, {after}, {Count()}";
                Assert.True(after == Count(), story);
                Assert.True(after.Money != before.Money, story);
                Assert.True(after.Parts > before.Parts || after.Offers > before.Offers || name == "points", story);
            }
        }
        ClearErrors();
    }

    private static ((int, int) Money, int Parts, int Offers) Count() =>
        (Money, CountParts(), KivoPlayerProfile.Current!.KivoInventoryProfile.GetOwnedItemUids(PurchaseType.Store).Count);

    /// <summary>Dismisses everything that appears, until the player can continue.</summary>
    private static void DismissRewards(string name)
    {
        int quiet = 0;
        for (int i = 0; i < 6000 && quiet < 90; i++)
        {
            quiet++;
            if (KivoRewardFeedbackManager.Instance.IsShowing)
                EndReveal();
            else if (
                ConfirmDialogManager.Instance.TopMessage is { } message
                && ConfirmDialogManager.Instance.MessageBoardMenuUIContainer!.ContainedMenu is { DialogButtons: [var button, ..] }
            )
                button.Button.Clicked.Invoke();
            else if (ShopPopup.Instance._window.IsOpen)
                ShopPopup.Instance.Hide();
            else if (!Shop._shopLockerObject!.ActiveSelf && !ConfirmDialogManager.Instance.HaveCurrentMessage)
            {
                StepFrames(1);
                continue;
            }
            quiet = 0;
            StepFrames(3);
        }
        Assert.True(quiet >= 90, $"{name}: the shop stays locked");
    }
}
