using static Purchase.CustomPurchaseType;

namespace Purchase;

/// <summary>Makes the entries of each custom type.</summary>
public static class CustomDescriptionFactory
{
    private static readonly Dictionary<CustomPurchaseType, (Type Class, Func<CustomDescription> New, bool IsUnique)> _kinds = new()
    {
        [Time] = Kind<TimeUnitDescription>(TimeUnitDescription.IsUnique),
        [Rewind] = Kind<RewindUnitDescription>(RewindUnitDescription.IsUnique),
        [DailyEventReroll] = Kind<DailyEventRerollDescription>(DailyEventRerollDescription.IsUnique),
        [DailyEventRetry] = Kind<DailyEventRetryDescription>(DailyEventRetryDescription.IsUnique),
        [RecreativeActivity] = Kind<RecreativeActivityDescription>(RecreativeActivityDescription.IsUnique),
        [SocialAction] = Kind<SocialActionDescription>(),
        [Tier] = Kind<TierDescription>(TierDescription.IsUnique),
        [ESportsEntry] = Kind<ESportsEntryDescription>(),
        [PerformancePartsPack] = Kind<PerformancePartsPackDescription>(),
        [DailyPart] = Kind<DailyPartPackDescription>(),
        [LeaguePack] = Kind<LeaguePackDescription>(),
        [GrandPrixRetry] = Kind<GpEventRetryDescription>(GpEventRetryDescription.IsUnique),
        [CustomPurchaseType.SeasonPass] = Kind<SeasonPassPackDescription>(),
        [PhysicalReward] = Kind<PhysicalRewardDescription>(),
        [SpecialEventPack] = Kind<SpecialEventPackDescription>(),
        [SpecializedPack] = Kind<SpecializedPackDescription>(),
    };

    public static CustomDescription InstantiateFromType(CustomPurchaseType customType) => Find(customType).New();

    /// <summary>The thing itself if it is of the type's class, else null.</summary>
    public static CustomDescription? InstantiateFromType(CustomPurchaseType customType, IPurchasable? instance) =>
        Find(customType).Class.IsInstanceOfType(instance) ? (CustomDescription?)instance : null;

    public static bool IsUnique(CustomPurchaseType customType) => _kinds.TryGetValue(customType, out var kind) && kind.IsUnique;

    private static (Type Class, Func<CustomDescription> New, bool IsUnique) Kind<T>(bool isUnique = false) where T : CustomDescription, new() =>
        (typeof(T), static () => new T(), isUnique);

    private static (Type Class, Func<CustomDescription> New, bool IsUnique) Find(CustomPurchaseType customType) =>
        _kinds.TryGetValue(customType, out var kind) ? kind : throw new NotImplementedException($"Nothing of the type {customType} can be made.");
}
