using Zorvik.UI;

namespace Zorvik.Inputs;

/// <summary>Turns what the player's devices do into events for the game's screens, and has the help bar explain them.</summary>
public sealed class ZorvikStandaloneInputModule : PlainInputModule
{
    [Authored(Optional = true)] internal UIHelpBar? _helpBar;

    private readonly BoundControls _bound = new();

    /// <summary>Each screen asks for the bar that suits it when it gets the focus.</summary>
    public static void SetHelpBarType(HelpBarType type)
    {
        if (EventSystem.Current?.CurrentModule is ZorvikStandaloneInputModule { _helpBar: { } bar } && bar != null) bar.SetHelpBarType(type);
    }

    public override void Process()
    {
        base.Process();
        _bound.Read();
        // Escape has gone its way as a cancel already.
        if (EventSystem.SendsNavigation && _bound.WentDown(InputActionType.Pause) && !Keyboard.WentDown(Key.Escape))
            MenuContextContainer.Instance.MenuContextManager.GetLastContext()?.OnMenu(GetBaseEvent());
    }
}
