using Zorvik.Network;
using Zorvik.Savegame;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Common.Player;

/// <summary>Who the player is and what they own, as the server last told it.</summary>
public abstract partial class IPlayerProfile : ISavable, IJobsOwnerProfile
{
    public enum MultiplayerSigningState
    {
        NotSigned = 0,
        FailSigned = 1,
        Signed = 2,
    }

    /// <summary>What has changed here since the server last heard of it.</summary>
    [Flags]
    public enum ProfileFieldsFlag
    {
        None = 0,
        Nickname = 4,
        CountryCode = 128,
        Language = 256,
        FlagCountryCode = 8192,
        All = -1,
    }

    private bool _deactivatedAccount;
    private ProfileFieldsFlag _dirtyFieldsFlags;
    private string _nickname = "", _countryCode = "", _language = "", _flagCountryCode = "";
    private Listeners<Action<string>> _nicknameChangedEvent;

    public event Action<string> NicknameChangedEvent
    {
        add => _nicknameChangedEvent.Add(value);
        remove => _nicknameChangedEvent.Remove(value);
    }

    public SigninState _State { get; set; }
    public MultiplayerSigningState _MultiplayerState { get; set; }

    /// <summary>The player's id on the backend. Unlike the login it may be shown and sent to others.</summary>
    public string ServerUID { get; set; } = "";

    public string Nickname
    {
        get => _nickname;
        set
        {
            if (!Change(ref _nickname, value.Replace("\\u0130", "İ"), ProfileFieldsFlag.Nickname)) return;
            _nicknameChangedEvent.Alive?.Invoke(_nickname);
        }
    }

    /// <summary>Two letters.</summary>
    public string CountryCode
    {
        get => _countryCode;
        set => Change(ref _countryCode, value, ProfileFieldsFlag.CountryCode);
    }

    /// <summary>The flag that the player shows.</summary>
    public string FlagCountryCode
    {
        get => _flagCountryCode;
        set => Change(ref _flagCountryCode, value, ProfileFieldsFlag.FlagCountryCode);
    }

    /// <summary>The game's own language codes.</summary>
    public string Language
    {
        get => _language;
        set => Change(ref _language, value, ProfileFieldsFlag.Language);
    }

    // Universal time.
    public DateTime _CreationDate { get; protected set; } = DateTime.MinValue;
    public DateTime _LastLoginDate { get; protected set; } = DateTime.MinValue;
    public DateTime NextMaintenanceDateUTC { get; private set; } = DateTime.MinValue;
    public DateTime VipSubscriptionEndDateUTC { get; private set; } = DateTime.MinValue;

    public bool IsOnARealLiveServer { get; private set; }

    /// <summary>The server asks for this player's log files.</summary>
    public bool DebugLog { get; set; }
    public string DebugLogUrl { get; internal set; } = "";

    public bool AnalyticsEnabled { get; set; }
    public bool AnalyticsDenied { get; set; }

    /// <summary>Where the device receives push notifications.</summary>
    public virtual string NotificationToken { get; set; } = "";

    public WalletProfile WalletProfile { get; } = new();
    public PreferencesProfile PreferencesProfile { get; } = new();
    public abstract ISettingsProfile SettingsProfile { get; }
    public abstract InventoryProfile InventoryProfile { get; }
    public QuorABTestProfile ABTestProfile { get; set; } = new();

    public bool IsSigned() => _State == SigninState.Signed;

    /// <summary>Whether the server has closed the account.</summary>
    public bool IsDeactivated() => _deactivatedAccount;

    public void _SetDeactivated(bool deactivatedAccount) => _deactivatedAccount = deactivatedAccount;

    /// <summary>Forgets who the player was.</summary>
    public virtual void Clear(bool clearLogin)
    {
        _State = SigninState.NotSigned;
        if (clearLogin) AuthLogin = _AuthPassword = "";
        _CreationDate = _LastLoginDate = DateTime.MinValue;
        DebugLog = false;
        _AuthSecret = _countryCode = _flagCountryCode = _language = _nickname = "";
        PurchasedContexts.Clear();
        Achievements.Clear();
        WalletProfile.Clear();
        PreferencesProfile.Clear();
        _ResetDirtyFlags();
    }

    public virtual void CreateDefaultProfile() => Clear(clearLogin: true);

    /// <summary>Takes over the player's identity. A text that lacks any part of it changes nothing.</summary>
    public virtual bool SetFromJSON(JSONNode? playerJSON)
    {
        string[] needed =
        [
            Keys.Login.IsARealLiveServer.Value, Keys.Login.NextMaintenanceDate.Value, Keys.Login.AuthLogin.Value, Keys.Player.Nickname.Value,
            Keys.Player.VipSubscriptionEndDate.Value, Keys.Player.DebugLog.Value,
        ];
        if (playerJSON is null || !Array.TrueForAll(needed, playerJSON.HasKey)) return true;
        IsOnARealLiveServer = playerJSON[Keys.Login.IsARealLiveServer.Value].AsBool;
        NextMaintenanceDateUTC = GSExtensions.GetDate(playerJSON, Keys.Login.NextMaintenanceDate.Value);
        AuthLogin = playerJSON[Keys.Login.AuthLogin.Value].AsText;
        Nickname = playerJSON[Keys.Player.Nickname.Value].AsText;
        DebugLog = playerJSON[Keys.Player.DebugLog.Value].AsBool;
        DebugLogUrl = playerJSON[Keys.Debug.Url.Value].AsText;

        // Below zero: a subscription without an end.
        VipSubscriptionEndDateUTC = playerJSON[Keys.Player.VipSubscriptionEndDate.Value].AsLong < 0
            ? DateTime.MaxValue : GSExtensions.GetDate(playerJSON, Keys.Player.VipSubscriptionEndDate.Value);
        return true;
    }

    /// <summary>Whether anything has changed since it was last sent or saved.</summary>
    public virtual bool IsProfileDirty() => _dirtyFieldsFlags > 0;

    public virtual void _ResetDirtyFlags() => _dirtyFieldsFlags = ProfileFieldsFlag.None;

    /// <summary>The form in which the profile is kept on this device.</summary>
    public abstract JSONNode SaveToJSON(Savegame.Savegame.Param? param);

    public abstract bool LoadFromJSON(JSONNode? json, Savegame.Savegame.Param? param);

    private bool Change(ref string field, string value, ProfileFieldsFlag flag)
    {
        if (field == value) return false;
        field = value;
        _dirtyFieldsFlags |= flag;
        return true;
    }
}
