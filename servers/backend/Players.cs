using System.Text.Json;
using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>The data that the backend stores for each player, in the format that the game reads.</summary>
public static class Players
{
    private const int DefaultHelmet = 25640;
    private const int DefaultNumber = 22;
    private const int LowestLeague = 9;

    /// <summary>Parsed from text, so that its numbers can be read as any type.</summary>
    private static readonly JsonObject _newPlayerData = Parse(CreateNew().ToJsonString())!;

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

    /// <summary>Creates a new player in the lowest league, with the car that every player has. The game needs all of these values.</summary>
    public static JsonObject CreateNew() =>
        new()
        {
            [Keys.Login.IsARealLiveServer.Value] = false,
            [Keys.Login.NextMaintenanceDate.Value] = 0,
            [Keys.Player.Nickname.Value] = "",
            [Keys.Player.ShortName.Value] = "",
            [Keys.Player.Number.Value] = DefaultNumber,
            [Keys.Player.Helmet.Value] = DefaultHelmet,
            [Keys.Player.GamertagBanner.Value] = -1,
            [Keys.Player.GamertagBadge.Value] = -1,
            [Keys.Player.FlagCountryCode.Value] = "",
            [Keys.Player.DebugLog.Value] = false,
            [Keys.Player.ServerMigrationHappened.Value] = false,
            [Keys.Player.VipSubscriptionEndDate.Value] = 0,
            [Keys.PlayerStats.AnalyticsProperties.Value] = new JsonObject(),
            [Keys.Player.Inventory.Value] = new JsonObject(),
            [Keys.Player.Vehicle.Value] = new JsonObject
            {
                [Keys.Vehicle.ModelDescUID.Value] = DefaultCustomization.Car,
                [Keys.Vehicle.CurrentCustomization.Value] = CustomizationEvents.WriteDefaultCustomization(),
            },
            [Keys.Player.Stats.Value] = new JsonObject
            {
                [Keys.Stats.TotalDistanceDrivenMeters.Value] = 0,
                [Keys.Stats.JoinedGPEventsCount.Value] = 0,
                [Keys.Stats.TracksRecords.Value] = new JsonArray(),
            },
            [Keys.Player.Ranking.Value] = new JsonObject
            {
                [Keys.Ranking.CupsPoints.Value] = 0,
                [Keys.Ranking.CupsVariance.Value] = 0,
                [Keys.Ranking.MaxCupsPoints.Value] = 0,
                [Keys.Ranking.LeagueProgressionRewardsConsumed.Value] = new JsonArray(),
                [Keys.Ranking.LeagueTier.Value] = LowestLeague,
                [Keys.Ranking.EliteLeagueTier.Value] = 0,
                [Keys.Ranking.HighestLeagueReached.Value] = LowestLeague,
                [Keys.Ranking.HighestEliteLeagueReached.Value] = 0,
                [Keys.Ranking.LatestEliteLeagueDuelResults.Value] = 0,
                [Keys.Ranking.PendingEliteSeasonRewards.Value] = new JsonArray(),
                [Keys.Ranking.MatchsCount.Value] = 0,
                [Keys.Ranking.DuelsWon.Value] = 0,
                [Keys.Ranking.WinLoseStreak.Value] = 0,
                [Keys.Ranking.SafetyRating.Value] = 1f,
            },
            [Keys.Player.ESportProfile.Value] = new JsonObject
            {
                [Keys.ESport.CurrentMissionUID.Value] = "",
                [Keys.ESport.OneTimeMissions.Value] = new JsonArray(),
                [Keys.ESport.SkippableMissions.Value] = new JsonArray(),
            },
            [Keys.Player.AdsProfile.Value] = new JsonObject
            {
                [Keys.Ads.MainMenuAd.Value] = WriteUnwatchedAd(),
                [Keys.Ads.BoostDuelRewardsAd.Value] = WriteUnwatchedAd(),
                [Keys.Ads.DailyGiftAd.Value] = WriteUnwatchedAd(),
                [Keys.Ads.SkipChallengeAd.Value] = WriteUnwatchedAd(),
            },
            [Keys.Player.RnDProfile.Value] = Research(),
            [Keys.Player.CustomizationProfile.Value] = new JsonObject
            {
                [Keys.Customization.VehicleCustomizations.Value] = new JsonArray(CustomizationEvents.WriteDefaultCustomization()),
                [Keys.Customization.SelectedVehicleCustomization.Value] = 0,
            },
            [Keys.Player.ShopProfile.Value] = Shop.Write(),
            [Keys.Player.MissionsProfile.Value] = new JsonObject(),
            [Keys.Player.SeasonPassesData.Value] = new JsonArray(),
            [Keys.Player.Wallet.Value] = new JsonObject
            {
                [Keys.Wallet.ResourcePoints.Value] = 0,
                [Keys.Wallet.KivoTickets.Value] = 0,
                [Keys.Wallet.XP.Value] = 0,
            },
        };

    /// <summary>Adds missing values, because the player may have been stored by an older version.</summary>
    private static JsonObject Complete(JsonObject part, JsonObject newcomer)
    {
        foreach ((string key, JsonNode? begun) in newcomer)
        {
            if (part[key] is null)
                part[key] = begun?.DeepClone();
            else if (begun is JsonObject inner && part[key] is JsonObject own)
                Complete(own, inner);
        }
        return part;
    }

    private static JsonObject Research()
    {
        JsonObject research = PlayerParts.WriteEmpty();
        research[Keys.RnD.ResearchSlotsList.Value] = new JsonArray([
            .. Enumerable.Range(1, ResearchRules.ResearchSlots).Select(static uid => (JsonNode)Blueprints.WriteEmptySlot(uid)),
        ]);
        research[Keys.RnD.VIPPartsChoices.Value] = new JsonArray();
        research[Keys.RnD.TracksDecksDictionary.Value] = new JsonArray();
        return research;
    }

    private static JsonObject WriteUnwatchedAd() => new() { [Keys.Ads.WatchDate.Value] = 0, [Keys.DuelsCount.Value] = 0 };
}
