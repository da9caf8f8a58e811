/*
 * Drags, scrolls and animates a row of pages and checks at which page it comes to rest. The
 * constructor builds the row for each test and records its SnapDone events as "on" and its
 * SnapNear events as "near" in _received, which Take returns and empties. Place is the row's
 * offset: 0, -200 and -400 for the three pages. Most checks come after enough frames for the row
 * to settle, so shorter waits could see it still moving.
 */
using Zorvik.Assets.Ui;
using Zorvik.Inputs;
using Zorvik.UI;

namespace Zorvik.Tests.Ui;

/// <summary>A row of three pages, each 200 wide, that always stops at one of them.</summary>
public sealed class PagesTests : UiTest
{
    private readonly ScrollRectSnap _view;
    private readonly List<string> _received = [];

    public PagesTests()
    {
        StaticConstructorAttribute.Initialize();
        Pages pages = UiKit.Column(Canvas).Fill().Pages(200f, 100f);
        for (int i = 0; i < 3; i++)
            pages.Add();
        _view = pages.View;
        _view.SnapDone += page => _received.Add($"on {page}");
        _view.SnapNear += page => _received.Add($"near {page}");
        StepFrames(2);
    }

    /// <summary>
    /// GetElementPosition counts in pages and grows to the right, while the row itself moves left.
    /// Position 1.5 is therefore an offset of -300.
    /// </summary>
    private float Place => -_view.GetElementPosition() * _view.SnapInterval;

    /// <summary>
    /// Empties the list as well, so each check sees only the events since the one before.
    /// </summary>
    private string Take()
    {
        string received = string.Join(' ', _received);
        _received.Clear();
        return received;
    }

    /// <summary>Drags to a position and releases the row at the given speed.</summary>
    [Theory]
    [InlineData(-130f, -10f, 1)]
    [InlineData(-100f, 0f, 0)]
    [InlineData(-30f, -500f, 1)]
    [InlineData(-30f, 500f, 0)]
    [InlineData(-370f, -500f, 2)]
    [InlineData(-450f, -500f, 2)]
    public void ReleasedScrollRowSnapsToAPageByPositionAndSpeed(float place, float speed, int expected)
    {
        var data = new PointerEventData(Events) { Position = CentreOf(_view) };
        // The distance covered in the last frame. The row is first put that much short of the
        // place, so that one drag event both reaches the place and carries the release speed.
        float last = speed * Clock.FrameTime;
        _view.ForceItemScrollPosition((place - last) / _view.SnapInterval);
        // Past the ends, dragging meets more resistance.
        data.Delta = new Vector2(place < -400f ? last / (1f - (-400f - place + last) / _view.Margin) : last, 0f);
        // For -450 at speed -500 the row is already 441.7 - 400 = 41.7 past the end. The delta was
        // enlarged by the resistance at that point, so the row still moves by 8.3.
        _view.OnDrag(data);
        Assert.Equal(place, Place, 0.1f);
        _view.OnEndDrag(data);
        StepFrames(90);
        // Slow releases go to the nearest page, and -100, exactly halfway, stays at 0. At -30 a
        // speed of -500 is enough to reach page 1, but no speed leads past the last page.
        Assert.Equal((expected, -200f * expected), (_view.GetCurrentElementIndex(), Place));
        Assert.EndsWith($"on {expected}", Take());
    }

    [Fact]
    public void ScrollRowKeepsItsLeftEdgeWhenPagesAreRemoved()
    {
        UiRect row = _view.Content!;
        float start = Start();
        // The row shrinks from 600 to 400. If it kept its centre, the left edge would move by 100.
        row.SizeDelta = new Vector2(400f, row.SizeDelta.Y);
        _view.NbElement = 2;
        _view.Reinit();
        StepFrames(2);
        Assert.Equal((400f, start), (row.Size.X, Start()));

        float Start() => row.LocalPosition.X - row.Size.X * 0.5f;
    }

    [Fact]
    public void ScrollToNextAndPreviousMoveByOnePage()
    {
        (Action Move, string Expected)[] moves =
        [
            (_view.ScrollToNext, "near 1 on 1"),
            (_view.ScrollToNext, "near 2 on 2"),
            (_view.ScrollToNext, "on 2"),
            (() => _view.SetVelocity(-40f), "near 1 on 1"),
        ];
        // Each move starts at the page where the one before ended. On the last page ScrollToNext
        // raises only SnapDone. A velocity of -40 leads back from page 2 to 1, so its sign is
        // opposite to that of a drag.
        foreach ((Action move, string expected) in moves)
        {
            move();
            StepFrames(90);
            Assert.Equal(expected, Take());
        }

        // On a slow machine scrolling takes only one frame.
        _view.ScrollToPrevious();
        for (int i = 0; i < 4; i++)
            GameLoop.Step(0.2);
        Assert.Equal("near 0 on 0", Take());
        _view.ScrollToNext();
        StepFrames(90);

        // The chosen page stays, even if scrolling was in progress.
        _view.ScrollToPrevious();
        StepFrames(3);
        _view.SetElement(2);
        StepFrames(60);
        Assert.Equal(2, _view.GetCurrentElementIndex());
        // Drops the events of the moves above, which aren't checked.
        Take();
        _view.ScrollToNext();
        StepFrames(60);
        Assert.Equal((true, "on 2"), (_view.IsOnLastItem(), Take()));
        // From page 2, ScrollToPrevious alone would only reach page 1. The first page is reached
        // because Reinit has moved the row back before.
        _view.Reinit();
        _view.ScrollToPrevious();
        StepFrames(60);
        Assert.True(_view.IsOnFirstItem());
        _view.SetNormalizedPosition(_view.GetElementScrollPosition(1));
        Assert.Equal(1, _view.GetCurrentElementIndex());
        AssertRect(new Rect(CentreOf(_view).X - 100f, CentreOf(_view).Y - 50f, 200f, 100f), (UiRect)_view.Content!.GetChild(1));

        // Setting the velocity to 0 doesn't prevent dragging.
        _view.SetVelocity(0f);
        _view.OnDrag(new PointerEventData(Events) { Position = CentreOf(_view), Delta = new Vector2(-30f, 0f) });
        Assert.Equal(-230f, Place, 0.1f);
    }

    /// <summary>Selecting a page with keys scrolls one page towards it.</summary>
    [Fact]
    public void SelectedPageScrollsIntoView()
    {
        new SceneObject("devices").AddComponent<ZorvikInputManager>();
        Pages pages = UiKit.Column(Canvas).Fill().Pages(200f, 100f);
        BaseScrollRectSnapItem[] items = [.. Enumerable.Range(0, 3).Select(_ => pages.Add<BaseScrollRectSnapItem>())];
        // A key is tapped before the pages are selected, so that keys are the last input used.
        InputDriver.Tap(Key.RightArrow);
        StepFrames(2);
        // Selecting page 2 from page 0 shows page 1, since one selection scrolls by one page only.
        // The other choices are at most one page away and are reached.
        foreach ((int chosen, int shown) in new[] { (2, 1), (0, 0), (1, 1), (2, 2) })
        {
            items[chosen].Select();
            StepFrames(90);
            Assert.Equal(shown, pages.View.GetCurrentElementIndex());
        }
    }

    [Fact]
    public void SnapAnimatorShowsPagesInTurnUnlessOneIsDragged()
    {
        var holder = new SceneObject("show");
        holder.SetActive(false);
        var show = holder.AddComponent<ScrollRectSnapAnimator>();
        show.ScrollRectSnap = _view;
        show.WaitTime = 0.1f;
        show.ChangeTime = 0.2f;
        show.AnimationCurve = AnimationCurve.Linear((0f, 0f), (1f, 1f));
        holder.SetActive(true);
        show.StartMove += page => _received.Add($"to {page}");
        show.StopMove += page => _received.Add($"at {page}");
        StepFrames(90);
        // A round takes 0.1 + 0.2 s, so 90 frames cover four moves, and the order turns round at
        // the last page. Only "near" lines are removed, so these moves must not raise SnapDone.
        Assert.StartsWith("to 1 at 1 to 2 at 2 to 1 at 1 to 0", string.Join(' ', _received.Where(static line => !line.StartsWith("near"))));

        // While a page is held, no other one is shown.
        _received.Clear();
        // The event has no delta: holding the row still is enough to stop the show.
        _view.OnDrag(new PointerEventData(Events) { Position = CentreOf(_view) });
        StepFrames(120);
        Assert.DoesNotContain(_received, static line => line.StartsWith("to"));
        _view.OnEndDrag(new PointerEventData(Events));
        StepFrames(90);
        Assert.Contains(_received, static line => line.StartsWith("to"));
    }
}
