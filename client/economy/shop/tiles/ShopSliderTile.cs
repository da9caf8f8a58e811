using System.Collections;

namespace Zorvik.Kivo.Shop.UI.Tile;

/// <summary>Shows several slides in turn. A row of dots marks the current slide. Pressing the row shows the next slide.</summary>
public abstract class ShopSliderTile : IShopTile
{
    protected const int NUMBER_OF_TILE_REQUIRED_TO_SLIDE = 2;

    // Seconds until the next slide, and additional seconds after the player has requested a slide.
    [Authored]
    internal float _delayBetweenSlides = 5f;

    [Authored]
    internal float _slideChangePauseTime = 5f;

    /// <summary>
    /// The average speed since the start of the movement, in units per second. It depends on the completed fraction of the movement, and must be
    /// above 0.
    /// </summary>
    [Authored]
    internal AnimationCurve _speed = AnimationCurve.Constant(2000f);

    [Authored]
    internal UiRect _containerRt = null!;

    [Authored]
    internal Transform _dotGroup = null!;

    /// <summary>The first dot.</summary>
    [Authored]
    internal Image _dotAppearance = null!;

    [Authored]
    internal Color _dotDefaultColor = Color.White;

    [Authored]
    internal Color _dotActiveColor = Color.White;

    /// <summary>Factor on the speed of a slide that the player has requested.</summary>
    [Authored]
    internal float _forcedSlideSpeedCoef = 3f;

    private readonly List<Image> _displayDots = [];
    private Routine? _routine;
    private UiRect[] _slidingContentRt = [];
    private bool _slideChangeRequested;
    private float _slotHorizontalRange;
    private float _forcedSlideChangeStartTime = float.MinValue;

    public float DelayBetweenSlides
    {
        get => _delayBetweenSlides;
        set => _delayBetweenSlides = value;
    }

    public UiRect ContainerRt => _containerRt;
    public int CurrentElementDisplayed { get; protected set; }

    /// <summary>Height that stays free below the slides.</summary>
    protected virtual float BOTTOM_RIGHT_ROUNDED_CORNER_HEIGHT => 30f;

    // Bound to the dots, and to the arrow beside them. Nothing calls CancelForcedSlideChange.
    public void OnDotGroupClicked() => RequestForcedSlideChange();

    public void RequestForcedSlideChange() => _slideChangeRequested = true;

    public void CancelForcedSlideChange() => _slideChangeRequested = false;

    public void StopSliding()
    {
        _routine?.Stop();
        _routine = null;
    }

    protected void InitialiseTileRectTransforms(IEnumerable<UiRect> rects)
    {
        StopSliding();
        _slidingContentRt = [.. rects];
        InitialiseToggles();
        if (SceneObject.ActiveInHierarchy)
            _routine = StartRoutine(Slide());
    }

    protected virtual void PreSlideAction(int index)
    {
        CurrentElementDisplayed = index;
        Open(index, isOpen: true);
    }

    /// <summary>Disables the slides that are out of view, because keys would still select them.</summary>
    protected virtual void PostSlideAction()
    {
        for (int i = 0; i < _slidingContentRt.Length; i++)
            Open(i, isOpen: i == CurrentElementDisplayed);
    }

    private void Open(int slide, bool isOpen)
    {
        SceneObject shown = _slidingContentRt[slide].SceneObject;
        CanvasGroup group = shown.GetComponent<CanvasGroup>() ?? shown.AddComponent<CanvasGroup>();
        group.Interactable = isOpen;
    }

    protected virtual void ClearContent()
    {
        StopSliding();
        ClearToggles();
        foreach (UiRect slide in _slidingContentRt)
            if (slide != null)
                Destroy(slide.SceneObject);
        _slidingContentRt = [];
    }

    protected override void OnDestroy()
    {
        ClearContent();
        base.OnDestroy();
    }

    private static void SetDotColor(Image dot, Color color) => dot.Color = color;

    /// <summary>Creates a dot for each slide, and reuses existing ones.</summary>
    private void InitialiseToggles()
    {
        if (_displayDots.Count > _slidingContentRt.Length)
            ClearToggles();
        for (int i = 0; i < _slidingContentRt.Length; i++)
        {
            if (i == _displayDots.Count)
                _displayDots.Add(i == 0 ? _dotAppearance : Clone(_dotAppearance, _dotGroup));
            _displayDots[i].SceneObject.SetActive(_slidingContentRt.Length >= NUMBER_OF_TILE_REQUIRED_TO_SLIDE);
            SetDotColor(_displayDots[i], i == 0 ? _dotActiveColor : _dotDefaultColor);
        }
    }

    private void ClearToggles()
    {
        foreach (Image dot in _displayDots.Skip(1))
            if (dot != null)
                DestroyNow(dot.SceneObject);
        _displayDots.Clear();
        if (_dotAppearance != null)
            _dotAppearance.SceneObject.SetActive(false);
    }

    private IEnumerator Slide()
    {
        while (_containerRt.Rect.Width <= 0f)
            yield return WaitEndOfFrame.Instance;
        _containerRt.SizeDelta = new Vector2(0f, -BOTTOM_RIGHT_ROUNDED_CORNER_HEIGHT);
        _containerRt.AnchoredPosition = new Vector2(0f, BOTTOM_RIGHT_ROUNDED_CORNER_HEIGHT * 0.5f);
        _slotHorizontalRange = _containerRt.Rect.Width * 0.5f;
        for (int i = 0; i < _slidingContentRt.Length; i++)
        {
            _slidingContentRt[i].Set(new Vector2(1f, 0.5f), new Vector2(1f, 0.5f), default, _containerRt.Rect.Size);
            PlaceSlide(_slidingContentRt[i], i == 0 ? 0f : 1f);
        }
        PreSlideAction(0);
        PostSlideAction();
        StopLoading();
        while (_slidingContentRt.Length >= NUMBER_OF_TILE_REQUIRED_TO_SLIDE)
        {
            while (Clock.GameTime - _forcedSlideChangeStartTime < _slideChangePauseTime && !_slideChangeRequested)
                yield return null;
            float start = Clock.GameTime;
            while (Clock.GameTime - start < _delayBetweenSlides && !_slideChangeRequested)
            {
                // Restarts the delay while the player may be about to press this slide.
                if (UINavigationUtils.IsAboutToBePressed(this))
                    start = Clock.GameTime;
                yield return null;
            }
            bool isForced = ConsumeSlideRequest();
            UiRect current = _slidingContentRt[CurrentElementDisplayed];
            SetDotColor(_displayDots[CurrentElementDisplayed], _dotDefaultColor);
            PreSlideAction((CurrentElementDisplayed + 1) % _slidingContentRt.Length);
            SetDotColor(_displayDots[CurrentElementDisplayed], _dotActiveColor);
            UiRect incoming = _slidingContentRt[CurrentElementDisplayed];
            current.SetAsLastSibling();
            incoming.SetAsLastSibling();
            float way = 2f * _slotHorizontalRange;
            float elapsed = 0f;
            float done = 0f;
            while (done < 1f)
            {
                elapsed += Clock.SmoothedFrameTime * (isForced ? _forcedSlideSpeedCoef : 1f);
                done = MathF.Min(1f, elapsed * _speed.Evaluate(done) / way);
                PlaceSlide(incoming, 1f - done);
                PlaceSlide(current, -done);
                yield return null;
                isForced |= ConsumeSlideRequest();
            }
            _slideChangeRequested = false;
            PlaceSlide(current, 1f);
            PostSlideAction();
        }
    }

    private bool ConsumeSlideRequest()
    {
        if (!_slideChangeRequested)
            return false;
        _slideChangeRequested = false;
        _forcedSlideChangeStartTime = Clock.GameTime;
        return true;
    }

    /// <summary>Places a slide: 0 is in the middle, 1 just outside on the right.</summary>
    private void PlaceSlide(UiRect slide, float away) => slide.AnchoredPosition = new Vector2((2f * away - 1f) * _slotHorizontalRange, 0f);
}
