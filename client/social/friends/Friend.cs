using System.Globalization;
using Zorvik.Network;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Social;

/// <summary>A person whom the player knows from a social service.</summary>
public sealed class Friend
{
    [DtdSerializeField]
    internal SocialType _apiType;

    [DtdSerializeField]
    internal string _sourceUserId = "";

    [DtdSerializeField]
    internal string _userId = "";

    [DtdSerializeField]
    internal string _name = "";

    [DtdSerializeField]
    internal string _imageUrl = "";

    public Friend() { }

    public Friend(Friend source) => UpdateFrom(source, keepImageIfNull: false);

    /// <param name="sourceUserId">The player's own ID on the service.</param>
    public Friend(SocialType apiType, string sourceUserId, string userId, string? name, string imageUrl = "")
    {
        _apiType = apiType;
        _sourceUserId = sourceUserId;
        _userId = userId;
        _name = Clean(name);
        _imageUrl = imageUrl;
    }

    public SocialType ApiType => _apiType;
    public string SourceUserId => _sourceUserId;

    /// <summary>The friend's ID on the service.</summary>
    public string UserId => _userId;
    public string Name => _name;
    public Texture? Image { get; set; }
    public string ImageUrl
    {
        get => _imageUrl;
        set => _imageUrl = value;
    }

    internal (SocialType, string) Key => (_apiType, _userId);

    /// <summary>Returns the friends in the JSON format of requests to the game's services.</summary>
    public static JSONArray Serialize(IEnumerable<Friend> friends) =>
        new(friends.Select(static friend => friend.ToJSONString(includeApi: true)));

    public bool HasImage() => Image != null && Image.Width > 0;

    /// <summary>Loads the friend's picture. The callback may be called immediately, and with null.</summary>
    public void LoadImage(Action<Texture?> callback)
    {
        if (HasImage())
            callback(Image);
        else if (SocialManager.TryGetInstance is { } manager)
            manager.Friends.ImageManager.LoadImage(this, callback);
        else
            callback(null);
    }

    public void ReleaseImage()
    {
        if (SocialManager.TryGetInstance is { } manager)
            manager.Friends.ImageManager.ReleaseImage(this);
    }

    public void UpdateFrom(Friend source, bool keepImageIfNull)
    {
        _apiType = source._apiType;
        _sourceUserId = source._sourceUserId;
        _userId = source._userId;
        _name = source._name;
        _imageUrl = source._imageUrl;
        if (source.Image != null || !keepImageIfNull)
            Image = source.Image;
    }

    public JSONClass ToJSONString(bool includeApi)
    {
        var json = new JSONClass { [Keys.UserId.Value] = _userId, [Keys.Name.Value] = _name };
        if (includeApi)
            json[Keys.SocialApi.Value] = _apiType.ToString();
        return json;
    }

    public override string ToString() => $"[{_apiType}] {_userId} : {_name} - {(Image != null ? $"{Image.Width}" : "No Photo")}";

    /// <summary>Removes characters that the fonts don't have, or that would break a text into which the name is inserted.</summary>
    private static string Clean(string? name) =>
        string.Concat(
            PlayerNameFilter
                .Clean(name ?? "")
                .Replace('"', '\'')
                .Where(static letter => letter is not ('{' or '}') && char.GetUnicodeCategory(letter) != UnicodeCategory.Surrogate)
        );
}
