using Vehicle;

namespace Zorvik.UI;

/// <summary>Lists the cars of a showroom for players who use keys or gamepads.</summary>
public sealed class UIVehicleStandsMenu : IMenu
{
    /// <summary>Buttons in the order of the stands.</summary>
    [Authored]
    internal Button[] _cars = [];

    [Authored]
    internal Label[] _names = [];

    private VehicleDealer? _vehicleDealer;
    private StandsMenuContext? _context;

    internal void Open(VehicleDealer dealer)
    {
        _vehicleDealer = dealer;
        for (int i = 0; i < _cars.Length; i++)
        {
            ModelDescription? model = dealer.GetActorAtIndex(i)?.ModelDescription;
            _cars[i].SceneObject.SetActive(model is not null);
            _names[i].Text = model?.GetLocalizedName() ?? "";
        }
        FadeIn();
        _context = new StandsMenuContext(this, dealer);
        MenuContext.MenuContextManager.PushFirstLevelContext(_context, null);
    }

    internal void Close()
    {
        _context?.Leave();
        _context = null;
        _vehicleDealer = null;
        FadeOut(destroyAfterFade: false);
    }

    // Bound to the buttons.
    public void OnCarPressed(int index) => _vehicleDealer?.TrySelect(_vehicleDealer.GetActorAtIndex(index));

    /// <summary>The context of the list of cars. Going back leaves the showroom.</summary>
    private sealed class StandsMenuContext(UIVehicleStandsMenu menu, VehicleDealer dealer) : GameUIMenuContext(menu, null)
    {
        public override bool ShouldShowBackButton() => dealer.AllowReturnToMap;

        public override void SetupHelpBar() => Inputs.GameInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.HeaderDealer);

        public override void OnCancel(EventData? data)
        {
            data?.Use();
            if (dealer.AllowReturnToMap)
                dealer.ExitMode();
        }
    }
}
