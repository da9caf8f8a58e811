/*
 * Drives a race car by turning the wishes of a LineDriver into key presses. TakeControl creates
 * the driver, and Watch then compares its wishes with the car's state and passes the result to
 * Hold, which sends a key event when a key's state changes.
 */
using Zorvik.Driving;
using Zorvik.Inputs;
using Zorvik.Race;
using Zorvik.Vehicle;

namespace Zorvik.Visual.World;

/// <summary>A lap that is driven with the keyboard, with the driving aids that players have by default.</summary>
public sealed class LapByKeys : SingleRace
{
    /// <summary>How far the steering may be from its target before a key is pressed or released.</summary>
    private const float Tolerance = 0.12f;

    /// <summary>
    /// The keys that are down now. Hold keeps this in step with the events it has sent.
    /// </summary>
    private readonly HashSet<Key> _pressed = [];
    private LineDriver? _driver;
    private float _time;
    private float _farthest;

    public override string Shows =>
        "a lap driven with key presses. Each lap's time is printed, and the greatest distance from the racing line";
    public override string Variables => "SINGLE_RACE and the other variables of single-race";
    public override float ScreenshotTime =>
        float.TryParse(Environment.GetEnvironmentVariable("SINGLE_RACE_TIME"), out float time) ? time : 60f;
    protected override string DefaultScript => "alone/Larkmoor/1";

    protected override void TakeControl(CarDynamics car)
    {
        _driver = new LineDriver(car) { SpeedShare = 0.9f };
        // The distance isn't reset between laps, so a later lap prints the greatest distance of
        // the whole drive so far.
        RacerProgression.NewLapEvent += lap =>
            Console.WriteLine($"Lap {lap.LapNumber}: {lap.LapTimeInSeconds:0.0} s, at most {_farthest:0.0} m from the line");
    }

    protected override void Watch(CarDynamics car)
    {
        if (_driver is not { } driver)
            return;
        driver.UpdateInputs();
        _time += Clock.FrameTime;
        // The first 5 seconds don't count, so the car's distance at the start can't set the
        // maximum.
        if (_time > 5f)
            _farthest = MathF.Max(_farthest, driver.DistanceFromLine);
        float steering = car.Inputs?.GetSteeringControlPosition() ?? 0f;
        // With a target of 0.5 and a position of 0.3, 0.2 is missing and the right key is held. At
        // 0.4 only 0.1 is missing, so both steering keys are up.
        float missing = driver.Steering - steering;
        Hold(Key.RightArrow, missing > Tolerance);
        Hold(Key.LeftArrow, missing < -Tolerance);
        Hold(Key.UpArrow, driver.Throttle > 0.2f);
        Hold(Key.DownArrow, driver.Brake > 0.2f);
    }

    private void Hold(Key key, bool isHeld)
    {
        // Add and Remove return false when the set already has the wanted state, so a held key
        // isn't pressed again in each frame.
        if (isHeld ? !_pressed.Add(key) : !_pressed.Remove(key))
            return;
        if (isHeld)
            InputDriver.Press(key);
        else
            InputDriver.Release(key);
    }
}
