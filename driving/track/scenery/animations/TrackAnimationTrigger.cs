using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>An object beside the road that starts to move when the player approaches.</summary>
public sealed class TrackAnimationTrigger : Engine.Component
{
    [Authored]
    internal float _distance;

    [Authored]
    internal bool _visibleOnStart;

    [Authored]
    internal bool _hideAtEnd = true;

    [Authored]
    internal bool _playOnce = true;

    private ClipPlayer? _animation;
    private ParticleSystem? _particles;
    private TrackAnimationManager? _manager;
    private bool _finished;
    private bool _playing;
    private bool _isActive = true;

    /// <summary>The animation starts when the player's car is this close, in metres along the road.</summary>
    public float Distance
    {
        get => _distance;
        set => _distance = value;
    }

    public bool VisibleOnStart
    {
        get => _visibleOnStart;
        set => _visibleOnStart = value;
    }

    public bool HideAtEnd
    {
        get => _hideAtEnd;
        set => _hideAtEnd = value;
    }

    public bool PlayOnce
    {
        get => _playOnce;
        set => _playOnce = value;
    }

    /// <summary>Determines the trigger's position on the road. Null before the trigger is registered, and always null on older tracks.</summary>
    public SplineAgent? Agent { get; private set; }

    private sealed class TriggerAgent(TrackAnimationTrigger trigger) : SplineAgent
    {
        public override bool IsStatic => trigger.SceneObject.IsStatic;

        public override Vector3 GetPosition() => trigger.Transform.Position;

        public override float GetRadius() => trigger._distance;

        public override void UpdateDistance(float distance) => trigger.StartIfNear(distance);
    }

    /// <summary>Prevents the animation from starting again. A running one continues to its end.</summary>
    public void Deactivate() => _isActive = false;

    protected override void OnFirstFrame()
    {
        TrackAnimationManager? manager = Track.Current?.GetOrAddComponent<TrackAnimationManager>();
        OlderTrack.TrackAnimationManager? older = OlderTrack.Track.Current is null ? null : OlderTrack.TrackAnimationManager.TryGetInstance;
        if (manager is null && older is null)
            return;
        _animation = SceneObject.GetComponentInChildren<ClipPlayer>(includeInactive: true);
        _particles = SceneObject.GetComponentInChildren<ParticleSystem>(includeInactive: true);
        if (_animation is null)
            return;
        if (manager is not null)
        {
            Agent = new TriggerAgent(this);
            _manager = manager;
            manager.AddTrigger(this);
        }
        else
            older!.AddTrigger(this);
        if (!_visibleOnStart)
            SceneObject.SetActive(false);
    }

    protected override void OnDestroy() => _manager?.RemoveTrigger(this);

    /// <summary>Starts the animation if the player will be near enough in the next frame.</summary>
    /// <param name="distance">The distance to the player along the road, in metres.</param>
    public void StartIfNear(float distance)
    {
        if (!_isActive || _finished || _playing || !TrackPlugin.Proxy.GetMainVehicleLongitudinalVelocity(out float velocity))
            return;
        if (distance < _distance + velocity * Clock.SmoothedFrameTime)
            StartPlay();
    }

    public void StartPlay()
    {
        if (!_isActive)
            return;
        _playing = true;
        SceneObject.SetActive(true);
        _animation!.Play();
        _particles?.Play();
    }

    /// <summary>Handles the end of the animation.</summary>
    public void UpdateTrigger()
    {
        if (_playing && !_finished && !UpdatePlay())
            StopPlay();
    }

    public bool UpdatePlay() => _animation is { IsPlaying: true } || _particles is { IsPlaying: true };

    public void StopPlay()
    {
        if (_hideAtEnd)
        {
            _animation?.Stop();
            _particles?.Stop();
            SceneObject.SetActive(false);
        }
        _finished = _playOnce;
        _playing = false;
    }

    /// <summary>Resets the animation to the start of the race.</summary>
    public void Restart()
    {
        if (!_isActive)
            return;
        if (_animation is { } animation)
        {
            animation._Rewind();
            if (animation.PlaysAutomatically)
                animation.Play();
        }
        if (_particles is { } particles)
        {
            particles.Stop();
            if (particles.PlaysOnActivation)
                particles.Play();
        }
        SceneObject.SetActive(_visibleOnStart);
        _finished = false;
        _playing = false;
    }
}
