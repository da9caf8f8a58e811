/*
 * Drives the car dealer through one long session: it enters from the main menu, drags the view
 * around, steps through the cars, pinches, buys, leaves and enters again with the dealer locked.
 * Enter opens the mode and stores a fresh DealerVisit, whose player and services the purchase
 * checks use. The steps share one running game, so their order matters: each step of the first
 * visit ends in the free-roam view, which the next one starts from. Input goes partly through
 * InputDriver and partly straight to menu handlers, and results are read from the dealer's current
 * sequence.
 */
using MessageBoard;
using Vehicle;
using VehicleDealerInternal;
using Zorvik.Inputs;
using Zorvik.Tests.Net;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>The showroom of a car dealer on the world map.</summary>
public sealed class CarDealerTests : ShippedGameTest
{
    /// <summary>
    /// Replaced by each Enter, so the player and services read through it belong to the latest
    /// visit.
    /// </summary>
    private DealerVisit _visit = null!;

    /// <summary>
    /// Looked up anew on each use, because leaving the mode clears Current and the next visit has
    /// its own dealer. Usable only between Enter and leaving.
    /// </summary>
    private static VehicleDealer Dealer => VehicleDealer.Current!;
    private static UIVehiclePurchaseMenu Sale => Dealer.VehiclePurchaseMenu;
    private static ISequence? Now => Dealer.Sequencer!.CurrentSequence;
    /// <summary>
    /// Null unless a single car is selected, so in the view of the whole hall it equals no car.
    /// </summary>
    private static Actor? Shown => (Now as BuildingSelectedVehicleDealerSequence)?.SelectedVehicle;
    private static float Tickets => GameManager.Instance.PlayerProfile!.WalletProfile.KivoTickets;

    [Fact]
    public void PlayerCanLookAtAndBuyCarsAtTheDealer()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Enter(DealerPurchaseState.Default);
        NobodyDragsTheCarsOutOfSight();
        ThePlayerGoesFromCarToCar();
        TwoFingersLeadBackOnlyFromFarthestAway();
        OnlyAPaidCarIsFilmed();

        // A single Escape leaves the dealer only because the step before ended in the whole hall.
        // With a car selected, Escape leads back to the hall instead.
        InputDriver.Tap(Key.Escape);
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.Null(VehicleDealer.Current);
        ALockedDealerSellsNothing();
    }

    private void ALockedDealerSellsNothing()
    {
        Enter(DealerPurchaseState.Locked);
        Choose(1);
        // Of the three purchase buttons only the middle one is shown in a locked dealer.
        Assert.Equal([false, true, false], Sale._purchaseButtons.Select(static button => button.SceneObject.ActiveSelf));
        Sale.OnButtonPurchasePressed();
        Assert.Equal("CARDEALER_ZONELOCKED", ConfirmDialogManager.Instance.TopMessage!.DialogUID);
        // The first visit ended with 2 tickets and one car, so 26 tickets and no car also show
        // that this visit has a player of its own.
        Assert.Equal((26f, 0), (Tickets, _visit.Player.Vehicles.Count));
    }

    private static void NobodyDragsTheCarsOutOfSight()
    {
        Vector2 middle = new(Screen.Width * 0.5f, Screen.Height * 0.4f);
        // Each direction gets ten drags of ten steps. A step is 3% of the screen height, so a drag
        // covers 30% and a direction three screen heights in total. The view isn't reset between
        // directions.
        foreach (Vector2 way in new Vector2[] { new(-1f, 0f), new(0f, -1f), new(1f, 0f), new(0f, 1f) })
        {
            for (int i = 0; i < 10; i++)
            {
                // The pointer returns to the middle while the button is up, so the way back
                // doesn't count as a drag in the opposite direction.
                InputDriver.MoveMouse(middle);
                StepFrames(2);
                InputDriver.PressMouse(middle);
                for (int step = 1; step <= 10; step++)
                {
                    InputDriver.MoveMouse(middle + way * (Screen.Height * 0.03f * step));
                    StepFrames(1);
                }
                InputDriver.ReleaseMouse(middle + way * (Screen.Height * 0.3f));
                StepFrames(30);
            }
            // One visible car is enough; the others may leave the screen.
            Assert.Contains(Enumerable.Range(0, Zorvik.Assets.Catalogs.MapRecords.SoldTeams.Length), IsInSight);
        }

        static bool IsInSight(int car)
        {
            Vector3 place = Dealer.GetActorAtIndex(car)!.Transform.Position;
            Vector3 seen = Dealer.CameraFreeRoam.Camera.WorldToViewportPoint(place);
            // Viewport coordinates run from 0 to 1 across the screen. Z must be positive too,
            // because a point behind the camera, such as (0.5, 0.5, -3), would otherwise pass.
            // Only the car's position is tested, not its outline.
            return seen is { X: > 0f and < 1f, Y: > 0f and < 1f, Z: > 0f };
        }
    }

    private void ThePlayerGoesFromCarToCar()
    {
        Choose(0);
        Assert.Equal(Dealer.GetActorAtIndex(0), Shown);
        Assert.False(Sale._leftArrow.SceneObject.ActiveSelf);
        Assert.True(Sale._rightArrow.SceneObject.ActiveSelf);
        Sale.OnRightArrowPressed();
        Assert.Equal((Dealer.GetActorAtIndex(1), 1), (Shown, Sale.VehicleDisplayedIndexInCarDealer));
        Sale.OnLeftArrowPressed();
        // The handler is called directly, so it works although the left arrow is hidden at car 0.
        // The selection goes from 0 to 1, back to 0, and then wraps round to 4, the last car,
        // where the right arrow is hidden.
        Sale.OnLeftArrowPressed();
        Assert.Equal((Dealer.GetActorAtIndex(4), false), (Shown, Sale._rightArrow.SceneObject.ActiveSelf));
        // A car that isn't for sale can't be selected. A touch beside the cars leads back to the view of the whole hall.
        Dealer.AddActorToBlackList(Dealer.GetActorAtIndex(3)!);
        Sale.OnLeftArrowPressed();
        // The step from 4 would reach the excluded car 3. The selection then stays at 4 and
        // doesn't skip on to 2.
        Assert.Equal(Dealer.GetActorAtIndex(4), Shown);
        // Later steps use the same dealer, so the exclusion is taken back.
        Dealer.RemoveActorFromBlacklist(Dealer.GetActorAtIndex(3)!);
        StepFrames(90);
        Touch(new Vector2(Screen.Width * 0.5f, Screen.Height * 0.9f));
        Await(static () => Now is FreeRoamVehicleDealerSequence, "the whole hall");
    }

    private static void TwoFingersLeadBackOnlyFromFarthestAway()
    {
        // The same pinch is made twice, once with the close-up camera at 0 and once at 1. Only the
        // second may lead back to the hall.
        foreach ((float from, bool leads) in new[] { (0f, false), (1f, true) })
        {
            Choose(2);
            StepFrames(90);
            Dealer.CameraCloseUp.ApproachTo(from, 0.01f);
            StepFrames(5);
            float width = Screen.Width;
            float height = Screen.Height * 0.3f;
            InputDriver.PutFinger(0, new Vector2(width * 0.25f, height));
            InputDriver.PutFinger(1, new Vector2(width * 0.75f, height));
            StepFrames(2);
            // The fingers start at 25% and 75% of the width and close in by 3% each per step,
            // ending at 34% and 66%. Their distance shrinks from 50% to 32%. They are later lifted
            // at exactly these places, so lifting adds no movement.
            for (int i = 1; i <= 3; i++)
            {
                InputDriver.MoveFinger(0, new Vector2(width * (0.25f + 0.03f * i), height));
                InputDriver.MoveFinger(1, new Vector2(width * (0.75f - 0.03f * i), height));
                StepFrames(1);
            }
            StepFrames(3);
            // Checked while both fingers are still down, so the pinch itself must have caused the
            // change, not the release.
            Assert.Equal(leads, Now is FreeRoamVehicleDealerSequence);
            InputDriver.LiftFinger(0, new Vector2(width * 0.34f, height));
            InputDriver.LiftFinger(1, new Vector2(width * 0.66f, height));
            StepFrames(2);
            // In the first round the car is still selected, and Escape brings the hall back so
            // that both rounds end alike.
            if (!leads)
                InputDriver.Tap(Key.Escape);
            Await(static () => Now is FreeRoamVehicleDealerSequence, "the whole hall");
        }
    }

    private void OnlyAPaidCarIsFilmed()
    {
        // Counts over the cancelled, refused and successful attempts together; the final 1 shows
        // that only the last raised the event.
        int sold = 0;
        Dealer.VehiclePurchased += _ => sold++;
        // Give the player enough tickets for the third car, and 2 more.
        Actor thirdCar = Dealer.GetActorAtIndex(2)!;
        var purchase = thirdCar.ModelDescription!.GeneratePurchaseContext(thirdCar.Profile!, _visit.Player);
        // Rounded up to whole tickets, as the balance checks below expect exactly 2 to remain once
        // this price is paid.
        float price = MathF.Ceiling(purchase.GetPrices(disregardPurchaseHistory: true)[Consumable.KivoTicket]);
        _visit.Player.WalletProfile.ApplyCurrency(Consumable.KivoTicket, price + 2f, silent: true, raiseEvent: false);
        // The best car costs more than the player has.
        Choose(0);
        Sale.OnButtonPurchasePressed();
        AnswerDialog("PURCHASE_OUTOFPREMIUM");
        // The dialog leads to the cash shop, where points can be exchanged for tickets.
        Await(static () => CashShopManager.Instance.CashShopMenuUIContainer!.ContainedMenu?.IsEnabled() == true, "the cash shop");
        CashShopManager.Instance.CashShopMenuUIContainer!.ContainedMenu!.OnBackPressed();
        Await(static () => !CashShopManager.Instance.CashShopMenuUIContainer.ContainedMenuEnabled, "the end of the cash shop");
        Dealer.TrySwitchToNewVehicle(2);
        Sale.OnButtonPurchasePressed();
        AnswerDialog("PURCHASE_PREMIUMPAYMENT", DialogButtonResult.Cancel);
        // Makes the confirmed purchase fail. The player must then keep the tickets, own no car and
        // still see the third car.
        _visit.Services.RefusesPurchases = true;
        Sale.OnButtonPurchasePressed();
        AnswerDialog("PURCHASE_PREMIUMPAYMENT");
        AnswerDialog("PURCHASE_UNKNOWNERROR");
        Assert.Equal(price + 2f, Tickets);
        Assert.Equal(0, _visit.Player.Vehicles.Count);
        Assert.Equal(Dealer.GetActorAtIndex(2), Shown);

        _visit.Services.RefusesPurchases = false;
        Sale.OnButtonPurchasePressed();
        AnswerDialog("PURCHASE_PREMIUMPAYMENT");
        Await(static () => Now is BuyCarCinematicVehicleDealerSequence, "the film");
        // Payment and ownership are already settled when the film starts: price + 2 less price
        // leaves 2.
        Assert.Equal((2f, 1), (Tickets, _visit.Player.Vehicles.Count));
        UICongratsMenu film = Scenes.FindComponent<UICongratsMenu>()!;
        Assert.Equal(UICongratsMenu.MenuState.Congratulation, film.State);
        // The film runs to its end state by itself; the skip button then closes it.
        Await(() => film.State == UICongratsMenu.MenuState.End, "the end of the film");
        film.OnSkipButtonPressed();
        Await(static () => Now is FreeRoamVehicleDealerSequence, "the whole hall");
        Assert.Equal(1, sold);
        Assert.True(Dealer.HasVehicleBeenPurchased);
        Assert.Equal(Dealer.CameraFreeRoam.Camera, CameraManager.MainFrameCurrentCamera);
        // A second car of the same model needs another confirmation.
        Choose(2);
        Sale.OnButtonPurchasePressed();
        AnswerDialog("CARDEALER_SAMEVEHICLE", DialogButtonResult.Cancel);
        Assert.Equal(2f, Tickets);
        InputDriver.Tap(Key.Escape);
        Await(static () => Now is FreeRoamVehicleDealerSequence, "the whole hall");
    }

    private void Enter(DealerPurchaseState state)
    {
        _visit = new DealerVisit();
        DealerVisit.Open(DealerVisit.Describe(state));
        AwaitMode(DunvikGameModes.VehicleDealer);
        // The cinematic is only shown once.
        UICameraIntroCommon? film = Scenes.FindComponent<UICameraIntroCommon>();
        // The state stands in for "first visit" here. This holds only while the test enters with
        // Default once, before Locked; a second Default visit would fail.
        Assert.Equal(state == DealerPurchaseState.Default, film != null);
        Assert.Equal(film == null, Dealer.HeaderMenu!.Canvas!.Enabled);
        if (film != null)
            film!.SkipButton.Clicked.Invoke();
        Await(AreAllCarsReady, "all cars");
        Assert.True(Dealer.HeaderMenu!.Canvas!.Enabled);

        // Inactive objects are searched too, so a film that is merely switched off still counts as
        // present. The cars count as ready once each index can be selected.
        static bool AreAllCarsReady() =>
            Scenes.FindComponent<UICameraIntroCommon>(includeInactive: true) == null
            && Enumerable.Range(0, Zorvik.Assets.Catalogs.MapRecords.SoldTeams.Length).All(Dealer.IsVehicleIndexSelectable);
    }

    private static void Choose(int car)
    {
        Dealer.VehicleStandsMenu!.OnCarPressed(car);
        // The selection may take some frames, so callers can rely on the car being shown when this
        // returns.
        Await(() => Shown == Dealer.GetActorAtIndex(car), $"car {car}");
    }

    private static void Touch(Vector2 place)
    {
        InputDriver.PutFinger(0, place);
        // The finger stays down for two frames so that the game sees the press before the release.
        StepFrames(2);
        InputDriver.LiftFinger(0, place);
        StepFrames(30);
    }
}
