using Parameters = Zorvik.UI.ScrollRectItem.InitializationParameters;

namespace Zorvik.UI;

// Creates and removes the items of a streaming list.
public partial class ScrollRectList
{
    /// <summary>An item counts as the current one from this distance before its start, in units of the content.</summary>
    private const float EdgeTolerance = 0.1f;

    private readonly List<UiRect> _pool = [];
    private readonly Vector3[] _corners = new Vector3[4];
    private int _currentStreamMinIndex;
    private int _currentStreamMaxIndex = -1;
    private float _measuredLength;

    protected override void OnEnable()
    {
        base.OnEnable();
        ValueChanged.AddListener(OnScrolled);
    }

    protected override void OnDisable()
    {
        ValueChanged.RemoveListener(OnScrolled);
        base.OnDisable();
    }

    protected override void OnLateFrame()
    {
        base.OnLateFrame();
        // After the first layout or a resize, more items may be visible without any scrolling.
        if (!_streamItems || Viewport.Size[(int)Axis] == _measuredLength)
            return;
        _measuredLength = Viewport.Size[(int)Axis];
        UpdateStreamState();
    }

    private void OnScrolled(Vector2 position)
    {
        if (_streamItems)
            UpdateStreamState();
    }

    private void UpdateStream()
    {
        Content!.SetSize(Axis, GetEnd(_ends.Count - 1));
        UpdateStreamState();
    }

    private float GetEnd(int index) => index < 0 ? 0f : _ends[Math.Min(index, _ends.Count - 1)];

    /// <summary>Returns the start of an item, relative to the start of the list.</summary>
    private Vector2 GetPositionFromindex(int index)
    {
        Vector2 position = Vector2.Zero;
        position[(int)Axis] = Axis == UiAxis.Horizontal ? GetEnd(index - 1) : -GetEnd(index - 1);
        return position;
    }

    /// <summary>Returns the index of the first item that ends after this distance. Returns the number of items if there is none.</summary>
    private int FindFirstEndingAfter(float distance)
    {
        int low = 0;
        int high = _ends.Count;
        while (low < high)
        {
            int middle = (low + high) / 2;
            if (_ends[middle] > distance)
                high = middle;
            else
                low = middle + 1;
        }
        return low;
    }

    /// <summary>Returns the visible range of the content, as distances from the start of the list.</summary>
    private (float Start, float End) GetWindow()
    {
        if (Content == null)
            return default;
        Rect view = Viewport.Rect;
        Rect content = Viewport.BoundsOf(Content, _corners);
        return Axis == UiAxis.Horizontal
            ? (view.XMin - content.XMin, view.XMax - content.XMin)
            : (content.YMax - view.YMax, content.YMax - view.YMin);
    }

    /// <summary>Returns the range of items that must exist. At the ends of the list, the range is shifted instead of cut off.</summary>
    private (int Min, int Max) GetMinAndMaxItemIndexes()
    {
        int last = _ends.Count - 1;
        (float start, float end) = GetWindow();
        int first = Math.Min(FindFirstEndingAfter(MathF.Max(start, 0f)), last);
        int shown = 0;
        if (end > start)
        {
            float before = GetEnd(first - 1);
            do shown++;
            while (first + shown - 1 <= last && _ends[first + shown - 1] - before < end - start);
        }
        int low = first - _streamItemMargin;
        int high = first + shown + _streamItemMargin;
        int missing = Math.Max(-low, 0);
        int beyond = Math.Max(high - last, 0);
        return (Math.Clamp(Math.Max(low, 0) - beyond, 0, last), Math.Clamp(high - beyond + missing, 0, last));
    }

    private void UpdateStreamState()
    {
        if (_ends.Count == 0)
            return;
        (int min, int max) = GetMinAndMaxItemIndexes();
        if ((min, max) == (_currentStreamMinIndex, _currentStreamMaxIndex))
            return;

        int from = _currentStreamMinIndex;
        int to = _currentStreamMaxIndex;
        for (; from <= to && from < min; from++)
            ReturnToPool(0);
        for (; to >= from && to > max; to--)
            ReturnToPool(_contentList.Count - 1);
        if (from > to)
        {
            from = min;
            to = min - 1;
        }
        while (from > min)
            _contentList.Insert(0, PlaceItem(--from));
        while (to < max)
            _contentList.Add(PlaceItem(++to));

        DestroyPool();
        _currentStreamMinIndex = min;
        _currentStreamMaxIndex = max;
    }

    private void DestroyPool()
    {
        foreach (UiRect item in _pool)
            if (item != null)
                Destroy(item.SceneObject);
        _pool.Clear();
    }

    private void ReturnToPool(int place)
    {
        _pool.Add(_contentList[place]);
        _contentList.RemoveAt(place);
    }

    /// <summary>Places the item with the given index in the list. Reuses a pooled object if possible.</summary>
    private UiRect PlaceItem(int index)
    {
        Parameters parameters = _itemParameters[index];
        UiRect item = TakeFromPool(parameters) ?? CreateItem(parameters);
        UiRect parent = _parentTransform != null ? _parentTransform! : Content!;
        if (item.Parent != parent)
            item.SetParent(parent, keepWorldPlace: false);
        Vector2 position = item.AnchoredPosition;
        position[(int)Axis] = GetPositionFromindex(index)[(int)Axis];
        item.AnchoredPosition = position;
        return item;
    }

    /// <summary>Returns a pooled item that was created from the same template.</summary>
    private UiRect? TakeFromPool(Parameters parameters)
    {
        UiRect? template = TemplateOf(parameters);
        for (int i = 0; i < _pool.Count; i++)
        {
            UiRect item = _pool[i];
            if (item == null || item.GetComponent<ScrollRectItem>() is not { } row || row.ItemTemplate != template)
                continue;
            _pool.RemoveAt(i);
            item.SceneObject.SetActive(true);
            row.Init(parameters);
            return item;
        }
        return null;
    }
}
