using Zorvik.Brenik.Catalogs.MapElement;

namespace NewContent;

/// <summary>Receives reports of new content, but ignores them: no badge is displayed. Also clears the data that earlier versions stored.</summary>
public sealed class NewContentManager : Singleton<NewContentManager>, INewContent
{
    public static readonly string NewContentsPlayerPrefKey = "NCNodes";

    [Authored]
    internal UINewContentSpot? _nodeSpotTemplate; // Stored; nothing reads it.

    private readonly List<(string Hash, NodeSpecificType Type)> _newContents = [];

    public UINewContentSpot? NodeSpotTemplate
    {
        get => _nodeSpotTemplate;
        set => _nodeSpotTemplate = value;
    }

    public NewContentData? RegisterNewNode(NewContentNode node) => null;

    public void UnregisterNode(NewContentNode nodeToRemove) { }

    /// <summary>Called to mark a menu button as new, for example the one for missions. Does nothing and returns false.</summary>
    public bool TryAddNewContent(NodeSpecificType type, int count) => false;

    public void AddNewContent(string hash, NodeSpecificType type, int count) { }

    public void MarkContentAsSeen(NewContentNode nodeSeen) { }

    public void MarkContentAsSeen(NewContentData? data) { }

    public NewContentData? FindRightData(string hash, NodeSpecificType type) => null;

    public UINewContentSpot? InstantiateSpot(Transform parent, SpotSize size, SpotType type) => null;

    public bool IsDataInNewContents(NewContentData data) => false;

    void INewContent.Announce(int uniqueId)
    {
        (string hash, NodeSpecificType type) = GetNode(uniqueId);
        AddNewContent(hash, type, 1);
    }

    void INewContent.Withdraw(int uniqueId)
    {
        (string hash, NodeSpecificType type) = GetNode(uniqueId);
        MarkContentAsSeen(FindRightData(hash, type));
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnAppPause(bool paused)
    {
        if (paused)
            SaveNewContents();
    }

    protected override void OnAppQuit() => SaveNewContents();

    private void SaveNewContents()
    {
        StoredPrefsHelper.SetString(
            NewContentsPlayerPrefKey,
            string.Join(';', _newContents.Select(static each => $"{each.Hash}/{each.Type}"))
        );
        StoredPrefsHelper.Save();
    }

    /// <summary>Returns the badge of a map location, which is either a championship or a car dealer.</summary>
    private static (string Hash, NodeSpecificType Type) GetNode(int uniqueId) =>
        MapElementCatalog.Current?.ContainsLevel(uniqueId) == true
            ? (NewContentHashFactory.GenerateCarDealerHash(uniqueId), NodeSpecificType.CarDealerIcon)
            : (NewContentHashFactory.GenerateChampionshipHash(uniqueId), NodeSpecificType.Championship);
}
