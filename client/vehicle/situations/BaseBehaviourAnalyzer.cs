using Zorvik.Serialization;
using Zorvik.TrackNetwork;

namespace Zorvik.Vehicle;

/// <summary>
/// Watches how a vehicle is driven: what it hits, the wrong way, and what it does beside the road. Who comes back onto the road further
/// along the line than he has driven took a shortcut. A race's own analyser decides what that means, on the main thread.
/// </summary>
public abstract class BaseBehaviourAnalyzer
{
    /// <summary>Where a vehicle was, and when, as it left the road or came back.</summary>
    private readonly record struct Passing(RacingLineItem? MainItem, float MainDistance, float Distance, float Time,
        float LongitudinalVelocity);

    protected Dynamics _dynamics;
    protected RacingLineAnalyzer? _racingLineAnalyzer;

    private Passing _start;
    private bool _isOnRoadSidePreviousFrame;

    protected BaseBehaviourAnalyzer(Dynamics dynamics)
    {
        _dynamics = dynamics;
        dynamics.EventHandler += HandleDynamicsEvent;
        dynamics.FxEventHandler += HandleFxEvent;
    }

    public virtual void Destroy()
    {
        _dynamics.EventHandler -= HandleDynamicsEvent;
        _dynamics.FxEventHandler -= HandleFxEvent;
        _dynamics = null!;
        Follow(null);
    }

    public virtual void Start() => Forget();
    public virtual void Restart() => Forget();

    /// <summary>After each step. Whoever was beside the road is only back when he is also within the line's width.</summary>
    public virtual void Update(float deltaTime)
    {
        bool isOff = _dynamics.IsOnRoadSide || (_isOnRoadSidePreviousFrame && _racingLineAnalyzer is { IsInWidthLimit: false });
        if (isOff == _isOnRoadSidePreviousFrame) return;
        _isOnRoadSidePreviousFrame = isOff;
        if (isOff) _start = Pass();
        else EndExcursion(Pass());
    }

    /// <summary>What the vehicle does beside the road now begins here.</summary>
    public void ClearShortcutDetection() => _start = default;

    protected abstract void OnCollision(CollisionEventArgs collisionEventArgs);
    protected abstract void OnWrongWay(bool isOnWrongWay);

    /// <param name="minAbsCurvatureRadius">Of the tightest bend on the way, in metres.</param>
    /// <param name="shortcutDistanceGain">Metres that the vehicle didn't have to drive.</param>
    /// <param name="shortcutMaxTimeGain">Seconds, against the fastest drive along the line.</param>
    /// <param name="maxEstimatedTimeOnRacingLine">What that would have taken.</param>
    protected abstract void OnShortcut(float minAbsCurvatureRadius, float shortcutDistanceGain, float shortcutMaxTimeGain,
        float maxEstimatedTimeOnRacingLine);

    protected abstract void OnOutOfLimitNoShortcut();

    public virtual void SerializeVariables(SerializationWriter writer)
    {
    }

    public virtual void DeserializeVariables(SerializationReader reader)
    {
    }

    public virtual void PostDeserializeVariables()
    {
    }

    private void Forget()
    {
        ClearShortcutDetection();
        _isOnRoadSidePreviousFrame = false;
    }

    private Passing Pass() => new(_racingLineAnalyzer?.NearestMainItem, _racingLineAnalyzer?.MainDistance ?? 0f, _dynamics.Distance,
        _dynamics.Time, _dynamics.LongitudinalVelocity);

    /// <summary>Worked out at once, since the vehicle drives on before the main thread hears of it.</summary>
    private void EndExcursion(Passing stop)
    {
        Passing start = _start;
        ClearShortcutDetection();
        float gain = stop.MainDistance - start.MainDistance, driven = stop.Distance - start.Distance;
        if (start.MainItem is null || stop.MainItem is null || gain <= driven || _racingLineAnalyzer!.IsOnWrongWay
            || _dynamics.BackOnTrackContext.IsDoneSuccessfully)
        {
            Tell(OnOutOfLimitNoShortcut);
            return;
        }
        float radius = GetMinAbsCurvatureRadius(start.MainItem, stop.MainItem);
        float velocity = MathF.Min((start.LongitudinalVelocity + stop.LongitudinalVelocity) / 2f,
            _dynamics.GetCurveMaxVelocity(radius, stop.MainItem.Right, useSteeringControlAngle: false));
        if (velocity <= 0f)
        {
            Tell(OnOutOfLimitNoShortcut);
            return;
        }
        float time = gain / velocity;
        Tell(() => OnShortcut(radius, gain - driven, time - (stop.Time - start.Time), time));
    }

    /// <summary>From one item to before another, for at most a lap.</summary>
    private static float GetMinAbsCurvatureRadius(RacingLineItem start, RacingLineItem stop)
    {
        float least = float.MaxValue;
        RacingLineItem? item = start;
        while (item is not null && item != stop)
        {
            least = MathF.Min(least, MathF.Abs(item.CurvatureRadius));
            item = item.NextMainItem;
            if (item == start) break;
        }
        return least;
    }

    private void Tell(Action report)
    {
        if (Common.IsOnMainThread())
        {
            report();
            return;
        }
        MainThread.Post(() =>
        {
            if (_dynamics is not null) report();
        });
    }

    private void HandleDynamicsEvent(object sender, EventType eventType)
    {
        if (eventType == EventType.RacingLineAnalyzerCreated) Follow(_dynamics.RacingLineAnalyzer);
    }

    private void HandleRacingLineEvent(object sender, EventType eventType)
    {
        if (eventType is EventType.StartWrongWay or EventType.StopWrongWay) OnWrongWay(eventType == EventType.StartWrongWay);
    }

    private void HandleFxEvent(object? sender, BaseEventArgs eventArgs)
    {
        if (eventArgs is CollisionEventArgs collision && collision.OpponentDynamics is not { IsMovingIncoherently: true })
            OnCollision(collision);
    }

    private void Follow(RacingLineAnalyzer? racingLineAnalyzer)
    {
        if (_racingLineAnalyzer is not null) _racingLineAnalyzer.EventHandler -= HandleRacingLineEvent;
        _racingLineAnalyzer = racingLineAnalyzer;
        if (racingLineAnalyzer is not null) racingLineAnalyzer.EventHandler += HandleRacingLineEvent;
    }
}
