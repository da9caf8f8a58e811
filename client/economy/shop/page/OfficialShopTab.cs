using Zorvik.Kivo.Shop.UI.Tile;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>
/// The packs of the season's teams, in three tiles: for the teams that start at the front, in the middle and at the back of the grid.
/// </summary>
public sealed class OfficialShopTab : IShopTab
{
    private const int Tiers = 3;

    [Authored]
    internal string _topTeamTilePath = "";

    protected override void InitializePacks()
    {
        for (int i = 0; i < Tiers; i++)
        {
            int tier = i;
            InstantiateTile(_topTeamTilePath, -1, tile =>
            {
                if (tile is not TopTeamTile team)
                    return false;
                team.ScrollRectStepped = ScrollRectStepped;
                team.SetTargetTeamTier(tier, allowAutoSlide: tier == 0);
                return true;
            });
        }
    }
}
