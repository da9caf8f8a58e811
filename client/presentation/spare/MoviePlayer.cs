/// <summary>
/// The screen for a video. The component that plays the video must call <see cref="OnFirstFrameReady"/> and <see cref="OnVideoEnd"/>.
/// </summary>
public sealed class MoviePlayer : Component
{
    [Authored]
    internal Camera _camera = null!;

    [Authored]
    internal Canvas _canvas = null!;

    [Authored]
    internal SceneObject? _skipVideoPanel;

    [Authored]
    internal int _minTouchNeededToSkip = 2;

    [Authored]
    internal Image _rawImage = null!;

    private bool _allowSkip;
    private bool _videoSkipped;
    private int _skipTouchCount;
    private Listeners<Action> _videoStartEvent;
    private Listeners<Action<bool>> _videoEndEvent;

    /// <summary>Hides the screen, and adds the listeners for the start and the end of videos.</summary>
    /// <param name="videoEndEvent">Called when a video has ended. The parameter (whether the player skipped the video) is always false.</param>
    public void Initialize(Action videoStartEvent, Action<bool> videoEndEvent)
    {
        EnableVideoUI(false);
        _videoStartEvent.Add(videoStartEvent);
        _videoEndEvent.Add(videoEndEvent);
    }

    public void Play(string? videoPath, bool allowSkip)
    {
        _skipTouchCount = 0;
        _allowSkip = allowSkip;
        _videoSkipped = false;
        _rawImage.Color = Color.Black;
        EnableVideoUI(true);
        if (MusicManager.TryGetInstance is not { } music || !AudioSoundManager.HasInstance)
            return;
        music.PauseMusic();
        AudioSoundManager.Instance.PauseSounds();
    }

    public void EnableVideoUI(bool enabled)
    {
        _camera.SceneObject.SetActive(enabled);
        _canvas.SceneObject.SetActive(enabled);
        if (_skipVideoPanel != null)
            _skipVideoPanel.SetActive(enabled && _allowSkip);
    }

    // Bound to the button.
    public void OnSkipButtonPressed() => _skipTouchCount++;

    public void OnFirstFrameReady()
    {
        _rawImage.Color = Color.White;
        _videoStartEvent.Alive?.Invoke();
        Logger.Log(nameof(MoviePlayer), nameof(OnFirstFrameReady));
    }

    public void OnVideoEnd()
    {
        EnableVideoUI(false);
        if (MusicManager.TryGetInstance is { } music && AudioSoundManager.HasInstance)
        {
            music.ResumeMusic();
            AudioSoundManager.Instance.ResumeSounds();
        }
        _rawImage.Sprite = null;
        _videoEndEvent.Alive?.Invoke(_videoSkipped);
        Logger.Log(nameof(MoviePlayer), nameof(OnVideoEnd));
    }
}
