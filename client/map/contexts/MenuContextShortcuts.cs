using Zorvik.UI;

namespace Map;

/// <summary>The map's shortcuts. Cancel returns to the map.</summary>
public sealed class MenuContextShortcuts : MenuContext
{
    public MenuContextShortcuts(UIMapShortcuts? handler, MenuContext? ownerContext) : base(handler, ownerContext) => IsBackable = false;

    public override void OnCancel(EventData? data)
    {
        data?.Use();
        MenuContextManager.SwitchContextBranch(ignoreModal: false);
    }
}
