namespace Zorvik.UI;

/// <summary>
/// A row of pages of one width that always comes to rest with a page in place. It may be dragged past its ends, reluctantly, and glides to
/// the nearest page when it is let go, or to the next one after a quick swipe. The content is tied to the view by its middle.
/// </summary>
public partial class ScrollRectSnap : ScrollView, IPointerClickHandler, IPointerEnterHandler, IPointerExitHandler, IPointerUpHandler
{
    /// <summary>The width of a page.</summary>
    [Authored] internal float _snapInterval = 200f;

    /// <summary>Units per second.</summary>
    [Authored] internal float _minSpeedForceNextSnap = 400f;
    [Authored] internal int _nbElement = 2;

    /// <summary>How far the pages can be dragged past their ends.</summary>
    [Authored] internal float _margin = 100f;
    [Authored] internal float _stopSnapMaxVelocity = 1f;

    /// <summary>How often a glide would cover the rest of its way in a second, did it not slow down.</summary>
    [Authored] internal float _velocityCoef = 8f;

    private readonly List<float> _snapMarks = [];
    private readonly List<UiRect> _itemList = [];

    /// <summary>Where the content is: 0 shows the first page, and each further one lies an interval below.</summary>
    private float _curDX, _snapTarget;

    /// <summary>Speed of the glide, 0 without one, and of the last drag.</summary>
    private float _velocity, _transSpeed;
    private float _contentLength, _scrollLength;

    /// <summary>By how much the content was longer than the view when it was put into its place.</summary>
    private float _lastExcess;
    private bool _lockTranslate, _isInit, _snapEnabled = true;
    private int _curElement;
    private Listeners<Action<int>> _snapDoneEvent, _snapNearEvent;
    private Listeners<Action<bool>> _interactEvent;
    private Listeners<Action> _reinitializedEvent;

    /// <summary>A move has ended on a page.</summary>
    public event Action<int> SnapDone { add => _snapDoneEvent.Add(value); remove => _snapDoneEvent.Remove(value); }

    /// <summary>During a move another page has become the nearest.</summary>
    public event Action<int> SnapNear { add => _snapNearEvent.Add(value); remove => _snapNearEvent.Remove(value); }

    /// <summary>The player holds the pages, or has let them go.</summary>
    public event Action<bool> Interact { add => _interactEvent.Add(value); remove => _interactEvent.Remove(value); }

    public event Action Reinitialized { add => _reinitializedEvent.Add(value); remove => _reinitializedEvent.Remove(value); }

    /// <summary>Counts once the number of pages is set again.</summary>
    public float SnapInterval { get => _snapInterval; set => _snapInterval = value; }
    public float MinSpeedForceNextSnap { get => _minSpeedForceNextSnap; set => _minSpeedForceNextSnap = value; }
    public float Margin { get => _margin; set => _margin = value; }
    public float StopSnapMaxVelocity { get => _stopSnapMaxVelocity; set => _stopSnapMaxVelocity = value; }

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

    /// <summary>From the first page to the last, if the content is as wide as all pages.</summary>
    private float ScrollRange => _contentLength - _snapInterval;
    private float Excess => _contentLength - _scrollLength;

    public void ComputeConstants()
    {
        _snapMarks.Clear();
        for (int i = 0; i < _nbElement; i++) _snapMarks.Add(-i * _snapInterval);
    }

    /// <summary>Begins with the first page. A row as long as before shows it only with the next move.</summary>
    public void Reinit()
    {
        SetPosition(0f, 0);
        Measure();
        _reinitializedEvent.Alive?.Invoke();
    }

    // Moves by code. The player can't interfere until they are over.

    public void ScrollToNext() => SetVelocity(_minSpeedForceNextSnap);
    public void ScrollToPrevious() => SetVelocity(-_minSpeedForceNextSnap);

    /// <summary>One page onwards for more than 0, back for less.</summary>
    public void SetVelocity(float velocity)
    {
        if (velocity == 0f) return;
        _velocity = _transSpeed = velocity;
        int next = GetNearestSnapMarkId() + MathF.Sign(velocity);
        if (next >= 0 && next < _snapMarks.Count) _snapTarget = _snapMarks[next];
        _lockTranslate = true;
    }

    /// <summary>Chooses a page without a move. It shows with the next one.</summary>
    public void SetElement(int element)
    {
        if (element < 0 || element >= _snapMarks.Count) return;
        ComputeConstants();
        SetPosition(_snapMarks[element], element);
    }

    /// <summary>Shows any place at once.</summary>
    /// <param name="pos">In pages, counted downwards: -1 shows the second.</param>
    public void ForceItemScrollPosition(float pos)
    {
        Initialize();
        float place = _snapInterval * pos, direction = place - _curDX;
        SetPosition(place, _curElement);
        UpdateContentPosition();
        UpdateNearElement(direction);
    }

    /// <summary>Switches glides off and on.</summary>
    public void EnableSnap(bool enable) => _snapEnabled = enable;

    // Where the view stands.

    public int GetCurrentElementIndex() => (int)MathF.Round(GetElementPosition());

    /// <summary>In pages, with what lies between.</summary>
    public float GetElementPosition() => -_curDX / _snapInterval;
    public int GetNearestSnapMarkId() => FindNearest(_curDX);

    /// <param name="localPointerPos">Counted from the first page to the right.</param>
    public int GetItemIndexAtLocalPosition(Vector2 localPointerPos) => FindNearest(-localPointerPos.X);
    public bool IsOnFirstItem() => _nbElement < 1 || GetCurrentElementIndex() == 0;
    public bool IsOnLastItem() => _nbElement < 1 || GetCurrentElementIndex() + 1 == _nbElement;
    public float GetSnapVelocity() => (_snapTarget - _curDX) * _velocityCoef;

    /// <summary>0 shows the first page and 1 the last.</summary>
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

    /// <summary>The normalised position that shows a page.</summary>
    public float GetElementScrollPosition(int element)
    {
        if (element < 0 || element >= _snapMarks.Count) return 0f;
        ComputeConstants();
        return -_snapMarks[element] / ScrollRange;
    }

    // Pages that code brings.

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
        if (Content is not { } content || content == null) Log.Error("can destroy children");
        else UITools.DestroyChildrens(content);
        _itemList.Clear();
    }

    protected override void OnFirstFrame() => Initialize();

    protected override void OnDestroy()
    {
        _itemList.Clear();
        base.OnDestroy();
    }

    /// <summary>Whoever sets the place ends all movement.</summary>
    private void SetPosition(float place, int element)
    {
        (_curDX, _snapTarget, _curElement) = (place, place, element);
        (_velocity, _transSpeed, _lockTranslate) = (0f, 0f, false);
    }

    private void Initialize()
    {
        if (_isInit) return;
        _isInit = true;
        Measure();
        ComputeConstants();
        UpdateContentPosition();
    }

    private void Measure() =>
        (_contentLength, _scrollLength) = (Content is { } content && content != null ? content.Size.X : 0f, UiRect.Size.X);

    private void UpdateContentPosition()
    {
        _lastExcess = Excess;
        if (Content is not { } content || content == null) return;
        content.LocalPosition = new Vector3(_curDX + Excess * 0.5f, 0f, content.LocalPosition.Z);
    }

    /// <summary>The first of equally near ones; -1 without any.</summary>
    private int FindNearest(float place)
    {
        int nearest = -1;
        for (int i = 0; i < _snapMarks.Count; i++)
            if (nearest < 0 || MathF.Abs(place - _snapMarks[i]) < MathF.Abs(place - _snapMarks[nearest])) nearest = i;
        return nearest;
    }
}
