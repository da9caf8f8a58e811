using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>The context of the header's own menu. Both the cancel button and the menu button close it.</summary>
public sealed class HeaderUISubMenuContext(UIHeaderSubMenu? handler, MenuContext? ownerContext) : MenuContext(handler, ownerContext)
{
    public override void OnContextPushed()
    {
        (Handler as UIHeaderSubMenu)?.Show();
        base.OnContextPushed();
    }

    public override void OnRemove()
    {
        Unload();
        base.OnRemove();
    }

    public override void SetupHelpBar() => GameInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.DefaultMenuNoBackground);

    protected override void _OnCancel(EventData? data)
    {
        Unload();
        base._OnCancel(data);
    }

    protected override void _OnMenu(EventData? data)
    {
        Unload();
        base._OnCancel(data);
    }

    private static void Unload() => UIHeaderFinder.TryGetInstance?.Header?.UnloadHeaderSubMenu();
}
