namespace Zorvik.UI;

/// <summary>Shows one player in a list.</summary>
public abstract class IPlayerCard : BaseGridLayoutSubItem
{
    private Listeners<Action<IPlayerCard, bool>> _cardSelectedEvent;

    /// <summary>Told the card, and whether it is chosen now.</summary>
    public event Action<IPlayerCard, bool> CardSelectedEvent
    {
        add => _cardSelectedEvent.Add(value);
        remove => _cardSelectedEvent.Remove(value);
    }

    public abstract void Init(object? data);
    public abstract void Deactivate(object? data);

    public virtual void Select(bool select)
    {
        ActivateHighlight(select);
        _cardSelectedEvent.Alive?.Invoke(this, select);
    }

    public virtual void ActivateHighlight(bool activate)
    {
    }
}
