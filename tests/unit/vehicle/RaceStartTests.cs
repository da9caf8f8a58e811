using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>Standing and rolling starts into a race.</summary>
public sealed class RaceStartTests : EngineTest
{
    private static DynamicsManager Manager => DynamicsManager.Instance;

    public override void Dispose()
    {
        Manager.StartContextType = null;
        base.Dispose();
    }

    [Theory]
    [InlineData(1f, 0.5f)]
    [InlineData(-1f, -0.5f)]
    public void GoodStartAcceleratesTheCarAndBadStartSlowsIt(float success, float scale)
    {
        float usual = Go(success: 0f, scale: 0f, out _);
        float judged = Go(success, scale, out List<float> verdicts);
        Assert.Equal([success], verdicts);
        Assert.True(scale > 0f ? judged > usual * 1.08f : judged < usual * 0.8f, $"{judged} m instead of {usual}");

        static float Go(float success, float scale, out List<float> verdicts)
        {
            CarDynamics car = MakeOnGrid(out StartOfTest start, out List<float> heard);
            verdicts = heard;
            Assert.True(start.IsActivated && start.IsEvaluatingSuccessCoefficient && car.GearBox.IsAtNeutralState);
            car.Inputs = new Driver { Throttle = 1f };
            StepFrames(30);
            Assert.True(start.IsActivated && car.Velocity.Length < 0.1f);

            start.Verdict = (success, scale);
            car.TryLockMotion(false);
            StepFrames(90);
            float distance = car.Distance;
            StepFrames(120);
            // The start phase is over. It happens only once per race.
            Assert.True(start.IsDisabled && !start.IsActivatable());
            EngineObject.DestroyNow(car.SceneObject);
            return distance;
        }
    }

    [Theory]
    [InlineData("pulls away", true)]
    [InlineData("drives by itself", false)]
    [InlineData("is measured", false)]
    [InlineData("restarts", false)]
    public void StartWithoutVerdictIsReportedAsNeutral(string what, bool isReported)
    {
        CarDynamics car = MakeOnGrid(out StartOfTest start, out List<float> verdicts, isAutomatic: what == "drives by itself");
        Assert.Equal(what != "drives by itself", start.IsActivated);
        if (what == "is measured")
            car.HasDataExtracted = true;
        if (what == "restarts")
            car.Restart();
        else
            car.TryLockMotion(false);
        if (what == "pulls away")
            car.LongitudinalVelocity = 12f;
        StepFrames(3);
        Assert.Equal(isReported ? [0f] : [], verdicts);
    }

    [Fact]
    public void StartVerdictFromWorkerIsRaisedOnceOnMainThread()
    {
        CarDynamics car = MakeOnGrid(out StartOfTest start, out List<float> verdicts);
        var args = new StartContextEventArgs { SuccessCoefficient = 0.3f };
        var worker = new Thread(() =>
        {
            start.RaiseEvent(args, isEventRaisedOnMainThread: true);
            start.RaiseEvent(args, isEventRaisedOnMainThread: true);
        });
        // Listeners may stop the car.
        start.EventHandler += (_, _) => car.PauseSimulation(true);
        worker.Start();
        worker.Join();
        Assert.Empty(verdicts);
        StepFrames(1);
        Assert.Equal([0.3f], verdicts);

        worker = new Thread(() => start.RaiseEvent(args, isEventRaisedOnMainThread: true));
        worker.Start();
        worker.Join();
        EngineObject.DestroyNow(car.SceneObject);
        StepFrames(1);
        Assert.Single(verdicts);

        start.CountDownTime = 2f;
        Assert.Equal(0f, start.CountDownTime);
    }

    [Theory]
    [InlineData(100f, 200f, 10f)]
    [InlineData(50f, 0f, 5f)]
    public void RollingStartEndsAtStartPosition(float from, float to, float seconds)
    {
        CarDynamics car = LineRoad.Straight().Add(new Vector3(2f, 0f, 0f));
        car.TryLockMotion(true);
        StepFrames(3);
        float place = car.Position.Z;
        car.SetRollingStartContext(seconds, from, to);
        Assert.Equal(place - seconds * (from + to) / 3.6f / 2f, car.Position.Z, 1f);

        int frames = 0;
        for (; frames == 0 || car.IsRollingStartContextActive; frames++)
        {
            StepFrames(1);
            float share = to == 0f ? frames / 60f / seconds : 1f - (place - car.Position.Z) / (seconds * (from + to) / 3.6f / 2f);
            Assert.Equal(Maths.Lerp(from, to, share) / 3.6f, car.LongitudinalVelocity, 1.5f);
            Assert.Equal(2f, car.Position.X, 0.3f);
        }
        Assert.Equal(place, car.Position.Z, to == 0f ? 1.5f : 3f);
        Assert.InRange(frames / 60f, seconds * 0.85f, seconds * 1.51f);
        StepFrames(2);
        Assert.Equal((to == 0f, to == 0f), (car.IsMotionLocked, car.IsTimeLocked));
    }

    [Fact]
    public void CancelledRollingStartJumpsToStartPosition()
    {
        CarDynamics car = LineRoad.Straight().Add(Vector3.Zero);
        car.TryLockMotion(true);
        StepFrames(2);
        float place = car.Position.Z;
        car.SetRollingStartContext(5f, 80f, 120f);
        StepFrames(60);
        car.IsRollingStartContextActive = false;
        Assert.Equal((place, 120f / 3.6f), (car.Position.Z, car.LongitudinalVelocity));
        StepFrames(10);
        Assert.Equal(place + 120f / 3.6f / 6f, car.Position.Z, 1f);
    }

    private static CarDynamics MakeOnGrid(out StartOfTest start, out List<float> verdicts, bool isAutomatic = false)
    {
        Manager.StartContextType = typeof(StartOfTest);
        CarDynamics car = RoadCar.MakeUnplaced(isHero: true);
        List<float> heard = [];
        verdicts = heard;
        start = (StartOfTest)car.StartContext!;
        EventHandler<StartContextEventArgs> listener = (_, args) => heard.Add(args.SuccessCoefficient);
        start.EventHandler += listener;
        start.EventHandler += listener;
        car.IsAutomatic = isAutomatic;
        RoadCar.Place(car, Vector3.Zero, 0f, RoadCar.MakePlain());
        car.TryLockMotion(true);
        StepFrames(2);
        return car;
    }

    /// <summary>A start context whose verdict is set by the test.</summary>
    private sealed class StartOfTest(Dynamics dynamics) : CarStartContext(dynamics)
    {
        public (float Success, float Scale)? Verdict { get; set; }

        protected override void SimulateActivationState(float deltaTime) => Watch(deltaTime);

        protected override void SimulateActivatedState(float deltaTime) => Watch(deltaTime);

        protected override void SimulateDeactivationState(float deltaTime) => Watch(deltaTime);

        private void Watch(float deltaTime)
        {
            if (!IsEvaluatingSuccessCoefficient)
            {
                ApplyExtraScaleValues();
                _timer += deltaTime;
            }
            else if (Verdict is { } verdict)
            {
                SetResult(verdict.Success, verdict.Scale, verdict.Scale);
                _isActivatable = false;
            }
        }
    }
}
