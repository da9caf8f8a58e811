using Zorvik.Rendering;

/// <summary>The league's arena on the world map, or its building site while the league is locked.</summary>
public sealed class LeagueDecor : Component
{
    /// <summary>
    /// Whether the arena begins as a building site and an animation completes it. The player sees this once, after unlocking the league.
    /// </summary>
    [Authored]
    internal bool _templateUnlocking;

    [Authored]
    internal Camera? _camera;

    [Authored]
    internal List<Animator> _animators = [];

    [Authored]
    internal List<string> _triggerNames = [];

    [Authored]
    internal SoundSource? _customAudioSource; // Stored; nothing reads it.

    [Authored]
    internal SoundClip? _musicUnlock; // Stored; nothing reads it.

    private int _currentStep;
    private Listeners<Action<string>> _animationEvent;

    public event Action<string> AnimationEvent
    {
        add => _animationEvent.Add(value);
        remove => _animationEvent.Remove(value);
    }

    public Camera? Camera => _camera;
    public List<Animator> Animators => _animators;
    public List<string> TriggerNames => _triggerNames;
    public SoundSource? CustomAudioSource => _customAudioSource;
    public SoundClip? MusicUnlock => _musicUnlock;

    public void GoToNextAnimationStep()
    {
        if (_currentStep >= _triggerNames.Count)
            return;
        string trigger = _triggerNames[_currentStep++];
        foreach (Animator animator in _animators)
            if (animator != null)
                animator.SetTrigger(trigger);
    }

    // Nothing calls this method.
    public void OnAnimationEvent(string text) => _animationEvent.Alive?.Invoke(text);

    protected override void OnFirstFrame()
    {
        string? name = _templateUnlocking
            ? QuorGraphicsQualityHelper.CurrentProfile?.MapLeagueUnlockingParticleName
            : QuorGraphicsQualityHelper.CurrentProfile?.MapLeagueUnlockedParticleName;
        ParticleSystem[] particles = SceneObject.GetComponentsInChildren<ParticleSystem>(includeInactive: true);
        if (particles.Length == 0)
            return;
        if (Array.Find(particles, system => system.Name == name) is { } shown)
            shown.SceneObject.SetActive(true);
        else
            Logger.LogError(nameof(LeagueDecor), $"no particle {name}");
    }

    protected override void OnDestroy() => _animationEvent = default;
}
