using Zorvik.Vehicle;

namespace Zorvik.Driving;

// Nobody stays behind the barriers. The car notices by itself when it can't help itself; the player may ask for it sooner.
public sealed partial class TestDrive
{
    private void OnCarEvent(object sender, EventType eventType)
    {
        if (eventType != EventType.BackOnTrack || _state != State.Driving) return;
        _camera.Jump();
        _hud.Tell(DriveMessage.BackOnTrack);
    }
}
