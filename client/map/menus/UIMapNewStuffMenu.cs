using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Localization;
using Zorvik.UI;

/// <summary>Shows cards with the content of a newly unlocked zone.</summary>
public sealed class UIMapNewStuffMenu : IMenu
{
    private const string _locTextCarDealerTitle = "MENUMAPNEWSTUFF_CARDEALERTITLE";
    private const string _locTextCarDealerBody = "MENUMAPNEWSTUFF_CARDEALERBODY";
    private const string _locTextChampTitle = "MENUMAPNEWSTUFF_NEWCHAMPSTITLESINGULAR";
    private const string _locTextChampTitlePlural = "MENUMAPNEWSTUFF_NEWCHAMPSTITLE";
    private const string _locTextChampCategoryBody = "MENUMAPNEWSTUFF_CHAMPIONSHIPBODY";
    private const string _locTextChampCategoryBodyPlural = "MENUMAPNEWSTUFF_CHAMPIONSHIPBODYPLURAL";
    private const string _locTextChampGlobalBody = "MENUMAPNEWSTUFF_NEWCHAMPSDESCSINGULAR";
    private const string _locTextChampGlobalBodyPlural = "MENUMAPNEWSTUFF_NEWCHAMPSDESC";
    private const string CarCategory = "%%carCategory%%";
    private const string Count = "%%count%%";

    [Authored]
    internal GridLayoutGroupDynamic _content = null!;

    [Authored]
    internal ScrollRectSnap _scrollRect = null!;

    [Authored]
    internal MapNewStuffDatabase _mapNewStuffDatabase = null!;

    /// <summary>Whether all championships share one card instead of one for each class.</summary>
    [Authored]
    internal bool _mergeEventCategories;

    private readonly List<MapNewStopItemInfos> _elementList = [];
    private UIMapNewStuffItem? _firstItem;

    public void Init(int zoneUniqueId)
    {
        DeleteElements();
        _elementList.AddRange(GetZoneStuff(zoneUniqueId));
        _scrollRect.NbElement = _content.NbVirtualChildren = _elementList.Count;
        _content.Reinit(keepPosition: false);
        _scrollRect.Reinit();
        _scrollRect.SetNormalizedPosition(0f);
        if (_elementList.Count <= 1)
            AllowEscape(true);
    }

    public bool IsOnLastItem() => _scrollRect.IsOnLastItem();

    public void ScrollToNext() => _scrollRect.ScrollToNext();

    public void ScrollToPrevious() => _scrollRect.ScrollToPrevious();

    public override SceneObject? GetFirstSelectable() => _firstItem != null ? _firstItem!.SceneObject : null;

    public void OnButtonClose() => OnCancel(null);

    /// <summary>Returns the cards for car dealers, followed by those for championships.</summary>
    internal List<MapNewStopItemInfos> GetZoneStuff(int zoneUniqueId)
    {
        if (MapElementCatalog.Current is not { } catalog || !catalog.ContainsZone(zoneUniqueId))
            return [];
        Zone zone = catalog.FindZone(zoneUniqueId)!;
        List<MapNewStopItemInfos> cards = [];
        foreach (int id in zone.LevelList)
            if (
                catalog.ContainsLevel(id)
                && catalog.FindLevel(id) is CarDealer { IsVisible: true } dealer
                && CreateCarDealerInfo(dealer) is { } card
            )
                cards.Add(card);

        int number = 0;
        Dictionary<Class, int> classes = [];
        List<Class> order = [];
        foreach (int id in zone.EventList)
        {
            if (!catalog.ContainsEvent(id) || catalog.FindMapElementEvent(id) is not ChampionshipSolo { IsVisible: true } championship)
                continue;
            number++;
            for (int i = 0; i < championship.VehicleClasses.Count; i++)
                Add(championship.VehicleClasses.GetByte(i));
            for (int i = 0; i < championship.VehicleSubClasses.Count; i++)
                Add(Catalog.ClassesBySubClass[championship.VehicleSubClasses.GetByte(i)]);
        }
        if (_mergeEventCategories)
            cards.Add(CreateChampionshipInfo([.. order], zoneUniqueId, number));
        else
            cards.AddRange(order.Select(each => CreateChampionshipInfo([each], zoneUniqueId, classes[each])));
        return cards;

        void Add(Class vehicleClass)
        {
            if (!classes.TryAdd(vehicleClass, 1))
                classes[vehicleClass]++;
            else
                order.Add(vehicleClass);
        }
    }

    protected override void OnWake()
    {
        base.OnWake();
        _content.InitCell += OnInitCell;
        _content.DeInitCell += OnDeInitCell;
        _scrollRect.SnapDone += OnSnapDone;
    }

    protected override void OnDestroy()
    {
        _content.InitCell -= OnInitCell;
        _content.DeInitCell -= OnDeInitCell;
        _scrollRect.SnapDone -= OnSnapDone;
        _firstItem = null;
        DeleteElements();
        base.OnDestroy();
    }

    private MapNewStopItemInfos? CreateCarDealerInfo(CarDealer dealer) =>
        dealer.GetSubClassList(checkVehicleExist: false) is [var first, ..]
            ? new MapNewStopItemInfos(
                _mapNewStuffDatabase.GetCarDealerFileName(dealer.UniqueID),
                LocalizationTools.GetText(_locTextCarDealerTitle),
                LocalizationTools.GetText(_locTextCarDealerBody).Replace(CarCategory, $"{first}", StringComparison.Ordinal)
            )
            : null;

    private MapNewStopItemInfos CreateChampionshipInfo(Class[] champClasses, int zoneUniqueId, int number)
    {
        bool isPlural = number > 1;
        string bodyText = (_mergeEventCategories, isPlural) switch
        {
            (true, true) => _locTextChampGlobalBodyPlural,
            (true, false) => _locTextChampGlobalBody,
            (false, true) => _locTextChampCategoryBodyPlural,
            (false, false) => _locTextChampCategoryBody,
        };
        string body = LocalizationTools.GetText(bodyText);
        return new MapNewStopItemInfos(
            _mapNewStuffDatabase.GetChampionshipFileName(champClasses.DefaultIfEmpty(Class.A).Max(), zoneUniqueId),
            LocalizationTools.GetText(isPlural ? _locTextChampTitlePlural : _locTextChampTitle),
            body.Replace(Count, $"{number}", StringComparison.Ordinal)
                .Replace(CarCategory, string.Join(',', champClasses), StringComparison.Ordinal)
        );
    }

    private void OnInitCell(UiRect cell, int id)
    {
        UIMapNewStuffItem card = cell.GetComponent<UIMapNewStuffItem>()!;
        card.CloseButton += OnButtonClose;
        if (id == 0)
        {
            _firstItem = card;
            SetCurrentSelectable(card.SceneObject);
        }
        card.InitializeItem(_elementList[id], id >= _elementList.Count - 1, _scrollRect, id);
    }

    private void OnDeInitCell(UiRect cell, int id) => cell.GetComponent<UIMapNewStuffItem>()!.Uninit();

    private void OnSnapDone(int element) => AllowEscape(_scrollRect.NbElement == element + 1);

    private void AllowEscape(bool allowed)
    {
        if (MenuContext is MenuContextMapNewStuff context)
            context.CanEscape = allowed;
    }

    private void DeleteElements()
    {
        foreach (MapNewStopItemInfos element in _elementList)
            element.Delete();
        _elementList.Clear();
    }
}
