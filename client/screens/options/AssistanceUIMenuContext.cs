using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>The context of the menu for the driving assists, which opens on top of another menu.</summary>
public sealed class AssistanceUIMenuContext : MenuContext
{
    public AssistanceUIMenuContext(ISubMenu? handler, MenuContext? ownerContext)
        : base(handler, ownerContext, DEFAULT_FLAGS | ContextFlags.Modal) => IsUsingSwipeNavigation = false;

    public override void OnCancel(EventData? data)
    {
        if (Handler is not ISubMenu menu)
            return;
        data?.Use();
        menu.Hide();
    }

    protected override void _OnAlternativeMenu(EventData? data)
    {
        if (Handler is not IUIAssistancesMenu menu)
            return;
        data?.Use();
        menu.SetDefaultValues();
    }

    public override void SetupHelpBar() => GameInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.Assistances);
}
