/*
 * Describes a friend on one social service and turns friends into JSON under the server's
 * parameter names. Serialize includes the service, since its list may mix several.
 */
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Social;

/// <summary>Somebody whom the player knows from a social service.</summary>
public sealed class Friend(SocialType apiType, string userId, string name)
{
    public SocialType ApiType => apiType;

    /// <summary>On that service.</summary>
    public string UserId => userId;
    public string Name => name;

    public static JSONArray Serialize(IEnumerable<Friend> friends) => new(friends.Select(static friend => friend.ToJSONString(includeApi: true)));

    public JSONClass ToJSONString(bool includeApi)
    {
        var json = new JSONClass { [Keys.UserId.Value] = userId, [Keys.Name.Value] = name };
        // Written as the enum member's name, so renaming a member changes the output.
        if (includeApi) json[Keys.SocialApi.Value] = apiType.ToString();
        return json;
    }
}
