namespace Zorvik.UI;

/// <summary>A row of pages of equal width that always stops at a page. The content must be anchored to the centre of the view.</summary>
public partial class ScrollRectSnap : ScrollView, IPointerClickHandler, IPointerEnterHandler, IPointerExitHandler, IPointerUpHandler
{
    /// <summary>Width of a page.</summary>
    [Authored]
    internal float _snapInterval = 200f;

    /// <summary>In units per second.</summary>
    [Authored]
    internal float _minSpeedForceNextSnap = 400f;

    [Authored]
    internal int _nbElement = 2;

    /// <summary>Maximum distance by which the pages can be dragged past their ends.</summary>
    [Authored]
    internal float _margin = 100f;

    [Authored]
    internal float _stopSnapMaxVelocity = 1f;

    /// <summary>Speed of the snapping per unit of remaining distance, in 1/s.</summary>
    [Authored]
    internal float _velocityCoef = 8f;

    private readonly List<float> _snapMarks = [];
    private readonly List<UiRect> _itemList = [];

    /// <summary>Current position of the content. 0 shows the first page, <c>-_snapInterval</c> the second.</summary>
    private float _curDX;

    /// <summary>The position to which the content snaps.</summary>
    private float _snapTarget;

    /// <summary>The speed of the snapping, or 0 if the pages aren't snapping.</summary>
    private float _velocity;

    /// <summary>The speed of the last drag.</summary>
    private float _transSpeed;
    private float _contentLength;
    private float _scrollLength;

    /// <summary>Difference between the lengths of content and view when the content was last positioned.</summary>
    private float _lastExcess;
    private bool _lockTranslate;
    private bool _isInit;
    private bool _snapEnabled = true;
    private int _curElement;
    private Listeners<Action<int>> _snapDoneEvent;
    private Listeners<Action<int>> _snapNearEvent;
    private Listeners<Action<bool>> _interactEvent;
    private Listeners<Action> _reinitializedEvent;

    /// <summary>Raised when a movement has ended at a page.</summary>
    public event Action<int> SnapDone
    {
        add => _snapDoneEvent.Add(value);
        remove => _snapDoneEvent.Remove(value);
    }

    /// <summary>Raised when another page has become the nearest during a movement.</summary>
    public event Action<int> SnapNear
    {
        add => _snapNearEvent.Add(value);
        remove => _snapNearEvent.Remove(value);
    }

    /// <summary>Raised with true when the player drags or clicks the pages, and with false when the pointer is released or leaves them.</summary>
    public event Action<bool> Interact
    {
        add => _interactEvent.Add(value);
        remove => _interactEvent.Remove(value);
    }

    public event Action Reinitialized
    {
        add => _reinitializedEvent.Add(value);
        remove => _reinitializedEvent.Remove(value);
    }

    /// <summary>Width of a page. Call <see cref="ComputeConstants"/> after changing it.</summary>
    public float SnapInterval
    {
        get => _snapInterval;
        set => _snapInterval = value;
    }

    public float MinSpeedForceNextSnap
    {
        get => _minSpeedForceNextSnap;
        set => _minSpeedForceNextSnap = value;
    }

    public float Margin
    {
        get => _margin;
        set => _margin = value;
    }

    public float StopSnapMaxVelocity
    {
        get => _stopSnapMaxVelocity;
        set => _stopSnapMaxVelocity = value;
    }

    public int NbElement
    {
        get => _nbElement;
        set
        {
            _nbElement = value;
            ComputeConstants();
        }
    }

    private float Last => _snapMarks.Count > 0 ? _snapMarks[^1] : 0f;

    /// <summary>Distance from the first page to the last, if the content is as wide as all pages.</summary>
    private float ScrollRange => _contentLength - _snapInterval;
    private float Excess => _contentLength - _scrollLength;

    public void ComputeConstants()
    {
        _snapMarks.Clear();
        for (int i = 0; i < _nbElement; i++)
            _snapMarks.Add(-i * _snapInterval);
    }

    /// <summary>Resets to the first page. The change may only become visible with the next movement.</summary>
    public void Reinit()
    {
        SetPosition(0f, 0);
        Measure();
        _reinitializedEvent.Alive?.Invoke();
    }

    // Movements started by code. The player can't interrupt them.

    public void ScrollToNext() => SetVelocity(_minSpeedForceNextSnap);

    public void ScrollToPrevious() => SetVelocity(-_minSpeedForceNextSnap);

    /// <summary>Moves to the next page if the velocity is positive, or to the previous page if it is negative.</summary>
    public void SetVelocity(float velocity)
    {
        if (velocity == 0f)
            return;
        _velocity = velocity;
        _transSpeed = velocity;
        int next = GetNearestSnapMarkId() + MathF.Sign(velocity);
        if (next >= 0 && next < _snapMarks.Count)
            _snapTarget = _snapMarks[next];
        _lockTranslate = true;
    }

    /// <summary>Selects a page without moving. It becomes visible with the next movement.</summary>
    public void SetElement(int element)
    {
        if (element < 0 || element >= _snapMarks.Count)
            return;
        ComputeConstants();
        SetPosition(_snapMarks[element], element);
    }

    /// <summary>Shows a position immediately.</summary>
    /// <param name="pos">In pages, counted negatively: -1 is the second page.</param>
    public void ForceItemScrollPosition(float pos)
    {
        Initialize();
        float place = _snapInterval * pos;
        float direction = place - _curDX;
        SetPosition(place, _curElement);
        UpdateContentPosition();
        UpdateNearElement(direction);
    }

    public void EnableSnap(bool enable) => _snapEnabled = enable;

    public int GetCurrentElementIndex() => (int)MathF.Round(GetElementPosition());

    /// <summary>Returns the position in pages, including fractions.</summary>
    public float GetElementPosition() => -_curDX / _snapInterval;

    public int GetNearestSnapMarkId() => FindNearest(_curDX);

    /// <summary>Returns the page nearest to a position.</summary>
    /// <param name="localPointerPos">Only X is used. It is 0 at the first page and increases to the right.</param>
    public int GetItemIndexAtLocalPosition(Vector2 localPointerPos) => FindNearest(-localPointerPos.X);

    public bool IsOnFirstItem() => _nbElement < 1 || GetCurrentElementIndex() == 0;

    public bool IsOnLastItem() => _nbElement < 1 || GetCurrentElementIndex() + 1 == _nbElement;

    public float GetSnapVelocity() => (_snapTarget - _curDX) * _velocityCoef;

    /// <summary>Returns the scroll position, from 0 at the first page to 1 at the last.</summary>
    public float GetNormalizedPosition() => ScrollRange <= 0f ? 0f : -_curDX / ScrollRange;

    public void SetNormalizedPosition(float normalized)
    {
        if (ScrollRange <= 0f)
        {
            SetPosition(0f, 0);
            return;
        }
        SetPosition(-ScrollRange * normalized, 0);
        _curElement = GetCurrentElementIndex();
        UpdateContentPosition();
    }

    /// <summary>Returns the normalised position of a page.</summary>
    public float GetElementScrollPosition(int element)
    {
        if (element < 0 || element >= _snapMarks.Count)
            return 0f;
        ComputeConstants();
        return -_snapMarks[element] / ScrollRange;
    }

    // Pages that are added by code.

    public void AddItem(UiRect item)
    {
        float width = Content!.Size.X;
        _itemList.Add(item);
        item.SetParent(Content, keepWorldPlace: false);
        Vector3 place = item.LocalPosition;
        place.X = _snapInterval * (_itemList.Count - 0.5f) - width * 0.5f;
        item.LocalPosition = place;
    }

    public UiRect? GetItem(int index) => index >= 0 && index < _itemList.Count ? _itemList[index] : null;

    public void RemoveChildrens()
    {
        if (Content is not { } content || content == null)
            Log.Error("can destroy children");
        else
            UITools.DestroyChildrens(content);
        _itemList.Clear();
    }

    protected override void OnFirstFrame() => Initialize();

    protected override void OnDestroy()
    {
        _itemList.Clear();
        base.OnDestroy();
    }

    /// <summary>Sets the position and stops all movement.</summary>
    private void SetPosition(float place, int element)
    {
        _curDX = place;
        _snapTarget = place;
        _curElement = element;
        _velocity = 0f;
        _transSpeed = 0f;
        _lockTranslate = false;
    }

    private void Initialize()
    {
        if (_isInit)
            return;
        _isInit = true;
        Measure();
        ComputeConstants();
        UpdateContentPosition();
    }

    private void Measure()
    {
        _contentLength = Content is { } content && content != null ? content.Size.X : 0f;
        _scrollLength = UiRect.Size.X;
    }

    private void UpdateContentPosition()
    {
        _lastExcess = Excess;
        if (Content is not { } content || content == null)
            return;
        content.LocalPosition = new Vector3(_curDX + Excess * 0.5f, 0f, content.LocalPosition.Z);
    }

    /// <summary>Returns the index of the nearest page, or -1 if there are no pages.</summary>
    private int FindNearest(float place)
    {
        int nearest = -1;
        for (int i = 0; i < _snapMarks.Count; i++)
            if (nearest < 0 || MathF.Abs(place - _snapMarks[i]) < MathF.Abs(place - _snapMarks[nearest]))
                nearest = i;
        return nearest;
    }
}
