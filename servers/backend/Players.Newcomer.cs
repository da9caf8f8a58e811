using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

// The initial data of players. The game needs all of these values.
public static partial class Players
{
    private const int DefaultHelmet = 25640;
    private const int DefaultNumber = 22;
    private const int LowestLeague = 9;

    /// <summary>Parsed from text, so that its numbers can be read as any type.</summary>
    private static readonly JsonObject _newPlayerData = Parse(CreateNew().ToJsonString())!;

    /// <summary>Creates a new player in the lowest league, with the car that every player has.</summary>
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
