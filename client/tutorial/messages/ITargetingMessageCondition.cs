using QuorProfile;
using SeasonalContent;
using Zorvik.Serialization;

namespace Zorvik.Catalogs.TargetingMessage;

/// <summary>What is known when messages are looked for.</summary>
public sealed class TargetingMessageConditionEvents
{
    public bool ChangedLeague { get; set; }
    public int PreviousLeague { get; set; } = -1;
    public int NewLeague { get; set; } = -1;

    /// <summary>What the player has seen.</summary>
    public List<TargetingMessageProfile.TargetingMessage>? MessagesReceived { get; set; }
}

/// <summary>Something that has to be true of the player, and perhaps something else behind it.</summary>
public abstract class ITargetingMessageCondition : StoredRecord
{
    public enum LogicalOperator
    {
        AND = 0,
        OR = 1,
    }

    public enum Operator
    {
        SuperiorOrEqual = 0,
        Superior = 1,
        Equal = 2,
        InferiorOrEqual = 3,
        Inferior = 4,
    }

    [DtdSerializeField] internal bool _hasComplementaryCondition;
    [DtdSerializeField] internal ITargetingMessageCondition? _complementaryCondition;

    /// <summary>Between this and what lies behind it.</summary>
    [DtdSerializeField] internal LogicalOperator _operator = LogicalOperator.OR;

    public ITargetingMessageCondition? ComplementaryCondition => _hasComplementaryCondition ? _complementaryCondition : null;

    protected static DateTime Now => SeasonalManager.GetSeasonalUTCNow();

    /// <summary>Whether it asks for the day. It can't be answered then before the services have told the time.</summary>
    private protected virtual bool NeedsClock => true;

    /// <summary>What counts meanwhile; null when it is false whatever lies behind it.</summary>
    private protected virtual bool? WithoutClock => false;

    /// <summary>What lies behind is only asked if it can change the answer.</summary>
    public bool Evaluate(TargetingMessageDescription message, TargetingMessageConditionEvents events)
    {
        if ((NeedsClock && !ZorvikTime.HasInstance ? WithoutClock : IsTrue(message, events)) is not { } isTrue) return false;
        if (ComplementaryCondition is not { } next) return isTrue;
        return _operator == LogicalOperator.OR ? isTrue || next.Evaluate(message, events) : isTrue && next.Evaluate(message, events);
    }

    public bool HasComplementaryConditionOfType<T>() where T : ITargetingMessageCondition =>
        ComplementaryCondition is { } next && (next is T || next.HasComplementaryConditionOfType<T>());

    public static bool Compare(Operator comparison, int value1, int value2) => comparison switch
    {
        Operator.SuperiorOrEqual => value1 >= value2,
        Operator.Superior => value1 > value2,
        Operator.Equal => value1 == value2,
        Operator.InferiorOrEqual => value1 <= value2,
        Operator.Inferior => value1 < value2,
        _ => false,
    };

    /// <summary>Null when it is false whatever lies behind it.</summary>
    private protected abstract bool? IsTrue(TargetingMessageDescription message, TargetingMessageConditionEvents events);

    /// <summary>When the player saw the message last, and how often he has.</summary>
    private protected static TargetingMessageProfile.TargetingMessage? FindReceived(TargetingMessageDescription message, TargetingMessageConditionEvents events) =>
        events.MessagesReceived?.Find(seen => seen.MessageId == $"{message.UniqueID}");

    /// <summary>Months of the calendar, whatever the days.</summary>
    private protected static int MonthsSince(DateTime last) => (Now.Year - last.Year) * 12 + Now.Month - last.Month;
}
