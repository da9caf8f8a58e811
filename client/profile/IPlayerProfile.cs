using System.Globalization;
using Analytics;
using SeasonalContent;
using Zorvik.Network;
using Zorvik.Savegame;

namespace Zorvik.Common.Player;

/// <summary>The player's identity and possessions.</summary>
public abstract partial class IPlayerProfile : ISavable, IJobsOwnerProfile
{
    public enum MultiplayerSigningState
    {
        NotSigned = 0,
        FailSigned = 1,
        Signed = 2,
    }

    /// <summary>Fields that have changed since they were last sent to the server.</summary>
    [Flags]
    public enum ProfileFieldsFlag
    {
        None = 0,
        FirstName = 1,
        LastName = 2,
        Nickname = 4,
        SubstituteNickname = 8,
        EmailAddress = 16,
        ValidationDate = 32,
        DateOfBirth = 64,
        CountryCode = 128,
        Language = 256,
        Gender = 512,
        CreationDate = 1024,
        ModificationDate = 2048,
        LastLoginDate = 4096,
        FlagCountryCode = 8192,
        All = -1,
    }

    private bool _deactivatedAccount;
    private ProfileFieldsFlag _dirtyFieldsFlags;
    private string _nickname = "";
    private string _substituteNickname = "";
    private string _countryCode = "";
    private string _language = "";
    private string _flagCountryCode = "";
    private string _avatarUrl = "";
    private string _notificationToken = "";
    private DateTime _validationDate = DateTime.MinValue;
    private bool _isOnARealLiveServer;
    private DateTime _nextMaintenanceDateUTC = DateTime.MinValue;
    private DateTime _vipSubscriptionEndDate = DateTime.MinValue;
    private Listeners<Action<string>> _nicknameChangedEvent;
    private Listeners<Action<string>> _flagCountryCodeChanged;
    private Listeners<Action<string>> _avatarURLChangedEvent;

    public event Action<string> NicknameChangedEvent
    {
        add => _nicknameChangedEvent.Add(value);
        remove => _nicknameChangedEvent.Remove(value);
    }

    public event Action<string> FlagCountryCodeChanged
    {
        add => _flagCountryCodeChanged.Add(value);
        remove => _flagCountryCodeChanged.Remove(value);
    }

    public event Action<string> AvatarURLChangedEvent
    {
        add => _avatarURLChangedEvent.Add(value);
        remove => _avatarURLChangedEvent.Remove(value);
    }

    public event PlayerWalletChangedDelegate PlayerWalletChanged
    {
        add => WalletProfile.PlayerWalletChangedEvent += value;
        remove => WalletProfile.PlayerWalletChangedEvent -= value;
    }

    public SigninState _State { get; set; }
    public MultiplayerSigningState _MultiplayerState { get; set; }

    /// <summary>The player's ID on the backend. Unlike the login, it may be shown and sent to others.</summary>
    public string ServerUID { get; set; } = "";

    public string Nickname
    {
        get => _nickname;
        set
        {
            if (Change(ref _nickname, PlayerNames.Read(value), ProfileFieldsFlag.Nickname))
                _nicknameChangedEvent.Alive?.Invoke(_nickname);
        }
    }

    /// <summary>A generated name, which is shown while the player hasn't chosen a nickname.</summary>
    public string SubstituteNickname
    {
        get => _substituteNickname;
        set => Change(ref _substituteNickname, value, ProfileFieldsFlag.SubstituteNickname);
    }

    public DateTime ValidationDate
    {
        get => _validationDate;
        set => Change(ref _validationDate, value, ProfileFieldsFlag.ValidationDate);
    }

    /// <summary>The player's country: two letters.</summary>
    public string CountryCode
    {
        get => _countryCode;
        set => Change(ref _countryCode, value, ProfileFieldsFlag.CountryCode);
    }

    /// <summary>The flag that the player shows.</summary>
    public string FlagCountryCode
    {
        get => _flagCountryCode;
        set
        {
            if (Change(ref _flagCountryCode, value, ProfileFieldsFlag.FlagCountryCode))
                _flagCountryCodeChanged.Alive?.Invoke(value);
        }
    }

    /// <summary>The address of the player's picture.</summary>
    public string AvatarUrl
    {
        get => _avatarUrl;
        set
        {
            if (Change(ref _avatarUrl, value, ProfileFieldsFlag.None))
                _avatarURLChangedEvent.Alive?.Invoke(value);
        }
    }

    /// <summary>One of the game's own language codes.</summary>
    public string Language
    {
        get => _language;
        set => Change(ref _language, value, ProfileFieldsFlag.Language);
    }

    // In UTC.
    public DateTime _CreationDate { get; protected set; } = DateTime.MinValue;
    public DateTime _ModificationDate { get; protected set; } = DateTime.MinValue;
    public DateTime _LastLoginDate { get; protected set; } = DateTime.MinValue;
    public DateTime NextMaintenanceDateUTC
    {
        get => _nextMaintenanceDateUTC;
        internal set => _nextMaintenanceDateUTC = value;
    }

    public DateTime VipSubscriptionEndDateUTC => _vipSubscriptionEndDate;

    /// <summary>Whether the player has a VIP subscription. False until the server's time is known.</summary>
    public bool IsVIP =>
        ZorvikTime.TryGetInstance is { IsTimeValid: true } && _vipSubscriptionEndDate >= SeasonalManager.GetSeasonalUTCNow();

    public bool IsOnARealLiveServer => _isOnARealLiveServer;

    /// <summary>Whether the server requests this player's log files.</summary>
    public bool DebugLog { get; set; }
    public string DebugLogUrl { get; internal set; } = "";

    public bool AnalyticsEnabled { get; set; }
    public bool AnalyticsDenied { get; set; }

    /// <summary>The device's token for push notifications. It isn't logged.</summary>
    public virtual string NotificationToken
    {
        get => _notificationToken;
        set
        {
            if (Change(ref _notificationToken, value, ProfileFieldsFlag.None))
                Logger.Log(nameof(IPlayerProfile), "Token value has changed");
        }
    }

    public WalletProfile WalletProfile { get; } = new();
    public PreferencesProfile PreferencesProfile { get; } = new();
    public abstract ISettingsProfile SettingsProfile { get; set; }
    public abstract InventoryProfile InventoryProfile { get; }
    public QuorABTestProfile ABTestProfile { get; set; } = new();

    public virtual bool IsSigned() => _State == SigninState.Signed;

    /// <summary>Returns whether the server has closed the account.</summary>
    public bool IsDeactivated() => _deactivatedAccount;

    public void _SetDeactivated(bool deactivatedAccount) => _deactivatedAccount = deactivatedAccount;

    public TimeSpan GetTimeSinceCreation() => ZorvikTime.UtcNow - _CreationDate;

    /// <summary>Sets the end of the VIP subscription, and updates the main menu.</summary>
    public void _SetVipSubscriptionEndDate(DateTime date)
    {
        SetVipSubscriptionEndFromServer(date);
        Logger.Log(nameof(IPlayerProfile), string.Create(CultureInfo.InvariantCulture, $"VIP Subscription end date set to {date:u}"));
        MainMenu.MainMenu.Current?.TriggerPlayerProfileUpdatedEvent();
    }

    /// <summary>Sets the end of the VIP subscription. For a current VIP, a later end counts as a renewal.</summary>
    private void SetVipSubscriptionEndFromServer(DateTime date)
    {
        bool isRenewed = IsVIP && date > _vipSubscriptionEndDate;
        _vipSubscriptionEndDate = date;
        if (isRenewed)
            PurchaseAnalyticsHelper.SendSubscriptionRenewalAnalytics();
    }

    public virtual void Clear(bool clearLogin)
    {
        _State = SigninState.NotSigned;
        if (clearLogin)
        {
            _AuthPassword = "";
            AuthLogin = "";
        }
        _validationDate = DateTime.MinValue;
        _CreationDate = DateTime.MinValue;
        _ModificationDate = DateTime.MinValue;
        _LastLoginDate = DateTime.MinValue;
        DebugLog = false;
        _AuthSecret = "";
        _countryCode = "";
        _flagCountryCode = "";
        _language = "";
        _nickname = "";
        _substituteNickname = "";
        PurchasedContexts.Clear();
        Achievements.Clear();
        SeasonalContentProfiles.Clear();
        WalletProfile.Clear();
        _ResetDirtyFlags();
    }

    public virtual void CreateDefaultProfile() => Clear(clearLogin: true);

    /// <summary>Returns whether the profile has changed since it was last sent or saved.</summary>
    public virtual bool IsProfileDirty() => _dirtyFieldsFlags > 0;

    public virtual void _ResetDirtyFlags() => _dirtyFieldsFlags = ProfileFieldsFlag.None;

    /// <summary>Writes the format in which the profile is saved on this device.</summary>
    public abstract JSONNode SaveToJSON(Savegame.Savegame.Param? param);

    public abstract bool LoadFromJSON(JSONNode? json, Savegame.Savegame.Param? param);

    /// <summary>Sets the country of the player's flag. Doesn't mark the field as changed, because the value comes from the server.</summary>
    protected void SetFlagCountryCodeFromServer(string code) => _flagCountryCode = code;

    private bool Change<T>(ref T field, T value, ProfileFieldsFlag flag)
        where T : IEquatable<T>
    {
        if (field.Equals(value))
            return false;
        field = value;
        _dirtyFieldsFlags |= flag;
        return true;
    }
}
