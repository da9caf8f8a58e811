/*
 * Checks where a UiRect ends up on a 1920 x 1080 screen, given its anchors, pivot, position and
 * size delta, and how it follows a new parent, a scaled canvas or cloning. Each test builds
 * rectangles with Child, under the canvas or under one another, and most compare world corners
 * through AssertRect. The expected numbers rely on Child giving centred anchors and a centred
 * pivot. Changes to a rectangle are checked without a step in between, while a new screen size is
 * followed by one.
 */
namespace Zorvik.Tests.Ui;

public sealed class UiRectTests : UiTest
{
    private sealed class Watcher : UiBehaviour
    {
        public int Changes;

        protected internal override void OnRectChanged() => Changes++;
    }

    [Theory]
    // The anchors, the pivot, the position and the size delta, then the resulting rectangle in screen pixels.
    [InlineData(0f, 0f, 0f, 0f, 0f, 0f, 10f, 20f, 100f, 50f, 10f, 20f, 100f, 50f)]
    [InlineData(1f, 1f, 1f, 1f, 1f, 1f, -10f, -20f, 100f, 50f, 1810f, 1010f, 100f, 50f)]
    [InlineData(0f, 0f, 1f, 1f, 0.5f, 0.5f, 0f, 0f, -40f, -20f, 20f, 10f, 1880f, 1060f)]
    [InlineData(0.25f, 0.5f, 0.75f, 0.5f, 0f, 1f, 0f, 0f, 0f, 30f, 480f, 510f, 960f, 30f)]
    public void AnchorsPlaceAndSizeARectangle(
        float minX,
        float minY,
        float maxX,
        float maxY,
        float pivotX,
        float pivotY,
        float x,
        float y,
        float width,
        float height,
        float left,
        float bottom,
        float realWidth,
        float realHeight
    )
    {
        UiRect rect = Child(Canvas.Transform, 0f, 0f);
        rect.Pivot = new Vector2(pivotX, pivotY);
        // In the second case the pivot is the top right corner, so the right edge is 1920 - 10 =
        // 1910 and the left one 1910 - 100 = 1810. In the third the anchors span the screen, so
        // the width is 1920 - 40 = 1880.
        rect.Set(new Vector2(minX, minY), new Vector2(maxX, maxY), new Vector2(x, y), new Vector2(width, height));
        AssertRect(new Rect(left, bottom, realWidth, realHeight), rect);

        // The offsets describe the same rectangle: writing them back after a change restores it.
        Vector2 offsetMin = rect.OffsetMin;
        Vector2 offsetMax = rect.OffsetMax;
        rect.OffsetMin = new Vector2(-3f, -4f);
        rect.OffsetMax = new Vector2(5f, 6f);
        rect.OffsetMin = offsetMin;
        rect.OffsetMax = offsetMax;
        AssertRect(new Rect(left, bottom, realWidth, realHeight), rect);
    }

    [Fact]
    public void ChangedPositionsAndSizesApplyAtOnce()
    {
        UiRect panel = Child(Canvas.Transform, 400f, 200f);
        UiRect filling = Child(panel, 0f, 0f);
        filling.Stretch();
        var watcher = filling.SceneObject.AddComponent<Watcher>();

        panel.SizeDelta = new Vector2(600f, 300f);
        Assert.Equal(new Vector2(600f, 300f), filling.Size);
        Assert.Equal(1, watcher.Changes);
        // Moving the panel, or writing the size it already has, leaves the child's size alone, so
        // the watcher must not be called again.
        panel.AnchoredPosition = new Vector2(7f, 8f);
        panel.SizeDelta = new Vector2(600f, 300f);
        Assert.Equal(1, watcher.Changes);

        panel.LocalPosition = new Vector3(100f, 50f, 3f);
        Assert.Equal(new Vector2(100f, 50f), panel.AnchoredPosition);
        panel.Position = new Vector3(960f, 540f, 0f);
        Assert.Equal(Vector2.Zero, panel.AnchoredPosition);

        // The anchors span the panel, which is 600 wide, so a width of 250 is stored as the delta
        // 250 - 600 = -350.
        filling.SetSize(UiAxis.Horizontal, 250f);
        Assert.Equal(new Vector2(250f, 300f), filling.Size);
        Assert.Equal(new Vector2(-350f, 0f), filling.SizeDelta);
    }

    [Fact]
    public void NewParentKeepsTheWorldPositionOrTheLocalValues()
    {
        UiRect small = Child(Canvas.Transform, 400f, 200f);
        UiRect large = Child(Canvas.Transform, 1000f, 800f);
        small.AnchoredPosition = new Vector2(-300f, 100f);
        UiRect child = Child(small, 0f, 0f);
        child.Stretch(10f, 10f, 10f, 10f);
        // The small panel is centred at (660, 640), which puts its corner at (460, 540), and the
        // margin of 10 gives (470, 550).
        AssertRect(new Rect(470f, 550f, 380f, 180f), child);

        child.SetParent(large);
        AssertRect(new Rect(470f, 550f, 380f, 180f), child);

        child.SetParent(small);
        child.Stretch(10f, 10f, 10f, 10f);
        child.SetParent(large, keepWorldPlace: false);
        // The margins of 10 now count from the large panel, whose corner is (460, 140), so the
        // width is 1000 - 20 = 980.
        AssertRect(new Rect(470f, 150f, 980f, 780f), child);
    }

    [Fact]
    public void CanvasScalerFitsTheReferenceResolution()
    {
        var scaler = Canvas.SceneObject.AddComponent<CanvasScaler>();
        Screen.SetSize(1280, 800);
        GameLoop.Step();
        // The scale is the smaller of 1280 / 1920 and 800 / 1080, which is 2/3, so the canvas
        // measures 1280 / (2/3) = 1920 by 800 / (2/3) = 1200 units. The corner's 192 units then
        // cover 128 pixels.
        Assert.Equal(new Vector2(1920f, 1200f), Canvas.UiRect.Size);
        UiRect corner = Child(Canvas.Transform, 192f, 96f);
        corner.AnchorMin = Vector2.One;
        corner.AnchorMax = Vector2.One;
        corner.Pivot = Vector2.One;
        AssertRect(new Rect(1152f, 736f, 128f, 64f), corner);

        scaler.ReferenceResolution = new Vector2(1280f, 720f);
        Assert.Equal(new Vector2(1280f, 800f), Canvas.UiRect.Size);
        AssertRect(new Rect(1088f, 704f, 192f, 96f), corner);

        // A wide screen gives more room at the sides.
        Screen.SetSize(1720, 720);
        GameLoop.Step();
        Assert.Equal(new Vector2(1720f, 720f), Canvas.UiRect.Size);
    }

    [Fact]
    public void ClonedRectIsPlacedByItsNewParent()
    {
        UiRect panel = Child(Canvas.Transform, 400f, 200f);
        UiRect content = Child(panel, 0f, 0f);
        content.Stretch(10f, 10f, 10f, 10f);
        panel.AnchorMin = Vector2.Zero;
        panel.AnchorMax = Vector2.Zero;
        UiRect copy = EngineObject.Clone(panel);
        Assert.Null(copy.Parent);
        copy.SetParent(Canvas.Transform, keepWorldPlace: false);
        // The centred pivot lies on the screen's bottom left corner, so half of the panel is
        // outside: 0 - 400 / 2 = -200.
        AssertRect(new Rect(-200f, -100f, 400f, 200f), copy);
        AssertRect(new Rect(-190f, -90f, 380f, 180f), (UiRect)copy.GetChild(0));
        AssertRect(new Rect(-190f, -90f, 380f, 180f), (UiRect)EngineObject.Clone(panel, Canvas.Transform).GetChild(0));
    }
}
