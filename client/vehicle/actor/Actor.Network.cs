using Zorvik.Network;
using Zorvik.Vehicle;

namespace Vehicle;

/// <summary>The player at another device who drives the car, in a race over the network.</summary>
public sealed partial class Actor
{
    private NetworkClientPlayer? _networkClientPlayer;

    /// <summary>The car signs him in, and ends him when he goes.</summary>
    public NetworkClientPlayer? NetworkClientPlayer
    {
        get => _networkClientPlayer;
        set
        {
            if (_networkClientPlayer is { } previous)
            {
                previous.EventHandler -= HandleClientPlayerEvent;
                SyncMultiplayerManager.Instance.TryRemoveClientPlayer(previous.Id);
                previous.Dispose();
            }
            _networkClientPlayer = value;
            if (value is null) return;
            value.EventHandler += HandleClientPlayerEvent;
            SyncMultiplayerManager.Instance.TryAddClientPlayer(value);
        }
    }

    /// <summary>The player of this car has left, and nobody drives it any more.</summary>
    public bool IsNetworkClientPlayerDisconnected => _isNetworkClientPlayerDisconnected;
    public bool IsRemotlyControlled => _networkClientPlayer is { IsControlledRemotely: true };

    public void DisposeClientPlayer()
    {
        if (_networkClientPlayer is null) return;
        NetworkClientPlayer = null;
        _isNetworkClientPlayerDisconnected = true;
    }

    private void HandleClientPlayerEvent(ClientPlayer sender, ClientPlayerMessage message)
    {
        if (message.ClientPlayerMessageType == (byte)NetworkClientPlayerMessageType.Disconnection) DisposeClientPlayer();
    }
}
