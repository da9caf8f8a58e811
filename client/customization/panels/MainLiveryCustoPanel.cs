using Zorvik.Common.Camera;
using Zorvik.GameManagement;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Catalogs.Customization;

namespace Zorvik.Kivo.Customization.UI;

/// <summary>The livery, and the paints of its places. Over the car lie buttons for the places that take stickers.</summary>
public sealed class MainLiveryCustoPanel : IVehicleAppearanceCustoPanel, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    /// <summary>Of the pictures: a car from the side.</summary>
    private const float IconRatio = 4f;

    /// <summary>At the car's left side, and at its right.</summary>
    [Authored] internal OrbitCameraConfig _cameraConfig = null!, _otherSideCameraConfig = null!;
    [Authored] internal CustoLocationsManager _custoLocationsManager = null!;

    private CustoItemAvailability<MasterLiveryDescription>[] _liveriesData = [];
    private bool _needUpdate = true, _isOnOtherSide;

    private OrbitCamera? Camera => ParentPanel?.ParentMenu?.CarCamera;

    public override CustomizationPanelType GetPanelType() => CustomizationPanelType.MainLivery;

    public override void Init(CustoPanelPreviewer parentPanel)
    {
        base.Init(parentPanel);
        _custoLocationsManager.Init(parentPanel);
        KivoCustomizationHelpers.LiveriesUpdatedTrigger += NeedUpdateList;
        if (GetCustoFreeCameraManager() is not { } freeCamera) return;
        freeCamera.Init(parentPanel);
        freeCamera.FreeCameraStarted += OnFreeCameraStarted;
        freeCamera.FreeCameraEnded += OnFreeCameraEnded;
    }

    public override void Display()
    {
        base.Display();
        // Rewards bring liveries as well, and better leagues.
        if (_needUpdate || !_liveriesData.SequenceEqual(FetchLiveries())) DisplayLiveries();
        else if (Look is { } look) ReplayProfile(() =>
        {
            SelectTexture(look.MasterLiveryId);
            // The services may have sent other paints for it.
            OnTextureSelected(look.MasterLiveryId);
        });
        GetCurrentList().Display();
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

    /// <summary>A livery became the player's elsewhere.</summary>
    public void NeedUpdateList() => _needUpdate = true;

    // Bound to a button.
    public void OnOtherSideClicked() => ShowSide(!_isOnOtherSide);

    public void OnBeginDrag(PointerEventData data) => GetCustoFreeCameraManager()?.OnLongPress();

    /// <summary>The camera follows the finger by itself.</summary>
    public void OnDrag(PointerEventData data)
    {
    }

    public void OnEndDrag(PointerEventData data) => GetCustoFreeCameraManager()?.OnLongPressEnd();

    /// <summary>Each livery keeps the look that the player gave it last. A new one has its usual paints, and no stickers.</summary>
    protected override void OnTextureSelected(int id)
    {
        if (Records?.MasterLiveriesDescs.GetValueOrDefault(id) is not { } livery || Look is not { } look) return;
        bool isNew = !DisplayCustomizationFromProfile && look.MasterLiveryId != id;
        if (isNew && CustoPanelPreviewer.GetCustomizationProfile() is { } profile)
        {
            profile.UpdateLiveryPreset();
            if (profile.TryGetLiveryPreset(id) is { } preset) look.Copy(preset);
            else
            {
                look.UpdateMasterLiveryId(id);
                look.SetColorsIds(livery.GetDefaultColorsIds());
                look.RemoveStickers();
            }
        }
        _title.Text = livery.LocalizedName;
        FillColors(livery, look);
        _custoLocationsManager.SetAllowStickers(!livery.NoStickerAllowed);
        if (!isNew) return;
        Dress();
        KivoCustoService.Get()?.LiveryChanged(IPlayerProfileGameContext.GetAnalyticsPlayerData(), id);
        ParentPanel?.OnCustomizationProfileDirty(CustomizationChangeType.Livery);
    }

    protected override void OnColorSelected(int slot, int color)
    {
        Look?.UpdateMasterLiveryColorId(color, slot);
        Dress();
        ParentPanel?.OnCustomizationProfileDirty(CustomizationChangeType.LiveryColor);
    }

    protected override void OnDestroy()
    {
        KivoCustomizationHelpers.LiveriesUpdatedTrigger -= NeedUpdateList;
        base.OnDestroy();
    }

    /// <summary>The usual one heads the list, in exchange for the first.</summary>
    private static CustoItemAvailability<MasterLiveryDescription>[] FetchLiveries()
    {
        if (Records is not { } records) return [];
        CustoItemAvailability<MasterLiveryDescription>[] liveries = [.. InOrder(records.MasterLiveriesDescs.Values)];
        int usual = Array.FindIndex(liveries, livery => livery.Item.UniqueID == records.Configuration.DefaultMasteryLiveryUID);
        if (usual > 0) (liveries[0], liveries[usual]) = (liveries[usual], liveries[0]);
        return liveries;
    }

    private void DisplayLiveries()
    {
        _needUpdate = false;
        _liveriesData = FetchLiveries();
        _textureList.ClearBeforeAdding();
        foreach (CustoItemAvailability<MasterLiveryDescription> livery in _liveriesData) AddTexture(livery, livery.Item.IsVipOnly)?.SetImageRatio(IconRatio);
        LoadIcons();
        if (Look is { } look) ReplayProfile(() => SelectTexture(look.MasterLiveryId));
        _textureList.FocusOnSelectedItem();
    }

    private void FillColors(MasterLiveryDescription livery, KivoPlayerVehicleCustomization look)
    {
        int places = Math.Min(livery.ValidColorsListCount, _colorLists.Length);
        for (int slot = 0; slot < places; slot++)
        {
            List<int> allowed = livery.ColorsIds[slot];
            FillColors(slot, Records!.MasterLiveryColorsDescs.Where(color => allowed.Contains(color.UniqueID)), allowed[0], look.MasterLiveryColorsIds.ElementAtOrDefault(slot));
        }
        EnableColorTabs(slot => slot < places && livery.ColorsIds[slot].Count > 1);
    }

    private void ShowSide(bool isOther)
    {
        _isOnOtherSide = isOther;
        Camera?.LoadConfig(isOther ? _otherSideCameraConfig : _cameraConfig);
    }

    private void OnFreeCameraStarted()
    {
        _custoLocationsManager.OnFreeCamStarted();
        DisplayListPart(false);
    }

    /// <summary>He stays on the side to which he has turned the car.</summary>
    private void OnFreeCameraEnded()
    {
        _custoLocationsManager.TryeDisplayButtonsDelayed();
        DisplayListPart(true);
        if (IsDisplayed && Camera is { } camera) ShowSide(MathF.Sign(camera.Angle) == MathF.Sign(_otherSideCameraConfig.angle));
    }
}
