/*
 * Holds the single customization description and offers methods that add and remove its entries.
 * The catalog reads and sets it through Description, and the serialization hooks are passed on to
 * it if it exists. Instance methods that edit go through Content, so a description must be set
 * first, while the static removal methods work on the collection they are given. The Add methods
 * return the new entry, so that the caller can fill it in.
 */
using Database;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.Customization;

/// <summary>The catalog's data as it's stored in the database. Also used to create new content.</summary>
public sealed class KivoCustomizationCatalogData : IDatabaseData
{
    [DtdSerializeField]
    internal KivoCustomizationDescription? _description;

    public KivoCustomizationDescription? Description
    {
        get => _description;
        set => _description = value;
    }

    /// <summary>
    /// Throws instead of creating a description, so an edit without one fails before an entry is
    /// created.
    /// </summary>
    private KivoCustomizationDescription Content =>
        _description ?? throw new InvalidOperationException("There is no customization to edit");

    public Type GetCatalogType() => typeof(KivoCustomizationCatalog);

    public void OnPreSerialize(ICatalog catalog) => _description?.OnPreSerialize(catalog);

    public void OnPostDeserialize(ICatalog catalog) => _description?.OnPostDeserialize(catalog);

    // The Add methods replace a description that has the same id. Colours are added to the end of the list instead.

    public MasterLiveryDescription AddMasterLiveryDesc(int uniqueID) =>
        Content._masterLiveriesDescs[uniqueID] = new MasterLiveryDescription(uniqueID);

    public KivoStickerDescription AddStickerDesc(int uniqueID) => Content._stickersDescs[uniqueID] = new KivoStickerDescription(uniqueID);

    public KivoOfficialCarCustomizationDescription AddOfficialCarCustoDesc(int uniqueID) =>
        Content._officialCarsCustoDescs[uniqueID] = new KivoOfficialCarCustomizationDescription(uniqueID);

    /// <summary>
    /// Banners and badges have separate dictionaries, so a banner and a badge can share an id. The
    /// type is what tells the two apart once they are outside their dictionaries.
    /// </summary>
    public KivoGamertagDescription AddGamerTagBannerDesc(int uniqueID) =>
        Content._gamerTagsBannerDescs[uniqueID] = new KivoGamertagDescription(uniqueID) { _gamertagType = GamertagType.Banner };

    public KivoGamertagDescription AddGamerTagBadgeDesc(int uniqueID) =>
        Content._gamerTagsBadgesDescs[uniqueID] = new KivoGamertagDescription(uniqueID) { _gamertagType = GamertagType.Badge };

    public KivoCustomizationColorDescription AddMasterLiveryColorDesc(int uniqueID) => Add(Content._masterLiveryColorsDescs, uniqueID);

    public KivoCustomizationColorDescription AddStickerColorDesc(int uniqueID) => Add(Content._stickersColorsDescs, uniqueID);

    public static void RemoveColorDesc(int uniqueID, List<KivoCustomizationColorDescription> colorDescs)
    {
        // Only the first match is removed: removing 4 from the ids 4, 9, 4 leaves 9, 4. FindIndex
        // returns -1 if there is no match, and RemoveAt would throw for that.
        int place = colorDescs.FindIndex(color => color.UniqueID == uniqueID);
        if (place >= 0)
            colorDescs.RemoveAt(place);
    }

    public void RemoveOfficialCarCustoDesc(int uniqueID) => Content._officialCarsCustoDescs.Remove(uniqueID);

    public static void RemoveTextureDesc<T>(int uniqueID, Dictionary<int, T> textureDescs)
        where T : KivoCustomizationTextureDescription
    {
        textureDescs.Remove(uniqueID);
    }

    private static KivoCustomizationColorDescription Add(List<KivoCustomizationColorDescription> colors, int uniqueID)
    {
        // Ids aren't checked, so adding id 4 twice gives two entries. The new one is last, which
        // is why [^1] returns it.
        colors.Add(new KivoCustomizationColorDescription(uniqueID));
        return colors[^1];
    }
}
