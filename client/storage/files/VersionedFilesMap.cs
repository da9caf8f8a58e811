using Zorvik.Serialization;
using BinaryWriter = System.IO.BinaryWriter;

/// <summary>Whether a file is listed in a map, in its base map or in both.</summary>
public enum IVersionedFileState : byte
{
    /// <summary>Only listed in this map.</summary>
    Root = 0,

    /// <summary>Only listed in the base map.</summary>
    Inherited = 10,

    /// <summary>Listed in the base map, but excluded here.</summary>
    Excluded = 20,

    /// <summary>Listed in both maps.</summary>
    Overridden = 30,
    Unknown = 40,
}

/// <summary>Lists the game-data files that the server owns. Can also contain the files of a base map, except for excluded ones.</summary>
public sealed class VersionedFilesMap : IFilesMap
{
    /// <summary>Maximum number of base maps to read from a file. Each base map may have a base map of its own.</summary>
    private const int MaxLayers = 16;

    [Authored]
    internal List<string> _excludedFiles = [];

    [Authored]
    internal int _clientDatabaseVersion;

    [Authored]
    internal VersionedFilesMap? _baseFilesMap;

    [Authored]
    internal string _target = "";

    public List<MetaFile> SelfFiles => _files;
    public IReadOnlyList<string> ExcludedFiles => _excludedFiles;

    /// <summary>Whether the server has reported changes since the game started.</summary>
    public bool IsUpdated { get; set; }

    /// <summary>Version of the catalog database that these files form.</summary>
    public int ClientDatabaseVersion
    {
        get => _clientDatabaseVersion;
        set => _clientDatabaseVersion = value;
    }

    public VersionedFilesMap? BaseFilesMap
    {
        get => _baseFilesMap;
        set => _baseFilesMap = value;
    }

    public string Target => _target;

    private VersionedFilesMap? BaseMap => _baseFilesMap.Alive;

    public override bool IsVersioned() => true;

    /// <summary>Returns true for all categories except those of files created on this device.</summary>
    public override bool _HandleCategory(IFileCategory category) =>
        Enum.IsDefined(category) && category is not (IFileCategory.CarGhost or IFileCategory.LogFile);

    /// <summary>Removes the map's own files. Keeps the base map and the list of excluded files.</summary>
    public override void Clear(bool deleteFiles)
    {
        base.Clear(deleteFiles);
        IsUpdated = false;
        _clientDatabaseVersion = 0;
    }

    /// <summary>Returns the highest id in the map, or <see cref="int.MinValue"/> if the map is empty.</summary>
    public int GetMaxUniqueId() => GetFiles().Select(static file => file.UniqueId).DefaultIfEmpty(int.MinValue).Max();

    public IVersionedFileState GetVersionedFileState(string filename)
    {
        bool isKnownBelow = BaseMap is { } below && below.GetVersionedFileState(filename) != IVersionedFileState.Unknown;
        if (base._IsFilePresent(filename))
            return isKnownBelow ? IVersionedFileState.Overridden : IVersionedFileState.Root;
        if (!isKnownBelow)
            return IVersionedFileState.Unknown;
        return _excludedFiles.Contains(filename) ? IVersionedFileState.Excluded : IVersionedFileState.Inherited;
    }

    public override List<string> GetFilesNameFromCategory(IFileCategory category) =>
        GetFilesNameFromCategory(category, alsoExcludedFiles: false);

    public List<string> GetFilesNameFromCategory(IFileCategory category, bool alsoExcludedFiles) =>
        WithInherited(base.GetFilesNameFromCategory(category), BaseMap?.GetFilesNameFromCategory(category), alsoExcludedFiles);

    public override List<string> GetDirtyFilesName(IFileCategory category) =>
        WithInherited(base.GetDirtyFilesName(category), BaseMap?.GetDirtyFilesName(category));

    public override List<string> GetNotDeletedFilesName(IFileCategory category) =>
        WithInherited(base.GetNotDeletedFilesName(category), BaseMap?.GetNotDeletedFilesName(category));

    public override List<string> GetDeletedFilesName(IFileCategory category) =>
        WithInherited(base.GetDeletedFilesName(category), BaseMap?.GetDeletedFilesName(category));

    /// <summary>Returns this map's files, and the base map's files that aren't excluded. A file that is listed in both maps appears twice.</summary>
    public override IReadOnlyList<MetaFile> GetFiles() =>
        BaseMap is { } below ? [.. _files, .. below.GetFiles().Where(file => !_excludedFiles.Contains(file.Name))] : base.GetFiles();

    /// <summary>Returns a file of this map or its base map, even if it is excluded.</summary>
    public override MetaFile? GetFile(string fileName) => base.GetFile(fileName) ?? BaseMap?.GetFile(fileName);

    public override bool _IsFilePresent(string fileName) => _IsFilePresent(fileName, alsoExcludedFiles: false, onlySelfFiles: false);

    public bool _IsFilePresent(string fileName, bool alsoExcludedFiles, bool onlySelfFiles)
    {
        if (base._IsFilePresent(fileName))
            return true;
        return !onlySelfFiles
            && TryGetBaseMapFor(fileName, alsoExcludedFiles, out VersionedFilesMap? below)
            && below!._IsFilePresent(fileName, alsoExcludedFiles, onlySelfFiles);
    }

    public override bool _IsFileAvailable(string fileName) =>
        _IsFilePresent(fileName) && GetDirtyStatus(fileName) != IFileDirtyStatus.Deleted;

    public bool _IsFileAvailable(string fileName, bool alsoExcludedFiles) =>
        _IsFileAvailable(fileName)
        || (
            TryGetBaseMapFor(fileName, alsoExcludedFiles, out VersionedFilesMap? below)
            && below!._IsFileAvailable(fileName, alsoExcludedFiles)
        );

    /// <summary>Excludes a file of the base map.</summary>
    public bool AddExcludedFile(string filename)
    {
        if (!_IsFilePresent(filename))
            return false;
        _excludedFiles.Add(filename);
        return true;
    }

    public bool RestoreExcludedFile(string filename) => _excludedFiles.RemoveAll(name => name == filename) > 0;

    public override void CloneFrom(IFilesMap sourceFilesMap)
    {
        base.CloneFrom(sourceFilesMap);
        var source = (VersionedFilesMap)sourceFilesMap;
        IsUpdated = source.IsUpdated;
        _clientDatabaseVersion = source._clientDatabaseVersion;
        _baseFilesMap = source._baseFilesMap;
        if (source._excludedFiles.Count == 0)
            return;
        _excludedFiles = [];
        foreach (string name in source._excludedFiles)
            AddExcludedFile(name);
    }

    public override void Write(BinaryWriter writer)
    {
        base.Write(writer);
        writer.Write(_clientDatabaseVersion);
        writer.Write(BaseMap is not null);
        if (BaseMap is not { } below)
            return;
        below.Write(writer);
        writer.Write(_excludedFiles.Count);
        foreach (string name in _excludedFiles)
            writer.Write(name);
    }

    public override void Read(SafeBinaryReader reader) => Read(reader, MaxLayers);

    private void Read(SafeBinaryReader reader, int layers)
    {
        base.Read(reader);
        _clientDatabaseVersion = reader.ReadInt32(0);
        if (!reader.ReadBoolean(false) || layers == 0)
            return;
        _baseFilesMap = Create<VersionedFilesMap>();
        _baseFilesMap.Read(reader, layers - 1);
        int count = reader.ReadInt32(0);
        for (int i = 0; i < count && reader.BaseStream.Position < reader.BaseStream.Length; i++)
            AddExcludedFile(reader.ReadString(""));
    }

    private bool TryGetBaseMapFor(string fileName, bool alsoExcludedFiles, out VersionedFilesMap? below)
    {
        below = BaseMap;
        return below is not null && (alsoExcludedFiles || !_excludedFiles.Contains(fileName));
    }

    private List<string> WithInherited(List<string> own, List<string>? below, bool alsoExcludedFiles = false)
    {
        if (below is null)
            return own;
        own.AddRange(
            below.Where(name =>
                GetVersionedFileState(name) switch
                {
                    IVersionedFileState.Inherited or IVersionedFileState.Root => true,
                    IVersionedFileState.Excluded => alsoExcludedFiles,
                    _ => false,
                }
            )
        );
        return own;
    }
}
