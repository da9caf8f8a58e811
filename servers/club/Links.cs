using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Stores which account belongs to which member of a social network: one to one.</summary>
internal sealed class Links(BackendDatabase database)
{
    /// <summary>Returns whether a row of the table is valid.</summary>
    internal static bool IsValidRow(object[] row) => row is [string { Length: > 0 }, string { Length: > 0 }, string { Length: > 0 }];

    /// <summary>Returns the account that is linked to the member, or null if there is none.</summary>
    public string? FindAccount(string network, string member) =>
        (string?)
            database
                .Row("SELECT account FROM links WHERE network = @network AND member = @member", ("network", network), ("member", member))
                ?[0];

    public string FindMember(string network, string account) =>
        (string?)
            database
                .Row("SELECT member FROM links WHERE network = @network AND account = @account", ("network", network), ("account", account))
                ?[0]
        ?? "";

    /// <summary>Links the member to the account, and removes earlier links of both.</summary>
    public void Set(string network, string member, string account)
    {
        Remove(network, account);
        database.Run(
            "INSERT INTO links (network, member, account) VALUES (@network, @member, @account) ON CONFLICT (network, member) DO UPDATE SET account = @account",
            ("network", network),
            ("member", member),
            ("account", account)
        );
    }

    public void Remove(string network, string account) =>
        database.Run("DELETE FROM links WHERE network = @network AND account = @account", ("network", network), ("account", account));

    /// <summary>Returns an account's data in the game's format, with an empty login. Returns null if there is no such account.</summary>
    public JsonObject? FindPlayer(string account) =>
        database.Row("SELECT created, last_login FROM accounts WHERE id = @id", ("id", account)) is [long created, long lastLogin]
            ? Players.AddAccountData(Players.Read(database, account), new Account(account, created, lastLogin), login: "")
            : null;

    /// <summary>Adds a login for another device to the account and returns it. Only that device may receive it.</summary>
    public string AddLogin(string account) => Accounts.AddLogin(database, account);
}

/// <summary>Links players to members of the club. Players can switch to the account that a member already uses.</summary>
internal sealed class LinkEvents : IServiceArea
{
    internal const string ClubNetwork = "FB";

    // What to do if the member is linked to another account: switch the player to that account, or link the member to the player's account instead.
    private const int SwitchToOld = 1;
    private const int SwitchToNew = 2;

    private Club _club = null!;

    public void AddTo(BackendService backend, ServiceParts parts)
    {
        _club = parts.Club;
        backend.On(Keys.Socials.SocialConnectEventKey, Connect, tellsPlayer: false);
        backend.On(BackendProtocol.SocialDisconnection, Disconnect);
    }

    /// <summary>Adds the player's member ID in the club to the data that is sent to their own game.</summary>
    internal static JsonObject AddMember(BackendDatabase database, string account, JsonObject player)
    {
        player[QuorServer.Parameters.FacebookUserId.Value] = new Links(database).FindMember(ClubNetwork, account);
        return player;
    }

    /// <summary>Links the player to a member. If the member belongs to another account, the request's mode decides which account to use.</summary>
    private JsonObject Connect(PlayerEvent request)
    {
        string network = JsonValues.Text(request, Keys.Socials.SocialType);
        string token = JsonValues.Text(request, Keys.Socials.AccessToken);
        if (network != ClubNetwork || _club.FindMember(token) is not { } member)
            return request.Refuse(Keys.Socials.AccessToken.Value);
        // The response contains all data of an account, and may contain a login.
        request.HasSecretResponse = true;
        int mode = JsonValues.Int(request, Keys.Socials.SwitchMode);
        string holder = request.Links.FindAccount(network, member) ?? "";
        if (holder.Length == 0 || request.Links.FindPlayer(holder) is null || mode == SwitchToNew)
        {
            request.Links.Set(network, member, request.Account);
            holder = request.Account;
        }
        if (holder == request.Account)
            _club.UpdateMember(token, request.Account);
        var answer = new JsonObject { [Keys.JsonKey.Value] = request.Links.FindPlayer(holder) };
        if (mode == SwitchToOld)
            answer[Keys.Socials.AuthLoginToUse.Value] = request.Links.AddLogin(holder);
        return answer;
    }

    private static JsonObject Disconnect(PlayerEvent request)
    {
        if (JsonValues.Text(request.Attributes[BackendProtocol.SystemId]) == ClubNetwork)
            request.Links.Remove(ClubNetwork, request.Account);
        return [];
    }
}
