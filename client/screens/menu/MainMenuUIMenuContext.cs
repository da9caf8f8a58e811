using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The main menu with its bar: shoulder buttons and page keys turn its pages. Back is the back button's.</summary>
public sealed class MainMenuUIMenuContext(UIMainMenu menu) : MenuContext(menu, null, ContextFlags.UseTab)
{
    private int _lastTabMove = -2;

    /// <summary>Heard in each frame while it is held, but a press turns one page.</summary>
    protected override void _OnTabMove(AxisEventData data)
    {
        bool isHeld = Clock.FrameCount - _lastTabMove <= 1;
        _lastTabMove = Clock.FrameCount;
        data.Use();
        if (!isHeld) (Handler as UIMainMenu)?.MoveToPage(next: data.Direction == MoveDirection.Right);
    }
}
