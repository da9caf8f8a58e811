using Database;
using Zorvik.Serialization;

namespace SeasonalContent;

public sealed class SeasonalContentCatalogData : IDatabaseData
{
    [DtdSerializeField]
    internal List<ISeasonalContentDescription> _contentsDescriptions = [];

    public List<ISeasonalContentDescription> ContentsDescriptions => _contentsDescriptions;

    public Type GetCatalogType() => typeof(SeasonalContentCatalog);

    public void OnPreSerialize(ICatalog catalog) { }

    public void OnPostDeserialize(ICatalog catalog) { }
}

/// <summary>All seasonal contents, in the order in which they were added.</summary>
public sealed class SeasonalContentCatalog : ICatalog<SeasonalContentCatalog, SeasonalContentCatalogData, SeasonalContentCatalogBuilder>
{
    public List<ISeasonalContentDescription> ContentsDescriptions => _data.ContentsDescriptions;

    public ISeasonalContentDescription? FindSeasonalContent(int contentUID)
    {
        foreach (ISeasonalContentDescription content in ContentsDescriptions)
            if (content.UniqueID == contentUID)
                return content;
        return null;
    }

    public List<T> GetContentDescriptions<T>() => [.. ContentsDescriptions.OfType<T>()];

    /// <summary>Returns the contents of exactly this type. Excludes derived types.</summary>
    public T[] FindSeasonalContents<T>()
        where T : ISeasonalContentDescription
    {
        return [.. ContentsDescriptions.Where(static content => content.GetType() == typeof(T)).Cast<T>()];
    }

    /// <summary>Adds a seasonal content at the end of the list. Removes an existing content with the same ID.</summary>
    public void AddSeasonalContent(ISeasonalContentDescription description)
    {
        RemoveSeasonalContent(description.UniqueID);
        ContentsDescriptions.Add(description);
    }

    public bool RemoveSeasonalContent(int contentUID) => ContentsDescriptions.RemoveAll(content => content.UniqueID == contentUID) > 0;

    public override void Clear()
    {
        ContentsDescriptions.Clear();
        IsCatalogLoaded = false;
    }

    public override IFileCategory[] GetFileCategories() => [IFileCategory.SeasonalContent];
}
