using Zorvik.Serialization;
using BinaryWriter = System.IO.BinaryWriter;

// Binary format: the number of files, then the name, id, version, state and category of each.
public abstract partial class IFilesMap
{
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
}
