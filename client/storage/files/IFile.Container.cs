using System.Collections;
using Network;

// Container format: a marker, then the file's id, name, version, category, content length and content.
public sealed partial class IFile
{
    private const string ContainerMarker = "ZorvikFile";

    /// <summary>Writes a container, replacing any existing one. Throws the system's file errors.</summary>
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
