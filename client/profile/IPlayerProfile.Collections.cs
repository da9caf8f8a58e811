using Purchase;
using QuorProfile;
using SeasonalContent;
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

    /// <summary>How far the player is in what is there for a time only.</summary>
    public List<ISeasonalContentProfile> SeasonalContentProfiles { get; } = [];

    /// <summary>Takes the place of what was there. Kinds that this game doesn't know are left out.</summary>
    public virtual bool SetSeasonalContentFromJSON(JSONArray? seasonalContentsArray)
    {
        var profiles = new List<ISeasonalContentProfile>();
        bool isRead = true;
        foreach (JSONNode? node in seasonalContentsArray ?? [])
        {
            if (node is null) Logger.LogError(GetType().Name, $"SeasonalContent json is wrong : {seasonalContentsArray}");
            if (node is not null && SeasonalContentFactory.InstantiateProfile(node, out ISeasonalContentProfile? profile)
                && profile!.SetFromJSON(node, this)) profiles.Add(profile);
            else isRead = false;
        }
        SeasonalContentProfiles.Clear();
        SeasonalContentProfiles.AddRange(profiles);
        return isRead;
    }
}
