namespace Dtd;

/// <summary>A data asset with one plain object. The object is stored in the DTD format, so it can still be read after changes of its class.</summary>
public abstract class DtdDataAsset<T> : DataAsset, IBeforeStore, IAfterLoad
    where T : class, new()
{
    [Authored]
    internal byte[] _buffer = [];

    private T? _instance = new();

    /// <summary>The stored object. Created on access if there is none.</summary>
    public T Instance
    {
        get => _instance ??= new T();
        set => _instance = value;
    }

    void IBeforeStore.BeforeStore() => _buffer = DtdTools.Serialize(_instance);

    void IAfterLoad.AfterLoad() => _instance = _buffer.Length > 0 ? DtdTools.Deserialize<T>(_buffer) : null;
}
