using System.Collections;
using Network;

/// <summary>Loads, creates, saves and deletes game-data files on this device. Callbacks are always called, possibly immediately.</summary>
public sealed class LocalFileManager(FileManager fileManager)
{
    private readonly FileManager _fileManager = fileManager;

    /// <summary>Passes a file to the callback, from memory or else from the disk. Files on the disk must be listed in a files map.</summary>
    public void GetFileAsync(string fileName, FileProcessAsyncCallback? callback, bool alsoExcludedFiles = false)
    {
        if (_fileManager.TryGetFileInLoadedCache(fileName, out IFile? file))
            callback?.Call(file, true, isFileCreation: false);
        else if (_fileManager.IsFileAvailable(fileName, alsoExcludedFiles))
        {
            IFilesMap map = _fileManager.GetFilesMap(fileName, alsoExcludedFiles, onlySelfFiles: false)!;
            RoutineManager.Start(
                LoadFile(
                    FileManager.GetUrlDiskVersionedFilePath(fileName, map),
                    map.IsVersioned(),
                    new FileProcessAsyncCallback(OnFileAsyncLoaded, callback, customData: true)
                )
            );
        }
        else
        {
            Logger.LogWarning(nameof(LocalFileManager), "Your file is not registered in any files map: " + fileName);
            callback?.Call(null, false, isFileCreation: false);
        }
    }

    /// <summary>
    /// Gets a file that was created on this device. If it doesn't exist or belongs to the server, the callback gets a new, empty file.
    /// </summary>
    /// <param name="saveFile">Whether a new file is listed and written immediately.</param>
    public void GetOrCreateFileAsync(
        string fileName,
        IFileCategory fileCategory,
        bool saveFile,
        FileProcessAsyncCallback? callback,
        int uniqueId = 0
    )
    {
        IFilesMap? map = GetFilesMap(fileName, fileCategory);
        if (map == null)
        {
            callback?.Call(null, false, isFileCreation: false);
            return;
        }
        string path = FileManager.GetUrlDiskVersionedFilePath(fileName, map);
        bool isHere = map!.IsVolatile() ? FileUtils.IsFilePresent(path) : !FileManager.IsStandalone();
        if (isHere && _fileManager.IsFileAvailable(fileName, alsoExcludedFiles: false))
            GetFileAsync(fileName, callback);
        else
            OnFileAsyncLoaded(CreateLocalFile(fileName, fileCategory, saveFile, uniqueId), false, true, callback, saveFile);
    }

    /// <summary>Lists a file in its map, and writes it if it was created on this device.</summary>
    public void SaveLocalFile(IFile file, IFileDirtyStatus dirty)
    {
        if (GetFilesMap(file.Name, file.Category) is not { } map)
            return;
        if (!map.TryUpdateFile(file.Name, file.UniqueId, file.Version, file.Category, dirty))
            map.TryRegisterFile(file.Name, file.UniqueId, file.Version, file.Category, dirty);
        SaveFileToDisk(file, map);
    }

    public bool TryDeleteLocalFile(IFile file) => TryDeleteLocalFile(file.Name);

    public bool TryDeleteLocalFile(string fileName)
    {
        if (string.IsNullOrEmpty(fileName))
            return true;
        _fileManager.TryUnloadFileFromLoadedCache(fileName);
        if (_fileManager.GetFilesMap(fileName, false, false) is not { } map || !map._IsFilePresent(fileName))
            return false;
        string path = FileManager.GetDiskVersionedFilePath(fileName, map);
        try
        {
            if (path.Length > 0)
                FileUtils.TryDeleteFromDisk(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Logger.LogWarning(nameof(LocalFileManager), $"{fileName} can't be deleted : {error.Message}", error);
        }
        map.TryRemove(fileName);
        return true;
    }

    /// <summary>Keeps a loaded or created file in memory, updates its entry in its map, and calls the callback.</summary>
    /// <param name="customData">False to leave the file's map unchanged.</param>
    public void OnFileAsyncLoaded(IFile? file, bool isSuccess, bool isFileCreation, FileProcessAsyncCallback? callback, object? customData)
    {
        if (file is not null)
        {
            _fileManager.AddFileToLoadedCache(file);
            if (customData is not false)
            {
                if (GetFilesMap(file.Name, file.Category) is { } map)
                    map.TryUpdateFile(file.Name, file.UniqueId, file.Version, file.Category, map.GetDirtyStatus(file.Name));
                else
                    Logger.LogError(nameof(LocalFileManager), $"Cannot get files map for {file.Name} of category {file.Category}");
            }
        }
        callback?.Call(file, file is not null, isFileCreation);
    }

    private IEnumerator LoadFile(string filePath, bool streamingLoading, FileProcessAsyncCallback callback)
    {
        _fileManager._LoadingFiles++;
        if (_fileManager.DebugMode)
            Logger.Log(nameof(LocalFileManager), $" Load {(streamingLoading ? "streamed" : "direct")} file : {filePath}");
        try
        {
            yield return streamingLoading
                ? IFile._LoadStreamedFileAtPathAsync(filePath, callback)
                : IFile._LoadDirectFileAtPathAsync(filePath, callback);
        }
        finally
        {
            _fileManager._LoadingFiles--;
        }
    }

    private IFile CreateLocalFile(string fileName, IFileCategory fileCategory, bool saveFile, int uniqueId)
    {
        var file = new IFile
        {
            Name = fileName,
            Category = fileCategory,
            UniqueId = uniqueId,
        };
        if (saveFile && _fileManager.GetFilesMap(fileCategory) is { } map && map.IsVolatile())
            SaveLocalFile(file, IFileDirtyStatus.Dirty);
        return file;
    }

    /// <summary>Writes a file if it was created on this device. The catalog database stores the files from the server.</summary>
    private static void SaveFileToDisk(IFile file, IFilesMap map)
    {
        if (!map.IsVolatile())
            return;
        string path = FileManager.GetDiskVersionedFilePath(file.Name, map);
        if (path.Length == 0)
            return;
        try
        {
            IFile._SaveToDisk(path, file);
            FileManager.SaveFilesMap(map);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Logger.LogError(nameof(LocalFileManager), $"{file.Name} can't be saved : {error.Message}", error);
        }
    }

    /// <summary>Returns the map that lists the file, otherwise the one for its category.</summary>
    private IFilesMap? GetFilesMap(string name, IFileCategory category) =>
        _fileManager.GetFilesMap(name, alsoExcludedFiles: false, onlySelfFiles: false) ?? _fileManager.GetFilesMap(category);
}
