using Parameters = Zorvik.UI.ScrollRectItem.InitializationParameters;

namespace Zorvik.UI;

/// <summary>
/// A list of items of different kinds and lengths. A streaming list only creates the items near the visible area. Its content and templates must be
/// anchored to the left or top.
/// </summary>
public partial class ScrollRectList : ScrollView
{
    /// <summary>Settings for animated scrolling to an item. Without them the list jumps.</summary>
    [Authored]
    internal TweenParameters? _moveToItemTweenParameters;

    [Authored]
    internal bool _streamItems;

    /// <summary>Number of additional items to keep at each end of the visible area.</summary>
    [Authored]
    internal int _streamItemMargin = 2;

    [Authored]
    internal UiRect? _defaultItemTemplate;

    private readonly List<Parameters> _itemParameters = [];

    /// <summary>Distance from the start of the list to the end of each item.</summary>
    private readonly List<float> _ends = [];
    private readonly List<UiRect> _contentList = [];
    private UiRect? _parentTransform;
    private Tween? _goToItemTween;

    /// <summary>The existing items in order.</summary>
    public IReadOnlyList<UiRect> ContentList => _contentList;

    /// <summary>Number of items, including those that don't exist because they are invisible.</summary>
    public int ItemCount => _streamItems ? _itemParameters.Count : _contentList.Count;

    /// <summary>Parent of the items within the content; null for the content itself.</summary>
    public UiRect? ParentTransform
    {
        get => _parentTransform;
        set => _parentTransform = value;
    }

    private UiAxis Axis => this.GetPrincipalScrollAxis();

    public void AddContent(Parameters? itemParameters, UiRect? parentTransform = null)
    {
        Add(itemParameters, parentTransform);
        if (_streamItems)
            UpdateStream();
    }

    public void AddContent(IEnumerable<Parameters?> itemParameters, UiRect? parentTransform = null)
    {
        foreach (Parameters? item in itemParameters)
            Add(item, parentTransform);
        if (_streamItems)
            UpdateStream();
    }

    /// <summary>Appends an existing item.</summary>
    public void AddContent(UiRect item, UiRect? parentTransform = null)
    {
        _parentTransform = parentTransform;
        ScrollRectExtension.AddContent(this, item, Axis, parentTransform);
        _contentList.Add(item);
    }

    public void AddContent(IEnumerable<UiRect> items)
    {
        foreach (UiRect item in items)
            AddContent(item);
    }

    public void ResetContent()
    {
        _goToItemTween?.Kill();
        foreach (Parameters parameters in _itemParameters)
            parameters.Destroy();
        _itemParameters.Clear();
        _ends.Clear();
        foreach (UiRect item in _contentList)
        {
            if (item == null)
                continue;
            // Keep the items for the next content.
            if (_streamItems)
                _pool.Add(item);
            else
                Destroy(item.SceneObject);
            item.SceneObject.SetActive(false);
        }
        _contentList.Clear();
        if (Content != null)
            Content.SetSize(Axis, 0f);
        if (_parentTransform != null)
            _parentTransform.SetSize(Axis, 0f);
        _currentStreamMinIndex = 0;
        _currentStreamMaxIndex = -1;
    }

    /// <summary>Removes the last item. Not supported for streaming lists.</summary>
    public void RemoveLastItem()
    {
        if (_contentList.Count == 0)
        {
            Logger.LogWarning(GetType().FullName, "Content List is empty !");
            return;
        }
        UiRect item = _contentList[^1];
        _contentList.RemoveAt(_contentList.Count - 1);
        if (item == null)
            return;
        int axis = (int)Axis;
        Content!.SetSize(Axis, Content.Size[axis] - item.Size[axis]);
        if (_parentTransform != null)
            _parentTransform.SetSize(Axis, Content.Size[axis]);
        Destroy(item.SceneObject);
    }

    /// <summary>Scrolls to an item.</summary>
    /// <param name="useTween">Animates the movement if the list has settings for it.</param>
    /// <param name="callbackOnEndTween">Called at the end of an animated movement only.</param>
    public void GoToItem(int itemId, bool useTween = false, Action? callbackOnEndTween = null)
    {
        if (itemId < 0 || itemId >= ItemCount)
            return;
        float target = FindItem(itemId);
        _goToItemTween?.Kill();
        StopMovement();
        if (!useTween || _moveToItemTweenParameters is not { } way)
        {
            ScrollTo(target);
            if (_streamItems)
                UpdateStreamState();
            return;
        }
        // The list may grow during the animation, which changes the item's normalised position.
        float start = DistanceOf(GetNormalizedPosition(Axis));
        _goToItemTween = Tween
            .Value(static () => 0f, Glide, 1f, way.GetDuration(MathF.Abs(target - GetNormalizedPosition(Axis))))
            .BoundTo(this)
            .With(way.EaseType)
            .WithDelay(way.Delay);
        if (callbackOnEndTween is not null)
            _goToItemTween.OnComplete(callbackOnEndTween);

        void Glide(float part)
        {
            float distance = Maths.Lerp(start, DistanceOf(FindItem(itemId)), part);
            if (ScrollRange > 0f)
                ScrollTo(Axis == UiAxis.Horizontal ? distance / ScrollRange : 1f - distance / ScrollRange);
        }
    }

    public void GoToNextItem(bool useTween = false, Action? callbackOnEndTween = null) =>
        GoToItem(GetCurrentItemIndex() + 1, useTween, callbackOnEndTween);

    public void GoToPreviousItem(bool useTween = false, Action? callbackOnEndTween = null) =>
        GoToItem(GetCurrentItemIndex() - 1, useTween, callbackOnEndTween);

    /// <summary>Returns the index of the item at the centre of the visible area, or 0 if there is none.</summary>
    public int GetCurrentItemIndex()
    {
        (float start, float end) = GetWindow();
        float middle = (start + end) * 0.5f;
        if (_streamItems)
        {
            // Scrolling to an item puts its start exactly at the centre. Without the tolerance, the previous item might be returned.
            int item = FindFirstEndingAfter(middle + EdgeTolerance);
            return middle < 0f || item >= _ends.Count ? 0 : item;
        }
        for (int i = 0; middle >= 0f && i < _contentList.Count; i++)
        {
            float length = _contentList[i].Size[(int)Axis];
            if (middle <= length)
                return i;
            middle -= length;
        }
        return 0;
    }

    public ScrollRectItem? FindItemInContentList(int itemId)
    {
        foreach (UiRect item in _contentList)
            if (item.GetComponent<ScrollRectItem>() is { } row && row.ItemIndex == itemId)
                return row;
        return null;
    }

    public UiRect? GetFirstVisibleItem() => _contentList.Find(item => this.IsItemVisible(item, entirelyVisible: false));

    protected override void OnDestroy()
    {
        ResetContent();
        DestroyPool();
        base.OnDestroy();
    }

    /// <summary>Length of the part of the content that isn't visible, in the content's units.</summary>
    private float ScrollRange => Content!.Size[(int)Axis] - Viewport.Size[(int)Axis];

    /// <summary>Converts a normalised position to the distance from the start of the list.</summary>
    private float DistanceOf(float position) => (Axis == UiAxis.Horizontal ? position : 1f - position) * ScrollRange;

    private float FindItem(int itemId) =>
        _streamItems
            ? this.ComputeNormalizedPosition(GetPositionFromindex(itemId), Axis, 0.5f, 0f)
            : this.ComputeNormalizedPositionForCenteredItem(_contentList[itemId], Axis);

    private void ScrollTo(float position) => SetNormalizedPosition(position, Axis);

    private void Add(Parameters? itemParameters, UiRect? parentTransform)
    {
        itemParameters ??= new Parameters();
        _itemParameters.Add(itemParameters);
        if (!_streamItems)
            AddContent(CreateItem(itemParameters), parentTransform);
        else
            _ends.Add(GetEnd(_ends.Count - 1) + (TemplateOf(itemParameters) is { } template ? template.SizeDelta[(int)Axis] : 0f));
    }

    private UiRect? TemplateOf(Parameters parameters)
    {
        if (parameters.ItemTemplate == null)
            parameters.ItemTemplate = _defaultItemTemplate;
        return parameters.ItemTemplate.Alive;
    }

    /// <summary>Creates an item. Without a template it is empty and has no length.</summary>
    private UiRect CreateItem(Parameters parameters)
    {
        if (TemplateOf(parameters) is not { } template)
        {
            var empty = new SceneObject("Empty").AddComponent<UiRect>();
            empty.SizeDelta = Vector2.Zero;
            return empty;
        }
        SceneObject item = Clone(template.SceneObject);
        item.SetActive(true);
        item.GetComponent<ScrollRectItem>()?.Init(parameters);
        return (UiRect)item.Transform;
    }
}
