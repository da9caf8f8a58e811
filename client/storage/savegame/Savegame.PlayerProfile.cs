using System.Security.Cryptography;
using System.Text;
using Zorvik.Common.Player;
using Zorvik.Localization;
using Zorvik.Network;

namespace Zorvik.Savegame;

// Stores the player's progress on the world map on this device. The KivoPlayerProfile is stored by the backend instead.
public static partial class Savegame
{
    private const string OpenZones = nameof(QuorZoneProfile);

    // Minimum seconds between two saves.
    private const float ProfileInterval = 10f;
    private const float MissionsInterval = 15f;

    private static SavegamePostponer<QuorPlayerProfile> _playerProfilePostponer = CreateProfilePostponer();
    private static SavegamePostponer<byte[]> _missionsPostponer = CreateMissionsPostponer();

    /// <summary>Saves the profile if it has changed, now or some seconds later.</summary>
    /// <param name="createPlayerProfile">Whether to save immediately, even if saving isn't allowed.</param>
    public static void SavePlayerProfile(QuorPlayerProfile profile, bool createPlayerProfile, bool ignoreDirty, bool ignoreAccessLapse)
    {
        bool canSave = GetAuthorizeSave() || createPlayerProfile;
        if (canSave && (ignoreDirty || profile.IsProfileDirty()))
            _playerProfilePostponer.HandlePostponing(profile, createPlayerProfile, ignoreAccessLapse);
    }

    /// <summary>Writes the profile in its current state.</summary>
    /// <param name="createPlayerProfile">True for immediate saves, which raise no events.</param>
    public static SaveResult SavePlayerProfileData(QuorPlayerProfile profile, bool createPlayerProfile)
    {
        SaveResult result = createPlayerProfile ? Save() : WithSaveEvents(Save);
        if (result != SaveResult.Success)
            return result;
        profile._ResetDirtyFlags();
        Logger.Log(nameof(Savegame), "Player profile SAVED.");
        global::Network.CareerConnection.SendProgress();
        return result;

        SaveResult Save() => SaveJSON(ToJSON(profile), PlayerProfileFile);
    }

    /// <summary>Loads the profile from the player's file. If there is no file, resets the profile to that of a new player and saves it.</summary>
    public static LoadResult LoadPlayerProfile(QuorPlayerProfile profile)
    {
        _playerProfilePostponer.Save(createData: true);
        LoadResult result = LoadJSON(out JSONClass? save, PlayerProfileFile);
        if (result == LoadResult.Success && BelongsToAnotherPlayer(save!, profile.AuthLogin, out string former))
            result = ChangePlayer(ref save, former, profile.AuthLogin);
        switch (result)
        {
            case LoadResult.NoFile:
                profile.Clear(clearLogin: false);
                InitProfile(profile);
                SavePlayerProfile(profile, createPlayerProfile: true, ignoreDirty: false, ignoreAccessLapse: true);
                break;
            case LoadResult.Success:
                string owner = profile.AuthLogin;
                Fill(profile, save!);
                if (owner.Length > 0)
                    profile.AuthLogin = owner;
                break;
        }
        profile._State = result is LoadResult.NoFile or LoadResult.Success ? SigninState.Signed : SigninState.FailSigned;
        Logger.Log(nameof(Savegame), "Player profile LOADED.");
        return result;
    }

    /// <summary>Sets the country and language of a new player, and opens the zones that need no stars.</summary>
    public static void InitProfile(QuorPlayerProfile profile)
    {
        profile.CountryCode = LanguageManager.GetCurrent2LettersCountryCode();
        profile.Language = LanguageManager.GetCurrent3LettersCountryCode();
        profile.IsDefaultProfile = false;
        profile.UnlockAndDiscoverZonesWithNoStarNeeded();
    }

    public static void ClearPlayerProfile()
    {
        _playerProfilePostponer.CleanPostponedProfile();
        Writer.Delete(PlayerProfileFile);
    }

    public static bool HasPlayerProfileFile() => Writer.HasSave(PlayerProfileFile);

    internal static JSONClass ToJSON(QuorPlayerProfile profile)
    {
        var save = new JSONClass();
        SaveObjectToJSON<IPlayerProfile>(save, profile);
        SaveDirtyListToJSON(save, profile.Vehicles);
        SaveDirtyListToJSON(save, profile.JobProfiles);
        SaveObjectToJSON(save, profile.WalletProfile);
        SaveListToJSON(save, profile.Rewards);
        SaveObjectToJSON(save, profile.SettingsProfile);
        SaveListToJSON(save, profile.PurchasedContexts, optionalRootKey: QuorServer.Parameters.Contexts.Value);
        SaveListToJSON(save, profile.Achievements);
        SaveListToJSON(save, profile.Progression);
        save[OpenZones] = new JSONArray(
            profile.MapProfile.Zones.Select(static zone => new JSONClass
            {
                [QuorServer.Parameters.UID.Value] = JSONNode.Text(zone.UID),
                [QuorServer.Parameters.ZoneId.Value] = JSONNode.Text(zone.ZoneId),
            })
        );
        SaveListToJSON(save, profile.Challenges);
        SaveListToJSON(save, profile.CarEvents);
        return SaveObjectToJSON(save, profile.MapProfile.LeagueProfile);
    }

    /// <summary>Returns whether the save belongs to another player. Returns false if either player is unknown.</summary>
    private static bool BelongsToAnotherPlayer(JSONClass save, string player, out string owner)
    {
        owner = save[nameof(IPlayerProfile)]?[QuorPlayerProfile.Owner].AsText ?? "";
        return owner.Length > 0 && player.Length > 0 && owner != player;
    }

    /// <summary>Stores the former player's progress in a separate file, and loads the new player's progress.</summary>
    /// <param name="save">Replaced by the new player's progress.</param>
    private static LoadResult ChangePlayer(ref JSONClass? save, string former, string comer)
    {
        if (SaveJSON(save!, GetSuspendedProfileFile(former)) != SaveResult.Success)
            SetAside(PlayerProfileFile, "it belongs to another player");
        LoadResult result = LoadJSON(out save, GetSuspendedProfileFile(comer));
        if (result == LoadResult.Success && SaveJSON(save!, PlayerProfileFile) == SaveResult.Success)
            Writer.Delete(GetSuspendedProfileFile(comer));
        return result;
    }

    /// <summary>Returns the file for a player's suspended progress. The player's name is hashed, because it can contain any character.</summary>
    private static string GetSuspendedProfileFile(string player) =>
        $"{PlayerProfileFile}-{Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(player)))}";

    /// <summary>
    /// Fills the profile from its save. Parts that are missing in the save stay unchanged, except for the rewards, which are cleared.
    /// </summary>
    internal static void Fill(QuorPlayerProfile profile, JSONClass save)
    {
        var unread = new List<string>();
        LoadFromJSON<IPlayerProfile>(save, profile);
        LoadDirtyListFromJSON(save, profile.Vehicles, json => Note("cars", profile.SetVehiclesFromJSON(json)));
        LoadDirtyListFromJSON(save, profile.JobProfiles, profile.SetJobProfilesFromJSON);
        LoadFromJSON(save, profile.WalletProfile);
        profile.Rewards.Clear();
        LoadListFromJSON(save, profile.Rewards, json => profile.SetRewardsFromJSON(json, additive: false));
        LoadListFromJSON(save, profile.Progression, json => Note("stars", profile.SetProgressionFromJSON(json as JSONArray)));
        if (save[OpenZones] is { } zones)
            profile.MapProfile.Zones = ReadOpenZones(zones);
        LoadListFromJSON(save, profile.Challenges, json => Note("challenges", profile.SetChallengesFromJSON(json as JSONArray)));
        LoadListFromJSON(save, profile.CarEvents, json => Note("car events", profile.SetCarEventsFromJSON(json.AsArray)));
        LoadObjectFromJSON(save, profile.SettingsProfile, profile.SettingsProfile.SetFromJSON);
        LoadListFromJSON(save, profile.PurchasedContexts, json => profile.SetPurchasedContextsFromJSON(json, clear: true));
        LoadListFromJSON(save, profile.Achievements, json => profile.LoadAchievements(json as JSONArray));
        LoadObjectFromJSON(save, profile.InventoryProfile, profile.InventoryProfile.SetFromJSON);
        LoadFromJSON(save, profile.MapProfile.LeagueProfile);
        profile._ResetDirtyFlags();
        // A newer map may have more zones that need no stars.
        profile.UnlockAndDiscoverZonesWithNoStarNeeded();
        if (unread.Count > 0)
            Logger.LogWarning(nameof(Savegame), $"Some of the player's {string.Join(" and ", unread)} can't be read");

        bool Note(string part, bool isRead)
        {
            if (!isRead)
                unread.Add(part);
            return isRead;
        }
    }

    private static List<QuorZoneProfile> ReadOpenZones(JSONNode json)
    {
        var zones = new List<QuorZoneProfile>();
        foreach (JSONNode? node in json.AsArray)
        {
            var zone = new QuorZoneProfile();
            if (node is not null && zone.SetFromJSON(node))
                zones.Add(zone);
        }
        return zones;
    }

    private static void SavePostponed()
    {
        _playerProfilePostponer.Save(createData: false);
        _missionsPostponer.Save(createData: false);
    }

    private static void CreatePostponers()
    {
        _playerProfilePostponer = CreateProfilePostponer();
        _missionsPostponer = CreateMissionsPostponer();
    }

    private static SavegamePostponer<QuorPlayerProfile> CreateProfilePostponer() => new(ProfileInterval, SavePlayerProfileData);

    private static SavegamePostponer<byte[]> CreateMissionsPostponer() => new(MissionsInterval, SaveMissionsProgressionData);
}
