using Zorvik.Inputs;
using Zorvik.UI;

/// <summary>The context of the game parameters menu, which opens over the pause menu.</summary>
public sealed class GameParametersUIMenuContext(UIGameParametersMenu? menu, MenuContext? ownerContext)
    : MenuContext(menu, ownerContext, DEFAULT_FLAGS | ContextFlags.Modal)
{
    public override void SetupHelpBar() => GameInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.DefaultMenuNoBackground);

    protected override void _OnCancel(EventData? data) => (Handler as UIGameParametersMenu)?.GoBack();
}

/// <summary>The context of the controls menu. Going back closes the menu.</summary>
public sealed class ControlUIMenuContext(IControlsMenu? menu, MenuContext? ownerContext)
    : MenuContext(menu, ownerContext, DEFAULT_FLAGS | ContextFlags.Modal)
{
    public override void SetupHelpBar() => GameInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.DefaultMenuNoBackground);

    protected override void _OnCancel(EventData? data) => (Handler as IControlsMenu)?.Hide();
}
