using Vehicle;
using Zorvik.Vehicle;

// Follows nearby cars and detects when their noses cross the line.
public abstract partial class IRaceMarker
{
    /// <summary>Metres along the racing line within which cars are followed.</summary>
    public const float ACTIVATION_DISTANCE = 30f;

    /// <param name="timeCorrection">Seconds from the previous frame until the car reached the line.</param>
    /// <param name="sign">-1 if a rewind takes the car from the front of the marker to its back, otherwise 1.</param>
    public delegate void MarkerPassedDelegate(IRaceMarker marker, Actor actor, float timeCorrection, float sign);

    private static Listeners<Action<Actor>> _actorPassedRoundAboudEvent;

    private readonly List<Car> _ghosts = [];
    private readonly List<Car> _players = [];
    private Listeners<MarkerPassedDelegate> _markerPassedEvent;
    private Listeners<Action<Actor>> _ghostFinishedLapEvent;

    /// <summary>Raised when a car turns around at a return checkpoint.</summary>
    public static event Action<Actor> ActorPassedRoundaboutEvent
    {
        add => _actorPassedRoundAboudEvent.Add(value);
        remove => _actorPassedRoundAboudEvent.Remove(value);
    }

    public event MarkerPassedDelegate MarkerPassedEvent
    {
        add => _markerPassedEvent.Add(value);
        remove => _markerPassedEvent.Remove(value);
    }

    public event Action<Actor> GhostFinishedLapEvent
    {
        add => _ghostFinishedLapEvent.Add(value);
        remove => _ghostFinishedLapEvent.Remove(value);
    }

    /// <summary>All cars except those of the players on this device.</summary>
    public List<Car> Ghosts => _ghosts;

    private static IRaceMode? RaceMode => GameManager.TryGetInstance?.CurrentGameMode as IRaceMode;

    /// <summary>Returns whether a car is near enough to be followed.</summary>
    protected virtual bool IsInZone(Car car)
    {
        if (Chrono is not { } chrono || car.Actor is not { } actor)
            return false;
        IRaceMarker[] sequence = chrono.CheckpointSequence;
        for (int i = 0; i < sequence.Length; i++)
        {
            if (!ReferenceEquals(sequence[i], this) || !actor.TryGetRacingLineDistanceToCheckpoint(i, out float place))
                continue;
            // Both distances are measured from the start line, but the car's accumulates over the laps.
            float lap = actor.RaceLapLength;
            float half = lap * 0.5f;
            if (MathF.Abs(Maths.Repeat(actor.RacingLineDistance - place + half, lap) - half) < ACTIVATION_DISTANCE)
                return true;
        }
        return false;
    }

    /// <summary>Returns 1 for a car that approaches the front of the marker, otherwise -1.</summary>
    protected virtual float GetTrackSign(Car car)
    {
        if (IsReturnCheckpoint)
            return car._sign;
        if (FindProgression(car.Actor) is { } progression)
            return progression.ReverseTrack ? 1f : -1f;
        return Chrono?.RaceModeSettings is { ReverseTrack: true } ? 1f : -1f;
    }

    /// <summary>Returns whether <see cref="MarkerPassedEvent"/> is raised for this car.</summary>
    protected virtual bool IsCarEligible(Car car) => car.IsPlayer;

    protected virtual void UpdateGhosts()
    {
        foreach (Car ghost in _ghosts)
        {
            if (!IsLapMarker)
                ghost._started = true;
            if (!ghost._started || ghost.Actor is not { HasDynamics: true })
                continue;
            CheckProximity(ghost);
            if (ghost._isNear && !VehicleManager.Instance.IsRewinding)
                DetectLineCrossing(ghost);
        }
    }

    protected override void OnFrame()
    {
        foreach (Car player in _players)
        {
            if (player.Actor is not { HasDynamics: true })
                continue;
            CheckProximity(player);
            if (player._isNear && VehicleManager.Instance.IsRewinding)
            {
                DetectLineCrossingForRewind(player);
                ResetCarSide(player);
                continue;
            }
            if (player._isNear)
                DetectLineCrossing(player);
            player._lastFrameDistance = 0f;
        }
        UpdateGhosts();
    }

    private static RacerProgression? FindProgression(Actor? actor)
    {
        if (RaceMode is not { } mode)
            return null;
        foreach (Racer racer in mode.Racers)
            if (ReferenceEquals(racer.Actor, actor))
                return racer.Progression;
        return null;
    }

    private void FindCars()
    {
        if (GameManager.TryGetInstance is not { } game)
            return;
        if (game.CurrentGameMode is IRaceMode { CurrentState: IGameMode.State.Active } mode)
            OnGameModeStarted(mode);
        else
            game.GameModeStarted += OnGameModeStarted;
    }

    internal void OnGameModeStarted(IGameMode mode)
    {
        if (mode is not IRaceMode raceMode)
            return;
        ClearCars();
        foreach (Racer racer in raceMode.Racers)
        {
            bool isPlayer = racer.Type == ActorType.RacePlayer;
            (isPlayer ? _players : _ghosts).Add(new Car(racer.Actor, isPlayer));
        }
        UpdatePosition(_time, updateOtherMarkers: false);
    }

    private void ClearCars()
    {
        foreach (Car car in _ghosts)
            car.Delete();
        foreach (Car car in _players)
            car.Delete();
        _ghosts.Clear();
        _players.Clear();
    }

    private void CheckProximity(Car car)
    {
        if (car.FrontCapsule is null)
            return;
        if (!IsInZone(car))
        {
            if (car._isNear)
            {
                car._isNear = false;
                car._side = 1f;
            }
            return;
        }
        if (car._isNear)
            return;
        car._isNear = true;
        car.ReadNose(out car._lastPositionA, out car._lastPositionB);
        if (IsReturnCheckpoint)
            car._sign = GetDistance(car, car._lastPositionA) >= 0f ? 1f : -1f;
    }

    private void DetectLineCrossing(Car car)
    {
        car.ReadNose(out Vector3 a, out Vector3 b);
        float distanceA = GetDistance(car, a);
        float distanceB = GetDistance(car, b);
        float sign = GetTrackSign(car) * car._side;
        if (distanceA * sign <= 0f || distanceB * sign <= 0f)
        {
            car._side = -car._side;
            RaisePassed(car, distanceA > distanceB ? (car._lastPositionA, a) : (car._lastPositionB, b));
        }
        car._lastPositionA = a;
        car._lastPositionB = b;
    }

    private void RaisePassed(Car car, (Vector3 From, Vector3 To) way)
    {
        if (IsReturnCheckpoint)
            _actorPassedRoundAboudEvent.Alive?.Invoke(car.Actor!);
        if (_markerPassedEvent.Alive is { } markerPassed && IsCarEligible(car))
            markerPassed(this, car.Actor!, GetTimeCorrection(way.From, way.To), 1f);
        if (IsLapMarker)
            _ghostFinishedLapEvent.Alive?.Invoke(car.Actor!);
    }

    private void DetectLineCrossingForRewind(Car car)
    {
        if (_markerPassedEvent.Alive is not { } markerPassed)
            return;
        float distance = Plane.GetDistanceToPoint(car.NoseCenter);
        float last = car._lastFrameDistance;
        if (distance < 0f && last > 0f)
            markerPassed(this, car.Actor!, 0f, -1f);
        else if (distance > 0f && last < 0f)
            markerPassed(this, car.Actor!, 0f, 1f);
        car._lastFrameDistance = distance;
    }

    /// <summary>Updates the car's side of the line during a rewind, so that the next crossing is detected.</summary>
    private void ResetCarSide(Car car)
    {
        car.ReadNose(out car._lastPositionA, out car._lastPositionB);
        if (IsReturnCheckpoint)
            return;
        float sign = GetTrackSign(car);
        car._side = GetDistance(car, car._lastPositionA) * sign > 0f && GetDistance(car, car._lastPositionB) * sign > 0f ? 1f : -1f;
    }

    private float GetDistance(Car car, Vector3 point) => Plane.GetDistanceToPoint(point) - car.FrontCapsule!.Radius;

    /// <summary>Returns the seconds that the car took from a point to the line, at its average speed in this frame.</summary>
    private float GetTimeCorrection(Vector3 from, Vector3 to)
    {
        var back = new Ray(to, from - to);
        return Plane.RayCast(back, out float distance)
            ? Vector3.Distance(from, back.GetPoint(distance)) / (Vector3.Distance(from, to) / Clock.FrameTime)
            : 0f;
    }

    /// <summary>A car that a marker follows.</summary>
    public sealed class Car
    {
        internal Vector3 _lastPositionA;
        internal Vector3 _lastPositionB;
        internal float _sign = 1f;
        internal float _side = 1f;
        internal float _lastFrameDistance;
        internal bool _isNear;
        internal bool _started;

        public Car(Actor? actor, bool isPlayer)
        {
            Actor = actor;
            IsPlayer = isPlayer;
            if (actor is { HasDynamics: true })
                FrontCapsule = (actor.Dynamics.Collider as CarCollider)?.FrontCapsule;
        }

        public Actor? Actor { get; private set; }
        public bool IsPlayer { get; }

        /// <summary>The capsule across the car's nose. The simpler colliders of rivals' cars have none.</summary>
        public CapsuleCollider? FrontCapsule { get; private set; }

        internal Vector3 NoseCenter
        {
            get
            {
                Transform car = FrontCapsule!.Transform;
                return car.Position + car.LocalToWorld.MultiplyVector(FrontCapsule.Center);
            }
        }

        public void Delete()
        {
            Actor = null;
            FrontCapsule = null;
        }

        /// <summary>Returns the centres of the capsule's round ends, right and left.</summary>
        internal void ReadNose(out Vector3 a, out Vector3 b)
        {
            Vector3 center = NoseCenter;
            Vector3 side = FrontCapsule!.Transform.Right * (FrontCapsule.Height * 0.5f - FrontCapsule.Radius);
            a = center + side;
            b = center - side;
        }
    }
}
