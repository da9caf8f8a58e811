using SeasonalContent;
using Zorvik.Rendering;

namespace Zorvik.UI;

/// <summary>A category of the cash shop, with its tab and its packs side by side. Holidays may change its look.</summary>
public sealed class CashShopPanel : Component
{
    [Authored]
    internal Color _mainColor = Color.White;

    /// <summary>The image of the tab. It is a direct child of the tab's button.</summary>
    [Authored]
    internal Image _tabImage = null!;

    [Authored]
    internal Image? _tabHalo;

    [Authored]
    internal Image? _tabIcon;

    [Authored]
    internal CashShopCategory _tabCategory;

    [Authored]
    internal Sprite? _packBackground;

    [Authored]
    internal SceneObject _panelContent = null!;

    [Authored]
    internal GridLayoutGroupDynamic _gridLayout = null!;

    [Authored]
    internal bool _shouldBeDisplayed = true;

    [Authored]
    internal SceneObject? _noPackDisclaimer;

    [Authored]
    internal SceneObject? _scrollbar;

    private bool _enabled;
    private bool _isLoadingBackground;
    private CashShopPackDescription[] _packsDisplayed = [];
    private CashShopPackDescription? _packToFocus;
    private Sprite? _seasonalPackBackground;
    private BundledResourceContainer<Texture>? _backgroundBundledContainer;
    private BundledResourceContainer<Texture>? _tabIconBundledContainer;

    public Color MainColor => _mainColor;
    public Image TabImage => _tabImage;
    public Image? TabHalo => _tabHalo.Alive;
    public CashShopCategory TabCategory => _tabCategory;
    public Sprite? PackBackground => _packBackground;
    public SceneObject PanelContent => _panelContent;
    public GridLayoutGroupDynamic GridLayout => _gridLayout;
    public bool ShouldBeDisplayed => _shouldBeDisplayed;

    public void SetActive(bool enabled, CashShopPackDescription[] packs, Sprite? spriteToDisplay, CashShopPackDescription? packToFocus)
    {
        _enabled = enabled;
        _packsDisplayed = packs;
        _packToFocus = packToFocus;
        _panelContent.SetActive(enabled);
        _tabImage.Sprite = spriteToDisplay;
        _tabImage.Color = _mainColor;
        if (TabHalo is { } halo)
        {
            halo.SceneObject.SetActive(enabled);
            halo.Color = _mainColor;
        }
        if (_noPackDisclaimer != null)
            _noPackDisclaimer.SetActive(enabled && packs.Length == 0);
        if (_scrollbar != null)
            _scrollbar.SetActive(enabled && packs.Length > 0);
        _gridLayout.ContentAlignMode = packs.Length < 2 ? ContentAlign.Center : ContentAlign.First;
        if (enabled && !ShouldRetrieveSeasonalContent())
            InitializeGridLayout();
    }

    // Bound to the tab.
    public void OnTabPressed() => GetComponentInParent<UICashShopMenu>(includeInactive: true)?.OnTabPressed(this);

    public void InitializeGridLayout()
    {
        int center = _packToFocus is { } pack ? Math.Max(0, Array.IndexOf(_packsDisplayed, pack)) : 0;
        _gridLayout.InitCell += OnCellInit;
        _gridLayout.NbVirtualChildren = _packsDisplayed.Length;
        _gridLayout.CenterToItem(center);
        _gridLayout.Reinit(keepPosition: false);
    }

    /// <summary>Starts loading the images for a holiday. Returns false if there are none. The packs are shown once the images are loaded.</summary>
    public bool ShouldRetrieveSeasonalContent()
    {
        List<HolidaysCashShopTheme> themes = [];
        if (
            SeasonalManager.TryGetInstance?.RetrieveOngoingSeasonalAgents(themes) != true
            || themes.Find(theme => theme.Category == _tabCategory) is not { } theme
        )
            return false;
        ReleaseBundledContainers();
        _backgroundBundledContainer = new BundledResourceContainer<Texture>(theme.BackgroundBundlePath, OnBackgroundLoaded);
        _tabIconBundledContainer = new BundledResourceContainer<Texture>(theme.TabIconBundlePath, OnTabIconLoaded);
        _backgroundBundledContainer.LoadResource();
        _tabIconBundledContainer.LoadResource();
        _isLoadingBackground = true;
        return true;
    }

    public void ReleaseBundledContainers()
    {
        _backgroundBundledContainer?.Delete();
        _tabIconBundledContainer?.Delete();
        _backgroundBundledContainer = null;
        _tabIconBundledContainer = null;
    }

    /// <summary>Shows the packs when the holiday's background is loaded. If loading fails, the packs keep their usual background.</summary>
    protected override void OnFrame()
    {
        if (!_isLoadingBackground || _backgroundBundledContainer is { IsLoading: true })
            return;
        _isLoadingBackground = false;
        if (_enabled)
            InitializeGridLayout();
    }

    protected override void OnDestroy()
    {
        _packsDisplayed = [];
        _packToFocus = null;
        ReleaseBundledContainers();
    }

    private static Sprite MakeSprite(Texture texture) =>
        new(texture, new Rect(0f, 0f, texture.Width, texture.Height), new Vector2(0.5f, 0.5f));

    private void OnCellInit(UiRect cell, int position)
    {
        if (cell.GetComponent<ICashShopPack>() is not { } tile || position >= _packsDisplayed.Length)
            return;
        tile.ItemIndex = position;
        tile.ConfigurePack(_packsDisplayed[position], _seasonalPackBackground ?? _packBackground, _tabCategory);
    }

    private void OnBackgroundLoaded(Texture texture) => _seasonalPackBackground = MakeSprite(texture);

    private void OnTabIconLoaded(Texture texture)
    {
        if (_tabIcon == null)
            return;
        _tabIcon.Sprite = MakeSprite(texture);
        _tabIcon.SceneObject.SetActive(true);
    }
}
