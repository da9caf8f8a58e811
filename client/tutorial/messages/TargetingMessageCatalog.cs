using Database;
using Zorvik.Serialization;

namespace Zorvik.Catalogs.TargetingMessage;

/// <summary>The game's own messages to players, and the minimum time between two of them.</summary>
public sealed class TargetingMessageCatalogData : StoredRecord, IDatabaseData
{
    [DtdSerializeField]
    internal List<TargetingMessageDescription> _targetMessageDescriptions = [];

    /// <summary>In hours. Zero and negative numbers mean no cooldown.</summary>
    [DtdSerializeField]
    internal int _targetingMessageGlobalCooldownIntHour = int.MinValue;

    public List<TargetingMessageDescription> Descriptions => _targetMessageDescriptions;
    public int TargetingMessageGlobalCooldownIntHour
    {
        get => _targetingMessageGlobalCooldownIntHour;
        set => _targetingMessageGlobalCooldownIntHour = value;
    }

    public Type GetCatalogType() => typeof(TargetingMessageCatalog);

    public void OnPreSerialize(ICatalog catalog) { }

    public void OnPostDeserialize(ICatalog catalog) { }

    public bool TryGetTargetingMessage(int uid, out TargetingMessageDescription? description)
    {
        description = _targetMessageDescriptions.Find(message => message.UniqueID == uid);
        return description is not null;
    }

    /// <summary>Removes the first message with this id.</summary>
    public bool TryRemoveTargetingMessage(int uid) =>
        TryGetTargetingMessage(uid, out TargetingMessageDescription? message) && _targetMessageDescriptions.Remove(message!);

    /// <summary>Adds a message at the end. It replaces any with the same id.</summary>
    public void SetTargetingMessage(TargetingMessageDescription description)
    {
        _targetMessageDescriptions.RemoveAll(message => message.UniqueID == description.UniqueID);
        _targetMessageDescriptions.Add(description);
    }

    public void SetTargetingMessages(List<TargetingMessageDescription> descriptions) => _targetMessageDescriptions = descriptions;
}

/// <summary>Holds the messages. Each file contains all messages and replaces the previous ones.</summary>
public sealed class TargetingMessageCatalog : ICatalog<TargetingMessageCatalog, TargetingMessageCatalogData, TargetingMessageCatalogBuilder>
{
    public TargetingMessageCatalogData Data
    {
        get => _data;
        set => _data = value;
    }

    public static bool HasDescriptions() => true;

    public void SetDescription(TargetingMessageDescription description) => _data.SetTargetingMessage(description);

    public bool RemoveDescription(int uniqueID) => _data.TryRemoveTargetingMessage(uniqueID);

    public override void Clear()
    {
        _data = new();
        IsCatalogLoaded = false;
    }

    public override IFileCategory[] GetFileCategories() => [IFileCategory.TargetingMessage];
}

/// <summary>Reads the messages from their file.</summary>
public sealed class TargetingMessageCatalogBuilder : ICatalogBuilder<TargetingMessageCatalog, TargetingMessageCatalogBuilder>
{
    protected override string OperationName => "Load TargetingMessage catalog";
    protected override (string Tag, string Message) UnreadableFile =>
        (nameof(TargetingMessageCatalogBuilder), " Unable to load the TargetingMessage description from file.");

    public override void PopulateHandledFileBinders(ICatalog catalog, Dictionary<IFileCategory, ICatalogBuilderFileBinder> handlers) =>
        handlers.Add(IFileCategory.TargetingMessage, new AllMessages((TargetingMessageCatalog)catalog));

    private sealed class AllMessages(TargetingMessageCatalog catalog) : ICatalogBuilderFileBinder
    {
        public void DeleteFilesIncremental(List<MetaFile> metaFiles) => metaFiles.ForEach(file => catalog.RemoveDescription(file.UniqueId));

        public void UpdateFilesIncremental(HashSet<IFile> files)
        {
            foreach (IFile file in files)
                LoadFile(file);
        }

        /// <summary>Loads all messages. A file that can't be read changes nothing.</summary>
        public void LoadFile(IFile fileToLoad)
        {
            try
            {
                if (DtdTools.Deserialize<TargetingMessageCatalogData>(fileToLoad.BytesContent ?? []) is { } messages)
                    catalog.Data = messages;
            }
            catch (Exception error) when (error is not OutOfMemoryException)
            {
                Logger.LogError(nameof(TargetingMessageCatalogBuilder), $"Can't read file {fileToLoad.Name} : {error.Message}", error);
            }
        }
    }
}
