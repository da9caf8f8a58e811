namespace Network;

public delegate void FileLoadedAsyncDelegate(
    IFile? fileLoaded, bool isSuccess, bool isFileCreation, FileProcessAsyncCallback? callback, object? customData);

public delegate void FilesLoadedAsyncDelegate(
    IFile[]? filesLoaded, bool isSuccess, bool isFileCreation, FilesProcessAsyncCallback? callback, object? customData);

/// <summary>Who waits for a game-data file, and who waits behind them: each calls the next when it is done.</summary>
public sealed class FileProcessAsyncCallback(
    FileLoadedAsyncDelegate? currentDelegate, FileProcessAsyncCallback? nestedCallback = null, object? customData = null)
{
    private FileLoadedAsyncDelegate? _delegate = currentDelegate;

    /// <summary>Tells nobody whose object is gone.</summary>
    /// <param name="isFileCreation">The file wasn't there before.</param>
    public void Call(IFile? fileLoaded, bool isSuccess, bool isFileCreation)
    {
        _delegate.Alive?.Invoke(fileLoaded, isSuccess, isFileCreation, nestedCallback, customData);
    }
}

/// <summary>Who waits for several game-data files at once, and who waits behind them.</summary>
public sealed class FilesProcessAsyncCallback(
    FilesLoadedAsyncDelegate? currentDelegate, FilesProcessAsyncCallback? nestedCallback = null, object? customData = null)
{
    private FilesLoadedAsyncDelegate? _delegate = currentDelegate;

    /// <summary>Tells nobody whose object is gone.</summary>
    /// <param name="isFileCreation">The files weren't there before.</param>
    public void Call(IFile[]? filesLoaded, bool isSuccess, bool isFileCreation)
    {
        _delegate.Alive?.Invoke(filesLoaded, isSuccess, isFileCreation, nestedCallback, customData);
    }
}
