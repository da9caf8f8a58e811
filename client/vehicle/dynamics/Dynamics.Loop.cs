namespace Zorvik.Vehicle;

public abstract partial class Dynamics
{
    private float _timeStep;
    private float _frequency;

    /// <summary>Seconds per simulation step.</summary>
    public float TimeStep => _timeStep;

    /// <summary>Steps per simulated second.</summary>
    public float Frequency { get => _frequency; set => (_frequency, _timeStep) = (value, 1f / value); }

    public float FrameCount { get; set; }
    public float Time => GetTime();
    public bool IsTimeLocked { get; set; }
    public float GetTime() => 0f;
    public float GetDeltaTime(float frameCount) => 0f;
    public long UpdateSimulationUpdateTimer() => 0;
    public void UpdateFrequency() { }

    public virtual void PreSimulationUpdate() { }
    public void UpdateSimulation() { }
    public void DynamicsLateUpdate() { }
    public virtual void Simulate(float deltaTime) { }
    public void SimulateStep() { }

    protected virtual void _LateUpdate() { }
    protected virtual void PreSimulate(float deltaTime) { }
    protected virtual void PreSimulateStep(float timeStep) { }
    protected virtual void SimulateStep(float timeStep) { }
    protected virtual void PostSimulateStep(float timeStep) { }
    protected virtual void PostSimulate(float deltaTime) { }
}
