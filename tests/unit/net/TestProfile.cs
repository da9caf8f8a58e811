/*
 * Records the order in which other code fills a player's profile from JSON, and keeps none of the
 * data. The methods that take JSON, also those of the two nested profiles, pass a fixed part name
 * to Note, which adds it to Read and decides the result. A test can set Unreadable beforehand to
 * make one part fail, then look at Read and IsDirty.
 */
using Zorvik.Common.Player;

namespace Zorvik.Tests.Net;

/// <summary>Notes which of its parts were read, and can fail to read one.</summary>
internal sealed class TestProfile : QuorPlayerProfile
{
    private readonly Inventory _inventory;
    private readonly Map _map;

    /// <summary>
    /// The nested profiles need the instance that owns them, and field initializers can't use it,
    /// so the constructor creates them.
    /// </summary>
    public TestProfile() => (_inventory, _map) = (new Inventory(this), new Map(this));

    public List<string> Read { get; } = [];
    public bool IsDirty { get; set; }
    public string? Unreadable { get; set; }
    public override InventoryProfile InventoryProfile => _inventory;
    public override QuorMapProfile MapProfile => _map;

    /// <summary>
    /// Adds the name before it checks anything, so a failed read is listed too. With Unreadable set
    /// to "jobs", SetJobProfilesFromJSON adds "jobs" and returns false, as it does for null JSON.
    /// </summary>
    private bool Note(string part, JSONNode? json)
    {
        Read.Add(part);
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
    public override bool SetSeasonalContentFromJSON(JSONArray? seasonalContentJson) => Note("season", seasonalContentJson);

    public override bool IsProfileDirty() => IsDirty;
    public override void _ResetDirtyFlags() => IsDirty = false;
    public override JSONNode SaveToJSON(Savegame.Savegame.Param? param) => new JSONClass { ["login"] = AuthLogin };

    private sealed class Inventory(TestProfile owner) : InventoryProfile
    {
        public override JSONNode? ToJSONString(bool ignoreDirty) => null;

        public override bool SetFromJSON(JSONNode? profileJSON) => owner.Note("inventory", profileJSON);
    }

    private sealed class Map(TestProfile owner) : QuorMapProfile
    {
        public override bool SetLeagueFromJSON(JSONNode? json) => owner.Note("league", json);
    }
}
