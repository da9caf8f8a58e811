/*
 * Lets the player choose a sticker for one location on the car, and then its colours. Display with
 * a location id is the way in: it stores the id first, because the current row, the fetched
 * stickers, the selection and the camera all depend on it. The list is then filled and the
 * selection restored from Customization. A click runs through OnStickerSelected or
 * ApplyStickerColor, which change the customization at that location, apply it and report the
 * change to ParentPanel. Hide clears the location again.
 */
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Shop;
using Zorvik.UI;

namespace Zorvik.Kivo.Customization.UI;

/// <summary>The list that <see cref="StickerCustoPanel"/> last showed for one location on the car.</summary>
public enum StickerCustomizationMode
{
    /// <summary>This location hasn't been opened yet.</summary>
    None = 0,
    Sticker = 1,
    BaseColor = 2,
    SecondaryColor = 3,
    TertiaryColor = 4,
}

/// <summary>Selects the sticker at one location of the car, and its colours.</summary>
public sealed class StickerCustoPanel : IVehicleAppearanceCustoPanel
{
    /// <summary>
    /// Stands for no open location, for the item that removes a sticker and for a colour that isn't
    /// set. It isn't the None of StickerCustomizationMode, which is 0.
    /// </summary>
    private const int None = -1;
    private const int STICKER_TAB_INDEX = 0;
    private const float WideRatio = 2f;

    [Authored]
    internal StickerCameraConfig[] _cameraConfigs = [];

    /// <summary>
    /// The last row for each location id. It is kept when the panel is hidden and cleared in
    /// Teardown.
    /// </summary>
    private readonly Dictionary<int, StickerCustomizationMode> _stickerLocationsMode = [];
    /// <summary>
    /// Reused for each location. Its content is only valid until the next FetchStickerForLocation.
    /// </summary>
    private readonly List<KivoStickerDescription> _fetchedStickerDescs = [];
    private int _stickerLocationId = None;
    /// <summary>
    /// Becomes true at the end of the first opening. From then on, lists and tabs have to be reset
    /// before another location is shown.
    /// </summary>
    private bool _wasDisplayed;

    /// <summary>
    /// Reads and writes the row of the current location, so the location has to be set first. A
    /// location without an entry gives 0, which is None.
    /// </summary>
    protected override int CurrentRow
    {
        get => (int)_stickerLocationsMode.GetValueOrDefault(_stickerLocationId);
        set => _stickerLocationsMode[_stickerLocationId] = (StickerCustomizationMode)value;
    }

    protected override string UnsoldText => "Sticker desc not found in purchase catalog";
    protected override Action FirstTabHandler => OnStickerTabClicked;

    /// <summary>
    /// The position of a colour handler in the array is the part of the sticker that it changes.
    /// </summary>
    protected override (
        Action<CustoTextureScrollListItem>,
        Action<CustoTextureScrollListItem>,
        Action<CustoColorScrollListItem>[]
    ) ListHandlers =>
        (OnStickerSelected, UnselectableStickerPressed, [OnStickerColor1Selected, OnStickerColor2Selected, OnStickerColor3Selected]);

    public override CustomizationPanelType GetPanelType() => CustomizationPanelType.Stickers;

    /// <summary>Opens a location. Always opens the list of stickers first.</summary>
    public void Display(int stickerLocationId)
    {
        _stickerLocationId = stickerLocationId;
        // Keeps the stored row if the location was opened before.
        _stickerLocationsMode.TryAdd(stickerLocationId, StickerCustomizationMode.None);
        if (_wasDisplayed)
        {
            // Lists and tabs may still show the state of the location that was open before, so
            // they are all switched off before the sticker tab is enabled.
            HideAllLists();
            foreach (TabPanelButton tab in _tabsController.ButtonList)
                tab.isOn = false;
        }
        Display();
        DisplayStickers();
        _tabsController.NotifyEnabled(_tabsController.ButtonList[STICKER_TAB_INDEX]);
        // Has to follow DisplayStickers, which restores the selection that is focused here.
        _textureList.FocusOnSelectedItem();
        TryChangeCameraConfig();
        // Set last, because the check above and OnFirstDisplay need to know whether there was an
        // earlier opening.
        _wasDisplayed = true;
    }

    public override void Hide()
    {
        base.Hide();
        // Reset after the base call, so that CurrentRow still belongs to the open location if it
        // is used there.
        _stickerLocationId = None;
    }

    /// <param name="isPurchasable">Whether the sticker is sold for tickets.</param>
    public static bool IsStickerAvailable(int stickerId, out bool isPurchasable)
    {
        // A negative id means no sticker and counts as available, so the item that removes a
        // sticker passes this check. An unknown id from 0 upwards is neither available nor
        // purchasable.
        KivoStickerDescription? sticker = Records?.StickersDescs.GetValueOrDefault(stickerId);
        isPurchasable = sticker?.UnlockingType == UnlockingType.Tickets;
        return stickerId < 0 || (sticker is not null && IsCustoItemAvailable(sticker, GetHighestLeagueReached(), out _));
    }

    protected override void OnFirstDisplay()
    {
        // The tabs are only initialized on the first opening. Later it is enough to enable the
        // sticker tab.
        if (!_wasDisplayed)
            InitTabs();
        else
            _tabsController.NotifyEnabled(_tabsController.ButtonList[STICKER_TAB_INDEX]);
    }

    protected override void Teardown()
    {
        _stickerLocationsMode.Clear();
        _fetchedStickerDescs.Clear();
        base.Teardown();
    }

    private void OnStickerTabClicked() => ChangeDisplayedList(STICKER_TAB_INDEX);

    /// <summary>Applies the selected sticker with its default colours.</summary>
    private void OnStickerSelected(CustoTextureScrollListItem item)
    {
        int id = item.ItemId;
        if (
            DisplayCustomizationFromProfile
            || !CanUpdateCustomizationProfile()
            || Customization is not { } look
            || !IsStickerAvailable(id, out _)
        )
            return;
        look.UpdateStickerId(id, _stickerLocationId);
        // The item that removes the sticker has the id None. Without a description no colours are
        // written.
        if (Records?.StickersDescs.GetValueOrDefault(id) is { } sticker)
        {
            // Replaces the colours that the previous sticker left at this location. Each part is
            // reported, so a sticker with 2 colours reports StickerColor twice and then Sticker
            // once.
            for (int part = 0; part < Math.Min(sticker.DefaultColorsCount, _colorLists.Length); part++)
            {
                look.UpdateStickerColorId(sticker.GetDefaultColorId(part), part, _stickerLocationId);
                ParentPanel?.OnCustomizationProfileDirty(CustomizationChangeType.StickerColor);
            }
        }
        ApplyCustomization();
        // Runs after the updates above, because it reads the chosen colours back from the
        // customization.
        OnStickerChanged(id);
        ParentPanel?.OnCustomizationProfileDirty(CustomizationChangeType.Sticker);
    }

    private void UnselectableStickerPressed(CustoTextureScrollListItem item) => TryPurchaseItem(item, ShopContentType.Sticker);

    /// <summary>Enables a tab for each colour of the sticker.</summary>
    private void OnStickerChanged(int id)
    {
        KivoStickerDescription? sticker = Records?.StickersDescs.GetValueOrDefault(id);
        // Without a sticker this is 0, so no list is filled and every colour tab is disabled. If
        // it is above 0, the description and Records exist, which the loop relies on.
        int parts = Math.Min(sticker?.DefaultColorsCount ?? 0, _colorLists.Length);
        // Can contain fewer colours than the sticker has parts. With 3 parts and the colours 4 and
        // 9, the selected ids are 4, 9 and None.
        IReadOnlyList<int> chosen = Customization?.GetStickerCustomization(_stickerLocationId).StickerColorsIds ?? [];
        for (int part = 0; part < parts; part++)
            FillColors(part, Records!.StickersColorsDescs, sticker!.GetDefaultColorId(part), part < chosen.Count ? chosen[part] : None);
        EnableColorTabs(part => part < parts);
    }

    private void OnStickerColor1Selected(CustoColorScrollListItem item) => ApplyStickerColor(item.ItemId, 0);

    private void OnStickerColor2Selected(CustoColorScrollListItem item) => ApplyStickerColor(item.ItemId, 1);

    private void OnStickerColor3Selected(CustoColorScrollListItem item) => ApplyStickerColor(item.ItemId, 2);

    private void ApplyStickerColor(int color, int part)
    {
        if (DisplayCustomizationFromProfile)
            return;
        // The order is colour, part, location. All three are integers, so a mix-up would still
        // compile.
        Customization?.UpdateStickerColorId(color, part, _stickerLocationId);
        ApplyCustomization();
        ParentPanel?.OnCustomizationProfileDirty(CustomizationChangeType.StickerColor);
    }

    /// <summary>
    /// Lists the stickers for the location, including those that the player can still unlock or buy. The first item removes the current sticker.
    /// </summary>
    private void DisplayStickers()
    {
        _textureList.ClearBeforeAdding();
        // Added before the sorted stickers so that it stays first. Its id is None, which
        // OnStickerSelected accepts like any available sticker.
        _textureList.AddItem("", "", None, isSelectable: true).DisplayAsPlain(Color.Black);
        // Refills _fetchedStickerDescs, which the loop below sorts and shows.
        FetchStickerForLocation();
        foreach (CustoItemAvailability<KivoStickerDescription> sticker in SortByAvailability(_fetchedStickerDescs))
            AddTexture(sticker)?.SetImageRatio(sticker.Item.IsRectangular ? WideRatio : 1f);
        LoadIcons();
        // Needs the items from the loop, because it selects one of them.
        SelectItemsFromProfile();
        _textureList.ForceRebuildLayout();
    }

    /// <summary>Collects the stickers for the location. Only includes names and numbers if the location supports letters.</summary>
    private void FetchStickerForLocation()
    {
        // Cleared even if there are no Records, so stickers of another location can't remain in
        // the list.
        _fetchedStickerDescs.Clear();
        Records?.GetStickers(_stickerLocationId, _fetchedStickerDescs);
        // The pattern also fails for an unknown location, which then only gets stickers of the
        // default type.
        if (KivoCustomizer.GetStickerLocationDesc(_stickerLocationId) is not { CanUseAlphaNumeric: true })
            _fetchedStickerDescs.RemoveAll(static sticker => sticker.StickerType != StickerType.Default);
    }

    private void SelectItemsFromProfile()
    {
        if (Customization is not { } look)
            return;
        int id = look.GetStickerCustomization(_stickerLocationId).StickerId;
        RestoreSelection(() => SelectTexture(id));
        // Also needed when the location has no sticker, as it then disables the colour tabs of the
        // previous one.
        OnStickerChanged(id);
    }

    /// <summary>Moves the camera to the location, if the location has its own camera position.</summary>
    private void TryChangeCameraConfig()
    {
        // If a location is listed more than once, the last entry counts. Without an entry the
        // index is -1, and the title and camera stay as they are.
        int index = Array.FindLastIndex(_cameraConfigs, config => config.StickerLocationId == _stickerLocationId);
        if (index < 0)
            return;
        _title.Text = _cameraConfigs[index].Name;
        ParentPanel?.ParentMenu?.CarCamera?.LoadConfig(_cameraConfigs[index].CameraConfig);
    }
}
