/*
 * Keeps one table from purchase type to the class, the constructor and the uniqueness of its
 * entries, filled by DescribeKind. Both InstantiateFromType overloads go through Find, which
 * throws for a type without a row, whereas IsUnique answers false for it. The overload with an
 * instance creates nothing: it checks the class and returns the same object. The check accepts
 * derived classes too, so a SpecializedPackDescription passes as SpecialEventPack.
 */
using static Purchase.CustomPurchaseType;

namespace Purchase;

/// <summary>Creates purchase catalog entries of a given <see cref="CustomPurchaseType"/>.</summary>
public static class CustomDescriptionFactory
{
    /// <summary>
    /// Default, FirstTime, Tutorial, ThemedPack and DailyMissionRetry have no row. IsUnique is
    /// passed by hand because this static property can't be read through the type parameter T; a
    /// row that omits it counts as not unique.
    /// </summary>
    private static readonly Dictionary<CustomPurchaseType, (Type Class, Func<CustomDescription> New, bool IsUnique)> _kinds = new()
    {
        [Time] = DescribeKind<TimeUnitDescription>(TimeUnitDescription.IsUnique),
        [Rewind] = DescribeKind<RewindUnitDescription>(RewindUnitDescription.IsUnique),
        [DailyEventReroll] = DescribeKind<DailyEventRerollDescription>(DailyEventRerollDescription.IsUnique),
        [DailyEventRetry] = DescribeKind<DailyEventRetryDescription>(DailyEventRetryDescription.IsUnique),
        [RecreativeActivity] = DescribeKind<RecreativeActivityDescription>(RecreativeActivityDescription.IsUnique),
        [SocialAction] = DescribeKind<SocialActionDescription>(),
        [Tier] = DescribeKind<TierDescription>(TierDescription.IsUnique),
        [ESportsEntry] = DescribeKind<ESportsEntryDescription>(),
        [PerformancePartsPack] = DescribeKind<PerformancePartsPackDescription>(),
        [DailyPart] = DescribeKind<DailyPartPackDescription>(),
        [LeaguePack] = DescribeKind<LeaguePackDescription>(),
        [GrandPrixRetry] = DescribeKind<GpEventRetryDescription>(GpEventRetryDescription.IsUnique),
        [CustomPurchaseType.SeasonPass] = DescribeKind<SeasonPassPackDescription>(),
        [PhysicalReward] = DescribeKind<PhysicalRewardDescription>(),
        [SpecialEventPack] = DescribeKind<SpecialEventPackDescription>(),
        [SpecializedPack] = DescribeKind<SpecializedPackDescription>(),
    };

    /// <summary>
    /// Returns a new entry on each call, with only the defaults that its constructors and field
    /// initialisers set.
    /// </summary>
    public static CustomDescription InstantiateFromType(CustomPurchaseType customType) => Find(customType).New();

    /// <summary>Returns the instance if it is of the type's class, otherwise null.</summary>
    public static CustomDescription? InstantiateFromType(CustomPurchaseType customType, IPurchasable? instance) =>
        Find(customType).Class.IsInstanceOfType(instance) ? (CustomDescription?)instance : null;

    public static bool IsUnique(CustomPurchaseType customType) => _kinds.TryGetValue(customType, out var kind) && kind.IsUnique;

    private static (Type Class, Func<CustomDescription> New, bool IsUnique) DescribeKind<T>(bool isUnique = false)
        where T : CustomDescription, new()
    {
        return (typeof(T), static () => new T(), isUnique);
    }

    /// <summary>
    /// ThemedPack, for example, has no row and ends in the exception.
    /// </summary>
    private static (Type Class, Func<CustomDescription> New, bool IsUnique) Find(CustomPurchaseType customType) =>
        _kinds.TryGetValue(customType, out var kind) ? kind : throw new NotImplementedException($"Unknown type {customType}.");
}
