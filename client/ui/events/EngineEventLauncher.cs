namespace Zorvik.UI;

/// <summary>Calls what content has bound, by its place in the list: the way from a clip to components of other objects.</summary>
public sealed class EngineEventLauncher : Component
{
    [Authored] internal List<EngineEvent> _engineEvents = [];

    public void LaunchEvent(int index)
    {
        if ((uint)index < (uint)_engineEvents.Count) _engineEvents[index].Invoke();
    }
}
