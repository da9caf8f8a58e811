using Zorvik.UI.EventSystems;

/// <summary>Displays sprites in turn and fades between them. Uses the pressed sprites while the control is pressed.</summary>
public sealed class SpriteCrossFader : Component
{
    /// <summary>Displays the previous sprite during a fade.</summary>
    [Authored]
    internal Image? _imageBack;

    [Authored]
    internal Image _imageFront = null!;

    [Authored]
    internal List<Sprite> _spriteList = [];

    [Authored]
    internal List<Sprite> _spritePressedList = [];

    [Authored]
    internal bool _autoStart = true;

    [Authored]
    internal bool _keepBackOpaqueDuringFade;

    // In seconds.
    [Authored]
    internal float _waitDuration = 1f;

    [Authored]
    internal float _crossDuration = 1f;

    [Authored]
    internal Selectable? _selectable;

    /// <summary>Whether to fade the images' children, too. The images then need a canvas group.</summary>
    [Authored]
    internal bool _useCanvasGroupForAlpha;

    private readonly List<Sprite> _internSpriteList = [];
    private readonly List<Sprite> _internSpritePressedList = [];
    private bool _started;
    private bool _waitMode = true;
    private bool _selectablePressed;
    private int _currentSprite;
    private float _timer;
    private CanvasGroup? _canvasGroupBack;
    private CanvasGroup? _canvasGroupFront;

    public Image? ImageBack => _imageBack;
    public Image ImageFront => _imageFront;

    public void SetSprites(List<Sprite> sprites) => Replace(_internSpriteList, sprites);

    public void SetPressedSprites(List<Sprite> sprites) => Replace(_internSpritePressedList, sprites);

    public void StartAnimation() => _started = true;

    public void PauseAnimation() => _started = false;

    protected override void OnWake()
    {
        _internSpriteList.AddRange(_spriteList);
        _internSpritePressedList.AddRange(_spritePressedList);
        if (_imageBack != null)
            _canvasGroupBack = _imageBack.GetComponent<CanvasGroup>();
        if (_imageFront != null)
            _canvasGroupFront = _imageFront.GetComponent<CanvasGroup>();
    }

    protected override void OnFirstFrame()
    {
        if (!_autoStart)
            return;
        _started = true;
        _currentSprite = 0;
        Wait();
        if (_selectable == null)
            return;
        EventTrigger trigger = EventTriggerExtension.GetEventTrigger(SceneObject, shouldBubbleEvents: false);
        trigger.AddEventListener(EventTriggerKind.PointerDown, _ => Press(true));
        trigger.AddEventListener(EventTriggerKind.PointerUp, _ => Press(false));
    }

    protected override void OnFrame()
    {
        if (!_started || _internSpriteList.Count == 0)
            return;
        _timer -= Clock.FrameTime;
        if (_timer <= 0f)
        {
            if (!_waitMode)
            {
                Wait();
                return;
            }
            _waitMode = false;
            _currentSprite = (_currentSprite + 1) % _internSpriteList.Count;
            _timer = _crossDuration;
            if (_imageBack != null)
                _imageBack.SceneObject.SetActive(true);
            ShowSprites();
        }
        if (!_waitMode)
            Fade();
    }

    protected override void OnDestroy()
    {
        _internSpriteList.Clear();
        _internSpritePressedList.Clear();
        _canvasGroupBack = null;
        _canvasGroupFront = null;
    }

    private void Press(bool isPressed)
    {
        _selectablePressed = isPressed;
        ShowSprites();
    }

    private void Wait()
    {
        _waitMode = true;
        _timer = _waitDuration;
        if (_imageBack != null)
            _imageBack.SceneObject.SetActive(false);
        ShowSprites();
    }

    private void Fade()
    {
        if (_crossDuration <= 0f)
            return;
        float left = Math.Clamp(_timer / _crossDuration, 0f, 1f);
        SetAlpha(_imageFront, _canvasGroupFront, 1f - left);
        if (_imageBack == null)
            return;
        SetAlpha(_imageBack, _canvasGroupBack, _keepBackOpaqueDuringFade ? 1f : left);
        if (left <= 0f)
            _imageBack.SceneObject.SetActive(false);
    }

    private void SetAlpha(Image image, CanvasGroup? group, float alpha)
    {
        if (_useCanvasGroupForAlpha && group != null)
            group.Alpha = alpha;
        else
            image.SetAlpha(alpha);
    }

    private void ShowSprites()
    {
        List<Sprite> shown = _selectable != null && _selectablePressed ? _internSpritePressedList : _internSpriteList;
        _imageFront.Sprite = At(_currentSprite);
        if (_imageBack != null)
            _imageBack.Sprite = At(_currentSprite > 0 ? _currentSprite - 1 : shown.Count - 1);

        Sprite? At(int place) => place >= 0 && place < shown.Count ? shown[place] : null;
    }

    private static void Replace(List<Sprite> list, List<Sprite> sprites)
    {
        list.Clear();
        list.AddRange(sprites);
    }
}
