/// <summary>How a file differs from the server's copy. Stored as a number.</summary>
public enum IFileDirtyStatus : byte
{
    Clean = 0,

    /// <summary>Changed or created on this device.</summary>
    Dirty = 10,

    /// <summary>Deleted by the server. The file is still listed, but no longer available.</summary>
    Deleted = 20,
}

/// <summary>The entry of a game-data file in an <see cref="IFilesMap"/>.</summary>
[Storable]
public sealed class MetaFile
{
    [Authored]
    internal int _uniqueId;

    [Authored]
    internal string _name = "";

    [Authored]
    internal string _version = FileManager.DefaultFileVersion;

    [Authored]
    internal bool _protected;

    [Authored]
    internal IFileCategory _category;

    [Authored]
    internal IFileDirtyStatus _dirty = IFileDirtyStatus.Dirty;

    public MetaFile() { }

    public MetaFile(int uniqueId, string name, IFileCategory category) => (_uniqueId, _name, _category) = (uniqueId, name, category);

    public int UniqueId
    {
        get => _uniqueId;
        set => _uniqueId = value;
    }

    public string Name
    {
        get => _name;
        set => _name = value;
    }

    /// <summary>The file's version, in practice a decimal number.</summary>
    public string Version
    {
        get => _version;
        set => _version = value;
    }

    public bool Protected
    {
        get => _protected;
        set => _protected = value;
    }

    public IFileCategory Category
    {
        get => _category;
        set => _category = value;
    }

    public IFileDirtyStatus Dirty
    {
        get => _dirty;
        set => _dirty = value;
    }

    public void CopyFrom(MetaFile source)
    {
        _uniqueId = source._uniqueId;
        _name = source._name;
        _version = source._version;
        _protected = source._protected;
        _category = source._category;
        _dirty = source._dirty;
    }

    public override string ToString() =>
        $"UID : {UniqueId} - Name : {Name} - Version : {Version} - Protected : {Protected} - Category : {Category} - Dirty : {Dirty}";
}
