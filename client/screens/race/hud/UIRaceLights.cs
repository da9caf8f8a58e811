/*
 * Shows one image of a sequence at a time, chosen by the intro's countdown, and fades out the last
 * one after the start. The game mode leads to its sequencer, and the sequencer's events lead to
 * the intro, which resets and shows the lights. From then on OnFrame reads the countdown and picks
 * the image until the fade ends and Hide stops it. The handlers are moved with the game mode, from
 * its start to its stop.
 */
using static Sequencer;

namespace Zorvik.UI.RaceHUD;

/// <summary>The start lights. One more light turns on each second until the start.</summary>
public sealed class UIRaceLights : Component
{
    private const int None = -1;

    /// <summary>One image for each second before the start, and a last image for the start itself.</summary>
    [Authored]
    internal CanvasGroup[] _imageSequence = [];

    [Authored]
    internal float _fadeDuration = 1f;

    [Authored]
    internal float _fadeDelay = 2f;

    [Authored]
    internal SoundClip? _bipSfx;

    [Authored]
    internal SoundClip? _finalBipSfx;

    private IRaceMode? _raceMode;
    private Sequencer? _sequencer;
    private IIntroSequence? _introSequence;
    private int _currentImage = None;
    /// <summary>
    /// Seconds since the countdown reached zero. Any value above 0 also marks that the start has
    /// happened.
    /// </summary>
    private float _timeSinceStart;
    private bool _isCountingDown;

    public void Show()
    {
        _isCountingDown = true;
        _timeSinceStart = 0f;
        SelectCurrentImage(0);
    }

    public void Hide()
    {
        _isCountingDown = false;
        foreach (CanvasGroup image in _imageSequence)
            image.SceneObject.SetActive(false);
    }

    /// <summary>
    /// Needed before Show. Hide keeps the current index, so Show could take image 0 for already
    /// shown and leave it off, and a faded image would stay transparent.
    /// </summary>
    public void Reset()
    {
        Hide();
        _currentImage = None;
        foreach (CanvasGroup image in _imageSequence)
            image.Alpha = 1f;
    }

    public void SelectCurrentImage(int index)
    {
        // Too high an index selects the last image. An empty array gives -1 and is ignored, so
        // _currentImage stays None.
        index = Math.Min(index, _imageSequence.Length - 1);
        if (index < 0 || index == _currentImage)
            return;
        if (_currentImage != None)
            _imageSequence[_currentImage].SceneObject.SetActive(false);
        _currentImage = index;
        _imageSequence[index].SceneObject.SetActive(true);
        // The first image appears silently. The last one has its own sound.
        if (index > 0)
            UISoundManager.TryGetInstance?.PlayUISound(index == _imageSequence.Length - 1 ? _finalBipSfx : _bipSfx);
    }

    protected override void OnFirstFrame()
    {
        Reset();
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GameModeStarted += OnGameModeStarted;
        game.GameModeStopped += OnGameModeStopped;
        // The mode may have started before this component subscribed, so its start is handled
        // here.
        if (game.CurrentGameMode is IRaceMode { CurrentState: IGameMode.State.Active } mode)
            OnGameModeStarted(mode);
    }

    /// <summary>Updates the lights. Doesn't use a routine, because a pause would end it.</summary>
    protected override void OnFrame()
    {
        if (!_isCountingDown || _introSequence is null || GameManager.TryGetInstance?.IsPaused() == true)
            return;
        float left = _introSequence.CurrentCountDownValue;
        // Once the start has happened, a countdown above zero no longer brings back the earlier
        // lights.
        if (left > 0f && _timeSinceStart == 0f)
        {
            // With five images, 3.5 seconds left give 0.5 and so image 0, 3 seconds give image 1,
            // and 0.5 seconds give image 3. Image 4 waits for zero. A longer countdown would be
            // negative and stays at image 0.
            SelectCurrentImage(Math.Max(0, (int)(_imageSequence.Length - 1 - left)));
            return;
        }
        SelectCurrentImage(_imageSequence.Length - 1);
        _timeSinceStart += Clock.FrameTime;
        // Negative during the delay, which keeps the image opaque. With a delay of 2 and a
        // duration of 1, it is half faded after 2.5 seconds and hidden after 3.
        float faded = (_timeSinceStart - _fadeDelay) / _fadeDuration;
        if (_currentImage != None)
            _imageSequence[_currentImage].Alpha = 1f - Maths.Clamp01(faded);
        if (faded >= 1f)
            Hide();
    }

    protected override void OnDestroy()
    {
        if (_sequencer != null)
            _sequencer.SequenceChanged -= OnSequenceChanged;
        _sequencer = null;
        _introSequence = null;
        _raceMode = null;
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GameModeStarted -= OnGameModeStarted;
        game.GameModeStopped -= OnGameModeStopped;
    }

    private void OnGameModeStarted(IGameMode mode)
    {
        if (mode is not IRaceMode race)
            return;
        _raceMode = race;
        _sequencer = race.Sequencer;
        if (_sequencer is null)
            return;
        // An intro that is already running has sent its start event, so the event is repeated by
        // hand. _raceMode must be set by now, because the handler reads it.
        if (_sequencer.PeekSequence is IIntroSequence intro)
            OnSequenceChanged((ISequence)intro, SequenceEventType.Started);
        _sequencer.SequenceChanged += OnSequenceChanged;
    }

    private void OnGameModeStopped(IGameMode mode)
    {
        if (mode is IRaceMode && _sequencer != null)
            _sequencer.SequenceChanged -= OnSequenceChanged;
    }

    private void OnSequenceChanged(ISequence sequence, SequenceEventType type)
    {
        if (type != SequenceEventType.Started)
            return;
        if (sequence is IIntroSequence { IsInReplay: false } intro)
        {
            _introSequence = intro;
            Reset();
            // With a rolling start the lights stay off after the reset.
            if (!_raceMode!.RollingStartEnabled)
                Show();
        }
        else if (sequence is IResetSequence)
            Reset();
    }
}
