/*
 * Checks the sizes and positions that the row, column and grid layouts give to their children, and
 * that an unchanged screen costs nothing. Changes only mark a layout as outdated; GameLoop.Step
 * applies them, or UiLayout.RebuildNow does so at once. Positions are those of the children's
 * centres, measured from the top left corner of the parent, so y is negative.
 */
namespace Zorvik.Tests.Ui;

public sealed class LayoutTests : UiTest
{
    /// <summary>
    /// Makes a child, always 20 high, whose widths steer the layout. With the default flexible
    /// width of -1 it takes no share of the spare room.
    /// </summary>
    private static UiRect Element(Transform parent, float preferred, float min = 0f, float flexible = -1f)
    {
        UiRect rect = Child(parent, 10f, 10f);
        var element = rect.SceneObject.AddComponent<LayoutElement>();
        element.MinSize = new Vector2(min, 20f);
        element.PreferredSize = new Vector2(preferred, 20f);
        element.FlexibleSize = new Vector2(flexible, -1f);
        return rect;
    }

    /// <summary>
    /// Padding and gaps take 40 of the width. At 360, the remaining 320 exceed the preferred 200 by
    /// 120, which go to the flexible third child: 50 + 120 = 170. At 240, exactly the preferred
    /// widths fit. At 140, the remaining 100 are exactly the sum of the minimum widths 40, 25 and
    /// 35.
    /// </summary>
    [Theory]
    // The width of the row, then the left edge and the width of each of its three children.
    [InlineData(360f, new[] { 10f, 100f, 120f, 50f, 180f, 170f })]
    [InlineData(240f, new[] { 10f, 100f, 120f, 50f, 180f, 50f })]
    [InlineData(140f, new[] { 10f, 40f, 60f, 25f, 95f, 35f })]
    public void HorizontalLayoutDistributesItsWidth(float width, float[] expected)
    {
        UiRect row = Child(Canvas.Transform, width, 60f);
        var layout = row.SceneObject.AddComponent<HorizontalLayout>();
        layout.Padding = new Padding(10);
        layout.Spacing = 10f;
        UiRect[] children = [Element(row, 100f, 40f), Element(row, 50f, 25f), Element(row, 50f, 35f, flexible: 1f)];
        GameLoop.Step();

        Assert.Equal(
            expected,
            children.SelectMany(child => new[] { MathF.Round(child.AnchoredPosition.X - child.Size.X * 0.5f), MathF.Round(child.Size.X) })
        );
        // The padding of 10 and half the height of 20 put the centres 20 below the top edge.
        Assert.All(children, child => Assert.Equal(-20f, child.AnchoredPosition.Y));
    }

    [Fact]
    public void ContentFitterFollowsTheHeightOfAColumn()
    {
        UiRect column = Child(Canvas.Transform, 300f, 0f);
        column.SceneObject.AddComponent<VerticalLayout>().Spacing = 5f;
        column.SceneObject.AddComponent<ContentFitter>().Vertical = FitMode.Preferred;
        UiRect first = Element(column, 100f);
        UiRect second = Element(column, 100f);
        GameLoop.Step();
        // Two children of 20 and one gap of 5. An inactive child below drops out together with its
        // gap.
        Assert.Equal(45f, column.Size.Y);

        second.SceneObject.SetActive(false);
        GameLoop.Step();
        Assert.Equal(20f, column.Size.Y);

        first.GetComponent<LayoutElement>()!.PreferredSize = new Vector2(100f, 70f);
        // The new preferred height has no effect before the layout is rebuilt.
        Assert.Equal(20f, column.Size.Y);
        UiLayout.RebuildNow(column);
        Assert.Equal(70f, column.Size.Y);
    }

    [Fact]
    public void GridLayoutFillsRowsAndGrowsDownwards()
    {
        UiRect grid = Child(Canvas.Transform, 330f, 0f);
        var layout = grid.SceneObject.AddComponent<GridLayout>();
        layout.CellSize = new Vector2(100f, 40f);
        layout.Spacing = new Vector2(10f, 5f);
        grid.SceneObject.AddComponent<ContentFitter>().Vertical = FitMode.Preferred;
        UiRect[] cells = [.. Enumerable.Range(0, 5).Select(_ => Child(grid, 1f, 1f))];
        GameLoop.Step();
        // Three cells and two gaps need 320 of the 330, so five cells fill two rows: 40 + 5 + 40 =
        // 85.
        Assert.Equal(85f, grid.Size.Y);
        Assert.Equal(new Vector2(160f, -20f), cells[1].AnchoredPosition);
        Assert.Equal(new Vector2(50f, -65f), cells[3].AnchoredPosition);

        layout.Limit = GridLimit.Columns;
        layout.LimitCount = 2;
        GameLoop.Step();
        // With two columns there are three rows: 3 * 40 + 2 * 5 = 130. The fifth cell is first in
        // the third row, 90 + 20 below the top.
        Assert.Equal(130f, grid.Size.Y);
        Assert.Equal(new Vector2(50f, -110f), cells[4].AnchoredPosition);
    }

    [Fact]
    public void IdleScreenNeitherRebuildsNorAllocates()
    {
        UiRect row = Child(Canvas.Transform, 300f, 60f);
        row.SceneObject.AddComponent<HorizontalLayout>();
        for (int i = 0; i < 20; i++)
            Element(row, 10f).SceneObject.AddComponent<Plate>();
        // The first frames lay out and batch the new elements, so the measurement starts on a
        // settled screen.
        StepFrames(3);
        int version = Canvas.Batches.Version;
        Assert.Equal(0, Allocations.Of(() => StepFrames(100)));
        Assert.Equal(version, Canvas.Batches.Version);
    }

    private sealed class Plate : Graphic;
}
