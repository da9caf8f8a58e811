/*
 * Checks that a directive can slow an AI car so that it finishes a lap in a given time. The car
 * first drives a lap at its own pace, then restarts and drives again under a director whose target
 * is 5 s slower. DriveLap times both runs in the same way, which makes them comparable.
 */
using Vehicle;
using Zorvik.Ai;
using Zorvik.Kivo.Catalogs;
using Zorvik.Tests.Tracks;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Ai;

/// <summary>A qualifying lap with a target time.</summary>
public sealed class DirectiveTests : GameTest
{
    private const float Start = -10f;

    private readonly RacingLine _line = Lines.Oval(900f, 90f, width: 14f);
    private readonly DriversField _field;

    public DirectiveTests()
    {
        for (int bend = 0; bend < 2; bend++)
            _line.Item((int)((450f + bend * _line.Length / 2f) / Lines.Spacing)).IsBrakingPoint = true;
        _field = new DriversField(_line);
    }

    public override void Dispose()
    {
        _field.End();
        base.Dispose();
    }

    /// <summary>
    /// Needs an Actor on the car's scene object, which the test adds when it creates the car. The
    /// race gets its settings before the racer is made, and OnGameModeStart then starts a race of
    /// one lap.
    /// </summary>
    private static Racer MakeRacer(CarDynamics car)
    {
        var race = new SceneObject("race").AddComponent<RaceDebug>();
        RaceModeSettings settings = race.SceneObject.AddComponent<RaceModeSettings>();
        settings.InitializeChrono(new KivoRace(1) { CheckpointCount = 2, MarkerTimes = [0f, 0.3f, 0.6f] });
        race.ModeSettings = settings;
        var racer = new Racer(
            race,
            car.SceneObject.GetComponent<Actor>(),
            RacerViewType.UnRendered,
            0,
            Racer.NoDevice,
            TouchController.Config.None,
            null,
            0
        );
        racer.OnGameModeStart(settings.Chrono, checkpoints: null, lapCount: 1, Racer.NoDevice);
        return racer;
    }

    /// <summary>
    /// Returns the seconds until the car has covered the length of the lap, including the 10 m
    /// before the line, or float.MaxValue after 120 s. The director runs before the step, so its
    /// changes act on that same step.
    /// </summary>
    private float DriveLap(CarDynamics car, IAiDirector? director)
    {
        for (int step = 0; step < 120 * 60; step++)
        {
            if (car.RacingLineAnalyzer!.MainDistance >= _line.Length)
                return step / 60f;
            director?.OnFixedUpdate();
            _field.Step();
        }
        return float.MaxValue;
    }

    [Fact]
    public void LapTimeDirectiveSlowsFastRivalToTargetTime()
    {
        CarDynamics car = _field.Add(Start, instantiate: static made =>
            made.SceneObject.AddComponent<Actor>().Initialize("Ada", profile: null)
        );
        // The rivals in a race are also simulated in this way.
        car.ForceSimulationMode(DynamicsSimulationMode.Simplified);
        _field.Begin();
        float own = DriveLap(car, director: null);
        float targetTime = own + 5f;
        car.Restart();
        car.TryLockMotion(false);

        var director = new IAiDirector();
        director.AddDirective(new KivoFinishLapWithTimeDirective(MakeRacer(car), targetTime, lapsCount: 1));
        director.OnRaceBegin(null);
        // At its own pace the car would be 5 s too early, far outside the 1.5 s allowed.
        Assert.InRange(DriveLap(car, director), targetTime - 1.5f, targetTime + 1.5f);
        _field.Step(1f);
        director.OnFixedUpdate();
        // With the lap finished, the directive must no longer speed up or slow down the car.
        Assert.Equal((0f, 0f), (car.ExtraAccelerationCoefficient, car.ExtraDampingCoefficient));
        director.Delete();
    }
}
