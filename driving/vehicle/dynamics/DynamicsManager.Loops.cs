using Zorvik.Multithreading;

namespace Zorvik.Vehicle;

/// <summary>Determines whether each vehicle simulates itself, or the AI manager simulates all vehicles in its loops.</summary>
public sealed partial class DynamicsManager
{
    private ILoopsManager? _loopsManager;

    public ILoopsManager? LoopsManager => _loopsManager;
    public bool IsUsingLoopsManager => _loopsManager is { IsEnabled: true };

    /// <summary>Steps the vehicles in each physics step, if the AI's loops are enabled.</summary>
    public void FixedUpdate()
    {
        if (IsUsingLoopsManager)
            _loopsManager!.OnFixedUpdate();
    }

    /// <summary>
    /// Waits for unfinished vehicle updates, and then updates the vehicles' positions relative to each other. Called in each frame while the game is
    /// running. If the AI's loops are enabled, the loops do this in the physics steps instead.
    /// </summary>
    public void Update()
    {
        if (IsUsingLoopsManager)
        {
            _loopsManager!.OnUpdate();
            return;
        }
        FinishUpdates();
        lock (_locker)
            TryUpdateRelativeRaceData();
    }

    /// <summary>Sets the manager of the AI's loops. Has no effect if there already is one.</summary>
    public void SetLoopsManager(ILoopsManager? loopsManager)
    {
        if (loopsManager is null || _loopsManager is not null)
            return;
        _loopsManager = loopsManager;
        UseUpdateCallbacksForDynamics(!loopsManager.IsEnabled);
        loopsManager.EnableStatusChangedEvent += OnLoopsManagerEnableStatusChanged;
    }

    public void OnLoopsManagerEnableStatusChanged(bool isEnabled) => UseUpdateCallbacksForDynamics(!isEnabled);

    public bool TryDestroyLoopsManager()
    {
        if (_loopsManager is null)
            return false;
        _loopsManager.EnableStatusChangedEvent -= OnLoopsManagerEnableStatusChanged;
        _loopsManager.Delete();
        _loopsManager = null;
        UseUpdateCallbacksForDynamics(true);
        return true;
    }

    public void UseUpdateCallbacksForDynamics(bool useCallbacks)
    {
        foreach (Dynamics dynamics in _dynamicsList)
            dynamics.UseUpdateCallbacks = useCallbacks;
    }
}
