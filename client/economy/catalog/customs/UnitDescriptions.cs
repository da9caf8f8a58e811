namespace Purchase;

/// <summary>Base class of entries that aren't divided into kinds, so <see cref="CustomDescription.MatchSegregation"/> always returns true.</summary>
public abstract class UndividedDescription(CustomPurchaseType customType) : CustomDescription(customType)
{
    public override bool MatchSegregation(int flag) => true;
}

/// <summary>Shortens a timed job by a minute.</summary>
public sealed class TimeUnitDescription() : CustomDescription(CustomPurchaseType.Time)
{
    /// <summary>The kinds of jobs that the purchase can shorten.</summary>
    [Flags]
    public enum TimeUnitType
    {
        Default = 1,
        Repair = 2,
    }
}

/// <summary>One rewind of a race.</summary>
public sealed class RewindUnitDescription() : UndividedDescription(CustomPurchaseType.Rewind)
{
    public static new bool IsUnique => true;
}

/// <summary>Replaces today's daily events with others.</summary>
public sealed class DailyEventRerollDescription : UndividedDescription
{
    public DailyEventRerollDescription()
        : base(CustomPurchaseType.DailyEventReroll) => (_type, _instantRewards) = (PurchaseType.DailyEventReroll, true);

    public static new bool IsUnique => true;
}

/// <summary>Another attempt at a daily event.</summary>
public sealed class DailyEventRetryDescription : UndividedDescription
{
    public DailyEventRetryDescription()
        : base(CustomPurchaseType.DailyEventRetry) => (_type, _instantRewards) = (PurchaseType.DailyEventRetry, true);

    public static new bool IsUnique => true;
}

public sealed class RecreativeActivityDescription() : UndividedDescription(CustomPurchaseType.RecreativeActivity);

/// <summary>A reward for a social action, such as connecting to a social network.</summary>
public sealed class SocialActionDescription() : CustomDescription(CustomPurchaseType.SocialAction)
{
    [Flags]
    public enum SocialActionType
    {
        Connection = 1,
        PublicationLevelUp = 2,
        PublicationRace = 4,
        GodfatherLevelUp = 8,
        GodfatherFirstConnection = 16,
        SocialNetworkLike = 32,
        MediumImportantShare = 64,
    }
}

/// <summary>The reward for finishing a tier of a car event.</summary>
public sealed class TierDescription() : UndividedDescription(CustomPurchaseType.Tier);

public sealed class ESportsEntryDescription() : CustomDescription(CustomPurchaseType.ESportsEntry);

/// <summary>Another attempt at an event of a grand prix.</summary>
public sealed class GpEventRetryDescription() : CustomDescription(CustomPurchaseType.GrandPrixRetry)
{
    public enum EventRetryType
    {
        Unknown = 0,
        SessionAttempt = 1,
        SerieRetry = 2,
    }
}
