using Store;
using Zorvik.Assets.Startup;
using Zorvik.Kivo.Shop;

namespace Zorvik.Assets.Shop;

/// <summary>Who knows what is sold.</summary>
internal sealed class ShopManagers : IStartManagers
{
    public static int Order => 10;

    public static void AddTo(StartParts start)
    {
        start.Managers.AddComponent<QuorStoreManager>();
        start.Managers.AddComponent<ShopOffersManager>();
    }
}
