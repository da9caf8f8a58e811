using System.Collections;

namespace Zorvik.Vehicle;

/// <summary>
/// A situation that ends with the vehicle standing somewhere else. The main thread puts it there a moment later, and until the context is
/// off the vehicle passes through all others.
/// </summary>
public abstract class RelocatingContext(Dynamics dynamics) : BaseContext(dynamics)
{
    /// <summary>How long the context waits, in real seconds.</summary>
    private const float Delay = 0.1f;

    // Grows each time the context is cleared: what was begun before comes too late.
    private volatile int _clearCount;

    private volatile bool _isRelocating;

    /// <summary>The vehicle is being moved, from the decision until the context is cleared, or until nothing has to be moved.</summary>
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

    public override void ClearVelocity()
    {
    }

    protected override void SimulateActivationState(float deltaTime)
    {
    }

    protected override void SimulateActivatedState(float deltaTime)
    {
    }

    protected override void SimulateDeactivationState(float deltaTime)
    {
    }

    protected void BeginRelocation()
    {
        if (IsRelocating) return;
        _isRelocating = true;
        int clearings = _clearCount;
        if (Common.IsOnMainThread()) StartRoutine(clearings);
        else MainThread.Post(() => StartRoutine(clearings));
    }

    // Both are called on the main thread.

    protected virtual bool IsFarEnough => true;
    protected abstract void Relocate();

    private void StartRoutine(int clearings)
    {
        if (clearings != _clearCount) return;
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
        if (clearings == _clearCount) Relocate();
    }
}
