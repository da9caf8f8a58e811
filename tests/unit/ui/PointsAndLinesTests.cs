using Zorvik.UI;

namespace Zorvik.Tests.Ui;

public sealed class PointsAndLinesTests : UiTest
{
    [Theory]
    [InlineData(3, 5, 6, "ooo++.")]
    [InlineData(5, 3, 6, "ooo--.")]
    [InlineData(2, 2, 0, "")]
    [InlineData(1, 1, -2, "")]
    public void ProgressBarColoursShowAddedAndRemovedPoints(int current, int target, int most, string expected)
    {
        var bar = Child(Canvas.Transform, 100f, 20f).SceneObject.AddComponent<DynamicPointProgressBar>();
        bar.SetProgress(9, 9, 9);
        bar.SetProgress(current, target, most);
        string found = string.Concat(
            bar.GetComponentsInChildren<Image>()
                .Select(point =>
                    point.Color.Equals(bar.CurrentColor) ? 'o'
                    : point.Color.Equals(bar.AddedPointsColor) ? '+'
                    : point.Color.Equals(bar.RemovedPointsColor) ? '-'
                    : '.'
                )
        );
        Assert.Equal(expected, found);
    }

    [Fact]
    public void RatingHasAsManyPointsOnItsArcAsItsMaximum()
    {
        var rating = Child(Canvas.Transform, 100f, 20f).SceneObject.AddComponent<MultiPointRepartition>();
        rating.FullSprite = new Sprite(new Texture(2, 2), new Rect(0f, 0f, 2f, 2f), default);
        rating.RepartitionStartingAngle = 90f;
        rating.SetRepartition(9, 5);
        Assert.Equal(5, rating.CurrentPoints);
        Vector2 first = rating.GetPointImage(0)!.Transform.LocalPosition;
        Vector2 last = rating.GetPointImage(4)!.Transform.LocalPosition;
        Assert.Equal((50f, -50f), (MathF.Round(first.X), MathF.Round(last.X)));
        rating.MaxPoints = 2;
        rating.CurrentPoints = 1;
        Assert.Equal(rating.FullSprite, rating.GetPointImage(0)!.Sprite);
        Assert.Null(rating.GetPointImage(1)!.Sprite);
        Assert.Null(rating.GetPointImage(2));
    }

    [Theory]
    [InlineData(0f, 100f, 90f)]
    [InlineData(-100f, 0f, 180f)]
    public void LineConnectsItsPoints(float x, float y, float turned)
    {
        var line = new SceneObject("line").AddComponent<Line>();
        line.Rect = Child(Canvas.Transform, 1f, 1f);
        line.PointEnd = new Vector2(x, y);
        line.UpdateShape();
        Assert.Equal(new Vector2(100f, 10f), line.Rect.SizeDelta);
        Assert.Equal(new Vector2(x, y) * 0.5f, (Vector2)line.Rect.LocalPosition);
        Assert.Equal(turned, line.Rect.LocalEulerAngles.Z, 0.01f);
    }

    /// <summary>A bubble moves below its element if there is no room above. A bubble that is taller than the screen stays above.</summary>
    [Theory]
    [InlineData(200f, true)]
    [InlineData(1400f, false)]
    public void BubbleFlipsBelowIfThereIsNoRoomAbove(float height, bool goesBelow)
    {
        UiRect owner = Child(Canvas.Transform, 50f, 50f);
        owner.AnchoredPosition = new Vector2(0f, goesBelow ? 500f : 0f);
        owner.SceneObject.SetActive(false);
        var content = owner.SceneObject.AddComponent<FlippableAnchoredContent>();
        UiRect bubble = content._container = Child(owner, 100f, height);
        bubble.Pivot = new Vector2(0.5f, 0f);
        bubble.AnchorMin = new Vector2(0.5f, 1f);
        bubble.AnchorMax = new Vector2(0.5f, 1f);
        content._topArrow = Child(owner, 9f, 9f);
        content._bottomArrow = Child(owner, 9f, 9f);
        owner.SceneObject.SetActive(true);
        for (int i = 0; i < 3; i++)
        {
            StepFrames(1);
            Assert.Equal(goesBelow, content._topArrow.SceneObject.ActiveSelf);
            Assert.Equal(!goesBelow, content._bottomArrow.SceneObject.ActiveSelf);
        }
        Assert.Equal(goesBelow ? 1f : 0f, bubble.Pivot.Y);
    }

    [Theory]
    [InlineData(300f, 290f)]
    [InlineData(-50f, 0f)]
    [InlineData(5000f, 800f)]
    public void FirstLayoutElementStretchesToTheTarget(float place, float expected)
    {
        UiRect row = Child(Canvas.Transform, 800f, 50f);
        var layout = row.SceneObject.AddComponent<HorizontalLayout>();
        layout.Spacing = 20f;
        UiRect spacer = Child(row, 10f, 50f);
        var follower = row.SceneObject.AddComponent<LayoutGroupTransformFollower>();
        follower._layoutGroup = layout;
        follower._firstLayoutElement = spacer.SceneObject.AddComponent<LayoutElement>();
        // The layout hasn't been computed yet.
        var corners = new Vector3[4];
        row.GetWorldCorners(corners);
        follower.FollowTarget(corners[0] + new Vector3(place, 0f, 0f));
        Assert.Equal(expected, follower._firstLayoutElement.PreferredSize.X, 0.01f);
        // The row's width is negative while its parent is smaller than the row's margins.
        row.SizeDelta = new Vector2(-30f, 50f);
        follower.FollowTarget(corners[0]);
        Assert.Equal(0f, follower._firstLayoutElement.PreferredSize.X);
    }

    [Fact]
    public void SwipeToTheRightIsReportedOnce()
    {
        var item = Child(Canvas.Transform, 100f, 50f).SceneObject.AddComponent<ButtonDrag>();
        int swipes = 0;
        item.onDrag.AddListener(() => swipes++);
        var data = new PointerEventData(Events) { Delta = new Vector2(11f, 3f) };
        item.OnDrag(data);
        Assert.Equal(0, swipes);
        item.ScrollRectParent = Child(Canvas.Transform, 100f, 50f).SceneObject.AddComponent<ScrollView>();
        foreach (Vector2 step in new Vector2[] { new(-30f, 0f), new(11f, 12f), new(11f, 3f), new(40f, 0f) })
        {
            data.Delta = step;
            item.OnDrag(data);
        }
        Assert.Equal(1, swipes);
        item._noInteractDuration = 0f;
        item.OnDrag(data);
        Assert.Equal(1, swipes);
        item.OnPointerExit(data);
        item.OnDrag(data);
        Assert.Equal(2, swipes);
    }
}
