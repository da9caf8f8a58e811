using Zorvik.UI;

namespace Rewards;

/// <summary>A window that shows what the player has won. Others wait until it has closed.</summary>
public abstract class IRewardUI : BaseUIHandler, IModalWindow
{
    private Listeners<Action<IModalWindow>> _windowClosedEvent;

    public event Action<IModalWindow> WindowClosedEvent { add => _windowClosedEvent.Add(value); remove => _windowClosedEvent.Remove(value); }

    public virtual ModalWindowOrder Order => ModalWindowOrder.Prize;

    public virtual void Show()
    {
        if (MenuContext is not null) OnFocusEnter();
    }

    public virtual void Hide()
    {
        if (MenuContext is not null) OnFocusExit();
        _windowClosedEvent.Alive?.Invoke(this);
    }

    public virtual void Enqueue() => ModalWindowQueue.Instance.Enqueue(this, 0);
}
