using Purchase;
using Zorvik.Common.Player;
using Zorvik.GameManagement;

namespace Analytics;

/// <summary>What the tests that the player takes part in change for him.</summary>
public sealed class ABTestingManager : Singleton<ABTestingManager>
{
    [Authored] internal bool _debugMode;

    private Listeners<Action> _engagementDone;

    /// <summary>It is known in which tests the player takes part: prices may be others now.</summary>
    public event Action EngagementDone { add => _engagementDone.Add(value); remove => _engagementDone.Remove(value); }

    public bool DebugMode => _debugMode;

    private static QuorABTestProfile? Tests => GameManager.TryGetInstance?.PlayerProfile?.ABTestProfile;

    public static string GetGroup(ABTestContext context) => Tests?.GetGroup(context) ?? ABTestContextState.DefaultGroup;

    /// <summary>1 outside a test, and for a factor that would turn prices round.</summary>
    public static float GetRatio(ABTestContext context) => Tests?.GetRatio(context) is >= 0f and < float.PositiveInfinity and var ratio ? ratio : 1f;

    /// <summary>The film at the beginning can be tested away.</summary>
    public static bool GetBool(ABTestContext context) => context != ABTestContext.IntroductionVideo || GetRatio(context) != 0f;

    /// <summary>For what a thing costs.</summary>
    public static float GetPriceRatio(IPurchasable purchasable) => purchasable.GetPurchasableType() switch
    {
        PurchaseType.EventPVP => GetRatio(ABTestContext.ChampionshipEnrollmentCost),
        PurchaseType.VehiclePart => GetRatio(ABTestContext.CarPartsPrice),
        PurchaseType.Custom when purchasable is TimeUnitDescription time => (TimeUnitDescription.TimeUnitType)time.SegregationFlag.Data switch
        {
            TimeUnitDescription.TimeUnitType.Default => GetRatio(ABTestContext.DefaultTimePrice),
            TimeUnitDescription.TimeUnitType.Repair => GetRatio(ABTestContext.RepairTimePrice),
            _ => 1f,
        },
        _ => 1f,
    };

    /// <summary>For how long it takes until a thing is there.</summary>
    public static float GetBuildDelayRatio(IPurchasable purchasable) => purchasable.GetPurchasableType() switch
    {
        PurchaseType.Building => GetRatio(ABTestContext.ShopBuildingsDuration),
        PurchaseType.VehiclePart or PurchaseType.VehiclePaint or PurchaseType.VehicleDecal => GetRatio(ABTestContext.CarUpgradesDuration),
        _ => 1f,
    };

    /// <summary>Each time when the player has signed in.</summary>
    public void EngagePlayer(IPlayerProfile? profile, bool isSuccess)
    {
        if (!isSuccess) return;
        if (_debugMode && profile?.ABTestProfile is { } tests && tests.HasABTestRunning()) Logger.Log(nameof(ABTestingManager), $"{tests}");
        _engagementDone.Alive?.Invoke();
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is not { } game) return;
        if (game.PlayerProfile is { } player && player.IsSigned()) EngagePlayer(player, isSuccess: true);
        if (game.GetGameContext<IInitializerGameContext>() is { } connection) connection.ConnectionHandler += EngagePlayer;
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>() is { } connection) connection.ConnectionHandler -= EngagePlayer;
        base.OnDestroy();
    }
}
