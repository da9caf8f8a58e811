using System.Collections;
using Purchase;
using Store;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>All teams side by side, with the items that the player can buy or choose. One team is in view.</summary>
public sealed class ShopPopupTeamSection : IShopPopupContent
{
    [Authored]
    internal UIScrollRectStepped _scrollRectStepped = null!;

    [Authored]
    internal TeamShopSlide _slideTemplate = null!;

    /// <summary>The line between two teams. It belongs to a slide, because the scroll view would stop at a separate object.</summary>
    [Authored]
    internal Image? _teamSeparatorTemplate;

    [Authored]
    internal Transform _parentTransform = null!;

    [Authored]
    internal SceneObject _loadingLayer = null!;

    // Shared by all slides.
    [Authored]
    internal PerformancePartUILite? _performancePartBigCard;

    [Authored]
    internal SceneObject? _performancePartBigCardGo;

    private readonly List<TeamShopSlide> _slides = [];
    private IQuorStoreItem? _itemToDisplay;
    private int _shown = -1;
    private bool _isBuilding;
    private bool _showsLastSeason;

    /// <summary>The date of the displayed offers, in UTC.</summary>
    private DateTime _shownDate;

    public bool IsListInitialized { get; private set; }

    public override void Init(IQuorStoreItem itemToDisplay)
    {
        _itemToDisplay = itemToDisplay;
        InitTitle(itemToDisplay);
        if (_performancePartBigCardGo != null)
            _performancePartBigCardGo.SetActive(false);
        if (IsListInitialized && _showsLastSeason == ShouldSetupNewSeasonOfferMode())
        {
            RefreshShopSlide();
            ShowTeam();
            return;
        }
        StartBuilding();
    }

    public override void InitTitle(IQuorStoreItem item)
    {
        base.InitTitle(item);
        if (_overrideTitle != null && PassGifts.Title is { Length: > 0 } chosen)
            _overrideTitle.Text = chosen;
    }

    public void RefreshShopSlide()
    {
        if (IsListInitialized)
            _slides.ForEach(static slide => slide.Refresh());
    }

    /// <summary>Returns whether the player can still choose the car of the pass.</summary>
    public static bool ShouldSetupSeasonPassMode() => PassGifts.IsCarAvailable;

    /// <summary>Returns whether the player can choose a helmet of the last season.</summary>
    public static bool ShouldSetupNewSeasonOfferMode() => PassGifts.IsOldHelmetNext;

    // Bound to the arrows, and to the large card.
    public void OnNextPressed() => _scrollRectStepped.GoToNext(raiseCallback: true);

    public void OnPreviousPressed() => _scrollRectStepped.GoToPrevious(raiseCallback: true);

    public void OnBigCardPressed() => _performancePartBigCardGo!.SetActive(false);

    /// <summary>
    /// Makes only the team in view selectable, so that keys stay on it. On a new day, replaces all offers, because promotions begin and end at midnight.
    /// </summary>
    protected override void OnFrame()
    {
        // A purchase still has to update its slide.
        if (IsListInitialized && _shownDate != ShopHelpers.UtcNow.Date && CashShopManager.TryGetInstance is not { IsPurchasePending: true })
        {
            // Return to the team in view afterwards.
            _itemToDisplay = _slides.ElementAtOrDefault(_scrollRectStepped.Selected)?._carPack.StoreItem ?? _itemToDisplay;
            StartBuilding();
        }
        if (!IsListInitialized || _shown == _scrollRectStepped.Selected)
            return;
        _shown = _scrollRectStepped.Selected;
        for (int i = 0; i < _slides.Count; i++)
            if (_slides[i].GetComponent<CanvasGroup>() is { } group)
                group.Interactable = i == _shown;
    }

    protected override void OnDestroy()
    {
        _slides.Clear();
        base.OnDestroy();
    }

    /// <summary>Returns the offers for cars: the discounted versions during a promotion, otherwise the normal ones.</summary>
    private static IEnumerable<IQuorStoreItem> FindOffers() =>
        QuorStoreManager.TryGetInstance is not { } store ? [] : store.GetStoreItems().Where(IsCurrentCarOffer);

    private static bool IsCurrentCarOffer(IQuorStoreItem item)
    {
        if (!item.ShowInCashShop || item.Purchasable is not StoreDescription offer || !offer.HasTag(ServerTag.Car))
            return false;
        if (ShopHelpers.RetrieveVehicleBundleFromStoreDesc(offer) is null)
            return false;
        bool isPromotion = ShopHelpers.GetPromoDescription(offer, anyTime: false, ShopContentType.CarPack) is not null;
        return offer.IsPromo == isPromotion;
    }

    private void StartBuilding()
    {
        _loadingLayer.SetActive(true);
        if (_isBuilding)
            return;
        _isBuilding = true;
        RoutineManager.Start(InitAsync());
    }

    /// <summary>Creates one team per frame.</summary>
    private IEnumerator InitAsync()
    {
        yield return null;
        if (this == null)
            yield break;
        ClearSlides();
        bool isGift = ShouldSetupSeasonPassMode();
        _showsLastSeason = ShouldSetupNewSeasonOfferMode();
        _shownDate = ShopHelpers.UtcNow.Date;
        foreach (IQuorStoreItem item in FindOffers().ToArray())
        {
            if (this == null)
                yield break;
            TeamShopSlide slide = Clone(_slideTemplate, _parentTransform);
            slide.SceneObject.SetActive(true);
            slide.PerformancePartBigCard = _performancePartBigCard;
            slide.PerformancePartBigCardGo = _performancePartBigCardGo;
            if (isGift)
                slide.InitForSeasonPass(item);
            else if (_showsLastSeason)
                slide.InitForNewSeasonOffer(item);
            else
                slide.Init(item);
            _slides.Add(slide);
            yield return null;
        }
        if (this == null)
            yield break;
        if (_slides.Count > 0)
            SortTeamSlides(_showsLastSeason);
        _scrollRectStepped.UpdateLayout();
        _isBuilding = false;
        IsListInitialized = true;
        ShowTeam();
        _loadingLayer.SetActive(false);
    }

    private void ClearSlides()
    {
        IsListInitialized = false;
        // Destroy the slides immediately, because the scroll view counts each existing slide as a step.
        foreach (TeamShopSlide slide in _slides)
            DestroyNow(slide.SceneObject);
        _slides.Clear();
    }

    /// <summary>Sorts the teams in the season's order. Teams outside the season come last.</summary>
    private void SortTeamSlides(bool usePreviousYearOrder)
    {
        KivoDataCatalog? catalog = DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>();
        KivoSeasonData? season = usePreviousYearOrder ? catalog?.GetKivoSeasonData(PassGifts.ShownSeason) : catalog?.GetCurrentSeasonData();
        List<TeamShopSlide> sorted = [];
        foreach (int team in season?.TeamsOrder ?? [])
        {
            if (GetPackFromTeam(team) is { } slide)
                sorted.Add(slide);
            else
                Logger.LogError(GetType().Name, $"Pack not found for team : {team}");
        }
        sorted.AddRange(_slides.Except(sorted).ToArray());
        _slides.Clear();
        _slides.AddRange(sorted);
        for (int i = 0; i < sorted.Count; i++)
        {
            sorted[i].Transform.SetAsLastSibling();
            if (i < sorted.Count - 1 && _teamSeparatorTemplate != null)
                Clone(_teamSeparatorTemplate, sorted[i].Transform).SceneObject.SetActive(true);
        }
    }

    private TeamShopSlide? GetPackFromTeam(int teamId) => _slides.FindLast(slide => slide.Team?.UniqueID == teamId);

    /// <summary>Shows the team of the offer with which the window was opened.</summary>
    private void ShowTeam()
    {
        string car = _itemToDisplay?.Purchasable is StoreDescription offer
            ? ShopHelpers.RetrieveVehicleBundleFromStoreDesc(offer)?.UniqueID ?? ""
            : "";
        _scrollRectStepped.SetSelection(Math.Max(0, _slides.FindIndex(slide => slide._carPack.Bundle?.UniqueID == car)), animate: false);
        _shown = -1;
    }
}
