namespace Zorvik.Network;

public delegate void ClientPlayerEventHandler(ClientPlayer sender, ClientPlayerMessage message);

/// <summary>A driver in a race over the network. Their car is simulated on this device or on another one.</summary>
public abstract class ClientPlayer(int id, bool isHero, bool isSimulatedLocally) : IDisposable
{
    private int _id = id;
    private bool _isSimulatedLocally = isHero || isSimulatedLocally;
    private Listeners<ClientPlayerEventHandler> _eventHandler;

    /// <summary>Raised for this player's messages. A handler is never added twice.</summary>
    public event ClientPlayerEventHandler EventHandler
    {
        add => _eventHandler.Add(value);
        remove => _eventHandler.Remove(value);
    }

    public int Id => _id;
    public bool IsHero { get; } = isHero;
    public bool IsSimulatedLocally => _isSimulatedLocally;
    public bool IsControlledRemotely => !_isSimulatedLocally;

    private static SyncMultiplayerManager Manager => SyncMultiplayerManager.Instance;

    public virtual void SetId(int id) => _id = id;

    /// <summary>Gets the average latency to the other players in seconds. Returns false if nothing was measured yet.</summary>
    public abstract bool TryGetAverageLagTimeWithClients(out float averageLagTime);

    /// <summary>Returns whether this player handles a type of message. Other messages raise the manager's event.</summary>
    public abstract bool IsMessageTypeManaged(byte clientPlayerType);

    /// <summary>Sets whether the car is simulated on this device. Returns false if nothing changes.</summary>
    public virtual bool TrySetSimulationLocally(bool isSimulatedLocally)
    {
        if (_isSimulatedLocally == isSimulatedLocally)
            return false;
        _isSimulatedLocally = isSimulatedLocally;
        Manager.SimulationLocallySetted(_id);
        return true;
    }

    public virtual void SendMessage(ClientPlayerMessage message) => Manager.SendMessage(message);

    /// <summary>Handles a received message. The message object is reused, so copy it with <see cref="ClientPlayerMessage.Set"/> to keep it.</summary>
    public virtual bool TryReceiveMessageFromServer(ClientPlayerMessage message) => IsMessageTypeManaged(message.ClientPlayerMessageType);

    public void Dispose()
    {
        Dispose(true);
        GC.SuppressFinalize(this);
    }

    protected virtual void Dispose(bool disposing) { }

    protected void RaiseEvent(ClientPlayerMessage message)
    {
        try
        {
            _eventHandler.Alive?.Invoke(this, message);
        }
        catch (Exception error)
        {
            Logger.LogWarning("Zorvik.Vehicle", $"RaiseEvent exception: {error}");
        }
        if (message.IsTemporary)
            message.Dispose();
    }

    protected void NetworkError(int causeId, int dataInMilliseconds)
    {
        Logger.Log(GetType().Name, $"NetworkError raised by client :{_id}");
        Manager.NetworkError(_id, causeId, dataInMilliseconds);
    }
}
