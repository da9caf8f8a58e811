using Social;
using SocialGameplay;
using Zorvik.Notifications;
using Zorvik.Serialization;

namespace Zorvik.Catalogs.TargetingMessage;

/// <summary>Always met. A message with this condition may be followed by other messages.</summary>
public sealed class AllowChainedMessages : ITargetingMessageCondition
{
    private protected override bool NeedsClock => false;

    private protected override bool? IsTrue(TargetingMessageDescription message, TargetingMessageConditionEvents events) => true;
}

/// <summary>Always met. A message with this condition may appear soon after another message.</summary>
public sealed class IgnoreGlobalCooldown : ITargetingMessageCondition
{
    private protected override bool NeedsClock => false;

    private protected override bool? IsTrue(TargetingMessageDescription message, TargetingMessageConditionEvents events) => true;
}

public sealed class AlreadyTriggeredCondition : ITargetingMessageCondition
{
    [DtdSerializeField]
    internal bool _triggered;

    private protected override bool NeedsClock => false;

    private protected override bool? IsTrue(TargetingMessageDescription message, TargetingMessageConditionEvents events) =>
        events.MessagesReceived is not null && (FindReceived(message, events) is not null) == _triggered;
}

/// <summary>Checks the version of Android or iOS. The game runs on neither, so no version ever matches.</summary>
public sealed class AndroidVersionCondition : ITargetingMessageCondition
{
    [DtdSerializeField]
    internal bool _triggerIfIsTargetVersions;

    [DtdSerializeField]
    internal List<int> _targetSDKVersion = []; // Stored; nothing reads it.

    private protected override bool? IsTrue(TargetingMessageDescription message, TargetingMessageConditionEvents events) =>
        !_triggerIfIsTargetVersions;
}

/// <inheritdoc cref="AndroidVersionCondition"/>
public sealed class IOSVersionCondition : ITargetingMessageCondition
{
    private protected override bool? IsTrue(TargetingMessageDescription message, TargetingMessageConditionEvents events) => false;
}

public sealed class OSCondition : ITargetingMessageCondition
{
    [DtdSerializeField]
    internal DeviceHelper.DevicePlatform _targetDevicePlatform = DeviceHelper.DevicePlatform.Android;

    private protected override bool? IsTrue(TargetingMessageDescription message, TargetingMessageConditionEvents events) =>
        DeviceHelper.MatchPlatform(_targetDevicePlatform);
}

/// <summary>Checks whether the player has allowed notifications.</summary>
public sealed class AreNotificationsEnabled : ITargetingMessageCondition
{
    [DtdSerializeField]
    internal bool _notifEnabled;

    private protected override bool NeedsClock => false;

    private protected override bool? IsTrue(TargetingMessageDescription message, TargetingMessageConditionEvents events) =>
        PushManager.NotifAgreed == _notifEnabled;
}

/// <summary>Met from the start date until just before the end date.</summary>
public sealed class DateRangeCondition : ITargetingMessageCondition
{
    [DtdSerializeField]
    internal DateTime _startDate;

    [DtdSerializeField]
    internal DateTime _endDate;

    private protected override bool? IsTrue(TargetingMessageDescription message, TargetingMessageConditionEvents events) =>
        _startDate <= Now && Now < _endDate;
}

public sealed class DayOfWeekCondition : ITargetingMessageCondition
{
    [DtdSerializeField]
    internal DayOfWeek _day = DayOfWeek.Monday;

    private protected override bool? IsTrue(TargetingMessageDescription message, TargetingMessageConditionEvents events) =>
        Now.DayOfWeek == _day;
}

public sealed class SpecificDateCondition : ITargetingMessageCondition
{
    [DtdSerializeField]
    internal List<DateTime> _dates = [];

    private protected override bool? IsTrue(TargetingMessageDescription message, TargetingMessageConditionEvents events) =>
        _dates.Exists(static date => date.Date == Now.Date);
}

public sealed class OncePerDay : ITargetingMessageCondition
{
    private protected override bool NeedsClock => false;

    private protected override bool? IsTrue(TargetingMessageDescription message, TargetingMessageConditionEvents events) =>
        events.MessagesReceived is not null && FindReceived(message, events)?.MessageReceivedDate.Date != Now.Date;
}

/// <summary>Met if the player never saw the message, or saw it long enough ago.</summary>
public sealed class DelayCondition : ITargetingMessageCondition
{
    // Minimum delays after the first display, the second display, and so on. The delays of all three lists must have passed.
    [DtdSerializeField]
    internal List<double> _hoursList = [];

    [DtdSerializeField]
    internal List<int> _daysList = [];

    [DtdSerializeField]
    internal List<int> _monthsList = [];

    /// <summary>Whether the last delay is repeated. If false, the message isn't shown again once every delay has been used.</summary>
    [DtdSerializeField]
    internal bool _repeatLastDelay = true;

    private protected override bool? IsTrue(TargetingMessageDescription message, TargetingMessageConditionEvents events)
    {
        if (FindReceived(message, events) is not { } seen)
            return true;
        int count = Math.Min(_hoursList.Count, Math.Min(_daysList.Count, _monthsList.Count));
        int step = Math.Max(0, seen.TriggerCount - 1);
        if (step >= count && !_repeatLastDelay)
            return false;
        // The clock may have been fast when the message was shown.
        if (count == 0 || seen.MessageReceivedDate > Now)
            return true;
        step = Math.Min(step, count - 1);
        TimeSpan since = Now - seen.MessageReceivedDate;
        return since.Days >= _daysList[step]
            && since.TotalHours >= _hoursList[step]
            && MonthsSince(seen.MessageReceivedDate) >= _monthsList[step];
    }
}

public sealed class IsVIPCondition : ITargetingMessageCondition
{
    [DtdSerializeField, DtdFormerlySerializedAs("IsVIP")]
    internal bool _isVIP;

    private protected override bool? IsTrue(TargetingMessageDescription message, TargetingMessageConditionEvents events) =>
        (GameManager.TryGetInstance?.PlayerProfile?.IsVIP == true) == _isVIP;
}

public sealed class MinimumCurrencyCondition : ITargetingMessageCondition
{
    [DtdSerializeField]
    internal float _value;

    [DtdSerializeField]
    internal Consumable _consumable = Consumable.Count;

    private protected override bool? IsTrue(TargetingMessageDescription message, TargetingMessageConditionEvents events) =>
        _consumable != Consumable.Count && GameManager.TryGetInstance?.PlayerProfile?.WalletProfile.GetCurrency(_consumable) >= _value;
}

public sealed class SocialConnectionCondition : ITargetingMessageCondition
{
    [DtdSerializeField]
    internal SocialType _socialType;

    [DtdSerializeField]
    internal bool _connectionRequired;

    private protected override bool? IsTrue(TargetingMessageDescription message, TargetingMessageConditionEvents events) =>
        SocialGameplayManager.TryGetInstance is { } networks && networks.IsConnected(_socialType) == _connectionRequired;
}
