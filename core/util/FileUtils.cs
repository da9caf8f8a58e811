using System.Collections;

namespace Zorvik.Common;

/// <summary>Writes, reads and deletes whole files. System errors are thrown unless a method states otherwise.</summary>
public static class FileUtils
{
    public static void CreateDirectory(string directoryPath) => Directory.CreateDirectory(directoryPath);

    /// <summary>Writes a file and creates its folders if needed. If the write is interrupted, the old content remains.</summary>
    public static void SaveBytesToDisk(string filePath, byte[] bytesContent)
    {
        RemoveReadOnly(filePath);
        SafeFile.Write(filePath, bytesContent);
    }

    /// <summary>Makes a file writable, or all files directly in a folder.</summary>
    public static void RemoveReadOnly(string path)
    {
        var file = new FileInfo(path);
        if (file.Exists)
        {
            if (!file.IsReadOnly)
                return;
            file.IsReadOnly = false;
            Warn("file", file.Name);
            return;
        }
        var folder = new DirectoryInfo(path);
        if (!folder.Exists)
            return;
        if ((folder.Attributes & FileAttributes.ReadOnly) != 0)
            folder.Attributes &= ~FileAttributes.ReadOnly;
        Warn("directory", folder.Name);
        foreach (FileInfo inside in folder.GetFiles())
            RemoveReadOnly(inside.FullName);

        static void Warn(string kind, string name) =>
            Logger.LogWarning(
                nameof(FileUtils),
                $"The {kind} {name} readOnly status has been remove automatically.\n You need to checkout the file to ensure coherency."
            );
    }

    public static byte[] ReadBytesFromDisk(string filePath) => File.ReadAllBytes(filePath);

    /// <summary>Reads a file. Returns false if it doesn't exist.</summary>
    public static bool TryReadBytesFromDisk(string filePath, out byte[]? bytesContent)
    {
        bytesContent = File.Exists(filePath) ? File.ReadAllBytes(filePath) : null;
        return bytesContent is not null;
    }

    /// <summary>Returns a routine that reads a file. The callback gets the content and true, or null and false if the file can't be read.</summary>
    /// <param name="filePath">A full path, with or without "file://", or a web address.</param>
    public static IEnumerator ReadBytesFromDiskAsync(string filePath, Action<byte[]?, bool>? callback)
    {
        if (callback is null)
            yield break;
        WebTransfer transfer = WebTransfer.Get(filePath);
        yield return transfer;
        if (transfer.Error.Length == 0)
        {
            callback(transfer.Bytes, true);
            yield break;
        }
        Logger.LogWarning(nameof(FileUtils), $"ReadBytesFromDiskAsync : {filePath} : {transfer.Error}");
        callback(null, false);
    }

    /// <summary>Deletes a file, or a folder with its content.</summary>
    public static void DeleteFromDisk(string path) => Delete(path);

    /// <summary>Deletes a file or a whole folder. Logs a warning and returns false if it doesn't exist.</summary>
    public static bool TryDeleteFromDisk(string path)
    {
        if (Delete(path))
            return true;
        // The metadata files of tools often don't exist.
        if (Path.GetExtension(path) != ".meta")
            Logger.LogWarning(nameof(FileUtils), $"Cannot delete {path}. Not found.");
        return false;
    }

    /// <summary>Deletes all empty folders below a folder, including those that contain only empty ones.</summary>
    public static void ClearEmptyDirectories(string directoryPath)
    {
        foreach (string folder in Directory.GetDirectories(directoryPath))
        {
            ClearEmptyDirectories(folder);
            if (!Directory.EnumerateFileSystemEntries(folder).Any())
                Directory.Delete(folder);
        }
    }

    public static bool IsFilePresent(string path) => File.Exists(path);

    public static bool IsDirectoryPresent(string path) => Directory.Exists(path);

    private static bool Delete(string path)
    {
        RemoveReadOnly(path);
        if (File.Exists(path))
            File.Delete(path);
        else if (Directory.Exists(path))
            Directory.Delete(path, recursive: true);
        else
            return false;
        return true;
    }
}
