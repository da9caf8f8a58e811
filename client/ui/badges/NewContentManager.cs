using Zorvik.Brenik.Catalogs.MapElement;

namespace NewContent;

/// <summary>
/// Is told of all that is new, and of what the player has seen. This game marks nothing with it: no report is kept and no badge is shown, and what
/// is stored of former ones is emptied.
/// </summary>
public sealed class NewContentManager : Singleton<NewContentManager>, INewContent
{
    public static readonly string NewContentsPlayerPrefKey = "NCNodes";

    [Authored(Optional = true)] internal UINewContentSpot? _nodeSpotTemplate; // Stored; nothing reads it.

    private readonly List<(string Hash, NodeSpecificType Type)> _newContents = [];

    public UINewContentSpot? NodeSpotTemplate { get => _nodeSpotTemplate; set => _nodeSpotTemplate = value; }

    public NewContentData? RegisterNewNode(NewContentNode node) => null;

    public void UnregisterNode(NewContentNode nodeToRemove)
    {
    }

    /// <summary>For what has a name of its own.</summary>
    public bool TryAddNewContent(NodeSpecificType type, int count) => false;

    public void AddNewContent(string hash, NodeSpecificType type, int count)
    {
    }

    public void MarkContentAsSeen(NewContentNode nodeSeen)
    {
    }

    public void MarkContentAsSeen(NewContentData? data)
    {
    }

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
        if (paused) SaveNewContents();
    }

    protected override void OnAppQuit() => SaveNewContents();

    private void SaveNewContents()
    {
        StoredPrefsHelper.SetString(NewContentsPlayerPrefKey, string.Join(';', _newContents.Select(static each => $"{each.Hash}/{each.Type}")));
        StoredPrefsHelper.Save();
    }

    /// <summary>Championships and dealers are the places of the map.</summary>
    private static (string Hash, NodeSpecificType Type) GetNode(int uniqueId) => MapElementCatalog.Current?.ContainsLevel(uniqueId) == true
        ? (NewContentHashFactory.GenerateCarDealerHash(uniqueId), NodeSpecificType.CarDealerIcon)
        : (NewContentHashFactory.GenerateChampionshipHash(uniqueId), NodeSpecificType.Championship);
}
