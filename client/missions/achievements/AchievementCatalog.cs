/*
 * Holds at most one achievement description and connects it to the loading of catalogs. The data
 * class stores the description, and the catalog reads and writes it there through `_data`. The
 * builder registers a file binder whose delegates list, set and remove that same description.
 * Until one is set, a lookup by achievement id returns null.
 */
using Database;
using Zorvik.Serialization;

namespace Zorvik.Achievements;

public sealed class AchievementCatalogData : IDatabaseData
{
    [DtdSerializeField]
    internal AchievementDescription? _achievementDescription;

    public AchievementDescription? Description
    {
        get => _achievementDescription;
        set => _achievementDescription = value;
    }

    public Type GetCatalogType() => typeof(AchievementCatalog);

    public void OnPreSerialize(ICatalog catalog) { }

    public void OnPostDeserialize(ICatalog catalog) { }
}

/// <summary>The catalog of achievements.</summary>
public sealed class AchievementCatalog : ICatalog<AchievementCatalog, AchievementCatalogData, AchievementCatalogBuilder>
{
    public AchievementDescription? Description
    {
        get => _data.Description;
        set => _data.Description = value;
    }

    public bool HasDescription() => Description is not null;

    public AchievementDescription? GetDescription() => Description;

    public void SetDescription(AchievementDescription description) => Description = description;

    /// <summary>Returns the achievement with this id.</summary>
    /// <param name="achievementId">The id in the platform's service.</param>
    public Achievement? GetDescription(string achievementId) => Description?.GetAchievement(achievementId);

    /// <summary>
    /// Compares ids only, so a different instance with the same UniqueID also removes the stored
    /// description.
    /// </summary>
    public bool RemoveDescription(AchievementDescription description) => RemoveDescription(description.UniqueID);

    /// <summary>Removes the description with all achievements if it has this id.</summary>
    public bool RemoveDescription(int descriptionId)
    {
        // Without a description the left side is null, which differs from any int, so the method
        // returns false.
        if (Description?.UniqueID != descriptionId)
            return false;
        Description = null;
        return true;
    }

    public override void Clear()
    {
        Description = null;
        // The flag falls together with the description, so an emptied catalog doesn't count as
        // loaded.
        IsCatalogLoaded = false;
    }

    public override IFileCategory[] GetFileCategories() => [IFileCategory.Achievement];
}

/// <summary>Loads the achievements from their file.</summary>
public sealed class AchievementCatalogBuilder : ICatalogBuilder<AchievementCatalog, AchievementCatalogBuilder>
{
    protected override string OperationName => "Load Achievement catalog";
    protected override (string Tag, string Message) UnreadableFile =>
        ("[AchievementCatalogBuilder]", " Unable to load the Achievement description from file.");

    public override void PopulateHandledFileBinders(ICatalog catalog, Dictionary<IFileCategory, ICatalogBuilderFileBinder> handlers)
    {
        // The delegates below capture this instance and read Description when they are called, so
        // a description set later is seen too. `Add` throws if the category already has a handler.
        var own = (AchievementCatalog)catalog;
        handlers.Add(
            IFileCategory.Achievement,
            new CatalogBuilderGenericFileBinder<AchievementCatalog, AchievementDescription>(
                () => own.Description is { } description ? [description] : [],
                own.SetDescription,
                own.RemoveDescription
            )
        );
    }
}
