using Zorvik.Assets.Ui;
using Zorvik.Inputs;
using Zorvik.UI;
using Parameters = Zorvik.UI.ScrollRectItem.InitializationParameters;

namespace Zorvik.Tests.Ui;

/// <summary>Scrolling lists, and the fading of images and groups.</summary>
public sealed class ScrollListTests : UiTest
{
    private sealed class Row : ScrollRectItem
    {
        public int Inits;

        public override void Init(InitializationParameters parameters)
        {
            Inits++;
            base.Init(parameters);
        }
    }

    private readonly List<string> _received = [];

    public ScrollListTests()
    {
        StaticConstructorAttribute.Initialize();
        new SceneObject("devices").AddComponent<ZorvikInputManager>();
    }

    /// <summary>Makes a list with rows 50 high in a window 200 high, or with columns 100 wide in a window 300 wide.</summary>
    private ScrollRectList MakeList(int count, bool streams, bool isVertical = true)
    {
        ScrollRectList list = UiKit.ItemList(Canvas, isVertical, streams).At(UiAnchor.TopLeft, 0f, 0f, 300f, 200f);
        list._defaultItemTemplate = list.AddRowTemplate<Row>(isVertical ? 50f : 100f).UiRect;
        list.AddContent(Enumerable.Range(0, count).Select(i => new Parameters(i, $"{i}", null, item => _received.Add($"{i}"))));
        StepFrames(2);
        return list;
    }

    private static string Live(ScrollRectList list)
    {
        int[] items = [.. list.ContentList.Select(static item => item.GetComponent<Row>()!.ItemIndex)];
        Assert.Equal(Enumerable.Range(items[0], items.Length), items);
        Assert.All(list.ContentList, static item =>
            Assert.Equal(-50f * item.GetComponent<Row>()!.ItemIndex, item.AnchoredPosition.Y, 0.01f)
        );
        return $"{items[0]}-{items[^1]}";
    }

    private static void Scroll(ScrollView view, float distance)
    {
        view.Content!.AnchoredPosition = view.Horizontal ? new Vector2(-distance, 0f) : new Vector2(0f, distance);
        GameLoop.Step();
    }

    [Fact]
    public void StreamingListReusesItsRows()
    {
        ScrollRectList list = MakeList(100, streams: true);
        UiRect first = list.ContentList[0];
        (float Distance, string Live)[] cases =
        [
            (0f, "0-8"),
            (151f, "1-9"),
            (1000f, "18-26"),
            (4800f, "91-99"),
            (4700f, "91-99"),
            (4600f, "90-98"),
            (40f, "0-8"),
        ];
        foreach ((float distance, string live) in cases)
        {
            Scroll(list, distance);
            Assert.Equal((live, 9), (Live(list), list.ContentList.Count));
        }
        Assert.True(first != null);
        Assert.Equal(9, list.Content!.ChildCount);

        // The row has shown several items. A click must not notify the owners of its earlier items.
        Row row = list.FindItemInContentList(3)!.GetComponent<Row>()!;
        Assert.True(row.Inits > 3);
        row.ItemClickedEvent += item => _received.Add("heard");
        row.OnSubmit(new EventData(Events));
        Assert.Equal(["3", "heard"], _received);

        list.ResetContent();
        Scroll(list, 10f);
        Assert.Empty(list.ContentList);
        list.AddContent(new Parameters());
        Assert.Equal("0-0", Live(list));
        Assert.Equal(50f, list.Content.Size.Y);
    }

    [Fact]
    public void ListScrollsToTheNextPreviousOrGivenItem()
    {
        ScrollRectList list = MakeList(100, streams: true);
        list.GoToItem(50);
        for (int next = 51; next < 54; next++)
        {
            list.GoToNextItem();
            Assert.Equal(next, list.GetCurrentItemIndex());
            Assert.Equal(next * 50f - 100f, list.Content!.AnchoredPosition.Y, 0.1f);
        }
        list.GoToPreviousItem(useTween: true, () => _received.Add("there"));
        StepFrames(30);
        Assert.Equal((52, "there"), (list.GetCurrentItemIndex(), Assert.Single(_received)));
        list.GoToItem(100);
        Assert.Equal(52, list.GetCurrentItemIndex());
        // More items are added while the list scrolls.
        list.GoToItem(80, useTween: true);
        StepFrames(3);
        list.AddContent(Enumerable.Range(0, 100).Select(static _ => new Parameters()));
        StepFrames(60);
        Assert.Equal(80, list.GetCurrentItemIndex());
        Assert.Equal(80 * 50f - 100f, MathF.Round(list.Content!.AnchoredPosition.Y));

        ScrollRectList columns = MakeList(10, streams: false, isVertical: false);
        foreach ((float distance, int current) in new[] { (260f, 4), (250f, 3), (0f, 1) })
        {
            Scroll(columns, distance);
            Assert.Equal(current, columns.GetCurrentItemIndex());
        }
        columns.GoToItem(6);
        Assert.Equal(-500f, columns.Content!.AnchoredPosition.X, 0.1f);
        columns.RemoveLastItem();
        GameLoop.Step();
        Assert.Equal((9, 900f), (columns.Content.ChildCount, columns.Content.Size.X));
    }

    [Fact]
    public void DraggingStopsAScrollingList()
    {
        ScrollRectList list = MakeList(100, streams: true);
        ScrollRectTranslator glide = UiKit.AddSmoothScrolling(list);
        glide.TranslateTo(100f);
        StepFrames(30);
        Row row = list.FindItemInContentList(5)!.GetComponent<Row>()!;
        Assert.True(row.IsVisible && list.IsItemVisible(row.UiRect, entirelyVisible: true));
        glide.TranslationFinishedEvent += () => _received.Add("finished");
        glide.TranslateTo(Vector2.Zero);
        StepFrames(3);
        glide.OnBeginDrag(new PointerEventData(Events));
        StepFrames(30);
        Assert.Empty(_received);
        Assert.InRange(list.Content!.AnchoredPosition.Y, 101f, 4799f);
        glide.TranslateTo(new Vector2(0f, 0.25f));
        glide.TranslateTo(new Vector2(0f, 0.5f));
        StepFrames(30);
        Assert.Equal(0.5f, MathF.Round(list.VerticalNormalizedPosition, 3));
        Assert.Equal("finished", Assert.Single(_received));
    }

    [Fact]
    public void AutoScrollMovesBetweenBothEnds()
    {
        ScrollView list = UiKit.List(Canvas, out VerticalLayout rows).At(UiAnchor.TopLeft, 0f, 0f, 300f, 200f);
        UiKit.Box(rows).Sized(100f, 1000f);
        ScrollRectTranslator glide = UiKit.AddSmoothScrolling(list);
        glide._autoScroll = true;
        glide.Enabled = false;
        glide.Enabled = true;
        var ends = new List<float>();
        glide.TranslationFinishedEvent += () => ends.Add(MathF.Round(list.VerticalNormalizedPosition, 2));
        StepFrames(60);
        Assert.Equal([0f, 1f, 0f], ends.Take(3));
    }

    [Fact]
    public void ScrollViewPlacesItemsSideBySideAndScrollsToOne()
    {
        var view = Child(Canvas.Transform, 400f, 100f).SceneObject.AddComponent<ScrollView>();
        view.Content = Child(view.Transform, 0f, 100f);
        foreach ((float width, float place) in new[] { (100f, 50f), (50f, 125f), (80f, 190f) })
        {
            UiRect item = Child(Canvas.Transform, width, 100f);
            view.AddContent(item, UiAxis.Horizontal);
            Assert.Equal(place, item.AnchoredPosition.X);
        }
        Assert.Equal(230f, view.Content.Size.X);

        view.Content = Child(view.Transform, 2000f, 100f);
        view.Content.Pivot = new Vector2(0f, 0.5f);
        UiRect far = Child(view.Content, 100f, 100f);
        far.LocalPosition = new Vector3(500f, 0f, 0f);
        Assert.Equal(0.1875f, view.ComputeNormalizedPositionForCenteredItem(far, UiAxis.Horizontal), 1e-4f);
        Assert.Equal(500f, view.ComputePositionFromNormalized(new Vector2(0.1875f, 0f), UiAxis.Horizontal, 0.5f, 0f), 0.01f);
        view.FocusOnItemLeft(far, 20f);
        Assert.Equal(20f, far.LocalPosition.X - 50f + view.Content.LocalPosition.X + 200f, 0.01f);
        view.FocusOnItemRight(far, 20f);
        Assert.Equal(380f, far.LocalPosition.X + 50f + view.Content.LocalPosition.X + 200f, 0.01f);
        view.Content.AnchoredPosition += new Vector2(50f, 0f);
        Assert.Equal(30f, view.GetItemDeltaFromViewport(far, UiAxis.Horizontal), 0.01f);
        view.MoveContentToShowItem(far, UiAxis.Horizontal);
        Assert.True(view.IsItemVisible(far, entirelyVisible: true));
        Assert.False(view.IsItemVisible(null, entirelyVisible: true));
        ExpectError("Could not find item transform !");
    }

    [Fact]
    public void ContentScrollerShowsItsElementsInTurn()
    {
        ScrollView view = UiKit.ItemList(Canvas, isVertical: false).At(UiAnchor.TopLeft, 0f, 0f, 100f, 100f);
        var strip = view.SceneObject.AddComponent<ContentScroller>();
        strip._scrollRect = view;
        strip._focusDuration = 0.1f;
        strip._transitionDuration = 0.1f;
        var places = new List<float>();
        view.ValueChanged.AddListener(position =>
        {
            float place = MathF.Round(position.X, 3);
            if (place is 0f or 0.5f or 1f && (places.Count == 0 || places[^1] != place))
                places.Add(place);
        });
        strip.AddElement(Child(Canvas.Transform, 100f, 100f));
        StepFrames(30);
        Assert.DoesNotContain(0.5f, places);
        places.Clear();
        for (int i = 0; i < 2; i++)
            strip.AddElement(Child(Canvas.Transform, 100f, 100f));
        StepFrames(80);
        Assert.Equal("0.5 1 0.5 0 0.5", string.Join(' ', places.SkipWhile(static place => place == 0f).Take(5)));
        strip.Clear();
        StepFrames(30);
        Assert.Equal(0f, view.Content!.Size.X);
    }

    [Fact]
    public void MaterialFadesWithItsCanvasGroups()
    {
        UiRect outer = Child(Canvas.Transform, 10f, 10f);
        UiRect inner = Child(outer, 10f, 10f);
        outer.SceneObject.AddComponent<CanvasGroup>().Alpha = 0.5f;
        inner.SceneObject.AddComponent<CanvasGroup>().Alpha = 0.4f;
        var image = inner.SceneObject.AddComponent<Image>();
        image.Material = new Material(BuiltInShaders.Copy);
        inner.SceneObject.AddComponent<MaterialLinker>();
        Assert.Equal(0.2f, image.Material.Color.A, 1e-4f);
        outer.GetComponent<CanvasGroup>()!.Alpha = 1f;
        GameLoop.Step();
        Assert.Equal(0.4f, image.Material.Color.A, 1e-4f);
    }

    [Fact]
    public void SliderValueDeterminesTheOpacityOfFadingGroups()
    {
        Slider slider = UiKit.Slider(Canvas, 1f);
        var fader = slider.SceneObject.AddComponent<SliderFader>();
        CanvasGroup late = Child(Canvas.Transform, 10f, 10f).SceneObject.AddComponent<CanvasGroup>();
        CanvasGroup early = Child(Canvas.Transform, 10f, 10f).SceneObject.AddComponent<CanvasGroup>();
        fader.FadingGroups.Add(
            new()
            {
                Group = late,
                TransparentSliderValue = 0.5f,
                OpaqueSliderValue = 1f,
            }
        );
        fader.FadingGroups.Add(
            new()
            {
                Group = early,
                TransparentSliderValue = 1f,
                OpaqueSliderValue = 0f,
            }
        );
        foreach ((float value, float lateAlpha, float earlyAlpha) in new[] { (0.75f, 0.5f, 0.25f), (0.2f, 0f, 0.8f), (1f, 1f, 0f) })
        {
            slider.Value = value;
            Assert.Equal((lateAlpha, earlyAlpha), (MathF.Round(late.Alpha, 3), MathF.Round(early.Alpha, 3)));
        }
    }
}
