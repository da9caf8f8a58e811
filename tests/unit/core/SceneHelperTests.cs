/*
 * Checks helpers that search, change and destroy object trees, convert points to local space and
 * send messages by method name, along with a few helpers for clips, month names and textures. The
 * constructor builds the same small tree under _root, and Find fetches a node from it by path.
 * xUnit creates a new instance of the class for each test method, so a test can destroy or
 * rearrange its tree without affecting the next one. Panel is the component to search for and
 * records the calls that messages make.
 */
using Zorvik.Localization;
using Zorvik.Tests.Localization;

namespace Zorvik.Tests.Core;

public sealed class SceneHelperTests : GameTest
{
    private sealed class Panel : Component
    {
        public readonly List<string> Calls = [];

        public void Open(int value) => Calls.Add($"open {value}");

        public void Refresh() => Calls.Add("refresh");
    }

    /// <summary>The root has the children A and B. A contains A1 with a Rim, and B contains a FrontRim.</summary>
    private readonly SceneObject _root = new("root");

    public SceneHelperTests()
    {
        // The innermost call runs first: A joins the root, then A1 joins A, then Rim joins A1. A
        // is thus added before B, and the order checks below depend on that.
        Add("Rim", Add("A1", Add("A", _root)));
        Add("FrontRim", Add("B", _root));
    }

    private static SceneObject Add(string name, SceneObject parent)
    {
        var child = new SceneObject(name);
        child.Transform.SetParent(parent.Transform);
        return child;
    }

    private Transform Find(string path) => _root.Transform.Find(path)!;

    [Fact]
    public void SceneObjectsAreFoundAmongParentsAndChildren()
    {
        Assert.Equal(["A", "B"], _root.GetChildren().Select(child => child.Name));
        // The descendants of each child come first, and the direct children follow at the end. A
        // contributes Rim and A1, B contributes FrontRim, and only then come A and B.
        Assert.Equal(["Rim", "A1", "FrontRim", "A", "B"], _root.GetChildrenRecursively().Select(child => child.Name));

        Transform rim = Find("A/A1/Rim");
        // A transform counts as its own parent in this check.
        Assert.True(_root.Transform.IsParentOf(rim) && rim.IsParentOf(rim));
        Assert.False(rim.IsParentOf(_root.Transform));
        // An empty name returns the starting transform itself. With a name, the search begins
        // above it, so "Rim" finds nothing although the start has that name.
        Assert.Same(rim, rim.FindParentRecursively("", allowIncompleteName: false));
        Assert.Null(rim.FindParentRecursively("Rim", allowIncompleteName: true));
        Assert.Equal("root", rim.FindParentRecursively("oo", allowIncompleteName: true)!.Name);

        Assert.Same(rim, Find("A").FindChild("A1/Rim", allowIncompleteName: false));
        Assert.Equal("FrontRim", Find("B").FindChild("Rim", allowIncompleteName: true)!.Name);
        // FrontRim contains the text as well, but the result must be the node below A.
        Assert.Same(rim, _root.Transform.FindChildRecursively("Rim", allowIncompleteName: true));

        Panel panel = Find("B").SceneObject.AddComponent<Panel>();
        Assert.Same(panel, _root.Transform.FindChildComponentRecursively<Panel>());
        // The search for child components passes over inactive objects, while
        // FindComponentRecursively still finds the panel.
        Find("B").SceneObject.SetActive(false);
        Assert.Null(_root.Transform.FindChildComponentRecursively<Panel>());
        Assert.Same(panel, _root.Transform.FindComponentRecursively<Panel>());
    }

    [Fact]
    public void AllChildrenCanBeChangedOrDestroyedInOneCall()
    {
        _root.SetLayerRecursively(5);
        Assert.All(_root.GetChildrenRecursively(), child => Assert.Equal(5, child.Layer));
        _root.EnableChildren(false);
        Assert.False(Find("A").SceneObject.ActiveSelf || Find("B").SceneObject.ActiveSelf);
        // Only the direct children are switched off. A1 keeps its own flag, although its parent is
        // now inactive.
        Assert.True(Find("A/A1").SceneObject.ActiveSelf);

        var gone = new List<string>();
        Find("A").SceneObject.SetActive(true);
        Find("B").SceneObject.SetActive(true);
        foreach (SceneObject child in _root.GetChildren())
            child.SubscribeToLifeEvent(LifetimeEvent.OnDestroy, () => gone.Add(child.Name));
        _root.Transform.DestroyChildren();
        // The children are destroyed from last to first, so that removing one does not move those
        // still to come. The count is 0 right after the call, without waiting for a frame.
        Assert.Equal(["B", "A"], gone);
        Assert.Equal(0, _root.Transform.ChildCount);
    }

    [Fact]
    public void PointsAndBoundsAreConvertedToLocalSpace()
    {
        Transform node = Find("A");
        Matrix4x4 matrix = Matrix4x4.Compose(new Vector3(1f, 2f, 3f), Quaternion.Euler(0f, 90f, 0f), new Vector3(2f, 2f, 2f));
        node.SetLocalMatrix(matrix);
        Assert.True(Vector3.Distance(new Vector3(2f, 2f, 2f), node.LocalScale) < 1e-5f);
        Assert.True(node.GetLocalPoint(new Vector3(1f, 2f, 3f)).Length < 1e-5f);
        // A vector is rotated but not scaled: with the node's scale of 2 applied, Y would be 0.5.
        Assert.Equal(1f, node.GetLocalVector(Vector3.Up).Y);
        Bounds local = node.GetLocalBounds(new Bounds(new Vector3(1f, 2f, 3f), new Vector3(2f, 1f, 4f)));
        // The size is turned like a vector, without scale. A quarter turn around Y changes (2, 1,
        // 4) to (-4, 1, 2), and the negative sign is kept.
        Assert.True(Vector3.Distance(new Vector3(-4f, 1f, 2f), local.Size) < 1e-5f);
    }

    [Fact]
    public void OnDestroySubscribersAreCalledOnlyOnDestruction()
    {
        int calls = 0;
        // The two handlers add 1 and 10, so the sum tells which of them ran and how often.
        Action first = () => calls++;
        Action second = () => calls += 10;
        // Removing a handler that was never added must be harmless.
        _root.UnSubscribeToLifeEvent(LifetimeEvent.OnDestroy, first);
        _root.SubscribeToLifeEvent(LifetimeEvent.OnDestroy, first);
        _root.SubscribeToLifeEvent(LifetimeEvent.OnDestroy, second);
        _root.UnSubscribeToLifeEvent(LifetimeEvent.OnDestroy, first);
        _root.UnSubscribeToLifeEvent(LifetimeEvent.OnDestroy, second);
        // Subscribe in the same frame in which the last subscriber was removed.
        _root.SubscribeToLifeEvent(LifetimeEvent.OnDestroy, first);
        StepFrames(2);
        Assert.Equal(0, calls);
        EngineObject.DestroyNow(_root);
        // A sum of 1 means that the handler added last ran once and that the removed ones stayed
        // silent.
        Assert.Equal(1, calls);

        var other = new SceneObject("other");
        other.SubscribeToLifeEvent(LifetimeEvent.OnDestroy, first);
        other.UnSubscribeToLifeEvent(LifetimeEvent.OnDestroy, first);
        StepFrames(2);
        // Some frames after the last handler is removed, the helper component is gone too. The
        // earlier part of the test makes sure that this cleanup spares an object that has gained a
        // new subscriber in the meantime.
        Assert.Null(other.GetComponent<SceneObjectLifetimeEventProvider>());
    }

    [Fact]
    public void SceneMessagesCallMethodsByName()
    {
        Panel shown = _root.AddComponent<Panel>();
        Panel hidden = Find("A").SceneObject.AddComponent<Panel>();
        Find("A").SceneObject.SetActive(false);
        // The first message skips the inactive child and the second reaches it, which is why shown
        // has two entries and hidden has one.
        _root.SendMessageRecursive("Refresh", bIncludeInactive: false);
        _root.SendMessageRecursive("Refresh", bIncludeInactive: true);
        // Panel declares no method of this name, so the message leaves both call lists as they
        // are.
        _root.SendMessageRecursive("Destroy", bIncludeInactive: true);
        Assert.Equal(["refresh", "refresh"], shown.Calls);
        Assert.Equal(["refresh"], hidden.Calls);

        // All components of the object receive the passed value, not the stored one.
        Panel twin = _root.AddComponent<Panel>();
        var opened = new EngineEventInt();
        opened.Bind(shown.Open, 5);
        // SendEvent must not reach listeners added in code, so this one fails the test if it is
        // called.
        opened.AddListener(_ => Assert.Fail("code listens to Invoke"));
        opened.SendEvent(7);
        Assert.Equal(("open 7", "open 7"), (shown.Calls[^1], twin.Calls[^1]));
    }

    [Fact]
    public void RewoundClipPlayerShowsTheFirstFrame()
    {
        var clip = new AnimationClip("slide");
        clip.SetCurves("", Animated.LocalPosition, new AnimationCurve(new Keyframe(0f, 2f), new Keyframe(1f, 8f)));
        ClipPlayer player = _root.AddComponent<ClipPlayer>();
        player.AddClip(clip, "slide");
        player.Play("slide");
        StepFrames(30);
        // The curve runs from 2 to 8, so a value above 3 proves that the clip has moved the object
        // before it is rewound.
        Assert.True(_root.Transform.LocalPosition.X > 3f);
        player._Rewind();
        // The first frame is applied by the call itself, with no further step of the game loop.
        Assert.Equal(2f, _root.Transform.LocalPosition.X);
        Assert.False(player.IsPlaying);
    }

    [Fact]
    public void MonthNamesAreLocalized()
    {
        var months = DataAsset.Create<DateTimeLocalization>();
        // The array counts from zero, so index 4 is May.
        months._localizedMonths[4] = new LocalizedString("MAY");
        TestTexts.Load(("MAY", "mai"));
        Assert.Equal("mai", months.GetLocalizedMonth(DateTimeLocalization.Month.May));
        // No other month has a text, and 13 is past the end of the year. Such numbers give null
        // and do not throw.
        Assert.Equal([null, null, null], new[] { 0, 6, 13 }.Select(months.GetLocalizedMonth));
    }

    [Fact]
    public void FilledTextureCanHaveABorder()
    {
        var texture = new Texture(1, 1);
        texture.FillWithColor(Color.White, Color.Black);
        // The 1 x 1 texture is resized to 6 x 6. Column 5 belongs to the border and (4, 4) to the
        // filled area, so the border is one pixel wide.
        Assert.Equal(6, texture.Width);
        Assert.Equal(Color.Black, texture.GetPixel(5, 2));
        Assert.Equal(Color.White, texture.GetPixel(4, 4));
        texture.FillWithColor(Color.Black);
        // Without a border color the texture shrinks to 2 x 2, so the size is set anew on each
        // call.
        Assert.Equal((2, Color.Black), (texture.Height, texture.GetPixel(1, 1)));
    }
}
