using MessageBoard;
using Purchase;
using QuorProfile;
using Vehicle;
using Zorvik.Vehicle;

namespace VehicleDealerInternal;

// Handles the purchase of the selected car.
public sealed partial class BuildingSelectedVehicleDealerSequence
{
    /// <summary>Shows which button opens or closes the part in view, for players without a pointer.</summary>
    [Authored]
    internal ClosestPartOpenerAR? _partPrompt;

    /// <summary>Whether to ask for confirmation if the player already owns this car. Set to false when the player confirms.</summary>
    private bool _canShowConfirmMessageBox = true;

    private bool _isBuying;
    private MenuContext? _menuContext;

    private void ShowPurchaseMenu(Actor car)
    {
        _canShowConfirmMessageBox = true;
        _isBuying = false;
        Zorvik.UI.UIVehiclePurchaseMenu menu = _vehicleDealer.VehiclePurchaseMenu;
        // Players can own each car only once, except in the world map's career.
        bool canBuy = !IsOwned(car) || GameManager.TryGetInstance?.PlayerProfile is QuorPlayerProfile;
        menu.SetPurchaseButtonState(canBuy ? _vehicleDealer.VehicleDealerData?.ForcedPurchaseState ?? DealerPurchaseState.Default : null);
        menu.Display(car);
        menu.PurchaseAsked += OnPurchaseRequested;
        menu.FadeIn();
        _menuContext = new CloseUpMenuContext(this, menu);
        MenuContext.MenuContextManager.PushFirstLevelContext(_menuContext, null);
    }

    private void HidePurchaseMenu()
    {
        Zorvik.UI.UIVehiclePurchaseMenu menu = _vehicleDealer.VehiclePurchaseMenu;
        if (menu == null)
            return;
        menu.PurchaseAsked -= OnPurchaseRequested;
        _menuContext?.Leave();
        _menuContext = null;
        menu.FadeOut(destroyAfterFade: false);
    }

    private void OnPurchaseRequested()
    {
        if (_isBuying || SelectedVehicle is not { } car)
            return;
        List<VehiclePurchaseInterceptor> interceptors = _vehicleDealer.VehicleDealerData?.RetrieveCustomData<VehiclePurchaseInterceptor>()
            ?? [];
        foreach (VehiclePurchaseInterceptor interceptor in interceptors)
            if (interceptor.TryHandlePurchase(car))
                return;
        if (
            IsOwned(car)
            && _canShowConfirmMessageBox
            && ConfirmDialogManager.TryGetInstance?.QueueDialog("CARDEALER_SAMEVEHICLE", OnConfirmed, false, false, true) is { } question
        )
            question.AddReplacementString(DialogTextPart.Body, "%%carName%%", car.ModelDescription!.GetLocalizedName());
        else
            Buy(car);

        void OnConfirmed(MessageBoardButton answer)
        {
            if (answer.Result != DialogButtonResult.Confirm || !SequenceRunning || SelectedVehicle != car)
                return;
            _canShowConfirmMessageBox = false;
            Buy(car);
        }
    }

    private static bool IsOwned(Actor car) =>
        QuorPlayerHelper
            .RetrievePlayerCars(includeExtraVehicles: false)
            .Exists(owned => owned.ModelDescUniqueID == car.Profile?.ModelDescUniqueID);

    private void Buy(Actor car)
    {
        if (
            car.ModelDescription is not { } model
            || car.Profile is not { } shown
            || GameManager.TryGetInstance?.PlayerProfile is not { } player
        )
            return;
        _isBuying = true;
        if (player is QuorPlayerProfile earlier)
        {
            var bought = new QuorVehicleProfile(shown, earlier.AllocateNextVehicleUID());
            PurchaseHelper.SafePurchase(model.GeneratePurchaseContext(bought, earlier), result => OnPurchased(result, car, bought));
        }
        else
        {
            PurchaseHelper.SafePurchase(
                VehicleDealer.GetPrice(model, shown),
                result => OnPurchased(result, car, bought: null),
                (success, rewards) =>
                {
                    if (success)
                        rewards?.ForEach(list => list.ApplyRewardsToProfile(player, silent: false));
                }
            );
        }
    }

    /// <param name="bought">null if the services supply the car.</param>
    private void OnPurchased(PurchaseResult result, Actor car, QuorVehicleProfile? bought)
    {
        _isBuying = false;
        if (result != PurchaseResult.Success || car == null || _vehicleDealer == null)
            return;
        if (bought is not null)
            VehicleSnapshotHelpers.TakeSnapshot(car, bought, null);
        if (
            SequenceRunning
            && SelectedVehicle == car
            && _vehicleDealer.GetSequence(VehicleDealer.VehicleDealerSequences.BuyCarCinematic) is BuyCarCinematicVehicleDealerSequence film
        )
        {
            film.InitBeforeStart(car);
            SelfReplaceSequence(film);
        }
        // The player has left the car before the purchase was confirmed.
        else
            _vehicleDealer.CallVehiclePurchase(car.Profile!);
    }

    /// <summary>The controls of the close-up. The right stick turns the camera, the triggers zoom, and going back leaves the car.</summary>
    private sealed class CloseUpMenuContext(BuildingSelectedVehicleDealerSequence closeUp, Zorvik.UI.UIVehiclePurchaseMenu menu)
        : GameUIMenuContext(menu, null)
    {
        public override void SetupHelpBar() => Zorvik.Inputs.GameInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.DealerCloseUp);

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

        protected override void _OnSecondaryMove(AxisEventData data) => closeUp.CloseUpCamera.OnGamepadRequestMove(data);

        protected override void _OnZoom(AxisEventData data) => closeUp.CloseUpCamera.OnGamepadRequestZoom(data);

        protected override void _OnAlternativeMenu3(EventData? data) => _OnAlternativeMenu2(data);

        protected override void _OnAlternativeMenu2(EventData? data)
        {
            if (closeUp._partPrompt != null && closeUp._partPrompt.ToggleFocused())
                data?.Use();
        }
    }
}
