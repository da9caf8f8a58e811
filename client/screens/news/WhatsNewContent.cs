/*
 * Lets the player swipe through the pages of a WhatsNewMessage. The grid asks OnInitCell to fill a
 * WhatsNewItem for a page, and the scroll component reports its position through SnapNear and
 * SnapDone, from which ShowPage updates the dot, the page index and the selection. The items send
 * submit and cancel back here, where they become a swipe or close the message. InitializeContent
 * must run first, since it sets the message that the cells are filled from.
 */
using Zorvik.Inputs;
using Zorvik.UI;

namespace WhatsNew;

/// <summary>Full-screen pages with a dot for each. Closes after the last one.</summary>
public sealed class WhatsNewContent : IFullscreenMessageContent
{
    private const int NoPage = -1;

    [Authored]
    internal GridLayoutGroupDynamic _gridLayout = null!;

    [Authored]
    internal ScrollRectSnap _scrollRectSnap = null!;

    /// <summary>Initially contains one dot, the template for the others.</summary>
    [Authored]
    internal List<Image> _pageDots = [];

    [Authored]
    internal Sprite _activeDot = null!;

    [Authored]
    internal Sprite _inactiveDot = null!;

    private WhatsNewMessage? _message;
    private Image? _lastActiveDot;
    /// <summary>
    /// Stays at NoPage until MakeDots has run, and until then the swipe methods return false.
    /// </summary>
    private int _currentPageIndex = NoPage;
    /// <summary>
    /// Lets only the first cell that is filled take the selection. Later changes of selection come
    /// from ShowPage.
    /// </summary>
    private bool _navigationInitialized;
    /// <summary>
    /// False while a swipe to the next or previous page is scrolling, so that a second one can't
    /// start before SnapDone.
    /// </summary>
    private bool _snapDone = true;

    private int PageCount => _message?.Pages.Count ?? 0;

    public override void InitializeContent(IFullscreenMessage message)
    {
        _navigationInitialized = false;
        _message = message as WhatsNewMessage;
        // A message of another type becomes null in the cast and counts as zero pages. It is
        // closed before anything is subscribed.
        if (PageCount == 0)
        {
            FullscreenMessageManager.Instance.CloseMessage();
            return;
        }
        // Subscribed before the calls to Reinit, so that cells created there are filled too.
        _gridLayout.InitCell += OnInitCell;
        _gridLayout.DeInitCell += OnDeInitCell;
        _scrollRectSnap.SnapNear += ShowPage;
        _scrollRectSnap.SnapDone += OnSnapDone;
        _scrollRectSnap.NbElement = _gridLayout.NbVirtualChildren = PageCount;
        _scrollRectSnap.Reinit();
        _gridLayout.Reinit(keepPosition: false);
        _scrollRectSnap.SetElement(0);
        MakeDots();
    }

    // Return whether the page is changing.

    public bool SwipeRight()
    {
        // With 3 pages the last index is 2, so a swipe from there is refused.
        if (_currentPageIndex == NoPage || _currentPageIndex >= PageCount - 1 || !_snapDone)
            return false;
        _snapDone = false;
        _scrollRectSnap.ScrollToNext();
        return true;
    }

    public bool SwipeLeft()
    {
        if (_currentPageIndex <= 0 || !_snapDone)
            return false;
        _snapDone = false;
        _scrollRectSnap.ScrollToPrevious();
        return true;
    }

    public bool SwipeLast()
    {
        if (_currentPageIndex == NoPage || _currentPageIndex >= PageCount - 1)
            return false;
        // The speed grows with the distance: with 5 pages and index 1, it is 4 times the minimum
        // speed that forces a snap.
        _scrollRectSnap.SetVelocity(_scrollRectSnap.MinSpeedForceNextSnap * (PageCount - _currentPageIndex));
        return true;
    }

    public override void CloseContent()
    {
        base.CloseContent();
        _navigationInitialized = false;
    }

    public void OnSubmitItem(WhatsNewItem item)
    {
        if (IsLast(item))
            FullscreenMessageManager.Instance.CloseMessage();
        else
            SwipeRight();
    }

    public void OnCancelItem(WhatsNewItem item)
    {
        // On the last page, cancel closes the message like submit does. On earlier pages it goes
        // back, which has no effect on the first.
        if (IsLast(item))
            FullscreenMessageManager.Instance.CloseMessage();
        else
            SwipeLeft();
    }

    protected override void OnDestroy()
    {
        // The components may have been destroyed before this object.
        if (_gridLayout != null)
        {
            _gridLayout.InitCell -= OnInitCell;
            _gridLayout.DeInitCell -= OnDeInitCell;
        }
        if (_scrollRectSnap != null)
        {
            _scrollRectSnap.SnapNear -= ShowPage;
            _scrollRectSnap.SnapDone -= OnSnapDone;
        }
        base.OnDestroy();
    }

    private bool IsLast(WhatsNewItem item) => item.ItemIndex == PageCount - 1;

    private void MakeDots()
    {
        if (_pageDots.Count != 1)
        {
            Logger.LogError(nameof(WhatsNewContent), "Page dots aren't set correctly. Original dot must be set in the inspector");
            return;
        }
        // Starts at 1 because the template itself is the dot of page 0. Four pages need three
        // clones.
        for (int i = 1; i < PageCount; i++)
        {
            Image dot = Clone(_pageDots[0], _pageDots[0].Transform.Parent!);
            dot.Transform.LocalPosition = Vector3.Zero;
            dot.Transform.LocalScale = Vector3.One;
            dot.Sprite = _inactiveDot;
            _pageDots.Add(dot);
        }
        // A single page has no dots.
        _pageDots[0].SceneObject.SetActive(PageCount > 1);
        _lastActiveDot = _pageDots[0];
        _currentPageIndex = 0;
        _lastActiveDot.Sprite = _activeDot;
    }

    private void OnInitCell(UiRect cell, int id)
    {
        WhatsNewItem item = cell.GetComponent<WhatsNewItem>()!;
        item.ItemIndex = id;
        item.InitializeItem(this, _message!.Pages[id], id == PageCount - 1);
        if (_navigationInitialized)
            return;
        _navigationInitialized = true;
        SetCurrentSelectable(item.SceneObject);
    }

    private static void OnDeInitCell(UiRect cell, int id) => cell.GetComponent<WhatsNewItem>()!.ReleaseItem();

    private void OnSnapDone(int id)
    {
        _snapDone = true;
        // ShowPage has already run on SnapNear. Running it again at rest moves the selection to
        // the cell where the scrolling ended.
        if (InputManager.HasMainDevice())
            ShowPage(id);
    }

    private void ShowPage(int id)
    {
        // The old dot must be turned off first. If the id is that of the current page, the reverse
        // order would leave its dot inactive.
        if (_lastActiveDot != null)
            _lastActiveDot!.Sprite = _inactiveDot;
        if (id >= 0 && id < _pageDots.Count)
        {
            _lastActiveDot = _pageDots[id];
            _currentPageIndex = id;
            _lastActiveDot.Sprite = _activeDot;
        }
        // The grid may have no cell for this page at the moment, and the selection then stays
        // where it is.
        if (_gridLayout.GetActiveChildById(id) is { } cell)
            SetCurrentSelectable(cell.SceneObject);
    }
}
