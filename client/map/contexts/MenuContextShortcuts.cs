using Zorvik.UI;

namespace Map;

/// <summary>The map's buttons for the shop, the league and the daily event. Cancel returns to the map.</summary>
public sealed class MenuContextShortcuts : MenuContext
{
    public MenuContextShortcuts(UIMapShortcuts? handler, MenuContext? ownerContext)
        : base(handler, ownerContext) => IsBackable = false;

    public override void OnCancel(EventData? data)
    {
        data?.Use();
        MenuContextManager.SwitchContextBranch(ignoreModal: false);
    }
}
