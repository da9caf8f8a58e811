/*
 * Drives a horizontal scroll view that moves by itself to whole sections. The constructor builds a
 * window, a row and three sections, and activates the window once the view's fields are set. The
 * tests then scroll by call or by mouse, step frames and read the row's anchored X, which is minus
 * 400 times the index of the section in view.
 */
using Zorvik.Kivo.Shop.UI;

namespace Zorvik.Tests.Ui;

/// <summary>Three sections of 400 units, of which the second one isn't shown at first.</summary>
public sealed class SnappingSectionsTests : UiTest
{
    /// <summary>
    /// The view sets its deceleration rate to 0 while it scrolls by itself and must restore this
    /// value afterwards.
    /// </summary>
    private const float SpeedKept = 0.2f;

    private readonly ScrollRectSnap _view;
    private readonly UiRect _row;
    private readonly UiRect _hidden;

    public SnappingSectionsTests()
    {
        UiRect window = Child(Canvas.Transform, 400f, 200f);
        // The window stays inactive until the content, sections and timings are assigned, so that
        // the view doesn't start without them.
        window.SceneObject.SetActive(false);
        window.SceneObject.AddComponent<Image>().BlocksPointers = true;
        _view = window.SceneObject.AddComponent<ScrollRectSnap>();
        _row = Child(window, 0f, 200f);
        // With the pivot and anchors at the left edge, X is 0 at the first section and falls as
        // the row moves left.
        _row.Pivot = new Vector2(0f, 0.5f);
        _row.Set(new Vector2(0f, 0.5f), new Vector2(0f, 0.5f), Vector2.Zero, new Vector2(0f, 200f));
        UiRect[] sections =
        [
            .. Enumerable
                .Range(0, 3)
                .Select(i =>
                {
                    UiRect section = Child(_row, 400f, 200f);
                    section.Pivot = new Vector2(0f, 0.5f);
                    section.Set(new Vector2(0f, 0.5f), new Vector2(0f, 0.5f), new Vector2(400f * i, 0f), new Vector2(400f, 200f));
                    return section;
                }),
        ];
        _view.Content = _row;
        _view._rectTransform = window;
        _view._contentTransforms = sections;
        _view.Vertical = false;
        _view.DecelerationRate = SpeedKept;
        _view._lerpTime = 0.1f;
        _view._lerpDeltaTime = 0f;
        _view._delayBeforeAutoScroll = 0.2f;
        (_hidden = sections[1]).SceneObject.SetActive(false);
        window.SceneObject.SetActive(true);
        StepFrames(2);
    }

    [Fact]
    public void NewScrollToASectionReplacesTheFormerOne()
    {
        // Hidden sections take no width: two visible ones give 800. After the second is shown,
        // SetContentSize has to be called to reach 1200.
        Assert.Equal(800f, _row.SizeDelta.X);
        _hidden.SceneObject.SetActive(true);
        _view.SetContentSize();
        Assert.Equal(1200f, _row.SizeDelta.X);
        _view.ScrollToSection(2);
        StepFrames(3);
        Assert.InRange(_row.AnchoredPosition.X, -799f, -1f);
        Assert.Equal(0f, _view.DecelerationRate);
        // This scroll starts while the rate is still 0 from the first one. If it took that 0 as
        // the value to restore, the last check would fail.
        _view.ScrollToSection(1);
        StepFrames(90);
        Assert.Equal(-400f, _row.AnchoredPosition.X, _view._snapDistance);
        Assert.Equal(SpeedKept, _view.DecelerationRate);
    }

    [Fact]
    public void ReleasedViewSnapsToTheNearestSection()
    {
        _hidden.SceneObject.SetActive(true);
        _view.SetContentSize();
        Input.Mouse = new Vector2(1100f, 540f);
        Press();
        // The step from 1100 to 1000 starts the drag, and the row follows the mouse from there:
        // 750 minus 1000 is -250.
        foreach (float x in new[] { 1000f, 800f, 750f })
        {
            Input.Mouse = new Vector2(x, 540f);
            StepFrames(10);
        }
        Assert.Equal(-250f, _row.AnchoredPosition.X, 1f);
        Release();
        StepFrames(150);
        // From -250 the section at -400 is 150 units away and the one at 0 is 250 away, so the
        // view settles on the second section.
        Assert.Equal(-400f, _row.AnchoredPosition.X, 1.5f);
    }
}
