using Analytics;
using Purchase;

namespace Zorvik.Assets.Startup;

/// <summary>The managers of purchases and of A/B tests, which can change prices.</summary>
internal sealed class EconomyManagers : IStartManagers
{
    public static int Order => -10;

    public static void AddTo(StartParts start)
    {
        start.Managers.AddComponent<ABTestingManager>();
        start.Managers.AddComponent<QuorPurchaseManager>();
    }
}
