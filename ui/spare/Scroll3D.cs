/// <summary>A row of pages that can be dragged. After a drag, the row moves until a gap between two pages is centred.</summary>
public sealed class Scroll3D : UiBehaviour, IDragHandler, IPointerClickHandler, IPointerEnterHandler, IPointerExitHandler
{
    /// <summary>Maximum distance by which the row can be dragged past its ends.</summary>
    [Authored]
    internal float _margin = 50f;

    /// <summary>In units per second.</summary>
    [Authored]
    internal float _minSpeedForceNextPage = 200f;

    /// <summary>
    /// Distance from the centre at which a page reaches its full turn. Nearer pages turn in
    /// proportion: with 460 and a final angle of 20, a page 230 away is turned by 10 degrees.
    /// Farther pages keep the angle and move along Z instead.
    /// </summary>
    [Authored]
    internal float _turnDist = 460f;

    /// <summary>
    /// In degrees. Its tangent is also the slope by which pages beyond _turnDist move along Z.
    /// Pages derive both factors in their constructor, so a value set after the first frame does
    /// not reach them.
    /// </summary>
    [Authored]
    internal float _finalAngleY = 20f;

    [Authored]
    internal float _angleX;

    [Authored]
    internal float _startZ;

    // Pages move more slowly between the two distances from the centre.
    [Authored]
    internal float _distBeginSlow = 500f;

    [Authored]
    internal float _distEndSlow = 550f;

    [Authored]
    internal float _slowCoef = 0.4f;

    /// <summary>
    /// Multiplies the depth shift of the outer pages, so its sign chooses the direction along Z.
    /// </summary>
    [Authored]
    internal int _zDir = -1;

    [Authored]
    internal float _centerX;

    [Authored]
    internal float _touchCoef = 1f;

    /// <summary>Strength of the snapping.</summary>
    [Authored]
    internal float _velocityCoef = 8f;

    private readonly List<Scroll3DItem> _pages = [];
    /// <summary>
    /// Row offsets at which a gap is centred, one for each pair of neighbouring pages.
    /// </summary>
    private readonly List<float> _snapMarks = [];
    private float _curDX;
    /// <summary>
    /// The drag range without the margin, taken from the first and last marks. With fewer than two
    /// marks, both limits are _centerX.
    /// </summary>
    private float _xMin;
    private float _xMax;
    /// <summary>
    /// Speed of the latest drag step in units per second. Snap uses it to recognise a swipe.
    /// </summary>
    private float _transSpeed;
    /// <summary>
    /// Also serves as the flag for a running snap: OnFrame moves the row only while this is not
    /// zero.
    /// </summary>
    private float _velocity;
    private float _snapTarget;

    public float Margin
    {
        get => _margin;
        set => _margin = value;
    }

    public float MinSpeedForceNextPage
    {
        get => _minSpeedForceNextPage;
        set => _minSpeedForceNextPage = value;
    }

    public float TurnDist
    {
        get => _turnDist;
        set => _turnDist = value;
    }

    public float FinalAngleY
    {
        get => _finalAngleY;
        set => _finalAngleY = value;
    }

    public float AngleX
    {
        get => _angleX;
        set => _angleX = value;
    }

    public float StartZ
    {
        get => _startZ;
        set => _startZ = value;
    }

    public float DistBeginSlow
    {
        get => _distBeginSlow;
        set => _distBeginSlow = value;
    }

    public float DistEndSlow
    {
        get => _distEndSlow;
        set => _distEndSlow = value;
    }

    public float SlowCoef
    {
        get => _slowCoef;
        set => _slowCoef = value;
    }

    public int ZDir
    {
        get => _zDir;
        set => _zDir = value;
    }

    internal float Offset => _curDX;

    public void OnDrag(PointerEventData data)
    {
        // Stops a running snap, which would otherwise pull the row away from the pointer.
        _velocity = 0f;
        float before = _curDX;
        float resistance = 1f;
        // Inside the range the resistance factor is 1, and past an end it falls towards 0. With a
        // margin of 50 and the row 25 past the end, a drag of 10 units moves it by 5. A zero
        // margin skips the division, and the clamp below stops the row at the end.
        if (_margin != 0f)
            resistance = Maths.Clamp01(1f - MathF.Max(_curDX - _xMax, _xMin - _curDX) / _margin);
        _curDX = Maths.Clamp(_curDX + resistance * data.Delta.X * _touchCoef, _xMin - _margin, _xMax + _margin);
        if (Clock.FrameTime > 0f)
            _transSpeed = (_curDX - before) / Clock.FrameTime;
    }

    public void OnPointerClick(PointerEventData data) => Snap();

    public void OnPointerEnter(PointerEventData data) => Snap();

    public void OnPointerExit(PointerEventData data) => Snap();

    /// <summary>
    /// Compresses the zone between the two slow distances and shifts everything beyond it inwards,
    /// so that positions stay continuous. With the default values and a centre of 0, 500 stays 500,
    /// 550 becomes 520 and 600 becomes 570.
    /// </summary>
    internal float SlowAtEdges(float x)
    {
        float away = MathF.Abs(x - _centerX);
        float side = x < _centerX ? -1f : 1f;
        if (away <= _distBeginSlow)
            return x;
        float zone = _distEndSlow - _distBeginSlow;
        float slowed = away > _distEndSlow ? away - zone + zone * _slowCoef : _distBeginSlow + (away - _distBeginSlow) * _slowCoef;
        return _centerX + side * slowed;
    }

    protected override void OnFirstFrame()
    {
        for (int i = 0; i < Transform.ChildCount; i++)
            if (Transform.GetChild(i) is UiRect { SceneObject.ActiveSelf: true } page)
                _pages.Add(new Scroll3DItem(this, page, _centerX));
        // Runs from the last pair to the first, so that pages laid out from left to right give
        // ascending marks, as the limits below need. Pages at -400, 0 and 400 give -200 and then
        // 200.
        for (int i = _pages.Count - 2; i >= 0; i--)
        {
            float mark = -(_pages[i + 1].Page.LocalPosition.X + _pages[i].Page.LocalPosition.X) / 2f;
            _snapMarks.Add(mark - (SlowAtEdges(mark) - mark));
        }
        (_xMin, _xMax) = _snapMarks.Count > 1 ? (_snapMarks[0], _snapMarks[^1]) : (_centerX, _centerX);
        if (_snapMarks.Count > 0)
            _curDX = FindMark(0f, speed: 0f);
    }

    protected override void OnFrame()
    {
        if (_velocity != 0f)
        {
            // The speed is proportional to the remaining distance, so the row slows down as it
            // approaches. The check below catches a long frame that would carry it past the
            // target.
            _velocity = (_snapTarget - _curDX) * _velocityCoef;
            _curDX += _velocity * Clock.FrameTime;
            bool isPastTarget = _velocity > 0f ? _curDX > _snapTarget : _curDX < _snapTarget;
            if (isPastTarget)
                _curDX = _snapTarget;
        }
        foreach (Scroll3DItem page in _pages)
            page.Place(_curDX);
    }

    private void Snap()
    {
        if (_snapMarks.Count == 0)
            return;
        _snapTarget = FindMark(_curDX, _transSpeed);
        _velocity = (_snapTarget - _curDX) * _velocityCoef;
    }

    /// <summary>Returns the nearest mark. After a quick swipe, prefers marks in that direction.</summary>
    private float FindMark(float from, float speed)
    {
        // With marks at -200 and 200 and the row at 50, a slow release picks 200. A swipe at -300
        // units per second skips 200, because it lies behind the movement, and picks -200. If all
        // marks are behind, the nearest one is used.
        bool isForced = MathF.Abs(speed) > _minSpeedForceNextPage;
        float best = float.NaN;
        float nearest = _snapMarks[0];
        foreach (float mark in _snapMarks)
        {
            if (MathF.Abs(mark - from) < MathF.Abs(nearest - from))
                nearest = mark;
            bool isBehind = speed > 0f ? mark <= from : mark >= from;
            if (isForced && isBehind)
                continue;
            if (float.IsNaN(best) || MathF.Abs(mark - from) < MathF.Abs(best - from))
                best = mark;
        }
        return float.IsNaN(best) ? nearest : best;
    }
}
