/*
 * Links roadside animations to the race. AddTrigger stores a trigger in the animation collection
 * and also registers its agent with a spline agent manager. On a deformed track, Update first
 * passes a changed race status to the animations, then gives the main car's position to the agent
 * manager, through whose agents triggers start, and finally lets the triggers handle ended
 * animations.
 */
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Controls animated objects beside the road. They start when the player approaches and follow the state of the race.</summary>
public sealed class TrackAnimationManager : TrackPartComponent
{
    private const float MaxTriggerDistance = 300f;

    private DecorAnimations? _animations;
    private SplineAgentManager<RoadNode, RoadArc>? _agentManager;
    /// <summary>
    /// The last status that Update has handled. Comparing against it makes each status change take
    /// effect once, not in every frame.
    /// </summary>
    private TrackRaceModeStatus _raceModeStatus = TrackRaceModeStatus.Stop;

    public bool EnableFirstRoundAboutSignAnimations
    {
        get => Animations.EnableFirstRoundAboutSignAnimations;
        set => Animations.EnableFirstRoundAboutSignAnimations = value;
    }

    public bool EnableLastRoundAboutSignAnimations
    {
        get => Animations.EnableLastRoundAboutSignAnimations;
        set => Animations.EnableLastRoundAboutSignAnimations = value;
    }

    /// <summary>
    /// Created on first access, which needs Track. RemoveTrigger and OnTrackPreDeform read the
    /// field instead, so cleaning up never creates an empty collection.
    /// </summary>
    private DecorAnimations Animations => _animations ??= new DecorAnimations(Track!);

    public override void OnCreate()
    {
        base.OnCreate();
        Block.PostInstallEvent += BlockPostInstallEvent;
        TrackPlugin.Proxy.RestartRaceEvent += Restart;
    }

    public override void OnDestroy()
    {
        Block.PostInstallEvent -= BlockPostInstallEvent;
        TrackPlugin.Proxy.RestartRaceEvent -= Restart;
        _agentManager = null;
        base.OnDestroy();
    }

    /// <inheritdoc cref="DecorAnimations.AddAnimation"/>
    public SceneObject? AddAnimation(BlockData model, Block block, Vector3 position, Quaternion rotation, Vector3 scale) =>
        Animations.AddAnimation(model, block, position, rotation, scale);

    public void AddTrigger(TrackAnimationTrigger trigger)
    {
        // Update uses the agent manager without a null check once there are triggers, so it has to
        // exist before the trigger is added.
        _agentManager ??= new SplineAgentManager<RoadNode, RoadArc>(Track!.RoadGraph) { MaxDistance = MaxTriggerDistance };
        Animations.Triggers.Add(trigger);
        _agentManager.AddAgent(trigger.Agent!);
    }

    /// <summary>Removes a destroyed trigger.</summary>
    public void RemoveTrigger(TrackAnimationTrigger trigger)
    {
        _animations?.Triggers.Remove(trigger);
        _agentManager?.RemoveAgent(trigger.Agent!);
    }

    public override void Update()
    {
        base.Update();
        if (Track is not { Deformer.Deformed: true })
            return;
        TrackRaceModeStatus status = TrackPlugin.Proxy.RaceModeStatus;
        // Handled before the early return below, so that Pause and Stop still reach the animations
        // although triggers are not updated in those states.
        if (status != _raceModeStatus)
            ChangeRaceModeStatus(status);
        if (status is not (TrackRaceModeStatus.Play or TrackRaceModeStatus.Replay) || Animations.Triggers.Count == 0)
            return;
        if (TrackPlugin.Proxy.MainVehicle is { } car)
        {
            _agentManager!.MainAgentPosition = car.Transform.Position;
            _agentManager.Update();
        }
        foreach (TrackAnimationTrigger trigger in Animations.Triggers)
            trigger.UpdateTrigger();
    }

    /// <inheritdoc cref="DecorAnimations.Restart"/>
    public void Restart() => Animations.Restart();

    protected override void OnTrackPreDeform(DeformContext context) => _animations?.Clear();

    private void ChangeRaceModeStatus(TrackRaceModeStatus status)
    {
        // Leaving Pause resumes the animations whatever the new status is. From Pause to Replay,
        // for example, they are resumed first and then restarted.
        if (_raceModeStatus == TrackRaceModeStatus.Pause)
            Animations.Resume();
        _raceModeStatus = status;
        // Replay does not count as running here, although Update still processes triggers during
        // it.
        Animations.IsRaceRunning = status is TrackRaceModeStatus.Play or TrackRaceModeStatus.Rewind;
        if (status == TrackRaceModeStatus.Replay)
            Restart();
        if (status == TrackRaceModeStatus.Pause)
            Animations.Pause();
    }

    private void BlockPostInstallEvent(Block block, DeformContext context)
    {
        // The event is not tied to one track, so blocks of other tracks are ignored.
        if (ReferenceEquals(block.Track, Track))
            Animations.Install(block.Index);
    }
}
