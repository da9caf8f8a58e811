using System.Collections;
using Purchase;
using Store;
using Vehicle;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Player;
using Zorvik.UI;

namespace Zorvik.Kivo.Customization.UI;

/// <summary>Lets the player choose images and colours for the displayed car. Changes immediately apply to the car and the player's profile.</summary>
public abstract partial class IVehicleAppearanceCustoPanel : ICustomizationSubPanel
{
    // Indexes of the tabs with colours. The first tab contains the images.
    protected const int BASE_COLOR_TAB_INDEX = 1;
    protected const int SECONDARY_COLOR_TAB_INDEX = 2;
    protected const int TERTIARY_COLOR_TAB_INDEX = 3;

    // Values of CurrentRow. No list is open until the panel is shown for the first time.
    private const int NoRow = 0;
    private const int FirstRow = 1;

    /// <summary>Contains all lists.</summary>
    [Authored]
    internal SceneObject _listPartParent = null!;

    /// <summary>The first tab is for images, followed by one for each list of colours.</summary>
    [Authored]
    internal TabPanelController _tabsController = null!;

    [Authored]
    internal CustoTextureScrollList _textureList = null!;

    [Authored]
    internal CustoColorScrollList[] _colorLists = [];

    /// <summary>Shows the name of the selected livery, or of the selected place for a sticker.</summary>
    [Authored]
    internal Label _title = null!;

    private readonly Dictionary<int, QuorInGameStoreItem> _storeItems = [];
    private RoutineEx? _iconsRoutine;

    public SceneObject ListPartParent => _listPartParent;
    public TabPanelController TabsController => _tabsController;
    public CustoTextureScrollList TextureList => _textureList;
    public IReadOnlyList<CustoColorScrollList> ColorLists => _colorLists;
    public TabPanelButton CurrentTabButton => _tabsController.ButtonList.Find(static tab => tab.isOn) ?? _tabsController.ButtonList[0];
    public override SceneObject? FirstSelectable => CurrentTabButton.SceneObject;

    /// <summary>Whether the stored selection is being restored. Selection events don't change the profile then.</summary>
    public bool DisplayCustomizationFromProfile { get; private set; }

    /// <summary>The open list: <see cref="NoRow"/> if none is open yet, <see cref="FirstRow"/> for images, higher numbers for colours.</summary>
    protected abstract int CurrentRow { get; set; }

    /// <summary>Logged if an item should be for sale but isn't in the shop's catalog.</summary>
    protected abstract string UnsoldText { get; }

    /// <summary>Handlers for the selection of images, for clicks on unavailable images, and for each list of colours.</summary>
    protected abstract (
        Action<CustoTextureScrollListItem> Chosen,
        Action<CustoTextureScrollListItem> Locked,
        Action<CustoColorScrollListItem>[] Paints
    ) ListHandlers { get; }

    protected abstract Action FirstTabHandler { get; }

    /// <summary>
    /// The handler of each tab. Selecting any tab calls the handlers of all tabs, so each handler checks whether its own tab is open.
    /// </summary>
    private Action[] TabHandlers => [FirstTabHandler, OnBaseColorTabClicked, OnSecondaryColorTabClicked, OnTertiaryColorTabClicked];

    protected static KivoCustomizationDescription? Records =>
        DatabaseManager.TryGetInstance?.GetCatalog<KivoCustomizationCatalog>()?.Description;

    protected static KivoPlayerVehicleCustomization? Customization => CustoPanelPreviewer.GetSelectedVehicleCustomization();

    public override void Init(CustoPanelPreviewer parentPanel)
    {
        base.Init(parentPanel);
        InitScrollLists();
        Hide();
    }

    public override void Display()
    {
        base.Display();
        SceneObject.SetActive(true);
        PrepareCustomization();
        if (IsFirstDiplay())
            OnFirstDisplay();
        DisplayCurrentList();
    }

    public override void Hide()
    {
        base.Hide();
        SceneObject.SetActive(false);
    }

    public void DisplayListPart(bool display)
    {
        _tabsController.SceneObject.SetActive(display);
        _listPartParent.SetActive(display);
    }

    /// <summary>Returns the open list, or null before the panel has been shown.</summary>
    public ISelectionScrollList? GetCurrentList() =>
        CurrentRow switch
        {
            NoRow => null,
            FirstRow => _textureList,
            var paints => _colorLists[paints - FirstRow - BASE_COLOR_TAB_INDEX],
        };

    public void DisplayCurrentList() => GetCurrentList()?.Display();

    public void HideCurrentList() => GetCurrentList()?.Hide();

    public void HideAllLists()
    {
        _textureList.Hide();
        foreach (CustoColorScrollList list in _colorLists)
            list.Hide();
    }

    protected bool IsFirstDiplay() => CurrentRow == NoRow;

    /// <summary>Returns whether selections change the profile. Before the panel is first shown, selections aren't made by the player.</summary>
    protected bool CanUpdateCustomizationProfile() => CurrentRow != NoRow;

    protected abstract void OnFirstDisplay();

    protected void InitTabs()
    {
        AddTabsListeners();
        _tabsController.NotifyEnabled(_tabsController.ButtonList[0]);
    }

    protected void ChangeDisplayedList(int tab)
    {
        if (!_tabsController.ButtonList[tab].isOn)
            return;
        HideCurrentList();
        CurrentRow = FirstRow + tab;
        DisplayCurrentList();
    }

    /// <summary>Returns the customizer of the displayed car, or null while the car is loading.</summary>
    protected static KivoCustomizer? GetDisplayedKivoCustomizer() =>
        CustoPanelPreviewer.GetDisplayedVehicleActor()?.GetComponent<KivoCustomizer>();

    /// <summary>Updates the displayed car, if it's loaded.</summary>
    protected static void ApplyCustomization()
    {
        if (Customization is not { } look || GetDisplayedKivoCustomizer() is not { } customizer)
            return;
        customizer.TryApplyVehicleCustomization(look);
        // The call above doesn't change the livery of a car that had no custom livery before. UpdateGraphics does.
        if (customizer.HasLiveryChanged(look.MasterLiveryId))
            customizer.UpdateGraphics();
    }

    protected void RestoreSelection(Action replay)
    {
        bool isReplayed = DisplayCustomizationFromProfile;
        DisplayCustomizationFromProfile = true;
        replay();
        DisplayCustomizationFromProfile = isReplayed;
    }

    /// <summary>Enables the colour tabs that offer a choice, and disables the others.</summary>
    protected void EnableColorTabs(Func<int, bool> hasChoice)
    {
        for (int slot = 0; slot < _colorLists.Length; slot++)
        {
            bool isEnabled = hasChoice(slot);
            _tabsController.ButtonList[BASE_COLOR_TAB_INDEX + slot].SetInteractable(isEnabled);
            if (!isEnabled)
                _colorLists[slot].Hide();
        }
    }

    /// <param name="usual">Selected if <paramref name="chosen"/> isn't in the list.</param>
    protected void FillColors(int slot, IEnumerable<KivoCustomizationColorDescription> colors, int usual, int chosen)
    {
        CustoColorScrollList list = _colorLists[slot];
        list.ClearBeforeAdding();
        foreach (KivoCustomizationColorDescription color in colors)
        {
            list.AddItem(
                color.Color,
                color.UniqueID,
                color.UniqueID == usual,
                color.IsShiny,
                color.ShinyColor,
                color.IsVipOnly,
                color.AlwaysOnTopList
            );
        }
        int index = list.IndexOfDisplayedItem(chosen) is >= 0 and int found ? found : list.IndexOfDisplayedItem(usual);
        if (index >= 0)
            RestoreSelection(() => list.SelectItem(index, focus: true));
    }

    protected void SelectTexture(int id)
    {
        for (int i = _textureList.DisplayedItemsCount - 1; i >= 0; i--)
        {
            if (_textureList.GetDisplayedItem(i).ItemId != id)
                continue;
            _textureList.SelectItem(i);
            return;
        }
    }

    /// <summary>Loads one image after another, starting with the items for VIPs. Cancels previous loading.</summary>
    protected void LoadIcons()
    {
        RoutineManager.Stop(_iconsRoutine);
        _iconsRoutine = RoutineManager.Start(
            LoadIcons(
                _textureList
                    .DisplayedItems.Where(static item => item.ItemId >= 0)
                    .OrderByDescending(static item => item._vipButton.ActiveSelf)
                    .ToArray()
            )
        );
    }

    protected override void Teardown()
    {
        RoutineManager.Stop(_iconsRoutine);
        _storeItems.Clear();
        RemoveTabsListeners();
        RemoveListsListeners();
        base.Teardown();
    }

    private void InitScrollLists()
    {
        var (chosen, locked, paints) = ListHandlers;
        _textureList.ItemSelectedEvent += chosen;
        _textureList.UnselectableItemPressedEvent += locked;
        for (int slot = 0; slot < paints.Length; slot++)
            _colorLists[slot].ItemSelectedEvent += paints[slot];
    }

    private void RemoveListsListeners()
    {
        var (chosen, locked, paints) = ListHandlers;
        _textureList.ItemSelectedEvent -= chosen;
        _textureList.UnselectableItemPressedEvent -= locked;
        for (int slot = 0; slot < paints.Length; slot++)
            _colorLists[slot].ItemSelectedEvent -= paints[slot];
    }

    private void AddTabsListeners()
    {
        foreach ((TabPanelButton tab, Action handler) in _tabsController.ButtonList.Zip(TabHandlers))
            tab.ButtonPressedEvent += handler;
    }

    private void RemoveTabsListeners()
    {
        foreach ((TabPanelButton tab, Action handler) in _tabsController.ButtonList.Zip(TabHandlers))
            tab.ButtonPressedEvent -= handler;
    }

    private void OnBaseColorTabClicked() => ChangeDisplayedList(BASE_COLOR_TAB_INDEX);

    private void OnSecondaryColorTabClicked() => ChangeDisplayedList(SECONDARY_COLOR_TAB_INDEX);

    private void OnTertiaryColorTabClicked() => ChangeDisplayedList(TERTIARY_COLOR_TAB_INDEX);

    private static IEnumerator LoadIcons(CustoTextureScrollListItem[] items)
    {
        foreach (CustoTextureScrollListItem item in items)
            if (item != null)
                yield return item.AsAssetBundlePath ? item.LoadIconRoutineAssetBundle() : item.LoadIconRoutineAssetSimple();
    }

    /// <summary>Prepares the displayed car, whose parts may have changed since the panel was last open.</summary>
    private static void PrepareCustomization()
    {
        if (CustoPanelPreviewer.GetDisplayedVehicleActor() is { } car)
            car.GetComponent<KivoCustomizer>()?.TryPrepareCustomization(car, isFixedCustomization: false);
    }
}
