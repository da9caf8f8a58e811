/*
 * Counts incidents in a single race by looking at each car once per simulation step and by
 * listening to the cars' own events. Begin must come first: it stores the race and subscribes to
 * the events of each car. Look then advances the watch's clock by 1/60 s per call, so it expects
 * 60 calls per simulated second. End reads the final times and forgets the cars, and Add merges
 * the totals of another watch into this one. What must be remembered per car, mostly to avoid
 * counting one incident twice, lives in Watched.
 */
using Zorvik.Kivo.Race;
using Zorvik.Ai;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Benchmarks;

/// <summary>Counts what goes wrong among the drivers of a race.</summary>
internal sealed class RaceWatch(bool isTelling)
{
    /// <summary>
    /// The value -9 lies further back than the waits of 2 s and 5 s, so a first incident counts
    /// even at time 0. In StandingSince and OffSince, float.MaxValue means that the car isn't
    /// standing or off the road.
    /// </summary>
    private sealed class Watched(CarDynamics car)
    {
        public readonly CarDynamics Car = car;
        public float LastHit = -9f, LastWall = -9f, LastSpin = -9f, StandingSince = float.MaxValue, OffSince = float.MaxValue;
        public int Place;
    }

    /// <summary>
    /// Again is in seconds, Hard in km/h.
    /// </summary>
    private const float Again = 2f, Hard = 20f;

    private readonly List<Watched> _cars = [];
    private SingleRaceMode? _race;
    private float _time;

    public double Hits, HardHits, Walls, SecondsOff, Spins, Resets, Passes, Stuck, Laps, LapTimes;
    /// <summary>
    /// Sums are stored instead of the mean, so that Add weights each race by its laps. Without laps
    /// this is 0 / 0, which is NaN.
    /// </summary>
    public double LapTime => LapTimes / Laps;
    /// <summary>
    /// A final time of float.MaxValue marks a racer who is still under way.
    /// </summary>
    public bool IsOver => _race!.Racers.TrueForAll(static racer => racer.Progression!.FinalTimeInSeconds < float.MaxValue);

    public void Begin(SingleRaceMode race)
    {
        _race = race;
        foreach (CarDynamics car in race.Racers.Select(static racer => (CarDynamics)racer.Actor!.Dynamics))
        {
            var watched = new Watched(car);
            _cars.Add(watched);
            // The handlers capture this car's own record, which ties each event to its car.
            car.FxEventHandler += (_, args) => { if (args is CollisionEventArgs hit) OnHit(watched, hit); };
            car.EventHandler += (_, type) =>
            {
                if (type != EventType.BackOnTrack) return;
                Resets++;
                Tell(watched, "is put back");
            };
        }
    }

    public void Look()
    {
        _time += 1f / 60f;
        for (int i = 0; i < _cars.Count; i++)
        {
            Watched watched = _cars[i];
            CarDynamics car = watched.Car;
            if (car.IsDestroyed || car.IsRaceFinished || car.RacingLineAnalyzer?.NearestItem is not { } item) continue;
            // The distance in metres beyond the nearer edge, negative on the road. With widths of
            // 5 right and 4 left, a deviation of -6 gives max(-11, 2) = 2.
            float aside = car.RacingLineAnalyzer.LateralDeviation, over = MathF.Max(aside - item.EffectiveRightWidth, -aside - item.EffectiveLeftWidth);
            if (over > 1f) SecondsOff += 1.0 / 60.0;
            if (over > 1f && watched.OffSince == float.MaxValue)
            {
                watched.OffSince = _time;
                Tell(watched, "leaves the road");
            }
            // Rearms only 1 m inside the edge, so a car weaving along the edge is told once.
            // SecondsOff still grows with each step spent outside.
            if (over < -1f) watched.OffSince = float.MaxValue;
            // For unit vectors, 0.3 is an angle of about 73 degrees from the direction of the
            // line. A car that stays turned counts again after 5 s.
            if (Vector3.Dot(car.ForwardVector, item.Forward) < 0.3f && _time - watched.LastSpin > 5f)
            {
                watched.LastSpin = _time;
                Spins++;
                Tell(watched, "spins");
            }
            // The first 8 s don't count, so waiting at the start isn't taken for being stuck.
            bool isStanding = MathF.Abs(car.LongitudinalVelocity) < 2f && _time > 8f;
            if (!isStanding) watched.StandingSince = float.MaxValue;
            else if (watched.StandingSince == float.MaxValue) watched.StandingSince = _time;
            else if (_time - watched.StandingSince is > 3f and < 3.016f)
            {
                Stuck++;
                Tell(watched, "stands");
            }
            foreach (OpponentRaceData other in car.Analyzer.OpponentRaceDataArray)
            {
                const float touching = 0.04f;
                Vector3 gap = other.LocalOffset;
                if (other.Dynamics is not { IsDestroyed: false, IsRaceFinished: false } near || MathF.Abs(gap.X) > touching || MathF.Abs(gap.Z) > touching) continue;
                // 49 is the square of 7 m. The other car's data must show the same closeness, as
                // one side alone isn't enough.
                if (Vector3.SquareDistance(near.Position, car.Position) > 49f || !SeesTouching(near, car, touching)) continue;
                OnTouch(watched, near);
            }
            // The number of cars further along, so the leader has place 0.
            int place = _cars.Count(other => !other.Car.IsDestroyed && other.Car.RacingLineAnalyzer!.MainDistance > car.RacingLineAnalyzer.MainDistance);
            // Going from place 4 to 2 adds 2, while lost places subtract nothing. During the first
            // 15 s places are only recorded, which leaves out the shuffle after the start.
            if (_time > 15f && place < watched.Place) Passes += watched.Place - place;
            watched.Place = place;
        }
    }

    public void End()
    {
        int laps = _race!.RaceModeData!.Race!.LapCount;
        // Must run before the cars are cleared: 3 laps with 4 cars make 12.
        Laps = laps * _cars.Count;
        // The cap keeps the float.MaxValue of an unfinished racer from swamping the sum.
        LapTimes = _race.Racers.Sum(static racer => Math.Min(999.0, racer.Progression!.FinalTimeInSeconds));
        _cars.Clear();
    }

    public void Add(RaceWatch other)
    {
        (Hits, HardHits, Walls, SecondsOff) = (Hits + other.Hits, HardHits + other.HardHits, Walls + other.Walls, SecondsOff + other.SecondsOff);
        (Spins, Resets, Passes, Stuck) = (Spins + other.Spins, Resets + other.Resets, Passes + other.Passes, Stuck + other.Stuck);
        (Laps, LapTimes) = (Laps + other.Laps, LapTimes + other.LapTimes);
    }

    public override string ToString() => $"hits {Hits}, hard {HardHits}, walls {Walls}, off {SecondsOff:0.0} s, spins {Spins}, stuck {Stuck}, "
        + $"put back {Resets}, passes {Passes}, mean lap {LapTime:0.0} s";

    private static bool SeesTouching(Dynamics car, Dynamics other, float touching) =>
        Array.Exists(car.Analyzer.OpponentRaceDataArray, data => ReferenceEquals(data.Dynamics, other)
            && MathF.Abs(data.LocalOffset.X) <= touching && MathF.Abs(data.LocalOffset.Z) <= touching);

    /// <summary>Each time once, by whoever is behind.</summary>
    private void OnTouch(Watched watched, Dynamics other)
    {
        Vector3 way = other.Position - watched.Car.Position;
        float ahead = Vector3.Dot(way, watched.Car.ForwardVector);
        // Both cars report the contact, and the one that has the other behind it drops out here.
        if (ahead < 0f) return;
        (float last, watched.LastHit) = (watched.LastHit, _time);
        // LastHit was renewed above even if this touch isn't counted, so a long contact counts
        // once: touches at 10.0, 11.5 and 13.0 s are each only 1.5 s apart.
        if (_time - last < Again) return;
        // The closing speed along the line between the cars. At 30 m/s straight behind a car doing
        // 24 m/s it is 6 * 3.6 = 21.6 km/h, a hard hit.
        float speed = Vector3.Dot(watched.Car.Velocity - other.Velocity, way.Normalized) * 3.6f;
        Hits++;
        if (speed > Hard) HardHits++;
        Tell(watched, $"hits {_cars.FindIndex(each => each.Car == other)} at {speed:0} km/h, ahead {ahead:0.0} "
            + $"aside {Vector3.Dot(way, watched.Car.RightVector):0.0}, which does {other.LongitudinalVelocity * 3.6f:0}");
    }

    private void OnHit(Watched watched, CollisionEventArgs hit)
    {
        // LastWall changes only when a hit is counted, unlike LastHit, so a car that keeps hitting
        // the wall counts again every 2 s.
        if (!hit.IsCollidingWall || hit.CollisionType == CollisionType.Exit || _time - watched.LastWall < Again) return;
        watched.LastWall = _time;
        Walls++;
        Tell(watched, $"hits a wall at {hit.NormalVelocityInKmph:0} km/h");
    }

    private void Tell(Watched watched, string what)
    {
        if (!isTelling) return;
        CarDynamics car = watched.Car;
        Console.WriteLine($"  {_time,6:0.0} s {car.RacingLineAnalyzer!.MainDistance,7:0} m ({car.RacingLineAnalyzer.LateralDeviation,5:0.0}) "
            + $"car {_cars.IndexOf(watched)}{(car.IsHero ? " (player)" : "")} {what}; {car.LongitudinalVelocity * 3.6f:0} km/h, {(car.AiBehaviour as IStatesAiBehaviour)?.CurrentFsmState?.GetType().Name}");
    }
}
