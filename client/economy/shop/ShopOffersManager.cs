using SeasonalContent;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.SeasonPass;

namespace Zorvik.Kivo.Shop;

/// <summary>The pass of a season that runs.</summary>
public sealed record SeasonPassOffer(int SeasonUId);

/// <summary>Knows what the shop recommends to the player at the moment.</summary>
public sealed class ShopOffersManager : Singleton<ShopOffersManager>
{
    private readonly List<SeasonPassOffer> _currentOffers = [];
    private Listeners<Action<List<SeasonPassOffer>>> _offersChangedEvent;

    public event Action<List<SeasonPassOffer>> OffersChangedEvent { add => _offersChangedEvent.Add(value); remove => _offersChangedEvent.Remove(value); }

    public List<SeasonPassOffer> CurrentOffers() => _currentOffers;

    public void InitOffers()
    {
        _currentOffers.Clear();
        foreach (GPEventSeasonDescription season in DatabaseManager.TryGetInstance?.GetCatalog<SeasonalContentCatalog>()?.GetContentDescriptions<GPEventSeasonDescription>() ?? [])
            if (SeasonPassHelper.IsEventPassForSale(season)) _currentOffers.Add(new SeasonPassOffer(season.UniqueID));
        _offersChangedEvent.Alive?.Invoke(_currentOffers);
    }
}
