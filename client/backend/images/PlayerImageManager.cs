using Network;
using Zorvik.Common.Player;
using Zorvik.Network;
using Zorvik.Serialization;

/// <summary>Caches the pictures of other players for some days. If they take too much space, the least recently used ones are deleted.</summary>
public sealed class PlayerImageManager : Singleton<PlayerImageManager>
{
    private const string IndexFile = "Index.ix";

    [Authored]
    internal int _dayBeforeExpiration = 7;

    [Authored]
    internal float _maxSizeInMo = 20f;

    private Dictionary<string, PlayerImage> _index = [];

    public int DayBeforeExpiration
    {
        get => _dayBeforeExpiration;
        set => _dayBeforeExpiration = value;
    }

    public float MaxSizeInMo
    {
        get => _maxSizeInMo;
        set => _maxSizeInMo = value;
    }

    public int MaxSizeInBytes => (int)(_maxSizeInMo * 1024f * 1024f);

    private static string IndexPath =>
        FileManager.GetPersistentDataFilePath($"{FileManager.ConfigFilesFolder}/{PlayerImage._imageBasePath}", IndexFile);

    /// <param name="callback">Gets the login, and the picture if there is one.</param>
    public void GetImageAsync(
        IPlayerProfile currentPlayerProfile,
        string targetPlayerLogin,
        Action<string, Texture?> callback,
        IHttpRequestEmitter? requestEmitter = null
    )
    {
        PlayerImage entry = _index.GetValueOrDefault(targetPlayerLogin) ?? new PlayerImage(targetPlayerLogin);
        if (entry.GetTimeSinceLastUpdate().TotalDays <= _dayBeforeExpiration && entry.GetTexture() is { } cached)
        {
            callback(targetPlayerLogin, cached);
            return;
        }
        RequestHelper.Instance.PerformDownloadPlayerImage(
            targetPlayerLogin,
            currentPlayerProfile,
            (success, image) =>
            {
                if (success && image != null && entry.Replace(image))
                {
                    _index[targetPlayerLogin] = entry;
                    SaveIndex();
                }
                callback.Alive?.Invoke(targetPlayerLogin, entry.GetTexture());
            },
            null,
            requestEmitter
        );
    }

    public void UnloadPlayerImage(string playerLogin) => UnloadPlayerImages([playerLogin]);

    /// <summary>Removes pictures from memory, but keeps their files.</summary>
    public void UnloadPlayerImages(IEnumerable<string> playerLogins)
    {
        foreach (string login in playerLogins)
            _index.GetValueOrDefault(login)?.UnLoadImage();
    }

    public void UnloadAllImages() => UnloadPlayerImages(_index.Keys);

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
        try
        {
            if (File.Exists(IndexPath))
                _index = DtdTools.Deserialize<Dictionary<string, PlayerImage>>(File.ReadAllBytes(IndexPath)) ?? [];
            foreach ((string login, PlayerImage? entry) in _index)
                if (entry is not { SizeInByte: >= 0 } || entry.PlayerLogin != login)
                    _index.Remove(login);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Logger.LogError(nameof(PlayerImageManager), $"The list of the players' pictures can't be read: {error.Message}", error);
        }
        CleanOverSizeImage();
    }

    protected override void OnDestroy()
    {
        CleanOverSizeImage();
        base.OnDestroy();
    }

    private void CleanOverSizeImage()
    {
        long size = _index.Values.Sum(static entry => (long)entry.SizeInByte);
        if (size <= MaxSizeInBytes)
            return;
        foreach (PlayerImage entry in _index.Values.OrderBy(static entry => entry._lastUsedDate).ToList())
        {
            if (size <= MaxSizeInBytes)
                break;
            entry.DeleteFromDisk();
            _index.Remove(entry.PlayerLogin);
            size -= entry.SizeInByte;
        }
        SaveIndex();
    }

    private void SaveIndex()
    {
        try
        {
            SafeFile.Write(IndexPath, DtdTools.Serialize(_index));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Logger.LogError(nameof(PlayerImageManager), $"The list of the players' pictures can't be saved: {error.Message}", error);
        }
    }
}
