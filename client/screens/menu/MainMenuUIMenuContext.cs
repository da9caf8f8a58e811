using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The context of the main menu, with the controls for the pages and the car's camera.</summary>
public sealed class MainMenuUIMenuContext(UIMainMenu menu)
    : MenuContext(menu, null, ContextFlags.UseTab | ContextFlags.UseSecondary | ContextFlags.UseZoom)
{
    private int _lastTabMove = -2;

    public override bool ShouldShowBackButton() => BackButtonInput.HasListeners || BackButton.TryGetInstance is { HasUsers: true };

    public override void SetupHelpBar() => Zorvik.Inputs.GameInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.Dealer);

    /// <summary>Changes the page once per press. Called in every frame while the button is held.</summary>
    protected override void _OnTabMove(AxisEventData data)
    {
        bool isHeld = Clock.FrameCount - _lastTabMove <= 1;
        _lastTabMove = Clock.FrameCount;
        data.Use();
        if (!isHeld)
            menu.MoveToPage(next: data.Direction == MoveDirection.Right);
    }

    protected override void _OnSecondaryMove(AxisEventData data) => menu.CarCamera?.Steer(data.Vector);

    protected override void _OnSecondaryMoveStop() => menu.CarCamera?.Steer(Vector2.Zero);

    protected override void _OnZoom(AxisEventData data) => menu.CarCamera?.ZoomBy(data.Vector.Y);
}
