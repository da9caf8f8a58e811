using Purchase;
using QuorProfile;

namespace Zorvik.Common.Player
{
    /// <summary>Someone who has cars, and for whom timed jobs are done: a player, or an event that lends cars.</summary>
    public interface IJobsOwnerProfile
    {
        /// <summary>The player himself.</summary>
        IPlayerProfile? RootPlayerProfile { get; }
        DirtyList<QuorVehicleProfile> Vehicles { get; }

        /// <summary>Lent to him; none when nothing is.</summary>
        List<PlayerExtraVehicle>? ExtraVehicles { get; }
        DirtyList<QuorJobProfile> JobProfiles { get; }
        List<QuorPurchasedContextProfile> PurchasedContexts { get; }
        List<RewardList> Rewards { get; }
        InventoryProfile InventoryProfile { get; }
        WalletProfile WalletProfile { get; }

        /// <summary>The player's cars were never told.</summary>
        bool IsDefaultVehicleProfile { get; set; }

        JSONArray JobsToJSONString();
        void CleanDirtyJobs();
        bool HasJobsDirty();
        JSONArray VehiclesToJSONString(bool ignoreDirty);
        void CleanDirtyVehicles();
        bool HasVehiclesDirty();
        void VehiclePostUpload();
    }
}

namespace QuorProfile
{
    /// <summary>One of the world map's career, where cars could also be looked after in a workshop.</summary>
    public interface IQuorJobsOwnerProfile : Zorvik.Common.Player.IJobsOwnerProfile
    {
        bool IsDefaultPerformanceShopProfile { get; set; }

        JSONNode? PerformanceShopToJSONString(bool ignoreDirty);
        void CleanDirtyPerformanceShop();
    }
}
