/*
 * Places moving decor beside a track's blocks and drives it from the race status, which Update
 * polls. A change of status goes through Change, which pauses, resumes or restarts the decor and
 * follows the current race mode's restart event. During play and replay, Update also moves the
 * agents to the main vehicle's position and then runs the triggers. Decor must be added before its
 * block is installed, because AddAnimation returns null afterwards.
 */
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Things beside the road that move: they begin when the player comes near, begin anew with the race, and stand still while it is paused.</summary>
public sealed class TrackAnimationManager : TrackPartComponent
{
    private const float Reach = 300f;
    private const string On = "On", Off = "Off";

    // The signs of the roundabouts at both ends.
    private readonly List<Animator> _firstRoundAboutSignAnimations = [], _lastRoundAboutSignAnimations = [];
    private readonly List<TrackAnimationTrigger> _triggers = [];
    private readonly HashSet<int> _installedBlocks = [];
    private readonly List<Animator> _stoppedAnimators = [];
    private readonly Dictionary<ClipPlayer, float[]> _animationDataCache = new(ReferenceEqualityComparer.Instance);
    private readonly List<ParticleSystem> _pausedParticles = [];
    /// <summary>
    /// Null until the first trigger is added, so a track without triggers never builds one.
    /// </summary>
    private SplineAgentManager<RoadNode, RoadArc>? _agentManager;
    /// <summary>
    /// The status that Update saw last, which may lag behind the proxy's until the next Update.
    /// </summary>
    private TrackRaceModeStatus _raceModeStatus = TrackRaceModeStatus.Stop;
    private IRaceMode? _race;
    private bool _enableFirstRoundAboutSignAnimations = true, _enableLastRoundAboutSignAnimations = true;

    public bool EnableFirstRoundAboutSignAnimations
    {
        get => _enableFirstRoundAboutSignAnimations;
        set => EnableAnimators(_firstRoundAboutSignAnimations, _enableFirstRoundAboutSignAnimations = value);
    }

    public bool EnableLastRoundAboutSignAnimations
    {
        get => _enableLastRoundAboutSignAnimations;
        set => EnableAnimators(_lastRoundAboutSignAnimations, _enableLastRoundAboutSignAnimations = value);
    }

    public override void OnCreate()
    {
        base.OnCreate();
        // Blocks of other tracks raise this event too, so the handler compares tracks. OnDestroy
        // has to unsubscribe, or the event would keep this component alive and go on calling it.
        Block.PostInstallEvent += BlockPostInstallEvent;
    }

    public override void OnDestroy()
    {
        Block.PostInstallEvent -= BlockPostInstallEvent;
        ListenTo(null);
        _agentManager = null;
        base.OnDestroy();
    }

    /// <summary>Puts something that moves beside a block. None where the block stands already.</summary>
    /// <param name="position">Relative to the block.</param>
    public SceneObject? AddAnimation(BlockData model, Block block, Vector3 position, Quaternion rotation, Vector3 scale)
    {
        if (_installedBlocks.Contains(block.Index) || TrackTools.GetCompiledObject(model.SceneObject) is not { } template) return null;
        var holder = new SceneObject(model.Name);
        SceneObject made = EngineObject.Clone(template, holder.Transform);
        // Set while the holder has no parent, so the local matrix is the world place: the block's
        // position plus the offset, without the block's rotation. The parent that follows leaves
        // that place unchanged.
        holder.Transform.SetLocalMatrix(Matrix4x4.Compose(position + block.Transform!.Position, rotation, scale));
        holder.Transform.SetParent(template.IsStatic ? block.RootMesh!.Transform : Track!.Transform, keepWorldPlace: true);
        made.IsStatic = template.IsStatic;
        if (FindSigns(model.SceneObject!, block) is not { } signs) return made;
        bool isOn = ReferenceEquals(signs, _firstRoundAboutSignAnimations) ? _enableFirstRoundAboutSignAnimations : _enableLastRoundAboutSignAnimations;
        foreach (Animator animator in holder.GetComponentsInChildren<Animator>(includeInactive: true))
        {
            signs.Add(animator);
            // A sign added after its end was switched off starts disabled; other decor has
            // returned before this loop and keeps the state of its template.
            animator.Enabled = isOn;
        }
        return made;
    }

    /// <summary>
    /// Needs the track and the trigger's agent to be set. The manager is made before the trigger
    /// enters the list, so Update can rely on it once the list has an entry.
    /// </summary>
    public void AddTrigger(TrackAnimationTrigger trigger)
    {
        _agentManager ??= new SplineAgentManager<RoadNode, RoadArc>(Track!.RoadGraph) { MaxDistance = Reach };
        _triggers.Add(trigger);
        _agentManager.AddAgent(trigger.Agent!);
    }

    /// <summary>Signs blink only while a race is driven.</summary>
    public void EnableAnimators(List<Animator> animators, bool enable)
    {
        // The pattern covers both statuses, so a false enable gives Off in either. The setters
        // call this, but a change of status does not, so signs keep their last trigger until a
        // setter runs again.
        bool isOn = enable && _raceModeStatus is TrackRaceModeStatus.Play or TrackRaceModeStatus.Rewind;
        foreach (Animator animator in animators) animator.SetTrigger(isOn ? On : Off);
    }

    public override void Update()
    {
        base.Update();
        // Until the track is deformed no status is recorded; a change made meanwhile is handled by
        // the first Update after that.
        if (Track is not { Deformer.Deformed: true }) return;
        TrackRaceModeStatus status = TrackPlugin.Proxy.RaceModeStatus;
        if (status != _raceModeStatus) Change(status);
        // Triggers rest in every other status, Rewind included, though signs may blink then.
        if (status is not (TrackRaceModeStatus.Play or TrackRaceModeStatus.Replay) || _triggers.Count == 0) return;
        if (TrackPlugin.Proxy.MainVehicle is { } car)
        {
            // The position must be set before the agents are updated, and they before the triggers
            // run. Without a main vehicle the agents stay as they were, but the triggers still
            // run.
            _agentManager!.MainAgentPosition = car.Transform.Position;
            _agentManager.Update();
        }
        foreach (TrackAnimationTrigger trigger in _triggers) trigger.UpdateTrigger();
    }

    /// <summary>As at the start of the race.</summary>
    public void Restart()
    {
        foreach (TrackAnimationTrigger trigger in _triggers) trigger.Restart();
        foreach (ClipPlayer animation in Track!.SceneObject!.GetComponentsInChildren<ClipPlayer>(includeInactive: true)) animation.Rewind();
        foreach (ParticleSystem particles in Scenes.FindComponents<ParticleSystem>()) particles.Stop(clear: true);
    }

    private void Change(TrackRaceModeStatus status)
    {
        // Resume comes first, while the old status is still known. Going from Pause to Replay thus
        // restores speeds and particles, and only then does Restart rewind the clips and clear the
        // particles.
        if (_raceModeStatus == TrackRaceModeStatus.Pause) Resume();
        _raceModeStatus = status;
        // A game mode that is no race, or no game manager at all, gives null and ends the
        // subscription.
        ListenTo(GameManager.TryGetInstance?.CurrentGameMode as IRaceMode);
        if (status == TrackRaceModeStatus.Replay) Restart();
        if (status == TrackRaceModeStatus.Pause) Pause();
    }

    private void ListenTo(IRaceMode? race)
    {
        // Returning early for the same race keeps Restart subscribed once, however often the
        // status changes.
        if (ReferenceEquals(race, _race)) return;
        if (_race is not null) _race.RestartRaceEvent -= Restart;
        _race = race;
        if (race is not null) race.RestartRaceEvent += Restart;
    }

    /// <summary>Only what moves right now is stopped, and nothing else moves after the pause.</summary>
    private void Pause()
    {
        // Change calls this only when the status becomes Pause, and Resume when it leaves it, so
        // speeds already set to zero are not recorded over the real ones.
        SceneObject root = Track!.Transform!.Root.SceneObject;
        foreach (Animator animator in root.GetComponentsInChildren<Animator>())
        {
            if (!animator.Enabled) continue;
            _stoppedAnimators.Add(animator);
            animator.Enabled = false;
        }
        foreach (ClipPlayer animation in root.GetComponentsInChildren<ClipPlayer>())
        {
            if (!animation.Enabled) continue;
            _animationDataCache[animation] = [.. animation.States.Select(static state => state.Speed)];
            foreach (ClipState state in animation.States) state.Speed = 0f;
        }
        foreach (ParticleSystem particles in Scenes.FindComponents<ParticleSystem>())
        {
            if (!particles.IsPlaying) continue;
            _pausedParticles.Add(particles);
            particles.Pause();
        }
    }

    private void Resume()
    {
        foreach (Animator animator in _stoppedAnimators) animator.Enabled = true;
        // Speeds go back by index, up to the shorter of the two counts, in case the states changed
        // during the pause.
        foreach ((ClipPlayer animation, float[] speeds) in _animationDataCache)
            for (int i = 0; i < Math.Min(speeds.Length, animation.States.Count); i++) animation.States[i].Speed = speeds[i];
        foreach (ParticleSystem particles in _pausedParticles)
            if (particles is { IsPaused: true }) particles.Play();
        _stoppedAnimators.Clear();
        _animationDataCache.Clear();
        _pausedParticles.Clear();
    }

    private List<Animator>? FindSigns(SceneObject model, Block block)
    {
        if (TrackRoadSignage.GetSignage(Track!) is not { } signs || (model != signs.RoundAboutLeftModel && model != signs.RoundAboutRightModel)) return null;
        // With 10 blocks, index 1 is the first end and index 8 the last. Signs anywhere else give
        // null and are not switched as a group.
        return block.Index == 1 ? _firstRoundAboutSignAnimations : block.Index == Track!.Blocks.Count - 2 ? _lastRoundAboutSignAnimations : null;
    }

    private void BlockPostInstallEvent(Block block, DeformContext context)
    {
        if (ReferenceEquals(block.Track, Track)) _installedBlocks.Add(block.Index);
    }
}
