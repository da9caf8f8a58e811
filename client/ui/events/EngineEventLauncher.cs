namespace Zorvik.UI;

/// <summary>Invokes events bound in content by their index. Lets an animation clip call components of other objects.</summary>
public sealed class EngineEventLauncher : Component
{
    [Authored] internal List<EngineEvent> _engineEvents = [];

    public void LaunchEvent(int index)
    {
        if ((uint)index < (uint)_engineEvents.Count) _engineEvents[index].Invoke();
    }
}
