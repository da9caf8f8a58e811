namespace Zorvik.UI.RaceHUD;

/// <summary>
/// Moves the minimap if the player uses keys or a gamepad, which need no space for thumbs. The map only reads its position when its meshes are
/// created, so connecting a device during the race changes nothing.
/// </summary>
public sealed class MiniMapOffsetDeviceConnectionHandler : DeviceConnectionHandler
{
    /// <summary>As a fraction of the screen.</summary>
    [Authored]
    internal Vector2 _miniMapOffset;

    public Vector2 MiniMapOffset
    {
        get => _miniMapOffset;
        set => _miniMapOffset = value;
    }

    protected override void OnFirstDeviceAttached() => Move(_miniMapOffset);

    protected override void OnLastDeviceDetached() => Move(-_miniMapOffset);

    private void Move(Vector2 way)
    {
        if (GetComponent<MiniMapRenderer>() is { } map)
            map.Center += way;
    }
}
