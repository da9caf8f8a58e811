using Purchase;
using QuorProfile;
using Zorvik.Achievements;

namespace Zorvik.Common.Player;

// What every player of the framework collects.
public abstract partial class IPlayerProfile
{
    public DirtyList<QuorVehicleProfile> Vehicles { get; } = new();
    public DirtyList<QuorJobProfile> JobProfiles { get; } = new();

    /// <summary>Rewards that wait to be handed over.</summary>
    public List<RewardList> Rewards { get; set; } = [];

    /// <summary>What was bought, and how.</summary>
    public List<QuorPurchasedContextProfile> PurchasedContexts { get; } = [];
    public List<QuorAchievementProfile> Achievements { get; } = [];
}
