namespace Zorvik.Kivo.Network;

/// <summary>The names that the series' backend and the game use between them, by domain.</summary>
public class KivoServer : Zorvik.Network.Server
{
    /// <summary>Keys that several domains share.</summary>
    public static new class Parameters
    {
        public static readonly Parameter UID = new("UID");
        public static readonly Parameter Name = new("name");
        public static readonly Parameter JsonKey = new("jsonKey");
        public static readonly Parameter Type = new("type");
        public static readonly Parameter Values = new("values");
        public static readonly Parameter Value = new("value");
        public static readonly Parameter Offset = new("offset");
        public static readonly Parameter Vip = new("vip");

        public static class Debug
        {
            public static readonly Parameter ClientVersion = new("clientVersion");
            public static readonly Parameter DeviceModel = new("deviceModel");
            public static readonly Parameter FirstUID = new("firstUID");
            public static readonly Parameter SecondUID = new("secondUID");
            public static readonly Parameter Url = new("url");
        }

        public static class Login
        {
            public static readonly Parameter IsARealLiveServer = new("isRealLiveServer");
            public static readonly Parameter NextMaintenanceDate = new("nextMaintenanceDate");
            public static readonly Parameter AuthLogin = new("authLogin");
        }

        /// <summary>Seasons of grands prix, their events, and the sessions of those.</summary>
        public static class GPEvents
        {
            public static readonly Parameter SeasonalContentDescriptionUID = new("seasonalContentDescriptionUID");
            public static readonly Parameter SeasonUID = new("seasonUID");
            public static readonly Parameter EventUID = new("eventUID");
            public static readonly Parameter GPEventProfile = new("GPEventProfile");
            public static readonly Parameter GPEventsArray = new("GPEventsArray");
            public static readonly Parameter Points = new("points");
            public static readonly Parameter BestPoints = new("bestPoints");
            public static readonly Parameter MinPoints = new("minPoints");
            public static readonly Parameter PointsArray = new("pointsArray");
            public static readonly Parameter Completed = new("completed");
            public static readonly Parameter Locked = new("locked");
            public static readonly Parameter Closed = new("closed");
            public static readonly Parameter Series = new("series");
            public static readonly Parameter SerieId = new("serieId");
            public static readonly Parameter ContentType = new("contentType");
            public static readonly Parameter HasScored = new("hasScored");
            public static readonly Parameter Score = new("score");
            public static readonly Parameter BestScore = new("bestScore");
            public static readonly Parameter SubScore = new("subScore");
            public static readonly Parameter BestSubScore = new("bestSubScore");
            public static readonly Parameter SubValue = new("subValue");
            public static readonly Parameter MaxBeginPosition = new("maxBeginPosition");
            public static readonly Parameter PolePositionTimes = new("polePositionTimes");
            public static readonly Parameter R1PositionTimes = new("r1PositionTimes");
            public static readonly Parameter Sessions = new("sessions");
            public static readonly Parameter RaceUID = new("raceUID");
            public static readonly Parameter SessionUID = new("sessionUID");
            public static readonly Parameter Objectives = new("objectives");
            public static readonly Parameter PointsBonus = new("pointsBonus");
            public static readonly Parameter PointsBonusSecondary = new("pointsBonusSecondary");
            public static readonly Parameter Position = new("position");
            public static readonly Parameter NextPositionTime = new("nextPositionTime");
            public static readonly Parameter GPSeasonProfile = new("GPSeasonProfile");
            public static readonly Parameter GPEventLeagueIdToLeaguePoolID = new("leagueMappings");
            public static readonly Parameter JoinEventKey = new("GPE_Join");
            public static readonly Parameter ScoreEventKey = new("GPE_Score");
            public static readonly Parameter RetryGPEventKey = new("GPE_RetryGPEvent");
        }

        /// <summary>Game-data files that changed on the server, as lists of equal length.</summary>
        public static class NFIs
        {
            public static readonly Parameter Version = new("version");
            public static readonly Parameter UIDs = new("uids");
            public static readonly Parameter Names = new("names");
            public static readonly Parameter Versions = new("versions");
            public static readonly Parameter Categories = new("categories");
            public static readonly Parameter DeletedArray = new("deletedArray");
        }

        public static class Player
        {
            public static readonly Parameter FlagCountryCode = new("flagCountryCode");
            public static readonly Parameter CreationDate = new("creationDate");
            public static readonly Parameter DebugLog = new("debugLog");
            public static readonly Parameter LastLoginDate = new("lastLoginDate");
            public static readonly Parameter Nickname = new("nickname");
            public static readonly Parameter ShortName = new("shortName");
            public static readonly Parameter Number = new("number");
            public static readonly Parameter Helmet = new("helmet");
            public static readonly Parameter GamertagBanner = new("gamertagBanner");
            public static readonly Parameter GamertagBadge = new("gamertagBadge");
            public static readonly Parameter Vehicle = new("vehicle");
            public static readonly Parameter Ranking = new("ranking");
            public static readonly Parameter Wallet = new("wallet");
            public static readonly Parameter Inventory = new("inventory");
            public static readonly Parameter ServerMigrationHappened = new("serverMigrationHappened");
            public static readonly Parameter VipSubscriptionEndDate = new("vipSubscriptionEndDate");
            public static readonly Parameter Stats = new("stats");
            public static readonly Parameter GetPlayerDataEventKey = new("DATA_GetPlayerData");
        }

        /// <summary>What the player has driven so far.</summary>
        public static class Stats
        {
            public static readonly Parameter TracksRecords = new("tracksRecords");
            public static readonly Parameter TrackUID = new("trackUID");
            public static readonly Parameter LapTimeMS = new("lapTimeMS");
            public static readonly Parameter TopSpeedKMH = new("topSpeedKMH");
            public static readonly Parameter DistanceDrivenMeters = new("distanceDrivenMeters");
            public static readonly Parameter TotalDistanceDrivenMeters = new("totalDistanceDrivenMeters");
            public static readonly Parameter UpdateTrackRecordsEventKey = new("DATA_UpdateTrackRecords");
        }

        public static class PlayerStats
        {
            public static readonly Parameter AnalyticsProperties = new("AnalyticsProperties");
            public static readonly Parameter AnalyticsEnabled = new("analyticsEnabled");
            public static readonly Parameter AnalyticsDenied = new("analyticsDenied");
        }

        public static class Ranking
        {
            public static readonly Parameter CupsPoints = new("cupsPoints");
            public static readonly Parameter LeagueTier = new("leagueTier");
            public static readonly Parameter EliteLeagueTier = new("eliteLeagueTier");
            public static readonly Parameter HighestLeagueReached = new("highestLeagueReached");
            public static readonly Parameter HighestEliteLeagueReached = new("highestEliteLeagueReached");
            public static readonly Parameter SafetyRating = new("safetyRating");
        }

        public static class Race
        {
            public static readonly Parameter SingleRaceEndedEventKey = new("SG_RaceEnded");
        }

        public static class Time
        {
            public static readonly Parameter ServerTime = new("serverTime");
            public static readonly Parameter GetServerTimeEventKey = new("UTIL_GetServerTime");
        }

        public static class Vehicle
        {
            public static readonly Parameter ModelDescUID = new("modelDescUID");
        }

        public static class Wallet
        {
            public static readonly Parameter ResourcePoints = new("resourcePoints");
            public static readonly Parameter KivoTickets = new("kivoTickets");
            public static readonly Parameter XP = new("xp");
        }
    }
}
