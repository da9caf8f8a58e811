using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.Shop.UI.Tile;

namespace Zorvik.Tests.Economy;

/// <summary>Tests a slot of the shop that holds several tiles and shows one of them.</summary>
public sealed class ShopSlotTests : EngineTest
{
    private sealed class Card : IShopTile
    {
        public override ShopContentType ShopPopupContent => default;
        public override TileType TileType => TileType.DailyPart;
    }

    /// <summary>The tile with the lowest Order is visible. Showing the next tile removes the visible tile, unless only one is left.</summary>
    [Fact]
    public void ShopSlotShowsOneTileAtATimeInOrder()
    {
        ShopMultiTileSlot slot = new SceneObject("slot").AddComponent<ShopMultiTileSlot>();
        Card[] cards =
        [
            .. new[] { 2, 0, 1 }.Select(static order =>
            {
                Card card = new SceneObject($"{order}").AddComponent<Card>();
                card.Order = order;
                return card;
            }),
        ];
        Array.ForEach(cards, slot.AddTile);
        foreach (string seen in new[] { "0", "1", "2", "2" })
        {
            Assert.Equal(seen, Assert.Single(cards, static card => card != null && card.SceneObject.ActiveSelf).Name);
            slot.ShowNextTile();
            StepFrames(1);
        }
    }
}
