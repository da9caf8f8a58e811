namespace Zorvik.UI;

/// <summary>Base class for a player in a list.</summary>
public abstract class IPlayerCard : BaseGridLayoutSubItem
{
    private Listeners<Action<IPlayerCard, bool>> _cardSelectedEvent;

    /// <summary>Raised with the card and whether it's selected now.</summary>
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

    public virtual void ActivateHighlight(bool activate) { }
}
