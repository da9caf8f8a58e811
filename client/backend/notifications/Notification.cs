using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Notifications;

/// <summary>A notification that the device shows at its time, even while the game isn't running.</summary>
/// <param name="utcFireDate">In UTC.</param>
/// <param name="alertAction">The action that is offered to the player.</param>
/// <param name="badgeNumber">Shown on the game's icon.</param>
public sealed class Notification(
    DateTime utcFireDate,
    string alertBody,
    string alertSubText = "",
    string alertAction = "",
    int badgeNumber = 0,
    string alertImage = "",
    string soundName = ""
)
{
    /// <summary>Where a notification was scheduled.</summary>
    public enum Scope
    {
        Local = 0,
        Remote = 1,
    }

    private readonly Dictionary<string, string> _userInfo = [];

    /// <summary>The notification's number, which the device assigns.</summary>
    public int AlertId { get; set; }
    public string AlertBody { get; set; } = alertBody;
    public string AlertSubText => alertSubText;
    public string AlertAction => alertAction;
    public bool HasAction => !string.IsNullOrWhiteSpace(alertAction);
    public int ApplicationIconBadgeNumber => badgeNumber;
    public string AlertImage { get; set; } = alertImage;
    public string SoundName => soundName;
    public Scope NotificationScope => Scope.Local;

    /// <summary>Colour of the icon.</summary>
    public Color Color { get; } = new(0.5f, 0.5f, 0.5f);
    public DateTime UTCFireDate => utcFireDate;

    /// <summary>Values by which the caller finds the notification again.</summary>
    public IReadOnlyDictionary<string, string> UserInfo => _userInfo;

    public bool HasUserInfo(string key, string value) => _userInfo.TryGetValue(key, out string? stored) && stored == value;

    /// <summary>Finds a value by its key. The value is empty if there is none.</summary>
    public bool TryGetUserInfo(string key, out string value)
    {
        bool isKnown = _userInfo.TryGetValue(key, out string? stored);
        value = stored ?? "";
        return isKnown;
    }

    public Notification SetUserInfo(string key, string value)
    {
        _userInfo[key] = value;
        return this;
    }

    public override string ToString() =>
        $" Notification : {utcFireDate:T} - {AlertId} - {alertSubText} - {AlertBody} - {HasAction} - {alertAction} - {badgeNumber} - {soundName} - {AlertImage}";

    public void Print() => Logger.Log(nameof(Notification), ToString());
}

/// <summary>A stored notification.</summary>
public sealed class NotificationHistoryItem : StoredRecord
{
    [DtdSerializeField]
    internal string _alertBody = "";

    [DtdSerializeField]
    internal int _alertId;

    /// <summary>The time of the notification in UTC, in days since 30 December 1899.</summary>
    [DtdSerializeField]
    internal double _oaDate;

    [DtdSerializeField]
    internal Dictionary<string, string> _userInfo = [];

    public NotificationHistoryItem() { }

    public NotificationHistoryItem(Notification notification) => SetFromNotification(notification);

    public int AlertId
    {
        get => _alertId;
        set => _alertId = value;
    }

    public double OaDate
    {
        get => _oaDate;
        set => _oaDate = value;
    }

    public Dictionary<string, string> UserInfo
    {
        get => _userInfo;
        set => _userInfo = value;
    }

    public DateTime FireDate => DateTime.SpecifyKind(DateTime.FromOADate(_oaDate), DateTimeKind.Utc);

    /// <summary>Whether the values are plausible: a damaged file may contain anything.</summary>
    internal bool IsValid =>
        _alertBody is not null && _userInfo is not null && !_userInfo.ContainsValue(null!) && _oaDate is > 0.0 and < 100_000.0;

    public void SetFromNotification(Notification notification)
    {
        _alertBody = notification.AlertBody;
        _alertId = notification.AlertId;
        _oaDate = notification.UTCFireDate.ToOADate();
        _userInfo = notification.UserInfo.ToDictionary();
    }

    public Notification ToNotification()
    {
        var notification = new Notification(FireDate, _alertBody, alertImage: "default", soundName: "default") { AlertId = _alertId };
        foreach ((string key, string value) in _userInfo)
            notification.SetUserInfo(key, value);
        return notification;
    }

    public bool ContainsData(string key, string data) => _userInfo.TryGetValue(key, out string? stored) && stored == data;

    /// <summary>Compares everything except the text.</summary>
    protected override bool HasSameContent(StoredRecord other) =>
        other is NotificationHistoryItem item
        && item._alertId == _alertId
        && item._oaDate == _oaDate
        && item._userInfo.Count == _userInfo.Count
        && item._userInfo.All(pair => ContainsData(pair.Key, pair.Value));
}
