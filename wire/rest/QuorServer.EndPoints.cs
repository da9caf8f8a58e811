/*
 * Keeps the relative paths of the REST calls in one place, as constants without state or call
 * order. A path alone doesn't identify an operation, because some constants hold the same text.
 * The compiler copies a const into each assembly that uses it, so after a path changes, dependent
 * assemblies must be rebuilt as well.
 */
namespace Zorvik.Network;

/// <summary>The names in the REST protocol for the world map's career and for game-data files.</summary>
public partial class QuorServer : Server
{
    /// <summary>Servlet paths behind a server's root URL.</summary>
    public static class EndPoints
    {
        public const string AuthLoginEndPoint = "/Users";
        /// <summary>
        /// Logout repeats the login path, and PlayerProfileEndPoint holds it too, so something else
        /// in the request has to tell the three apart.
        /// </summary>
        public const string AuthLogoutEndPoint = "/Users";
        public const string ServerInfoEndPoint = "/ServerInfo";
        public const string ServerUrlEndPoint = "/ServerUrl";
        public const string ServerPingEndPoint = "";
        public const string ServerCustomEndPoint = "/InitializeServlet";
        public const string RewardGiverEndPoint = "/RewardGiver";
        public const string EventRankingEndPoint = "/EventRankingServlet";
        public const string LeagueEndPoint = "/League";
        public const string SwitchLeagueRegistrationEndPoint = "/switch/league/registration";
        public const string FileUploadEndPoint = "/UploadFile";
        public const string FileDownloadEndPoint = "/DownloadFile";
        public const string FileDeleteEndPoint = "/DeleteFile";
        public const string GetFilesVersionEndPoint = "/GetFilesVersion";
        public const string SetFilesVersionEndPoint = "/SetFilesVersion";
        public const string PlayerProfileEndPoint = "/Users";
        public const string PlayerVehicleEndPoint = "/VehiclesServlet";
        public const string PlayerPerformanceShopEndPoint = "/PerfShopServlet";
        public const string PurchaseEndPoint = "/PurchaseServlet";
        public const string MoneyEndPoint = "/Money";
        public const string GhostEndPoint = "/RankingServlet";
        /// <summary>
        /// Same path as GhostEndPoint: changing one of the two leaves the other on the old servlet.
        /// </summary>
        public const string RankingEndPoint = "/RankingServlet";
        public const string EventEndPoint = "/EventServlet";
        public const string RewardsEndPoint = "/RewardsServlet";
        public const string AchievementsEndPoint = "/AchievementsServlet";
        public const string ChallengeEndPoint = "/Challenge";
        public const string AdminFunctionEndPoint = "/AdminFunctions";
        public const string CatalogsEndPoint = "/catalogs";
        public const string PoolEndPoint = "/PoolRequest";
        public const string ProfanityEndPoint = "/Profanity";
        public const string ABTestingEndPoint = "/ABTesting";
        public const string SocialEndPoint = "/api/social/";
        /// <summary>
        /// Has no leading slash, unlike the paths above, so it joins cleanly to a path that ends in
        /// one: SocialEndPoint plus this gives "/api/social/dissociate/".
        /// </summary>
        public const string DissociateEndPoint = "dissociate/";
        public const string SeasonalEventEndPoint = "/seasonalEvent";
    }
}
