/*
 * Runs a slideshow on two image components that swap roles, one resting in the centre while the
 * other waits at the right. Waking loads a resource folder's sprites into a shuffle bag, and
 * starting launches a routine that waits, slides and swaps until it is stopped. Sprites come from
 * the bag's random draw or from an index that walks its array, and both report a finished cycle
 * through one event. After destruction the bag is null, so starting does nothing.
 */
using System.Collections;
using Zorvik.Common;

namespace Zorvik.UI;

/// <summary>Displays the images of a folder one after the other. The next image slides in from the right.</summary>
public sealed class UISlideshow : Component
{
    private const string ResourcesFolder = "/Resources/";

    /// <summary>A path that contains "/Resources/", for example "Assets/Resources/Loading/".</summary>
    [Authored]
    internal string _pictureFolder = "";

    // In seconds.
    [Authored]
    internal float _pictureShowDuration = 3f;

    [Authored]
    internal float _slideDuration = 1f;

    [Authored]
    internal bool _randomOrder;

    [Authored]
    internal bool _autoStart = true;

    // The positions of the previous, the current and the next image.
    [Authored]
    internal UiRect _leftRect = null!;

    [Authored]
    internal UiRect _centerRect = null!;

    [Authored]
    internal UiRect _rightRect = null!;

    [Authored]
    internal Image _image1 = null!;

    [Authored]
    internal Image _image2 = null!;

    [Authored]
    internal Ease _slideEase = Ease.InOutQuad;

    private ShuffleBag<Sprite>? _sprites;
    /// <summary>
    /// Index of the sprite to fetch next, not of the one on display.
    /// </summary>
    private int _currentSpriteIndex;
    private int _lastSpriteIndex;
    private bool _isStarted;
    private Routine? _show;
    private Image _currentImage = null!;
    private Image _nextImage = null!;
    private Listeners<Action> _cycleFinishedEvent;

    /// <summary>Raised when all images have been displayed and the slideshow starts over.</summary>
    public event Action CycleFinishedEvent
    {
        add => _cycleFinishedEvent.Add(value);
        remove => _cycleFinishedEvent.Remove(value);
    }

    public void StartSlideShow()
    {
        // An empty array must not get past here, because GetNextSprite takes the index modulo its
        // length.
        if (_isStarted || _sprites is not { ShuffleValues.Length: > 0 })
            return;
        _currentSpriteIndex = 0;
        _lastSpriteIndex = 0;
        _isStarted = true;
        _show = StartRoutine(Show());
    }

    public void StopSlideShow()
    {
        if (!_isStarted)
            return;
        _isStarted = false;
        StopRoutine(_show);
        // The tweens run beside the routine, so stopping only the routine would let a started
        // slide go on.
        Tween.KillAll(_image1.UiRect);
        Tween.KillAll(_image2.UiRect);
    }

    /// <summary>Stops the slideshow for good and unloads its images.</summary>
    public void Destroy()
    {
        // Must come first, because the running routine reads the bag that is set to null below.
        StopSlideShow();
        if (_sprites is not { } sprites)
            return;
        foreach (Sprite sprite in sprites.ShuffleValues)
            Resources.Unload(sprite);
        sprites.CycleFinishedEvent -= OnCycleFinished;
        _sprites = null;
    }

    protected override void OnWake()
    {
        // The added slash lets a path that ends in "/Resources" match too.
        // "Assets/Resources/Loading" matches at 6, and skipping 11 more characters leaves
        // "Loading/".
        string folder = _pictureFolder.EndsWith('/') ? _pictureFolder : _pictureFolder + "/";
        int start = folder.IndexOf(ResourcesFolder, StringComparison.Ordinal);
        if (start < 0)
        {
            Logger.LogWarning(nameof(UISlideshow), "No image found in the given folder");
            return;
        }
        _sprites = new ShuffleBag<Sprite>(Resources.LoadAll<Sprite>(folder[(start + ResourcesFolder.Length)..]));
        _sprites.CycleFinishedEvent += OnCycleFinished;
    }

    protected override void OnEnable()
    {
        if (_autoStart)
            StartSlideShow();
    }

    protected override void OnDisable() => StopSlideShow();

    private IEnumerator Show()
    {
        _currentImage = _image1;
        _nextImage = _image2;
        Place();
        _currentImage.Sprite = GetNextSprite();
        while (true)
        {
            // The wait begins after the slide has ended, so with the default durations a new image
            // starts to slide in every 4 seconds or so.
            for (float time = 0f; time < _pictureShowDuration; time += Clock.FrameTime)
                yield return null;
            _nextImage.Sprite = GetNextSprite();
            _nextImage.Transform.SetAsLastSibling();
            Tween.Move(_currentImage.UiRect, _leftRect.AnchoredPosition, _slideDuration).With(_slideEase);
            // Waiting for one tween is enough, as both have the same duration. The swap then makes
            // the arrived image current, and Place moves the other from the left back to the
            // right.
            yield return Tween.Move(_nextImage.UiRect, _centerRect.AnchoredPosition, _slideDuration).With(_slideEase);
            (_currentImage, _nextImage) = (_nextImage, _currentImage);
            _currentImage.Name = "Current";
            _nextImage.Name = "Next";
            Place();
        }
    }

    private void Place()
    {
        _currentImage.UiRect.AnchoredPosition = _centerRect.AnchoredPosition;
        _nextImage.UiRect.AnchoredPosition = _rightRect.AnchoredPosition;
    }

    private Sprite GetNextSprite()
    {
        if (_randomOrder)
            return _sprites!.GetNext();
        // With three sprites the indices returned are 0, 1, 2, 0. The fourth call finds 0 here
        // with a last index of 2 and raises the event, while the first call after a start finds 0
        // and 0.
        if (_currentSpriteIndex == 0 && _lastSpriteIndex != 0)
            _cycleFinishedEvent.Alive?.Invoke();
        _lastSpriteIndex = _currentSpriteIndex;
        _currentSpriteIndex = (_currentSpriteIndex + 1) % _sprites!.ShuffleValues.Length;
        return _sprites.ShuffleValues[_lastSpriteIndex];
    }

    private void OnCycleFinished(int cycles) => _cycleFinishedEvent.Alive?.Invoke();
}
