using QuorProfile;
using Zorvik.Common.Player;

/// <summary>
/// A player's progress on the world map: stars, open zones, challenges and league. The current player's name, balances and cars come from the <see
/// cref="Zorvik.Kivo.Player.KivoPlayerProfile"/>.
/// </summary>
public partial class QuorPlayerProfile : IPlayerProfile, IQuorJobsOwnerProfile
{
    /// <summary>One-time rewards that the player has received.</summary>
    [Flags]
    public enum GameFlags
    {
        None = 0,

        /// <summary>The player has received the car for signing up before the game was released.</summary>
        PreRegistrationOver = 1,
    }

    /// <summary>Parts of the profile that can be downloaded or reset separately.</summary>
    [Flags]
    public enum ProfileFlag
    {
        None = 0,
        Profile = 1,
        Vehicle = 2,
        DeduzazovudIrad = 4,
        Social = 8,
        Progression = 16,
        Wallet = 32,
        Jobs = 64,
        Inventory = 128,
        League = 256,
        All = -1,
    }

    /// <summary>Fields that have changed since they were last written.</summary>
    [Flags]
    public enum QuorProfileFieldsFlag
    {
        None = 0,
        GoldCoins = 1,
        DollarCoins = 2,
        TicketCoins = 4,
        IsInTutorial = 8,
        TutorialStep = 16,
        TutorialFirstTimes = 32,
        LastSelectedVehicleId = 64,
        Rewinds = 128,
        Stars = 256,
        GameFlags = 512,
        NextVehicleUID = 1024,
        NotificationToken = 2048,
        Rewards = 4096,
        All = -1,
    }

    // Bits of _defaultProfilesFlags.
    private const int DefaultProfile = 1;
    private const int DefaultVehicleProfile = 2;
    private const int DefaultPerformanceShopProfile = 4;

    private readonly BitArray _gameFlags = new();
    private readonly BitArray _defaultProfilesFlags = new();
    private readonly BitArray _dirtyFieldsFlags = new();
    private int _lastSelectedVehicleId;
    private QuorSettingsProfile _settingsProfile = new();

    public QuorMapProfile MapProfile { get; } = new();
    public QuorFlashEventsProfile FlashEventsProfile { get; } = new();
    public QuorAutoLevelProfile AutoLevelProfile { get; set; } = new();
    public TargetingMessageProfile TargetingProfile { get; set; } = new();
    public override InventoryProfile InventoryProfile { get; } = new();

    /// <summary>The login, which is the player's public ID here.</summary>
    public override string PublicId => AuthLogin;

    /// <summary>The player's settings. Assigning settings of another type logs an error and changes nothing.</summary>
    public override ISettingsProfile SettingsProfile
    {
        get => _settingsProfile;
        set
        {
            if (value is QuorSettingsProfile settings)
                _settingsProfile = settings;
            else
                LogError("Player settings profile cast failed");
        }
    }

    /// <summary>Whether the profile has neither been loaded nor set up for a new player.</summary>
    public bool IsDefaultProfile
    {
        get => _defaultProfilesFlags.GetBit(DefaultProfile);
        set => _defaultProfilesFlags.SetBit(DefaultProfile, value);
    }

    public override bool IsDefaultVehicleProfile
    {
        get => _defaultProfilesFlags.GetBit(DefaultVehicleProfile);
        set => _defaultProfilesFlags.SetBit(DefaultVehicleProfile, value);
    }

    public bool IsDefaultPerformanceShopProfile
    {
        get => _defaultProfilesFlags.GetBit(DefaultPerformanceShopProfile);
        set => _defaultProfilesFlags.SetBit(DefaultPerformanceShopProfile, value);
    }

    public BitArray DirtyFieldsFlags => _dirtyFieldsFlags;

    public int LastSelectedVehicleId
    {
        get => _lastSelectedVehicleId;
        set
        {
            if (value == _lastSelectedVehicleId)
                return;
            _lastSelectedVehicleId = value;
            _SetDirtyField(QuorProfileFieldsFlag.LastSelectedVehicleId);
        }
    }

    public override string NotificationToken
    {
        get => base.NotificationToken;
        set
        {
            if (value != base.NotificationToken)
                _SetDirtyField(QuorProfileFieldsFlag.NotificationToken);
            base.NotificationToken = value;
        }
    }

    // Values from the services.

    /// <summary>Whether this is the player's first sign-in today.</summary>
    public bool FirstDailyConnection { get; private set; }

    /// <summary>Hours.</summary>
    public int UtcOffset { get; private set; }

    /// <summary>The ID for support requests.</summary>
    public string SupportId { get; private set; } = "";
    public string _Key { get; set; } = "";

    /// <summary>When the profile was last read, in real seconds since the start of the game.</summary>
    public float LoginTimeInSeconds { get; private set; }

    // Shown when the map next opens: the race in which the player has won new stars, and how many. `AnimCompleteRewardsEventID` is always 0.
    public int AnimStarRaceID { get; set; }
    public int AnimStarRaceStars { get; set; }
    public int AnimCompleteRewardsEventID { get; set; }

    public static QuorPlayerProfile CreateNewDefaultProfile()
    {
        var player = new QuorPlayerProfile();
        player.CreateDefaultProfile();
        return player;
    }

    /// <summary>Clears the profile, and makes the current player its owner.</summary>
    public override void CreateDefaultProfile()
    {
        Clear(clearLogin: true);
        AuthLogin = GameManager.TryGetInstance?.PlayerProfile?.ServerUID ?? "";
    }

    /// <param name="clearLogin">Whether to clear the owner's login as well.</param>
    public override void Clear(bool clearLogin)
    {
        base.Clear(clearLogin);
        _SetDeactivated(false);
        Vehicles.Clear();
        Vehicles.CleanDirty();
        InventoryProfile.Clear();
        SocialProfile.Clear();
        _settingsProfile.Clear();
        AutoLevelProfile.Clear();
        FlashEventsProfile.Clear();
        TargetingProfile.Clear();
        Challenges.Clear();
        MapProfile.Clear();
        Progression.Clear();
        CarEvents.Clear();
        HasUnsentProgress = false;
        _gameFlags.Clear();
        _lastSelectedVehicleId = 0;
        FirstDailyConnection = false;
        SupportId = "";
        _Key = "";
        IsDefaultProfile = true;
        IsDefaultVehicleProfile = true;
        IsDefaultPerformanceShopProfile = true;
        GodFathers.Clear();
        _ResetDirtyFlags();
        while (ExtraVehicles is { Count: > 0 } lent)
            RemoveExtraVehicle(lent[0], delete: true);
    }

    public override bool IsSigned()
    {
        if (IsDefaultProfile && base.IsSigned())
        {
            LogError("Your profile is incoherent as it is mark as sign in whereas it is still in default state.");
            _State = Zorvik.Network.SigninState.NotSigned;
        }
        return base.IsSigned();
    }

    public bool HasGameFlags(GameFlags flags) => (_gameFlags.Data & (int)flags) == (int)flags;

    public void SetGameFlags(GameFlags flag, bool value)
    {
        if (_gameFlags.GetBit((int)flag) == value)
            return;
        _gameFlags.SetBit((int)flag, value);
        _SetDirtyField(QuorProfileFieldsFlag.GameFlags);
    }

    /// <summary>Adds a reward. A reward that the player has already received isn't listed twice.</summary>
    public override void AddReward(RewardList reward)
    {
        if (reward.AlreadyConsumed && ContainsReward(reward.UniqueId))
            return;
        Rewards.Add(reward);
        _SetDirtyField(QuorProfileFieldsFlag.Rewards);
    }

    // The game no longer has a performance shop.

    public JSONNode? PerformanceShopToJSONString(bool ignoreDirty) => null;

    public void CleanDirtyPerformanceShop() { }

    // Tracks changes.

    private IProfile[] Sections =>
        [
            _settingsProfile,
            AutoLevelProfile,
            FlashEventsProfile,
            TargetingProfile,
            SocialProfile,
            InventoryProfile,
            MapProfile,
            MapProfile.LeagueProfile,
        ];

    public void _SetDirtyField(QuorProfileFieldsFlag flag) => _dirtyFieldsFlags.SetBit((int)flag, true);

    public bool _IsDirtyField(QuorProfileFieldsFlag flag) => _dirtyFieldsFlags.GetBit((int)flag);

    public override bool IsProfileDirty() =>
        _dirtyFieldsFlags.Data > 0
        || _haveListsChanged
        || Array.Exists(Sections, static section => section.IsDirty())
        || Progression.Exists(static zone => zone.IsDirty())
        || Challenges.Exists(static challenge => challenge.IsDirty())
        || CarEvents.Exists(static each => each.IsDirty())
        || GodFathers.IsDirty()
        || HasJobsDirty()
        || HasVehiclesDirty()
        || base.IsProfileDirty();

    public override void _ResetDirtyFlags()
    {
        MarkAllClean();
        _dirtyFieldsFlags.Clear();
    }

    /// <summary>
    /// Marks the profile as unchanged, but keeps flags that were set after it was sent. A captured flag that was cleared in the meantime is set
    /// again.
    /// </summary>
    /// <param name="captured">The flags at the time of sending.</param>
    public void _ResetDirtyFlags(BitArray captured)
    {
        MarkAllClean();
        _dirtyFieldsFlags.Data ^= captured.Data;
    }

    /// <summary>
    /// Called when the services have received the profile, unless it has changed since it was sent. Cars, stars and challenges are sent separately.
    /// </summary>
    public void _FieldsSent()
    {
        // Save first, because the same flags show whether the file has to be written.
        QuorPlayerProgressionHelper.SaveProfile();
        base._ResetDirtyFlags();
        ReadOnlySpan<IProfile> sections = [_settingsProfile, AutoLevelProfile, FlashEventsProfile, TargetingProfile];
        foreach (IProfile section in sections)
            section._CleanDirty();
        GodFathers.CleanDirty();
        _dirtyFieldsFlags.Clear();
    }

    private void MarkAllClean()
    {
        base._ResetDirtyFlags();
        // The stars are in the file now, but the services don't have them yet.
        HasUnsentProgress |= Progression.Exists(static zone => zone.IsDirty());
        foreach (IProfile section in Sections)
            section._CleanDirty();
        Progression.ForEach(static zone => zone._CleanDirty());
        Challenges.ForEach(static challenge => challenge._CleanDirty());
        CarEvents.ForEach(static each => each._CleanDirty());
        _haveListsChanged = false;
        GodFathers.CleanDirty();
        CleanDirtyJobs();
        CleanDirtyVehicles();
    }

    private static void LogError(string message) => Logger.LogError(nameof(QuorPlayerProfile), message);
}
