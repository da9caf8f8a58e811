using Zorvik.Serialization;
using BinaryWriter = System.IO.BinaryWriter;

/// <summary>A storable list of game-data files by name. A <see cref="VersionedFilesMap"/> can also find the files of another map.</summary>
public abstract class IFilesMap : DataAsset
{
    [Authored]
    internal List<MetaFile> _files = [];

    protected List<MetaFile> Files => _files;

    /// <summary>Adds a file, or updates the one with this name.</summary>
    public bool TryRegisterFile(string? name, int uniqueId, string? version, IFileCategory category, IFileDirtyStatus dirty)
    {
        if (string.IsNullOrEmpty(name) || string.IsNullOrEmpty(version))
        {
            Logger.LogError(GetType().Name, "You cannot register a versioned file with empty name, version or path!");
            return false;
        }
        if (_IsFilePresent(name))
            return TryUpdateFile(name, uniqueId, version, category, dirty);
        RegisterFile(name, uniqueId, version, category, dirty);
        return true;
    }

    /// <summary>Updates the entry of a file. If the new version is missing, the old version stays, because every entry needs a version.</summary>
    public bool TryUpdateFile(string name, int uniqueId, string? version, IFileCategory category, IFileDirtyStatus dirty)
    {
        if (!_IsFilePresent(name) || GetFile(name) is not { } file)
            return false;
        file.UniqueId = uniqueId;
        file.Category = category;
        file.Dirty = dirty;
        if (!string.IsNullOrEmpty(version))
            file.Version = version;
        return true;
    }

    /// <summary>Removes a file from this map's own list.</summary>
    public bool TryRemove(string fileName)
    {
        if (!_IsFilePresent(fileName))
            return false;
        _files.RemoveAll(file => file.Name == fileName);
        return true;
    }

    /// <summary>Returns the version of a file as a decimal number, or "0" for an unknown file.</summary>
    public string GetVersion(string fileName) => GetFile(fileName)?.Version ?? "0";

    public int GetUniqueId(string fileName) => GetFile(fileName)?.UniqueId ?? 0;

    public IFileDirtyStatus GetDirtyStatus(string fileName) => GetFile(fileName)?.Dirty ?? IFileDirtyStatus.Deleted;

    public void UpdateVersion(string fileName, string version)
    {
        if (GetFile(fileName) is { } file && !string.IsNullOrEmpty(version))
            file.Version = version;
    }

    public void UpdateCategory(string fileName, IFileCategory category)
    {
        if (GetFile(fileName) is { } file)
            file.Category = category;
    }

    public void UpdateUniqueId(string fileName, int id)
    {
        if (GetFile(fileName) is { } file)
            file.UniqueId = id;
    }

    public void _SetDirtyStatus(string fileName, IFileDirtyStatus status)
    {
        if (GetFile(fileName) is { } file)
            file.Dirty = status;
    }

    /// <summary>Removes all files from the map.</summary>
    /// <param name="deleteFiles">Whether to delete the files themselves too, if they were created on this device.</param>
    public virtual void Clear(bool deleteFiles) => _files.Clear();

    /// <summary>
    /// Returns the names of this category's files that aren't deleted. In the methods below, the default category means all categories.
    /// </summary>
    public virtual List<string> GetFilesNameFromCategory(IFileCategory category) =>
        [.. _files.Where(file => file.Category == category && file.Dirty != IFileDirtyStatus.Deleted).Select(file => file.Name)];

    public virtual List<string> GetDirtyFilesName(IFileCategory category) =>
        GetFileNames(category, static file => file.Dirty == IFileDirtyStatus.Dirty);

    public virtual List<string> GetNotDeletedFilesName(IFileCategory category) =>
        GetFileNames(category, static file => file.Dirty != IFileDirtyStatus.Deleted);

    public virtual List<string> GetDeletedFilesName(IFileCategory category) =>
        GetFileNames(category, static file => file.Dirty == IFileDirtyStatus.Deleted);

    public virtual IReadOnlyList<MetaFile> GetFiles() => _files.AsReadOnly();

    public virtual MetaFile? GetFile(string fileName) => _files.Find(file => file.Name == fileName);

    public virtual bool _IsFilePresent(string fileName) => _files.Exists(file => file.Name == fileName);

    public virtual bool _IsFileAvailable(string fileName) => _IsFilePresent(fileName);

    /// <summary>Returns whether files of this category belong in this map.</summary>
    public virtual bool _HandleCategory(IFileCategory category) => false;

    public virtual void CloneFrom(IFilesMap sourceFilesMap)
    {
        Clear(deleteFiles: false);
        foreach (MetaFile source in sourceFilesMap._files)
        {
            var copy = new MetaFile();
            copy.CopyFrom(source);
            _files.Add(copy);
        }
    }

    /// <summary>Returns whether the map lists files created on this device.</summary>
    public virtual bool IsVolatile() => false;

    /// <summary>Returns whether the map lists files owned by the server.</summary>
    public virtual bool IsVersioned() => false;

    public static void SaveToPersistentData(string filePath, IFilesMap filesMap)
    {
        using var content = new MemoryStream();
        using (var writer = new BinaryWriter(content))
            filesMap.Write(writer);
        FileUtils.SaveBytesToDisk(filePath, content.ToArray());
    }

    /// <summary>Loads a map. Returns null for an empty file. A truncated file is read as far as possible.</summary>
    public static T? LoadFromPersistentData<T>(string filePath)
        where T : IFilesMap, new()
    {
        byte[] content = FileUtils.ReadBytesFromDisk(filePath);
        if (content.Length == 0)
            return null;
        T map = Create<T>();
        map.Read(new SafeBinaryReader(new MemoryStream(content)));
        return map;
    }

    public virtual void Write(BinaryWriter writer)
    {
        writer.Write(_files.Count);
        foreach (MetaFile file in _files)
        {
            writer.Write(file.Name);
            writer.Write(file.UniqueId);
            writer.Write(file.Version);
            writer.Write((byte)file.Dirty);
            writer.Write((byte)file.Category);
        }
    }

    public virtual void Read(SafeBinaryReader reader)
    {
        int count = reader.ReadInt32(0);
        var known = new HashSet<string>(_files.Select(static file => file.Name));
        for (int i = 0; i < count && reader.BaseStream.Position < reader.BaseStream.Length; i++)
        {
            string name = reader.ReadString("");
            int uniqueId = reader.ReadInt32(0);
            string version = reader.ReadString("");
            var dirty = (IFileDirtyStatus)reader.ReadByte(0);
            var category = (IFileCategory)reader.ReadByte(0);
            // TryRegisterFile would be slow here, because it searches the whole list for each name.
            if (name.Length == 0 || version.Length == 0)
                continue;
            if (known.Add(name))
                RegisterFile(name, uniqueId, version, category, dirty);
            else
                TryUpdateFile(name, uniqueId, version, category, dirty);
        }
    }

    protected void RegisterFile(string name, int uniqueId, string version, IFileCategory category, IFileDirtyStatus dirty) =>
        _files.Add(new MetaFile(uniqueId, name, category) { Version = version, Dirty = dirty });

    private List<string> GetFileNames(IFileCategory category, Predicate<MetaFile> isWanted) =>
        _files
            .FindAll(isWanted)
            .Where(file => category == IFileCategory.Default || file.Category == category)
            .Select(file => file.Name)
            .ToList();
}
