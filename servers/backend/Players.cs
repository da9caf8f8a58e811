using System.Text.Json;
using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>The data that the backend stores for each player, in the format that the game reads.</summary>
public static partial class Players
{
    /// <summary>Returns the player's data. Values that an older version didn't store yet are set to those of a new player.</summary>
    public static JsonObject Read(BackendDatabase database, string account)
    {
        JsonObject player = Complete(
            Parse(database.Row("SELECT data FROM players WHERE account = @id", ("id", account))?[0])
                ?? throw new InvalidDataException($"No player for account {account}"),
            _newPlayerData
        );
        CustomizationEvents.Complete(player);
        return player;
    }

    /// <summary>Returns the player's data, or null if there is no such player.</summary>
    public static JsonObject? Find(BackendDatabase database, string account) =>
        database.Row("SELECT account FROM players WHERE account = @id", ("id", account)) is null ? null : Read(database, account);

    /// <summary>Stores the player's data. Returns false if nothing has changed.</summary>
    public static bool Write(BackendDatabase database, string account, JsonObject player) =>
        database.Run(
            "UPDATE players SET data = @data WHERE account = @id AND data <> @data",
            ("data", player.ToJsonString()),
            ("id", account)
        ) > 0;

    /// <summary>Adds the account's ID and dates to the player's data.</summary>
    /// <param name="login">The player's login name, or null to leave it out.</param>
    public static JsonObject AddAccountData(JsonObject player, Account account, string? login = null)
    {
        player[Keys.UID.Value] = account.Id;
        if (login is not null)
            player[Keys.Login.AuthLogin.Value] = login;
        player[Keys.Player.CreationDate.Value] = account.Created;
        player[Keys.Player.LastLoginDate.Value] = account.LastLogin == 0 ? account.Created : account.LastLogin;
        return player;
    }

    /// <summary>Returns whether the player has a subscription. A subscription with a negative end date never ends.</summary>
    internal static bool IsVIP(JsonObject player, DateTimeOffset time) =>
        JsonValues.Long(player[Keys.Player.VipSubscriptionEndDate.Value]) is var end && (end < 0 || end > time.ToUnixTimeMilliseconds());

    /// <summary>Returns whether a row of the database's table of players is valid.</summary>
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
