namespace Zorvik.Driving;

// Nobody stays in the gravel.
public sealed partial class TestDrive
{
    /// <summary>Metres that a car may be below or beside the road, and seconds that it may lie on its side.</summary>
    private const float MostBelow = 12f, MostAside = 75f, MostLying = 2.5f;

    private float _lyingSince;

    private bool IsLost()
    {
        Vector3 place = _car!.Dynamics.Position, way = place - _line.PointAt(_timer!.Point);
        bool isLying = _car.Dynamics.UpVector.Y < 0.35f;
        _lyingSince = isLying ? _lyingSince + Clock.FrameTime : 0f;
        return way.Y < -MostBelow || way.SquareLength > MostAside * MostAside || _lyingSince > MostLying;
    }

    private void PutBack()
    {
        _lyingSince = 0f;
        int point = _line.Find(_car!.Dynamics.Position);
        _car.Place(_line.PointAt(point) + Vector3.Up * 0.05f, _line.RotationAt(point), isStart: false);
        _timer!.Jump(_car.Dynamics.Position);
        _camera.Jump();
        _hud.Tell(DriveMessage.BackOnTrack);
    }
}
