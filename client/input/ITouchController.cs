/// <summary>Controls that the race's display shows.</summary>
public abstract class ITouchController : IGameController
{
    public enum Control
    {
        Accelerator = 0,
        Brake = 1,
        SteerLeft = 2,
        SteerRight = 3,
        Handbrake = 4,
        VirtualWheel = 5,
        DRS = 6,

        /// <summary>Stands for none.</summary>
        Count = 7,
    }

    private protected Listeners<Action<Control, bool>> _showControlEvent;

    /// <summary>A control is pressed, or with false released.</summary>
    public event Action<Control, bool> ShowControlEvent { add => _showControlEvent.Add(value); remove => _showControlEvent.Remove(value); }

    public virtual void Initialize()
    {
    }

    public virtual void DestroyController() => _showControlEvent = default;

    public override void EnableController(bool enabled)
    {
        base.EnableController(enabled);
        Enabled = enabled;
    }
}
