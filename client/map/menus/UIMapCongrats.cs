using Zorvik.UI;

/// <summary>Shown when the player has won all stars of a championship.</summary>
public sealed class UIMapCongrats : IMenu
{
    [Authored]
    internal SoundClip? _sound1;

    [Authored]
    internal SoundClip? _sound2;

    [Authored]
    internal SoundClip? _soundFireWorks;

    /// <summary>Shown when all stars of the game are won.</summary>
    [Authored]
    internal SceneObject _wholeMapText = null!;

    private Listeners<Action> _animFinishedEvent;

    public event Action AnimFinished
    {
        add => _animFinishedEvent.Add(value);
        remove => _animFinishedEvent.Remove(value);
    }

    // Called by events in the animation clip.
    public void PlaySound1() => Play(_sound1);

    public void PlaySound2() => Play(_sound2);

    public void PlaySoundFireworks() => Play(_soundFireWorks);

    public void OnAnimFinished() => _animFinishedEvent.Alive?.Invoke();

    protected override void OnDestroy()
    {
        _animFinishedEvent = default;
        base.OnDestroy();
    }

    private static void Play(SoundClip? clip)
    {
        if (clip != null)
            UISoundManager.TryGetInstance?.PlayUISound(clip);
    }
}
