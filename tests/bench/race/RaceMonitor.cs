/*
 * Follows the cars of one race step by step and adds up their incidents. Begin registers the cars,
 * Update compares their state with that of the previous step, and End turns lap count and final
 * times into the divisors for averages. The clock and the counters are never reset, so each race
 * needs a new instance; Add then merges finished races into a total. If telling is on, incidents
 * are also printed as they happen.
 */
using Zorvik.Ai;
using Zorvik.Kivo.Race;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Benchmarks;

/// <summary>Counts the incidents of a race: contacts, spins, and cars that leave the road or get stuck.</summary>
internal sealed class RaceMonitor(bool isTelling)
{
    private sealed class WatchedCar(CarDynamics car)
    {
        public readonly CarDynamics Car = car;
        /// <summary>
        /// Far enough in the past that a contact or spin in the first seconds isn't taken for a
        /// repetition: at 0 s, 9 s seem to have passed.
        /// </summary>
        public float LastHit = -9f;
        public float LastSpin = -9f;
        /// <summary>
        /// The largest float means that the car isn't standing, or in OffSince that it isn't off
        /// the road.
        /// </summary>
        public float StandingSince = float.MaxValue;
        public float OffSince = float.MaxValue;
        public float Farthest;
        public int Place;

        /// <summary>Distance from the left edge of the road, in metres.</summary>
        public float FromLeft;

        /// <summary>Smoothed speed to the right, in m/s.</summary>
        public float Sideways;
    }

    /// <summary>Repeated contacts within this time count as one.</summary>
    private const float RepeatSeconds = 2f;

    /// <summary>The speed difference of a hard hit, in km/h.</summary>
    private const float HardHitSpeed = 20f;

    /// <summary>A car farther than this from the road, in metres, counts as off the road.</summary>
    private const float OffRoadDistance = 2.2f;

    /// <summary>Cars with a smaller gap, in metres, count as touching.</summary>
    private const float MaxTouchDistance = 0.04f;

    /// <summary>Cars whose centres are farther apart than this, in metres, can't touch.</summary>
    private const float SeparateDistance = 7f;

    /// <summary>Cars are side by side if neither is farther ahead than this, in metres.</summary>
    private const float AlongsideDistance = 4.5f;

    private readonly List<WatchedCar> _cars = [];
    private SingleRaceMode? _race;
    private float _time;

    public double HitsOnPlayer;
    public double Hits;
    public double HardHits;
    public double SecondsOff;
    public double Spins;
    public double Resets;
    public double Passes;
    public double Stuck;
    public double Laps;
    public double LapTimes;
    public double LapTime => LapTimes / Laps;
    public bool IsOver => _race!.Racers.TrueForAll(static racer => racer.Progression!.FinalTimeInSeconds < float.MaxValue);

    public void Begin(SingleRaceMode race)
    {
        _race = race;
        foreach (CarDynamics car in race.Racers.Select(static racer => (CarDynamics)racer.Actor!.Dynamics))
        {
            var watched = new WatchedCar(car);
            _cars.Add(watched);
            // The handler captures the variable of this iteration, so each event is credited to
            // the car that raised it.
            car.EventHandler += (_, type) =>
            {
                if (type != EventType.BackOnTrack)
                    return;
                Resets++;
                PrintEvent(watched, "is put back on the road");
            };
        }
    }

    public void Update()
    {
        _time += 1f / 60f;
        for (int i = 0; i < _cars.Count; i++)
        {
            WatchedCar watched = _cars[i];
            CarDynamics car = watched.Car;
            // Finished cars get no more incidents, but they still count as cars ahead when the
            // places of others are determined below.
            if (car.IsDestroyed || car.IsRaceFinished || car.RacingLineAnalyzer?.NearestItem is not { } item)
                continue;
            float aside = car.RacingLineAnalyzer.LateralDeviation;
            RacePathfinderHelper.GetLerpedItemTotalWidths(
                item,
                car.RacingLineAnalyzer.NearestPositionLerpCoefficient,
                out _,
                out float left
            );
            // Needs the previous FromLeft, so it must run before the next line. A move of 0.05 m
            // to the right in one step is 3 m/s, of which a tenth is blended in: 0 becomes 0.3.
            watched.Sideways = Maths.Lerp(watched.Sideways, (left + aside - watched.FromLeft) * 60f, 0.1f);
            watched.FromLeft = left + aside;
            // Metres beyond the nearer edge of the road, negative on the road. With 4.5 m of road
            // to the right of the racing line, a deviation of 6 m gives 1.5.
            float over = MathF.Max(aside - item.EffectiveRightWidth, -aside - item.EffectiveLeftWidth);
            if (over > OffRoadDistance && !car.IsHero)
                SecondsOff += 1.0 / 60.0;
            // An excursion starts beyond the limit but ends only when the car is back on the road.
            // In between nothing changes, so a car that wavers around the limit causes one event.
            if (over > OffRoadDistance)
            {
                watched.OffSince = MathF.Min(watched.OffSince, _time);
                watched.Farthest = MathF.Max(watched.Farthest, over);
            }
            else if (over < 0f && watched.Farthest > 0f)
            {
                PrintEvent(watched, $"was {watched.Farthest:0.0} m off the road for {_time - watched.OffSince:0.0} s");
                watched.OffSince = float.MaxValue;
                watched.Farthest = 0f;
            }
            // For unit vectors, this means the car points more than about 72 degrees away from the
            // road's direction. A car that stays turned counts again after five seconds.
            if (Vector3.Dot(car.ForwardVector, item.Forward) < 0.3f && _time - watched.LastSpin > 5f)
            {
                watched.LastSpin = _time;
                Spins++;
                PrintEvent(watched, "spins");
            }
            // The first eight seconds are left out, because cars stand on the grid and start
            // slowly.
            bool isStanding = MathF.Abs(car.LongitudinalVelocity) < 2f && _time > 8f;
            if (!isStanding)
                watched.StandingSince = float.MaxValue;
            else if (watched.StandingSince == float.MaxValue)
                watched.StandingSince = _time;
            else if (_time - watched.StandingSince is > 3f and < 3.016f)
            {
                Stuck++;
                PrintEvent(watched, "is stuck");
            }
            // Both cars must see each other as touching. Each pair comes up twice, once from
            // either car, and OnTouch drops the view of the car in front.
            foreach (OpponentRaceData other in car.Analyzer.OpponentRaceDataArray)
            {
                if (
                    other.Dynamics is { IsDestroyed: false, IsRaceFinished: false } near
                    && IsTouching(in other)
                    && Vector3.Distance(near.Position, car.Position) < SeparateDistance
                    && Array.Exists(near.Analyzer.OpponentRaceDataArray, own => ReferenceEquals(own.Dynamics, car) && IsTouching(in own))
                )
                    OnTouch(watched, near);
            }
            int place = _cars.Count(other =>
                !other.Car.IsDestroyed && other.Car.RacingLineAnalyzer!.MainDistance > car.RacingLineAnalyzer.MainDistance
            );
            // Place is the number of cars ahead, so going from 7 to 5 adds two passes. Lost places
            // aren't counted, or each overtaking would count twice.
            if (_time > 15f && place < watched.Place)
                Passes += watched.Place - place;
            watched.Place = place;
        }
    }

    public void End()
    {
        int laps = _race!.RaceModeData!.Race!.LapCount;
        Laps = laps * _cars.Count;
        // A racer that hasn't finished has the largest float as its time, which would ruin the
        // mean, so 999 s is the cap. These are times of whole races: 180 s for two laps adds 180
        // here and 2 to Laps.
        LapTimes = _race.Racers.Sum(static racer => Math.Min(999.0, racer.Progression!.FinalTimeInSeconds));
        _cars.Clear();
    }

    /// <summary>
    /// Call it after the other monitor's End, which sets Laps and LapTimes. Adding sums instead of
    /// means gives every lap the same weight.
    /// </summary>
    public void Add(RaceMonitor other)
    {
        HitsOnPlayer += other.HitsOnPlayer;
        Hits += other.Hits;
        HardHits += other.HardHits;
        SecondsOff += other.SecondsOff;
        Spins += other.Spins;
        Resets += other.Resets;
        Passes += other.Passes;
        Stuck += other.Stuck;
        Laps += other.Laps;
        LapTimes += other.LapTimes;
    }

    public override string ToString() =>
        $"player hit {HitsOnPlayer}, hits {Hits}, hard {HardHits}, off {SecondsOff:0.0} s, spins {Spins}, "
        + $"stuck {Stuck}, put back {Resets}, passes {Passes}, mean lap {LapTime:0.0} s";

    /// <summary>Returns whether two cars touch. Cars push each other apart before they overlap, so a small gap counts as touching.</summary>
    private static bool IsTouching(in OpponentRaceData other) =>
        MathF.Abs(other.LocalOffset.X) <= MaxTouchDistance && MathF.Abs(other.LocalOffset.Z) <= MaxTouchDistance;

    /// <summary>
    /// Counts each contact once, for the car behind. A contact that the player causes from the side doesn't count as a hit on the player.
    /// </summary>
    private void OnTouch(WatchedCar watched, Dynamics other)
    {
        Vector3 way = other.Position - watched.Car.Position;
        float ahead = Vector3.Dot(way, watched.Car.ForwardVector);
        if (ahead < 0f)
            return;
        float last = watched.LastHit;
        // Renewed even by contacts that aren't counted, so cars that keep rubbing count once until
        // two seconds pass without contact. It also covers contacts with different cars.
        watched.LastHit = _time;
        if (_time - last < RepeatSeconds)
            return;
        float speed = Vector3.Dot(watched.Car.Velocity - other.Velocity, way.Normalized) * 3.6f;
        WatchedCar hit = _cars.Find(each => each.Car == other)!;
        // Blames the player if the cars are side by side and the player moves faster towards the
        // other. With the player at 3 m and the rival at 5 m from the left edge, sideways speeds
        // of 1.5 and -0.5 give 1 * 2 > 0: the player's doing. With -2 for the rival it's -0.5 * 2
        // < 0: the rival's.
        bool isPersonsDoing =
            other.IsHero && ahead < AlongsideDistance && (hit.Sideways + watched.Sideways) * (watched.FromLeft - hit.FromLeft) > 0f;
        // Contacts in which the player runs into an AI car from behind count in neither sum.
        if (other.IsHero && !isPersonsDoing)
            HitsOnPlayer++;
        else if (!other.IsHero && !watched.Car.IsHero)
            Hits++;
        if (speed > HardHitSpeed && !watched.Car.IsHero)
            HardHits++;
        PrintEvent(
            watched,
            $"{(isPersonsDoing ? "is hit by" : "hits")} {_cars.IndexOf(hit)} at {speed:0} km/h, ahead {ahead:0.0} "
                + $"aside {Vector3.Dot(way, watched.Car.RightVector):0.0}, which does {other.LongitudinalVelocity * 3.6f:0}"
        );
    }

    private void PrintEvent(WatchedCar watched, string what)
    {
        if (!isTelling)
            return;
        CarDynamics car = watched.Car;
        Console.WriteLine(
            $"  {_time, 6:0.0} s {car.RacingLineAnalyzer!.MainDistance, 7:0} m ({car.RacingLineAnalyzer.LateralDeviation, 5:0.0}) "
                + $"car {_cars.IndexOf(watched)}{(car.IsHero ? " (player)" : "")} {what}; {car.LongitudinalVelocity * 3.6f:0} km/h, "
                + (car.AiBehaviour as IStatesAiBehaviour)?.CurrentFsmState?.GetType().Name
        );
    }
}
