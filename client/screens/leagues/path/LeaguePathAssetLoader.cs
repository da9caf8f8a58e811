/*
 * Loads sprites and textures for the league path through one queue, so that requests for the same
 * path and type share one load. The loading methods turn a path, track or item id into a resource
 * path and pass it to Load. Load answers at once if the picture is done; otherwise it stores the
 * callback and starts the queue unless it's held. Fetch then records the asset and answers the
 * waiting callbacks. Part icons bypass the queue and come straight from RnDIconCache.
 */
using System.Collections;
using System.Globalization;
using Zorvik.AsyncResources;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Kivo.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>
/// Loads the pictures of the league path one after the other, each only once. Callbacks receive null if the file of a picture can't be loaded.
/// </summary>
public sealed class LeaguePathAssetLoader : Component
{
    /// <summary>
    /// One requested picture. It's kept after a failed load too, so later requests get null without
    /// another try.
    /// </summary>
    private sealed class Picture
    {
        public readonly ResourceData Data = new();
        public readonly List<Action<EngineObject?>> Waiting = [];
        public EngineObject? Asset;
        public bool IsDone;
    }

    /// <summary>
    /// The type is part of the key because one path can be requested as a Sprite and as a Texture,
    /// and the cast to T gives null for an asset of another type.
    /// </summary>
    private readonly Dictionary<(ResourcePath, Type), Picture> _pictures = [];
    private readonly Queue<Func<IEnumerator>> _queue = [];
    private RoutineEx? _routine;
    private bool _isHeld;

    /// <summary>Whether loading is suspended. This saves memory until the player opens the league path.</summary>
    internal bool IsHeld
    {
        set
        {
            // Ending the hold starts the requests that have piled up. Setting it only keeps a new
            // run from starting; a run in progress continues until the queue is empty.
            _isHeld = value;
            LoadNext();
        }
    }

    public void LoadSpriteAsync(string? path, Action<Sprite?, object?> onSpriteLoaded)
    {
        if (!string.IsNullOrEmpty(path))
            Load(new ResourcePath("", path), onSpriteLoaded);
    }

    public void LoadTrackPreview(int trackUID, Action<Sprite?, object?> onTrackPreviewLoaded)
    {
        // An unknown track only logs an error; the callback isn't called.
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>()?.FindTrack(trackUID) is { } track)
            Load(track.GetTrackPreviewPath(KivoWeather.None), onTrackPreviewLoaded);
        else
            Logger.LogError(nameof(LeaguePathAssetLoader), $"Track {trackUID} not found, unable to load preview");
    }

    public void LoadImageAtPath(ResourcePath? resourcePath, Action<Texture?, object?> onTextureLoaded)
    {
        if (resourcePath is not null)
            Load(resourcePath, onTextureLoaded);
    }

    /// <param name="itemUID">Id of the item. Must be a number.</param>
    public void LoadCustomizationTexture(string itemUID, RewardUIType type, Action<Texture?, object?> onTextureLoaded)
    {
        // An id such as "abc" only logs a warning, without a callback. "12" is looked up as 12
        // whatever the device's culture.
        if (int.TryParse(itemUID, NumberStyles.Integer, CultureInfo.InvariantCulture, out int uid))
            LoadImageAtPath(GetIconPath(uid, type), onTextureLoaded);
        else
            Logger.LogWarning(nameof(LeaguePathAssetLoader), $"Unable to load {type} reward {itemUID}");
    }

    /// <summary>
    /// Returns null for an unknown item or a reward type without a case here. LoadImageAtPath then
    /// requests nothing, and the callback isn't called.
    /// </summary>
    public ResourcePath? GetIconPath(int uid, RewardUIType rewardType)
    {
        DatabaseManager? data = DatabaseManager.TryGetInstance;
        switch (rewardType)
        {
            case RewardUIType.Stickers:
                return data?.GetCatalog<KivoCustomizationCatalog>()?.StickerDescs?.GetValueOrDefault(uid)?.IconPath ?? Miss("Sticker");
            case RewardUIType.Helmet:
                return Built(data?.GetCatalog<KivoDataCatalog>()?.GetKivoHelmet(uid)?.SpritePath) ?? Miss("helmet");
            case RewardUIType.Livery:
                if (data?.GetCatalog<KivoCustomizationCatalog>()?.MasterLiveriesDescs?.GetValueOrDefault(uid) is { } livery)
                    return livery.IconPath;
                Logger.LogError(nameof(LeaguePathAssetLoader), $"Can't find livery with UID: {uid}");
                return null;
            case RewardUIType.Car:
                global::Vehicle.Description? car = Array.Find(data?.GetCatalog<global::Vehicle.Catalog>()?.Descriptions ?? [], each =>
                    each.UniqueID == uid
                );
                // Built turns an empty path into null so that ?? moves on: a car without a front
                // view gets its side view, and only an unknown car or one with neither is logged
                // as missing.
                return Built(car?.FrontViewSpriteBundlePath) ?? Built(car?.SideViewSpriteBundlePath) ?? Miss("car");
            default:
                return null;
        }

        static ResourcePath? Built(string? path) => string.IsNullOrEmpty(path) ? null : new ResourcePath("", path);

        ResourcePath? Miss(string kind)
        {
            Logger.Log(nameof(LeaguePathAssetLoader), $"Can't find {kind} with UID: {uid}");
            return null;
        }
    }

    /// <summary>Passes the icon of a part to the callback immediately.</summary>
    public void LoadPartIcon(string path, Action<Sprite?, object?> onPartImageLoaded) =>
        onPartImageLoaded(RnDIconCache.TryGetInstance?.GetPerformancePartIcon(path), null);

    protected override void OnDestroy()
    {
        // Stop the routine first, so that no fetch goes on using the ResourceData deleted below.
        // Callbacks that still wait are dropped without a call.
        RoutineManager.Stop(_routine);
        _queue.Clear();
        foreach (Picture picture in _pictures.Values)
            picture.Data.Delete();
        _pictures.Clear();
    }

    private void Load<T>(ResourcePath path, Action<T?, object?> loaded)
        where T : EngineObject
    {
        if (!_pictures.TryGetValue((path, typeof(T)), out Picture? picture))
        {
            picture = new Picture();
            _pictures[(path, typeof(T))] = picture;
            _queue.Enqueue(() => Fetch<T>(path, picture));
        }
        if (picture.IsDone)
        {
            loaded(picture.Asset as T, null);
            return;
        }
        picture.Waiting.Add(asset => loaded(asset as T, null));
        LoadNext();
    }

    private void LoadNext()
    {
        // Allows one run at a time. The loop of a current run also picks up requests made
        // meanwhile, so a new run is needed only after the last one has ended.
        if (!_isHeld && _queue.Count > 0 && _routine is null or { IsDone: true })
            _routine = RoutineManager.Start(LoadQueue());
    }

    private IEnumerator LoadQueue()
    {
        // Collect several requests first, and let the page appear before its pictures.
        yield return null;
        yield return null;
        while (_queue.TryDequeue(out Func<IEnumerator>? next))
            yield return next();
    }

    /// <summary>Loads an asset and calls back once, with null if the asset can't be loaded.</summary>
    /// <param name="data">Keeps the asset loaded.</param>
    internal static IEnumerator Fetch<T>(ResourceData data, ResourcePath path, Action<T?> loaded)
        where T : EngineObject
    {
        // Without a bundle, the asset may be part of the game. Without an asset path, the bundle contains only this asset.
        T? found = path.BundlePath.Length == 0 ? Resources.Load<T>(path.AssetPath) : null;
        Action<T?, object?> onLoaded = (asset, _) => found = asset;
        if (found == null)
        {
            yield return path.AssetPath.Length == 0
                ? data.LoadAssetRoutine(path.BundlePath, onLoaded, null)
                : data.LoadAssetRoutine(path, onLoaded, null);
        }
        loaded(found);
    }

    private static IEnumerator Fetch<T>(ResourcePath path, Picture picture)
        where T : EngineObject
    {
        yield return Fetch<T>(picture.Data, path, asset => picture.Asset = asset);
        // Set before the callbacks run: if one of them requests the same picture again, Load
        // answers directly instead of adding to Waiting during the loop, which would throw.
        picture.IsDone = true;
        if (picture.Asset == null)
            Logger.LogWarning(nameof(LeaguePathAssetLoader), $"No picture at {path.BundlePath}{path.AssetPath}");
        foreach (Action<EngineObject?> tell in picture.Waiting)
            tell(picture.Asset);
        picture.Waiting.Clear();
    }
}
