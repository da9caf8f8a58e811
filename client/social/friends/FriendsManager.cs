using Zorvik.Serialization;

namespace Social;

/// <summary>The stored friends of all services.</summary>
public sealed class FriendsData
{
    [DtdSerializeField]
    internal List<Friend> _friends = [];
}

/// <summary>Stores the player's friends from all services on this device, so that they are available before the services respond.</summary>
public sealed class FriendsManager
{
    private const string FriendsPath = "Friends";

    private readonly FriendsData _friendsData;

    public FriendsManager(SocialManager manager)
    {
        ImageManager = new FriendsImageManager(manager);
        _friendsData = Read();
        if (manager.DebugMode)
            Logger.Log(nameof(FriendsManager), $"Read Friends from disk : {this}");
    }

    public IReadOnlyList<Friend> Friends => _friendsData._friends;

    public FriendsImageManager ImageManager { get; set; }

    private static string File => FileManager.GetPersistentDataFilePath(FileManager.ConfigFilesFolder, FriendsPath);

    /// <summary>Adds new friends, and replaces known ones in place.</summary>
    public void Integrate(IReadOnlyList<Friend> friends)
    {
        List<Friend> stored = _friendsData._friends;
        var places = new Dictionary<(SocialType, string), int>();
        for (int i = 0; i < stored.Count; i++)
            places.TryAdd(stored[i].Key, i);
        foreach (Friend friend in friends)
        {
            if (places.TryGetValue(friend.Key, out int place))
                stored[place] = friend;
            else
            {
                places.Add(friend.Key, stored.Count);
                stored.Add(friend);
            }
        }
        ImageManager.Integrate(friends);
    }

    /// <summary>Removes the friends of the player's other accounts on this service.</summary>
    public void TrimBySourceUserId(SocialType apiType, string sourceUserId) =>
        _friendsData._friends.RemoveAll(friend => friend.ApiType == apiType && friend.SourceUserId != sourceUserId);

    public void RemoveFriend(Friend friend) => _friendsData._friends.RemoveAll(stored => stored.Key == friend.Key);

    public void RemoveFriends(IEnumerable<Friend> friends)
    {
        foreach (Friend friend in friends)
            RemoveFriend(friend);
    }

    public bool Contains(Friend friend) => GetFriendByTypeAndID(friend.ApiType, friend.UserId) is not null;

    public Friend[] GetByType(SocialType apiType) => [.. _friendsData._friends.Where(friend => friend.ApiType == apiType)];

    /// <summary>Returns the friend with this ID, on any service.</summary>
    public Friend? GetFriendByUserID(string userId) => _friendsData._friends.Find(friend => friend.UserId == userId);

    public Friend? GetFriendByTypeAndID(SocialType apiType, string userId) =>
        _friendsData._friends.Find(friend => friend.ApiType == apiType && friend.UserId == userId);

    public bool HasImage(SocialType apiType, string userId) => ImageManager.HasImage(apiType, userId);

    public void WriteOnDisk()
    {
        try
        {
            SafeFile.Write(File, DtdTools.Serialize(_friendsData));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Logger.LogError(nameof(FriendsManager), $"The friends can't be saved: {error.Message}", error);
        }
    }

    public override string ToString() => string.Concat(_friendsData._friends.Select(static friend => $"{friend}\n"));

    private static FriendsData Read()
    {
        try
        {
            if (
                System.IO.File.Exists(File)
                && System.IO.File.ReadAllBytes(File) is { Length: > 0 } content
                && DtdTools.Deserialize<FriendsData>(content) is { _friends: not null } read
            )
            {
                read._friends.RemoveAll(static friend =>
                    friend is not { _userId: not null, _name: not null, _sourceUserId: not null, _imageUrl: not null }
                );
                return read;
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Logger.LogError(
                nameof(FriendsManager),
                $"Read Friends crashed. Surely an old version of friends serialization was present on disk \n{error.Message}",
                error
            );
        }
        return new FriendsData();
    }
}
