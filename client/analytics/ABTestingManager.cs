namespace Zorvik.Analytics;

/// <summary>What the tests that the player takes part in change for him.</summary>
public sealed class ABTestingManager : Singleton<ABTestingManager>
{
    private static QuorABTestProfile? Tests => GameManager.TryGetInstance?.PlayerProfile?.ABTestProfile;

    public static string GetGroup(ABTestContext context) => Tests?.GetGroup(context) ?? ABTestContextState.DefaultGroup;

    /// <summary>1 outside a test.</summary>
    public static float GetRatio(ABTestContext context) => Tests?.GetRatio(context) ?? 1f;
}
