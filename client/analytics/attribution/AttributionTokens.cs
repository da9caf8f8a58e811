namespace Analytics;

/// <summary>The tokens of the game and its milestones at the attribution service. Replace them with the tokens of your own account.</summary>
public static class AttributionTokens
{
    public const string APP_TOKEN = "kivoracing00", NEW_PLAYER = "newply", TUTORIAL_COMPLETE = "tutend", AD_VIEW = "adview", AD_CLICK = "adclck",
        PURCHASE_CONFIRM = "bought", VIP_RENEWAL = "renewd";

    /// <summary>Tokens by the number of races.</summary>
    public static readonly IReadOnlyDictionary<int, string> SINGLE_COMPLETED = new Dictionary<int, string> { [5] = "sngl05", [10] = "sngl10" },
        DUEL_COMPLETED = new Dictionary<int, string> { [5] = "duel05", [10] = "duel10" };

    /// <summary>Tokens for advertising videos, by the part of the game that shows them. The game doesn't send them.</summary>
    public static class Ads
    {
        public const string MAIN_MENU = "admenu", BOOST_DUEL_REWARDS = "adduel", DAILY_GIFT = "adgift", SKIP_CHALLENGE = "adskip", SINGLE_INTERSTITIAL = "adsngl";
    }
}
