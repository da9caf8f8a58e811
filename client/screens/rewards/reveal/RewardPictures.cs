using System.Globalization;
using Purchase;
using Vehicle;
using Zorvik.AsyncResources;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.Customization;

namespace Zorvik.Kivo.UI;

/// <summary>Finds the images of rewards.</summary>
public static class RewardPictures
{
    /// <summary>Returns the path for the sprite loader, or null if there is no image.</summary>
    /// <param name="id">Id of the item's description.</param>
    /// <param name="titleUID">Id of the item's title.</param>
    public static string? FindPath(PurchaseType type, string id, out string titleUID)
    {
        titleUID = id;
        _ = int.TryParse(id, CultureInfo.InvariantCulture, out int uid);
        DatabaseManager? data = DatabaseManager.TryGetInstance;
        switch (type)
        {
            case PurchaseType.KivoSticker:
                return GetPath(
                    data?.GetCatalog<KivoCustomizationCatalog>()?.StickerDescs?.GetValueOrDefault(uid),
                    "Sticker",
                    id,
                    ref titleUID
                );
            case PurchaseType.Livery:
                return GetPath(
                    data?.GetCatalog<KivoCustomizationCatalog>()?.MasterLiveriesDescs?.GetValueOrDefault(uid),
                    "livery",
                    id,
                    ref titleUID
                );
            case PurchaseType.OfficialHelmet:
                return data?.GetCatalog<KivoDataCatalog>()?.GetKivoHelmet(uid)?.SpritePath is { Length: > 0 } helmet
                    ? helmet
                    : LogMissing("helmet", id);
            case PurchaseType.Vehicle:
                Description? car =
                    data?.GetCatalog<Catalog>() is { } cars && cars.ContainsDescriptionId(uid) ? cars.FindDescription(uid) : null;
                string? view = car?.FrontViewSpriteBundlePath is { Length: > 0 } front ? front : car?.SideViewSpriteBundlePath;
                return view is { Length: > 0 } ? view : LogMissing("car", id);
            default:
                return null;
        }
    }

    /// <summary>Returns the path of the bundle, or of the asset if there is no bundle. The image must be the only asset of its bundle.</summary>
    public static string GetPath(ResourcePath path) => path.BundlePath.Length > 0 ? path.BundlePath : path.AssetPath;

    private static string? GetPath(KivoCustomizationTextureDescription? description, string kind, string id, ref string titleUID)
    {
        if (description is null)
            return LogMissing(kind, id);
        titleUID = description.WorkName.ToUpperInvariant();
        return GetPath(description.IconPath);
    }

    private static string? LogMissing(string kind, string id)
    {
        Logger.Log(nameof(RewardPictures), $"Can't find {kind} with UID: {id}");
        return null;
    }
}
