using Purchase;
using Zorvik.Common.Player;
using Zorvik.GameManagement;

namespace Analytics;

/// <summary>Provides the changes that the player's A/B tests make, for example to prices.</summary>
public sealed class ABTestingManager : Singleton<ABTestingManager>
{
    [Authored]
    internal bool _debugMode;

    private Listeners<Action> _engagementDone;

    /// <summary>Raised when the player's tests are known. Prices may have changed.</summary>
    public event Action EngagementDone
    {
        add => _engagementDone.Add(value);
        remove => _engagementDone.Remove(value);
    }

    public bool DebugMode => _debugMode;

    private static QuorABTestProfile? Tests => GameManager.TryGetInstance?.PlayerProfile?.ABTestProfile;

    public static string GetGroup(ABTestContext context) => Tests?.GetGroup(context) ?? ABTestContextState.DefaultGroup;

    /// <summary>Returns the factor of a test; 1 without a test or if the factor is invalid.</summary>
    public static float GetRatio(ABTestContext context) =>
        Tests?.GetRatio(context) is >= 0f and < float.PositiveInfinity and var ratio ? ratio : 1f;

    /// <summary>Returns false only if a test removes the introduction video.</summary>
    public static bool GetBool(ABTestContext context) => context != ABTestContext.IntroductionVideo || GetRatio(context) != 0f;

    /// <summary>Returns the factor for an item's price.</summary>
    public static float GetPriceRatio(IPurchasable purchasable) =>
        purchasable.GetPurchasableType() switch
        {
            PurchaseType.EventPVP => GetRatio(ABTestContext.ChampionshipEnrollmentCost),
            PurchaseType.VehiclePart => GetRatio(ABTestContext.CarPartsPrice),
            PurchaseType.Custom when purchasable is TimeUnitDescription time => GetTimePriceRatio(time),
            _ => 1f,
        };

    /// <summary>Returns the factor for the time until an item is available.</summary>
    public static float GetBuildDelayRatio(IPurchasable purchasable) =>
        purchasable.GetPurchasableType() switch
        {
            PurchaseType.Building => GetRatio(ABTestContext.ShopBuildingsDuration),
            PurchaseType.VehiclePart or PurchaseType.VehiclePaint or PurchaseType.VehicleDecal => GetRatio(
                ABTestContext.CarUpgradesDuration
            ),
            _ => 1f,
        };

    private static float GetTimePriceRatio(TimeUnitDescription time)
    {
        var type = (TimeUnitDescription.TimeUnitType)time.SegregationFlag.Data;
        return type switch
        {
            TimeUnitDescription.TimeUnitType.Default => GetRatio(ABTestContext.DefaultTimePrice),
            TimeUnitDescription.TimeUnitType.Repair => GetRatio(ABTestContext.RepairTimePrice),
            _ => 1f,
        };
    }

    /// <summary>Called after each attempt to sign the player in. Raises <see cref="EngagementDone"/> if it has succeeded.</summary>
    public void EngagePlayer(IPlayerProfile? profile, bool isSuccess)
    {
        if (!isSuccess)
            return;
        if (_debugMode && profile?.ABTestProfile is { } tests && tests.HasABTestRunning())
            Logger.Log(nameof(ABTestingManager), $"{tests}");
        _engagementDone.Alive?.Invoke();
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is not { } game)
            return;
        if (game.PlayerProfile is { } player && player.IsSigned())
            EngagePlayer(player, isSuccess: true);
        if (game.GetGameContext<IInitializerGameContext>() is { } connection)
            connection.ConnectionHandler += EngagePlayer;
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>() is { } connection)
            connection.ConnectionHandler -= EngagePlayer;
        base.OnDestroy();
    }
}
