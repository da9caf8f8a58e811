/// <summary>Plays sounds from templates. Each object has a pool of up to five sources per template.</summary>
public sealed partial class AudioSoundManager : TrueSingleton<AudioSoundManager>
{
    /// <summary>What happens if sources of the template are already playing.</summary>
    public enum AudioBehaviour
    {
        /// <summary>The playing sources continue, and the new sound isn't played.</summary>
        DoNothing = 0,
        Replace = 1,
        Add = 2,
    }

    public const int MAX_AUDIOSOURCE_INSTANCES = 5;

    // Source pools by template name and parent ID. The sources have the name of their template, so a source can also be used to find its pool.
    private readonly Dictionary<(string Template, int Parent), List<PooledSource>> _currentAudioSources = [];
    private bool _paused;

    // These methods start a sound. They return the source that plays, or null.

    /// <summary>Plays the sound only if none of the object's sources from this template is playing.</summary>
    public SoundSource? TryPlayAudioSource(
        EnhancedAudioComponent? sound,
        SceneObject parent,
        bool useCrossfade = false,
        float crossfadeTime = 0f,
        SoundGroup? mixerGroup = null
    ) => Play(sound, parent, AudioBehaviour.DoNothing, useCrossfade, crossfadeTime, mixerGroup);

    /// <inheritdoc cref="TryPlayAudioSource(EnhancedAudioComponent?, SceneObject, bool, float, SoundGroup?)"/>
    public SoundSource? TryPlayAudioSource(
        SoundSource? template,
        SceneObject parent,
        bool useCrossfade = false,
        float crossfadeTime = 0f,
        float volumeMultiplier = 1f,
        SoundGroup? mixerGroup = null
    ) => Play(template, parent, AudioBehaviour.DoNothing, useCrossfade, crossfadeTime, volumeMultiplier, mixerGroup)?.Source;

    /// <summary>Plays the sound, and stops the object's other sources from this template.</summary>
    public SoundSource? ForcePlayAudioSource(
        EnhancedAudioComponent? sound,
        SceneObject parent,
        bool useCrossfade = false,
        float crossfadeTime = 0f,
        SoundGroup? mixerGroup = null
    ) => Play(sound, parent, AudioBehaviour.Replace, useCrossfade, crossfadeTime, mixerGroup);

    /// <inheritdoc cref="ForcePlayAudioSource(EnhancedAudioComponent?, SceneObject, bool, float, SoundGroup?)"/>
    public SoundSource? ForcePlayAudioSource(
        SoundSource? template,
        SceneObject parent,
        bool useCrossfade = false,
        float crossfadeTime = 0f,
        float volumeMultiplier = 1f,
        SoundGroup? mixerGroup = null
    ) => Play(template, parent, AudioBehaviour.Replace, useCrossfade, crossfadeTime, volumeMultiplier, mixerGroup)?.Source;

    /// <summary>Plays the sound in addition to the object's other sources from this template, up to five at once.</summary>
    public SoundSource? PlayAudioSource(
        EnhancedAudioComponent? sound,
        SceneObject parent,
        bool useCrossfade = false,
        float crossfadeTime = 0f,
        SoundGroup? mixerGroup = null
    ) => Play(sound, parent, AudioBehaviour.Add, useCrossfade, crossfadeTime, mixerGroup);

    /// <inheritdoc cref="PlayAudioSource(EnhancedAudioComponent?, SceneObject, bool, float, SoundGroup?)"/>
    public SoundSource? PlayAudioSource(
        SoundSource? template,
        SceneObject parent,
        bool useCrossfade = false,
        float crossfadeTime = 0f,
        float volumeMultiplier = 1f,
        SoundGroup? mixerGroup = null
    ) => Play(template, parent, AudioBehaviour.Add, useCrossfade, crossfadeTime, volumeMultiplier, mixerGroup)?.Source;

    /// <summary>Stops the object's sources from this template, and returns them. Returns null if the object has none.</summary>
    /// <param name="template">The template, or a source that was played from it.</param>
    /// <param name="deleteAudioSource">Whether playing sources are destroyed once they are silent.</param>
    public SoundSource[]? TryStopAudioSource(
        SoundSource? template,
        SceneObject parent,
        bool useCrossfade = false,
        float crossfadeTime = 0f,
        bool deleteAudioSource = false
    )
    {
        if (Find(template, parent) is not { } pool)
            return null;
        foreach (PooledSource pooled in pool)
            if (pooled.IsPlaying)
                pooled.Stop(useCrossfade ? crossfadeTime : 0f, deleteAudioSource);
        if (deleteAudioSource)
            _currentAudioSources.Remove(ComputeDictionnaryKey(template!, parent));
        return [.. pool.Select(static pooled => pooled.Source)];
    }

    public SoundSource[]? GetAllAudioSources(SoundSource? template, SceneObject parent) =>
        Find(template, parent)?.Select(static pooled => pooled.Source).ToArray();

    /// <summary>Mutes all sounds of this manager without pausing them.</summary>
    public void PauseSounds() => Mute(true);

    public void ResumeSounds() => Mute(false);

    /// <summary>Returns whether both sources belong to the same template. Either may be the template itself.</summary>
    public static bool HaveSameTemplate(SoundSource one, SoundSource other) => NameOf(one) == NameOf(other);

    protected override void OnNullify()
    {
        foreach (List<PooledSource> pool in _currentAudioSources.Values)
        {
            foreach (PooledSource pooled in pool)
                pooled.EndFade();
        }
        base.OnNullify();
    }

    private SoundSource? Play(
        EnhancedAudioComponent? sound,
        SceneObject parent,
        AudioBehaviour behaviour,
        bool useCrossfade,
        float crossfadeTime,
        SoundGroup? mixerGroup
    )
    {
        if (sound == null)
            return null;
        PooledSource? played = Play(sound.GetRandomAudioSource(), parent, behaviour, useCrossfade, crossfadeTime, 1f, mixerGroup);
        if (played is null)
            return null;
        if (sound.UseRandomPitch)
            played.Source.Pitch = sound.GetRandomPitch();
        if (sound.UseRandomVolume)
            played.SetVolume(sound.GetRandomVolume());
        return played.Source;
    }

    private PooledSource? Play(
        SoundSource? template,
        SceneObject parent,
        AudioBehaviour behaviour,
        bool useCrossfade,
        float crossfadeTime,
        float volumeMultiplier,
        SoundGroup? mixerGroup
    )
    {
        if (template == null || GetAdequateAudioSource(template, parent, behaviour) is not { } pooled)
            return null;
        if (mixerGroup != null)
            pooled.Source.Group = mixerGroup;
        if (_paused)
            pooled.Source.IsMuted = true;
        pooled.Play(volumeMultiplier, useCrossfade ? crossfadeTime : 0f);
        return pooled;
    }

    private PooledSource? GetAdequateAudioSource(SoundSource template, SceneObject parent, AudioBehaviour behaviour)
    {
        if (Find(template, parent) is not { } pool)
        {
            RemoveDestroyed();
            pool = [];
            _currentAudioSources[ComputeDictionnaryKey(template, parent)] = pool;
        }
        switch (behaviour)
        {
            case AudioBehaviour.DoNothing when pool.Exists(static pooled => pooled.IsPlaying):
                return null;
            case AudioBehaviour.DoNothing when pool.Count > 0:
                return pool[^1];
            case AudioBehaviour.Replace:
                foreach (PooledSource pooled in pool)
                    pooled.Stop(0f, isLast: false);
                break;
        }
        if (pool.Find(static pooled => !pooled.IsPlaying || pooled.IsFadingOut) is { } free)
            return free;
        if (pool.Count >= MAX_AUDIOSOURCE_INSTANCES)
            return null;
        pool.Add(new PooledSource(template, parent));
        return pool[^1];
    }

    private List<PooledSource>? Find(SoundSource? template, SceneObject parent)
    {
        if (template == null || !_currentAudioSources.TryGetValue(ComputeDictionnaryKey(template, parent), out List<PooledSource>? pool))
            return null;
        pool.RemoveAll(static pooled => pooled.Source == null);
        return pool;
    }

    /// <summary>Removes pools whose sources were destroyed together with their object.</summary>
    private void RemoveDestroyed()
    {
        foreach ((var key, List<PooledSource> pool) in _currentAudioSources)
            if (pool.TrueForAll(static pooled => pooled.Source == null))
                _currentAudioSources.Remove(key);
    }

    private void Mute(bool mute)
    {
        if (_paused == mute)
            return;
        _paused = mute;
        foreach (List<PooledSource> pool in _currentAudioSources.Values)
        {
            foreach (PooledSource pooled in pool)
                if (pooled.Source != null)
                    pooled.Source.IsMuted = mute;
        }
    }

    private static (string, int) ComputeDictionnaryKey(SoundSource template, SceneObject parent) => (NameOf(template), parent.InstanceId);

    private static string NameOf(SoundSource source) => source.Name.Replace("(Clone)", "");
}
