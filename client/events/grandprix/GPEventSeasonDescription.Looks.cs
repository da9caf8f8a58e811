using Zorvik.Localization;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Event;

// The season's appearance on screens, and the pass that it sells.
public sealed partial class GPEventSeasonDescription
{
    [DtdSerializeField]
    internal Color _uiTextColor = Color.White;

    [DtdSerializeField]
    internal string _uiSpriteTitlePath = "";

    [DtdSerializeField]
    internal string _uiSpriteBackgroundPath = "";

    [DtdSerializeField]
    internal string _uiSpriteRewardsPath = "";

    [DtdSerializeField]
    internal bool _uiOverrideShopTileSprite;

    [DtdSerializeField]
    internal bool _uiDisplayTeasingCondition;

    [DtdSerializeField]
    internal int _uiFindOutMorePopupID = None;

    [DtdSerializeField]
    internal bool _uiOverrideRewardsBackground;

    [DtdSerializeField]
    internal string _uiRewardSpriteBackgroundPath = "";

    [DtdSerializeField]
    internal LocalizedString? _uiSeasonRewardDisclaimerText;

    [DtdSerializeField]
    internal LocalizedString? _uiSeasonRewardDisclaimerDetailText;

    [DtdSerializeField]
    internal List<EventPassPopupBulletData> _eventPassPopupBullets = [];

    [DtdSerializeField]
    internal string _uiSeasonRewardDisclaimerLink = ""; // Stored; nothing reads it.

    [DtdSerializeField]
    internal bool _useSeasonPass;

    [DtdSerializeField]
    internal float _seasonPassFactor = 3f;

    [DtdSerializeField]
    internal float _nbDaysBeforeEventEndToStopSellingPass = 2f;

    [DtdSerializeField]
    internal GPEventReward _rewardsWhenSeasonPassBought = new();

    public Color UiTextColor => _uiTextColor;
    public string UiSpriteTitlePath => _uiSpriteTitlePath;
    public string UiSpriteBackgroundPath => _uiSpriteBackgroundPath;
    public string UiSpriteRewardsPath => _uiSpriteRewardsPath;

    /// <summary>Whether the shop's tile for the pass also shows the season's rewards.</summary>
    public bool UiOverrideShopTileSprite => _uiOverrideShopTileSprite;

    /// <summary>Whether players see the required missions while the season is only announced.</summary>
    public bool UiDisplayTeasingCondition => _uiDisplayTeasingCondition;

    /// <summary>The ID of the popup with more information; -1 for none.</summary>
    public int UiFindOutMorePopupID => _uiFindOutMorePopupID;
    public bool UiOverrideRewardsBackground => _uiOverrideRewardsBackground;
    public string UiRewardSpriteBackgroundPath => _uiRewardSpriteBackgroundPath;
    public LocalizedString? UiSeasonRewardDisclaimerText => _uiSeasonRewardDisclaimerText;
    public LocalizedString? UiSeasonRewardDisclaimerDetailText => _uiSeasonRewardDisclaimerDetailText;
    public List<EventPassPopupBulletData> EventPassPopupBullets => _eventPassPopupBullets;

    /// <summary>Whether the season sells a pass.</summary>
    public bool UseSeasonPass => _useSeasonPass;

    /// <summary>Factor for the season's reward if the player has the pass.</summary>
    public float SeasonPassFactor => _seasonPassFactor;
    public float NbDaysBeforeEventEndToStopSellingPass => _nbDaysBeforeEventEndToStopSellingPass;
    public GPEventReward RewardsWhenSeasonPassBought => _rewardsWhenSeasonPassBought;
}
