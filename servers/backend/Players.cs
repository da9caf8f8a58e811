using System.Text.Json;
using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>What the backend keeps of each player, in the form in which the game reads it.</summary>
internal static class Players
{
    public static JsonObject Read(BackendDatabase database, string account) =>
        Parse(database.Row("SELECT data FROM players WHERE account = @id", ("id", account))?[0])
        ?? throw new InvalidDataException($"No player for account {account}");

    /// <summary>Answers false when nothing has changed.</summary>
    public static bool Write(BackendDatabase database, string account, JsonObject player) => database.Run(
        "UPDATE players SET data = @data WHERE account = @id AND data <> @data", ("data", player.ToJsonString()), ("id", account)) > 0;

    /// <summary>The stored player, with what follows from the account.</summary>
    public static JsonObject Show(JsonObject player, Account account, string login)
    {
        player[Keys.UID.Value] = account.Id;
        player[Keys.Login.AuthLogin.Value] = login;
        player[Keys.Player.CreationDate.Value] = account.Created;
        player[Keys.Player.LastLoginDate.Value] = account.LastLogin == 0 ? account.Created : account.LastLogin;
        return player;
    }

    /// <summary>Whether a row of the table can be what was written.</summary>
    internal static bool IsSound(object[] row) => row is [string { Length: > 0 }, var data] && Parse(data) is not null;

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

    /// <summary>Whoever is new begins at the foot of the leagues, in the car that everybody has.</summary>
    public static JsonObject Newcomer() => new()
    {
        [Keys.Login.IsARealLiveServer.Value] = false,
        [Keys.Login.NextMaintenanceDate.Value] = 0,
        [Keys.Player.Nickname.Value] = "",
        [Keys.Player.ShortName.Value] = "",
        [Keys.Player.Number.Value] = 22,
        [Keys.Player.Helmet.Value] = 25640,
        [Keys.Player.GamertagBanner.Value] = -1,
        [Keys.Player.GamertagBadge.Value] = -1,
        [Keys.Player.FlagCountryCode.Value] = "",
        [Keys.Player.DebugLog.Value] = false,
        [Keys.Player.ServerMigrationHappened.Value] = false,
        [Keys.Player.VipSubscriptionEndDate.Value] = 0,
        [Keys.PlayerStats.AnalyticsProperties.Value] = new JsonObject(),
        [Keys.Player.Inventory.Value] = new JsonObject(),
        [Keys.Player.Vehicle.Value] = new JsonObject { [Keys.Vehicle.ModelDescUID.Value] = 29029 },
        [Keys.Player.Ranking.Value] = new JsonObject
        {
            [Keys.Ranking.CupsPoints.Value] = 0,
            [Keys.Ranking.LeagueTier.Value] = 9,
            [Keys.Ranking.EliteLeagueTier.Value] = 0,
            [Keys.Ranking.HighestLeagueReached.Value] = 9,
            [Keys.Ranking.HighestEliteLeagueReached.Value] = 0,
            [Keys.Ranking.SafetyRating.Value] = 1f,
        },
        [Keys.Player.Wallet.Value] = new JsonObject
        {
            [Keys.Wallet.ResourcePoints.Value] = 0,
            [Keys.Wallet.KivoTickets.Value] = 0,
            [Keys.Wallet.XP.Value] = 0,
        },
    };
}
