using Zorvik.UI;

/// <summary>The context of the menu that shows the player's result at the end of a league season.</summary>
public sealed class MenuContextSeasonEndMenu : MenuContext
{
    public MenuContextSeasonEndMenu(LeagueSeasonEndMenu? handler, MenuContext? ownerContext)
        : base(handler, ownerContext) => (_IsModal, IsBackable) = (true, false);
}
