using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>The animated objects beside the road of one track. They restart with the race and stop while it is paused.</summary>
public sealed class DecorAnimations(IDeformedTrack track)
{
    /// <summary>The tag for the parents of animated objects. Objects with this tag are kept when their block is unloaded.</summary>
    public const string HolderTag = "Moving";

    private const string On = "On";
    private const string Off = "Off";

    // The signs of the roundabouts at both ends of the track.
    private readonly List<Animator> _firstRoundAboutSignAnimators = [];
    private readonly List<Animator> _lastRoundAboutSignAnimators = [];

    private readonly HashSet<int> _installedBlocks = [];
    private readonly List<SceneObject> _holders = [];
    private readonly List<Animator> _animatorsCache = [];
    private readonly Dictionary<ClipPlayer, float[]> _animationDataCache = new(ReferenceEqualityComparer.Instance);
    private readonly List<ParticleSystem> _particleSystemsCache = [];
    private readonly PropertyBlock _materialPropertiesCache = new();
    private bool _enableFirstRoundAboutSignAnimations = true;
    private bool _enableLastRoundAboutSignAnimations = true;

    public List<TrackAnimationTrigger> Triggers { get; } = [];

    /// <summary>Whether a race is in progress. Signs blink only during a race.</summary>
    public bool IsRaceRunning { get; set; }

    public bool EnableFirstRoundAboutSignAnimations
    {
        get => _enableFirstRoundAboutSignAnimations;
        set
        {
            _enableFirstRoundAboutSignAnimations = value;
            EnableAnimators(_firstRoundAboutSignAnimators, value);
        }
    }

    public bool EnableLastRoundAboutSignAnimations
    {
        get => _enableLastRoundAboutSignAnimations;
        set
        {
            _enableLastRoundAboutSignAnimations = value;
            EnableAnimators(_lastRoundAboutSignAnimators, value);
        }
    }

    /// <summary>Marks a block as installed, so that its animated objects aren't added again.</summary>
    public void Install(int blockIndex) => _installedBlocks.Add(blockIndex);

    /// <summary>Adds an animated object beside a block. Returns null if the block is already installed.</summary>
    /// <param name="position">Relative to the block.</param>
    public SceneObject? AddAnimation(BlockData model, IDeformedBlock block, Vector3 position, Quaternion rotation, Vector3 scale)
    {
        if (_installedBlocks.Contains(block.Index) || TrackTools.GetCompiledObject(model.SceneObject) is not { } template)
            return null;
        var holder = new SceneObject(model.Name) { Tag = HolderTag };
        _holders.Add(holder);
        SceneObject made = EngineObject.Clone(template, holder.Transform);
        holder.Transform.SetLocalMatrix(Matrix4x4.Compose(position + block.Transform!.Position, rotation, scale));
        holder.Transform.SetParent(template.IsStatic ? block.RootMesh!.Transform : track.SceneObject!.Transform, keepWorldPlace: true);
        made.IsStatic = template.IsStatic;
        if (track.StreamingEnabled && block.LightmapData.Lightmap is { } lightmap)
            ApplyLightmap(holder, lightmap);
        if (FindSigns(model.SceneObject!, block) is not { } signs)
            return made;
        bool isOn = ReferenceEquals(signs, _firstRoundAboutSignAnimators)
            ? _enableFirstRoundAboutSignAnimations
            : _enableLastRoundAboutSignAnimations;
        foreach (Animator animator in holder.GetComponentsInChildren<Animator>(includeInactive: true))
        {
            signs.Add(animator);
            animator.Enabled = isOn;
        }
        return made;
    }

    /// <summary>Called when the track is rebuilt. Removes all objects that were added.</summary>
    public void Clear()
    {
        foreach (SceneObject holder in _holders)
            EngineObject.DestroyNow(holder);
        _holders.Clear();
        _installedBlocks.Clear();
        _firstRoundAboutSignAnimators.Clear();
        _lastRoundAboutSignAnimators.Clear();
    }

    /// <summary>Resets everything to the start of the race.</summary>
    public void Restart()
    {
        foreach (TrackAnimationTrigger trigger in Triggers)
            trigger.Restart();
        foreach (ClipPlayer animation in track.SceneObject!.GetComponentsInChildren<ClipPlayer>(includeInactive: true))
            animation.Rewind();
        foreach (ParticleSystem particles in Scenes.FindComponents<ParticleSystem>())
            particles.Stop(clear: true);
    }

    /// <summary>Pauses all animations and particle systems that are playing. <see cref="Resume"/> continues only these.</summary>
    public void Pause()
    {
        SceneObject root = track.SceneObject!.Transform.Root.SceneObject;
        foreach (Animator animator in root.GetComponentsInChildren<Animator>())
        {
            if (!animator.Enabled)
                continue;
            _animatorsCache.Add(animator);
            animator.Enabled = false;
        }
        foreach (ClipPlayer animation in root.GetComponentsInChildren<ClipPlayer>())
        {
            if (!animation.Enabled)
                continue;
            _animationDataCache[animation] = [.. animation.States.Select(static state => state.Speed)];
            foreach (ClipState state in animation.States)
                state.Speed = 0f;
        }
        foreach (ParticleSystem particles in Scenes.FindComponents<ParticleSystem>())
        {
            if (!particles.IsPlaying)
                continue;
            _particleSystemsCache.Add(particles);
            particles.Pause();
        }
    }

    public void Resume()
    {
        foreach (Animator animator in _animatorsCache)
            animator.Enabled = true;
        foreach ((ClipPlayer animation, float[] speeds) in _animationDataCache)
        {
            for (int i = 0; i < Math.Min(speeds.Length, animation.States.Count); i++)
                animation.States[i].Speed = speeds[i];
        }
        foreach (ParticleSystem particles in _particleSystemsCache)
            if (particles is { IsPaused: true })
                particles.Play();
        _animatorsCache.Clear();
        _animationDataCache.Clear();
        _particleSystemsCache.Clear();
    }

    /// <summary>Enables or disables animations. They run only during a race.</summary>
    /// <param name="rewindIfDisabled">Whether disabled animations return to their start.</param>
    public void EnableAnimations(IEnumerable<ClipPlayer> animations, bool enable, bool rewindIfDisabled)
    {
        foreach (ClipPlayer animation in animations)
        {
            animation.Enabled = true;
            if (enable && IsRaceRunning)
                continue;
            if (rewindIfDisabled)
                animation._Rewind();
            animation.Enabled = false;
        }
    }

    /// <summary>Applies the baked lightmap of the block to the static parts.</summary>
    private void ApplyLightmap(SceneObject holder, Texture lightmap)
    {
        foreach (Renderer renderer in holder.GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            if (!renderer.SceneObject.IsStatic)
                continue;
            renderer.GetPropertyBlock(_materialPropertiesCache);
            _materialPropertiesCache.SetTexture(RuntimeLightmapping.LightmapPropertyId, lightmap);
            renderer.SetPropertyBlock(_materialPropertiesCache);
        }
    }

    private void EnableAnimators(List<Animator> animators, bool enable)
    {
        bool isOn = enable && IsRaceRunning;
        foreach (Animator animator in animators)
        {
            animator.SetTrigger(isOn ? On : Off);
            // On older tracks, a trigger may also start the signs when the player approaches. Prevent this for disabled signs.
            if (!isOn && track is OlderTrack.Track)
                animator.GetComponentInParent<TrackAnimationTrigger>(includeInactive: true)?.Deactivate();
        }
    }

    private List<Animator>? FindSigns(SceneObject model, IDeformedBlock block)
    {
        RoadSignage? signs = (track.SubEnvironment ?? track.Environment)?.RoadSignage;
        if (signs is null || (model != signs.RoundAboutLeftModel && model != signs.RoundAboutRightModel))
            return null;
        return block.Index == 1 ? _firstRoundAboutSignAnimators
            : block.Index == track.BlockCount - 2 ? _lastRoundAboutSignAnimators
            : null;
    }
}
