using System.Collections;

/// <summary>Plays the music on top of a stack. When it ends, the music below resumes where it was interrupted.</summary>
public sealed partial class MusicManager : Singleton<MusicManager>
{
    // The last entry plays.
    private readonly List<MusicContainer> _musicStack = [];

    /// <summary>Seconds of a fade-out, and of the fade-in that follows.</summary>
    [Authored]
    internal float _crossfadeTime = 1f;

    [Authored]
    internal SoundGroup? _defaultMixerGroup;

    private SoundSource? _musicAudioSource;

    // The music that plays now. During a fade-out, this is still the old music.
    private MusicContainer? _playing;
    private Routine? _delayedCallbackRoutine;
    private Routine? _fadeInRoutine;
    private Routine? _fadeOutRoutine;
    private bool _isPaused;

    // When the player quits, this manager may be destroyed before the last game mode stops.
    private bool CanPlay => _musicAudioSource != null && IsActiveAndEnabled;
    private MusicContainer? Top => _musicStack.Count > 0 ? _musicStack[^1] : null;

    /// <param name="shouldCut">Whether the music starts immediately, without fading.</param>
    public void PushMusic(SoundClip? music, bool shouldLoop, SoundGroup? mixerGroup = null, bool shouldCut = false)
    {
        if (music != null)
            PushMusic([music], shouldLoop, chooseRandom: false, mixerGroup, shouldCut);
    }

    public void PushMusic(List<SoundClip> musics, bool shouldLoop, bool chooseRandom, SoundGroup? mixerGroup = null, bool shouldCut = false)
    {
        if (musics.Count == 0)
            return;
        MusicContainer? old = Top;
        MusicContainer container = CreateContainer(musics, mixerGroup, shouldLoop, chooseRandom);
        _musicStack.Add(container);
        if (shouldCut)
            PlayContainer(container, fade: false);
        else
            CrossfadeContainers(container, old);
    }

    public void PopMusic()
    {
        if (Top is not { } popped)
            return;
        _musicStack.RemoveAt(_musicStack.Count - 1);
        if (Top is { } below)
            CrossfadeContainers(below, popped);
        else
            StopContainer(fade: true);
    }

    public void ClearStack(bool fade)
    {
        if (_musicStack.Count == 0)
            return;
        _musicStack.Clear();
        StopContainer(fade);
    }

    /// <summary>Pauses the music. Music that is pushed meanwhile is paused, too.</summary>
    public void PauseMusic()
    {
        _isPaused = true;
        if (_musicAudioSource != null)
            _musicAudioSource.Pause();
    }

    public void ResumeMusic()
    {
        _isPaused = false;
        if (_musicAudioSource != null)
            _musicAudioSource.Resume();
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFirstFrame()
    {
        _musicAudioSource = GetComponent<SoundSource>();
        if (_musicAudioSource == null)
            Log.Error($"[MusicManager] {Name} needs a sound source to play music.", this);
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GameModeStarted += OnGameModeStarted;
        game.GameModeStopped += OnGameModeStopped;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameModeStarted -= OnGameModeStarted;
            game.GameModeStopped -= OnGameModeStopped;
        }
        ClearStack(fade: false);
        StopRoutines();
        _musicAudioSource = null;
    }

    private void OnGameModeStarted(IGameMode mode)
    {
        if (mode == null || mode.GameModeMusics.Count == 0)
            return;
        // Music that the mode has already pushed stays on top of the mode's default music.
        if (Top is null)
        {
            PushMusic(mode.GameModeMusics, shouldLoop: true, chooseRandom: false, mode.GetMusicAudioMixerGroup());
        }
        else
        {
            _musicStack.Insert(
                0,
                CreateContainer(mode.GameModeMusics, mode.GetMusicAudioMixerGroup(), shouldLoop: true, chooseRandom: false)
            );
        }
    }

    private void OnGameModeStopped(IGameMode mode) => ClearStack(fade: true);

    private MusicContainer CreateContainer(List<SoundClip> musics, SoundGroup? mixerGroup, bool shouldLoop, bool chooseRandom) =>
        new(musics, mixerGroup.Alive ?? _defaultMixerGroup, shouldLoop, chooseRandom);

    private void PlayContainer(MusicContainer container, bool fade)
    {
        StopRoutines();
        if (!CanPlay)
            return;
        if (fade)
            _fadeInRoutine = StartRoutine(FadeInContainer(container));
        else
            Play(container);
    }

    private void StopContainer(bool fade)
    {
        StopRoutines();
        if (fade && CanPlay)
            _fadeOutRoutine = StartRoutine(FadeOutContainer());
        else if (_musicAudioSource != null)
            StopAndReset(volume: 1f);
    }

    private void CrossfadeContainers(MusicContainer newContainer, MusicContainer? oldContainer)
    {
        StopRoutines();
        if (oldContainer is null)
            PlayContainer(newContainer, fade: true);
        else if (CanPlay)
            _fadeOutRoutine = StartRoutine(CrossfadeContainersRoutine(newContainer));
    }

    private IEnumerator CrossfadeContainersRoutine(MusicContainer newContainer)
    {
        yield return FadeOutContainer();
        yield return FadeInContainer(newContainer);
    }

    private IEnumerator FadeInContainer(MusicContainer container)
    {
        Play(container);
        return Fade(0f, 1f);
    }

    private IEnumerator FadeOutContainer()
    {
        float volume = _musicAudioSource!.Volume;
        if (_playing is not null)
            _playing.ClipStopTime = _musicAudioSource.Time;
        yield return Fade(volume, 0f);
        StopAndReset(volume);
    }

    private IEnumerator Fade(float from, float to)
    {
        float start = Clock.GameTime;
        float time = 0f;
        while (time < _crossfadeTime)
        {
            _musicAudioSource!.Volume = Maths.Lerp(from, to, time / _crossfadeTime);
            yield return null;
            time = Clock.GameTime - start;
        }
        _musicAudioSource!.Volume = to;
    }

    private void Play(MusicContainer container)
    {
        ConfigureAudioSource(container);
        _musicAudioSource!.Play();
        if (_isPaused)
            _musicAudioSource.Pause();
        _delayedCallbackRoutine = StartRoutine(DelayedCallback(container, OnAudioClipPlayEnd));
    }

    private void ConfigureAudioSource(MusicContainer container)
    {
        _playing = container;
        SoundSource source = _musicAudioSource!;
        source.Stop();
        source.Clip = container.GetAudioClip();
        // Only a single clip may loop in the source. Several clips play in turn.
        source.Loops = container.ShouldLoop && container.AudioClips.Count == 1;
        source.Time = container.ClipStopTime;
        source.Volume = 1f;
        source.Group = container.AudioMixerGroup;
    }

    private void StopAndReset(float volume)
    {
        _musicAudioSource!.Stop();
        _musicAudioSource.Volume = volume;
        _musicAudioSource.Clip = null;
        _playing = null;
    }

    private IEnumerator DelayedCallback(MusicContainer container, Action<MusicContainer> callback)
    {
        while (_isPaused || _musicAudioSource!.IsPlaying)
            yield return null;
        callback(container);
    }

    private void OnAudioClipPlayEnd(MusicContainer container)
    {
        bool isOver = !container.ShouldLoop && container.IsLastClip;
        container.NotifyEndOfPlay();
        if (isOver)
            PopMusic();
        else
            PlayContainer(container, fade: false);
    }

    private void StopRoutines()
    {
        _fadeInRoutine?.Stop();
        _fadeOutRoutine?.Stop();
        _delayedCallbackRoutine?.Stop();
        _fadeInRoutine = null;
        _fadeOutRoutine = null;
        _delayedCallbackRoutine = null;
    }
}
