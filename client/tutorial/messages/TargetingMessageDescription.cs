using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Shop;
using Zorvik.Localization;
using Zorvik.Serialization;

namespace Zorvik.Catalogs.TargetingMessage;

/// <summary>A message to players who meet its conditions: its content, and where its button leads.</summary>
public sealed class TargetingMessageDescription : StoredRecord, IUnique
{
    [DtdSerializeField]
    internal List<ITargetingMessageCondition> _conditions = [];

    [DtdSerializeField]
    internal int _uniqueID = int.MaxValue;

    /// <summary>Messages with a higher priority come first.</summary>
    [DtdSerializeField]
    internal int _priority = int.MaxValue;

    [DtdSerializeField]
    internal bool _enabled = true;

    /// <summary>The message's name in the log and in analytics.</summary>
    [DtdSerializeField]
    internal string _name = "";

    /// <summary>Path of the asset bundle that contains the message's texts and picture.</summary>
    [DtdSerializeField]
    internal string _localizedTextTemplate = "";

    [DtdSerializeField]
    internal bool _openShopPopup;

    [DtdSerializeField]
    internal bool _retreiveDataFromStoreDescription;

    [DtdSerializeField]
    internal bool _enablePromolayer;

    [DtdSerializeField]
    internal ShopContentType _shopOfferType;

    /// <summary>The offer that the message advertises.</summary>
    [DtdSerializeField]
    internal string _targetStoreItemUID = "";

    [DtdSerializeField]
    internal bool _ignoreGlobalCooldown; // Stored; nothing reads it.

    [DtdSerializeField]
    internal bool _goToMainMenuPage = true;

    [DtdSerializeField]
    internal MainMenuPage _mainMenuPage = MainMenuPage.Shop;

    [DtdSerializeField]
    internal ShopSectionCategory _shopTabCategory;

    [DtdSerializeField]
    internal bool _openWebPage = true;

    [DtdSerializeField]
    internal string _urlToOpen = "";

    [DtdSerializeField]
    internal LocalizedString _localizedButtonText = new();

    [DtdSerializeField]
    internal bool _activateCancelButton = true;

    public TargetingMessageDescription() { }

    public TargetingMessageDescription(int uniqueID) => _uniqueID = uniqueID;

    public int UniqueID => _uniqueID;
    public int Priority => _priority;
    public bool Enabled => _enabled;
    public string Name => _name;
    public string LocalizedTextTemplate => _localizedTextTemplate;
    public bool OpenShopPopup => _openShopPopup;
    public bool RetreiveDataFromItemDescription => _retreiveDataFromStoreDescription;
    public bool EnablePromoLayer => _enablePromolayer;
    public ShopContentType ShopOfferType => _shopOfferType;
    public string TargetStoreItemUID => _targetStoreItemUID;
    public bool GoToMainMenuPage => _goToMainMenuPage;
    public MainMenuPage MainMenuPage => _mainMenuPage;
    public ShopSectionCategory ShopTabCategory => _shopTabCategory;
    public bool OpenWebPage => _openWebPage;
    public string UrlToOpen => _urlToOpen;
    public LocalizedString LocalizedButtonText => _localizedButtonText;
    public bool ActivateCancelButton => _activateCancelButton;

    /// <summary>Returns whether the message should be shown. Without conditions it never is.</summary>
    public bool Evaluate(TargetingMessageConditionEvents events) =>
        _conditions.Count > 0 && _conditions.TrueForAll(condition => condition.Evaluate(this, events));

    /// <summary>Returns whether the message has a condition of this type, alone or combined with other conditions.</summary>
    public bool HasCondition<T>()
        where T : ITargetingMessageCondition
    {
        return _conditions.Exists(static condition => condition is T || condition.HasComplementaryConditionOfType<T>());
    }
}
