using System.Collections;
using Purchase;
using Store;
using Zorvik.Kivo.Catalogs;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>All teams, side by side: what each has to sell. One of them is in sight.</summary>
public sealed class ShopPopupTeamSection : IShopPopupContent
{
    [Authored] internal UIScrollRectStepped _scrollRectStepped = null!;
    [Authored] internal TeamShopSlide _slideTemplate = null!;
    [Authored] internal Transform _parentTransform = null!;
    [Authored] internal SceneObject _loadingLayer = null!;

    private readonly List<TeamShopSlide> _slides = [];
    private IQuorStoreItem? _itemToDisplay;
    private int _shown = -1;
    private bool _isBuilding;

    public bool IsListInitialized { get; private set; }

    public override void Init(IQuorStoreItem item)
    {
        _itemToDisplay = item;
        InitTitle(item);
        if (IsListInitialized)
        {
            RefreshShopSlide();
            ShowTeam();
            return;
        }
        _loadingLayer.SetActive(true);
        if (_isBuilding) return;
        _isBuilding = true;
        RoutineManager.Start(InitAsync());
    }

    public void RefreshShopSlide()
    {
        if (IsListInitialized) _slides.ForEach(static slide => slide.Refresh());
    }

    // Bound to the arrows.
    public void OnNextPressed() => _scrollRectStepped.GoToNext(raiseCallback: true);
    public void OnPreviousPressed() => _scrollRectStepped.GoToPrevious(raiseCallback: true);

    /// <summary>Keys stay on the team in sight.</summary>
    protected override void OnFrame()
    {
        if (!IsListInitialized || _shown == _scrollRectStepped.Selected) return;
        _shown = _scrollRectStepped.Selected;
        for (int i = 0; i < _slides.Count; i++)
            if (_slides[i].GetComponent<CanvasGroup>() is { } group) group.Interactable = i == _shown;
    }

    protected override void OnDestroy()
    {
        _slides.Clear();
        base.OnDestroy();
    }

    /// <summary>While cars are cheaper, the cheaper offers stand there, and else the usual ones.</summary>
    private static IEnumerable<IQuorStoreItem> FindOffers() => QuorStoreManager.TryGetInstance is not { } store ? []
        : store.GetStoreItems().Where(static item => item.ShowInCashShop && item.Purchasable is StoreDescription offer && offer.HasTag(ServerTag.Car)
            && ShopHelpers.RetrieveVehicleBundleFromStoreDesc(offer) is not null
            && offer.IsPromo == ShopHelpers.GetPromoDescription(offer, anyTime: false, ShopContentType.CarPack) is not null);

    /// <summary>A team a frame.</summary>
    private IEnumerator InitAsync()
    {
        yield return null;
        foreach (IQuorStoreItem item in FindOffers().ToArray())
        {
            if (this == null) yield break;
            TeamShopSlide slide = Clone(_slideTemplate, _parentTransform);
            slide.SceneObject.SetActive(true);
            slide.Init(item);
            _slides.Add(slide);
            yield return null;
        }
        if (this == null) yield break;
        SortTeamSlides();
        _scrollRectStepped.UpdateLayout();
        (_isBuilding, IsListInitialized) = (false, true);
        ShowTeam();
        _loadingLayer.SetActive(false);
    }

    /// <summary>As the season has them.</summary>
    private void SortTeamSlides()
    {
        List<int> order = DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>()?.GetKivoSeasonData(PassGifts.ShownSeason)?.TeamsOrder ?? [];
        TeamShopSlide[] sorted = [.. _slides.OrderBy(slide => slide.Team is { } team && order.IndexOf(team.UniqueID) is >= 0 and var place ? place : int.MaxValue)];
        _slides.Clear();
        _slides.AddRange(sorted);
        foreach (TeamShopSlide slide in sorted) slide.Transform.SetAsLastSibling();
    }

    /// <summary>That of the offer with which the window was opened.</summary>
    private void ShowTeam()
    {
        string car = _itemToDisplay?.Purchasable is StoreDescription offer ? ShopHelpers.RetrieveVehicleBundleFromStoreDesc(offer)?.UniqueID ?? "" : "";
        _scrollRectStepped.SetSelection(Math.Max(0, _slides.FindIndex(slide => slide._carPack.Bundle?.UniqueID == car)), animate: false);
        _shown = -1;
    }
}
