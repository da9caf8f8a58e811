/*
 * Lists the liveries that the player can pick, with the colours of the current one, and writes
 * each choice to Customization. Init connects the panel to its events, and Teardown disconnects
 * it. Display either rebuilds the list or only restores the selection, and both paths end in
 * SelectItemsFromProfile and OnMasterLiveryChanged, which refills the colour lists. A click runs
 * through OnMasterLiverySelected or ApplyLiveryColor, which change the customization, apply it to
 * the car and report the change to ParentPanel. Both ignore selections while
 * DisplayCustomizationFromProfile is true.
 */
using Zorvik.Common.Camera;
using Zorvik.GameManagement;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Shop;

namespace Zorvik.Kivo.Customization.UI;

/// <summary>The list that is open.</summary>
public enum LiveryCustomizationMode
{
    /// <summary>The panel hasn't been shown yet.</summary>
    None = 0,
    Livery = 1,
    BaseColor = 2,
    SecondaryColor = 3,
    TertiaryColor = 4,
}

/// <summary>Selects the livery and its colours. Buttons on the car open the sticker locations.</summary>
public sealed partial class MainLiveryCustoPanel : IVehicleAppearanceCustoPanel, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    private const int LIVERY_TAB_INDEX = 0;

    /// <summary>Width divided by height of the images, which show a car from the side.</summary>
    private const float IconRatio = 4f;

    // Camera positions on the left and right side of the car.
    [Authored]
    internal OrbitCameraConfig _cameraConfig = null!;

    [Authored]
    internal OrbitCameraConfig _otherSideCameraConfig = null!;

    [Authored]
    internal CustoLocationsManager _custoLocationsManager = null!;

    private LiveryCustomizationMode _currentCustomizationMode;
    /// <summary>
    /// The result of the last FetchLiveries call. Display compares it with a new result to see
    /// whether the list is outdated.
    /// </summary>
    private CustoItemAvailability<MasterLiveryDescription>[] _liveriesData = [];
    /// <summary>
    /// Starts as true so that the first Display builds the list. NeedUpdateList sets it again, and
    /// only DisplayLiveries clears it.
    /// </summary>
    private bool _needUpdate = true;
    /// <summary>
    /// Kept while the panel is hidden, so Display returns to the side that was shown last.
    /// </summary>
    private bool _isOnOtherSide;

    /// <summary>
    /// The row is the number of the enum value, for example 1 for Livery. Renumbering the enum
    /// changes which list a row stands for.
    /// </summary>
    protected override int CurrentRow
    {
        get => (int)_currentCustomizationMode;
        set => _currentCustomizationMode = (LiveryCustomizationMode)value;
    }

    protected override string UnsoldText => "ItemDescription null";
    protected override Action FirstTabHandler => OnLiveryTabClicked;

    /// <summary>
    /// The position of a colour handler in the array is the slot that it passes to
    /// ApplyLiveryColor, so the order matters.
    /// </summary>
    protected override (
        Action<CustoTextureScrollListItem>,
        Action<CustoTextureScrollListItem>,
        Action<CustoColorScrollListItem>[]
    ) ListHandlers =>
        (OnMasterLiverySelected, UnselectableLiveryPressed, [OnLiveryColor1Selected, OnLiveryColor2Selected, OnLiveryColor3Selected]);

    public override CustomizationPanelType GetPanelType() => CustomizationPanelType.MainLivery;

    public override void Init(CustoPanelPreviewer parentPanel)
    {
        base.Init(parentPanel);
        _custoLocationsManager.Init(parentPanel);
        // This event is static and would keep a reference to the panel, so Teardown has to
        // unsubscribe.
        KivoCustomizationHelpers.LiveriesUpdatedTrigger += NeedUpdateList;
        // Without a free camera manager the panel still works. Put setup that doesn't need the
        // manager above this return.
        if (GetCustoFreeCameraManager() is not { } freeCamera)
            return;
        freeCamera.Init(parentPanel);
        freeCamera.FreeCameraStarted += OnFreeCameraStarted;
        freeCamera.FreeCameraEnded += OnFreeCameraEnded;
    }

    /// <summary>
    /// Rebuilds the list if it was marked as outdated, or if the new liveries differ from
    /// _liveriesData in number, order or content. Otherwise the items stay and only the selection
    /// and colours are refreshed.
    /// </summary>
    public override void Display()
    {
        base.Display();
        // The player may have got new liveries through rewards or a higher league.
        if (_needUpdate || !_liveriesData.SequenceEqual(FetchLiveries()))
            DisplayLiveries();
        else
            SelectItemsFromProfile();
        ShowSide(_isOnOtherSide);
        _custoLocationsManager.Display();
        GetCustoFreeCameraManager()?.Enable();
    }

    public override void Hide()
    {
        base.Hide();
        _custoLocationsManager.Hide();
        GetCustoFreeCameraManager()?.Disable();
    }

    /// <summary>Rebuilds the list the next time the panel is opened. Call this when the player has got a livery outside this panel.</summary>
    public void NeedUpdateList() => _needUpdate = true;

    /// <param name="isPurchasable">Whether the livery is sold for tickets.</param>
    public static bool IsLiveryAvailable(int liveryId, out bool isPurchasable)
    {
        // An id without a record gives null here, so isPurchasable is false. A negative id stands
        // for no livery and counts as available, while an unknown id from 0 upwards doesn't. The
        // two results are independent: a livery sold for tickets can already be available.
        MasterLiveryDescription? livery = Records?.MasterLiveriesDescs.GetValueOrDefault(liveryId);
        isPurchasable = livery?.UnlockingType == UnlockingType.Tickets;
        return liveryId < 0 || (livery is not null && IsCustoItemAvailable(livery, GetHighestLeagueReached(), out _));
    }

    /// <summary>Returns whether this isn't the selected livery. Compares with the profile, because the car may still be loading.</summary>
    public static bool HasLiveryChanged(int liveryId) => Customization is { } look && look.MasterLiveryId != liveryId;

    protected override void OnFirstDisplay() => InitTabs();

    protected override void Teardown()
    {
        KivoCustomizationHelpers.LiveriesUpdatedTrigger -= NeedUpdateList;
        if (GetCustoFreeCameraManager() is { } freeCamera)
        {
            freeCamera.FreeCameraStarted -= OnFreeCameraStarted;
            freeCamera.FreeCameraEnded -= OnFreeCameraEnded;
        }
        _liveriesData = [];
        base.Teardown();
    }

    private void OnLiveryTabClicked() => ChangeDisplayedList(LIVERY_TAB_INDEX);

    private void OnMasterLiverySelected(CustoTextureScrollListItem item)
    {
        int id = item.ItemId;
        // HasLiveryChanged is also false when there is no customization, so Customization isn't
        // null below. Pressing the current livery again stops here and keeps its colours and
        // stickers.
        if (DisplayCustomizationFromProfile || !CanUpdateCustomizationProfile() || !IsLiveryAvailable(id, out _) || !HasLiveryChanged(id))
            return;
        // The preset has to be updated and saved before ApplyLivery, while the customization still
        // holds the old livery with its colours and stickers.
        CustoPanelPreviewer.GetCustomizationProfile()?.UpdateLiveryPreset();
        CustoPanelPreviewer.GetCustomizationProfile()?.SaveLiveryPresets();
        ApplyLivery(Records!.MasterLiveriesDescs[id], Customization!);
        // Runs after ApplyLivery, because it reads the new colours from the customization to
        // select them in the lists.
        OnMasterLiveryChanged(id);
        KivoCustoService.Get()?.LiveryChanged(IPlayerProfileGameContext.GetAnalyticsPlayerData(), id);
        ParentPanel?.OnCustomizationProfileDirty(CustomizationChangeType.Livery);
    }

    private void UnselectableLiveryPressed(CustoTextureScrollListItem item) => TryPurchaseItem(item, ShopContentType.Livery);

    /// <summary>Selects a livery with the player's last settings for it. A new livery has its default colours and no stickers.</summary>
    private static void ApplyLivery(MasterLiveryDescription livery, KivoPlayerVehicleCustomization look)
    {
        if (CustoPanelPreviewer.GetCustomizationProfile()?.TryGetLiveryPreset(livery.UniqueID) is { } preset)
        {
            look.Copy(preset);
            // The preset can contain colours or stickers that aren't allowed now, so it is checked
            // before the car is updated.
            DropForbidden(livery, look);
        }
        else
        {
            look.UpdateMasterLiveryId(livery.UniqueID);
            look.SetColorsIds(livery.GetDefaultColorsIds());
            look.RemoveStickers();
        }
        ApplyCustomization();
    }

    /// <summary>Resets colours and removes stickers that aren't allowed. Otherwise the services would reject the whole car.</summary>
    private static void DropForbidden(MasterLiveryDescription livery, KivoPlayerVehicleCustomization look)
    {
        // Only checks slots that exist in both lists. If slot 1 holds colour 7 and the livery
        // allows 2 and 3 there, the slot gets the livery's default colour.
        for (int slot = 0; slot < Math.Min(look.MasterLiveryColorsIds.Count, livery.ColorsIds.Count); slot++)
            if (!livery.ColorsIds[slot].Contains(look.MasterLiveryColorsIds[slot]))
                look.UpdateMasterLiveryColorId(livery.GetDefaultColorId(slot), slot);
        look.RemoveStickers(IsForbidden);

        // One failed check is enough to remove the sticker. A negative sticker id means that the
        // location is empty, so availability isn't checked for it.
        static bool IsForbidden(KivoStickerCustomization placed) =>
            !Records!.HasStickerLocation(placed.StickerLocationId)
            || (placed.StickerId >= 0 && !CanBeApplied(placed.StickerId, placed.StickerLocationId))
            || placed.StickerColorsIds.Exists(IsUnknownColor);

        // The availability check has to come first. For the ids from 0 upwards that get here, it
        // proves that the record exists, so the lookup after it can't fail.
        static bool CanBeApplied(int sticker, int location) =>
            StickerCustoPanel.IsStickerAvailable(sticker, out _) && Records!.StickersDescs[sticker].CanBeApplied(location);

        // A negative id means that no colour is set, which is allowed.
        static bool IsUnknownColor(int color) =>
            color >= 0 && !Records!.StickersColorsDescs.Exists(description => description.UniqueID == color);
    }

    /// <summary>Updates the colours and sticker locations, which depend on the livery.</summary>
    private void OnMasterLiveryChanged(int id)
    {
        // An unknown livery or a missing customization leaves the title, colours and tabs as they
        // are.
        if (Records?.MasterLiveriesDescs.GetValueOrDefault(id) is not { } livery || Customization is not { } look)
            return;
        _title.Text = livery.LocalizedName;
        // Limits the slots to the colour lists that the panel has. A livery with 2 valid lists
        // fills 2 of 3, and the last one gets no tab.
        int places = Math.Min(livery.ValidColorsListCount, _colorLists.Length);
        for (int slot = 0; slot < places; slot++)
        {
            // Needs at least one allowed colour, because allowed[0] is read below. The list shows
            // the colours in the order of the catalogue, not in the order of the allowed ids.
            List<int> allowed = livery.ColorsIds[slot];
            FillColors(
                slot,
                Records.MasterLiveryColorsDescs.Where(color => allowed.Contains(color.UniqueID)),
                allowed[0],
                look.MasterLiveryColorsIds.ElementAtOrDefault(slot)
            );
        }
        // The slot is compared first so that ColorsIds isn't read beyond the filled slots. A slot
        // with a single colour gets no tab, as there is nothing to choose: with 5 colours in slot
        // 0 and 1 in slot 1, only the first tab is enabled.
        EnableColorTabs(slot => slot < places && CanChangeColor(livery.ColorsIds[slot]));
        _custoLocationsManager.SetAllowStickers(KivoCustomizationHelpers.AreStickersAllowedOnLivery(id));
    }

    private static bool CanChangeColor(List<int> colorsIds) => colorsIds.Count > 1;

    private void OnLiveryColor1Selected(CustoColorScrollListItem item) => ApplyLiveryColor(item.ItemId, 0);

    private void OnLiveryColor2Selected(CustoColorScrollListItem item) => ApplyLiveryColor(item.ItemId, 1);

    private void OnLiveryColor3Selected(CustoColorScrollListItem item) => ApplyLiveryColor(item.ItemId, 2);

    private void ApplyLiveryColor(int color, int slot)
    {
        if (DisplayCustomizationFromProfile)
            return;
        // The colour comes before the slot. Both are integers, so the compiler wouldn't notice if
        // they were swapped.
        Customization?.UpdateMasterLiveryColorId(color, slot);
        ApplyCustomization();
        ParentPanel?.OnCustomizationProfileDirty(CustomizationChangeType.LiveryColor);
    }

    private void DisplayLiveries()
    {
        _needUpdate = false;
        // Keeps every fetched livery, even those that the loop below leaves out. Storing only the
        // visible ones would make Display find a difference each time and rebuild the list.
        _liveriesData = FetchLiveries();
        _textureList.ClearBeforeAdding();
        // Leaves out a locked livery that is sold for tickets if the store has no data for it.
        // Locked liveries with another way of unlocking stay visible.
        foreach (CustoItemAvailability<MasterLiveryDescription> livery in _liveriesData)
            if (livery.IsAvailable || livery.Item.UnlockingType != UnlockingType.Tickets || TryGetCustoItemStoreData(livery.Item, out _))
                AddTexture(livery, livery.Item.IsVipOnly)?.SetImageRatio(IconRatio);
        LoadIcons();
        // Needs the items that were added above, and the focus below needs the selection made
        // here.
        SelectItemsFromProfile();
        _textureList.FocusOnSelectedItem();
    }

    /// <summary>Returns the sorted liveries. The default livery swaps its position with the first one.</summary>
    private static CustoItemAvailability<MasterLiveryDescription>[] FetchLiveries()
    {
        if (Records is not { } records)
            return [];
        CustoItemAvailability<MasterLiveryDescription>[] liveries = [.. SortByAvailability(records.MasterLiveriesDescs.Values)];
        // The index is -1 if the default livery is missing and 0 if it is already first, and
        // neither needs a swap. With A, B, C, D and C as the default, the result is C, B, A, D, so
        // A loses its sorted position.
        int usual = Array.FindIndex(liveries, livery => livery.Item.UniqueID == records.Configuration.DefaultMasteryLiveryUID);
        if (usual > 0)
            (liveries[0], liveries[usual]) = (liveries[usual], liveries[0]);
        return liveries;
    }

    /// <summary>Selects the stored livery. Also updates the colours, because the services may have sent new ones.</summary>
    private void SelectItemsFromProfile()
    {
        if (Customization is not { } look)
            return;
        RestoreSelection(() => SelectTexture(look.MasterLiveryId));
        // Called directly, because OnMasterLiverySelected ignores a livery that is already stored
        // and wouldn't refresh the colours.
        OnMasterLiveryChanged(look.MasterLiveryId);
    }
}
