using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>
/// The context of the main menu: shoulder buttons and page keys change the page, the right stick and the triggers control the car's camera. The back
/// button handles going back.
/// </summary>
public sealed class MainMenuUIMenuContext(UIMainMenu menu) : MenuContext(menu, null, ContextFlags.UseTab | ContextFlags.UseSecondary | ContextFlags.UseZoom)
{
    private int _lastTabMove = -2;

    public override bool ShouldShowBackButton() => BackButtonInput.HasListeners || BackButton.TryGetInstance is { HasUsers: true };

    public override void SetupHelpBar() => Zorvik.Inputs.ZorvikStandaloneInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.Dealer);

    /// <summary>Changes the page. Called every frame while the button is held, but changes the page only once per press.</summary>
    protected override void _OnTabMove(AxisEventData data)
    {
        bool isHeld = Clock.FrameCount - _lastTabMove <= 1;
        _lastTabMove = Clock.FrameCount;
        data.Use();
        if (!isHeld) menu.MoveToPage(next: data.Direction == MoveDirection.Right);
    }

    protected override void _OnSecondaryMove(AxisEventData data) => menu.CarCamera?.Steer(data.Vector);
    protected override void _OnSecondaryMoveStop() => menu.CarCamera?.Steer(Vector2.Zero);
    protected override void _OnZoom(AxisEventData data) => menu.CarCamera?.ZoomBy(data.Vector.Y);
}
