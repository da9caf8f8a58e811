/*
 * Runs simulated races and writes measurements to text files, asserting nothing about them. Alloc,
 * Workers and FieldWorkers measure the memory that simulation steps allocate, while StandingCar,
 * AllCircuits and Race log how the drivers behave. Each method builds its own cars, advances the
 * simulation in steps of 1/60 s and samples state or counters between steps. The cars are reached
 * through the shared DynamicsManager, so the methods that switch it to several threads switch it
 * back at the end. Environment variables starting with SCRATCH_ select the circuit, the rivals,
 * the duration and the car to trace.
 */
using System.Globalization;
using Zorvik.Ai;
using Zorvik.Assets;
using Zorvik.Assets.Catalogs;
using Zorvik.Catalogs.AiSettings;
using Zorvik.Driving;
using Zorvik.Kivo.Ai;
using Zorvik.Kivo.Race.AI;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Scratch;

public sealed class ScratchRace : EngineTest
{
    /// <summary>
    /// AssetsBuilder.Build gets this folder first and GameLoop.Start then gets it as ContentFolder,
    /// so the build has to come before the start.
    /// </summary>
    private static readonly string _folder = Path.Combine(AppContext.BaseDirectory, "shipped");
    /// <summary>
    /// Race writes here, while the other methods use fixed paths in /tmp. StreamWriter creates the
    /// file but not its directory, so the directory must exist.
    /// </summary>
    private static readonly string _out = Environment.GetEnvironmentVariable("SCRATCH_OUT") ?? "/tmp/scratch-eyes.txt";

    /// <summary>
    /// Race drives this manager by hand. It takes its behaviours from the cars in DynamicsList at
    /// the moment of the fetch, so the cars must have been created by then.
    /// </summary>
    private sealed class Manager : KivoAiManager
    {
        protected override void FetchAiBehaviours(List<IStatesAiBehaviour> aiBehaviours)
        {
            foreach (Dynamics car in DynamicsManager.Instance.DynamicsList) aiBehaviours.Add(GetOrAddAiBehaviour(car));
        }
    }

    /// <summary>
    /// Attributes allocated bytes to the phases of a step by reading the thread's counter between
    /// the calls. The counter is cumulative and covers the calling thread alone, so work done on
    /// other threads doesn't show up.
    /// </summary>
    [Fact]
    public void Alloc()
    {
        Zorvik.TrackNetwork.RacingLine line = Zorvik.Tests.Tracks.Lines.Oval(600f, 80f, 14f);
        line.Item(100).IsBrakingPoint = true;
        var field = new Zorvik.Tests.Ai.DriversField(line);
        // Car 0 starts at -10 with damping 20 and car 19 at -162 with damping 1. Less damped cars
        // thus start behind more damped ones and have a reason to overtake.
        for (int i = 0; i < 20; i++) field.Add(-10f - 8f * i, i % 2 == 0 ? 2.5f : -2.5f).ExtraDampingCoefficient = 20f - i;
        field.Begin();
        using var writer = new StreamWriter("/tmp/alloc.txt");
        // Forty simulated seconds pass before the first sample, so allocations on first use in
        // that time aren't counted. The sleep is real time, in which .NET can finish compiling hot
        // methods in the background.
        field.Step(30f);
        Thread.Sleep(300);
        field.Step(10f);
        // Characters 4 to 7 of the type name serve as a short label, so KivoOvertakingState
        // becomes "Over". The range throws for names shorter than eight characters.
        string Names() => string.Join(' ', field.Cars.Select(c => Zorvik.Tests.Ai.DriversField.DriverOf(c).CurrentFsmState!.GetType().Name[4..8]));
        for (int i = 0; i < 1200; i++)
        {
            // Names allocates strings itself, so it has to run before the first counter is read.
            string was = Names();
            long b = GC.GetAllocatedBytesForCurrentThread();
            // The phases are called one by one instead of through field.Step, so that a counter
            // can be read between them. The columns of the output follow this order: dynamics, AI
            // FixedUpdate, game loop, AI LateUpdate.
            DynamicsManager.Instance.FixedUpdate();
            long b2 = GC.GetAllocatedBytesForCurrentThread();
            IAiManager.Instance!.FixedUpdate();
            long b3 = GC.GetAllocatedBytesForCurrentThread();
            GameLoop.Step();
            long b4 = GC.GetAllocatedBytesForCurrentThread();
            IAiManager.Instance!.LateUpdate();
            long b5 = GC.GetAllocatedBytesForCurrentThread();
            foreach (CarDynamics car in field.Cars)
            {
                var driver = Zorvik.Tests.Ai.DriversField.DriverOf(car);
                long a = GC.GetAllocatedBytesForCurrentThread();
                // This update runs after b5 was read, so its bytes aren't in the four columns. It
                // is a real update, and what it changes in the driver carries over into the next
                // step.
                driver.UpdateAI(1f / 60f, true);
                long z = GC.GetAllocatedBytesForCurrentThread();
                // Formatting allocates too, but z has already been read. Lines for cars precede
                // the numbered line of their step.
                if (z != a) writer.WriteLine($"   {driver.CurrentFsmState!.GetType().Name} {z - a} origin {driver.AiData!.LastVelocityComputationOrigin} v {car.LongitudinalVelocity:f0} invalid {driver.Pathfinder!.InvalidityType}");
            }
            // Steps in which the four phases allocate nothing are left out, even if a driver
            // changed state. Otherwise the states before and after are added when they differ,
            // which links an allocation to a transition.
            if (b5 != b) writer.WriteLine($"{i} {b2 - b} {b3 - b2} {b4 - b3} {b5 - b4} {(was == Names() ? "" : was + " -> " + Names())}");
        }
        field.End();
    }

    private sealed class Cruisers : KivoAiManager
    {
        protected override void FetchAiBehaviours(List<IStatesAiBehaviour> aiBehaviours)
        {
            foreach (Dynamics car in DynamicsManager.Instance.DynamicsList)
            {
                // The count is read before the new item is appended. With a list that starts
                // empty, the first car gets 5, the second 6 and the twentieth 24, so no two cars
                // get the same value.
                aiBehaviours.Add(new Zorvik.Tests.Ai.Cruiser(car, 5f + aiBehaviours.Count));
                // The index ^1 is the behaviour appended just above, so the list and the manager
                // share one instance.
                AddAiBehaviour(aiBehaviours[^1], car);
            }
        }
    }

    /// <summary>
    /// Compares the bytes allocated by the whole process with those of the calling thread, with and
    /// without multithreading. The difference is what other threads allocated, and the case with
    /// one car shows how much of it remains without a field.
    /// </summary>
    [Theory]
    [InlineData(false, 20)]
    [InlineData(true, 20)]
    [InlineData(true, 1)]
    public void Workers(bool multi, int count)
    {
        DynamicsManager vehicles = DynamicsManager.Instance;
        // The flag belongs to the shared instance and would outlive this test, which is why it is
        // set to false at the end.
        vehicles.IsMultiThreaded = multi;
        var road = Zorvik.Tests.Vehicle.LineRoad.Straight();
        // Twenty cars stand side by side from x = -38 to x = 38, 4 apart. A single car stands at
        // -38.
        for (int i = 0; i < count; i++) road.Add(new Vector3(4f * i - 38f, 0f, -700f)).IsAutomatic = true;
        IAiManager manager = new Cruisers();
        // The cars are on the road before this point, because Cruisers builds its behaviours from
        // the list of existing cars.
        manager.Initialize();
        manager.RaiseEvent((int)IAiManager.EventType.RaceInit, null);
        void Step(int steps)
        {
            for (int i = 0; i < steps; i++)
            {
                // Same order of phases as in Alloc, so the figures of both can be compared.
                vehicles.FixedUpdate();
                manager.FixedUpdate();
                GameLoop.Step();
                manager.LateUpdate();
            }
        }
        Step(1000);
        Thread.Sleep(300);
        Step(300);
        // Appending keeps the results of all cases in one file, which FieldWorkers also uses. Its
        // lines start with "field". Results of earlier runs stay in the file as well.
        using var writer = new StreamWriter("/tmp/workers.txt", append: true);
        for (int r = 0; r < 5; r++)
        {
            // The total is read first here and last below, so the interval of the thread's own
            // counter lies inside that of the total. Passing true asks for an exact total instead
            // of an estimate.
            long total = GC.GetTotalAllocatedBytes(true), own = GC.GetAllocatedBytesForCurrentThread();
            Step(300);
            long ownNow = GC.GetAllocatedBytesForCurrentThread(), totalNow = GC.GetTotalAllocatedBytes(true);
            // Divided by the 300 steps of a round, so the figures are bytes per step. Five rounds
            // show whether the rate is steady.
            writer.WriteLine($"multi {multi} {count}: total {(totalNow - total) / 300f:f1} own {(ownNow - own) / 300f:f1}");
        }
        manager.Delete();
        vehicles.IsMultiThreaded = false;
    }

    /// <summary>
    /// Measures the same as Workers, but with a field that races on an oval. The third case also
    /// raises effect events.
    /// </summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void FieldWorkers(bool multi, bool fx)
    {
        DynamicsManager.Instance.IsMultiThreaded = multi;
        Zorvik.TrackNetwork.RacingLine line = Zorvik.Tests.Tracks.Lines.Oval(600f, 80f, 14f);
        line.Item(100).IsBrakingPoint = true;
        var field = new Zorvik.Tests.Ai.DriversField(line);
        for (int i = 0; i < 20; i++)
        {
            var car = field.Add(-10f - 8f * i, i % 2 == 0 ? 2.5f : -2.5f, isHero: i == 0);
            car.ExtraDampingCoefficient = 20f - i;
            car.AreFxEventsRaised = fx;
            // The empty handler gives the event a subscriber that allocates nothing itself, so
            // additional bytes in this case come from raising the events and not from handling
            // them.
            if (fx) car.FxEventHandler += (_, _) => { };
        }
        field.Begin();
        field.Step(20f);
        Thread.Sleep(300);
        field.Step(10f);
        using var writer = new StreamWriter("/tmp/workers.txt", append: true);
        for (int r = 0; r < 5; r++)
        {
            long total = GC.GetTotalAllocatedBytes(true), own = GC.GetAllocatedBytesForCurrentThread();
            // Five seconds at 60 steps per second are the 300 steps by which the results are
            // divided.
            field.Step(5f);
            long ownNow = GC.GetAllocatedBytesForCurrentThread(), totalNow = GC.GetTotalAllocatedBytes(true);
            writer.WriteLine($"field multi {multi} fx {fx}: total {(totalNow - total) / 300f:f1} own {(ownNow - own) / 300f:f1}");
        }
        field.End();
        DynamicsManager.Instance.IsMultiThreaded = false;
    }

    /// <summary>
    /// Logs how drivers deal with a car that stands still on the track. 75 simulated seconds are
    /// 4500 steps, and every sixth is written, which makes 750 lines.
    /// </summary>
    [Fact]
    public void StandingCar()
    {
        Zorvik.TrackNetwork.RacingLine line = Zorvik.Tests.Tracks.Lines.Oval(900f, 90f, 14f);
        // Turns a distance into an item index by dividing by 5 and truncating. The first braking
        // point is item 90 (450 / 5), the second lies half a lap further on.
        for (int bend = 0; bend < 2; bend++) line.Item((int)((450f + bend * line.Length / 2f) / 5f)).IsBrakingPoint = true;
        var field = new Zorvik.Tests.Ai.DriversField(line);
        CarDynamics standing = field.Add(350f);
        // The three moving cars start at 0, -12 and -24, well short of the standing car at 350,
        // and alternate between the two sides of the line.
        for (int i = 0; i < 3; i++) field.Add(-12f * i, i % 2 == 0 ? 2f : -2f);
        field.Begin();
        standing.TryLockMotion(true);
        CarDynamics[] cars = [.. field.Cars];
        using var writer = new StreamWriter("/tmp/standing.txt");
        // Index of the car whose view is logged, from 0 to 3 with these four cars.
        int w = int.Parse(Environment.GetEnvironmentVariable("SCRATCH_WATCH") ?? "1");
        for (int i = 0; i < 75 * 60; i++)
        {
            field.Step();
            CarDynamics car = cars[w];
            var ai = (IStatesAiBehaviour)car.AiBehaviour!;
            RacingLineAnalyzer a = car.RacingLineAnalyzer!;
            OpponentAvoidanceData? f = ai.AvoidanceSystem!.FollowedOpponent;
            if (i % 6 != 0) continue;
            // Lists opponents with a distance offset between -25 and 150. A time above 1e9 is
            // printed as 99 to keep the line short, and the letters P, L, C and S appear for the
            // flags that are set. The invariant culture keeps the decimal point the same on every
            // machine.
            string near = string.Join(' ', (ai.AvoidanceSystem.OpponentsAvoidanceData ?? []).Where(o => o.RacingLineDistanceOffset is > -25f and < 150f).Select(o => string.Create(CultureInfo.InvariantCulture,
                $"[{Array.IndexOf(cars, o.Dynamics)} G={o.RacingLineDistanceOffset:f1} n={o.NoseToTail:f1} x={o.LocalOffset.X:f1}/{o.LocalOverlappingCoefficient.X:f2} ttc={(o.TTC > 1e9 ? 99 : o.TTC):f2} clr={o.CLR:f1} f={o.FollowSpeed:f0} {(o.IsHavingPriority ? "P" : "")}{(o.IsLateralOpponent ? "L" : "")}{(o.CanBeCollidedAhead ? "C" : "")}{(o.IsCollidableOnSameLane ? "S" : "")}]")));
            // Draws the first map with one character per cell. Repulsions of 0, 5 and 10 become
            // ".+#", the same signs as in TrackAvoidanceMapTests.
            string map = string.Concat(ai.AvoidanceSystem.Maps[0].RepulsionMap.Select(r => r == 0f ? '.' : r < 10f ? '+' : '#'));
            writer.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{i / 60f,6:f1} {(car.IsOverlappingOpponent ? "TOUCH" : "")} s={a.MainDistance,6:f0} v={car.LongitudinalVelocity,5:f1} want={ai.AiData!.RequestedVelocity,5:f1} path={ai.AiData.PathAnticipatedVelocity,5:f1} gas={ai.EnginePedalPosition,4:f2} brake={ai.BrakingControlPedalPosition,4:f2} steer={ai.SteeringControlPosition,5:f2} aside={a.LateralDeviation,5:f1} {ai.CurrentFsmState?.GetType().Name[4..8]} follow={(f is null ? "-" : Array.IndexOf(cars, f.Dynamics).ToString())} {(ai.CurrentFsmState as KivoOvertakingState)?.LastCancellation} {map} {near}"));
        }
        field.End();
    }

    /// <summary>
    /// Lets the AI drive every car on each circuit in turn and writes one line of lap times,
    /// contacts and rescues per circuit.
    /// </summary>
    [Fact]
    public void AllCircuits()
    {
        AssetsBuilder.Build(_folder);
        // AutoFlush writes each line at once, so finished circuits can be read even if a later one
        // ends the run.
        using var writer = new StreamWriter("/tmp/circuits.txt") { AutoFlush = true };
        foreach (var plan in Zorvik.Assets.Series.SeriesCircuits.All)
        {
            // The name has to match exactly. Without the variable, all circuits are driven.
            if (Environment.GetEnvironmentVariable("SCRATCH_TRACK") is { } only && only != plan.LevelName) continue;
            GameLoop.Stop();
            GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = _folder });
            Zorvik.Tests.Ai.DriversField.ProvideSettings();
            Scenes.Load("TestDrive", additive: true);
            var drive = Scenes.FindComponent<TestDrive>()!;
            int count = int.Parse(Environment.GetEnvironmentVariable("SCRATCH_RIVALS") ?? "7");
            (drive._circuit, drive._rivalCount) = (plan.LevelName, count);
            // Waits up to 900 steps, 15 simulated seconds, for the car to appear. Circuit and
            // number of rivals are set before, since they must be known when the scene starts to
            // step. A car still missing after that ends the test with an exception.
            for (int i = 0; i < 900 && drive.Car is null; i++) GameLoop.Step();
            CarDynamics own = drive.Car!.Dynamics;
            // The player's car gets a driver as well, and it is initialized before the race
            // begins.
            var ai = new KivoAiBehaviour(own);
            own.AiBehaviour = ai;
            own.IsAutomatic = true;
            ai.OnRaceInitialization(null);
            drive.Begin();
            // The position in this array identifies a car in all arrays below and in
            // SCRATCH_WATCH.
            CarDynamics[] cars = [.. DynamicsManager.Instance.DynamicsList.Cast<CarDynamics>()];
            int rescues = 0, touches = 0;
            bool[] was = new bool[cars.Length];
            float[] lapAt = new float[cars.Length], best = new float[cars.Length];
            int[] laps = new int[cars.Length];
            foreach (CarDynamics car in cars) car.EventHandler += (_, type) => rescues += type == EventType.BackOnTrack ? 1 : 0;
            // The race lasts 3.6 times the lap record. A record of 100 s gives 360 s, or 21600
            // steps.
            float limit = plan.LapRecord * 3.6f;
            for (int step = 0; step < 60 * limit; step++)
            {
                GameLoop.Step();
                // The trace covers the first 60 seconds with five lines per second.
                if (Environment.GetEnvironmentVariable("SCRATCH_WATCH") is { } wt && step % 12 == 0 && step < 60 * 60)
                {
                    CarDynamics car = cars[int.Parse(wt)];
                    var d = (IStatesAiBehaviour)car.AiBehaviour!;
                    writer.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{step / 60f:f1} s={car.RacingLineAnalyzer!.MainDistance:f0} v={car.LongitudinalVelocity:f1} aside={car.RacingLineAnalyzer.LateralDeviation:f1} want={d.AiData!.RequestedVelocity:f0} follow={d.AvoidanceSystem!.FollowSpeed:f0} gas={d.EnginePedalPosition:f2} brake={d.BrakingControlPedalPosition:f2} steer={d.SteeringControlPosition:f2} {d.CurrentFsmState?.GetType().Name} locked={car.IsMotionLocked} gear={car.GearBox.Ratio} clutch={car.Clutch.Position:f1} touch={car.IsOverlappingOpponent} invalid={d.Pathfinder!.InvalidityType}"));
                }
                for (int i = 0; i < cars.Length; i++)
                {
                    // Counts the step in which a contact begins, not each step it lasts. Both cars
                    // of a pair count it, so the summary halves the sum.
                    if (cars[i].IsOverlappingOpponent && !was[i]) touches++;
                    was[i] = cars[i].IsOverlappingOpponent;
                    // Truncation gives the number of completed laps: 2.4 lap lengths are 2. A car
                    // just behind the line at the start also gets 0.
                    int lap = (int)(cars[i].RacingLineAnalyzer!.MainDistance / cars[i].RaceLapLength);
                    // Continues only when the lap number rises, so a car that rolls back over the
                    // line and crosses it again isn't timed twice.
                    if (lap <= laps[i]) continue;
                    float time = step / 60f - lapAt[i];
                    // The first lap includes the standing start and can't be the best, but it sets
                    // the time from which the second is measured. With crossings at 95 s and 183
                    // s, the best lap is 88 s. A value of 0 means no timed lap yet.
                    if (lap > 1 && (best[i] == 0f || time < best[i])) best[i] = time;
                    (laps[i], lapAt[i]) = (lap, step / 60f);
                }
            }
            writer.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{plan.LevelName,-14} record {plan.LapRecord:f1} best {string.Join(' ', best.Select(b => b.ToString("f1")))} touches {touches / 2} rescues {rescues} laps {string.Join(' ', cars.Select(c => (c.RacingLineAnalyzer!.MainDistance / c.RaceLapLength).ToString("f2")))}"));
        }
    }

    /// <summary>
    /// Runs one race and logs contacts, the running order every five seconds and, on request, the
    /// state of one car.
    /// </summary>
    [Fact]
    public void Race()
    {
        AssetsBuilder.Build(_folder);
        string level = Environment.GetEnvironmentVariable("SCRATCH_TRACK") ?? "Larkmoor";
        int rivals = int.Parse(Environment.GetEnvironmentVariable("SCRATCH_RIVALS") ?? "7");
        float seconds = float.Parse(Environment.GetEnvironmentVariable("SCRATCH_TIME") ?? "200");
        // The default of -1 turns off the trace of a single car.
        int watched = int.Parse(Environment.GetEnvironmentVariable("SCRATCH_WATCH") ?? "-1");
        // Any value turns this on, as only its presence is tested. It decides whether the manager
        // is initialized before the race events.
        bool loops = Environment.GetEnvironmentVariable("SCRATCH_LOOPS") is not null;
        using var writer = new StreamWriter(_out, append: false);
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = _folder });
        // The catalogue with the AI settings is in the database before the scene loads, so that it
        // can be found while the cars are created.
        var database = new SceneObject("database").AddComponent<Database.DatabaseManager>();
        var catalog = DataAsset.Create<AiSettingsCatalog>();
        catalog.SetDescription(AiSettingsRecords.Build().Description!);
        database.Catalogs.Add(catalog);
        Scenes.Load("TestDrive", additive: true);
        var drive = Scenes.FindComponent<TestDrive>()!;
        (drive._circuit, drive._rivalCount) = (level, rivals);
        for (int i = 0; i < 900 && drive.Car is null; i++) GameLoop.Step();
        drive.Begin();
        CarDynamics[] cars = [.. DynamicsManager.Instance.DynamicsList.Cast<CarDynamics>()];
        int[] touches = new int[cars.Length], rescues = new int[cars.Length];
        for (int i = 0; i < cars.Length; i++)
        {
            // All handlers created in a for loop share the variable i, which equals cars.Length
            // after the loop. The copy gives each handler its own index.
            int at = i;
            cars[i].Inputs = null;
            cars[i].IsAutomatic = true;
            // The fastest starts last.
            float slow = 1f - i / MathF.Max(1f, cars.Length - 1f);
            // With eight cars, the damping falls from 35 for car 0 through 20 for car 3 to 0 for
            // car 7. The lower limit of 1 in the divisor avoids dividing by zero with a single
            // car, which then gets 35.
            cars[i].ExtraDampingCoefficient = 35f * slow;
            cars[i].EventHandler += (_, type) => rescues[at] += type == EventType.BackOnTrack ? 1 : 0;
        }
        var manager = new Manager();
        if (loops) manager.Initialize();
        // The loop below uses the AiBehaviour of each car without a null check, so the race has to
        // be set up before it.
        manager.RaiseEvent((int)IAiManager.EventType.RaceInit, null);
        manager.RaiseEvent((int)IAiManager.EventType.VehiclesPlaced, null);
        manager.RaiseEvent((int)IAiManager.EventType.RaceBegin, null);
        var order = new List<string>();
        // Element 0 sums the time spent overtaking and element 1 the time spent recovering. Both
        // add up over all cars, so three cars overtaking for one second count as 3 s.
        float[] stateTimes = new float[6];
        bool[] wasTouching = new bool[cars.Length];
        float offRoad = 0f;
        for (int step = 0; step < 60 * seconds; step++)
        {
            GameLoop.Step();
            manager.FixedUpdate();
            manager.LateUpdate();
            float time = step / 60f;
            for (int i = 0; i < cars.Length; i++)
            {
                bool touching = cars[i].IsOverlappingOpponent;
                // As in AllCircuits, only the start of a contact counts. Here the counts stay
                // separate for each car and aren't halved.
                if (touching && !wasTouching[i])
                {
                    touches[i]++;
                    // The flag doesn't tell which car was touched, so the nearest one by distance
                    // between positions is taken.
                    int o = Enumerable.Range(0, cars.Length).Where(k => k != i).MinBy(k => Vector3.Distance(cars[k].Position, cars[i].Position));
                    Vector3 way = cars[o].Position - cars[i].Position;
                    // Splits the offset along the axes of this car, to tell a hit from behind from
                    // one at the side.
                    float along = cars[i].GetLocalVectorZ(way), beside = cars[i].GetLocalVectorX(way);
                    // For two cars facing the same way, one sees the other ahead and the other
                    // sees it behind, so the contact is logged from the rear car. A sideways
                    // offset above 1.5 is called SIDE: along=3 and beside=0.4 give REAR.
                    if (along > 0f || MathF.Abs(along) < 0.01f)
                        writer.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{time,6:f1} touch {i}->{o} at {cars[i].RacingLineAnalyzer!.MainDistance,6:f0} v={cars[i].LongitudinalVelocity:f0} {(MathF.Abs(beside) > 1.5f ? "SIDE" : "REAR")} along={along:f1} beside={beside:f1} dv={cars[i].LongitudinalVelocity - cars[o].LongitudinalVelocity:f1} {Name(i)} {Name(o)}"));
                }
                wasTouching[i] = touching;
                if (((IStatesAiBehaviour)cars[i].AiBehaviour!).CurrentFsmState is KivoOvertakingState) stateTimes[0] += 1 / 60f;
                if (((IStatesAiBehaviour)cars[i].AiBehaviour!).CurrentFsmState is KivoRecoveryState) stateTimes[1] += 1 / 60f;
                RacingLineAnalyzer line = cars[i].RacingLineAnalyzer!;
                // Adds one step for each car off the road, so this total too is summed over the
                // field.
                if (RacePathfinderHelper.IsOffRoad(line.NearestItem!, RacePathfinderHelper.GetLateralDeviationDistance(line.NearestItem!, cars[i].Position))) offRoad += 1 / 60f;
            }
            if (watched >= 0 && step % 6 == 0)
            {
                var ai = (IStatesAiBehaviour)cars[watched].AiBehaviour!;
                CarDynamics car = cars[watched];
                RacingLineAnalyzer line = car.RacingLineAnalyzer!;
                OpponentAvoidanceData? f = ai.AvoidanceSystem!.FollowedOpponent;
                // Uses a narrower window than StandingCar, 25 in both directions, which keeps
                // lines readable in a dense field.
                string near = string.Join(' ', (ai.AvoidanceSystem.OpponentsAvoidanceData ?? []).Where(o => MathF.Abs(o.RacingLineDistanceOffset) < 25f).Select(o => string.Create(CultureInfo.InvariantCulture,
                    $"[{Array.IndexOf(cars, o.Dynamics)} G={o.RacingLineDistanceOffset:f1} n={o.NoseToTail:f1} x={o.LocalOffset.X:f1}/{o.LocalOverlappingCoefficient.X:f2} ttc={(o.TTC > 1e9 ? 99 : o.TTC):f2} clr={o.CLR:f1} f={o.FollowSpeed:f0} {(o.IsHavingPriority ? "P" : "")}{(o.IsLateralOpponent ? "L" : "")}{(o.CanBeCollidedAhead ? "C" : "")}{(o.IsCollidableOnSameLane ? "S" : "")}]")));
                var over = ai.CurrentFsmState as KivoOvertakingState;
                writer.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{time,6:f1} s={line.MainDistance,6:f0} v={car.LongitudinalVelocity,5:f1} want={ai.AiData!.RequestedVelocity,5:f1} path={ai.AiData.PathAnticipatedVelocity,5:f1} gas={ai.EnginePedalPosition,4:f2} brake={ai.BrakingControlPedalPosition,4:f2} steer={ai.SteeringControlPosition,5:f2} aside={line.LateralDeviation,5:f1} {ai.CurrentFsmState?.GetType().Name[4..8]} follow={(f is null ? "-" : Array.IndexOf(cars, f.Dynamics).ToString())} lat={Short(ai.AvoidanceSystem.LateralOpponentsDistances)} {over?.LastCancellation} {near}"));
            }
            if (step % 300 == 0)
            {
                // Lists car indices from the leader to the last. Since higher indices have less
                // damping, overtaking shows as high numbers moving to the left.
                string now = string.Join(' ', cars.Select((car, i) => (car, i)).OrderByDescending(p => p.car.RacingLineAnalyzer!.MainDistance).Select(p => p.i));
                writer.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{time,6:f1} order {now}  lead {cars.Max(c => c.RacingLineAnalyzer!.MainDistance):f0} last {cars.Min(c => c.RacingLineAnalyzer!.MainDistance):f0}"));
            }
        }
        writer.WriteLine($"touches {string.Join(' ', touches)} rescues {string.Join(' ', rescues)} overtaking {stateTimes[0]:f1}s recovering {stateTimes[1]:f1}s offroad {offRoad:f1}s");
        manager.Delete();

        string Name(int i) => ((IStatesAiBehaviour)cars[i].AiBehaviour!).CurrentFsmState!.GetType().Name[4..8];
        // Distances above 1e9 stand for no opponent on that side and are printed as a dash.
        static string Short(Vector2 v) => $"{(v.X > 1e9 ? "-" : v.X.ToString("f1"))}/{(v.Y > 1e9 ? "-" : v.Y.ToString("f1"))}";
    }
}
