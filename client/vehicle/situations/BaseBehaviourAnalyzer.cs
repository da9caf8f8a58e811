using Zorvik.Serialization;
using Zorvik.TrackNetwork;

namespace Zorvik.Vehicle;

/// <summary>
/// Watches how a vehicle is driven: what it hits, the wrong way, and what it does beside the road. Who comes back onto the road further
/// along the line than he has driven took a shortcut. A race's own analyser decides what that means, on the main thread.
/// </summary>
public abstract class BaseBehaviourAnalyzer
{
    /// <summary>Stands for a distance or a time that isn't known.</summary>
    private const float Unset = -1f;

    protected Dynamics _dynamics;
    protected RacingLineAnalyzer? _racingLineAnalyzer;

    // Where the vehicle left the road and where it came back: on the line, along the line, by its own way, and when.
    private RacingLineItem? _startRacingLineItemOnRoadSide, _stopRacingLineItemOnRoadSide;
    private float _startRacingLineMainDistanceOnRoadSide = Unset, _stopRacingLineMainDistanceOnRoadSide = Unset;
    private float _startDistanceOnRoadSide = Unset, _stopDistanceOnRoadSide = Unset;
    private float _startTimeOnRoadSide = Unset, _stopTimeOnRoadSide = Unset;

    private float _startLongitudinalVelocity;
    private bool _isOnRoadSidePreviousFrame, _wasExempt;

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

    public virtual void Start() => ClearDetection();
    public virtual void Restart() => ClearDetection();

    /// <summary>Called after each step. Whoever was beside the road is only back when he is also within the line's width.</summary>
    public virtual void Update(float deltaTime)
    {
        bool isOff = _dynamics.IsOnRoadSide || (_isOnRoadSidePreviousFrame && _racingLineAnalyzer is { IsInWidthLimit: false });
        if (isOff == _isOnRoadSidePreviousFrame) return;
        _isOnRoadSidePreviousFrame = isOff;
        if (isOff)
        {
            ReadCurrentPosition(out _startRacingLineItemOnRoadSide, out _startRacingLineMainDistanceOnRoadSide, out _startDistanceOnRoadSide,
                out _startTimeOnRoadSide);
            _startLongitudinalVelocity = _dynamics.LongitudinalVelocity;
            _wasExempt = IsExempt;
            return;
        }
        ReadCurrentPosition(out _stopRacingLineItemOnRoadSide, out _stopRacingLineMainDistanceOnRoadSide, out _stopDistanceOnRoadSide,
            out _stopTimeOnRoadSide);
        if (!_wasExempt) EvaluateShortcut();
        ClearShortcutDetection();
    }

    /// <summary>Forgets the way beside the road. What the vehicle does there now begins here.</summary>
    public void ClearShortcutDetection()
    {
        _startRacingLineItemOnRoadSide = _stopRacingLineItemOnRoadSide = null;
        _startRacingLineMainDistanceOnRoadSide = _stopRacingLineMainDistanceOnRoadSide = Unset;
        _startDistanceOnRoadSide = _stopDistanceOnRoadSide = _startTimeOnRoadSide = _stopTimeOnRoadSide = Unset;
        _startLongitudinalVelocity = 0f;
    }

    /// <summary>Nobody answers for what the vehicle does now, nor for a way beside the road that begins now.</summary>
    protected virtual bool IsExempt => false;

    protected abstract void OnCollision(CollisionEventArgs collisionEventArgs);
    protected abstract void OnWrongWay(bool isOnWrongWay);

    /// <param name="minAbsCurvatureRadius">The radius of the tightest bend on the way, in metres.</param>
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

    private void ClearDetection()
    {
        ClearShortcutDetection();
        _isOnRoadSidePreviousFrame = false;
    }

    private void ReadCurrentPosition(out RacingLineItem? mainItem, out float mainDistance, out float distance, out float time)
    {
        mainItem = _racingLineAnalyzer?.NearestMainItem;
        mainDistance = _racingLineAnalyzer?.MainDistance ?? Unset;
        distance = _dynamics.Distance;
        time = _dynamics.Time;
    }

    /// <summary>Worked out at once, since the vehicle drives on before the main thread hears of it.</summary>
    private void EvaluateShortcut()
    {
        float gain = _stopRacingLineMainDistanceOnRoadSide - _startRacingLineMainDistanceOnRoadSide;
        float driven = _stopDistanceOnRoadSide - _startDistanceOnRoadSide;
        if (_startRacingLineItemOnRoadSide is not { } start || _stopRacingLineItemOnRoadSide is not { } stop || gain <= driven
            || _racingLineAnalyzer!.IsOnWrongWay || _dynamics.BackOnTrackContext.IsDoneSuccessfully)
        {
            RunOnMainThread(OnOutOfLimitNoShortcut);
            return;
        }
        float radius = GetMinAbsCurvatureRadius(start, stop);
        float velocity = MathF.Min((_startLongitudinalVelocity + _dynamics.LongitudinalVelocity) / 2f,
            _dynamics.GetCurveMaxVelocity(radius, stop.Right, useSteeringControlAngle: false));
        if (velocity <= 0f)
        {
            RunOnMainThread(OnOutOfLimitNoShortcut);
            return;
        }
        float time = gain / velocity, timeGain = time - (_stopTimeOnRoadSide - _startTimeOnRoadSide);
        RunOnMainThread(() => OnShortcut(radius, gain - driven, timeGain, time));
    }

    /// <summary>The tightest radius from one item to before another, for at most a lap.</summary>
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

    private void RunOnMainThread(Action report)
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
