namespace Zorvik.UI;

/// <summary>Invokes one of several events that are set in content. Lets an animation clip call components of other objects.</summary>
public sealed class EngineEventLauncher : Component
{
    [Authored] internal List<EngineEvent> _engineEvents = [];

    public void LaunchEvent(int index)
    {
        if ((uint)index < (uint)_engineEvents.Count) _engineEvents[index].Invoke();
    }
}
