using Zorvik.Ai.Settings;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>One thing that a computer-driven car may be busy with.</summary>
public abstract class FSMState(int stateId)
{
    /// <summary>Its place in the car's list of states.</summary>
    public int StateId { get; } = stateId;
}

/// <summary>A state with the driver that is in it and the settings that it drives by.</summary>
public abstract class DrivingState<T>(IAiBehaviour aiBehaviour, T stateSettings, int stateId) : FSMState(stateId)
    where T : DrivingStateSettings
{
    protected IAiBehaviour AiBehaviour { get; } = aiBehaviour;
    public T Settings { get; } = stateSettings;
}
