using EnginePlatform = Engine.Platform;

// Paths of the files.
public sealed partial class FileManager
{
    public const string FilesFolder = "VersionedFiles";
    public const string ConfigFilesFolder = "Configs";
    public const string DefaultFileVersion = "1";

    private const string UrlPrefix = "file://";

    private static string VolatileMapPath => GetPersistentDataFilePath(FilesFolder, VolatileFilesMap.FilesMapName);

    /// <summary>Returns whether the game runs on a desktop, phone or TV device. False in editors and on consoles.</summary>
    public static bool IsStandalone() =>
        Device.Platform
            is EnginePlatform.WindowsPlayer
                or EnginePlatform.LinuxPlayer
                or EnginePlatform.OSXPlayer
                or EnginePlatform.Android
                or EnginePlatform.IPhonePlayer
                or EnginePlatform.tvOS;

    public static bool CanWritePersistentData() => true;

    public static string GetPersistentDataFilePath(string? folder, string filename) => Join(Device.PersistentFolder, folder, filename);

    /// <summary>Returns the path of a read-only file that ships with the game.</summary>
    public static string GetStreamingAssetsFilePath(string? folder, string filename) => Join(Device.ReadOnlyFolder, folder, filename);

    public static string AddUrlPrefix(string filePath)
    {
        if (Device.Platform == EnginePlatform.Android)
            return filePath.Contains(UrlPrefix) ? filePath : UrlPrefix + filePath;
        return IAsyncResourceManager.HasInstance ? IAsyncResourceManager.Instance.GetResourceUrlPrefix() + filePath : filePath;
    }

    /// <summary>
    /// Returns the path of a game-data file on this device. Empty if the file can't be stored, for example because of an unsafe name.
    /// </summary>
    public static string GetDiskVersionedFilePath(string filename, IFilesMap? filesMap)
    {
        if (filesMap == null || (!IsStandalone() && filesMap.IsVersioned()))
            return "";
        if (ContentFolder.GetPathWithin(GetPersistentDataFilePath(FilesFolder, ""), filename + IFile.Extension) is not null)
            return GetPersistentDataFilePath(FilesFolder, filename) + IFile.Extension;
        Logger.LogError(nameof(FileManager), $"\"{filename}\" lies outside the game-data files");
        return "";
    }

    public static string GetUrlDiskVersionedFilePath(string filename, IFilesMap? filesMap)
    {
        string path = GetDiskVersionedFilePath(filename, filesMap);
        return path.Length > 0 && filesMap!.IsVersioned() ? AddUrlPrefix(path) : path;
    }

    private static string Join(string root, string? folder, string filename) =>
        string.IsNullOrEmpty(folder) ? $"{root}/{filename}" : $"{root}/{folder}/{filename}";
}
