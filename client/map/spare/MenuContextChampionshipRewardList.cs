using Zorvik.UI;

namespace Map;

/// <summary>Shows a championship's rewards by rank, in the championship's menu.</summary>
public sealed class MenuContextChampionshipRewardList : MenuContextMap
{
    public MenuContextChampionshipRewardList(MapInfo mapInfo, BaseUIHandler? handler, MenuContext? ownerContext)
        : base(mapInfo, handler, ownerContext) => _IsModal = true;

    public override void OnContextPushed()
    {
        if (Map?.ChampionshipMenu is { } menu)
        {
            menu.ShowRewardList();
            menu.EnableCurrentBottomPanelMode(false);
            menu.HidePlayerInfoPanel();
        }
        base.OnContextPushed();
    }

    public override void OnRemove()
    {
        if (Map?.ChampionshipMenu is { } menu)
        {
            menu.HideRewardList();
            menu.EnableCurrentBottomPanelMode(true);
        }
        base.OnRemove();
    }
}
