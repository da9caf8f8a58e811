/*
 * Declares the vocabulary of the REST protocol as static readonly fields, most of them built from
 * a wire name and a second string, which is a "0x" short code in all but one case. A few entries
 * are taken from Server.Parameters instead, which this nested class hides inside QuorServer. No
 * entry reads another one here, so the order of declaration doesn't affect initialization; the
 * order only groups related entries. Some wire names occur twice, so a name identifies an entry
 * only together with its context, while the literal second strings are all different.
 */
namespace Zorvik.Network;

public partial class QuorServer
{
    /// <summary>The parameters in requests, responses and cookies. Some share a name, but each has its own short code.</summary>
    public static new class Parameters
    {
        // Request envelope and compression
        public static readonly Server.Parameter Parameter = Server.Parameters.Parameter;
        /// <summary>
        /// The first string is the wire name and the second the short code. The field name is
        /// independent of both: renaming GeneralParamAuthSign leaves "authSign" and "0x10" as they
        /// are, while editing either string changes the protocol, and the other end has to change
        /// with it.
        /// </summary>
        public static readonly Server.Parameter GeneralParamAuthSign = new("authSign", "0x10");
        public static readonly Server.Parameter GeneralParamAuthTimeStamp = new("authTimestamp", "0x11");
        public static readonly Server.Parameter Request = new("request", "0x12");
        /// <summary>
        /// Differs from Request by one letter in the name and one digit in the code ("request" is
        /// 0x12, "requests" is 0x13). The compiler accepts either field wherever a Server.Parameter
        /// is expected, so a mix-up shows only at run time.
        /// </summary>
        public static readonly Server.Parameter Requests = new("requests", "0x13");
        /// <summary>
        /// The capital Q belongs to the wire name. C# compares strings case-sensitively by default,
        /// so "queue" would not equal it. Casing varies across the list and can't be derived from
        /// the field name.
        /// </summary>
        public static readonly Server.Parameter Queue = new("Queue", "0x14");
        /// <summary>
        /// The wire name is fully upper case although the field is written Url, so building the
        /// name from the field, for example with nameof, would give "Url" and not "URL".
        /// </summary>
        public static readonly Server.Parameter Url = new("URL", "0x15");
        public static readonly Server.Parameter Headers = new("headers", "0x16");
        public static readonly Server.Parameter Fields = new("fields", "0x17");
        /// <summary>
        /// Takes the base protocol's entry, so the name and code are maintained there. The
        /// "Server." qualifier matters: inside this class a plain "Parameters.Compressed" would
        /// mean this very field, which is still unset while its own initializer runs.
        /// </summary>
        public static readonly Server.Parameter Compressed = Server.Parameters.Compressed;

        // Server settings
        public static readonly Server.Parameter ServerVersion = new("ServerVersion", "0x30");
        public static readonly Server.Parameter ServerState = new("ServerState", "0x31");
        public static readonly Server.Parameter ClientVersion = new("ClientVersion", "0x32");
        /// <summary>
        /// The entry fixes only a name and a code. It records neither a unit nor a value type, so
        /// sender and receiver must agree on those separately; the same goes for the other
        /// durations in the list.
        /// </summary>
        public static readonly Server.Parameter SessionTimeOut = new("SessionTimeOut", "0x33");
        public static readonly Server.Parameter LeaderBoardTimeOut = new("LeaderBoardTimeOut", "0x34");
        public static readonly Server.Parameter LeaderBoardMinPlayerCount = new("LeaderBoardMinPlayerCount", "0x35");
        public static readonly Server.Parameter LeaderBoardLiveTime = new("LeaderBoardLiveTime", "0x36");
        /// <summary>
        /// Begins in lower case, whereas the server settings above it begin with a capital. Copy
        /// the string as it stands when matching it elsewhere.
        /// </summary>
        public static readonly Server.Parameter ModerationActivated = new("moderationActivated", "0x37");

        // Generic values
        public static readonly Server.Parameter UID = new("UID", "0x40");
        public static readonly Server.Parameter Name = new("name", "0x41");
        /// <summary>
        /// The wire name is "values", without the word List. Value, the next entry, is the singular
        /// "value" with its own code 0x43, so a receiver looking for one form will not find the
        /// other.
        /// </summary>
        public static readonly Server.Parameter ValueList = new("values", "0x42");
        public static readonly Server.Parameter Value = new("value", "0x43");
        public static readonly Server.Parameter Seed = new("seed", "0x44");
        public static readonly Server.Parameter Success = new("success", "0x45");
        public static readonly Server.Parameter Fail = new("fail", "0x46");
        public static readonly Server.Parameter Min = new("min", "0x47");
        public static readonly Server.Parameter Max = new("max", "0x48");
        /// <summary>
        /// PlayerKey also uses the name "key", with code 0x61 instead of 0x49. Where both could
        /// occur in the same set of named values, the name can't separate them and one would stand
        /// for the other; the codes stay distinct.
        /// </summary>
        public static readonly Server.Parameter Key = new("key", "0x49");
        /// <summary>
        /// Here the last digit goes on from 9 to A. Other runs skip the letters and go from 9 to
        /// the next ten, so look at the neighbouring codes before choosing the next one in a block.
        /// </summary>
        public static readonly Server.Parameter Flags = new("flags", "0x4A");

        // Login
        public static readonly Server.Parameter LogAuthLogin = new("authLogin", "0x50");
        public static readonly Server.Parameter LogAuthPassword = new("authPassword", "0x51");
        public static readonly Server.Parameter LogAuthSecret = new("authSecret", "0x52");
        public static readonly Server.Parameter LogAuthToken = new("authToken", "0x53");
        /// <summary>
        /// Neither the prefix of the field nor the rest of it appears on the wire, where the name
        /// is "Player" with a capital P. Searching captured traffic for the field name finds
        /// nothing.
        /// </summary>
        public static readonly Server.Parameter LogQuorPlayer = new("Player", "0x54");
        public static readonly Server.Parameter NotificationToken = new("notificationToken", "0x55");
        public static readonly Server.Parameter Date = new("date", "0x56");

        // Player profile
        public static readonly Server.Parameter PlayerProfiles = new("profiles", "0x60");
        /// <summary>
        /// Second entry called "key"; the general one is Key with code 0x49. The Player prefix on
        /// the fields of this block is mostly absent from the wire names, which is how such
        /// overlaps arise.
        /// </summary>
        public static readonly Server.Parameter PlayerKey = new("key", "0x61");
        /// <summary>
        /// The wire name has a capital N ("firstName") though the field is written Firstname.
        /// PlayerLastname follows the same pattern, but PlayerNickname is sent as "nickname", in
        /// lower case throughout.
        /// </summary>
        public static readonly Server.Parameter PlayerFirstname = new("firstName", "0x62");
        public static readonly Server.Parameter PlayerLastname = new("lastName", "0x63");
        public static readonly Server.Parameter PlayerNickname = new("nickname", "0x64");
        /// <summary>
        /// Sent as "emailAddress", so the longer form is what a message contains, not "email".
        /// </summary>
        public static readonly Server.Parameter PlayerEmail = new("emailAddress", "0x65");
        public static readonly Server.Parameter PlayerValidationDate = new("validationDate", "0x66");
        public static readonly Server.Parameter PlayerDateOfBirth = new("dateOfBirth", "0x67");
        public static readonly Server.Parameter PlayerCountryCode = new("countryCode", "0x68");
        public static readonly Server.Parameter PlayerLanguage = new("language", "0x69");
        /// <summary>
        /// The code jumps from 0x69 to 0x70, as if counting in tens, and no literal in this list
        /// uses 0x6A to 0x6F. The name also differs only by case from the engineer block's Gender,
        /// code 0x294, so a case-insensitive match would merge the two.
        /// </summary>
        public static readonly Server.Parameter PlayerGender = new("gender", "0x70");
        public static readonly Server.Parameter PlayerCreationDate = new("creationDate", "0x71");
        public static readonly Server.Parameter PlayerModificationDate = new("modificationDate", "0x72");
        public static readonly Server.Parameter PlayerLastLoginDate = new("lastLoginDate", "0x73");
        /// <summary>
        /// The name "gold" is used again by Gold with code 0x341, and the two entries below overlap
        /// likewise: "dollar" with 0x340 and "ticket" with 0x342. Code that works by name must know
        /// whether it is reading a player profile or a currency entry.
        /// </summary>
        public static readonly Server.Parameter PlayerGoldCoins = new("gold", "0x74");
        public static readonly Server.Parameter PlayerDollarsCoins = new("dollar", "0x75");
        public static readonly Server.Parameter PlayerTickets = new("ticket", "0x76");
        /// <summary>
        /// Plural on the wire, so unlike gold, dollar and ticket it doesn't collide with its
        /// currency counterpart, Rewind, which is "rewind". PlayerStars ("stars") and Star ("star")
        /// differ in the same way.
        /// </summary>
        public static readonly Server.Parameter PlayerRewinds = new("rewinds", "0x77");
        public static readonly Server.Parameter PlayerExperiencePoints = new("experiencePoints", "0x78");
        public static readonly Server.Parameter Level = new("level", "0x79");
        /// <summary>
        /// The codes continue at 0x82 after 0x79, and no literal here uses 0x80 or 0x81. A gap
        /// doesn't show that a code is free: an entry defined in Server.Parameters or known to the
        /// other end may hold it.
        /// </summary>
        public static readonly Server.Parameter PlayerIsInTutorial = new("isInTutorial", "0x82");
        public static readonly Server.Parameter PlayerTutorialStep = new("tutorialStep", "0x83");
        public static readonly Server.Parameter PlayerTutorialFirstTimes = new("tutorialFirstTimes", "0x84");
        public static readonly Server.Parameter PlayerStars = new("stars", "0x85");
        /// <summary>
        /// Starts with a capital V on the wire. The single Vehicle further down is "vehicle" with
        /// code 0x165, so the two differ in case as well as in number.
        /// </summary>
        public static readonly Server.Parameter Vehicles = new("Vehicles", "0x86");
        public static readonly Server.Parameter PlayerPerformanceShop = new("PerfShop", "0x87");
        public static readonly Server.Parameter PlayerProgression = new("progression", "0x88");
        public static readonly Server.Parameter PlayerOptions = new("options", "0x89");
        public static readonly Server.Parameter PlayerDebugLog = new("debugLog", "0x90");
        /// <summary>
        /// The field says Vehicle but the wire says Car. Both words occur in wire names across this
        /// list, so neither can be replaced by the other throughout.
        /// </summary>
        public static readonly Server.Parameter LastSelectedVehicleId = new("lastSelectedCarId", "0x91");
        public static readonly Server.Parameter Complete = new("complete", "0x92");
        public static readonly Server.Parameter SocialProfile = new("socialProfile", "0x93");
        public static readonly Server.Parameter SocialApi = new("socialApi", "0x94");
        public static readonly Server.Parameter SocialId = new("socialId", "0x94I");
        public static readonly Server.Parameter FacebookUserId = new("fbId", "0x95");
        public static readonly Server.Parameter FacebookAccessToken = new("fbToken", "0x96");
        public static readonly Server.Parameter FacebookFriends = new("fbFriends", "0x97");
        public static readonly Server.Parameter FacebookImage = new("fbImage", "0x98");
        /// <summary>
        /// The prefix is upper case here ("GCId"), as it is for the Google Play entries ("GPId"),
        /// while the Facebook ones use a lower-case "fb". Each service therefore needs its exact
        /// prefix; one casing rule won't cover them.
        /// </summary>
        public static readonly Server.Parameter GameCenterUserId = new("GCId", "0x99");
        /// <summary>
        /// Codes must be compared whole. "0x100" begins with "0x10", the code of
        /// GeneralParamAuthSign, so a prefix test for the latter would also accept this entry.
        /// SocialApi and SocialId clash in the same way, with "0x94" and "0x94I".
        /// </summary>
        public static readonly Server.Parameter GameCenterFriends = new("GCFriends", "0x100");
        public static readonly Server.Parameter GameCenterImage = new("GCImage", "0x101");
        public static readonly Server.Parameter GooglePlayUserId = new("GPId", "0x102");
        public static readonly Server.Parameter GooglePlayFriends = new("GPFriends", "0x103");
        public static readonly Server.Parameter GooglePlayImage = new("GPImage", "0x104");
        /// <summary>
        /// One of several similar names: "userId" here, "user" for User at 0x169 and "UID" for the
        /// generic UID. They are separate entries, so reading one when another was sent finds
        /// nothing.
        /// </summary>
        public static readonly Server.Parameter UserId = new("userId", "0x105");
        public static readonly Server.Parameter FriendId = new("friendId", "0x106");
        public static readonly Server.Parameter PlayerSettings = new("playerSettings", "0x107");
        public static readonly Server.Parameter Friends = new("friends", "0x108");
        public static readonly Server.Parameter TwitterUserId = new("twitterUserId", "0x109");
        public static readonly Server.Parameter GetSocialUserId = new("getSocialUserId", "0x110");
        public static readonly Server.Parameter Connected = new("connected", "0x111");
        /// <summary>
        /// Separate from PlayerCountryCode ("countryCode", 0x68). Writing one doesn't update the
        /// other, so code that changes a country has to decide which of the two it means.
        /// </summary>
        public static readonly Server.Parameter FlagCountryCode = new("flagCountryCode", "0x112");
        public static readonly Server.Parameter SourceProfile = new("sourceProfile", "0x113");
        public static readonly Server.Parameter CurrentRaceIndex = new("currentRaceIndex", "0x114");
        public static readonly Server.Parameter AutoLevel = new("autoLevel", "0x115");
        public static readonly Server.Parameter SupportId = new("supportId", "0x116");
        public static readonly Server.Parameter SubstituteNickname = new("substituteNickname", "0x117");
        public static readonly Server.Parameter GodFathers = new("godFathers", "0x118");
        public static readonly Server.Parameter DailyEventRetriesKeys = new("dailyEventRetriesKeys", "0x119");
        /// <summary>
        /// Keys and values have an entry each, 0x119 and 0x11A, so neither one covers the pair. If
        /// the two are read as matching lists, they must agree in length and order, which nothing
        /// in these declarations enforces.
        /// </summary>
        public static readonly Server.Parameter DailyEventRetriesValues = new("dailyEventRetriesValues", "0x11A");
        public static readonly Server.Parameter FirstDailyConnection = new("firstDailyConnection", "0x11B");
        public static readonly Server.Parameter FirstTimeCounters = new("firstTimeCounters", "0x11C");
        public static readonly Server.Parameter AutoLevelDerby = new("autoLevelDerby", "0x11D");
        public static readonly Server.Parameter TargetingMessagesReceived = new("targetingMessagesReceived", "0x11E");
        /// <summary>
        /// Close to FirstTimeCounters ("firstTimeCounters", 0x11C) and PlayerFirstTimeDateTime
        /// ("firstTimeDateTime", 0x11M). The three wire names share the beginning "firstTime", so
        /// compare them in full.
        /// </summary>
        public static readonly Server.Parameter PlayerFirstTimeDatas = new("firstTimeDatas", "0x11F");
        /// <summary>
        /// From here the last character runs beyond F, up to V at PendingReward. This keeps the
        /// codes inside the 0x11 group, as 0x120 already belongs to Currency, but it also means
        /// they are labels and not hexadecimal numbers.
        /// </summary>
        public static readonly Server.Parameter TutorialVersion = new("tutorialVersion", "0x11G");
        public static readonly Server.Parameter TutorialProfile = new("tutorialProfile", "0x11H");
        public static readonly Server.Parameter LastTipDate = new("lastTipDate", "0x11I");
        public static readonly Server.Parameter LastTipPlayed = new("lastTipPlayed", "0x11J");
        public static readonly Server.Parameter VIPPoints = new("vipPoints", "0x11K");
        public static readonly Server.Parameter VIPLevel = new("vipLevel", "0x11L");
        public static readonly Server.Parameter PlayerFirstTimeDateTime = new("firstTimeDateTime", "0x11M");
        /// <summary>
        /// Not the same as the generic Flags, whose name is "flags" and code 0x4A. The wire name
        /// keeps the word game, which is what separates the two when only names are compared.
        /// </summary>
        public static readonly Server.Parameter PlayerGameFlags = new("gameFlags", "0x11N");
        public static readonly Server.Parameter Image = new("image", "0x11O");
        public static readonly Server.Parameter AnalyticsEnabled = new("analyticsEnabled", "0x11P");
        public static readonly Server.Parameter DisplaySocialPicture = new("displaySocialPicture", "0x11Q");
        public static readonly Server.Parameter NextVehicleUID = new("nextVehicleUID", "0x11R");
        public static readonly Server.Parameter ControllerConfig = new("controllerConfig", "0x11S");
        public static readonly Server.Parameter GameDifficulty = new("gameDifficulty", "0x11T");
        public static readonly Server.Parameter PendingRewardsList = new("pendingRewardsList", "0x11U");
        /// <summary>
        /// Holds the singular name beside PendingRewardsList, whose wire name includes the word
        /// List. Compare ValueList, where that word is left out on the wire.
        /// </summary>
        public static readonly Server.Parameter PendingReward = new("pendingReward", "0x11V");

        // Money and purchases
        public static readonly Server.Parameter Currency = new("currency", "0x120");
        public static readonly Server.Parameter Money = new("money", "0x121");
        /// <summary>
        /// Plural, so "dollars" differs from the "dollar" of both PlayerDollarsCoins and Dollar.
        /// Golds relates to "gold" in the same way. Dropping the final s here would give three
        /// entries one name.
        /// </summary>
        public static readonly Server.Parameter Dollars = new("dollars", "0x123");
        public static readonly Server.Parameter Golds = new("golds", "0x124");
        public static readonly Server.Parameter Bundles = new("bundles", "0x125");
        public static readonly Server.Parameter Purchasables = new("purchasables", "0x126");
        public static readonly Server.Parameter Area = new("area", "0x127");
        /// <summary>
        /// Only "rules" is sent, with nothing about prices in it. RewardRules keeps its full name
        /// "rewardRules", so the two kinds of rules stay apart by name.
        /// </summary>
        public static readonly Server.Parameter PriceRules = new("rules", "0x128");
        public static readonly Server.Parameter Prices = new("prices", "0x129");
        /// <summary>
        /// Follows 0x129 with 0x130, counting in tens, yet the same block later uses 0x13A to
        /// 0x13K. In plain text order 0x13A sorts after 0x139 and before 0x140, so the added codes
        /// still fall inside the block.
        /// </summary>
        public static readonly Server.Parameter Price = new("price", "0x130");
        public static readonly Server.Parameter Items = new("items", "0x131");
        public static readonly Server.Parameter Item = new("item", "0x132");
        public static readonly Server.Parameter InstantPurchase = new("instantPurchase", "0x133");
        public static readonly Server.Parameter Wallets = new("wallets", "0x134");
        public static readonly Server.Parameter SpeedUpRatio = new("speedUpRatio", "0x135");
        public static readonly Server.Parameter Purchased = new("purchased", "0x136");
        public static readonly Server.Parameter Bundle = new("bundle", "0x137");
        public static readonly Server.Parameter Context = new("context", "0x138");
        public static readonly Server.Parameter Contexts = new("contexts", "0x139");
        public static readonly Server.Parameter PurchasedContexts = new("purchasedContexts", "0x13A");
        /// <summary>
        /// No literal here uses 0x13B, which comes just before this code, or 0x13E, which comes
        /// before Done. Check the other end of the protocol before giving either to a new entry.
        /// </summary>
        public static readonly Server.Parameter Store = new("store", "0x13C");
        public static readonly Server.Parameter Stores = new("stores", "0x13D");
        public static readonly Server.Parameter Done = new("done", "0x13F");
        public static readonly Server.Parameter Currencies = new("currencies", "0x13G");
        public static readonly Server.Parameter CustomType = new("customType", "0x13H");
        public static readonly Server.Parameter Segregation = new("segregation", "0x13I");
        public static readonly Server.Parameter AdditionalItem = new("additionalItem", "0x13J");
        public static readonly Server.Parameter CustomData = new("customData", "0x13K");

        // Files
        public static readonly Server.Parameter FilesVersionID = new("files_version_id", "0x140");
        /// <summary>
        /// The wire name says "file_version_map" with a singular file, whereas the field and the
        /// preceding "files_version_id" use the plural. The words are also joined by underscores,
        /// as in several other file entries, and not by capitals.
        /// </summary>
        public static readonly Server.Parameter FilesVersionMap = new("file_version_map", "0x141");
        /// <summary>
        /// Shared with the base protocol, so code that knows only Server.Parameters and code that
        /// uses this class agree on the entry. Replacing it with a new literal would let the two
        /// drift apart. FileUniqueID, FileVersion and FileCategory follow the same rule.
        /// </summary>
        public static readonly Server.Parameter FileName = Server.Parameters.FileName;
        public static readonly Server.Parameter FileUniqueID = Server.Parameters.FileUniqueID;
        /// <summary>
        /// The literals in this block go from 0x141 to 0x144 and then to 0x147. The entries in
        /// between come from Server.Parameters, so look up their codes there before using one of
        /// the skipped values.
        /// </summary>
        public static readonly Server.Parameter FileUniqueIDCount = new("file_unique_id_count", "0x144");
        public static readonly Server.Parameter FileVersion = Server.Parameters.FileVersion;
        public static readonly Server.Parameter FileCategory = Server.Parameters.FileCategory;
        public static readonly Server.Parameter File = new("file", "0x147");
        public static readonly Server.Parameter Files = new("files", "0x148");
        public static readonly Server.Parameter UpdateVersionNumber = new("update_version_number", "0x149");
        /// <summary>
        /// Unlike its neighbours, this entry's name is an answer and not the name of a field: the
        /// word "yes", with UpdateVersionNumberNo as "no". Such text can't go through bool.Parse,
        /// which accepts only forms of true and false and throws on "yes".
        /// </summary>
        public static readonly Server.Parameter UpdateVersionNumberYes = new("yes", "0x150");
        public static readonly Server.Parameter UpdateVersionNumberNo = new("no", "0x151");
        /// <summary>
        /// The names return to capitals inside the word here, after the underscores used above. The
        /// style changes within the block, so a converter that applies one naming rule to all file
        /// entries would get some of them wrong.
        /// </summary>
        public static readonly Server.Parameter MaxUniqueId = new("maxUniqueId", "0x152");
        public static readonly Server.Parameter Delete = new("delete", "0x153");
        public static readonly Server.Parameter Verb = new("verb", "0x154");
        public static readonly Server.Parameter PublicLink = new("publicLink", "0x155");

        // Ghosts
        public static readonly Server.Parameter GhostsMode = new("mode", "0x160");
        /// <summary>
        /// RankCount has the same wire name "count" with code 0x180. A message that carried both by
        /// name could keep only one in a dictionary; by code they are 0x161 and 0x180.
        /// </summary>
        public static readonly Server.Parameter Count = new("count", "0x161");
        /// <summary>
        /// The word Ghosts is missing on the wire: this is "params", GhostsMode is "mode" and
        /// GhostInfo is "info". Names this general are clear only within a ghost message, so avoid
        /// reusing them beside other data.
        /// </summary>
        public static readonly Server.Parameter GhostsParams = new("params", "0x162");
        public static readonly Server.Parameter GhostInfo = new("info", "0x163");
        public static readonly Server.Parameter Names = new("names", "0x164");
        public static readonly Server.Parameter Vehicle = new("vehicle", "0x165");
        public static readonly Server.Parameter Time = new("time", "0x166");
        public static readonly Server.Parameter HasGhost = new("hasGhost", "0x167");
        /// <summary>
        /// Sent as "fileID", with ID in capitals. It is an entry of its own, not an alias of
        /// FileUniqueID, so code that handles one doesn't pick up the other.
        /// </summary>
        public static readonly Server.Parameter GhostFileID = new("fileID", "0x168");
        public static readonly Server.Parameter User = new("user", "0x169");
        public static readonly Server.Parameter Platform = new("platform", "0x170");
        public static readonly Server.Parameter MinScore = new("minScore", "0x171");
        public static readonly Server.Parameter MaxScore = new("maxScore", "0x172");
        public static readonly Server.Parameter AutoGenerated = new("autoGenerated", "0x173");
        public static readonly Server.Parameter VehicleIP = new("vehicleIP", "0x174");
        public static readonly Server.Parameter AnyInstance = new("anyInstance", "0x175");
        public static readonly Server.Parameter Ghost = new("ghost", "0x176");
        public static readonly Server.Parameter VehicleProfile = new("vehicleProfile", "0x177");
        public static readonly Server.Parameter CanBePickedInFlashEvent = new("canBePickedInFlashEvent", "0x178");
        /// <summary>
        /// The code goes from 0x178 to 0x17A, and no literal here uses 0x179. The entry after it
        /// continues with 0x17B, so the next letter follows on in this block.
        /// </summary>
        public static readonly Server.Parameter MustCheckDlcManager = new("mustCheckDlcManager", "0x17A");
        public static readonly Server.Parameter AvailableInLocalMulti = new("availableInLocalMulti", "0x17B");

        // Ranking, boards and daily events
        public static readonly Server.Parameter RankCount = new("count", "0x180");
        /// <summary>
        /// Rank and Ranks are separate entries, 0x181 and 0x182. They differ by one letter, so
        /// check whether the code around a use handles a single rank or a set.
        /// </summary>
        public static readonly Server.Parameter Rank = new("rank", "0x181");
        public static readonly Server.Parameter Ranks = new("ranks", "0x182");
        /// <summary>
        /// Three board names exist side by side: "rankingBoard" here, "leaderBoard" at 0x184 and
        /// "eventBoard" at 0x522. They aren't synonyms as far as lookup goes, since each has its
        /// own name and code.
        /// </summary>
        public static readonly Server.Parameter RankingBoard = new("rankingBoard", "0x183");
        public static readonly Server.Parameter LeaderBoard = new("leaderBoard", "0x184");
        public static readonly Server.Parameter LeaderBoards = new("leaderBoards", "0x185");
        /// <summary>
        /// The wire name is just "creation", without Board. PlayerCreationDate uses "creationDate",
        /// so the two can be told apart even by name.
        /// </summary>
        public static readonly Server.Parameter BoardCreation = new("creation", "0x186");
        public static readonly Server.Parameter CacheID = new("cacheID", "0x187");
        public static readonly Server.Parameter ExpirationDate = new("expiration", "0x188");
        /// <summary>
        /// Start in the league block is also called "start", with code 0x520 where this one has
        /// 0x189. EndDate and End share "end" in the same way, with 0x190 and 0x521. The word Date
        /// in the field isn't sent, so the wire name gives no hint of the value's format.
        /// </summary>
        public static readonly Server.Parameter StartDate = new("start", "0x189");
        public static readonly Server.Parameter EndDate = new("end", "0x190");
        public static readonly Server.Parameter Registered = new("registered", "0x191");
        public static readonly Server.Parameter DailyEvents = new("dailyEvents", "0x192");
        public static readonly Server.Parameter IsPlayerInLeaderBoard = new("isPlayerInLeaderBoard", "0x193");
        public static readonly Server.Parameter Rarity = new("rarity", "0x194");
        public static readonly Server.Parameter DailyEventsConfiguration = new("dailyEventsConfiguration", "0x195");
        public static readonly Server.Parameter DailyEventsPvPConfiguration = new("dailyEventsPvPConfiguration", "0x196");
        public static readonly Server.Parameter DailyEvent = new("dailyEvent", "0x197");
        /// <summary>
        /// Singular DailyEvent, while the two configuration entries above use DailyEvents. The wire
        /// names keep that difference, so a name put together from a common "dailyEvents" prefix
        /// would miss this entry.
        /// </summary>
        public static readonly Server.Parameter DailyEventRarityConfiguration = new("dailyEventRarityConfiguration", "0x198");
        public static readonly Server.Parameter EndDailyEventCoolDown = new("endDailyEventCoolDown", "0x199");
        /// <summary>
        /// Returns to 0x18A after 0x199, so declaration order and code order differ from here on.
        /// Sorted as text, this code comes right after 0x189 and before 0x190, in the middle of the
        /// entries above.
        /// </summary>
        public static readonly Server.Parameter StarsBeforeDailyEvents = new("starsBeforeDailyEvents", "0x18A");
        public static readonly Server.Parameter DailyEventsDuration = new("dailyEventsDuration", "0x18B");
        public static readonly Server.Parameter DailyEventsRepopInterval = new("dailyEventsRepopInterval", "0x18C");
        /// <summary>
        /// Spelled "Cooldown" with a small d, whereas EndDailyEventCoolDown and the later CoolDown
        /// have a capital D. The three strings don't follow one pattern, so copy them and don't
        /// retype them from memory.
        /// </summary>
        public static readonly Server.Parameter DailyEventsCooldownDuration = new("dailyEventsCooldownDuration", "0x18D");

        // Events, tracks and map
        public static readonly Server.Parameter Type = new("type", "0x200");
        public static readonly Server.Parameter LevelName = new("levelName", "0x201");
        public static readonly Server.Parameter Events = new("events", "0x202");
        public static readonly Server.Parameter Event = new("event", "0x203");
        public static readonly Server.Parameter Instance = new("instance", "0x204");
        public static readonly Server.Parameter AvailableEvents = new("availableEvents", "0x205");
        /// <summary>
        /// Shares its stem with Level ("level", 0x79), but stands among the events and tracks while
        /// Level is in the player profile. Don't take it for that entry's plural without looking at
        /// how it is used.
        /// </summary>
        public static readonly Server.Parameter Levels = new("levels", "0x206");
        public static readonly Server.Parameter Tracks = new("tracks", "0x207");
        public static readonly Server.Parameter Track = new("track", "0x208");
        public static readonly Server.Parameter Races = new("races", "0x209");
        public static readonly Server.Parameter Race = new("race", "0x210");
        /// <summary>
        /// Uses Car where nearby entries such as BaseVehicleList say Vehicle. The related
        /// CarSubClasses comes much later in the block, at 0x23G, so a search by code range around
        /// 0x211 won't show it.
        /// </summary>
        public static readonly Server.Parameter CarClasses = new("carClasses", "0x211");
        public static readonly Server.Parameter CarManufacturers = new("carManufacturers", "0x212");
        public static readonly Server.Parameter CarModels = new("carModels", "0x213");
        public static readonly Server.Parameter Visible = new("visible", "0x214");
        public static readonly Server.Parameter BubblePlayerCount = new("bubblePlayerCount", "0x215");
        public static readonly Server.Parameter HasLimitDate = new("hasLimitDate", "0x216");
        public static readonly Server.Parameter LendCar = new("lendCar", "0x217");
        public static readonly Server.Parameter IsChampionship = new("isChampionship", "0x218");
        public static readonly Server.Parameter FreeTickets = new("freeTickets", "0x219");
        public static readonly Server.Parameter TicketPrice = new("ticketPrice", "0x220");
        public static readonly Server.Parameter TicketsNeeded = new("ticketsNeeded", "0x221");
        public static readonly Server.Parameter CoolDown = new("coolDown", "0x222");
        /// <summary>
        /// The plural Leagues is in the league block with code 0x515, far from this one at 0x223. A
        /// change that concerns league data therefore has entries to check in both places.
        /// </summary>
        public static readonly Server.Parameter League = new("league", "0x223");
        public static readonly Server.Parameter Available = new("available", "0x224");
        public static readonly Server.Parameter UsedInLeague = new("usedInLeague", "0x225");
        public static readonly Server.Parameter StarCountToUnlock = new("starCountToUnlock", "0x226");
        public static readonly Server.Parameter ZoneId = new("zoneId", "0x227");
        public static readonly Server.Parameter Zones = new("zones", "0x228");
        public static readonly Server.Parameter Zone = new("zone", "0x229");
        /// <summary>
        /// Its plural, Sources, is declared in the inventory block with code 0x531. TimeZone below
        /// is split likewise: the singular is 0x236 here and TimeZones is 0x519.
        /// </summary>
        public static readonly Server.Parameter Source = new("source", "0x230");
        public static readonly Server.Parameter PlayableInDerby = new("playableInDerby", "0x231");
        public static readonly Server.Parameter BaseVehicleList = new("baseVehicleList", "0x232");
        public static readonly Server.Parameter ChangeVehicleList = new("changeVehicleList", "0x233");
        public static readonly Server.Parameter Discovered = new("discovered", "0x234");
        public static readonly Server.Parameter GameMode = new("gameMode", "0x235");
        public static readonly Server.Parameter TimeZone = new("timeZone", "0x236");
        public static readonly Server.Parameter DistrictsPvP = new("districtsPvP", "0x237");
        public static readonly Server.Parameter DistrictPvP = new("districtPvP", "0x238");
        /// <summary>
        /// All lower case on the wire ("pvp"), as is PvE ("pve"), yet DistrictPvP and DistrictsPvP
        /// keep the mixed case inside their names. Lower-casing or restoring the letters by rule
        /// would break one group or the other.
        /// </summary>
        public static readonly Server.Parameter PvP = new("pvp", "0x239");
        public static readonly Server.Parameter PvE = new("pve", "0x23A");
        public static readonly Server.Parameter PlayableInCheckpoint = new("playableInCheckpoint", "0x23B");
        public static readonly Server.Parameter EventCount = new("eventCount", "0x23C");
        public static readonly Server.Parameter DayBefore = new("dayBefore", "0x23D");
        public static readonly Server.Parameter DayActivated = new("dayActivated", "0x23E");
        public static readonly Server.Parameter DayAfter = new("dayAfter", "0x23F");
        public static readonly Server.Parameter CarSubClasses = new("carSubClasses", "0x23G");
        public static readonly Server.Parameter Preview = new("preview", "0x23H");

        // Rewards
        public static readonly Server.Parameter DailyRewards = new("dailyRewards", "0x240");
        public static readonly Server.Parameter FinalRewards = new("finalRewards", "0x241");
        public static readonly Server.Parameter InstantRewards = new("instantRewards", "0x242");
        public static readonly Server.Parameter RewardRules = new("rewardRules", "0x243");
        public static readonly Server.Parameter Rewards = new("rewards", "0x244");
        public static readonly Server.Parameter Reward = new("reward", "0x245");
        /// <summary>
        /// The prefix Reward is dropped on the wire, which leaves "deliveryType". Most other reward
        /// entries keep the word in their name, so this one is easy to miss in a search for
        /// "reward".
        /// </summary>
        public static readonly Server.Parameter RewardDeliveryType = new("deliveryType", "0x246");
        public static readonly Server.Parameter DefaultRewards = new("defaultRewards", "0x247");
        /// <summary>
        /// Nothing here says whether the chance is a fraction, a percentage or a weight, so find
        /// out from the code that reads it before changing values.
        /// </summary>
        public static readonly Server.Parameter PickingChance = new("pickingChance", "0x248");
        public static readonly Server.Parameter PickingCountMin = new("pickingCountMin", "0x249");
        /// <summary>
        /// Forms a pair with PickingCountMin. The entries only name the two bounds; that the
        /// minimum doesn't exceed the maximum, and whether the maximum is included, is for the code
        /// using them to settle.
        /// </summary>
        public static readonly Server.Parameter PickingCountMax = new("pickingCountMax", "0x24A");
        /// <summary>
        /// This and the next two entries begin with a capital on the wire, unlike the rest of the
        /// reward block, so "upgraded" in lower case is a different string.
        /// </summary>
        public static readonly Server.Parameter Upgraded = new("Upgraded", "0x24B");
        public static readonly Server.Parameter Winners = new("Winners", "0x24C");
        public static readonly Server.Parameter IsRewardLocal = new("IsRewardLocal", "0x24D");

        // Challenges
        public static readonly Server.Parameter Challenges = new("challenges", "0x250");
        public static readonly Server.Parameter Challenge = new("challenge", "0x251");
        public static readonly Server.Parameter State = new("state", "0x252");
        public static readonly Server.Parameter Sender = new("sender", "0x253");
        public static readonly Server.Parameter SenderNickname = new("senderNickname", "0x254");
        public static readonly Server.Parameter Receiver = new("receiver", "0x255");
        public static readonly Server.Parameter ReceiverNickname = new("receiverNickname", "0x256");
        public static readonly Server.Parameter ReceiverSocialApi = new("receiverSocialApi", "0x257");
        public static readonly Server.Parameter RoundCount = new("roundCount", "0x258");
        /// <summary>
        /// RoundCount and RoundLeft are two separate values. The declarations don't tie them
        /// together, so code that changes one has to keep the other consistent with it.
        /// </summary>
        public static readonly Server.Parameter RoundLeft = new("roundLeft", "0x259");
        public static readonly Server.Parameter Amount = new("amount", "0x260");
        public static readonly Server.Parameter OpponentNickname = new("opponentNickname", "0x261");
        /// <summary>
        /// Only "difference" is sent; the word Times stays in the field name. Neither a sign
        /// convention nor a unit is recorded here, so don't infer from the name which time is
        /// subtracted from which.
        /// </summary>
        public static readonly Server.Parameter TimesDifference = new("difference", "0x262");
        public static readonly Server.Parameter BestSenderTime = new("bestSenderTime", "0x263");
        public static readonly Server.Parameter HasWin = new("hasWin", "0x264");

        // Levels and purchase rules
        public static readonly Server.Parameter Experience = new("experience", "0x270");
        public static readonly Server.Parameter LevelsXpNeeded = new("levelsXpNeeded", "0x271");
        public static readonly Server.Parameter EngineerSteps = new("engineerSteps", "0x272");
        public static readonly Server.Parameter GrantedXP = new("grantedXP", "0x273");
        public static readonly Server.Parameter NeededLevel = new("neededLevel", "0x274");
        public static readonly Server.Parameter BuildDelay = new("buildDelay", "0x275");
        public static readonly Server.Parameter Consumable = new("consumable", "0x276");
        public static readonly Server.Parameter Modifier = new("modifier", "0x277");
        public static readonly Server.Parameter Modifiers = new("modifiers", "0x278");
        public static readonly Server.Parameter ConversionRates = new("conversionRates", "0x279");
        /// <summary>
        /// VIP is upper case inside this name ("neededVIPLevel") but lower case where it starts
        /// one, as in "vipLevelRequirements" just below. Lower-casing only the first letter of the
        /// field VIPLevels would give "vIPLevels" and not the "vipLevels" that is declared.
        /// </summary>
        public static readonly Server.Parameter NeededVIPLevel = new("neededVIPLevel", "0x27A");
        public static readonly Server.Parameter VIPLevelRequirements = new("vipLevelRequirements", "0x27B");
        public static readonly Server.Parameter VIPLevelRequiredPoints = new("vipLevelRequiredPoints", "0x27C");
        public static readonly Server.Parameter VIPLevels = new("vipLevels", "0x27D");

        // Buildings and engineers
        public static readonly Server.Parameter NextBuildingUID = new("nextBuildingUID", "0x280");
        public static readonly Server.Parameter NextEngineerUID = new("nextEngineerUID", "0x281");
        public static readonly Server.Parameter BuildingProfile = new("buildingProfile", "0x282");
        public static readonly Server.Parameter JobProfile = new("jobProfile", "0x283");
        /// <summary>
        /// Sent as "engineerProfile", without Resident. SocialEngineerProfile and
        /// FormerEngineerProfile keep their qualifiers on the wire, so the unqualified name stands
        /// for this one kind only.
        /// </summary>
        public static readonly Server.Parameter ResidentEngineerProfile = new("engineerProfile", "0x284");
        public static readonly Server.Parameter GridProfile = new("gridProfile", "0x285");
        public static readonly Server.Parameter Blueprint = new("blueprint", "0x286");
        /// <summary>
        /// The code skips from 0x286 to 0x288; no literal here uses 0x287. Treat the gap as unknown
        /// and not as available.
        /// </summary>
        public static readonly Server.Parameter DockedUID = new("dockedUID", "0x288");
        public static readonly Server.Parameter MainCellX = new("mainCellX", "0x289");
        /// <summary>
        /// Cells are named by X and Z, and this block has no Y entry for them. SizeX and SizeZ use
        /// the same two axes, so keep the letters in step when pairing a position with a size.
        /// </summary>
        public static readonly Server.Parameter MainCellZ = new("mainCellZ", "0x290");
        public static readonly Server.Parameter Orientation = new("orientation", "0x291");
        public static readonly Server.Parameter Phase = new("phase", "0x292");
        public static readonly Server.Parameter HiringCenterUID = new("HiringCenterUID", "0x293");
        /// <summary>
        /// Capital G on the wire, against "gender" for PlayerGender at 0x70. The run of entries
        /// from HiringCenterUID to LockerUID begins with capitals, so the casing is common to the
        /// run and not peculiar to this name.
        /// </summary>
        public static readonly Server.Parameter Gender = new("Gender", "0x294");
        public static readonly Server.Parameter Head = new("Head", "0x295");
        public static readonly Server.Parameter MechanicRating = new("MechanicRating", "0x296");
        public static readonly Server.Parameter BuildingRating = new("BuildingRating", "0x297");
        public static readonly Server.Parameter ScientificRating = new("ScientificRating", "0x298");
        public static readonly Server.Parameter LockerUID = new("LockerUID", "0x299");
        /// <summary>
        /// The block carries on past 0x299 into the 0x30 range with 0x301, and no literal here uses
        /// 0x300. The first digits of a code therefore don't tell which block it belongs to.
        /// </summary>
        public static readonly Server.Parameter HookedOnHotspot = new("hookedOnHotspot", "0x301");
        public static readonly Server.Parameter HotspotID = new("hotspotID", "0x302");
        public static readonly Server.Parameter FloorUID = new("floorUID", "0x303");
        public static readonly Server.Parameter Cells = new("cells", "0x304");
        public static readonly Server.Parameter SizeX = new("sizeX", "0x305");
        public static readonly Server.Parameter SizeZ = new("sizeZ", "0x306");
        public static readonly Server.Parameter SocialEngineerProfile = new("socialEngineerProfile", "0x307");
        public static readonly Server.Parameter ThemeUID = new("themeUID", "0x308");
        public static readonly Server.Parameter FormerEngineerProfile = new("formerEngineerProfile", "0x309");
        /// <summary>
        /// Field and wire name have nothing in common: the message carries "gridMigrationDatas". To
        /// find where this value is used, search for both the field and the string.
        /// </summary>
        public static readonly Server.Parameter ExpansionTypeDatas = new("gridMigrationDatas", "0x310");
        public static readonly Server.Parameter UnlockedRanks = new("unlockedRanks", "0x311");
        public static readonly Server.Parameter Buildings = new("buildings", "0x312");
        public static readonly Server.Parameter Engineers = new("engineers", "0x313");

        // Vehicles, parts and currencies
        public static readonly Server.Parameter VehicleID = new("vehicleID", "0x320");
        public static readonly Server.Parameter Category = new("category", "0x321");
        public static readonly Server.Parameter TypeUID = new("typeUID", "0x322");
        public static readonly Server.Parameter CurrentPartUID = new("currentPartUID", "0x323");
        public static readonly Server.Parameter BestBoughtPartUID = new("bestBoughtPartUID", "0x324");
        public static readonly Server.Parameter DescUID = new("descUID", "0x325");
        public static readonly Server.Parameter TypedPartProfiles = new("typedPartProfiles", "0x326");
        public static readonly Server.Parameter ModuleProfiles = new("moduleProfiles", "0x327");
        /// <summary>
        /// Wear and InitialWearPercent in the jobs block are different entries, 0x329 and 0x385.
        /// Only the second states a percentage in its name, so don't assume that both use the same
        /// scale.
        /// </summary>
        public static readonly Server.Parameter Wear = new("wear", "0x329");
        /// <summary>
        /// Four paint entries cover body and wheels, each with a primary and a secondary. The part
        /// comes before the rank in the name, so the wheel counterpart is "paintWheelPrimaryUID",
        /// with the word order unchanged.
        /// </summary>
        public static readonly Server.Parameter PaintBodyPrimaryUID = new("paintBodyPrimaryUID", "0x330");
        public static readonly Server.Parameter PaintBodySecondaryUID = new("paintBodySecondaryUID", "0x331");
        public static readonly Server.Parameter PaintWheelPrimaryUID = new("paintWheelPrimaryUID", "0x332");
        public static readonly Server.Parameter PaintWheelSecondaryUID = new("paintWheelSecondaryUID", "0x333");
        public static readonly Server.Parameter LastUsedDate = new("lastUsedDate", "0x334");
        public static readonly Server.Parameter ModelDescUID = new("modelDescUID", "0x335");
        public static readonly Server.Parameter DecalBodyCompleteUID = new("decalBodyCompleteUID", "0x336");
        /// <summary>
        /// The second string is a marker text and not a 0x code, the one such case among the
        /// literals here. Code that sorts, parses or filters by the "0x" beginning won't treat this
        /// entry like the others, whereas its name follows the usual form. The numbered codes carry
        /// straight on from 0x336 to 0x337 around it.
        /// </summary>
        public static readonly Server.Parameter DecalSteeringWheelUID = new(
            "decalSteeringWheelUID",
            "implementedAfterKivo=NoSecondParameter"
        );
        public static readonly Server.Parameter StickerDescription = new("stickerDescription", "0x337");
        public static readonly Server.Parameter PartTypes = new("partTypes", "0x338");
        public static readonly Server.Parameter Cosmetic = new("cosmetic", "0x339");
        /// <summary>
        /// Singular, like the currency entries that follow, and with the same wire name as
        /// PlayerDollarsCoins. Use this field and not the profile one when the code is written out,
        /// as 0x340 and 0x75 are not interchangeable.
        /// </summary>
        public static readonly Server.Parameter Dollar = new("dollar", "0x340");
        public static readonly Server.Parameter Gold = new("gold", "0x341");
        public static readonly Server.Parameter Ticket = new("ticket", "0x342");
        public static readonly Server.Parameter Rewind = new("rewind", "0x343");
        public static readonly Server.Parameter Star = new("star", "0x344");
        /// <summary>
        /// The codes leave off at 0x345 and the jobs block starts at 0x380. Blocks are spaced
        /// unevenly, so the distance between two codes carries no meaning.
        /// </summary>
        public static readonly Server.Parameter LotteryTicket = new("lotteryTicket", "0x345");

        // Jobs
        public static readonly Server.Parameter JobType = new("jobType", "0x380");
        /// <summary>
        /// Sent as "startTime", so it doesn't collide with the "start" used by StartDate and Start.
        /// JobParticipantStartingTime is a separate entry for a participant, with code 0x393.
        /// </summary>
        public static readonly Server.Parameter StartTime = new("startTime", "0x381");
        public static readonly Server.Parameter FullDuration = new("fullDuration", "0x382");
        public static readonly Server.Parameter TargetBuildingUID = new("targetBuildingUID", "0x383");
        public static readonly Server.Parameter RepairedVehicleUID = new("repairedVehicleUID", "0x384");
        public static readonly Server.Parameter InitialWearPercent = new("initialWearPercent", "0x385");
        public static readonly Server.Parameter PimpedVehicleUID = new("pimpedVehicleUID", "0x386");
        public static readonly Server.Parameter PimpedInstallableUID = new("pimpedInstallableUID", "0x387");
        public static readonly Server.Parameter PreviousInstallableUID = new("previousInstallableUID", "0x388");
        public static readonly Server.Parameter PaintDescriptionsUID = new("paintDescriptionsUID", "0x389");
        public static readonly Server.Parameter ConstructedRankIndex = new("constructedRankIndex", "0x390");
        public static readonly Server.Parameter JobParticipantProfiles = new("jobParticipantProfiles", "0x391");
        public static readonly Server.Parameter JobParticipantUID = new("jobParticipantUID", "0x392");
        public static readonly Server.Parameter JobParticipantStartingTime = new("jobParticipantStartingTime", "0x393");
        /// <summary>
        /// The field says WorkSpeed while the message says "jobStartingRatio". Go by the string
        /// when reading stored or logged data, and don't rename it to match the field, or existing
        /// data would no longer be found under that name.
        /// </summary>
        public static readonly Server.Parameter WorkSpeed = new("jobStartingRatio", "0x394");
        public static readonly Server.Parameter JobParticipationDuration = new("jobParticipationDuration", "0x395");
        public static readonly Server.Parameter JobParticipantType = new("jobParticipantType", "0x396");
        public static readonly Server.Parameter JobParticipantBulk = new("jobParticipantBulk", "0x397");
        /// <summary>
        /// Differs from PreviousInstallableUID (0x388) only by the word Best. Restoring a state
        /// from the wrong one would compile without complaint, as both fields have the same type.
        /// </summary>
        public static readonly Server.Parameter PreviousBestInstallableUID = new("previousBestInstallableUID", "0x398");
        public static readonly Server.Parameter RecreativeActivityUID = new("recreativeActivityUID", "0x399");
        /// <summary>
        /// The block moves from 0x399 on to 0x400 instead of adding a letter, as others do at this
        /// point, so both ways of continuing are present in the list.
        /// </summary>
        public static readonly Server.Parameter JobFinishAction = new("jobFinishAction", "0x400");

        // Achievements
        public static readonly Server.Parameter Achievement = new("achievement", "0x450");
        public static readonly Server.Parameter Achievements = new("achievements", "0x451");

        // Formulas and conversions
        public static readonly Server.Parameter Exponent = new("exponent", "0x460");
        public static readonly Server.Parameter P2 = new("p2", "0x461");
        public static readonly Server.Parameter P3 = new("p3", "0x462");
        public static readonly Server.Parameter InputMin = new("inputMin", "0x463");
        /// <summary>
        /// InputMin and InputMax form one range, OutputMin and OutputMax another. Nothing here
        /// checks their order or rules out an empty range, so a formula that divides by the width
        /// of the input range must handle equal bounds itself.
        /// </summary>
        public static readonly Server.Parameter InputMax = new("inputMax", "0x464");
        public static readonly Server.Parameter OutputMin = new("outputMin", "0x465");
        public static readonly Server.Parameter OutputMax = new("outputMax", "0x466");
        public static readonly Server.Parameter Modulo = new("modulo", "0x467");
        public static readonly Server.Parameter Threshold = new("threshold", "0x468");
        public static readonly Server.Parameter Input = new("input", "0x469");
        /// <summary>
        /// Codes after 0x469 add letters and go on to 0x46H, because the loyalty program already
        /// starts at 0x470. A further formula entry has to continue with letters too if it is to
        /// stay within this group.
        /// </summary>
        public static readonly Server.Parameter Coefficient = new("coefficient", "0x46A");
        public static readonly Server.Parameter P1 = new("p1", "0x46B");
        public static readonly Server.Parameter P4 = new("p4", "0x46C");
        public static readonly Server.Parameter PivotUnitCost = new("pivotUnitCost", "0x46D");
        public static readonly Server.Parameter PivotUnitNeeded = new("pivotUnitNeeded", "0x46E");
        public static readonly Server.Parameter BaseUnitCost = new("baseUnitCost", "0x46F");
        public static readonly Server.Parameter Inputs = new("inputs", "0x46G");
        public static readonly Server.Parameter AuthorizeConversion = new("authorizeConversion", "0x46H");

        // Loyalty program
        public static readonly Server.Parameter StarsWonToday = new("starsWonToday", "0x470");
        /// <summary>
        /// Separate from FirstDailyConnection in the player profile, which is
        /// "firstDailyConnection" with code 0x11B. The names suggest similar questions, so check
        /// which of the two a given message really carries.
        /// </summary>
        public static readonly Server.Parameter IsFirstConnection = new("isFirstConnection", "0x471");
        public static readonly Server.Parameter LoyaltyProgram = new("loyaltyProgram", "0x472");
        public static readonly Server.Parameter LastConnection = new("lastConnection", "0x473");
        public static readonly Server.Parameter LastConnectionSequenceIndex = new("lastConnectionSequenceIndex", "0x474");
        public static readonly Server.Parameter LoyaltyProgramSequence = new("loyaltyProgramSequence", "0x475");
        public static readonly Server.Parameter CurrentSequence = new("currentSequence", "0x476");
        /// <summary>
        /// The double m is in the wire name as well as in the field. Respelling the string on one
        /// side only would make the value go missing on the other; respelling the field alone has
        /// no such effect.
        /// </summary>
        public static readonly Server.Parameter HasBeenConsummed = new("hasBeenConsummed", "0x477");

        // A/B tests
        public static readonly Server.Parameter ABTests = new("abTests", "0x490");
        /// <summary>
        /// Belongs to the A/B tests, while the plural Groups is in the league block with code
        /// 0x525. Number is thus not the only difference between the two.
        /// </summary>
        public static readonly Server.Parameter Group = new("group", "0x491");

        // Daily-event profiles
        public static readonly Server.Parameter FirstDailyEventsList = new("firstDailyEventsList", "0x500");
        /// <summary>
        /// The wire names in this run repeat the full "dailyEventProfile" prefix, so they stay
        /// unambiguous even next to general names such as "rarity" or "raceId". Keep the prefix
        /// when adding a related entry.
        /// </summary>
        public static readonly Server.Parameter DailyEventProfileUniqueId = new("dailyEventProfileUniqueId", "0x501");
        public static readonly Server.Parameter DailyEventProfileRaceId = new("dailyEventProfileRaceId", "0x502");
        public static readonly Server.Parameter DailyEventProfileCarId = new("dailyEventProfileCarId", "0x503");
        public static readonly Server.Parameter DailyEventProfileOpponentProfileId = new("dailyEventProfileOpponentProfileId", "0x504");
        public static readonly Server.Parameter DailyEventProfileOffsetId = new("dailyEventProfileOffsetId", "0x505");
        public static readonly Server.Parameter DailyEventProfileRaceMode = new("dailyEventProfileRaceMode", "0x506");
        public static readonly Server.Parameter DailyEventProfileRarity = new("dailyEventProfileRarity", "0x507");
        public static readonly Server.Parameter DiscoveredFlashEvents = new("discoveredFlashEvents", "0x508");
        /// <summary>
        /// Written with a small p ("TargetIp"), whereas VehicleIP ends in capitals. The difference
        /// is in the wire strings too, so the two can't be matched by one common ending.
        /// </summary>
        public static readonly Server.Parameter DailyEventProfileTargetIp = new("dailyEventProfileTargetIp", "0x509");
        /// <summary>
        /// This is a single entry; the individual settings are declared further down, from 0x630
        /// on, with an AiSetup prefix in their field names only.
        /// </summary>
        public static readonly Server.Parameter DailyEventAiSetup = new("dailyEventAiSetup", "0x50A");

        // Leagues
        public static readonly Server.Parameter UpPoints = new("upPoints", "0x510");
        public static readonly Server.Parameter DownPoints = new("downPoints", "0x511");
        public static readonly Server.Parameter Duration = new("duration", "0x512");
        public static readonly Server.Parameter Competition = new("competition", "0x513");
        public static readonly Server.Parameter Competitions = new("competitions", "0x514");
        public static readonly Server.Parameter Leagues = new("leagues", "0x515");
        public static readonly Server.Parameter UtcOffsetLowerBound = new("utcOffsetLowerBound", "0x516");
        /// <summary>
        /// Together with UtcOffsetLowerBound this marks off a range, and UtcOffset is a separate
        /// single value. Whether the bounds are included, and in which unit they are given, isn't
        /// stated here and has to match on both ends.
        /// </summary>
        public static readonly Server.Parameter UtcOffsetUpperBound = new("utcOffsetUpperBound", "0x517");
        public static readonly Server.Parameter UtcOffset = new("utcOffset", "0x518");
        public static readonly Server.Parameter TimeZones = new("timeZones", "0x519");
        public static readonly Server.Parameter LeagueConfiguration = new("leagueConfiguration", "0x51A");
        public static readonly Server.Parameter PreviousLeague = new("previousLeague", "0x51B");
        public static readonly Server.Parameter Active = new("active", "0x51C");
        /// <summary>
        /// Sent as plain "variance". InitialVariance in the league configuration keeps its full
        /// name, so the unqualified word always refers to this entry within the list.
        /// </summary>
        public static readonly Server.Parameter SkillVariance = new("variance", "0x51D");
        public static readonly Server.Parameter Points = new("points", "0x51E");
        public static readonly Server.Parameter MaximumPoints = new("maximumPoints", "0x51F");
        /// <summary>
        /// Same wire name as StartDate, told apart only by the code: 0x520 here, 0x189 there.
        /// Choosing the wrong field goes unnoticed while messages use names and shows up once they
        /// use codes.
        /// </summary>
        public static readonly Server.Parameter Start = new("start", "0x520");
        public static readonly Server.Parameter End = new("end", "0x521");
        public static readonly Server.Parameter EventBoard = new("eventBoard", "0x522");
        public static readonly Server.Parameter PoolRangeSize = new("poolRangeSize", "0x523");
        public static readonly Server.Parameter PoolPlayerThreshold = new("poolPlayerThreshold", "0x524");
        public static readonly Server.Parameter Groups = new("groups", "0x525");
        public static readonly Server.Parameter TotalGamePlayed = new("totalGamePlayed", "0x526");
        /// <summary>
        /// Points, SkillPoints, LegendPoints and PreviousSeasonPoints are all distinct entries.
        /// Since "points" is contained in "maximumPoints" only with different casing, and in others
        /// likewise, match complete names and avoid substring searches.
        /// </summary>
        public static readonly Server.Parameter SkillPoints = new("skillPoints", "0x527");
        public static readonly Server.Parameter DeltaModifier = new("deltaModifier", "0x528");
        public static readonly Server.Parameter SkillRangeModifier = new("skillRangeModifier", "0x529");
        public static readonly Server.Parameter LegendPoints = new("legendPoints", "0x52A");
        public static readonly Server.Parameter PreviousSeasonPoints = new("previousSeasonPoints", "0x52B");
        public static readonly Server.Parameter EarnedLegendPoints = new("earnedLegendPoints", "0x52C");

        // Inventory
        public static readonly Server.Parameter Inventory = new("inventory", "0x530");
        public static readonly Server.Parameter Sources = new("sources", "0x531");
        public static readonly Server.Parameter Types = new("types", "0x532");
        public static readonly Server.Parameter Parent = new("parent", "0x533");
        public static readonly Server.Parameter LastRealTransaction = new("lastRealTransaction", "0x534");

        // League configuration
        public static readonly Server.Parameter ELOParameters = new("ELOParameters", "0x550");
        public static readonly Server.Parameter Sigma = new("sigma", "0x551");
        public static readonly Server.Parameter K = new("k", "0x552");
        public static readonly Server.Parameter InitialPoints = new("initialPoints", "0x553");
        /// <summary>
        /// Field and wire name have the same unusual spelling. As with any of these strings, the
        /// spelling is part of the protocol, so leave it alone unless both ends change together.
        /// </summary>
        public static readonly Server.Parameter DumpBabPlayerLoss = new("dumpBabPlayerLoss", "0x554");
        public static readonly Server.Parameter DeltaMin = new("deltaMin", "0x555");
        /// <summary>
        /// Upper counterpart of DeltaMin. It isn't connected with DeltaModifier in the league
        /// block, although the names begin alike and the codes, 0x556 and 0x528, are close.
        /// </summary>
        public static readonly Server.Parameter DeltaMax = new("deltaMax", "0x556");
        public static readonly Server.Parameter Bonus = new("bonus", "0x557");
        public static readonly Server.Parameter BTParameters = new("BTParameters", "0x558");
        public static readonly Server.Parameter InitialVariance = new("initialVariance", "0x559");
        public static readonly Server.Parameter BetaSquare = new("betaSquare", "0x560");
        /// <summary>
        /// The unit is part of the name here, unlike in SessionTimeOut or Duration, so a value in
        /// seconds under this name would be misread by a factor of 60.
        /// </summary>
        public static readonly Server.Parameter MinuteDelay = new("minuteDelay", "0x561");

        // Seasonal content, tickets and purchase actions
        public static readonly Server.Parameter SeasonalContentProfiles = new("seasonalContentProfiles", "0x600");
        public static readonly Server.Parameter SeasonalContentDescriptionUID = new("seasonalContentDescriptionUID", "0x601");
        /// <summary>
        /// Begins with a capital S, whereas the two entries above begin with a small one.
        /// SeasonalContentAgents, Index and Tiers are capitalised as well, and
        /// AlreadyPurchasedVehicles then returns to lower case.
        /// </summary>
        public static readonly Server.Parameter SeasonalContents = new("SeasonalContents", "0x602");
        public static readonly Server.Parameter SeasonalContentAgents = new("SeasonalContentAgents", "0x603");
        public static readonly Server.Parameter Index = new("Index", "0x604");
        public static readonly Server.Parameter Tiers = new("Tiers", "0x605");
        public static readonly Server.Parameter AlreadyPurchasedVehicles = new("alreadyPurchasedVehicles", "0x606");
        public static readonly Server.Parameter SeasonalContentUnlockedZone = new("seasonalContentUnlockedZone", "0x607");
        public static readonly Server.Parameter ServerDebugMode = new("serverDebugMode", "0x608");
        public static readonly Server.Parameter MaxTickets = new("maxTickets", "0x609");
        /// <summary>
        /// Goes from 0x609 to 0x61A, and no literal here uses 0x610 to 0x619. Incrementing the
        /// previous code would therefore not have given this one.
        /// </summary>
        public static readonly Server.Parameter InitialTickets = new("initialTickets", "0x61A");
        public static readonly Server.Parameter RefillTicketFrequency = new("refillTicketFrequency", "0x61B");
        public static readonly Server.Parameter RefillTicketNumber = new("refillTicketNumber", "0x61C");
        /// <summary>
        /// Writes Tickets in the plural, while RefillTicketFrequency and RefillTicketNumber have
        /// the singular. A refill calculation that needs all three must use each name exactly as
        /// declared.
        /// </summary>
        public static readonly Server.Parameter LastTicketsRefilledDate = new("lastTicketsRefilledDate", "0x61D");
        /// <summary>
        /// Plural of Time, which is in the ghost block with code 0x166. The one-letter difference
        /// is all that separates the wire names "time" and "times".
        /// </summary>
        public static readonly Server.Parameter Times = new("times", "0x61E");
        public static readonly Server.Parameter Actions = new("actions", "0x620");
        public static readonly Server.Parameter ActionType = new("actionType", "0x621");

        // AI setup
        public static readonly Server.Parameter AiSetupWorstAiRatio = new("worstAiRatio", "0x630");
        /// <summary>
        /// The AiSetup prefix exists only in the field names; the message says "bestAiRatio". The
        /// same holds for the whole run down to "exhaustionProfileSetUID", so search for the short
        /// form when reading messages.
        /// </summary>
        public static readonly Server.Parameter AiSetupBestAiRatio = new("bestAiRatio", "0x631");
        public static readonly Server.Parameter AiSetupAssistancesRatio = new("assistancesRatio", "0x632");
        public static readonly Server.Parameter AiSetupWaitRatio = new("waitRatio", "0x633");
        public static readonly Server.Parameter AiSetupPursuitRatio = new("pursuitRatio", "0x634");
        public static readonly Server.Parameter AiSetupRacingBehaviourUID = new("racingBehaviourUID", "0x635");
        public static readonly Server.Parameter AiSetupExhaustionProfileSetUID = new("exhaustionProfileSetUID", "0x636");

        // Targeting messages
        public static readonly Server.Parameter TargetingMessage = new("targetingMessage", "0x700");
        /// <summary>
        /// A store item's identifier has its own entry, apart from Store and Item in the purchase
        /// block. Its name ends in ID with both letters capital, unlike "supportId" or "zoneId".
        /// </summary>
        public static readonly Server.Parameter StoreItemID = new("storeItemID", "0x701");
        public static readonly Server.Parameter Condition = new("condition", "0x702");
        public static readonly Server.Parameter Priority = new("priority", "0x703");
        /// <summary>
        /// The code jumps from 0x703 to 0x709, leaving 0x704 to 0x708 without a literal here. Find
        /// out whether the other end uses them before filling the gap.
        /// </summary>
        public static readonly Server.Parameter ConditionValue1 = new("conditionValue1", "0x709");
        /// <summary>
        /// The two condition values are numbered in their names and not sent under one list name,
        /// so a third would need an entry of its own. The code after 0x709 is 0x710, again counting
        /// in tens.
        /// </summary>
        public static readonly Server.Parameter ConditionValue2 = new("conditionValue2", "0x710");
    }
}
