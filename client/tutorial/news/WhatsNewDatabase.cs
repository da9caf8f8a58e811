using Dtd;
using Zorvik.Serialization;

namespace WhatsNew;

/// <summary>All pages about what is new.</summary>
public sealed class WhatsNewDatabase : DtdDataAsset<WhatsNewDatabaseParameters>
{
    public List<WhatsNewContainer> Containers => Instance.Containers;

    /// <summary>Returns the pages about an update.</summary>
    public WhatsNewContainer? GetVersionContainer() => Containers.Find(static container => container.VersionContainer);

    /// <summary>Returns the pages about something other than an update.</summary>
    public WhatsNewContainer? GetContainer(string containerId) =>
        Containers.Find(container => !container.VersionContainer && container.UniqueId == containerId);
}

public sealed class WhatsNewDatabaseParameters
{
    [DtdSerializeField]
    internal List<WhatsNewContainer> _containers = [];

    public List<WhatsNewContainer> Containers => _containers;
}

/// <summary>A group of pages.</summary>
public sealed class WhatsNewContainer
{
    [DtdSerializeField]
    internal bool _versionContainer = true;

    [DtdSerializeField]
    internal string _uniqueId = "";

    [DtdSerializeField]
    internal List<WhatsNewPage> _pages = [];

    public bool VersionContainer => _versionContainer;
    public string UniqueId => _uniqueId;
    public List<WhatsNewPage> Pages => _pages;
}
