namespace Zorvik.Network;

// Received bytes are queued until the main thread handles them.
public sealed partial class SyncMultiplayerManager
{
    /// <summary>Messages of this type are dropped. The game never sends them, so they can only be an attack.</summary>
    private const byte GiveUpMessageType = 10;

    /// <summary>Maximum for each player. Sufficient for a device that is still loading the race while the others drive.</summary>
    private const int MaxPendingMessages = 1000;

    private readonly Lock _receivedMessageDataBuffersLocker = new();
    private readonly Queue<byte[]> _receivedMessageDataBuffers = [];

    // Messages that arrived before their player was added.
    private readonly Dictionary<int, Queue<ClientPlayerMessage>> _clientPlayerMessagesById = [];

    // Reads the first fields of every message. Null until the device's own player is known.
    private ClientPlayerMessage? _header;
    private bool _isHandlingMessages;

    private void HandleReceiveMessageEvent(byte[]? buffer)
    {
        if (buffer is null)
            return;
        if (buffer.Length == 0)
        {
            MainThread.Post(static () => Logger.Log(Tag, "HandleReceiveMessageEvent: Invalid messageSize"));
            return;
        }
        lock (_receivedMessageDataBuffersLocker)
            _receivedMessageDataBuffers.Enqueue(buffer);
        OnMainThread(HandleReceivedMessageDataBuffers);
    }

    private void HandleReceivedMessageDataBuffers()
    {
        // A message that arrives while another is being handled waits for its turn.
        if (_isHandlingMessages)
            return;
        _isHandlingMessages = true;
        while (TryTakeBuffer(out byte[]? buffer))
        {
            try
            {
                Handle(buffer!);
            }
            catch (Exception error)
            {
                Logger.LogWarning(Tag, $"HandleReceivedMessageDataBuffers exception: {error}");
            }
        }
        _isHandlingMessages = false;
    }

    private bool TryTakeBuffer(out byte[]? buffer)
    {
        lock (_receivedMessageDataBuffersLocker)
            return _receivedMessageDataBuffers.TryDequeue(out buffer);
    }

    private void Handle(byte[] buffer)
    {
        if (_header is not { } header)
            return;
        switch ((MessageType)buffer[0])
        {
            case MessageType.ServerDisconnection:
                Wrapper = null;
                break;
            case MessageType.ClientPlayer:
                header.SetFromDataBuffer(buffer);
                HandleClientPlayerMessage(header);
                break;
        }
    }

    private void HandleClientPlayerMessage(ClientPlayerMessage header)
    {
        if (header.ClientPlayerMessageType == GiveUpMessageType)
            return;
        RacerData? racer = FindRacer(header.Id);
        // This device simulates the car itself, so messages about it from other devices are invalid.
        if (racer is { IsLocal: true })
            return;
        if (_clientPlayersById.TryGetValue(header.Id, out ClientPlayer? player))
            Deliver(player, header);
        else if (header.Id == -1)
            RaiseEvent(header);
        else if (racer is not null)
            QueueMessage(header);
    }

    private RacerData? FindRacer(int id)
    {
        IReadOnlyList<RacerData> racers = _wrapper?.RacerDataArray ?? [];
        for (int i = 0; i < racers.Count; i++)
            if (racers[i].PlayerId == id)
                return racers[i];
        return null;
    }

    private void QueueMessage(ClientPlayerMessage header)
    {
        if (!_clientPlayerMessagesById.TryGetValue(header.Id, out Queue<ClientPlayerMessage>? pending))
        {
            pending = [];
            _clientPlayerMessagesById.Add(header.Id, pending);
        }
        if (pending.Count == MaxPendingMessages)
            pending.Dequeue();
        pending.Enqueue(new ClientPlayerMessage(header));
    }

    private void DeliverPending(int pendingId, ClientPlayer player)
    {
        if (!_clientPlayerMessagesById.Remove(pendingId, out Queue<ClientPlayerMessage>? pending))
            return;
        foreach (ClientPlayerMessage message in pending)
        {
            if (message.Id != player.Id)
                message.SetId(player.Id);
            Deliver(player, message);
        }
    }

    private void Deliver(ClientPlayer player, ClientPlayerMessage message)
    {
        if (!player.TryReceiveMessageFromServer(message))
            RaiseEvent(message);
    }

    private void RaiseEvent(ClientPlayerMessage message)
    {
        try
        {
            _eventHandler.Alive?.Invoke(this, message);
        }
        catch (Exception error)
        {
            Logger.LogWarning(Tag, $"RaiseEvent exception: {error}");
        }
        if (message.IsTemporary)
            message.Dispose();
    }

    private void ClearMessages()
    {
        _clientPlayerMessagesById.Clear();
        _header?.Dispose();
        _header = null;
        lock (_receivedMessageDataBuffersLocker)
            _receivedMessageDataBuffers.Clear();
    }
}
