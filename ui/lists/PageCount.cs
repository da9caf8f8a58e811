/*
 * Clones one dot per page from a template and swaps sprites as the ScrollRectSnap reports
 * movement. OnWake builds the first row itself; later rebuilds come only through Reinitialized, so
 * setting NbElement alone leaves the dots unchanged until Reinit is called. SnapNear and SnapDone
 * both lead to HighlightPage, which repaints the whole row.
 */
namespace Zorvik.UI;

/// <summary>Displays a row of dots, one per page, and highlights the current one.</summary>
public sealed class PageCount : Component
{
    [Authored]
    internal ScrollRectSnap _scrollRectSnap = null!;

    [Authored]
    internal UiRect _panelDot = null!;

    [Authored]
    internal Sprite _spriteActive = null!;

    [Authored]
    internal Sprite _spriteInactive = null!;

    [Authored]
    internal Image _dotTemplate = null!;

    private readonly List<Image> _dotList = [];

    protected override void OnWake()
    {
        _scrollRectSnap.SnapNear += HighlightPage;
        _scrollRectSnap.SnapDone += HighlightPage;
        _scrollRectSnap.Reinitialized += MakeDots;
        MakeDots();
    }

    protected override void OnDestroy()
    {
        // The pages may be destroyed before the dots.
        if (_scrollRectSnap == null)
            return;
        _scrollRectSnap.SnapNear -= HighlightPage;
        _scrollRectSnap.SnapDone -= HighlightPage;
        _scrollRectSnap.Reinitialized -= MakeDots;
    }

    private void MakeDots()
    {
        // A negative count gives no dots. With an unchanged count, the existing dots are reused.
        int count = Math.Max(0, _scrollRectSnap.NbElement);
        if (count != _dotList.Count)
        {
            foreach (Image dot in _dotList)
                Destroy(dot.SceneObject);
            _dotList.Clear();
            for (int i = 0; i < count; i++)
            {
                Image dot = Clone(_dotTemplate, _panelDot);
                dot.SceneObject.SetActive(true);
                _dotList.Add(dot);
            }
        }
        // Start again with the first page.
        HighlightPage(0);
    }

    /// <summary>
    /// A page outside the list, such as -1, leaves every dot inactive.
    /// </summary>
    private void HighlightPage(int page)
    {
        for (int i = 0; i < _dotList.Count; i++)
            _dotList[i].Sprite = i == page ? _spriteActive : _spriteInactive;
    }
}
