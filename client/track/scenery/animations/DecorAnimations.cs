/*
 * Clones moving decor beside the blocks of one track and collects the animators of roundabout
 * signs, so that each end can be switched as a group. Add returns null for a block already
 * reported through Install, so decor has to come first. Pause records what it stops in three
 * collections, from which Resume restores it before emptying them; the two belong in pairs, since
 * a second Pause in a row would record speeds of zero.
 */
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Things beside the road of one track that move: they begin anew with the race and stand still while it is paused.</summary>
public sealed class DecorAnimations(IDeformedTrack track)
{
    private const string On = "On", Off = "Off";

    // The signs of the roundabouts at both ends.
    private readonly List<Animator> _firstSigns = [], _lastSigns = [];
    private readonly HashSet<int> _installedBlocks = [];
    private readonly List<Animator> _stoppedAnimators = [];
    private readonly Dictionary<ClipPlayer, float[]> _speeds = new(ReferenceEqualityComparer.Instance);
    private readonly List<ParticleSystem> _pausedParticles = [];
    private readonly PropertyBlock _properties = new();
    private bool _enableFirstSigns = true, _enableLastSigns = true;

    public List<TrackAnimationTrigger> Triggers { get; } = [];

    /// <summary>Signs blink only while a race is driven.</summary>
    public bool IsDriven { get; set; }
    /// <summary>
    /// Each assignment, even of the same value, sends a trigger to the signs collected so far.
    /// IsDriven is read at that moment, so set it first.
    /// </summary>
    public bool EnableFirstSigns { get => _enableFirstSigns; set => Enable(_firstSigns, _enableFirstSigns = value); }
    public bool EnableLastSigns { get => _enableLastSigns; set => Enable(_lastSigns, _enableLastSigns = value); }

    /// <summary>The block stands.</summary>
    public void Install(int blockIndex) => _installedBlocks.Add(blockIndex);

    /// <summary>Puts something that moves beside a block. None where the block stands already.</summary>
    /// <param name="position">Relative to the block.</param>
    public SceneObject? Add(BlockData model, IDeformedBlock block, Vector3 position, Quaternion rotation, Vector3 scale)
    {
        if (_installedBlocks.Contains(block.Index) || TrackTools.GetCompiledObject(model.SceneObject) is not { } template) return null;
        var holder = new SceneObject(model.Name);
        SceneObject made = EngineObject.Clone(template, holder.Transform);
        // The holder has no parent yet, so this is its place in the world: an offset of (2, 0, 3)
        // beside a block at (100, 0, 50) gives (102, 0, 53). The block's rotation plays no part.
        holder.Transform.SetLocalMatrix(Matrix4x4.Compose(position + block.Transform!.Position, rotation, scale));
        // Comes after placing and keeps the world place. Static decor hangs on the block's root
        // mesh, the rest on the track itself.
        holder.Transform.SetParent(template.IsStatic ? block.RootMesh!.Transform : track.SceneObject!.Transform, keepWorldPlace: true);
        made.IsStatic = template.IsStatic;
        if (track.StreamingEnabled && block.LightmapData.Lightmap is { } lightmap) Shade(holder, lightmap);
        if (FindSigns(model.SceneObject!, block) is not { } signs) return made;
        bool isOn = ReferenceEquals(signs, _firstSigns) ? _enableFirstSigns : _enableLastSigns;
        foreach (Animator animator in holder.GetComponentsInChildren<Animator>(includeInactive: true))
        {
            signs.Add(animator);
            // New signs follow the flag as it stands now, whatever IsDriven says.
            animator.Enabled = isOn;
        }
        return made;
    }

    /// <summary>As at the start of the race.</summary>
    public void Restart()
    {
        foreach (TrackAnimationTrigger trigger in Triggers) trigger.Restart();
        foreach (ClipPlayer animation in track.SceneObject!.GetComponentsInChildren<ClipPlayer>(includeInactive: true)) animation.Rewind();
        foreach (ParticleSystem particles in Scenes.FindComponents<ParticleSystem>()) particles.Stop(clear: true);
    }

    /// <summary>Only what moves right now is stopped, and nothing else moves after the pause.</summary>
    public void Pause()
    {
        // The search starts at the top of the hierarchy, so it also reaches animators and clips
        // above or beside the track's own object.
        SceneObject root = track.SceneObject!.Transform.Root.SceneObject;
        foreach (Animator animator in root.GetComponentsInChildren<Animator>())
        {
            if (!animator.Enabled) continue;
            _stoppedAnimators.Add(animator);
            animator.Enabled = false;
        }
        foreach (ClipPlayer animation in root.GetComponentsInChildren<ClipPlayer>())
        {
            if (!animation.Enabled) continue;
            // Copied before the speeds are set to zero, in the order of States, by which Resume
            // puts them back.
            _speeds[animation] = [.. animation.States.Select(static state => state.Speed)];
            foreach (ClipState state in animation.States) state.Speed = 0f;
        }
        foreach (ParticleSystem particles in Scenes.FindComponents<ParticleSystem>())
        {
            if (!particles.IsPlaying) continue;
            _pausedParticles.Add(particles);
            particles.Pause();
        }
    }

    public void Resume()
    {
        foreach (Animator animator in _stoppedAnimators) animator.Enabled = true;
        // The number of states may have changed since the pause: with 3 speeds recorded and 2
        // states left, only indices 0 and 1 are written.
        foreach ((ClipPlayer animation, float[] speeds) in _speeds)
            for (int i = 0; i < Math.Min(speeds.Length, animation.States.Count); i++) animation.States[i].Speed = speeds[i];
        foreach (ParticleSystem particles in _pausedParticles)
            if (particles is { IsPaused: true }) particles.Play();
        // Without this, the next Resume would also start what a later Pause had found at rest.
        _stoppedAnimators.Clear();
        _speeds.Clear();
        _pausedParticles.Clear();
    }

    /// <summary>What stands still lies in the baked light of its block.</summary>
    private void Shade(SceneObject holder, Texture lightmap)
    {
        foreach (Renderer renderer in holder.GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            if (!renderer.SceneObject.IsStatic) continue;
            // One property block serves all renderers, so it is filled from this renderer first;
            // only the lightmap then differs when it is written back.
            renderer.GetPropertyBlock(_properties);
            _properties.SetTexture(RuntimeLightmapping.LightmapPropertyId, lightmap);
            renderer.SetPropertyBlock(_properties);
        }
    }

    private void Enable(List<Animator> animators, bool enable)
    {
        bool isOn = enable && IsDriven;
        foreach (Animator animator in animators)
        {
            animator.SetTrigger(isOn ? On : Off);
            // On older tracks, signs that were switched off don't begin when a car comes near either.
            if (!isOn && track is OlderTrack.Track) animator.GetComponentInParent<TrackAnimationTrigger>(includeInactive: true)?.Deactivate();
        }
    }

    /// <summary>
    /// Null unless the model is a roundabout sign on the second or the second to last block. With
    /// 20 blocks these are indices 1 and 18; with 3 both are index 1, and the first list wins. A
    /// sub-environment without signage does not fall back to the environment's.
    /// </summary>
    private List<Animator>? FindSigns(SceneObject model, IDeformedBlock block)
    {
        RoadSignage? signs = (track.SubEnvironment ?? track.Environment)?.RoadSignage;
        if (signs is null || (model != signs.RoundAboutLeftModel && model != signs.RoundAboutRightModel)) return null;
        return block.Index == 1 ? _firstSigns : block.Index == track.BlockCount - 2 ? _lastSigns : null;
    }
}
