using Zorvik.Kivo.Catalogs.Customization;

namespace Zorvik.Kivo.Customization.UI;

/// <summary>The sticker in one place of the car, and the paints of its parts.</summary>
public sealed class StickerCustoPanel : IVehicleAppearanceCustoPanel
{
    private const int None = -1;
    private const float WideRatio = 2f;

    [Authored] internal StickerCameraConfig[] _cameraConfigs = [];

    private int _stickerLocationId = None;

    public override CustomizationPanelType GetPanelType() => CustomizationPanelType.Stickers;

    public void Display(int stickerLocationId)
    {
        _stickerLocationId = stickerLocationId;
        Display();
        DisplayStickers();
        OpenTab(TexturesTab);
        _textureList.FocusOnSelectedItem();
        TryChangeCameraConfig();
    }

    public override void Hide()
    {
        base.Hide();
        _stickerLocationId = None;
    }

    /// <summary>A new sticker comes in its usual paints.</summary>
    protected override void OnTextureSelected(int id)
    {
        if (Look is not { } look) return;
        KivoStickerDescription? sticker = Records?.StickersDescs.GetValueOrDefault(id);
        int parts = Math.Min(sticker?.DefaultColorsCount ?? 0, _colorLists.Length);
        if (!DisplayCustomizationFromProfile)
        {
            look.UpdateStickerId(id, _stickerLocationId);
            for (int part = 0; part < parts; part++)
            {
                look.UpdateStickerColorId(sticker!.GetDefaultColorId(part), part, _stickerLocationId);
                ParentPanel?.OnCustomizationProfileDirty(CustomizationChangeType.StickerColor);
            }
            Dress();
            ParentPanel?.OnCustomizationProfileDirty(CustomizationChangeType.Sticker);
        }
        for (int part = 0; part < parts; part++)
            FillColors(part, Records!.StickersColorsDescs, sticker!.GetDefaultColorId(part), look.GetStickerCustomization(_stickerLocationId).StickerColorsIds.ElementAtOrDefault(part));
        EnableColorTabs(part => part < parts);
    }

    protected override void OnColorSelected(int slot, int color)
    {
        Look?.UpdateStickerColorId(color, slot, _stickerLocationId);
        Dress();
        ParentPanel?.OnCustomizationProfileDirty(CustomizationChangeType.StickerColor);
    }

    /// <summary>What fits there, behind the choice of none.</summary>
    private void DisplayStickers()
    {
        if (Records is not { } records) return;
        _textureList.ClearBeforeAdding();
        _textureList.AddItem("", "", None, isSelectable: true).HideLoaderImage();
        List<KivoStickerDescription> stickers = [];
        records.GetStickers(_stickerLocationId, stickers);
        if (KivoCustomizer.GetStickerLocationDesc(_stickerLocationId) is not { CanUseAlphaNumeric: true }) stickers.RemoveAll(static sticker => sticker.StickerType != StickerType.Default);
        foreach (CustoItemAvailability<KivoStickerDescription> sticker in InOrder(stickers)) AddTexture(sticker)?.SetImageRatio(sticker.Item.IsRectangular ? WideRatio : 1f);
        LoadIcons();
        if (Look is { } look) ReplayProfile(() => SelectTexture(look.GetStickerCustomization(_stickerLocationId).StickerId));
        _textureList.ForceRebuildLayout();
    }

    /// <summary>A place without a view of its own is seen from where the player was.</summary>
    private void TryChangeCameraConfig()
    {
        int index = Array.FindLastIndex(_cameraConfigs, config => config.StickerLocationId == _stickerLocationId);
        if (index < 0) return;
        _title.Text = _cameraConfigs[index].Name;
        ParentPanel?.ParentMenu?.CarCamera?.LoadConfig(_cameraConfigs[index].CameraConfig);
    }
}
