using Zorvik.Kivo.Catalogs.Customization;
using StickerOperation = Zorvik.Kivo.Rendering.Sticker.StickerOperation;

namespace Zorvik.Kivo.Customization;

// Customizes the teams' cars: the team's base texture, and the stickers from the catalog on top.
public sealed partial class KivoCustomizer
{
    /// <summary>Location id of the base texture, which is below all stickers.</summary>
    private const int BaseLocation = int.MaxValue;

    private const int OfficialNameLength = 3;

    private Texture? _officialCarBaseTatoo;

    public KivoOfficialCarCustomizationDescription? GetOfficialCarCustomizationDesc() =>
        _actor?.ModelDescription is not { } model
            ? null
            : CustomizationDescription?.OfficialCarsCustoDescs.Values.FirstOrDefault(car => car.ModelDescUID == model.UniqueID);

    /// <summary>Applies the stickers of a team's car. Leaves out the driver's name or number if it isn't known.</summary>
    public void ApplyFixedCustomization(KivoOfficialCarCustomizationDescription description)
    {
        if (
            !TryPrepareCustomization(_actor, isFixedCustomization: true)
            || !description.StickersData.Exists(sticker => GetText(sticker, out _))
        )
            return;
        if (!AddOfficialCarBaseTatoo())
            return;
        foreach (KivoOfficialCarStickerData sticker in description.StickersData)
            TryAddOfficialCarSticker(sticker);
        TryGenerateSticker();
    }

    /// <summary>Removes the stickers and their images, because the images depend on the driver's number.</summary>
    public void OnOfficialCarNumberChanged()
    {
        if (GetOfficialCarCustomizationDesc() is not { } car)
            return;
        foreach (KivoOfficialCarStickerData sticker in car.StickersData)
        {
            foreach (KivoOfficialCarStickerLocationData place in sticker.StickerLocations)
                RemoveSticker(place.StickerLocationDesc.Id);
        }
        foreach (StickerResourceData artwork in _stickerResourcesData.Values)
            artwork.Delete();
        _stickerResourcesData.Clear();
    }

    /// <summary>Adds the team's base texture, taken from the car's material. Returns false if there is none.</summary>
    private bool AddOfficialCarBaseTatoo()
    {
        if (_sticker!.GetFirstTatooTexture() is not { } sheet)
            return false;
        _officialCarBaseTatoo = sheet;
        _stickerIdPerLocation[BaseLocation] = BaseLocation;
        _stickerTypePerLocation[BaseLocation] = StickerType.Default;
        StickerOperation operation = PrepareStickerOperation(BaseLocation, Vector2.Zero, Vector2.One);
        operation.Resource.StickerTexture = _officialCarBaseTatoo;
        operation.Resource.StickerMask = _officialCarsStickersMask;
        operation.Resource.TextureRect = FullRect;
        return true;
    }

    private void TryAddOfficialCarSticker(KivoOfficialCarStickerData stickerData)
    {
        foreach (KivoOfficialCarStickerLocationData place in stickerData.StickerLocations)
            TryAddFixedSticker(stickerData, place);
    }

    private void TryAddFixedSticker(KivoOfficialCarStickerData stickerData, KivoOfficialCarStickerLocationData place)
    {
        if (!GetText(stickerData, out string text))
            return;
        if (stickerData.StickerType == StickerType.ShortName)
            WriteOfficialName(text, place.StickerLocationDesc);
        else
            UpdateOfficialStickerTextures(stickerData, place, text);
    }

    /// <summary>Finds the text of a sticker, which is empty for images. Returns false if the driver's name or number isn't known.</summary>
    private bool GetText(KivoOfficialCarStickerData sticker, out string text)
    {
        text = "";
        return sticker.StickerType switch
        {
            StickerType.Number => GetPilotNumber(out text),
            StickerType.ShortName => GetPilotShortName(out text),
            _ => true,
        };
    }

    private void UpdateOfficialStickerTextures(
        KivoOfficialCarStickerData stickerData,
        KivoOfficialCarStickerLocationData place,
        string number
    )
    {
        BaseStickerLocationDescription location = place.StickerLocationDesc;
        if (!_stickerResourcesData.TryGetValue(stickerData.StickerId, out StickerResourceData? artwork))
        {
            artwork = new StickerResourceData(stickerData.StickerId);
            _stickerResourcesData.Add(stickerData.StickerId, artwork);
            LoadOfficialStickerResource(stickerData, artwork, number);
        }
        if (artwork.IsMissing)
            return;
        _stickerIdPerLocation[location.Id] = stickerData.StickerId;
        _stickerTypePerLocation[location.Id] = stickerData.StickerType;
        StickerOperation operation = PrepareStickerOperation(location.Id, location.UvOrigin, location.UvSize);
        operation.Resource.TextureRect = new Rect(place.StickerUvOrigin, place.StickerUvSize);
        Show(operation, artwork);
    }

    /// <summary>Loads the image of a sticker. Each number has its own image.</summary>
    private void LoadOfficialStickerResource(KivoOfficialCarStickerData stickerData, StickerResourceData artwork, string number)
    {
        string path = stickerData.ResourcePath.AssetPath + number;
        RoutineManager.Start(artwork.LoadStickerTextureRoutine(stickerData.ResourcePath.BundlePath, path, OnLoaded));

        void OnLoaded(Texture? texture)
        {
            if (texture != null)
                OnArtworkLoaded(artwork);
            else
                OnArtworkMissing(artwork, path);
        }
    }

    /// <summary>Places the driver's name. Letters have negative ids, so that their ids differ from location ids.</summary>
    private void WriteOfficialName(string name, BaseStickerLocationDescription location)
    {
        if (FindStickerFont(StickerFont.Default) is not { } font)
            return;
        for (int letter = 0; letter < OfficialNameLength; letter++)
            RemoveSticker(NumberOf(letter));
        string shown = name[..Math.Min(name.Length, OfficialNameLength)];
        foreach ((int index, Rect place, Rect glyph) in LayOutCharacters(shown, font, OfficialNameLength, Vector2.Right))
        {
            Vector2 origin = location.UvOrigin + new Vector2(place.X * location.UvSize.X, place.Y * location.UvSize.Y);
            var size = new Vector2(place.Width * location.UvSize.X, place.Height * location.UvSize.Y);
            Write(PrepareStickerOperation(NumberOf(index), origin, size), font, glyph, _fontMask);
        }

        int NumberOf(int letter) => -(location.Id * OfficialNameLength + letter + 1);
    }
}
