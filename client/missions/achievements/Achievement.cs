using Zorvik.Catalogs;
using Zorvik.Serialization;
using DevicePlatform = Engine.Platform;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Achievements;

/// <summary>An achievement and its rewards. The platforms' game services have their own class for achievements, in `social/adapters`.</summary>
public sealed class Achievement : StoredRecord
{
    [DtdSerializeField]
    internal bool _isActive = true;

    /// <summary>The id on all platforms, used in the players' records.</summary>
    [DtdSerializeField]
    internal string _commonId = "";

    // Ids of localised texts.
    [DtdSerializeField]
    internal string _name = "";

    [DtdSerializeField]
    internal string _description = "";

    /// <summary>Empty if there is no image.</summary>
    [DtdSerializeField]
    internal string _image = "";

    [DtdSerializeField]
    internal bool _hidden;

    [DtdSerializeField]
    internal int _totalSteps = 1;

    [DtdSerializeField]
    internal List<Reward> _rewards = [];

    /// <summary>The next achievement of the chain. It replaces this achievement after the player has claimed the reward.</summary>
    [DtdSerializeField]
    internal string _childAchievement = "";

    [DtdSerializeField]
    internal AchievementAgent? _achievementAgent;

    [DtdSerializeField]
    internal Dictionary<DevicePlatform, AchievementPlatformConfiguration> _platformConfiguration = [];

    [DtdSerializeField]
    internal PopupAnchor _popupAnchor = PopupAnchor.Top;

    /// <summary>The edge of the screen at which the achievement is announced.</summary>
    public enum PopupAnchor
    {
        Top = 0,
        Bottom = 1,
    }

    /// <summary>The platform whose configuration is used. Platforms without a service of their own use Android's.</summary>
    public static DevicePlatform CurrentPlatform =>
        Device.Platform is DevicePlatform.IPhonePlayer or DevicePlatform.tvOS ? Device.Platform : DevicePlatform.Android;

    public bool IsActive
    {
        get => _isActive;
        set => _isActive = value;
    }

    public string CommonId
    {
        get => _commonId;
        set => _commonId = value;
    }

    public string Name
    {
        get => _name;
        set => _name = value;
    }

    public string Description
    {
        get => _description;
        set => _description = value;
    }

    public string Image
    {
        get => _image;
        set => _image = value;
    }

    public bool Hidden
    {
        get => _hidden;
        set => _hidden = value;
    }

    public int TotalSteps
    {
        get => _totalSteps;
        set => _totalSteps = value;
    }

    public List<Reward> Rewards
    {
        get => _rewards;
        set => _rewards = value;
    }

    public string ChildAchievement
    {
        get => _childAchievement;
        set => _childAchievement = value;
    }

    public AchievementAgent? AchievementAgent
    {
        get => _achievementAgent;
        set => _achievementAgent = value;
    }

    public Dictionary<DevicePlatform, AchievementPlatformConfiguration> PlateformConfiguration
    {
        get => _platformConfiguration;
        set => _platformConfiguration = value;
    }

    public PopupAnchor Anchor
    {
        get => _popupAnchor;
        set => _popupAnchor = value;
    }

    /// <summary>The id for the current platform's game service. Empty if none is configured.</summary>
    public string Id => GetId(CurrentPlatform);

    public string GetId(DevicePlatform platform) => FindConfiguration(platform)?.Id ?? "";

    public bool ShouldBeDisplayedOnSocialNetworks() => ShouldBeDisplayedOnSocialNetworks(CurrentPlatform);

    public bool ShouldBeDisplayedOnSocialNetworks(DevicePlatform platform) =>
        FindConfiguration(platform)?.ShouldBeDisplayedOnSocialNetworks == true;

    /// <summary>Adds the achievement to an array, with one entry per platform.</summary>
    public void ToJSONString(JSONArray achievements)
    {
        foreach (DevicePlatform platform in _platformConfiguration.Keys)
        {
            achievements.Add(
                new JSONClass
                {
                    [Keys.UID.Value] = _commonId,
                    [Keys.Name.Value] = _name,
                    [Keys.Platform.Value] = $"{platform}",
                    [Keys.Rewards.Value] = Reward.ListToJSONArray(_rewards, ignoreEmpty: true),
                }
            );
        }
    }

    private AchievementPlatformConfiguration? FindConfiguration(DevicePlatform platform) =>
        _platformConfiguration.GetValueOrDefault(platform) ?? _platformConfiguration.GetValueOrDefault(DevicePlatform.Android);
}

/// <summary>The configuration of an achievement in a platform's service.</summary>
public sealed class AchievementPlatformConfiguration : StoredRecord
{
    [DtdSerializeField]
    internal string _id = "";

    [DtdSerializeField]
    internal bool _shouldBeDisplayedOnSocialNetworks = true;

    public AchievementPlatformConfiguration() { }

    public AchievementPlatformConfiguration(string id, bool shouldBeDisplayedOnSocialNetworks) =>
        (_id, _shouldBeDisplayedOnSocialNetworks) = (id, shouldBeDisplayedOnSocialNetworks);

    public string Id
    {
        get => _id;
        set => _id = value;
    }

    public bool ShouldBeDisplayedOnSocialNetworks
    {
        get => _shouldBeDisplayedOnSocialNetworks;
        set => _shouldBeDisplayedOnSocialNetworks = value;
    }
}

/// <summary>The list of all achievements.</summary>
public sealed class AchievementDescription : StoredRecord, IUnique
{
    [DtdSerializeField]
    internal int _uniqueID = int.MaxValue;

    [DtdSerializeField]
    internal List<Achievement> _achievements = [];

    public AchievementDescription() { }

    public AchievementDescription(int uniqueID) => _uniqueID = uniqueID;

    public int UniqueID
    {
        get => _uniqueID;
        set => _uniqueID = value;
    }

    public List<Achievement> Achievements
    {
        get => _achievements;
        set => _achievements = value;
    }

    public Achievement AddAchievement()
    {
        var achievement = new Achievement();
        _achievements.Add(achievement);
        return achievement;
    }

    public void RemoveAchievement(Achievement achievement) => _achievements.Remove(achievement);

    /// <summary>Returns the achievement with this id.</summary>
    /// <param name="achievementId">The id in the platform's service.</param>
    public Achievement? GetAchievement(string achievementId) => _achievements.Find(achievement => achievement.Id == achievementId);

    public JSONClass ToJSONString()
    {
        var achievements = new JSONArray();
        foreach (Achievement achievement in _achievements)
            achievement.ToJSONString(achievements);
        return new JSONClass { [Keys.Achievements.Value] = achievements };
    }
}
