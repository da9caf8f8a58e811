/*
 * Composes the car's stickers into one render texture with the size of its base texture. The
 * placing methods keep an operation for each location or letter in _stickersOperations and
 * _description, while images load asynchronously into _stickerResourcesData. Placing, recolouring
 * and removing only change this state; TryGenerateSticker or GenerateSticker has to follow before
 * the change is visible. TryGenerateSticker draws at once or sets _hasToGenerateSticker, and the
 * load callbacks then try again. DeleteStickers drops the state and releases the texture.
 */
using Zorvik.Graphics;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Rendering.Sticker;
using Zorvik.Rendering.Sticker;
using StickerOperation = Zorvik.Kivo.Rendering.Sticker.StickerOperation;
using StickerResource = Zorvik.Kivo.Rendering.Sticker.StickerResource;

namespace Zorvik.Kivo.Customization;

// Draws the stickers over the livery. Each sticker and each letter has its own operation. Later operations are drawn on top.
public sealed partial class KivoCustomizer
{
    private static readonly Rect FullRect = new(0f, 0f, 1f, 1f);

    /// <summary>The part of a location that a square sticker covers. Locations are twice as wide as high.</summary>
    private static readonly Rect Middle = new(0.25f, 0f, 0.5f, 1f);

    /// <summary>With this mask, stickers keep their original colours.</summary>
    [Authored]
    internal Texture _officialCarsStickersMask = null!;

    private readonly IStickerDescription _description = StickerHelper.CreateStickerDescription();
    /// <summary>
    /// Keyed by location id, or by letter id for text. Holds the same operations as _description,
    /// so both have to be changed together, as PrepareStickerOperation and RemoveSticker do.
    /// </summary>
    private readonly Dictionary<int, StickerOperation> _stickersOperations = [];
    private readonly Dictionary<int, int> _stickerIdPerLocation = [];
    /// <summary>
    /// Tells UpdateStickerColor whether a location has one operation under its own id or one for
    /// each letter.
    /// </summary>
    private readonly Dictionary<int, StickerType> _stickerTypePerLocation = [];
    /// <summary>
    /// Removed operations, kept for reuse by GetPooledOrCreateStickerOperation.
    /// </summary>
    private readonly List<StickerOperation> _emptyStickersOperations = [];
    /// <summary>
    /// Keyed by sticker id, so locations with the same sticker share one image. Images that failed
    /// to load stay here with IsMissing set, which prevents another attempt.
    /// </summary>
    private readonly Dictionary<int, StickerResourceData> _stickerResourcesData = [];
    private readonly List<int> _emptyStickersLocations = [];

    /// <summary>Whether the stickers have to be drawn as soon as all images have been loaded.</summary>
    private bool _hasToGenerateSticker;

    private RenderTexture? _stickerTexture;
    /// <summary>
    /// Looks from the last drawing, in drawing order. GenerateSticker compares them with the
    /// current ones.
    /// </summary>
    private Look[] _drawnStickers = [];

    /// <summary>Everything that affects how a sticker is drawn.</summary>
    private readonly record struct Look(
        Texture? Image,
        Texture? Mask,
        Rect Part,
        Color First,
        Color Second,
        Color Third,
        Rect Area,
        StickerTurn Turn
    )
    {
        /// <summary>
        /// Copies the values, because operations are changed in place and reused. A kept reference
        /// to the operation would show its new state and no change could be found.
        /// </summary>
        public static Look FromOperation(IStickerOperation operation)
        {
            var sticker = (StickerOperation)operation;
            StickerResource picture = sticker.Resource;
            return new(
                picture.StickerTexture,
                picture.StickerMask,
                picture.TextureRect,
                picture.Color0,
                picture.Color1,
                picture.Color2,
                sticker.Position.Rect,
                sticker.Position.Turn
            );
        }
    }

    public static KivoStickerDescription? GetStickerDesc(int stickerId) =>
        CustomizationDescription?.StickersDescs.GetValueOrDefault(stickerId);

    public static StickerLocationDescription? GetStickerLocationDesc(int stickerLocationId) =>
        CustomizationDescription?.StickersLocationsDescs.Find(location => location.Id == stickerLocationId);

    public static KivoCustomizationColorDescription? GetStickerColorDesc(int stickerColorId)
    {
        List<KivoCustomizationColorDescription>? colors = CustomizationDescription?.StickersColorsDescs;
        return KivoCustomizationDescription.TryGetColor(stickerColorId, colors, out KivoCustomizationColorDescription? color)
            ? color
            : null;
    }

    /// <summary>Places a sticker. Returns false if the sticker is null.</summary>
    public bool UpdateSticker(KivoStickerDescription? stickerDesc, int locationId)
    {
        if (stickerDesc is null)
            return false;
        UpdateSticker(stickerDesc.UniqueID, locationId);
        return true;
    }

    public void UpdateSticker(int stickerId, int locationId)
    {
        // The call normally ends at the next check, since a negative id has no sticker in the
        // catalog.
        if (stickerId < 0)
            RemoveStickerFromLocation(locationId);
        // An unknown sticker or location leaves the location as it is.
        if (GetStickerDesc(stickerId) is not { } sticker || GetStickerLocationDesc(locationId) is null)
            return;
        switch (sticker.StickerType)
        {
            case StickerType.Default:
                UpdateStickerTextures(sticker, locationId);
                break;
            case StickerType.ShortName:
                // Without a known name the location keeps its previous content. The same goes for
                // an unknown number below.
                if (GetPilotShortName(out string name))
                    UpdateAlphaNumericStickerTextures(stickerId, name, locationId, sticker.StickerType, _fontMask);
                break;
            case StickerType.Number:
                if (GetPilotNumber(out string number))
                    UpdateAlphaNumericStickerTextures(stickerId, number, locationId, sticker.StickerType, _fontMask);
                break;
            default:
                throw new NotImplementedException($"Sticker type {sticker.StickerType}is not handled");
        }
    }

    public void UpdateStickerTextures(KivoStickerDescription stickerDesc, int locationId)
    {
        // The same sticker is left untouched, because placing it again would take a new resource
        // and lose the colours that were set.
        if (_stickerIdPerLocation.TryGetValue(locationId, out int shown) && shown == stickerDesc.UniqueID)
            return;
        // Clears letters as well as an image, since the location may have held text before.
        RemoveStickerFromLocation(locationId);
        if (!_stickerResourcesData.TryGetValue(stickerDesc.UniqueID, out StickerResourceData? artwork))
        {
            artwork = new StickerResourceData(stickerDesc.UniqueID);
            _stickerResourcesData.Add(stickerDesc.UniqueID, artwork);
            LoadStickerResources(stickerDesc, artwork);
        }
        // True if the image failed earlier, or already during the call above. The location then
        // stays empty, and drawing doesn't wait for it.
        if (artwork.IsMissing)
            return;
        _stickerIdPerLocation[locationId] = stickerDesc.UniqueID;
        _stickerTypePerLocation[locationId] = StickerType.Default;
        StickerOperation operation = PrepareStickerOperation(locationId);
        // Narrows the rectangle for square stickers. A location at (0.2, 0.4) with size (0.2, 0.1)
        // and no turn gives x = 0.2 + 0.25 * 0.2 = 0.25 and a width of 0.1, equal to its height.
        if (GetStickerLocationDesc(locationId) is { } place)
            operation.Position.Rect = ToTexture(place, stickerDesc.IsRectangular ? FullRect : Middle);
        // Needed even though OnArtworkLoaded also calls Show: if another location has already
        // loaded the image, no callback will come for this one.
        Show(operation, artwork);
    }

    /// <param name="colorIndex">Index of the sticker's colour area.</param>
    public void UpdateStickerColor(int colorId, int colorIndex, int stickerLocationId)
    {
        if (GetStickerColorDesc(colorId) is { } color)
            UpdateStickerColor(color.Color, colorIndex, stickerLocationId);
    }

    /// <inheritdoc cref="UpdateStickerColor(int, int, int)"/>
    public void UpdateStickerColor(Color color, int colorIndex, int stickerLocationId)
    {
        if (!_stickerTypePerLocation.TryGetValue(stickerLocationId, out StickerType type))
            return;
        // Text has no operation under the location's own id, so each of its letters is coloured.
        // Ids without an operation are skipped.
        foreach (int id in type == StickerType.Default ? [stickerLocationId] : GetCharacterLocationIds(stickerLocationId))
            if (_stickersOperations.TryGetValue(id, out StickerOperation? operation))
                UpdateStickerColor(color, colorIndex, operation);
    }

    /// <inheritdoc cref="UpdateStickerColor(int, int, int)"/>
    public static void UpdateStickerColor(Color color, int colorIndex, StickerOperation stickerOperation)
    {
        // An index other than 0, 1 or 2 changes nothing.
        StickerResource picture = stickerOperation.Resource;
        if (colorIndex == 0)
            picture.Color0 = color;
        else if (colorIndex == 1)
            picture.Color1 = color;
        else if (colorIndex == 2)
            picture.Color2 = color;
    }

    public void RemoveAllStickers()
    {
        foreach (StickerLocationDescription location in CustomizationDescription?.StickersLocationsDescs ?? [])
            RemoveStickerFromLocation(location.Id);
    }

    public void RemoveStickerFromLocation(int locationId)
    {
        if (GetStickerLocationDesc(locationId) is not { } location)
        {
            Logger.LogError(nameof(KivoCustomizer), "Sticker location not found");
            return;
        }
        // Removes both kinds without checking which one is there. Removing an id that isn't in use
        // does nothing.
        RemoveBaseStickers(location);
        RemoveAlphanumericStickers(location);
    }

    public void RemoveBaseStickers(StickerLocationDescription location) => RemoveSticker(location.Id);

    public void RemoveAlphanumericStickers(StickerLocationDescription location)
    {
        foreach (int letter in GetCharacterLocationIds(location.Id))
            RemoveSticker(letter);
        // The stored text has to go with its letters, or the location would still seem to have
        // that text.
        _textPerLocation.Remove(location.Id);
    }

    public void RemoveAlphanumericStickers(int locationId)
    {
        if (GetStickerLocationDesc(locationId) is { } location)
            RemoveAlphanumericStickers(location);
    }

    public void RemoveSticker(int locationId)
    {
        _stickerIdPerLocation.Remove(locationId);
        _stickerTypePerLocation.Remove(locationId);
        if (!_stickersOperations.Remove(locationId, out StickerOperation? operation))
            return;
        // Takes the operation out of the drawing before it goes to the pool, so that a reused
        // operation isn't in the list twice.
        _description.RemoveOperation(operation);
        _emptyStickersOperations.Add(operation);
    }

    /// <summary>Returns whether the livery and all images have been loaded.</summary>
    public bool CanGenerateSticker()
    {
        // The visible livery must also be the requested one. If livery 4 is shown while 9 is
        // loading, the stickers wait for 9. Cars with fixed stickers don't need a livery.
        bool isLiveryLoaded = _shownLiveryId != None && !HasLiveryChanged(_shownLiveryId);
        if (!isLiveryLoaded && _customizationType != CustomizationType.FixedStickers)
            return false;
        // True without any operations, so removing the last sticker also leads to a new, empty
        // drawing.
        return _stickersOperations.Values.All(static operation =>
            operation.Resource is { StickerTexture: not null, StickerMask: not null }
        );
    }

    /// <summary>Draws the stickers now, or as soon as everything has been loaded.</summary>
    public void TryGenerateSticker()
    {
        // If something is still loading, the flag makes OnArtworkLoaded, OnArtworkMissing and
        // OnLiveryTextureLoaded call this method again.
        _hasToGenerateSticker = !CanGenerateSticker();
        if (_hasToGenerateSticker)
            return;
        GenerateSticker();
        if (!_isApplying)
            return;
        // Reset before the event, so that a handler that gets back here doesn't raise it a second
        // time.
        _isApplying = false;
        if (GetVehicleCustomization() is { } look)
            _customizationApplied.Alive?.Invoke(look);
    }

    /// <summary>Draws the stickers if they have changed since the last call.</summary>
    public void GenerateSticker()
    {
        _hasToGenerateSticker = false;
        if (_sticker == null || _sticker.GetFirstTatooTexture() is not { } sheet)
            return;
        Look[] looks = [.. _description.Operations.ConvertAll(Look.FromOperation)];
        // Skips the drawing only if the texture exists, the car still uses this description and
        // all looks are equal in the same order. A changed order counts, because it changes what
        // is on top.
        if (_stickerTexture != null && ReferenceEquals(_sticker.Description, _description) && looks.AsSpan().SequenceEqual(_drawnStickers))
            return;
        _drawnStickers = looks;
        // Only team cars need anti-aliasing, for the base texture below their stickers. The stickers themselves have soft edges.
        _description.AASettings.Enabled = _customizationType == CustomizationType.FixedStickers;
        // Created at the first drawing and then reused until DeleteStickers releases it.
        _stickerTexture ??= CreateStickerTexture(sheet);
        _sticker.SetTextureTarget(_stickerTexture);
        _sticker.SetDescription(_description);
        _sticker.GenerateSticker();
    }

    /// <summary>Releases the images of the livery and the stickers.</summary>
    public void UnloadTextures()
    {
        // Keeps the entries and placements, unlike DeleteStickers, which also removes them.
        _liveryTextureResourceData?.UnloadAll();
        foreach (StickerResourceData artwork in _stickerResourcesData.Values)
            artwork.UnloadAll();
    }

    /// <summary>
    /// A new operation goes to the end of the list and is drawn on top. An existing one keeps its
    /// place in the order, its images and its colours.
    /// </summary>
    private StickerOperation PrepareStickerOperation(int locationId)
    {
        if (!_stickersOperations.TryGetValue(locationId, out StickerOperation? operation))
        {
            operation = GetPooledOrCreateStickerOperation();
            _stickersOperations.Add(locationId, operation);
            _description.Operations.Add(operation);
        }
        // Ids without a catalog location, such as those of letters, get no position here. A reused
        // operation would still have its old one, so the overload below sets it.
        if (GetStickerLocationDesc(locationId) is { } place)
        {
            operation.Position.Rect = new Rect(place.UvOrigin, place.UvSize);
            operation.Position.Turn = place.Turn;
        }
        return operation;
    }

    private StickerOperation PrepareStickerOperation(
        int locationId,
        Vector2 uvOrigin,
        Vector2 uvSize,
        StickerTurn turn = StickerTurn.Upright
    )
    {
        // The given rectangle and turn replace those from the catalog, so leaving out the turn
        // means upright even for a turned location.
        StickerOperation operation = PrepareStickerOperation(locationId);
        operation.Position.Rect = new Rect(uvOrigin, uvSize);
        operation.Position.Turn = turn;
        return operation;
    }

    private StickerOperation GetPooledOrCreateStickerOperation()
    {
        if (_emptyStickersOperations.Count == 0)
            return new StickerOperation();
        StickerOperation operation = _emptyStickersOperations[^1];
        _emptyStickersOperations.RemoveAt(_emptyStickersOperations.Count - 1);
        // A fresh resource keeps the images and colours of the previous sticker from showing up in
        // the new one.
        operation.Resource = new StickerResource();
        return operation;
    }

    /// <summary>Converts a rectangle from the location's upright coordinates to the car's texture.</summary>
    private static Rect ToTexture(StickerLocationDescription place, Rect part)
    {
        Vector2 origin = place.UvOrigin;
        Vector2 size = place.UvSize;
        // For the left quarter (0, 0, 0.25, 1), Mirrored gives x = 1 - 0 - 0.25 = 0.75 with the
        // same size. FromFront swaps the axes and gives (0, 0.75, 1, 0.25).
        Rect laid = place.Turn switch
        {
            StickerTurn.Mirrored => new(1f - part.X - part.Width, part.Y, part.Width, part.Height),
            StickerTurn.FromFront => new(1f - part.Y - part.Height, 1f - part.X - part.Width, part.Height, part.Width),
            _ => part,
        };
        return new Rect(origin.X + laid.X * size.X, origin.Y + laid.Y * size.Y, laid.Width * size.X, laid.Height * size.Y);
    }

    private void LoadStickerResources(KivoStickerDescription sticker, StickerResourceData artwork)
    {
        RoutineManager.Start(artwork.LoadStickerTextureRoutine(sticker.TexturePath, OnLoaded));
        // Image and mask load independently and can finish in either order. The mask's result is
        // ignored because a sticker may have none; Show then picks the default mask.
        RoutineManager.Start(artwork.LoadStickerMaskRoutine(sticker.TexturePath, _ => OnArtworkLoaded(artwork)));

        void OnLoaded(Texture? texture)
        {
            if (texture != null)
                OnArtworkLoaded(artwork);
            else
                OnArtworkMissing(artwork, sticker.Name);
        }
    }

    /// <summary>Updates all locations that still use the image.</summary>
    private void OnArtworkLoaded(StickerResourceData artwork)
    {
        // Finds the locations by their current sticker, so one that got another sticker during the
        // load isn't overwritten.
        foreach ((int location, int sticker) in _stickerIdPerLocation)
            if (sticker == artwork.StickerId && _stickersOperations.TryGetValue(location, out StickerOperation? operation))
                Show(operation, artwork);
        if (_hasToGenerateSticker)
            TryGenerateSticker();
    }

    /// <summary>Removes the sticker, so that the others don't wait for it.</summary>
    private void OnArtworkMissing(StickerResourceData artwork, string name)
    {
        Logger.LogWarning(nameof(KivoCustomizer), $"The sticker {name} can't be loaded and was removed");
        artwork.IsMissing = true;
        // Copied to an array first, because RemoveSticker changes the dictionary that is being
        // searched.
        int[] locations = [.. _stickerIdPerLocation.Where(placed => placed.Value == artwork.StickerId).Select(static placed => placed.Key)];
        foreach (int location in locations)
            RemoveSticker(location);
        // The missing sticker may have been the last one that the drawing was waiting for.
        if (_hasToGenerateSticker)
            TryGenerateSticker();
    }

    /// <summary>Sets the image of a sticker. Without a mask, the image keeps its original colours.</summary>
    private void Show(StickerOperation operation, StickerResourceData artwork)
    {
        operation.Resource.StickerTexture = artwork.TextureResourceData?.GetAsset<Texture>();
        // A mask that is still loading gives null, which makes CanGenerateSticker wait. Once
        // loading has ended without a mask, the default one is used.
        operation.Resource.StickerMask =
            artwork.IsStickerMaskLoaded ? artwork.MaskResourceData!.GetAsset<Texture>()
            : artwork.MaskResourceData is { IsLoading: true } ? null
            : _officialCarsStickersMask;
    }

    private void ClearStickers()
    {
        // Goes through the operations instead of the catalog's locations, so letters and the base
        // texture of team cars are removed too. The keys are copied because RemoveSticker changes
        // the dictionary.
        foreach (int location in _stickersOperations.Keys.ToArray())
            RemoveSticker(location);
        _stickerTypePerLocation.Clear();
        _textPerLocation.Clear();
        // Cancels a waiting drawing, so that a late callback doesn't draw the cleared state.
        _hasToGenerateSticker = false;
    }

    private void DeleteStickers()
    {
        // Has to come before the pool is emptied below, because it moves the removed operations
        // there.
        ClearStickers();
        foreach (StickerResourceData artwork in _stickerResourcesData.Values)
            artwork.Delete();
        _stickerResourcesData.Clear();
        _emptyStickersOperations.Clear();
        _emptyStickersLocations.Clear();
        RenderTextureAllocator.ReleaseTemporary(_stickerTexture);
        // Makes the next GenerateSticker create a new texture and draw, even if the looks are the
        // same.
        _stickerTexture = null;
        _officialCarBaseTatoo = null;
        _drawnStickers = [];
    }

    /// <summary>Creates the texture for the stickers, with the size and anisotropy of the car's base texture.</summary>
    private static RenderTexture CreateStickerTexture(Texture like)
    {
        RenderTexture drawing = RenderTextureAllocator.GetTemporary(
            new RenderTextureDescription(like.Width, like.Height, RenderTextureFormat.Rgba8) { HasMipMaps = true }
        );
        // Trilinear filtering blends between mip levels, which is why the texture is created with
        // mipmaps.
        drawing.Filter = FilterMode.Trilinear;
        drawing.Anisotropy = like.Anisotropy;
        return drawing;
    }
}
