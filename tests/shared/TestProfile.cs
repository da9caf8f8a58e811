using Zorvik.Common;
using Zorvik.Common.Player;

namespace Zorvik.Tests.Net;

/// <summary>Notes which of its parts were read, and can fail to read one.</summary>
internal sealed class TestProfile : QuorPlayerProfile
{
    private readonly Inventory _inventory;
    private readonly Map _map;
    private readonly Settings _settings;

    public TestProfile() => (_inventory, _map, _settings) = (new Inventory(this), new Map(this), new Settings(this));

    public List<string> Read { get; } = [];
    public bool IsDirty { get; set; }

    /// <summary>A part that can't be read; with "!" behind it, reading throws.</summary>
    public string? Unreadable { get; set; }
    public override InventoryProfile InventoryProfile => _inventory;
    public override QuorMapProfile MapProfile => _map;

    public override ISettingsProfile SettingsProfile => _settings;

    private bool Note(string part, JSONNode? json)
    {
        Read.Add(part);
        if (Unreadable == part + "!") throw new FormatException(part);
        return json is not null && part != Unreadable;
    }

    public override bool SetFromJSON(JSONNode? playerJson) => Note("player", playerJson);
    public override bool SetVehiclesFromJSON(JSONNode? vehiclesJson) => Note("vehicles", vehiclesJson);
    public override bool SetJobProfilesFromJSON(JSONNode? jobsJson) => Note("jobs", jobsJson);
    public override bool SetProgressionFromJSON(JSONArray? progressionJson) => Note("progression", progressionJson);
    public override bool SetChallengesFromJSON(JSONArray? challengesJson) => Note("challenges", challengesJson);
    public override bool SetWalletsFromJSON(JSONNode? walletsJson) => Note("wallets", walletsJson);
    public override bool SetRewardsFromJSON(JSONNode? rewardsJson, bool additive) => Note("rewards", rewardsJson);
    public override bool SetPurchasedContextsFromJSON(JSONNode? contextsJson, bool clear) => Note("contexts", contextsJson);
    public override bool SetAchievementsFromJSON(JSONArray? achievementsJson) => Note("achievements", achievementsJson);
    public override bool LoadAchievements(JSONArray? achievementsArray) => Note("saved achievements", achievementsArray);
    public override bool SetSeasonalContentFromJSON(JSONArray? seasonalContentJson) => Note("season", seasonalContentJson);

    public override bool IsProfileDirty() => IsDirty || base.IsProfileDirty();

    public override void _ResetDirtyFlags()
    {
        IsDirty = false;
        base._ResetDirtyFlags();
    }

    public override JSONNode SaveToJSON(Savegame.Savegame.Param? param) => new JSONClass { ["login"] = AuthLogin };
    public override bool LoadFromJSON(JSONNode? json, Savegame.Savegame.Param? param)
    {
        AuthLogin = json?["login"].AsText ?? "";
        return Note("profile", json);
    }

    public override void UnlockAndDiscoverZonesWithNoStarNeeded() => Read.Add("open zones");

    private sealed class Inventory(TestProfile owner) : InventoryProfile
    {
        public override JSONNode? ToJSONString(bool ignoreDirty) => null;

        public override bool SetFromJSON(JSONNode? profileJSON) => owner.Note("inventory", profileJSON);
    }

    private sealed class Settings(TestProfile owner) : ISettingsProfile
    {
        public override JSONNode SaveToJSON(Savegame.Savegame.Param? param) => new JSONClass { ["camera"] = 2 };
        public override bool LoadFromJSON(JSONNode? json, Savegame.Savegame.Param? param) => SetFromJSON(json);
        public override JSONNode? ToJSONString(bool ignoreDirty) => null;
        public override bool SetFromJSON(JSONNode? profileJSON) => owner.Note("settings", profileJSON);
    }

    private sealed class League(TestProfile owner) : QuorLeagueProfile
    {
        public override JSONNode SaveToJSON(Savegame.Savegame.Param? param) => new JSONClass();
        public override bool LoadFromJSON(JSONNode? json, Savegame.Savegame.Param? param) => owner.Note("league profile", json);
    }

    private sealed class Map(TestProfile owner) : QuorMapProfile
    {
        public override QuorLeagueProfile LeagueProfile { get; } = new League(owner);

        public override bool SetLeagueFromJSON(JSONNode? json) => owner.Note("league", json);
    }
}
