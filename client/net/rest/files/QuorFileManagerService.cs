using Zorvik.Network;

namespace Network;

/// <summary>Exchanges game data files with the servers. Received files are saved on this device before the caller is notified.</summary>
public sealed class QuorFileManagerService : HttpRequestManager
{
    private const string NoFile = "Cannot perform request if file name or file content is null";

    private static FileManager Files => FileManager.Instance;

    /// <param name="responseEvent">
    /// Receives four values: whether the request succeeded, whether there is an update, the new version, and the changed files.
    /// </param>
    public void PerformCheckFilesVersion(
        Action<bool, bool, int, List<UpdatedFile>>? responseEvent,
        int filesVersionID,
        TimeSpan? delay = null
    )
    {
        if (responseEvent is null)
        {
            Logger.LogWarning(GetType().Name, "Cannot perform request if responseEvent is null");
            return;
        }
        var request = CreateRequest<QuorGetFilesVersionRestRequest>(delay);
        request.ResponseEvent = isSuccess =>
        {
            if (responseEvent.Alive is { } answer)
                answer(isSuccess, request.HasUpdate, request.DatabaseVersion, request.UpdatedFiles);
            else
                Logger.LogWarning(GetType().Name, "Unable to retrieve QuorFilesVersionEvent from request custom data.");
            DestroyRequest(request);
        };
        request.Perform(filesVersionID);
    }

    public void PerformFileUpload(
        IFile? file,
        bool updateVersionNumber,
        bool unloadAfterUpdate,
        FileProcessAsyncCallback? callback,
        TimeSpan? delay = null
    )
    {
        if (!HasFile(file))
            return;
        var request = CreateRequest<QuorFileUploaderRestRequest>(delay);
        request.AttachFileToUpload(file!);
        request.UnloadFromMemoryAfterUpload = unloadAfterUpdate;
        request.ResponseEvent = isSuccess =>
        {
            if (isSuccess)
            {
                SetDatabaseVersion(request.DatabaseVersion);
                SaveFile(file!, request.UnloadFromMemoryAfterUpload);
            }
            callback?.Call(file, isSuccess, isFileCreation: false);
            DestroyRequest(request);
        };
        request.Perform(updateVersionNumber);
    }

    public void PerformFileDownload(
        IFile? file,
        bool unloadAfterUpdate,
        bool isFileCreation,
        FileProcessAsyncCallback? callback,
        TimeSpan? delay = null
    )
    {
        if (!HasFile(file))
            return;
        var request = CreateRequest<QuorFileDownloadRestRequest>(delay);
        request.AttachFileToDownload(file!);
        Download(request, unloadAfterUpdate, isSuccess => callback?.Call(file, isSuccess, isFileCreation));
    }

    public void PerformFilesDownload(
        IFile[]? files,
        bool unloadAfterUpdate,
        bool isFileCreation,
        FilesProcessAsyncCallback? callback,
        TimeSpan? delay = null
    )
    {
        if (!HasFile(files))
            return;
        var request = CreateRequest<QuorFilesDownloadRestRequest>(delay);
        request.AttachFilesToDownload(files!);
        Download(request, unloadAfterUpdate, isSuccess => callback?.Call(files, isSuccess, isFileCreation));
    }

    public void PerformPublicFileDownload(
        string publicLink,
        IFile? file,
        bool unloadAfterUpdate,
        bool isFileCreation,
        bool raiseErrorIfNotFound,
        FileProcessAsyncCallback? callback,
        TimeSpan? delay = null
    )
    {
        if (!HasFile(file))
            return;
        var request = CreateRequest<QuorPublicFileDownloadRestRequest>(delay);
        request.AttachFileToDownload(file!);
        request.UnloadFromMemoryAfterDownload = unloadAfterUpdate;
        request.RaiseErrorIfNotFound = raiseErrorIfNotFound;
        request.ResponseEvent = isSuccess =>
        {
            if (isSuccess)
                SaveFile(file!, request.UnloadFromMemoryAfterDownload);
            callback?.Call(file, isSuccess, isFileCreation);
            DestroyRequest(request);
        };
        request.Perform(publicLink);
    }

    public void PerformFileDelete(
        string fileName,
        int uniqueId,
        IFileCategory category,
        FileProcessAsyncCallback? callback,
        TimeSpan? delay = null
    )
    {
        var request = CreateRequest<QuorFileDeleteRestRequest>(delay);
        request.AttachFileToDelete(fileName, uniqueId, category);
        request.ResponseEvent = isSuccess =>
        {
            if (isSuccess && request.DatabaseVersion is { } version)
                SetDatabaseVersion(version);
            callback?.Call(null, isSuccess, isFileCreation: false);
            DestroyRequest(request);
        };
        request.Perform();
    }

    /// <summary>Assigns a new ID to the file.</summary>
    public void PerformGetFileUniqueId(IFile? file, FileProcessAsyncCallback? callback, TimeSpan? delay = null)
    {
        if (!HasFile(file))
            return;
        RequestIds(1, delay, (ids, isSuccess) =>
        {
            if (isSuccess)
            {
                file!.UniqueId = ids[0];
                Files.Local.SaveLocalFile(file, IFileDirtyStatus.Dirty);
            }
            callback?.Call(file, isSuccess, isFileCreation: false);
        });
    }

    public void PerformGetUniqueIds(int uniqueIdsCount, ListOfIDAsyncCallback? callback, TimeSpan? delay = null)
    {
        if (uniqueIdsCount < 1)
            Logger.LogWarning(GetType().Name, NoFile);
        else
            RequestIds(uniqueIdsCount, delay, (ids, isSuccess) => callback?.Call(ids, isSuccess));
    }

    private bool HasFile(object? file)
    {
        if (file is null)
            Logger.LogWarning(GetType().Name, NoFile);
        return file is not null;
    }

    private void Download(QuorFilesDownloadRestRequest request, bool unloadAfterUpdate, Action<bool> callback)
    {
        request.UnloadFromMemoryAfterDownload = unloadAfterUpdate;
        request.ResponseEvent = isSuccess =>
        {
            foreach (IFile file in request.FilledFiles)
                SaveFile(file, request.UnloadFromMemoryAfterDownload);
            callback(isSuccess);
            DestroyRequest(request);
        };
        request.Perform();
    }

    /// <summary>Requests new IDs. Fails unless they are higher than all IDs in use.</summary>
    private void RequestIds(int count, TimeSpan? delay, Action<int[], bool> callback)
    {
        var request = CreateRequest<QuorGetUniqueIDRestRequest>(delay);
        request.UniqueIdsCount = count;
        request.ResponseEvent = isSuccess =>
        {
            bool isUnique = isSuccess && Files.CheckUniqueIdsValidity(request.UniqueIds);
            if (isSuccess && !isUnique)
                Logger.LogError(GetType().Name, "Server has delivered an already used \"unique\" id! Contact server administrator!!");
            callback(isUnique ? request.UniqueIds : [], isUnique);
            DestroyRequest(request);
        };
        request.Perform();
    }

    private static void SaveFile(IFile file, bool unload)
    {
        Files.Local.SaveLocalFile(file, IFileDirtyStatus.Clean);
        if (unload)
            Files.TryUnloadFileFromLoadedCache(file);
    }

    private static void SetDatabaseVersion(int version)
    {
        if (Files.StandaloneFilesMap is { } map)
            map.ClientDatabaseVersion = version;
    }
}
