using Zorvik.UI;

namespace Map;

/// <summary>The open challenges for a race.</summary>
public sealed class MenuContextChallenges : MenuContextMap
{
    public MenuContextChallenges(MapInfo mapInfo, UIChallengesMenu handler, MenuContext? ownerContext)
        : base(mapInfo, handler, ownerContext) => _IsModal = true;

    private UIChallengesMenu? Menu => Handler as UIChallengesMenu;

    public override void OnContextPushed()
    {
        if (Menu is { } menu)
        {
            menu.Show();
            menu.MenuClosedEvent += OnMenuClosed;
        }
        base.OnContextPushed();
    }

    public override void OnRemove()
    {
        base.OnRemove();
        if (Menu is not { } menu)
            return;
        menu.MenuClosedEvent -= OnMenuClosed;
        menu.Hide();
    }

    /// <summary>Returns from the car selection to the list, and from the list to the map.</summary>
    protected override void _OnCancel(EventData? data)
    {
        if (Menu is { IsChoosingCar: true } menu)
            menu.HideCarSelector();
        else
            base._OnCancel(data);
    }

    /// <summary>Called when the menu has closed, for example because no challenge is left.</summary>
    private void OnMenuClosed() => Leave();
}
