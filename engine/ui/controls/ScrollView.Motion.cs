namespace Engine;

public partial class ScrollView
{
    private const float MinSpeed = 1f;
    private const float SpeedFollowRate = 10f;

    /// <summary>Past its end, content follows the pointer only partly: by this fraction at first, then by less.</summary>
    private const float Elasticity = 0.55f;

    private Vector2 _pointerStart;
    private Vector2 _contentStart;
    private Vector2 _previousPosition;
    private Vector2 _reportedPosition;
    private Vector2 _reportedSizes;
    private Vector2 _springVelocity = Vector2.Zero;

    public virtual void OnPotentialDrag(PointerEventData data)
    {
        if (data.Button == PointerButton.Left)
            Velocity = Vector2.Zero;
    }

    public virtual void OnBeginDrag(PointerEventData data)
    {
        if (data.Button != PointerButton.Left || !IsActiveAndEnabled || _content == null)
            return;
        UiPoint.TryToLocal(Viewport, data.Position, data.PressCamera, out _pointerStart);
        _contentStart = _content.AnchoredPosition;
        IsDragging = true;
    }

    public virtual void OnDrag(PointerEventData data)
    {
        if (!IsDragging || data.Button != PointerButton.Left || !IsActiveAndEnabled || _content == null)
            return;
        if (!UiPoint.TryToLocal(Viewport, data.Position, data.PressCamera, out Vector2 pointer))
            return;
        Vector2 position = _contentStart + pointer - _pointerStart;
        Vector2 over = Overshoot(position - _content.AnchoredPosition);
        position += over;
        if (_movement == ScrollMovement.Elastic)
        {
            Vector2 view = Viewport.Size;
            position -= new Vector2(Resist(over.X, view.X), Resist(over.Y, view.Y));
        }
        SetContentPosition(position);
    }

    public virtual void OnEndDrag(PointerEventData data)
    {
        if (data.Button == PointerButton.Left)
            IsDragging = false;
    }

    public virtual void OnScroll(PointerEventData data)
    {
        if (!IsActiveAndEnabled || _content == null)
            return;
        Vector2 notches = data.ScrollDelta;
        // A wheel with one axis also scrolls horizontal views.
        if (_horizontal && !_vertical && notches.X == 0f)
            notches = new Vector2(-notches.Y, 0f);
        Vector2 position = _content.AnchoredPosition - notches * _unitsPerNotch;
        if (_movement == ScrollMovement.Clamped)
            position += Overshoot(position - _content.AnchoredPosition);
        SetContentPosition(position);
    }

    /// <summary>Moves the content by a distance, but not past its ends.</summary>
    public void ScrollBy(Vector2 way)
    {
        if (_content == null)
            return;
        StopMovement();
        SetContentPosition(_content.AnchoredPosition + way + Overshoot(way));
    }

    protected virtual void SetContentPosition(Vector2 position)
    {
        if (!_horizontal)
            position.X = _content!.AnchoredPosition.X;
        if (!_vertical)
            position.Y = _content!.AnchoredPosition.Y;
        _content!.AnchoredPosition = position;
    }

    protected virtual void UpdateBars()
    {
        (Rect view, Rect content) = Measure();
        Update(_horizontalBar, UiAxis.Horizontal);
        Update(_verticalBar, UiAxis.Vertical);

        void Update(ScrollBar? bar, UiAxis axis)
        {
            if (bar == null)
                return;
            int i = (int)axis;
            bar.Part = content.Size[i] > 0f ? view.Size[i] / content.Size[i] : 1f;
            // Hide the bar when all content fits.
            bar.SceneObject.SetActive(content.Size[i] > view.Size[i] + 0.01f);
            bar.SetWithoutNotify(GetNormalizedPosition(axis));
        }
    }

    protected override void OnEnable()
    {
        if (_horizontalBar != null)
            _horizontalBar.ValueChanged.AddListener(OnHorizontalBar);
        if (_verticalBar != null)
            _verticalBar.ValueChanged.AddListener(OnVerticalBar);
    }

    protected override void OnDisable()
    {
        if (_horizontalBar != null)
            _horizontalBar.ValueChanged.RemoveListener(OnHorizontalBar);
        if (_verticalBar != null)
            _verticalBar.ValueChanged.RemoveListener(OnVerticalBar);
        IsDragging = false;
        Velocity = Vector2.Zero;
    }

    protected override void OnLateFrame()
    {
        if (_content == null)
            return;
        float seconds = Clock.UnscaledFrameTime;
        Vector2 over = Overshoot(Vector2.Zero);
        bool isInMotion = over != Vector2.Zero || Velocity != Vector2.Zero;
        if (!IsDragging && seconds > 0f && isInMotion)
            Glide(over, seconds);
        if (IsDragging && _hasInertia && seconds > 0f)
            Velocity = Vector2.Lerp(Velocity, (_content.AnchoredPosition - _previousPosition) / seconds, seconds * SpeedFollowRate);
        _previousPosition = _content.AnchoredPosition;
        RaiseValueChanged();
    }

    private void Glide(Vector2 over, float seconds)
    {
        Vector2 position = _content!.AnchoredPosition;
        Vector2 velocity = Velocity;
        for (int i = 0; i < 2; i++)
        {
            if (_movement == ScrollMovement.Elastic && over[i] != 0f)
            {
                float speed = velocity[i];
                position[i] = Maths.SmoothDamp(
                    position[i],
                    position[i] + over[i],
                    ref speed,
                    _springSeconds,
                    float.PositiveInfinity,
                    seconds
                );
                velocity[i] = MathF.Abs(speed) < MinSpeed ? 0f : speed;
            }
            else if (_hasInertia)
            {
                velocity[i] *= MathF.Pow(_decelerationRate, seconds);
                if (MathF.Abs(velocity[i]) < MinSpeed)
                    velocity[i] = 0f;
                position[i] += velocity[i] * seconds;
            }
            else
                velocity[i] = 0f;
        }
        Velocity = velocity;
        if (_movement == ScrollMovement.Clamped)
            position += Overshoot(position - _content.AnchoredPosition);
        SetContentPosition(position);
    }

    private void RaiseValueChanged()
    {
        Vector2 position = NormalizedPosition;
        Vector2 sizes = new(_content!.Size.Y - Viewport.Size.Y, _content.Size.X - Viewport.Size.X);
        if (!sizes.Equals(_reportedSizes))
        {
            _reportedSizes = sizes;
            UpdateBars();
        }
        if ((position - _reportedPosition).SquareLength < 1e-10f)
            return;
        _reportedPosition = position;
        UpdateBars();
        _valueChanged.Invoke(position);
    }

    /// <summary>
    /// Returns how far the content would have to move back after a move by <paramref name="way"/>. Zero if the content stays within its limits.
    /// </summary>
    private Vector2 Overshoot(Vector2 way)
    {
        if (_movement == ScrollMovement.Free)
            return Vector2.Zero;
        (Rect view, Rect content) = Measure();
        Vector2 back = Vector2.Zero;
        for (int i = 0; i < 2; i++)
        {
            if (i == 0 ? !_horizontal : !_vertical)
                continue;
            float low = content.Min[i] + way[i];
            float high = content.Max[i] + way[i];
            // Content smaller than the viewport is aligned by its pivot.
            float room = view.Size[i] - content.Size[i];
            if (room > 0f)
                back[i] = view.Min[i] + room * _content!.Pivot[i] - low;
            else if (low > view.Min[i])
                back[i] = view.Min[i] - low;
            else if (high < view.Max[i])
                back[i] = view.Max[i] - high;
            if (MathF.Abs(back[i]) < 0.01f)
                back[i] = 0f;
        }
        return back;
    }

    private static float Resist(float over, float size) =>
        size <= 0f ? 0f : (1f - 1f / (MathF.Abs(over) * Elasticity / size + 1f)) * size * Maths.Sign(over);
}
