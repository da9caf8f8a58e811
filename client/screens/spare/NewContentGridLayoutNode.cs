using Zorvik.UI;

namespace NewContent;

/// <summary>A list cell that can be marked as new. The list reuses its cells for other items when the player scrolls.</summary>
public sealed class NewContentGridLayoutNode : NewContentNode
{
    private GridLayoutGroupDynamic? _gridLayout;

    protected override void OnFirstFrame()
    {
        _gridLayout = Transform.Parent?.GetComponent<GridLayoutGroupDynamic>();
        if (_gridLayout is not { } cells)
        {
            Logger.LogError(nameof(NewContentGridLayoutNode), "");
            return;
        }
        cells.InitCell += OnCellInitialized;
        cells.DeInitCell += OnCellReleased;
    }

    protected override void OnDestroy()
    {
        if (_gridLayout is { } cells && cells != null)
        {
            cells.InitCell -= OnCellInitialized;
            cells.DeInitCell -= OnCellReleased;
        }
        _gridLayout = null;
        base.OnDestroy();
    }

    // NewContentManager ignores new content, so these handlers have nothing to mark.

    private void OnCellInitialized(UiRect cell, int id) { }

    private void OnCellReleased(UiRect cell, int id) { }
}
