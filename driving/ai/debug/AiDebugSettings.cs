/*
 * Shows one debug panel at a time, created from a template on first use and then switched between
 * drivers. Hiding destroys the panel, so the next display call clones the template again. With
 * neither a panel nor a template, displaying does nothing.
 */
namespace Zorvik.Ai;

/// <summary>Displays the decisions of one driver on the debug panel.</summary>
public abstract class IAiDebugVisualizer : Engine.Component
{
    public abstract void ChangeVisualizedBehaviour(IStatesAiBehaviour aiBehaviour);
}

/// <summary>Opens the debug panel for tuning drivers.</summary>
public sealed class AiDebugSettings : SingletonDataAsset<AiDebugSettings>
{
    [Authored]
    internal SceneObject? _aiDebugPanelTemplate;
    private IAiDebugVisualizer? _aiDebugVisualizer;

    public void DisplayAiDebug(IStatesAiBehaviour aiBehaviour)
    {
        if (_aiDebugVisualizer == null && _aiDebugPanelTemplate != null)
            _aiDebugVisualizer = Clone(_aiDebugPanelTemplate).GetComponent<IAiDebugVisualizer>();
        if (_aiDebugVisualizer != null)
            _aiDebugVisualizer.ChangeVisualizedBehaviour(aiBehaviour);
    }

    public void HideAiDebug()
    {
        // Removes the whole cloned scene object, not just the visualizer component on it.
        if (_aiDebugVisualizer != null)
            Destroy(_aiDebugVisualizer.SceneObject);
        _aiDebugVisualizer = null;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (!IAiManager.DebugAI)
            return;
        // Cleared along with the panel, so that a later display call can't clone a new one.
        _aiDebugPanelTemplate = null;
        HideAiDebug();
    }
}
