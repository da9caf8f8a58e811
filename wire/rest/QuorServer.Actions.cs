/*
 * Fixes the strings by which a request names the operation it wants, so that code that builds a
 * request and code that dispatches it can share one spelling. One constant is the key of a form
 * field, and the others are values for that field. There is no state, logic or order of calls
 * here. Since the strings are compile-time constants, they can serve as case labels, and the
 * compiler copies them into the code that uses them. After a value changes, each assembly that
 * refers to it must be rebuilt, or it keeps the old string.
 */
namespace Zorvik.Network;

public partial class QuorServer
{
    /// <summary>The names of actions. A request sends its action in the form field <see cref="Action"/>.</summary>
    public static class Actions
    {
        /// <summary>
        /// The key of the field, not a value for it: a login is sent as the pair Action=Login.
        /// Inside this class the simple name Action means this string, so the delegate type has to
        /// be written as System.Action.
        /// </summary>
        public const string Action = "Action";

        /// <summary>
        /// The prefix Auth exists only in the names of this constant and the next. The value that
        /// is sent is the bare word.
        /// </summary>
        public const string AuthLoginAction = "Login";
        public const string AuthLogoutAction = "Logout";
        /// <summary>
        /// The value says ServerVersion where the name says ServerInfo, so search for the value,
        /// not the name, when matching logged requests to code.
        /// </summary>
        public const string ServerInfoAction = "ServerVersion";
        public const string ServerUrlAction = "ServerUrl";
        public const string ServerTimeAction = "ServerTime";
        /// <summary>
        /// Sent as Debug, which can't be derived from the constant's name.
        /// </summary>
        public const string ServerCustomAction = "Debug";
        public const string FileUploadAction = "FileUpload";
        public const string FileDownloadAction = "FileDownload";
        public const string FileDeleteAction = "FileDelete";
        public const string FileUniqueIDAction = "FileUniqueID";
        public const string FilesVersionAction = "FilesVersion";
        public const string SetFilesVersionAction = "SetFilesVersion";
        public const string GetPublicLinkAction = "GetPublicLink";
        public const string SetPlayerProfileAction = "SetPlayerProfile";
        /// <summary>
        /// The value contains Public, but its counterpart for writing is plain SetPlayerProfile.
        /// Swapping Get and Set in one value therefore doesn't give the other.
        /// </summary>
        public const string GetPlayerProfileAction = "GetPublicPlayerProfile";
        public const string GetPlayerVehiclesAction = "GetPlayerVehicles";
        public const string SetPlayerVehiclesAction = "SetPlayerVehicles";
        public const string UpdatePlayerVehiclesAction = "UpdatePlayerVehicles";
        /// <summary>
        /// Both values for the performance shop shorten the word to Perf, unlike the names.
        /// </summary>
        public const string GetPlayerPerformanceShopAction = "GetPlayerPerfShop";
        public const string SetPlayerPerformanceShopAction = "SetPlayerPerfShop";
        public const string SetPlayerSocialProfileAction = "SetPlayerSocialProfile";
        public const string SetPlayerImageAction = "SetPlayerImage";
        public const string GetPlayerImageAction = "GetPlayerImage";
        public const string SetPlayerProgressionAction = "SetPlayerProgression";
        public const string GetConnectedFriendsAction = "GetConnectedFriends";
        public const string ResetPlayerProfileAction = "ResetPlayerProfile";
        public const string SetPlayerWalletAction = "SetPlayerWallet";
        public const string GetPlayerJobsAction = "GetPlayerJobs";
        public const string SetPlayerJobsAction = "SetPlayerJobs";
        public const string GetPlayerInventoryAction = "GetPlayerInventory";
        public const string SetPlayerInventoryAction = "SetPlayerInventory";
        public const string AddPlayerInventoryAction = "AddPlayerInventory";
        public const string GetNicknamesAction = "GetNicknames";
        public const string SetLoyaltyProgramAction = "SetLoyaltyProgram";
        public const string GetLoyaltyProgramAction = "GetLoyaltyProgram";
        public const string CheckSocialStatusAction = "CheckSocialStatus";
        public const string DissociateSocialAccountAction = "DissociateSocialAccount";
        public const string SetLeagueProfileAction = "SetLeagueProfile";
        public const string SynchronizeExperienceAction = "SynchronizeExperience";
        public const string SynchronizeVIPLevelsAction = "SynchronizeVIPLevels";
        public const string SynchronizePurchasableAction = "SynchronizePurchasable";
        /// <summary>
        /// This value is also the beginning of PurchaseGodFathers, so an action must be compared as
        /// a whole string. A test for a prefix would confuse the two.
        /// </summary>
        public const string PurchaseAction = "Purchase";
        public const string TerminatePurchaseAction = "TerminatePurchase";
        public const string CancelPurchaseAction = "CancelPurchase";
        public const string PurchaseGodFathersAction = "PurchaseGodFathers";
        public const string GetStoreConfigurationAction = "GetStoreConfiguration";
        public const string AddMoneyAction = "AddMoney";
        /// <summary>
        /// The value lacks the word Names, and the action for saving a ghost is sent as SaveRace,
        /// so the values of this pair share no word.
        /// </summary>
        public const string GetGhostsNamesAction = "GetGhosts";
        public const string SaveGhostAction = "SaveRace";
        /// <summary>
        /// Constants without the suffix Action are used in the same way as the others. Here the
        /// name equals the value, whereas the suffix is never part of a value.
        /// </summary>
        public const string GetInstantRewards = "GetInstantRewards";
        public const string ReportFriendsBeaten = "ReportFriendsBeaten";
        public const string GetLeaderBoardAction = "GetLeaderBoard";
        public const string GetFriendsEventBoardAction = "GetFriendsEventBoard";
        public const string GetRankingBoardAction = "GetRankingBoard";
        public const string RegisterToEventAction = "RegisterToEvent";
        public const string GetAvailableEventsAction = "GetAvailableEvents";
        public const string DiscoverZoneAction = "DiscoverZone";
        public const string GetLeagueTopRanked = "GetLeagueTopRanked";
        /// <summary>
        /// Begins with the whole value of GetLeaderBoardAction, so these two also need an exact
        /// comparison.
        /// </summary>
        public const string GetLeaderBoardSeasonHistory = "GetLeaderBoardSeasonHistory";
        public const string SimulateRace = "SimulateRace";
        public const string ActivateLeagueProfile = "ActivateLeagueProfile";
        public const string GetEventPlayerVehicle = "GetEventPlayerVehicle";
        public const string GetAvailablePVEEventsAction = "GetAvailablePVEEvents";
        public const string GetAvailablePVPEventsAction = "GetAvailablePVPEvents";
        public const string GetAvailableLeagueEventsAction = "GetAvailableLeagueEvents";
        public const string GetAvailableDailyEventsAction = "GetAvailableDailyEvents";
        public const string GetRewardsAction = "GetRewards";
        public const string ConsumeRewardAction = "ConsumeReward";
        public const string ApplyTutorialRewards = "ApplyTutorialRewards";
        public const string CreateChallengeAction = "CreateChallenge";
        public const string UpdateChallengeAction = "UpdateChallenge";
        public const string GetChallengesAction = "GetChallenges";
        public const string SynchronizeMapElementAction = "SynchronizeMapElement";
        /// <summary>
        /// The four upload actions carry the prefix Admin only in their values.
        /// </summary>
        public const string UploadVehiclesAction = "AdminUploadVehicles";
        public const string UploadBuildingsAction = "AdminUploadBuildings";
        public const string UploadGameSettingsAction = "AdminUploadGameSettings";
        public const string UploadSeasonalContentAction = "AdminUploadSeasonalContent";
        public const string CompleteDailyEvent = "CompleteDailyEvent";
        public const string StartDailyEvent = "StartDailyEvent";
        public const string RetryDailyEvent = "RetryDailyEvent";
        public const string SynchronizeAchievementsAction = "SynchronizeAchievements";
        public const string UnlockAchievementAction = "UnlockAchievement";
        public const string ReportABTestsAction = "ReportABTests";
        public const string SetSeasonalEventAction = "SetSeasonalEvent";
        /// <summary>
        /// The prefix Timer appears only in the value.
        /// </summary>
        public const string RefillESportTicketsAction = "TimerRefillESportTickets";
        /// <summary>
        /// The value has ESport in the singular, although the constant's name has the plural. The
        /// value for refilling tickets is singular too.
        /// </summary>
        public const string GetESportsProfileAction = "GetESportProfile";
    }
}
