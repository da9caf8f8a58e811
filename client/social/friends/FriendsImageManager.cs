using System.Security.Cryptography;
using System.Text;

namespace Social;

/// <summary>Stores friends' pictures: permanently on the disk, and in memory while they are shown.</summary>
public sealed class FriendsImageManager
{
    public const string FriendsPath = "FriendsImage";
    public const string IndexFileName = "Index";

    // Limits for pictures, because they come from outside and can't be trusted.
    internal const int MaxBytes = 1024 * 1024;
    internal const int MaxSideLength = 2048;

    private readonly Dictionary<(SocialType, string), Texture> _images = [];
    private readonly List<IndexEntry> _index = [];
    private readonly SocialManager _manager;

    public FriendsImageManager(SocialManager manager)
    {
        _manager = manager;
        ReadIndex();
    }

    private record struct IndexEntry(SocialType SocialType, string UserId, string ImagePath);

    // The size to request in pixels; -1 for any.
    public static int ImageWidth { get; set; } = -1;
    public static int ImageHeight { get; set; } = -1;

    public IReadOnlyDictionary<(SocialType, string), Texture> Images => _images;

    private static string Folder => $"{FileManager.ConfigFilesFolder}/{FriendsPath}";
    private static string IndexPath => FileManager.GetPersistentDataFilePath(Folder, IndexFileName);

    /// <summary>
    /// Loads a picture from memory, the disk or the service, in this order. The callback may be called immediately, and gets null if there is no
    /// picture.
    /// </summary>
    public void LoadImage(Friend friend, Action<Texture?> callback)
    {
        if (!_images.TryGetValue(friend.Key, out Texture? image) && FindEntry(friend) >= 0 && ReadImage(friend) is { } stored)
        {
            image = stored;
            SetImage(friend, stored);
        }
        if (image != null || string.IsNullOrWhiteSpace(friend.ImageUrl))
        {
            friend.Image = image;
            callback(image);
            return;
        }
        new ImageFetcher(
            friend.UserId,
            friend.ImageUrl,
            (fetched, _, _) =>
            {
                if (fetched != null)
                    Store(friend, fetched);
                callback.Alive?.Invoke(fetched);
            },
            null
        ).Execute();
    }

    /// <summary>Removes a picture from memory, but keeps its file.</summary>
    public void ReleaseImage(Friend friend)
    {
        friend.Image = null;
        _images.Remove(friend.Key);
    }

    public bool HasImage(SocialType socialType, string userId) =>
        _images.TryGetValue((socialType, userId), out Texture? image) && image.Width > 0;

    /// <summary>
    /// Gives friends their pictures from memory. If the memory has no picture of a friend, the friend's current picture is added to it.
    /// </summary>
    public void Integrate(IEnumerable<Friend> friends)
    {
        foreach (Friend friend in friends)
        {
            if (_images.TryGetValue(friend.Key, out Texture? image))
                friend.Image = image;
            else if (friend.Image != null)
                _images.Add(friend.Key, friend.Image);
        }
    }

    /// <summary>Returns the path of a friend's picture. The friend's ID is hashed, because it could contain parts of a path.</summary>
    private static string PathOf(Friend friend) =>
        FileManager.GetPersistentDataFilePath(
            Folder,
            $"{friend.ApiType}.{Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(friend.UserId)))}"
        );

    private int FindEntry(Friend friend) => _index.FindIndex(entry => entry.SocialType == friend.ApiType && entry.UserId == friend.UserId);

    private void SetImage(Friend friend, Texture image)
    {
        image.Name = $"{friend.ApiType}.{friend.UserId}";
        friend.Image = _images[friend.Key] = image;
    }

    private void Store(Friend friend, Texture image)
    {
        SetImage(friend, image);
        var entry = new IndexEntry(friend.ApiType, friend.UserId, PathOf(friend));
        int place = FindEntry(friend);
        if (place >= 0)
            _index[place] = entry;
        else
            _index.Add(entry);
        try
        {
            SafeFile.Write(entry.ImagePath, image.EncodePng());
            SafeFile.Write(IndexPath, WriteIndex());
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Logger.LogWarning(nameof(FriendsImageManager), $"A friend's picture can't be saved: {error.Message}", error);
        }
    }

    /// <summary>Reads a friend's picture. Returns null if the file is missing or damaged.</summary>
    private static Texture? ReadImage(Friend friend)
    {
        try
        {
            return File.Exists(PathOf(friend)) ? Texture.TryRead(File.ReadAllBytes(PathOf(friend)), MaxSideLength) : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Logger.LogWarning(nameof(FriendsImageManager), $"A friend's picture can't be read: {error.Message}", error);
            return null;
        }
    }

    private byte[] WriteIndex()
    {
        using var content = new MemoryStream();
        using var writer = new BinaryWriter(content);
        writer.Write(_index.Count);
        foreach (IndexEntry entry in _index)
        {
            writer.Write((byte)entry.SocialType);
            writer.Write(entry.UserId);
            writer.Write(entry.ImagePath);
        }
        return content.ToArray();
    }

    /// <summary>Reads the index of the pictures. If the file is damaged, the entries before the damage are kept.</summary>
    private void ReadIndex()
    {
        try
        {
            if (!File.Exists(IndexPath))
                return;
            using var reader = new BinaryReader(new MemoryStream(File.ReadAllBytes(IndexPath)));
            for (int left = reader.ReadInt32(); left > 0; left--)
                _index.Add(new IndexEntry((SocialType)reader.ReadByte(), reader.ReadString(), reader.ReadString()));
            if (_manager.DebugMode)
                Log.Info("[FriendsImageManager] Read Index from disk.");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or FormatException)
        {
            Logger.LogWarning(nameof(FriendsImageManager), $"The list of the friends' pictures is damaged: {error.Message}", error);
        }
    }
}
