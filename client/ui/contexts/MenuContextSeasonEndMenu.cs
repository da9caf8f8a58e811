using Zorvik.UI;

/// <summary>The context of the result of a league's season.</summary>
public sealed class MenuContextSeasonEndMenu : MenuContext
{
    public MenuContextSeasonEndMenu(LeagueSeasonEndMenu? handler, MenuContext? ownerContext) : base(handler, ownerContext) =>
        (_IsModal, IsBackable) = (true, false);
}
