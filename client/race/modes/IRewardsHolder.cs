namespace Zorvik.Kivo.Race;

/// <summary>Collects the rewards of a race as the services send them. The main rewards come with the result; the rest may follow later.</summary>
public abstract class IRewardsHolder : IDeletable
{
    private Listeners<Action> _mainRewardsReceivedEvent;
    private Listeners<Action> _allRewardsReceivedEvent;

    public event Action MainRewardsReceivedEvent
    {
        add => _mainRewardsReceivedEvent.Add(value);
        remove => _mainRewardsReceivedEvent.Remove(value);
    }

    public event Action AllRewardsReceivedEvent
    {
        add => _allRewardsReceivedEvent.Add(value);
        remove => _allRewardsReceivedEvent.Remove(value);
    }

    public abstract bool IsPlayerWinner { get; }
    public bool AreMainRewardsReceived { get; private set; }
    public bool AreAllRewardsReceived { get; private set; }

    public virtual void Delete()
    {
        _mainRewardsReceivedEvent = default;
        _allRewardsReceivedEvent = default;
    }

    /// <summary>Marks all rewards as not received, for another attempt. Keeps the listeners.</summary>
    public virtual void Clear()
    {
        AreMainRewardsReceived = false;
        AreAllRewardsReceived = false;
    }

    protected void OnMainRewardsReceived()
    {
        AreMainRewardsReceived = true;
        _mainRewardsReceivedEvent.Alive?.Invoke();
    }

    protected void OnAllRewardsReceived()
    {
        AreAllRewardsReceived = true;
        _allRewardsReceivedEvent.Alive?.Invoke();
    }
}
