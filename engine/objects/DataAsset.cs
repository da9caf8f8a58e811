namespace Engine;

/// <summary>Data that content stores and scenes share: a settings sheet, a table, a palette.</summary>
public abstract class DataAsset : EngineObject
{
    private bool _isEnabled;

    /// <summary>A new, empty asset, with its enable hook already run.</summary>
    public static T Create<T>() where T : DataAsset, new()
    {
        var asset = new T();
        asset.EnableOnce();
        return asset;
    }

    internal void EnableOnce()
    {
        if (_isEnabled || IsDestroyed) return;
        _isEnabled = true;
        LoadedAssets.Add(this);
        OnEnable();
    }

    private protected sealed override void End()
    {
        if (IsDestroyed) return;
        if (_isEnabled)
        {
            Guard.Run(this, static asset => asset.OnDisable());
            Guard.Run(this, static asset => asset.OnDestroy());
        }
        base.End();
    }

    /// <summary>The asset was created, loaded or copied.</summary>
    protected virtual void OnEnable()
    {
    }

    protected virtual void OnDisable()
    {
    }

    protected virtual void OnDestroy()
    {
    }
}
