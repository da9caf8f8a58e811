using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>
/// The main menu with its bar: shoulder buttons and page keys turn its pages, the right stick and the triggers lead around the car. Back is the
/// back button's.
/// </summary>
public sealed class MainMenuUIMenuContext(UIMainMenu menu) : MenuContext(menu, null, ContextFlags.UseTab | ContextFlags.UseSecondary | ContextFlags.UseZoom)
{
    private int _lastTabMove = -2;

    public override bool ShouldShowBackButton() => BackButtonInput.HasListeners || BackButton.TryGetInstance is { HasUsers: true };

    public override void SetupHelpBar() => Zorvik.Inputs.ZorvikStandaloneInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.Dealer);

    /// <summary>Heard in each frame while it is held, but a press turns one page.</summary>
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
