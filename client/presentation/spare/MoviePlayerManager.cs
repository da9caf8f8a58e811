/// <summary>Plays videos. The game doesn't contain any videos, so <see cref="PlayVideo"/> only raises <see cref="VideoEndEvent"/>.</summary>
public sealed class MoviePlayerManager : Singleton<MoviePlayerManager>
{
    [Authored]
    internal MoviePlayer? _playerTemplate;

    [Authored]
    internal bool _debugMode;

    private MoviePlayer? _player;
    private Listeners<Action> _videoStartEvent;
    private Listeners<Action<bool>> _videoEndEvent;

    public event Action VideoStartEvent
    {
        add => _videoStartEvent.Add(value);
        remove => _videoStartEvent.Remove(value);
    }

    /// <summary>Raised when a video has ended. The parameter (whether the player skipped the video) is always false.</summary>
    public event Action<bool> VideoEndEvent
    {
        add => _videoEndEvent.Add(value);
        remove => _videoEndEvent.Remove(value);
    }

    public bool DebugMode => _debugMode;

    public void PlayVideo(string? videoPath, bool allowSkip) => _videoEndEvent.Alive?.Invoke(false);

    public void InstantiatePlayer()
    {
        if (_player != null || _playerTemplate == null)
            return;
        _player = Clone(_playerTemplate, Transform);
        _player.Initialize(() => _videoStartEvent.Alive?.Invoke(), skipped => _videoEndEvent.Alive?.Invoke(skipped));
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFrame()
    {
        if (_debugMode && Keyboard.WasPressed(Key.L))
            PlayVideo(null, allowSkip: false);
    }

    protected override void OnDestroy()
    {
        if (_player != null)
            Destroy(_player.SceneObject);
        base.OnDestroy();
    }
}
