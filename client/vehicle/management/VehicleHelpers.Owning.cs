using QuorProfile;
using Vehicle;

// What the player owns and can pay.
public static partial class VehicleHelpers
{
    private static IEnumerable<QuorVehicleProfile> PlayerCars =>
        GameManager.TryGetInstance?.PlayerProfile is { } player ? player.Vehicles.GetListClone() : [];

    public static bool IsPlayerHaveCarWithSubClass(SubClass subClass) =>
        PlayerCars.Any(car => FindDescription(car)?.GameplayDescription.SubClass == subClass);

    public static bool IsPlayerHaveCarNotSubClass(SubClass subClass) =>
        PlayerCars.Any(car => FindDescription(car) is { } description && description.GameplayDescription.SubClass != subClass);

    public static bool IsOneCarNotFullWear() => PlayerCars.Any(static car => car.Wear < WearHelper.MAX_WEAR);

    /// <summary>A model that nobody sells has no price.</summary>
    public static Dictionary<Consumable, float> GetVehiclePrice(int modelId) => FindModelDescription(modelId) is { } model
        ? DatabaseManager.Instance.GetCatalog<PurchaseCatalog>()?.Description?.GetBundle(model.PurchasableBundleUniqueID)?.Prices ?? []
        : [];

    public static bool HaveEnoughMoneyForVehicle(int modelId) => GetVehiclePrice(modelId).All(static price => GetBalance(price.Key) >= price.Value);

    /// <summary>Also false for a car that costs something else as well; then nothing is missing.</summary>
    public static bool HaveEnoughMoneyForVehicleOnlyDollars(int modelId, out float missingDollars)
    {
        missingDollars = 0f;
        Dictionary<Consumable, float> prices = GetVehiclePrice(modelId);
        if (prices.Any(static price => price.Key != Consumable.ResourcePoint && price.Value > 0f)) return false;
        missingDollars = MathF.Max(0f, prices.GetValueOrDefault(Consumable.ResourcePoint) - GetBalance(Consumable.ResourcePoint));
        return missingDollars == 0f;
    }

    public static bool HaveEnoughMoneyForVehicleOnlyDollars(int modelId) => HaveEnoughMoneyForVehicleOnlyDollars(modelId, out _);

    /// <summary>-1 when none of them is sold for dollars.</summary>
    public static int GetCheapestCarModelId(List<int> modelIds) => modelIds
        .Select(static id => (Id: id, Price: GetVehiclePrice(id).GetValueOrDefault(Consumable.ResourcePoint)))
        .Where(static car => car.Price > 0f).OrderBy(static car => car.Price).Select(static car => car.Id).FirstOrDefault(-1);

    private static float GetBalance(Consumable currency) =>
        GameManager.TryGetInstance?.PlayerProfile?.WalletProfile.GetCurrency(currency) ?? 0f;
}
