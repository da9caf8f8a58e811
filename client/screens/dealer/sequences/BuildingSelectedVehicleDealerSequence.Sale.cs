using MessageBoard;
using Purchase;
using QuorProfile;
using Vehicle;
using Zorvik.Vehicle;

namespace VehicleDealerInternal;

// What happens between the price and the key.
public sealed partial class BuildingSelectedVehicleDealerSequence
{
    private const float DoorSeconds = 1f;

    /// <summary>Names the button for the door that a player with a gamepad looks at.</summary>
    [Authored(Optional = true)] internal ClosestPartOpenerAR? _partPrompt;

    /// <summary>Who has such a car already is asked, once at each visit to a car.</summary>
    private bool _canShowConfirmMessageBox = true;

    private bool _isBuying;
    private MenuContext? _menuContext;

    private void BeginSale(Actor car)
    {
        (_canShowConfirmMessageBox, _isBuying) = (true, false);
        Zorvik.UI.UIVehiclePurchaseMenu menu = _vehicleDealer.VehiclePurchaseMenu;
        menu.SetPurchaseButtonState(_vehicleDealer.VehicleDealerData?.ForcedPurchaseState ?? DealerPurchaseState.Default);
        menu.Display(car);
        menu.PurchaseAsked += OnPurchaseAsked;
        menu.FadeIn();
        _menuContext = new CloseUpMenuContext(this, menu);
        MenuContext.MenuContextManager.PushFirstLevelContext(_menuContext, null);
    }

    private void EndSale()
    {
        Zorvik.UI.UIVehiclePurchaseMenu menu = _vehicleDealer.VehiclePurchaseMenu;
        if (menu == null) return;
        menu.PurchaseAsked -= OnPurchaseAsked;
        _menuContext?.Leave();
        _menuContext = null;
        menu.FadeOut(destroyAfterFade: false);
    }

    private void OnPurchaseAsked()
    {
        if (_isBuying || SelectedVehicle is not { } car) return;
        foreach (VehiclePurchaseInterceptor interceptor in _vehicleDealer.VehicleDealerData?.RetrieveCustomData<VehiclePurchaseInterceptor>() ?? [])
            if (interceptor.TryHandlePurchase(car)) return;
        if (_canShowConfirmMessageBox && IsOwned(car) && ConfirmDialogManager.TryGetInstance?.QueueDialog("CARDEALER_SAMEVEHICLE", OnConfirmed, false, false, true) is { } question)
            question.AddReplacementString(DialogTextPart.Body, "%%carName%%", car.ModelDescription!.GetLocalizedName());
        else Buy(car);

        void OnConfirmed(MessageBoardButton answer)
        {
            if (answer.Result != DialogButtonResult.Confirm || !SequenceRunning || SelectedVehicle != car) return;
            _canShowConfirmMessageBox = false;
            Buy(car);
        }
    }

    private static bool IsOwned(Actor car) =>
        QuorPlayerHelper.RetrievePlayerCars(includeExtraVehicles: false).Exists(owned => owned.ModelDescUniqueID == car.Profile?.ModelDescUniqueID);

    private void Buy(Actor car)
    {
        if (FindPlayer() is not { } player || car.ModelDescription is not { } model || car.Profile is not { } shown) return;
        _isBuying = true;
        var bought = new QuorVehicleProfile(shown, player.AllocateNextVehicleUID());
        PurchaseHelper.SafePurchase(model.GeneratePurchaseContext(bought, player), result => OnPurchased(result, car, bought));
    }

    private void OnPurchased(PurchaseResult result, Actor car, QuorVehicleProfile bought)
    {
        _isBuying = false;
        if (result != PurchaseResult.Success || car == null || _vehicleDealer == null || FindPlayer() is null) return;
        VehicleSnapshotHelpers.TakeSnapshot(car, bought, null);
        if (SequenceRunning && SelectedVehicle == car
            && _vehicleDealer.GetSequence(VehicleDealer.VehicleDealerSequences.BuyCarCinematic) is BuyCarCinematicVehicleDealerSequence film)
        {
            film.InitBeforeStart(car);
            SelfReplaceSequence(film);
        }
        // The player has gone on while the services thought about it. The car is his all the same.
        else _vehicleDealer.CallVehiclePurchase(car.Profile!);
    }

    private static QuorPlayerProfile? FindPlayer()
    {
        if (GameManager.TryGetInstance?.PlayerProfile is QuorPlayerProfile player) return player;
        Logger.LogError(nameof(BuildingSelectedVehicleDealerSequence), "Player profile cast failed");
        return null;
    }

    /// <summary>Sticks turn the camera, triggers bring it nearer, and going back leaves the car.</summary>
    private sealed class CloseUpMenuContext(BuildingSelectedVehicleDealerSequence closeUp, Zorvik.UI.UIVehiclePurchaseMenu menu) : GameUIMenuContext(menu, null)
    {
        public override void SetupHelpBar() => Zorvik.Inputs.ZorvikStandaloneInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.DealerCloseUp);

        public override void OnContextPushed()
        {
            SetFlags(ContextFlags.UseSecondary | ContextFlags.UseZoom, true);
            base.OnContextPushed();
        }

        public override void OnCancel(EventData? data)
        {
            data?.Use();
            closeUp.SelfPopSequence();
        }

        protected override void _OnSecondaryMove(AxisEventData data) => closeUp.Eye.OnGamepadRequestMove(data);
        protected override void _OnZoom(AxisEventData data) => closeUp.Eye.OnGamepadRequestZoom(data);

        protected override void _OnAlternativeMenu2(EventData? data)
        {
            if (closeUp._partPrompt == null || closeUp._partPrompt!.FocusedOpener is not { Interactable: true } part) return;
            data?.Use();
            if (part.CurrentOpenState == PartOpener.State.Closed) part.OpenOverTime(DoorSeconds);
            else part.CloseOverTime(DoorSeconds);
        }
    }
}
