using EnginePlatform = Engine.Platform;

namespace Zorvik.Odr;

/// <summary>Content that is fetched together.</summary>
[Storable]
public sealed class OdrTag
{
    public enum OdrDownloadType
    {
        Normal = 0,

        /// <summary>Ships with the game.</summary>
        PreInstalled = 1,
        Initial = 2,

        /// <summary>Fetched before it is needed.</summary>
        Prefetch = 3,
    }

    /// <summary>The size on one platform.</summary>
    [Storable]
    public sealed class OdrTagSizeDesc
    {
        [Authored]
        internal EnginePlatform _platform;

        [Authored]
        internal long _size;

        public EnginePlatform Platform => _platform;

        /// <summary>In bytes.</summary>
        public uint OdrTagSize
        {
            get => (uint)_size;
            set => _size = value;
        }

        public void AddSize(long size) => _size += size;
    }

    [Authored]
    internal string _name = "";

    [Authored]
    internal string _label = "";

    [Authored]
    internal OdrDownloadType _downloadType;

    [Authored]
    internal string _guid = "";

    [Authored]
    internal List<string> _odrTagDependencies = [];

    [Authored]
    internal List<OdrTagSizeDesc> _odrTagSizeDescs = [];

    /// <param name="guid">Ignored: each tag gets a new one.</param>
    public OdrTag(string guid, string name)
    {
        _guid = System.Guid.NewGuid().ToString();
        _name = name.Replace('/', '#').ToLowerInvariant();
    }

    private OdrTag() { }

    /// <summary>Name of the tag in lower case, with "#" for each "/".</summary>
    public string Name => _name;

    /// <summary>The label, which must be in lower case. If the tag contains only one bundle, this is the bundle's path.</summary>
    public string Label
    {
        get => _label;
        set => _label = value;
    }

    public OdrDownloadType DownloadType
    {
        get => _downloadType;
        set => _downloadType = value;
    }

    public string Guid => _guid;

    /// <summary>The ids of the tags that are also required.</summary>
    public List<string> Dependencies => _odrTagDependencies;
    public List<OdrTagSizeDesc> OdrTagSizeDescs => _odrTagSizeDescs;

    public OdrTagSizeDesc? GetSizeDesc(EnginePlatform platform) =>
        _odrTagSizeDescs.Find(size =>
            size.Platform == platform || (platform == EnginePlatform.WindowsEditor && size.Platform == EnginePlatform.WindowsPlayer)
        );

    /// <summary>Returns the size of the tag on a platform, in bytes; 0 if the platform doesn't need the tag.</summary>
    public long GetSize(EnginePlatform platform) => GetSizeDesc(platform)?.OdrTagSize ?? 0;

    public void ClearSize(EnginePlatform platform)
    {
        if (GetSizeDesc(platform) is { } size)
            size.OdrTagSize = 0;
    }

    public void AddSize(EnginePlatform platform, long size)
    {
        if (GetSizeDesc(platform) is not { } description)
        {
            description = new OdrTagSizeDesc { _platform = platform };
            _odrTagSizeDescs.Add(description);
        }
        description.AddSize(size);
    }
}

/// <summary>Assigns the bundles below a folder to one tag.</summary>
[Storable]
public sealed class OdrFolderTag
{
    [Authored]
    internal string _folder = "";

    [Authored]
    internal List<string> _foldersToExclude = [];

    [Authored]
    internal string _tagGuid = "";

    [Authored]
    internal bool _strictFolderName = true;

    private OdrTag? _tag;

    public string Folder
    {
        get => _folder;
        set => _folder = value.ToLowerInvariant();
    }

    public string Name
    {
        get => Folder;
        set => Folder = value;
    }

    public string Label => _tag?.Label ?? "";
    public List<string> FoldersToExclude => _foldersToExclude;
    public string TagGuid => _tagGuid;

    /// <summary>Whether only whole folder names match. Otherwise, "cars" also matches the folder "cars2".</summary>
    public bool StrictFolderName
    {
        get => _strictFolderName;
        set => _strictFolderName = value;
    }

    public OdrTag? Tag
    {
        get => _tag;
        set
        {
            _tag = value;
            _tagGuid = value?.Guid ?? "";
        }
    }

    public bool HasAssetBundle(string assetBundleFilePath) =>
        CheckFolderName(_folder, assetBundleFilePath, _strictFolderName)
        && !_foldersToExclude.Exists(folder => CheckFolderName(folder, assetBundleFilePath, _strictFolderName));

    public static bool CheckFolderName(string folderName, string assetBundleFilePath, bool strictMode) =>
        assetBundleFilePath.StartsWith(folderName, StringComparison.Ordinal)
        && (!strictMode || assetBundleFilePath.Length == folderName.Length || assetBundleFilePath[folderName.Length] == '/');

    public void AddFoldersToExclude(List<string> folders)
    {
        foreach (string folder in folders)
            AddFolderToExclude(folder);
    }

    public void AddFolderToExclude(string folder)
    {
        folder = folder.ToLowerInvariant();
        if (!_foldersToExclude.Contains(folder))
            _foldersToExclude.Add(folder);
    }

    /// <summary>Lists all tags that can be assigned to a folder, for a tool.</summary>
    public static void Combo(List<OdrTag> items, List<string> labels)
    {
        if (OdrManager.Instance is not { } manager)
            return;
        foreach (OdrTag tag in manager.OdrTags.Prepend(manager.DefaultOdrTag))
        {
            items.Add(tag);
            labels.Add(tag.Name);
        }
    }
}
