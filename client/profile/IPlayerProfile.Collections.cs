using QuorProfile;
using SeasonalContent;
using Social;
using Zorvik.Achievements;

namespace Zorvik.Common.Player;

// Collections in the profile, such as cars, jobs and achievements.
public abstract partial class IPlayerProfile
{
    private Listeners<Action<IPlayerProfile>> _vehiclesUploaded;
    private Listeners<Action<QuorVehicleProfile, VehicleChange>> _vehiclesChanged;

    public event Action<IPlayerProfile> VehiclesUploaded
    {
        add => _vehiclesUploaded.Add(value);
        remove => _vehiclesUploaded.Remove(value);
    }

    public event Action<QuorVehicleProfile, VehicleChange> VehiclesChanged
    {
        add => _vehiclesChanged.Add(value);
        remove => _vehiclesChanged.Remove(value);
    }

    IPlayerProfile IJobsOwnerProfile.RootPlayerProfile => this;

    public DirtyList<QuorVehicleProfile> Vehicles { get; } = new();

    /// <summary>Cars that are lent to the player; null if there are none.</summary>
    public virtual List<PlayerExtraVehicle>? ExtraVehicles => null;

    /// <summary>Whether the player's cars have never been synchronised with the services. Only supported in the world map's career.</summary>
    public virtual bool IsDefaultVehicleProfile
    {
        get => throw CreateCareerOnlyException();
        set => throw CreateCareerOnlyException();
    }

    /// <summary>People who invited the player to the game.</summary>
    public DirtyList<GodfatherProfile> GodFathers { get; } = new();
    public DirtyList<QuorJobProfile> JobProfiles { get; } = new();
    public List<QuorAchievementProfile> Achievements { get; } = [];

    /// <summary>The player's progress in seasonal content.</summary>
    public List<ISeasonalContentProfile> SeasonalContentProfiles { get; } = [];

    /// <summary>The player's IDs in social networks.</summary>
    public SocialProfile SocialProfile { get; } = new();

    // Dunvik is the game's own network. A player's ID there is their public ID, so no other ID is stored.

    public void SetSocialUserId(string userId, SocialType socialType)
    {
        if (socialType != SocialType.Dunvik)
            SocialProfile.SetUserId(userId, socialType);
    }

    public string GetSocialUserId(SocialType socialType) =>
        socialType == SocialType.Dunvik ? PublicId : SocialProfile.GetUserId(socialType);

    public QuorAchievementProfile? GetAchievement(string achievementId) =>
        Achievements.Find(achievement => achievement.UID == achievementId);

    public bool IsAchievementPresent(string achievementId) => GetAchievement(achievementId) is not null;

    public bool IsAchievementUnlocked(string achievementId) => GetAchievement(achievementId) is { Unlocked: true };

    public bool UnlockAchievement(string achievementId)
    {
        if (GetAchievement(achievementId) is not { } achievement)
            return false;
        achievement.Unlocked = true;
        return true;
    }

    /// <summary>Reads the achievements from the save game, which also contains locked ones.</summary>
    public virtual bool LoadAchievements(JSONArray? achievementsArray) => ReadAchievements(achievementsArray, node =>
        {
            var achievement = new QuorAchievementProfile();
            Achievements.Add(achievement);
            return achievement.LoadFromJSON(node, null);
        });

    /// <summary>Reads the servers' list of achievements, which contains only unlocked ones.</summary>
    public virtual bool SetAchievementsFromJSON(JSONArray? achievementsArray) => ReadAchievements(achievementsArray, node =>
        {
            var earned = new QuorAchievementProfile();
            if (!earned.SetFromJSON(node))
                return false;
            if (GetAchievement(earned.UID) is { } existing)
            {
                existing.Completed = true;
                existing.Unlocked = true;
            }
            else
                Achievements.Add(earned);
            return true;
        });

    public ISeasonalContentProfile? FindSeasonalContentProfile(int seasonalContentUID) =>
        SeasonalContentProfiles.Find(profile => profile.DescriptionUID == seasonalContentUID);

    public void FindSeasonalContentProfiles<T>(int seasonalContentUID, List<T> refList)
        where T : ISeasonalContentProfile
    {
        refList.Clear();
        refList.AddRange(SeasonalContentProfiles.OfType<T>().Where(profile => profile.DescriptionUID == seasonalContentUID));
    }

    public void AddSeasonalContentProfile(ISeasonalContentProfile profile)
    {
        if (SeasonalContentProfiles.Contains(profile))
            Logger.LogError(GetType().Name, $"Profile already added : {profile.DescriptionUID}");
        else
            SeasonalContentProfiles.Add(profile);
    }

    /// <summary>Removes the profiles of exactly this type. Profiles of derived types are kept.</summary>
    public void RemoveProfilesOfType(Type profileTypeToRemove) =>
        SeasonalContentProfiles.RemoveAll(profile => profile.GetType() == profileTypeToRemove);

    public JSONArray SeasonalContentsToJSONString(bool ignoreDirty) =>
        new(SeasonalContentProfiles.Select(profile => profile.ToJSONString(ignoreDirty)));

    public bool HasVehiclesDirty() => ProfileList.IsDirty(Vehicles);

    public void CleanDirtyVehicles() => ProfileList.CleanDirty(Vehicles);

    /// <summary>Writes the changed vehicles, or all vehicles after one was added or removed.</summary>
    public JSONArray VehiclesToJSONString(bool ignoreDirty) =>
        new(
            Vehicles
                .FindAll(vehicle => ignoreDirty || Vehicles.IsDirty() || vehicle.IsDirty())
                .Select(static vehicle => vehicle.ToJSONString(true))
        );

    public bool HasJobsDirty() => ProfileList.IsDirty(JobProfiles);

    public void CleanDirtyJobs() => ProfileList.CleanDirty(JobProfiles);

    public JSONArray JobsToJSONString() => new(JobProfiles.ConvertAll(static job => job.SaveToJSON(null)));

    public void VehiclePostUpload()
    {
        CleanDirtyVehicles();
        _vehiclesUploaded.Alive?.Invoke(this);
    }

    /// <summary>Replaces the player's progress in seasonal content. Types that this game doesn't support are skipped.</summary>
    public virtual bool SetSeasonalContentFromJSON(JSONArray? seasonalContentsArray)
    {
        var profiles = new List<ISeasonalContentProfile>();
        bool isRead = true;
        foreach (JSONNode? node in seasonalContentsArray ?? [])
        {
            if (node is null)
                Logger.LogError(GetType().Name, $"SeasonalContent json is wrong : {seasonalContentsArray}");
            if (
                node is not null
                && SeasonalContentFactory.InstantiateProfile(node, out ISeasonalContentProfile? profile)
                && profile is not null
                && profile.SetFromJSON(node, this)
            )
                profiles.Add(profile);
            else
                isRead = false;
        }
        SeasonalContentProfiles.Clear();
        SeasonalContentProfiles.AddRange(profiles);
        return isRead;
    }

    protected void RaiseVehiclesChanged(QuorVehicleProfile vehicle, VehicleChange change) =>
        _vehiclesChanged.Alive?.Invoke(vehicle, change);

    private static NotSupportedException CreateCareerOnlyException() =>
        new("Only players of the world map's career have cars in their profile");

    private bool ReadAchievements(JSONArray? achievements, Func<JSONNode, bool> read)
    {
        bool isRead = true;
        foreach (JSONNode? node in achievements ?? [])
        {
            if (node is null)
                Logger.LogError(GetType().Name, $"Achievements json is wrong : {achievements}");
            isRead &= node is not null && read(node);
        }
        return isRead;
    }
}
