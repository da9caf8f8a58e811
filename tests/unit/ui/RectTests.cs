using Zorvik.UI;

namespace Zorvik.Tests.Ui;

/// <summary>Components that move and resize rectangles.</summary>
public sealed class RectTests : UiTest
{
    [Fact]
    public void RectStaysWithinAnother()
    {
        UiRect frame = Child(Canvas.Transform, 200f, 100f);
        UiRect box = Child(Canvas.Transform, 40f, 40f);
        frame.LocalPosition = new Vector3(300f, 0f, 0f);
        (float X, float Y, float Width, bool Overlaps, bool Contains, float HeldX, float HeldY)[] cases =
        [
            (220f, 30f, 40f, true, true, 220f, 30f),
            (200f, 0f, 40f, true, false, 220f, 0f),
            (180f, 0f, 40f, false, false, 220f, 0f),
            (500f, -90f, 40f, false, false, 380f, -30f),
            (300f, 0f, 200f, true, true, 300f, 0f),
            (300f, 0f, 260f, true, false, 330f, 0f),
        ];
        foreach ((float x, float y, float width, bool overlaps, bool contains, float heldX, float heldY) in cases)
        {
            box.LocalPosition = new Vector3(x, y, 0f);
            box.SizeDelta = new Vector2(width, 40f);
            Assert.Equal((overlaps, contains), (frame.Overlaps(box), frame.Contains(box)));
            box.StayInRect(frame, UiAxis.Vertical);
            Assert.Equal(new Vector3(x, heldY, 0f), box.LocalPosition);
            box.StayInRect(frame);
            Assert.Equal(new Vector3(heldX, heldY, 0f), box.LocalPosition);
        }
        var holder = box.SceneObject.AddComponent<RectConstrainedUI>();
        holder._constrainers.Add(frame);
        holder._isVertical = false;
        box.LocalPosition = new Vector3(0f, 500f, 0f);
        box.SizeDelta = new Vector2(40f, 40f);
        GameLoop.Step();
        Assert.Equal(new Vector3(220f, 500f, 0f), box.LocalPosition);
    }

    [Fact]
    public void ConstrainedElementStaysOnTheScreen()
    {
        UiRect bubble = Child(Canvas.Transform, 200f, 100f);
        var guard = bubble.SceneObject.AddComponent<ScreenConstrainedUI>();
        guard._snapOnOriginalPosition = true;
        bubble.Position = new Vector3(1900f, 500f, 0f);
        StepFrames(2);
        Assert.Equal(new Vector3(1820f, 500f, 0f), bubble.Position);
        int overflowCount = 0;
        guard._overflowEvent.AddListener(() => overflowCount++);
        bubble.LocalPosition = Vector3.Zero;
        GameLoop.Step();
        Assert.Equal((1820f, 1), (bubble.Position.X, overflowCount));

        Assert.Equal(
            Overflow.None | Overflow.Top | Overflow.Right,
            UIScreenTools.ComputeOverflow([new(5f, -1f, 0f), new(11f, 5f, 0f)], new Rect(0f, 0f, 10f, 10f))
        );
        var camera = new SceneObject("camera").AddComponent<Camera>();
        Canvas.Camera = camera;
        Canvas.Mode = CanvasMode.Camera;
        Assert.False(UIScreenTools.ComputeScreenRect(Canvas, out _, Vector2.Zero, false));
        ExpectError("Perspective projection is not supported.");
        camera.IsOrthographic = true;
        camera.OrthographicSize = 5.4f;
        Assert.True(UIScreenTools.ComputeScreenRect(Canvas, out Rect screen, new Vector2(100f, 50f), false));
        Assert.True((screen.Min - new Vector2(-8.6f, -4.9f)).Length < 0.01f && (screen.Max - new Vector2(8.6f, 4.9f)).Length < 0.01f);
    }

    [Fact]
    public void ExpanderGrowsBeforeItShowsItsContent()
    {
        UiRect panel = Child(Canvas.Transform, 100f, 100f);
        var expander = panel.SceneObject.AddComponent<RectTransformExpanderAnimated>();
        CanvasGroup content = Child(panel, 10f, 10f).SceneObject.AddComponent<CanvasGroup>();
        expander.TargetRectTransform = panel;
        expander.TargetCanvasAtExpand = content;
        expander.VerticalExpand = true;
        expander.Collapse();
        Assert.Equal((100f, false), (panel.Size.Y, content.SceneObject.ActiveSelf));
        expander.Expand();
        Assert.Equal(150f, panel.Size.Y);
        Assert.Equal(1f, content.Alpha);
        Assert.True(content.SceneObject.ActiveSelf);
        expander.Collapse();

        expander.ChangeSizeTime = 0.2f;
        expander.FadeTime = 0.2f;
        expander.Expand();
        StepFrames(7);
        Assert.Equal((true, false), (panel.Size.Y is > 110f and < 140f, content.SceneObject.ActiveSelf));
        StepFrames(30);
        Assert.Equal((150f, 1f), (panel.Size.Y, content.Alpha));
        expander.Collapse();
        StepFrames(7);
        Assert.Equal((150f, true), (panel.Size.Y, content.Alpha is > 0.2f and < 0.8f));
        StepFrames(30);
        Assert.Equal((100f, false), (panel.Size.Y, content.SceneObject.ActiveSelf));
    }

    [Fact]
    public void RectFollowsThePositionAndSizeOfAnother()
    {
        UiRect group = Child(Canvas.Transform, 0f, 0f);
        UiRect leader = Child(group, 70f, 20f);
        UiRect follower = Child(Canvas.Transform, 10f, 10f);
        group.LocalPosition = new Vector3(100f, 0f, 3f);
        leader.LocalPosition = new Vector3(10f, 5f, 0f);
        var follow = follower.SceneObject.AddComponent<RectFollower>();
        follow.MainRect = follower;
        follow.RectToFolow = leader;
        var fitter = follower.SceneObject.AddComponent<RectTransformSizeFitter>();
        fitter._targetRect = leader;
        fitter._fitWidth = true;
        GameLoop.Step();
        Assert.Equal(Canvas.Transform.LocalPosition + new Vector3(110f, 5f, 0f), follower.LocalPosition);
        Assert.Equal(new Vector2(70f, 10f), follower.Size);
    }

    [Fact]
    public void TooltipFollowsItsEntryWithinBounds()
    {
        UiRect entry = Child(Canvas.Transform, 80f, 40f);
        UiRect tip = Child(Canvas.Transform, 10f, 10f);
        UiRect frame = Child(Canvas.Transform, 200f, 200f);
        tip.LocalPosition = new Vector3(0f, 30f, 0f);
        var follower = tip.SceneObject.AddComponent<UIFollower>();
        follower._keepOriginalOffset = true;
        follower._stayInBounds = true;
        follower._boundsTransform = frame;
        follower.Target = entry;
        StepFrames(1);
        entry.LocalPosition = new Vector3(50f, 0f, 0f);
        StepFrames(1);
        Assert.Equal(new Vector3(50f, 30f, 0f), tip.LocalPosition);
        entry.LocalPosition = new Vector3(150f, 0f, 0f);
        StepFrames(1);
        Assert.Equal(new Vector3(95f, 30f, 0f), tip.LocalPosition);
        follower.Target = Child(new SceneObject("other").AddComponent<Canvas>().Transform, 10f, 10f);
        Assert.False(follower.Enabled);
        ExpectError("same canvas");

        var order = Canvas.SceneObject.AddComponent<UIElementOrganizer>();
        foreach (float x in new[] { 30f, 10f, 20f })
        {
            UiRect anchor = Child(Canvas.Transform, 1f, 1f);
            anchor.Position = new Vector3(x, 0f, 0f);
            order.Anchors.Add(anchor);
        }
        UiRect[] elements = [entry, tip];
        order.OrganizeElementsHorizontally(elements);
        Assert.Equal([30f, 20f], elements.Select(static element => element.Position.X));
        order.ElementAlignment = ElementAlignment.Left;
        order.OrganizeElementsHorizontally(elements);
        Assert.Equal([10f, 20f], elements.Select(static element => element.Position.X));
    }

    [Fact]
    public void BackgroundCanSpanTheNotch()
    {
        UiRect root = Child(Canvas.Transform, 1000f, 100f);
        UiRect ground = Child(root, 0f, 0f);
        UiRect text = Child(ground, 0f, 0f);
        foreach (UiRect rect in new[] { ground, text })
            rect.Stretch();
        root.SceneObject.AddComponent<IPhoneXRootScaler>()._forceIPhoneX = true;
        ground.SceneObject.AddComponent<IPhoneXRootScalerIgnorer>()._dontAffectChildren = true;
        StepFrames(2);
        Assert.Equal((760f, 1000f, 760f), (root.Size.X, ground.Size.X, text.Size.X));
        root.GetComponent<IPhoneXRootScaler>()!.RemoveMargins();
        Assert.Equal((1000f, 1000f, 1000f), (root.Size.X, ground.Size.X, text.Size.X));
    }
}
