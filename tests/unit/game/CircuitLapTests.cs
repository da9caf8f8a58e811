using Zorvik.Assets;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Circuits;
using Zorvik.Assets.Series;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Game;

/// <summary>Every circuit of the calendar, as it ships.</summary>
public sealed class CircuitLapTests : ShippedGameTest
{
    /// <summary>The circuits and the car's simulation modes. The simplified mode, which rivals use, is only tested on one circuit.</summary>
    public static TheoryData<string, DynamicsSimulationMode> Circuits =>
        new([
            .. SeriesCircuits.All.Select(static circuit => (circuit.LevelName, DynamicsSimulationMode.Normal)),
            ("Larkmoor", DynamicsSimulationMode.Simplified),
            // These circuits are driven in reverse.
            ("LarkmoorReverse", DynamicsSimulationMode.Normal),
            ("MirageFlatsReverse", DynamicsSimulationMode.Normal),
        ]);

    /// <summary>A car that corners better than any that players can build.</summary>
    private static CarNumbers BestCar
    {
        get
        {
            CarNumbers car = CarDescriptions.Cars[0];
            const float most = 0.75f;
            return car with
            {
                Mass = car.Mass.AtLevel(most),
                FrontGrip = car.FrontGrip.AtLevel(most),
                RearGrip = car.RearGrip.AtLevel(most),
                Downforce = car.Downforce.AtLevel(most),
                Drag = car.Drag.AtLevel(most),
            };
        }
    }

    // A hole, a step, a wall across the road or a bend that is too tight keeps the driver from finishing the lap in time.
    [Theory]
    [MemberData(nameof(Circuits))]
    public void AiDriverFinishesALapInTimeOnEveryCircuit(string level, DynamicsSimulationMode mode)
    {
        Racer racer = StartSoloDrive(level).MainRacer!;
        var car = (CarDynamics)racer.Actor!.Dynamics;
        racer.Actor.IsAutomatic = true;
        car.ForceSimulationMode(mode);
        float widest = 0f;
        float time = 0f;
        var film = new Film(car);
        for (int i = 0; i < 60 * 240 && !racer.Progression!.GetLapTime(0, out time); i++)
        {
            StepFrames(1);
            film.Judge();
            // Skip the first 30 s, in which the driver moves from the grid to the racing line.
            if (racer.Progression.LapTimeInSeconds > 30f)
                widest = MathF.Max(widest, MathF.Abs(car.RacingLineAnalyzer!.LateralDeviation));
        }
        CircuitPlan plan = SeriesCircuits.All.Single(circuit => circuit.LevelName == level.Replace("Reverse", ""));
        Assert.InRange(time, plan.LapRecord, plan.LapRecord * 1.15f);
        // The shortest lap time that the services accept is slightly below that of a perfect driver in the best car.
        RacingLine line = Track.Current!.SceneObject!.GetComponent<RacingLineComponent>()!.RacingLine!;
        float perfect = new LapSimulation(line, BestCar).LapTime;
        Assert.InRange(plan.LeastLapSeconds, perfect * 0.94f, perfect * 0.99f);
        Assert.True(widest < 5f, $"{widest} m off the line");
        Assert.Equal("", film.Faults);
    }

    /// <summary>
    /// Checks the view from behind the car: the whole car is visible, and the camera is neither behind a wall nor below the ground.
    /// </summary>
    private sealed class Film(CarDynamics car)
    {
        private readonly Dictionary<string, (int Count, Vector3 First)> _faults = [];

        public string Faults =>
            string.Join(", ", _faults.Select(static fault => $"{fault.Key}: {fault.Value.Count} pictures from {fault.Value.First} on"));

        public void Judge()
        {
            Camera eye = CameraManager.MainFrameCurrentCamera!;
            Vector3 place = eye.Transform.Position;
            Vector3 roof = car.Position + Vector3.Up;
            Vector3 way = place - roof;
            if (Physics.RayCast(roof, way.Normalized, way.Length, out RayHit wall) && wall.Collider.Surface == SurfaceKind.Wall)
                Note("behind a wall");
            if (!Physics.RayCast(place, Vector3.Down, 12f, out RayHit ground) || ground.Distance < 0.3f)
                Note("in the ground");
            foreach (float x in new[] { -0.95f, 0.95f })
            {
                if (!IsInSight(new Vector3(x, 0.1f, -2.5f)))
                    Note("without the rear");
                if (!IsInSight(new Vector3(x, 0.1f, 2.5f)))
                    Note("without the front");
            }

            bool IsInSight(Vector3 corner)
            {
                Vector3 seen = eye.WorldToViewportPoint(car.Transform.TransformPoint(corner));
                return seen is { X: >= 0f and <= 1f, Y: >= 0f and <= 1f, Z: > 0f };
            }
        }

        private void Note(string fault)
        {
            (int count, Vector3 first) = _faults.GetValueOrDefault(fault, (0, car.Position));
            _faults[fault] = (count + 1, first);
        }
    }
}
