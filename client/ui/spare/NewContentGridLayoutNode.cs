using Zorvik.UI;

namespace NewContent;

/// <summary>One in a cell that shows another item whenever its list is scrolled.</summary>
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

    // Nothing is kept of any item, so there is nothing to show with another one.

    private void OnCellInitialized(UiRect cell, int id)
    {
    }

    private void OnCellReleased(UiRect cell, int id)
    {
    }
}
