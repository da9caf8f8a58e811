using Zorvik.Network;
using Zorvik.Vehicle;

namespace Vehicle;

// Synchronises the car with the other devices in a network race.
public sealed partial class Actor
{
    private NetworkClientPlayer? _networkClientPlayer;

    /// <summary>
    /// The car's player in a network race. Duels leave it null and register their players directly with <see cref="SyncMultiplayerManager"/>. Setting
    /// it disposes of the previous player.
    /// </summary>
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
            if (value is null)
                return;
            value.EventHandler += HandleClientPlayerEvent;
            SyncMultiplayerManager.Instance.TryAddClientPlayer(value);
        }
    }

    /// <summary>Whether <see cref="DisposeClientPlayer"/> has removed the car's player since the last restart.</summary>
    public bool IsNetworkClientPlayerDisconnected => _isNetworkClientPlayerDisconnected;
    public bool IsRemotlyControlled => _networkClientPlayer is { IsControlledRemotely: true };

    public void DisposeClientPlayer()
    {
        if (_networkClientPlayer is null)
            return;
        NetworkClientPlayer = null;
        _isNetworkClientPlayerDisconnected = true;
    }

    private void HandleClientPlayerEvent(ClientPlayer sender, ClientPlayerMessage message)
    {
        if (message.ClientPlayerMessageType == (byte)NetworkClientPlayerMessageType.Disconnection)
            DisposeClientPlayer();
    }
}
