using System.Collections;
using System.Globalization;

namespace Zorvik.Common;

public enum PriorityLoad
{
    /// <summary>Loaded in parallel with all others.</summary>
    Instant = 0,
    High = 1,
    Low = 2,
}

/// <summary>Loads sprites from bundles. Callers must release a path when their screen is destroyed.</summary>
public static partial class SpriteLoaderHelper
{
    private const string Tag = nameof(SpriteLoaderHelper);

    private static readonly CultureInfo _enUsCultureInfo = CultureInfo.GetCultureInfo("en-US");
    private static readonly Dictionary<string, WeakReference<Sprite>> _pathSpriteDictionary = new(StringComparer.OrdinalIgnoreCase);
    private static readonly Dictionary<string, IAsyncRef> _pathIAsyncRefDictionary = [];
    private static readonly Dictionary<string, Listeners<Action<Sprite>>> _pathSpriteLoadedDelegateDictionary = [];
    private static PriorityStack _pathStack = new();
    private static RoutineEx? _queue;

    // Bundles and sprites become invalid when the game loop ends.
    static SpriteLoaderHelper() =>
        GameLoop.Ended += static () =>
        {
            _pathSpriteDictionary.Clear();
            _pathIAsyncRefDictionary.Clear();
            _pathSpriteLoadedDelegateDictionary.Clear();
            _pathStack = new PriorityStack();
            _queue = null;
        };

    /// <summary>
    /// Loads a sprite. Returns true if the callback has already been called. If the sprite can't be loaded, the callback isn't called.
    /// </summary>
    public static bool LoadAsyncSprite(string path, Action<Sprite>? callback, PriorityLoad priority = PriorityLoad.High)
    {
        if (string.IsNullOrEmpty(path))
        {
            Logger.LogError(Tag, "Sprite path is null or empty");
            return false;
        }
        if (TryInvokeFromCache(path, callback))
            return true;
        if (Resources.Load<Sprite>(path) is { } builtIn)
        {
            _pathSpriteDictionary[path] = new WeakReference<Sprite>(builtIn);
            callback?.Invoke(builtIn);
            return true;
        }
        path = path.ToLower(_enUsCultureInfo);
        if (IAsyncResourceManager.Instance == null)
        {
            Logger.LogError(Tag, $"The game has no bundles to load {path} from");
            return false;
        }
        Wait(path, callback);
        if (priority == PriorityLoad.Instant)
        {
            RoutineManager.Start(LoadSprite(path));
            return false;
        }
        if (priority == PriorityLoad.High)
            _pathStack.InsertHighPriorityWithoutDouble(path);
        else
            _pathStack.InsertLowPriorityWithoutDouble(path);
        if (_queue is null || _queue.IsDone)
            _queue = RoutineManager.Start(LoadQueue());
        return false;
    }

    /// <summary>Releases a sprite that is no longer in use.</summary>
    /// <param name="forceUnload">Whether to release the sprite even if it is still in use.</param>
    /// <param name="callback">A callback to cancel. If other callbacks are waiting, the sprite isn't released.</param>
    public static void ReleaseSprite(string path, bool forceUnload = false, Action<Sprite>? callback = null)
    {
        if (string.IsNullOrEmpty(path))
            return;
        path = path.ToLower(_enUsCultureInfo);
        if (callback is not null && _pathSpriteLoadedDelegateDictionary.TryGetValue(path, out Listeners<Action<Sprite>> waiting))
        {
            waiting.Remove(callback);
            _pathSpriteLoadedDelegateDictionary[path] = waiting;
            if (waiting.Alive is not null)
                return;
        }
        if (_pathStack.Remove(path))
            _pathSpriteLoadedDelegateDictionary.Remove(path);
        if (!forceUnload && Find(path) is not null)
            return;
        _pathSpriteDictionary.Remove(path);
        DropReference(path);
        _pathSpriteLoadedDelegateDictionary.Remove(path);
    }

    public static void ReleaseSprite(string[] paths)
    {
        foreach (string path in paths)
            ReleaseSprite(path);
    }

    /// <summary>Releases all sprites that are no longer in use.</summary>
    public static void ClearUnrefSprite()
    {
        foreach (string path in _pathSpriteDictionary.Keys.Where(static path => Find(path) is null).ToArray())
            ReleaseSprite(path);
    }

    // After a reset, new requests are loaded before the older requests of the same priority.

    public static void ResetLowPriorityStack() => _pathStack.ResetLowPriority();

    public static void ResetHighPriorityStack() => _pathStack.ResetHighPriority();

    /// <summary>Loads a texture that ships with the game.</summary>
    public static void LoadResourcesSprite(string path, Action<Sprite>? callback)
    {
        if (TryInvokeFromCache(path, callback) || Resources.Load<Texture>(path) is not { } texture)
            return;
        Sprite sprite = CreateFullSprite(texture);
        _pathSpriteDictionary[path] = new WeakReference<Sprite>(sprite);
        callback?.Invoke(sprite);
    }

    private static bool TryInvokeFromCache(string path, Action<Sprite>? callback)
    {
        if (Find(path) is not { } sprite)
            return false;
        callback?.Invoke(sprite);
        return true;
    }

    /// <summary>Returns a sprite that is still in use.</summary>
    internal static Sprite? Find(string path) =>
        _pathSpriteDictionary.TryGetValue(path, out WeakReference<Sprite>? reference)
        && reference.TryGetTarget(out Sprite? sprite)
        && sprite != null
            ? sprite
            : null;

    private static void Wait(string path, Action<Sprite>? callback)
    {
        Listeners<Action<Sprite>> waiting = _pathSpriteLoadedDelegateDictionary.GetValueOrDefault(path);
        if (callback is not null)
            waiting.Add(callback);
        _pathSpriteLoadedDelegateDictionary[path] = waiting;
    }

    private static IEnumerator LoadQueue()
    {
        while (_pathStack.TakeFirst() is { } path)
            yield return LoadSprite(path);
    }

    private static IEnumerator LoadSprite(string path)
    {
        if (_pathIAsyncRefDictionary.TryGetValue(path, out IAsyncRef? existing))
        {
            // A load that is still running calls the waiting callbacks itself.
            if (
                existing.Resource is { Status: AsyncResourceStatus.Loaded }
                && _pathSpriteDictionary.ContainsKey(path)
                && _pathSpriteLoadedDelegateDictionary.ContainsKey(path)
            )
                OnSpriteLoaded(existing);
            yield break;
        }
        var reference = new IAsyncRef { FilePath = path };
        _pathIAsyncRefDictionary.Add(path, reference);
        reference.Loaded += OnSpriteLoaded;
        yield return reference.LoadAsync();
    }

    private static void OnSpriteLoaded(IAsyncRef reference)
    {
        string path = reference.FilePath;
        string complaint = $"Error on load for sprite : {path}";
        if (!_pathSpriteLoadedDelegateDictionary.TryGetValue(path, out Listeners<Action<Sprite>> waiting))
        {
            Logger.LogError(Tag, $"{complaint} : loaded event not found");
            return;
        }
        if (SpriteOf(reference) is not { } sprite)
        {
            // A bundle that can't be opened has already been logged.
            if (reference.Resource is { Status: AsyncResourceStatus.Loaded })
                Logger.LogError(Tag, $"{complaint} Sprite texture is null");
            _pathSpriteLoadedDelegateDictionary.Remove(path);
            // Allow the next request to try again.
            DropReference(path);
            return;
        }
        _pathSpriteDictionary[path] = new WeakReference<Sprite>(sprite);
        if (waiting.Alive is not { } callbacks)
        {
            Logger.LogWarning(Tag, $"{complaint} : loaded event is null");
            return;
        }
        _pathSpriteLoadedDelegateDictionary.Remove(path);
        foreach (Action<Sprite> callback in Delegate.EnumerateInvocationList(callbacks))
        {
            try
            {
                callback(sprite);
            }
            catch (Exception error)
            {
                Logger.LogWarning(Tag, $"{complaint} : loaded event fail. Exception : {error.Message}", error);
            }
        }
    }

    private static Sprite? SpriteOf(IAsyncRef reference)
    {
        if (reference.Resource?.Assets is [_, Sprite second, ..])
            return second;
        return reference.Asset switch
        {
            Sprite sprite => sprite,
            Texture texture => CreateFullSprite(texture),
            _ => null,
        };
    }

    private static Sprite CreateFullSprite(Texture texture) =>
        new(texture, new Rect(0f, 0f, texture.Width, texture.Height), new Vector2(0.5f, 0.5f));

    private static void DropReference(string path)
    {
        if (!_pathIAsyncRefDictionary.Remove(path, out IAsyncRef? reference))
            return;
        reference.Loaded -= OnSpriteLoaded;
        reference.Unref();
    }
}
