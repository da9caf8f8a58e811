namespace Zorvik.TrackNetwork;

/// <summary>Follows the camera into the track's tunnels.</summary>
public sealed class TrackRenderSettingsTrigger : Engine.Component
{
    private static Action<bool>? _enterTunnelEvent;

    /// <summary>Told whether the camera goes in or out.</summary>
    public static event Action<bool>? EnterTunnelEvent
    {
        add => _enterTunnelEvent = _enterTunnelEvent - value + value;
        remove => _enterTunnelEvent -= value;
    }
}
