using Zorvik.Assets.Screens;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Customization.UI;

namespace Zorvik.Tests.Customization;

/// <summary>The rows of the paint shop, which recycle their items.</summary>
public sealed class PaintListTests : GameTest
{
    private readonly Canvas _canvas;

    public PaintListTests()
    {
        new SceneObject("Database").AddComponent<Database.DatabaseManager>();
        _canvas = new SceneObject("Canvas").AddComponent<Canvas>();
    }

    [Fact]
    public void ReusedTextureListItemsLoseTheirLockAndVipMarks()
    {
        CustoTextureScrollList list = PaintLists.AddTextures(_canvas);
        CustoTextureScrollListItem locked = list.AddItem("flames", "", 1, isSelectable: false);
        locked.DisplayAsUnlockedWithLeague(4);
        Assert.True(locked._leagueUnlockPart.ActiveSelf);
        Assert.False(locked._purchasePart.ActiveSelf);
        Assert.False(locked.IsAvailable);
        CustoTextureScrollListItem vip = list.AddItem("facets", "", 2, isSelectable: true, isVIP: true);
        Assert.True(vip._vipButton.ActiveSelf);
        Assert.True(ReferenceEquals(vip.Transform.Parent, list._stuckItemsContainer));
        list.ClearBeforeAdding();
        CustoTextureScrollListItem[] items =
        [
            list.AddItem("", "", -1, isSelectable: true),
            list.AddItem("plain", "", 3, isSelectable: true),
        ];
        foreach (CustoTextureScrollListItem again in items)
        {
            Assert.False(again._leagueUnlockPart.ActiveSelf);
            Assert.False(again._vipButton.ActiveSelf);
            Assert.True(again.IsAvailable);
            Assert.False(again.Transform.Parent == list._stuckItemsContainer);
        }
    }

    /// <summary>Locked liveries have the order in which the player reaches their leagues. League 1 is the highest.</summary>
    [Fact]
    public void AvailableLiveriesAreListedFirst()
    {
        (int Id, UnlockingType Type, int League, bool IsAvailable, bool IsWithLeague)[] liveries =
        [
            (1, UnlockingType.HighestLeague, 4, false, false),
            (2, UnlockingType.HighestLeague, 9, true, true),
            (3, UnlockingType.HighestLeague, 6, false, false),
            (5, UnlockingType.Tickets, 9, false, true),
            (7, UnlockingType.AlwaysUnlocked, 9, true, true),
        ];
        Assert.Equal(
            [7, 2, 5, 3, 1],
            liveries
                .Select(static livery => new CustoItemAvailability<MasterLiveryDescription>(
                    new(livery.Id) { _unlockingType = livery.Type, _highestLeagueToUnlock = livery.League },
                    livery.IsAvailable,
                    livery.IsWithLeague
                ))
                .SortByAvailability()
                .Select(static livery => livery.Item.UniqueID)
        );
    }

    [Fact]
    public void SelectedColorHasAContrastingBorder()
    {
        CustoColorScrollList list = PaintLists.AddColors(_canvas);
        (Color Color, Color Border, Color Letters)[] cases =
        [
            (Color.White, Color.Black, Color.Black),
            (new Color(0.6f, 0.6f, 0.6f), Color.White, Color.Black),
            (Color.Blue, Color.White, Color.White),
        ];
        foreach ((Color color, Color border, Color letters) in cases)
        {
            list.AddItem(
                color,
                list.DisplayedItemsCount,
                isDefault: true,
                isShiny: false,
                Color.White,
                isVIP: false,
                alwaysOnTop: list.DisplayedItemsCount == 0
            );
            list.SelectItem(list.DisplayedItemsCount - 1, focus: false);
            Assert.Equal(border, list.SelectedItem!.BorderImage.Color);
            Assert.Equal(letters, list.SelectedItem._text.Color);
        }
        Assert.Equal((2, -1), (list.IndexOfDisplayedItem(2), list.IndexOfDisplayedItem(9)));
        Assert.True(list._stuckItemsContainer!.SceneObject.ActiveSelf);
    }
}
