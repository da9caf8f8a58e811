/*
 * Animates the pictures of one thumbnail, driven by one call of Defile per frame. Until a fade is
 * set, it waits for the display time, then shifts the current and the next picture to the left
 * until the next one fills the frame, and starts over, wrapping round at the end. SetFadeOutTime
 * switches it for good to fading: an optional fade-in, the wait, the fade-out and then OnFadeOut,
 * on which the panel turns its page. The list of pictures starts with the original and grows by
 * copies.
 */
namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Pictures that slide through a frame one after the other. If a fade is set, the frame fades instead.</summary>
public sealed class LeagueInfosThumbnail : Component
{
    private static readonly Vector2 _topLeft = new(0f, 1f);

    /// <summary>An image or raw image. The other pictures are copies of it.</summary>
    [Authored]
    internal Graphic _picture = null!;

    [Authored]
    internal Label?[] _displayLabels = [];

    [Authored]
    internal CanvasGroup? _canvasGroup;

    // Seconds for which a picture is shown before it slides or fades out. If it fades out, `_displayTime` counts down, and `_maxDisplayTime` is its
    // start value.
    [Authored]
    internal float _displayTime = 1f;

    [Authored]
    internal float _maxDisplayTime = 1f;

    /// <summary>Movement per frame in canvas units.</summary>
    [Authored]
    internal float _speedDefile = 5f;

    /// <summary>Maximum number of pictures. Below 1 there is no limit.</summary>
    [Authored]
    internal int _maxPictureNb = -1;

    private readonly List<Graphic> _pictureList = [];
    private int _defilingPicture;
    private bool _defiling;
    private bool _fade;
    private bool _fadeIn;
    private bool _fadeOut;
    private float _currentTime;
    private float _fadeInTime;
    private float _fadeOutTime;
    private float _cumulFadeInTime;
    private float _cumulFadeOutTime;
    private Listeners<Action> _onFadeOut;
    private Listeners<Action<int>> _thumbChangedTrigger;

    public event Action OnFadeOut
    {
        add => _onFadeOut.Add(value);
        remove => _onFadeOut.Remove(value);
    }

    /// <summary>Raised with the index of the new picture.</summary>
    public event Action<int> ThumbChangedTrigger
    {
        add => _thumbChangedTrigger.Add(value);
        remove => _thumbChangedTrigger.Remove(value);
    }

    public void SetImage(Sprite? sprite)
    {
        MakeList();
        // Writes to the last picture, which is the one AddGraphic has just provided. Null, or a
        // picture of the other type, changes nothing.
        if (sprite is not null && _pictureList[^1] is Image image)
            image.Sprite = sprite;
    }

    public void SetImage(Texture? texture)
    {
        MakeList();
        if (texture != null && _pictureList[^1] is RawImage image)
            image.Texture = texture;
    }

    public void AddImage(Sprite? sprite)
    {
        AddGraphic();
        SetImage(sprite);
    }

    public void AddImage(Texture? texture)
    {
        AddGraphic();
        SetImage(texture);
    }

    /// <summary>Adds a copy of the picture. Does nothing the first time, because the original picture is still free.</summary>
    public void AddGraphic()
    {
        if (MakeList())
            return;
        Graphic added = Clone(_picture, _picture.Transform.Parent);
        // Each copy goes to the start of the sibling order, so later pictures stand before earlier
        // ones. ResetDefile restores this order.
        added.Transform.SiblingIndex = 0;
        _pictureList[_defilingPicture].UiRect.Pivot = _topLeft;
        MoveOutOfView(added);
        _pictureList.Add(added);
    }

    /// <summary>
    /// With a limit of 2 this is true for one picture and false for two. AddImage doesn't check the
    /// limit itself, so callers have to ask here first.
    /// </summary>
    public bool CanAddImage() => _pictureList.Count == 0 || _maxPictureNb <= 0 || _pictureList.Count < _maxPictureNb;

    public void SetSubText(string text, int index)
    {
        if (_displayLabels.ElementAtOrDefault(index) is { } label && label != null)
            label.Text = text;
    }

    public void SetDisplayTime(float time) => _displayTime = time;

    public void ResetDisplayTime() => _displayTime = _maxDisplayTime;

    /// <summary>Lets the thumbnail fade out after its display time.</summary>
    public void SetFadeOutTime(float fadeOutTime)
    {
        _fadeOutTime = fadeOutTime;
        _cumulFadeOutTime = fadeOutTime;
        _fadeOut = true;
        _fade = true;
    }

    public void FadeIn(float time)
    {
        // Runs only if SetFadeOutTime has been called as well, since Defile doesn't reach Fade
        // without it.
        _fadeIn = true;
        _fadeInTime = time;
        _cumulFadeInTime = 0f;
        SetAlpha(0f);
    }

    /// <summary>Advances the animation by one frame.</summary>
    /// <param name="width">Width of the panel, used for pictures without a width.</param>
    public void Defile(float deltaTime, float width)
    {
        if (_fade)
        {
            Fade(deltaTime);
            return;
        }
        _defiling = true;
        // Keeps falling below 0 during a slide, so Slide runs in each frame until it sets the time
        // anew.
        _currentTime -= deltaTime;
        if (_pictureList.Count < 2)
            return;
        if (_currentTime > 0f)
            Arrange();
        else
            Slide(width);
    }

    /// <summary>Returns to the first picture.</summary>
    public void ResetDefile()
    {
        if (!_defiling)
            return;
        if (_pictureList.Count > 1)
        {
            if (_defilingPicture != 0)
                _thumbChangedTrigger.Alive?.Invoke(0);
            _defilingPicture = 0;
            _currentTime = _displayTime;
            // Moving A, B and C to index 0 in turn leaves C, B, A, so the first picture comes last
            // among them.
            foreach (Graphic picture in _pictureList)
                picture.Transform.SiblingIndex = 0;
            Arrange();
        }
        _defiling = false;
    }

    /// <summary>
    /// Without this the first Defile would find the time used up and slide at once.
    /// </summary>
    protected override void OnFirstFrame() => _currentTime = _displayTime;

    protected override void OnDestroy()
    {
        _pictureList.Clear();
        _onFadeOut = default;
        _thumbChangedTrigger = default;
    }

    private static void MoveOutOfView(Graphic picture)
    {
        picture.UiRect.Pivot = _topLeft;
        // With the pivot at the left edge, an offset of its own width, such as 300 for a width of
        // 300, puts the picture just right of the frame.
        picture.UiRect.AnchoredPosition = new Vector2(picture.UiRect.Size.X, 0f);
    }

    private bool MakeList()
    {
        if (_pictureList.Count > 0)
            return false;
        _pictureList.Add(_picture);
        // True only for the call that creates the list, which tells AddGraphic that the original
        // is unused.
        return true;
    }

    private void Arrange()
    {
        for (int i = 0; i < _pictureList.Count; i++)
        {
            MoveOutOfView(_pictureList[i]);
            if (i == _defilingPicture)
                _pictureList[i].UiRect.AnchoredPosition = Vector2.Zero;
        }
    }

    private void Slide(float width)
    {
        int next = (_defilingPicture + 1) % _pictureList.Count;
        UiRect leaving = _pictureList[_defilingPicture].UiRect;
        UiRect coming = _pictureList[next].UiRect;
        leaving.AnchoredPosition -= new Vector2(_speedDefile, 0f);
        coming.AnchoredPosition -= new Vector2(_speedDefile, 0f);
        // With a width of 300 and a speed of 5, the 60th frame reaches -300 and ends the slide.
        // The step doesn't depend on the frame time.
        if (-leaving.AnchoredPosition.X < (leaving.Size.X > 0f ? leaving.Size.X : width))
            return;
        leaving.SiblingIndex = 0;
        MoveOutOfView(_pictureList[_defilingPicture]);
        _defilingPicture = next;
        _currentTime = _displayTime;
        _thumbChangedTrigger.Alive?.Invoke(next);
    }

    private void Fade(float deltaTime)
    {
        if (_fadeIn)
        {
            _cumulFadeInTime += deltaTime;
            // For a fade of 0.5 s, 0.125 s passed give an alpha of 0.25. A fade of 0 s gives 1 at
            // once and avoids the division.
            SetAlpha(_fadeInTime > 0f ? Maths.Clamp01(_cumulFadeInTime / _fadeInTime) : 1f);
            _fadeIn = _cumulFadeInTime < _fadeInTime;
        }
        else if (_fadeOut)
        {
            if (_displayTime > 0f)
            {
                _displayTime -= deltaTime;
                return;
            }
            _cumulFadeOutTime -= deltaTime;
            SetAlpha(_fadeOutTime > 0f ? Maths.Clamp01(_cumulFadeOutTime / _fadeOutTime) : 0f);
            if (_cumulFadeOutTime > 0f)
                return;
            // Cleared before the event, so a new fade set by a listener isn't undone, and the
            // event comes once per fade-out.
            _fadeOut = false;
            _onFadeOut.Alive?.Invoke();
        }
    }

    private void SetAlpha(float alpha)
    {
        // Without a canvas group nothing fades visibly, but the times still run and OnFadeOut is
        // still raised.
        if (_canvasGroup != null)
            _canvasGroup.Alpha = alpha;
    }
}
