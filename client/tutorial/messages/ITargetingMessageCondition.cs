using QuorProfile;
using SeasonalContent;
using Zorvik.Serialization;

namespace Zorvik.Catalogs.TargetingMessage;

/// <summary>Data for evaluating the conditions of messages.</summary>
public sealed class TargetingMessageConditionEvents
{
    public bool ChangedLeague { get; set; }
    public int PreviousLeague { get; set; } = -1;
    public int NewLeague { get; set; } = -1;

    /// <summary>Messages that the player has seen.</summary>
    public List<TargetingMessageProfile.TargetingMessage>? MessagesReceived { get; set; }
}

/// <summary>A condition that the player must meet. It may be combined with a complementary one.</summary>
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

    [DtdSerializeField]
    internal bool _hasComplementaryCondition;

    [DtdSerializeField]
    internal ITargetingMessageCondition? _complementaryCondition;

    /// <summary>Combines this condition with the complementary one.</summary>
    [DtdSerializeField]
    internal LogicalOperator _operator = LogicalOperator.OR;

    public ITargetingMessageCondition? ComplementaryCondition => _hasComplementaryCondition ? _complementaryCondition : null;

    protected static DateTime Now => SeasonalManager.GetSeasonalUTCNow();

    /// <summary>Whether the condition is only evaluated if the game has a clock (<see cref="ZorvikTime"/>).</summary>
    private protected virtual bool NeedsClock => true;

    /// <summary>The result if the game has no clock. Null means false regardless of the complementary condition.</summary>
    private protected virtual bool? WithoutClock => false;

    /// <summary>Returns the combined result of this condition and the complementary one.</summary>
    public bool Evaluate(TargetingMessageDescription message, TargetingMessageConditionEvents events)
    {
        bool? result = NeedsClock && !ZorvikTime.HasInstance ? WithoutClock : IsTrue(message, events);
        if (result is not { } isTrue)
            return false;
        if (ComplementaryCondition is not { } next)
            return isTrue;
        return _operator == LogicalOperator.OR ? isTrue || next.Evaluate(message, events) : isTrue && next.Evaluate(message, events);
    }

    public bool HasComplementaryConditionOfType<T>()
        where T : ITargetingMessageCondition
    {
        return ComplementaryCondition is { } next && (next is T || next.HasComplementaryConditionOfType<T>());
    }

    public static bool Compare(Operator comparison, int value1, int value2) =>
        comparison switch
        {
            Operator.SuperiorOrEqual => value1 >= value2,
            Operator.Superior => value1 > value2,
            Operator.Equal => value1 == value2,
            Operator.InferiorOrEqual => value1 <= value2,
            Operator.Inferior => value1 < value2,
            _ => false,
        };

    /// <summary>Evaluates this condition without the complementary one. Null means false regardless of the complementary condition.</summary>
    private protected abstract bool? IsTrue(TargetingMessageDescription message, TargetingMessageConditionEvents events);

    /// <summary>Returns when the player last saw the message, and how often. Null if they never saw it.</summary>
    private protected static TargetingMessageProfile.TargetingMessage? FindReceived(
        TargetingMessageDescription message,
        TargetingMessageConditionEvents events
    ) => events.MessagesReceived?.Find(seen => seen.MessageId == $"{message.UniqueID}");

    /// <summary>Returns the difference in calendar months, regardless of the days.</summary>
    private protected static int MonthsSince(DateTime last) => (Now.Year - last.Year) * 12 + Now.Month - last.Month;
}
