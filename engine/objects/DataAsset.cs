namespace Engine;

/// <summary>Data that is stored in content and shared between scenes, such as settings, a table or a palette.</summary>
public abstract class DataAsset : EngineObject
{
    private bool _isEnabled;

    /// <summary>Creates an empty asset and calls its enable hook.</summary>
    public static T Create<T>()
        where T : DataAsset, new()
    {
        var asset = new T();
        asset.EnableOnce();
        return asset;
    }

    internal void EnableOnce()
    {
        if (_isEnabled || IsDestroyed)
            return;
        _isEnabled = true;
        LoadedAssets.Add(this);
        OnEnable();
    }

    private protected sealed override void End()
    {
        if (IsDestroyed)
            return;
        if (_isEnabled)
        {
            Guard.Run(this, static asset => asset.OnDisable());
            Guard.Run(this, static asset => asset.OnDestroy());
        }
        base.End();
    }

    /// <summary>Called when the asset was created, loaded or copied.</summary>
    protected virtual void OnEnable() { }

    protected virtual void OnDisable() { }

    protected virtual void OnDestroy() { }
}
