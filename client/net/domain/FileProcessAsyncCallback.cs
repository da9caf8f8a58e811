namespace Network;

public delegate void FileLoadedAsyncDelegate(
    IFile? fileLoaded,
    bool isSuccess,
    bool isFileCreation,
    FileProcessAsyncCallback? callback,
    object? customData
);

public delegate void FilesLoadedAsyncDelegate(
    IFile[]? filesLoaded,
    bool isSuccess,
    bool isFileCreation,
    FilesProcessAsyncCallback? callback,
    object? customData
);

/// <summary>A callback that receives a game data file.</summary>
/// <param name="nestedCallback">Passed on to the delegate, which can call it.</param>
public sealed class FileProcessAsyncCallback(
    FileLoadedAsyncDelegate? currentDelegate,
    FileProcessAsyncCallback? nestedCallback = null,
    object? customData = null
)
{
    private FileLoadedAsyncDelegate? _delegate = currentDelegate;

    /// <summary>Calls the delegate, unless its object was destroyed.</summary>
    /// <param name="isFileCreation">Whether the file is new.</param>
    public void Call(IFile? fileLoaded, bool isSuccess, bool isFileCreation)
    {
        _delegate.Alive?.Invoke(fileLoaded, isSuccess, isFileCreation, nestedCallback, customData);
    }
}

/// <summary>A callback that receives several game data files at once.</summary>
/// <param name="nestedCallback">Passed on to the delegate, which can call it.</param>
public sealed class FilesProcessAsyncCallback(
    FilesLoadedAsyncDelegate? currentDelegate,
    FilesProcessAsyncCallback? nestedCallback = null,
    object? customData = null
)
{
    private FilesLoadedAsyncDelegate? _delegate = currentDelegate;

    /// <summary>Calls the delegate, unless its object was destroyed.</summary>
    /// <param name="isFileCreation">Whether the files are new.</param>
    public void Call(IFile[]? filesLoaded, bool isSuccess, bool isFileCreation)
    {
        _delegate.Alive?.Invoke(filesLoaded, isSuccess, isFileCreation, nestedCallback, customData);
    }
}
