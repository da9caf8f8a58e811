using Purchase;
using QuorProfile;

namespace Zorvik.Common.Player
{
    /// <summary>An owner of cars and timed jobs: a player, or an event that lends cars.</summary>
    public interface IJobsOwnerProfile
    {
        /// <summary>The player, even if the owner is an event.</summary>
        IPlayerProfile? RootPlayerProfile { get; }
        DirtyList<QuorVehicleProfile> Vehicles { get; }

        /// <summary>Cars that are lent to the player; null if there are none.</summary>
        List<PlayerExtraVehicle>? ExtraVehicles { get; }
        DirtyList<QuorJobProfile> JobProfiles { get; }
        List<QuorPurchasedContextProfile> PurchasedContexts { get; }
        List<RewardList> Rewards { get; }
        InventoryProfile InventoryProfile { get; }
        WalletProfile WalletProfile { get; }

        /// <summary>Whether the player's cars have never been received from the services or sent to them.</summary>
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
    /// <summary>An owner of cars in the world map's career. These members belong to the performance shop, which the game no longer has.</summary>
    public interface IQuorJobsOwnerProfile : Zorvik.Common.Player.IJobsOwnerProfile
    {
        bool IsDefaultPerformanceShopProfile { get; set; }

        JSONNode? PerformanceShopToJSONString(bool ignoreDirty);
        void CleanDirtyPerformanceShop();
    }
}
