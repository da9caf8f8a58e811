using Zorvik.Assets.Ui;
using Zorvik.Tests.Localization;
using Zorvik.UI;

namespace Zorvik.Tests.Ui;

/// <summary>Small helpers for screens.</summary>
public sealed class SmallPieceTests : UiTest
{
    [Theory]
    [InlineData(5f, "equal")]
    [InlineData(6f, "greater")]
    [InlineData(4f, "")]
    [InlineData(float.NaN, "")]
    public void ComparisonResultDeterminesWhichObjectIsShown(float value, string shown)
    {
        UiRect greater = Child(Canvas.Transform, 1f, 1f, "greater");
        UiRect equal = Child(Canvas.Transform, 1f, 1f, "equal");
        var switcher = Canvas.SceneObject.AddComponent<ValueComparisonSwitcher>();
        switcher._valueToCompareTo = 5f;
        switcher._objectsToSwitch = [greater.SceneObject, null, equal.SceneObject];
        switcher.CompareAndSwitch(value);
        Assert.Equal(
            shown,
            string.Join(' ', new[] { greater, equal }.Where(static rect => rect.SceneObject.ActiveSelf).Select(static rect => rect.Name))
        );
    }

    [Fact]
    public void LeftAndRightInputCyclesThroughTheSelectableEntries()
    {
        TestTexts.Load();
        var picker = Child(Canvas.Transform, 100f, 40f).SceneObject.AddComponent<HorizontalNavigationSelectable>();
        picker._text = Child(picker.Transform, 100f, 40f).SceneObject.AddComponent<Label>();
        List<int> indices = [];
        picker._onIndexChanged.AddListener(indices.Add);
        picker.Initialize(3);
        Assert.Empty(indices);
        picker._entries = ["A", "B", "C"];
        picker.Initialize(-1);
        Events.Select(picker.SceneObject);
        foreach (float way in new[] { 1f, -1f, -1f })
        {
            Input.Stick = new Vector2(way, 0f);
            GameLoop.Step();
            Input.Stick = Vector2.Zero;
            GameLoop.Step();
        }
        Assert.Equal([2, 0, 2, 1], indices);
        picker.Initialize(1);
        Assert.Equal(4, indices.Count);
        picker.Initialize(5);
        Assert.Equal(0, picker.CurrentIndex);
    }

    [Theory]
    [InlineData(-100f, 40, 0f)]
    [InlineData(-200f, 80, -300f)]
    [InlineData(-100f, 1, -300f)]
    [InlineData(5000f, 60, 300f)]
    public void ReleasedCarouselStopsExactlyAtAPage(float dragged, int frames, float rest)
    {
        UiRect row = Child(Canvas.Transform, 1000f, 400f);
        for (int i = 0; i < 4; i++)
            Child(row, 280f, 300f).LocalPosition = new Vector3(i * 300f - 450f, 0f, 0f);
        var carousel = row.SceneObject.AddComponent<Scroll3D>();
        StepFrames(2);
        var finger = new PointerEventData(Events);
        for (int i = 0; i < frames; i++)
        {
            finger.Delta = new Vector2(dragged / frames, 0f);
            carousel.OnDrag(finger);
            StepFrames(1);
        }
        carousel.OnPointerExit(finger);
        StepFrames(240);
        Assert.Equal(rest, carousel.Offset, 0.5f);
    }

    [Fact]
    public void CarouselPagesSlowDownAndRotateNearTheEdges()
    {
        var carousel = Child(Canvas.Transform, 1000f, 400f).SceneObject.AddComponent<Scroll3D>();
        Assert.Equal([400f, 510f, 570f, -510f], new[] { 400f, 525f, 600f, -525f }.Select(carousel.SlowAtEdges));
        var page = new Scroll3DItem(carousel, Child(carousel.Transform, 10f, 10f), 0f);
        page.SetOffset(600f);
        page.Place(0f);
        Assert.Equal(20f, page.Page.LocalEulerAngles.Y, 0.01f);
        Assert.Equal(-110f * MathF.Tan(20f * MathF.PI / 180f), page.Page.LocalPosition.Z, 0.01f);
    }

    [Fact]
    public void ScrollControllerScrollsToAnItemAndMovesToTheNext()
    {
        StaticConstructorAttribute.Initialize();
        new SceneObject("devices").AddComponent<Inputs.ZorvikInputManager>();
        GridLayoutGroupDynamic grid = UiKit.LongList(Canvas, out UiRect template, 90f, 10f);
        UiKit.Cell<ButtonClassic>(template);
        grid.ScrollRect!.At(UiAnchor.TopLeft, 0f, 0f, 400f, 300f);
        grid.NbVirtualChildren = 20;
        StepFrames(2);
        var controller = grid.SceneObject.AddComponent<ScrollController>();
        controller._content = grid;
        controller._scrollRect = grid.ScrollRect!;
        controller._rectCursor = Child(Canvas.Transform, 5f, 5f);
        controller._moveCurve = AnimationCurve.Linear((0f, 0f), (1f, 1f));
        StepFrames(1);
        controller.ScrollTo(10);
        float expected = grid.GetCenterItemNormalizedPosition(10);
        StepFrames(600);
        Assert.Equal((10, expected), (controller.CurrentItem, controller.GetScrollPosition()));
        controller.Increment();
        Assert.Same(grid.GetActiveChildById(11), controller._rectCursor.Parent);
        controller.ScrollTo(50);
        StepFrames(900);
        controller.Increment();
        Assert.Equal(19, controller.CurrentItem);
    }

    [Fact]
    public void HitboxIsNotExtendedIfTheScreenDensityIsUnknown()
    {
        UiRect small = Child(Canvas.Transform, 20f, 400f);
        small.SceneObject.AddComponent<Image>();
        small.SceneObject.AddComponent<Button>();
        var box = Child(small, 0f, 0f).SceneObject.AddComponent<HitboxExtender>();
        // The screen's density is unknown. The touch area therefore isn't enlarged, and conversions assume 200 dpi.
        Assert.Equal(new Vector2(20f, 400f), box.UiRect.Size);
        Assert.Equal(1.27f, ScreenUtils.PixelsToCms(100f), 0.001f);
        Assert.True(ScreenUtils.IsOnScreen(new Vector3(1920f, 0f, -5f)) && !ScreenUtils.IsOnScreen(new Vector3(0f, 1081f, 0f)));
    }

    [Fact]
    public void WorldPositionIsConvertedToTheCanvas()
    {
        Vector3 place = new(1f, 2f, 8f);
        Assert.Equal(Vector2.Zero, Canvas.WorldToCanvasLocal(place));
        var eye = new SceneObject("Eye") { Tag = Camera.MainTag }.AddComponent<Camera>();
        var seen = (Vector2)new Screen3D2DUtils(Canvas, eye).GetUIPosition(place);
        Assert.True(seen is { X: > 10f, Y: > 20f } && Vector2.Distance(Canvas.WorldToCanvasLocal(place), seen) < 0.1f, $"{seen}");
    }

    [Fact]
    public void ClickCatcherKnowsThePointersOverIt()
    {
        var image = Child(Canvas.Transform, 200f, 200f).SceneObject.AddComponent<Image>();
        image.BlocksPointers = true;
        image.SceneObject.AddComponent<UIClickCatcher>();
        Input.Mouse = CentreOf(image);
        StepFrames(2);
        Assert.True(UIClickCatcher.IsTouchCatch(PointerInputModule.LeftButtonId));
        Assert.False(UIClickCatcher.IsTouchCatch(7));
        Child(Canvas.Transform, 1f, 1f).SceneObject.AddComponent<UIClickCatcher>();
        Assert.False(UIClickCatcher.IsTouchCatch(PointerInputModule.LeftButtonId));
    }
}
