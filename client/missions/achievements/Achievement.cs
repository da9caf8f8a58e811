using Zorvik.Catalogs;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;
using DevicePlatform = Engine.Platform;

namespace Zorvik.Achievements;

/// <summary>Something to achieve, and what it earns. What a platform makes of it is in `social/adapters`.</summary>
public sealed class Achievement : StoredRecord
{
    [DtdSerializeField] internal bool _isActive = true;

    /// <summary>Id on all platforms. Players' records go by it.</summary>
    [DtdSerializeField] internal string _commonId = "";

    // Ids of texts.
    [DtdSerializeField] internal string _name = "", _description = "";

    /// <summary>Empty for none.</summary>
    [DtdSerializeField] internal string _image = "";
    [DtdSerializeField] internal bool _hidden;
    [DtdSerializeField] internal int _totalSteps = 1;
    [DtdSerializeField] internal List<Reward> _rewards = [];

    /// <summary>Takes its place once the player has claimed it.</summary>
    [DtdSerializeField] internal string _childAchievement = "";
    [DtdSerializeField] internal AchievementAgent? _achievementAgent;
    [DtdSerializeField] internal Dictionary<DevicePlatform, AchievementPlatformConfiguration> _platformConfiguration = [];
    [DtdSerializeField] internal PopupAnchor _popupAnchor = PopupAnchor.Top;

    /// <summary>The edge of the screen from which it is told.</summary>
    public enum PopupAnchor
    {
        Top = 0,
        Bottom = 1,
    }

    /// <summary>Platforms without a service of their own go by the one of phones.</summary>
    public static DevicePlatform CurrentPlatform => Device.Platform is var platform && platform is DevicePlatform.IPhonePlayer or DevicePlatform.tvOS ? platform : DevicePlatform.Android;

    public bool IsActive { get => _isActive; set => _isActive = value; }
    public string CommonId { get => _commonId; set => _commonId = value; }
    public string Name { get => _name; set => _name = value; }
    public string Description { get => _description; set => _description = value; }
    public string Image { get => _image; set => _image = value; }
    public bool Hidden { get => _hidden; set => _hidden = value; }
    public int TotalSteps { get => _totalSteps; set => _totalSteps = value; }
    public List<Reward> Rewards { get => _rewards; set => _rewards = value; }
    public string ChildAchievement { get => _childAchievement; set => _childAchievement = value; }
    public AchievementAgent? AchievementAgent { get => _achievementAgent; set => _achievementAgent = value; }
    public Dictionary<DevicePlatform, AchievementPlatformConfiguration> PlateformConfiguration { get => _platformConfiguration; set => _platformConfiguration = value; }
    public PopupAnchor Anchor { get => _popupAnchor; set => _popupAnchor = value; }

    /// <summary>Id as the platform's service knows it; empty if it doesn't.</summary>
    public string Id => GetId(CurrentPlatform);

    public string GetId(DevicePlatform platform) => FindConfiguration(platform)?.Id ?? "";
    public bool ShouldBeDisplayedOnSocialNetworks() => ShouldBeDisplayedOnSocialNetworks(CurrentPlatform);
    public bool ShouldBeDisplayedOnSocialNetworks(DevicePlatform platform) => FindConfiguration(platform)?.ShouldBeDisplayedOnSocialNetworks == true;

    /// <summary>Adds one entry for each platform.</summary>
    public void ToJSONString(JSONArray achievements)
    {
        foreach (DevicePlatform platform in _platformConfiguration.Keys)
        {
            achievements.Add(new JSONClass
            {
                [Keys.UID.Value] = _commonId, [Keys.Name.Value] = _name, [Keys.Platform.Value] = $"{platform}",
                [Keys.Rewards.Value] = Reward.ListToJSONArray(_rewards, ignoreEmpty: true),
            });
        }
    }

    private AchievementPlatformConfiguration? FindConfiguration(DevicePlatform platform) =>
        _platformConfiguration.GetValueOrDefault(platform) ?? _platformConfiguration.GetValueOrDefault(DevicePlatform.Android);
}

/// <summary>An achievement as a platform's service knows it.</summary>
public sealed class AchievementPlatformConfiguration : StoredRecord
{
    [DtdSerializeField] internal string _id = "";
    [DtdSerializeField] internal bool _shouldBeDisplayedOnSocialNetworks = true;

    public AchievementPlatformConfiguration()
    {
    }

    public AchievementPlatformConfiguration(string id, bool shouldBeDisplayedOnSocialNetworks) =>
        (_id, _shouldBeDisplayedOnSocialNetworks) = (id, shouldBeDisplayedOnSocialNetworks);

    public string Id { get => _id; set => _id = value; }
    public bool ShouldBeDisplayedOnSocialNetworks { get => _shouldBeDisplayedOnSocialNetworks; set => _shouldBeDisplayedOnSocialNetworks = value; }
}

/// <summary>All achievements, in the order in which players see them.</summary>
public sealed class AchievementDescription : StoredRecord, IUnique
{
    [DtdSerializeField] internal int _uniqueID = int.MaxValue;
    [DtdSerializeField] internal List<Achievement> _achievements = [];

    public AchievementDescription()
    {
    }

    public AchievementDescription(int uniqueID) => _uniqueID = uniqueID;

    public int UniqueID { get => _uniqueID; set => _uniqueID = value; }
    public List<Achievement> Achievements { get => _achievements; set => _achievements = value; }

    public Achievement AddAchievement()
    {
        var achievement = new Achievement();
        _achievements.Add(achievement);
        return achievement;
    }

    public void RemoveAchievement(Achievement achievement) => _achievements.Remove(achievement);

    /// <param name="achievementId">That of the platform's service.</param>
    public Achievement? GetAchievement(string achievementId) => _achievements.Find(achievement => achievement.Id == achievementId);

    public JSONClass ToJSONString()
    {
        var achievements = new JSONArray();
        foreach (Achievement achievement in _achievements) achievement.ToJSONString(achievements);
        return new JSONClass { [Keys.Achievements.Value] = achievements };
    }
}
