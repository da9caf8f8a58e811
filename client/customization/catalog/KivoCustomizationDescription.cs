/*
 * Keeps the liveries, stickers, colours, sticker locations, gamertags and default settings in one
 * stored object, with lookups on them. Liveries, stickers, official cars and gamertags are in
 * dictionaries by id, while colours and locations are in lists that are searched from one end to
 * the other. KivoCustomizationCatalogData adds entries directly to the internal collections, and
 * also forwards the serialization hooks. GetStickers appends to the caller's list without clearing
 * it, so a reused list keeps its earlier entries.
 */
using System.Diagnostics.CodeAnalysis;
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.Customization;

/// <summary>All customization options for players and their cars. Ids are only unique within a type.</summary>
public sealed class KivoCustomizationDescription : StoredRecord, IUnique
{
    public const string EditorNFIFolderName = "KivoCustomization";

    [DtdSerializeField]
    internal int _uniqueID = int.MaxValue;

    /// <summary>
    /// The key must equal the livery's own id, as AddMasterLiveryDesc ensures by using one value
    /// for both.
    /// </summary>
    [DtdSerializeField]
    internal Dictionary<int, MasterLiveryDescription> _masterLiveriesDescs = [];

    /// <summary>
    /// A list and not a dictionary, because the position of a colour is its place in the player's
    /// view. It can therefore hold the same id twice.
    /// </summary>
    [DtdSerializeField]
    internal List<KivoCustomizationColorDescription> _masterLiveryColorsDescs = [];

    [DtdSerializeField]
    internal List<StickerLocationDescription> _stickersLocationsDescs = [];

    [DtdSerializeField]
    internal Dictionary<int, KivoStickerDescription> _stickersDescs = [];

    [DtdSerializeField]
    internal List<KivoCustomizationColorDescription> _stickersColorsDescs = [];

    [DtdSerializeField]
    internal Dictionary<int, KivoOfficialCarCustomizationDescription> _officialCarsCustoDescs = [];

    /// <summary>
    /// Starts with id 0, unlike the parameterless constructor, which leaves the id at -1.
    /// </summary>
    [DtdSerializeField]
    internal KivoCustomizationConfiguration _configuration = new(0);

    /// <summary>
    /// Two descriptions that are constructed separately have different dictionaries here, so
    /// HasSameContent returns false for them even if both are empty. It can only return true if
    /// they share this object and the one for badges.
    /// </summary>
    [DtdSerializeField]
    internal Dictionary<int, KivoGamertagDescription> _gamerTagsBannerDescs = [];

    [DtdSerializeField]
    internal Dictionary<int, KivoGamertagDescription> _gamerTagsBadgesDescs = [];

    public KivoCustomizationDescription() { }

    public KivoCustomizationDescription(int uniqueID) => _uniqueID = uniqueID;

    public int UniqueID => _uniqueID;
    /// <summary>
    /// Returns the dictionary itself, so adding or removing entries through it changes this
    /// description. The other collection properties work in the same way.
    /// </summary>
    public Dictionary<int, MasterLiveryDescription> MasterLiveriesDescs => _masterLiveriesDescs;

    /// <summary>The colours of liveries, in the order in which players see them. The colours of stickers are sorted in the same way.</summary>
    public List<KivoCustomizationColorDescription> MasterLiveryColorsDescs
    {
        get => _masterLiveryColorsDescs;
        // Takes over the given list without copying it, so later changes to that list also show up
        // here.
        set => _masterLiveryColorsDescs = value;
    }

    public List<StickerLocationDescription> StickersLocationsDescs => _stickersLocationsDescs;
    public Dictionary<int, KivoStickerDescription> StickersDescs => _stickersDescs;
    public List<KivoCustomizationColorDescription> StickersColorsDescs
    {
        get => _stickersColorsDescs;
        set => _stickersColorsDescs = value;
    }

    public Dictionary<int, KivoOfficialCarCustomizationDescription> OfficialCarsCustoDescs => _officialCarsCustoDescs;
    public KivoCustomizationConfiguration Configuration
    {
        get => _configuration;
        set => _configuration = value;
    }

    public Dictionary<int, KivoGamertagDescription> GamerTagsBannerDescs => _gamerTagsBannerDescs;
    public Dictionary<int, KivoGamertagDescription> GamerTagsBadgesDescs => _gamerTagsBadgesDescs;

    // For tools: the folder and the file of the customization with this id.

    public static string BuildCustomizationFolderPath(int customizationUniqueId) =>
        $"{EditorNFIFolderName}/{IFileCategory.KivoCustomization}{customizationUniqueId}/";

    /// <summary>
    /// The folder path already ends with a slash, so the name follows directly. The file is named
    /// like its folder, with the category and the id, and gets no extension here.
    /// </summary>
    public static string BuildCustomizationFilePath(KivoCustomizationDescription customizationDesc) =>
        $"{BuildCustomizationFolderPath(customizationDesc.UniqueID)}{IFileCategory.KivoCustomization}{customizationDesc.UniqueID}";

    /// <summary>Finds the last colour with this id. Returns false if there is none.</summary>
    public static bool TryGetColor(
        int colorId,
        List<KivoCustomizationColorDescription>? colors,
        [NotNullWhen(true)] out KivoCustomizationColorDescription? colorDesc
    )
    {
        // A missing list counts as an empty one and gives false. With the ids 4, 9, 4, a search
        // for 4 returns the third entry, so a colour that is added later takes precedence over an
        // earlier one.
        colorDesc = colors?.FindLast(color => color.UniqueID == colorId);
        return colorDesc is not null;
    }

    public static bool ContainsColor(int colorId, List<KivoCustomizationColorDescription>? colors) => TryGetColor(colorId, colors, out _);

    /// <summary>
    /// Looks at the colours of liveries only; the colours of stickers have no influence. False for
    /// an empty list and also for null, which the property's setter could have assigned.
    /// </summary>
    public bool HasOrderedColors() => _masterLiveryColorsDescs is { Count: > 0 };

    /// <summary>Returns a random livery, or null if there are none.</summary>
    public MasterLiveryDescription? GetRandomLivery() =>
        _masterLiveriesDescs.Count == 0 ? null : _masterLiveriesDescs.Values.ElementAt(SharedRandom.Range(0, _masterLiveriesDescs.Count));

    /// <summary>
    /// The new location has id 0 until it is edited, so several new ones share that id.
    /// </summary>
    public void AddStickerLocation() => _stickersLocationsDescs.Add(new StickerLocationDescription());

    /// <summary>
    /// Compares references, because ids can't identify new locations: if two of them still have id
    /// 0, only the given one is removed.
    /// </summary>
    public void RemoveStickerLocation(StickerLocationDescription desc) =>
        _stickersLocationsDescs.RemoveAll(place => ReferenceEquals(place, desc));

    /// <summary>
    /// Compares the locations' own ids, not those of their areas for names and numbers. If such an
    /// area uses the ids 10 to 12 for its characters, 11 is only found if a location has that id
    /// itself.
    /// </summary>
    public bool HasStickerLocation(int stickerLocationId) => _stickersLocationsDescs.Exists(place => place.Id == stickerLocationId);

    /// <summary>Adds all stickers that are allowed at the location.</summary>
    public void GetStickers(int stickerLocationId, List<KivoStickerDescription> listToFill) =>
        listToFill.AddRange(_stickersDescs.Values.Where(sticker => sticker.CanBeApplied(stickerLocationId)));

    /// <summary>
    /// Does nothing, but KivoCustomizationCatalogData calls it before serializing, so preparation
    /// of the entries would belong here.
    /// </summary>
    public void OnPreSerialize(ICatalog catalog) { }

    public void OnPostDeserialize(ICatalog catalog) { }

    /// <summary>Returns whether the content is the same. Banners and badges are compared by reference.</summary>
    protected override bool HasSameContent(StoredRecord other) =>
        other is KivoCustomizationDescription description
        && ReferenceEquals(_gamerTagsBannerDescs, description._gamerTagsBannerDescs)
        && ReferenceEquals(_gamerTagsBadgesDescs, description._gamerTagsBadgesDescs)
        && StoredFields.AreEqual(this, other, nameof(_gamerTagsBannerDescs), nameof(_gamerTagsBadgesDescs));
}

/// <summary>The default livery and its colours.</summary>
public sealed class KivoCustomizationConfiguration : StoredRecord, IUnique
{
    /// <summary>
    /// These ids apply until stored data or an edit replaces them. They are plain numbers, so a
    /// livery or colour with that id must exist in the description for a lookup to succeed.
    /// </summary>
    private const int DefaultLivery = 2;
    private const int DefaultColor = 4;

    [DtdSerializeField]
    internal int _uniqueID = -1;

    [DtdSerializeField]
    internal int _defaultMasteryLiveryUID = DefaultLivery;

    /// <summary>
    /// The three colours are separate values but start with the same id, so an unedited
    /// configuration names one colour three times.
    /// </summary>
    [DtdSerializeField]
    internal int _defaultLiveryColor0 = DefaultColor;

    [DtdSerializeField]
    internal int _defaultLiveryColor1 = DefaultColor;

    [DtdSerializeField]
    internal int _defaultLiveryColor2 = DefaultColor;

    public KivoCustomizationConfiguration() { }

    public KivoCustomizationConfiguration(int uniqueID) => _uniqueID = uniqueID;

    public int UniqueID => _uniqueID;

    /// <summary>Id of the default livery, which lists show first.</summary>
    public int DefaultMasteryLiveryUID => _defaultMasteryLiveryUID;
    public int DefaultLiveryColor0 => _defaultLiveryColor0;
    public int DefaultLiveryColor1 => _defaultLiveryColor1;
    public int DefaultLiveryColor2 => _defaultLiveryColor2;
}
