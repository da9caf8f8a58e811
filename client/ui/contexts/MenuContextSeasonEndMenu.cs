using Zorvik.UI;

/// <summary>How a season of a league has ended.</summary>
public sealed class MenuContextSeasonEndMenu : MenuContext
{
    public MenuContextSeasonEndMenu(LeagueSeasonEndMenu? handler, MenuContext? ownerContext) : base(handler, ownerContext) =>
        (_IsModal, IsBackable) = (true, false);
}
