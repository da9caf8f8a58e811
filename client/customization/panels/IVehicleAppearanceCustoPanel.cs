using System.Collections;
using Purchase;
using Store;
using Vehicle;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Player;
using Zorvik.UI;

namespace Zorvik.Kivo.Customization.UI;

/// <summary>
/// Changes how the shown car looks: one row of pictures and three of paints, behind four tabs. Each choice is on the car at once, and in the
/// player's profile.
/// </summary>
public abstract partial class IVehicleAppearanceCustoPanel : ICustomizationSubPanel
{
    /// <summary>Behind the tab with the pictures.</summary>
    protected const int BASE_COLOR_TAB_INDEX = 1, SECONDARY_COLOR_TAB_INDEX = 2, TERTIARY_COLOR_TAB_INDEX = 3;

    /// <summary>Rows are counted from one, like the modes of both panels: none is open before the player was here.</summary>
    private const int NoRow = 0, FirstRow = 1;

    /// <summary>With all rows.</summary>
    [Authored] internal SceneObject _listPartParent = null!;

    /// <summary>The pictures' tab, then one for each row of paints.</summary>
    [Authored] internal TabPanelController _tabsController = null!;
    [Authored] internal CustoTextureScrollList _textureList = null!;
    [Authored] internal CustoColorScrollList[] _colorLists = [];

    /// <summary>What is chosen, or where.</summary>
    [Authored] internal Label _title = null!;

    private readonly Dictionary<int, QuorInGameStoreItem> _storeItems = [];
    private RoutineEx? _iconsRoutine;

    public SceneObject ListPartParent => _listPartParent;
    public TabPanelController TabsController => _tabsController;
    public CustoTextureScrollList TextureList => _textureList;
    public IReadOnlyList<CustoColorScrollList> ColorLists => _colorLists;
    public TabPanelButton CurrentTabButton => _tabsController.ButtonList.Find(static tab => tab.isOn) ?? _tabsController.ButtonList[0];
    public override SceneObject? FirstSelectable => CurrentTabButton.SceneObject;

    /// <summary>What is stored is only shown: nothing of it is news.</summary>
    public bool DisplayCustomizationFromProfile { get; private set; }

    /// <summary>The row that is open.</summary>
    protected abstract int CurrentRow { get; set; }

    /// <summary>Logged for what should be sold, and isn't.</summary>
    protected abstract string UnsoldText { get; }

    /// <summary>Who hears of the pictures, of those that can't be chosen, and of each row of paints.</summary>
    protected abstract (Action<CustoTextureScrollListItem> Chosen, Action<CustoTextureScrollListItem> Locked, Action<CustoColorScrollListItem>[] Paints) ListHandlers { get; }

    protected abstract Action FirstTabHandler { get; }

    /// <summary>Each tab hears of every change.</summary>
    private Action[] TabHandlers => [FirstTabHandler, OnBaseColorTabClicked, OnSecondaryColorTabClicked, OnTertiaryColorTabClicked];

    protected static KivoCustomizationDescription? Records => DatabaseManager.TryGetInstance?.GetCatalog<KivoCustomizationCatalog>()?.Description;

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
        if (IsFirstDiplay()) OnFirstDisplay();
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

    /// <summary>None before the panel was opened.</summary>
    public ISelectionScrollList? GetCurrentList() => CurrentRow switch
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
        foreach (CustoColorScrollList list in _colorLists) list.Hide();
    }

    protected bool IsFirstDiplay() => CurrentRow == NoRow;

    /// <summary>Before it was opened, nothing here is the player's choice.</summary>
    protected bool CanUpdateCustomizationProfile() => CurrentRow != NoRow;

    protected abstract void OnFirstDisplay();

    protected void InitTabs()
    {
        AddTabsListeners();
        _tabsController.NotifyEnabled(_tabsController.ButtonList[0]);
    }

    protected void ChangeDisplayedList(int tab)
    {
        if (!_tabsController.ButtonList[tab].isOn) return;
        HideCurrentList();
        CurrentRow = FirstRow + tab;
        DisplayCurrentList();
    }

    /// <summary>None while the car loads. Without it the rows work all the same.</summary>
    protected static KivoCustomizer? GetDisplayedKivoCustomizer() => CustoPanelPreviewer.GetDisplayedVehicleActor()?.GetComponent<KivoCustomizer>();

    /// <summary>Puts the player's look onto the car, if it is there.</summary>
    protected static void ApplyCustomization()
    {
        if (Customization is not { } look || GetDisplayedKivoCustomizer() is not { } customizer) return;
        customizer.TryApplyVehicleCustomization(look);
        // A car that wasn't painted before takes no livery yet.
        if (customizer.HasLiveryChanged(look.MasterLiveryId)) customizer.UpdateGraphics();
    }

    protected void ReplayProfile(Action replay)
    {
        bool isReplayed = DisplayCustomizationFromProfile;
        DisplayCustomizationFromProfile = true;
        replay();
        DisplayCustomizationFromProfile = isReplayed;
    }

    /// <summary>Only those whose row offers a choice.</summary>
    protected void EnableColorTabs(Func<int, bool> hasChoice)
    {
        for (int slot = 0; slot < _colorLists.Length; slot++)
        {
            bool isEnabled = hasChoice(slot);
            _tabsController.ButtonList[BASE_COLOR_TAB_INDEX + slot].SetInteractable(isEnabled);
            if (!isEnabled) _colorLists[slot].Hide();
        }
    }

    /// <param name="usual">Chosen as well, when the other isn't offered.</param>
    protected void FillColors(int slot, IEnumerable<KivoCustomizationColorDescription> colors, int usual, int chosen)
    {
        CustoColorScrollList list = _colorLists[slot];
        list.ClearBeforeAdding();
        foreach (KivoCustomizationColorDescription color in colors)
            list.AddItem(color.Color, color.UniqueID, color.UniqueID == usual, color.IsShiny, color.ShinyColor, color.IsVipOnly, color.AlwaysOnTopList);
        int index = list.IndexOfDisplayedItem(chosen) is >= 0 and int found ? found : list.IndexOfDisplayedItem(usual);
        if (index >= 0) ReplayProfile(() => list.SelectItem(index, focus: true));
    }

    protected void SelectTexture(int id)
    {
        for (int i = _textureList.DisplayedItemsCount - 1; i >= 0; i--)
        {
            if (_textureList.GetDisplayedItem(i).ItemId != id) continue;
            _textureList.SelectItem(i);
            return;
        }
    }

    /// <summary>One after another, beginning with what stands before the row. Those of an earlier row are no longer wanted.</summary>
    protected void LoadIcons()
    {
        RoutineManager.Stop(_iconsRoutine);
        _iconsRoutine = RoutineManager.Start(LoadIcons([.. _textureList.DisplayedItems.Where(static item => item.ItemId >= 0).OrderByDescending(static item => item._vipButton.ActiveSelf)]));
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
        for (int slot = 0; slot < paints.Length; slot++) _colorLists[slot].ItemSelectedEvent += paints[slot];
    }

    private void RemoveListsListeners()
    {
        var (chosen, locked, paints) = ListHandlers;
        _textureList.ItemSelectedEvent -= chosen;
        _textureList.UnselectableItemPressedEvent -= locked;
        for (int slot = 0; slot < paints.Length; slot++) _colorLists[slot].ItemSelectedEvent -= paints[slot];
    }

    private void AddTabsListeners()
    {
        foreach ((TabPanelButton tab, Action handler) in _tabsController.ButtonList.Zip(TabHandlers)) tab.ButtonPressedEvent += handler;
    }

    private void RemoveTabsListeners()
    {
        foreach ((TabPanelButton tab, Action handler) in _tabsController.ButtonList.Zip(TabHandlers)) tab.ButtonPressedEvent -= handler;
    }

    private void OnBaseColorTabClicked() => ChangeDisplayedList(BASE_COLOR_TAB_INDEX);
    private void OnSecondaryColorTabClicked() => ChangeDisplayedList(SECONDARY_COLOR_TAB_INDEX);
    private void OnTertiaryColorTabClicked() => ChangeDisplayedList(TERTIARY_COLOR_TAB_INDEX);

    private static IEnumerator LoadIcons(CustoTextureScrollListItem[] items)
    {
        foreach (CustoTextureScrollListItem item in items)
            if (item != null) yield return item.AsAssetBundlePath ? item.LoadIconRoutineAssetBundle() : item.LoadIconRoutineAssetSimple();
    }

    /// <summary>Its pieces may be others than when the panel was last open.</summary>
    private static void PrepareCustomization()
    {
        if (CustoPanelPreviewer.GetDisplayedVehicleActor() is { } car) car.GetComponent<KivoCustomizer>()?.TryPrepareCustomization(car, isFixedCustomization: false);
    }
}
