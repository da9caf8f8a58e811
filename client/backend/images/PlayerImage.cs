using System.Security.Cryptography;
using System.Text;
using Zorvik.Catalogs;
using Zorvik.Serialization;

/// <summary>Another player's picture, stored in a file.</summary>
public sealed class PlayerImage : StoredRecord
{
    public const string _imageBasePath = "PlayerImage";

    [DtdSerializeField]
    internal string _playerLogin = "";

    [DtdSerializeField]
    internal int _sizeInByte;

    [DtdSerializeField]
    internal DateTime _lastUpdate;

    [DtdSerializeField]
    internal DateTime _lastUsedDate;

    private Texture? _image;

    public PlayerImage() { }

    public PlayerImage(string playerLogin) => _playerLogin = playerLogin;

    public string PlayerLogin => _playerLogin;
    public int SizeInByte => _sizeInByte;

    /// <summary>The path of the picture's file. Logins of other players aren't safe in a path, so they are hashed.</summary>
    private string ImagePath =>
        FileManager.GetPersistentDataFilePath(
            $"{FileManager.ConfigFilesFolder}/{_imageBasePath}",
            $"Image_{Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(_playerLogin)))}"
        );

    public TimeSpan GetTimeSinceLastUpdate() => ZorvikTime.UtcNow - _lastUpdate;

    /// <summary>Returns the picture, or null if the file is missing or damaged.</summary>
    public Texture? GetTexture()
    {
        if (_image == null)
            _image = LoadImageFromDisk();
        if (_image != null)
            _lastUsedDate = ZorvikTime.UtcNow;
        return _image;
    }

    /// <summary>Replaces the picture, and returns whether the new one could be stored.</summary>
    public bool Replace(Texture image)
    {
        _image = image;
        _lastUpdate = _lastUsedDate = ZorvikTime.UtcNow;
        return SaveImageToDisk(image.EncodePng());
    }

    private bool SaveImageToDisk(byte[] file)
    {
        _sizeInByte = file.Length;
        try
        {
            SafeFile.Write(ImagePath, file);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Logger.LogError(nameof(PlayerImage), $"Can't write image to persistent data {ImagePath} : {error.Message}", error);
            return false;
        }
    }

    public void DeleteFromDisk()
    {
        UnLoadImage();
        try
        {
            File.Delete(ImagePath);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Logger.LogWarning(nameof(PlayerImage), $"A player's picture can't be deleted: {error.Message}", error);
        }
    }

    public void UnLoadImage() => _image = null;

    private Texture? LoadImageFromDisk()
    {
        try
        {
            if (!File.Exists(ImagePath))
                return null;
            var image = new Texture(1, 1);
            return image.ReadImage(File.ReadAllBytes(ImagePath)) ? image : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Logger.LogWarning(nameof(PlayerImage), $"A player's picture can't be read: {error.Message}", error);
            return null;
        }
    }
}
