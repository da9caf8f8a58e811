namespace Zorvik.Network;

public delegate void SyncMultiplayerManagerEvent(SyncMultiplayerManager sender, ClientPlayerMessage message);

/// <summary>Exchanges messages between the players of a race. Received messages are handled on the main thread, in order.</summary>
public sealed partial class SyncMultiplayerManager : TrueSingleton<SyncMultiplayerManager>
{
    private const string Tag = "Zorvik.Network";

    /// <summary>Converts a ping in milliseconds to a latency in seconds, which is half the ping.</summary>
    private const float LagPerPing = 0.0005f;

    private readonly Dictionary<int, ClientPlayer> _clientPlayersById = [];
    private ISyncMultiplayerWrapper? _wrapper;
    private ClientPlayer? _heroClientPlayer;
    private Listeners<SyncMultiplayerManagerEvent> _eventHandler;

    /// <summary>Raised for messages that no player handles, such as messages about the whole race. A handler is never added twice.</summary>
    public event SyncMultiplayerManagerEvent EventHandler
    {
        add => _eventHandler.Add(value);
        remove => _eventHandler.Remove(value);
    }

    /// <summary>The transport between the devices. Setting it to null disconnects and removes all players.</summary>
    public ISyncMultiplayerWrapper? Wrapper
    {
        get => _wrapper;
        set
        {
            if (ReferenceEquals(_wrapper, value))
                return;
            if (_wrapper is not null)
            {
                _wrapper.ReceiveMessage -= HandleReceiveMessageEvent;
                _wrapper.DisconnectPlayer -= HandleDisconnectPlayerEvent;
                _wrapper.ChangePlayerId -= HandleChangePlayerIdEvent;
            }
            _wrapper = value;
            if (_wrapper is null)
            {
                TryDisconnect();
                return;
            }
            _wrapper.ReceiveMessage += HandleReceiveMessageEvent;
            _wrapper.DisconnectPlayer += HandleDisconnectPlayerEvent;
            _wrapper.ChangePlayerId += HandleChangePlayerIdEvent;
        }
    }

    public bool IsConnected => _wrapper is { IsConnected: true };

    /// <summary>Latency to the server in seconds; -1 without a transport.</summary>
    public float LagTimeWithServer => _wrapper is null ? -1f : _wrapper.PingInMilliseconds * LagPerPing;

    public ClientPlayer[] ClientPlayers => [.. _clientPlayersById.Values];
    public int ClientPlayerCount => _clientPlayersById.Count;
    public ClientPlayer? HeroClientPlayer => _heroClientPlayer;

    /// <summary>Sends a message, or drops it while there is no connection.</summary>
    public void SendMessage(ClientPlayerMessage message)
    {
        byte[] bytes = message.ToDataBuffer();
        if (IsConnected)
            _wrapper!.SendMessage(bytes, message.IsReliable);
        if (message.IsTemporary)
            message.Dispose();
    }

    /// <summary>Adds a player, and delivers the messages that arrived earlier. Returns false if the ID is taken.</summary>
    public bool TryAddClientPlayer(ClientPlayer clientPlayer)
    {
        if (clientPlayer.IsHero)
        {
            _header ??= new ClientPlayerMessage(0, clientPlayer.Id, true, false, ClientPlayerMessage.DataBufferSize);
            _heroClientPlayer = clientPlayer;
        }
        if (!_clientPlayersById.TryAdd(clientPlayer.Id, clientPlayer))
            return false;
        DeliverPending(clientPlayer.Id, clientPlayer);
        return true;
    }

    /// <summary>Removes a player without disposing it.</summary>
    public bool TryRemoveClientPlayer(int clientPlayerId)
    {
        if (!_clientPlayersById.Remove(clientPlayerId, out ClientPlayer? player))
            return false;
        if (ReferenceEquals(player, _heroClientPlayer))
            _heroClientPlayer = null;
        return true;
    }

    public bool TryGetClientPlayer(int clientPlayerId, out ClientPlayer? clientPlayer) =>
        _clientPlayersById.TryGetValue(clientPlayerId, out clientPlayer);

    /// <summary>Notifies every player that the connection is lost, and removes them.</summary>
    public bool TryDisconnect()
    {
        if (_clientPlayersById.Count == 0)
            return false;
        foreach (int id in _clientPlayersById.Keys.ToArray())
            TryDisconnectClient(id);
        Clear();
        return true;
    }

    /// <summary>Gets the average latency to the other players in seconds. Returns false if nothing was measured yet.</summary>
    public bool TryGetAverageLagTime(out float averageLagTime)
    {
        if (_heroClientPlayer is not null)
            return _heroClientPlayer.TryGetAverageLagTimeWithClients(out averageLagTime);
        float sum = 0f;
        int count = 0;
        foreach (ClientPlayer player in _clientPlayersById.Values)
        {
            if (!player.TryGetAverageLagTimeWithClients(out float lag))
                continue;
            sum += lag;
            count++;
        }
        averageLagTime = count == 0 ? -1f : sum / count;
        return count > 0;
    }

    internal void SimulationLocallySetted(int clientPlayerId) => _wrapper?.SimulationLocallySetted(clientPlayerId);

    internal void NetworkError(int clientPlayerId, int causeId, int dataInMilliseconds) =>
        _wrapper?.NetworkError(clientPlayerId, causeId, dataInMilliseconds);

    protected override void OnNullify()
    {
        Wrapper = null;
        Clear();
        base.OnNullify();
    }

    private void HandleDisconnectPlayerEvent(int clientPlayerId) => OnMainThread(() => TryDisconnectClient(clientPlayerId));

    private void HandleChangePlayerIdEvent(int oldId, int newId) => OnMainThread(() => TryChangePlayerId(oldId, newId));

    private static void OnMainThread(Action action)
    {
        if (MainThread.IsCurrent)
            action();
        else
            MainThread.Post(action);
    }

    private bool TryDisconnectClient(int clientPlayerId)
    {
        if (!_clientPlayersById.TryGetValue(clientPlayerId, out ClientPlayer? player))
            return false;
        Deliver(player, new ClientPlayerMessage(0, clientPlayerId, true, isTemporary: true, ClientPlayerMessage.DataBufferSize));
        return true;
    }

    /// <summary>Changes a player's ID. Returns false if no player has the old ID, or if the new ID is taken.</summary>
    private bool TryChangePlayerId(int oldId, int newId)
    {
        if (_clientPlayersById.ContainsKey(newId) || !_clientPlayersById.Remove(oldId, out ClientPlayer? player))
            return false;
        player.SetId(newId);
        _clientPlayersById.Add(newId, player);
        DeliverPending(oldId, player);
        return true;
    }

    private void Clear()
    {
        foreach (ClientPlayer player in _clientPlayersById.Values)
            player.Dispose();
        _clientPlayersById.Clear();
        _heroClientPlayer = null;
        ClearMessages();
    }
}
