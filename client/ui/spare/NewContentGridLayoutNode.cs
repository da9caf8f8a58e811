using Zorvik.UI;

namespace NewContent;

/// <summary>A badge in a list cell, whose item changes when the list is scrolled.</summary>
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

    // No new content is recorded, so there is nothing to update.

    private void OnCellInitialized(UiRect cell, int id)
    {
    }

    private void OnCellReleased(UiRect cell, int id)
    {
    }
}
