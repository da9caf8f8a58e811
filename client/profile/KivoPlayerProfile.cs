using SeasonalContent;
using Zorvik.Common.Player;
using Zorvik.Kivo.Catalogs.PlayerProfileSettings;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.Missions;
using Zorvik.Kivo.Player.Ads;
using Zorvik.Kivo.Player.ESport;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.Shop;
using Zorvik.Network;

namespace Zorvik.Kivo.Player;

/// <summary>The player's profile: name, number, helmet, car, standing, and everything else that the backend stores for the player.</summary>
public sealed partial class KivoPlayerProfile : IPlayerProfile
{
    private const int None = -1;

    /// <summary>The player of the running game; null until they are known.</summary>
    public static KivoPlayerProfile? Current => GameManager.TryGetInstance?.PlayerProfile as KivoPlayerProfile;

    private readonly CatalogLoadedAction _assetsCheck;
    private KivoSettingsProfile _settingsProfile = new();
    private string _shortName = "";

    /// <summary>Whether the services know the player's flag. Until the player chooses one, the flag of the device's country is used.</summary>
    private bool _isFlagOnServer;
    private int _number = None;
    private int _helmet = None;
    private int _gamertagBannerID = None;
    private int _gamertagBadgeID = None;
    private Dictionary<string, IPassData> _seasonPassesData = [];
    private bool _serverMigrationHappened;
    private bool _hasSubscribedToNewsletter;
    private Listeners<Action<string>> _shortNameChanged;
    private Listeners<Action<int>> _numberChanged;
    private Listeners<Action<int>> _helmetChanged;
    private Listeners<Action<int>> _gametagBannerChanged;
    private Listeners<Action<int>> _gametagBadgeChanged;
    private Listeners<Action<KivoPlayerProfile>> _playerProfileUpdatedEvent;

    public KivoPlayerProfile()
    {
        DrivingRecords = new KivoDrivingRecords(this);
        _assetsCheck = new CatalogLoadedAction(nameof(KivoPlayerProfile), CheckPlayerAssetsIntegrityAfterLoading);
        KivoInventoryProfile.Changed += OnInventoryChanged;
        _readers =
        [
            Car.SetFromJSON,
            DrivingRecords.SetFromJSON,
            Ranking.SetFromJSON,
            ESportProfile.SetFromJSON,
            AdsProfile.SetFromJSON,
            ChristmasPassProfile.SetFromJSON,
            WalletProfile.SetFromJSON,
            json => RndProfile.SetFromJSON(json),
            CustomizationProfile.SetFromJSON,
            ShopProfile.SetFromJSON,
            MissionsProfile.SetFromJSON,
            KivoInventoryProfile.SetFromJSON,
            _SetSeasonPassesFromJSON,
            SetAchievementsFromPlayerJSON,
        ];
    }

    public event Action<string> ShortNameChanged
    {
        add => _shortNameChanged.Add(value);
        remove => _shortNameChanged.Remove(value);
    }

    public event Action<int> NumberChanged
    {
        add => _numberChanged.Add(value);
        remove => _numberChanged.Remove(value);
    }

    public event Action<int> HelmetChanged
    {
        add => _helmetChanged.Add(value);
        remove => _helmetChanged.Remove(value);
    }

    public event Action<int> GametagBannerChanged
    {
        add => _gametagBannerChanged.Add(value);
        remove => _gametagBannerChanged.Remove(value);
    }

    public event Action<int> GametagBadgeChanged
    {
        add => _gametagBadgeChanged.Add(value);
        remove => _gametagBadgeChanged.Remove(value);
    }

    /// <summary>Raised whenever the server has sent the player's complete data.</summary>
    public event Action<KivoPlayerProfile> PlayerProfileUpdatedEvent
    {
        add => _playerProfileUpdatedEvent.Add(value);
        remove => _playerProfileUpdatedEvent.Remove(value);
    }

    /// <summary>The driver's short name: three letters.</summary>
    public string ShortName
    {
        get => _shortName;
        set => Change(ref _shortName, PlayerNames.Read(value), _shortNameChanged);
    }

    // The names to show. Players who haven't chosen any have default names.
    public string ShownNickname => Nickname.Length > 0 ? Nickname : Defaults?.DefaultNickname ?? "";
    public string ShownShortName => ShortName.Length > 0 ? ShortName : Defaults?.DefaultShortName ?? "";

    /// <summary>The player's flag, or the default flag if the game has none for the player's country.</summary>
    public string ShownFlagCountryCode =>
        DatabaseManager.TryGetInstance?.FlagDatabase?.Flags.Exists(flag => flag.CountryCode == FlagCountryCode) != false
            ? FlagCountryCode
            : Defaults?.DefaultFlagCountryCode ?? FlagCountryCode;

    /// <summary>Sends the flag that the player sees beside their own name, so that other players see the same flag.</summary>
    internal void SendFlag()
    {
        if (!IsSigned() || _isFlagOnServer || GSManager.TryGetInstance is not { } services)
            return;
        _isFlagOnServer = true;
        services.AddRequest(
            new GSChangePlayerDetailsRequest(
                this,
                Nickname,
                ShortName,
                Number,
                Helmet,
                ShownFlagCountryCode,
                GamerTagBannerUID,
                GamerTagBadgeUID,
                null
            )
        );
    }

    // -1 if not set.
    public int Number
    {
        get => _number;
        set => Change(ref _number, value, _numberChanged);
    }

    public int Helmet
    {
        get => _helmet;
        set => Change(ref _helmet, value, _helmetChanged);
    }

    public int GamerTagBannerUID
    {
        get => _gamertagBannerID;
        set => Change(ref _gamertagBannerID, value, _gametagBannerChanged);
    }

    public int GamerTagBadgeUID
    {
        get => _gamertagBadgeID;
        set => Change(ref _gamertagBadgeID, value, _gametagBadgeChanged);
    }

    // Created only once, because other classes keep references to them.
    public KivoPlayerCar Car { get; } = new();
    public KivoPlayerRanking Ranking { get; } = new();
    public KivoDrivingRecords DrivingRecords { get; }
    public KivoESportProfile ESportProfile { get; } = new();
    public KivoAdsProfile AdsProfile { get; } = new();
    public TargetingMessage.KivoTargetingMessageProfile TargetingProfile { get; } = new();
    public KivoChristmasPassProfile ChristmasPassProfile { get; } = new();
    public KivoInventoryProfile KivoInventoryProfile { get; } = new();

    /// <summary>The player's settings. Setting an object of another type has no effect.</summary>
    public override ISettingsProfile SettingsProfile
    {
        get => _settingsProfile;
        set => _settingsProfile = value as KivoSettingsProfile ?? _settingsProfile;
    }

    /// <summary>Passes of seasons and special events, by ID.</summary>
    public Dictionary<string, IPassData> SeasonPassesData => _seasonPassesData;

    public RnDProfile RndProfile { get; internal set; } = new(isOwn: true);
    public KivoShopProfile ShopProfile { get; } = new();
    public KivoPlayerCustomizationProfile CustomizationProfile { get; } = new();
    public KivoMissionsProfile MissionsProfile { get; } = new();

    /// <summary>Whether the account comes from an earlier server.</summary>
    public bool ServerMigrationHappened => _serverMigrationHappened;
    public bool HasSubscribedToNewsletter => _hasSubscribedToNewsletter;

    /// <summary>Always empty. The player's items are in <see cref="KivoInventoryProfile"/>.</summary>
    public override InventoryProfile InventoryProfile
    {
        get
        {
            Logger.LogError(nameof(KivoPlayerProfile), "You should not access InventoryProfile without CLIENT_INVENTORY define !");
            return new InventoryProfile();
        }
    }

    private static KivoPlayerProfileSettingsDescription? Defaults => KivoPlayerAssets.Defaults;

    public static KivoPlayerProfile CreateNewDefaultProfile()
    {
        var player = new KivoPlayerProfile();
        player.CreateDefaultProfile();
        return player;
    }

    public override void Clear(bool clearLogin)
    {
        base.Clear(clearLogin);
        if (clearLogin)
            AuthLogin = _AuthPassword = GetAuthLoginFromFile();
        _number = None;
        _shortName = "";
        _assetsCheck.Cancel();
        Car.Clear();
        Ranking.Clear();
        DrivingRecords.Clear();
        ESportProfile.Clear();
        AdsProfile.Clear();
        TargetingProfile.Clear();
        ChristmasPassProfile.Clear();
        KivoInventoryProfile.Clear();
        RndProfile.Clear();
        ShopProfile.Clear();
        CustomizationProfile.Clear();
        MissionsProfile.Clear();
        _settingsProfile.Clear();
        PreferencesProfile.Clear();
        SocialProfile.Clear();
        _serverMigrationHappened = false;
    }

    private static void Change<T>(ref T field, T value, Listeners<Action<T>> listeners)
        where T : IEquatable<T>
    {
        if (field.Equals(value))
            return;
        field = value;
        listeners.Alive?.Invoke(value);
    }
}
