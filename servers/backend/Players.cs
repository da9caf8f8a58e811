using System.Text.Json;
using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>What the backend keeps of each player, in the form in which the game reads it.</summary>
public static partial class Players
{
    /// <summary>The player's data with all that today's game needs.</summary>
    public static JsonObject Read(BackendDatabase database, string account)
    {
        JsonObject player = Complete(Parse(database.Row("SELECT data FROM players WHERE account = @id", ("id", account))?[0])
            ?? throw new InvalidDataException($"No player for account {account}"), _newPlayerData);
        CustomizationEvents.Complete(player);
        return player;
    }

    /// <summary>Null when there is no such player.</summary>
    public static JsonObject? Find(BackendDatabase database, string account) =>
        database.Row("SELECT account FROM players WHERE account = @id", ("id", account)) is null ? null : Read(database, account);

    /// <summary>Answers false when nothing has changed.</summary>
    public static bool Write(BackendDatabase database, string account, JsonObject player) => database.Run(
        "UPDATE players SET data = @data WHERE account = @id AND data <> @data", ("data", player.ToJsonString()), ("id", account)) > 0;

    /// <summary>The stored player, with what follows from the account.</summary>
    /// <param name="login">For who is just signing in with it. Nobody else needs to hear it.</param>
    public static JsonObject Show(JsonObject player, Account account, string? login = null)
    {
        player[Keys.UID.Value] = account.Id;
        if (login is not null) player[Keys.Login.AuthLogin.Value] = login;
        player[Keys.Player.CreationDate.Value] = account.Created;
        player[Keys.Player.LastLoginDate.Value] = account.LastLogin == 0 ? account.Created : account.LastLogin;
        return player;
    }

    /// <summary>Below zero stands for a subscription without an end.</summary>
    internal static bool IsVIP(JsonObject player, DateTimeOffset time) => JsonValues.Long(player[Keys.Player.VipSubscriptionEndDate.Value]) is var end
        && (end < 0 || end > time.ToUnixTimeMilliseconds());

    /// <summary>Whether a row of the table can be what was written.</summary>
    internal static bool IsValidRow(object[] row) => row is [string { Length: > 0 }, var data] && Parse(data) is not null;

    internal static JsonObject? Parse(object? data)
    {
        try
        {
            return data is string text ? JsonNode.Parse(text) as JsonObject : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
