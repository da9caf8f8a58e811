namespace Zorvik.UI.RaceHUD;

/// <summary>Who plays with keys or a gamepad needs no room for his thumbs: the map beside it lies elsewhere for him. It has to be there before the map's first frame.</summary>
public sealed class MiniMapOffsetDeviceConnectionHandler : DeviceConnectionHandler
{
    /// <summary>In parts of the screen.</summary>
    [Authored] internal Vector2 _miniMapOffset;

    public Vector2 MiniMapOffset { get => _miniMapOffset; set => _miniMapOffset = value; }

    protected override void OnFirstDeviceAttached() => Move(_miniMapOffset);
    protected override void OnLastDeviceDetached() => Move(-_miniMapOffset);

    private void Move(Vector2 way)
    {
        if (GetComponent<MiniMapRenderer>() is { } map) map.Center += way;
    }
}
