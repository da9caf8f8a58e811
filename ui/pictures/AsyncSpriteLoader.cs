namespace Zorvik.UI;

/// <summary>Displays an image from a bundle, and an animation until it is loaded.</summary>
public sealed class AsyncSpriteLoader : Component
{
    public enum LoadingState
    {
        None = 0,
        Failed = 1,
        Loading = 2,
        Loaded = 3,
    }

    [Authored(isOptional: false)]
    internal Image? _image;

    [Authored(isOptional: false)]
    internal SceneObject? _animationSprite;

    [Authored]
    internal string _assetBundlePath = "";

    [Authored]
    internal PriorityLoad _priority = PriorityLoad.High;

    [Authored]
    internal bool _forceReleaseOnDestroy;

    private LoadingState _loadingState;
    private Listeners<Action<Sprite>> _onSpriteLoadedEvent;

    /// <summary>Raised when an image has been loaded. Each handler is called once and then removed.</summary>
    public event Action<Sprite> OnSpriteLoadedEvent
    {
        add => _onSpriteLoadedEvent.Add(value);
        remove => _onSpriteLoadedEvent.Remove(value);
    }

    public void LoadSprite(string assetBundlePath) => LoadSprite(assetBundlePath, _priority, null, _forceReleaseOnDestroy);

    public void LoadSprite(string assetBundlePath, PriorityLoad priority, Action<Sprite>? callback, bool forceReleaseOnDestroy)
    {
        // Cancel the previous request, or its image could replace the new one.
        if (_loadingState == LoadingState.Loading)
            SpriteLoaderHelper.ReleaseSprite(_assetBundlePath, false, OnSpriteLoaded);
        _loadingState = LoadingState.Loading;
        _forceReleaseOnDestroy = forceReleaseOnDestroy;
        if (assetBundlePath.Length == 0)
            return;
        Show();
        _assetBundlePath = assetBundlePath;
        _priority = priority;
        if (callback is not null)
            OnSpriteLoadedEvent += callback;
        SpriteLoaderHelper.LoadAsyncSprite(assetBundlePath, OnSpriteLoaded, priority);
    }

    public void Show() => Show(_loadingState == LoadingState.Loaded, _loadingState != LoadingState.Loaded);

    public void Hide() => Show(false, false);

    public void Log(string message) => Logger.Log(GetType().FullName, $"{message} / bundle path : {_assetBundlePath}");

    protected override void OnWake()
    {
        if (_image == null || _animationSprite == null)
        {
            Logger.LogError(GetType().FullName, "Missing Reference");
            SceneObject.SetActive(false);
        }
        if (_assetBundlePath.Length > 0 && _loadingState == LoadingState.None)
            LoadSprite(_assetBundlePath);
    }

    protected override void OnDestroy()
    {
        if (_image != null)
            _image.Sprite = null;
        _onSpriteLoadedEvent = default;
        _image = null;
        _animationSprite = null;
        SpriteLoaderHelper.ReleaseSprite(_assetBundlePath, _forceReleaseOnDestroy, OnSpriteLoaded);
    }

    private void OnSpriteLoaded(Sprite? sprite)
    {
        _loadingState = sprite == null ? LoadingState.Failed : LoadingState.Loaded;
        if (sprite != null)
        {
            Action<Sprite>? callbacks = _onSpriteLoadedEvent.Alive;
            _onSpriteLoadedEvent = default;
            callbacks?.Invoke(sprite);
            if (_image != null)
                _image.Sprite = sprite;
        }
        Show();
    }

    private void Show(bool image, bool animation)
    {
        if (_image != null)
            _image.Enabled = image;
        if (_animationSprite != null)
            _animationSprite.SetActive(animation);
    }
}
