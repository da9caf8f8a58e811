using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Graphics;

/// <summary>The purchase button that the dealer shows.</summary>
public enum DealerPurchaseState
{
    Default = 0,
    Locked = 1,
    RetrieveGift = 2,
}

/// <summary>Defines which dealer's showroom opens, and what happens there.</summary>
public sealed class VehicleDealerData(CarDealer? cardealer, DealerPurchaseState forcedPurchaseState) : IGameModeData
{
    private readonly List<DealerCustomData> _customData = [];
    private CarDealer? _cardealer = cardealer;

    public CarDealer? Cardealer => _cardealer;
    public DealerPurchaseState ForcedPurchaseState { get; set; } = forcedPurchaseState;

    public MultiPlayerMode GetMultiPlayerMode() => MultiPlayerMode.SinglePlayer;

    public void AddCustomData(DealerCustomData item) => _customData.Add(item);

    public void RemoveCustomData(DealerCustomData item) => _customData.Remove(item);

    /// <summary>Returns the additional data of this type as a new list.</summary>
    public List<T> RetrieveCustomData<T>()
        where T : DealerCustomData
    {
        return [.. _customData.OfType<T>()];
    }

    public void Delete()
    {
        _cardealer = null;
        while (_customData.Count > 0)
        {
            _customData[0].Delete();
            _customData.RemoveAt(0);
        }
    }
}

/// <summary>Additional data for the showroom.</summary>
public abstract class DealerCustomData
{
    public virtual void Delete() { }
}

/// <summary>An action that runs once when the showroom has opened.</summary>
public abstract class IDealerStartData : DealerCustomData
{
    public virtual void Apply() { }
}

/// <summary>Returns to the close-up of a car after its test drive.</summary>
public sealed class CloseUpDealerData(Actor actor) : IDealerStartData
{
    public int ModelDescUID { get; } = actor.Profile?.ModelDescUniqueID ?? 0;

    public override void Apply() => VehicleDealer.Current?.CloseUpWhenReady(ModelDescUID);
}

/// <summary>Can take over a purchase before the dealer handles it.</summary>
public sealed class VehiclePurchaseInterceptor(VehiclePurchaseInterceptor.InterceptPurchaseFunc interceptionFunc) : DealerCustomData
{
    /// <summary>Returns whether the purchase was handled.</summary>
    public delegate bool InterceptPurchaseFunc(Actor actor);

    private InterceptPurchaseFunc? _interceptionFunc = interceptionFunc;

    public bool TryHandlePurchase(Actor actor) => _interceptionFunc?.Invoke(actor) == true;

    public override void Delete() => _interceptionFunc = null;
}
