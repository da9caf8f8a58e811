namespace Zorvik.Network;

public delegate void SyncMultiplayerManagerEvent(SyncMultiplayerManager sender, ClientPlayerMessage message);

/// <summary>
/// Joins the players of a race to the transport between their devices. Messages are handled on the main thread, in the order in which they
/// came.
/// </summary>
public sealed partial class SyncMultiplayerManager : TrueSingleton<SyncMultiplayerManager>
{
    private const string Tag = "Zorvik.Network";

    /// <summary>Seconds of lag in a millisecond of ping, which goes both ways.</summary>
    private const float LagPerPing = 0.0005f;

    private readonly Dictionary<int, ClientPlayer> _clientPlayersById = [];
    private ISyncMultiplayerWrapper? _wrapper;
    private ClientPlayer? _heroClientPlayer;
    private Listeners<SyncMultiplayerManagerEvent> _eventHandler;

    /// <summary>Hears what concerns the race as a whole, and what no player understands. A handler is never there twice.</summary>
    public event SyncMultiplayerManagerEvent EventHandler { add => _eventHandler.Add(value); remove => _eventHandler.Remove(value); }

    /// <summary>The transport. Taking it away ends the race for all players.</summary>
    public ISyncMultiplayerWrapper? Wrapper
    {
        get => _wrapper;
        set
        {
            if (ReferenceEquals(_wrapper, value)) return;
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

    /// <summary>Seconds; -1 without a transport.</summary>
    public float LagTimeWithServer => _wrapper is null ? -1f : _wrapper.PingInMilliseconds * LagPerPing;

    public ClientPlayer[] ClientPlayers => [.. _clientPlayersById.Values];
    public int ClientPlayerCount => _clientPlayersById.Count;
    public ClientPlayer? HeroClientPlayer => _heroClientPlayer;

    /// <summary>While there is no connection the message is dropped.</summary>
    public void SendMessage(ClientPlayerMessage message)
    {
        byte[] bytes = message.ToDataBuffer();
        if (IsConnected) _wrapper!.SendMessage(bytes, message.IsReliable);
        if (message.IsTemporary) message.Dispose();
    }

    /// <summary>Hands over what has come for the player already. False when the number is taken.</summary>
    public bool TryAddClientPlayer(ClientPlayer clientPlayer)
    {
        if (clientPlayer.IsHero)
        {
            _header ??= new ClientPlayerMessage(0, clientPlayer.Id, true, false, ClientPlayerMessage.DataBufferSize);
            _heroClientPlayer = clientPlayer;
        }
        if (!_clientPlayersById.TryAdd(clientPlayer.Id, clientPlayer)) return false;
        DeliverPending(clientPlayer.Id, clientPlayer);
        return true;
    }

    /// <summary>The player's owner disposes it.</summary>
    public bool TryRemoveClientPlayer(int clientPlayerId)
    {
        if (!_clientPlayersById.Remove(clientPlayerId, out ClientPlayer? player)) return false;
        if (ReferenceEquals(player, _heroClientPlayer)) _heroClientPlayer = null;
        return true;
    }

    public bool TryGetClientPlayer(int clientPlayerId, out ClientPlayer? clientPlayer) =>
        _clientPlayersById.TryGetValue(clientPlayerId, out clientPlayer);

    /// <summary>Tells every player that the connection is gone, and lets go of them.</summary>
    public bool TryDisconnect()
    {
        if (_clientPlayersById.Count == 0) return false;
        foreach (int id in _clientPlayersById.Keys.ToArray()) TryDisconnectClient(id);
        Clear();
        return true;
    }

    /// <summary>The hero's measurement, or the mean of all players' when there is no hero.</summary>
    public bool TryGetAverageLagTime(out float averageLagTime)
    {
        if (_heroClientPlayer is not null) return _heroClientPlayer.TryGetAverageLagTimeWithClients(out averageLagTime);
        float sum = 0f;
        int count = 0;
        foreach (ClientPlayer player in _clientPlayersById.Values)
        {
            if (!player.TryGetAverageLagTimeWithClients(out float lag)) continue;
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
        if (MainThread.IsCurrent) action();
        else MainThread.Post(action);
    }

    private bool TryDisconnectClient(int clientPlayerId)
    {
        if (!_clientPlayersById.TryGetValue(clientPlayerId, out ClientPlayer? player)) return false;
        Deliver(player, new ClientPlayerMessage(0, clientPlayerId, true, isTemporary: true, ClientPlayerMessage.DataBufferSize));
        return true;
    }

    /// <summary>A number that another player has is refused before anything changes.</summary>
    private bool TryChangePlayerId(int oldId, int newId)
    {
        if (_clientPlayersById.ContainsKey(newId) || !_clientPlayersById.Remove(oldId, out ClientPlayer? player)) return false;
        player.SetId(newId);
        _clientPlayersById.Add(newId, player);
        DeliverPending(oldId, player);
        return true;
    }

    private void Clear()
    {
        foreach (ClientPlayer player in _clientPlayersById.Values) player.Dispose();
        _clientPlayersById.Clear();
        _heroClientPlayer = null;
        ClearMessages();
    }
}
