using Zorvik.Serialization;
using Zorvik.TrackNetwork;

namespace Zorvik.Vehicle;

/// <summary>Analyses how a vehicle is driven: collisions, the wrong way and shortcuts. The subclass handles the results on the main thread.</summary>
public abstract class BaseBehaviourAnalyzer
{
    /// <summary>Stands for an unknown distance or time.</summary>
    private const float Unset = -1f;

    protected Dynamics _dynamics;
    protected RacingLineAnalyzer? _racingLineAnalyzer;

    // Where and when the vehicle has left the road (start) and returned (stop).
    private RacingLineItem? _startRacingLineItemOnRoadSide;
    private RacingLineItem? _stopRacingLineItemOnRoadSide;

    private float _startRacingLineMainDistanceOnRoadSide = Unset;
    private float _stopRacingLineMainDistanceOnRoadSide = Unset;
    private float _startDistanceOnRoadSide = Unset;
    private float _stopDistanceOnRoadSide = Unset;
    private float _startTimeOnRoadSide = Unset;
    private float _stopTimeOnRoadSide = Unset;

    private float _startLongitudinalVelocity;
    private bool _isOnRoadSidePreviousFrame;
    private bool _wasExempt;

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

    /// <summary>Detects when the vehicle leaves the road and when it returns. Called after each step.</summary>
    public virtual void Update(float deltaTime)
    {
        bool isOff = _dynamics.IsOnRoadSide || (_isOnRoadSidePreviousFrame && _racingLineAnalyzer is { IsInWidthLimit: false });
        if (isOff == _isOnRoadSidePreviousFrame)
            return;
        _isOnRoadSidePreviousFrame = isOff;
        if (isOff)
        {
            ReadCurrentPosition(
                out _startRacingLineItemOnRoadSide,
                out _startRacingLineMainDistanceOnRoadSide,
                out _startDistanceOnRoadSide,
                out _startTimeOnRoadSide
            );
            _startLongitudinalVelocity = _dynamics.LongitudinalVelocity;
            _wasExempt = IsExempt;
            return;
        }
        ReadCurrentPosition(
            out _stopRacingLineItemOnRoadSide,
            out _stopRacingLineMainDistanceOnRoadSide,
            out _stopDistanceOnRoadSide,
            out _stopTimeOnRoadSide
        );
        if (!_wasExempt)
            EvaluateShortcut();
        ClearShortcutDetection();
    }

    /// <summary>Resets the shortcut detection. If the vehicle is beside the road, its return doesn't count as a shortcut.</summary>
    public void ClearShortcutDetection()
    {
        _startRacingLineItemOnRoadSide = null;
        _stopRacingLineItemOnRoadSide = null;
        _startRacingLineMainDistanceOnRoadSide = _stopRacingLineMainDistanceOnRoadSide = Unset;
        _startDistanceOnRoadSide = _stopDistanceOnRoadSide = _startTimeOnRoadSide = _stopTimeOnRoadSide = Unset;
        _startLongitudinalVelocity = 0f;
    }

    /// <summary>Called when the vehicle continues after a rewind. If the player has cancelled the rewind, the vehicle's time is the same as before.</summary>
    protected virtual void OnRewindEnded()
    {
        if (_dynamics.Time >= _startTimeOnRoadSide)
            return;
        // The vehicle is back on the road. The next step still uses the ground from before the rewind, so don't report a return to the road.
        ClearShortcutDetection();
        _wasExempt = true;
    }

    /// <summary>Whether the player isn't responsible for the car's current behaviour. A shortcut that starts now doesn't count.</summary>
    protected virtual bool IsExempt => false;

    protected abstract void OnCollision(CollisionEventArgs collisionEventArgs);
    protected abstract void OnWrongWay(bool isOnWrongWay);

    /// <param name="minAbsCurvatureRadius">Smallest radius of the skipped part, in metres.</param>
    /// <param name="shortcutDistanceGain">Distance that the vehicle has saved, in metres.</param>
    /// <param name="shortcutMaxTimeGain">Time saved compared to the way along the line, in seconds.</param>
    /// <param name="maxEstimatedTimeOnRacingLine">Estimated time for the way along the line, in seconds.</param>
    protected abstract void OnShortcut(
        float minAbsCurvatureRadius,
        float shortcutDistanceGain,
        float shortcutMaxTimeGain,
        float maxEstimatedTimeOnRacingLine
    );

    protected abstract void OnOutOfLimitNoShortcut();

    public virtual void SerializeVariables(SerializationWriter writer) { }

    public virtual void DeserializeVariables(SerializationReader reader) { }

    public virtual void PostDeserializeVariables() { }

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

    /// <summary>
    /// Determines whether the vehicle has taken a shortcut, and reports the result. Called in the step in which the vehicle returns to the road,
    /// because the calculation uses its current speed.
    /// </summary>
    private void EvaluateShortcut()
    {
        float gain = _stopRacingLineMainDistanceOnRoadSide - _startRacingLineMainDistanceOnRoadSide;
        float driven = _stopDistanceOnRoadSide - _startDistanceOnRoadSide;
        if (
            _startRacingLineItemOnRoadSide is not { } start
            || _stopRacingLineItemOnRoadSide is not { } stop
            || gain <= driven
            || _racingLineAnalyzer!.IsOnWrongWay
            || _dynamics.BackOnTrackContext.IsDoneSuccessfully
        )
        {
            RunOnMainThread(OnOutOfLimitNoShortcut);
            return;
        }
        float radius = GetMinAbsCurvatureRadius(start, stop);
        float velocity = MathF.Min(
            (_startLongitudinalVelocity + _dynamics.LongitudinalVelocity) / 2f,
            _dynamics.GetCurveMaxVelocity(radius, stop.Right, useSteeringControlAngle: false)
        );
        if (velocity <= 0f)
        {
            RunOnMainThread(OnOutOfLimitNoShortcut);
            return;
        }
        float time = gain / velocity;
        float timeGain = time - (_stopTimeOnRoadSide - _startTimeOnRoadSide);
        RunOnMainThread(() => OnShortcut(radius, gain - driven, timeGain, time));
    }

    /// <summary>Returns the smallest radius between two items, for a maximum of one lap.</summary>
    private static float GetMinAbsCurvatureRadius(RacingLineItem start, RacingLineItem stop)
    {
        float least = float.MaxValue;
        RacingLineItem? item = start;
        while (item is not null && item != stop)
        {
            least = MathF.Min(least, MathF.Abs(item.CurvatureRadius));
            item = item.NextMainItem;
            if (item == start)
                break;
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
            if (_dynamics is not null)
                report();
        });
    }

    private void HandleDynamicsEvent(object sender, EventType eventType)
    {
        if (eventType == EventType.RacingLineAnalyzerCreated)
            Follow(_dynamics.RacingLineAnalyzer);
        else if (eventType == EventType.StopRewinding)
            OnRewindEnded();
    }

    private void HandleRacingLineEvent(object sender, EventType eventType)
    {
        if (eventType is EventType.StartWrongWay or EventType.StopWrongWay)
            OnWrongWay(eventType == EventType.StartWrongWay);
    }

    private void HandleFxEvent(object? sender, BaseEventArgs eventArgs)
    {
        if (eventArgs is CollisionEventArgs collision && collision.OpponentDynamics is not { IsMovingIncoherently: true })
            OnCollision(collision);
    }

    private void Follow(RacingLineAnalyzer? racingLineAnalyzer)
    {
        if (_racingLineAnalyzer is not null)
            _racingLineAnalyzer.EventHandler -= HandleRacingLineEvent;
        _racingLineAnalyzer = racingLineAnalyzer;
        if (racingLineAnalyzer is not null)
            racingLineAnalyzer.EventHandler += HandleRacingLineEvent;
    }
}
