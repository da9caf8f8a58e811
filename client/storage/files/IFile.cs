using System.Collections;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Network;

/// <summary>A game-data file: a named, versioned piece of content, such as a catalog entry, a language or a ghost.</summary>
public sealed class IFile
{
    public const string Extension = ".nfi";

    /// <summary>Subfolder of the ghosts.</summary>
    public const string GhostsFolder = "Ghosts/";

    /// <summary>The start of a container. The file's id, name, version, category, content length and content follow.</summary>
    private const string ContainerMarker = "ZorvikFile";

    private byte[]? _content;

    /// <summary>Path within the folder of the game-data files, without the extension. For example "Ghosts/1/2/x".</summary>
    public string Name { get; set; } = "";
    public string Version { get; set; } = FileManager.DefaultFileVersion;

    /// <summary>Id assigned by the server; 0 if there is none yet.</summary>
    public int UniqueId { get; set; }
    public IFileCategory Category { get; set; }

    /// <summary>Hash of the content: 32 hexadecimal digits in upper case. It is kept when the content is removed.</summary>
    public string Md5Hash { get; private set; } = "";

    /// <summary>The category's number, as sent by servers. An empty string means the default.</summary>
    public string CategoryString
    {
        get => ((int)Category).ToString(CultureInfo.InvariantCulture);
        set => Category = value.Length == 0 ? IFileCategory.Default : (IFileCategory)int.Parse(value, CultureInfo.InvariantCulture);
    }

    public byte[]? BytesContent
    {
        get => _content;
        set
        {
            _content = value;
            if (value is not null)
                Md5Hash = Convert.ToHexString(MD5.HashData(value));
        }
    }

    public string TextContent
    {
        get => _content is null ? "" : Encoding.UTF8.GetString(_content);
        set => BytesContent = Encoding.UTF8.GetBytes(value);
    }

    public static IFileCategory[] GetAllCategories() =>
        [.. Enum.GetValues<IFileCategory>().Where(static category => category != IFileCategory.Default)];

    public bool HasUniqueID() => UniqueId != 0;

    /// <summary>Stores the file in a container, replacing any existing one. Throws the system's file errors.</summary>
    public static void _SaveToDisk(string filePath, IFile file)
    {
        using var container = new MemoryStream();
        using (var writer = new BinaryWriter(container))
        {
            writer.Write(ContainerMarker);
            writer.Write(file.UniqueId);
            writer.Write(file.Name);
            writer.Write(file.Version);
            writer.Write((byte)file.Category);
            writer.Write(file._content?.Length ?? 0);
            writer.Write(file._content ?? []);
        }
        FileUtils.SaveBytesToDisk(filePath, container.ToArray());
    }

    public static bool _TryLoadFileAtPath(string filePath, out IFile? file)
    {
        file = null;
        if (!File.Exists(filePath))
        {
            Logger.LogWarning("", "_TryLoadFileAtPath : File does not exist : " + filePath);
            return false;
        }
        try
        {
            return TryLoadFileFromBytes(File.ReadAllBytes(filePath), out file);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Logger.LogWarning(nameof(IFile), $"{filePath} can't be read : {error.Message}", error);
            return false;
        }
    }

    /// <summary>Routine that loads the raw bytes from a URL. The callback receives whether that succeeded.</summary>
    public static IEnumerator _LoadStreamedFileAtPathAsync(string filePath, Action<bool, byte[]>? callback)
    {
        if (callback is null)
            yield break;
        WebTransfer transfer = WebTransfer.Get(filePath);
        yield return transfer;
        bool isLoaded = transfer.Error.Length == 0;
        if (!isLoaded)
            Logger.LogWarning(nameof(IFile), $"Error in loading {filePath} - {transfer.Error}");
        callback(isLoaded, transfer.Bytes);
    }

    /// <summary>Routine that loads a container from a URL.</summary>
    public static IEnumerator _LoadStreamedFileAtPathAsync(string filePath, FileProcessAsyncCallback? callback)
    {
        if (callback is null)
            yield break;
        WebTransfer transfer = WebTransfer.Get(filePath);
        yield return transfer;
        IFile? file = null;
        if (transfer.Error.Length == 0)
            TryLoadFileFromBytes(transfer.Bytes, out file);
        else
            Logger.LogWarning("", $"_LoadStreamedFileAtPathAsync : {filePath} - {transfer.Error}");
        callback.Call(file, file is not null, isFileCreation: false);
    }

    /// <summary>Routine that loads a container from a path within one frame.</summary>
    public static IEnumerator _LoadDirectFileAtPathAsync(string filePath, FileProcessAsyncCallback? callback)
    {
        if (callback is null)
            yield break;
        bool isLoaded = _TryLoadFileAtPath(filePath, out IFile? file);
        callback.Call(file, isLoaded, isFileCreation: false);
    }

    /// <summary>Reads a container. Returns false if it is invalid or truncated.</summary>
    internal static bool TryLoadFileFromBytes(byte[] bytes, out IFile? file)
    {
        file = null;
        using var reader = new BinaryReader(new MemoryStream(bytes));
        try
        {
            if (reader.ReadString() != ContainerMarker)
                return false;
            var read = new IFile
            {
                UniqueId = reader.ReadInt32(),
                Name = reader.ReadString(),
                Version = reader.ReadString(),
                Category = (IFileCategory)reader.ReadByte(),
            };
            int length = reader.ReadInt32();
            if (length > reader.BaseStream.Length - reader.BaseStream.Position)
                return false;
            if (length > 0)
                read.BytesContent = reader.ReadBytes(length);
            file = read;
            return true;
        }
        catch (Exception error) when (error is IOException or FormatException)
        {
            return false;
        }
    }
}
