namespace Analytics;

/// <summary>The tokens of the game and its milestones at the attribution service. Replace them with the tokens of your own account.</summary>
public static class AttributionTokens
{
    public const string APP_TOKEN = "kivoracing00";
    public const string NEW_PLAYER = "newply";
    public const string TUTORIAL_COMPLETE = "tutend";
    public const string AD_VIEW = "adview";
    public const string AD_CLICK = "adclck";
    public const string PURCHASE_CONFIRM = "bought";
    public const string VIP_RENEWAL = "renewd";

    // Tokens by the number of races.
    public static readonly IReadOnlyDictionary<int, string> SINGLE_COMPLETED = new Dictionary<int, string>
    {
        [5] = "sngl05",
        [10] = "sngl10",
    };
    public static readonly IReadOnlyDictionary<int, string> DUEL_COMPLETED = new Dictionary<int, string>
    {
        [5] = "duel05",
        [10] = "duel10",
    };

    /// <summary>Tokens for advertising videos, by the part of the game that shows them. The game doesn't send them.</summary>
    public static class Ads
    {
        public const string MAIN_MENU = "admenu";
        public const string BOOST_DUEL_REWARDS = "adduel";
        public const string DAILY_GIFT = "adgift";
        public const string SKIP_CHALLENGE = "adskip";
        public const string SINGLE_INTERSTITIAL = "adsngl";
    }
}
