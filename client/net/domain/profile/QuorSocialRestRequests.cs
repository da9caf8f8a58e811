using System.Collections;
using Social;
using Zorvik.Common.Player;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Network;

/// <summary>Another player's name.</summary>
/// <param name="UserId">The player's ID in the social network.</param>
/// <param name="SubstituteNickname">Generated for players who have chosen none.</param>
public readonly record struct PlayerNickname(SocialType SocialType, string UserId, string Nickname = "", string SubstituteNickname = "");

/// <summary>Requests which of the player's friends play this game.</summary>
public sealed class QuorGetConnectedFriendsRestRequest()
    : QuorPlayerRestRequest<IPlayerProfile>(
        ReadState.Read,
        HttpTimeOut.Short,
        QuorServer.EndPoints.PlayerProfileEndPoint,
        QuorServer.Actions.GetConnectedFriendsAction
    )
{
    private readonly List<Friend> _connectedFriends = [];
    private readonly List<Friend> _unconnectedFriends = [];
    private Friend[] _friends = [];

    public Friend[] ConnectedFriends => [.. _connectedFriends];
    public Friend[] UnconnectedFriends => [.. _unconnectedFriends];

    public bool Perform(Friend[] friends)
    {
        _friends = friends;
        SetParameter(Keys.Friends.Value, Friend.Serialize(friends));
        return Send();
    }

    /// <summary>Returns a response in which all friends play this game, for tests without services.</summary>
    public JSONNode GetDebugData() =>
        new JSONClass
        {
            [Keys.Friends.Value] = new JSONArray(
                _friends.Select(static friend => new JSONClass
                {
                    [Keys.UserId.Value] = friend.UserId,
                    [Keys.SocialApi.Value] = friend.ApiType.ToString(),
                    [Keys.Connected.Value] = "true",
                    [Keys.GeneralParamAuthTimeStamp.Value] = ZorvikTime.UtcNow.ToString(
                        INetworkManager.DateFormat,
                        System.Globalization.CultureInfo.InvariantCulture
                    ),
                })
            ),
        };

    /// <summary>Reads which friends play this game. Ignores players who weren't in the request.</summary>
    protected override bool Read(HttpResponse response)
    {
        if (Parse(response)?[Keys.Friends.Value] is not { } entries)
            return false;
        foreach (JSONNode? entry in entries.AsArray)
        {
            if (
                entry?[Keys.UserId.Value] is not { } id
                || entry[Keys.SocialApi.Value] is not { } network
                || entry[Keys.Connected.Value] is not { } connected
            )
                return false;
            Friend? found = Array.Find(_friends, friend =>
                friend.UserId == id.AsText && friend.ApiType.ToString().Equals(network.AsText, StringComparison.OrdinalIgnoreCase)
            );
            if (found is not null)
                (connected.AsBool ? _connectedFriends : _unconnectedFriends).Add(found);
        }
        return true;
    }
}

/// <summary>Requests the nicknames of players by their IDs in social networks.</summary>
public sealed class QuorGetPlayersNicknameRestRequest()
    : QuorPlayerRestRequest<QuorPlayerProfile>(
        ReadState.Read,
        HttpTimeOut.Short,
        QuorServer.EndPoints.PlayerProfileEndPoint,
        QuorServer.Actions.GetNicknamesAction
    )
{
    public List<PlayerNickname> PlayerNicknames { get; } = [];

    /// <param name="playersLogin">Only network and ID are used.</param>
    public bool Perform(List<PlayerNickname> playersLogin)
    {
        IEnumerable<JSONClass> players = playersLogin.Select(static player => new JSONClass
        {
            [Keys.SocialApi.Value] = player.SocialType.ToString(),
            [Keys.UserId.Value] = player.UserId,
        });
        SetParameter(Keys.PlayerProfiles.Value, new JSONArray(players));
        return Send();
    }

    /// <summary>Reads the names. Skips players from social networks that this game doesn't support.</summary>
    protected override bool Read(HttpResponse response)
    {
        PlayerNicknames.Clear();
        if (Parse(response)?[Keys.PlayerProfiles.Value] is not { } entries)
            return false;
        foreach (JSONNode? entry in entries.AsArray)
        {
            if (
                entry?[Keys.SocialApi.Value] is not { } network
                || entry[Keys.UserId.Value] is not { } id
                || entry[Keys.PlayerNickname.Value] is not { } name
                || entry[Keys.SubstituteNickname.Value] is not { } substitute
            )
                return false;
            if (Enum.TryParse(network.AsText, ignoreCase: true, out SocialType type) && Enum.IsDefined(type))
                PlayerNicknames.Add(new PlayerNickname(type, id.AsText, name.AsText, substitute.AsText));
        }
        return true;
    }
}

/// <summary>A request about the player's account in a social network.</summary>
public abstract class QuorSocialAccountRestRequest<TPlayer>(QuorHttpRestRequest.ReadState readWriteState, string action)
    : QuorPlayerRestRequest<TPlayer>(readWriteState, HttpTimeOut.Short, QuorServer.EndPoints.PlayerProfileEndPoint, action)
    where TPlayer : class
{
    public void AttachSocialProfile(TPlayer playerProfile, SocialType socialType, string userId)
    {
        AttachPlayerProfile(playerProfile);
        SetParameters(new Hashtable { [Keys.SocialApi.Value] = socialType.ToString(), [Keys.UserId.Value] = userId });
    }
}

/// <summary>Requests whether an account in a social network can be linked to the player.</summary>
public sealed class QuorCheckSocialStatusRestRequest()
    : QuorSocialAccountRestRequest<IPlayerProfile>(ReadState.Read, QuorServer.Actions.CheckSocialStatusAction)
{
    private QuorSocialStatus? _socialStatus;

    /// <summary>The status of the account. May be incomplete if the request failed.</summary>
    public QuorSocialStatus? SocialStatus => _socialStatus;

    /// <summary>Returns a response for tests without services.</summary>
    public static string GetDebugString() => """{"0x252":"PreviousUserIdDifferent","0x94":"Facebook","0x105":"6516516"}""";

    protected override bool Read(HttpResponse response)
    {
        if (PlayerProfile is not null)
            return Parse(response) is { } data && QuorSocialStatusFactory.TryReadStatus(data, out _socialStatus);
        Logger.LogError(nameof(QuorCheckSocialStatusRestRequest), "Cannot parse check social status.");
        return false;
    }
}

/// <summary>Removes an account in a social network from the player.</summary>
public sealed class QuorDissociateSocialAccountRestRequest()
    : QuorSocialAccountRestRequest<IPlayerProfile>(ReadState.Write, QuorServer.Actions.DissociateSocialAccountAction);

/// <summary>Links an account in a social network to the player.</summary>
public sealed class QuorUploadSocialProfileRestRequest()
    : QuorSocialAccountRestRequest<QuorPlayerProfile>(ReadState.Write, QuorServer.Actions.SetPlayerSocialProfileAction);
