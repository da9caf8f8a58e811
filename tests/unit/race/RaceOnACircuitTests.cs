/*
 * Runs a shipped race on its real circuit and compares markers, starting positions and measured
 * times with the plan of the road. The constructor restarts the game with the shipped content,
 * loads the level, then the race, and takes the chrono that results. `AddRacer` registers cars
 * with `_mode`, `Run` carries out a placing routine, and `MetresToGo` reads where the cars stand.
 * The timing test drives a lap and measures the crossings itself, independently of the chrono.
 */
using System.Collections;
using Vehicle;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Series;
using Zorvik.Driving;
using Zorvik.Kivo.Catalogs;
using Zorvik.Races;
using Zorvik.Tests.Game;
using Zorvik.Tests.Vehicle;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Race;

/// <summary>Tests a shipped race on its circuit.</summary>
public sealed class RaceOnACircuitTests : ShippedGameTest
{
    /// <summary>
    /// Index of the circuit and also the offset of its race from the first single race, so the two
    /// lists must have the same order.
    /// </summary>
    private const int Circuit = 2;

    private readonly CircuitPlan _plan = SeriesCircuits.All[Circuit];
    private readonly KivoRace _race = RaceRecords.Build().Races[SeriesIds.SingleRaces + Circuit];
    private readonly RaceDebug _mode;
    private readonly RaceModeSettings _settings;
    private readonly RaceChrono _chrono;

    public RaceOnACircuitTests()
    {
        // The loop has to be restarted before the level is loaded, because the options decide
        // which content folder it comes from.
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = ShippedFolder });
        StaticConstructorAttribute.Initialize();
        Scenes.Load(_plan.LevelName, additive: true);
        _mode = new SceneObject("race").AddComponent<RaceDebug>();
        _settings = _mode.SceneObject.AddComponent<RaceModeSettings>();
        _mode.ModeSettings = _settings;
        IAsyncOperation load = _settings.Load(_race);
        load.Execute();
        // Loading advances with the frames. The limit keeps a load that never ends from hanging
        // the test.
        for (int i = 0; i < 60 && !load.IsDone; i++)
            StepFrames(1);
        _chrono = _settings.Chrono!;
        SceneObject track = CurrentTrack.SceneObject!;
        // Tells the track which material each mesh collider has. A collider without a renderer
        // passes null.
        var surfaces = track.AddComponent<TrackMeshColliderToMaterial>();
        foreach (MeshCollider collider in track.GetComponentsInChildren<MeshCollider>())
            surfaces.TryAddMaterial(collider, collider.GetComponent<Renderer>()?.SharedMaterial);
    }

    [Fact]
    public void MarkersStandOnTheRoadAThirdOfTheLapApart()
    {
        Assert.Equal(["Start", "Checkpoint#1", "Checkpoint#2"], _chrono.CheckpointSequence.Select(static marker => marker.Name));
        for (int i = 0; i < 3; i++)
        {
            // The markers are expected at 0, 1/3 and 2/3 of the road's length. A dot product near
            // 1 means that marker and road point the same way.
            var expected = _plan.Road.At(_plan.Road.Length * i / 3f);
            Transform marker = _chrono.Markers[i].Transform;
            Assert.InRange(Vector3.Distance(expected.Position, marker.Position), 0f, 1f);
            Assert.Equal(1f, Vector3.Dot(expected.Forward, marker.Forward), 0.01f);
        }
        // On a closed circuit the start also serves as the end, which is why the sequence has
        // three markers.
        Assert.Equal((_race.LapCount, true), (_settings.LapCount, _chrono.EndIsStart()));
    }

    [Fact]
    public void MarkerMeshesFitTheWidthOfTheRoad()
    {
        float width = _plan.Road.At(0f).HalfWidth * 2f;
        SceneObject posts = Below(_chrono.Markers[0]);
        SceneObject banner = Below(_chrono.Markers[1]);
        var sides = posts.AddComponent<RaceMarkerMeshSides>();
        sides._left = Below(sides);
        sides._right = Below(sides);
        // The mesh is 4 m wide, so the banner's width is its scale times 4.
        banner.AddComponent<MeshFilter>().SharedMesh = new Mesh("Banner")
        {
            Vertices = [Vector3.Zero, new Vector3(4f, 0f, 0f), Vector3.Up],
            Triangles = [0, 1, 2],
        };
        banner.AddComponent<MeshRenderer>();
        var stretched = banner.AddComponent<RaceMarkerMeshStretched>();
        // Gives the new components a frame to start before they are placed.
        StepFrames(1);
        sides.PlaceMesh(_chrono.Markers[0].SplineTime);
        stretched.PlaceMesh(_chrono.Markers[1].SplineTime);

        Vector3 across = sides._right.Transform.Position - sides._left.Transform.Position;
        // The marker's posts stand one metre inside the edges of the road.
        Assert.Equal(width - 2f, across.Length, 0.5f);
        // The vector runs from the left post to the right one, so swapped posts would give -1.
        Assert.Equal(1f, Vector3.Dot(across.Normalized, _chrono.Markers[0].Transform.Right), 0.01f);
        float ratio = banner.Transform.LocalScale.X;
        Assert.Equal(_plan.Road.At(_plan.Road.Length / 3f).HalfWidth * 2f - 2f, ratio * 4f, 0.5f);
        var look = new PropertyBlock();
        banner.GetComponent<MeshRenderer>()!.GetPropertyBlock(look);
        // The texture repeats as often as the mesh is stretched, so its pattern keeps its
        // proportions.
        Assert.Equal(ratio, look.GetVector("_MainTex_ST").X);
    }

    // Tests three ways to place the cars. The distances are from their noses to the start line, in metres.
    [Fact]
    public void VehiclePlacerPutsCarsAtTheirStartingPositions()
    {
        for (int i = 0; i < 3; i++)
            AddRacer();
        var placer = new VehiclePlacer(_mode, _race, _settings);
        for (int i = 0; i < 3; i++)
            placer.AddRacerInitialRank(_mode.Racers[i], 2 - i);
        Run(placer.SpawnRacersFromStartingLocationsRoutine());
        Assert.Equal([20, 12, 4], MetresToGo());
        Run(placer.SpawnRacersInStaggeredRowsRoutine());
        // The staggered rows follow the order of the racers instead of their ranks, so the first
        // car is now at the line.
        Assert.Equal([0, 8, 16], MetresToGo());
        Vector3[] places = [.. _mode.Racers.Select(static racer => racer.Actor!.Dynamics.Position)];
        Vector3 right = _chrono.Start!.Transform.Right;
        // Neighbours stand on different sides: the second car more than 3 m to the right of the
        // first, the third as far to the left of the second.
        Assert.True(Vector3.Dot(places[1] - places[0], right) > 3f && Vector3.Dot(places[2] - places[1], right) < -3f);

        // The routine places the cars and then waits for drivers. These cars have no drivers, so the test stops the routine.
        float lap = _plan.Road.Length;
        IEnumerator rolling = placer.SpawnRacersRollingRoutine(0.9f, 0f, mainRacerPosition: 1, lap, seed: 7, 30f, 30f);
        RoutineEx waiting = RoutineManager.Start(rolling);
        StepFrames(3);
        // Starting at 0.9 of the lap leaves a tenth of it to the line. The main racer, at position
        // 1, stands there, with the others 30 m ahead and behind.
        float gap = lap * 0.1f;
        int[] expected = [(int)MathF.Round(gap - 30f), (int)MathF.Round(gap), (int)MathF.Round(gap + 30f)];
        Assert.All(MetresToGo().Zip(expected), static pair => Assert.InRange(pair.First - pair.Second, -6, 6));
        RoutineManager.Stop(waiting);
    }

    [Theory]
    [InlineData(0.9f, 0f, -500f)]
    [InlineData(0.1f, 0.05f, -4750f)]
    [InlineData(0.05f, 0.1f, -250f)]
    public void RollingStartBeginsBehindTheLine(float startTime, float raceStartTime, float distance) =>
        Assert.Equal(distance, VehiclePlacer.GetReferenceDistance(startTime, raceStartTime, lapLength: 5000f), 0.01f);

    // The times are exact at any frame rate.
    [Theory]
    [InlineData(60)]
    [InlineData(30)]
    [InlineData(144)]
    public void LapAndSectorTimesAreExactAtAnyFrameRate(int pictures)
    {
        Racer racer = AddRacer();
        var placer = new VehiclePlacer(_mode, _race, _settings);
        // A higher rank stands farther back, which gives the car a run-up before it crosses the
        // start.
        placer.AddRacerInitialRank(racer, 5);
        Run(placer.SpawnRacersFromStartingLocationsRoutine());
        _mode.BeginRace();
        var car = (CarDynamics)racer.Actor!.Dynamics;
        car.TryLockMotion(false);
        var driver = new LineDriver(car);
        car.Inputs = driver;
        CapsuleCollider front = ((CarCollider)car.Collider).FrontCapsule!;
        // From the capsule's middle to the centre of its round end. Adding the radius to the
        // distance of that centre gives the foremost point, even when the car meets the line at an
        // angle.
        Vector3 side = Vector3.Right * (front.Height * 0.5f - front.Radius);
        List<(string Marker, float Sign)> passes = [];
        foreach (IRaceMarker marker in _chrono.Markers)
        {
            marker.OnGameModeStarted(_mode);
            marker.MarkerPassedEvent += (marker, _, correction, sign) =>
            {
                passes.Add((marker.Name, sign));
                // The correction is the time since the actual crossing, so it can't exceed one
                // frame or one physics step, whichever is longer.
                Assert.InRange(correction, 0f, MathF.Max(Clock.FrameTime, Clock.FixedStep));
            };
        }
        List<double> crossings = [];
        float before = float.MinValue;
        float then = Clock.FixedTime;
        // Allows 150 seconds of game time for four crossings: the start, two checkpoints and the
        // start again.
        for (int i = 0; i < pictures * 150 && crossings.Count < 4; i++)
        {
            driver.UpdateInputs();
            GameLoop.Step(1.0 / pictures);
            // Not every frame has a physics step.
            if (Clock.FixedTime == then)
                continue;
            IRaceMarker next = _chrono.Markers[crossings.Count % 3];
            float right = next.Plane.GetDistanceToPoint(car.GetPoint(front.Center + side));
            float left = next.Plane.GetDistanceToPoint(car.GetPoint(front.Center - side));
            float past = MathF.Max(right, left) + front.Radius;
            // A marker's plane has no edges, so the car can cross it elsewhere on the circuit.
            // Crossings count only within 30 m of the marker.
            bool isNear = Vector3.Distance(car.Position, next.Transform.Position) < 30f;
            if (isNear && before < 0f && past >= 0f)
                crossings.Add(Clock.FixedTime - (Clock.FixedTime - then) * past / (past - before));
            // Away from the marker the last distance is forgotten, so that it isn't compared with
            // the distance to another marker.
            before = isNear ? past : float.MinValue;
            then = Clock.FixedTime;
        }
        // Lets the event of the last crossing arrive.
        StepFrames(5);
        Assert.Equal([("Start", 1f), ("Checkpoint#1", 1f), ("Checkpoint#2", 1f), ("Start", 1f)], passes);
        RacerProgression times = racer.Progression!;
        for (int i = 0; i < 3; i++)
            Assert.Equal(crossings[i + 1] - crossings[i], times.GetSectorById(i)!.SectorTime, 0.001);
        Assert.True(times.GetLapTime(0, out float lap));
        Assert.Equal(crossings[3] - crossings[0], lap, 0.001);
        Assert.Equal(lap, Enumerable.Range(0, 3).Sum(i => times.GetSectorById(i)!.SectorTime), 0.001f);
        Assert.InRange(times.TopSpeed, 150, 360);
    }

    /// <summary>
    /// The racer has no input device and no rendered view. It needs the finished chrono, so call
    /// this after the race is loaded. The order of the calls is the order in `_mode.Racers`, on
    /// which the expected distances depend.
    /// </summary>
    private Racer AddRacer()
    {
        CarDynamics car = RoadCar.MakeUnplaced(instantiate: static car =>
            car.SceneObject.AddComponent<Actor>().Initialize("Ada", profile: null)
        );
        car.HasCollision = true;
        car.DisableGroundCollision();
        car.TryStart();
        var racer = new Racer(
            _mode,
            car.GetComponent<Actor>()!,
            RacerViewType.UnRendered,
            0,
            Racer.NoDevice,
            TouchController.Config.None,
            null,
            0
        );
        _mode.Racers.Add(racer);
        racer.OnGameModeStart(_chrono, _chrono.MakeCheckpoints(), _settings.LapCount, Racer.NoDevice);
        return racer;
    }

    /// <summary>
    /// Suits routines that end by themselves within 60 frames. One that waits for drivers would
    /// fail the assertion.
    /// </summary>
    private static void Run(IEnumerator placing)
    {
        RoutineEx routine = RoutineManager.Start(placing);
        for (int i = 0; i < 60 && !routine.IsDone; i++)
            StepFrames(1);
        Assert.True(routine.IsDone);
    }

    private int[] MetresToGo() =>
        [
            .. _mode.Racers.Select(static racer =>
            {
                Dynamics car = racer.Actor!.Dynamics;
                // The distance is negative before the line and belongs to the car's origin. At
                // -22.3 m, with the nose 2.3 m ahead of the origin, 20 m remain.
                return (int)MathF.Round(-car.RacingLineDistance - car.Collider.LocalBounds.Max.Z);
            }),
        ];

    /// <summary>
    /// The child starts at its parent's place, because its own local position is kept.
    /// </summary>
    private static SceneObject Below(global::Engine.Component parent)
    {
        var child = new SceneObject("Part");
        child.Transform.SetParent(parent.Transform, keepWorldPlace: false);
        return child;
    }
}
