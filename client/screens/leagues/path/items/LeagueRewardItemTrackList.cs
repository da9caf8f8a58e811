/*
 * Lists the names of tracks and fades through their pictures in a single image. AddTrack clones an
 * element per track and requests its preview, and each element reports back through OnImageLoaded,
 * even without a picture. The first report shows that track as a still; once all tracks have
 * reported, StartAnimation lets OnFrame run the cycle. If the item is inactive by then, OnEnable
 * starts it.
 */
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The tracks that a league unlocks. Their pictures are shown one after the other.</summary>
public sealed class LeagueRewardItemTrackList : LeagueRewardItem
{
    private const float DefaultAnimationSpeed = 0.1f;

    [Authored]
    internal UiRect _trackListElementsRoot = null!;

    [Authored]
    internal LeagueRewardItemTrackElement _trackListElementsModel = null!;

    [Authored]
    internal Image _trackImage = null!;

    /// <summary>Seconds per track.</summary>
    [Authored]
    internal float _animationSpeed = 0.25f;

    /// <summary>Range of the opacity. Values above 1 keep a picture fully visible for a while.</summary>
    [Authored]
    internal Vector2 _animationMinMax = new(0f, 5f);

    [Authored]
    internal Vector2 _textAlphaMinMax = new(0.5f, 1f);

    private readonly List<LeagueRewardItemTrackElement> _trackElements = [];
    private int _currentTrackIndexDisplayed;
    /// <summary>
    /// Counts reports, not pictures, so a track whose picture is missing doesn't hold back the
    /// animation.
    /// </summary>
    private int _nbElementLoaded;
    private int _shown;
    /// <summary>
    /// Position within the current track, from -0.5 to 0.5. The track is strongest at 0 and weakest
    /// at both ends.
    /// </summary>
    private float _time;
    private bool _isRunning;

    public LeagueRewardItemTrackElement GetCurrentElement() => _trackElements[_currentTrackIndexDisplayed];

    public void AddTrack(int trackUID, string trackName)
    {
        if (_trackListElementsModel == null)
        {
            Logger.LogError(nameof(LeagueRewardItemTrackList), "The template of a track is missing");
            Logger.LogWarning(nameof(LeagueRewardItemTrackList), $"[{Name}] Track element not added, abort initialization");
            return;
        }
        LeagueRewardItemTrackElement element = EngineObject.Clone(_trackListElementsModel, _trackListElementsRoot);
        element.SceneObject.SetActive(true);
        element.Initialize(trackName);
        _trackElements.Add(element);
        // Subscribed before the request, so that a preview delivered at once is counted too.
        element.OnImageLoaded += ElementImageLoaded;
        AssetLoader?.LoadTrackPreview(trackUID, element.OnTrackPreviewLoaded);
    }

    public void ElementImageLoaded(LeagueRewardItemTrackElement trackElement)
    {
        if (this == null)
            return;
        // Unsubscribes so that an element that reports again isn't counted twice.
        trackElement.OnImageLoaded -= ElementImageLoaded;
        _nbElementLoaded++;
        if (_nbElementLoaded == 1)
        {
            _currentTrackIndexDisplayed = _trackElements.IndexOf(trackElement);
            SetImageSprite(trackElement.Sprite);
            trackElement.Text.SetAlpha(1f);
        }
        else if (SceneObject.ActiveInHierarchy)
            StartAnimation();
    }

    public void StartAnimation()
    {
        // With one track there is nothing to cycle through, and its still picture stays.
        if (_isRunning || _trackElements.Count < 2 || _nbElementLoaded < _trackElements.Count)
            return;
        _isRunning = true;
        _shown = 0;
        // Starts at the peak, so the first track is fully visible at once, and its first turn is
        // half as long as the later ones.
        _time = 0f;
        // A track may still be highlighted.
        foreach (LeagueRewardItemTrackElement element in _trackElements)
            element.Fade();
        SetImageSprite(_trackElements[0].Sprite);
    }

    public void StopAnimation() => _isRunning = false;

    public void SetImageSprite(Sprite? sprite)
    {
        _trackImage.Sprite = sprite;
        _trackImage.SetAlpha(sprite is null ? 0f : 1f);
    }

    protected override void OnEnable() => StartAnimation();

    protected override void OnDisable() => StopAnimation();

    /// <summary>Shows the tracks one after the other. Each track fades in and out.</summary>
    protected override void OnFrame()
    {
        if (!_isRunning)
            return;
        _time += Clock.FrameTime / (_animationSpeed > 0f ? _animationSpeed : DefaultAnimationSpeed);
        if (_time > 0.5f)
        {
            // Subtracting 1 instead of setting -0.5 keeps the time left over: 0.53 becomes -0.47.
            // The picture changes here because, with the default range, its opacity is near 0 at
            // this point.
            _time -= 1f;
            _trackElements[_shown].Fade();
            _shown = (_shown + 1) % _trackElements.Count;
            _trackImage.Sprite = _trackElements[_shown].Sprite;
        }
        // With the default range, the cosine term is 1 at time 0, which gives 5, and 0 at time
        // 0.5, which gives 0. At 0.35 it is about 0.21, which gives 1.03, so the clamped opacity
        // stays 1 for about 70% of a turn.
        float strength = Maths.Lerp(_animationMinMax.X, _animationMinMax.Y, (MathF.Cos(2f * MathF.PI * _time) + 1f) * 0.5f);
        float text = Maths.Lerp(_textAlphaMinMax.X, _textAlphaMinMax.Y, Maths.Clamp01(strength));
        // Avoid redrawing if the opacity hasn't changed.
        if (_trackElements[_shown].Text.Color.A != text)
            _trackElements[_shown].Text.SetAlpha(text);
        // A track without a picture keeps its turn: its name lights up while the image stays
        // transparent.
        float picture = _trackElements[_shown].Sprite is null ? 0f : Maths.Clamp01(strength);
        if (_trackImage.Color.A != picture)
            _trackImage.SetAlpha(picture);
    }
}

/// <summary>Shows the name of a track and stores the track's picture.</summary>
public sealed class LeagueRewardItemTrackElement : Component
{
    private const float FadedAlpha = 0.5f;

    [Authored]
    internal Label _text = null!;

    private Sprite? _sprite;
    private Listeners<Action<LeagueRewardItemTrackElement>> _onImageLoaded;

    /// <summary>Raised when the picture has been loaded, or when loading it has failed.</summary>
    public event Action<LeagueRewardItemTrackElement> OnImageLoaded
    {
        add => _onImageLoaded.Add(value);
        remove => _onImageLoaded.Remove(value);
    }

    public Label Text => _text;
    public Sprite? Sprite => _sprite;

    public void Initialize(string trackName)
    {
        _text.Text = trackName;
        Fade();
    }

    public void Fade() => _text.SetAlpha(FadedAlpha);

    public void OnTrackPreviewLoaded(Sprite? sprite, object? context)
    {
        if (this == null)
            return;
        _sprite = sprite;
        _onImageLoaded.Alive?.Invoke(this);
    }
}
