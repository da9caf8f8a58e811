/*
 * Makes the missions menu modal: pushing the context shows its handler, and cancelling unloads the
 * menu through the UI header before the base class handles the cancel.
 */
using Zorvik.UI;

namespace Zorvik.Missions.UI;

/// <summary>What the player may do for a reward.</summary>
public sealed class MissionsMenu : IMenu;

public sealed class MenuContextMissions : MenuContext
{
    public MenuContextMissions(MissionsMenu? handler, MenuContext? ownerContext) : base(handler, ownerContext) => _IsModal = true;

    public override void OnContextPushed()
    {
        base.OnContextPushed();
        (Handler as MissionsMenu)?.Show();
    }

    protected override void _OnCancel(EventData? data)
    {
        UIHeaderFinder.TryGetInstance?.Header?.UnloadMissionsMenu();
        base._OnCancel(data);
    }
}
