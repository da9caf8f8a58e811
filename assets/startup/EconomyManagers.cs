using Analytics;
using Purchase;

namespace Zorvik.Assets.Startup;

/// <summary>Who sells things, and who knows what they cost this player.</summary>
internal sealed class EconomyManagers : IStartManagers
{
    public static int Order => -10;

    public static void AddTo(StartParts start)
    {
        start.Managers.AddComponent<ABTestingManager>();
        start.Managers.AddComponent<QuorPurchaseManager>();
    }
}
