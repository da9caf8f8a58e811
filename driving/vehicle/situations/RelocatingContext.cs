using System.Collections;

namespace Zorvik.Vehicle;

/// <summary>Base of the contexts that move the vehicle to another position. Meanwhile, the vehicle can't collide with others.</summary>
public abstract class RelocatingContext(Dynamics dynamics) : BaseContext(dynamics)
{
    /// <summary>Delay before the vehicle is moved, in real seconds.</summary>
    private const float Delay = 0.1f;

    // Incremented whenever the context is cleared, to cancel a relocation that was started before.
    private volatile int _clearCount;

    private volatile bool _isRelocating;

    /// <summary>Whether the vehicle is being moved, or was moved since the last <see cref="Clear"/>.</summary>
    protected bool IsRelocating => _isRelocating;

    public override void Start()
    {
        base.Start();
        Clear();
    }

    public override void Stop()
    {
        base.Stop();
        Clear();
    }

    public virtual void Clear()
    {
        _clearCount++;
        _isRelocating = false;
        _dynamics.DisableOpponentCollision(false);
    }

    public override void Destroy()
    {
        _clearCount++;
        base.Destroy();
    }

    public override void ClearVelocity() { }

    protected override void SimulateActivationState(float deltaTime) { }

    protected override void SimulateActivatedState(float deltaTime) { }

    protected override void SimulateDeactivationState(float deltaTime) { }

    protected void BeginRelocation()
    {
        if (IsRelocating)
            return;
        _isRelocating = true;
        int clearings = _clearCount;
        if (Common.IsOnMainThread())
            StartRoutine(clearings);
        else
            MainThread.Post(() => StartRoutine(clearings));
    }

    // Relocate moves the vehicle. It is only called if IsFarEnough is true. Both run on the main thread.

    protected virtual bool IsFarEnough => true;
    protected abstract void Relocate();

    private void StartRoutine(int clearings)
    {
        if (clearings != _clearCount)
            return;
        if (!IsFarEnough)
        {
            _isRelocating = false;
            return;
        }
        _dynamics.DisableOpponentCollision();
        RoutineManager.Start(RelocateLater(clearings));
    }

    private IEnumerator RelocateLater(int clearings)
    {
        yield return Delay;
        if (clearings == _clearCount)
            Relocate();
    }
}
