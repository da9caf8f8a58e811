using Zorvik.Vehicle;

namespace Zorvik.Driving;

// After the last lap the place stands, and the car goes on by itself: the player reads how it went.
public sealed partial class TestDrive
{
    /// <summary>The share of the possible speed on the way back.</summary>
    private const float RestfulCourage = 0.7f;

    [Authored] internal RaceResult _result = null!;

    private LineDriver? _relief;
    private float _raceTime;

    /// <summary>The player has driven all laps of the race.</summary>
    public bool IsFinished { get; private set; }

    private void OnLapFinished(float time)
    {
        if (_race is null || IsFinished) return;
        _raceTime += time;
        if (_laps!.Lap < _race.LapCount) return;
        IsFinished = true;
        _laps.End();
        _hud.Finish();
        CarDynamics car = _car!.Dynamics;
        car.Inputs = _relief = new LineDriver(car) { Courage = RestfulCourage };
        var standing = new Standing(car);
        standing.Update();
        _result.Show(standing.Position, standing.CarCount, _raceTime, _laps.BestTime);
    }

    private void ForgetFinish()
    {
        (IsFinished, _raceTime) = (false, 0f);
        if (_relief is null) return;
        _relief = null;
        _car!.Dynamics.Inputs = _controls;
        _result.Hide();
    }
}
