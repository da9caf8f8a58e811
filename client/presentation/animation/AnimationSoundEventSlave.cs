/// <summary>Raises an event for each sound that an animation requests. Belongs on the animator's object.</summary>
public sealed class AnimationSoundEventSlave : Component
{
    private Listeners<Action<SoundSource>> _animationSoundEventReceivedAudioSource;
    private Listeners<Action<EnhancedAudioComponent>> _animationSoundEventReceivedAudioComponent;

    public event Action<SoundSource> AnimationSoundEventReceivedAudioSource
    {
        add => _animationSoundEventReceivedAudioSource.Add(value);
        remove => _animationSoundEventReceivedAudioSource.Remove(value);
    }

    public event Action<EnhancedAudioComponent> AnimationSoundEventReceivedAudioComponent
    {
        add => _animationSoundEventReceivedAudioComponent.Add(value);
        remove => _animationSoundEventReceivedAudioComponent.Remove(value);
    }

    /// <summary>Raises the event for the sound on the given object. Called by animations.</summary>
    public void Aser(EngineObject? sound)
    {
        if (sound is not SceneObject holder || holder == null)
            Log.Error("[AnimationSoundEvent] The event needs an object with a sound source or an EnhancedAudioComponent.", this);
        else if (holder.GetComponent<SoundSource>() is { } source)
            _animationSoundEventReceivedAudioSource.Alive?.Invoke(source);
        else if (holder.GetComponent<EnhancedAudioComponent>() is { } variety)
            _animationSoundEventReceivedAudioComponent.Alive?.Invoke(variety);
    }

    /// <summary>Logs a warning. Called by older animations.</summary>
    public void OnAnimationSoundEventReceived(string actionName) =>
        Log.Warning(
            $"[Animation Sound Event ({actionName})] OnAnimationSoundEventReceived is deprecated, you should use Aser instead.",
            this
        );
}
