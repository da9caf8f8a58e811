/*
 * Shows pages of text and images in a popup with a counter and a button to go on. Enable fetches
 * the pages from WhatsNewManager and opens the popup, OnOpened draws the first page, and
 * OnNextClick draws the following ones until it closes the popup after the last. The page list and
 * the current index determine all that DisplayPage draws, so they must be set before the popup
 * opens.
 */
using Support;
using WhatsNew;
using Zorvik.AsyncResources;
using Zorvik.Kivo.Tutorial;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Shows the changes of an update, page by page.</summary>
public sealed class WhatsNewWidget : PopupWidget
{
    /// <summary>Id of the tutorial about the new season's offer.</summary>
    public const int FTE_NEW_SEASON_OFFER_ID = 2035826;

    [Authored]
    internal Label _titleText = null!;

    [Authored]
    internal Label _contentText = null!;

    [Authored]
    internal Label _pagesCounterText = null!;

    [Authored]
    internal Label _externalLinkButtonTitleText = null!;

    [Authored]
    internal Image _contentImage = null!;

    [Authored]
    internal SceneObject _externalLinkButtonObject = null!;

    // The button's text before the last page, and its text on the last page.
    [Authored]
    internal SceneObject _standardButtonTextObject = null!;

    [Authored]
    internal SceneObject _lastButtonTextObject = null!;

    /// <summary>
    /// Shared by the images of all pages, so only one load may run at a time.
    /// </summary>
    private readonly ResourceData _imageResourceData = new();
    private List<WhatsNewPage> _pages = [];
    private int _currentIndex;
    private RoutineEx? _imageLoadingRoutine;

    /// <summary>
    /// Throws if there are no pages, so callers must know that the list isn't empty.
    /// </summary>
    private WhatsNewPage CurrentPage => _pages[_currentIndex];

    /// <param name="forceGet">Whether the player has requested the pages. They are shown immediately then.</param>
    public void Enable(bool forceGet)
    {
        // A missing manager, a null list and an empty list all end here, and the widget stays as
        // it was.
        if (WhatsNewManager.TryGetInstance?.GetNewContent(forceGet) is not { Count: > 0 } pages)
            return;
        _pages = pages;
        _currentIndex = 0;
        // Activated before showing, since Disable turns the whole object off.
        SceneObject.SetActive(true);
        if (forceGet)
            Show();
        else
            ShowQueued(ModalWindowOrder.Message);
    }

    public void ForceDisplay() => Enable(true);

    public void Disable()
    {
        Hide();
        // Back to the start, so the index can't lie beyond a shorter list.
        _currentIndex = 0;
        SceneObject.SetActive(false);
        // Runs however the pages are closed, by the last click or by going back. A tutorial that
        // doesn't exist or is already validated isn't started.
        if (TutorialManager.TryGetInstance?.GetDynamicTutorial(FTE_NEW_SEASON_OFFER_ID) is { State: not TutorialState.Validated } offer)
            offer.StartTutorial();
    }

    public override void OnBack() => Disable();

    // Bound to the buttons.

    public void OnNextClick()
    {
        // With 3 pages and index 2, 2 + 1 reaches the count and the popup closes. An empty list
        // closes it too.
        if (_currentIndex + 1 >= _pages.Count)
        {
            Disable();
            return;
        }
        _currentIndex++;
        DisplayPage();
    }

    public void OnExternalLinkButtonClick()
    {
        // Support links open a FAQ section instead of the address. The address must still be set
        // for them, because DisplayPage shows the button only then.
        if (!CurrentPage.IsSupportSectionLink)
            WebAddress.OpenPage(CurrentPage.ExternalLinkURL);
        else if (SupportManager.TryGetInstance is { } support)
            support.ShowSingleFAQ(CurrentPage.Section, showInBrowser: true);
        else
            Logger.LogError(nameof(WhatsNewWidget), $"No support manager found (section : {CurrentPage.ExternalLinkURL})");
    }

    protected override void OnOpened() => DisplayPage();

    protected override void OnWake()
    {
        base.OnWake();
        // Makes the widget known to the manager, if there is one at this time.
        WhatsNewManager.TryGetInstance?.SetWidget(this);
    }

    protected override void OnDestroy()
    {
        RoutineManager.Stop(_imageLoadingRoutine);
        _imageResourceData.Delete();
        base.OnDestroy();
    }

    private void DisplayPage()
    {
        // CurrentPage would throw on an empty list.
        if (_pages.Count == 0)
            return;
        WhatsNewPage page = CurrentPage;
        _titleText.Text = page.GetTitle();
        _contentText.Text = page.GetBody();
        ShowImage(page.ImageResourcePath);
        // The index starts at 0 but the counter at 1, so the first of 3 pages reads 1 / 3.
        _pagesCounterText.Text = $"{_currentIndex + 1} / {_pages.Count}";
        bool isLast = _currentIndex == _pages.Count - 1;
        bool hasLink = page.ExternalLinkURL.Length > 0;
        _standardButtonTextObject.SetActive(!isLast);
        _lastButtonTextObject.SetActive(isLast);
        _externalLinkButtonObject.SetActive(hasLink);
        // A link without a title leaves the button's text unchanged.
        if (hasLink && page.GetExternalLinkButtonTitle() is { Length: > 0 } link)
            _externalLinkButtonTitleText.Text = link;
    }

    private void ShowImage(ResourcePath path)
    {
        // Comes before the check for a path, so that a late image of the last page can't appear on
        // a page without one.
        RoutineManager.Stop(_imageLoadingRoutine);
        bool isWanted = path.AssetPath.Length > 0;
        _contentImage.SceneObject.SetActive(isWanted);
        if (!isWanted)
            return;
        // Transparent until the load ends, which hides the sprite of the last page. If the load
        // fails, OnImageLoaded returns early and the image stays invisible.
        _contentImage.Color = Color.White.WithAlpha(0f);
        _imageLoadingRoutine = RoutineManager.Start(_imageResourceData.LoadAssetRoutine<Sprite>(path, OnImageLoaded, null));
    }

    private void OnImageLoaded(Sprite? sprite, object? data)
    {
        if (sprite == null || _contentImage == null)
            return;
        _contentImage.Sprite = sprite;
        _contentImage.Color = Color.White;
    }
}
