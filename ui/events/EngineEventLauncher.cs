namespace Zorvik.UI;

/// <summary>Lets animation clips call other objects, through events that are set in content.</summary>
public sealed class EngineEventLauncher : Component
{
    [Authored]
    internal List<EngineEvent> _engineEvents = [];

    public void LaunchEvent(int index)
    {
        if ((uint)index < (uint)_engineEvents.Count)
            _engineEvents[index].Invoke();
    }
}
