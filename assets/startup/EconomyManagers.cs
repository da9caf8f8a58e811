using Purchase;

namespace Zorvik.Assets.Startup;

/// <summary>Who sells things.</summary>
internal sealed class EconomyManagers : IStartManagers
{
    public static int Order => -10;

    public static void AddTo(StartParts start) => start.Managers.AddComponent<QuorPurchaseManager>();
}
