using Zorvik.Common.Player;
using Zorvik.Localization;
using Zorvik.Network;

namespace Zorvik.Savegame;

// The framework's earlier player profile lives on this device; the series' own lives with the backend.
public static partial class Savegame
{
    // Seconds between two saves.
    private const float ProfileInterval = 10f, MissionsInterval = 15f;

    private static SavegamePostponer<QuorPlayerProfile> _playerProfilePostponer = CreateProfilePostponer();
    private static SavegamePostponer<byte[]> _missionsPostponer = CreateMissionsPostponer();

    /// <summary>Asks for a profile that has changed to be saved. It counts as changed until it is really written.</summary>
    /// <param name="createPlayerProfile">Saves at once and without a word, also when saving isn't allowed.</param>
    public static void SavePlayerProfile(QuorPlayerProfile profile, bool createPlayerProfile, bool ignoreDirty, bool ignoreAccessLapse)
    {
        if ((GetAuthorizeSave() || createPlayerProfile) && (ignoreDirty || profile.IsProfileDirty()))
            _playerProfilePostponer.HandlePostponing(profile, createPlayerProfile, ignoreAccessLapse);
    }

    /// <summary>Writes the profile as it is now.</summary>
    /// <param name="createPlayerProfile">True for saves that did not wait: those are not announced.</param>
    public static SaveResult SavePlayerProfileData(QuorPlayerProfile profile, bool createPlayerProfile)
    {
        SaveResult result = createPlayerProfile ? Save() : Announced(Save);
        if (result != SaveResult.Success) return result;
        profile._ResetDirtyFlags();
        Logger.Log(nameof(Savegame), "Player profile SAVED.");
        return result;

        SaveResult Save() => SaveJSON(ToJSON(profile), PlayerProfileFile);
    }

    /// <summary>Fills the profile from its file. When there is none, a new player begins.</summary>
    public static LoadResult LoadPlayerProfile(QuorPlayerProfile profile)
    {
        LoadResult result = LoadJSON(out JSONClass? save, PlayerProfileFile);
        switch (result)
        {
            case LoadResult.NoFile:
                profile.Clear(clearLogin: true);
                InitProfile(profile);
                SavePlayerProfile(profile, createPlayerProfile: true, ignoreDirty: false, ignoreAccessLapse: true);
                break;
            case LoadResult.Success:
                Fill(profile, save!);
                break;
        }
        profile._State = result is LoadResult.NoFile or LoadResult.Success ? SigninState.Signed : SigninState.FailSigned;
        Logger.Log(nameof(Savegame), "Player profile LOADED.");
        return result;
    }

    /// <summary>Where a new player comes from, and which parts of the map are open to everyone.</summary>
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

    private static JSONClass ToJSON(QuorPlayerProfile profile)
    {
        var save = new JSONClass();
        SaveObjectToJSON<IPlayerProfile>(save, profile);
        SaveDirtyListToJSON(save, profile.Vehicles);
        SaveDirtyListToJSON(save, profile.JobProfiles);
        SaveObjectToJSON(save, profile.WalletProfile);
        SaveListToJSON(save, profile.Rewards);
        SaveObjectToJSON(save, profile.SettingsProfile);
        SaveListToJSON(save, profile.PurchasedContexts, optionalRootKey: QuorServer.Parameters.Contexts.Value);
        return SaveListToJSON(save, profile.Achievements);
    }

    /// <summary>Also reads parts that only earlier games have written.</summary>
    private static void Fill(QuorPlayerProfile profile, JSONClass save)
    {
        LoadFromJSON<IPlayerProfile>(save, profile);
        LoadDirtyListFromJSON(save, profile.Vehicles, profile.SetVehiclesFromJSON);
        LoadDirtyListFromJSON(save, profile.JobProfiles, profile.SetJobProfilesFromJSON);
        LoadFromJSON(save, profile.WalletProfile);
        profile.Rewards.Clear();
        LoadListFromJSON(save, profile.Rewards, json => profile.SetRewardsFromJSON(json, additive: false));
        Read(save, "QuorZoneProgressionProfile", json => profile.SetProgressionFromJSON(json as JSONArray));
        Read(save, "QuorChallengeProfile", json => profile.SetChallengesFromJSON(json as JSONArray));
        LoadObjectFromJSON(save, profile.SettingsProfile, profile.SettingsProfile.SetFromJSON);
        LoadListFromJSON(save, profile.PurchasedContexts, json => profile.SetPurchasedContextsFromJSON(json, clear: true));
        LoadListFromJSON(save, profile.Achievements, json => profile.LoadAchievements(json as JSONArray));
        LoadObjectFromJSON(save, profile.InventoryProfile, profile.InventoryProfile.SetFromJSON);
        LoadFromJSON(save, profile.MapProfile.LeagueProfile);
    }

    private static void SavePostponed()
    {
        _playerProfilePostponer.Save(createData: false);
        _missionsPostponer.Save(createData: false);
    }

    private static void CreatePostponers() =>
        (_playerProfilePostponer, _missionsPostponer) = (CreateProfilePostponer(), CreateMissionsPostponer());

    private static SavegamePostponer<QuorPlayerProfile> CreateProfilePostponer() => new(ProfileInterval, SavePlayerProfileData);
    private static SavegamePostponer<byte[]> CreateMissionsPostponer() => new(MissionsInterval, SaveMissionsProgressionData);
}
